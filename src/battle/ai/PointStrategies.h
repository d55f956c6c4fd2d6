#pragma once

#include "battle/ai/MoveStrategy.h"
#include "framework/math/Ranges.h"
#include "platform/task/Cancellation.h"

// Moves to places: along points, home, nowhere, and at once.
namespace game::battle {

struct MoveStrategyParam_ToPoint : MoveStrategyParam_Basic {
    std::vector<Vector3> Points;  // in the order of the walk
};

// Walks through its points once. Who can't get on turns to the next one. Its parameters must be set.
class MoveStrategy_ToPoint final : public StrategyOf<MoveStrategy_BaseToPoint, MoveStrategyParam_ToPoint> {
public:
    const std::string& DefaultStrategyName() const override { return MoveStrategyName::ToPoint; }
    void AsSetup(std::shared_ptr<const StrategyParam_Base> param) override;
    std::optional<float> MoveRemainingDistance() const override;  // to the last point

protected:
    std::optional<Vector3> GetPosition() override;
    world::Range GetEndRange() const override { return GetRangeFallback(Param); }
    void OnEndRange(EndRangeType type) override;

private:
    size_t _pointIndex = 0;
    float _remainingAccumulationDistance = 0;  // from the current point to the last
};

struct MoveStrategyParam_ToHome : MoveStrategyParam_Basic {
    // Half the width of the square around the home in which the unit wanders; unset or 0: it stays at home.
    std::function<float()> Getter_RandomHomeRange;
    std::function<MinMax()> Getter_RandomInterval;  // seconds between two goals
};

enum class MoveStrategyState_ToHome { None, Running, EndRange_Completed, EndRange_Stuck };

// Goes to the AI's home position, or from place to place around it.
class MoveStrategy_ToHome final : public StrategyOf<MoveStrategy_BaseToPoint, MoveStrategyParam_ToHome> {
public:
    const std::string& DefaultStrategyName() const override { return MoveStrategyName::ToHome; }
    AIStrategyExecute_Move Execute() override;
    void OnExitStrategy() override;

    std::optional<Vector3> CurrentPosition;  // the goal of this frame
    bool IsContinuousMovement = false;       // goes on after an arrival
    MoveStrategyState_ToHome MoveStrategyState = MoveStrategyState_ToHome::None;

protected:
    void OnClearCompleted() override;
    std::optional<Vector3> GetPosition() override { return CurrentPosition; }
    world::Range GetEndRange() const override { return GetRangeFallback(Param); }
    void OnEndRange(EndRangeType type) override;
    virtual std::optional<Vector3> GetPositionInternal();

private:
    bool IsResting();
    void StartInterval();
    std::optional<Vector3> DrawGoal(const Vector3& home, float range) const;

    std::optional<Vector3> _oldHomePosition;
    std::optional<Vector3> _targetPosition;
    std::optional<Vector3> _completedPosition;       // where it last arrived
    std::optional<float> _randomIntervalStartTimer;  // game time; absent before the first interval
    std::optional<float> _randomIntervalTime;        // absent: a new one begins
};

struct MoveStrategyParam_Stop : StrategyParam_Base {
    float StopInterval = 0;  // seconds
    std::string StopEffect;  // a path; may be empty
    int StopMotion = 0;      // 0: none
    int WakeupMotion = 0;
};

// Stands still for a while.
class MoveStrategy_Stop final : public StrategyOf<BaseMoveStrategy, MoveStrategyParam_Stop> {
public:
    const std::string& DefaultStrategyName() const override { return MoveStrategyName::Stop; }
    AIStrategyExecute_Move Execute() override;
    void OnEnterStrategy() override;
    void OnExitStrategy() override;

private:
    Ptr<BaseBattleObjectController> Owner() const;
    void PlayMotion(int motion) const;

    float _stopStartTime = 0;                       // game time
    CancellationTokenSource _tokenSource{nullptr};  // of the effect
};

struct MoveStrategyParam_Warp : MoveStrategyParam_Basic {
    Vector3 TargetPos;
};

// Places the unit once.
class MoveStrategy_Warp final : public StrategyOf<BaseMoveStrategy, MoveStrategyParam_Warp> {
public:
    const std::string& DefaultStrategyName() const override { return MoveStrategyName::Warp; }
    AIStrategyExecute_Move Execute() override;

private:
    bool _startedWarp = false;
};

struct MoveStrategyParam_ChaseToPoint : MoveStrategyParam_Basic {
    enum class ChaseSequenceState { Wait, Running, Completed };
    std::function<Vector3()> GetMovePosition;
    std::function<ChaseSequenceState()> GetCurrentSequenceState;
};

// Keeps the unit on a point that somebody else moves.
class MoveStrategy_ChaseToPoint final
    : public StrategyOf<MoveStrategy_BaseToPoint, MoveStrategyParam_ChaseToPoint> {
public:
    AIStrategyExecute_Move Execute() override;

protected:
    std::optional<Vector3> GetPosition() override { return Param->GetMovePosition(); }
};

}  // namespace game::battle
