/*
 * Checks how the manager gathers sources into numbered records, builds meshes from them and
 * updates these while movers walk. CreateBuildInfo has to come first, then BuildNavMesh, and only
 * then can UpdateNavMesh succeed. Markers on the objects decide through Verify and a callback such
 * as AsWall whether a source is kept, changed or left out. Boxes under a shared root serve as
 * sources, and IsGround asks the finished mesh for the result.
 */
#include "world/movement/NavMeshManager.h"

#include "platform/navigation/NavMeshAgent.h"
#include "platform/physics/Collider.h"
#include "tests/world/movement/MoverFixture.h"
#include "world/movement/NavMeshUtility.h"

namespace game::world {
namespace {

class NavMeshManagerTest : public MoverFixture {
protected:
    NavMeshManagerTest() : manager(SceneObject::Create("Manager")->AddComponent<NavMeshManager>()) {}

    Ptr<SceneObject> AddBox(const Vector3& center, const Vector3& size) {
        const auto box = SceneObject::Create("Box", root);
        box->GetTransform()->SetPosition(center);
        box->AddComponent<platform::BoxCollider>()->SetSize(size);
        return box;
    }
    size_t SourceCount(int index) const { return manager->GetBuildInfo(index)->Sources().size(); }
    bool IsGround(const Vector3& place, int index = 0) const {
        // The search reaches 0.6 in any direction, but only a hit less than 0.1 away horizontally
        // counts. A mesh slightly above or below the place is accepted, while a point pulled in
        // from beside a hole is not.
        const auto hit = NavMesh::SamplePosition(
            place, 0.6f, {.agentTypeId = NavMesh::SettingsByIndex(index).agentTypeId});
        return hit && Apart(hit->position, place) < 0.1f;
    }
    // Called for a source with what its marker says: a marked object becomes an obstacle, and an
    // empty result leaves the source out. Inactive wins over the changed area.
    static std::optional<NavMeshSource> AsWall(const NavMeshSource& source,
                                               NavMeshVerifySourceVerifyFlag flags) {
        NavMeshSource changed = source;
        if (HasAny(flags, NavMeshVerifySourceVerifyFlag::HasMarker)) changed.area = NavMeshArea::NotWalkable;
        if (HasAny(flags, NavMeshVerifySourceVerifyFlag::Inactive)) return std::nullopt;
        return changed;
    }

