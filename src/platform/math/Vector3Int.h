/*
 * Whole-number triple for positions in a grid, made from a Vector3 by Floor or Round and turned
 * back into one implicitly. Equality compares the components exactly and the hash agrees with it,
 * so it can be a key in unordered containers.
 */
#pragma once

#include "platform/math/Vector2Int.h"
#include "platform/math/Vector3.h"

namespace platform {

struct Vector3Int {
    int32_t x = 0;
    int32_t y = 0;
    int32_t z = 0;

    static const Vector3Int Zero, One;

    static Vector3Int Floor(const Vector3& v) {
        return {Maths::FloorToInt(v.x), Maths::FloorToInt(v.y), Maths::FloorToInt(v.z)};
    }
    static Vector3Int Round(const Vector3& v) {
        return {Maths::RoundToInt(v.x), Maths::RoundToInt(v.y), Maths::RoundToInt(v.z)};
    }
    constexpr operator Vector3() const {
        return {static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)};
    }

    constexpr Vector3Int operator+(const Vector3Int& o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3Int operator-(const Vector3Int& o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3Int operator-() const { return {-x, -y, -z}; }
    constexpr Vector3Int operator*(int32_t f) const { return {x * f, y * f, z * f}; }
    // Truncates toward zero: (7, -7, 0) / 2 is (3, -3, 0). The divisor must not be 0.
    constexpr Vector3Int operator/(int32_t f) const { return {x / f, y / f, z / f}; }
    constexpr bool operator==(const Vector3Int&) const = default;

    // The sum has to fit 32 bits: three components of 26754 still do, three of 26755 don't.
    constexpr int32_t SqrMagnitude() const { return x * x + y * y + z * z; }
    float Magnitude() const { return std::sqrt(static_cast<float>(SqrMagnitude())); }
};

inline constexpr Vector3Int Vector3Int::Zero{0, 0, 0}, Vector3Int::One{1, 1, 1};

}  // namespace platform

template <>
struct std::hash<platform::Vector3Int> {
    size_t operator()(const platform::Vector3Int& v) const {
        // Unsigned, because a right shift of a negative int would fill up with ones.
        const auto y = static_cast<uint32_t>(v.y);
        const auto z = static_cast<uint32_t>(v.z);
        // Each pair of shifts is a rotation, y by 4 bits to the left and z by 4 to the right, so
        // no bits are lost and equal small coordinates don't cancel out. (1, 1, 1) gives 1 ^ 16 ^
        // 268435456 = 268435473.
        return static_cast<uint32_t>(v.x) ^ (y << 4) ^ (y >> 28) ^ (z >> 4) ^ (z << 28);
    }
};
