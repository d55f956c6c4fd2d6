/*
 * Whole-number counterpart of Vector2 that can also be a key in unordered containers. Coming from
 * floats takes a named choice, Floor or Round, while the way back to Vector2 is implicit. Equality
 * is exact, as the hash needs: equal keys must hash alike.
 */
#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>

#include "platform/math/Vector2.h"

namespace platform {

// A cell or a pixel.
struct Vector2Int {
    int32_t x = 0;
    int32_t y = 0;

    static const Vector2Int Zero, One, Up, Down, Left, Right;

    static Vector2Int Floor(Vector2 v) { return {Maths::FloorToInt(v.x), Maths::FloorToInt(v.y)}; }
    static Vector2Int Round(Vector2 v) { return {Maths::RoundToInt(v.x), Maths::RoundToInt(v.y)}; }
    // A float holds whole numbers exactly up to 16777216; beyond that the result may be rounded.
    constexpr operator Vector2() const { return {static_cast<float>(x), static_cast<float>(y)}; }

    constexpr Vector2Int operator+(Vector2Int o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2Int operator-(Vector2Int o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2Int operator*(Vector2Int o) const { return {x * o.x, y * o.y}; }
    constexpr Vector2Int operator-() const { return {-x, -y}; }
    constexpr Vector2Int operator*(int32_t f) const { return {x * f, y * f}; }
    // Truncates toward zero, so (-3, 3) / 2 is (-1, 1), where Floor of the float quotient would
    // give (-2, 1). The divisor must not be 0.
    constexpr Vector2Int operator/(int32_t f) const { return {x / f, y / f}; }
    constexpr Vector2Int& operator+=(Vector2Int o) { return *this = *this + o; }
    constexpr Vector2Int& operator-=(Vector2Int o) { return *this = *this - o; }
    constexpr bool operator==(const Vector2Int&) const = default;

    // Summed in 32 bits: with both components at 32767 it still fits, at 32768 it would overflow.
    // Magnitude and Distance share this limit.
    constexpr int32_t SqrMagnitude() const { return x * x + y * y; }
    float Magnitude() const { return std::sqrt(static_cast<float>(SqrMagnitude())); }
    static float Distance(Vector2Int a, Vector2Int b) { return (a - b).Magnitude(); }
};

inline constexpr Vector2Int Vector2Int::Zero{0, 0}, Vector2Int::One{1, 1};
inline constexpr Vector2Int Vector2Int::Up{0, 1}, Vector2Int::Down{0, -1};
inline constexpr Vector2Int Vector2Int::Left{-1, 0}, Vector2Int::Right{1, 0};

}  // namespace platform

template <>
struct std::hash<platform::Vector2Int> {
    // Unsigned, so that negative coordinates shift by plain bits. (1, 2) gives 1 ^ 8 = 9;
    // different cells may share a value, as (4, 0) and (0, 1) both give 4.
    size_t operator()(platform::Vector2Int v) const {
        return static_cast<uint32_t>(v.x) ^ (static_cast<uint32_t>(v.y) << 2);
    }
};
