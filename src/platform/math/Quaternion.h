#pragma once

#include "platform/math/Vector3.h"

namespace platform {

// A rotation. Angles are in degrees; Euler angles turn about z first, then x, then y. Yaw 0 looks along +z,
// 90 along +x.
struct Quaternion {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 1;

    static const Quaternion Identity;

    static Quaternion Euler(float x, float y, float z);
    static Quaternion Euler(const Vector3& angles) { return Euler(angles.x, angles.y, angles.z); }
    static Quaternion AngleAxis(float angle, const Vector3& axis);
    // Looks along the direction; identity when it has none. An up axis along the direction is replaced.
    static Quaternion LookRotation(const Vector3& forward, const Vector3& up = Vector3::Up);
    static Quaternion FromToRotation(const Vector3& from, const Vector3& to);

    // First the right one, then the left one.
    Quaternion operator*(const Quaternion& o) const;
    Vector3 operator*(const Vector3& v) const;

    // The same turn but for rounding. Equals compares the parts exactly.
    bool operator==(const Quaternion& o) const { return Dot(*this, o) > 0.999999f; }
    bool Equals(const Quaternion& o) const { return x == o.x && y == o.y && z == o.z && w == o.w; }

    Vector3 EulerAngles() const;    // each from 0 to 360
    Quaternion Inverse() const;     // of a rotation of length 1
    Quaternion Normalized() const;  // identity when it has no length

    static float Dot(const Quaternion& a, const Quaternion& b) {
        return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    }
    static float Angle(const Quaternion& a, const Quaternion& b);  // of the turn between them, 0 to 180
    // Normalised, on the shorter way.
    static Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t);
    static Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);
    static Quaternion SlerpUnclamped(const Quaternion& a, const Quaternion& b, float t);
    static Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float maxDegrees);
};

inline constexpr Quaternion Quaternion::Identity{0, 0, 0, 1};

}  // namespace platform
