#pragma once

#include <optional>
#include <span>
#include <vector>

namespace game {

// The weight of each item, and their sum.
template <class Items, class F>
float CreateWeightArray(std::vector<float>& outWeights, const Items& items, F&& getWeightFunc) {
    outWeights.clear();
    float sum = 0;
    for (const auto& item : items) sum += outWeights.emplace_back(getWeightFunc(item));
    return sum;
}

// Draws an index by weight with a number from 0 to 1; the last one takes what no other has. -1 when there is
// nothing to draw.
int LotteryWeight(std::span<const float> weights, float random1,
                  std::optional<float> hintTotalWeight = std::nullopt);

}  // namespace game
