#include "scenes/worldmap/WorldMap.h"

#include "battle/flow/BattleResults.h"
#include "battle/flow/InGameManager.h"
#include "data/records/OtherShip.h"
#include "data/requests/EventRequests.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "net/api/Endpoints.h"
#include "platform/camera/Camera.h"
#include "platform/window/Input.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "scenes/ingame/BattleEntryParams.h"
#include "scenes/ingame/InGame.h"
#include "scenes/worldmap/GlobalMenu.h"
#include "scenes/worldmap/Home.h"
#include "screens/duel/BattlePlanRoutes.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/worldmap/WorldMapInputBlocker.h"
#include "screens/worldmap/WorldMapPresenter.h"
#include "screens/worldmap/WorldStoryPlayer.h"
#include "server/game/TableFile.h"
#include "tests/play/WorldMapVisit.h"
#include "ui/common/UILayers.h"
#include "ui/effects/EffectManager.h"
#include "ui/viewkit/PageNavigationController.h"
#include "world/common/EntrySceneController.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"
#include "world/map/ShipController.h"
#include "world/map/WorldMapSelectDispatcher.h"
#include "world/story/StoryScene.h"

namespace game::play {
namespace {

using test::Await;

TEST_F(WorldMapVisit, LeadsFromTheTitleToThePlanOfADungeon) {
    EnterMap();
    EXPECT_TRUE(IsSeen(OnMap<world::IUserShipPositionGetter>()->Position()));
    EXPECT_TRUE(IsSeen(PlaceOf("MD_001_001")));
    EXPECT_FALSE(IsSeen(PlaceOf("MD_001_002")));
    EXPECT_EQ(Camera::Main(), MapCamera()) << "what points at the map goes by it";

    player.TakePicture("build/pictures/map.png");
    TapDungeon("MD_001_001");
    player.PressBackAtOnce();  // the map still moves
    ASSERT_TRUE(player.WaitToSee("Set out"));
    player.Wait(1);
    EXPECT_FALSE(player.Sees("Go back to the title?")) << "over the plan that opens";
    player.PressBack();
    player.WaitFor("the map", [this] { return !player.Sees("Set out"); });
    player.Wait(1);
    player.PressBack();
    ASSERT_TRUE(player.WaitToSee("Go back to the title?"));
    TapDungeon("MD_001_001");
    player.Wait(1);
    player.Tap("No");
    EXPECT_FALSE(player.Sees("Set out")) << "the question holds the map";
    player.Wait(1);
    TapDungeon("MD_001_001");
    ASSERT_TRUE(player.WaitToSee("Set out"));
}

TEST_F(WorldMapVisit, TheHomeScreensButtonsOpenWhatTheyStandFor) {
    EnterMap();
    EXPECT_FALSE(player.Sees("Settings"));
    player.Tap("Menu");
    player.Wait(1);
    player.TakePicture("build/pictures/home_menu.png");

    const auto open = [this](const char* button, const char* content) {
        player.Tap(button);
        ASSERT_TRUE(player.WaitToSee(content)) << button;
        player.Wait(1);
        player.TakePicture("build/pictures/home_" + std::string(button) + ".png");
        EXPECT_FALSE(player.CanTap("Missions"));
        player.PressBack();
        player.WaitFor("the map", [this] { return player.CanTap("Missions"); });
    };
    open("News", "Duel on the Strand");
    open("Settings", "Help");
    open("Stamina/Plus", "Close");

    player.PressBack();
    player.WaitFor("the end of the menu", [this] { return !player.Sees("Settings"); });
    player.Wait(1);
    player.PressBack();
    ASSERT_TRUE(player.WaitToSee("Go back to the title?"));
    player.Wait(1);
    player.TakePicture("build/pictures/home_leave.png");
    player.Tap("No");
    player.WaitFor("the map", [this] { return player.CanTap("Missions"); });

    const auto home = Scene()->GetSubScene<scenes::GlobalMenu>()->GetSubScene<scenes::Home>();
    const auto taps = home->GetContainer()->Resolve<ui::ITapGuard>();
    for (const auto guard : {&ui::ITapGuard::CanvasTapGuard, &ui::ITapGuard::PostCanvasTapGuard}) {
        const auto held = (taps.Get()->*guard)();
        player.Wait(0.1f);
        player.PressBack();
        player.Wait(1);
        EXPECT_FALSE(player.Sees("Go back to the title?")) << "the key leads nowhere where no touch does";
    }
    home->GetContainer()
        ->Resolve<screens::IHomeWireFrame>()
        ->ToRaidDiscoveryDialog(home->PageNavigationController(), "Area_000_001")
        .Forget();
    ASSERT_TRUE(player.WaitToSee("Something huge"));
    player.Wait(2);
    player.TakePicture("build/pictures/home_raid.png");
    player.PressBack();
    player.WaitFor("the map", [this] { return player.CanTap("Missions"); });
}

TEST_F(WorldMapVisit, ALandmarkTellsOfItselfAndTheOpenSeaCanBeSearched) {
    Write(_content / "master/master_landmarks.json",
          R"([{"Id": "LM_1", "LandmarkType": 0, "NameTextId": "cmn_mes_yes", "FixedPositionId": "spot",
              "LandmarkClueId": "LC_1", "StartAt": "2024-01-01T00:00:00Z", "EndAt": "2099-12-31T23:59:59Z"}])");
    EnterMap();
    const auto selection = OnMap<world::IWorldMapSelectObjectDelegate>();
    const Vector3 place = OnMap<world::IUserShipPositionGetter>()->Position();
    selection->OnSelectLandmark(true, "spot", place);
    ASSERT_TRUE(player.WaitToSee("Close"));
    EXPECT_TRUE(player.Sees("Yes"));
    EXPECT_FALSE(player.CanTap("Shop"));
    player.PressBack();
    player.WaitFor("the menu", [this] { return player.CanTap("Shop"); });

