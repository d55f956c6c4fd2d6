#pragma once

#include "battle/ai/AttackStrategy.h"
#include "battle/ai/MoveStrategy.h"
#include "battle/ai/StrategyHolder.h"
#include "framework/async/Cancellation.h"
#include "framework/math/Ranges.h"
#include "framework/pooling/AutoReleaseKeyProvider.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "platform/object/Event.h"
#include "world/movement/MoveStuckChecker.h"

namespace game::battle {

// Invalid: the AI did not run its normal steps. IgnoreMove: its owner stands still.
ENUM(UpdateAIResultFlag, Invalid = 1, IgnoreMove = 2);

struct AIChangeTargetInfo {
    AITargetInfo Old;
    AITargetInfo New;
};

// What others may do with an AI's strategies. Priority strategies go before the default moves and run beside
// the default attacks; each is let go when it has ended.
struct IAIStrategyController {
    using MoveFilter = PriorityStrategy<IMoveStrategy>::Filter;
    using AttackFilter = PriorityStrategy<IAttackStrategy>::Filter;

    virtual ~IAIStrategyController() = default;
    virtual bool HasPriorityMoveStrategy() const = 0;
    virtual bool HasPriorityAttackStrategy() const = 0;
    virtual bool HasPriorityMoveStrategyByName(std::string_view name) const = 0;
    virtual bool HasPriorityAttackStrategyByName(std::string_view name) const = 0;
    virtual Ptr<IMoveStrategy> FindPriorityMoveStrategyByName(std::string_view name) const = 0;
    virtual Ptr<IAttackStrategy> FindPriorityAttackStrategyByName(std::string_view name) const = 0;
    virtual Ptr<IMoveStrategy> PeekPriorityMoveStrategy() const = 0;  // the oldest
    virtual Ptr<IAttackStrategy> PeekPriorityAttackStrategy() const = 0;

    // Each is false when the AI can't take the strategy: it has no agent, or that is dead.
    virtual bool AddMoveStrategy(Ref<BaseMoveStrategy> strategy) = 0;
    virtual bool AddAttackStrategy(Ref<BaseAttackStrategy> strategy) = 0;
    virtual bool AddPriorityMoveStrategy(Ref<IMoveStrategy> strategy) = 0;
    virtual bool AddPriorityAttackStrategy(Ref<IAttackStrategy> strategy) = 0;
    // Without a filter, all. True when there was any.
    virtual bool CancelPriorityMoveStrategy(const MoveFilter& filter = nullptr) = 0;
    virtual bool CancelPriorityAttackStrategy(const AttackFilter& filter = nullptr) = 0;

