#include "battle/enemies/EnemyController.h"
#include "battle/field/Gimmick.h"
#include "data/master/Mst.h"
#include "data/requests/DungeonRequests.h"
#include "data/requests/UserRequests.h"
#include "data/user/UserFormations.h"
#include "data/user/UserManager.h"
#include "net/api/Endpoints.h"
#include "platform/scene/SceneLoop.h"
#include "remote/worldmap/FriendBattleRemoteLogic.h"
#include "scenes/ingame/BattleEntryParams.h"
#include "screens/formation/FormationTeamPowerCalculator.h"
#include "screens/lessons/LessonGuides.h"
#include "tests/play/BattleVisit.h"
#include "ui/common/IObjectRendererPresenter.h"
#include "ui/effects/EffectManager.h"
#include "ui/tutorial/TutorialProgress.h"
#include "usecases/settings/GameSettingUseCase.h"
#include "usecases/shop/Marketplace.h"

namespace game::play {
namespace {

using test::Await;

TEST_F(Battle, BeginsWithTheLeapOfTheParty) {
    LogIn();
    Enter("MD_001_001");
    Manager()->UserCharacterManager()->SetAutoMode(true);
    const auto party = Manager()->GetPlayerParty()->GetControllers();
    ASSERT_EQ(party.size(), 2u);
    for (const auto& member : party) {
        const auto renderers = member->GetComponent<ui::IObjectRendererPresenter>();
        EXPECT_FALSE(renderers->Renderers().empty()) << "nothing of him would vanish when he falls";
    }
    const auto start = party.front()->GetPosition();
    EXPECT_TRUE(player.WaitFor(
        "the party's way", [&] { return Distance(party, start) > 3; }, 60));
}

// Of two cushions the better one stands first, of two lanterns the worse one. Cushions help once more on
// green.
TEST_F(Battle, TheCrewIsAsStrongAsItsBoardHasShown) {
    LogIn();
    const auto team = data::UserFormations().GetCurrentFormation();
    auto& ornaments = data::UserDataManager::GetInstance()->UserOrnamentData;
    const auto put = [&](int place, const char* kind, int rank, int level) {
        const auto id = "ornament" + std::to_string(place);
        ornaments.Add({.Id = id, .OrnamentId = kind, .Rank = rank, .Level = level});
        team->Set(place, DioramaPlacementType::Ornament, id);
    };
    data::UserManager::GetInstance()->Parameter->LastReceiveExplorerPowerFundPassLevel = 10;
    const auto board = Resolve<screens::FormationTeamPowerCalculator>();
    put(4, "OR_MossCushion", 1, 30);
    put(7, "OR_PaperLantern", 3, 20);
    const int shown = board->CalcPowerCurrentFormation();
    put(5, "OR_MossCushion", 2, 1);
    put(6, "OR_PaperLantern", 3, 1);
    EXPECT_EQ(board->CalcPowerCurrentFormation(), shown);

    Enter("MD_001_001");
    int64_t power = 0;
    for (const auto& member : Manager()->GetPlayerParty()->GetControllers()) {
        // The board doesn't count what a fight adds for a place of one's own colour.
        member->BuffModule()->UnregisterBuffFromId(data::BuffId("@ElementMatch"));
        power += screens::FormationTeamPowerCalculator::CalcPower(member->BaseStatus());
    }
    EXPECT_EQ(power, shown);
}

TEST_F(Battle, FollowsTheFinger) {
    LogIn();
    Enter("MD_001_001");
    const auto party = Manager()->GetPlayerParty()->GetControllers();
    player.Wait(1);  // the leap's
    const auto start = party.front()->GetPosition();
    SlideFinger({0, 200}, [&] { return party.front()->GetPosition().z > start.z + 5; });

    const auto isWaiting = [&] { return party.front()->IsSkillCooldown(); };
    player.WaitFor(
        "the leader's skill", [&] { return !isWaiting(); }, 30);
    int begun = 0;
    sounds.OnChanged = [&](const auto& info, auto state, int) {
        begun += state == ui::AudioTrackState::Playing && info->name == "ing_skill_activation";
    };
    player.Tap("Card01");
    player.Wait(0.1f);
    EXPECT_EQ(begun, 1) << "its effect and the aiming are heard together";
    sounds.OnChanged = nullptr;
    player.Wait(0.4f);
    SlideFinger({60, 140}, 0.5f);
    player.WaitFor("the skill's use", isWaiting);
    EXPECT_TRUE(std::ranges::none_of(
        ui::EffectManager::GetInstance()->EnumerateEffect(),
        [](const auto& effect) { return effect->OriginalPath.find("RangeRingStar") != std::string::npos; }))
        << "without a gauge there is no right moment";
}

TEST_F(Battle, StandsStillInAMinimisedWindow) {
    LogIn();
    Enter("MD_001_001");
    Manager()->UserCharacterManager()->SetAutoMode(true);
    const auto leader = Manager()->GetPlayerParty()->GetControllers().front();
    const auto walksFrom = [&](Vector3 start) {
        return player.WaitFor(
            "the party's way", [&] { return Vector3::Distance(leader->GetPosition(), start) > 1; }, 60);
    };
    ASSERT_TRUE(walksFrom(leader->GetPosition()));
    SceneLoop::ApplicationPaused(true);
    player.Wait(0.1f);
    const auto place = leader->GetPosition();
    player.Wait(1);
    EXPECT_EQ(leader->GetPosition(), place);
    SceneLoop::ApplicationPaused(false);
    EXPECT_TRUE(walksFrom(place));
}

// A red circle means that somebody is about to strike there.
TEST_F(Battle, NoCircleOutlivesWhoeverMarkedIt) {
    LogIn();
    // It takes them a while.
    for (const auto& character : data::UserCharacters().GetAll()) character->Level = 1;
    Enter("MD_001_001");
    const auto isMarked = [] {
        return std::ranges::any_of(
            ui::EffectManager::GetInstance()->EnumerateEffect(), [](const auto& effect) {
                return effect->OriginalPath.starts_with("Danger_") && effect->Main_IsPlaying();
            });
    };
    Manager()->UserCharacterManager()->SetAutoMode(true);
    player.WaitFor("a circle", isMarked, 60);
    Manager()->KillAllNormalEnemy();
    player.Wait(0.5f);  // it would take 1.6 seconds
    EXPECT_FALSE(isMarked());
}

// It can't leave its arena. When it falls, the camera looks at the place where it stands.
TEST_F(Battle, AKeeperStrikesOnlyWhoFightsItAndFallsAtItsPlace) {
    const auto floors = _content / "master/master_main_dungeon_parameters.json";
    Write(floors, Replace(File::ReadAllText(floors), "EB_MossHare", "EB_FernArcher"));  // it shoots far
    LogIn();
    Await(Resolve<ui::ITutorialSetter>()->SetCurrentTutorialId(
        ui::TutorialEvent::MAIN03_END_TUTORIAL_VERSION_2));
    Enter("MD_001_001");
    const auto party = Manager()->GetPlayerParty();
    const auto keeper = WaitForTheKeeper();
    const auto standBefore = [&](float distance) {
        party->Warp(keeper->SpawnPosition() - Vector3{0, 0, distance}, Vector3::Forward);
        keeper->CharacterStatus().SetHP(keeper->CharacterStatus().MaxHP());
    };
    standBefore(18);
    for (int i = 0; i < 80; ++i) {
        ASSERT_FALSE(keeper->IsInSkill()) << "they can't strike back";
        player.Wait(0.1f);
    }
    standBefore(12);
    player.WaitFor("its skill", [&] { return keeper->IsInSkill(); });

    const auto figure = keeper->GetSceneObject()->FindDeep("Figure")->GetTransform();
    const auto leap = [&] { return (figure->Position() - keeper->GetPosition()).XZ().Magnitude(); };
    player.WaitFor("its leap", [&] {
        keeper->CharacterStatus().SetHP(keeper->CharacterStatus().MaxHP());
        return !keeper->IsInSkill() && leap() > 0.5f;
    });
    const auto attacker = party->GetControllers().front()->QueryAttacker();
    keeper->OnDamage(attacker, {battle::DamageType::HP, 1000000}, {}, nullptr);
    player.Wait(0.3f);
    EXPECT_LT(leap(), 0.5f);
}

class BattleMenu : public Battle {
protected:
    void SetUp() override {
        LogIn();
        Await(Resolve<ui::ITutorialSetter>()->SetCurrentTutorialId(
            ui::TutorialEvent::MAIN03_END_TUTORIAL_VERSION_2));
        _server.OpenTheWorld();
        Enter("MD_001_002");
        player.WaitFor(
            "the menu", [this] { return player.CanTap("Top/Menu"); }, 60);
    }
    // The settings stay open.
    void SwitchAutomaticStart() {
        for (const char* step : {"Top/Menu", "Settings", "Continue/Value"}) {
            player.Tap(step);
            player.Wait(1);
        }
    }
};

// The back key comes at any moment of the menu's closing.
TEST_F(BattleMenu, ClosesWhateverIsPressed) {
    for (int frames = 0; frames <= 42; frames += 3) {
        player.Tap("Top/Menu");
        player.Tap("negativeButton");
        player.Wait(float(frames) / 60);
        player.PressBackAtOnce();
        player.Wait(2);
        if (player.Sees("negativeButton")) player.Tap("negativeButton");  // the key has opened it again
        player.Wait(2);
        ASSERT_TRUE(player.CanTap("Top/Menu")) << "after " << frames << " frames";
    }

    const auto startsAutomatically = [] {
        return Resolve<usecases::GameSettingUseCase>()->CreateGameSettingModel().IsAutoModeContinue;
    };
    const bool before = startsAutomatically();
    SwitchAutomaticStart();
    program.reset();  // while the settings are open
    program.emplace();
    WaitForTitle();
    EXPECT_NE(startsAutomatically(), before);
}

TEST_F(BattleMenu, WhatItSetsIsStillSetOnTheMap) {
    const auto settings = Resolve<usecases::GameSettingUseCase>();
    const auto kept = [&] {
        return settings->GetGameSettingControl()->GameSettingData.GameSettingContent.InitialAutoModeContinue;
    };
    const bool before = kept();
    SwitchAutomaticStart();
    player.PressBack();
    player.Wait(2);
    EXPECT_NE(kept(), before) << "the battle's menu keeps it";
    EXPECT_NE(settings->CreateGameSettingModel().IsAutoModeContinue, before)
        << "the settings window shows it";
    settings->UpdateGameSettingLocal();  // as the settings window does when it closes
    EXPECT_NE(kept(), before) << "it is still set afterwards";
}

TEST_F(Battle, TheFirstOneTeachesToWalk) {
    LogIn();
    Await(Resolve<ui::ITutorialSetter>()->SetCurrentTutorialId(ui::TutorialEvent::MAIN_START_WORLD));
    LoadBattleResources();
    scenes::WorldMap::ToInGame(Await(StartSurvey("MD_001_001")));
    ASSERT_TRUE(player.WaitToSee("Drag anywhere to walk", 60));
    player.Wait(0.5f);
    player.TakePicture("build/pictures/lesson.png");
    SlideFinger({0, 200}, 3);
    player.WaitFor("the end of the lesson", [&] { return !player.Sees("Drag anywhere to walk"); });
    player.TakePicture("build/pictures/lesson2.png");
}

class LongLessons : public Battle {
protected:
    bool SeesGuide(const char* name) const {
        const std::string address = std::string(screens::LessonGuides::Folder) + name;
        return player.Sees(address.substr(address.rfind('/') + 1) + "(Clone)");
    }
};

// Time stands still until the player has tapped what he is shown. Which one comes first depends on his way.
TEST_F(LongLessons, TeachBothKindsOfSkills) {
    LogIn();
    // Neither beaten nor done at once.
    for (const auto& character : data::UserCharacters().GetAll()) character->Level = 10;
    Await(Resolve<ui::ITutorialSetter>()->SetCurrentTutorialId(ui::TutorialEvent::MAIN_START_WORLD));
    LoadBattleResources();
    scenes::WorldMap::ToInGame(Await(StartSurvey("MD_001_001")));
    ASSERT_TRUE(player.WaitToSee("Drag anywhere to walk", 60));
    const auto characters = Manager()->UserCharacterManager();
    Manager()->AutoModeOptionControl()->SetOptionFlag(battle::AutoModeOptionFlag::UseSkill, false);
    bool hasLearntSkill = false, hasLearntSpecialSkill = false;
    for (int second = 0; second < 400 && !(hasLearntSkill && hasLearntSpecialSkill); ++second) {
        characters->SetAutoMode(true);  // it finds the way
        SlideFinger({0, 100}, 0.2f);
        player.Wait(0.7f);
        if (SeesGuide("TapsetSkill")) {
            characters->SetAutoMode(false);
            player.Tap("Tap");
            player.WaitFor("the explanation", [&] { return SeesGuide("Virtual_Pad_Window_Skill"); });
            player.Wait(0.5f);
            SlideFinger({60, 140}, 0.5f);
            const auto leader = Manager()->GetPlayerParty()->GetControllers().front();
            player.WaitFor("the skill's use", [&] { return leader->IsSkillCooldown(); });
            hasLearntSkill = true;
        } else if (SeesGuide("TapsetSpecialSkill")) {
            player.Tap("Button(Clone)");
            player.WaitFor("the fight", [&] { return !SeesGuide("TapsetSpecialSkill"); });
            hasLearntSpecialSkill = true;
        }
    }
    if (!hasLearntSkill || !hasLearntSpecialSkill) player.TakePicture("build/pictures/lesson_missed.png");
    EXPECT_TRUE(hasLearntSkill);
    EXPECT_TRUE(hasLearntSpecialSkill);
}

class LongDefeat : public Battle {
protected:
    void LoseAll() {
        for (const auto& member : Manager()->GetPlayerParty()->GetControllers())
            member->OnDamage(member->QueryAttacker(), {battle::DamageType::HP, 100000000}, {}, nullptr);
        player.WaitToSee("Defeated!", 60);
        player.Wait(1);
    }
    static int64_t Diamonds() { return data::UserManager::GetInstance()->Parameter->AllDiamond(); }
    // Taps what asks for this, and sees that the server takes its time.
    void TapAndWait(const char* button, const char* path) {
        _server.Fail({.path = path, .delay = std::chrono::seconds(8)});
        player.Tap(button);
        EXPECT_TRUE(player.WaitToSee("UI_Layout_Loading", c_patience)) << path;
    }
};

TEST_F(LongDefeat, GoesOnForDiamondsAndLeadsToTheMapWhenItIsGivenUp) {
    LogIn();
    Enter("MD_001_001");
    const auto diamonds = Diamonds();
    LoseAll();
    TapAndWait("Go on", "/api/dungeon/main-continue");
    player.WaitFor(
        "the fight", [] { return !Manager()->IsStateFlag(InGameManager::StateFlag::GameOver); }, c_patience);
    player.Wait(5);
    EXPECT_LT(Diamonds(), diamonds);
    EXPECT_FALSE(Manager()->GetPlayerParty()->IsPlayerDeadAll());

    LoseAll();
    player.Tap("Give up");
    player.WaitToSee("Give up?", c_patience);
    player.Wait(1);
    player.Tap("Give up");
    player.WaitToSee("Bell Captain", c_patience);  // the first defeat teaches to train
    for (int i = 0; i < 20 && player.Sees("Bell Captain"); ++i) {
        player.TapAt({540, 400});
        player.Wait(1);
    }
    player.Tap("Train");
    WaitForTheMap();
    player.Wait(12);
    player.TakePicture("build/pictures/after_defeat.png");
}

TEST_F(LongDefeat, SaysWhetherTheTimeIsUpOrEverybodyHasFallen) {
    LogIn();
    LoadBattleResources();
    auto survey = Await(StartSurvey("MD_001_001"));
    survey.UserDungeon->PlayLimitTime = 10;
    scenes::WorldMap::ToInGame(std::move(survey));
    WaitForBattle();
    EXPECT_TRUE(player.WaitToSee("Time is up!", 60));
    player.Tap("Go on");
    player.WaitFor(
        "the fight", [] { return !Manager()->IsStateFlag(InGameManager::StateFlag::GameOver); }, c_patience);
    LoseAll();
    EXPECT_TRUE(player.Sees("on their feet"));
}

TEST_F(LongDefeat, TakesNoPointsFromWhoGoesOnAndBeatsTheKeeper) {
    LogIn();
    Await(Resolve<ui::ITutorialSetter>()->SetCurrentTutorialId(
        ui::TutorialEvent::MAIN03_END_TUTORIAL_VERSION_2));
    LoadBattleResources();
    auto survey = Await(StartSurvey("MD_001_001"));
    survey.SurveyPointComboRates = {{0, 1}};  // no luck needed
    scenes::WorldMap::ToInGame(std::move(survey));
    WaitForBattle();
    LoseAll();
    player.Tap("Go on");
    player.WaitFor(
        "the fight", [] { return !Manager()->IsStateFlag(InGameManager::StateFlag::GameOver); }, c_patience);
    const auto keeper = WaitForTheKeeper();
    const auto attacker = Manager()->GetPlayerParty()->GetControllers().front()->QueryAttacker();
    keeper->OnDamage(attacker, {battle::DamageType::HP, 1000000}, {}, nullptr);
    const auto points = [] { return Manager()->InGameLogger()->Log().SurveyPoint; };
    EXPECT_TRUE(player.WaitFor("the points", [&, before = points()] { return points() > before; }));
}

TEST_F(LongDefeat, LeadsToTheShopWithoutDiamonds) {
    LogIn();
    const auto wares = Await(net::UserApi().UserDataAllGet({})).ResultData;
    Await(Resolve<usecases::IMarketplaceSetter>()->Initialize(wares.Shops, wares.Trades, nullptr, {}));
    Enter("MD_001_001");
    auto& parameter = *data::UserManager::GetInstance()->Parameter;
    parameter.FreeDiamond = parameter.PaidDiamond = 0;
    LoseAll();
    player.Tap("Go on");
    player.WaitToSee("Not enough diamonds");
    player.Wait(1);
    player.Tap("To the shop");
    EXPECT_TRUE(player.WaitToSee("For you"));
    player.Wait(1);
    player.PressBack();
    player.WaitFor("the offer", [this] { return player.CanTap("Go on"); });
}

TEST_F(Battle, LeavesNothingBehindWhenItIsGivenUp) {
    LogIn();
    Await(Resolve<ui::ITutorialSetter>()->SetCurrentTutorialId(
        ui::TutorialEvent::MAIN03_END_TUTORIAL_VERSION_2, GlobalTask::GetCancellationToken()));
    Enter("MD_001_001");
    player.Tap("Menu");
    player.Wait(1);
    player.Tap("Give up");
    player.WaitToSee("Give up this survey?");
    player.Wait(1);
    _server.Fail({.path = "/api/dungeon/main-retire", .delay = std::chrono::seconds(1)});
    player.Tap("Give up");
    player.Wait(1);
    for (int i = 0; i < 5; ++i) {  // once is enough
        player.PressBack();
        player.Wait(0.2f);
        ASSERT_FALSE(player.Sees("Give up"));
    }
    WaitForTheMap();
    ExpectNoBattle();
}

TEST_F(Battle, LeavesNothingBehindWhenItCantBegin) {
    LogIn();
    LoadBattleResources();
    scenes::WorldMap::ToInGame({.UserDungeon = std::make_shared<data::UserDungeon>()});
    WaitForTitle();
    ExpectNoBattle();
}

class LongBattle : public Battle {};

// Against a team like one's own.
TEST_F(LongBattle, AgainstARaidsBossEndsWithTheTime) {
    LogIn();
    LoadBattleResources();
    Remember([](server::Player& player) { player.ClearedDungeons.push_back({"MD_001_005", 1}); });
    const auto entry = Await(StartSurvey("Raid_Whale"));
    scenes::WorldMap::ToRaid(
        {entry.UserDungeon, {}, entry.MapBgmPath, {.TimeLimit = 5, .BossMaxHp = 1000, .BossHp = 900}});
    WaitForBattle();
    WaitForTheMap();
    SeeWhoIsNew("Back to the map");
    ExpectNoBattle();
}

TEST_F(LongBattle, IsFoughtAgainstAnotherPlayer) {
    LogIn();
    LoadBattleResources();
    auto formation = std::make_shared<data::UserFriendFormation>();
    for (const auto& character : data::UserCharacters().GetAll())
        formation->UserCharacters.push_back(data::UserFriendCharacter{
            character->ElementType, character->CharacterId, character->Rank, 40, 0, character->SkillId});
    const auto* captain = "captain1";
    Await(New<remote::FriendBattleRemoteLogic>()->FriendBattleStartPost(captain, {}, "", "", ""));
    scenes::WorldMap::ToFriendBattle({Await(StartSurvey("MD_001_001")).UserDungeon,
                                      formation,
                                      {.FriendId = captain,
                                       .FriendName = "Mara",
                                       .MapBgmPath = data::MapBgmPath::Default().Bgm,
                                       .TimeLimit = 60}});
    WaitForBattle();
    const auto seesHint = [this] { return player.Sees("Both crews fight by themselves"); };
    EXPECT_TRUE(player.WaitFor("the hint", seesHint));
    EXPECT_TRUE(player.WaitFor("the hint's end", [&] { return !seesHint(); }));
    bool isToldAgain = false;
    player.WaitFor(
        "the end",
        [&] {
            isToldAgain |= seesHint();
            return player.Sees("VICTORY!") || player.Sees("DEFEAT");
        },
        c_patience);
    player.TakePicture("build/pictures/match_end.png");
    EXPECT_FALSE(isToldAgain) << "special skills hide it for a moment";
    WaitForTheMap();
    ExpectNoBattle();
}

// With nobody at the controls. Who presses the back key meanwhile doesn't give up what he has won.
TEST_F(LongBattle, EndsOnTheMapWhenTheBossHasFallen) {
    LogIn();
    Await(Resolve<ui::ITutorialSetter>()->SetCurrentTutorialId(
        ui::TutorialEvent::MAIN03_END_TUTORIAL_VERSION_2));
    for (const auto& character : data::UserCharacters().GetAll()) character->Level = 40;
    Enter("MD_001_001");
    Manager()->UserCharacterManager()->SetAutoMode(true);
    player.WaitFor(
        "the boss's fall", [] { return Manager()->BattleManager()->BossDyingInfo != nullptr; }, 290);
    for (int i = 0; i < 60 && !IsOnMap(); ++i) {
        player.PressBack();
        ASSERT_FALSE(player.Sees("Give up"));
        player.Wait(0.2f);
    }
    WaitForTheMap();
}

}  // namespace
}  // namespace game::play
