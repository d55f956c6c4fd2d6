#pragma once

#include "battle/skills/Skill.h"

namespace game::battle {

// Whom an effect of an object action reaches.
struct SkillEffectFilter {
    using Filters = std::span<const data::SkillObjectActionEffectFilter>;

    static bool Filtering(Filters filters, const ISkillFilteringTarget& target);  // whether all let it pass
    // For damage that grows with the target's buffs: how many match, by the filter with the most. 0 as soon
    // as one matches none or isn't about buffs.
    static int FilteringCount(Filters filters, const ISkillFilteringTarget& target);
};

}  // namespace game::battle
