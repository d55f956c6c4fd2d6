/*
 * Builds the convex collision shapes and answers ray, sphere and box queries on them, in the
 * shape's own frame. The factories at the end pair a Bullet shape with a class that holds or reads
 * the same geometry, and both must describe the same solid. Sphere queries go through the virtual
 * ClosestPoint, while box overlaps ask the Bullet shape. Each class has its own Raycast, which
 * needs a direction of length one for its distances to be true lengths.
 */
#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btConvexHullShape.h>
#include <BulletCollision/CollisionShapes/btConvexPolyhedron.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>

#include "platform/physics/BulletMath.h"
#include "platform/physics/Overlap.h"
#include "platform/physics/Sweep.h"

namespace platform {

ColliderShape::ColliderShape(std::unique_ptr<btCollisionShape> collision)
    : _collision(std::move(collision)) {}
ColliderShape::~ColliderShape() = default;

namespace {

// All that follows from the closest point.
class ConvexShape : public ColliderShape {
public:
    // The base takes ownership first, so the reference is read back from it and not from the
    // emptied pointer. The cast holds because only a btConvexShape can be passed in.
    explicit ConvexShape(std::unique_ptr<btConvexShape> collision)
        : ColliderShape(std::move(collision)), _convex(static_cast<btConvexShape&>(Collision())) {}

    bool SphereCast(const Ray& ray, float radius, float maxDistance, bool hitBackfaces,
                    ShapeHit& hit) const override {
        // At most half of the radius goes to the skin, so that a very small sphere is not all
        // skin.
        const float skin = Maths::Min(c_sphereSkin, radius / 2);
        return Sweep(
            ray, radius, skin, maxDistance, [this](const Vector3& p) { return ClosestPoint(p); }, hit);
    }
    bool OverlapsSphere(const Vector3& center, float radius) const override {
        // Spheres that reach in by no more than c_touching do not count: with radius 0.5, a
        // closest point 0.4995 away is not below 0.499. A center inside has distance 0.
        return Vector3::Distance(ClosestPoint(center), center) < radius - c_touching;
    }
    bool OverlapsBox(const Vector3& center, const Quaternion& rotation,
                     const Vector3& halfSize) const override {
        return Overlap(_convex, BoxAt(center, rotation, halfSize));
    }

private:
    const btConvexShape& _convex;
};

// A point or a line with a radius around it.
class RoundShape final : public ConvexShape {
public:
    RoundShape(std::unique_ptr<btConvexShape> collision, float radius, const Vector3& halfLine)
        : ConvexShape(std::move(collision)), _radius(radius), _halfLine(halfLine) {}

    bool Raycast(const Ray& ray, float maxDistance, bool hitBackfaces, ShapeHit& hit) const override {
        // A ray meets the round surface where a sphere of the same radius, moved along the ray,
        // first touches the core. The sweep therefore runs against the core alone, and Place then
        // puts the hit point on the ray.
        return Sweep(
                   ray, _radius, 0, maxDistance, [this](const Vector3& p) { return ClosestOnLine(p); },
                   hit) &&
               Place(ray, hit);
    }
    Vector3 ClosestPoint(const Vector3& point) const override {
        const Vector3 core = ClosestOnLine(point);
        const Vector3 away = point - core;
        const float distance = away.Magnitude();
        // A point inside is its own closest point. This also keeps a point on the core from being
        // divided by a distance of 0.
        return distance <= _radius ? point : core + away / distance * _radius;
    }

private:
    Vector3 ClosestOnLine(const Vector3& point) const {
        const float square = _halfLine.SqrMagnitude();
        // A sphere has no line, and the division below would fail for it. For a half line of (0,
        // 2, 0) and the point (1, 3, 0), 6 / 4 is clamped to 1, which gives the end (0, 2, 0).
        if (square == 0) return {};
        return _halfLine * Maths::Clamp(Vector3::Dot(point, _halfLine) / square, -1.0f, 1.0f);
    }
    static bool Place(const Ray& ray, ShapeHit& hit) {
        hit.point = ray.GetPoint(hit.distance);
        return true;
    }

    float _radius;
    Vector3 _halfLine;
};

class BoxShape final : public ConvexShape {
public:
    BoxShape(std::unique_ptr<btConvexShape> collision, const Vector3& halfSize)
        : ConvexShape(std::move(collision)), _halfSize(halfSize) {}

    bool Raycast(const Ray& ray, float maxDistance, bool hitBackfaces, ShapeHit& hit) const override {
        float distance = 0;
        if (!Bounds{{}, _halfSize}.IntersectRay(ray, distance) || distance > maxDistance) return false;
        // The ray starts in the box, so there is no face to name and the normal points back along
        // the ray.
        if (distance <= 0) {
            hit = {0, ray.origin, -ray.direction};
            return true;
        }
        hit = {distance, ray.GetPoint(distance), {}};
        // The face that the point lies on, but for rounding.
        int face = 0;
        float nearest = Maths::Infinity;
        for (int axis = 0; axis < 3; ++axis) {
            const float gap = std::abs(_halfSize[axis] - std::abs(hit.point[axis]));
            // Only a face turned against the ray can be the entry, so axes without movement and
            // those where the point lies on the far side drop out. With half size 1, a ray from
            // (-3, 0.5, 0) along +x hits (-1, 0.5, 0): only x remains, and the normal is -x.
            if (ray.direction[axis] == 0 || hit.point[axis] * ray.direction[axis] > 0 || gap >= nearest)
                continue;
            nearest = gap;
            face = axis;
        }
        hit.normal[face] = -Maths::Sign(ray.direction[face]);
        return true;
    }
    Vector3 ClosestPoint(const Vector3& point) const override {
        return Vector3::Min(Vector3::Max(point, -_halfSize), _halfSize);
    }
    void UseSkin() override {
        const float thinnest = Maths::Min(_halfSize.x, Maths::Min(_halfSize.y, _halfSize.z));
        // Bullet takes the margin of a box out of its inside, so the outer size stays. Half of the
        // thinnest side is the limit: a half size of 0.05 gets 0.025, not 0.04.
        Collision().setMargin(Maths::Min(0.04f, thinnest / 2));
    }

private:
    Vector3 _halfSize;
};

class HullShape final : public ConvexShape {
public:
    explicit HullShape(std::unique_ptr<btConvexHullShape> hull)
        : ConvexShape(std::move(hull)), _hull(static_cast<btConvexHullShape&>(Collision())) {}

