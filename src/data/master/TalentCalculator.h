#pragma once

#include "data/master/MasterTables.h"

namespace game::data {

// What talent adds to a status.
class TalentCalculator {
public:
    explicit TalentCalculator(Rows<TalentRankBonus> talentRankBonuses)
        : _talentRankBonuses(std::move(talentRankBonuses)) {}
    int CalcTalentStatus(int talentLv, int rank) const;

private:
    Rows<TalentRankBonus> _talentRankBonuses;
};

}  // namespace game::data
