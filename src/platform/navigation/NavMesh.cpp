/*
 * Answers questions about the navigation meshes by choosing a mesh and running a Detour query on
 * its tiles. Meshes and agent types live in the NavMeshWorld singleton, which the static functions
 * share. CalculatePath, Raycast and FindClosestEdge first ask FindStanding which mesh the start
 * lies on and then query that one, while SamplePosition compares the meshes of the agent type.
 * Failure shows in the result: an empty optional, an Invalid path or a blocked ray.
 */
#include "platform/navigation/NavMesh.h"

#include <DetourCommon.h>

#include "platform/navigation/NavMeshWorld.h"

namespace platform {
namespace {

using detail::NavMeshTiles;
using detail::NavMeshWorld;

// Costs are 0 unless set, so a single positive one means that the caller brings costs of its own.
bool HasCosts(const NavMeshFilter& filter) {
    for (const float cost : filter.areaCosts) {
        if (cost > 0) return true;
    }
    return false;
}

// Area 3 gives 8, the bit that filter masks use for it. A negative area stands for no area and
// gives 0. The area must stay below 32; the unsigned 1 lets 31 reach the top bit.
int MaskOf(int area) { return area < 0 ? 0 : static_cast<int>(1u << area); }

// Borrows from the mesh it points into, so it is used within one call and not kept. Null tiles
// mean that no mesh was found.
struct Standing {
    NavMeshTiles* tiles = nullptr;
    NavMeshTiles::Place place;
    const dtQueryFilter* allowed = nullptr;
};

// The mesh that a point lies on; of several the one that is nearest.
Standing FindStanding(const Vector3& position, const NavMeshFilter& filter) {
    Standing best;
    float nearest = Maths::Infinity;
    NavMeshWorld::Get().EachMesh(filter.agentTypeId, [&](NavMeshData& data) {
        auto& tiles = data.Tiles();
        const auto& allowed = tiles.Filter(filter.areaMask);
        const auto place = tiles.FindGround(position, allowed);
        if (!place) return;
        // Squared distances are enough for comparing. On a tie the mesh that came first stays.
        const float distance = (place.point - position).SqrMagnitude();
        if (distance >= nearest) return;
        nearest = distance;
        // These addresses are used after the callback has ended, so Filter has to return a
        // reference to something that lives on.
        best = {&tiles, place, &allowed};
    });
    return best;
}

}  // namespace

// A nonzero id is not enough: the world is also asked whether it still has that mesh.
bool NavMeshInstance::IsValid() const { return _id != 0 && NavMeshWorld::Get().Has(_id); }
void NavMeshInstance::Remove() {
    // The id is zeroed before the world is called, so a second Remove, or the destructor after it,
    // does nothing.
    if (_id != 0) NavMeshWorld::Get().Remove(std::exchange(_id, 0));
    _data = nullptr;
}

void NavMesh::SetAgentTypes(std::vector<NavMeshBuildSettings> types) {
    NavMeshWorld::Get().agentTypes = std::move(types);
}
int NavMesh::AgentTypeCount() { return static_cast<int>(NavMeshWorld::Get().agentTypes.size()); }

// Returns a copy, which stays usable after SetAgentTypes has replaced the list.
NavMeshBuildSettings NavMesh::SettingsByIndex(int index) {
    const auto& types = NavMeshWorld::Get().agentTypes;
    if (index >= 0 && index < static_cast<int>(types.size())) return types[static_cast<size_t>(index)];
    return {.agentTypeId = -1};
}

NavMeshBuildSettings NavMesh::SettingsById(int agentTypeId) {
    for (const auto& type : NavMeshWorld::Get().agentTypes) {
        if (type.agentTypeId == agentTypeId) return type;
    }
    return {.agentTypeId = -1};
}

float NavMesh::AreaCost(int area) { return detail::DefaultAreaCosts().at(static_cast<size_t>(area)); }
void NavMesh::SetAreaCost(int area, float cost) {
    // Raises lower costs, so 0.2 is stored as 1. Detour estimates the remaining way by its
    // distance, and cheaper ground could make it miss the best path.
    detail::DefaultAreaCosts().at(static_cast<size_t>(area)) = std::max(cost, 1.0f);
}

NavMeshInstance NavMesh::Add(Ref<NavMeshData> data) {
    // The data goes to the world before the next line moves it into the handle. Null data gets id
    // 0, which IsValid reports as false.
    const int id = data ? NavMeshWorld::Get().Add(data) : 0;
    return {id, std::move(data)};
}
void NavMesh::RemoveAll() { NavMeshWorld::Get().RemoveAll(); }

std::optional<NavMeshHit> NavMesh::SamplePosition(const Vector3& position, float maxDistance,
                                                  const NavMeshFilter& filter) {
    std::optional<NavMeshHit> best;
    NavMeshWorld::Get().EachMesh(filter.agentTypeId, [&](NavMeshData& data) {
        auto& tiles = data.Tiles();
        const auto place = tiles.FindNearest(position, maxDistance, tiles.Filter(filter.areaMask));
        if (!place) return;
        const float distance = Vector3::Distance(place.point, position);
        // An equally near point on a later mesh doesn't replace the first.
        if (best && best->distance <= distance) return;
        best = {place.point, Vector3::Up, distance, MaskOf(tiles.AreaOf(place.polygon))};
    });
    return best;
}

NavMeshPath NavMesh::CalculatePath(const Vector3& source, const Vector3& target,
                                   const NavMeshFilter& filter) {
    // Starts out Invalid and without corners, which is what each early return hands back.
    NavMeshPath path;
    const auto [tiles, from, allowed] = FindStanding(source, filter);
    if (!tiles) return path;
    // Looked for on the start's mesh only: a path doesn't cross from one mesh to another.
    const auto to = tiles->FindGround(target, *allowed);
    if (!to) return path;
    // The ends were found by area mask alone; costs matter only for the search between them.
    const auto route = HasCosts(filter)
                           ? tiles->FindRoute(from, to, tiles->Filter(filter.areaMask, filter.areaCosts))
                           : tiles->FindRoute(from, to, *allowed);
    if (route.count == 0) return path;
    path.status = route.isComplete ? NavMeshPathStatus::Complete : NavMeshPathStatus::Partial;
    const auto corners = tiles->Straighten(from.point, to.point, route.polygons, route.count);
    path.corners.assign(corners.begin(), corners.end());
    return path;
}

bool NavMesh::Raycast(const Vector3& source, const Vector3& target, NavMeshHit& hit,
                      const NavMeshFilter& filter) {
    // Filled in before any return, so a ray that can't start reports the source, distance 0 and no
    // area.
    hit = {source, Vector3::Zero, 0, 0};
    const auto [tiles, from, allowed] = FindStanding(source, filter);
    // One test covers all three components: a NaN or an infinity in any of them makes the sum not
    // finite.
    if (!tiles || !std::isfinite(target.SqrMagnitude())) return true;

    const auto ray = tiles->CastRay(from, target, *allowed);
    if (ray.polygons.empty()) return true;
    const dtPolyRef last = ray.polygons.back();
    // share is the part of the way that was free: from x = 0 to x = 10, a share of 0.3 stops at x
    // = 3.
    hit.position = ray.isBlocked ? Vector3::LerpUnclamped(from.point, target, ray.share) : target;
    float height = 0;
    // Detour casts the ray in the ground plane, so the height is taken from the last polygon
    // reached. If that fails, the height from the line above stays.
    if (dtStatusSucceed(tiles->Query().getPolyHeight(last, &hit.position.x, &height)))
        hit.position.y = height;
    hit.distance = Vector3::Distance(source, hit.position);
    hit.normal = ray.normal;
    // When blocked, this is the area behind the edge, otherwise the one under the target.
    hit.areaMask = MaskOf(tiles->AreaOf(ray.isBlocked ? ray.beyond : last));
    return ray.isBlocked;
}

std::optional<NavMeshHit> NavMesh::FindClosestEdge(const Vector3& position, const NavMeshFilter& filter) {
    const auto [tiles, from, allowed] = FindStanding(position, filter);
    if (!tiles) {
        // From outside, the nearest point of the mesh lies on its edge.
        auto hit = SamplePosition(position, Maths::Infinity, filter);
        if (hit) hit->normal = (hit->position - position).Normalized();
        return hit;
    }
    NavMeshHit hit;
    // The search radius. Detour reports the radius itself when it meets no wall, hence a distance
    // that reaches it counts as no edge.
    constexpr float c_farthest = 1e5f;
    if (dtStatusFailed(tiles->Query().findDistanceToWall(from.polygon, &from.point.x, c_farthest, allowed,
                                                         &hit.distance, &hit.position.x, &hit.normal.x)) ||
        hit.distance >= c_farthest) {
        return {};
    }
    // The area stood on, unlike in a blocked Raycast, which names the one beyond the edge.
    hit.areaMask = MaskOf(tiles->AreaOf(from.polygon));
    return hit;
}

NavMeshTriangulation NavMesh::Triangulate(std::optional<int> agentTypeId) {
    NavMeshTriangulation result;
    NavMeshWorld::Get().EachMesh(agentTypeId, [&](NavMeshData& data) {
        data.Tiles().AppendTriangles(result.vertices, result.indices, result.areas);
    });
    return result;
}

void NavMesh::Update(float delta) { NavMeshWorld::Get().Update(delta); }

}  // namespace platform
