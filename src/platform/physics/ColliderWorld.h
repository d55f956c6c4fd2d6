#pragma once

#include <BulletCollision/BroadphaseCollision/btDbvtBroadphase.h>
#include <BulletCollision/CollisionDispatch/btDefaultCollisionConfiguration.h>
#include <BulletDynamics/ConstraintSolver/btSequentialImpulseConstraintSolver.h>
#include <BulletDynamics/Dynamics/btDiscreteDynamicsWorld.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

#include <array>
#include <optional>
#include <unordered_map>

#include "platform/physics/ColliderShape.h"
#include "platform/physics/RigidBody.h"

namespace platform {

// A collider while it is switched on: its shape at the present scale, and its body among the others.
class PlacedCollider {
public:
    explicit PlacedCollider(Collider& collider);
    ~PlacedCollider();

    Collider& Owner() const { return _collider; }
    uint64_t Order() const { return _collider._order; }
    bool IsHitBy(int layerMask, QueryTriggerInteraction triggers) const;
    RigidBody* AttachedBody() const { return _rigidBody.Get(); }

    // Called by whoever changed something; the next query or step looks at it.
    void Moved() { MarkStale(false); }
    void Changed() { MarkStale(true); }

    // The shape's frame in the world; none while it has no shape.
    const ColliderShape* GetShape() const { return _shape.get(); }
    Vector3 ToLocal(const Vector3& point) const { return _rotation.Inverse() * (point - _position); }
    Vector3 ToWorld(const Vector3& point) const { return _position + _rotation * point; }
    bool Raycast(const Ray& ray, float maxDistance, RaycastHit& hit) const;
    bool SphereCast(const Ray& ray, float radius, float maxDistance, RaycastHit& hit) const;
    bool OverlapsSphere(const Vector3& center, float radius) const;
    bool OverlapsBox(const Vector3& center, const Vector3& halfSize, const Quaternion& rotation) const;
    Bounds GetBounds() const;

    btRigidBody* Body() { return _body ? &*_body : nullptr; }
    void FollowBody();  // takes the object to where the simulation has moved its body

private:
    friend class ColliderWorld;
    void MarkStale(bool shape);
    void Update();
    void Enter();
    void Leave();
    Ray ToLocal(const Ray& ray) const { return {ToLocal(ray.origin), _rotation.Inverse() * ray.direction}; }
    RaycastHit ToWorld(const ShapeHit& hit) const;

    Collider& _collider;
    std::unique_ptr<ColliderShape> _shape;
    std::optional<btRigidBody> _body;
    Ptr<RigidBody> _rigidBody;
    Vector3 _position;
    Quaternion _rotation;
    Vector3 _scale;
    int _staleSlot = -1;  // in the list of those to look at
    bool _shapeStale = true;
    bool _isDriven = false;  // moved by the simulation
    bool _isFollowing = false;
};

// All colliders that are on, in a tree for queries and with the contacts between them.
class ColliderWorld {
public:
    static ColliderWorld& Instance();

    struct Found {
        uint64_t order;
        PlacedCollider* placed;
    };
    // The colliders near a box or a thick ray that the filter lets through, in order. Good until the next
    // call.
    std::span<const Found> Near(const Bounds& box, int layerMask, QueryTriggerInteraction triggers);
    std::span<const Found> Along(const Ray& ray, float radius, float maxDistance, int layerMask,
                                 QueryTriggerInteraction triggers);
    void Refresh();  // brings everything up to date that moved or changed
    void Simulate(float seconds);
    void SetPassing(int layer, int otherLayers) { _passing.at(size_t(layer)) = otherLayers; }
    std::vector<Physics::Edge> Outlines(const Bounds& area, int layerMask);

    void Add(RigidBody& body, const SceneObject& object) { _bodies[&object] = &body; }
    void Remove(const SceneObject& object) { _bodies.erase(&object); }
    RigidBody* FindBody(const SceneObject* object) const;

private:
    friend class PlacedCollider;
    ColliderWorld();

    // Lives while there is a collider, so that nothing of the past changes what comes.
    struct Engine {
        btDefaultCollisionConfiguration configuration;
        btCollisionDispatcher dispatcher{&configuration};
        btDbvtBroadphase tree;
        btSequentialImpulseConstraintSolver solver;
        btDiscreteDynamicsWorld world{&dispatcher, &tree, &solver, &configuration};
    };
    struct Contact {
        uint64_t first, second;  // by order
        Ptr<Collider> a, b;

        auto Key() const { return std::pair(first, second); }
    };
    using Contacts = std::vector<Contact>;
    // What a step compares, kept for the next one.
    struct ContactLists {
        Contacts before, ended, begun;
    };

    template <class Callback>
    struct Taker;

    btDiscreteDynamicsWorld& World();
    void Take(const btBroadphaseProxy& proxy, int layerMask, QueryTriggerInteraction triggers);
    std::span<const Found> Sorted();
    static void Meet(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info);
    void FindContacts(const Contacts& before, Contacts& now) const;
    void UpdateContacts();

    std::array<int, Layers::Count> _passing{};  // by layer, the others that it passes through
    std::unique_ptr<Engine> _engine;
    int _bodyCount = 0, _attachedCount = 0;
    std::vector<PlacedCollider*> _stale;
    std::vector<Found> _found;
    std::vector<PlacedCollider*> _driven;
    Contacts _contacts;
    ContactLists _lists;
    std::unordered_map<const SceneObject*, RigidBody*> _bodies;
};

}  // namespace platform
