#include "platform/navigation/NavMesh.h"

#include <DetourCommon.h>

#include "platform/navigation/NavMeshWorld.h"

namespace platform {
namespace {

using detail::NavMeshTiles;
using detail::NavMeshWorld;

bool HasCosts(const NavMeshFilter& filter) {
    for (const float cost : filter.areaCosts) {
        if (cost > 0) return true;
    }
    return false;
}

int MaskOf(int area) { return area < 0 ? 0 : static_cast<int>(1u << area); }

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
        const float distance = (place.point - position).SqrMagnitude();
        if (distance >= nearest) return;
        nearest = distance;
        best = {&tiles, place, &allowed};
    });
    return best;
}

// What a ray ran into: the ground beyond the edge, if there is any.
int AreaBeyond(NavMeshTiles& tiles, dtPolyRef polygon, int edge, const Vector3& point) {
    const dtMeshTile* tile = nullptr;
    const dtPoly* ground = nullptr;
    if (edge < 0 || dtStatusFailed(tiles.Mesh().getTileAndPolyByRef(polygon, &tile, &ground))) return 0;
    for (unsigned i = ground->firstLink; i != DT_NULL_LINK; i = tile->links[i].next) {
        const dtLink& link = tile->links[i];
        if (link.edge != edge) continue;
        if (link.side != 0xff && (link.bmin > 0 || link.bmax < 255)) {
            // Another tile may meet a part of the edge only.
            const float* a = &tile->verts[ground->verts[edge] * 3];
            const float* b = &tile->verts[ground->verts[(edge + 1) % ground->vertCount] * 3];
            const int axis = std::abs(b[0] - a[0]) > std::abs(b[2] - a[2]) ? 0 : 2;
            const float share = (point[axis] - a[axis]) / (b[axis] - a[axis]) * 255;
            if (share < static_cast<float>(link.bmin) - 0.5f || share > static_cast<float>(link.bmax) + 0.5f)
                continue;
        }
        return MaskOf(tiles.AreaOf(link.ref));
    }
    return 0;
}

}  // namespace

bool NavMeshInstance::IsValid() const { return _id != 0 && NavMeshWorld::Get().Has(_id); }
void NavMeshInstance::Remove() {
    if (_id != 0) NavMeshWorld::Get().Remove(std::exchange(_id, 0));
    _data = nullptr;
}

void NavMesh::SetAgentTypes(std::vector<NavMeshBuildSettings> types) {
    NavMeshWorld::Get().agentTypes = std::move(types);
}
int NavMesh::AgentTypeCount() { return static_cast<int>(NavMeshWorld::Get().agentTypes.size()); }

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
    detail::DefaultAreaCosts().at(static_cast<size_t>(area)) = std::max(cost, 1.0f);
}

NavMeshInstance NavMesh::Add(Ref<NavMeshData> data) {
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
        if (best && best->distance <= distance) return;
        best = {place.point, Vector3::Up, distance, MaskOf(tiles.AreaOf(place.polygon))};
    });
    return best;
}

NavMeshPath NavMesh::CalculatePath(const Vector3& source, const Vector3& target,
                                   const NavMeshFilter& filter) {
    NavMeshPath path;
    const auto [tiles, from, allowed] = FindStanding(source, filter);
    if (!tiles) return path;
    const auto to = tiles->FindGround(target, *allowed);
    if (!to) return path;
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
    hit = {source, Vector3::Zero, 0, 0};
    const auto [tiles, from, allowed] = FindStanding(source, filter);
    if (!tiles || !std::isfinite(target.SqrMagnitude())) return true;

    auto& polygons = tiles->Scratch();
    dtRaycastHit ray = {};
    ray.path = polygons.data();
    ray.maxPath = static_cast<int>(polygons.size());
    auto& query = tiles->Query();
    if (dtStatusFailed(query.raycast(from.polygon, &from.point.x, &target.x, allowed, 0, &ray))) return true;

    const bool isBlocked = ray.t <= 1;
    const dtPolyRef last =
        ray.pathCount > 0 ? polygons[static_cast<size_t>(ray.pathCount - 1)] : from.polygon;
    hit.position = isBlocked ? Vector3::LerpUnclamped(from.point, target, ray.t) : target;
    float height = 0;
    if (dtStatusSucceed(query.getPolyHeight(last, &hit.position.x, &height))) hit.position.y = height;
    hit.distance = Vector3::Distance(source, hit.position);
    if (isBlocked) {
        hit.normal = {ray.hitNormal[0], ray.hitNormal[1], ray.hitNormal[2]};
        hit.areaMask = AreaBeyond(*tiles, last, ray.hitEdgeIndex, hit.position);
    } else {
        hit.areaMask = MaskOf(tiles->AreaOf(last));
    }
    return isBlocked;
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
    constexpr float c_farthest = 1e5f;
    if (dtStatusFailed(tiles->Query().findDistanceToWall(from.polygon, &from.point.x, c_farthest, allowed,
                                                         &hit.distance, &hit.position.x, &hit.normal.x)) ||
        hit.distance >= c_farthest) {
        return {};
    }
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
