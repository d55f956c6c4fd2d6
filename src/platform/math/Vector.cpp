/*
 * Gives 2D and 3D vectors their lengths, angles, projections and steps towards a goal. The work
 * common to both types sits in templates, which the members of Vector2 and Vector3 call;
 * projection, reflection and arcs exist for 3D alone. Cases that would divide by zero are caught
 * first and give a zero vector, a zero angle, the goal or a straight mix. Smoothing keeps its
 * state in the caller's velocity, which has to be passed on from one call to the next.
 */
#include "platform/math/SmoothDamp.h"
#include "platform/math/Vector2.h"
#include "platform/math/Vector3.h"

namespace platform {

namespace {

constexpr float ShortestDirection = 1e-5f;  // what is not longer has no direction

template <class V>
V Normalize(const V& v) {
    const float length = v.Magnitude();
    return length > ShortestDirection ? v / length : V();
}

template <class V>
float AngleBetween(const V& from, const V& to) {
    const float lengths = std::sqrt(from.SqrMagnitude() * to.SqrMagnitude());
    if (lengths < 1e-15f) return 0;
    // Rounding can push the quotient just past 1, where acos would give NaN, hence the clamp.
    return std::acos(Maths::Clamp(V::Dot(from, to) / lengths, -1.0f, 1.0f)) * Maths::Rad2Deg;
}

template <class V>
V Shorten(const V& v, float maxLength) {
    const float square = v.SqrMagnitude();
    // Comparing squares saves the root for vectors that are short enough. An infinite maxLength
    // leaves any finite vector as it is.
    return square > maxLength * maxLength ? v / std::sqrt(square) * maxLength : v;
}

template <class V>
V Approach(const V& current, const V& target, float maxDelta) {
    const V way = target - current;
    const float distance = way.Magnitude();
    // The test for 0 prevents a division by zero below. A negative maxDelta never arrives but
    // moves away from the target.
    if (distance == 0 || (maxDelta >= 0 && distance <= maxDelta)) return target;
    // From (0, 0) towards (3, 4) with a maxDelta of 1 this gives (0.6, 0.8).
    return current + way / distance * maxDelta;
}

template <class V>
V Smooth(const V& current, const V& target, V& velocity, float smoothTime, float deltaTime, float maxSpeed) {
    // Without time passing, the velocity stays as it was too.
    if (deltaTime <= 0) return current;
    const SmoothStep step(smoothTime, deltaTime);
    // Limits the speed by shortening the distance: a smoothTime of 0.5 and a maxSpeed of 10 allow
    // 5 units. The goal handed to Advance is then current - change, a nearer point on the way to
    // the target.
    const V change = Shorten(current - target, maxSpeed * step.smoothTime);
    const V next = step.Advance(current - change, change, velocity);
    // A positive product means that next lies beyond the target. It then stops there, and the
    // velocity is cleared so that the next call doesn't carry it past.
    if (V::Dot(target - current, next - target) <= 0) return next;
    velocity = V();
    return target;
}

}  // namespace

Vector2 Vector2::Normalized() const { return Normalize(*this); }

float Vector2::Angle(Vector2 from, Vector2 to) { return AngleBetween(from, to); }

float Vector2::SignedAngle(Vector2 from, Vector2 to) {
    // Counterclockwise is positive: from (1, 0) to (0, 1) is 90.
    return AngleBetween(from, to) * Maths::Sign(from.x * to.y - from.y * to.x);
}

Vector2 Vector2::ClampMagnitude(Vector2 v, float maxLength) { return Shorten(v, maxLength); }

Vector2 Vector2::MoveTowards(Vector2 current, Vector2 target, float maxDelta) {
    return Approach(current, target, maxDelta);
}

Vector2 Vector2::SmoothDamp(Vector2 current, Vector2 target, Vector2& velocity, float smoothTime,
                            float deltaTime, float maxSpeed) {
    return Smooth(current, target, velocity, smoothTime, deltaTime, maxSpeed);
}

Vector3 Vector3::Normalized() const { return Normalize(*this); }

float Vector3::Angle(const Vector3& from, const Vector3& to) { return AngleBetween(from, to); }

float Vector3::SignedAngle(const Vector3& from, const Vector3& to, const Vector3& axis) {
    // The axis only decides the sign; the angle itself is not measured around it.
    return AngleBetween(from, to) * Maths::Sign(Dot(axis, Cross(from, to)));
}

Vector3 Vector3::Project(const Vector3& v, const Vector3& onto) {
    const float square = onto.SqrMagnitude();
    // Dividing by the square lets onto have any length. A zero onto gives zero, so ProjectOnPlane
    // then returns v unchanged.
    return square > 0 ? onto * (Dot(v, onto) / square) : Vector3();
}

Vector3 Vector3::ProjectOnPlane(const Vector3& v, const Vector3& normal) { return v - Project(v, normal); }

Vector3 Vector3::Reflect(const Vector3& v, const Vector3& normal) {
    // Needs a normal of length 1: (1, -1, 0) off (0, 1, 0) becomes (1, 1, 0).
    return v - normal * (2 * Dot(normal, v));
}

Vector3 Vector3::Slerp(const Vector3& a, const Vector3& b, float t) {
    return SlerpUnclamped(a, b, Maths::Clamp01(t));
}

Vector3 Vector3::SlerpUnclamped(const Vector3& a, const Vector3& b, float t) {
    const float lengthA = a.Magnitude();
    const float lengthB = b.Magnitude();
    // Direction and length are blended separately below, which needs a direction at both ends.
    if (lengthA <= ShortestDirection || lengthB <= ShortestDirection) return LerpUnclamped(a, b, t);

    const Vector3 start = a / lengthA;
    const float cosine = Maths::Clamp(Dot(start, b / lengthB), -1.0f, 1.0f);
    // Almost parallel vectors leave a side too short to divide by.
    if (cosine > 0.99999f) return LerpUnclamped(a, b, t);

    // The direction square to the start in which the arc sets off; opposite vectors turn about any axis.
    Vector3 side = b / lengthB - start * cosine;
    // The helper axis must not be nearly parallel to start, or the cross product would vanish.
    if (cosine < -0.99999f) side = Cross(start, std::abs(start.y) < 0.9f ? Up : Right);
    const float angle = std::acos(cosine) * t;
    const Vector3 direction = start * std::cos(angle) + side / side.Magnitude() * std::sin(angle);
    // Halfway from (2, 0, 0) to (0, 4, 0) the direction is at 45 degrees and the length 3, about
    // (2.12, 2.12, 0).
    return direction * Maths::LerpUnclamped(lengthA, lengthB, t);
}

Vector3 Vector3::ClampMagnitude(const Vector3& v, float maxLength) { return Shorten(v, maxLength); }

Vector3 Vector3::MoveTowards(const Vector3& current, const Vector3& target, float maxDelta) {
    return Approach(current, target, maxDelta);
}

Vector3 Vector3::SmoothDamp(const Vector3& current, const Vector3& target, Vector3& velocity,
                            float smoothTime, float deltaTime, float maxSpeed) {
    return Smooth(current, target, velocity, smoothTime, deltaTime, maxSpeed);
}

}  // namespace platform
