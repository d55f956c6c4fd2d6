#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "battle/ai/Target.h"
#include "platform/object/Implements.h"

namespace game::world {
class IBuffModule;
}

// What a battle unit does by itself (move towards a target, step aside, attack) is a strategy.
namespace game::battle {

struct AIMoveAction;
struct AttackAction;
struct InGameNavMeshPathSamplingParam;

enum class AIActionType { IdleAction };

// Whether somebody can't get on; clearing it gives him a new try.
struct IAIQueryState {
    virtual ~IAIQueryState() = default;
    virtual bool IsMoveStuck() const = 0;
    virtual void ClearMoveStuck() = 0;
};

// Whom an AI drives: a character, or the pivot of a party.
struct IAIAgent {
    virtual ~IAIAgent() = default;
    virtual bool IsValidAgent() const = 0;
    virtual bool IsMoving() const = 0;
    virtual bool HasContinuationMove() const = 0;
    virtual Ptr<ITarget> AIOwner() const = 0;
    virtual std::optional<float> NavMeshRemainingDistance() const = 0;
    virtual const InGameNavMeshPathSamplingParam& PathSamplingParam() const = 0;
    virtual float AgentMoveSpeed() const = 0;
    virtual Ptr<world::IBuffModule> BuffModule() = 0;
    virtual Ptr<world::IBuffModule> BuffModuleIfCreated() const = 0;
    virtual void OnMoveAction(const AIMoveAction& action) = 0;
    virtual void OnAttackAction(const AttackAction& action) = 0;
    virtual void OnChangeInBattle(bool isInBattle) = 0;
    virtual void OnAIAction(AIActionType action) = 0;
    virtual Ptr<ITarget> SearchTarget(const struct TargetSearchParam* param = nullptr) = 0;
    virtual Ptr<IAIQueryState> QueryAIQueryState() const = 0;
    virtual void OnChangeMoveStrategy(const std::string& currentName, const std::string& newName) = 0;
    virtual void OnChangeAttackStrategy(const std::string& currentName, const std::string& newName) = 0;
};
inline bool IsNullOrInvalidAgent(const Ptr<IAIAgent>& agent) { return !agent || !agent->IsValidAgent(); }

// The target that an AI holds, with its place around it.
struct AITargetInfo {
    Ptr<ITarget> HeldTarget;
    int TargetIndex = 0;
    Vector3 TargetOffset;

    bool IsValid() const { return !IsNullOrInvalidTarget(HeldTarget); }
    Ptr<ITarget> Target() const { return ValidTarget(HeldTarget); }
};

enum class ExitStrategyType { Running, Completed, Cancel };
enum class EndStrategyType { Completed, Cancel };

struct ICancelStrategy {
    virtual ~ICancelStrategy() = default;
    virtual bool Cancel() = 0;  // false once it has completed
};

// A strategy as its store sees it: entered when it becomes current, executed each frame, and exited when it
// is dropped; it completes or is cancelled meanwhile.
struct IStrategy {
    virtual ~IStrategy() = default;
    virtual const std::string& StrategyName() const = 0;
    virtual void OnEnterStrategy() = 0;
    virtual void OnExitStrategy() = 0;
    virtual bool IsCompleted() const = 0;
    virtual bool IsEnd() const = 0;  // completed or cancelled
};
template <class TExecute>
struct IBaseStrategy : Implements<IStrategy> {
    virtual TExecute Execute() = 0;
};
// One that an AI runs, by default or before all others.
struct IPriorityStrategy : Implements<IStrategy, ICancelStrategy> {
    virtual bool IsPriorityDenyParallel() const = 0;  // may not start beside others
    virtual void SetInterface(Ptr<IAIAgent> agent, Ptr<IAIController> controller) = 0;
};

// Cancels several strategies together, once.
class StrategyCancellator {
public:
    bool AddStrategy(Ptr<ICancelStrategy> strategy);  // false for one that is there already
    void Cancel();
    bool IsCancel() const { return _isCancel; }

private:
    std::vector<Ptr<ICancelStrategy>> _strategies;
    bool _isCancel = false;
};

struct StrategyEventParam {
    std::function<void()> EnterAction;
    std::function<void(ExitStrategyType)> ExitAction;
    std::function<void()> CompletedAction;
    std::function<void()> ClearCompletedAction;
    std::function<void(EndStrategyType)> EndAction;  // after completion and after cancellation
    std::shared_ptr<StrategyCancellator> Cancellator;
};
struct StrategyParam_Base {
    virtual ~StrategyParam_Base() = default;
    StrategyEventParam EventParam;
};

// Runs on the gameplay clock; never in time before its first update.
class StrategyTimer {
public:
    void UpdateTimer(float delayTime);
    bool IsInTime() const;

private:
    float _endTime = -1;
};

// What strategies of both kinds share.
class StrategyCore : public Object, public Implements<IPriorityStrategy> {
public:
    int64_t UID();
    const std::string& StrategyName() const override {
        return OverwriteStrategyName.empty() ? DefaultStrategyName() : OverwriteStrategyName;
    }
    virtual const std::string& DefaultStrategyName() const;
    bool IsPriorityDenyParallel() const override { return false; }

