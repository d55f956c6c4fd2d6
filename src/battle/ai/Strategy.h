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

// What strategies of both kinds share. A store enters one when it becomes current, executes it each frame,
// and exits it when it is dropped; it completes or is cancelled meanwhile.
class StrategyCore : public Object, public Implements<ICancelStrategy> {
public:
    int64_t UID();
    const std::string& StrategyName() const {
        return OverwriteStrategyName.empty() ? DefaultStrategyName() : OverwriteStrategyName;
    }
    virtual const std::string& DefaultStrategyName() const;
    virtual bool IsPriorityDenyParallel() const { return false; }  // may not start beside others

    virtual void SetInterface(Ptr<IAIAgent> agent, Ptr<IAIController> controller);
    virtual void Setup(std::shared_ptr<const StrategyParam_Base> param);
    bool AddCancellator(StrategyCancellator* cancellator);
    world::Range OwnerRange() const;

    virtual void OnEnterStrategy();
    virtual void OnExitStrategy();
    void SetCompleted();
    void ClearCompleted();
    bool Cancel() override;

    virtual bool IsCompleted() const { return _isCompleted; }
    bool IsCanceled() const { return _isCanceled; }
    virtual bool IsEnd() const { return _isCompleted || _isCanceled; }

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
class BaseStrategy : public StrategyCore {
public:
    virtual TExecute Execute() {
        IsExecuted = true;
        if (IsEnabled) SetCompleted();
        return {};
    }
};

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
