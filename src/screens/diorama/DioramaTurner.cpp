/*
 * Turns finger movement into signed rotation of a DioramaCameraController, which is taken from the
 * camera's object or added there. Velocity supplies the sign and size both for the held finger and
 * for the run-out after release.
 */
#include "screens/diorama/DioramaTurner.h"

#include "framework/core/TimeEx.h"
#include "platform/scene/SceneObject.h"
#include "screens/diorama/DioramaCameraController.h"
#include "ui/input/IGameInputService.h"

namespace game::screens {

DioramaTurner::DioramaTurner(const Ptr<Camera>& camera, const Vector3& center)
    : _camera(camera),
      _center(center),
      _controller(camera->GetSceneObject()->GetOrAddComponent<DioramaCameraController>()) {
    _controller->SetFocusPoint(center);
}

void DioramaTurner::Press(const ui::IGameInputService& input) const {
    // The velocity is per second here, so it is scaled to the frame; Release passes it unscaled.
    _controller->Rotate(Velocity(input) * TimeEx::GameDeltaTime());
}
void DioramaTurner::Release(const ui::IGameInputService& input) const {
    _controller->RotateToDecelerate(Velocity(input));
}
void DioramaTurner::Reset() const {
    _controller->ResetRotate();
    _controller->ResetPosition();
}

float DioramaTurner::Velocity(const ui::IGameInputService& input) const {
    const Vector3 center = _camera->WorldToScreenPoint(_center);
    const Vector2 finger = input.CurrentTouchPos(), way = input.InputVelocity();
    // Circling anticlockwise counts as positive, with y growing upwards. For centre (100, 100),
    // movement (3, 4) gives 3 + 4 = 7 at finger (150, 80), but -3 - 4 = -7 at (50, 150).
    return (center.y >= finger.y ? way.x : -way.x) + (center.x <= finger.x ? way.y : -way.y);
}

}  // namespace game::screens
