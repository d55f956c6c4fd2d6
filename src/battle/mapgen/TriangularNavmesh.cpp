/*
 * Turns the current navigation mesh into a collider mesh and answers ground queries with rays
 * against it. Until CreateMesh has succeeded, and again after a failed rebuild, queries find
 * nothing. UpdateMesh rebuilds when the version set from outside differs from the last one built.
 */
#include "battle/mapgen/TriangularNavmesh.h"

#include "platform/camera/Renderer.h"
#include "platform/physics/Collider.h"
#include "platform/physics/Physics.h"
#include "world/movement/NavMeshUtility.h"

namespace game::battle {

Task<> TriangularNavmesh::Initialize() { return CreateMesh(); }

Task<> TriangularNavmesh::UpdateMesh(bool force) {
    if (force || _navmeshVersion != _lastNavmeshVersion) co_await CreateMesh();
}

Task<> TriangularNavmesh::CreateMesh() {
    _isValid = false;
    const auto holder = GetComponent<MeshHolder>();
    const auto collider = GetComponent<MeshCollider>();
    if (!holder || !collider) co_return;
    const auto mesh = world::NavMeshUtility::ConvertToMesh();
    if (!mesh || mesh->Indices().empty()) co_return;
    // Noted only once there is a mesh, so a failed build for a new version is tried again by the
    // next UpdateMesh.
    _lastNavmeshVersion = _navmeshVersion;
    holder->SetMesh(mesh);
    collider->SetMesh(mesh);

    const auto& bounds = mesh->GetBounds();
    _maxY = bounds.Max().y + GetTransform()->Position().y;
    // Bounds 3 high give rays of 6, flat ones the minimum of 2: from 0.1 above the top, both pass
    // the lowest point.
    _defaultRayDistance = std::max(2 * bounds.Size().y, 2.0f);
    _isValid = true;
}

std::optional<Vector3> TriangularNavmesh::Raycast(const Ray& ray, float maxDistance) const {
    RaycastHit hit;
    if (!_isValid || !GetComponent<MeshCollider>()->Raycast(ray, maxDistance, hit)) return std::nullopt;
    return hit.point;
}

bool TriangularNavmesh::HitTest(const Vector3& position, bool useDefaultYpos) const {
    const float height = useDefaultYpos || position.y <= _maxY ? GetDefaultRayOriginY() : position.y;
    return Raycast({{position.x, height, position.z}, Vector3::Down}, _defaultRayDistance).has_value();
}

}  // namespace game::battle
