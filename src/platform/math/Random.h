#pragma once

#include <cstdint>

#include "platform/math/Quaternion.h"

// Random numbers. The plain functions draw from the one global generator of the program, for the main thread.
// Each function always takes the same number of draws.
namespace platform::Random {

// A stream of its own: the same seed gives the same numbers on every machine.
class Generator {
public:
    explicit Generator(uint32_t seed);

    uint32_t Next();
    float Value();                            // 0 to 1, both possible
    float Range(float min, float max);        // both ends possible
    int32_t Range(int32_t min, int32_t max);  // never the upper end, unless both are equal

    Vector2 InsideUnitCircle();
    Vector3 InsideUnitSphere();
    Vector3 OnUnitSphere();
    Quaternion Rotation();  // every turn is as likely

private:
    uint32_t _state[4];
};

void Seed(uint32_t seed);  // from now on the same numbers on every run; without it they differ

float Value();
float Range(float min, float max);
int32_t Range(int32_t min, int32_t max);
Vector2 InsideUnitCircle();
Vector3 InsideUnitSphere();
Vector3 OnUnitSphere();
Quaternion Rotation();

}  // namespace platform::Random
