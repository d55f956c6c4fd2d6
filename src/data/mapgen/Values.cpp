/*
 * Draws an index by weight, where draw is a share of totalWeight.
 */
#include "data/mapgen/Values.h"

#include "platform/record/Records.h"

namespace game::data::mapgen {

RECORDS(MinMax, MinMaxInt, SerializableVector2Int, SerializableVector3)

int LotteryWeight(std::span<const float> weights, float draw, float totalWeight) {
    if (weights.empty() || totalWeight <= 0) return -1;
    const float target = totalWeight * draw;
    const int last = static_cast<int>(weights.size()) - 1;
    float sum = 0;
    for (int i = 0; i < last; ++i) {
        sum += weights[i];
        // Weights 1, 2, 1 with draw 0.5 of 4 give target 2; the sums are 1, then 3, so index 1.
        if (sum > target) return i;
    }
    return last;
}

}  // namespace game::data::mapgen
