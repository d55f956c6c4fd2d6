#pragma once

#include "battle/ai/Strategy.h"
#include "battle/units/Attack.h"

// Strategies that attack. Their times run on the gameplay clock.
namespace game::battle {

struct ISkillMediator;

// By these names an AI chooses its default attack.
struct AttackStrategyName {
    static inline const std::string None = "None", Normal = "Normal", Range = "Range",
                                    SkillMove = "SkillMove", RangeBuff = "RangeBuff",
                                    ContinuationRange = "ContinuationRange";
};

// The attacks that one execution delivers. A list without any attack is a delivery all the same.
struct AIStrategyExecute_Attack {
    std::optional<std::vector<AttackAction>> AttackActionMany;

    static AIStrategyExecute_Attack Create_Attack(AttackAction action) { return {{{std::move(action)}}}; }
    static AIStrategyExecute_Attack Create_Attack(std::vector<AttackAction> actions) {
        return {std::move(actions)};
    }
    // Appends the other's attacks; false when it has none.
    bool Add(AIStrategyExecute_Attack other);
};

struct IAttackStrategy : Implements<IBaseStrategy<AIStrategyExecute_Attack>, IPriorityStrategy> {
    virtual bool IsInDelayTime() const = 0;
};

struct IAttackStrategyEvent {
    virtual ~IAttackStrategyEvent() = default;
    virtual void OnCompleted(IAttackStrategy& strategy) {}
    virtual void OnCancel(IAttackStrategy& strategy) {}
    virtual void OnEnd(IAttackStrategy& strategy, EndStrategyType endType) {}
};

struct AttackStrategyParam_Basic : StrategyParam_Base {
    battle::AttackActionType AttackActionType = battle::AttackActionType::None;
    std::optional<battle::AttackRateParam> AttackRateParam;
    std::optional<battle::AttackSkillParam> AttackSkillParam;
    std::optional<battle::AttackConditionParam> AttackConditionParam;
    std::optional<battle::AttackEventParam> AttackEventParam;
    std::optional<battle::AttackStatusParam> AttackStatusParam;  // in place of the attacker's own
    battle::AttackActionFlag AttackActionFlag{};
    std::function<world::Range()> Getter_AttackRange;
    std::optional<float> OverwriteParam_EndAttackCompleteWaitTime;
    std::optional<std::vector<battle::AttackActionType>> AttackActionTypeArray;  // several kinds at once
};

// The frame of every attack: wait for the delay, complete, attack. A strategy that goes on after its end
// completes anew with each attack.
class BaseAttackStrategy : public Implements<BaseStrategy<AIStrategyExecute_Attack>, IAttackStrategy> {
public:
    using Result = std::optional<AIStrategyExecute_Attack>;

    bool IsPriorityDenyParallel() const override;
    void AsSetup(std::shared_ptr<const StrategyParam_Base> param) override;
    AIStrategyExecute_Attack Execute() override;
    void OnEnterStrategy() override;

    bool IsInDelayTime() const override { return _delayTimer->IsInTime(); }
    void UpdateDelayTime();  // starts the delay, if the strategy has one
    void SetDlayTimer(std::shared_ptr<StrategyTimer> timer) { _delayTimer = std::move(timer); }  // shared

    // The skill's delay with its random share; absent without a skill.
    static std::optional<float> GetDelayTimeWithFluctuation(const std::optional<AttackSkillParam>& param);
    // As the agent's buffs change it.
    std::optional<float> CalculateDelayTimeWithBuff(std::optional<float> time,
                                                    const std::string& effectType) const;
    std::optional<float> CalculateDelayTimeWithBuff(std::optional<float> time,
                                                    const std::optional<AttackSkillParam>& param) const;
    std::optional<float> CalculateDelayTimeWithBuff(const std::optional<AttackSkillParam>& param) const {
        return CalculateDelayTimeWithBuff(GetDelayTimeWithFluctuation(param), param);
    }

    float EndAttackCompleteWaitTime = 0;  // from its entry; below 0 it never completes by itself
    int ExecuteNum = 0;                   // completions so far

protected:
    virtual std::optional<float> GetDelayTime() const { return std::nullopt; }

    // The steps of a frame. One that yields a result ends the frame.
    virtual Result OnExecute_Start() { return std::nullopt; }
    virtual Result OnExecute_PreCompleted() { return std::nullopt; }
    virtual Result OnExecute_PostCompleted() { return std::nullopt; }
    virtual Result OnExecute_First() { return std::nullopt; }
    virtual Result OnExecute() { return std::nullopt; }

    void OnCompleted() override;
    void OnEnd(EndStrategyType type) override;
    void OnCancel() override;

    // The attack that the parameters describe.
    AttackAction CreateAttack(AttackActionType actionType, std::vector<Ptr<IAttackReceiver>> receivers,
                              AttackActionFlag flags) const;

    const AttackStrategyParam_Basic* Param_Basic = nullptr;  // may be none

private:
    Ptr<IAttackStrategyEvent> EventListener() const;

    float _timer = 0;  // since its entry
    bool _calledFirst = false;
    std::shared_ptr<StrategyTimer> _delayTimer = std::make_shared<StrategyTimer>();
};

// Never attacks.
class AttackStrategy_None final : public BaseAttackStrategy {
public:
    const std::string& DefaultStrategyName() const override { return AttackStrategyName::None; }
};

// Waits until the AI's target is in range, then attacks it once for each delay. Param_Basic must be set.
class AttackStrategy_Normal : public BaseAttackStrategy {
public:
    const std::string& DefaultStrategyName() const override { return AttackStrategyName::Normal; }

protected:
    std::optional<float> GetDelayTime() const override;
    Result OnExecute_PreCompleted() override;
    Result OnExecute_PostCompleted() override;
    virtual AIStrategyExecute_Attack Attack(const Ptr<ITarget>& target);
};
using AttackStrategyParam_Normal = AttackStrategyParam_Basic;

struct AttackStrategyParam_NormalAttackBridge : AttackStrategyParam_Normal {
    std::function<Ptr<ISkillMediator>()> SkillMediatorGet;
    Ptr<ISkillOwner> SkillOwner;
};

// The same, but the skill system runs the attack.
class AttackStrategy_NormalAttackBridge final
    : public StrategyOf<AttackStrategy_Normal, AttackStrategyParam_NormalAttackBridge> {
public:
    void CancelAttack();  // the owner was interrupted: the delay begins anew

protected:
    AIStrategyExecute_Attack Attack(const Ptr<ITarget>& target) override;
};

}  // namespace game::battle
