/*
 * Builds, combines and blends rotations held as quaternions, and converts them to and from angles,
 * axes and directions. Directions are normalized first, then made into a quaternion directly or by
 * way of three axes. Blending ends in Mix, which weights two quaternions and restores the length
 * of 1. Since q and -q are the same turn, the blends flip the sign of one weight to take the
 * shorter way. An axis, direction or quaternion too short to use gives Identity.
 */
#include "platform/math/Quaternion.h"

namespace platform {

namespace {

// Rounding may leave an angle just below 0 or at 360; both read as 0 upwards.
float ToFullCircle(float radians) {
    // The angles come from atan2, within -180 to 180: -90 becomes 270, while -0.001 stays as it is
    // instead of jumping to 359.999.
    const float angle = radians * Maths::Rad2Deg;
    if (angle < -0.0057296f) return angle + 360;
    if (angle > 359.99426f) return angle - 360;
    return angle;
}

Quaternion FromAxes(const Vector3& right, const Vector3& up, const Vector3& forward) {
    // The axes must be square to each other and of length 1. Each branch makes s four times one
    // part of the result, and the tests pick a large part so that nothing is divided by almost 0.
    // For a half turn about y the trace is -1 and up.y is the largest, so s is 4, y is 1 and w is
    // 0.
    const float trace = right.x + up.y + forward.z;
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return {(up.z - forward.y) / s, (forward.x - right.z) / s, (right.y - up.x) / s, 0.25f * s};
    }
    if (right.x > up.y && right.x > forward.z) {
        const float s = std::sqrt(1 + right.x - up.y - forward.z) * 2;
        return {0.25f * s, (up.x + right.y) / s, (forward.x + right.z) / s, (up.z - forward.y) / s};
    }
    if (up.y > forward.z) {
        const float s = std::sqrt(1 + up.y - right.x - forward.z) * 2;
        return {(up.x + right.y) / s, 0.25f * s, (forward.y + up.z) / s, (forward.x - right.z) / s};
    }
    const float s = std::sqrt(1 + forward.z - right.x - up.y) * 2;
    return {(forward.x + right.z) / s, (forward.y + up.z) / s, 0.25f * s, (right.y - up.x) / s};
}

Quaternion Mix(const Quaternion& a, float shareA, const Quaternion& b, float shareB) {
    return Quaternion{a.x * shareA + b.x * shareB, a.y * shareA + b.y * shareB, a.z * shareA + b.z * shareB,
                      a.w * shareA + b.w * shareB}
        .Normalized();
}

}  // namespace

Quaternion Quaternion::Euler(float x, float y, float z) {
    const float halfX = x * Maths::Deg2Rad * 0.5f;
    const float halfY = y * Maths::Deg2Rad * 0.5f;
    const float halfZ = z * Maths::Deg2Rad * 0.5f;
    const float sx = std::sin(halfX), cx = std::cos(halfX);
    const float sy = std::sin(halfY), cy = std::cos(halfY);
    const float sz = std::sin(halfZ), cz = std::cos(halfZ);
    // The product y * x * z of the three single turns, written out; the rightmost acts first.
    return {cy * sx * cz + sy * cx * sz, sy * cx * cz - cy * sx * sz, cy * cx * sz - sy * sx * cz,
            cy * cx * cz + sy * sx * sz};
}

Quaternion Quaternion::AngleAxis(float angle, const Vector3& axis) {
    const Vector3 unit = axis.Normalized();
    const float half = angle * Maths::Deg2Rad * 0.5f;
    if (unit.SqrMagnitude() == 0) return Identity;
    const float s = std::sin(half);
    return {unit.x * s, unit.y * s, unit.z * s, std::cos(half)};
}

Quaternion Quaternion::LookRotation(const Vector3& forward, const Vector3& up) {
    const Vector3 ahead = forward.Normalized();
    if (ahead.SqrMagnitude() == 0) return Identity;
    const Vector3 right = Vector3::Cross(up, ahead).Normalized();
    // An up axis along the direction leaves no right axis, so the shortest turn from +z is taken
    // instead.
    if (right.SqrMagnitude() == 0) return FromToRotation(Vector3::Forward, ahead);
    return FromAxes(right, Vector3::Cross(ahead, right), ahead);
}

Quaternion Quaternion::FromToRotation(const Vector3& from, const Vector3& to) {
    const Vector3 a = from.Normalized();
    const Vector3 b = to.Normalized();
    if (a.SqrMagnitude() == 0 || b.SqrMagnitude() == 0) return Identity;
    const float cosine = Vector3::Dot(a, b);
    // For opposite directions all four parts below would be almost 0, so this makes a half turn
    // about an axis square to a. The test on a.x picks a helper axis that isn't nearly parallel to
    // a.
    if (cosine < -0.999999f) {
        return AngleAxis(180, Vector3::Cross(a, std::abs(a.x) < 0.9f ? Vector3::Right : Vector3::Up));
    }
    const Vector3 axis = Vector3::Cross(a, b);
    // The cross product has the length sin, and sin / (1 + cos) is the tangent of half the angle,
    // so normalizing gives the right quaternion without any trigonometry.
    return Quaternion{axis.x, axis.y, axis.z, 1 + cosine}.Normalized();
}

