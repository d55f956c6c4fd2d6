/*
 * Checks how walls and roads are spread over a floor, from the cell arithmetic up to whole
 * generator steps. PseudoSdfHitCache tells where a piece still fits, SplitNormalArea cuts the
 * normal area into bands, and the wall and road generators fill a SmallFloor according to a rate.
 * The pieces in the generator tests are single cells, so the expected counts follow from the free
 * cells.
 */
#include "battle/mapgen/WallGenerator.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/mapgen/PieceScatter.h"
#include "tests/battle/mapgen/SmallFloor.h"

namespace game::battle {
namespace {

using Flag = TerrainGridFlag;
using test::SmallFloor;
using testing::ElementsAre;

// The first of the turned roads lies as its rows are written, which the places expected for the
// hook rely on.
FloorPiece MakePiece(std::initializer_list<const char*> rows) {
    return *Road::Create(std::vector<std::string>(rows.begin(), rows.end()), RoadRotateType::R_180, "")
                .front();
}

TEST(PieceCells, TellWhereAPieceStillFits) {
    // The free cells are the whole upper row and the lower row without (2, 1).
    PseudoSdfHitCache free({4, 2}, {{0, 0}, {1, 0}, {2, 0}, {3, 0}, {0, 1}, {1, 1}, {3, 1}});
    const PseudoSdfHitCache bar(MakePiece({"11"})), hook(MakePiece({"11", "01"})), dot(MakePiece({"1"}));
    const auto places = [&](const PseudoSdfHitCache& piece) {
        std::vector<Vector2Int> all;
        // Goes one column and one row past the 4 by 2 area, so places outside it are tried and
        // must be refused too.
        for (int x = 0; x < 5; ++x) {
            for (int y = 0; y < 3; ++y) {
                if (free.IsAssignable(x, y, piece)) all.push_back({x, y});
            }
        }
        return all;
    };
    EXPECT_EQ(free.AreaSize(), 7);
    EXPECT_THAT(places(bar),
                ElementsAre(Vector2Int{0, 0}, Vector2Int{0, 1}, Vector2Int{1, 0}, Vector2Int{2, 0}));
    // The hook covers two cells and the one under the second. At (1, 0) that would be (2, 1),
    // which isn't free.
    EXPECT_THAT(places(hook), ElementsAre(Vector2Int{0, 0}, Vector2Int{2, 0}));

    free.Assign(2, 0, dot);
    // RunAt counts the free cells from a place to the right. With (2, 0) taken, the upper row has
    // a run of two, then a gap, then a single cell.
    EXPECT_THAT((std::vector{free.RunAt(0, 0), free.RunAt(1, 0), free.RunAt(2, 0), free.RunAt(3, 0)}),
                ElementsAre(2, 1, 0, 1));
    free.Assign(0, 0, hook);
    EXPECT_THAT(places(bar), ElementsAre());
    // The hook's square includes (0, 1), but its own cells don't, so that cell stays free.
    EXPECT_TRUE(free.IsAssignable(0, 1, dot));
    EXPECT_FALSE(free.IsAssignable(1, 1, dot));
}

// The last band takes what is left: 30 rows in bands of 12 give 12, 12 and 6. A band height of 0
// leaves the area in one piece.
TEST(Bands, CutAnArea) {
    const RectInt area{0, 5, 10, 30};
    EXPECT_THAT(SplitNormalArea(area, 12),
                ElementsAre(RectInt{0, 5, 10, 12}, RectInt{0, 17, 10, 12}, RectInt{0, 29, 10, 6}));
    EXPECT_THAT(SplitNormalArea(area, 30), ElementsAre(area));
    EXPECT_THAT(SplitNormalArea(area, 0), ElementsAre(area));
}

// The swing is 0.2 to each side and narrows near the ends so that the rate stays in the middle:
// 0.1 swings by 0.1, from 0 to 0.2. A rate above 1 counts as 1.
TEST(Walls, SwingAroundTheirRate) {
    const struct {
        float rate, min, max;
    } cases[] = {{0, 0, 0}, {0.1f, 0, 0.2f}, {0.5f, 0.3f, 0.7f}, {0.9f, 0.8f, 1}, {1.5f, 1, 1}};
    for (const auto& each : cases) {
        const auto range = RateBasedWallGenerator::CalculateWallRateRange(each.rate);
        EXPECT_FLOAT_EQ(range.Min, each.min) << each.rate;
        EXPECT_FLOAT_EQ(range.Max, each.max) << each.rate;
    }
}

TEST(Walls, CoverTheirShareOfTheFreeCellsAndLeaveTheRoute) {
    SmallFloor floor(56);
    floor.AddStraightRoute();
    floor.parameters.General.WallRate = 1;
    const WallList walls(Wall::Create({"1"}, WallRotateType::R_180, "rock", 1, 0));
    RateBasedWallGenerator::GenerateWall(floor.context, walls);
    const auto area = floor.terrain.NormalAreaRect();
    // Six of the seven columns are free, as the route takes one: 45 * 6 = 270 walls at rate 1.
    EXPECT_EQ(floor.Count(Flag::Hit), area.height * 6);
    // Each wall covers one cell and the ids count up from 1, so the last id is the number of
    // walls.
    EXPECT_EQ(floor.installations.EnumerateWall().back().Id, area.height * 6);

    SmallFloor empty(56);
    empty.AddStraightRoute();
    empty.parameters.General.WallRate = 0;
    RateBasedWallGenerator::GenerateWall(empty.context, walls);
    EXPECT_TRUE(empty.installations.EnumerateWall().empty());
}

// The 7 given to Create is what one wall costs, and 28 / 7 allows four. The test sets a limit and
// not an exact count, because fewer may be placed.
TEST(Walls, ThatCostTooMuchAreFew) {
    SmallFloor floor(56);
    floor.AddStraightRoute();
    floor.parameters.General.WallRate = 0.5f;
    WallGenerator::GenerateWall(floor.context,
                                WallList(Wall::Create({"1"}, WallRotateType::R_180, "rock", 7, 0)));
    EXPECT_GT(floor.installations.EnumerateWall().size(), 0u);
    EXPECT_LE(floor.installations.EnumerateWall().size(), 4u) << "28 to spend at 7 each";
}

TEST(Roads, MayLieOnTheRouteButNotOnWalls) {
    SmallFloor floor(56);
    floor.AddStraightRoute();
    floor.parameters.General.RoadRate = 1;
    // The walls fill columns 0 and 1 of the normal area, rows 7 to 51. Five columns of 45 rows
    // stay free for roads, the route's column among them.
    floor.Mark(Flag::Hit, {0, 7, 2, 45});
    RateBasedRoadGenerator::GenerateRoad(floor.context,
                                         RoadsList(Road::Create({"1"}, RoadRotateType::R_180, "slab")));
    EXPECT_EQ(floor.Count(Flag::Road), 45 * 5);
    EXPECT_TRUE(floor.terrain.GetGrid(3, 20)->IsFlag(Flag::Road));
}

}  // namespace
}  // namespace game::battle
