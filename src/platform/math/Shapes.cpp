/*
 * Builds planes, grows and queries boxes, and finds where a ray meets either. Planes keep a unit
 * normal, so that their distances count in units. Boxes work from their lowest and highest
 * corners, and their faces belong to them, so boxes that merely touch do intersect.
 */
#include <utility>

#include "platform/math/Bounds.h"
#include "platform/math/Plane.h"

namespace platform {

Plane Plane::Through(const Vector3& point, const Vector3& normal) {
    const Vector3 unit = normal.Normalized();
    // For the point (0, 5, 0) and the normal (0, 2, 0) the distance is -5, so (0, 7, 0) measures
    // 2.
    return {unit, -Vector3::Dot(unit, point)};
}

Plane Plane::Through(const Vector3& a, const Vector3& b, const Vector3& c) {
    // Corners in one line have no cross product, which leaves a zero normal.
    return Through(a, Vector3::Cross(b - a, c - a));
}

bool Plane::Raycast(const Ray& ray, float& distance) const {
    const float approach = Vector3::Dot(ray.direction, normal);
    distance = 0;
    if (Maths::Approximately(approach, 0)) return false;
    // From a height of 2 straight down onto the plane, approach is -1 and the distance 2. An
    // origin on the plane gives 0 and so returns false.
    distance = -GetDistanceToPoint(ray.origin) / approach;
    return distance > 0;
}

bool Bounds::Contains(const Vector3& p) const {
    const Vector3 min = Min(), max = Max();
    return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y && p.z >= min.z && p.z <= max.z;
}

bool Bounds::Intersects(const Bounds& other) const {
    const Vector3 min = Min(), max = Max(), low = other.Min(), high = other.Max();
    return min.x <= high.x && max.x >= low.x && min.y <= high.y && max.y >= low.y && min.z <= high.z &&
           max.z >= low.z;
}

void Bounds::Encapsulate(const Vector3& point) {
    *this = FromMinMax(Vector3::Min(Min(), point), Vector3::Max(Max(), point));
}

void Bounds::Encapsulate(const Bounds& other) {
    *this = FromMinMax(Vector3::Min(Min(), other.Min()), Vector3::Max(Max(), other.Max()));
}

Vector3 Bounds::ClosestPoint(const Vector3& point) const {
    // A point inside comes back as it is.
    return Vector3::Min(Vector3::Max(point, Min()), Max());
}

bool Bounds::IntersectRay(const Ray& ray, float& distance) const {
    // Cuts the ray with the pair of faces on each axis and keeps the stretch common to all three.
    // A box from z 4 to 6, met along +z from the origin, gives enter 4 and leave 6.
    float enter = -Maths::Infinity, leave = Maths::Infinity;
    for (int axis = 0; axis < 3; ++axis) {
        const float low = center[axis] - extents[axis] - ray.origin[axis];
        const float high = center[axis] + extents[axis] - ray.origin[axis];
        // A ray along the faces can't be divided by its direction; it misses unless it starts
        // between them.
        if (ray.direction[axis] == 0) {
            if (low > 0 || high < 0) return false;
            continue;
        }
        float near = low / ray.direction[axis], far = high / ray.direction[axis];
        // Against the axis, the ray meets the high face first.
        if (near > far) std::swap(near, far);
        enter = Maths::Max(enter, near);
        leave = Maths::Min(leave, far);
    }
    if (enter > leave || leave < 0) return false;
    // This is negative when the ray starts inside the box. On a miss the caller's value is left
    // untouched.
    distance = enter;
    return true;
}

}  // namespace platform
