/*
 * Puts an object into the collider world as a body, and passes impulses and velocity between the
 * program and Bullet. The Bullet body is reached through the placement of a collider, so both
 * calls refresh that world first and then go through the first active collider on the object
 * itself.
 */
#include "platform/physics/RigidBody.h"

#include "platform/physics/BulletMath.h"
#include "platform/physics/ColliderWorld.h"
#include "platform/template/Template.h"

namespace platform {

namespace {

const ComponentType<RigidBody> s_rigidBody;

}  // namespace

void RigidBody::OnEnabled() {
    ColliderWorld::Instance().Add(*this, *GetSceneObject());
    TellColliders();
}

void RigidBody::OnDisabled() {
    ColliderWorld::Instance().Remove(*GetSceneObject().Get());
    TellColliders();
}

void RigidBody::TellColliders() {
    // Colliders further down are told too, since this body counts for them as well.
    for (const auto& collider : GetSceneObject().Get()->GetComponentsInChildren<Collider>(true)) {
        collider->ShapeChanged();
    }
}

void RigidBody::SetKinematic(bool kinematic) {
    if (kinematic == _kinematic) return;
    _kinematic = kinematic;
    TellColliders();
}

Ptr<Collider> RigidBody::Driver() const {
    if (_kinematic) return nullptr;
    for (const auto& collider : GetSceneObject()->GetComponents<Collider>()) {
        if (collider->IsActiveAndEnabled()) return collider;
    }
    return nullptr;
}

void RigidBody::AddImpulse(const Vector3& impulse) {
    ColliderWorld::Instance().Refresh();
    const auto driver = Driver();
    // The driver can still be without a body after the refresh; the impulse is then dropped, not
    // kept for later.
    if (driver && driver->_placed->Body()) driver->_placed->Body()->applyCentralImpulse(ToBullet(impulse));
}

Vector3 RigidBody::Velocity() const {
    ColliderWorld::Instance().Refresh();
    const auto driver = Driver();
    if (!driver || !driver->_placed->Body()) return {};
    return FromBullet(driver->_placed->Body()->getLinearVelocity());
}

}  // namespace platform
