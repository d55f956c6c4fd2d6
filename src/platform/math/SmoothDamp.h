#pragma once

#include "platform/math/Maths.h"

namespace platform {

// The numbers of one smoothing step, shared by floats and vectors.
struct SmoothStep {
    float smoothTime;
    float deltaTime;
    float omega;
    float decay;

    SmoothStep(float wantedTime, float deltaTime)
        : smoothTime(Maths::Max(0.0001f, wantedTime)), deltaTime(deltaTime), omega(2.0f / smoothTime) {
        const float x = omega * deltaTime;
        decay = 1.0f / (1.0f + x + 0.48f * x * x + 0.235f * x * x * x);
    }

    // The next value on the way to the goal, from a distance of `change`.
    template <class T>
    T Advance(T goal, T change, T& velocity) const {
        const T pull = (velocity + change * omega) * deltaTime;
        velocity = (velocity - pull * omega) * decay;
        return goal + (change + pull) * decay;
    }
};

}  // namespace platform
