#include "platform/math/Random.h"

#include <random>

namespace platform::Random {

namespace {

// Xorshift with 128 bits of state.
struct Generator {
    uint32_t state[4];

    explicit Generator(uint32_t seed) {
        for (auto& word : state) {
            word = seed;
            seed = seed * 1812433253u + 1;
        }
    }

    uint32_t Next() {
        const uint32_t mixed = state[0] ^ (state[0] << 11);
        state[0] = state[1];
        state[1] = state[2];
        state[2] = state[3];
        return state[3] = state[3] ^ (state[3] >> 19) ^ mixed ^ (mixed >> 8);
    }
};

Generator& TheGenerator() {
    static Generator generator(std::random_device{}());
    return generator;
}

}  // namespace

void Seed(uint32_t seed) { TheGenerator() = Generator(seed); }

float Value() { return static_cast<float>(TheGenerator().Next() & 0x7fffff) / 0x7fffff; }

float Range(float min, float max) {
    const float value = Maths::LerpUnclamped(min, max, Value());
    return min < max ? Maths::Clamp(value, min, max) : Maths::Clamp(value, max, min);
}

int32_t Range(int32_t min, int32_t max) {
    const uint32_t draw = TheGenerator().Next();
    if (min == max) return min;
    const auto span = min < max ? static_cast<uint32_t>(max) - static_cast<uint32_t>(min)
                                : static_cast<uint32_t>(min) - static_cast<uint32_t>(max);
    const uint32_t step = draw % span;
    return static_cast<int32_t>(min < max ? static_cast<uint32_t>(min) + step
                                          : static_cast<uint32_t>(min) - step);
}

Vector2 InsideUnitCircle() {
    const float angle = Range(0.0f, 2 * Maths::PI);
    const float radius = std::sqrt(Value());
    return {std::cos(angle) * radius, std::sin(angle) * radius};
}

Vector3 OnUnitSphere() {
    const float z = Range(-1.0f, 1.0f);
    const float angle = Range(0.0f, 2 * Maths::PI);
    const float radius = std::sqrt(1 - z * z);
    return {std::cos(angle) * radius, std::sin(angle) * radius, z};
}

Vector3 InsideUnitSphere() {
    const Vector3 direction = OnUnitSphere();
    return direction * std::cbrt(Value());
}

Quaternion Rotation() {
    const float share = Value();
    const float a = Range(0.0f, 2 * Maths::PI);
    const float b = Range(0.0f, 2 * Maths::PI);
    const float low = std::sqrt(1 - share), high = std::sqrt(share);
    return {low * std::sin(a), low * std::cos(a), high * std::sin(b), high * std::cos(b)};
}

}  // namespace platform::Random
