#include "platform/camera/FollowingView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/camera/Camera.h"
#include "platform/math/Maths.h"
#include "platform/scene/Transform.h"

namespace platform {

void FollowingView::Follow(const Camera& camera, float pictureHeight) {
    constexpr float c_distance = 20;      // of what is looked at
    constexpr float c_unseenStep = 0.4f;  // pixels
    constexpr float c_firstStep = 1.5f, c_leastStep = 0.7f, c_mostStep = 200;
    const bool isSame = std::exchange(_camera, &camera) == &camera;
    const float pixelsOfUnit =
        pictureHeight / (2 * c_distance * std::tan(camera.FieldOfView() * Maths::Deg2Rad / 2));
    const Matrix4x4 toCamera = camera.WorldToCamera();
    const auto place = camera.GetTransform();
    // How far something in the middle and something at the border have moved in the picture.
    const auto stepFrom = [&](const Matrix4x4& before) {
        float step = 0;
        for (const Vector3& ahead : {Vector3{0, 0, c_distance}, Vector3{c_distance / 4, 0, c_distance}}) {
            const Vector3 there = place->Position() + place->Rotation() * ahead;
            step = std::max(step, Vector3::Distance(before.MultiplyPoint3x4(there), ahead));
        }
        return step * pixelsOfUnit;
    };
    const float step = stepFrom(std::exchange(_last, toCamera));
    const bool isStep = isSame && step > (IsGliding() ? c_leastStep : c_firstStep) && step < c_mostStep;
    _steps = isStep ? _steps + 1 : 0;
    if (!isSame || stepFrom(_drawn) > c_unseenStep) _drawn = toCamera;
}

}  // namespace platform
