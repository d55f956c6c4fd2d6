/*
 * Multiplies the talent level by the Rate of the rank's row and rounds down, so 0.5 at level 7
 * gives 3; a rank without a row gives 0.
 */
#include "data/master/TalentCalculator.h"

#include <cmath>

#include "data/rows/CharacterRows.h"

namespace game::data {

int TalentCalculator::CalcTalentStatus(int talentLv, int rank) const {
    const auto* bonus = _talentRankBonuses.First([&](const auto& row) { return row.Rank == rank; });
    return bonus ? static_cast<int>(std::floor(bonus->Rate * static_cast<float>(talentLv))) : 0;
}

}  // namespace game::data
