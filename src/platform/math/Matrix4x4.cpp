#include "platform/math/Matrix4x4.h"

namespace platform {

Matrix4x4 Matrix4x4::TRS(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
    const Vector3 x = rotation * Vector3{scale.x, 0, 0};
    const Vector3 y = rotation * Vector3{0, scale.y, 0};
    const Vector3 z = rotation * Vector3{0, 0, scale.z};
    return {{{x.x, y.x, z.x, position.x},
             {x.y, y.y, z.y, position.y},
             {x.z, y.z, z.z, position.z},
             {0, 0, 0, 1}}};
}

Matrix4x4 Matrix4x4::operator*(const Matrix4x4& o) const {
    Matrix4x4 result;
    for (int r = 0; r < 4; ++r) {
        for (int c = 0; c < 4; ++c) {
            result.m[r][c] =
                m[r][0] * o.m[0][c] + m[r][1] * o.m[1][c] + m[r][2] * o.m[2][c] + m[r][3] * o.m[3][c];
        }
    }
    return result;
}

Vector4 Matrix4x4::operator*(const Vector4& v) const {
    float out[4];
    for (int r = 0; r < 4; ++r) out[r] = m[r][0] * v.x + m[r][1] * v.y + m[r][2] * v.z + m[r][3] * v.w;
    return {out[0], out[1], out[2], out[3]};
}

Vector3 Matrix4x4::MultiplyPoint(const Vector3& point) const {
    const Vector4 result = *this * Vector4::From(point, 1);
    return result.XYZ() / result.w;
}

Vector3 Matrix4x4::MultiplyPoint3x4(const Vector3& point) const { return MultiplyVector(point) + Position(); }

Vector3 Matrix4x4::MultiplyVector(const Vector3& v) const {
    return {m[0][0] * v.x + m[0][1] * v.y + m[0][2] * v.z, m[1][0] * v.x + m[1][1] * v.y + m[1][2] * v.z,
            m[2][0] * v.x + m[2][1] * v.y + m[2][2] * v.z};
}

Matrix4x4 Matrix4x4::Inverse() const {
    // Pairs of the upper and of the lower two rows.
    const float a0 = m[0][0] * m[1][1] - m[0][1] * m[1][0], a1 = m[0][0] * m[1][2] - m[0][2] * m[1][0];
    const float a2 = m[0][0] * m[1][3] - m[0][3] * m[1][0], a3 = m[0][1] * m[1][2] - m[0][2] * m[1][1];
    const float a4 = m[0][1] * m[1][3] - m[0][3] * m[1][1], a5 = m[0][2] * m[1][3] - m[0][3] * m[1][2];
    const float b0 = m[2][0] * m[3][1] - m[2][1] * m[3][0], b1 = m[2][0] * m[3][2] - m[2][2] * m[3][0];
    const float b2 = m[2][0] * m[3][3] - m[2][3] * m[3][0], b3 = m[2][1] * m[3][2] - m[2][2] * m[3][1];
    const float b4 = m[2][1] * m[3][3] - m[2][3] * m[3][1], b5 = m[2][2] * m[3][3] - m[2][3] * m[3][2];

    const float determinant = a0 * b5 - a1 * b4 + a2 * b3 + a3 * b2 - a4 * b1 + a5 * b0;
    if (determinant == 0) return {};
    const float f = 1 / determinant;
    return {
        {{(m[1][1] * b5 - m[1][2] * b4 + m[1][3] * b3) * f, (-m[0][1] * b5 + m[0][2] * b4 - m[0][3] * b3) * f,
          (m[3][1] * a5 - m[3][2] * a4 + m[3][3] * a3) * f,
          (-m[2][1] * a5 + m[2][2] * a4 - m[2][3] * a3) * f},
         {(-m[1][0] * b5 + m[1][2] * b2 - m[1][3] * b1) * f, (m[0][0] * b5 - m[0][2] * b2 + m[0][3] * b1) * f,
          (-m[3][0] * a5 + m[3][2] * a2 - m[3][3] * a1) * f,
          (m[2][0] * a5 - m[2][2] * a2 + m[2][3] * a1) * f},
         {(m[1][0] * b4 - m[1][1] * b2 + m[1][3] * b0) * f, (-m[0][0] * b4 + m[0][1] * b2 - m[0][3] * b0) * f,
          (m[3][0] * a4 - m[3][1] * a2 + m[3][3] * a0) * f,
          (-m[2][0] * a4 + m[2][1] * a2 - m[2][3] * a0) * f},
         {(-m[1][0] * b3 + m[1][1] * b1 - m[1][2] * b0) * f, (m[0][0] * b3 - m[0][1] * b1 + m[0][2] * b0) * f,
          (-m[3][0] * a3 + m[3][1] * a1 - m[3][2] * a0) * f,
          (m[2][0] * a3 - m[2][1] * a1 + m[2][2] * a0) * f}}};
}

}  // namespace platform
