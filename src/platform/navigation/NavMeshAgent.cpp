/*
 * Links a NavMeshMover to the transform of its scene object. Enabling places the mover before the
 * agent joins the world, and disabling undoes both in reverse. OnNavigating carries the object's
 * position into the mover, and OnMoved writes the new position and heading back.
 */
#include "platform/navigation/NavMeshAgent.h"

#include "platform/navigation/NavMeshWorld.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"

namespace platform {

static const ComponentType<NavMeshAgent> s_navMeshAgentType;

void NavMeshAgent::OnEnabled() {
    Join(GetTransform()->Position());
    detail::NavMeshWorld::Get().Join(*this);
}
void NavMeshAgent::OnDisabled() {
    detail::NavMeshWorld::Get().Leave(*this);
    Leave();
}

bool NavMeshAgent::Warp(const Vector3& position) {
    const bool isOnMesh = NavMeshMover::Warp(position);
    // Off the mesh the object still goes to the requested position; on it, it takes the mover's
    // own.
    GetTransform()->SetPosition(isOnMesh ? NextPosition() : position);
    return isOnMesh;
}

void NavMeshAgent::OnNavigating(float delta) {
    // With position updates off, the mover keeps its own position on the mesh. Off the mesh it
    // follows the object in any case, so it can get on once the object is moved there.
    if (_isUpdatingPosition || !IsOnMesh()) PlaceAt(GetTransform()->Position());
}

void NavMeshAgent::OnMoved(float delta) {
    const auto transform = GetTransform();
    if (_isUpdatingPosition && IsOnMesh()) transform->SetPosition(NextPosition());
    const Vector3 velocity = Velocity();
    // Below a ground speed of 0.01, whose square is 1e-4, the heading would be noise or have no
    // direction at all.
    if (!_isUpdatingRotation || velocity.XZ().SqrMagnitude() < 1e-4f) return;
    const auto target = Quaternion::LookRotation({velocity.x, 0, velocity.z});
    // Limits the turn for each step: a speed of 120 and a delta of 0.02 allow 2.4.
    transform->SetRotation(Quaternion::RotateTowards(transform->Rotation(), target, AngularSpeed() * delta));
}

void NavMeshAgent::CopyState(const Component& original) {
    const auto& other = static_cast<const NavMeshAgent&>(original);
    _settings = other._settings;
    _isUpdatingPosition = other._isUpdatingPosition;
    _isUpdatingRotation = other._isUpdatingRotation;
}

}  // namespace platform