    const auto search = screens::WorldMapPresenter::GetLandmarkDigPosition(place);
    ASSERT_TRUE(search);
    EXPECT_LT(search->z, place.z);
    selection->OnSelectFreeQuest(*search);
    ASSERT_TRUE(player.WaitToSee("Meadow waters"));
    player.PressBack();
    player.WaitFor("the map", [this] { return !player.Sees("Set out"); });
    player.Wait(1);
    TapDungeon("MD_001_001");
    EXPECT_TRUE(player.WaitToSee("Set out"));
    player.Wait(3);
    player.TakePicture("build/pictures/plan_of_dungeon.png");
}

TEST_F(WorldMapVisit, StoriesMoveTheMapBehindThem) {
    EnterMap();
    const auto place = PlaceOf("MD_001_001");
    const auto actors = OnMap<world::IWorldActorPresenter>();
    actors->Add(New<world::PositionActor>(place, "dungeon"));
    const auto play = [&] {
        return OnMap<screens::IWorldStoryPlayer>()->PlayAsync("StoryTellerScenario/Sample/map.story", {},
                                                              nullptr, false, {});
    };
    const auto see = [&](const char* text, const char* picture) {
        ASSERT_TRUE(player.WaitToSee(text, 30)) << text;
        player.WaitToSee("Next");
        player.TakePicture(std::string("build/pictures/story_map_") + picture + ".png");
        player.Tap("Words");
    };
    const float wide = MapCamera()->FieldOfView();
    auto story = play();
    see("nearer to the island", "near");
    player.WaitToSee("ships are hidden", 30);
    EXPECT_FALSE(player.Sees("1-1")) << "the island's name";
    see("ships are hidden", "alone");
    see("a guide!", "guide");
    see("he is gone", "gone");
    see("a blur", "snow");
    see("a key was left", "key");
    player.WaitFor("the end", [&] { return story.IsCompleted(); });
    player.Wait(1);
    EXPECT_EQ(MapCamera()->FieldOfView(), wide);
    player.TakePicture("build/pictures/story_map_end.png");

    story = play();
    see("nearer to the island", "near");
    see("ships are hidden", "alone");
    ASSERT_TRUE(player.WaitToSee("a guide!", 30));
    player.Tap("Skip");
    player.Wait(1);
    ASSERT_TRUE(player.Sees("Cancel"));
    player.PressBack();
    player.WaitFor("the story", [this] { return !player.Sees("Cancel"); });
    player.Wait(1);
    player.Tap("Skip");
    player.Tap("OK");
    player.WaitFor("the end", [&] { return story.IsCompleted(); });
    EXPECT_FALSE(actors->Get("guide"));
    EXPECT_TRUE(player.WaitToSee("Shells"));
}