Quaternion Quaternion::operator*(const Quaternion& o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
            w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
}

Vector3 Quaternion::operator*(const Vector3& v) const {
    // Applies the rotation as a matrix, which is right only for length 1. With y and w both
    // 0.7071, (0, 0, 1) goes to (1, 0, 0).
    const float x2 = x * 2, y2 = y * 2, z2 = z * 2;
    const float xx = x * x2, yy = y * y2, zz = z * z2;
    const float xy = x * y2, xz = x * z2, yz = y * z2;
    const float wx = w * x2, wy = w * y2, wz = w * z2;
    return {(1 - (yy + zz)) * v.x + (xy - wz) * v.y + (xz + wy) * v.z,
            (xy + wz) * v.x + (1 - (xx + zz)) * v.y + (yz - wx) * v.z,
            (xz - wy) * v.x + (yz + wx) * v.y + (1 - (xx + yy)) * v.z};
}

Vector3 Quaternion::EulerAngles() const {
    // This is the squared length. The terms below are all quadratic in the parts, so it cancels
    // out in atan2 and only the threshold has to be scaled by it.
    const float length = Dot(*this, *this);
    const float sineX = 2 * (w * x - y * z);
    const float sideX = 2 * (x * y + z * w);
    const float sideY = w * w - x * x + y * y - z * z;
    const float cosineX = std::sqrt(sideX * sideX + sideY * sideY);
    const float pitch = std::atan2(sineX, cosineX);
    // Straight up or down, yaw and roll turn about the same axis: all of it counts as yaw.
    if (cosineX < 1e-5f * length) {
        // Euler(90, 30, 10) comes back as about (90, 20, 0), which is the same turn.
        const float yaw = std::atan2(2 * (w * y - x * z), w * w + x * x - y * y - z * z);
        return {ToFullCircle(pitch), ToFullCircle(yaw), 0};
    }
    const float yaw = std::atan2(2 * (x * z + w * y), w * w - x * x - y * y + z * z);
    return {ToFullCircle(pitch), ToFullCircle(yaw), ToFullCircle(std::atan2(sideX, sideY))};
}

Quaternion Quaternion::Inverse() const { return {-x, -y, -z, w}; }

Quaternion Quaternion::Normalized() const {
    const float length = std::sqrt(Dot(*this, *this));
    if (length < 1e-10f) return Identity;
    return {x / length, y / length, z / length, w / length};
}

float Quaternion::Angle(const Quaternion& a, const Quaternion& b) {
    // The dot product is the cosine of half the turn, hence the doubling below. The limit of 1
    // keeps rounding from giving acos an impossible value. Turns of less than about 0.16 degrees
    // count as 0.
    const float cosine = Maths::Min(std::abs(Dot(a, b)), 1.0f);
    return cosine > 0.999999f ? 0.0f : std::acos(cosine) * 2 * Maths::Rad2Deg;
}

Quaternion Quaternion::Lerp(const Quaternion& a, const Quaternion& b, float t) {
    t = Maths::Clamp01(t);
    return Mix(a, 1 - t, b, Dot(a, b) < 0 ? -t : t);
}

Quaternion Quaternion::Slerp(const Quaternion& a, const Quaternion& b, float t) {
    return SlerpUnclamped(a, b, Maths::Clamp01(t));
}

Quaternion Quaternion::SlerpUnclamped(const Quaternion& a, const Quaternion& b, float t) {
    const float cosine = Dot(a, b);
    const float way = cosine < 0 ? -1.0f : 1.0f;
    // For almost equal turns the sine below nears 0, and a straight mix is close enough to the
    // arc.
    if (std::abs(cosine) > 0.9995f) return Mix(a, 1 - t, b, t * way);
    const float angle = std::acos(std::abs(cosine));
    const float sine = std::sin(angle);
    return Mix(a, std::sin((1 - t) * angle) / sine, b, std::sin(t * angle) / sine * way);
}

Quaternion Quaternion::RotateTowards(const Quaternion& from, const Quaternion& to, float maxDegrees) {
    const float angle = Angle(from, to);
    // The test for 0 prevents a division by zero. With 90 degrees to go and 30 allowed the share
    // is 1/3; a negative maxDegrees turns away from the goal.
    return angle == 0 ? to : SlerpUnclamped(from, to, Maths::Min(1.0f, maxDegrees / angle));
}

}  // namespace platform
