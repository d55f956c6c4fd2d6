/*
 * Builds the record that describes an attack, and works out on the ground which way a hit pushes
 * its target. Both factories end in the same record: the one for a list of receivers goes through
 * the one for a single receiver and then puts its own list in place.
 */
#include "battle/units/Attack.h"

namespace game::battle {

Vector3 AttackKnockBackParam::CalcDirectionFromHitPosition(const Vector3& targetPosition) const {
    const auto onGround = [&](const Vector3& from) {
        const auto way = targetPosition - from;
        return Vector3{way.x, 0, way.z};
    };
    // Heights are dropped first: with the hit at (1, 5, 0) and the target at (4, 0, 4) the way is
    // (3, 0, 4), which becomes (0.6, 0, 0.8). A target straight above or below the hit point
    // leaves no way, so the place where the skill began is used instead.
    const auto way = onGround(HitPosition);
    return (way == Vector3::Zero ? onGround(RootPosition) : way).Normalized();
}

AttackAction AttackAction::Create_Attack(AttackActionType actionType, Ptr<IAttackReceiver> receiver,
                                         AttackRateParam rateParam, AttackSkillParam skillParam,
                                         AttackEventParam eventParam, AttackStatusParam statusParam,
                                         AttackActionFlag flags) {
    return {actionType,
            flags,
            rateParam,
            std::move(skillParam),
            std::move(eventParam),
            std::move(statusParam),
            {std::move(receiver)}};
}

AttackAction AttackAction::Create_Attack(AttackActionType actionType,
                                         std::vector<Ptr<IAttackReceiver>> receivers,
                                         AttackRateParam rateParam, AttackSkillParam skillParam,
                                         AttackEventParam eventParam, AttackStatusParam statusParam,
                                         AttackActionFlag flags) {
    // Has to come before skillParam is moved from in the next statement.
    if (skillParam.IsSkipDamageMotion) flags = WithFlags(flags, AttackActionFlag::IgnoreMotion);
    // The null receiver selects the other overload; the one-entry list it leads to is replaced
    // right after.
    auto action = Create_Attack(actionType, Ptr<IAttackReceiver>(), rateParam, std::move(skillParam),
                                std::move(eventParam), std::move(statusParam), flags);
    action.Receivers = std::move(receivers);
    return action;
}

void AttackAction::SetFlag(AttackActionFlag flags, bool val) { Flags = WithFlags(Flags, flags, val); }

}  // namespace game::battle
