#pragma once

#include "battle/ai/AIMoveAction.h"
#include "battle/ai/Strategy.h"

// Strategies that move a unit. One that has nothing to ask for yields a stop.
namespace game::battle {

// By these names an AI chooses its default move.
struct MoveStrategyName {
    static inline const std::string Stop = "Stop", Chase = "Chase", ToHome = "ToHome", ToPoint = "ToPoint",
                                    Step = "Step", StepWithRotation = "StepWithRotation", Escape = "Escape",
                                    Escort = "Escort", Warp = "Warp", AimToTarget = "AimToTarget",
                                    AimToPoint = "AimToPoint", Straight = "Straight";
};

// EnabledMovableDead: goes on while its owner is dead but still moves.
ENUM(MoveStrategyStateFlag, EnabledMovableDead = 1);

// Distances and times may be infinite, and absent when nobody knows them.
struct IMoveStrategy : Implements<IBaseStrategy<AIStrategyExecute_Move>, IPriorityStrategy> {
    virtual std::optional<float> MoveRemainingDistance() const = 0;
    virtual std::optional<float> MoveRemainingTime() const = 0;
    virtual bool IsStateFlag(MoveStrategyStateFlag flags) const = 0;
};

using RangeGetter = std::function<world::Range()>;

struct MoveStrategyParam_Basic : StrategyParam_Base {
    RangeGetter Getter_EndRange;  // decides when a move has arrived
};

class BaseMoveStrategy : public Implements<BaseStrategy<AIStrategyExecute_Move>, IMoveStrategy> {
public:
    bool IsPriorityDenyParallel() const override { return true; }
    bool IsStateFlag(MoveStrategyStateFlag flags) const override { return HasAny(StateFlags, flags); }
    void SetStateFlag(MoveStrategyStateFlag flags, bool value) {
        StateFlags = WithFlags(StateFlags, flags, value);
    }
    std::optional<float> MoveRemainingDistance() const override;
    std::optional<float> MoveRemainingTime() const override;

    MoveStrategyStateFlag StateFlags{};

protected:
    // False when the strategy is switched off and has nothing to do in this frame.
    bool BeginExecute();
    AIStrategyExecute_Move Complete();  // with a stop
    void ResumeIfEnded();

    // True once when the owner can't get on; he gets a new try.
    bool TakeMoveStuck();
    // The parameter's range if it states one, even a missing one; else the owner's own.
    world::Range GetRangeFallback(const MoveStrategyParam_Basic* param) const;
};

// Walks to a point that may move. One that has arrived goes on when the point leaves its range.
class MoveStrategy_BaseToPoint : public BaseMoveStrategy {
public:
    AIStrategyExecute_Move Execute() override;

protected:
    enum class EndRangeType { Completed, Stuck };

    virtual std::optional<Vector3> GetPosition() { return std::nullopt; }
    virtual world::Range GetEndRange() const { return {}; }
    virtual AIMoveOptionFlag GetOptionFlags() const { return AIMoveOptionFlag::MovePending; }
    virtual bool CheckMoveCompleted(const world::Range& endRange, const Vector3& position) const {
        return IsInRange(OwnerRange(), endRange, position);
    }
    virtual void OnEndRange(EndRangeType type) { SetCompleted(); }
};

struct MoveStrategyParam_Aim : MoveStrategyParam_Basic {
    AIMoveOptionFlag flags{};
};
struct MoveStrategyParam_AimToPoint : MoveStrategyParam_Aim {
    Vector3 lookAtPoint;
};
struct MoveStrategyParam_AimToTarget : MoveStrategyParam_Aim {
    Ptr<ITarget> lookAtTarget;
    std::function<Ptr<ITarget>()> lookAtTargetFunc;  // asked without a fixed target
};

// Only turns the unit; whoever has turned may be entered again.
class MoveStrategy_Aim : public StrategyOf<BaseMoveStrategy, MoveStrategyParam_Aim> {
public:
    AIStrategyExecute_Move Execute() override;
    void OnEnterStrategy() override;

protected:
    virtual world::Range GetEndRange() const { return GetRangeFallback(Param); }
    virtual std::optional<Quaternion> GetGoalRotation() const { return std::nullopt; }
    std::optional<Quaternion> LookAt(const Vector3& point) const;
};

class MoveStrategy_AimToPoint final : public StrategyOf<MoveStrategy_Aim, MoveStrategyParam_AimToPoint> {
public:
    const std::string& DefaultStrategyName() const override { return MoveStrategyName::AimToPoint; }

protected:
    std::optional<Quaternion> GetGoalRotation() const override;
};

class MoveStrategy_AimToTarget final : public StrategyOf<MoveStrategy_Aim, MoveStrategyParam_AimToTarget> {
public:
    const std::string& DefaultStrategyName() const override { return MoveStrategyName::AimToTarget; }

protected:
    std::optional<Quaternion> GetGoalRotation() const override;
};

}  // namespace game::battle
