#pragma once

#include <cmath>
#include <map>

#include "platform/object/Object.h"

namespace game::usecases {

// What a character or an ornament gives as a material for training.
class TrainingMaterialReinforceExpCalculator final : public platform::Object {
public:
    using Rates = std::map<int, float>;  // by rank; 1 for a rank without one

    int64_t CalculateReinforceExp(int64_t trainingExp, int64_t totalGainExp, int rank,
                                  float elementMatchBonus, const Rates& rankExpRateList,
                                  bool isCharacter) const {
        const auto found = rankExpRateList.find(rank);
        float factor = ((found != rankExpRateList.end() ? found->second : 1.0f) - 1.0f) + 1.0f;
        if (isCharacter) factor += elementMatchBonus - 1.0f;
        return static_cast<int32_t>(
            std::floor(static_cast<float>(totalGainExp) * 0.02f + factor * static_cast<float>(trainingExp)));
    }
};

}  // namespace game::usecases
