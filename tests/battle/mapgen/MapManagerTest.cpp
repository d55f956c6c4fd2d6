/*
 * Builds whole floors with their navigation mesh and checks that they can be walked, that the mesh
 * follows things that break, and that wide links cover an opening. The tests on whole floors call
 * Build first and BuildNavMesh after it, then ask WayToEnd how far a kind of walker gets. Changes
 * made later reach the mesh only through the manager's counter and UpdateScene, over several
 * frames.
 */
#include "battle/mapgen/MapManager.h"

#include <gmock/gmock.h>

#include "battle/mapgen/FloorCheck.h"
#include "platform/navigation/NavMeshLink.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Layers.h"
#include "tests/battle/mapgen/BuiltFloor.h"
#include "tests/support/Seeds.h"

namespace game::battle {
namespace {

class MapManagerTest : public BuiltFloor {
protected:
    // Things to break, side by side over the whole width of the floor.
    std::vector<Ptr<SceneObject>> Block(float z) {
        std::vector<Ptr<SceneObject>> things;
        // 17 boxes of 1.5, spaced by their own width, so they touch and close the floor from
        // -12.75 to 12.75 without a gap.
        for (float x = -12; x <= 12; x += 1.5f) {
            const auto thing = things.emplace_back(SceneObject::Create("Thing", root));
            // Half of the box's height, so that it stands on the floor instead of sinking into it.
            thing->GetTransform()->SetPosition({x, 0.75f, z});
            thing->SetLayer(Layers::Navigation);
            thing->SetTag("Breakable");
            thing->AddComponent<BoxCollider>()->SetSize({1.5f, 1.5f, 1.5f});
        }
        return things;
    }
};

TEST_F(MapManagerTest, CanBeWalkedFromTheStartToTheEnd) {
    for (const auto& dungeon : test::SampleDungeon::Read()) {
        if (dungeon.ConfigId != "Default") continue;  // the pieces fit no other
        for (const auto seed : Seeds(2)) {
            SCOPED_TRACE(dungeon.Name + ", seed " + std::to_string(seed));
            Build(dungeon, seed);
            BuildNavMesh();
            EXPECT_EQ(WayToEnd(InGameNavMeshHelper::Player()), NavMeshPathStatus::Complete);
            EXPECT_EQ(WayToEnd(InGameNavMeshHelper::PartyRoute()), NavMeshPathStatus::Complete);
            const auto& walls = floor.Installations()->EnumerateWall();
            for (const auto& wall : walls) {
                if (wall.Wall->ModelName == "boulder") continue;  // round: its corners are free
                // A wall's position names the corner of its cell; half a cell more on both axes
                // gives the middle.
                const auto middle =
                    floor.Terrain()->MapPositionToWorld(Vector2(wall.Position) + Vector2{0.5f, 0.5f});
                // Only walls whose first cell is flagged as Hit and nothing else are checked. Any
                // mesh within 0.4 of the middle then means that someone could stand inside.
                const bool isHit = wall.Wall->GetFlags(0, 0) == mapgen::PieceFlag::Hit;
                if (isHit && InGameNavMeshHelper::Player().SamplePosition(middle, 0.4f))
                    ADD_FAILURE() << "One can stand in " << wall.Wall->ModelName << " at " << middle.x << ", "
                                  << middle.z;
            }
        }
    }
}

// Whoever got up there could not be reached.
TEST_F(MapManagerTest, NobodyStandsOnTheWallsOfSpecialPieces) {
    auto dungeon = test::SampleDungeon::Read().front();
    // Certain to place a special piece, which is what this test is about.
    dungeon.General.GroundProbability = 1;
    for (const auto seed : Seeds(4)) {
        Build(dungeon, seed);
        BuildNavMesh();
        const auto mesh = NavMesh::Triangulate();
        // Compared by height alone but kept as a whole vertex, so that a failure can say where it
        // is.
        const auto highest = std::ranges::max(mesh.vertices, {}, &Vector3::y);
        EXPECT_LT(highest.y, 1) << "seed " << seed << " at " << highest.x << ", " << highest.z;
    }
}

TEST_F(MapManagerTest, OpensTheWayWhenSomethingBreaks) {
    Build(test::SampleDungeon::Read().front(), 1);
    const auto things = Block(0), others = Block(6);
    BuildNavMesh();
    // The rows are blocked for the player but count as passable for AllPath, so the way itself is
    // whole and only the things stand in it.
    EXPECT_EQ(WayToEnd(InGameNavMeshHelper::Player()), NavMeshPathStatus::Partial);
    EXPECT_EQ(WayToEnd(InGameNavMeshHelper::AllPath()), NavMeshPathStatus::Complete);

    const auto breakAll = [&](const auto& all) {
        // The things have to be gone before the counter asks for a new mesh, or the rebuild would
        // still find them.
        for (const auto& thing : all) DestroyNow(thing);
        manager->AddDynamicNavMeshCounter(NavMeshSourceType::InGameCharacter);
        manager->UpdateScene();
    };
    breakAll(things);
    // The second request arrives during the first rebuild and must not be lost: with only the
    // first row gone, the way would stay partial.
    breakAll(others);  // while the mesh is being rebuilt
    EXPECT_TRUE(test::RunFramesUntil([&] {
        // The rebuild goes on over frames, so the manager is updated in each of them until the way
        // is open.
        manager->UpdateScene();
        return WayToEnd(InGameNavMeshHelper::Player()) == NavMeshPathStatus::Complete;
    }));
}

TEST_F(MapManagerTest, NamesThePieceThatIsMissing) {
    auto rows = test::SampleRows::Read();
    // All rows are changed, so whichever piece the floor picks first is missing. The master has to
    // be set before Build, which reads it.
    for (auto& resource : rows.MapResources) resource.ModelName_Out = "nothing";
    floor.SetMaster(std::make_shared<test::SampleMaster>(rows));
    try {
        Build(test::SampleDungeon::Read().front(), 1);
        ADD_FAILURE();
    } catch (const MapGenerateException& error) {
        EXPECT_THAT(error.Message(), testing::HasSubstr("/nothing\""));
    }
}

TEST_F(MapManagerTest, CrossesAnOpeningOverItsWholeWidth) {
    const auto wall = SceneObject::Create("wall");
    CreateCreateWideNavMeshLinkParam param;
    param.ColliderHeight = 4;
    param.LinkArea = 2;
    using enum CreateWideNavMeshLinkFlag;
    const auto flags = WithFlags(WithFlags(ResultNavMeshLinkArray, CreateObstacle), SetLayer);
    const auto links = manager->CreateWideNavMeshLink(wall, {-4, 0, -1}, {4, 0, 1}, 4, &param, flags);
    ASSERT_EQ(links.size(), 4u);
    // Four links share the 8 units, so each is 2 wide, and link 1 starts at -4 + 1 * 2 = -2. It
    // crosses the opening from z -1 to 1.
    EXPECT_EQ(links[1]->StartPoint(), Vector3(-2, 0, -1));
    EXPECT_EQ(links[1]->EndPoint(), Vector3(-2, 0, 1));
    EXPECT_EQ(links[1]->Width(), 2);
    EXPECT_EQ(links[1]->Area(), 2);
    const auto obstacle = wall->GetComponent<NavMeshObstacle>();
    // The obstacle fills the opening: 8 wide, 2 deep and as high as the collider, with its centre
    // at half of that height.
    EXPECT_EQ(obstacle->Center(), Vector3(0, 2, 0));
    EXPECT_EQ(obstacle->Size(), Vector3(8, 4, 2));
    EXPECT_EQ(wall->Layer(), Layers::NavigationLink);
    // Zero links give an empty list, even though the flags ask for the array.
    EXPECT_TRUE(manager->CreateWideNavMeshLink(wall, {}, {4, 0, 1}, 0, &param, flags).empty());
}

}  // namespace
}  // namespace game::battle
