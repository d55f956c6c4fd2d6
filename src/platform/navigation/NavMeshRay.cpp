#include "platform/navigation/NavMeshRay.h"

#include <algorithm>
#include <utility>

namespace platform::detail {
namespace {

// A straight line over the ground; heights don't count.
struct GroundLine {
    Vector3 start;
    Vector3 way;

    // Below 0 to the right. A corner gets the same answer in each polygon that it belongs to, and one on the
    // line counts as left: so the line passes every corner on one side and can't be led around it.
    float SideOf(const Vector3& point) const {
        return (point.x - start.x) * way.z - way.x * (point.z - start.z);
    }
    float ShareAt(const Vector3& point) const {
        return ((point.x - start.x) * way.x + (point.z - start.z) * way.z) / (way.x * way.x + way.z * way.z);
    }
};

struct GroundPolygon {
    dtPolyRef ref = 0;
    const dtMeshTile* tile = nullptr;
    const dtPoly* polygon = nullptr;

    int Count() const { return polygon->vertCount; }
    Vector3 Corner(int index) const {
        const float* corner = &tile->verts[polygon->verts[index % Count()] * 3];
        return {corner[0], corner[1], corner[2]};
    }
    Vector3 Center() const {
        Vector3 sum;
        for (int i = 0; i < Count(); ++i) sum += Corner(i);
        return sum / static_cast<float>(Count());
    }
    int EdgeTo(dtPolyRef neighbour) const {
        for (unsigned i = polygon->firstLink; i != DT_NULL_LINK; i = tile->links[i].next) {
            if (tile->links[i].ref == neighbour) return tile->links[i].edge;
        }
        return -1;
    }
};

// The edge through which a line leaves a polygon: the one that leads from its right to its left. A line that
// came in through an edge always finds one, even where rounding makes it miss the polygon. Otherwise -1.
int ExitOf(const GroundPolygon& ground, const GroundLine& line, int entry) {
    const int count = ground.Count();
    const bool hasEntered = entry >= 0;
    const int end = hasEntered ? entry + count : count;
    bool isRight = hasEntered || line.SideOf(ground.Corner(0)) < 0;
    for (int edge = entry + 1; edge < end; ++edge) {
        const bool wasRight = std::exchange(isRight, line.SideOf(ground.Corner(edge + 1)) < 0);
        if (wasRight && !isRight) return edge % count;
    }
    return hasEntered ? (end - 1) % count : -1;
}

// Where a line crosses an edge, as a share of the edge.
float CrossingOf(const GroundLine& line, const Vector3& from, const Vector3& to) {
    const float before = line.SideOf(from), behind = line.SideOf(to);
    return before == behind ? 0 : Maths::Clamp01(before / (before - behind));
}

// From an edge or a corner a line may miss its polygon by a hair, though it leads along it.
bool LeavesAtOnce(const GroundPolygon& ground, const GroundLine& line) {
    const int edge = ExitOf(ground, line, -1);
    if (edge < 0) return true;
    const Vector3 from = ground.Corner(edge), to = ground.Corner(edge + 1);
    const Vector3 exit = Vector3::Lerp(from, to, CrossingOf(line, from, to));
    constexpr float c_hair = 0.001f;
    return line.ShareAt(exit) * std::hypot(line.way.x, line.way.z) < c_hair;
}

struct Behind {
    GroundPolygon next;    // none where one can't go on
    dtPolyRef beyond = 0;  // what lies there, walkable or not
};

Behind LookBehind(const dtNavMesh& mesh, const GroundPolygon& ground, int edge, float crossing,
                  const dtQueryFilter& filter) {
    Behind found;
    for (unsigned i = ground.polygon->firstLink; i != DT_NULL_LINK; i = ground.tile->links[i].next) {
        const dtLink& link = ground.tile->links[i];
        if (link.edge != edge) continue;
        // Another tile's polygon may meet a part of the edge only, told in 255ths.
        const float place = crossing * 255;
        const bool isWhole = link.side == 0xff;
        if (!isWhole &&
            (place < static_cast<float>(link.bmin) - 0.5f || place > static_cast<float>(link.bmax) + 0.5f))
            continue;
        GroundPolygon next{link.ref};
        mesh.getTileAndPolyByRefUnsafe(link.ref, &next.tile, &next.polygon);
        found.beyond = link.ref;
        const int flags = next.polygon->flags;
        if (!(flags & filter.getIncludeFlags()) || flags & filter.getExcludeFlags()) continue;
        found.next = next;
        break;
    }
    return found;
}

}  // namespace

NavMeshRay CastRay(const dtNavMesh& mesh, dtPolyRef first, const Vector3& start, const Vector3& target,
                   const dtQueryFilter& filter, std::span<dtPolyRef> room) {
    NavMeshRay ray{.isBlocked = true, .share = 0};
    GroundPolygon ground{first};
    if (room.empty() || dtStatusFailed(mesh.getTileAndPolyByRef(first, &ground.tile, &ground.polygon))) {
        return ray;
    }
    room[0] = first;
    GroundLine line{start, target - start};
    if (line.way.x == 0 && line.way.z == 0) return {.polygons = room.first(1)};
    if (LeavesAtOnce(ground, line)) {
        line.start = Vector3::Lerp(start, ground.Center(), 0.001f);
        line.way = target - line.start;
    }

    Vector3 reached = start;
    int entry = -1;
    for (size_t count = 1;; ++count) {
        room[count - 1] = ground.ref;
        ray.polygons = room.first(count);
        const int edge = ExitOf(ground, line, entry);
        if (edge < 0) return ray;

        const Vector3 from = ground.Corner(edge), to = ground.Corner(edge + 1);
        const float crossing = CrossingOf(line, from, to);
        const Vector3 exit = Vector3::Lerp(from, to, crossing);
        const float share = line.ShareAt(exit), price = filter.getAreaCost(ground.polygon->getArea());
        const bool isThere = share >= 1;
        ray.cost += Vector3::Distance(reached, isThere ? target : exit) * price;
        ray.share = isThere ? 1 : std::max(ray.share, share);
        if (isThere) {
            ray.isBlocked = false;
            return ray;
        }

        const auto [next, beyond] = LookBehind(mesh, ground, edge, crossing, filter);
        if (!next.ref || count == room.size()) {
            ray.normal = Vector3{to.z - from.z, 0, from.x - to.x}.Normalized();
            ray.beyond = beyond;
            return ray;
        }
        reached = exit;
        entry = next.EdgeTo(ground.ref);
        ground = next;
    }
}

}  // namespace platform::detail
