/*
 * Compares the project's own ray over the mesh with Detour's on a thousand random floors, starting
 * at corners and aiming at corners, where rays are hardest to decide. Detour's ray may walk in
 * circles there, so a timer signal breaks it off and that ray counts as unknown. It is also cast a
 * little to either side, and the results give the range in which the own ray has to end. A few
 * rays may differ, as long as they stay below one in a thousand.
 */
#include "platform/navigation/NavMeshRay.h"

#include <sys/time.h>

#include <algorithm>
#include <csetjmp>
#include <csignal>
#include <random>

#include "platform/navigation/NavMeshTiles.h"
#include "tests/platform/navigation/NavMeshFixture.h"

namespace platform::test {
namespace {

// How far Detour's own ray comes; nothing where it walks in circles, which a clock interrupts.
class DetourRay {
public:
    explicit DetourRay(const dtNavMesh& mesh) {
        _query.init(&mesh, 64);
        // The second tick during one ray breaks it off, so a ray gets between 10 and 20
        // milliseconds. The first tick proves nothing, as it can come right after the start.
        std::signal(SIGVTALRM, [](int) {
            if (s_isWalking && ++s_ticks > 1) siglongjmp(s_start, 1);
        });
        SetClock(10000);
    }
    ~DetourRay() { SetClock(0); }

    std::optional<float> Share(dtPolyRef first, const Vector3& start, const Vector3& target) {
        dtRaycastHit hit = {};
        s_ticks = 0;
        // Gives 1 when the place to return to is set, and 0 when the handler jumps back here. The
        // 1 passed in saves the signal mask; without it the signal would stay blocked after the
        // first jump and no later ray would be interrupted.
        s_isWalking = sigsetjmp(s_start, 1) == 0;
        if (!s_isWalking) return {};
        _query.raycast(first, &start.x, &target.x, &_filter, 0, &hit);
        s_isWalking = 0;
        // Detour reports a huge number when no wall was hit, which counts as the whole way.
        return std::min(hit.t, 1.0f);
    }

private:
    static void SetClock(int microseconds) {
        const itimerval tick{{0, microseconds}, {0, microseconds}};
        // This timer counts the processor time of the process itself, so a busy machine does not
        // cut rays short. Zero stops it.
        setitimer(ITIMER_VIRTUAL, &tick, nullptr);
    }

    // Static because a signal handler gets no object, so just one ray can be under way at a time.
    static inline sigjmp_buf s_start;
    static inline volatile std::sig_atomic_t s_isWalking = 0, s_ticks = 0;
    dtNavMeshQuery _query;
    dtQueryFilter _filter;
};

// The mean of the corners lies inside, since the polygons are convex. The reference must be valid;
// it is not checked here.
Vector3 CenterOf(const dtNavMesh& mesh, dtPolyRef ref) {
    const dtMeshTile* tile = nullptr;
    const dtPoly* polygon = nullptr;
    mesh.getTileAndPolyByRefUnsafe(ref, &tile, &polygon);
    Vector3 sum;
    for (int i = 0; i < polygon->vertCount; ++i) {
        const float* corner = &tile->verts[polygon->verts[i] * 3];
        sum += Vector3{corner[0], corner[1], corner[2]};
    }
    return sum / static_cast<float>(polygon->vertCount);
}

class LongNavMeshRay : public NavMeshFixture {
protected:
    // Cells with blocks on some of them: many corners and edges lie on one line.
    void BuildFloor(std::mt19937& random) {
        std::vector<NavMeshSource> sources{Floor(12, 12)};
        for (int cell = 0; cell < 144; ++cell) {
            const Vector3 place{static_cast<float>(cell % 12) - 5.5f, 1,
                                static_cast<float>(cell / 12) - 5.5f};
            // About one cell in five. Taking the remainder keeps the floors the same with every
            // standard library, which a distribution would not.
            if (random() % 5 == 0) sources.push_back(Box(place, {1, 2, 1}));
        }
        settings.tileSize = 32;
        Build(sources);
    }
};

TEST_F(LongNavMeshRay, GoesAsFarAsDetoursThroughCornersAndAlongEdges) {
    std::mt19937 random(1);
    int rays = 0, others = 0;
    for (int floor = 0; floor < 1000; ++floor) {
        BuildFloor(random);
        auto& tiles = data->Tiles();
        const auto& filter = tiles.Filter(NavMeshArea::AllMask);
        const auto corners = NavMesh::Triangulate(0).vertices;
        const auto corner = [&] { return corners[random() % corners.size()]; };
        DetourRay detour(tiles.Mesh());
        for (int i = 0; i < 100; ++i) {
            const Vector3 aim = corner(), near = corner();
            // Odd rays start at a corner, even ones halfway between two corners. That place may
            // lie in a block, and then the ray is skipped.
            const auto from = tiles.FindGround(i % 2 ? near : (near + corner()) / 2, filter);
            if (!from) continue;
            // Every third ray ends right at the corner, the others go on through it for as far
            // again.
            const Vector3 target = Vector3::LerpUnclamped(from.point, aim, i % 3 == 0 ? 1.0f : 2.0f);
            const auto ray = tiles.CastRay(from, target, filter);
            std::vector<dtPolyRef> crossed(ray.polygons.begin(), ray.polygons.end());
            std::ranges::sort(crossed);
            // A polygon found twice would mean that the ray came back to it.
            EXPECT_EQ(std::ranges::adjacent_find(crossed), crossed.end()) << floor << ", " << i;

            // Detour's says nothing from a corner, and passes another one on either side.
            const Vector3 start = Vector3::Lerp(from.point, CenterOf(tiles.Mesh(), from.polygon), 0.001f);
            // At a right angle to the way, level with the ground, and 0.02 long.
            const Vector3 way = target - start, side = Vector3{way.z, 0, -way.x}.Normalized() * 0.02f;
            float least = 1, most = 0;
            for (const Vector3& aside : {Vector3::Zero, side, -side}) {
                const auto share = detour.Share(from.polygon, start, target + aside);
                // An unknown ray counts as 0 for the lower limit and as 1 for the upper one, so it
                // allows every result.
                least = std::min(least, share.value_or(0));
                most = std::max(most, share.value_or(1));
            }
            // A tolerance of 0.15 units as a share of the way: 0.05 for a way of 3.
            const float slack = 0.15f / way.Magnitude();
            ++rays;
            others += ray.share < least - slack || ray.share > most + slack;
        }
    }
    // Of 100000 tries, so that skipped starts cannot hollow out the test.
    EXPECT_GT(rays, 90000);
    EXPECT_LT(others, rays / 1000);  // those that graze a wall
}

}  // namespace
}  // namespace platform::test
