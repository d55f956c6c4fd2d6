#pragma once

#include <memory>

#include "platform/math/Mesh.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Transform.h"
#include "platform/template/Serialized.h"

namespace platform {

class PlacedCollider;
class RigidBody;
class ColliderShape;

// Something that queries and bodies can hit while it is enabled on an active object. It follows its object at
// once.
class Collider : public Component, private MoveListener {
public:
    Collider();
    ~Collider() override;

    bool IsTrigger() const { return _trigger; }
    void SetTrigger(bool trigger);
    Ptr<RigidBody> AttachedBody() const;  // on its own object or the nearest one above; none for a fixed one

    // Answers about this collider alone. While it is off, it has an empty box at the origin and hits nothing.
    Bounds WorldBounds() const;
    bool Raycast(const Ray& ray, float maxDistance, RaycastHit& hit) const;
    // The point itself when inside, off, or a mesh that isn't convex.
    Vector3 ClosestPoint(const Vector3& point) const;
    bool Contains(const Vector3& point) const;  // never for a mesh that isn't convex

protected:
    // None when nothing can be hit.
    virtual std::unique_ptr<ColliderShape> MakeShape(const Vector3& scale) const = 0;
    virtual Vector3 LocalCenter() const { return {}; }
    void ShapeChanged();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAnimated() override { ShapeChanged(); }

private:
    friend class PlacedCollider;
    friend class RigidBody;
    void OnMoved() override;

    Serialized<bool> _trigger{"isTrigger"};
    const uint64_t _order;                    // grows with each new collider
    std::unique_ptr<PlacedCollider> _placed;  // while it is on
};

class BoxCollider final : public Collider {
public:
    const Vector3& Center() const { return _center; }
    const Vector3& Size() const { return _size; }
    void SetCenter(const Vector3& center);
    void SetSize(const Vector3& size);

private:
    std::unique_ptr<ColliderShape> MakeShape(const Vector3& scale) const override;
    Vector3 LocalCenter() const override { return _center; }

    Serialized<Vector3> _center{"center"};
    Serialized<Vector3> _size{"size", Vector3::One};
};

class SphereCollider final : public Collider {
public:
    const Vector3& Center() const { return _center; }
    float Radius() const { return _radius; }
    void SetCenter(const Vector3& center);
    void SetRadius(float radius);

private:
    std::unique_ptr<ColliderShape> MakeShape(const Vector3& scale) const override;
    Vector3 LocalCenter() const override { return _center; }

    Serialized<Vector3> _center{"center"};
    Serialized<float> _radius{"radius", 0.5f};
};

class CapsuleCollider final : public Collider {
public:
    const Vector3& Center() const { return _center; }
    float Radius() const { return _radius; }
    float Height() const { return _height; }  // over all, never less than two radii
    int Axis() const { return _axis; }        // 0 to 2 for x, y, z
    void SetCenter(const Vector3& center);
    void SetRadius(float radius);
    void SetHeight(float height);

private:
    std::unique_ptr<ColliderShape> MakeShape(const Vector3& scale) const override;
    Vector3 LocalCenter() const override { return _center; }

    Serialized<Vector3> _center{"center"};
    Serialized<float> _radius{"radius", 0.5f};
    Serialized<float> _height{"height", 1.0f};
    Serialized<int> _axis{"direction", 1};
};

class MeshCollider final : public Collider {
public:
    Ptr<Mesh> GetMesh() const { return _mesh; }
    void SetMesh(Ref<Mesh> mesh);
    bool IsConvex() const { return _convex; }
    void SetConvex(bool convex);

    void CopyState(const Component& original) override;

private:
    std::unique_ptr<ColliderShape> MakeShape(const Vector3& scale) const override;

    Ref<Mesh> _mesh;
    Serialized<bool> _convex{"convex"};
};

}  // namespace platform