TEST_F(WorldMapVisit, AfterABattleTheMapIsThereWithoutATitle) {
    EnterMap();
    ui::EffectManager::GetInstance()->EnvironmentParticleColor = Color::Red;  // of the battle's stage
    EnterMapAnew();
    EXPECT_EQ(ui::EffectManager::GetInstance()->EnvironmentParticleColor, Color::White);
    EXPECT_TRUE(IsSeen(PlaceOf("MD_001_001")));
    TapDungeon("MD_001_001");
    EXPECT_TRUE(player.WaitToSee("Set out"));
}

TEST_F(WorldMapVisit, AShipLiesBesideLandThatHasRisenInItsPlace) {
    EnterMapBeforeDripCave();
    const Vector3 land = PlaceOf("MD_001_003");
    OnMap<remote::IShipRepository>()->GetUserShipData().SetVPosition(land);
    EnterMapAnew();
    const Vector3 ship = OnMap<world::IUserShipPositionGetter>()->Position();
    EXPECT_GT(std::abs(ship.x - land.x), 10);
    EXPECT_LT(std::abs(ship.z - land.z), 2);
}

TEST_F(WorldMapVisit, AShipHidesNoFindBesideAnIsland) {
    PrepareVisit({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus"});
    Clear({"MD_001_001", "MD_001_002", "MD_001_003"});
    SetSail();
    SeeDiscovery();
    WaitForMap();
    const Vector3 ship = OnMap<world::IUserShipPositionGetter>()->Position();
    int count = 0;
    for (const auto& find : FindAll<world::QuestDiscovererController>()) {
        if (!find->UserDungeon()->IsDependentPopupQuest()) continue;
        EXPECT_GT(Vector3::Distance(find->GetTransform()->Position(), ship), 6);
        ++count;
    }
    EXPECT_EQ(count, 1);
    LookAt(ship);
    player.TakePicture("build/pictures/find_beside_ship.png");
}

TEST_F(WorldMapVisit, SightsWaitAtPlacesOfTheirOwn) {
    EnterMapBeforeDripCave();
    LookAt({50, 0, 50});
    TapPlace({50, 2, 50});
    EXPECT_TRUE(player.WaitToSee("The Singing Buoy"));
    player.Wait(2);
    player.TakePicture("build/pictures/landmark.png");
}

// The player's own ship, and the one of a stranger.
TEST_F(WorldMapVisit, ShipsShowTheCardsOfTheirCaptains) {
    EnterMap();
    TapPlace(OnMap<world::IUserShipPositionGetter>()->Position());
    ASSERT_TRUE(player.WaitToSee("Change the team"));
    player.Wait(2);
    player.TakePicture("build/pictures/player_card.png");
    player.Tap("Adventures");
    ASSERT_TRUE(player.WaitToSee("Your log"));
    ASSERT_TRUE(player.WaitToSee("Set out"));
    player.Wait(1);
    player.TakePicture("build/pictures/player_log.png");
    player.PressBack();
    player.WaitFor("the card", [this] { return !player.Sees("Your log"); });
    player.Wait(1);
    player.PressBack();
    player.WaitFor("the map", [this] { return !player.Sees("Change the team"); });
    player.Wait(1);

    const auto home = Scene()->GetSubScene<scenes::GlobalMenu>()->GetSubScene<scenes::Home>();
    const auto routes = home->GetContainer()->Resolve<screens::IHomeWireFrame>();
    data::OtherShip ship;
    ship.UserId = "captain3";
    ship.Name = "Ada";
    routes->ToFriendInfo(home->PageNavigationController(), ship, {}).Forget();
    ASSERT_TRUE(player.WaitToSee("Add friend"));
    player.Wait(2);
    player.TakePicture("build/pictures/stranger_card.png");
    player.Tap("Add friend");
    ASSERT_TRUE(player.WaitToSee("Your request has gone to Ada."));
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("Requested"));
    player.Tap("Requested");
    ASSERT_TRUE(player.WaitToSee("OK"));
    player.Wait(1);
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("Add friend"));
    player.Tap("Add friend");
    ASSERT_TRUE(player.WaitToSee("Your request has gone to Ada."));
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("Requested"));
    player.PressBack();
    player.WaitFor("the map", [this] { return !player.Sees("Requested"); });
}