    [[nodiscard]] virtual AutoReleaseHandle AutoReleaseStopDefaultMoveStrategy() = 0;
    [[nodiscard]] virtual AutoReleaseHandle AutoReleaseStopDefaultAttackStrategy() = 0;
};

// Drives one character, or a party's pivot: keeps its target, runs its strategies and hands their actions to
// the agent. Its owner calls UpdateAI once a frame.
class BaseAIController
    : public CancellationComponent,
      public Implements<IAIController, IAIStrategyController, IAIQueryState, ITargetHolder> {
public:
    void BindAgent(Ptr<IAIAgent> agent);
    void UnbindAgent();
    Ptr<IAIAgent> Agent;  // none while unbound

    UpdateAIResultFlag UpdateAI();
    virtual void OnDeadStart();  // called by the owner when it begins to die
    virtual void OnRevival() {}

    // State
    AIStateFlag StateFlags{};
    bool IsStateFlag(AIStateFlag flags) const override { return HasAny(StateFlags, flags); }
    void SetStateFlag(AIStateFlag flags, bool on) { StateFlags = WithFlags(StateFlags, flags, on); }
    bool IsStateFlag_TargetSearchable() const;
    [[nodiscard]] AutoReleaseHandle AutoReleaseSetAIStateFlag(AIStateFlag flags);
    virtual void SetInBattle(bool isInBattle);

    std::optional<Vector3> EscapePosition() const override { return _escapePosition; }
    std::optional<Vector3> HomePosition() const override { return _homePosition; }
    void SetEscapePosition(std::optional<Vector3> position) { _escapePosition = position; }
    void SetHomePosition(std::optional<Vector3> position) { _homePosition = position; }
    void SetHomePositionCurrentPosition();

    MinMax IdleProcessInterval{3, 7};  // seconds between idle actions
    float KeepInBattleTime = 3;        // how long the battle outlives a lost target

    // Target
    AITargetInfo CurrentTarget() const override;  // an empty one when the target is no longer valid
    bool IsValidCurrentTarget() const { return !IsNullOrInvalidTarget(_targetInfo.Target); }
    // False when the target is fixed and nobody forces the change.
    bool SetCurrentTarget(Ptr<ITarget> target, bool force = false);
    void UpdateCurrentTarget() { _targetInfo.Handle.UpdateIndex(); }
    // Tells nobody, the old target neither. The kept target is the one that prolongs the battle.
    void ResetTarget(bool resetKeepTarget = false);
    Event<const AIChangeTargetInfo&>& OnChangeTarget() { return _onChangeTarget; }

    bool IsValidTargetHolder() const override { return IsAlive(); }
    battle::TargetOffsetParam TargetOffsetParam() const override { return _targetOffsetParam; }
    void SetTargetOffsetParam(const battle::TargetOffsetParam& param) { _targetOffsetParam = param; }
    Vector3 HolderPosition() const override;

    // Moves: of the first priority strategy, else of the current default one
    std::optional<float> MoveRemainingDistance() const override;
    std::optional<float> MoveRemainingTime() const override;
    bool IsMoveCompleted() const override;
    bool IsMoveEnd() const override;
    // Absent when the remaining distance is.
    std::optional<float> TryCalcMoveBrakingSpeedRate(const MoveBrakingParam& param, float radius) const;
    bool IsMoveStuck() const override { return _moveStuckChecker && _moveStuckChecker->IsStuck; }
    void ClearMoveStuck() override;

    // Strategies
    bool HasPriorityMoveStrategy() const override { return _priorityMoves.HasPriorityStrategy(); }
    bool HasPriorityAttackStrategy() const override { return _priorityAttacks.HasPriorityStrategy(); }
    bool HasPriorityMoveStrategyByName(std::string_view name) const override;
    bool HasPriorityAttackStrategyByName(std::string_view name) const override;
    Ptr<IMoveStrategy> FindPriorityMoveStrategyByName(std::string_view name) const override;
    Ptr<IAttackStrategy> FindPriorityAttackStrategyByName(std::string_view name) const override;
    Ptr<IMoveStrategy> PeekPriorityMoveStrategy() const override;
    Ptr<IAttackStrategy> PeekPriorityAttackStrategy() const override;
    bool AddMoveStrategy(Ref<BaseMoveStrategy> strategy) override;
    bool AddAttackStrategy(Ref<BaseAttackStrategy> strategy) override;
    bool AddPriorityMoveStrategy(Ref<IMoveStrategy> strategy) override;
    bool AddPriorityAttackStrategy(Ref<IAttackStrategy> strategy) override;
    bool CancelPriorityMoveStrategy(const MoveFilter& filter = nullptr) override;
    bool CancelPriorityAttackStrategy(const AttackFilter& filter = nullptr) override;
    [[nodiscard]] AutoReleaseHandle AutoReleaseStopDefaultMoveStrategy() override;
    [[nodiscard]] AutoReleaseHandle AutoReleaseStopDefaultAttackStrategy() override;
    bool IsStopDefaultMove() const { return _stopDefaultMove && _stopDefaultMove->HasEnter(); }
    virtual bool IsStopDefaultAttack() const { return _stopDefaultAttack && _stopDefaultAttack->HasEnter(); }

protected:
    void OnDestroyed() override;

    // The name of the default strategy whose turn it is.
    virtual std::string_view NextMoveStrategyName() const;
    virtual std::string_view NextAttackStrategyName() const;
    virtual void OnChangeMoveStrategy(const std::string& currentName, const std::string& newName);
    virtual void OnChangeAttackStrategy(const std::string& currentName, const std::string& newName);
    virtual std::unique_ptr<world::MoveStuckChecker> CreateMoveStuckChecker() const;

    // The steps of a frame.
    virtual void UpdateAIInternal_Invalid() { _idleProcessInterval.reset(); }
    virtual UpdateAIResultFlag UpdateAIInternal_Preprocess();
    virtual void UpdateAIInternal_Target();
    virtual void UpdateAIInternal_State();
    virtual void UpdateAIInternal_Idle();
    virtual UpdateAIResultFlag UpdateAIInternal_MoveInternal(bool isDead);
    virtual UpdateAIResultFlag UpdateAIInternal_Move() { return UpdateAIInternal_MoveInternal(false); }
    virtual UpdateAIResultFlag UpdateAIInternal_DeadMove() { return UpdateAIInternal_MoveInternal(true); }
    virtual void UpdateAIInternal_Attack();

private:
    using StopProvider = std::shared_ptr<AutoReleaseProvider<>>;
    enum class UpdateTargetResult { Keep, Change };
    struct TargetInfo {
        Ptr<ITarget> Target;
        TargetHolderHandle Handle;
        UpdateTargetResult UpdateTarget(Ptr<ITarget> target, const Ptr<ITargetHolder>& holder);
    };

    bool IsOwnerDead() const;
    bool CollectMoves(std::vector<AIStrategyExecute_Move>& moves);  // whether a move goes on
    void WatchProgress(bool isMoving);

    TargetInfo _targetInfo;
    Event<const AIChangeTargetInfo&> _onChangeTarget;
    std::optional<Vector3> _escapePosition;
    std::optional<Vector3> _homePosition;
    battle::TargetOffsetParam _targetOffsetParam;

    StrategyHolder<Ref<IMoveStrategy>> _moves;
    StrategyHolder<Ref<IAttackStrategy>> _attacks;
    PriorityStrategy<IMoveStrategy> _priorityMoves;
    PriorityStrategy<IAttackStrategy> _priorityAttacks;
    std::unique_ptr<world::MoveStuckChecker> _moveStuckChecker;

    std::optional<float> _idleProcessStartTime;  // game time
    std::optional<float> _idleProcessInterval;   // absent: to be drawn
    float _keepInBattleTimer = -1;               // game time when the target was lost
    Ptr<ITarget> _keepInBattleTarget;

    std::shared_ptr<AutoReleaseFlagProvider<AIStateFlag>> _stateFlagProvider;
    StopProvider _stopDefaultMove, _stopDefaultAttack;
};

}  // namespace game::battle
