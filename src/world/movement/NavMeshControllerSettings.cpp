/*
 * Scales the navigation agent's speed, turning and acceleration, and lets callers override agent
 * settings through handles. Speeds are computed from a snapshot of the agent's own values, while
 * the acceleration is chosen anew from stored requests, the link state and the current velocity.
 * Each AutoRelease method makes its provider on first use and returns a handle from it. When
 * overrides change, a callback works out the setting from the handles still held, or falls back to
 * the base value, so no handle has to remember what it replaced.
 */
#include "framework/core/TimeEx.h"
#include "platform/navigation/NavMeshAgent.h"
#include "world/movement/NavMeshController.h"
#include "world/movement/NavMeshLinkMoveModule.h"

// Speeds, accelerations and what may be overridden for a while.
namespace game::world {

// ---- Speed

float NavMeshController::LinkMoveSpeed() const {
    // The snapshot comes first because the agent's live speed may already carry the rate, which
    // would then count twice.
    const float speed = _originalSpeed ? _originalSpeed->Speed : AgentMoveSpeed();
    return speed * (_currentSpeedRate ? _currentSpeedRate->Speed : 1);
}

void NavMeshController::SetSpeedRate(float speedRate, float accelerationRate, float angularSpeedRate) {
    EnsureCreated();
    const bool isPlain = speedRate == 1 && accelerationRate == 1 && angularSpeedRate == 1;
    // Plain rates change nothing while no snapshot exists. Once there is one, they must go
    // through, since they undo an earlier rate.
    if (isPlain && !_originalSpeed) return;
    _currentSpeedRate = {speedRate, accelerationRate, angularSpeedRate};
    UpdateSpeed();
}

void NavMeshController::UpdateSpeed() {
    ApplyAcceleration();
    // Taken once, before a rate first reaches the agent, so that rates never compound: speed 4 at
    // rate 0.5 gives 2, and asking again still gives 2, not 1. The acceleration slot stays 0
    // because ApplyAcceleration works from _fixedAcceleration instead.
    if (!_originalSpeed) _originalSpeed = {_navMeshAgent->Speed(), 0, _navMeshAgent->AngularSpeed()};
    // While a continuation move or an agent-stopping link move is in force, a default SpeedInfo
    // replaces the rates. _currentSpeedRate itself is kept, so a later call brings them back.
    const bool isMovedOtherwise = _continuationMove.HasVelocity() || _linkMoveModule->IsLinkMove_StopAgent();
    const SpeedInfo rate = isMovedOtherwise ? SpeedInfo{} : _currentSpeedRate.value_or(SpeedInfo{1, 1, 1});
    _navMeshAgent->SetSpeed(_originalSpeed->Speed * rate.Speed);
    _navMeshAgent->SetAngularSpeed(_originalSpeed->AngularSpeed * rate.AngularSpeed);
}

void NavMeshController::RequestAcceleration(float acceleration) {
    // Remembered even while acceleration is maximized, so that the newest request comes into force
    // when the last maximizing handle ends.
    _currentAcceleration = acceleration;
    const bool isMaximized =
        _autoReleaseProvider_MaximizeAcceleration && _autoReleaseProvider_MaximizeAcceleration->HasEnter();
    if (!isMaximized) SetFixedAcceleration(acceleration);
}

void NavMeshController::SetFixedAcceleration(float acceleration) {
    _fixedAcceleration = acceleration;
    ApplyAcceleration();
}

// The order of the cases is their precedence: a link move beats braking, and braking beats the
// requested acceleration. With no request yet, the last case leaves the agent's own value alone.
// Velocity is compared squared, which saves a square root.
void NavMeshController::ApplyAcceleration() {
    constexpr float c_most = GameConfigParam::NavMesh_MaxAcceleration;
    const float fastest = _navMeshAgent->Speed() * GameConfigParam::NavMesh_BrakingVelocitySpeedRate;
    if (_linkMoveModule->IsLinkMove()) {
        _navMeshAgent->SetAcceleration(c_most);
    } else if (_navMeshAgent->Velocity().SqrMagnitude() > fastest * fastest) {
        _navMeshAgent->SetAcceleration(AccelerationParam.StopSpeed);
    } else if (_fixedAcceleration) {
        const float rate = _currentSpeedRate ? _currentSpeedRate->Acceleration : 1;
        // A request at or above the maximum is capped and ignores the rate, so a slowing rate
        // can't weaken it. Below that the rate applies: 8 at rate 0.5 gives 4.
        _navMeshAgent->SetAcceleration(*_fixedAcceleration >= c_most ? c_most : *_fixedAcceleration * rate);
    }
}

void NavMeshController::UpdateAccelerationTimer() {
    const float elapsed = TimeEx::GameTime() - _startAccelerationTimer;
    // A negative start time means that no timer is running; the elapsed time is then meaningless
    // and goes unused. Clearing the timer below makes the switch to MoveSpeedMax happen once per
    // start.
    if (_startAccelerationTimer < 0 || elapsed <= AccelerationParam.MoveSpeedMaxTime) return;
    _startAccelerationTimer = -1;
    RequestAcceleration(AccelerationParam.MoveSpeedMax);
}

// ---- Settings

void NavMeshController::SetAvoidanceSpecialPriority(int specialPriority) {
    constexpr int c_disabled = NavMeshAvoidanceSpecialPriority_DisableAvoidance::GetPriority();
    constexpr int c_noObstacles = NavMeshAvoidanceSpecialPriority_NoObstacleAvoidance::GetPriority(0);
    const bool isSpecial = specialPriority == c_disabled || specialPriority <= c_noObstacles;
    if (isSpecial) _navMeshAgent->SetAvoidance(NavMeshAvoidance::None);
    // Special priorities at or below c_noObstacles are mirrored into numbers from 0 up:
    // c_noObstacles itself becomes 0, and a value 3 below it becomes 3. The disabled value is
    // tested first and gets 99.
    _navMeshAgent->SetAvoidancePriority(specialPriority == c_disabled ? 99
                                        : isSpecial                   ? c_noObstacles - specialPriority
                                                                      : specialPriority);
}

void NavMeshController::SetAgentRadius(float radius) {
    _navMeshAgent->SetRadius(radius);
    // The capsule reaches 0.5 beyond the agent, so a radius of 0.3 gives 0.8. Both must change
    // together to keep that margin.
    _capsuleCollider->SetRadius(radius + CollisionBufferRadius);
}

// The agent is on while this component is, unless somebody holds it off.
void NavMeshController::SwitchAgent(bool isOn) {
    const bool isHeldOff = _autoReleaseProvider_DisableAgent && _autoReleaseProvider_DisableAgent->HasEnter();
    if (_navMeshAgent) _navMeshAgent->SetEnabled(isOn && !isHeldOff);
}

// Does nothing while the agent is off, so the costs have to be applied again once it is back on.
// The reset comes first, or areas named only by an earlier override would keep their cost.
void NavMeshController::ApplyOverrideAreaCost() {
    if (!IsEnabled()) return;
    _navMeshAgent->ResetAreaCosts();
    for (const auto& [area, cost] : _overrideAreaCostParam.AreaCosts())
        _navMeshAgent->SetAreaCost(area, cost);
}

void NavMeshController::UpdateAvoidancePriority() {
    const auto& priorities = *_autoReleaseProvider_AvoidancePriority;
    if (priorities.NodeCount() == 0) {
        // The exchange empties the backup as it is used, so the next override takes a fresh one.
        if (const auto backup = std::exchange(_navMeshBackup_AvoidancePriority, std::nullopt))
            backup->Restore(_navMeshAgent);
        return;
    }
    // Only the first override takes the backup; a later one would save values that are already
    // overridden.
    if (!_navMeshBackup_AvoidancePriority) _navMeshBackup_AvoidancePriority.emplace(_navMeshAgent);
    // The smallest priority wins, whatever its age: with 50 and 20 held, 20 counts, and once it
    // ends 50 does. The first node exists because an empty stack has returned above.
    int smallest = priorities.FirstNode()->Value;
    for (const int priority : priorities.CachedEnumerateValue()) smallest = std::min(smallest, priority);
    SetAvoidanceSpecialPriority(smallest);
}

// ---- Overrides

namespace {

// A stack whose newest value is in force; none once all handles have ended.
template <class T, class Apply>
void MakeOverrides(std::shared_ptr<AutoReleaseStackProvider<T>>& provider, NavMeshController& owner,
                   Apply apply) {
    // The provider and its callback are made once; later calls only add handles to it.
    if (provider) return;
    const auto update = [apply](const T&, AutoReleaseStackProvider<T>& values) {
        T newest;
        apply(values.TryGetFirstValue(newest) ? std::optional<T>(newest) : std::nullopt);
    };
    provider = std::make_shared<AutoReleaseStackProvider<T>>(AutoValidationAdapter(&owner), nullptr, nullptr,
                                                             update);
}

}  // namespace

AutoReleaseHandle NavMeshController::AutoReleaseDisableAgent() {
    EnsureCreated();
    const auto switchOff = [this] { _navMeshAgent->SetEnabled(false); };
    // SwitchAgent asks the provider whether a handle is still held, so this must run after the
    // last one has been released. Component::IsEnabled is named in full because the class's own
    // IsEnabled is about the agent, which is off here.
    const auto switchOn = [this] {
        SwitchAgent(Component::IsEnabled());
        ApplyOverrideAreaCost();
    };
    return TakeHandle(_autoReleaseProvider_DisableAgent, this, switchOff, switchOn);
}

AutoReleaseHandle NavMeshController::AutoReleaseMaximizeAcceleration() {
    EnsureCreated();
    const auto maximize = [this] {
        // Without an earlier request, the agent's present value is kept, so that restore always
        // has something to dereference.
        if (!_currentAcceleration) _currentAcceleration = _navMeshAgent->Acceleration();
        // Goes past RequestAcceleration, which would overwrite the remembered request that restore
        // needs.
        SetFixedAcceleration(AccelerationParam.MaximizeSpeed);
    };
    const auto restore = [this] { SetFixedAcceleration(*_currentAcceleration); };
    return TakeHandle(_autoReleaseProvider_MaximizeAcceleration, this, maximize, restore);
}

AutoReleaseHandle NavMeshController::AutoReleaseAvoidancePriority(int priority) {
    EnsureCreated();
    MakeOverrides(_autoReleaseProvider_AvoidancePriority, *this, [this](auto) { UpdateAvoidancePriority(); });
    return _autoReleaseProvider_AvoidancePriority->CreateAutoRelease(priority);
}

AutoReleaseHandle NavMeshController::AutoReleaseAgentRadius(float radius) {
    EnsureCreated();
    MakeOverrides(_autoReleaseProvider_AgentRadius, *this, [this](std::optional<float> newest) {
        SetAgentRadius(
            newest.value_or(_navMeshAgentInfo ? _navMeshAgentInfo->Radius : _navMeshAgent->Radius()));
    });
    return _autoReleaseProvider_AgentRadius->CreateAutoRelease(radius);
}

AutoReleaseHandle NavMeshController::AutoReleaseAreaMask(int areaMasks) {
    EnsureCreated();
    MakeOverrides(_autoReleaseProvider_AreaMask, *this, [this](std::optional<int> newest) {
        // Held masks are joined without the original one, so an override can also narrow the
        // areas: 1 and 4 give 5. With none held the loop adds nothing and the original mask
        // returns.
        int all = newest ? 0 : _originalAreaMask;
        for (const int mask : _autoReleaseProvider_AreaMask->CachedEnumerateValue()) all |= mask;
        _navMeshAgent->SetAreaMask(all);
    });
    return _autoReleaseProvider_AreaMask->CreateAutoRelease(areaMasks);
}

AutoReleaseHandle NavMeshController::AutoReleaseAgentRotationThresholdSpeedRate(float speedRate) {
    MakeOverrides(
        _autoReleaseProvider_RotationThresholdSpeedRate, *this, [this](std::optional<float> newest) {
            // Only this field changes, not the agent. After the last handle the value comes from
            // the agent info, or from the game config if Initialize has not supplied one.
            RotationThresholdSpeedRate =
                newest.value_or(_navMeshAgentInfo ? _navMeshAgentInfo->RotationThresholdSpeedRate
                                                  : GameConfigParam::NavMesh_RotationThresholdSpeedRate);
        });
    return _autoReleaseProvider_RotationThresholdSpeedRate->CreateAutoRelease(speedRate);
}

AutoReleaseHandle NavMeshController::AutoReleaseAgentTypeIndex(int agentTypeIndex) {
    EnsureCreated();
    MakeOverrides(_autoReleaseProvider_AgentTypeIndex, *this, [this](std::optional<int> newest) {
        _navMeshAgent->SetAgentTypeId(newest.value_or(OriginalAgentTypeID));
        // Counts returns to the original type as well as overrides, so a reader who kept an older
        // count can tell that the type was set since.
        ++AgentTypeIndexUpdateCounter;
        if (!newest) ApplyOverrideAreaCost();
    });
    // The index is turned into a type id before it is stacked, so the held values are of the same
    // kind as OriginalAgentTypeID.
    return _autoReleaseProvider_AgentTypeIndex->CreateAutoRelease(
        NavMesh::SettingsByIndex(agentTypeIndex).agentTypeId);
}

AutoReleaseHandle NavMeshController::AutoReleaseOverrideAreaCode(NavMeshOverrideAreaCostParam costs) {
    MakeOverrides(_autoReleaseProviderOverrideAreaCode, *this,
                  [this](std::optional<NavMeshOverrideAreaCostParam> newest) {
                      // The field is set even when the agent is off, and the costs then reach it
                      // when the last disabling handle ends.
                      _overrideAreaCostParam = newest.value_or(NavMeshOverrideAreaCostParam::Invalid);
                      ApplyOverrideAreaCost();
                  });
    return _autoReleaseProviderOverrideAreaCode->CreateAutoRelease(std::move(costs));
}

}  // namespace game::world