// Only a tap belongs to what lies there.
TEST_F(WorldMapVisit, ADragMovesTheSeaWhereverItBegins) {
    EnterMap();
    const auto camera = OnMap<world::WorldMapManager>()->WorldMapCameraController();
    const auto island = PlaceOf("MD_001_001");
    const auto onScreen = [](const Vector3& place) {
        const Vector3 point = MapCamera()->WorldToScreenPoint(place);
        return Vector2{point.x, point.y};
    };
    const std::pair<const char*, Vector3> begins[] = {
        {"the island", island},
        {"its name", island + Vector3{0, 10, 0}},
        {"the water beside its name", island + Vector3{5, 10, 0}},
        {"the ship", OnMap<world::IUserShipPositionGetter>()->Position()}};
    for (const auto& [name, place] : begins) {
        LookAt(island);
        const auto before = camera->AtPos();
        const auto from = onScreen(place);
        player.DragAt(from, from + Vector2{0, 200});
        player.Wait(0.5f);
        EXPECT_LT(camera->AtPos().z, before.z - 3) << name;
        EXPECT_FALSE(player.Sees("Set out")) << name;
    }
    LookAt(island);
    player.TapAt(onScreen(island + Vector3{0, 10, 0}));
    EXPECT_TRUE(player.WaitToSee("Set out"));
}

