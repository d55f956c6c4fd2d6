#pragma once

#include <cmath>
#include <cstdint>
#include <limits>

#include "platform/math/Rounding.h"

// Plain functions on numbers. Everything is computed in float and in the written order, so that results are
// the same on every run.
namespace platform::Maths {

inline constexpr float PI = 3.1415927f;
inline constexpr float Deg2Rad = 0.017453292f;
inline constexpr float Rad2Deg = 57.29578f;
inline constexpr float Infinity = std::numeric_limits<float>::infinity();
inline constexpr float Epsilon = std::numeric_limits<float>::denorm_min();  // the smallest positive float

template <class T>
constexpr T Min(T a, T b) {
    return b < a ? b : a;
}
template <class T>
constexpr T Max(T a, T b) {
    return a < b ? b : a;
}
template <class T>
constexpr T Clamp(T value, T min, T max) {
    return value < min ? min : value > max ? max : value;
}
constexpr float Clamp01(float value) { return Clamp(value, 0.0f, 1.0f); }
constexpr float Sign(float value) { return value >= 0 ? 1.0f : -1.0f; }  // 1 for zero

constexpr float LerpUnclamped(float a, float b, float t) { return a + (b - a) * t; }
constexpr float Lerp(float a, float b, float t) { return LerpUnclamped(a, b, Clamp01(t)); }

// Equal but for rounding: 1e-6 of the larger magnitude, or 8 times the smallest positive float.
bool Approximately(float a, float b);

float Repeat(float value, float length);    // in [0, length)
float PingPong(float value, float length);  // up and down between 0 and length
float DeltaAngle(float from, float to);     // the shortest turn in degrees, above -180 and at most 180
float LerpAngle(float from, float to, float t);
float MoveTowards(float current, float target, float maxDelta);
float MoveTowardsAngle(float current, float target, float maxDelta);

// One step of critically damped smoothing; the velocity is the state that the caller keeps between steps.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime,
                 float maxSpeed = Infinity);

using platform::ToInt;  // cuts the fraction
int32_t FloorToInt(float value);
int32_t CeilToInt(float value);
int32_t RoundToInt(float value);  // halves go to the even neighbour

}  // namespace platform::Maths
