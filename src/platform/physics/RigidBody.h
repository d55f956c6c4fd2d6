#pragma once

#include "platform/physics/Collider.h"

namespace platform {

// Lets the colliders of its object and below it meet others: contacts are told only where a body takes part.
// A kinematic one is moved by the program; any other falls, bounces and takes the shape of the first collider
// of its own object.
class RigidBody final : public Component {
public:
    void SetKinematic(bool kinematic);
    float Mass() const { return _mass; }

    void AddImpulse(const Vector3& impulse);  // nothing for a kinematic one
    Vector3 Velocity() const;                 // zero for a kinematic one
    Ptr<Collider> Driver() const;             // the collider that it falls with; none for a kinematic one

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void TellColliders();

    Serialized<bool> _kinematic{"isKinematic"};
    Serialized<float> _mass{"mass", 1.0f};
};

// For components that want to hear of contacts: those beside a collider and those beside its rigid body. The
// end is not told when one of the two was switched off.
struct IContactListener {
    virtual ~IContactListener() = default;
    virtual void OnContactBegan(const Ptr<Collider>& other) {}
    virtual void OnContactEnded(const Ptr<Collider>& other) {}
    virtual void OnTriggerEntered(const Ptr<Collider>& other) {}  // one of the two is a trigger
    virtual void OnTriggerLeft(const Ptr<Collider>& other) {}
};

}  // namespace platform
