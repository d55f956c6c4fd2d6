/*
 * Lets the owner of an agent direct it and ask about it, while the crowd does the moving. What
 * changes from step to step lives in _state, which exists from Join to Leave; without it the
 * queries answer with zero, empty or false. Destinations and new agent types are passed on to the
 * crowd, whereas Move, Warp and PlaceAt change the position between its steps. After such a change
 * the position is kept together with the corridor, from which the crowd goes on.
 */
#include "platform/navigation/NavMeshMover.h"

#include "platform/navigation/NavMeshMoverState.h"
#include "platform/navigation/NavMeshWorld.h"

namespace platform {
namespace {

detail::NavMeshCrowd& TheCrowd() { return detail::NavMeshWorld::Get().crowd; }

}  // namespace

NavMeshMover::NavMeshMover() = default;
NavMeshMover::~NavMeshMover() { Leave(); }

void NavMeshMover::Join(const Vector3& position) {
    if (_state) return;
    _state = std::make_unique<State>();
    _state->position = _state->destination = position;
    if (!_state->corridor.init(detail::NavMeshCrowd::c_corridorPolygons))
        throw Exception("There is no memory for another agent");
    // No polygon is known yet; Settle looks for the ground and puts the agent on it.
    _state->corridor.reset(0, &position.x);
    TheCrowd().Add(*this);
    TheCrowd().Settle(*this);
}

void NavMeshMover::Leave() {
    if (!_state) return;
    // The crowd has to let go first, as it reads the state of each mover it holds.
    TheCrowd().Remove(*this);
    _state.reset();
}

void NavMeshMover::SetAgentTypeId(int id) {
    if (_settings.agentTypeId == id) return;
    _settings.agentTypeId = id;
    if (_state) TheCrowd().Settle(*this);
}

void NavMeshMover::SetAreaMask(int mask) {
    if (_settings.areaMask == mask) return;
    _settings.areaMask = mask;
    if (_state) _state->meshVersion = 0;  // the path may lead over what is no longer allowed
}

float NavMeshMover::AreaCost(int area) const {
    const float own = _state ? _state->costs.at(static_cast<size_t>(area)) : 0;
    // 0 means that the agent has no cost of its own for this area, so the common one counts.
    return own > 0 ? own : NavMesh::AreaCost(area);
}
void NavMeshMover::SetAreaCost(int area, float cost) {
    // Anything below 1 is raised to 1, so 0 stays free to mean that none was set. Own costs are
    // lost on Leave.
    if (_state) _state->costs.at(static_cast<size_t>(area)) = std::max(cost, 1.0f);
}

void NavMeshMover::ResetAreaCosts() {
    if (_state) _state->costs = {};
}

bool NavMeshMover::SetDestination(const Vector3& target) {
    if (!IsOnMesh()) return false;
    const auto place = _state->Tiles().FindNearest(target, detail::NavMeshCrowd::c_targetReach,
                                                   _state->Tiles().Filter(_settings.areaMask));
    if (!place) return false;
    _state->destination = place.point;
    // Cleared before the request: for a stale path RequestPath would not report the new one as
    // pending.
    _state->isStale = false;
    TheCrowd().RequestPath(*this);
    return true;
}

Vector3 NavMeshMover::Destination() const {
    if (!_state) return {};
    return HasPath() || IsPathPending() ? _state->destination : _state->position;
}

void NavMeshMover::ResetPath() {
    if (!_state) return;
    TheCrowd().ForgetPath(*this);
    _state->plan = State::Plan::None;
    _state->isStale = false;
    // An agent on a link keeps its path until it is across.
    if (!_state->passage) _state->DropPath();
}

void NavMeshMover::Move(const Vector3& offset) {
    // On a link the passage decides the position. An offset that is infinite or not a number would
    // spoil the position for good.
    if (!IsOnMesh() || _state->passage || !std::isfinite(offset.SqrMagnitude())) return;
    const Vector3 target = _state->position + offset;
    _state->corridor.movePosition(&target.x, &_state->Tiles().Query(), &_state->Filter(_settings.areaMask));
    _state->position = _state->Standing().point;
}

bool NavMeshMover::Warp(const Vector3& position) {
    if (!_state) return false;
    TheCrowd().ForgetPath(*this);
    // Without a mesh, Settle searches anew around the new position. The path and the stale mark
    // are cleared as well, or it would plan towards the old destination again.
    _state->mesh = nullptr;
    _state->plan = State::Plan::None;
    _state->isStale = false;
    _state->passage.reset();
    _state->hasPath = false;
    _state->position = position;
    _state->velocity = _state->chosenVelocity = {};
    TheCrowd().Settle(*this);
    return IsOnMesh();
}

void NavMeshMover::PlaceAt(const Vector3& position) {
    if (!_state || _state->position == position) return;
    if (!IsOnMesh() || _state->passage) {
        _state->position = position;
        return;
    }
    // Tries to walk there first, which keeps the path. With radius 0.5 and height 2, ending up
    // less than 0.5 away sideways and less than 2 in height is good enough.
    Move(position - _state->position);
    const Vector3 missed = _state->position - position;
    if (missed.XZ().SqrMagnitude() < _settings.radius * _settings.radius &&
        std::abs(missed.y) < _settings.height)
        return;

    // Too far to have gone there: it begins anew, towards the same destination.
    const bool hasDestination = HasPath() || IsPathPending();
    // Both are read before Warp, which clears the path and the wait that tell whether there is a
    // destination.
    const Vector3 destination = _state->destination;
    if (Warp(position) && hasDestination) SetDestination(destination);
}

void NavMeshMover::SetStopped(bool isStopped) {
    if (_state) _state->isStopped = isStopped;
}
bool NavMeshMover::IsStopped() const { return _state && _state->isStopped; }

void NavMeshMover::CompleteLink() {
    if (!_state || !_state->passage) return;
    _state->passage.reset();
    // Steer has already moved the corridor over the link, so this puts the agent at the far end,
    // even if the call comes halfway.
    if (_state->mesh) _state->position = _state->Standing().point;
}

bool NavMeshMover::Raycast(const Vector3& target, NavMeshHit& hit) const {
    return NavMesh::Raycast(NextPosition(), target, hit, {_settings.agentTypeId, _settings.areaMask, {}});
}

NavMeshPath NavMeshMover::CalculatePath(const Vector3& target) const {
    if (!_state) return {};
    return NavMesh::CalculatePath(_state->position, target,
                                  {_settings.agentTypeId, _settings.areaMask, _state->costs});
}

bool NavMeshMover::IsOnMesh() const { return _state && _state->mesh; }
Vector3 NavMeshMover::NextPosition() const { return _state ? _state->position : Vector3::Zero; }
Vector3 NavMeshMover::Velocity() const { return _state ? _state->velocity : Vector3::Zero; }
Vector3 NavMeshMover::DesiredVelocity() const { return _state ? _state->chosenVelocity : Vector3::Zero; }
bool NavMeshMover::HasPath() const { return IsOnMesh() && _state->hasPath; }
bool NavMeshMover::IsPathPending() const { return _state && _state->plan == State::Plan::Waiting; }
bool NavMeshMover::IsPathStale() const { return _state && _state->isStale; }

NavMeshPathStatus NavMeshMover::PathStatus() const {
    if (!HasPath()) return NavMeshPathStatus::Invalid;
    return _state->isPartial ? NavMeshPathStatus::Partial : NavMeshPathStatus::Complete;
}

NavMeshPath NavMeshMover::Path() const {
    NavMeshPath path;
    path.status = PathStatus();
    if (HasPath()) {
        const auto corners = _state->RestOfWay();
        path.corners.assign(corners.begin(), corners.end());
    }
    return path;
}

int NavMeshMover::GetCorners(std::span<Vector3> corners) const {
    if (!HasPath() || corners.empty()) return 0;
    const auto found = _state->RestOfWay(static_cast<int>(corners.size()));
    std::copy(found.begin(), found.end(), corners.begin());
    return static_cast<int>(found.size());
}

Vector3 NavMeshMover::SteeringTarget() const {
    Vector3 corners[2];
    // The first corner is where the agent stands and the second is where it heads. With fewer than
    // two there is nowhere to go.
    return GetCorners(corners) == 2 ? corners[1] : NextPosition();
}

float NavMeshMover::RemainingDistance() const {
    if (IsPathPending()) return Maths::Infinity;
    if (!HasPath()) return 0;
    // The corridor holds only the first part of the way, so its length would be too short and look
    // like an early arrival.
    if (_state->isCutShort) return Maths::Infinity;
    float distance = 0;
    const auto corners = _state->RestOfWay();
    for (size_t i = 1; i < corners.size(); ++i) distance += Vector3::Distance(corners[i - 1], corners[i]);
    return distance;
}

std::optional<NavMeshLinkPassage> NavMeshMover::CurrentLink() const {
    if (!_state || !_state->passage) return {};
    const auto& passage = *_state->passage;
    return NavMeshLinkPassage{detail::NavMeshWorld::Get().OwnerOf(passage.link), passage.start, passage.end};
}

}  // namespace platform
