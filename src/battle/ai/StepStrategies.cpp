/*
 * Moves a unit along a prescribed way, either as one step handed over whole or as small steps
 * frame by frame. In the second case Execute asks Turn for the yaw, then Move for this frame's
 * way, and completes when neither has time left to run. AsSetup has to come first, as it supplies
 * the parameters and resets those clocks.
 */
#include "battle/ai/StepStrategies.h"

#include "framework/core/TimeEx.h"

namespace game::battle {

namespace {

Quaternion Yaw(float angle) { return Quaternion::AngleAxis(angle, Vector3::Up); }

}  // namespace

AIStrategyExecute_Move MoveStrategy_Step::Execute() {
    if (!BeginExecute()) return {};
    if (!Param) return Complete();
    const auto step = AIMoveAction::Create_Step(Param->Velocity, Param->Time);
    if (Param->EndTime <= 0) {
        SetCompleted();
        return step;
    }
    // A negative start marks the first execution, which hands the step over; later ones only watch
    // it. With EndTime 0.5 and a start at 10.0 it completes at 10.5, or earlier if the agent has
    // no continued move.
    if (_startTime < 0) {
        _startTime = TimeEx::GameTime();
        return step;
    }
    const bool isOver = Param->EndTime <= TimeEx::GameTime() - _startTime;
    if (isOver || IsNullOrInvalidAgent(Agent) || !Agent->HasContinuationMove()) SetCompleted();
    return {};
}

void MoveStrategy_BaseTurn::AsSetup(std::shared_ptr<const StrategyParam_Base> param) {
    StrategyOf::AsSetup(std::move(param));
    _stepTime = _rotateTime = 0;
}

AIStrategyExecute_Move MoveStrategy_BaseTurn::Execute() {
    if (!BeginExecute()) return {};
    if (!Param) return Complete();
    bool isDone = true;
    // Turn assigns isDone and Move narrows it with &=, so Turn must run first. With neither a turn
    // nor a way it stays true, and the strategy completes at once.
    const float angle = Turn(isDone);
    const auto way = Move(angle, isDone);
    if (isDone || IsNullOrInvalidAgent(Agent)) SetCompleted();
    return AIMoveAction::Create_Step(way, TimeEx::GameDeltaTime(), GetOptionFlags()).WithRotation(Yaw(angle));
}

float MoveStrategy_BaseTurn::Turn(bool& isDone) {
    const auto& param = *Param;
    if (param.MoveRotateTime <= 0) return param.MoveDefaultAngle;
    _rotateTime += TimeEx::GameDeltaTime();
    isDone = _rotateTime >= param.MoveRotateTime;
    _rotateTime = std::min(_rotateTime, param.MoveRotateTime);
    return MathUtility::Easing(param.MoveDefaultAngle + param.MoveStartAngle,
                               param.MoveDefaultAngle + param.MoveTargetAngle, _rotateTime,
                               param.MoveRotateTime, param.MoveRotateTweenType);
}

bool MoveStrategy_BaseTurn::StepOn(float endTime) {
    _stepTime += TimeEx::GameDeltaTime();
    const bool isOver = _stepTime >= endTime;
    _stepTime = std::min(_stepTime, endTime);
    return isOver;
}

float MoveStrategy_BaseTurn::Progress() const {
    return std::min(MathUtility::Easing(0, 1, _stepTime, Param->Time, Param->MoveTweenType), 1.0f);
}

void MoveStrategy_StepWithRotation::AsSetup(std::shared_ptr<const StrategyParam_Base> param) {
    StrategyOf::AsSetup(std::move(param));
    _prevProgress = 0;
}

Vector3 MoveStrategy_StepWithRotation::Move(float angle, bool& isDone) {
    // This Param is cast to the class's own type and may be null while that of the base is set;
    // then only the turn runs.
    if (!Param || Param->EndTime <= 0) return {};
    isDone &= StepOn(Param->EndTime);
    if (_stepTime >= Param->Time) return {};
    const float progress = Progress();
    // Only the gain since the last frame is walked: progress from 0.25 to 0.4 gives 0.15 of
    // Velocity, rotated by 30 degrees if the yaw is 120 and the default 90.
    return Yaw(angle - Param->MoveDefaultAngle) *
           (Param->Velocity * (progress - std::exchange(_prevProgress, progress)));
}

Vector3 MoveStrategy_StraightByStep::Move(float angle, bool& isDone) {
    if (!Param || Param->Time <= 0) return {};
    const auto& param = *Param;
    isDone &= StepOn(param.Time);
    // A turn of 90 degrees counts 1, and from 315 on the cap of 3.5 holds. Over a distance of 10,
    // a turn of 180 gives a height of 10 / 10 * 2 = 2.
    const float span = std::min((param.MoveTargetAngle - param.MoveStartAngle) / 90, 3.5f);
    const float height = Vector3::Distance(param.MoveDefaultPosition, param.TargetPoint) / 10 * span;
    const auto point = GetPoint(Progress(), param.MoveDefaultPosition, param.TargetPoint, height);
    auto way = point - OwnerPosition();  // a unit glides into each step, and would fall behind
    way.y = 0;
    return way;
}

Vector3 MoveStrategy_StraightByStep::GetPoint(float t, const Vector3& start, const Vector3& end,
                                              float height) {
    const auto way = end - start;
    const float length = way.Magnitude();
    // Equal ends would divide by zero; without a direction the curve stays on the point.
    const auto direction = length > 1e-5f ? way / length : Vector3::Zero;
    const auto side = Yaw(height >= 0 ? 90 : -90) * direction;  // so that the arc bends to one side always
    const float rest = 1 - t;
    // A cubic Bezier curve. At t = 0.5 and height 2 it is 0.375 * 2 + 0.375 * 1 = 1.125 off the
    // straight line.
    return start * (rest * rest * rest) + (start + side * height) * (3 * rest * rest * t) +
           (end + side * (height * 0.5f)) * (3 * rest * t * t) + end * (t * t * t);
}

}  // namespace game::battle
