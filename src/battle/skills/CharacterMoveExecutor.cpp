/*
 * Carries one mover through a character move by handing a movement strategy to his AI controller
 * and reporting his position frame by frame. Prepare estimates the end point, fixes the direction
 * and makes the visualizers, so it has to come before GrabMovePositionAsync and
 * PlayVisualizerAsync, which use them. GrabMovePositionAsync picks a strategy by move type, puts
 * it in front and ends when it is no longer there or the token is cancelled. For an owner whose
 * move can be blocked, the reports also tell who is in the way.
 */
#include "battle/skills/CharacterMoveExecutor.h"

#include "battle/ai/AIController.h"
#include "battle/ai/PointStrategies.h"
#include "battle/ai/StepStrategies.h"
#include "battle/skills/OwnerMediators.h"
#include "battle/units/BattleUtility.h"

namespace game::battle {

using data::SkillCharacterMoveType;
using MoveTarget = ISkillCharacterMoveTarget;
using SkillBehaviorExecutorUtility::ScopeChecker;

// ---- Where a move leads, and by which strategy

namespace {

constexpr float c_stepRest = 0.5f;  // how long a step may take to come to rest

Vector3 GoalOf(const MoveTarget& target, const SkillCharacterMoveData& data) {
    return data.GetGoalPosition(target.TargetPosition(), target.Forward());
}
// A wall on the way replaces the goal by the point of the hit, set to height 0; a free goal keeps
// its height.
Vector3 CropArrivedPointByObstacles(const MoveTarget& target, const Vector3& goal) {
    auto wall = target.RaycastWallHit(goal);
    if (!wall) return goal;
    wall->y = 0;
    return *wall;
}
Vector3 StepVelocity(const MoveTarget& target, const SkillCharacterMoveData& data) {
    return data.CalculateStepVelocity(target.TargetPosition(), target.Forward());
}
bool IsEasedStep(const data::SkillCharacterMoveDefinition& move) {
    return move.MoveTweenType != EasingType::None || move.MoveRotateTime != 0;
}

// Foretells for the visuals where CreateMotion will lead, so the two must be changed together. It
// reckons from where the mover is now.
Vector3 EstimateEndPoint(const MoveTarget& target, const SkillCharacterMoveData& data) {
    const auto& move = data.Definition;
    switch (move.MoveType) {
        case SkillCharacterMoveType::AI:
            return GoalOf(target, data);
        case SkillCharacterMoveType::Straight:
            return CropArrivedPointByObstacles(target, GoalOf(target, data));
        case SkillCharacterMoveType::Warp:
            return target.CalcWarpPoint(GoalOf(target, data));
        // A plain step also covers ground while it comes to rest: at speed 10 and a step time of
        // 0.3 it is put at 10 * (0.3 + 0.5) = 8 units, an eased one at 10 * 0.3 = 3.
        case SkillCharacterMoveType::Step:
            return target.TargetPosition() +
                   StepVelocity(target, data) * (move.StepTime() + (IsEasedStep(move) ? 0 : c_stepRest));
        case SkillCharacterMoveType::EndPointWarp: {
            using State = ISkillOwnerPositionMediator::ConnectSequenceState;
            const auto& mediator = data.SkillOwnerPositionMediator;
            // While the followed object is still waiting, the mover's own place is shown instead.
            const bool isKnown = mediator && mediator->GetCurrentState() != State::Wait;
            return isKnown ? mediator->GetCurrentPosition() : target.TargetPosition();
        }
        case SkillCharacterMoveType::None:
            return target.TargetPosition();
    }
    throw ArgumentOutOfRangeException("MoveType");
}

float YawOf(const Vector3& direction) {
    // Height is dropped and the signed angle brought into 0 to 360, so -90 becomes 270.
    return Maths::Repeat(Vector3::SignedAngle(Vector3::Forward, {direction.x, 0, direction.z}, Vector3::Up),
                         360);
}

// The turn that a move makes on its way.
template <class Param>
Param TurnParam(const MoveTarget& target, const data::SkillCharacterMoveDefinition& move,
                const Vector3& direction) {
    Param param;
    param.MoveDefaultAngle = YawOf(direction);
    param.MoveDefaultPosition = target.TargetPosition();
    param.MoveStartAngle = move.MoveStartAngle;
    param.MoveRotateTime = move.MoveRotateTime;
    param.MoveTargetAngle = move.MoveTargetAngle;
    param.MoveRotateTweenType = move.MoveRotateTweenType;
    param.MoveTweenType = move.MoveTweenType;
    return param;
}

struct Motion {
    Ref<BaseMoveStrategy> Strategy;  // none for a mover who stays as he is
    // Handed to the target's Cancel when the run is cancelled; set for the timed steps and turns,
    // not for a walk, a warp or a chase.
    bool ForceStopOnCancel = false;
};

Motion WalkTo(const MoveTarget& target, const Vector3& goal) {
    MoveStrategyParam_ToPoint param;
    param.Points = {goal};
    // A function rather than a range, so that it is built anew around the transform whenever the
    // strategy asks.
    param.Getter_EndRange = [mover = target.GetTransform()] { return world::RangeSphere(0.5f, mover); };
    return {CreateStrategy<MoveStrategy_ToPoint>(std::move(param))};
}

Motion Straight(const MoveTarget& target, const SkillCharacterMoveData& data) {
    const auto& move = data.Definition;
    const auto goal = CropArrivedPointByObstacles(target, GoalOf(target, data));
    // With neither a turn time nor a step time there is nothing to pace the move by, so it becomes
    // a plain walk.
    if (move.MoveRotateTime == 0 && move.StepTime() == 0) return WalkTo(target, goal);
    auto param = TurnParam<MoveStrategyParam_StraightByStep>(target, move, goal - target.TargetPosition());
    param.TargetPoint = goal;
    param.Time = move.StepTime();
    return {CreateStrategy<MoveStrategy_StraightByStep>(std::move(param)), true};
}

Motion Step(const MoveTarget& target, const SkillCharacterMoveData& data) {
    const auto& move = data.Definition;
    const auto velocity = StepVelocity(target, data);
    if (IsEasedStep(move)) {
        auto param = TurnParam<MoveStrategyParam_StepWithRotation>(target, move, velocity);
        param.Velocity = velocity;
        // An eased step ends with its step time; the plain one below gets 0.5 more to come to
        // rest, so 0.3 ends at 0.8.
        param.Time = param.EndTime = move.StepTime();
        return {CreateStrategy<MoveStrategy_StepWithRotation>(std::move(param)), true};
    }
    MoveStrategyParam_Step param;
    param.Velocity = velocity;
    param.Time = move.StepTime();
    param.EndTime = move.StepTime() + c_stepRest;
    return {CreateStrategy<MoveStrategy_Step>(std::move(param)), true};
}

Motion Warp(const Vector3& point) {
    MoveStrategyParam_Warp param;
    param.TargetPos = point;
    return {CreateStrategy<MoveStrategy_Warp>(std::move(param))};
}

// Stands until the object that it follows is over, and is there then.
Motion EndPointWarp(const SkillCharacterMoveData& data) {
    using Sequence = MoveStrategyParam_ChaseToPoint::ChaseSequenceState;
    using State = ISkillOwnerPositionMediator::ConnectSequenceState;
    const auto mediator = data.SkillOwnerPositionMediator;
    if (!mediator) return {};
    MoveStrategyParam_ChaseToPoint param;
    param.GetMovePosition = [mediator] { return mediator->GetCurrentPosition(); };
    param.GetCurrentSequenceState = [mediator] {
        // Stricter than the estimate above: any state but Completed keeps the mover waiting, even
        // when a position is known.
        return mediator && mediator->GetCurrentState() == State::Completed ? Sequence::Completed
                                                                           : Sequence::Wait;
    };
    return {CreateStrategy<MoveStrategy_ChaseToPoint>(std::move(param))};
}

Motion CreateMotion(const MoveTarget& target, const SkillCharacterMoveData& data) {
    const auto& move = data.Definition;
    switch (move.MoveType) {
        case SkillCharacterMoveType::AI:
            return WalkTo(target, GoalOf(target, data));
        case SkillCharacterMoveType::Straight:
            return Straight(target, data);
        case SkillCharacterMoveType::Warp:
            return Warp(target.CalcWarpPoint(GoalOf(target, data)));
        case SkillCharacterMoveType::Step:
            return Step(target, data);
        case SkillCharacterMoveType::EndPointWarp:
            return EndPointWarp(data);
        case SkillCharacterMoveType::None:
            // No move may still mean a turn on the spot, starting from where the mover looks now.
            if (move.MoveRotateTime <= 0) return {};
            return {
                CreateStrategy<MoveStrategy_StepWithRotation>(TurnParam<MoveStrategyParam_StepWithRotation>(
                    target, move, target.GetTransform()->Forward())),
                true};
    }
    throw ArgumentOutOfRangeException("MoveType");
}

// ---- Who is in the way

// Enemies are run through; only an opponent's character stops the move.
bool StopsMove(const Ptr<ITarget>& target) {
    return BattleUtility::IsValidDestroyableTarget(target) && target->IsValidTarget() &&
           !target->TargetOwnerInfo().IsEnemy();
}

SkillCharacterMoveUpdateResult CheckTargetIsInFront(const MoveTarget& target, float radius,
                                                    const Vector3& forward) {
    const auto position = target.TargetPosition();
    SkillCharacterMoveUpdateResult result{position};
    std::vector<Ptr<ITarget>> others;
    target.CheckTargetIsInRange(RelativeTargetFlags::OtherSideCharacter, radius, others);
    for (const auto& other : others) {
        const auto way = other->TargetPosition() - position;
        // A dot product of 0 or less means beside or behind, so these don't block the way.
        if (Vector3::Dot(forward, way) <= 0 || !StopsMove(other)) continue;
        const float length = way.Magnitude();
        if (result.LengthToFront < 0 || length < result.LengthToFront) result.LengthToFront = length;
    }
    // -1 stands for nobody in front and must not pass as near. With a radius of 2, others ahead at
    // 1.5 and 1.8 give a length of 1.5 and the flag, on which the controller ends the run.
    if (result.LengthToFront >= 0 && result.LengthToFront <= radius)
        result.HitObjectFlag = SkillRaycastTargetFlag::Character;
    return result;
}

}  // namespace

// ---- The executor

Task<> SkillCharacterMoveExecutor::Prepare(
    SkillCharacterMoveData moveData, std::shared_ptr<const SkillBehaviorVisualizerData> moveVisualizerData,
    CancellationToken token) {
    const auto endPosition = EstimateEndPoint(*_moveTarget, moveData);
    // A step keeps the direction of the aim; the rest look along the way to the estimated end,
    // which gives no direction when they stay in place.
    _skillForward = moveData.Definition.MoveType == SkillCharacterMoveType::Step
                        ? moveData.SkillForward
                        : (endPosition - _moveTarget->TargetPosition()).Normalized();
    _moveVisualizers = _moveTarget->CreateVisualizers(_skillForward);
    std::vector<Task<>> preparations;
    for (const auto& visualizer : _moveVisualizers)
        preparations.push_back(visualizer->Initialize(moveVisualizerData, endPosition, token));
    return wait::All(std::move(preparations));
}

AsyncSequence<SkillCharacterMoveUpdateResult> SkillCharacterMoveExecutor::GrabMovePositionAsync(
    SkillCharacterMoveData moveData, bool isOwner, CancellationToken token) {
    const auto runToken = LinkedToken(token);
    // Held here because Dispose clears the member, perhaps while this sequence is still suspended.
    const auto target = _moveTarget;
    const auto ai = target->AIStrategyController();
    const float definedRadius = moveData.Definition.CollisionRadius();
    // Doubled because lengths run from centre to centre: two characters of radius 0.5 touch at a
    // distance of 1.
    const float checkRadius = 2 * (definedRadius > 0 ? definedRadius : target->CollisionRadius());
    target->Start(_skillForward);

    const auto motion = CreateMotion(*target, moveData);
    const auto* strategy = static_cast<const IMoveStrategy*>(motion.Strategy.Get());
    // Takes out just this run's strategy, so one that has replaced it stays. The target is
    // cancelled only after a cancellation, not when the move came to its own end.
    const ScopeChecker end([&] {
        if (strategy && ai)
            ai->CancelPriorityMoveStrategy([&](const IMoveStrategy& each) { return &each == strategy; });
        if (runToken.IsCancellationRequested()) target->Cancel(motion.ForceStopOnCancel);
    });
    if (strategy) {
        // What was there is cancelled first so that this strategy is in front, which the loop
        // takes as the sign that the move goes on.
        ai->CancelPriorityMoveStrategy();
        ai->AddPriorityMoveStrategy(motion.Strategy);
    }
    auto previous = target->TargetPosition();
    while (strategy && !runToken.IsCancellationRequested() &&
           ai->PeekPriorityMoveStrategy().Get() == strategy) {
        // The way since the last report; 0 on the first pass, so nobody is looked for then. The
        // 1e-10 is a squared length, thus 0.00001 units: below that there is no direction worth
        // normalizing.
        const auto step = target->TargetPosition() - std::exchange(previous, target->TargetPosition());
        const bool looksAhead = isOwner && moveData.HasCollisionCheck() && step.SqrMagnitude() >= 1e-10f;
        co_yield looksAhead ? CheckTargetIsInFront(*target, checkRadius, step.Normalized())
                            : SkillCharacterMoveUpdateResult{previous};
        co_await wait::Yield();
    }
    // The strategy may have moved him once more since the last report, so the final position
    // follows here; for a mover without a strategy it is the sole report.
    if (!runToken.IsCancellationRequested()) co_yield {target->TargetPosition()};
}

Task<> SkillCharacterMoveExecutor::PlayVisualizerAsync(CancellationToken token) {
    std::vector<Task<>> plays;
    for (const auto& visualizer : _moveVisualizers) plays.push_back(visualizer->Play(token));
    return wait::All(std::move(plays));
}

// Warns the visuals alone; the move goes on until its token is cancelled.
void SkillCharacterMoveExecutor::PreCancel(bool immediately) {
    for (const auto& visualizer : _moveVisualizers) visualizer->PreCancel(immediately);
}

void SkillCharacterMoveExecutor::Dispose() {
    // Emptied first, so a second call, also one made from within these disposals, returns at once.
    const auto target = std::exchange(_moveTarget, nullptr);
    if (!target) return;
    target->Dispose();
    for (const auto& visualizer : std::exchange(_moveVisualizers, {})) visualizer->Dispose();
    if (IsAlive()) Destroy(this);
}

}  // namespace game::battle