    void SetInterface(Ptr<IAIAgent> agent, Ptr<IAIController> controller) override;
    // Parameters of another strategy's type count as none, but for their events.
    virtual void AsSetup(std::shared_ptr<const StrategyParam_Base> param);
    bool AddCancellator(StrategyCancellator* cancellator);
    world::Range OwnerRange() const;
    Vector3 OwnerPosition() const;  // zero without an owner
    // Whether a range at the owner's place meets another one at the given place.
    bool IsInRange(const world::Range& ownRange, const world::Range& otherRange,
                   const Vector3& otherPosition) const;

    void OnEnterStrategy() override;
    void OnExitStrategy() override;
    void SetCompleted();
    void ClearCompleted();
    bool Cancel() override;

    bool IsCompleted() const override { return _isCompleted; }
    bool IsCanceled() const { return _isCanceled; }
    bool IsEnd() const override { return _isCompleted || _isCanceled; }

    std::string OverwriteStrategyName;
    bool IsEnabled = true;

protected:
    virtual void OnCompleted();
    virtual void OnClearCompleted();
    virtual void OnEnd(EndStrategyType type);
    virtual void OnCancel() { OnEnd(EndStrategyType::Cancel); }

    Ptr<IAIAgent> Agent;
    Ptr<IAIController> Controller;
    std::shared_ptr<const StrategyParam_Base> BaseParam;
    bool IsExecuted = false;

private:
    StrategyEventParam _events;
    int64_t _uid = 0;
    bool _isCompleted = false;
    bool _isCanceled = false;
};

template <class TExecute>
class BaseStrategy : public Implements<StrategyCore, IBaseStrategy<TExecute>> {
public:
    TExecute Execute() override {
        this->IsExecuted = true;
        if (this->IsEnabled) this->SetCompleted();
        return {};
    }
};

// A strategy that reads its parameters as the type TParam.
template <class Base, class TParam>
class StrategyOf : public Base {
public:
    using Base::Base;
    void AsSetup(std::shared_ptr<const StrategyParam_Base> param) override {
        Param = dynamic_cast<const TParam*>(param.get());
        Base::AsSetup(std::move(param));
    }

protected:
    const TParam* Param = nullptr;  // may be none
};

template <class TStrategy, class TParam>
[[nodiscard]] Ref<TStrategy> CreateStrategy(TParam param) {
    auto strategy = New<TStrategy>();
    strategy->AsSetup(std::make_shared<const TParam>(std::move(param)));
    return strategy;
}

// What is set of an AI's state. TargetUnsearchable goes before TargetSearchable.
ENUM(AIStateFlag, TargetSearchable = 1, TargetUnsearchable = 2, InBattle = 4, IgnoreDead = 8,
     MovableDead = 16, ForceSearchTarget = 32, FixedTarget = 64, Invalid = 128, OnceSearchTarget = 256,
     IgnoreIdleAction = 512, IgnoreMove = 1024, IgnoreAttack = 2048, _IgnoreMoveAndAttack = 3584);

// An AI as its strategies see it.
struct IAIController {
    virtual ~IAIController() = default;
    virtual AITargetInfo CurrentTarget() const = 0;
    virtual std::optional<Vector3> EscapePosition() const = 0;
    virtual std::optional<Vector3> HomePosition() const = 0;
    virtual std::optional<float> MoveRemainingDistance() const = 0;
    virtual std::optional<float> MoveRemainingTime() const = 0;
    virtual bool IsMoveCompleted() const = 0;
    virtual bool IsMoveEnd() const = 0;
    virtual bool IsStateFlag(AIStateFlag flags) const = 0;
};

}  // namespace game::battle
