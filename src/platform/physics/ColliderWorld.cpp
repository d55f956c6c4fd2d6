#include "platform/physics/ColliderWorld.h"

#include <BulletCollision/CollisionShapes/btCollisionShape.h>

#include <algorithm>

#include "platform/physics/BulletMath.h"
#include "platform/physics/Passing.h"
#include "platform/scene/Hook.h"
#include "platform/task/FrameLoop.h"

namespace platform {

namespace {

// Fixed colliders never meet each other.
enum ContactGroup { Fixed = 1, Attached = 2 };

// A contact lasts until there is that much room, so that it doesn't flicker.
constexpr float c_contactSlack = 0.01f;

}  // namespace

// ---- One collider

PlacedCollider::PlacedCollider(Collider& collider) : _collider(collider) { Changed(); }

PlacedCollider::~PlacedCollider() {
    if (_staleSlot >= 0) ColliderWorld::Instance()._stale[_staleSlot] = nullptr;
    Leave();
}

bool PlacedCollider::IsHitBy(int layerMask, QueryTriggerInteraction triggers) const {
    if (!Layers::Contains(layerMask, _collider.GetSceneObject()->Layer())) return false;
    if (!_collider.IsTrigger()) return true;
    if (triggers == QueryTriggerInteraction::UseGlobal) return Physics::QueriesHitTriggers();
    return triggers == QueryTriggerInteraction::Collide;
}

void PlacedCollider::MarkStale(bool shape) {
    _shapeStale |= shape;
    if (_staleSlot >= 0 || _isFollowing) return;
    auto& stale = ColliderWorld::Instance()._stale;
    _staleSlot = static_cast<int>(stale.size());
    stale.push_back(this);
}

void PlacedCollider::Update() {
    auto& world = ColliderWorld::Instance();
    const auto& transform = *_collider.GetTransform();
    _position = transform.TransformPoint(_collider.LocalCenter());
    _rotation = transform.Rotation();

    const Vector3 scale = transform.LossyScale();
    auto* rigidBody = world.FindBody(_collider.GetSceneObject().Get());
    if (_shapeStale || !scale.Equals(_scale) || rigidBody != _rigidBody.Get()) {
        Leave();
        _scale = scale;
        _rigidBody = rigidBody;
        _shapeStale = false;
        _shape = _collider.MakeShape(scale);
        if (_shape) Enter();
    } else if (_body) {
        _body->setWorldTransform(ToBullet(_position, _rotation));
        world.World().updateSingleAabb(&*_body);
    }
}

void PlacedCollider::Enter() {
    auto& world = ColliderWorld::Instance();
    _isDriven = _rigidBody && _shape->IsConvex() && _rigidBody->Driver() == &_collider;
    const float mass = _isDriven ? _rigidBody->Mass() : 0;
    btVector3 inertia(0, 0, 0);
    if (_isDriven) {
        _shape->Collision().calculateLocalInertia(mass, inertia);
        _shape->UseSkin();
    }

    btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, &_shape->Collision(), inertia);
    info.m_startWorldTransform = ToBullet(_position, _rotation);
    _body.emplace(info);
    _body->setUserPointer(this);
    int flags = _body->getCollisionFlags();
    if (_rigidBody && !_isDriven) {
        flags = (flags & ~btCollisionObject::CF_STATIC_OBJECT) | btCollisionObject::CF_KINEMATIC_OBJECT;
    }
    if (_collider.IsTrigger()) flags |= btCollisionObject::CF_NO_CONTACT_RESPONSE;
    _body->setCollisionFlags(flags);
    if (_rigidBody) _body->setActivationState(DISABLE_DEACTIVATION);
    if (_isDriven) {  // fast ones don't pass through thin ones
        btVector3 center;
        btScalar radius;
        _shape->Collision().getBoundingSphere(center, radius);
        _body->setCcdMotionThreshold(radius / 2);
        _body->setCcdSweptSphereRadius(radius / 4);
    }

    world.World().addRigidBody(&*_body, _rigidBody ? Attached : Fixed,
                               _rigidBody ? Attached | Fixed : Attached);
    ++world._bodyCount;
    world._attachedCount += _body->getBroadphaseProxy()->m_collisionFilterGroup == Attached;
    if (_isDriven) world._driven.push_back(this);
}

void PlacedCollider::Leave() {
    if (!_body) return;
    auto& world = ColliderWorld::Instance();
    world._attachedCount -= _body->getBroadphaseProxy()->m_collisionFilterGroup == Attached;
    world.World().removeRigidBody(&*_body);
    _body.reset();
    if (std::exchange(_isDriven, false)) std::erase(world._driven, this);
    if (--world._bodyCount == 0) world._engine.reset();
}

void PlacedCollider::FollowBody() {
    const auto& place = _body->getWorldTransform();
    _position = FromBullet(place.getOrigin());
    _rotation = FromBullet(place.getRotation());
    _isFollowing = true;
    const Vector3 offset = Vector3::Scale(_collider.LocalCenter(), _scale);
    const auto transform = _collider.GetTransform();
    transform->SetPositionAndRotation(_position - _rotation * offset, _rotation);
    transform->LocalToWorld();  // it is known, so the next move is told
    _isFollowing = false;
}

