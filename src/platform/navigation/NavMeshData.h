#pragma once

#include <memory>

#include "platform/math/Quaternion.h"
#include "platform/object/Object.h"

namespace platform {

namespace detail {
class NavMeshTiles;
}

// The mesh of one agent type, empty until it's built. It answers questions while it is registered with
// NavMesh.
class NavMeshData final : public Object {
public:
    // The bounds of its builds count from this placement.
    explicit NavMeshData(int agentTypeId, const Vector3& position = {}, const Quaternion& rotation = {});
    ~NavMeshData() override;

    int AgentTypeId() const { return _agentTypeId; }
    const Vector3& Position() const { return _position; }
    const Quaternion& Rotation() const { return _rotation; }
    bool IsEmpty() const;
    uint32_t Version() const;  // grows whenever the mesh changed

    detail::NavMeshTiles& Tiles() { return *_tiles; }

private:
    friend class NavMeshBuilder;

    int _agentTypeId;
    Vector3 _position;
    Quaternion _rotation;
    std::unique_ptr<detail::NavMeshTiles> _tiles;
    std::vector<int> _updates;  // those that run or wait for their turn
    int _lastUpdate = 0;
};

}  // namespace platform
