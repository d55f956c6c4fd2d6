#include "server/game/friends/Captains.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

#include "data/rows/WorldMapRows.h"
#include "platform/text/ShiftedClock.h"
#include "server/game/friends/Journals.h"
#include "server/game/map/Encounters.h"
#include "server/game/survey/Dungeons.h"

namespace server {
namespace {

TEST(Captains, SailOffTheIslandsAndApartFromOneAnother) {
    Player player;
    const std::string folder = "content";
    Visit visit{player, folder};
    using Place = std::vector<float>;
    const auto isClear = [](const Place& place, const Place& other) {
        return std::hypot(place[0] - other[0], place[2] - other[2]) > 20;
    };
    const auto islands = visit.Table<game::data::MainDungeon>("main_dungeons");
    for (const auto& island : islands) {
        player.ClearedDungeons.push_back({island.Id, 1});
        player.Wallet.DifficultyLevel = island.DifficultyLevel;
        const auto ships = GetShips(visit, {}).OtherShips;
        EXPECT_GE(ships.size(), 2u) << "both friends";
        for (const auto& ship : ships) {
            for (const auto& other : islands) EXPECT_TRUE(isClear(ship.Position, other.Position)) << other.Id;
            for (const auto& other : ships)
                EXPECT_TRUE(&ship == &other || isClear(ship.Position, other.Position)) << ship.Name;
        }
    }
}

TEST(Captains, GoOnSailingWhenANewRoundBegins) {
    Player player;
    const std::string folder = "content";
    Visit visit{player, folder};
    for (const auto& island : visit.Table<game::data::MainDungeon>("main_dungeons")) {
        if (island.DifficultyLevel == 1) player.ClearedDungeons.push_back({island.Id, 1});
    }
    player.Wallet.DifficultyLevel = 1;
    const auto before = GetShips(visit, {}).OtherShips.size();
    player.Wallet.DifficultyLevel = 2;
    EXPECT_EQ(GetShips(visit, {}).OtherShips.size(), before) << "with their gifts and stories";
}

TEST(Captains, GetOnWithThePlayer) {
    Player player;
    const std::string folder = "content";
    Visit visit{player, folder};
    player.Friends = {"captain0", "captain1", "captain4"};
    const auto before = GetFriends(visit, {}).UserFriends;
    for (const auto& island : visit.Table<game::data::MainDungeon>("main_dungeons")) {
        if (island.DifficultyLevel == 1) player.ClearedDungeons.push_back({island.Id, 1});
    }
    player.Wallet.ExplorerPower = 700;
    const auto after = GetFriends(visit, {}).UserFriends;
    for (size_t i = 0; i < before.size(); ++i) {
        EXPECT_GT(after[i].ReachedArea, before[i].ReachedArea) << after[i].Name;
        EXPECT_GT(after[i].ExplorerPower, before[i].ExplorerPower) << after[i].Name;
    }
    player.Wallet.DifficultyLevel = 2;
    EXPECT_EQ(GetFriends(visit, {}).UserFriends.front().ReachedArea, "MD_101_001") << "he begins anew, too";
}

TEST(Captains, WereLastHereAtATimeThatStaysUntilTheyComeAgain) {
    using platform::DateTime, platform::TimeSpan;
    Player player;
    const std::string folder = "content";
    Visit visit{player, folder};
    player.Friends = {"captain0", "captain1", "captain2", "captain3", "captain4"};
    for (const auto& island : visit.Table<game::data::MainDungeon>("main_dungeons"))
        player.ClearedDungeons.push_back({island.Id, 1});
    std::map<std::string, std::set<DateTime>> logins;
    constexpr int c_quarters = 4 * 48;
    for (int quarter = 0; quarter < c_quarters; ++quarter) {
        platform::ShiftClock(TimeSpan::FromMinutes(15 * quarter));
        for (const auto& entry : GetFriends(visit, {}).UserFriends)
            logins[entry.UserId].insert(entry.LoginAt);
        for (const auto& ship : GetShips(visit, {}).OtherShips) logins[ship.UserId].insert(*ship.LoginAt);
    }
    platform::ShiftClock({});
    for (const auto& [captain, times] : logins) {
        EXPECT_GE(times.size(), 5u) << captain;
        EXPECT_LE(times.size(), 49u) << captain;
    }
}

TEST(Captains, ShowAPlaceOfTheRoundThatThePlayerIsIn) {
    const std::string folder = "content";
    int level = 0;
    for (const int round : {1, 2}) {
        Player player;
        player.Friends = {"captain0", "captain1"};
        player.Wallet.DifficultyLevel = round;
        Visit visit{player, folder};
        SeePlace(visit, {.ShareableId = PlaceOf(visit, "captain1").Quest.UserDungeonId});
        const auto& place = player.Quests.at(0);
        EXPECT_EQ(place.DifficultyLevel, round);
        EXPECT_GT(place.Level, 3 * level);
        level = place.Level;
    }
}

// A new round closes no clouds but those over its strangers.
TEST(Captains, ShowWhateverLiesUnderNoCloudInALaterRound) {
    Player player;
    const std::string folder = "content";
    Visit visit{player, folder};
    player.Friends = {"captain1"};
    player.Wallet.DifficultyLevel = 2;
    const auto place = PlaceOf(visit, "captain1").Quest;
    const auto take = [&] {
        return TakeSharedQuest(visit, {.FriendUserId = "captain1", .ShareableId = place.UserDungeonId})
            .QuestShareResultStatus;
    };
    EXPECT_EQ(take(), game::data::EnumQuestShareResultStatus::CloudLimited);
    player.Clouds = {CellOf(place.VPosition())};
    EXPECT_EQ(take(), game::data::EnumQuestShareResultStatus::Success) << "no island has to be cleared again";
}

TEST(Captains, ShowNothingThatTheCloudsBesideTheNextIslandHide) {
    Player player;
    const std::string folder = "content";
    Visit visit{player, folder};
    const auto island = AllDungeons(visit).at(1).VPosition();
    const auto place = PlaceOf(visit, "captain1").Quest.VPosition();
    for (const float reach : {-5, 5})
        EXPECT_EQ(CellOf(place + game::Vector3(reach, 0, 0)).GridX, CellOf(island).GridX);
}

TEST(Captains, TellOfNoPlaceBeyondTheIslandThatTheyHaveReached) {
    Player player;
    const std::string folder = "content";
    Visit visit{player, folder};
    player.Friends = {"captain0", "captain1", "captain2", "captain3", "captain4"};
    for (const auto& captain : GetFriends(visit, {}).UserFriends) {
        for (int day = 0; day < 40; ++day) {
            const auto deed = DeedOf(visit, captain.UserId, platform::DateTime(2026, 6, 1).AddDays(day));
            EXPECT_LE(deed.DungeonId, captain.ReachedArea) << captain.Name;
            if (deed.LogType == game::net::EnumActionLogType::DiscoverArea)
                EXPECT_EQ(captain.ReachedArea, "MD_001_005") << captain.Name;
        }
    }
}

}  // namespace
}  // namespace server
