/*
 * Runs an InGameManager with its surroundings replaced by stubs. The fixture binds everything into
 * one container, connects the game with a BattleManager and starts an adventure before each of its
 * tests. A test then sets what the stubs shall answer, starts or updates the battle or kills an
 * enemy, and reads back what came of it. The traces lie in three places: results sent to the scene
 * in ResultRoot, calls to the presenters in the lists of Around, and counts in the game's own
 * logger. The last test checks the pacing of FrameController without that fixture.
 */
#include "battle/flow/InGameManager.h"

#include "battle/field/FieldBreakable.h"
#include "battle/field/FieldObjectManager.h"
#include "battle/flow/FrameController.h"
#include "battle/flow/InGameModelPreLoader.h"
#include "battle/skills/InGameFxPreLoader.h"
#include "battle/skills/SkillBehaviorResolver.h"
#include "battle/skills/SkillLog.h"
#include "data/master/ConstAccessors.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/container/Container.h"
#include "tests/battle/enemies/EnemyStage.h"
#include "tests/battle/flow/SilentHud.h"
#include "tests/battle/flow/SilentPad.h"
#include "tests/framework/scenes/TestRoot.h"
#include "tests/ui/resources/SilentBattleResources.h"
#include "tests/ui/tutorial/SilentTutorials.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::battle {
namespace {

class ResultRoot : public TestRoot<SceneBase> {
public:
    // Static, because the scene is created from its type and the tests hold no pointer to it. It
    // therefore outlives each fixture, which has to clear it before and after use.
    static inline std::vector<SceneArgument> told;

protected:
    void OnNotification(SceneNotificationType, const SceneArguments& params) override {
        // Keeps the first argument whatever the kind of notification. front() requires that there
        // is at least one.
        told.push_back(params.front());
    }
};

// Everything around the battle, as little of each as will do.
class Around final
    : public Object,
      public Implements<ui::ISystemSePlayer, ui::SilentBattleResources, SilentPad, ISurveyPointCalculator,
                        IGameOverChecker, IInGameFxPreLoader, IInGameUIAcquiredItemPresenter,
                        IInGameUISequenceDelegate, IInGameUIBossStatusPresenter, IBattleManagerNotification,
                        ui::SilentTutorials, IBattleDirectionPresenter> {
public:
    // Answered at every check until a test changes it, so a defeat stays a defeat through later
    // updates. That is what lets a test see whether it is reported twice.
    GameOverType outcome = GameOverType::None;
    int points = 0;  // of each find
    // What the latest request for points came with. Each request overwrites it, so it must be read
    // before the next enemy dies.
    SurveyPointSource source;
    std::vector<int> shownPoints;
    // One log for several interfaces: continue sequences, names of preloaded common effects and
    // the boss's entrance. Tests compare it as a whole, so an unexpected call of any of these
    // makes them fail.
    std::vector<std::string> told;

    int LotteryAndCalcSurveyPoint(const Ptr<world::IBuffModule>&, const ComboRates*, int,
                                  const SurveyPointSource& from) override {
        source = from;
        // Buffs, combo rates and the source have no influence here, so the total a test expects is
        // simply its own number.
        return points;
    }
    double CalcEnemyBuffSurveyPointAddValue(const Ptr<BaseCharacterController>&, double) override {
        // Adds nothing, which keeps the points of a find at exactly the number set by the test.
        return 0;
    }
    void SetAcquiredSurveyPoint(int total) override { shownPoints.push_back(total); }
    void Setup(GameOverCheckerInfo, const InGameRuleParam&) override {}
    void SetTimeLimit(float) override {}
    GameOverType CheckGameOver() override { return outcome; }
    GameOverJudgeType CheckGameOverJudgeType() override { return GameOverJudgeType::PlayerPartyEliminated; }
    void StartContinueSequence() override { told.push_back("continue?"); }
    void EndContinueSequence() override { told.push_back("goes on"); }

    Task<ui::PlaybackSeHandlerRef> PlaySe(std::string, ui::SystemSePlayOption) override { co_return nullptr; }
    void SetSeVolume(float) override {}
    void StopSe() override {}
    Task<> PreLoad(RegisteredSkillData, CancellationToken) override { co_return; }
    Task<> PreLoadBuffFx(std::string, int, CancellationToken) override { co_return; }
    Task<> PreLoadCommonFx(std::string name, int, CancellationToken) override {
        told.push_back(name);
        co_return;
    }
    void Dispose() override {}
    Task<> OnCompleteSetupUserCharacterGroups(std::vector<Ptr<PartyBaseController>>, std::string) override {
        co_return;
    }
    void OnCompleteInGameStart() override {}
    void OnQuitUI() override {}
    void EnemyStatus_Set(Ptr<EnemyGroupController>, bool) override {}
    void EnemyStatus_Update() override {}
    void OnStartBossBattleDemo(const Ptr<BaseCharacterController>&,
                               const Ptr<EnemyGroupController>&) override {}
    void OnEndBossBattleDemo(const Ptr<BaseCharacterController>&) override {}
    void OnInGameEnd() override {}
    Task<> PostInitialize(BattleDirectionParam) override { co_return; }
    Task<> PlayLastStandCharacterDeadStart(Ptr<UserCharacterController>) override { co_return; }
    Task<> ArrangeGroup(Ptr<UserCharacterGroup>, Ptr<UserCharacterController>, Vector3,
                        CancellationToken) override {
        co_return;
    }
    bool IsAlreadyAppeared(const Ptr<EnemyGroupController>&) const override { return false; }
    Task<> BossAppearance(Ptr<BaseCharacterController>, Ptr<EnemyGroupController>, std::string) override {
        told.push_back("the boss appears");
        co_return;
    }
    Task<> BossDeadStart(Ptr<BaseCharacterController>, Ptr<EnemyGroupController>,
                         std::function<void()> endAction, CancellationToken) override {
        // The follow-up is called at once, as if the boss's death scene had no length. Dropping
        // this call would leave whatever the caller does afterwards undone.
        endAction();
        co_return;
    }
    Task<> GameClearStart(Ptr<FieldObjectController>, CancellationToken) override { co_return; }
    Task<> ShowSpecialSkillCutIn(CharacterGroupFlag, std::function<Task<>()>) override { co_return; }
};

// Nobody has come with the player.
class NoParties final : public UserCharacterManager {
protected:
    std::vector<Ptr<PartyBaseController>> CreateParties(const Ptr<SceneObject>&, const InGameModeParam&,
                                                        const GeneratedInfo&) override {
        return {};
    }
    Ptr<IPlayerInitializer> QueryPlayerInitializer() override { return nullptr; }
};

// Joins the silent windows with Object, as Around does for its own interfaces, to be bound in the
// same list.
struct NoHud final : Object, Implements<SilentHud> {};

class InGameManagerTest : public EnemyStage {
protected:
    // The order matters. The container is in place before the root scene is created, the bindings
    // stand before anything is resolved, and both managers know each other before Start runs the
    // game's initialization.
    InGameManagerTest() {
        MapManager::GetInstance();
        ApplicationContainer::Set(container);
        ::test::Await(GameSceneManager::GetInstance()->CreateRootScene(DescribedType<ResultRoot>()));
        // Cleared after the root scene has been created, so that neither an earlier test nor the
        // creation itself leaves anything in the list.
        ResultRoot::told.clear();
        container
            ->BindWithInterfaces<Around, NoHud, SkillEffectLogger, BattleStatusLogger, SkillBehaviorResolver,
                                 SkillManagerLogger, InGameModelPreLoader, InGameTimer>()
            .Cached();
        // The tests steer and read this object, so it has to be the same instance that the battle
        // gets; hence the cached binding above.
        around = container->Resolve<Around>();
        // The same object once more, now under the id "Player", for requests that ask for the
        // notification by that id.
        container->Bind<IBattleManagerNotification>()
            .Instance(Ptr<IBattleManagerNotification>(around))
            .WithId("Player");
        container->Bind<ICoinGatCalculator, DefaultCoinGetCalculator>().Single();
        container->Bind<data::MstConst>().Single();
        container->Bind<data::MstLeaderSkills>().Single();
        container->Bind<data::MstHardBossQuests>().Single();
        // The enemy manager of the stage, not a new one: enemies that a test creates must be those
        // the battle watches.
        container->Bind<EnemyManager>().Instance(Ptr<EnemyManager>(manager));
        container->Bind<UserCharacterManager, NoParties>().OnNewSceneObject().Single();
        container->Bind<BattleManager>().OnNewSceneObject().Single();
        container->BindWithInterfaces<InGameManager>().OnNewSceneObject().Single();
        game = container->Resolve<InGameManager>();
        battle = container->Resolve<BattleManager>();
        battle->SetupInterface(game, game, game->InGameLogger());
        battle->SetInterface(BattleManager::DirectionPresenterGetter(Ptr<IBattleDirectionPresenter>(around)));
        // Set before Start, which hands the dungeon to PreInitialize.
        dungeon->DungeonType = data::EnumDungeonType::Main;
        Start(InGameModeParam::CreateAdventureParam({}));
    }
    ~InGameManagerTest() override {
        ::test::Await(GameSceneManager::GetInstance()->DestroyRootScene());
        GameSceneManager::Destroy();
        ApplicationContainer::Set(nullptr);
        FieldObjectManager::Destroy();
        // The stored results hold shared pointers, such as the one to the dungeon. Clearing the
        // static list keeps them from living on past the test.
        ResultRoot::told.clear();
    }
    // Takes the game through its three steps in order: PreInitialize with the dungeon and the
    // mode, then the presenters, then Initialize. It may be called again on the same game to
    // change the mode, as the raid test does.
    void Start(InGameModeParam mode) {
        CodeBlockObserver observer("battle");
        ::test::Await(game->PreInitialize(dungeon, container->Resolve<IInGameTimer>(), std::move(mode)));
        // All three getters hold null, so this battle has no camera animation, motion or tap flag
        // presenter.
        game->SetInterface(
            BattleCameraController::CameraAnimationGetter(Ptr<world::ICameraAnimationPresenter>()),
            BattleCameraController::MotionGetter(Ptr<world::IMotionPresenter>()),
            LazyGetter<Ptr<ITapFlagPresenter>>(Ptr<ITapFlagPresenter>()));
        ::test::Await(game->Initialize({}, {}, {}, observer));
    }
    // The player deals the blow, and its 1000000 points are meant to exceed the health of whatever
    // enemy a test creates, so that one call is enough.
    void Kill(const Ptr<EnemyController>& enemy) {
        enemy->OnDamage(player->QueryAttacker(), {DamageType::HP, 1000000}, {}, nullptr);
    }

