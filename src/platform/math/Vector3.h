/*
 * Carries positions, directions and velocities in the world. From lifts a plane vector into space,
 * and XY and XZ drop an axis again. Magnitude, Distance and the tolerant == all rest on
 * SqrMagnitude, and compound assignments on the binary operators. Multiplying component by
 * component is called Scale here, whereas Vector2 has an operator for it.
 */
#pragma once

#include "platform/math/Vector2.h"

namespace platform {

// Three floats: a point or direction in the world. Left-handed: x right, y up, z forward.
struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    static const Vector3 Zero, One, Up, Down, Left, Right, Forward, Back;

    // A named function instead of a constructor keeps the struct an aggregate, so {x, y, z} works,
    // and a Vector2 does not turn into a Vector3 unasked.
    static constexpr Vector3 From(Vector2 v, float z = 0) { return {v.x, v.y, z}; }
    constexpr Vector2 XY() const { return {x, y}; }
    // The ground plane, since y is up. The world's z ends up in the result's y: (1, 2, 3) gives
    // (1, 3).
    constexpr Vector2 XZ() const { return {x, z}; }

    constexpr Vector3 operator+(const Vector3& o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(const Vector3& o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    friend constexpr Vector3 operator*(float f, const Vector3& v) { return v * f; }
    constexpr Vector3& operator+=(const Vector3& o) { return *this = *this + o; }
    constexpr Vector3& operator-=(const Vector3& o) { return *this = *this - o; }
    constexpr Vector3& operator*=(float f) { return *this = *this * f; }
    constexpr Vector3& operator/=(float f) { return *this = *this / f; }
    // Returns a reference, so a component can be written through its index. There is no range
    // check: 0 is x, 1 is y, and any other number, also a negative one, is z.
    float& operator[](int axis) { return axis == 0 ? x : axis == 1 ? y : z; }
    float operator[](int axis) const { return axis == 0 ? x : axis == 1 ? y : z; }

    // Equal but for rounding: the squared distance is below 1e-10. Equals compares exactly.
    constexpr bool operator==(const Vector3& o) const { return (*this - o).SqrMagnitude() < 1e-10f; }
    // Tells apart what == takes as the same: a gap of 0.000001 on one axis passes there and fails
    // here. A NaN in either vector makes both comparisons false.
    constexpr bool Equals(const Vector3& o) const { return x == o.x && y == o.y && z == o.z; }

    constexpr float SqrMagnitude() const { return x * x + y * y + z * z; }
    float Magnitude() const { return std::sqrt(SqrMagnitude()); }
    Vector3 Normalized() const;  // zero when it is too short to have a direction

    // For unit vectors this is the cosine of the angle between them: 1 for the same direction, 0
    // for a right angle, -1 for opposite ones.
    static constexpr float Dot(const Vector3& a, const Vector3& b) {
        return a.x * b.x + a.y * b.y + a.z * b.z;
    }
    // Perpendicular to both inputs, and zero when they are parallel. The order decides the sign:
    // Right with Up gives Forward, Up with Right gives Back.
    static constexpr Vector3 Cross(const Vector3& a, const Vector3& b) {
        return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
    }
    static constexpr Vector3 Scale(const Vector3& a, const Vector3& b) {
        return {a.x * b.x, a.y * b.y, a.z * b.z};
    }
    static float Distance(const Vector3& a, const Vector3& b) { return (a - b).Magnitude(); }
    static float Angle(const Vector3& from, const Vector3& to);  // in degrees, 0 to 180
    static float SignedAngle(const Vector3& from, const Vector3& to, const Vector3& axis);
    static Vector3 Project(const Vector3& v, const Vector3& onto);
    static Vector3 ProjectOnPlane(const Vector3& v, const Vector3& normal);
    static Vector3 Reflect(const Vector3& v, const Vector3& normal);
    static constexpr Vector3 Min(const Vector3& a, const Vector3& b) {
        return {Maths::Min(a.x, b.x), Maths::Min(a.y, b.y), Maths::Min(a.z, b.z)};
    }
    static constexpr Vector3 Max(const Vector3& a, const Vector3& b) {
        return {Maths::Max(a.x, b.x), Maths::Max(a.y, b.y), Maths::Max(a.z, b.z)};
    }
    // From (0, 0, 0) to (8, 0, 4), a t of 0.25 gives (2, 0, 1). Nothing keeps t between 0 and 1,
    // so 2 gives (16, 0, 8); Lerp would stop at b.
    static constexpr Vector3 LerpUnclamped(const Vector3& a, const Vector3& b, float t) {
        return a + (b - a) * t;
    }
    static constexpr Vector3 Lerp(const Vector3& a, const Vector3& b, float t) {
        return LerpUnclamped(a, b, Maths::Clamp01(t));
    }
    // The direction turns along the arc, the length goes evenly from one to the other.
    static Vector3 Slerp(const Vector3& a, const Vector3& b, float t);
    static Vector3 SlerpUnclamped(const Vector3& a, const Vector3& b, float t);
    static Vector3 ClampMagnitude(const Vector3& v, float maxLength);
    static Vector3 MoveTowards(const Vector3& current, const Vector3& target, float maxDelta);
    // velocity is both read from and written to by reference, so the caller keeps one for each
    // value it smooths and hands it in again at the next step.
    static Vector3 SmoothDamp(const Vector3& current, const Vector3& target, Vector3& velocity,
                              float smoothTime, float deltaTime, float maxSpeed = Maths::Infinity);
};

inline constexpr Vector3 Vector3::Zero{0, 0, 0}, Vector3::One{1, 1, 1};
inline constexpr Vector3 Vector3::Up{0, 1, 0}, Vector3::Down{0, -1, 0};
inline constexpr Vector3 Vector3::Left{-1, 0, 0}, Vector3::Right{1, 0, 0};
inline constexpr Vector3 Vector3::Forward{0, 0, 1}, Vector3::Back{0, 0, -1};

}  // namespace platform
