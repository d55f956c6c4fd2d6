/*
 * Moves a scene object over navigation links by working out one position per frame. A crossing
 * begins in Update, when the agent reports a link, or in MoveWithLink, when a push runs into one;
 * both go through StartLink, which sets the end point that later updates travel towards. Pushes
 * gather in _velocity until the next Update uses them up. EndWarp sends the agent to the end at
 * most once per StartLink. EndLink reports the end and then wipes the shared state, so the warp
 * has to come before it.
 */
#include "world/movement/NavMeshLinkMoveModule.h"

#include <cmath>

#include "framework/core/TimeEx.h"
#include "platform/navigation/NavMeshAgent.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"
#include "world/movement/CustomNavMeshLink.h"

namespace game::world {

static const ComponentType<CustomNavMeshLink> s_customNavMeshLinkType;

void NavMeshLinkMoveModule::Update() {
    const Vector3 position = _processor.CurrentPosition();
    // The warp follows at once here, as StartLink has just reset _isEndWarped. On later frames
    // without a reported link, IsLinkMove keeps the travel going.
    if (const auto passage = _processor.NavigationAgent()->CurrentLink()) {
        StartLink(Cast<NavMeshLink>(passage->owner), passage->end, true);
        EndWarp();
    } else if (!IsLinkMove()) {
        return Clear();
    }
    if (_startTime < 0) _startTime = TimeEx::GameTime();

    const float rate = CurrentCustomLink ? CurrentCustomLink->MoveSpeedRate() : 1;
    // A negative or infinite rate skips the travel: the agent is warped and the crossing ends in
    // this same update. A rate of 0 passes and gives a zero step.
    if (rate < 0 || std::isinf(rate)) {
        EndWarp();
        return EndLink();
    }

    const Vector3 rest = _endPosition.value_or(position) - position;
    Vector3 step =
        rest.Normalized() * (rate * _processor.LinkMoveSpeed() * TimeEx::GameClampUnscaledDeltaTime());
    // Set before the pushes are added, so in this update only PostNextPosition contains them. On a
    // link entered by a push, NextPosition keeps what PostUpdate left there until
    // PostMoveElapsedTime has passed.
    if (_isOnLink || ElapsedTime() > PostMoveElapsedTime) NextPosition = position + step;

    // A push may bend or speed up the step, but the sum is no longer than the longer of the two: a
    // step of 0.1 and a push of 0.2 the same way give 0.2, not 0.3. A sum that no longer leads
    // towards the end is dropped, and the plain step stays.
    if (const Vector3 pushed = std::exchange(_velocity, Vector3::Zero); pushed != Vector3::Zero) {
        const float longest = std::max(step.Magnitude(), pushed.Magnitude());
        const Vector3 sum = Vector3::ClampMagnitude(step + pushed, longest);
        if (Vector3::Dot(rest, sum) > 0) step = sum;
    }

    // True while the end still lies ahead after the given travel. With 1 unit left, a step of 0.3
    // gives 0.9 after three frames, so nothing happens yet; a step of 0.4 gives 1.2, which sets
    // _isMoveAhead; a step of 1 ends the link.
    const auto isBefore = [&](const Vector3& travelled) { return Vector3::Dot(rest, rest - travelled) > 0; };
    if (!isBefore(step * static_cast<float>(MoveAheadFrame))) {
        // For a link entered by a push this is the first warp; for one the agent came to itself,
        // EndWarp finds it already done.
        if (!std::exchange(_isMoveAhead, true)) EndWarp();
        if (!isBefore(step)) return EndLink();
    }
    PostNextPosition = position + step;
}

// The callbacks come last, so that they see the new state. A custom link gets both of them; a null
// link gets neither, yet the end point still counts.
void NavMeshLinkMoveModule::StartLink(const Ptr<NavMeshLink>& link, const Vector3& endPosition, bool onLink) {
    CurrentLink = link;
    CurrentCustomLink = Cast<CustomNavMeshLink>(link);
    _endPosition = endPosition;
    _isOnLink = onLink;
    _isMoveAhead = _isEndWarped = false;
    if (CurrentLink) _processor.OnStartLink(CurrentLink);
    if (CurrentCustomLink) _processor.OnStartCustomLink(CurrentCustomLink);
}

void NavMeshLinkMoveModule::EndWarp() {
    if (_endPosition && !std::exchange(_isEndWarped, true))
        _processor.RecieveCommand(NavMeshLinkMoveCommand::Create_KeepAllWarp(*_endPosition));
}

// The callbacks need the link pointers, which Clear drops.
void NavMeshLinkMoveModule::EndLink() {
    if (CurrentLink) _processor.OnEndLink(CurrentLink);
    if (CurrentCustomLink) _processor.OnEndCustomLink(CurrentCustomLink);
    Clear();
}

void NavMeshLinkMoveModule::Clear() {
    _endPosition = NextPosition = PostNextPosition = std::nullopt;
    _velocity = Vector3::Zero;
    _isMoveAhead = _isEndWarped = false;
    _startTime = -1;
    CurrentLink = nullptr;
    CurrentCustomLink = nullptr;
}

void NavMeshLinkMoveModule::Cancel() {
    if (!IsLinkMove()) return;
    // Has to precede EndLink, because Clear empties _endPosition and EndWarp does nothing without
    // it.
    EndWarp();
    EndLink();
}

float NavMeshLinkMoveModule::ElapsedTime() const {
    return _startTime < 0 ? -1 : TimeEx::GameTime() - _startTime;
}

void NavMeshLinkMoveModule::MoveWithoutLink(const Vector3& offset) {
    if (offset != Vector3::Zero) _processor.NavigationAgent()->Move(offset);
}

void NavMeshLinkMoveModule::MoveWithLink(const Vector3& offset) {
    if (offset == Vector3::Zero) return;
    // During a crossing the agent is not moved; the push waits for the next Update.
    if (IsLinkMove() || _processor.NavigationAgent()->CurrentLink()) {
        _velocity += offset;
        return;
    }
    const auto found = FindLink(offset);
    const Vector3 axis = found.EndPoint - found.StartPoint;
    // A link is entered only from its start towards its end. A push against that direction, or one
    // that finds no link, moves the agent as usual.
    if (!found.IsSucceeded || Vector3::Dot(offset, axis) < 0) return MoveWithoutLink(offset);

    // A wide link is crossed where it was met, as far from its middle as there.
    Vector3 base = _processor.CurrentPosition();
    if (found.HitPoint) base = {found.HitPoint->x, base.y, found.HitPoint->z};
    // Only the part along the link is replaced, the sideways part stays. For a link from (0,0,0)
    // to (0,0,4) met at (1,0,-0.5), along is (0,0,-0.5) and the end becomes (1,0,4).
    const Vector3 along = Vector3::Project(base - found.StartPoint, axis);
    StartLink(found.Link, base + found.EndPoint - (found.StartPoint + along), false);
    _velocity += offset;
}

NavMeshLinkMoveModule::FindResult NavMeshLinkMoveModule::FindResult::Create_Succeeded(
    NavMeshLink& link, std::optional<Vector3> hitPoint) {
    const auto transform = link.GetTransform();
    return {true, transform->TransformPointUnscaled(link.StartPoint()),
            transform->TransformPointUnscaled(link.EndPoint()), hitPoint, &link};
}

// Looks along the move first, then at what the agent touches where it stands. A swept hit whose
// object has no link for this agent type falls through to the second search, which reports no hit
// point, so the caller starts from the current position.
NavMeshLinkMoveModule::FindResult NavMeshLinkMoveModule::FindLink(const Vector3& move) const {
    const auto agent = _processor.NavigationAgent();
    const Vector3 position = _processor.CurrentPosition();
    RaycastHit hit;
    // What it touches already is found by the overlap below.
    if (move != Vector3::Zero &&
        Physics::SphereCastNearest({position, move}, agent->Radius(), move.Magnitude(), hit, LinkLayerMask) &&
        hit.distance > 0) {
        if (const auto link = FindNearLink(hit.collider, hit.point, agent->AgentTypeId()))
            return FindResult::Create_Succeeded(*link, hit.point);
    }
    // Room for one, so a single touched collider is examined.
    Ptr<Collider> touched[1];
    if (Physics::OverlapSphere(position, agent->Radius(), touched, LinkLayerMask) > 0) {
        if (const auto link = FindNearLink(touched[0], position, agent->AgentTypeId()))
            return FindResult::Create_Succeeded(*link, std::nullopt);
    }
    return {};
}

// Of the links on the collider's object that the agent can take, the one that begins nearest to the point.
Ptr<NavMeshLink> NavMeshLinkMoveModule::FindNearLink(const Ptr<Collider>& collider, const Vector3& point,
                                                     int agentTypeID) {
    // Start points are kept in the object's own unscaled space, so the point is brought there
    // before the distances are compared.
    const Vector3 place = collider->GetTransform()->InverseTransformPointUnscaled(point);
    Ptr<NavMeshLink> nearest;
    for (const auto& component : collider->GetSceneObject()->Components()) {
        const auto link = Cast<NavMeshLink>(Ptr<Component>(component));
        if (!link || link->AgentTypeId() != agentTypeID) continue;
        const auto distanceTo = [&](const NavMeshLink& each) {
            return (each.StartPoint() - place).SqrMagnitude();
        };
        if (!nearest || distanceTo(*link) < distanceTo(*nearest)) nearest = link;
    }
    return nearest;
}

}  // namespace game::world
