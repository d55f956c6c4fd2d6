/*
 * Checks how the grid solver lays its nodes on a walkable floor and how it extends, shortens or
 * refuses a route over them. The fixture builds a floor, hands it to the solver and starts both
 * grid and route at the origin. The tests then move the root or ask for waypoints through GoTo,
 * and read back the nodes or the route.
 */
#include "battle/mapgen/GridSolver.h"

#include <gmock/gmock.h>

#include "battle/mapgen/TriangularNavmesh.h"
#include "platform/camera/Renderer.h"
#include "platform/physics/Collider.h"
#include "tests/platform/navigation/NavMeshFixture.h"

namespace game::battle {
namespace {

using testing::ElementsAre;

// A wide floor with a wall that leaves a passage on the right.
class GridSolverTest : public platform::test::NavMeshFixture {
protected:
    GridSolverTest() {
        Build({platform::test::Floor(60, 60), platform::test::Box({-14, 1, 6}, {40, 2, 1}, 1)});
        const auto object = SceneObject::Create("floor");
        object->AddComponent<MeshHolder>();
        object->AddComponent<MeshCollider>();
        floor = object->AddComponent<TriangularNavmesh>();
        floor->Initialize().Forget();
        solver.Setup(floor);
        solver.SetRootPosition({});
        solver.SetRouteStart({});
    }
    bool GoTo(float x, float z) { return solver.CheckAndSetWaypoint({x, 0, z}); }

    Ptr<TriangularNavmesh> floor;
    GridSolver solver;
};

TEST_F(GridSolverTest, LaysItsGridOnTheFloorAround) {
    EXPECT_TRUE(floor->HitTest({3, 0, 3}));
    EXPECT_TRUE(floor->HitTest({3, 1.5f, 3})) << "from above";
    EXPECT_FALSE(floor->HitTest({40, 0, 0}));
    EXPECT_TRUE(solver.IsNodeExistsByPosition({-20, 0, 0})) << "five steps away";
    // Nodes lie 4 units apart, so this would be the sixth step. The next point is five steps off
    // on both axes at once, so the reach is not a square.
    EXPECT_FALSE(solver.IsNodeExistsByPosition({-24, 0, 0}));
    EXPECT_FALSE(solver.IsNodeExistsByPosition({20, 0, 20}));
    const auto count = solver.NodeList().size();
    solver.SetRootPosition({50, 0, 50});
    EXPECT_EQ(solver.NodeList().size(), count) << "there is no floor";
}

TEST_F(GridSolverTest, KeepsTheWayWithoutDetours) {
    EXPECT_TRUE(GoTo(4, 0));
    EXPECT_FALSE(GoTo(4.2f, 0.3f)) << "still the same place";
    EXPECT_TRUE(GoTo(8, 0));
    // Returning to a waypoint cuts the route back to it: 8 drops out and 4 is not listed twice.
    EXPECT_TRUE(GoTo(4, 0)) << "back again";
    EXPECT_THAT(solver.GetRouteWaypoints(), ElementsAre(Vector3(), Vector3(4, 0, 0)));
    EXPECT_TRUE(GoTo(12, -4)) << "two steps at once";
    EXPECT_THAT(solver.GetRouteWaypoints(),
                ElementsAre(Vector3(), Vector3(4, 0, 0), testing::_, Vector3(12, 0, -4)));
    EXPECT_EQ(solver.LatestWaypointPosition(), Vector3(12, 0, -4));
    EXPECT_TRUE(GoTo(16, -4));
    // A refusal must leave the route as it was, so the last waypoint stays at 16.
    EXPECT_FALSE(GoTo(20, 0)) << "the way would be too long";
    EXPECT_EQ(solver.LatestWaypointPosition(), Vector3(16, 0, -4));
}

}  // namespace
}  // namespace game::battle
