#pragma once

#include "platform/math/Ray.h"

namespace platform {

// The points p with Dot(normal, p) + distance = 0; the normal points to its positive side.
struct Plane {
    Vector3 normal = Vector3::Up;
    float distance = 0;

    static Plane Through(const Vector3& point, const Vector3& normal);
    // Clockwise as seen from the front.
    static Plane Through(const Vector3& a, const Vector3& b, const Vector3& c);

    float GetDistanceToPoint(const Vector3& point) const { return Vector3::Dot(normal, point) + distance; }
    bool GetSide(const Vector3& point) const { return GetDistanceToPoint(point) > 0; }

    // False when the ray runs along the plane (distance 0) or away from it (a negative distance).
    bool Raycast(const Ray& ray, float& distance) const;
};

}  // namespace platform
