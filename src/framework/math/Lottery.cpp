/*
 * Draws an index by adding up weights until the sum passes the scaled random number.
 */
#include "framework/math/Lottery.h"

#include <numeric>

namespace game {

int LotteryWeight(std::span<const float> weights, float random1, std::optional<float> hintTotalWeight) {
    if (weights.empty()) return -1;
    const float total =
        hintTotalWeight ? *hintTotalWeight : std::accumulate(weights.begin(), weights.end(), 0.0f);
    // The negated test also turns away a total that is NaN.
    if (!(total > 0)) return -1;

    const float threshold = total * random1;
    const int last = static_cast<int>(weights.size()) - 1;
    float sum = 0;
    for (int i = 0; i < last; ++i) {
        sum += weights[i];
        // The strict comparison skips leading items of weight 0: weights 0 and 1 with random1 0
        // give index 1.
        if (threshold < sum) return i;
    }
    return last;
}

}  // namespace game
