/*
 * Moves an object over the navigation mesh with an agent that finds the way but doesn't place the
 * object itself. SetTargetPositionAndStart and ForceMove set a target; UpdateScene then does the
 * work of a frame: link moves, extra moves beside the agent's path, measuring, handing the next
 * position to the move character, and stopping on arrival. _isCurrentStopped holds the wanted
 * state, and SyncStopped passes it to the agent once that is on the mesh. _lastDestination
 * outlives failed attempts to set a path, so that warps and the way back to the mesh can use it.
 */
#include "world/movement/NavMeshController.h"

#include "framework/core/TimeEx.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/navigation/NavMeshAgent.h"
#include "platform/scene/DisableNotifier.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"
#include "world/movement/IMoveCharacter.h"
#include "world/movement/NavMeshLinkMoveModule.h"

namespace game::world {

static const ComponentType<NavMeshController> s_navMeshControllerType;

// A move that was handed over holds until the agent's type changes.
class NavMeshController::ValidationPositionAdapter final : public IValidationAdapter {
public:
    explicit ValidationPositionAdapter(Ptr<NavMeshController> controller)
        : _controller(std::move(controller)) {}
    // Marks the present agent type as the one that the move was made for. One adapter serves all
    // moves, so this must run before each hand-over.
    void UpdateCounter() { _updateCounter = _controller->AgentTypeIndexUpdateCounter; }
    bool IsValid() const override {
        // The move character shares ownership of the adapter and may ask after the controller has
        // gone, hence the check of the pointer.
        return _controller && _updateCounter == _controller->AgentTypeIndexUpdateCounter;
    }

private:
    Ptr<NavMeshController> _controller;
    int64_t _updateCounter = 0;
};

NavMeshController::NavMeshController() = default;
NavMeshController::~NavMeshController() = default;

// ---- Set-up

void NavMeshController::OnCreated() {
    _navMeshAgent = GetAddComponent<NavMeshAgent>(this);
    // Rotation and position are left to the move character, which gets them through
    // HandNextPositionOver; an agent that also wrote them would compete with it.
    _navMeshAgent->SetUpdatingRotation(false);
    _navMeshAgent->SetUpdatingPosition(false);
    _navMeshAgent->SetBraking(false);
    _navMeshAgent->SetStoppingDistance(ScaledStopDistance());
    _capsuleCollider = GetAddComponent<CapsuleCollider>(this);
    // Kinematic, so that forces and collisions don't push the object off the agent's path.
    GetAddComponent<RigidBody>(_capsuleCollider)->SetKinematic(true);
    _linkMoveModule = std::make_unique<NavMeshLinkMoveModule>(*this);
    _validationPositionAdapter = std::make_shared<ValidationPositionAdapter>(this);
}

void NavMeshController::Initialize(const NavMeshAgentInfo& info) {
    EnsureCreated();
    _navMeshAgentInfo = info;
    _navMeshAgent->SetAgentTypeId(info.AgentTypeID);
    OriginalAgentTypeID = info.AgentTypeID;
    _navMeshAgent->SetSpeed(info.Speed);
    _navMeshAgent->SetAngularSpeed(info.AngularSpeed);
    _navMeshAgent->SetRadius(info.Radius);
    _navMeshAgent->SetHeight(info.Height);
    _navMeshAgent->SetAvoidance(info.Avoidance);
    // Links are crossed by _linkMoveModule instead.
    _navMeshAgent->SetCrossingLinks(false);
    RotationThresholdSpeedRate = info.RotationThresholdSpeedRate;
    SetAvoidanceSpecialPriority(info.AvoidancePriority);
    // Wider than the agent by the buffer; UpdateContactRadius subtracts it again to get the
    // agent's radius back.
    _capsuleCollider->SetRadius(info.Radius + CollisionBufferRadius);
    _capsuleCollider->SetHeight(info.Height);
    _capsuleCollider->SetEnabled(info.UseCollider);
    if (info.OverrideAreaMask) _navMeshAgent->SetAreaMask(*info.OverrideAreaMask);
    // Read back from the agent, so it holds the override if there was one and the agent's own mask
    // otherwise.
    _originalAreaMask = _navMeshAgent->AreaMask();
}

void NavMeshController::OnEnabled() {
    SwitchAgent(true);
    ApplyOverrideAreaCost();
}
void NavMeshController::OnDisabled() { SwitchAgent(false); }

// Each observation's callback captures this object, so all must be disposed before it goes.
// RemoveContact takes out the first entry each time, which ends the loop.
void NavMeshController::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    while (!_collisionObservations.empty()) RemoveContact(_collisionObservations.begin()->first);
}

