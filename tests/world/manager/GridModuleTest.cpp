/*
 * Checks how a grid with cells of 3 by 3 keeps track of who occupies which cells, whom a box is
 * free for, and where the nearest free cell lies. Boxes are given at height 7, yet the places
 * found have height 0.
 */
#include "world/manager/GridModule.h"

#include <gtest/gtest.h>

namespace game::world {
namespace {

class Somebody final : public Object {};

class GridModuleTest : public testing::Test {
protected:
    static Bounds Box(float x, float z, float size = 1) {
        return Bounds::FromSize({x, 7, z}, {size, 1, size});
    }
    static bool Anywhere(const Bounds&) { return true; }

    GridModule grid{3, 3};
    Ref<Somebody> a = New<Somebody>(), b = New<Somebody>();
};

TEST_F(GridModuleTest, APlaceIsFreeForWhoeverHasIt) {
    // The box reaches from 2 to 4 on both axes and so crosses the border at 3, into two cells each
    // way. Registering it again for the same owner adds nothing.
    grid.Register(Box(3, 3, 2), a);  // four cells
    grid.Register(Box(3, 3, 2), a);
    EXPECT_EQ(grid.Cells().size(), 4u);
    EXPECT_EQ(grid.Get(Box(3, 3, 2)).size(), 4u);
    EXPECT_FALSE(grid.CanSet(Box(1, 1), nullptr));
    EXPECT_FALSE(grid.CanSet(Box(1, 1), b));
    EXPECT_TRUE(grid.CanSet(Box(1, 1), a));
    EXPECT_TRUE(grid.CanSet(Box(-1, 1), b));
    EXPECT_TRUE(grid.CanSet(Box(1, 1), b, [&](const auto& value) { return value == a; }));
    grid.Register(Box(1, 1), b);
    EXPECT_FALSE(grid.CanSet(Box(1, 1), a));
    // Both owners now share the cell from 0 to 3, and each is listed. Removing the first leaves
    // that one cell to the second.
    EXPECT_EQ(grid.GetElementsInMultiElementCells().size(), 2u);
    grid.RemoveValue(a);
    EXPECT_EQ(grid.Cells().size(), 1u);
}

TEST_F(GridModuleTest, TheNearestFreeCellIsTwoCellsAway) {
    const Bounds box = Box(1, 1);
    EXPECT_EQ(grid.GetNearBounds(box, Anywhere, nullptr, 100).center, (Vector3{1.5f, 0, 1.5f}));
    grid.Register(box, a);
    // Cell centres lie at 1.5 plus multiples of 3, so -4.5 is two cells from the taken one on each
    // axis.
    EXPECT_EQ(grid.GetNearBounds(box, Anywhere, nullptr, 100).center, (Vector3{-4.5f, 0, -4.5f}));
    const auto notLeft = [](const Bounds& place) { return place.center.x >= 0; };
    EXPECT_EQ(grid.GetNearBounds(box, notLeft, nullptr, 100).center, (Vector3{1.5f, 0, -4.5f}));
    int tried = 0;
    // Counts the calls and refuses each place, which shows that the search gives up after its
    // limit of 100 and hands back the box unchanged.
    const auto nowhere = [&](const Bounds&) { return ++tried < 0; };
    EXPECT_EQ(grid.GetNearBounds(box, nowhere, a, 100), box) << "where it is";
    EXPECT_EQ(tried, 100);
}

}  // namespace
}  // namespace game::world