    Ref<Container> container = New<Container>("Battle");
    Ptr<Around> around;
    Ptr<InGameManager> game;
    Ptr<BattleManager> battle;
    std::shared_ptr<data::UserDungeon> dungeon = std::make_shared<data::UserDungeon>();
};

// Movement is allowed even before the start, skills only after it. Two stagings then overlap:
// ending the first must not free the characters while the second still runs, so a plain on/off
// switch would fail here.
TEST_F(InGameManagerTest, StagingsStopSkillsAndMovesUntilTheLastOneEnds) {
    EXPECT_TRUE(game->IsCharacterMovableState()) << "also before the start";
    EXPECT_FALSE(game->IsUseSkillAvailableState());
    game->InGameStart();
    EXPECT_TRUE(game->IsUseSkillAvailableState());

    auto first = game->AutoReleaseBattleDirecting(InGameMediatorBattleDirectingType::BossAppear);
    auto second = game->AutoReleaseBattleDirecting(InGameMediatorBattleDirectingType::GameOver);
    first->Dispose();
    EXPECT_FALSE(game->IsCharacterMovableState());
    second->Dispose();
    EXPECT_TRUE(game->IsCharacterMovableState());

    // Weaker than a staging: it forbids skills but leaves movement alone.
    const auto ignore = game->AutoReleaseIgnoreSkillExecution();
    EXPECT_TRUE(game->IsCharacterMovableState());
    EXPECT_FALSE(game->IsUseSkillAvailableState());
}

TEST_F(InGameManagerTest, ABossThatSeesTheCrewLandAppearsAfterwards) {
    const auto boss = Create("EN_LampWhale");
    // The boss gets its target directly, so the test does not depend on how the AI finds the
    // player.
    boss->EnemyAIController()->SetCurrentTarget(player);
    FrameLoop::RunFrames(5);
    // Five frames with a target in sight, and still no entrance, because the battle has not
    // started. The comparison at the end also proves that the entrance comes once and not once per
    // frame.
    EXPECT_TRUE(around->told.empty());
    game->InGameStart();
    FrameLoop::RunFrames(2);
    EXPECT_EQ(around->told, std::vector<std::string>{"the boss appears"});
}

// Goes through defeat, continue, defeat, continue and win. Each outcome is checked by one more
// update than needed, or by a continue, to show that a result is sent once until OnContinue opens
// the battle again. The log shows that the win, unlike the defeats, asks for no continue.
TEST_F(InGameManagerTest, EachDefeatIsReportedOnceAndAWinEndsIt) {
    game->InGameStart();
    const auto results = [] {
        std::vector<GameOverType> types;
        for (const auto& told : ResultRoot::told) {
            // The pointer form of any_cast gives null for another type, so other messages to the
            // scene are skipped instead of throwing.
            if (const auto* result = std::any_cast<SceneCustom_InGameResultParam>(&told))
                types.push_back(result->Type);
        }
        return types;
    };
    around->outcome = GameOverType::Lose;
    game->UpdateScene();
    // The outcome is still Lose, yet this second update must not send a second result.
    game->UpdateScene();
    EXPECT_EQ(results(), std::vector{GameOverType::Lose});
    EXPECT_FALSE(game->IsUseSkillAvailableState());
    game->OnContinue();
    EXPECT_TRUE(game->IsUseSkillAvailableState());
    game->UpdateScene();
    game->OnContinue();
    around->outcome = GameOverType::Win;
    game->UpdateScene();
    game->UpdateScene();
    EXPECT_EQ(results(), (std::vector{GameOverType::Lose, GameOverType::Lose, GameOverType::Win}));
    EXPECT_EQ(around->told, (std::vector<std::string>{"continue?", "goes on", "continue?", "goes on"}));
    // The latest message belongs to the win. This form of any_cast throws if it has another type.
    // The reference points into the static list and holds only while nothing is added to it.
    const auto& result = std::any_cast<const SceneCustom_InGameResultParam&>(ResultRoot::told.back());
    EXPECT_EQ(result.UserDungeon, dungeon);
    EXPECT_TRUE(result.ResetTimeLimit);
}

TEST_F(InGameManagerTest, ADefeatedEnemyYieldsPointsThatTheCounterReachesInTheEnd) {
    // Seven does not divide evenly among five orbs: the first four raise the counter by 1 each, to
    // 4, and the last brings the remaining 3. The logger has the full 7 regardless of the orbs.
    around->points = 7;
    const auto enemy = Create("EN_MossHare");
    Kill(enemy);
    const auto& counts = game->InGameLogger()->Log();
    EXPECT_EQ(counts.SurveyPoint, 7);
    ASSERT_EQ(counts.DeadEnemyCountsById.size(), 1u);
    EXPECT_EQ(counts.DeadEnemyUniqueIds, std::vector<std::string>{"E"});
    ASSERT_EQ(game->UserStageDrops().size(), 1u);
    const auto& award = *game->UserStageDrops()[0].UserSurveyPoint();
    EXPECT_EQ(award.Kind, data::EnumSurveyKind::ClawMark);
    EXPECT_EQ(award.Detail.DropperType, data::EnumStageObjectType::Enemy);
    EXPECT_EQ(award.SourceId, "EN_MossHare");
    // Without effects the orbs land at once: five of them, the last with the rest.
    EXPECT_EQ(around->shownPoints, (std::vector{1, 2, 3, 4, 7}));

    auto called = Unit("EN_MossHare");
    // The spawn data is shared and const, so it is copied, changed and put back as a new object;
    // other users of the original notice nothing.
    auto spawn = *called.SpawnParam;
    spawn.Flags = mapgen::MGEnemySpawnFlag::Summon;
    called.SpawnParam = std::make_shared<const mapgen::MGEnemySpawnParam>(spawn);
    Kill(Create(called));
    // A summoned enemy still counts among the dead, although it brings no points.
    EXPECT_EQ(game->InGameLogger()->DeadEnemyCount(), 2);
    EXPECT_EQ(counts.SurveyPoint, 7) << "who was called yields nothing";
}

TEST_F(InGameManagerTest, AJarHoldsAsManyCoinsAsTheFloorsPlanSays) {
    // The wanted entry comes second, so taking the first one, or adding both, would give 10 or 35
    // instead of 25.
    dungeon->MapGenerateParam.emplace().MapGenerateFieldBreakables = {{.Id = "other", .Amount = 10},
                                                                      {.Id = "jar", .Amount = 25}};
    mapgen::FieldObject object;
    // Must equal the Id of the entry in the plan, since this is what ties the jar to its 25 coins.
    object.UID = "jar";
    object.DropItemType = data::EnumDropItemType::Coin;
    object.DropItemId = "coin";
    const auto jar = SceneObject::Create("jar")->AddComponent<FieldBreakableController>();
    const FieldObjectInitializeParam param{"FO_1", FieldObjectType::Breakable,
                                           world::RangeSphere(1, jar->GetTransform()),
                                           std::make_shared<const mapgen::FieldObject>(object)};
    ::test::Await(jar->Initialize(param));
    // The jar was not made by a floor, so the test itself announces it, after its initialization
    // and before it breaks.
    FieldObjectManager::GetInstance()->OnInitializedFieldObject().Raise({jar, param});
    jar->BreakObject({}, BreakType::Default, nullptr);
    EXPECT_EQ(game->InGameLogger()->Log().Coin, 25);
}

TEST_F(InGameManagerTest, RatesComeFromTheConstantsAndAreOneWithoutThem) {
    // Kills a fresh enemy with the given flag and returns the rate that reached the stub with that
    // kill.
    const auto killed = [&](mapgen::MGEnemySpawnFlag flags) {
        auto unit = Unit("EN_MossHare");
        auto spawn = *unit.SpawnParam;
        spawn.Flags = flags;
        unit.SpawnParam = std::make_shared<const mapgen::MGEnemySpawnParam>(spawn);
        Kill(Create(unit));
        return around->source.AdditionalRate;
    };
    // One constant is a number, the other is not. Text that cannot be read as a number must give
    // the rate 1, the same as an enemy without a flag.
    data::Master<data::ConstMasterData>().SetAll(
        {{.Key = "SURVEY_POINT_RATE_ESCAPE_ENEMY", .Value = "1.3"},
         {.Key = "SURVEY_POINT_RATE_ENCLOSE_ENEMY", .Value = "many"}});
    // An exact comparison of doubles: it holds only if "1.3" is read straight into a double, since
    // a detour through float would change the value.
    EXPECT_EQ(killed(mapgen::MGEnemySpawnFlag::Escape), 1.3);
    EXPECT_EQ(killed(mapgen::MGEnemySpawnFlag::Enclose), 1);
    EXPECT_EQ(killed(mapgen::MGEnemySpawnFlag::None), 1);
}

TEST_F(InGameManagerTest, ARaidTellsWhatItsBossHasTaken) {
    // The fixture has already started an adventure; this second start replaces it with a raid,
    // whose result has a type of its own.
    Start(InGameModeParam::CreateRaidParam({}));
    game->InGameStart();
    around->outcome = GameOverType::Lose;
    game->UpdateScene();
    const auto* result = std::any_cast<InGameRaidResultParam>(&ResultRoot::told.back());
    // Null if the message has the ordinary result type. The assertion ends the test before the
    // pointer is used.
    ASSERT_TRUE(result);
    EXPECT_EQ(result->TotalDamage, 0) << "there is no boss";
    EXPECT_EQ(result->EnemyMediator, Ptr<IEnemyMediator>(manager));
    EXPECT_THROW(Start({}), ArgumentException) << "no kind of battle";
}

TEST(FrameController, WaitsForTheRestOfTheFrame) {
    // Two frames a second make 1000 / 2 = 500 for each. Before the first CalcDeltaTime there is no
    // frame to wait for, so the wait is 0. Afterwards the margin of 100 allows for time that
    // passes between the calls.
    FrameController controller(2);
    EXPECT_EQ(controller.CalcWaitTime(), 0);
    controller.CalcDeltaTime();
    EXPECT_NEAR(controller.CalcWaitTime(), 500, 100);
    EXPECT_GE(controller.DeltaTime(), 499);
}

}  // namespace
}  // namespace game::battle