// ---- The frame

void NavMeshController::UpdateScene() {
    EnsureCreated();
    _linkMoveModule->Update();
    if (PreMoveAction) PreMoveAction();
    // Measures from the position stored at the end of the last frame, after that frame's extra
    // moves. This leaves the agent's own walking: if it walks 0.1 and is then pushed by 0.05,
    // _agentLastMove gets 0.1 and _postLastMove 0.15.
    _agentLastMove.UpdateVelocity(*_navMeshAgent, RawNextPosition());
    _linkMoveModule->PostUpdate();
    _postMoveAction.Raise();

    UpdateSpeed();
    if (IsEnabled()) {
        // Emptied before use, so that each momentary move counts once. While the agent is disabled
        // they stay stored for the next frame in which it is enabled.
        const auto moves = std::exchange(_momentaryMoves, {});
        MoveBesideAgent(moves[0], moves[1]);
    }
    // Asked again, as the moves above may have changed the state.
    if (IsEnabled() && _continuationMove.HasVelocity()) {
        _continuationMove.Update();
        MoveBesideAgent(_continuationMove.GetVelocity(MoveVelocityType::WithLink),
                        _continuationMove.GetVelocity(MoveVelocityType::WithoutLink));
    }
    UpdateAccelerationTimer();
    // Tried every frame, because a stop or start requested off the mesh can't reach the agent
    // until it is back on it.
    SyncStopped();
    UpdateContactRadius();
    _postLastMove.UpdateVelocity(*_navMeshAgent, RawNextPosition());
    // Stores the position without measuring, which keeps the extra moves out of the agent's
    // velocity in the next frame.
    _agentLastMove.UpdateNextPosition(*_navMeshAgent, RawNextPosition());

    if (!IsEnabled()) return;
    HandNextPositionOver();
    // After the hand-over, so the position of this frame is still passed on when the agent
    // arrives.
    if (!_isCurrentStopped) StopOnArrival();
}

void NavMeshController::MoveBesideAgent(const Vector3& withLink, const Vector3& withoutLink) {
    _linkMoveModule->MoveWithLink(withLink);
    _linkMoveModule->MoveWithoutLink(withoutLink);
}

void NavMeshController::HandNextPositionOver() {
    if (!_moveCharacter) return;
    const auto next = NextPosition();
    _validationPositionAdapter->UpdateCounter();
    // The averaged walking velocity gives the direction, so a push doesn't turn the object. With
    // no next position there is none either, and the character neither moves nor turns to a way.
    const auto direction = next ? std::optional(_agentLastMove.VelocityAverage) : std::nullopt;
    // The shortest step that may turn the object, as a part of a full one: speed 5, a frame of
    // 0.02 s and a rate of 0.5 give 0.05.
    const float threshold =
        AgentMoveSpeed() * TimeEx::GameClampUnscaledDeltaTime() * RotationThresholdSpeedRate;
    _moveCharacter->SetMovePosition(next, direction, threshold, _validationPositionAdapter);
}

void NavMeshController::StopOnArrival() {
    const float stopDistance = ScaledStopDistance();
    // The stopping distance depends on the object's scale, which can change after OnCreated.
    if (_navMeshAgent->StoppingDistance() != stopDistance) _navMeshAgent->SetStoppingDistance(stopDistance);
    // The range is tested on the plane and in a straight line, the remaining distance along the
    // path; either is enough.
    if (!_targetPosition || IsInStopRange(*_targetPosition) || RemainingDistance() <= stopDistance)
        StopAgent();
}

// ---- Moving and stopping

// Beside the mesh the agent stands still: whoever waited for it there would never come away.
static NavMeshMoveType WhereAgentMoves(const NavMeshAgent& agent, NavMeshMoveType type) {
    return agent.IsOnMesh() ? type : NavMeshMoveType::Normal;
}

bool NavMeshController::IsInStopRange(const Vector3& target) const {
    const float stopDistance = ScaledStopDistance();
    // Height is ignored, so a target straight above or below counts as reached.
    return (CurrentPosition() - target).XZ().SqrMagnitude() <= stopDistance * stopDistance;
}

