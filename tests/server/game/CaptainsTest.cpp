#include "server/game/friends/Captains.h"

#include <gtest/gtest.h>

#include "data/rows/WorldMapRows.h"
#include "server/game/friends/Journals.h"
#include "server/game/map/Encounters.h"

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

}  // namespace
}  // namespace server
