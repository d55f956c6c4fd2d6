/*
 * Tests the stagings around a boss: the entrance, the fall and the windows put away while the
 * player may continue. NotedBattle notes in `told` each hold taken (+) and released (-), and in
 * `held` those still open. State turns game speed, holds and camera into one string, which must be
 * the same before and after a staging. The tests let a staging run to its end, break it with an
 * error or destroy its presenter part way through.
 */
#include "platform/physics/Collider.h"
#include "screens/staging/ObjectMotionPresenter.h"
#include "tests/battle/enemies/EnemyStage.h"
#include "tests/screens/staging/NotedBattle.h"

namespace game::screens {
namespace {

using namespace battle;

class DirectionTest : public EnemyStage {
protected:
    DirectionTest() {
        battle->camera = recorder->camera;
        battle->party = SceneObject::Create("Party")->AddComponent<PlayerPartyController>();
        const auto motions = recorder->camera->GetSceneObject()->AddComponent<CameraMotionPresenter>();
        // State asks the camera for its motion presenter without a check, so one has to be set
        // before the first call.
        recorder->camera->SetInterface(
            {}, game::battle::BattleCameraController::MotionGetter(Ptr<world::IMotionPresenter>(motions)));
        StartPresenter();
    }
    ~DirectionTest() override { GameSceneManager::Destroy(); }

    void StartPresenter() { presenter = battle->AddPresenter(); }
    Ptr<EnemyController> CreateBoss() {
        const auto boss = Create("EN_LampWhale", {10, 0, 0});
        const auto motions = boss->GetSceneObject()->AddComponent<CharacterMotionPresenter>();
        boss->MotionPresenterGetter.emplace(Ptr<world::IMotionPresenter>(motions));
        boss->SetupAnimationEventReciever();
        return boss;
    }

    // What must be as before after each staging.
    std::string State() const {
        // Apart from the speed, only what differs from a normal fight is added, so an undisturbed
        // one reads "speed 1.000000".
        std::string state = "speed " + std::to_string(GameSceneManager::GetInstance()->GameSpeed());
        for (const auto& name : battle->held) state += ", " + name;
        const auto& camera = battle->camera;
        if (camera->ActiveTarget() != player->GetTransform()) state += ", camera looks elsewhere";
        if (camera->CurrentCameraMoveMode() != CameraMoveMode::Normal) state += ", camera is led";
        if (camera->MotionPresenter()->IsActive()) state += ", camera is animated";
        return state;
    }

    // The presenter ends a little later each time, until the staging has come to its own end.
    template <class Stage>
    void EndAtEveryStep(Stage stage) {
        // Taken once for all rounds, so anything left over from one round shows up in those that
        // follow.
        const auto before = State();
        bool hasEnded = false;
        // Steps of three frames, 0.15 seconds each. The round in which the staging finishes by
        // itself is the last one, so that moment is covered too.
        for (int frames = 0; !hasEnded; frames += 3) {
            const auto boss = CreateBoss();
            const Task<> staging = stage(boss);
            Pass(float(frames) * 0.05f);
            // Has to be read before the presenter is destroyed, because a staging that still runs
            // is cancelled by it.
            hasEnded = staging.IsCompleted();
            DestroyNow(presenter->GetSceneObject());
            Pass(0.1f);
            EXPECT_EQ(State(), before) << "after " << frames << " frames";
            EXPECT_EQ(staging.IsCanceled(), !hasEnded) << "after " << frames << " frames";
            // After a finished fall the boss may be gone already, and his group can't be reached
            // through him.
            if (boss) DestroyNow(boss->EnemyGroupController()->GetSceneObject());
            StartPresenter();
            // Stops the loop after about 20 seconds of game time if a staging never ends.
            ASSERT_LT(frames, 400);
        }
    }

