#pragma once

#include "framework/Platform.h"
#include "platform/scene/Transform.h"

namespace platform {
class Animator;
}

namespace game::screens {

// Turns the camera around a diorama, under the player's finger and on by itself.
class DioramaCameraController final : public Component {
public:
    enum class Motion { Normal = 0, Editing = 1 };
    struct RotateConfigParam {
        float Attenuation = 0.9f;  // of the speed, in a second
        float StoppingVelocity = 5;
        float VelocityLimit = 100;  // degrees a second
        float RotateRate = 5;
        float VelocityRate = 5;
    };

    RotateConfigParam RotateConfig;
    bool IsTurnable = true;

    void PlayMotion(Motion movement);
    void Rotate(float amount);
    void RotateToDecelerate(float velocity);
    void ResetRotate() { _velocity = 0; }
    void ResetPosition();  // as it was at the start
    void EnableAnimator(bool enable);
    void SetFocusPoint(const Vector3& focus) { _focusPoint = focus; }
    float Velocity() const { return _velocity; }

protected:
    void OnCreated() override;
    void OnLateUpdate() override;

private:
    void Turn(float degrees);

    Ptr<Animator> _animator;
    Ptr<Transform> _root;  // above the camera; this is what moves
    Vector3 _initialPosition, _focusPoint;
    Quaternion _initialRotation;
    float _velocity = 0;  // degrees a second; 0 when it stands
};

}  // namespace game::screens