RaycastHit PlacedCollider::ToWorld(const ShapeHit& hit) const {
    return {ToWorld(hit.point), _rotation * hit.normal, hit.distance, &_collider};
}

bool PlacedCollider::Raycast(const Ray& ray, float maxDistance, RaycastHit& hit) const {
    ShapeHit found;
    if (!_shape || !_shape->Raycast(ToLocal(ray), maxDistance, Physics::QueriesHitBackfaces(), found))
        return false;
    hit = ToWorld(found);
    return true;
}

bool PlacedCollider::SphereCast(const Ray& ray, float radius, float maxDistance, RaycastHit& hit) const {
    ShapeHit found;
    if (!_shape ||
        !_shape->SphereCast(ToLocal(ray), radius, maxDistance, Physics::QueriesHitBackfaces(), found)) {
        return false;
    }
    hit = ToWorld(found);
    return true;
}

bool PlacedCollider::OverlapsSphere(const Vector3& center, float radius) const {
    return _shape && _shape->OverlapsSphere(ToLocal(center), radius);
}

bool PlacedCollider::OverlapsBox(const Vector3& center, const Vector3& halfSize,
                                 const Quaternion& rotation) const {
    return _shape && _shape->OverlapsBox(ToLocal(center), _rotation.Inverse() * rotation, halfSize);
}

Bounds PlacedCollider::GetBounds() const {
    if (!_shape) return {_position, {}};
    btVector3 min, max;
    _shape->Collision().getAabb(ToBullet(_position, _rotation), min, max);
    return Bounds::FromMinMax(FromBullet(min), FromBullet(max));
}

// ---- All of them

ColliderWorld& ColliderWorld::Instance() {
    // Outlives the colliders of a program that ends without a clean end.
    static auto& world = *new ColliderWorld;
    return world;
}

ColliderWorld::ColliderWorld() {
    FrameLoop::AddStep(LoopTiming::FixedUpdate, 1000, [] {
        if (Physics::IsAutoSimulating()) Physics::Simulate(Time::FixedDelta());
    });
}

btDiscreteDynamicsWorld& ColliderWorld::World() {
    if (!_engine) {
        _engine = std::make_unique<Engine>();
        _engine->world.setForceUpdateAllAabbs(false);
        _engine->world.setGravity({0, -9.81f, 0});
        _engine->dispatcher.setNearCallback(&ColliderWorld::Meet);
    }
    return _engine->world;
}

void ColliderWorld::Refresh() {
    for (size_t i = 0; i < _stale.size(); ++i) {
        auto* placed = _stale[i];
        if (!placed) continue;
        placed->_staleSlot = -1;
        placed->Update();
    }
    _stale.clear();
}

RigidBody* ColliderWorld::FindBody(const SceneObject* object) const {
    if (_bodies.empty()) return nullptr;
    for (; object; object = object->Parent().Get()) {
        const auto found = _bodies.find(object);
        if (found != _bodies.end()) return found->second;
    }
    return nullptr;
}

void ColliderWorld::Take(const btBroadphaseProxy& proxy, int layerMask, QueryTriggerInteraction triggers) {
    const auto& object = *static_cast<const btCollisionObject*>(proxy.m_clientObject);
    auto* placed = static_cast<PlacedCollider*>(object.getUserPointer());
    if (placed->IsHitBy(layerMask, triggers)) _found.push_back({placed->Order(), placed});
}

// Takes all that the tree comes upon.
template <class Callback>
struct ColliderWorld::Taker final : Callback {
    Taker(ColliderWorld& world, int layerMask, QueryTriggerInteraction triggers)
        : world(world), layerMask(layerMask), triggers(triggers) {}
    bool process(const btBroadphaseProxy* proxy) override {
        world.Take(*proxy, layerMask, triggers);
        return true;
    }

    ColliderWorld& world;
    int layerMask;
    QueryTriggerInteraction triggers;
};

std::span<const ColliderWorld::Found> ColliderWorld::Sorted() {
    std::ranges::sort(_found, {}, &Found::order);
    return _found;
}

std::span<const ColliderWorld::Found> ColliderWorld::Near(const Bounds& box, int layerMask,
                                                          QueryTriggerInteraction triggers) {
    Refresh();
    _found.clear();
    if (!_engine) return _found;
    Taker<btBroadphaseAabbCallback> taker(*this, layerMask, triggers);
    _engine->tree.aabbTest(ToBullet(box.Min()), ToBullet(box.Max()), taker);
    return Sorted();
}

