/*
 * Produces a repeatable sequence of integers by subtracting entries of a table of 55 numbers from
 * each other. The constructor fills and mixes the table from the seed, and NextInt replaces one
 * entry per draw. The range functions scale such draws, so each call moves the shared sequence on.
 */
#include "battle/mapgen/SeededRandom.h"

#include <cstdlib>
#include <string>

#include "platform/object/Exception.h"

namespace game::battle {

SeededRandom::SeededRandom(int32_t seed) {
    constexpr int32_t c_seed = 161803398;
    // INT32_MIN has no positive counterpart, so std::abs can't be used for it.
    int32_t mj = c_seed - (seed == INT32_MIN ? c_largest : std::abs(seed));
    int32_t mk = 1;
    _state[55] = mj;
    for (int i = 1; i < 55; ++i) {
        // 21 and 55 share no factor, so this visits each of the places 1 to 54 once.
        const int at = 21 * i % 55;
        _state[at] = mk;
        mk = mj - mk;
        if (mk < 0) mk += c_largest;
        mj = _state[at];
    }
    for (int round = 0; round < 4; ++round) {
        for (int i = 1; i < 56; ++i) {
            _state[i] -= _state[1 + (i + 30) % 55];
            if (_state[i] < 0) _state[i] += c_largest;
        }
    }
}

int32_t SeededRandom::NextInt() {
    if (++_next == 56) _next = 1;
    if (++_nextp == 56) _nextp = 1;
    int32_t sample = _state[_next] - _state[_nextp];
    // Keeps NextUnit() below 1.
    if (sample == c_largest) --sample;
    if (sample < 0) sample += c_largest;
    return _state[_next] = sample;
}

int32_t SeededRandom::NextBelow(int32_t maxValue) {
    if (maxValue < 0) throw platform::ArgumentOutOfRangeException("maxValue is " + std::to_string(maxValue));
    return static_cast<int32_t>(NextUnit() * maxValue);
}

int32_t SeededRandom::NextInRange(int32_t minValue, int32_t maxValue) {
    if (minValue > maxValue) {
        throw platform::ArgumentOutOfRangeException("minValue " + std::to_string(minValue) +
                                                    " is above maxValue " + std::to_string(maxValue));
    }
    // In 64 bits, because the distance between two int32_t can exceed their range.
    const int64_t range = int64_t(maxValue) - minValue;
    if (range <= c_largest) return static_cast<int32_t>(NextUnit() * range) + minValue;

    int32_t sample = NextInt();
    // Wide ranges take a second draw for the sign.
    if (NextInt() % 2 == 0) sample = -sample;
    const double unit = (sample + 2147483646.0) / 4294967293.0;
    return static_cast<int32_t>(static_cast<int64_t>(unit * range) + minValue);
}

}  // namespace game::battle
