#pragma once

#include "platform/physics/ColliderShape.h"

namespace platform {

// A sphere is cast a little smaller than it is, so that it slides along a floor made of many pieces; the
// travelled distance makes up for it.
inline constexpr float c_sphereSkin = 0.001f;

// Moves a sphere along the ray until it touches a convex thing, which is given by its closest point to any
// point. Each step goes as far as the plane through that closest point allows, so it never passes the thing.
template <class ClosestPoint>
bool Sweep(const Ray& ray, float radius, float skin, float maxDistance, const ClosestPoint& closestPoint,
           ShapeHit& hit) {
    constexpr float close = 1e-4f;
    const float castRadius = radius - skin;
    float travelled = 0;
    for (int step = 0; step < 64; ++step) {
        const Vector3 center = ray.GetPoint(travelled);
        const Vector3 surface = closestPoint(center);
        const Vector3 away = center - surface;
        const float distance = away.Magnitude();
        const float gap = distance - castRadius;
        if (step == 0 && gap <= 0) {
            hit = {0, surface, -ray.direction};
            return true;
        }
        const float approach = distance > 0 ? -Vector3::Dot(away, ray.direction) / distance : 1;
        if (approach < 1e-5f) return false;
        travelled += gap / approach;
        if (travelled - skin / approach > maxDistance) return false;
        if (gap > close) continue;
        hit = {Maths::Max(0.0f, travelled - skin / approach), surface,
               distance > 0 ? away / distance : -ray.direction};
        return true;
    }
    return false;
}

}  // namespace platform
