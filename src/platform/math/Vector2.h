/*
 * Plain value type whose arithmetic is inline and constexpr. Compound assignments go through the
 * binary operators, and Magnitude, Distance and the tolerant == all come down to SqrMagnitude, so
 * a change there reaches all of them. Between two vectors, * and / work component by component;
 * the scalar product is Dot.
 */
#pragma once

#include "platform/math/Maths.h"

namespace platform {

// Two floats: a point or direction on a plane or on the screen.
struct Vector2 {
    float x = 0;
    float y = 0;

    static const Vector2 Zero, One, Up, Down, Left, Right;

    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    // A zero in the divisor isn't caught: with IEEE floats, 1 / 0 gives infinity and 0 / 0 gives
    // NaN.
    constexpr Vector2 operator/(Vector2 o) const { return {x / o.x, y / o.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    friend constexpr Vector2 operator*(float f, Vector2 v) { return v * f; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float f) { return *this = *this * f; }
    constexpr Vector2& operator/=(float f) { return *this = *this / f; }

    // Equal but for rounding: the squared distance is below 1e-10. Equals compares exactly.
    constexpr bool operator==(Vector2 o) const { return (*this - o).SqrMagnitude() < 1e-10f; }
    // (0, 0) and (0.000001, 0) are == because 1e-12 is below 1e-10, but they are not Equals. Two
    // equal infinities are the other way round, as their difference is NaN. Since == has a
    // tolerance, it is not transitive.
    constexpr bool Equals(Vector2 o) const { return x == o.x && y == o.y; }

    // Spares the root, which is enough for comparing lengths: (3, 4) gives 25 here and 5 from
    // Magnitude.
    constexpr float SqrMagnitude() const { return x * x + y * y; }
    float Magnitude() const { return std::sqrt(SqrMagnitude()); }
    Vector2 Normalized() const;  // zero when it is too short to have a direction

    static constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
    static float Distance(Vector2 a, Vector2 b) { return (a - b).Magnitude(); }
    static float Angle(Vector2 from, Vector2 to);        // in degrees, 0 to 180
    static float SignedAngle(Vector2 from, Vector2 to);  // positive against the clock
    static constexpr Vector2 Min(Vector2 a, Vector2 b) {
        return {Maths::Min(a.x, b.x), Maths::Min(a.y, b.y)};
    }
    static constexpr Vector2 Max(Vector2 a, Vector2 b) {
        return {Maths::Max(a.x, b.x), Maths::Max(a.y, b.y)};
    }
    // A t outside 0 to 1 runs past the ends: from (0, 0) to (10, 0), 1.5 gives (15, 0). At t = 1
    // rounding can miss b by a little.
    static constexpr Vector2 LerpUnclamped(Vector2 a, Vector2 b, float t) { return a + (b - a) * t; }
    static constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t) {
        return LerpUnclamped(a, b, Maths::Clamp01(t));
    }
    static Vector2 ClampMagnitude(Vector2 v, float maxLength);
    static Vector2 MoveTowards(Vector2 current, Vector2 target, float maxDelta);
    static Vector2 SmoothDamp(Vector2 current, Vector2 target, Vector2& velocity, float smoothTime,
                              float deltaTime, float maxSpeed = Maths::Infinity);
};

// Defined after the struct because its type is still incomplete inside it; inline lets each source
// that includes this header share one object.
inline constexpr Vector2 Vector2::Zero{0, 0}, Vector2::One{1, 1};
inline constexpr Vector2 Vector2::Up{0, 1}, Vector2::Down{0, -1}, Vector2::Left{-1, 0}, Vector2::Right{1, 0};

}  // namespace platform
