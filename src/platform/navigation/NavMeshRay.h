#pragma once

#include <DetourNavMeshQuery.h>

#include <span>

#include "platform/math/Vector3.h"

namespace platform::detail {

// How far one can go straight on over a mesh.
struct NavMeshRay {
    bool isBlocked = false;
    float share = 1;                        // of the way to the target
    Vector3 normal{};                       // of the edge that blocks
    dtPolyRef beyond = 0;                   // the ground behind that edge, if there is any
    std::span<const dtPolyRef> polygons{};  // that were crossed, the first one included
    float cost = 0;
};

// Detour's own ray may be handed to and fro between two polygons forever when it leads through a corner, so
// nobody calls `raycast`, nor what calls it (`optimizePathVisibility`). This one ends when `room` is full.
NavMeshRay CastRay(const dtNavMesh& mesh, dtPolyRef first, const Vector3& start, const Vector3& target,
                   const dtQueryFilter& filter, std::span<dtPolyRef> room);

}  // namespace platform::detail
