#include "data/user/OwnedCopies.h"
#include "data/user/PlayerGetters.h"
#include "data/user/UserManager.h"
#include "platform/record/Json.h"
#include "remote/account/UserRemoteLogic.h"
#include "scenes/worldmap/WorldMap.h"
#include "server/game/Player.h"
#include "tests/play/Visit.h"
#include "world/map/WorldMapContracts.h"

namespace game::play {
namespace {

class Rewards : public Visit {
protected:
    static int64_t Coins() { return data::UserManager::GetInstance()->Parameter->Money; }
    void SeeMissions(const char* one) {
        player.Tap("Missions");
        ASSERT_TRUE(player.WaitToSee(one, c_patience));
    }
    // The window with what was obtained.
    void SeeIt(const char* picture) {
        ASSERT_TRUE(player.WaitToSee("You received", c_patience));
        player.Wait(2);
        player.TakePicture(picture);
        for (int i = 0; i < 10 && player.Sees("You received"); ++i) {
            player.PressBack();
            player.Wait(1);
        }
    }
    void GoHome() {
        player.PressBack();
        player.WaitFor("the map", [this] { return player.CanTap("Missions"); });
    }
};

TEST_F(Rewards, AMissionBringsItsRewardAndLeadsToWhereItIsDone) {
    EnterMap({"Gacha"});
    const auto before = Coins();
    SeeMissions("Come aboard");
    player.Wait(2);
    player.TakePicture("build/pictures/missions.png");
    player.TapBeside("Come aboard", "Claim");
    SeeIt("build/pictures/missions_obtained.png");
    EXPECT_EQ(Coins(), before + 500);
    EXPECT_FALSE(player.CanTap("Claim all"));
    player.Tap("Limited");
    ASSERT_TRUE(player.WaitToSee("Train twenty times"));
    player.Wait(1);
    player.TakePicture("build/pictures/missions_limited.png");
    GoHome();

    SeeMissions("Survey the third island");
    player.Wait(1);
    player.Drag("Survey the fourth island", {0, 500});
    ASSERT_TRUE(player.WaitToSee("Open a shell")) << "it lies farther down";
    player.Wait(1);
    player.TapBeside("Open a shell", "Go");
    ASSERT_TRUE(player.WaitToSee("Kite Festival", 30));
}

TEST_F(Rewards, AMissionShowsTheHelpAlsoWhereThereIsNoBrowser) {
    EnterMap({"Gacha"});
    const test::Environment noBrowser("PATH", "/nowhere");
    warnings.Expect("No browser can be started");
    SeeMissions("Survey the third island");
    player.Wait(1);
    player.Drag("Survey the fourth island", {0, 500});
    ASSERT_TRUE(player.WaitToSee("Read what the help says"));
    player.Wait(1);
    player.TapBeside("Read what the help says", "Go");
    ASSERT_TRUE(player.WaitToSee("UI_Layout_CmnWebView", c_patience));
    player.Wait(2);
    player.TakePicture("build/pictures/missions_help.png");
    EXPECT_FALSE(player.Sees("Ribbon")) << "without a title";
    player.PressBack();
    ASSERT_TRUE(player.WaitToSee("Survey the third island"));
    player.Wait(1);  // the page still goes
    GoHome();
}

TEST_F(Rewards, AMissionBringsTheShipToItsIslandUnlessACloudHidesIt) {
    EnterMap();
    const auto ship = GameSceneManager::GetInstance()
                          ->RootScene()
                          ->GetSubScene<scenes::WorldMap>()
                          ->GetContainer()
                          ->Resolve<world::IUserShipPositionGetter>();
    SeeMissions("Finish three surveys");
    player.TapBeside("Finish three surveys", "Go");
    player.WaitFor("the map", [this] { return player.CanTap("Missions"); });
    const auto place = ship->Position();
    EXPECT_LT((place - Vector3(10, 0, 4)).Magnitude(), 12);

    SeeMissions("Survey the third island");
    player.TapBeside("Survey the third island", "Go");
    ASSERT_TRUE(player.WaitToSee("Clouds still hide that place"));
    player.TakePicture("build/pictures/missions_cloud.png");
    for (const float x : {0.16f, 0.3f, 0.5f, 0.7f, 0.9f}) {
        player.TapAt({x * Screen::Width(), 0.25f * Screen::Height()});
        player.Wait(0.3f);
    }
    EXPECT_FALSE(player.Sees("Set out")) << "the map has taken a touch through the window";
    player.PressBack();
    player.WaitFor("the map", [this] { return player.CanTap("Missions"); });
    EXPECT_EQ(ship->Position(), place);
}

TEST_F(Rewards, TheHomeScreenLeadsFromMissionToMission) {
    PrepareVisit({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus"});
    const auto id = test::Await(Resolve<remote::UserRemoteLogic>()->UserInfoGet()).User->UserId;
    auto remembered = ReadJson<server::Player>(_server.Memory(id));
    for (const char* dungeon : {"MD_001_001", "MD_001_002", "MD_001_003"})
        remembered.ClearedDungeons.push_back({dungeon, 1});
    remembered.PlacedDungeons = {"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004"};
    _server.Remember(id, WriteJson(remembered));
    SetSail();
    WaitForMap();
    player.WaitFor("the mission", [this] { return player.CanTap("Guide/Take"); });
    player.Wait(1);
    player.TakePicture("build/pictures/guide_mission.png");
    player.Tap("Guide/Reward");
    ASSERT_TRUE(player.WaitToSee("You have"));
    player.Wait(1);
    player.PressBack();
    player.Wait(2);

    constexpr int c_noRoom = 3501;
    _server.Fail({.path = "/api/mission/receive", .answer = server::ApiAnswer::Error(c_noRoom)});
    player.Tap("Guide/Take");
    ASSERT_TRUE(player.WaitToSee("trainingButton", c_patience)) << "where he may make room";
    player.Tap("cancelButton");
    player.Wait(2);

    const auto before = Coins();
    player.Tap("Guide/Take");
    SeeIt("build/pictures/guide_mission_obtained.png");
    player.WaitFor("the next mission", [this] { return player.CanTap("Guide/Take"); });
    player.Tap("Guide/Take");
    SeeIt("build/pictures/guide_mission_obtained2.png");
    EXPECT_EQ(Coins(), before + 5000);
    player.WaitFor("the last mission", [this] { return player.CanTap("Guide/Go"); });
    player.Tap("Guide/Go");
    EXPECT_TRUE(player.WaitToSee("1-4", c_patience)) << "the fourth island";
}

TEST_F(Rewards, TheFirstVisitOfADayFillsThePresentBox) {
    Write(_content / c_loginBonuses, File::ReadAllText(std::string("content/") + c_loginBonuses));
    PrepareVisit();
    SetSail();
    ASSERT_TRUE(player.WaitToSee("Thank you!", c_patience));
    player.Wait(2);
    player.TakePicture("build/pictures/login_bonus.png");
    player.Tap("Thank you!");
    WaitForMap();
    EXPECT_FALSE(player.Sees("Sent to your presents")) << "the bonus has told where it waits";

    const auto before = Coins();
    player.Tap("Menu");
    player.Tap("Presents");
    ASSERT_TRUE(player.WaitToSee("For coming aboard", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/presents.png");
    player.TapBeside("For coming aboard", "Claim");
    SeeIt("build/pictures/presents_obtained.png");
    EXPECT_EQ(Coins(), before + 1000);
    ASSERT_TRUE(player.WaitToSee("No presents wait for you.", c_patience));
    player.TakePicture("build/pictures/presents_empty.png");
    GoHome();
}

TEST_F(Rewards, PresentsAreTakenTogetherAndWhoIsNewIsWelcomed) {
    EnterMap();
    const auto id = Resolve<data::IAccountGetter>()->GetUserAccount().UserId;
    auto remembered = ReadJson<server::Player>(_server.Memory(id));
    const auto send = [&](data::EnumItemType type, const char* what, int count) {
        remembered.Presents.push_back({.PresentType = type,
                                       .Id = what,
                                       .PresentId = what,
                                       .PresentNum = count,
                                       .Message = "From the harbour",
                                       .ExpireAt = DateTime::UtcNow() + TimeSpan::FromHours(5)});
    };
    send(data::EnumItemType::Stamina, "Item_03_bread", 20);
    send(data::EnumItemType::Ornament, "OR_PaperLantern", 1);
    send(data::EnumItemType::Character, "CH_PearlWitch", 1);
    _server.Remember(id, WriteJson(remembered));

    player.Tap("Menu");
    player.Tap("Presents");
    ASSERT_TRUE(player.WaitToSee("From the harbour", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/presents_all.png");
    player.Tap("Without");
    ASSERT_TRUE(player.WaitToSee("characterHabit", c_patience));
    player.Wait(2);
    player.TakePicture("build/pictures/presents_new.png");
    for (int i = 0; i < 20 && !player.CanTap("Claim all"); ++i) {
        player.PressBack();
        player.Wait(1);
    }
    player.WaitFor(
        "the rest", [this] { return !player.CanTap("Without"); }, c_patience);
    player.TakePicture("build/pictures/presents_left.png");
    EXPECT_TRUE(player.Sees("From the harbour")) << "the stamina";
    EXPECT_FALSE(player.CanTap("Without"));
    EXPECT_EQ(data::UserCharacters().GetAll().size(), remembered.Characters.size() + 1);
    EXPECT_EQ(data::UserOrnaments().GetAll().size(), remembered.Ornaments.size() + 1);
    GoHome();
}

TEST_F(Rewards, AFullPresentBoxComesPageByPage) {
    EnterMap();
    const auto id = Resolve<data::IAccountGetter>()->GetUserAccount().UserId;
    auto remembered = ReadJson<server::Player>(_server.Memory(id));
    for (int i = 0; i < 30; ++i) {
        remembered.Presents.push_back({.PresentType = data::EnumItemType::Coin,
                                       .Id = "present" + std::to_string(i),
                                       .PresentId = "Item_02_coin",
                                       .PresentNum = 1,
                                       .Message = i == 0 ? "The oldest" : "From the harbour",
                                       .ExpireAt = DateTime::UtcNow() + TimeSpan::FromHours(5)});
    }
    _server.Remember(id, WriteJson(remembered));
    player.Tap("Menu");
    player.Tap("Presents");
    ASSERT_TRUE(player.WaitToSee("From the harbour", c_patience));
    player.Wait(1);
    for (int i = 0; i < 15 && !player.Sees("The oldest"); ++i) {
        player.Drag("From the harbour", Vector2{0, 900});
        player.Wait(1);
    }
    player.TakePicture("build/pictures/presents_pages.png");
    const auto before = Coins();
    player.TapBeside("The oldest", "Claim");
    SeeIt("build/pictures/presents_pages_obtained.png");
    EXPECT_EQ(Coins(), before + 1);
    player.Wait(2);
    player.Tap("Claim all");
    SeeIt("build/pictures/presents_pages_obtained2.png");
    EXPECT_EQ(Coins(), before + 30);
    EXPECT_TRUE(player.WaitToSee("No presents wait for you.", c_patience));
}

}  // namespace
}  // namespace game::play
