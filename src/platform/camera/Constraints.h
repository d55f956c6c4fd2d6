#pragma once

#include "platform/math/Quaternion.h"
#include "platform/scene/Component.h"
#include "platform/scene/Transform.h"
#include "platform/template/Serialized.h"

namespace platform {

// Turns its object, mostly a camera, towards a target.
class LookAtConstraint final : public Component {
public:
    void SetTarget(Ptr<Transform> target) { _target = std::move(target); }
    float Weight() const { return _weight; }  // 0 keeps the rotation that it began with
    void SetWeight(float weight) { _weight = weight; }

protected:
    void OnCreated() override { _atRest = GetTransform()->LocalRotation(); }
    void OnLateUpdate() override;

private:
    Serialized<Transform> _target{"target", Optional};
    Serialized<float> _weight{"weight", 1.0f};
    Quaternion _atRest;
};

// Keeps its object at a distance from a target, and catches up smoothly.
class FollowConstraint final : public Component {
public:
    void SetTarget(Ptr<Transform> target) { _target = std::move(target); }
    void SetOffset(const Vector3& offset) { _offset = offset; }  // in the world
    void SetSmoothSeconds(float seconds) { _smoothSeconds = seconds; }

protected:
    void OnLateUpdate() override;

private:
    Serialized<Transform> _target{"target", Optional};
    Serialized<Vector3> _offset{"offset"};
    Serialized<float> _smoothSeconds{"smoothSeconds"};  // about the time that it takes to get there
    Vector3 _velocity;
};

}  // namespace platform