    // The ray enters through the last face that it passes from outside.
    bool Raycast(const Ray& ray, float maxDistance, bool hitBackfaces, ShapeHit& hit) const override {
        // The ray is cut down to the stretch behind all planes. These starting values stand if the
        // origin is inside: distance 0 and a normal against the ray.
        float enter = 0, leave = maxDistance;
        Vector3 normal = -ray.direction;
        const auto& faces = _hull.getConvexPolyhedron()->m_faces;
        for (int i = 0; i < faces.size(); ++i) {
            const btScalar* plane = faces[i].m_plane;
            const Vector3 outward{plane[0], plane[1], plane[2]};
            const float height = Vector3::Dot(outward, ray.origin) + plane[3];
            const float approach = -Vector3::Dot(outward, ray.direction);
            // Parallel to the face, the ray stays on one side of it for good; outside of one face
            // is outside of the hull.
            if (approach == 0) {
                if (height > 0) return false;
            } else if (approach > 0) {
                // From (-3, 0, 0) along +x, the face at x = -1 has height 2 and approach 1, so
                // enter becomes 2. The face at x = 1 has height -4 and approach -1, so leave
                // becomes 4, and the hit is at 2.
                if (height / approach <= enter) continue;
                enter = height / approach;
                normal = outward;
            } else {
                leave = Maths::Min(leave, height / approach);
            }
        }
        // Also misses when the entry lies beyond maxDistance, where leave began, or when the hull
        // is behind the origin, which makes leave negative.
        if (enter > leave) return false;
        hit = {enter, ray.GetPoint(enter), normal};
        return true;
    }
    Vector3 ClosestPoint(const Vector3& point) const override { return ClosestPointOf(_hull, point); }
    void UseSkin() override { Collision().setMargin(0.01f); }

private:
    const btConvexHullShape& _hull;
};

}  // namespace

std::unique_ptr<ColliderShape> ColliderShape::Box(const Vector3& size) {
    // A mirrored scale can make sizes negative; the box is the same without the sign.
    const Vector3 half = Vector3{std::abs(size.x), std::abs(size.y), std::abs(size.z)} * 0.5f;
    auto box = std::make_unique<btBoxShape>(ToBullet(half));
    box->setMargin(0);
    return std::make_unique<BoxShape>(std::move(box), half);
}

std::unique_ptr<ColliderShape> ColliderShape::Sphere(float radius) {
    return std::make_unique<RoundShape>(std::make_unique<btSphereShape>(radius), radius, Vector3());
}

std::unique_ptr<ColliderShape> ColliderShape::Capsule(float radius, float height, int axis) {
    // The height includes both caps, but Bullet wants only the line between their centers. Radius
    // 0.5 and height 2 leave a line of 1; a height of 0.8 leaves 0, and the capsule acts as a
    // sphere.
    const float line = Maths::Max(0.0f, height - 2 * radius);
    std::unique_ptr<btConvexShape> capsule;
    if (axis == 0) capsule = std::make_unique<btCapsuleShapeX>(radius, line);
    if (axis == 1) capsule = std::make_unique<btCapsuleShape>(radius, line);
    if (axis == 2) capsule = std::make_unique<btCapsuleShapeZ>(radius, line);
    if (!capsule) throw ArgumentOutOfRangeException("A capsule has no axis " + std::to_string(axis));
    Vector3 halfLine;
    halfLine[axis] = line / 2;
    return std::make_unique<RoundShape>(std::move(capsule), radius, halfLine);
}

std::unique_ptr<ColliderShape> ColliderShape::Convex(const Mesh& mesh, const Vector3& scale) {
    auto hull = std::make_unique<btConvexHullShape>();
    // The scale goes into the points themselves. False puts off the bounds, which are worked out
    // once after the loop.
    for (const auto& vertex : mesh.Vertices()) hull->addPoint(ToBullet(Vector3::Scale(vertex, scale)), false);
    hull->setMargin(0);
    hull->recalcLocalAabb();
    // Fewer than four faces enclose no volume, so a flat mesh gives null and callers must expect
    // it. The order matters: the polyhedron exists only after its features are initialized, and
    // HullShape::Raycast needs its planes.
    const bool isSolid = hull->getNumPoints() >= 4 && hull->initializePolyhedralFeatures() &&
                         hull->getConvexPolyhedron()->m_faces.size() >= 4;
    return isSolid ? std::make_unique<HullShape>(std::move(hull)) : nullptr;
}

}  // namespace platform
