/*
 * Flattens a hit result into attack actions: Convert walks the touched positions, and
 * ConvertAction walks the checks of each. For a check it works out the damage rate and one set of
 * skill parameters, then adds an action for each kind of effect the check has. The finished list
 * goes into the attack strategy. The result must carry a skill owner, since StatusFor reads its
 * group or its status.
 */
#include "battle/skills/HitResultConverter.h"

#include "battle/skills/HitTrace.h"
#include "battle/units/CharacterStatus.h"
#include "battle/units/SkillDamageCalculator.h"

namespace game::battle {

AttackKnockBackDirectionType SkillObjectActionHitResultConverter::ConvertKnockBackDirectionType(
    data::EnumKnockBackDirectionType knockBackDirectionType) {
    // Two types have a counterpart of their own; any other value, even one added later, becomes
    // Direction.
    switch (knockBackDirectionType) {
        case data::EnumKnockBackDirectionType::CharacterForward:
            return AttackKnockBackDirectionType::Forward;
        case data::EnumKnockBackDirectionType::CharacterPosition:
            return AttackKnockBackDirectionType::Normal;
        default:
            return AttackKnockBackDirectionType::Direction;
    }
}

AIStrategyExecute_Attack SkillObjectActionHitResultConverter::Convert(
    const SkillObjectActionHitResult& result, Ptr<IAttackDamageEvent> attackDamageEvent) {
    std::vector<AttackAction> actions;
    // Without touches the list stays empty, and an attack without actions is still returned.
    for (const auto& touch : result.PositionList.HitPositions)
        ConvertAction(actions, result, attackDamageEvent, touch, result.PositionList.RootPosition);
    return AIStrategyExecute_Attack::Create_Attack(std::move(actions));
}

namespace {

// A special skill strikes with the strength of the whole group. The attack may outlive both.
std::shared_ptr<const data::IBaseObjectStatus> StatusFor(const SkillObjectActionHitResult& result) {
    // Only a special skill asks for the group. If there is no group, or it has no status, the
    // owner's own status is used instead.
    const auto group =
        result.SkillSequenceType == SkillSequenceType::SpecialSkill ? result.SkillOwner->GetGroup() : nullptr;
    const auto* status = group ? group->Status() : nullptr;
    return std::make_shared<CachedObjectStatus>(status ? *status : result.SkillOwner->Status());
}

// Joins what holds for the whole result with what belongs to one check. SkillHitTraceObject is
// left unset, as ConvertAction adds it just for damage.
AttackSkillParam SkillParamFor(const SkillObjectActionHitResult& result,
                               const SkillObjectActionHitCheckParam& check, const Vector3& hitPosition,
                               const Vector3& rootPosition) {
    const auto& unique = check.UniqueEffect();
    AttackSkillParam param;
    param.SillSequenceId = result.SkillSequenceId;
    param.SkillSequenceType = result.SkillSequenceType;
    param.Critical = check.Damage().Critical;
    param.IsHitEffectToCharacter = result.IsHitEffectToCharacter;
    param.HitEffectSmallPath = result.HitEffectSmallPath;
    param.HitEffectBigPath = result.HitEffectBigPath;
    param.CriticalEffectSmallPath = result.CriticalEffectSmallPath;
    param.CriticalEffectBigPath = result.CriticalEffectBigPath;
    param.KnockBackParam = {
        SkillObjectActionHitResultConverter::ConvertKnockBackDirectionType(unique.KnockBackDirectionType),
        unique.KnockBackPower, unique.KnockBackStopInterval, hitPosition, rootPosition};
    param.AddSurveyPoint = unique.AddSurveyPoint;
    param.CameraShakeCreateType = result.CameraShakeCreateType;
    param.BuffIds = check.BuffIds();
    param.RemoveBuff = check.RemoveBuff();
    param.BuffScopeType = check.BuffScopeType();
    param.Range = result.SkillRange;
    return param;
}

}  // namespace

void SkillObjectActionHitResultConverter::ConvertAction(std::vector<AttackAction>& actions,
                                                        const SkillObjectActionHitResult& result,
                                                        const Ptr<IAttackDamageEvent>& attackDamageEvent,
                                                        const SkillObjectActionHitPosition& hitPosition,
                                                        const Vector3& hitRootPosition) {
    const auto receiver = Cast<IAttackReceiver>(hitPosition.Target);
    // One status object is shared by the actions made from this touch.
    const auto status = StatusFor(result);
    for (const auto& check : hitPosition.HitCheckParams) {
        const auto& damage = check.Damage();
        auto skillParam = SkillParamFor(result, check, hitPosition.Position, hitRootPosition);
        // The trace is made before the actions, so those of one check are given the same one. It
        // may still be null, as SkillHitTraceObjectFactory returns none once disposed.
        if (check.IsDamage() && result.SkillHitTraceObjectFactory) {
            skillParam.SkillHitTraceObject = result.SkillHitTraceObjectFactory->CreateTraceObject(
                hitPosition.Target, hitPosition.Position);
        }
        // Worked out once for each check and given to its buff actions as well.
        const AttackRateParam rate{SkillDamageCalculator::Calculate(
            damage.DamageCalculateType, damage.DamageCalculateValues, damage.Power, result.SkillOwner,
            receiver, result.SkillBehaviorMasterManager, damage.DamageCalculateRefTargetFilterId,
            damage.DamageCalculateRefTargetStatus)};
        const auto add = [&](AttackActionType type) {
            actions.push_back(AttackAction::Create_Attack(type, receiver, rate, skillParam,
                                                          {nullptr, attackDamageEvent}, {status}));
        };
        // Heal wins if a check is both, so at most one action of the two is added. A damaging
        // check with two buff ids and a buff to remove adds Attack, Buff and RemoveBuff in this
        // order; the two ids share one Buff action.
        if (check.IsDamage() || check.IsHeal())
            add(check.IsHeal() ? AttackActionType::Heal : AttackActionType::Attack);
        if (!check.BuffIds().empty()) add(AttackActionType::Buff);
        if (!check.RemoveBuff().IsEmpty()) add(AttackActionType::RemoveBuff);
    }
}

}  // namespace game::battle
