#include "screens/diorama/DioramaCameraController.h"

#include <algorithm>
#include <cmath>

#include "framework/core/TimeEx.h"
#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Template.h"

namespace game::screens {

static const ComponentType<DioramaCameraController> s_dioramaCameraController;

void DioramaCameraController::OnCreated() {
    _animator = GetComponent<Animator>();
    auto root = GetSceneObject()->Parent();
    if (!root) {
        root = SceneObject::Create("CameraRoot");
        GetSceneObject()->SetParent(root);
    }
    _root = root->GetTransform();
    _initialPosition = _root->Position();
    _initialRotation = _root->Rotation();
}

void DioramaCameraController::PlayMotion(Motion movement) {
    if (_animator)
        _animator->Play(movement == Motion::Editing ? AnimationParam::AnimatorHash_In
                                                    : AnimationParam::AnimatorHash_Out);
}
void DioramaCameraController::EnableAnimator(bool enable) {
    if (_animator) _animator->SetEnabled(enable);
}
void DioramaCameraController::ResetPosition() {
    if (_root) _root->SetPositionAndRotation(_initialPosition, _initialRotation);
}

void DioramaCameraController::Turn(float degrees) {
    if (_root) _root->RotateAround(_focusPoint, Vector3::Up, degrees);
}
void DioramaCameraController::Rotate(float amount) {
    _velocity = 0;
    if (IsTurnable) Turn(RotateConfig.RotateRate * amount);
}
void DioramaCameraController::RotateToDecelerate(float velocity) {
    _velocity = std::clamp(RotateConfig.VelocityRate * velocity, -RotateConfig.VelocityLimit,
                           RotateConfig.VelocityLimit);
}
void DioramaCameraController::OnLateUpdate() {
    if (_velocity == 0) return;
    if (!IsTurnable) return ResetRotate();
    const float seconds = TimeEx::GameDeltaTime();
    _velocity *= std::pow(1 - RotateConfig.Attenuation, seconds);
    Turn(_velocity * seconds);
    if (std::abs(_velocity) <= RotateConfig.StoppingVelocity) _velocity = 0;
}

}  // namespace game::screens
