#pragma once

#include "platform/math/Quaternion.h"
#include "platform/math/Vector4.h"

namespace platform {

// Rows and columns; a point is a column on the right.
struct Matrix4x4 {
    float m[4][4] = {};

    static const Matrix4x4 Identity;

    static Matrix4x4 TRS(const Vector3& position, const Quaternion& rotation, const Vector3& scale);

    Matrix4x4 operator*(const Matrix4x4& o) const;
    Vector4 operator*(const Vector4& v) const;

    Vector3 MultiplyPoint(const Vector3& point) const;       // with the division by w that a projection needs
    Vector3 MultiplyPoint3x4(const Vector3& point) const;    // of a placement
    Vector3 MultiplyVector(const Vector3& direction) const;  // without the translation
    Matrix4x4 Inverse() const;                               // all zero when there is none

    Vector3 Position() const { return {m[0][3], m[1][3], m[2][3]}; }
};

inline constexpr Matrix4x4 Matrix4x4::Identity{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}}};

}  // namespace platform
