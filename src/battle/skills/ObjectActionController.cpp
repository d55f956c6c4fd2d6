/*
 * Turns a skill's row data and aim into a shape and a way of moving, then runs one object with
 * them until it ends. Build resolves the shape first, because the length of the way depends on it,
 * and stores both for Execute. Execute prepares an executor, then lets visuals, movement and
 * collision go on side by side while WaitForEnd decides when the run is over. The three share one
 * cancellation source, which a hit that ends the object, Dispose and the end of the run all
 * cancel.
 */
#include "battle/skills/ObjectActionController.h"

#include <algorithm>

#include "battle/skills/OwnerMediators.h"
#include "data/rows/SkillBehaviorRows.h"
#include "platform/task/Waits.h"

namespace game::battle {

using data::SkillVariableRangeType;
using SkillBehaviorExecutorUtility::ScopeChecker;

// ---- What the row and the aim make of the object

namespace {

struct Pivoted {
    Vector2 Size;
    Vector2 Pivot;
};

[[noreturn]] void RefuseOverrideByTrigger() {
    throw NotSupportedException(
        "OverrideByTrigger in SkillObjectActionShapeDefinition is currently not supported.");
}

// An override by range replaces only what the range knows: fans and circles give the length and
// leave the width to the row, while a rectangle gives both.
Pivoted ResolveColliderRectangle(const SkillRangeResult& range,
                                 const data::SkillObjectActionShapeDefinition& shape,
                                 const ISkillBehaviorPositionRootTracker& tracker) {
    const bool isBack = shape.AnchorType == data::SkillObjectActionShapeAnchorType::Back;
    // A pivot of -0.5 along the facing puts the object's position at the rear edge, so that the
    // whole length lies ahead of it. A pivot of 0 puts it in the middle.
    const Vector2 pivot = isBack ? Vector2(0, -0.5f) : Vector2();
    // A shape anchored at its back starts at the tracker's offset, so a rectangle from the range
    // is shortened by as much to keep its front in place: a range 8 long with an offset of 1 gives
    // 7, and 1 + 7 ends at 8 again.
    const float ahead = isBack ? tracker.PositionOffset().z : 0;
    switch (shape.OverrideType()) {
        case data::SkillObjectActionShapeOverrideType::None:
            return {{shape.Width(), shape.Height()}, pivot};
        case data::SkillObjectActionShapeOverrideType::OverrideByRange:
            switch (range.SkillVariableRange.RangeType) {
                case SkillVariableRangeType::FanRadius:
                case SkillVariableRangeType::FanAngle:
                    return {{shape.Width(), range.FanSize.x}, pivot};
                case SkillVariableRangeType::Circle:
                    return {{shape.Width(), range.TimingValue}, pivot};
                case SkillVariableRangeType::Rectangle:
                    return {{range.RectangleSize.x, range.RectangleSize.y - ahead}, pivot};
            }
            throw ArgumentOutOfRangeException("RangeType");
        case data::SkillObjectActionShapeOverrideType::OverrideByTrigger:
            RefuseOverrideByTrigger();
    }
    throw ArgumentOutOfRangeException("OverrideType");
}

// The size holds the radius itself in both parts, not the diameter, because the shape's Radius()
// reads Size.x back.
Pivoted ResolveColliderCircle(const ISkillContext& skillContext,
                              const data::SkillObjectActionShapeDefinition& shape) {
    const auto& range = skillContext.SkillRangeResult();
    switch (shape.OverrideType()) {
        case data::SkillObjectActionShapeOverrideType::None:
            return {{shape.Radius(), shape.Radius()}, {}};
        case data::SkillObjectActionShapeOverrideType::OverrideByRange: {
            const auto type = range.SkillVariableRange.RangeType;
            if (type == SkillVariableRangeType::Circle || type == SkillVariableRangeType::FanRadius)
                return {{range.TimingValue, range.TimingValue}, {}};
            // The other range types give no radius here. This is reported as a data problem and
            // the run goes on with a shape of size zero, whereas unknown enum values throw.
            skillContext.MasterDataWarn("Specified OverrideByRange param with Invalid SkillRangeResult.");
            return {};
        }
        case data::SkillObjectActionShapeOverrideType::OverrideByTrigger:
            RefuseOverrideByTrigger();
    }
    throw ArgumentOutOfRangeException("OverrideType");
}

// So that the front of the shape reaches the end, not its middle.
float AdjustMaxLengthByOffset(float maxLength, const SkillObjectActionColliderShape& shape) {
    // With a shape 4 long and a way of 10, a middle pivot leaves 10 - 0.5 * 4 = 8 and a back pivot
    // 10 - 1 * 4 = 6. The floor at 0 matters, since MoveStraight takes a negative length as no
    // limit; for the same reason a length that is negative from the start passes through
    // unchanged.
    return maxLength > 0 ? std::max(0.0f, maxLength - (0.5f - shape.Pivot.y) * shape.Size.y) : maxLength;
}

// Replaces only the number that the range's type can supply: rectangles and fans of variable
// radius set the length, circles the orbit's radius. A fan of variable angle leaves the row's
// values as they are.
void OverrideByRange(SkillObjectActionTractorData& data, const SkillRangeResult& range) {
    switch (range.SkillVariableRange.RangeType) {
        case SkillVariableRangeType::Rectangle:
            data.MaxLength = range.RectangleSize.y;
            return;
        case SkillVariableRangeType::Circle:
            data.Radius = range.TimingValue;
            return;
        case SkillVariableRangeType::FanRadius:
            data.MaxLength = range.FanSize.x;
            return;
        case SkillVariableRangeType::FanAngle:
            return;
    }
    throw ArgumentOutOfRangeException("RangeType");
}

// Gives an empty range where none can be made, so callers must accept that. The timing value is
// the length or radius, and the first fixed value is the measure that does not vary.
world::Range CreateSkillRange(const SkillRangeResult& rangeResult, const Ptr<Transform>& anchor) {
    const auto& definition = rangeResult.SkillVariableRange;
    const float length = rangeResult.TimingValue;
    // Checked before the type, so a circle also needs a fixed value to get a range, though it does
    // not read it.
    if (definition.FixedValues.empty()) return {};
    const float fixed = definition.FixedValues[0];
    switch (definition.RangeType) {
        case SkillVariableRangeType::FanRadius:
            return world::RangeFan(length, fixed, anchor);
        case SkillVariableRangeType::Circle:
            return world::RangeSphere(length, anchor);
        case SkillVariableRangeType::Rectangle:
            // The offset along z is half the length, so a length of 6 is moved 3 ahead of the
            // anchor.
            return world::RangeRectangle({fixed, 1, length}, {0, 0, length * 0.5f}, anchor);
        default:
            return {};
    }
}

}  // namespace

SkillObjectActionColliderData SkillObjectActionController::ResolveColliderData(
    const ISkillContext& skillContext, std::vector<SkillObjectActionHitCheckParam> hitCheckParams,
    const data::SkillObjectActionShapeDefinition& shape,
    const data::SkillObjectActionCollisionDefinition& collision,
    const ISkillBehaviorPositionRootTracker& rootTracker) {
    Pivoted pivoted;
    switch (shape.ShapeType) {
        case SkillObjectActionShapeType::Rectangle:
            pivoted = ResolveColliderRectangle(skillContext.SkillRangeResult(), shape, rootTracker);
            break;
        case SkillObjectActionShapeType::Circle:
            pivoted = ResolveColliderCircle(skillContext, shape);
            break;
        case SkillObjectActionShapeType::FullScreen:
            throw NotSupportedException(EnumText(shape.ShapeType) + " is currently not supported.");
        default:
            throw ArgumentOutOfRangeException("ShapeType");
    }
    // Filled by position, so the order must follow the fields of the collider data. The last three
    // are all floats, and swapping them would still compile. In the inner shape the pivot comes
    // before the size, the other way round than in Pivoted.
    return {skillContext.SkillOwner(),          {shape.ShapeType, pivoted.Pivot, pivoted.Size},
            std::move(hitCheckParams),          collision.CollisionTypes,
            collision.ExplicitDuration,         collision.IntervalTime(),
            collision.IntervalFluctuationRate()};
}

SkillObjectActionTractorData SkillObjectActionController::ResolveTractorData(
    const ISkillContext& skillContext, const data::SkillObjectActionMoveDefinition& move,
    const Ptr<ISkillBehaviorPositionRootTracker>& rootTracker,
    const SkillObjectActionColliderData& colliderData) {
    using Override = data::SkillObjectActionMoveOverrideType;
    const auto& range = skillContext.SkillRangeResult();
    // Starts from the row's own numbers; an override below then replaces just some of them.
    // Numbers that the type of move does not read do no harm.
    SkillObjectActionTractorData data{.MoveType = move.MoveType,
                                      .RootTracker = rootTracker,
                                      .MoveVelocity = move.MoveVelocity(),
                                      .MaxLength = move.MaxLength(),
                                      .TurnVelocity = move.TurnVelocity(),
                                      .Radius = move.Radius(),
                                      .StartAngle = move.StartAngle(),
                                      .RotateTime = move.RotateTime(),
                                      .EndAngle = move.EndAngle(),
                                      .EntryTime = move.EntryTime(),
                                      .MaxLengthIncreaseValue = move.MaxLengthIncreaseValue()};
    if (move.OverrideType() == Override::OverrideByRange) {
        OverrideByRange(data, range);
    } else if (move.OverrideType() == Override::OverrideByTouchPosition) {
        // Both are set because the type of move decides which one is read: a straight move takes
        // the length, an orbit the radius.
        data.MaxLength = data.Radius = Vector3::Distance(range.TouchPosition, range.BasePosition);
    }
    // A length in the row is taken as the way of the object's position, while an overridden one
    // says how far the front should get. With a touch 10 away, a shape 4 long with a middle pivot
    // and an offset of 1, the length becomes 10, then 8, then 7. The offset is taken off row
    // lengths as well.
    if (move.OverrideType() != Override::None)
        data.MaxLength = AdjustMaxLengthByOffset(data.MaxLength, colliderData.Shape);
    // What begins ahead of the owner has less of a way.
    if (data.MaxLength > 0) data.MaxLength = std::max(0.0f, data.MaxLength - rootTracker->PositionOffset().z);
    return data;
}

Ref<SkillObjectActionController> SkillObjectActionController::Build(
    Ptr<ISkillContext> skillContext, SkillBehaviorPlayerInstanceId instanceId,
    Ref<ISkillBehaviorPositionRootTracker> rootTracker,
    std::vector<SkillObjectActionHitCheckParam> hitCheckParams,
    const data::SkillObjectActionBehavior& behavior, const data::SkillBehaviorVisualDefinition& visual,
    Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver, std::string endCheckTriggerId) {
    auto controller = New<SkillObjectActionController>();
    auto& self = *controller;
    self._colliderData = ResolveColliderData(*skillContext, std::move(hitCheckParams), behavior.Shape,
                                             behavior.Collision, *rootTracker);
    // Needs the collider data from the step before, and the context and tracker, which are moved
    // into the members only further down. Moving them earlier would leave these calls with emptied
    // pointers.
    self._tractorData = ResolveTractorData(*skillContext, behavior.Move, rootTracker, self._colliderData);
    self._visualizerData =
        std::make_shared<const SkillBehaviorVisualizerData>(visual, skillContext->SkillRangeResult());
    self._skillContext = std::move(skillContext);
    self._instanceId = std::move(instanceId);
    self._rootTracker = std::move(rootTracker);
    self._endCondition = behavior.EndCondition;
    self._isCharacterLocked = behavior.Common.IsCharacterLocked;
    self._dependencyResolver = std::move(dependencyResolver);
    self._endCheckTriggerId = std::move(endCheckTriggerId);
    return controller;
}

// ---- The run

std::string SkillObjectActionController::Name() const {
    return "SkillObjectActionController_" + _instanceId.ToString();
}

Task<> SkillObjectActionController::Execute(SkillBehaviorPlayerResult triggerResult, CancellationToken token,
                                            std::shared_ptr<SkillOwnerLocker> ownerLock) {
    const auto buffScope = std::make_shared<SkillObjectActionBuffScope>();
    // Declared before the guard that cancels the object. Locals go in reverse order, so the object
    // is cancelled before its buffs end.
    const ScopeChecker endBuffs([&] { buffScope->Dispose(); });
    Executor executor;
    const auto executorHandle =
        _dependencyResolver->GetSkillObjectActionExecutor(_skillContext->SkillOwner(), executor);
    if (!executor) co_return;
    const auto preCancel = SkillBehaviorUtility::PassOnPreCancel(*_skillContext, executor);
    const ScopeChecker endObject([this] { _cancellation.Cancel(); });
    // Cancelled by the caller's token or by this controller's own source. Work on the object uses
    // this one; the caller's token alone is kept for the last check.
    const auto runToken = CancellationTokenSource::Linked(_cancellation.Token(), token).Token();

    // Cancellation is swallowed here and raised again by the check below, so a run cancelled while
    // preparing leaves before anything is started.
    co_await wait::IgnoringCancellation(
        executor->Prepare(_colliderData, _tractorData, _visualizerData, runToken));
    runToken.ThrowIfCancellationRequested();

    // Made after Prepare, which has put the executor's transform at its root. The range is
    // anchored to that transform and so travels with it.
    const auto range = CreateSkillRange(_skillContext->SkillRangeResult(), executor->GetTransform());
    const auto visual = executor->PlayVisualizerAsync(_visualizerData, runToken);
    const auto mediator = ConnectMediator();
    const auto move = MoveAsync(executor, mediator, runToken);
    // The time limit covers only the checking for touches. Movement and visuals go on after it,
    // and a duration of 0 or less uses the run's token without a limit.
    const auto collide = _colliderData.ExplicitDuration > 0
                             ? _skillContext->WithTimeout(
                                   [=, this](CancellationToken timeToken) {
                                       return CollideAsync(executor, buffScope, range, std::move(timeToken));
                                   },
                                   _colliderData.ExplicitDuration, runToken)
                             : CollideAsync(executor, buffScope, range, runToken);
    // An owner who need not stay locked is freed as soon as the object is under way, not when it
    // ends.
    if (!_isCharacterLocked) ownerLock->Dispose();

    // A hit that ends the object cancels the run's token and so breaks off this wait. That is a
    // normal end, which is why the cancellation is not passed on.
    co_await wait::IgnoringCancellation(WaitForEnd(triggerResult.PlayerInstanceId, visual, move, runToken));
    // Cancelled first, so that the loops stop, and only then awaited. Without the cancel, waiting
    // for a move or a check with no end of its own could hang; without the awaits, they could
    // outlive the run and its buffs.
    _cancellation.Cancel();
    for (const auto& task : {move, visual, collide}) co_await wait::IgnoringCancellation(task);
    // Comes after the movement has stopped, so the position is the last one, and before the throw,
    // so the mediator is completed even when the caller cancelled.
    if (mediator) mediator->SetComplete(_position);
    // Looks at the caller's token only: an end by a hit or by Dispose returns normally, an outside
    // cancel throws.
    token.ThrowIfCancellationRequested();
}

// An object that has hit is over at once, whatever it would have waited for.
Task<> SkillObjectActionController::WaitForEnd(SkillBehaviorPlayerInstanceId triggerId, Task<> visual,
                                               Task<> move, CancellationToken token) {
    // The waits follow one another, so the run lasts until the end condition, then the visual if
    // the row asks for it, and then the named trigger have all been met.
    co_await SkillBehaviorUtility::WaitForEndCondition(_skillContext, _endCondition, std::move(move),
                                                       std::move(triggerId), token);
    if (_visualizerData->Visual.Effect.WaitForPlayCompletion) co_await std::move(visual);
    if (_endCheckTriggerId.empty()) co_return;
    co_await _skillContext->WaitForPlayerState(_endCheckTriggerId, SkillBehaviorPlayerStateType::Completed,
                                               token);
}

Ptr<SkillOwnerPositionMediator> SkillObjectActionController::ConnectMediator() const {
    const auto mediator = _skillContext->GetVariable<SkillOwnerPositionMediator>(_instanceId.TriggerId);
    // The first run to connect keeps the mediator. Later ones get none and move without passing on
    // their position.
    if (!mediator || mediator->IsConnected()) return nullptr;
    mediator->SetConnectInstanceId(_instanceId);
    return mediator;
}

Task<> SkillObjectActionController::MoveAsync(Executor executor, Ptr<SkillOwnerPositionMediator> mediator,
                                              CancellationToken token) {
    const auto positions = executor->GrabMovePositionAsync(std::move(token));
    while (const auto position = co_await positions.Next()) {
        _position = *position;
        if (mediator) mediator->SetPosition(_position);
    }
}

// The event is raised before the hit is judged, so listeners also get the touches that end the
// object.
Task<> SkillObjectActionController::CollideAsync(Executor executor,
                                                 std::shared_ptr<SkillObjectActionBuffScope> buffScope,
                                                 world::Range range, CancellationToken token) {
    const auto hits = executor->GrabHitPositionAsync(std::move(token));
    while (const auto list = co_await hits.Next()) {
        _onCollided.Raise({*list, buffScope, range});
        const bool isOver = std::ranges::any_of(list->HitPositions, [this](const auto& touch) {
            return _colliderData.IsDisposeOnHit(touch.TargetType);
        });
        // Where the visual must play to its end, the hit does not cancel the run. The executor
        // stops looking for touches by itself after such a hit, so the object cannot strike again
        // meanwhile.
        if (isOver && !_visualizerData->Visual.Effect.WaitForPlayCompletion) _cancellation.Cancel();
    }
}

}  // namespace game::battle
