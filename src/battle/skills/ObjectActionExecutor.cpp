/*
 * Carries a hit shape through the scene in physics steps and hands what it touches to the
 * controller. Prepare places the object and loads its visual, then starts RunSteps, which goes on
 * by itself: each step moves the transform, brings the collision checker up to date and collects
 * touches. Touches go into a queue that GrabHitPositionAsync empties, so physics steps and the
 * reader need not keep the same pace. Positions are read straight from the transform for as long
 * as the movement lasts.
 */
#include "battle/skills/ObjectActionExecutor.h"

#include <algorithm>

#include "battle/skills/RootTracker.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/TimeEx.h"
#include "platform/math/Random.h"
#include "platform/physics/Collider.h"
#include "platform/scene/SceneObject.h"

namespace game::battle {

Task<> SkillObjectActionExecutor::Prepare(SkillObjectActionColliderData colliderData,
                                          SkillObjectActionTractorData tractorData,
                                          std::shared_ptr<const SkillBehaviorVisualizerData> visualizerData,
                                          CancellationToken token) {
    namespace Utility = SkillBehaviorExecutorUtility;
    _colliderData = std::move(colliderData);
    _tractorData = std::move(tractorData);
    const auto transform = GetTransform();
    // Must come before the two reads below: a straight move measures its way from this position
    // and keeps this direction, even if the transform turns later.
    _tractorData.RootTracker->UpdateTransform(*transform);
    _basePosition = transform->Position();
    _baseForward = transform->Forward();
    _collisionChecker.emplace(_colliderData.Shape);

    const auto box = Utility::GetVisualCenterAndSize(_colliderData.Shape);
    _effectTarget = ui::EffectTarget(Utility::CreateVisualRoot(GetSceneObject(), *visualizerData, box));
    _visualizer = co_await SkillBehaviorVisualizerUtility::PrepareVisualizer(visualizerData, box.Size,
                                                                             _characterController, token);
    // Started only once the visual is ready and not awaited, so Prepare returns while the steps go
    // on.
    AsyncFlow::Run(RunSteps(LinkedToken(token)));
}

// ---- Steps

Task<> SkillObjectActionExecutor::RunSteps(CancellationToken token) {
    if (token.IsCancellationRequested()) co_return;
    auto& checker = *_collisionChecker;
    _isMoving = true;
    bool isHitting = true;
    int frame = -1;
    int countPerFrame = 0;
    checker.UpdateTransform(*GetTransform());
    while (_isMoving && !token.IsCancellationRequested()) {
        const int now = TimeEx::GameFrameCount();
        // Counts the physics steps within one rendered frame. Two steps in frame 7 get 0 and 1,
        // and the first in frame 8 gets 0 again. The start value of -1 makes the first pass count
        // as a new frame.
        if (std::exchange(frame, now) != now) countPerFrame = 0;
        _isMoving = UpdatePosition(TimeEx::GameFixedDeltaTime());
        // Between moving and checking, so that touches are looked for where the object is now.
        checker.UpdateTransform(*GetTransform());
        // After a touch that ends the object, the movement goes on but no more touches are looked
        // for.
        if (isHitting) isHitting = UpdateHit(countPerFrame);
        ++countPerFrame;
        co_await wait::Yield(LoopTiming::FixedUpdate, token);
    }
    // Others may have moved it since.
    if (!isHitting || !IsValidAsyncContext()) co_return;
    checker.UpdateTransform(*GetTransform());
    // One more check for a change of place after the last step. It is left out when this frame has
    // already reported touches, so that they are not reported twice.
    if (checker.IsTransformed() && _lastHitFrame != TimeEx::GameFrameCount()) UpdateHit(0);
}

bool SkillObjectActionExecutor::UpdatePosition(float deltaTime) {
    switch (_tractorData.MoveType) {
        case SkillObjectActionMoveType::Fixed:
            // A fixed object follows its root at each step and has no end of its own; the token
            // ends it.
            if (_tractorData.RootTracker) _tractorData.RootTracker->UpdateTransform(*GetTransform());
            return true;
        case SkillObjectActionMoveType::Straight:
            return MoveStraight(deltaTime);
        case SkillObjectActionMoveType::Orbit:
            return MoveOrbit(deltaTime);
        case SkillObjectActionMoveType::Homing:
        case SkillObjectActionMoveType::Reflection:
            return false;
    }
    throw ArgumentOutOfRangeException("MoveType");
}

// Returns false once the end is reached. At a speed of 10 and steps of 0.02 it covers 0.2 each
// time; with a length of 0.5 the third step would reach 0.6 and is put back to exactly 0.5. A
// negative length means no limit.
bool SkillObjectActionExecutor::MoveStraight(float deltaTime) {
    const auto transform = GetTransform();
    const float maxLength = _tractorData.MaxLength;
    const auto position = transform->Position() + _baseForward * (_tractorData.MoveVelocity * deltaTime);
    const bool isAtEnd = maxLength >= 0 && Vector3::Distance(_basePosition, position) >= maxLength;
    transform->SetPosition(isAtEnd ? _basePosition + _baseForward * maxLength : position);
    return !isAtEnd;
}

bool SkillObjectActionExecutor::MoveOrbit(float deltaTime) {
    const auto& orbit = _tractorData;
    if (!orbit.RootTracker) return false;
    const auto transform = GetTransform();
    // Puts the transform back on the root, whose position is the centre. Without this the centre
    // would be last step's place on the circle, and the orbit would drift.
    orbit.RootTracker->UpdateTransform(*transform);
    const auto center = transform->Position();

    const float time = _orbitElapsedTime;
    // The radius grows from 0 during the entry: 4 with an entry time of 0.5 is 2 after 0.25. The
    // comparison also keeps an entry time of 0 from being divided by, and the next line does the
    // same for the rotation.
    const float radius = time < orbit.EntryTime ? orbit.Radius * time / orbit.EntryTime : orbit.Radius;
    const float progress = time < orbit.RotateTime ? time / orbit.RotateTime : 1;
    const float angle = orbit.StartAngle + (orbit.EndAngle - orbit.StartAngle) * progress;
    const auto offset = Quaternion::AngleAxis(angle, Vector3::Up) * Vector3(0, 0, radius);
    // The first rotation faces the centre, and this quarter turn makes the object look along its
    // path. At angle 0 with growing angles the offset points to +z, facing the centre is 180
    // degrees, and 180 - 90 = 90 faces +x, where the offset turns next.
    const float alongTheWay = orbit.EndAngle > orbit.StartAngle ? -90 : 90;
    transform->SetPositionAndRotation(
        center + offset, Quaternion::LookRotation(-offset) * Quaternion::AngleAxis(alongTheWay, Vector3::Up));
    // Tested after placing the object, so the end angle is reached before the movement stops.
    if (time >= orbit.RotateTime) return false;
    _orbitElapsedTime += deltaTime;
    return true;
}

// ---- Touches

bool SkillObjectActionExecutor::UpdateHit(int countPerFrame) {
    const float now = TimeEx::GamePlayTime();
    // A time of 0 marks a target that is spared for good, so only entries with a real time run
    // out.
    std::erase_if(_intervalCheckers, [&](const auto& each) { return each.Time > 0 && each.Time <= now; });
    auto touches = CollectTouches(countPerFrame);
    if (touches.empty()) return true;
    _lastHitFrame = TimeEx::GameFrameCount();
    if (_colliderData.HasContinuousType()) SpareTouched(touches, now);
    const bool isOver = std::ranges::any_of(
        touches, [this](const auto& touch) { return _colliderData.IsDisposeOnHit(touch.TargetType); });
    // Only steps with touches get here, so the reader never receives an empty list. The touches
    // are moved away, which is why they are judged and remembered before this.
    _hitPositionQueue.push_back({std::move(touches), GetTransform()->Position()});
    return !isOver;
}

SkillObjectActionExecutor::Touches SkillObjectActionExecutor::CollectTouches(int countPerFrame) {
    Touches touches;
    for (const auto& collider : _collisionChecker->GetObjectCollisions(countPerFrame)) {
        const auto& receiver = ReceiverOf(collider);
        // Spared targets are passed over before the Single rule below, so they cannot use up the
        // one hit.
        if (!receiver || IsSpared(receiver)) continue;
        const auto targetType = receiver->SkillCollisionTargetType();
        const auto collisionType = _colliderData.GetCollisionType(targetType);
        if (collisionType == SkillObjectActionCollisionType::None) continue;

        std::vector<SkillObjectActionHitCheckParam> applicable;
        for (const auto& param : _colliderData.HitCheckParams) {
            if (receiver->IsApplicable(_colliderData.Owner, param)) applicable.push_back(param);
        }
        if (applicable.empty()) continue;
        touches.push_back(
            {_collisionChecker->GetContactPoint(*collider), receiver, targetType, std::move(applicable)});
        // The first fitting target of type Single closes the step: what was found before it stays,
        // later colliders and walls are left out.
        if (collisionType == SkillObjectActionCollisionType::Single) return touches;
    }
    if (_colliderData.SkipWallDetection()) return touches;
    for (const auto& wall : _collisionChecker->GetWallCollisions())
        touches.push_back({wall.point, nullptr, SkillObjectActionCollisionTargetType::Wall, {}});
    return touches;
}

// Remembers each collider's receiver, also when there is none, so the component is looked up once.
// The reference points into the list, so use it before the next call.
const Ptr<ISkillObjectActionHitReceiver>& SkillObjectActionExecutor::ReceiverOf(
    const Ptr<Collider>& collider) {
    const auto known = std::ranges::find(_knownColliders, collider, &KnownCollider::Collider);
    if (known != _knownColliders.end()) return known->Receiver;
    _knownColliders.push_back(
        {collider, collider->GetSceneObject()->GetComponent<ISkillObjectActionHitReceiver>()});
    return _knownColliders.back().Receiver;
}

bool SkillObjectActionExecutor::IsSpared(const Ptr<ISkillObjectActionHitReceiver>& receiver) const {
    return std::ranges::find(_intervalCheckers, receiver, &TargetIntervalChecker::Receiver) !=
           _intervalCheckers.end();
}

void SkillObjectActionExecutor::SpareTouched(const Touches& touches, float now) {
    for (const auto& touch : touches) {
        float time = 0;
        if (_colliderData.GetCollisionType(touch.TargetType) == SkillObjectActionCollisionType::Continuous) {
            // An interval of 0.5 with a rate of 0.2 gives a spread of 0.1, so the target can be
            // hit again 0.4 to 0.6 later. Types other than Continuous keep a time of 0.
            const float spread = _colliderData.IntervalTime * _colliderData.IntervalFluctuationRate;
            const float fluctuation = spread > 0 ? Random::Range(-spread, spread) : 0;
            time = now + std::max(_colliderData.IntervalTime + fluctuation, 0.0f);
        }
        if (touch.Target) _intervalCheckers.push_back({touch.Target, time});
    }
}

// ---- For the controller

AsyncSequence<SkillObjectActionHitPositionList> SkillObjectActionExecutor::GrabHitPositionAsync(
    CancellationToken token) {
    while (!token.IsCancellationRequested() && IsValidAsyncContext()) {
        // Empties the whole queue before waiting, since several physics steps may fall into one
        // frame. Each item is taken out before it is yielded, so steps that add more meanwhile do
        // not disturb it.
        while (!_hitPositionQueue.empty()) {
            auto touches = std::move(_hitPositionQueue.front());
            _hitPositionQueue.pop_front();
            co_yield std::move(touches);
        }
        co_await wait::Yield();
    }
}

AsyncSequence<Vector3> SkillObjectActionExecutor::GrabMovePositionAsync(CancellationToken token) {
    // The place at the start is given even if the movement is over by the time the wait ends.
    const auto start = GetTransform()->Position();
    co_await wait::Yield();
    co_yield start;
    while (!token.IsCancellationRequested() && IsValidAsyncContext() && _isMoving) {
        co_yield GetTransform()->Position();
        co_await wait::Yield();
    }
}

Task<> SkillObjectActionExecutor::PlayVisualizerAsync(
    std::shared_ptr<const SkillBehaviorVisualizerData> visualizerData, CancellationToken token) {
    return SkillBehaviorVisualizerUtility::PlayVisualizer(_effectTarget, _characterController, _visualizer,
                                                          std::move(visualizerData), std::move(token));
}

void SkillObjectActionExecutor::PreCancel(bool immediately) {
    _isCanceled = true;
    if (!immediately) return;
    // Kept for Dispose, which passes it on when it stops the visual.
    _ignoreAnimation = true;
    GetSceneObject()->SetActive(false);
}

void SkillObjectActionExecutor::Dispose() {
    // A second call does nothing, and neither does one after the scene object is gone.
    if (std::exchange(_isDisposed, true) || !IsAlive()) return;
    SkillBehaviorVisualizerUtility::StopVisualizer(std::move(_visualizer), GetSceneObject(),
                                                   _ignoreAnimation);
}

}  // namespace game::battle
