/*
 * Turns the words of a xorshift state into floats, integers, points and rotations. Every result
 * comes from Next, often by way of Value and Range, so changing the number or order of draws
 * changes what a seed yields. The plain functions forward to one shared generator, which is seeded
 * from std::random_device on first use and replaced whole by Seed.
 */
#include "platform/math/Random.h"

#include <random>

namespace platform::Random {

namespace {

Generator& Global() {
    static Generator generator(std::random_device{}());
    return generator;
}

}  // namespace

Generator::Generator(uint32_t seed) {
    // The added 1 keeps the four words from all being 0, a state in which Next would return 0
    // forever: seed 0 starts with the words 0 and 1.
    for (auto& word : _state) {
        word = seed;
        seed = seed * 1812433253u + 1;
    }
}

// Xorshift with 128 bits of state.
uint32_t Generator::Next() {
    const uint32_t mixed = _state[0] ^ (_state[0] << 11);
    _state[0] = _state[1];
    _state[1] = _state[2];
    _state[2] = _state[3];
    return _state[3] = _state[3] ^ (_state[3] >> 19) ^ mixed ^ (mixed >> 8);
}

float Generator::Value() { return static_cast<float>(Next() & 0x7fffff) / 0x7fffff; }

float Generator::Range(float min, float max) {
    // Rounding can carry the mix slightly past an end, so it is clamped, with the bounds swapped
    // when min is the larger.
    const float value = Maths::LerpUnclamped(min, max, Value());
    return min < max ? Maths::Clamp(value, min, max) : Maths::Clamp(value, max, min);
}

int32_t Generator::Range(int32_t min, int32_t max) {
    // Drawn before the test, so that equal bounds use up one draw as well.
    const uint32_t draw = Next();
    if (min == max) return min;
    // Unsigned differences hold even the widest span without overflow. Range(3, 7) gives 3 to 6,
    // and Range(7, 3) gives 7 down to 4.
    const auto low = static_cast<uint32_t>(min), high = static_cast<uint32_t>(max);
    return static_cast<int32_t>(min < max ? low + draw % (high - low) : low - draw % (low - high));
}

Vector2 Generator::InsideUnitCircle() {
    const float angle = Range(0.0f, 2 * Maths::PI);
    // Half the radius encloses a quarter of the area; the square root makes up for that and
    // spreads the points evenly.
    const float radius = std::sqrt(Value());
    return {std::cos(angle) * radius, std::sin(angle) * radius};
}

Vector3 Generator::OnUnitSphere() {
    // Slices of equal height have equal area on a sphere, so an even z spreads the points evenly.
    // Range keeps z within -1 and 1, so the root below never gets a negative number.
    const float z = Range(-1.0f, 1.0f);
    const float angle = Range(0.0f, 2 * Maths::PI);
    const float radius = std::sqrt(1 - z * z);
    return {std::cos(angle) * radius, std::sin(angle) * radius, z};
}

Vector3 Generator::InsideUnitSphere() {
    const Vector3 direction = OnUnitSphere();
    // Half the radius encloses an eighth of the volume, hence the cube root.
    return direction * std::cbrt(Value());
}

Quaternion Generator::Rotation() {
    const float share = Value();
    const float a = Range(0.0f, 2 * Maths::PI);
    const float b = Range(0.0f, 2 * Maths::PI);
    // The squares of low and high add up to 1, so the result has length 1 without normalizing.
    const float low = std::sqrt(1 - share), high = std::sqrt(share);
    return {low * std::sin(a), low * std::cos(a), high * std::sin(b), high * std::cos(b)};
}

void Seed(uint32_t seed) { Global() = Generator(seed); }

float Value() { return Global().Value(); }
float Range(float min, float max) { return Global().Range(min, max); }
int32_t Range(int32_t min, int32_t max) { return Global().Range(min, max); }
Vector2 InsideUnitCircle() { return Global().InsideUnitCircle(); }
Vector3 InsideUnitSphere() { return Global().InsideUnitSphere(); }
Vector3 OnUnitSphere() { return Global().OnUnitSphere(); }
Quaternion Rotation() { return Global().Rotation(); }

}  // namespace platform::Random