    Ptr<NavMeshManager> manager;
    Ptr<SceneObject> root = SceneObject::Create("Root");
    const NavMeshBuildSettings onFoot = NavMesh::SettingsByIndex(0);
};

TEST(NavMeshSingleton, EndsWithTheMapAndWithTheBattle) {
    for (const char* event : {"ExitWorldMap", "ExitInGame", "Reboot"}) {
        // Create must work again after each event, so the reset has to leave room for a new
        // instance and not just destroy the old one.
        EXPECT_TRUE(NavMeshManager::Create());
        SingletonHelper::CallEvent_DestroyAndReset(event);
        EXPECT_FALSE(NavMeshManager::IsInstance()) << event;
    }
    FrameLoop::RunFrame(0.1f);
}

TEST_F(NavMeshManagerTest, WithoutARecordNothingHappens) {
    EXPECT_FALSE(manager->GetNavMeshData(0));
    EXPECT_FALSE(manager->AddNavMeshSource(0, *root, Layers::All));
    EXPECT_FALSE(manager->BuildNavMesh(0, {}, {}, onFoot));
    // Record 1 is to be taken over from record 0, which doesn't exist yet. Further down record 0
    // exists, but copying it onto itself is refused as well.
    EXPECT_FALSE(manager->CreateBuildInfo(1, 0));
    EXPECT_FALSE(manager->UpdateNavMesh(0).GetResult());
    AddBox({0, -0.5f, 0}, {20, 1, 20});
    manager->CreateBuildInfo(0, *root, Layers::All);
    EXPECT_FALSE(manager->CreateBuildInfo(0, 0));
    EXPECT_FALSE(manager->UpdateNavMesh(0).GetResult()) << "it isn't built yet";
}

TEST_F(NavMeshManagerTest, RecordsAreCollectedAndTakenOver) {
    AddBox({0, -0.5f, 0}, {20, 1, 20});
    const auto gone = AddBox({5, 0.5f, 0}, {1, 1, 1});
    const auto invalid = AddBox({-5, 0.5f, 0}, {1, 1, 1})->AddComponent<DynamicNavMeshMarker>();
    const auto info = manager->CreateBuildInfo(0, *root, Layers::All);
    EXPECT_EQ(SourceCount(0), 3u);
    // The record was collected before these two changes. Of its three sources one now has an
    // invalid marker and one has lost its object, so a copy that looks at both keeps just the
    // floor.
    invalid->Invalidate();
    DestroyNow(gone);
    // With false as the last argument the call hands back the record that is already there.
    EXPECT_EQ(manager->CreateBuildInfo(0, *root, Layers::All, NavMeshGeometry::Colliders, {}, nullptr, {},
                                       NavMeshSourceFlag::None, false),
              info);
    manager->CreateBuildInfo(1, 0);
    EXPECT_EQ(SourceCount(1), 1u);
    manager->CreateBuildInfo(2, 0, nullptr, NavMeshSourceFlag::IgnoreMarker);
    EXPECT_EQ(SourceCount(2), 2u) << "only what is gone is left out";
    manager->AddNavMeshSource(1, *root, Layers::All, NavMeshGeometry::Colliders, 3);
    EXPECT_EQ(manager->GetBuildInfo(1)->Sources().back().area, 3);
    // The predicate names what is to go, not what stays: whatever isn't area 3 is removed, which
    // leaves the one source added with that area.
    manager->RemoveNavMeshSource(1, [](const NavMeshSource& source) { return source.area != 3; });
    EXPECT_EQ(SourceCount(1), 1u);

    EXPECT_TRUE(manager->BuildNavMesh(0, {}, {}, onFoot));
    EXPECT_TRUE(IsGround({3, 0, 3}));
    // Disposing the record also takes its mesh out of the world, so the place that was ground a
    // moment ago no longer is.
    info->Dispose();
    EXPECT_FALSE(IsGround({3, 0, 3}));
    EXPECT_FALSE(info->IsBuilt());
}

TEST_F(NavMeshManagerTest, AMeshChangesBelowThoseWhoWalkOnIt) {
    AddBox({0, -0.5f, 0}, {40, 1, 40});
    // The wall covers z from -11 to 19 on a floor from -20 to 20. When it closes, the movers can
    // still get round its lower end, so they need a new path but aren't cut off.
    const auto wall = AddBox({0, 1, 4}, {1, 2, 30});
    const auto marker = wall->AddComponent<DynamicNavMeshMarker>();
    marker->IsInactive = true;
    manager->CreateBuildInfo(0, *root, Layers::All);
    // The marker is inactive, so AsWall returns nothing for the wall and only the floor remains in
    // the record. It is collected again below to start from the full set.
    manager->UpdateNavMeshSource(0, AsWall);
    EXPECT_EQ(SourceCount(0), 1u);
    manager->CreateBuildInfo(0, *root, Layers::All);
    manager->BuildNavMesh(0, {}, {}, onFoot);

    std::vector<Ptr<Mover>> movers;
    for (int i = 0; i < 8; ++i) {
        const float z = static_cast<float>(i) * 2 - 8;
        movers.push_back(AddMover({-15, 0, z}));
        movers.back()->Start({15, 0, z});
    }
    // Two updates run at once; the later one counts.
    marker->IsInactive = false;
    // The marker flips between the calls, so the three ask for closed, open and closed. The last
    // must decide the mesh even though the earlier ones may still be running, and each has to
    // report success.
    auto closing = manager->UpdateNavMesh(0, {}, nullptr, AsWall);
    marker->IsInactive = true;
    auto opening = manager->UpdateNavMesh(0, {}, nullptr, AsWall);
    marker->IsInactive = false;
    auto closingAgain = manager->UpdateNavMesh(0, {}, nullptr, AsWall);
    // These 14 seconds allow 70 units of walking; the longest detour, for the mover at z = 6, is
    // under 50. The check in each frame makes sure that no exchange of the mesh drops an agent
    // from it, even briefly.
    for (int frame = 0; frame < 30 * 14; ++frame) {
        Run(1.0f / 30);
        for (const auto& mover : movers)
            ASSERT_TRUE(mover->controller->NavigationAgent()->IsOnMesh()) << frame;
    }
    EXPECT_TRUE(closing.GetResult() && opening.GetResult() && closingAgain.GetResult());
    EXPECT_FALSE(IsGround({0, 0, 0}));
    for (const auto& mover : movers) EXPECT_GT(mover->Position().x, 13) << mover->Position().z;
}

TEST_F(NavMeshManagerTest, MarkersAreLookedUpOnceAndForgottenBitByBit) {
    std::vector<Ptr<SceneObject>> boxes;
    for (int i = 0; i < 250; ++i) {
        boxes.push_back(SceneObject::Create("Box", root));
        const auto collider = boxes.back()->AddComponent<platform::BoxCollider>();
        NavMeshSource source;
        source.component = collider;
        // Each call looks up the marker of one collider and remembers the result, even when there
        // is none. That puts 250 entries in the cache.
        EXPECT_EQ(manager->Verify(source, NavMeshSourceFlag::None), NavMeshVerifySourceVerifyFlag::None);
    }
    EXPECT_EQ(manager->Verify(NavMeshSource(), NavMeshSourceFlag::IgnoreMarker),
              NavMeshVerifySourceVerifyFlag::Invalid)
        << "it came from nowhere";
    for (const auto& box : boxes) DestroyNow(box);
    int left = 250;
    // The counts fit a twentieth of the entries per frame, rounded down: 250 gives 12, 238 gives
    // 11 and 227 gives 11. As the boxes are destroyed, every visited entry is dropped.
    for (const int visited : {12, 11, 11}) {
        Run(1.0f / 30);
        EXPECT_EQ(manager->MarkerCacheCount(), left -= visited);
    }
    manager->ClearMarkerCache();
    EXPECT_EQ(manager->MarkerCacheCount(), 0);
}

TEST_F(NavMeshManagerTest, TheMeshBecomesADrawingByAreas) {
    Build({platform::test::Box({-5, -0.5f, 0}, {8, 1, 8}, 3), platform::test::Box({5, -0.5f, 0}, {8, 1, 8})});
    const auto converted = NavMeshUtility::ConvertToMesh(true);
    // Each position in this list is a submesh and its value the area drawn there. The areas aren't
    // sorted by number: 3 comes before 0.
    EXPECT_EQ(converted.SubmeshIndexToArea, (std::vector{3, 0}));
    EXPECT_EQ(converted.Mesh->SubmeshCount(), 2u);
}

}  // namespace
}  // namespace game::world
