#pragma once

#include <array>
#include <cstdint>

namespace game::battle {

// A subtractive generator whose sequence is the same for a seed everywhere.
class SeededRandom {
public:
    explicit SeededRandom(int32_t seed);

    int32_t NextInt();                                        // 0 to 2147483646
    double NextUnit() { return NextInt() * c_scale; }         // from 0 to below 1
    int32_t NextBelow(int32_t maxValue);                      // throws ArgumentOutOfRangeException below 0
    int32_t NextInRange(int32_t minValue, int32_t maxValue);  // the largest excluded; draws in any case

private:
    static constexpr int32_t c_largest = 2147483647;
    static constexpr double c_scale = 1.0 / c_largest;

    std::array<int32_t, 56> _state{};  // the first is never used
    int _next = 0;
    int _nextp = 21;
};

}  // namespace game::battle
