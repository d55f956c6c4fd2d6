/*
 * Defines float and int vectors of two and three parts for data, each tied to a platform vector
 * through its Plain alias. Implicit constructors and conversion operators carry values between the
 * two forms. The operators at the end compute in Plain and return it, so a result becomes
 * serializable again only when it is assigned to one of these structs.
 */
#pragma once

#include "framework/Platform.h"
#include "platform/math/Quaternion.h"
#include "platform/math/Vector3Int.h"
#include "platform/record/Fields.h"

// Vectors as they stand in stored and transmitted data: by the names of their parts. They turn into the usual
// ones and back by themselves, and are equal only without any difference.
namespace game {

struct SerializableVector2 {
    using Plain = platform::Vector2;
    float x = 0;
    float y = 0;

    constexpr SerializableVector2() = default;
    constexpr SerializableVector2(float x, float y) : x(x), y(y) {}
    constexpr SerializableVector2(const Plain& v) : x(v.x), y(v.y) {}
    // Drops z, so a trip through this type and GetVector3 sets z to 0.
    constexpr SerializableVector2(const Vector3& v) : x(v.x), y(v.y) {}
    constexpr operator Plain() const { return {x, y}; }
    constexpr Vector3 GetVector3() const { return {x, y, 0}; }
    // An exact test without tolerance: 0.0000001 is not zero, but -0.0 is.
    constexpr bool IsZero() const { return x == 0 && y == 0; }
    // The data goes by these names, so renaming a part changes the format.
    FIELDS(SerializableVector2, x, y)
};

struct SerializableVector2Int {
    using Plain = platform::Vector2Int;
    int x = 0;
    int y = 0;

    constexpr SerializableVector2Int() = default;
    constexpr SerializableVector2Int(int x, int y) : x(x), y(y) {}
    constexpr SerializableVector2Int(const Plain& v) : x(v.x), y(v.y) {}
    constexpr SerializableVector2Int(const Vector3Int& v) : x(v.x), y(v.y) {}
    constexpr operator Plain() const { return {x, y}; }
    // Whole numbers up to 2^24 convert exactly; larger ones may be rounded.
    constexpr Vector2 GetVector2() const { return {float(x), float(y)}; }
    constexpr Vector3 GetVector3() const { return {float(x), float(y), 0}; }
    constexpr bool IsZero() const { return x == 0 && y == 0; }
    // Unsigned arithmetic lets the product wrap around, where a signed overflow would be
    // undefined, and admits negative parts. The parts (1, 2) give 1610612741 ^ 2 = 1610612743.
    constexpr size_t GetHashCode() const { return (uint32_t(x) * 1610612741u) ^ uint32_t(y); }
    FIELDS(SerializableVector2Int, x, y)
};

struct SerializableVector3 {
    using Plain = platform::Vector3;
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr SerializableVector3() = default;
    constexpr SerializableVector3(float x, float y, float z) : x(x), y(y), z(z) {}
    constexpr SerializableVector3(const Plain& v) : x(v.x), y(v.y), z(v.z) {}
    // z is not named here and keeps its initial 0.
    constexpr SerializableVector3(const Vector2& v) : x(v.x), y(v.y) {}
    constexpr operator Plain() const { return {x, y, z}; }
    constexpr Vector2 GetVector2() const { return {x, y}; }
    Quaternion Euler() const { return Quaternion::Euler(x, y, z); }  // the parts as angles in degrees
    constexpr bool IsZero() const { return x == 0 && y == 0 && z == 0; }
    FIELDS(SerializableVector3, x, y, z)
};

struct SerializableVector3Int {
    using Plain = platform::Vector3Int;
    int x = 0;
    int y = 0;
    int z = 0;

    constexpr SerializableVector3Int() = default;
    constexpr SerializableVector3Int(int x, int y, int z) : x(x), y(y), z(z) {}
    constexpr SerializableVector3Int(const Plain& v) : x(v.x), y(v.y), z(v.z) {}
    constexpr SerializableVector3Int(const Vector2Int& v) : x(v.x), y(v.y) {}
    constexpr operator Plain() const { return {x, y, z}; }
    // Stays in whole numbers, unlike GetVector2 of SerializableVector2Int, which returns floats.
    constexpr Vector2Int GetVector2() const { return {x, y}; }
    constexpr bool IsZero() const { return x == 0 && y == 0 && z == 0; }
    constexpr size_t GetHashCode() const {
        // The factors differ by part, so the same numbers in another order can give another hash.
        // All of it is computed in 32 bits before widening to size_t.
        return (uint32_t(x) * 1610612741u) ^ (uint32_t(y) * 24593u) ^ uint32_t(z);
    }
    FIELDS(SerializableVector3Int, x, y, z)
};

// With each other and with the usual vector of their kind, which is the result.
template <class S>
concept SerializableVector = requires(const S& s) {
    // Membership goes by shape: any type with a nested Plain and an IsZero() gets the operators
    // below.
    typename S::Plain;
    s.IsZero();
};
template <SerializableVector S>
constexpr typename S::Plain operator+(const S& a, const S& b) {
    // Both sides are converted explicitly, because adding two S values directly would select this
    // same operator again without end.
    return typename S::Plain(a) + typename S::Plain(b);
}
// S is deduced from the serializable operand alone, as a nested type such as S::Plain takes no
// part in deduction. Each order of operands therefore needs its own overload.
template <SerializableVector S>
constexpr typename S::Plain operator+(const S& a, const typename S::Plain& b) {
    return typename S::Plain(a) + b;
}
template <SerializableVector S>
constexpr typename S::Plain operator+(const typename S::Plain& a, const S& b) {
    return a + typename S::Plain(b);
}
template <SerializableVector S>
constexpr typename S::Plain operator-(const S& a, const S& b) {
    // For SerializableVector2Int, (5, 3) minus (2, 1) gives the platform vector (3, 2).
    return typename S::Plain(a) - typename S::Plain(b);
}
template <SerializableVector S>
constexpr typename S::Plain operator-(const S& a, const typename S::Plain& b) {
    return typename S::Plain(a) - b;
}
template <SerializableVector S>
constexpr typename S::Plain operator-(const typename S::Plain& a, const S& b) {
    return a - typename S::Plain(b);
}

}  // namespace game
