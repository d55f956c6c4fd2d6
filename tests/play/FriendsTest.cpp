#include "data/records/OtherShip.h"
#include "data/user/UserDungeons.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "tests/play/WorldMapVisit.h"

namespace game::play {
namespace {

class FriendsVisit : public WorldMapVisit {
protected:
    static bool IsShownAsFriend(std::string_view captain) {
        const auto ships = OnMap<world::WorldMapManager>()->GetValidOtherShips();
        return std::ranges::any_of(ships, [&](const auto& ship) {
            return ship->OtherShip()->Name == captain && !ship->OtherShip()->FriendId.empty();
        });
    }
};

TEST_F(FriendsVisit, LooksAfterFriendsOnTheMapAndInTheLogbook) {
    PrepareVisit({"FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "Gacha", "InvitationBonus"});
    Clear({"MD_001_001"});  // others sail there from then on
    SetSail();
    SeeDiscovery();
    WaitForMap();
    player.Tap("Menu");
    player.Wait(1);
    player.Tap("Friends");
    ASSERT_TRUE(player.WaitToSee("Friends 2/30", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/friend_record_map.png");
    player.Tap("Accept");
    player.Tap("Yes");
    ASSERT_TRUE(player.WaitToSee("Friends 3/30", c_patience));
    player.Tap("Search");
    player.Wait(1);
    player.Type("inputField", "crew133333");
    player.Tap("Search");
    ASSERT_TRUE(player.WaitToSee("Send a friend request", c_patience));
    player.TakePicture("build/pictures/friend_by_code.png");
    player.Tap("Send");
    ASSERT_TRUE(player.WaitToSee("OK", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/friend_asked.png");
    player.Tap("OK");
    player.Wait(1);
    player.TapBeside("Otto", "Visit");
    player.WaitFor("the card", [this] { return player.CanTap("shareButton"); });
    player.Wait(2);
    player.TakePicture("build/pictures/friend_visited.png");
    player.PressBack();
    ASSERT_TRUE(player.WaitToSee("Friends 3/30", c_patience));
    player.Wait(1);
    player.PressBack();
    player.Wait(2);

    player.Tap("Settings");
    player.Tap("Logbook");
    ASSERT_TRUE(player.WaitToSee("Picture book", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/logbook_page.png");
    player.Tap("Those who sail with you");
    ASSERT_TRUE(player.WaitToSee("Friends 3/30", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/logbook_record.png");
    EXPECT_FALSE(player.Sees("Visit")) << "the sea is far away";
    player.TapBeside("Otto", "Remove");
    player.Tap("Yes");
    ASSERT_TRUE(player.WaitToSee("Friends 2/30", c_patience));
    player.PressBack();
    player.Wait(2);
    EXPECT_TRUE(player.CanTap("Picture book"));
    player.Tap("Home");
    WaitForMap();
    EXPECT_TRUE(IsShownAsFriend("Mira"));
    EXPECT_FALSE(IsShownAsFriend("Otto"));
}

TEST_F(FriendsVisit, APlaceIsFoundAgainInThePlayersLog) {
    PrepareVisit({"FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "Gacha", "InvitationBonus"});
    Clear({"MD_001_001", "MD_001_002", "MD_001_003"});
    const auto world = New<remote::WorldInfoGetRemoteLogic>();
    const auto dungeons = New<remote::DungeonRemoteLogic>();
    const auto places = test::Await(world->WorldInfoPost(true)).UserDungeons;
    const auto haunt =
        *std::ranges::find(places, data::EnumDungeonType::LotEnemyQuest, &data::UserDungeon::Type);
    test::Await(dungeons->DungeonOpenPopupQuestPost(haunt.UserDungeonId, {45, 0, 22}));
    const auto play =
        test::Await(dungeons->DungeonStartPost(haunt.UserDungeonId, haunt.Type(), "1", {}, false, 0, {}, ""));
    test::Await(dungeons->DungeonQuestEndPost(play.PlayToken, 0, {}, {}, {}, {}, {}, {}));
    SetSail();
    SeeDiscovery();
    WaitForMap();
    Routes()->ToPlayerInfo(HomeScene()->PageNavigationController()).Forget();
    OpenLog("historyButton");
    player.Tap("To my map");
    SeeDiscovery();
    player.Wait(3);
    const auto found = OnMap<data::UserDungeons>()->GetDungeonByUserDungeonId(haunt.UserDungeonId);
    HideOtherShips();
    TapPlace(OnMap<world::WorldMapManager>()->GetDungeonPresenter(*found)->Root()->Position());
    EXPECT_TRUE(player.WaitToSee("Set out"));
}

TEST_F(FriendsVisit, AFriendsPlaceUnderCloudsIsOnlyLookedAt) {
    PrepareVisit();
    Remember([](server::Player& player) { player.Friends.push_back("captain4"); });
    SetSail();
    WaitForMap();
    data::OtherShip ship;
    ship.UserId = ship.FriendId = "captain4";
    Routes()->ToFriendInfo(HomeScene()->PageNavigationController(), ship, {}).Forget();
    OpenLog("shareButton");
    player.Tap("To my map");
    EXPECT_TRUE(player.WaitToSee("That place is still under clouds.", c_patience));
    player.Tap("OK");
    player.WaitFor("the map", [this] { return player.CanTap("Missions"); });
}

}  // namespace
}  // namespace game::play