// An early return leaves the running move and its stop event alone, and the new stop event isn't
// stored. A start replaces the earlier event without calling it. With force, neither the range nor
// an equal target holds the start back.
SetTargetPositionAndStartResult NavMeshController::SetTargetPositionAndStart(const Vector3& target,
                                                                             NavMeshMoveType navMeshMoveType,
                                                                             bool force,
                                                                             StopEvent stopEvent) {
    if (!IsEnabled()) return SetTargetPositionAndStartResult::AgentDisabled;
    if (!force) {
        if (IsInStopRange(target) || RawNextPosition() == target)
            return SetTargetPositionAndStartResult::InRange;
        if (_targetPosition && *_targetPosition == target && navMeshMoveType == _navMeshMoveType)
            return SetTargetPositionAndStartResult::SamePosition;
    }
    _navMeshMoveType = WhereAgentMoves(*_navMeshAgent, navMeshMoveType);
    _targetPosition = target;
    _stopEvent = std::move(stopEvent);
    // The result isn't needed: off the mesh the move still counts as started, with the target kept
    // in _lastDestination.
    SetDestination(target);
    // Must come before SetCurrentStopped, which clears the flag that tells a start from standstill
    // from a change of target.
    RequestAcceleration(_isCurrentStopped ? AccelerationParam.StopToMoveSpeed
                                          : AccelerationParam.MoveToMoveSpeed);
    SetCurrentStopped(false);
    _startAccelerationTimer = TimeEx::GameTime();
    return SetTargetPositionAndStartResult::Started;
}

bool NavMeshController::SetDestination(const Vector3& pos) {
    // Stored even if the agent can't take it now; Warp, RemainingDistance and the way back to the
    // mesh fall back on it.
    _lastDestination = pos;
    return _navMeshAgent && _navMeshAgent->IsOnMesh() && _navMeshAgent->SetDestination(pos);
}

// All is set before the stop event is called: it may start the next move.
void NavMeshController::StopAgent() {
    if (!IsEnabled() || _isCurrentStopped) return;
    // Also overwrites _lastDestination, so that a later Warp doesn't set the old target again.
    SetDestination(CurrentPosition());
    _targetPosition.reset();
    _startAccelerationTimer = -1;
    _isCurrentStopped = true;
    RequestAcceleration(AccelerationParam.StopSpeed);
    SyncStopped();
}

void NavMeshController::StopAndDisable() {
    // Stopping comes first, as StopAgent does nothing once the agent is disabled.
    StopAgent();
    SwitchAgent(false);
}

void NavMeshController::ResetPath() {
    if (IsEnabled()) _navMeshAgent->ResetPath();
}

void NavMeshController::SetCurrentStopped(bool isStopped) {
    _isCurrentStopped = isStopped;
    SyncStopped();
}

// The stop event comes when the agent can stop: one that is off the mesh does so later.
void NavMeshController::SyncStopped() {
    if (!IsEnabled() || !_navMeshAgent->IsOnMesh() || _navMeshAgent->IsStopped() == _isCurrentStopped) return;
    _navMeshAgent->SetStopped(_isCurrentStopped);
    if (!_isCurrentStopped) return;
    // Taken out before the call: it runs once, and an event that it sets by starting the next move
    // isn't overwritten.
    if (const auto stopEvent = std::exchange(_stopEvent, nullptr)) stopEvent(this);
}

void NavMeshController::ForceMove(const Vector3& direction, float speedScale, bool resetVelocity) {
    if (!IsEnabled()) return;
    // Speed 5, a frame of 0.02 s and a scale of 1 give a step of 0.1, whatever the length of the
    // direction.
    const Vector3 step = direction.Normalized() * (AgentMoveSpeed() * TimeEx::GameDeltaTime() * speedScale);
    // The target is only one step ahead, so StopOnArrival soon ends the move unless the caller
    // repeats it. The agent gets no path to it; Move below shifts it directly.
    _lastDestination = _targetPosition = CurrentPosition() + step;
    if (resetVelocity) ResetLastMoves();
    // With MovePending, NextPosition returns the agent's position even while a path is pending, so
    // the step isn't held back.
    _navMeshMoveType = WhereAgentMoves(*_navMeshAgent, NavMeshMoveType::MovePending);
    _stopEvent = nullptr;
    RequestAcceleration(_isCurrentStopped ? AccelerationParam.StopToMoveSpeed
                                          : AccelerationParam.MoveToMoveSpeed);
    SetCurrentStopped(false);
    _navMeshAgent->Move(step);
}

