/*
 * Answers overlap and closest point questions for convex shapes with Bullet's GJK solver, the
 * shape standing at the origin of its own frame.
 */
#include "platform/physics/Overlap.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include "platform/physics/BulletMath.h"

namespace platform {

PlacedBox BoxAt(const Vector3& center, const Quaternion& rotation, const Vector3& halfSize) {
    // Each half size loses 0.001, so 0.5 becomes 0.499, and one below that ends at 0 instead of
    // turning negative.
    return {center, rotation, Vector3::Max(halfSize - Vector3::One * c_touching, Vector3::Zero)};
}

bool Overlap(const btConvexShape& shape, const PlacedBox& box) {
    btBoxShape other(ToBullet(box.halfSize));
    other.setMargin(0);
    btGjkEpaSolver2::sResults result;
    const bool isApart =
        btGjkEpaSolver2::Distance(&shape, btTransform::getIdentity(), &other,
                                  ToBullet(box.center, box.rotation), ToBullet(box.center), result);
    // False can also mean that the solver failed, which does not count as an overlap.
    if (!isApart) return result.status == btGjkEpaSolver2::sResults::Penetrating;
    // The solver sees a sphere as a point and a capsule as a line.
    return result.distance < shape.getMargin();
}

Vector3 ClosestPointOf(const btConvexShape& shape, const Vector3& point) {
    btGjkEpaSolver2::sResults result;
    const float distance =
        btGjkEpaSolver2::SignedDistance(ToBullet(point), 0, &shape, btTransform::getIdentity(), result);
    // A point inside gives no positive distance and a failed search gives SIMD_INFINITY; both
    // return the point itself.
    return distance > 0 && distance < SIMD_INFINITY ? FromBullet(result.witnesses[0]) : point;
}

}  // namespace platform
