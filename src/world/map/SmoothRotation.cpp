/*
 * Moves the current rotation a share of the remaining way to its target each frame, and reports
 * when little is left.
 */
#include "world/map/SmoothRotation.h"

#include <algorithm>

#include "framework/Platform.h"
#include "platform/task/Time.h"

namespace game::world {

void SmoothRotation::UpdateByFrame() {
    // The clamp prevents overshooting: speed 5 turns half of the rest in 0.1 seconds, and all of
    // it in 0.3.
    _current = Quaternion::Lerp(_current, _target, std::clamp(_rotationSpeed * Time::Delta(), 0.0f, 1.0f));
}

bool SmoothRotation::IsRotationCompleted() const {
    constexpr float c_tolerance = 0.1f;  // degrees
    return Quaternion::Angle(_current, _target) < c_tolerance;
}

}  // namespace game::world
