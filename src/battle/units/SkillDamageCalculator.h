#pragma once

#include <string>

#include "battle/units/Attack.h"

namespace game::battle {

struct SkillDamageCalculator {
    // The rate with which the battle's formulas then work: a fixed power, a share of the receiver's greatest
    // HP, or one that grows to the full power with the situation.
    // The first value is the power where it begins.
    static float Calculate(data::SkillObjectActionEffectDamageCalculateType calculateType,
                           const data::SkillValues& calculateValues, float basePower,
                           const Ptr<IReadOnlySkillOwner>& skillOwner, const Ptr<IAttackReceiver>& receiver,
                           const Ptr<ISkillBehaviorMasterManager>& skillBehaviorMasterManager,
                           const std::string& damageCalcTarget,
                           data::SkillObjectActionEffectStatusType status);
};

}  // namespace game::battle