void NavMeshController::Warp(const Vector3& position, std::optional<NavMeshWarpFlag> flags) {
    EnsureCreated();
    const auto keeps = flags.value_or(NavMeshWarpFlag::KeepDestination);
    // Read before the agent jumps, so that KeepOwnerPosition can restore it if the warp takes the
    // object along.
    const Vector3 ownerPosition = CurrentPosition();
    _navMeshAgent->Warp(position);
    if (HasAny(keeps, NavMeshWarpFlag::KeepOwnerPosition)) GetTransform()->SetPosition(ownerPosition);
    // Sets the destination again from the new place, so that the path starts there.
    if (HasAny(keeps, NavMeshWarpFlag::KeepDestination) && _lastDestination)
        SetDestination(*_lastDestination);
    // Otherwise the jump would be measured as a step: a warp over 10 units would show up as a
    // velocity of 10 and distort the average for several frames. Without flags only the
    // destination is kept, so this runs.
    if (!HasAny(keeps, NavMeshWarpFlag::KeepLastMove)) ResetLastMoves();
}

void NavMeshController::ResetLastMoves() {
    _agentLastMove.Reset();
    _postLastMove.Reset();
}

const Vector3& NavMeshController::SetMomentaryMove(MoveVelocityType type, const Vector3& move) {
    // Replaces what was stored for this type, while AddMomentaryMove adds to it; UpdateScene takes
    // both slots. A type outside the array makes at() throw.
    return _momentaryMoves.at(static_cast<size_t>(type)) = move;
}
const Vector3& NavMeshController::AddMomentaryMove(MoveVelocityType type, const Vector3& move) {
    return _momentaryMoves.at(static_cast<size_t>(type)) += move;
}
bool NavMeshController::HasMomentaryMove() const {
    return _momentaryMoves[0] != Vector3::Zero || _momentaryMoves[1] != Vector3::Zero;
}

void NavMeshController::RecieveCommand(const NavMeshLinkMoveCommand& command) {
    if (command.Type == NavMeshLinkMoveCommandType::KeeAllWarp)
        Warp(command.Param_Vector, NavMeshWarpFlag::_KeepAll);
}

// ---- Questions

bool NavMeshController::IsEnabled() const { return _navMeshAgent && _navMeshAgent->IsActiveAndEnabled(); }
bool NavMeshController::IsAgentMoving() const {
    // Crossing a link counts as moving even when the agent is meant to stand.
    return IsEnabled() && (!_isCurrentStopped || _linkMoveModule->IsLinkMove());
}
// From here to Path the calls go straight to the agent, so they need OnCreated to have run;
// IsEnabled is the one that checks.
int NavMeshController::AgentTypeID() const { return _navMeshAgent->AgentTypeId(); }
int NavMeshController::AreaMask() const { return _navMeshAgent->AreaMask(); }
float NavMeshController::AgentMoveSpeed() const { return _navMeshAgent->Speed(); }
int NavMeshController::AvoidancePriority() const { return _navMeshAgent->AvoidancePriority(); }
Vector3 NavMeshController::SteeringTarget() const { return _navMeshAgent->SteeringTarget(); }
Vector3 NavMeshController::DesiredVelocity() const { return _navMeshAgent->DesiredVelocity(); }
Vector3 NavMeshController::Velocity() const { return _navMeshAgent->Velocity(); }
bool NavMeshController::IsPathPending() const { return _navMeshAgent->IsPathPending(); }
bool NavMeshController::IsPathStale() const { return _navMeshAgent->IsPathStale(); }
NavMeshPath NavMeshController::Path() const { return _navMeshAgent->Path(); }

Vector3 NavMeshController::CurrentPosition() const { return GetTransform()->Position(); }

float NavMeshController::ScaledStopDistance() const {
    const Vector3 scale = GetTransform()->LocalScale();
    // A stop distance of 0.5 at a scale of (1, 3, 2) gives 1: the larger side on the plane counts,
    // the height doesn't.
    return StopDistance * std::max(scale.x, scale.z);
}

std::optional<Vector3> NavMeshController::NextPosition() const {
    // The order matters: a link move overrides the agent, and MovePending comes before the tests
    // for the mesh and a pending path, which would replace or withhold the agent's position.
    if (_linkMoveModule->NextPosition) return _linkMoveModule->NextPosition;
    if (_navMeshMoveType == NavMeshMoveType::MovePending) return _navMeshAgent->NextPosition();
    if (!_navMeshAgent->IsOnMesh()) return EstimateNextPositionOutSideNavMesh();
    // None makes the character wait until the path is known.
    if (_navMeshAgent->IsPathPending()) return std::nullopt;
    return _navMeshAgent->NextPosition();
}

// Has a value even while a path is pending, which the measuring in UpdateScene needs to go on
// without gaps.
Vector3 NavMeshController::RawNextPosition() const {
    if (!_navMeshAgent->IsOnMesh()) return EstimateNextPositionOutSideNavMesh();
    return _linkMoveModule->NextPosition.value_or(_navMeshAgent->NextPosition());
}

