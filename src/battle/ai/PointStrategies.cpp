/*
 * Supplies AI units with simple goals: a list of points, a home to return to or wander around, a
 * timed halt, and direct placement. Execute is the step the strategies share; it returns an action
 * to carry out or an empty one. The walks along points and to the home leave the moving to
 * MoveStrategy_BaseToPoint, name their goal through GetPosition and react to its end in
 * OnEndRange. The halt runs on game time between entering and leaving, while the placements answer
 * with a warp action directly.
 */
#include "battle/ai/PointStrategies.h"

#include "battle/mapgen/InGameNavMesh.h"
#include "battle/units/BattleObject.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/TimeEx.h"
#include "platform/math/Random.h"

namespace game::battle {

// ---- Points

void MoveStrategy_ToPoint::AsSetup(std::shared_ptr<const StrategyParam_Base> param) {
    StrategyOf::AsSetup(std::move(param));
    _remainingAccumulationDistance = 0;
    // Starting at 1 keeps lists with no point or a single one out of the loop. Three points with
    // legs of 3 and 4 give 7; the way to the first point is not part of the sum.
    for (size_t i = 1; Param && i < Param->Points.size(); ++i) {
        _remainingAccumulationDistance += Vector3::Distance(Param->Points[i - 1], Param->Points[i]);
    }
}

std::optional<float> MoveStrategy_ToPoint::MoveRemainingDistance() const {
    const auto distance = BaseMoveStrategy::MoveRemainingDistance();
    return distance ? std::optional(*distance + _remainingAccumulationDistance) : std::nullopt;
}

std::optional<Vector3> MoveStrategy_ToPoint::GetPosition() {
    return Param && _pointIndex < Param->Points.size() ? std::optional(Param->Points[_pointIndex])
                                                       : std::nullopt;
}

void MoveStrategy_ToPoint::OnEndRange(EndRangeType type) {
    const auto& points = Param->Points;
    // Adding to the index instead of subtracting from the size also covers an empty list, where
    // size() - 1 would wrap around. The index stays on the last point, so GetPosition still
    // returns it after completion.
    if (_pointIndex + 1 >= points.size()) {
        _remainingAccumulationDistance = 0;
        return SetCompleted();
    }
    // Measured before the index moves on, since this leg is now the way to the current point and
    // must leave the sum: 7 becomes 4 after the first point. The clamp catches rounding below
    // zero.
    const float leg = Vector3::Distance(points[_pointIndex], points[_pointIndex + 1]);
    _remainingAccumulationDistance = std::max(0.0f, _remainingAccumulationDistance - leg);
    ++_pointIndex;
}

// ---- Home

AIStrategyExecute_Move MoveStrategy_ToHome::Execute() {
    // The goal is settled before anything else because both IsResting and GetPosition read it.
    // IsResting has side effects and is asked only after a completion without continuous movement.
    CurrentPosition = GetPositionInternal();
    if (!BeginExecute() || (IsCompleted() && !IsContinuousMovement && IsResting())) return {};
    return MoveStrategy_BaseToPoint::Execute();
}

// Whether it stays where it arrived: until there is another goal.
bool MoveStrategy_ToHome::IsResting() {
    // The first call after an arrival notes the goal and lets the base run once more; later calls
    // with the same goal rest. A different goal clears the completion and the note, so the walk
    // starts again.
    if (_completedPosition == CurrentPosition) return true;
    if (_completedPosition) {
        ClearCompleted();
        _completedPosition.reset();
    } else {
        _completedPosition = CurrentPosition;
    }
    return false;
}

void MoveStrategy_ToHome::OnExitStrategy() {
    MoveStrategy_BaseToPoint::OnExitStrategy();
    MoveStrategyState = MoveStrategyState_ToHome::None;
}

void MoveStrategy_ToHome::OnClearCompleted() {
    MoveStrategy_BaseToPoint::OnClearCompleted();
    MoveStrategyState = MoveStrategyState_ToHome::Running;
}

void MoveStrategy_ToHome::OnEndRange(EndRangeType type) {
    // The base handles the end first; the state then tells an arrival from getting stuck.
    MoveStrategy_BaseToPoint::OnEndRange(type);
    MoveStrategyState = type == EndRangeType::Completed ? MoveStrategyState_ToHome::EndRange_Completed
                                                        : MoveStrategyState_ToHome::EndRange_Stuck;
}

std::optional<Vector3> MoveStrategy_ToHome::GetPositionInternal() {
    const auto home = Controller ? Controller->HomePosition() : std::nullopt;
    const float range = home && Param && Param->Getter_RandomHomeRange ? Param->Getter_RandomHomeRange() : 0;
    // Without a home or a range the goal is the home itself, possibly absent. Dropping the
    // interval makes a new one begin as soon as wandering is possible again.
    if (!home || range <= 0) {
        _randomIntervalTime.reset();
        return _targetPosition = home;
    }
    // When the home has moved, the old goal belongs to the wrong place. The unit heads for the new
    // home and waits there for a fresh interval before it wanders.
    if (_oldHomePosition && _oldHomePosition != home) {
        _randomIntervalTime.reset();
        _targetPosition = home;
    }
    _oldHomePosition = home;

    if (!_randomIntervalTime || !_randomIntervalStartTimer) StartInterval();
    // While the interval runs the goal stays as it is. Home stands in when there is none yet, or
    // when the last draw found nothing.
    if (*_randomIntervalTime > TimeEx::GameTime() - *_randomIntervalStartTimer) {
        return _targetPosition ? _targetPosition : home;
    }
    _randomIntervalTime.reset();
    return _targetPosition = DrawGoal(*home, range);
}

// The first goal comes early.
void MoveStrategy_ToHome::StartInterval() {
    // With an interval of 3 to 5 seconds the first wait lies between 0 and 2, and later ones
    // between 3 and 5. The start time is what tells them apart, so it is set only after the draw.
    const auto interval = Param->Getter_RandomInterval ? Param->Getter_RandomInterval() : MinMax();
    _randomIntervalTime = _randomIntervalStartTimer ? Random::Range(interval.Min, interval.Max)
                                                    : Random::Range(0.0f, interval.Length());
    _randomIntervalStartTimer = TimeEx::GameTime();
}

std::optional<Vector3> MoveStrategy_ToHome::DrawGoal(const Vector3& home, float range) const {
    // Both axes are drawn separately, so a range of 5 can lead about 7.07 away in a corner of the
    // square, before the navigation mesh adjusts the point.
    const float x = Random::Range(-range, range);
    const float z = Random::Range(-range, range);
    if (IsNullOrInvalidAgent(Agent)) return std::nullopt;
    return Agent->PathSamplingParam().SamplePosition(home + Vector3{x, 0, z});
}

// ---- Stop

Ptr<BaseBattleObjectController> MoveStrategy_Stop::Owner() const {
    const auto owner = IsNullOrInvalidAgent(Agent) ? nullptr : ValidTarget(Agent->AIOwner());
    return owner ? owner->TargetOwnerInfo().BattleObjectController : nullptr;
}

void MoveStrategy_Stop::PlayMotion(int motion) const {
    const auto owner = motion ? Owner() : nullptr;
    if (const auto presenter = owner ? owner->MotionPresenter() : nullptr) presenter->PlayMotion(motion);
}

void MoveStrategy_Stop::OnEnterStrategy() {
    BaseMoveStrategy::OnEnterStrategy();
    _stopStartTime = TimeEx::GameTime();
    const auto owner = Param && !Param->StopEffect.empty() ? Owner() : nullptr;
    if (!owner) return;
    // Ends an earlier run of the same effect before a new one starts. The fresh token source lets
    // Execute and OnExitStrategy cancel this playback.
    owner->StopEffect(Param->StopEffect);
    _tokenSource = CancellationTokenSource();
    AsyncFlow::Run(owner->PlayEffect(Param->StopEffect, std::nullopt, ui::EffectType::Object, {}, {},
                                     _tokenSource.Token()));
}

AIStrategyExecute_Move MoveStrategy_Stop::Execute() {
    if (!BeginExecute()) return {};
    // Without parameters there is no duration, so the halt completes at once. Until the time is
    // up, the stop motion is requested again on each step.
    if (!Param || TimeEx::GameTime() >= _stopStartTime + Param->StopInterval) {
        if (_tokenSource) _tokenSource.Cancel();
        if (Param) PlayMotion(Param->WakeupMotion);
        return Complete();
    }
    PlayMotion(Param->StopMotion);
    return {};
}

void MoveStrategy_Stop::OnExitStrategy() {
    BaseMoveStrategy::OnExitStrategy();
    if (!Param || Param->StopEffect.empty()) return;
    if (_tokenSource) _tokenSource.Cancel();  // it may still be loading
    if (const auto owner = Owner()) owner->StopEffect(Param->StopEffect);
}

// ---- At once

AIStrategyExecute_Move MoveStrategy_Warp::Execute() {
    if (!BeginExecute()) return {};
    // The first call sets the flag and warps; the next finds it set and completes, so the warp
    // action is handed out before completion is reported.
    if (!Param || std::exchange(_startedWarp, true)) return Complete();
    return AIMoveAction::Create_Warp(Param->TargetPos);
}

AIStrategyExecute_Move MoveStrategy_ChaseToPoint::Execute() {
    using State = MoveStrategyParam_ChaseToPoint::ChaseSequenceState;
    if (!BeginExecute()) return {};
    if (!Param) return Complete();
    const auto state = Param->GetCurrentSequenceState();
    if (state != State::Running && state != State::Completed) return {};

    const auto position = Param->GetMovePosition();
    // Completion still returns a warp, so the unit ends on the final position. While running, a
    // unit already on the point gets no action.
    if (state == State::Completed) {
        SetCompleted();
    } else if (position == OwnerPosition()) {
        return {};
    }
    return AIMoveAction::Create_Warp(position);
}

}  // namespace game::battle
