#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/records/UserDungeon.h"
#include "data/rows/GeneralRows.h"
#include "data/user/UserManager.h"
#include "tests/play/WorldMapVisit.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "world/map/QuestDiscovererController.h"
#include "world/map/UserShipPosition.h"
#include "world/map/WorldMapSelectDispatcher.h"

namespace game::play {
namespace {

class SeaVisit : public WorldMapVisit {
protected:
    void Picture(const std::string& name) {
        player.Wait(1.5f);
        player.TakePicture("build/pictures/sea_" + name + ".png");
    }
    // The next island is discovered first.
    void EnterMapAfter(std::initializer_list<const char*> islands) {
        Discover(islands);
        player.WaitFor("news, or the map",
                       [this] { return player.Sees("Notices") || player.CanTap("Missions"); });
        player.Wait(1);
        if (player.Sees("Notices")) player.PressBack();
        BackToMap();
        player.Wait(1);
    }
    void Discover(std::initializer_list<const char*> islands) {
        PrepareVisit({"AutoPopup", "Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu",
                      "InvitationBonus", "OpenRotationPvp", "ExplorerPowerStart", "ExplorerPowerEnd",
                      "AddRankupCharacters", "RankUp", "FreeClue01", "FreeClue02", "AddLevelUpCharacter",
                      "LevelUp", "FreeQuestArea1Cloud", "FreeQuestArea1CloudSurveyPlan",
                      "FreeQuestArea1CloudEnd"});
        Clear(islands);
        SetSail();
        SeeDiscovery();
    }
    void BackToMap() {
        player.WaitFor("the map", [this] { return player.CanTap("Missions"); });
    }
};

// Only a tap there belongs to the hand.
TEST_F(SeaVisit, ADragMovesTheSeaFromWhereAHandPoints) {
    EnterMapAfter({"MD_001_001"});
    LookAt(PlaceOf("MD_001_002"));
    ASSERT_TRUE(player.WaitToSee("UI_Layout_Tapset(Clone)"));
    const auto camera = OnMap<world::WorldMapManager>()->WorldMapCameraController();
    const auto before = camera->AtPos();
    const Vector3 island = MapCamera()->WorldToScreenPoint(PlaceOf("MD_001_002"));
    player.DragAt({island.x, island.y}, {island.x, island.y + 200});
    player.Wait(0.5f);
    EXPECT_LT(camera->AtPos().z, before.z - 3);
    EXPECT_FALSE(player.Sees("Set out"));
    player.Tap("UI_Layout_Tapset(Clone)/Tap");
    EXPECT_TRUE(player.WaitToSee("Set out"));
}

TEST_F(SeaVisit, AQuickDigBringsFinds) {
    EnterMapAfter({"MD_001_001", "MD_001_002"});
    const auto coins = data::UserManager::GetInstance()->Parameter->Money;
    player.Tap("QuickDig");
    ASSERT_TRUE(player.WaitToSee("5 more today"));
    Picture("dig_plan");
    player.TapBeside("Stamina 25", "Dig");
    ASSERT_TRUE(player.WaitToSee("Digging in"));
    Picture("dig_progress");
    SeeWhoIsNew("Next");
    Picture("dig_result");
    EXPECT_GT(data::UserManager::GetInstance()->Parameter->Money, coins);
    player.Tap("Next");
    ASSERT_TRUE(player.WaitToSee("4 more today"));

    player.TapBeside("Watch a film", "Dig");
    SeeWhoIsNew("Next");
    player.Tap("Next");
    ASSERT_TRUE(player.WaitToSee("Quiet Sea Pass"));
    Picture("dig_after_film");
    player.Tap("Close");
    ASSERT_TRUE(player.WaitToSee("2 more"));
    player.Wait(1);
    player.PressBack();
    BackToMap();
}

TEST_F(SeaVisit, WhoHasNoRoomForFindsIsLedToTheTraining) {
    EnterMapAfter({"MD_001_001", "MD_001_002"});
    data::Master<data::ConstMasterData>().Add({.Key = "CHARACTER_INVENTORY_LIMIT", .Value = "1"});
    player.Tap("QuickDig");
    ASSERT_TRUE(player.WaitToSee("5 more today"));
    player.Wait(1);
    player.TapBeside("Stamina 25", "Dig");
    player.WaitFor("the question", [this] { return player.CanTap("trainingButton"); });
    player.Wait(1);
    Picture("dig_no_room");
    player.Tap("trainingButton");
    ASSERT_TRUE(player.WaitToSee("Levels", 60));
    player.Wait(2);
    Picture("dig_training");
    EXPECT_FALSE(player.Sees("5 more today"));
    player.Tap("Home");
    BackToMap();
    player.Wait(1);
    EXPECT_TRUE(player.CanTap("QuickDig"));
}

TEST_F(SeaVisit, WhoHasThePassDigsWithoutLimit) {
    EnterMapAfter({"MD_001_001", "MD_001_002"});
    player.Tap("QuickDig");
    ASSERT_TRUE(player.WaitToSee("5 more today"));
    player.Wait(1);
    player.Tap("monthlyPassBannerButton");
    ASSERT_TRUE(player.WaitToSee("Digging Pass"));
    player.Wait(1);
    Picture("dig_pass");
    player.TapBeside("Digging Pass", "infoButtonPass");
    ASSERT_TRUE(player.WaitToSee("purchaseButton"));
    player.Wait(1);
    Picture("dig_pass_detail");
    player.Tap("purchaseButton");
    ASSERT_TRUE(player.WaitToSee("OK"));
    Picture("dig_pass_bought");
    player.Tap("OK");
    player.Wait(1);
    player.Tap("UI_Layout_CmnBtnBack/button");
    player.WaitFor("the plan", [this] { return player.CanTap("QuickDig") || player.Sees("No limit"); });
    if (!player.Sees("No limit")) player.Tap("QuickDig");
    EXPECT_TRUE(player.WaitToSee("No limit"));
    player.Wait(1);
    Picture("dig_no_limit");
    EXPECT_FALSE(player.CanTap("monthlyPassBannerButton"));
}

TEST_F(SeaVisit, TheListOfSeasTakesTheShipToAnother) {
    EnterMapAfter({"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004", "MD_001_005"});
    const auto ship = OnMap<world::IUserShipPositionGetter>();
    player.Tap("Menu");
    player.Tap("Atlas");
    ASSERT_TRUE(player.WaitToSee("Where to sail"));
    Picture("areas");
    EXPECT_FALSE(player.Sees("Veil Peaks"));
    const auto sail = [&](const char* sea, const Vector3& island) {
        player.TapBeside(sea, "areaButton");
        player.WaitFor("the map", [this] { return player.CanTap("Missions"); });
        player.Wait(1);
        EXPECT_LT(Vector3::Distance(ship->Position(), island), 25) << sea;
        EXPECT_TRUE(IsSeen(ship->Position())) << sea;
    };
    sail("Lantern Cove", PlaceOf("MD_001_001"));
    player.Tap("Atlas");
    ASSERT_TRUE(player.WaitToSee("Where to sail"));
    sail("Kiln Strand", PlaceOf("MD_002_001", "Area_000_002"));
    Picture("second_sea");
}

TEST_F(SeaVisit, WhoLiesInWaitShowsHisQuest) {
    EnterMapAfter({"MD_001_001", "MD_001_002", "MD_001_003"});
    const auto lurkers = FindAll<world::QuestDiscovererController>();
    ASSERT_EQ(lurkers.size(), 2u);
    for (const auto& lurker : lurkers) {
        const auto quest = lurker->UserDungeon()->UserDungeonId;
        const std::string kind = lurker->IsWonderingCharacter() ? "wanderer" : "find";
        const auto show = [&] {
            if (lurker->IsWonderingCharacter()) {  // he may be anywhere, also under a cloud, and walks on
                lurker->SetUnderCloudState(false);
                lurker->StopAutoMove();
                lurker->Warp(PlaceOf("MD_001_003") + Vector3{-18, 0, -20});
            }
            OnMap<world::WorldMapManager>()->MoveCameraToPositionImmediate(
                lurker->GetTransform()->Position());
            player.Wait(0.2f);
        };
        show();
        Picture(kind);
        HideOtherShips();
        show();
        TapPlace(lurker->GetTransform()->Position());
        player.WaitFor("the event", [this] { return !player.CanTap("Missions"); });
        player.Wait(2);
        player.TakePicture("build/pictures/sea_" + kind + "_event.png");
        for (int i = 0; i < 6 && !player.CanTap("Missions"); ++i) {
            player.Wait(2);
            player.TakePicture("build/pictures/sea_" + kind + "_event" + std::to_string(i) + ".png");
        }
        player.WaitFor(
            "its end", [this] { return player.CanTap("Missions"); }, c_patience);
        player.WaitFor("its quest", [&] { return bool(lurker->DungeonPresenter()); });
        player.Wait(1);
        const auto marker = lurker->DungeonPresenter();
        ASSERT_TRUE(marker) << kind;
        EXPECT_TRUE(marker->UserDungeon()->IsPlayable()) << kind;
        Picture(kind + "_quest");
        HideOtherShips();
        TapPlace(marker->Transform()->Position());
        ASSERT_TRUE(player.WaitToSee("Set out")) << kind;
        Picture(kind + "_plan");
        player.Tap("deleteButton");
        player.WaitFor("the question", [this] { return player.CanTap("Take it off"); });
        player.Tap("Take it off");
        player.WaitFor("the farewell", [&] { return !marker || marker->UserDungeon()->IsDisappear(); });
        // Nobody gets in while it vanishes.
        if (marker) OnMap<world::IWorldMapSelectObjectDelegate>()->OnSelectDungeon(marker);
        BackToMap();
        player.Wait(3);
    }
    EnterMapAnew();
    EXPECT_TRUE(FindAll<world::QuestDiscovererController>().empty()) << "their quests are gone";
}

TEST_F(SeaVisit, AFarTravellerIsAskedForAReviewOnce) {
    Discover({"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004", "MD_001_005", "MD_002_001"});
    const auto lessons = OnMap<ui::ITutorialFreeTrigger>();
    ASSERT_TRUE(player.WaitToSee("Write a review", 30));
    EXPECT_TRUE(lessons->IsActiveReview());
    player.Tap("Another time");
    player.WaitFor("the end", [&] { return !lessons->IsActiveReview(); });
}

TEST_F(SeaVisit, StormsExplainThemselvesUntilTheBoxIsTicked) {
    EnterMap();
    const Vector3 storm{-30, 0, 10};
    OnMap<world::WorldMapManager>()->MoveCameraToPositionImmediate(storm);
    player.Wait(1);
    Picture("storm");
    for (const bool isTicked : {false, true}) {
        TapPlace(storm);
        ASSERT_TRUE(player.WaitToSee("Storms close these waters"));
        Picture("storm_guide");
        if (isTicked) player.Tap("Tick");
        player.PressBack();
        BackToMap();
        player.Wait(1);
    }
    TapPlace(storm);
    player.Wait(2);
    EXPECT_TRUE(player.CanTap("Missions"));
}

TEST_F(SeaVisit, SmallWindowsLieOverTheMap) {
    EnterMap();
    const auto home = HomeScene()->PageNavigationController();
    const auto answer = Routes()->ToCloudGuide(home, {"This cloud stays.", "Not again", "Close"}, {});
    ASSERT_TRUE(player.WaitToSee("This cloud stays."));
    Picture("cloud");
    player.Tap("Tick");
    player.Tap("Close");
    EXPECT_TRUE(test::Await(answer).IsChecked);

    const auto review = Routes()->ToStoreReview(home, {});
    ASSERT_TRUE(player.WaitToSee("Write a review"));
    Picture("review");
    player.Tap("Write a review");
    test::Await(review);

    const auto suggestion = Routes()->ToFriendRequestSuggest(home, "captain3", "Ada");
    ASSERT_TRUE(player.WaitToSee("Make friends with Ada?"));
    Picture("suggest");
    player.Tap("Add friend");
    ASSERT_TRUE(player.WaitToSee("Your request has gone to Ada."));
    player.Tap("OK");
    test::Await(suggestion);
    BackToMap();
}

}  // namespace
}  // namespace game::play
