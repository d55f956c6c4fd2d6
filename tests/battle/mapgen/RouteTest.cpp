/*
 * Checks how the main route is drawn across a floor and how special grounds are placed and filled.
 * Lines between two cells are tested alone first, then whole routes, then routes that have to pass
 * through a ground. For the latter the ground must be generated before the route, since the route
 * takes over the ground's own cells.
 */
#include "battle/mapgen/RouteGenerator.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/mapgen/GroundGenerator.h"
#include "tests/battle/mapgen/SmallFloor.h"

namespace game::battle {
namespace {

using test::SmallFloor;
using Cells = std::vector<Vector2Int>;

// Both ends are left out, and each step changes one coordinate by one, so neighbouring cells give
// an empty list. The way back is not the same list reversed: it takes its turns seen from its own
// start. From (5, 10) to (8, 11) the corner (8, 10) belongs to the route.
TEST(Routes, LeadFromCellToCellInSteps) {
    const struct {
        Vector2Int from, to;
        Cells cells;
    } cases[] = {
        {{5, 10}, {9, 14}, {{5, 11}, {6, 11}, {7, 11}, {7, 12}, {8, 12}, {9, 12}, {9, 13}}},
        {{9, 14}, {5, 10}, {{9, 13}, {8, 13}, {7, 13}, {7, 12}, {6, 12}, {5, 12}, {5, 11}}},
        {{5, 10}, {5, 12}, {{5, 11}}},
        {{5, 10}, {8, 10}, {{6, 10}, {7, 10}}},
        {{5, 10}, {8, 11}, {{6, 10}, {7, 10}, {8, 10}}},
        {{5, 10}, {5, 11}, {}},
    };
    for (const auto& each : cases)
        EXPECT_EQ(RouteGenerator::GetLineRoute(each.from, each.to), each.cells)
            << each.to.x << " " << each.to.y;
}

TEST(Routes, GoStraightWithoutAmplitude) {
    SmallFloor floor(28);
    floor.parameters.Config.Terrain.AmplitudeRate1 = floor.parameters.Config.Terrain.AmplitudeRate2 = 0;
    RouteGenerator::GenerateRoute(floor.context);
    const auto& route = floor.terrain.FixedRoutes();
    ASSERT_EQ(route.size(), 17u);
    // Straight down column 3, from row 23 at i = 0 to row 7 at i = 16.
    for (int i = 0; i < 17; ++i) EXPECT_EQ(route[i], Vector2Int(3, 23 - i));
}

TEST(Routes, TakeTheRowsOfADetour) {
    Cells route{{3, 7}, {3, 8}, {4, 8}, {4, 9}, {4, 10}};
    // Cells are replaced by row, not by position in the list: all cells of rows 8 and 9 give way
    // to the detour, while rows 7 and 10 stay. The ends are not joined up here.
    RouteGenerator::OverrideRouteList(route, {{0, 8}, {1, 8}, {1, 9}});
    EXPECT_EQ(route, (Cells{{3, 7}, {0, 8}, {1, 8}, {1, 9}, {4, 10}}));
}

TEST(Routes, LeadThroughTheFloorsGround) {
    for (const char* seed : {"1", "2", "3", "4", "5", "6"}) {
        SmallFloor floor(56, seed);
        floor.parameters.General.GroundProbability = 1;
        // A copy, because Buildup changes the row and has to run before GroundList is read.
        data::MapResource meadow = floor.master->Rows.MapResources[0];
        meadow.Buildup();
        GroundGenerator::GenerateGround(floor.context, meadow.GroundList());
        ASSERT_EQ(floor.installations.EnumerateGround().size(), 1u);
        RouteGenerator::GenerateRoute(floor.context);

        const auto& route = floor.terrain.FixedRoutes();
        auto& ground =
            floor.parameters.Share.Ground.Get(floor.context, floor.installations.EnumerateGround()[0]);
        EXPECT_TRUE(Terrain::ValidateFixedRoutes(route)) << seed;
        // The route has to enter and leave at the ground's own ends and follow its inner route,
        // not merely touch it.
        for (const auto cell : {ground.GetStartIndex(), ground.GetEndIndex(), ground.GetRouteList()[0]})
            EXPECT_THAT(route, testing::Contains(cell)) << seed;
    }
}

TEST(Grounds, TakeLessAndLessSpecialEnemies) {
    SmallFloor floor(56);
    const auto ground = std::make_shared<const Ground>("ground", 0, 0, std::vector<std::string>{"0000000"}, 1,
                                                       GroundRotateType::R_180, std::vector<std::string>{});
    GroundInGrid placed({ground, 2}, 0);
    using Assign = GroundPreferentiallyAssignFlag;
    EXPECT_TRUE(placed.LotteryAssignable(floor.context)) << "the first one always";
    placed.Assign(Assign::StrongEnemy);
    placed.Assign(Assign::StrongEnemy);
    EXPECT_EQ(placed.GetAssignProbability(), 0.5f);
    int taken = 0;
    while (placed.LotteryAssignable(floor.context)) ++taken;
    EXPECT_LT(taken, 50);
    EXPECT_FALSE(placed.IsAssignable()) << "a refusal is for good";
    placed.Assign(Assign::EscapeEnemy);
    // The assignment after the refusal is not counted; the two from before remain.
    EXPECT_EQ(placed.AssignedCount(), 2);
    EXPECT_FALSE(placed.ChoiceAssignPosition(floor.context, Assign::EscapeEnemy, nullptr));
}

TEST(Grounds, LieWhereTheServerWantsThem) {
    const struct {
        float rate;
        int index;
    } cases[] = {{0.5f, 3}, {0.01f, 0}, {1, 5}, {3e9f, 5}};
    for (const auto& each : cases) {
        SmallFloor floor(56);
        floor.parameters.General.GroundProbability = 1;
        floor.parameters.General.GroundFixedPositionRate = each.rate;
        data::MapResource meadow = floor.master->Rows.MapResources[0];
        meadow.Buildup();
        GroundGenerator::GenerateGround(floor.context, meadow.GroundList());
        EXPECT_EQ(floor.installations.EnumerateGround()[0].Index, each.index) << each.rate;
    }
}

}  // namespace
}  // namespace game::battle
