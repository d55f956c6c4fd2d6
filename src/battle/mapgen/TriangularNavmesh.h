#pragma once

#include <optional>

#include "framework/async/Cancellation.h"
#include "platform/math/Ray.h"

namespace game::battle {

// The navigation meshes of the moment as a collider: whether there is ground under a point is a ray down. Its
// object has a MeshHolder and a MeshCollider.
class TriangularNavmesh final : public CancellationComponent {
public:
    Task<> Initialize();
    Task<> CreateMesh();
    Task<> UpdateMesh(bool force = false);  // nothing while the navigation mesh is the same

    bool IsValid() const { return _isValid; }
    bool IsUpdated() const { return _isValid && _navmeshVersion == _lastNavmeshVersion; }
    int NavmeshVersion() const { return _navmeshVersion; }
    void SetNavmeshVersion(int version) { _navmeshVersion = version; }  // by whoever changes it

    float GetDefaultRayOriginY() const { return _maxY + 0.1f; }
    std::optional<Vector3> Raycast(const Ray& ray, float maxDistance) const;
    // From the position's own height, if that lies above the mesh.
    bool HitTest(const Vector3& position, bool useDefaultYpos = false) const;

private:
    float _maxY = 0;
    float _defaultRayDistance = 0;
    int _navmeshVersion = 0;
    int _lastNavmeshVersion = 0;
    bool _isValid = false;
};

}  // namespace game::battle
