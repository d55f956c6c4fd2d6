/*
 * Builds small navigation meshes out of floors, boxes and area modifiers and checks what the path,
 * sample, raycast and edge queries answer on them. Most tests hand a list of sources to Build and
 * then ask through PathTo or the static NavMesh functions, so a mesh has to be built and added
 * before anything is found. The tests of updates give the same data to NavMeshBuilder again and
 * compare what holds before and after. The numbers expect the mesh to end about half a unit before
 * a floor's edge or a wall.
 */
#include "platform/navigation/NavMesh.h"

#include <random>
#include <set>

#include "platform/navigation/NavMeshTiles.h"
#include "platform/task/FrameLoop.h"
#include "tests/platform/navigation/NavMeshFixture.h"
#include "tests/support/Frames.h"

namespace platform::test {
namespace {

using Mesh = NavMeshFixture;

// A wall across the floor with a gap at its right end.
const std::vector<NavMeshSource> c_walledFloor{Floor(20, 20), Box({-2, 1, 0}, {16, 2, 1})};

TEST_F(Mesh, LeadsAroundWhatStandsInTheWay) {
    Build(c_walledFloor);
    const auto path = PathTo({-8, 0, -8}, {-8, 0, 8});
    ASSERT_EQ(path.status, NavMeshPathStatus::Complete);
    ASSERT_GE(path.corners.size(), 3u);
    EXPECT_LT((path.corners.front() - Vector3{-8, 0, -8}).Magnitude(), 0.2f);
    EXPECT_LT((path.corners.back() - Vector3{-8, 0, 8}).Magnitude(), 0.2f);
    EXPECT_GT(path.corners[1].x, 5.9f);  // at the end of the wall
    // Each slanted leg covers 14.4 along x and 7.5 along z, which is 16.24; two of them and 1.5
    // past the wall's end make about 33.97.
    EXPECT_NEAR(LengthOf(path), 2 * std::hypot(14.4f, 7.5f) + 1.5f, 1);
}

TEST_F(Mesh, LeadsStraightWhereNothingStandsInTheWay) {
    std::mt19937 random(1);
    std::uniform_real_distribution<float> place(-14, 14);
    for (int floor = 0; floor < 20; ++floor) {
        std::vector<NavMeshSource> sources{Floor(30, 30)};
        for (int i = 0; i < 8; ++i)
            sources.push_back(Box({place(random), 1, place(random)}, {3, 2, 2}, 0, place(random) * 10));
        Build(sources);
        for (int i = 0; i < 100; ++i) {
            const Vector3 from{place(random), 0, place(random)}, to{place(random), 0, place(random)};
            NavMeshHit hit;
            // True means that the line is blocked or starts off the mesh, so the pairs that see
            // each other remain. Their path may be 2 percent and 0.2 longer than the line: 10.4
            // for a distance of 10.
            if (NavMesh::Raycast(from, to, hit, {})) continue;
            const float distance = Vector3::Distance(from, to);
            EXPECT_LT(LengthOf(PathTo(from, to)), distance * 1.02f + 0.2f) << floor << ", " << i;
        }
    }
}

TEST_F(Mesh, AnswersWithAStatusWhereThereIsNoWay) {
    const float infinity = Maths::Infinity, nan = std::nanf("");
    EXPECT_EQ(PathTo({0, 0, 0}, {1, 0, 1}).status, NavMeshPathStatus::Invalid);  // no mesh at all
    EXPECT_FALSE(NavMesh::SamplePosition({0, 0, 0}, infinity, {}));

    // The floors span x from -5 to 5 and from 15 to 25. Nothing connects them, so the best path
    // stops at the first one's edge, 5 - 0.5 = 4.5.
    Build({Floor(10, 10), Floor(10, 10, {20, 0, 0})});
    const auto partial = PathTo({0, 0, 0}, {20, 0, 0});
    EXPECT_EQ(partial.status, NavMeshPathStatus::Partial);
    EXPECT_NEAR(partial.corners.back().x, 4.5f, 0.5f);
    // In turn: midway between the floors, far above the mesh, not a number, infinite, and so large
    // that its square no longer fits a float. Midway is 5.5 from either mesh, out of reach of the
    // 3 below.
    for (const Vector3 target :
         {Vector3{10, 0, 0}, {0, 30, 0}, {nan, 0, 0}, {infinity, 0, 0}, {1e30f, 0, 1e30f}}) {
        EXPECT_EQ(PathTo({0, 0, 0}, target).status, NavMeshPathStatus::Invalid);
        EXPECT_EQ(PathTo(target, {0, 0, 0}).status, NavMeshPathStatus::Invalid);
        EXPECT_FALSE(NavMesh::SamplePosition(target, 3, {}));
        NavMeshHit hit;
        EXPECT_TRUE(NavMesh::Raycast(target, {0, 0, 0}, hit, {}));
    }
    EXPECT_EQ(NavMesh::CalculatePath({0, 0, 0}, {1, 0, 1}, {.agentTypeId = 7}).status,
              NavMeshPathStatus::Invalid);
}

TEST_F(Mesh, FindsTheNearestPointWithinADistance) {
    Build({Floor(10, 10)});
    // The mesh ends at 4.5, which is 3.5 from the point: within 5, but not within 2.
    const auto near = NavMesh::SamplePosition({8, 0, 0}, 5, {});
    ASSERT_TRUE(near);
    EXPECT_NEAR(near->position.x, 4.5f, 0.4f);
    EXPECT_NEAR(near->distance, 8 - near->position.x, 0.1f);
    EXPECT_FALSE(NavMesh::SamplePosition({8, 0, 0}, 2, {}));
    EXPECT_TRUE(NavMesh::SamplePosition({1e6f, 0, 0}, Maths::Infinity, {}));
}

TEST_F(Mesh, LiesOnSlopesAndNotOnWallsOrInsideSolids) {
    NavMeshSource ramp = Box({0, 0, 0}, {6, 1, 20});
    ramp.transform = Matrix4x4::TRS({0, 3, 12}, Quaternion::Euler(-20, 0, 0), Vector3::One);
    Build({Floor(10, 10), ramp, Box({3, 3, 0}, {3, 6, 3})});
    const auto climbed = NavMesh::SamplePosition({0, 6, 18}, 2, {});
    ASSERT_TRUE(climbed);
    // At z = 18 the ramp has climbed for 6 beyond its centre: 3 + 2.18, and 0.53 for half its
    // thickness measured upright, give 5.72.
    EXPECT_NEAR(climbed->position.y,
                3 + std::tan(20 * Maths::Deg2Rad) * 6 + 0.5f / std::cos(20 * Maths::Deg2Rad), 0.3f);
    EXPECT_FALSE(NavMesh::SamplePosition({3, 1, 0}, 0.9f, {}));
}

TEST_F(Mesh, AgentTypesWalkBetweenWallsAsFarApartAsTheyAreWide) {
    for (const float shift : {0.0f, 0.08f, 0.14f}) {
        for (const float yaw : {0.0f, 20.0f, 30.0f, 45.0f}) {
            const auto turn = Quaternion::Euler(0, yaw, 0);
            const auto wall = [&](float side) {
                // The centre lies 5.5 to the side and the wall is 10 wide, so the inner faces are
                // at -0.5 and 0.5. The outer ends are at 10.5, hence a path below 7 for a distance
                // of 6 must use the gap.
                return Box(turn * Vector3{side * (0.5f + 5) + shift, 1, 0}, {10, 2, 1}, 0, yaw);
            };
            Build({Floor(40, 40), wall(-1), wall(1)});
            const auto path = PathTo(turn * Vector3{shift, 0, -3}, turn * Vector3{shift, 0, 3});
            ASSERT_EQ(path.status, NavMeshPathStatus::Complete);
            EXPECT_LT(LengthOf(path), 7) << "gap of 1 at " << shift << ", turned by " << yaw;
        }
    }
}

TEST_F(Mesh, CoversOnlyItsLocalBoundsAtAPlaceAndRotation) {
    const auto turn = Quaternion::Euler(0, 30, 0);
    // The second vector of the bounds is half their size: they reach from 0 to 10 in x and from 0
    // to 4 in z, before they are turned and moved.
    data = NavMeshBuilder::Build(settings, {Floor(60, 60)}, {{5, 0, 2}, {5, 3, 2}}, {3, 0, 1}, turn);
    instance = NavMesh::Add(data);
    const auto isCovered = [&](const Vector3& local) {
        return NavMesh::SamplePosition(turn * local + Vector3{3, 0, 1}, 0.3f, {}).has_value();
    };
    for (const Vector3 inside : {Vector3{0.3f, 0, 0.3f}, {9.7f, 0, 0.3f}, {9.7f, 0, 3.7f}})
        EXPECT_TRUE(isCovered(inside));
    for (const Vector3 outside : {Vector3{-0.7f, 0, 2}, {10.7f, 0, 2}, {5, 0, -0.7f}, {5, 0, 4.7f}})
        EXPECT_FALSE(isCovered(outside));
}

TEST_F(Mesh, AreasDecideWhereOneMayWalkAndWhatItCosts) {
    // A strip of area 6 across the floor, and a modifier of area 7 on the ground behind it.
    Build({Floor(20, 20), Box({0, -0.5f, 0}, {20, 1, 4}, 6), Modifier({0, 0, 6}, {30, 2, 3}, 7)});
    const auto areaAt = [](const Vector3& point) {
        return NavMesh::SamplePosition(point, 0.5f, {})->areaMask;
    };
    // An area's number is the position of its bit in a mask, so 64 below stands for area 6 and 128
    // for area 7.
    EXPECT_EQ(areaAt({0, 0, -5}), 1 << 0);
    EXPECT_EQ(areaAt({0, 0, 0}), 1 << 6);
    EXPECT_EQ(areaAt({0, 0, 6}), 1 << 7);
    // Area 7 covers z from 4.5 to 7.5 over the full width. The path to 3 ends before it, the one
    // to 9 would have to cross it and stays partial, and an end on ground that the mask leaves out
    // makes the path invalid.
    EXPECT_EQ(PathTo({0, 0, -8}, {0, 0, 3}, 1 | 64).status, NavMeshPathStatus::Complete);
    EXPECT_EQ(PathTo({0, 0, -8}, {0, 0, 9}, 1 | 64).status, NavMeshPathStatus::Partial);
    EXPECT_EQ(PathTo({0, 0, -8}, {0, 0, 0}, 1).status, NavMeshPathStatus::Invalid);

    NavMeshHit hit;
    EXPECT_TRUE(NavMesh::Raycast({0, 0, 0}, {0, 0, 9}, hit, {.areaMask = 1 | 64}));
    EXPECT_NEAR(hit.position.z, 4.5f, 0.3f);
    EXPECT_EQ(hit.areaMask, 128);
    EXPECT_TRUE(NavMesh::Raycast({0, 0, 0}, {30, 0, 0}, hit, {}));
    EXPECT_EQ(hit.areaMask, 0);
    EXPECT_FALSE(NavMesh::Raycast({0, 0, 0}, {3, 0, 9}, hit, {}));
    // An unhindered ray reports its target; the height is compared with itself and so left open.
    EXPECT_EQ(hit.position, (Vector3{3, hit.position.y, 9}));

    // Each of more masks than Detour has flags, twice.
    for (int i = 0; i < 80; ++i) {
        // The bits from 8 upwards belong to areas that don't occur here, which makes 40 different
        // masks without changing the answer: i = 1 and i = 41 both give 257.
        const int mask = 1 | (i % 40) << 8;
        EXPECT_EQ(NavMesh::SamplePosition({0, 0, 6}, 0.5f, {.areaMask = mask}).has_value(), false);
        EXPECT_EQ(NavMesh::SamplePosition({0, 0, 6}, 0.5f, {.areaMask = mask | 128}).has_value(), true);
    }
}

TEST_F(Mesh, PathsPreferWhatCostsLess) {
    // Two ways around a block; the short one leads over area 5.
    Build({Floor(30, 30), Box({0, 1, 0}, {8, 2, 8}), Modifier({0, 0, 7}, {12, 2, 6}, 5)});
    NavMeshFilter filter;
    // Over area 5 the way is about 17.6 long, around the other side 23.8. At a cost of 10, the 9
    // units beside the block count as 90 and the longer way wins.
    const Vector3 from{-8, 0, 2}, to{8, 0, 2};
    EXPECT_GT(NavMesh::CalculatePath(from, to, filter).corners[1].z, 3);
    filter.areaCosts[5] = 10;
    EXPECT_LT(NavMesh::CalculatePath(from, to, filter).corners[1].z, -3);
    filter.areaCosts = {};
    NavMesh::SetAreaCost(5, 10);
    EXPECT_LT(NavMesh::CalculatePath(from, to, filter).corners[1].z, -3);
    // This cost is static state and would outlast the test.
    NavMesh::SetAreaCost(5, 1);
}

TEST_F(Mesh, WhatIsNotWalkableWins) {
    // Area 1 can't be walked on. The modifier with area 6 covers the same ground and comes later,
    // yet doesn't open it again. Both blocked squares are 4 wide, so a radius of 1.5 from the
    // middle doesn't leave them.
    Build({Floor(20, 20), Box({-5, -0.5f, 0}, {4, 1, 4}, 1), Modifier({5, 0, 0}, {4, 4, 4}, 1),
           Modifier({5, 0, 0}, {4, 4, 4}, 6)});
    EXPECT_FALSE(NavMesh::SamplePosition({-5, 0, 0}, 1.5f, {}));
    EXPECT_FALSE(NavMesh::SamplePosition({5, 0, 0}, 1.5f, {}));
    EXPECT_TRUE(NavMesh::SamplePosition({0, 0, 0}, 0.5f, {}));
}

TEST_F(Mesh, FindsTheClosestEdgeFromInsideAndOutside) {
    Build({Floor(20, 20)});
    const auto inside = NavMesh::FindClosestEdge({7, 0, 1}, {});
    ASSERT_TRUE(inside);
    EXPECT_NEAR(inside->position.x, 9.5f, 0.4f);
    EXPECT_NEAR(inside->position.z, 1, 0.2f);
    const auto outside = NavMesh::FindClosestEdge({40, 0, 1}, {});
    ASSERT_TRUE(outside);
    EXPECT_NEAR(outside->position.x, 9.5f, 0.4f);
    EXPECT_FALSE(NavMesh::FindClosestEdge({0, 0, 0}, {.agentTypeId = 3}));
}

TEST_F(Mesh, ConsistsOfManyTilesThatBelongTogether) {
    settings.tileSize = 32;
    Build(c_walledFloor);
    EXPECT_EQ(PathTo({-8, 0, -8}, {-8, 0, 8}).status, NavMeshPathStatus::Complete);
    const auto triangles = NavMesh::Triangulate(0);
    ASSERT_EQ(triangles.indices.size(), triangles.areas.size() * 3);
    float area = 0;
    for (size_t i = 0; i < triangles.indices.size(); i += 3) {
        const auto at = [&](size_t corner) {
            return triangles.vertices.at(static_cast<size_t>(triangles.indices[i + corner]));
        };
        // Half the upward part of the cross product is the triangle's area seen from above,
        // negative if it faces down.
        const Vector3 cross = Vector3::Cross(at(1) - at(0), at(2) - at(0));
        if (at(0).y < 1) area += cross.y / 2;  // positive: faces up
    }
    // Of the floor 19 by 19 remain, and the wall with its margin takes about 16.5 by 2: 361 - 33 =
    // 328.
    EXPECT_NEAR(area, 19 * 19 - 16.5f * 2, 12);
}

TEST_F(Mesh, AnUpdateRebuildsWhatChangedAndKeepsTheRest) {
    settings.tileSize = 32;
    Build(c_walledFloor);
    const auto polygons = [&] {
        // A polygon's reference changes when its tile is replaced, so equal sets mean that no tile
        // was rebuilt.
        std::set<dtPolyRef> all;
        const auto& mesh = std::as_const(data->Tiles().Mesh());
        for (int i = 0; i < mesh.getMaxTiles(); ++i) {
            if (mesh.getTile(i)->header) all.insert(mesh.getPolyRefBase(mesh.getTile(i)));
        }
        return all;
    };
    const auto before = polygons();
    auto sources = c_walledFloor;
    NavMeshBuilder::Update(*data, settings, sources, c_everywhere);
    EXPECT_EQ(polygons(), before);
    sources.push_back(Box({8, 1, 0}, {4, 2, 1}));  // closes the gap
    NavMeshBuilder::Update(*data, settings, sources, c_everywhere);
    EXPECT_EQ(PathTo({-8, 0, -8}, {-8, 0, 8}).status, NavMeshPathStatus::Partial);
    std::vector<dtPolyRef> kept;
    const auto after = polygons();
    std::set_intersection(before.begin(), before.end(), after.begin(), after.end(), std::back_inserter(kept));
    EXPECT_GE(kept.size(), before.size() / 2);
    EXPECT_LT(kept.size(), before.size());
    NavMeshBuilder::Update(*data, settings, {}, c_everywhere);
    EXPECT_TRUE(data->IsEmpty());
}

TEST_F(Mesh, AgentTypesAreFoundByIndexAndById) {
    ASSERT_GE(NavMesh::AgentTypeCount(), 8);
    for (int i = 0; i < NavMesh::AgentTypeCount(); ++i)
        EXPECT_EQ(NavMesh::SettingsById(NavMesh::SettingsByIndex(i).agentTypeId),
                  NavMesh::SettingsByIndex(i));
    EXPECT_EQ(NavMesh::SettingsByIndex(NavMesh::AgentTypeCount()).agentTypeId, -1);
    EXPECT_EQ(NavMesh::SettingsByIndex(-1).agentTypeId, -1);
}

// Adds a way to wait for an update: frames are run until its task has ended, whether it succeeded
// or was canceled.
class AsyncMesh : public NavMeshFixture {
protected:
    template <class T>
    static void RunUntilEnded(const T& task) {
        ::test::RunFramesUntil([&] { return task.IsCompleted(); });
    }
};

TEST_F(AsyncMesh, UpdatesTakeEffectInTheOrderOfTheirCalls) {
    Build({Floor(20, 20)});
    auto closed = c_walledFloor;
    closed.push_back(Box({8, 1, 0}, {4, 2, 1}));
    const auto first = NavMeshBuilder::UpdateAsync(data, settings, closed, c_everywhere);
    // Started before the first has ended. It must wait its turn, or the partial path expected
    // after the first update would already be complete again.
    const auto second = NavMeshBuilder::UpdateAsync(data, settings, c_walledFloor, c_everywhere);
    EXPECT_EQ(PathTo({-8, 0, -8}, {-8, 0, 8}).corners.size(), 2u);  // the old mesh answers
    RunUntilEnded(first);
    EXPECT_EQ(PathTo({-8, 0, -8}, {-8, 0, 8}).status, NavMeshPathStatus::Partial);
    RunUntilEnded(second);
    EXPECT_TRUE(second.IsSucceeded());
    EXPECT_EQ(PathTo({-8, 0, -8}, {-8, 0, 8}).status, NavMeshPathStatus::Complete);
}

TEST_F(AsyncMesh, InVirtualTimeAnUpdateAlwaysTakesTheSameFrames) {
    Time::UseVirtualTime(true);
    Build({Floor(20, 20)});
    for (int i = 0; i < 5; ++i) {
        const auto update = NavMeshBuilder::UpdateAsync(
            data, settings, {Floor(20, 20 + static_cast<float>(i))}, c_everywhere);
        // The task must still be open right after the call and be done after exactly one frame,
        // however long the work takes in real time.
        EXPECT_FALSE(update.IsCompleted());
        FrameLoop::RunFrame(1.0f / 60);
        EXPECT_TRUE(update.IsSucceeded());
    }
    Time::UseVirtualTime(false);
}

TEST_F(AsyncMesh, ACanceledUpdateChangesNothingAndLetsTheNextOneIn) {
    Build({Floor(20, 20)});
    const auto version = data->Version();
    CancellationTokenSource source;
    // With no sources this update would empty the mesh. The next one brings the floor that is
    // already there, so an unchanged version shows that neither touched the data.
    const auto canceled = NavMeshBuilder::UpdateAsync(data, settings, {}, c_everywhere, source.Token());
    const auto next = NavMeshBuilder::UpdateAsync(data, settings, {Floor(20, 20)}, c_everywhere);
    source.Cancel();
    RunUntilEnded(next);
    EXPECT_TRUE(canceled.IsCanceled());
    EXPECT_TRUE(next.IsSucceeded());
    EXPECT_EQ(data->Version(), version);

    const auto orphan = NavMeshBuilder::UpdateAsync(data, settings, c_walledFloor, c_everywhere);
    // The running update loses its data here and has to end as canceled instead of writing to it.
    data.Reset();
    instance.Remove();
    RunUntilEnded(orphan);
    EXPECT_TRUE(orphan.IsCanceled());
    EXPECT_FALSE(NavMesh::SamplePosition({0, 0, 0}, 5, {}));
}

}  // namespace
}  // namespace platform::test
