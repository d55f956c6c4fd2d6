/*
 * Runs the frame of an attack strategy and builds the actions it delivers. Execute counts the time
 * since entry, stops while the delay timer runs, completes the strategy when its time has come and
 * then asks the derived class for the attack. OnCompleted starts the next delay and raises
 * ExecuteNum, which the normal strategy reads before it attacks. AsSetup must have supplied basic
 * parameters before CreateAttack or the normal strategy is used, while the other steps here also
 * work without them.
 */
#include "battle/ai/AttackStrategy.h"

#include "battle/flow/BattleMediators.h"
#include "framework/core/TimeEx.h"
#include "platform/math/Random.h"
#include "world/buffs/IBuffModule.h"

namespace game::battle {

bool AIStrategyExecute_Attack::Add(AIStrategyExecute_Attack other) {
    // An absent or empty list on this side is replaced by the other's. Two attacks and three make
    // five, in that order; adding an empty list changes nothing.
    if (!other.AttackActionMany || other.AttackActionMany->empty()) return false;
    if (AttackActionMany && !AttackActionMany->empty()) {
        std::ranges::move(*other.AttackActionMany, std::back_inserter(*AttackActionMany));
    } else {
        *this = std::move(other);
    }
    return true;
}

bool BaseAttackStrategy::IsPriorityDenyParallel() const {
    return Param_Basic && HasAny(Param_Basic->AttackActionFlag, AttackActionFlag::DenyParallel);
}

void BaseAttackStrategy::AsSetup(std::shared_ptr<const StrategyParam_Base> param) {
    // Taken before param is moved on. This bare pointer doesn't keep the parameters alive, and it
    // is null when they are of another kind.
    Param_Basic = dynamic_cast<const AttackStrategyParam_Basic*>(param.get());
    StrategyCore::AsSetup(std::move(param));
    // Without an overwrite the present value stays, also one that an earlier setup has put there.
    if (Param_Basic && Param_Basic->OverwriteParam_EndAttackCompleteWaitTime) {
        EndAttackCompleteWaitTime = *Param_Basic->OverwriteParam_EndAttackCompleteWaitTime;
    }
}

void BaseAttackStrategy::OnEnterStrategy() {
    // ExecuteNum and the delay timer are not reset here, so entering again neither shortens a
    // running delay nor restarts the count.
    _timer = 0;
    _calledFirst = false;
    StrategyCore::OnEnterStrategy();
}

AIStrategyExecute_Attack BaseAttackStrategy::Execute() {
    IsExecuted = true;
    if (!IsEnabled) return {};
    if (auto result = OnExecute_Start()) return *std::move(result);

    // Time spent in the delay counts too. With EndAttackCompleteWaitTime 0.5 and frames of 0.2 s,
    // the timer reads 0.2, 0.4, 0.6, and the third frame is the first that can complete.
    _timer += TimeEx::GamePlayDeltaTime();
    if (IsInDelayTime()) return {};
    // A result here ends the frame before completion, so no new delay starts and nothing is
    // counted.
    if (auto result = OnExecute_PreCompleted()) return *std::move(result);

    // The attack of this frame follows all the same.
    if (EndAttackCompleteWaitTime >= 0 && EndAttackCompleteWaitTime <= _timer) SetCompleted();
    if (auto result = OnExecute_PostCompleted()) return *std::move(result);

    // exchange returns the old value: false leads to OnExecute_First, and from then on true leads
    // to OnExecute. Frames that ended earlier don't use up the first call.
    auto result = std::exchange(_calledFirst, true) ? OnExecute() : OnExecute_First();
    return result ? *std::move(result) : AIStrategyExecute_Attack();
}

void BaseAttackStrategy::UpdateDelayTime() {
    // The timer may be shared through SetDlayTimer, and then the delay holds back the other
    // strategies as well.
    if (const auto delay = GetDelayTime()) _delayTimer->UpdateTimer(*delay);
}

std::optional<float> BaseAttackStrategy::GetDelayTimeWithFluctuation(
    const std::optional<AttackSkillParam>& param) {
    if (!param) return std::nullopt;
    const float ratio = param->DelayTimeFluctuationRatio;
    if (ratio <= 0) return param->DelayTime;
    // A DelayTime of 2 with a ratio of 0.25 varies between 1.5 and 2.5. A ratio above 1 could fall
    // below zero, hence the lower bound.
    const float reach = param->DelayTime * ratio;
    return std::max(param->DelayTime + Random::Range(-reach, reach), 0.0f);
}

std::optional<float> BaseAttackStrategy::CalculateDelayTimeWithBuff(std::optional<float> time,
                                                                    const std::string& effectType) const {
    if (!time || effectType.empty() || IsNullOrInvalidAgent(Agent)) return time;
    const auto buffs = Agent->BuffModuleIfCreated();
    if (!buffs) return time;
    return buffs->CalculateBuffValue(world::BuffEffectType(effectType), data::MultiValue(*time)).Cast_D2F();
}

std::optional<float> BaseAttackStrategy::CalculateDelayTimeWithBuff(
    std::optional<float> time, const std::optional<AttackSkillParam>& param) const {
    return param ? CalculateDelayTimeWithBuff(time, param->DelayTimeBuffEffectType) : time;
}

Ptr<IAttackStrategyEvent> BaseAttackStrategy::EventListener() const {
    return Param_Basic && Param_Basic->AttackEventParam ? Param_Basic->AttackEventParam->AttackStrategyEvent
                                                        : nullptr;
}

void BaseAttackStrategy::OnCompleted() {
    StrategyCore::OnCompleted();
    // The listener is told before the delay starts and the count rises: at the first completion it
    // still reads an ExecuteNum of 0.
    if (const auto listener = EventListener()) listener->OnCompleted(*this);
    UpdateDelayTime();
    ++ExecuteNum;
}

void BaseAttackStrategy::OnEnd(EndStrategyType type) {
    StrategyCore::OnEnd(type);
    if (const auto listener = EventListener()) listener->OnEnd(*this, type);
}

void BaseAttackStrategy::OnCancel() {
    StrategyCore::OnCancel();
    if (const auto listener = EventListener()) listener->OnCancel(*this);
}

AttackAction BaseAttackStrategy::CreateAttack(AttackActionType actionType,
                                              std::vector<Ptr<IAttackReceiver>> receivers,
                                              AttackActionFlag flags) const {
    // Missing parts of the parameters become defaults. The flags come from the caller, because a
    // range attack adds its own to those of the parameters.
    const auto& param = *Param_Basic;
    return AttackAction::Create_Attack(actionType, std::move(receivers),
                                       param.AttackRateParam.value_or(AttackRateParam()),
                                       param.AttackSkillParam.value_or(AttackSkillParam()),
                                       param.AttackEventParam.value_or(AttackEventParam()),
                                       param.AttackStatusParam.value_or(AttackStatusParam()), flags);
}

std::optional<float> AttackStrategy_Normal::GetDelayTime() const {
    return CalculateDelayTimeWithBuff(Param_Basic->AttackSkillParam);
}

BaseAttackStrategy::Result AttackStrategy_Normal::OnExecute_PreCompleted() {
    const auto target = Controller->CurrentTarget().Target();
    const bool isInReach =
        target && target->QueryAttackReceiver() && Param_Basic->Getter_AttackRange &&
        IsInRange(Param_Basic->Getter_AttackRange(), target->TargetRange(), target->TargetPosition());
    // An empty Result lets the frame go on, an empty execution ends it. Out of reach, or without a
    // range getter, the strategy thus waits without completing.
    return isInReach ? Result() : AIStrategyExecute_Attack();
}

BaseAttackStrategy::Result AttackStrategy_Normal::OnExecute_PostCompleted() {
    const auto& condition = Param_Basic->AttackConditionParam;
    // With AttackTimesWaitNum 2, counts 1 and 2 deliver nothing and count 3 attacks. Even with 0,
    // a count of 0 still waits, so at least one completion must come first.
    if (condition && ExecuteNum <= condition->AttackTimesWaitNum) return AIStrategyExecute_Attack();
    const auto target = Controller->CurrentTarget().Target();  // a listener may have changed it
    return target ? Attack(target) : AIStrategyExecute_Attack();
}

AIStrategyExecute_Attack AttackStrategy_Normal::Attack(const Ptr<ITarget>& target) {
    const auto& param = *Param_Basic;
    return AIStrategyExecute_Attack::Create_Attack(AttackAction::Create_Attack(
        param.AttackActionType, target->QueryAttackReceiver(),
        param.AttackRateParam.value_or(AttackRateParam()),
        param.AttackSkillParam.value_or(AttackSkillParam()),
        param.AttackEventParam.value_or(AttackEventParam()),
        param.AttackStatusParam.value_or(AttackStatusParam()), param.AttackActionFlag));
}

void AttackStrategy_NormalAttackBridge::CancelAttack() {
    UpdateDelayTime();
    if (const auto skills = Param->SkillMediatorGet()) {
        skills->CancelSkill(Param->SkillOwner, SkillSequenceType::NormalAttack, false);
    }
}

AIStrategyExecute_Attack AttackStrategy_NormalAttackBridge::Attack(const Ptr<ITarget>& target) {
    if (const auto skills = Param->SkillMediatorGet()) {
        skills->ExecuteNormalAttackSkill(Param->SkillOwner, target->TargetPosition());
    }
    // Nothing is delivered from here, or the attack would be carried out twice. Delay and
    // completion were handled before, as for the normal attack.
    return {};
}

}  // namespace game::battle
