#pragma once

#include <memory>

#include "platform/math/Mesh.h"
#include "platform/math/Quaternion.h"

class btCollisionShape;

namespace platform {

struct ShapeHit {
    float distance = 0;  // 0 when the cast starts inside
    Vector3 point;
    Vector3 normal;  // against the cast
};

// The geometry of a collider in its own frame: its scale counts, its place and turn do not. Directions have
// length 1. What merely touches does not overlap.
class ColliderShape {
public:
    static std::unique_ptr<ColliderShape> Box(const Vector3& size);
    static std::unique_ptr<ColliderShape> Sphere(float radius);
    // Over all, round ends included.
    static std::unique_ptr<ColliderShape> Capsule(float radius, float height, int axis);
    // The hull of the vertices, and the surface itself; none when there is nothing to hit.
    static std::unique_ptr<ColliderShape> Convex(const Mesh& mesh, const Vector3& scale);
    static std::unique_ptr<ColliderShape> Surface(Ref<Mesh> mesh, const Vector3& scale);

    virtual ~ColliderShape();

    virtual bool IsConvex() const { return true; }
    virtual bool Raycast(const Ray& ray, float maxDistance, bool hitBackfaces, ShapeHit& hit) const = 0;
    virtual bool SphereCast(const Ray& ray, float radius, float maxDistance, bool hitBackfaces,
                            ShapeHit& hit) const = 0;
    // The point itself inside, and for surfaces.
    virtual Vector3 ClosestPoint(const Vector3& point) const = 0;
    virtual bool OverlapsSphere(const Vector3& center, float radius) const = 0;
    virtual bool OverlapsBox(const Vector3& center, const Quaternion& rotation,
                             const Vector3& halfSize) const = 0;

    virtual void UseSkin() {
    }  // lets it rest on others as the simulation needs it; its corners become a little round

    btCollisionShape& Collision() const { return *_collision; }

protected:
    explicit ColliderShape(std::unique_ptr<btCollisionShape> collision);

private:
    std::unique_ptr<btCollisionShape> _collision;
};

}  // namespace platform