    Ref<NotedBattle> battle = New<NotedBattle>();
    Ptr<BattleDirectionPresenter> presenter;
};

}  // namespace

TEST_F(DirectionTest, ABossComesWhileTheFightStandsStill) {
    const auto boss = CreateBoss();
    const auto group = boss->EnemyGroupController();
    boss->SetAutoReleaseBossHiddenFlag();
    const auto before = State();
    const auto staging = presenter->BossAppearance(boss, group, "music");
    // The group counts as seen from the start of the entrance, not from its end, which is why the
    // second call below returns a finished task.
    EXPECT_TRUE(presenter->IsAlreadyAppeared(group));
    Pass(1);
    EXPECT_EQ(State(),
              "speed 0.000000, BossAppear, cards, input, menu, skills, under, upper, camera looks elsewhere, "
              "camera is animated");
    EXPECT_TRUE(presenter->BossAppearance(boss, group, "again").IsCompleted());
    const auto cutIn = presenter->ShowSpecialSkillCutIn(CharacterGroupFlag::Player, [] { return Task<>(); });
    EXPECT_FALSE(cutIn.IsCompleted()) << "it would hide the boss";
    Pass(1.2f);
    // The upper windows come back before the rest, while the boss is still hidden.
    EXPECT_FALSE(battle->held.contains("upper"));
    EXPECT_TRUE(boss->IsBossHidden());
    Pass(2);
    EXPECT_TRUE(staging.IsCompleted());
    EXPECT_TRUE(cutIn.IsCompleted());
    EXPECT_FALSE(boss->IsBossHidden());
    EXPECT_EQ(State(), before);
    // Apart from "upper", holds are released in the reverse order of taking. The cut-in's first
    // "+upper" comes after the entrance's last "-under", so the two never overlap, and "again" was
    // never played.
    EXPECT_EQ(
        battle->told,
        "music auto +under +BossAppear +skills +upper +menu +cards +input -upper bar free -input -cards "
        "-menu -skills -BossAppear -under +upper +under +taps +input -input -taps -under -upper ");
}

TEST_F(DirectionTest, ABossWhoseEntranceFailsCanBeFought) {
    const auto before = State();
    // These are the fourth and fifth holds of the entrance. If "upper" fails, "under",
    // "BossAppear" and "skills" are already taken and must be given back.
    for (const char* broken : {"upper", "menu"}) {
        const auto boss = CreateBoss();
        boss->SetAutoReleaseBossHiddenFlag();
        battle->broken = broken;
        battle->told.clear();
        EXPECT_THROW(::test::Await(presenter->BossAppearance(boss, boss->EnemyGroupController(), "music")),
                     Exception);
        EXPECT_FALSE(boss->IsBossHidden());
        // The boss must be freed on the way out of the error as well, or he would stay hidden.
        EXPECT_TRUE(battle->told.find("free") != std::string::npos) << battle->told;
        EXPECT_EQ(State(), before);
    }
}

TEST_F(DirectionTest, ABossFallsInSlowMotionAndTellsThatItIsDead) {
    const auto boss = CreateBoss();
    const auto before = State();
    // Turns him to face forward, so the check below proves that the staging itself turned him
    // round: the z of his facing goes from 1 to below -0.9.
    boss->SetRotation(Quaternion::LookRotation(Vector3::Forward));
    boss->AddEventListener({world::EventSubscribeType::Character_DeadEnd, {}},
                           world::EventListenerHelper::Func([&] { battle->Tell("dead"); }));
    const auto end = [&] { battle->Tell("end"); };
    const auto staging = presenter->BossDeadStart(boss, boss->EnemyGroupController(), end, {});
    Pass(1);
    EXPECT_EQ(State(), "speed 0.100000, BossDefeated, input, menu, skills, taps, camera looks elsewhere");
    EXPECT_LT((boss->TargetRotation() * Vector3::Forward).z, -0.9f) << "the camera sees his back";
    // Neither of these calls starts anything: both tasks are finished at once, and "end" appears
    // just once in the notes below.
    EXPECT_TRUE(presenter->BossDeadStart(boss, boss->EnemyGroupController(), end, {}).IsCompleted());
    EXPECT_TRUE(presenter->GameClearStart(nullptr, {}).IsCompleted());
    Pass(7);
    EXPECT_TRUE(staging.IsCompleted());
    EXPECT_EQ(State(), before);
    // The death is told before the end callback, and both while all the holds are still in place.
    EXPECT_EQ(
        battle->told,
        "+menu quit kill +BossDefeated +skills +taps +input dead end -input -taps -skills -BossDefeated "
        "-menu ");
    EXPECT_EQ(std::ranges::count(effects->played, "Boss_Death_000"), 1);
    EXPECT_EQ(std::ranges::count(effects->played, "BossDrop_Common"), 1);
}

TEST_F(DirectionTest, ABossFallsInTheMiddleOfThePictureAlsoBesideARock) {
    const auto boss = CreateBoss();
    const auto rock = SceneObject::Create("Rock");
    rock->SetLayer(Layers::Navigation);
    rock->GetTransform()->SetPosition(boss->GetPosition() + Vector3::Right * 2);
    // The rock is 3 wide with its middle 2 to the right, so its near side is just 0.5 from the
    // boss and pushes his model away.
    rock->AddComponent<BoxCollider>()->SetSize({3, 5, 3});
    Pass(1);
    const auto seen = boss->ModelRoot()->Position();
    EXPECT_GT(Vector3::Distance(seen, boss->GetPosition()), 0.5f) << "he gives way to it";
    const auto staging = presenter->BossDeadStart(boss, boss->EnemyGroupController(), nullptr, {});
    Pass(1);
    // The camera has to aim at the model as it is seen; the boss's own position is more than 0.5
    // off.
    EXPECT_LT(Vector3::Distance(battle->camera->ActiveTarget()->Position(), seen), 0.01f);
    // Lets the fall play out, so that the fixture isn't taken down in the middle of it.
    Pass(7);
}

TEST_F(DirectionTest, AStagingThatIsCutShortLeavesTheFightAsItWas) {
    EndAtEveryStep([&](const auto& boss) {
        boss->SetAutoReleaseBossHiddenFlag();
        return presenter->BossAppearance(boss, boss->EnemyGroupController(), {});
    });
    EndAtEveryStep([&](const auto& boss) {
        return presenter->BossDeadStart(boss, boss->EnemyGroupController(), nullptr, {});
    });
}

TEST_F(DirectionTest, TheWindowsStayAwayWhileThePlayerMayGoOn) {
    // Ending a sequence that was never started must do nothing.
    presenter->EndContinueSequence();
    presenter->StartContinueSequence();
    presenter->StartContinueSequence();
    // Started twice, but each name is held once, so a single end is enough to release both.
    EXPECT_EQ(battle->held, (std::multiset<std::string>{"under", "upper"}));
    presenter->EndContinueSequence();
    EXPECT_TRUE(battle->held.empty());

    // Nobody's skill.
    const auto cutIn = presenter->ShowSpecialSkillCutIn(CharacterGroupFlag::Player, [] { return Task<>(); });
    // Finished before a single frame has passed, and without leaving a hold or a changed speed.
    EXPECT_TRUE(cutIn.IsCompleted());
    EXPECT_EQ(State(), "speed 1.000000");
}

}  // namespace game::screens
