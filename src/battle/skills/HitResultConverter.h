#pragma once

#include "battle/ai/AttackStrategy.h"
#include "battle/skills/ObjectAction.h"

namespace game::battle {

// Turns what a skill's object touched into attacks: up to three for each effect and each target.
struct SkillObjectActionHitResultConverter {
    static AIStrategyExecute_Attack Convert(const SkillObjectActionHitResult& result,
                                            Ptr<IAttackDamageEvent> attackDamageEvent);
    static void ConvertAction(std::vector<AttackAction>& actions, const SkillObjectActionHitResult& result,
                              const Ptr<IAttackDamageEvent>& attackDamageEvent,
                              const SkillObjectActionHitPosition& hitPosition,
                              const Vector3& hitRootPosition);
    static AttackKnockBackDirectionType ConvertKnockBackDirectionType(
        data::EnumKnockBackDirectionType knockBackDirectionType);
};

}  // namespace game::battle
