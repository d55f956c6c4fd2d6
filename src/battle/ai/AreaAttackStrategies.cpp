/*
 * Turns the targets found in an area into receivers of attack actions, and lets several strategies
 * run as one. RangeAttack collects the receivers through FindReceivers, which puts targets to
 * VerificationAttackTarget; the continuation strategy overrides that check with a delay timer for
 * each target, so asking it also starts the delay. The multi strategy hands setup, entry,
 * execution and cancelling on to its parts and joins their attacks. It must be set up before
 * anything asks for its parts, because that list is built once.
 */
#include "battle/ai/AreaAttackStrategies.h"

namespace game::battle {

std::vector<Ptr<IAttackReceiver>> AttackStrategy_Range::FindReceivers() {
    const auto owner = IsNullOrInvalidAgent(Agent) ? nullptr : ValidTarget(Agent->AIOwner());
    if (!owner) return {};
    const auto& condition = Param->AttackConditionParam;
    const auto searcher = condition && condition->AttackRange.IsValidRange()
                              ? TargetSeachOwnInfo::FromRange(condition->AttackRange)
                              : owner->TargetSearchOwnInfo();
    const auto checker = owner->TargetOwnerInfo().RelationChecker;

    WorkList<Ptr<ITarget>> targets;
    TargetSearchService::GetInstance()->SearchTarget(searcher, checker.get(), Param->RangeAttackTargetFlags,
                                                     Param->SeachParam, &*targets);
    std::vector<Ptr<IAttackReceiver>> receivers;
    for (const auto& target : targets) {
        auto receiver = target->QueryAttackReceiver();
        // The receiver is tested first, because the check may start the target's delay, which a
        // target without a receiver must not use up.
        if (receiver && VerificationAttackTarget(target)) receivers.push_back(std::move(receiver));
    }
    return receivers;
}

AIStrategyExecute_Attack AttackStrategy_Range::RangeAttack(bool continuationAttack) {
    const auto receivers = FindReceivers();
    const auto flags =
        WithFlags(Param->AttackActionFlag, AttackActionFlag::ContinuationAttack, continuationAttack);
    // Marks the first action of this call, not the first attack of the strategy: three types give
    // three actions on the same receivers, and only the first of them carries the flag.
    const auto first = WithFlags(flags, AttackActionFlag::FirstAttack);
    if (!Param->AttackActionTypeArray) {
        return AIStrategyExecute_Attack::Create_Attack(
            CreateAttack(Param->AttackActionType, receivers, first));
    }
    std::vector<AttackAction> actions;
    for (const auto type : *Param->AttackActionTypeArray) {
        actions.push_back(CreateAttack(type, receivers, actions.empty() ? first : flags));
    }
    return AIStrategyExecute_Attack::Create_Attack(std::move(actions));
}

BaseAttackStrategy::Result AttackStrategy_ContinuationRange::OnExecute_Start() {
    // Runs even during the strategy's own delay, so the timers of vanished targets don't pile up.
    std::erase_if(_delayTimers, [](const auto& each) { return IsNullOrInvalidTarget(each.first); });
    return std::nullopt;
}

bool AttackStrategy_ContinuationRange::VerificationAttackTarget(const Ptr<ITarget>& target) {
    const auto& skill = Param->AttackSkillParam;
    const auto delay = skill ? CalculateDelayTimeWithBuff(skill) : Param->PriorityDelayTime;
    // With neither a skill nor PriorityDelayTime the target is never attacked; a delay of 0 still
    // lets it through.
    if (!delay) return false;
    auto timer = std::ranges::find(_delayTimers, target, &std::pair<Ptr<ITarget>, StrategyTimer>::first);
    if (timer == _delayTimers.end()) {
        // Inserting may move the elements, so the iterator is taken anew before the timer is
        // started below.
        timer = _delayTimers.insert(timer, {target, StrategyTimer()});
    } else if (timer->second.IsInTime()) {
        return false;
    }
    timer->second.UpdateTimer(*delay);
    return true;
}

void MultiAttackStrategy::AsSetup(std::shared_ptr<const StrategyParam_Base> param) {
    if (const auto* own = dynamic_cast<const StrategyParam_MultiAttack*>(param.get())) {
        for (const auto& each : own->StrategyParams) {
            if (each.Strategy) each.Strategy->AsSetup(each.Param);
        }
    }
    StrategyOf::AsSetup(std::move(param));
}

void MultiAttackStrategy::SetInterface(Ptr<IAIAgent> agent, Ptr<IAIController> controller) {
    for (const auto& strategy : GetStrategies()) strategy->SetInterface(agent, controller);
    StrategyOf::SetInterface(std::move(agent), std::move(controller));
}

const std::vector<Ref<BaseAttackStrategy>>& MultiAttackStrategy::GetStrategies() {
    // A list built while Param is null stays empty for good. Null strategies are left out, so the
    // other loops need no check.
    if (!_strategies) {
        _strategies.emplace();
        for (const auto& each : Param ? Param->StrategyParams : std::vector<MultiAttackStrategyParam>()) {
            if (each.Strategy) _strategies->push_back(each.Strategy);
        }
    }
    return *_strategies;
}

AIStrategyExecute_Attack MultiAttackStrategy::Execute() {
    AIStrategyExecute_Attack all;
    IsExecuted = true;
    if (!IsEnabled) return all;
    bool isCompleted = true;
    for (const auto& strategy : GetStrategies()) {
        all.Add(strategy->Execute());
        // A part that has completed is still executed while others go on. Without any parts the
        // whole completes at its first enabled execution.
        isCompleted &= strategy->IsCompleted();
    }
    if (isCompleted) SetCompleted();
    return all;
}

void MultiAttackStrategy::OnEnterStrategy() {
    StrategyOf::OnEnterStrategy();
    for (const auto& strategy : GetStrategies()) strategy->OnEnterStrategy();
}

bool MultiAttackStrategy::Cancel() {
    for (const auto& strategy : GetStrategies()) strategy->Cancel();
    return StrategyOf::Cancel();
}

}  // namespace game::battle
