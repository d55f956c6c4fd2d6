#include "data/requests/WorldRequests.h"
#include "net/api/Endpoints.h"
#include "tests/play/WorldMapVisit.h"
#include "ui/widgets/UILayoutCmnFooter.h"

namespace game::play {
namespace {

// The lessons between the islands, each of which opens something.
class Lessons : public WorldMapVisit {
protected:
    void BeginAt(const char* step) {
        WaitForTitle();
        const auto token = GlobalTask::GetCancellationToken();
        test::Await(net::NetworkManager::GetInstance()->SigninPost(token));
        test::Await(Resolve<remote::TutorialRemoteLogic>()->TutorialSetProgressPost(step, token));
        SetSail();
    }
    void FollowTheHand(const std::string& guide, const char* picture) {
        ASSERT_TRUE(player.WaitToSee(guide + "(Clone)"));
        player.Wait(1);
        player.TakePicture(std::string("build/pictures/lesson_") + picture);
        player.Tap(guide + "(Clone)/Tap");
    }
    void SeeWhatOpens(const char* name, const std::string& picture) {
        ASSERT_TRUE(player.WaitToSee("Open from now on!", 30));
        player.Wait(1);
        player.TakePicture("build/pictures/lesson_opens_" + picture);
        EXPECT_TRUE(player.Sees(name));
        player.Tap("tapArea");
        ASSERT_TRUE(player.WaitToSee("UI_Parts_TapSet_Tutorial_Reverse(Clone)"));
        player.Wait(1);
        player.TakePicture("build/pictures/lesson_tab_" + picture);
        const auto lock = player.Find("GlobalMenu")->GetComponentInChildren<ui::UILock>();
        EXPECT_FALSE(lock->GetSceneObject()->FindDeep("lockIcon")->IsActiveSelf()) << "the hand points at it";
        player.Tap("Tap");
    }
};

// Whoever comes back in the middle of the first hour goes on where he was.
TEST_F(Lessons, TheFirstFriendIsOneOfThree) {
    BeginAt("MAIN_START_WORLD");
    ListenToTheCaptain();
    EXPECT_EQ(FindAll<world::QuestDiscovererController>().size(), 3u);
    TapDungeon("MD_001_001");
    ListenToTheCaptain();  // that is too early

    player.Wait(1);
    RunAfter("CH_SunPuff");
    player.Tap("No");
    player.Wait(2);
    RunAfter("CH_TideCub", {0, 0, -6});  // he hops about, and the finger comes down beside him
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("Haunt of the Tide Cub", 30));
    ListenToTheCaptain();
    player.Wait(1);
    player.TakePicture("build/pictures/lesson_first_plan.png");
    EXPECT_TRUE(player.CanTap("Set out"));

    Restart();
    player.Tap("Tap");
    ListenToTheCaptain();
    EXPECT_EQ(FindAll<world::QuestDiscovererController>().size(), 3u);
}

TEST_F(Lessons, AHandShowsTheFirstIsland) {
    BeginAt("MAIN_DUNGEON_1_1_VERSION_2");
    ListenToTheCaptain();
    FollowTheHand("UI_Parts_TapSet_Tutorial", "first_island.png");
    ASSERT_TRUE(player.WaitToSee("Lighthouse Meadow", 30));
    player.Wait(1);
    EXPECT_TRUE(player.CanTap("Set out"));
}

TEST_F(Lessons, TheThirdIslandOpensTheShells) {
    PrepareVisit();
    Clear({"MD_001_001", "MD_001_002", "MD_001_003"});
    SetSail();
    SeeDiscovery();
    ListenToTheCaptain();
    SeeWhatOpens("Shells", "shells.png");
    ListenToTheCaptain();
    player.Wait(1);
    player.TakePicture("build/pictures/lesson_shells.png");
}

TEST_F(Lessons, TheFirstIslandOpensTheTeams) {
    PrepareVisit();
    Clear({"MD_001_001"});
    SetSail();
    SeeDiscovery();
    ListenToTheCaptain();
    SeeWhatOpens("Crew", "teams.png");
    player.Wait(5);
    player.TakePicture("build/pictures/lesson_teams.png");
}

TEST_F(Lessons, AStrongIslandAsksForTraining) {
    PrepareVisit({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus"});
    Clear({"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004", "MD_001_005"});
    SetSail();
    SeeDiscovery();
    player.Wait(5);
    player.PressBack();  // the news
    WaitForMap();
    player.Wait(3);
    player.TakePicture("build/pictures/lesson_before_ranks.png");
    const auto island = PlaceOf("MD_002_001", "Area_000_002");
    LookAt(island);
    TapPlace(island);
    ListenToTheCaptain();
    FollowTheHand("UI_Parts_TapSet_Tutorial_Reverse", "ranks_tab.png");
    ListenToTheCaptain();
    player.Wait(1);
    player.TakePicture("build/pictures/lesson_ranks.png");
}

TEST_F(Lessons, ACloudOnTheWayIsOpened) {
    PrepareVisit({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus",
                  "AddRankupCharacters", "RankUp"});
    Clear({"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004"});
    SetSail();
    SeeDiscovery();
    WaitForMap();
    player.Wait(3);
    player.TakePicture("build/pictures/lesson_before_cloud.png");
    TapDungeon("MD_001_005");
    // She speaks twice, and what the server says in between takes its time.
    for (int i = 0; i < 60 && !player.Sees("UI_Layout_Tapset(Clone)"); ++i) {
        if (player.Sees("Bell Captain")) player.TapAt({540, 400});
        player.Wait(1);
    }
    FollowTheHand("UI_Layout_Tapset", "cloud.png");
    ASSERT_TRUE(player.WaitToSee("Set out"));
}

TEST_F(Lessons, TheCaptainIsHeardOutWhenTheFirstCloudIsOpen) {
    PrepareVisit({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus",
                  "AddRankupCharacters", "RankUp", "FreeQuestArea1Cloud"});
    Clear({"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004"});
    data::WorldSecretAreaInfoPostRequest open;
    for (int x = -10; x < 10; ++x) {
        for (int y = -10; y < 10; ++y) open.UserClouds.push_back({x, y});
    }
    test::Await(net::WorldApi().WorldSecretAreaInfoPost(open));
    SetSail();
    SeeDiscovery();
    ListenToTheCaptain();
    WaitForMap();
    EXPECT_TRUE(player.CanTap("Missions"));
}

TEST_F(Lessons, OtherCaptainsAskForADuel) {
    PrepareVisit({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus",
                  "AddRankupCharacters", "RankUp"});
    Clear({"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004", "MD_001_005"});
    SetSail();
    SeeDiscovery();
    ListenToTheCaptain();
    player.Wait(5);
    player.TakePicture("build/pictures/lesson_news.png");
    player.PressBack();  // the news, which come with the fifth island
    WaitForMap();
    player.Wait(3);
    player.TakePicture("build/pictures/lesson_duel.png");
    player.Tap("Missions");
    ASSERT_TRUE(player.WaitToSee("Come aboard"));
}

TEST_F(Lessons, ALandmarkIsShownWhereverItIs) {
    PrepareVisit({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus"});
    _server.OpenTheWorld();
    Clear({"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004", "MD_001_005", "MD_002_001", "MD_002_002",
           "MD_002_003", "MD_002_004", "MD_002_004", "MD_003_001", "MD_003_002"});
    SetSail();
    SeeDiscovery();
    ListenToTheCaptain();
    FollowTheHand("UI_Parts_TapSet_Tutorial", "landmark.png");
    EXPECT_TRUE(player.WaitToSee("The Ice Door"));
}

}  // namespace
}  // namespace game::play
