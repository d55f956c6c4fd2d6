#pragma once

#include "framework/Platform.h"
#include "platform/math/Quaternion.h"
#include "platform/math/Vector4.h"

// The letters of a name are the result's parts in order; the 0 marks the one that comes from the argument.
namespace game {

constexpr Vector3 ToVector3_0xy(Vector2 vec, float x = 0) { return {x, vec.x, vec.y}; }
constexpr Vector3 ToVector3_x0y(Vector2 vec, float y = 0) { return {vec.x, y, vec.y}; }  // laid on the ground
constexpr Vector3 ToVector3_xy0(Vector2 vec, float z = 0) { return {vec.x, vec.y, z}; }

constexpr Vector3 ToVector3_0yz(const Vector3& vec, float x = 0) { return {x, vec.y, vec.z}; }
constexpr Vector3 ToVector3_x0z(const Vector3& vec, float y = 0) { return {vec.x, y, vec.z}; }
constexpr Vector3 ToVector3_xy0(const Vector3& vec, float z = 0) { return {vec.x, vec.y, z}; }
constexpr Vector2 ToVector2_xz(const Vector3& vec) { return {vec.x, vec.z}; }

constexpr Vector3 ToVector3_0yz(const Vector4& vec, float x = 0) { return {x, vec.y, vec.z}; }
constexpr Vector3 ToVector3_x0z(const Vector4& vec, float y = 0) { return {vec.x, y, vec.z}; }
constexpr Vector3 ToVector3_xy0(const Vector4& vec, float z = 0) { return {vec.x, vec.y, z}; }
constexpr Vector2 ToVector2_xz(const Vector4& vec) { return {vec.x, vec.z}; }

namespace detail {
template <class V>
concept Vector = requires(V v) {
    v.x + v.y;
    v.Equals(V::Zero);
};
}  // namespace detail

// The vector with one part replaced, by a number or by the other vector's.
template <detail::Vector V>
constexpr V OverwriteX(V vec, float x) {
    return vec.x = x, vec;
}
template <detail::Vector V>
constexpr V OverwriteY(V vec, float y) {
    return vec.y = y, vec;
}
template <detail::Vector V>
constexpr V OverwriteZ(V vec, float z) {
    return vec.z = z, vec;
}
constexpr Vector4 OverwriteW(Vector4 vec, float w) { return vec.w = w, vec; }
template <detail::Vector V>
constexpr V OverwriteX(const V& vec, const V& owvec) {
    return OverwriteX(vec, owvec.x);
}
template <detail::Vector V>
constexpr V OverwriteY(const V& vec, const V& owvec) {
    return OverwriteY(vec, owvec.y);
}
template <detail::Vector V>
constexpr V OverwriteZ(const V& vec, const V& owvec) {
    return OverwriteZ(vec, owvec.z);
}
constexpr Vector4 OverwriteW(const Vector4& vec, const Vector4& owvec) { return OverwriteW(vec, owvec.w); }

// Part by part.
constexpr Vector2 Multiply(Vector2 v, Vector2 a) { return {v.x * a.x, v.y * a.y}; }
template <detail::Vector V>
constexpr V Multiply(const V& v, const V& a) {
    return V::Scale(v, a);
}
constexpr Vector2 Divide(Vector2 v, Vector2 a) { return {v.x / a.x, v.y / a.y}; }
constexpr Vector3 Divide(const Vector3& v, const Vector3& a) { return {v.x / a.x, v.y / a.y, v.z / a.z}; }
constexpr Vector4 Divide(const Vector4& v, const Vector4& a) {
    return {v.x / a.x, v.y / a.y, v.z / a.z, v.w / a.w};
}
// Without tolerance.
template <detail::Vector V>
constexpr bool EqualZero(const V& vec) {
    return vec.Equals(V::Zero);
}

// The direction's turn from up, counter-clockwise, from 0 to 360 degrees;
// none for a vector without direction.
float Repeat360(float t);
float GetVector2RotationEulerZ(Vector2 velocity);
Quaternion GetVector2Rotation(Vector2 velocity);

}  // namespace game