// It walks back to the mesh, whatever the areas there.
Vector3 NavMeshController::EstimateNextPositionOutSideNavMesh() const {
    const Vector3 position = CurrentPosition();
    if (!IsEnabled()) return position;
    const auto edge = NavMesh::FindClosestEdge(position, {.agentTypeId = AgentTypeID()});
    // With no edge found it heads for the last destination, and with none of those it stays where
    // it is.
    const Vector3 goal = edge ? edge->position : _lastDestination.value_or(position);
    // MoveTowards doesn't overshoot the goal. The step starts at the object's position, so
    // repeated calls give the same result until the object has moved.
    return Vector3::MoveTowards(position, goal, LinkMoveSpeed() * Time::Delta());
}

WrappedFloat NavMeshController::RemainingDistance() const {
    if (!IsEnabled()) return WrappedFloat::None;
    // Infinite, so that the remaining distance can't end a move in the middle of a link.
    if (_linkMoveModule->IsLinkMove()) return WrappedFloat::PositiveInfinity;
    // The path's length isn't known yet, so the straight line has to do; it can be shorter than
    // the way.
    if (_navMeshAgent->IsPathPending())
        return Vector3::Distance(CurrentPosition(), _navMeshAgent->Destination());
    if (_navMeshAgent->IsOnMesh()) return _navMeshAgent->RemainingDistance();
    // Without a destination there is nothing left to go, and StopOnArrival stops the agent.
    return _lastDestination ? Vector3::Distance(CurrentPosition(), *_lastDestination) : 0.0f;
}

std::optional<float> NavMeshController::RootScan(const Vector3& targetPosition) const {
    const auto path = _navMeshAgent->CalculatePath(targetPosition);
    // A path that ends short of the target counts as none, so the caller doesn't take its length
    // for the distance.
    if (path.status != NavMeshPathStatus::Complete || path.corners.empty()) return std::nullopt;
    if (path.corners.size() == 1) return Vector3::Distance(targetPosition, path.corners.front());
    float length = 0;
    // Corners at (0, 0, 0), (3, 0, 0) and (3, 0, 4) add up to 3 + 4 = 7.
    for (size_t i = 1; i < path.corners.size(); ++i)
        length += Vector3::Distance(path.corners[i - 1], path.corners[i]);
    return length;
}

bool NavMeshController::Raycast(const Vector3& targetPosition, NavMeshHit& hit) const {
    // Cleared first, so that no old hit remains when the agent is disabled.
    hit = {};
    return IsEnabled() && _navMeshAgent->Raycast(targetPosition, hit);
}

// ---- Contacts

// In touch with something solid the agent is slimmer, so that it gets past.
void NavMeshController::UpdateContactRadius() {
    // With a radius of 0.8 and a buffer of 0.1 the collider has 0.9, so the agent gets 0.8 when
    // free and 0.1 in contact. The collider keeps its size, so contacts are still noticed.
    _navMeshAgent->SetRadius(_collisionObservations.empty()
                                 ? _capsuleCollider->Radius() - CollisionBufferRadius
                                 : CollisionBufferRadius);
}

void NavMeshController::OnContactBegan(const Ptr<Collider>& other) {
    constexpr int c_solidLayers = Layers::MaskOf(Layers::Placement) | Layers::MaskOf(Layers::Player);
    const auto object = other->GetSceneObject();
    if (!Layers::Contains(c_solidLayers, object->Layer())) return;
    const int id = object->GetInstanceId();
    // Contacts are kept by object, so a second one with the same object first disposes of the
    // earlier subscription.
    RemoveContact(id);
    // An object that is disabled while touching ends its contact here, without waiting for
    // OnContactEnded; the agent would otherwise stay slim.
    _collisionObservations[id] =
        GetAddComponent<DisableNotifier>(object)->Disabled.Subscribe(this, [this, id] { RemoveContact(id); });
}

void NavMeshController::OnContactEnded(const Ptr<Collider>& other) {
    RemoveContact(other->GetSceneObject()->GetInstanceId());
}

void NavMeshController::RemoveContact(int id) {
    // Out of the map before it is disposed of, so a call for the same id in between finds nothing.
    // An unknown id is fine: OnContactEnded also reports objects on layers that were never
    // recorded.
    const auto contact = _collisionObservations.extract(id);
    if (contact) contact.mapped().Dispose();
}

}  // namespace game::world