std::span<const ColliderWorld::Found> ColliderWorld::Along(const Ray& ray, float radius, float maxDistance,
                                                           int layerMask, QueryTriggerInteraction triggers) {
    Refresh();
    _found.clear();
    if (!_engine) return _found;
    Taker<btBroadphaseRayCallback> taker(*this, layerMask, triggers);
    taker.m_lambda_max = maxDistance;
    for (int axis = 0; axis < 3; ++axis) {
        const float way = ray.direction[axis];
        taker.m_rayDirectionInverse[axis] = std::abs(way) < 1e-18f ? 1e18f : 1 / way;
        taker.m_signs[axis] = taker.m_rayDirectionInverse[axis] < 0;
    }
    const btVector3 reach(radius, radius, radius);
    _engine->tree.rayTest(ToBullet(ray.origin), ToBullet(ray.GetPoint(1)), taker, -reach, reach);
    return Sorted();
}

void ColliderWorld::Simulate(float seconds) {
    Refresh();
    if (!_engine || !(seconds > 0)) return;
    if (_attachedCount > 0) _engine->world.stepSimulation(seconds, 0);  // which walks over all that are fixed
    for (auto* placed : _driven) placed->FollowBody();
    UpdateContacts();
}

void Physics::SetPassing(int layer, int otherLayers) {
    ColliderWorld::Instance().SetPassing(layer, otherLayers);
}

// The boxes of the two overlap.
void ColliderWorld::Meet(btBroadphasePair& pair, btCollisionDispatcher& dispatcher,
                         const btDispatcherInfo& info) {
    const auto layerOf = [](const btBroadphaseProxy& proxy) {
        const auto& object = *static_cast<const btCollisionObject*>(proxy.m_clientObject);
        return static_cast<PlacedCollider*>(object.getUserPointer())->Owner().GetSceneObject()->Layer();
    };
    const int a = layerOf(*pair.m_pProxy0), b = layerOf(*pair.m_pProxy1);
    const auto& passing = Instance()._passing;
    if (Layers::Contains(passing[size_t(a)], b) || Layers::Contains(passing[size_t(b)], a)) return;
    btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
}

void ColliderWorld::FindContacts(const Contacts& before, Contacts& now) const {
    const auto wasThere = [&](uint64_t first, uint64_t second) {
        const auto place = std::ranges::lower_bound(before, std::pair(first, second), {}, &Contact::Key);
        return place != before.end() && place->Key() == std::pair(first, second);
    };
    const auto& dispatcher = _engine->dispatcher;
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        const auto& manifold = *dispatcher.getManifoldByIndexInternal(i);
        const auto* a = static_cast<PlacedCollider*>(manifold.getBody0()->getUserPointer());
        const auto* b = static_cast<PlacedCollider*>(manifold.getBody1()->getUserPointer());
        if (a->AttachedBody() == b->AttachedBody()) continue;
        if (a->Order() > b->Order()) std::swap(a, b);
        const float reach = wasThere(a->Order(), b->Order()) ? c_contactSlack : 0;
        bool touches = false;
        for (int p = 0; p < manifold.getNumContacts(); ++p) {
            touches = touches || manifold.getContactPoint(p).getDistance() <= reach;
        }
        if (touches) now.push_back({a->Order(), b->Order(), &a->Owner(), &b->Owner()});
    }
    std::ranges::sort(now, {}, &Contact::Key);
}

namespace {

using ContactCall = void (IContactListener::*)(const Ptr<Collider>&);

void TellObject(const Ptr<SceneObject>& object, ContactCall call, const Ptr<Collider>& other) {
    if (!object) return;
    for (const auto& listener : object->GetComponents<IContactListener>()) {
        if (listener) RunHook([&] { (listener.Get()->*call)(other); });
    }
}

void TellOne(const Ptr<Collider>& collider, const Ptr<Collider>& other, ContactCall call) {
    const auto object = collider->GetSceneObject();
    const auto body = collider->AttachedBody();
    TellObject(object, call, other);
    if (body && body->GetSceneObject() != object) TellObject(body->GetSceneObject(), call, other);
}

void TellBoth(const Ptr<Collider>& a, const Ptr<Collider>& b, ContactCall contact, ContactCall trigger) {
    if (!a || !b || !a->IsActiveAndEnabled() || !b->IsActiveAndEnabled()) return;
    const auto call = a->IsTrigger() || b->IsTrigger() ? trigger : contact;
    TellOne(a, b, call);
    if (a && b) TellOne(b, a, call);
}

}  // namespace

void ColliderWorld::UpdateContacts() {
    ContactLists lists = std::move(_lists);  // listeners may let time pass themselves
    lists.before.swap(_contacts);
    FindContacts(lists.before, _contacts);
    std::ranges::set_difference(lists.before, _contacts, std::back_inserter(lists.ended), {}, &Contact::Key,
                                &Contact::Key);
    std::ranges::set_difference(_contacts, lists.before, std::back_inserter(lists.begun), {}, &Contact::Key,
                                &Contact::Key);
    for (const auto& contact : lists.ended) {
        TellBoth(contact.a, contact.b, &IContactListener::OnContactEnded, &IContactListener::OnTriggerLeft);
    }
    for (const auto& contact : lists.begun) {
        TellBoth(contact.a, contact.b, &IContactListener::OnContactBegan,
                 &IContactListener::OnTriggerEntered);
    }
    for (auto* list : {&lists.before, &lists.ended, &lists.begun}) list->clear();
    _lists = std::move(lists);
}

}  // namespace platform
