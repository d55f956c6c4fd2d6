/*
 * Turns a 2D direction into a rotation about z, measured from up.
 */
#include "framework/math/VectorExtension.h"

namespace game {

float Repeat360(float t) { return Maths::Clamp(t - std::floor(t / 360) * 360, 0.0f, 360.0f); }

float GetVector2RotationEulerZ(Vector2 velocity) {
    if (velocity == Vector2::Zero) return 0;
    // Atan2 measures from +x, so up (90) becomes 0, and +x (0) becomes -90, then 270.
    return Repeat360(std::atan2(velocity.y, velocity.x) * Maths::Rad2Deg - 90);
}

Quaternion GetVector2Rotation(Vector2 velocity) {
    return Quaternion::Euler(0, 0, GetVector2RotationEulerZ(velocity));
}

}  // namespace game
