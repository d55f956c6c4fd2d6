#include "platform/math/Maths.h"

#include "platform/math/SmoothDamp.h"

namespace platform::Maths {

bool Approximately(float a, float b) {
    return std::abs(b - a) < Max(1e-6f * Max(std::abs(a), std::abs(b)), Epsilon * 8);
}

float Repeat(float value, float length) {
    return Clamp(value - std::floor(value / length) * length, 0.0f, length);
}

float PingPong(float value, float length) { return length - std::abs(Repeat(value, length * 2) - length); }

float DeltaAngle(float from, float to) {
    const float delta = Repeat(to - from, 360);
    return delta > 180 ? delta - 360 : delta;
}

float LerpAngle(float from, float to, float t) { return from + DeltaAngle(from, to) * Clamp01(t); }

float MoveTowards(float current, float target, float maxDelta) {
    if (std::abs(target - current) <= maxDelta) return target;
    return current + Sign(target - current) * maxDelta;
}

float MoveTowardsAngle(float current, float target, float maxDelta) {
    const float delta = DeltaAngle(current, target);
    if (-maxDelta < delta && delta < maxDelta) return target;
    return MoveTowards(current, current + delta, maxDelta);
}

float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime,
                 float maxSpeed) {
    if (deltaTime <= 0) return current;
    const SmoothStep step(smoothTime, deltaTime);
    const float limit = maxSpeed * step.smoothTime;
    const float change = Clamp(current - target, -limit, limit);
    const float next = step.Advance(current - change, change, velocity);
    if ((target - current > 0) != (next > target)) return next;
    velocity = 0;
    return target;
}

int32_t FloorToInt(float value) { return ToInt(std::floor(value)); }
int32_t CeilToInt(float value) { return ToInt(std::ceil(value)); }
int32_t RoundToInt(float value) { return ToInt(std::nearbyint(value)); }

}  // namespace platform::Maths