TEST_F(WorldMapVisit, WhoHasMissedAStoryHearsItWhenHeComesBack) {
    PrepareVisit({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus"});
    Clear({"MD_001_001", "MD_001_002"});
    Remember([](server::Player& player) {
        player.PlacedDungeons = {"MD_001_002", "MD_001_003"};
        player.Clouds.push_back({4, 1});
        player.ClearedQuests.push_back({"FQ_PebbleSmith", 1});
        player.Stories = {"RS_PebbleSmith"};
    });
    SetSail();
    ASSERT_TRUE(player.WaitToSee("You knocked three times", c_patience));
    player.Tap("Fast");
    player.Wait(3);
    player.TakePicture("build/pictures/quest_missed_gift.png");
    player.Tap("OK");
    player.WaitFor("the map", [this] { return player.CanTap("Missions"); });
}

TEST_F(WorldMapVisit, AFriendsLogLeadsToHisPlaces) {
    EnterMap();
    const auto home = Scene()->GetSubScene<scenes::GlobalMenu>()->GetSubScene<scenes::Home>();
    data::OtherShip ship;
    ship.UserId = ship.FriendId = "captain0";
    ship.Name = "Mira";
    home->GetContainer()
        ->Resolve<screens::IHomeWireFrame>()
        ->ToFriendInfo(home->PageNavigationController(), ship, {})
        .Forget();
    player.WaitFor("the card", [this] { return player.CanTap("shareButton"); });
    player.Wait(2);
    player.TakePicture("build/pictures/friend_card.png");
    player.Tap("battleButton");
    player.WaitFor("the plan of a match", [this] { return !player.Sees("shareButton"); });
    player.Wait(3);
    player.PressBack();
    OpenLog("shareButton");
    player.TakePicture("build/pictures/friend_log.png");
    player.Tap("To my map");
    EXPECT_TRUE(player.WaitToSee("Discovered!", 30));
    EXPECT_FALSE(player.Sees("Mira"));
}

class LongWorldMapVisit : public WorldMapVisit {
protected:
    static Ptr<scenes::InGame> Battle() {
        return GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::InGame>();
    }
    void End(GameOverType type) {
        ASSERT_TRUE(player.WaitToSee("AUTO", c_patience));
        player.Wait(3);
        Battle()->ShowInGameResult(
            {.Type = type,
             .JudgeType = GameOverJudgeType::DestroyBossOrItem,
             .UserDungeon = scenes::InGameEntryParamBase::Of(Battle()->EntryParam()).UserDungeon,
             .InGameLogger = Battle()->GetContainer()->Resolve<battle::InGameManager>()->InGameLogger()});
    }
    // As if the boss had fallen.
    void Win() {
        End(GameOverType::Win);
        const auto isOnMap = [this] {
            if (player.CanTap("closeButton")) player.PressBack();  // somebody new introduces himself
            return !Battle() && Scene();
        };
        player.WaitFor("the map", isOnMap, c_patience);
    }
    void WinAtSea(const Vector3& place) {
        OnMap<world::IWorldMapSelectObjectDelegate>()->OnSelectFreeQuest(place);
        ASSERT_TRUE(player.WaitToSee("Set out"));
        player.Wait(1);
        player.Tap("Set out");
        End(GameOverType::Win);
        for (int i = 0; i < 60 && Battle(); ++i) {  // it may show somebody new
            player.Wait(2);
            if (Battle() && player.Sees("characterHabit")) player.PressBack();
        }
        ASSERT_TRUE(player.WaitToSee("Next", c_patience));
        player.Wait(2);
        player.Tap("Next");
    }
    void LeaveResult() {
        ASSERT_TRUE(player.WaitToSee("Next", c_patience));
        player.Tap("Next");
        player.Wait(2);
        player.Tap("Next");
    }
    void WinFirstDungeon() {
        TapDungeon("MD_001_001");
        ASSERT_TRUE(player.WaitToSee("Set out"));
        player.Tap("Set out");
        Win();
        LeaveResult();
        SeeDiscovery();
    }
    // Nothing before it is left, in this round or an earlier one.
    void WinLastFloorOf(const std::string& island) {
        constexpr const char* c_islands = "content/master/master_main_dungeons.json";
        SailBeyondTheFirstWaters([&](server::Player& player) {
            player.Tutorial.ConfirmedFreeTutorials.push_back(data::EnumTutorialFree::FreeQuestArea3Search);
            player.ClearedFloors = {{island, 2}};
            player.ClearedDungeons.clear();
            player.PlacedDungeons.clear();
            for (const auto& each : server::ReadRows<data::MainDungeon>(c_islands)) {
                if (each.Id > island) continue;
                player.PlacedDungeons.push_back(each.Id);
                if (each.Id != island) player.ClearedDungeons.push_back({each.Id, 1});
                player.Wallet.DifficultyLevel = each.DifficultyLevel;
            }
        });
        if (player.Sees("Show me")) player.PressBack();  // a giant
        const auto dungeon = OnMap<data::UserDungeons>()->GetDungeonByUserDungeonId(island);
        OnMap<world::IWorldMapSelectObjectDelegate>()->OnSelectDungeon(
            OnMap<world::WorldMapManager>()->GetDungeonPresenter(*dungeon));
        ASSERT_TRUE(player.WaitToSee("Set out"));
        player.Wait(1);
        player.Tap("Set out");
        Win();
        LeaveResult();
    }
    void SeeDiscovery() {
        ASSERT_TRUE(player.WaitToSee("Discovered!", c_patience));
        player.Wait(3);
        player.TakePicture("build/pictures/discovered.png");
        EXPECT_FALSE(player.Sees("Missions"));
        player.TapAt({540, 960});
        player.WaitFor("the end of the discovery", [this] { return !player.Sees("Discovered!"); });
        player.Wait(3);
    }
};

TEST_F(LongWorldMapVisit, AWonDungeonOpensTheNext) {
    EnterMap({"FreeFormationEnd"});
    WinFirstDungeon();
    EXPECT_FALSE(player.Sees("Set out"));  // that tap was not for the island behind
    EXPECT_TRUE(player.Sees("Missions"));
    EXPECT_TRUE(player.Sees("Survey the second island"));  // the next mission
    player.TakePicture("build/pictures/guide_mission.png");
    EXPECT_TRUE(IsSeen(PlaceOf("MD_001_002")));
    TapDungeon("MD_001_002");
    EXPECT_TRUE(player.WaitToSee("Set out"));
}

TEST_F(LongWorldMapVisit, BehindTheLastIslandTheSeaIsWilder) {
    WinLastFloorOf("MD_003_003");
    SeeDiscovery();
    EXPECT_TRUE(player.WaitToSee("Danger 2"));
    player.Tap("Close");
    EXPECT_TRUE(IsSeen(PlaceOf("MD_001_001")));
}

TEST_F(LongWorldMapVisit, BehindTheVeryLastIslandTheSeaEnds) {
    WinLastFloorOf("MD_303_003");
    EXPECT_TRUE(
        player.WaitToSee("You have reached the edge of the known sea!\nGiants and duels still await you."));
    player.Tap("OK");
}

TEST_F(LongWorldMapVisit, WhatIsFoundAtSeaLeadsOn) {
    EnterMap({"FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "Gacha", "InvitationBonus"});
    const Vector3 ship = OnMap<world::IUserShipPositionGetter>()->Position();
    WinAtSea(*screens::WorldMapPresenter::GetLandmarkDigPosition(ship));
    ASSERT_TRUE(player.WaitToSee("Which clue do you follow?"));
    player.Wait(3);
    player.TakePicture("build/pictures/clues.png");
    player.Tap("Other clues");
    player.Wait(1);
    player.Tap("Yes");  // for an advertisement
    player.Tap("Close");
    player.Wait(4);
    player.TakePicture("build/pictures/clues_again.png");
    player.Tap("Card");
    player.Wait(1);
    player.Tap("Next");
    SeeDiscovery();
    EXPECT_TRUE(player.CanTap("Missions"));

    Vector3 cloud = ship;
    while (!OnMap<world::CloudManager>()->IsValidCloudView(cloud)) cloud.z -= 1;
    WinAtSea(cloud);
    player.Wait(5);
    player.TakePicture("build/pictures/clue_of_cloud.png");
    player.Tap("Next");
    SeeDiscovery();
    EXPECT_TRUE(player.CanTap("Missions"));
}

TEST_F(LongWorldMapVisit, WhoGivesUpAtSeaFindsHisShipWhereHeLeftIt) {
    EnterMap({"FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "Gacha", "InvitationBonus"});
    const auto ship = [] { return OnMap<world::IUserShipPositionGetter>()->Position(); };
    const Vector3 place = ship();
    OnMap<world::IWorldMapSelectObjectDelegate>()->OnSelectFreeQuest(
        *screens::WorldMapPresenter::GetLandmarkDigPosition(place));
    ASSERT_TRUE(player.WaitToSee("Set out"));
    player.Wait(1);
    player.Tap("Set out");
    ASSERT_TRUE(player.WaitToSee("AUTO", c_patience));
    player.Wait(3);
    player.PressBack();
    for (const char* question : {"Pause", "Give up this survey?"}) {
        ASSERT_TRUE(player.WaitToSee(question));
        player.Wait(1);
        player.Tap("Give up");
    }
    player.WaitFor(
        "the map", [this] { return !Battle() && Scene() && player.CanTap("Missions"); }, c_patience);
    EXPECT_LT(Vector3::Distance(ship(), place), 1);
}

TEST_F(LongWorldMapVisit, CluesWaitForWhoWasInterrupted) {
    PrepareVisit({"FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "Gacha", "InvitationBonus"});
    Clear({"MD_001_001"});
    const auto logic = New<remote::DungeonRemoteLogic>();
    const data::PositionSamplingResult places{.SampledPositions = {{"0", {66, 0, 21}}}};
    const auto play = Await(logic->DungeonFreeStartPost("Area_000_001", {60, 0, 20}, "Meadow", "1", false, 5,
                                                        "Section_001", {places}, "", 1));
    Await(logic->DungeonQuestEndPost(play.PlayToken, 0, {}, {}, {}, "", {}, {}));
    SetSail();
    ASSERT_TRUE(player.WaitToSee("Which clue do you follow?", c_patience));
    player.Wait(3);
    player.TakePicture("build/pictures/clues_later.png");
    player.Tap("Card");
    player.Wait(1);
    player.Tap("Next");
    EXPECT_TRUE(player.WaitToSee("Discovered!", c_patience));
    EXPECT_FALSE(Await(New<remote::UserRemoteLogic>()->UserLoginPost()).UnfinishedSelectClue);
}

TEST_F(LongWorldMapVisit, TheFirstDefeatLeadsToTheTraining) {
    EnterMap({"FreeFormationEnd"});
    TapDungeon("MD_001_001");
    ASSERT_TRUE(player.WaitToSee("Set out"));
    player.Tap("Set out");
    End(GameOverType::Lose);
    for (const char* question : {"Defeated!", "Give up?"}) {
        ASSERT_TRUE(player.WaitToSee(question));
        player.Wait(1);
        player.Tap("Give up");
    }
    ASSERT_TRUE(player.WaitToSee("Bell Captain"));
    for (int i = 0; i < 20 && player.Sees("Bell Captain"); ++i) {
        EXPECT_FALSE(player.CanTap("Train")) << "he hasn't finished yet";
        player.TapAt({540, 400});
        player.Wait(1);
    }
    player.Tap("Train");
    player.WaitFor(
        "the map", [] { return !Battle() && Scene(); }, c_patience);
    EXPECT_TRUE(player.WaitToSee("training ground", c_patience));
}

TEST_F(LongWorldMapVisit, SomebodyWaitsAtAPlaceOfHisOwnAndTellsWhy) {
    EnterMapBeforeDripCave();
    const Vector3 place{90, 0, 30};
    LookAt(place);
    player.TakePicture("build/pictures/quest_on_map.png");
    EXPECT_TRUE(player.Sees("UI_Layout_FixedQuestBalloon(Clone)"));
    TapPlace(place);
    const auto listen = [this](const char* words, const char* picture) {
        ASSERT_TRUE(player.WaitToSee(words, c_patience)) << words;
        player.Wait(1);
        player.TakePicture(std::string("build/pictures/quest_") + picture);
        player.Tap("Fast");
    };
    listen("Somebody is hammering", "before.png");
    ASSERT_TRUE(player.WaitToSee("Looking for Pebble Smith"));
    player.Wait(1);
    player.Tap("Set out");
    Win();
    ASSERT_TRUE(player.WaitToSee("Next", c_patience));
    for (int i = 0; i < 10 && player.CanTap("Next") && !player.Sees("Skip"); ++i) {
        player.Tap("Next");
        player.Wait(2);
    }
    listen("You knocked three times", "after.png");
    player.Wait(3);
    player.TakePicture("build/pictures/quest_gift.png");
    player.Tap("OK");
    player.WaitFor("the map", [this] { return player.CanTap("Missions"); });
    player.TakePicture("build/pictures/quest_gone.png");
    EXPECT_FALSE(player.Sees("UI_Layout_FixedQuestBalloon(Clone)"));
}

TEST_F(LongWorldMapVisit, OnTheSecondSeaThePlayerIsToldOfEvents) {
    Write(_content / "master/master_event_scenarios.json",
          R"([{"Id": "ES_Feast", "StartAt": "2026-01-12T04:00:00Z", "EndAt": "2999-01-01T04:00:00Z", )"
          R"("ScenarioId": "feast.story", "ClientPathId": "CP_Feast"}])");
    PrepareVisit({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus", "Review",
                  "OpenRotationPvp"});
    Clear({"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004", "MD_001_005", "MD_002_001"});
    SetSail();
    ASSERT_TRUE(player.WaitToSee("Discovered!", c_patience));
    player.Wait(3);
    player.TapAt({540, 960});
    ASSERT_TRUE(player.WaitToSee("Smoke!", c_patience));
    player.TakePicture("build/pictures/event_story.png");
    player.Tap("Fast");
    ASSERT_TRUE(player.WaitToSee("Duel on the Strand", c_patience));  // the news
    player.Wait(2);
    player.PressBack();
    ASSERT_TRUE(player.WaitToSee("The Lamp Whale", c_patience));
    player.Wait(3);
    player.TakePicture("build/pictures/notice.png");
    player.Tap("Show me");
    EXPECT_TRUE(player.WaitToSee("A giant!"));
    player.WaitFor("the map", [this] { return player.CanTap("Missions"); });
    const auto place = OnMap<world::IUserShipPositionGetter>()->Position();
    EXPECT_LT(Vector3::Distance(place, {74, place.y, -63}), 5) << "beside the giant and its whale";
    ASSERT_TRUE(player.WaitToSee("Offer 1"));  // of the shop, for this month
    player.Wait(2);
    player.TakePicture("build/pictures/offer.png");
    player.Tap("Offer 1/Button");
    EXPECT_TRUE(player.WaitToSee("Captain's Chest"));
}

TEST_F(LongWorldMapVisit, FriendsBringSomethingWhenTheyAreMet) {
    EnterMap({"FreeFormationEnd"});
    WinFirstDungeon();
    using world::ShipController;
    constexpr float c_ship = 20, c_balloon = 200;  // so high above the ship's place
    const auto meet = [this](const char* captain, bool (ShipController::*hasIt)() const, float height) {
        Ptr<ShipController> ship;
        const auto comes = [&] {
            for (const auto& each : OnMap<world::WorldMapManager>()->GetValidOtherShips()) {
                if (each->OtherShip()->UserId == captain) ship = each;
            }
            return ship && (ship.Get()->*hasIt)();
        };
        if (!player.WaitFor(captain, comes, c_patience)) return;
        const auto stop = ship->StopBySequenceOperation();
        const Vector3 place = ship->GetTransform()->Position();
        LookAt(place);
        const Vector3 point = MapCamera()->WorldToScreenPoint(place);
        player.TapAt({point.x, point.y + height});
    };
    const auto listen = [this](const char* words) {
        ASSERT_TRUE(player.WaitToSee(words, 30)) << words;
        player.Wait(1);
        player.TakePicture("build/pictures/captain.png");
        player.Tap("Fast");
    };
    meet("captain0", &ShipController::IsPlayableRewardReaction, c_balloon);
    listen("Skip");  // each gift has words of its own
    player.Wait(2);
    player.TakePicture("build/pictures/gift.png");
    player.Tap("OK");
    player.Wait(2);
    meet("captain1", &ShipController::IsPlayableAutoShare, c_balloon);
    listen("I have found");
    SeeDiscovery();
    ASSERT_TRUE(player.WaitToSee("Places that others show", 30));
    player.Wait(2);
    player.TakePicture("build/pictures/tips.png");
    player.Tap("Next");
    player.Tap("Close");
    const auto places = OnMap<data::UserDungeons>()->GetAllDungeons();
    const auto shown =
        std::ranges::find(places, "Otto", [](const auto& each) { return each->DiscoveryUserName; });
    ASSERT_NE(shown, places.end());
    EXPECT_TRUE((*shown)->IsPlayable());
    ASSERT_TRUE(player.WaitToSee("0/5", 30));  // and now to find some
    player.Wait(1);
    player.TakePicture("build/pictures/invite_after_lesson.png");
    player.PressBack();
    meet("captain1", &ShipController::IsPlayableActionLog, c_ship);
    listen("Skip");  // another story each day
    ASSERT_TRUE(player.WaitToSee("Otto", 30));
    player.Wait(1);
    player.TakePicture("build/pictures/friend_after_story.png");
}

TEST_F(LongWorldMapVisit, ADuelIsFoughtAndCounts) {
    EnterMap({"FreeFormationEnd"});
    for (const auto& character : data::UserCharacters().GetAll()) character->Level = 60;
    const auto season = Await(net::EventApi().EventRotationPvpInfoPost({})).ResultData.AutoNumberingEventId;
    const auto opponents = remote::DuelBattlePvPOponentsHandler::CreateAndStartPost(season, {});
    const auto home = Scene()->GetSubScene<scenes::GlobalMenu>()->GetSubScene<scenes::Home>();
    auto hands = OnMap<screens::IInputBlocker>()->Block();
    const auto closed = home->GetContainer()->Resolve<screens::BattlePlanRoutes>()->ToDuelBattlePlan(
        Scene()->PageNavigationController(),
        {"Duel_Strand", season, Ptr<remote::DuelBattlePvPOponentsHandler>(opponents), EnumElementType::Red},
        false);
    player.WaitFor("the opponents", [&] { return player.CanTap("startDuelBattleButton"); });
    player.Wait(1);
    player.Tap("startDuelBattleButton");
    ASSERT_TRUE(player.WaitToSee("AUTO", c_patience));
    hands = nullptr;
    ASSERT_TRUE(player.WaitToSee("Back to the duels", c_patience));
    EXPECT_TRUE(player.Sees("Victory!"));
    player.Wait(1);
    player.TakePicture("build/pictures/duel_end.png");
    player.Tap("Back to the duels");
    player.WaitFor("the map", [&] { return !player.Sees("Victory!"); });
}

}  // namespace
}  // namespace game::play
