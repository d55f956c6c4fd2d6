#include "usecases/training/RankUpPlan.h"

#include "data/master/SkillAccessors.h"
#include "data/rows/SkillRows.h"
#include "framework/localization/Localization.h"

namespace game::usecases {

LeaderSkillRankUpText LeaderSkillRankUpTextGetter::Get(int userCharacterRank,
                                                       const std::string& leaderSkillId) const {
    const auto* next = _mstLeaderSkills->GetSpecificLeaderSKillText(leaderSkillId, userCharacterRank + 1);
    const bool hasNext = next && !next->IsEmpty();
    return {.HasNextLeaderSkill = hasNext,
            .NextLeaderSkillText = hasNext ? next->LocalizeLeaderSkillCombineDesc() : "",
            .CannotObtainLeaderSkillText = CannotObtainText(leaderSkillId, userCharacterRank)};
}

std::string LeaderSkillRankUpTextGetter::CannotObtainText(const std::string& leaderSkillId, int rank) const {
    if (!_mstLeaderSkills->CanObtainLeaderSkill(leaderSkillId))
        return Localization::Get("trainingRankUpConfirm_cannotRankUp_noLeaderSkill");
    const auto next = _mstLeaderSkills->GetNextObtainableLeaderSkillRank(leaderSkillId, rank);
    return next ? Localization::Get("trainingRankUpConfirm_cannotRankUp_nextObtainableRank", *next)
                : Localization::Get("trainingRankUpConfirm_cannotRankUp_noObtainableRank");
}

}  // namespace game::usecases
