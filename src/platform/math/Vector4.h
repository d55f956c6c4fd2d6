/*
 * Four floats with component-wise arithmetic, in which w counts like the other three. SqrMagnitude
 * is the Dot of a vector with itself, and Magnitude and the tolerant == build on it.
 */
#pragma once

#include "platform/math/Vector3.h"

namespace platform {

struct Vector4 {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;

    static const Vector4 Zero, One;

    // With the usual 4x4 matrices, w = 0 makes a direction, which translation leaves alone; a
    // point needs w = 1 from the caller.
    static constexpr Vector4 From(const Vector3& v, float w = 0) { return {v.x, v.y, v.z, w}; }
    // Drops w without dividing by it: (2, 4, 6, 2) gives (2, 4, 6), not (1, 2, 3).
    constexpr Vector3 XYZ() const { return {x, y, z}; }

    constexpr Vector4 operator+(const Vector4& o) const { return {x + o.x, y + o.y, z + o.z, w + o.w}; }
    constexpr Vector4 operator-(const Vector4& o) const { return {x - o.x, y - o.y, z - o.z, w - o.w}; }
    constexpr Vector4 operator-() const { return {-x, -y, -z, -w}; }
    constexpr Vector4 operator*(float f) const { return {x * f, y * f, z * f, w * f}; }
    constexpr Vector4 operator/(float f) const { return {x / f, y / f, z / f, w / f}; }
    friend constexpr Vector4 operator*(float f, const Vector4& v) { return v * f; }

    // Equal but for rounding: the squared distance is below 1e-10. Equals compares exactly.
    constexpr bool operator==(const Vector4& o) const { return (*this - o).SqrMagnitude() < 1e-10f; }
    // Two vectors that differ only in w are different, here and for ==.
    constexpr bool Equals(const Vector4& o) const { return x == o.x && y == o.y && z == o.z && w == o.w; }

    constexpr float SqrMagnitude() const { return Dot(*this, *this); }
    float Magnitude() const { return std::sqrt(SqrMagnitude()); }

    static constexpr float Dot(const Vector4& a, const Vector4& b) {
        return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    }
    static constexpr Vector4 Scale(const Vector4& a, const Vector4& b) {
        return {a.x * b.x, a.y * b.y, a.z * b.z, a.w * b.w};
    }
    // t is held between 0 and 1, so 1.5 gives the same as 1.
    static constexpr Vector4 Lerp(const Vector4& a, const Vector4& b, float t) {
        return a + (b - a) * Maths::Clamp01(t);
    }
};

inline constexpr Vector4 Vector4::Zero{0, 0, 0, 0}, Vector4::One{1, 1, 1, 1};

}  // namespace platform
