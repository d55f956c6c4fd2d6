#pragma once

#include "platform/math/Quaternion.h"

namespace platform::detail {

// Something in the scene that says what changed, once a frame before the navigation goes on.
class NavMeshParticipant {
public:
    virtual void OnNavigating(float delta) = 0;

protected:
    ~NavMeshParticipant() = default;
};

// Something solid that is cut out of the finished meshes.
struct NavMeshCut {
    bool isCapsule = false;
    Vector3 center;
    Quaternion rotation;
    Vector3 extents;  // of a capsule: the radius, half of the height over all
};

// Somebody to walk around who is no agent.
struct NavMeshBystander {
    Vector3 position;
    Vector3 velocity;
    float radius = 0;
    float halfHeight = 0;  // above and below its position
};

}  // namespace platform::detail
