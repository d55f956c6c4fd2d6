#include "remote/worldmap/ShipDataRepository.h"

#include <gtest/gtest.h>

#include "data/user/UserDataManager.h"
#include "remote/worldmap/WorldMapModels.h"

namespace game::remote {
namespace {

data::OtherShip ShipOf(const std::string& userId, const std::string& name = {}, bool isOfTutorial = false) {
    data::OtherShip ship;
    ship.UserId = userId;
    ship.Name = name;
    ship.IsTutorial = ship.IsNonPlayableUser = isOfTutorial;
    return ship;
}

TEST(ShipDataRepository, ShowsOnlyTheShipsThatCameLast) {
    const auto ships = New<ShipDataRepository>();
    const auto& shown = ships->GetOtherShipData();
    ships->SetOtherShips({ShipOf("old")});
    ships->SetOtherShips({ShipOf("a", "first"), ShipOf("a", "second"), ShipOf("guide", {}, true)});
    EXPECT_TRUE(shown.IsEmpty());
    ships->FlushOtherShipData(false);
    EXPECT_EQ(shown.Count(), 1);
    EXPECT_EQ(shown.At("a").Name, "second");

    ships->UpdateOtherShip(ShipOf("b"));
    ships->FlushOtherShipData(false);  // nothing new has come
    EXPECT_EQ(shown.Count(), 2);
    ships->RemoveOtherShip(ShipOf("c"));

    ships->SetOtherShips({ShipOf("guide", {}, true)});
    ships->FlushOtherShipData(true);
    EXPECT_TRUE(shown.Contains("guide"));
}

TEST(ShipDataRepository, HasTheShipOfThePlayersData) {
    const auto ships = New<ShipDataRepository>();
    ships->SetUserShip({.Position = {10, 0, 20}});
    ships->AdjustUserShipPositionOnLogin();
    const auto& ship = data::UserDataManager::GetInstance()->UserShip;
    EXPECT_EQ(&ships->GetUserShipData(), &ship);
    EXPECT_FLOAT_EQ(ship.VPosition().z, 19.9f);
    data::UserDataManager::Destroy();
}

TEST(WorldMapBadge, TheLastBadgeOfAKindCounts) {
    const std::vector<data::UserBadge> badges = {{.BadgeType = 0, .IsShow = true},
                                                 {.BadgeType = 0, .IsShow = false},
                                                 {.BadgeType = 2, .IsShow = true},
                                                 {.BadgeType = 9, .IsShow = true}};
    const WorldMapBadge badge(false, false, false, false, false, true, badges);
    EXPECT_TRUE(!badge.TradeBadge && !badge.SevenDayMissionBadge && badge.TermEventMissionBadge);
    EXPECT_TRUE(badge.DigMileageBadge);
}

}  // namespace
}  // namespace game::remote
