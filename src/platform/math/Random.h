#pragma once

#include <cstdint>

#include "platform/math/Quaternion.h"

// The one global generator of the program, for the main thread. Seeded streams that others must be able to
// repeat are objects of their own. Each function always takes the same number of draws.
namespace platform::Random {

void Seed(uint32_t seed);  // from now on the same numbers on every run; without it they differ

float Value();                            // 0 to 1, both possible
float Range(float min, float max);        // both ends possible
int32_t Range(int32_t min, int32_t max);  // never the upper end, unless both are equal

Vector2 InsideUnitCircle();
Vector3 InsideUnitSphere();
Vector3 OnUnitSphere();
Quaternion Rotation();  // every turn is as likely

}  // namespace platform::Random
