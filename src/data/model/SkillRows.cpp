#include "data/model/SkillRows.h"

#include <algorithm>
#include <cmath>

#include "framework/localization/Localization.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(Skill, SkillGroup, NormalAttackSkill, LeaderSkillEffect, LeaderSkill, DiscoverySkill)

const Skill Skill::Empty;
const SkillGroup SkillGroup::Empty;
const NormalAttackSkill NormalAttackSkill::Empty;
const LeaderSkill LeaderSkill::Empty;
const DiscoverySkill DiscoverySkill::Empty;

std::string Skill::LocalizeName() const { return Localization::Get(SkillNameTextId); }
std::string Skill::LocalizeDesc() const { return Localization::Get(SkillDescriptionTextId); }

float Skill::CircleRangeRadius() const {
    const auto isZero = std::abs(SelectableLength) < 8 * std::numeric_limits<float>::denorm_min();
    return isZero ? VariableMax : SelectableLength;
}
float Skill::AutoUseSkillRadius() const { return 0.95f * std::max(CircleRangeRadius(), VariableMax); }
float Skill::GetTimingLength(float timing) const {
    return std::max(VariableMin, std::min(VariableMin + (VariableMax - VariableMin) * timing, VariableMax));
}

std::string LeaderSkill::LocalizeLeaderSkillName() const { return Localization::Get(LeaderSkillNameTextId); }
std::string LeaderSkill::LocalizeLeaderSkillDesc() const {
    return Localization::Get(LeaderSkillDescriptionTextId);
}
std::string LeaderSkill::LocalizeLeaderSkillCombineDesc() const {
    return Localization::Get("cmn_mes_square_brackets", LocalizeLeaderSkillName()) + "\n" +
           LocalizeLeaderSkillDesc();
}

std::string DiscoverySkill::LocalizeDiscoverySkillName() const {
    return Localization::Get(DiscoverySkillNameTextId);
}
std::string DiscoverySkill::LocalizeDiscoverySkillDesc() const {
    return Localization::Get(DiscoverySkillDetailTextId);
}

}  // namespace game::data
