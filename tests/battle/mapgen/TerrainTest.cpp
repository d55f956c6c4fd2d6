/*
 * Checks the grid that the generator steps share: which pieces and objects it takes, which cells
 * it reports, and how it stores and judges routes. Each test starts from an empty SmallFloor of 28
 * rows and 7 columns, sets a few flags or route cells by hand and asks one question of the
 * terrain. Cells are given as column and row, and the rows of a piece run the same way as those of
 * the floor.
 */
#include "battle/mapgen/Terrain.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/battle/mapgen/SmallFloor.h"

namespace game::battle {
namespace {

using Flag = TerrainGridFlag;
using test::SmallFloor;
using testing::ElementsAre;

// Create returns a list of turned walls. The first one lies as the rows are written, and the cells
// expected below depend on that.
std::shared_ptr<const Wall> MakeWall(const std::vector<std::string>& rows) {
    return Wall::Create(rows, WallRotateType::R_180, "wall", 1, 0).front();
}

// The bend fills three cells of a 2 by 2 square: the upper left and both lower ones. At {1, 10}
// these are (1, 10), (1, 11) and (2, 11), while its free upper right cell falls on the route at
// (2, 10).
TEST(Terrain, TakesAPieceWhollyOrNotAtAll) {
    SmallFloor floor;
    auto& terrain = floor.terrain;
    terrain.AddRoute(2, 10, true);
    const auto bend = MakeWall({"10", "11"});
    EXPECT_FALSE(terrain.TryAddWall(*bend, {2, 10})) << "its corner lies on the route";
    EXPECT_FALSE(terrain.TryAddWall(*bend, {6, 10})) << "it reaches out of the floor";
    EXPECT_FALSE(terrain.TryAddWall(*bend, {-1, 10}));
    // The refused pieces must leave nothing behind, not even the cells that would have fitted.
    EXPECT_EQ(floor.Count(Flag::Hit), 0);
    EXPECT_TRUE(terrain.TryAddWall(*bend, {1, 10})) << "only its free cell lies on the route";
    EXPECT_EQ(floor.Count(Flag::Hit), 3);
}

TEST(Terrain, LetsFieldObjectsLieWhereTheyMay) {
    const struct {
        Flag there;
        bool coin, breakable, decoration;
    } cases[] = {
        {Flag::None, true, true, true},
        {Flag::Route, true, true, true},
        {Flag::Hit, false, false, false},
        {Flag::Coin, false, false, false},
        {Flag::SpecialGround, true, false, false},
        {Flag::Road, true, false, false},
        {Flag::Enemy, false, false, true},
        {Flag::Unreachable, false, false, true},
        {Flag::Enemy | Flag::Road, false, false, false},
    };
    for (const auto& each : cases) {
        // Each try gets a floor of its own, because an object that was taken sets flags and would
        // block the next one.
        const auto mayLie = [&](Flag object) {
            SmallFloor floor;
            // This is the far corner of the 2 by 2 object at {0, 0}, so a check of the object's
            // first cell alone would miss it.
            floor.terrain.SetGridFlag(1, 1, each.there);
            return floor.terrain.TryAddFieldObject(object, {0, 0}, {2, 2});
        };
        const auto there = static_cast<int>(each.there);
        EXPECT_EQ(mayLie(Flag::Coin), each.coin) << there;
        EXPECT_EQ(mayLie(Flag::Breakable), each.breakable) << there;
        EXPECT_EQ(mayLie(Flag::Decoration), each.decoration) << there;
    }
}

// The last argument picks a cell of the object: number 3 of the square at {1, 1} is (2, 2). From
// {0, 1} it would be (1, 2), which does hold a coin, but the call is refused because column 0 of
// that square has none.
TEST(Terrain, TakesAFlagFromOneCellOfAnObject) {
    SmallFloor floor;
    floor.Mark(Flag::Coin, {1, 1, 2, 2});
    EXPECT_FALSE(floor.terrain.TryRemoveGridFlag(Flag::Coin, {0, 1}, {2, 2}, 3));
    EXPECT_TRUE(floor.terrain.TryRemoveGridFlag(Flag::Coin, {1, 1}, {2, 2}, 3));
    EXPECT_FALSE(floor.terrain.GetGrid(2, 2)->IsFlag(Flag::Coin));
    EXPECT_EQ(floor.Count(Flag::Coin), 3);
}

// A pocket is a group of free cells that can't be reached from the route. The second floor has
// walls around (3, 3) and (4, 3) with a gap at (5, 3), so nothing is shut in until that gap is
// closed.
TEST(Terrain, FindsThePocketsThatNobodyReaches) {
    SmallFloor floor;
    floor.terrain.AddRoute(0, 20, false);
    floor.Mark(Flag::Hit, {2, 2, 4, 4});
    auto& terrain = floor.terrain;
    SmallFloor open;
    open.terrain.AddRoute(0, 20, false);
    open.Mark(Flag::Hit, {2, 2, 4, 1});
    open.Mark(Flag::Hit, {2, 4, 4, 1});
    open.Mark(Flag::Hit, {2, 3, 1, 1});
    EXPECT_TRUE(open.terrain.SearchAndSetUnreachableGrid().empty());
    open.terrain.SetGridFlag(5, 3, Flag::Hit);
    EXPECT_THAT(open.terrain.SearchAndSetUnreachableGrid(), ElementsAre(Vector2Int{3, 3}, Vector2Int{4, 3}));
    // The search marks the cells it reaches with a flag of its own, which must be gone when it
    // returns.
    EXPECT_EQ(open.Count(Flag::WorkReached), 0);
    EXPECT_TRUE(terrain.SearchAndSetUnreachableGrid().empty()) << "walls themselves are no pocket";
}

TEST(Terrain, ListsCellsColumnByColumn) {
    const SmallFloor floor;
    const auto all = [](const TerrainGrid&) { return true; };
    // With true as the last argument the positions count from the corner of the rectangle, so cell
    // (1, 5) is listed as (0, 0).
    EXPECT_THAT(floor.terrain.QueryPositions({1, 5, 2, 2}, all, true),
                ElementsAre(Vector2Int{0, 0}, Vector2Int{0, 1}, Vector2Int{1, 0}, Vector2Int{1, 1}));
}

// The start area is the last four rows, 24 to 27, and it counts once AddStraightRoute has marked
// it. Row 23 is the nearest row where an enemy may stand, and column 7 is already outside the
// floor.
TEST(Terrain, KeepsEnemiesOffTheStartArea) {
    SmallFloor floor;
    EXPECT_TRUE(floor.terrain.CheckSetEnemy(0, 27));
    floor.AddStraightRoute();
    EXPECT_FALSE(floor.terrain.CheckSetEnemy(0, 27));
    EXPECT_TRUE(floor.terrain.CheckSetEnemy(0, 23));
    floor.terrain.SetGridFlag(0, 23, Flag::Unreachable);
    EXPECT_FALSE(floor.terrain.CheckSetEnemy(0, 23));
    EXPECT_FALSE(floor.terrain.CheckSetEnemy(7, 10));
}

// A cell is 3 units wide and the middle of the floor, (3.5, 14), is the origin. So (0, 0) lies at
// x = (0 - 3.5) * 3 = -10.5 and z = (14 - 0) * 3 = 42.
TEST(Terrain, LiesAroundTheWorldsOriginWithItsEndAhead) {
    const SmallFloor floor;
    const auto& terrain = floor.terrain;
    EXPECT_EQ(terrain.MapPositionToWorld({3.5f, 14}), Vector3());
    EXPECT_EQ(terrain.MapPositionToWorld({0, 0}), Vector3(-10.5f, 0, 42));
    // The offset is counted in cells too but points along the world's axes: 42 + 3 * 3 = 51.
    EXPECT_EQ(terrain.MapPositionToWorld({0, 0}, {1, 2, 3}), Vector3(-7.5f, 6, 51));
    EXPECT_EQ(terrain.WorldPositionToMap({-10.5f, 0, 42}), Vector2(0, 0));
    // Rows grow towards the start, so two rows further on the map are -6 in z.
    EXPECT_EQ(terrain.MapOffsetToWorld({1, 2}), Vector3(3, 0, -6));
}

TEST(Terrain, FindsTheRouteInARow) {
    SmallFloor floor;
    for (const Vector2Int cell : {Vector2Int{1, 10}, {2, 10}, {2, 11}, {2, 12}})
        floor.terrain.AddRoute(cell.x, cell.y, true);
    floor.terrain.FixRoute();
    const auto& route = floor.terrain.FixedRoutes();
    // Cells are added from the end of the floor to its start, and the fixed route runs the other
    // way, so the cell added last comes first.
    EXPECT_EQ(route.front(), Vector2Int(2, 12));
    // Row 10 holds two cells of the route. Either will do here, as just the row of the cell found
    // is compared.
    for (const int y : {10, 11, 12}) EXPECT_EQ(route[floor.terrain.SearchRoutesIndexFromY(y).value()].y, y);
    EXPECT_EQ(floor.terrain.SearchRoutesIndexFromY(9), std::nullopt);
    EXPECT_EQ(floor.terrain.SearchRoutesIndexFromY(13), std::nullopt);
}

// A fixed route goes from high rows to low ones. An empty route, a step back from row 2 to row 3
// and a leap from row 3 to row 1 all make it broken.
TEST(Terrain, TellsBrokenRoutes) {
    const struct {
        std::vector<Vector2Int> route;
        bool isRight;
    } cases[] = {
        {{}, false},
        {{{1, 3}, {1, 2}, {2, 2}, {2, 1}}, true},
        {{{1, 3}, {1, 2}, {1, 3}}, false},
        {{{1, 3}, {1, 1}}, false},
        {{{1, 3}, {2, 3}, {1, 2}}, true},  // a step aside where the route goes on elsewhere
    };
    for (const auto& each : cases)
        EXPECT_EQ(Terrain::ValidateFixedRoutes(each.route), each.isRight) << each.route.size();
}

}  // namespace
}  // namespace game::battle
