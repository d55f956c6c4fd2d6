#include "platform/camera/Constraints.h"

#include "platform/task/Time.h"
#include "platform/template/Template.h"

namespace platform {

static const ComponentType<LookAtConstraint> s_lookAtConstraintType;
static const ComponentType<FollowConstraint> s_followConstraintType;

void LookAtConstraint::OnLateUpdate() {
    if (!_target) return;
    const auto transform = GetTransform();
    const Vector3 way = _target->Position() - transform->Position();
    if (way.SqrMagnitude() < 1e-10f) return;
    transform->SetLocalRotation(_atRest);
    transform->SetRotation(
        Quaternion::Slerp(transform->Rotation(), Quaternion::LookRotation(way, Vector3::Up), _weight));
}

void FollowConstraint::OnLateUpdate() {
    if (!_target) return;
    const auto transform = GetTransform();
    const Vector3 wanted = _target->Position() + _offset;
    if (_smoothSeconds <= 0) return transform->SetPosition(wanted);
    if (Time::Delta() <= 0) return;
    transform->SetPosition(
        Vector3::SmoothDamp(transform->Position(), wanted, _velocity, _smoothSeconds, Time::Delta()));
}

}  // namespace platform
