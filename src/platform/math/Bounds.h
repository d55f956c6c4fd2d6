#pragma once

#include "platform/math/Ray.h"

namespace platform {

// A box along the axes.
struct Bounds {
    Vector3 center;
    Vector3 extents;  // half of the size

    static constexpr Bounds FromSize(const Vector3& center, const Vector3& size) {
        return {center, size * 0.5f};
    }
    static constexpr Bounds FromMinMax(const Vector3& min, const Vector3& max) {
        const Vector3 extents = (max - min) * 0.5f;
        return {min + extents, extents};
    }

    constexpr Vector3 Min() const { return center - extents; }
    constexpr Vector3 Max() const { return center + extents; }
    constexpr Vector3 Size() const { return extents * 2; }
    constexpr bool operator==(const Bounds&) const = default;

    bool Contains(const Vector3& point) const;  // its faces belong to it
    bool Intersects(const Bounds& other) const;
    void Encapsulate(const Vector3& point);
    void Encapsulate(const Bounds& other);
    void Expand(float size) {
        extents += Vector3::One * (size * 0.5f);
    }  // over all, so half of it on each side
    Vector3 ClosestPoint(const Vector3& point) const;

    // Gives the distance to where the ray enters, negative when it starts inside.
    bool IntersectRay(const Ray& ray, float& distance) const;
};

}  // namespace platform
