/*
 * Sets up a navigation mesh with its agent type and placement but empty tiles, which answer for
 * its emptiness and version.
 */
#include "platform/navigation/NavMeshData.h"

#include "platform/navigation/NavMeshTiles.h"

namespace platform {

NavMeshData::NavMeshData(int agentTypeId, const Vector3& position, const Quaternion& rotation)
    : _agentTypeId(agentTypeId),
      _position(position),
      _rotation(rotation),
      _tiles(std::make_unique<detail::NavMeshTiles>()) {}
// Defined here because the header only declares the tiles, and deleting them needs the whole type.
NavMeshData::~NavMeshData() = default;

bool NavMeshData::IsEmpty() const { return _tiles->IsEmpty(); }
uint32_t NavMeshData::Version() const { return _tiles->Version(); }

}  // namespace platform
