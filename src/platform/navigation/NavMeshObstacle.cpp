/*
 * Makes a scene object an obstacle, either as a hole in the meshes or as a bystander that agents
 * step around. Once a frame OnNavigating compares the object's place with the last one, keeps the
 * resting time and picks one of the two ways. Both lead through the shared NavMeshWorld, which
 * knows the cut by its number and the bystander by its address, so OnDisabled has to take both
 * back.
 */
#include "platform/navigation/NavMeshObstacle.h"

#include <algorithm>

#include "platform/navigation/NavMeshWorld.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"

namespace platform {
namespace {

const ComponentType<NavMeshObstacle> s_navMeshObstacle;

constexpr float c_moveThreshold = 0.1f;  // the hole follows from here on
constexpr float c_restSpeed = 0.1f;
constexpr float c_timeToRest = 0.5f;

bool IsNear(const detail::NavMeshCut& a, const detail::NavMeshCut& b) {
    return a.isCapsule == b.isCapsule && a.extents == b.extents && a.rotation == b.rotation &&
           Vector3::Distance(a.center, b.center) < c_moveThreshold;
}

}  // namespace

void NavMeshObstacle::OnEnabled() {
    auto& world = detail::NavMeshWorld::Get();
    _restingTime = Maths::Infinity;  // what appears is in place
    world.Join(*this);
    world.crowd.bystanders.push_back(&_bystander);
}

void NavMeshObstacle::OnDisabled() {
    auto& world = detail::NavMeshWorld::Get();
    world.Leave(*this);
    std::erase(world.crowd.bystanders, &_bystander);
    StopCarving();
}

detail::NavMeshCut NavMeshObstacle::Placement() const {
    const auto transform = GetTransform();
    const Vector3 scale = transform->LossyScale();
    Vector3 extents = Vector3::Scale(_size, scale) * 0.5f;
    extents = {std::abs(extents.x), std::abs(extents.y), std::abs(extents.z)};
    const bool isCapsule = _shape == NavMeshObstacleShape::Capsule;
    if (isCapsule) extents.x = extents.z = std::max(extents.x, extents.z);
    return {isCapsule, transform->TransformPoint(_center), transform->Rotation(), extents};
}

void NavMeshObstacle::OnNavigating(float delta) {
    const auto now = Placement();
    const auto transform = GetTransform();
    const Vector3 position = transform->Position(), move = position - _position;
    const bool isMoving = move.Magnitude() > c_restSpeed * delta || !(transform->Rotation() == _rotation);
    _position = position;
    _rotation = transform->Rotation();
    // Infinity marks the first frame, in which the old position means nothing: it counts as rest
    // whatever the move. Later a move sets 0, and after it 0.5 seconds must add up, some 25 frames
    // of 0.02.
    _restingTime =
        isMoving && _restingTime < Maths::Infinity ? 0 : std::min(_restingTime, c_timeToRest) + delta;
    _bystander.velocity = isMoving && _restingTime == 0 && delta > 0 ? move / delta : Vector3::Zero;

    if (!_isCarving || (!_isCarvingWhileMoving && _restingTime < c_timeToRest)) {
        StopCarving();
        _bystander.position = now.center;
        _bystander.radius = now.isCapsule ? now.extents.x : now.extents.XZ().Magnitude();
        _bystander.halfHeight = now.extents.y;
        return;
    }
    _bystander.radius = 0;
    auto& world = detail::NavMeshWorld::Get();
    if (_cut == 0) {
        _cut = world.AddCut(now);
    } else if (!IsNear(now, _carved)) {
        world.SetCut(_cut, now);
    } else {
        return;
    }
    // Kept from the last change of the hole, not from the last frame, so slow creeping adds up:
    // steps of 0.03 move it on the fourth, at 0.12.
    _carved = now;
}

void NavMeshObstacle::StopCarving() {
    if (_cut != 0) detail::NavMeshWorld::Get().RemoveCut(std::exchange(_cut, 0));
}

}  // namespace platform
