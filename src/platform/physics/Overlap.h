#pragma once

#include "platform/math/Quaternion.h"

class btConvexShape;

namespace platform {

inline constexpr float c_touching = 1e-3f;  // what overlaps by less only touches

struct PlacedBox {
    Vector3 center;
    Quaternion rotation;
    Vector3 halfSize;
};
// A little smaller, so that it does not overlap what it touches.
PlacedBox BoxAt(const Vector3& center, const Quaternion& rotation, const Vector3& halfSize);

// Of shapes in their own frame. The shapes have no margin beside their radius.
bool Overlap(const btConvexShape& shape, const PlacedBox& box);
Vector3 ClosestPointOf(const btConvexShape& shape, const Vector3& point);

}  // namespace platform
