#pragma once

#include "battle/ai/AttackStrategy.h"
#include "battle/ai/StrategyHolder.h"
#include "battle/ai/TargetSearch.h"

// Attacks on everybody in an area, and several attacks as one.
namespace game::battle {

struct AttackStrategyParam_Range : AttackStrategyParam_Basic {
    RelativeTargetFlags RangeAttackTargetFlags{};
    TargetSearchParam SeachParam;
};

// One attack on all suitable targets, at once after its entry. The area is that of the condition, or else
// what the owner's own search covers. Its parameters must be set.
class AttackStrategy_Range : public StrategyOf<BaseAttackStrategy, AttackStrategyParam_Range> {
public:
    const std::string& DefaultStrategyName() const override { return AttackStrategyName::Range; }

protected:
    Result OnExecute_First() override { return RangeAttack(false); }
    virtual bool VerificationAttackTarget(const Ptr<ITarget>& target) { return true; }
    AIStrategyExecute_Attack RangeAttack(bool continuationAttack);

private:
    std::vector<Ptr<IAttackReceiver>> FindReceivers();
};

struct AttackStrategyParam_ContinuationRange : AttackStrategyParam_Range {
    std::optional<float> PriorityDelayTime;  // of each target, in seconds, when there is no skill
};

// Attacks in every frame, but each target only once within its own delay.
class AttackStrategy_ContinuationRange final
    : public StrategyOf<AttackStrategy_Range, AttackStrategyParam_ContinuationRange> {
public:
    const std::string& DefaultStrategyName() const override { return AttackStrategyName::ContinuationRange; }

protected:
    Result OnExecute_Start() override;
    Result OnExecute() override { return RangeAttack(true); }
    bool VerificationAttackTarget(const Ptr<ITarget>& target) override;

private:
    std::vector<std::pair<Ptr<ITarget>, StrategyTimer>> _delayTimers;
};

struct MultiAttackStrategyParam {
    Ref<BaseAttackStrategy> Strategy;
    std::shared_ptr<const AttackStrategyParam_Basic> Param;

    template <class T>
    static MultiAttackStrategyParam Create(StrategyAndParam<Ref<T>, decltype(Param)> strategyAndParam) {
        return {std::move(strategyAndParam.Strategy), std::move(strategyAndParam.Param)};
    }
};
struct StrategyParam_MultiAttack : AttackStrategyParam_Basic {
    std::vector<MultiAttackStrategyParam> StrategyParams;
};

// Runs several strategies as one; it has completed when all of them have.
class MultiAttackStrategy final : public StrategyOf<BaseAttackStrategy, StrategyParam_MultiAttack> {
public:
    void AsSetup(std::shared_ptr<const StrategyParam_Base> param) override;
    void SetInterface(Ptr<IAIAgent> agent, Ptr<IAIController> controller) override;
    AIStrategyExecute_Attack Execute() override;
    bool Cancel() override;
    void OnEnterStrategy() override;

    const std::vector<Ref<BaseAttackStrategy>>& GetStrategies();  // fixed at the first call

private:
    std::optional<std::vector<Ref<BaseAttackStrategy>>> _strategies;
};

}  // namespace game::battle
