#pragma once

#include "platform/math/Quaternion.h"

namespace game::world {

// Turns towards a target, fast at first and slower near it.
class SmoothRotation {
public:
    SmoothRotation(float rotationSpeed, const platform::Quaternion& startRotation)
        : _rotationSpeed(rotationSpeed), _current(startRotation), _target(startRotation) {}

    void SetRotationSpeed(float speed) { _rotationSpeed = speed; }  // the share of the turn made in a second
    void SetTargetRotation(const platform::Quaternion& rotation) { _target = rotation; }
    const platform::Quaternion& GetCurrentRotation() const { return _current; }
    void UpdateByFrame();
    bool IsRotationCompleted() const;

private:
    float _rotationSpeed;
    platform::Quaternion _current, _target;
};

}  // namespace game::world
