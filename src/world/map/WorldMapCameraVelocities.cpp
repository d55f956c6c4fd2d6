/*
 * Turns flicks and drags into one camera move per frame. The collection updates its sources, then
 * adds up their moves. A flick keeps a velocity per second that fades, while a drag works out the
 * whole move of the frame from a target and a fresh touch. A move that was cut short is reported
 * back to the drag, which then brakes in the blocked direction.
 */
#include "world/map/WorldMapCameraVelocities.h"

#include <algorithm>
#include <cmath>

#include "framework/core/TimeEx.h"
#include "platform/text/Format.h"

namespace game::world {

// What is left of something after this frame.
static float Decay(float attenuation) { return std::pow(1 - attenuation, TimeEx::GameDeltaTime()); }

std::string WorldMapCameraMoveDelta::ToString() const {
    const auto text = [](Vector2 v) { return Format("({0}, {1})", v.x, v.y); };
    return Format("({0}:{1}) => ({2})", text(Requested), IsRestricted ? "True" : "False", text(Restricted));
}

void WorldMapCameraFlickMoveVelocity::SetVelocity(Vector2 velocity) {
    constexpr float c_minVelocity = 10;
    // Each axis is judged alone: (30, 4) becomes (30, 0), and (9, 9) is dropped altogether.
    const auto keep = [](float value) { return std::abs(value) < c_minVelocity ? 0 : value; };
    _flickMoveRemainVelocity = {keep(velocity.x), keep(velocity.y)};
}
void WorldMapCameraFlickMoveVelocity::Update() {
    // Decay is a power of the frame time, so the frame rate doesn't matter: with 0.9, a tenth is
    // left after one second, be it one frame or sixty. Without a getter the velocity stays as it
    // is.
    _flickMoveRemainVelocity *= Decay(_attenuationGetter ? _attenuationGetter() : 0);
}
Vector2 WorldMapCameraFlickMoveVelocity::MoveDelta() const {
    return _flickMoveRemainVelocity * TimeEx::GameDeltaTime();
}

void WorldMapCameraDragSyncVelocity::SetTargetPosition(const Vector3& position) {
    // This also drops the touch, so the touch position has to be set after the target.
    Reset();
    _targetPosition = position;
}
void WorldMapCameraDragSyncVelocity::Reset() {
    _targetPosition.reset();
    _touchPosition.reset();
    _moveDelta = {};
    _brakeTargetDirection = {};
}
void WorldMapCameraDragSyncVelocity::SetRestriction(const WorldMapCameraMoveDelta& delta) {
    if (!delta.IsRestricted) return;
    // A wish of (4, 3) cut to (4, 0) leaves (0, 3), so the brake points along z.
    const Vector2 blocked = delta.Requested - delta.Restricted;
    _brakeTargetDirection = Vector3{blocked.x, 0, blocked.y}.Normalized();
    _brakePower = 1;
}
void WorldMapCameraDragSyncVelocity::Update() {
    _moveDelta = {};
    if (!_targetPosition || !_touchPosition) return;
    _brakePower *= Decay(_brakeAttenuation);
    // The touch is used up here; without a new one the next frame doesn't move. Target x 10 and
    // touch x 7 move the camera by 3.
    Vector3 way = *_targetPosition - *std::exchange(_touchPosition, std::nullopt);
    if (!(_brakeTargetDirection == Vector3::Zero) && !(way == Vector3::Zero)) {
        // Moves away from the barrier give a negative product, and the floor of 0 keeps them
        // unbraked. At power 0.5 and a product of 0.5, three quarters of the way remain.
        const float against = std::max(Vector3::Dot(way.Normalized(), _brakeTargetDirection), 0.0f);
        way *= Maths::Clamp01(1 - _brakePower * against);
    }
    _moveDelta = way.XZ();
}

Vector2 WorldMapCameraVelocityCollection::UpdateVelocity() {
    for (const auto& velocity : _velocities) velocity->Update();
    Vector2 sum;
    for (const auto& velocity : _velocities) sum += velocity->MoveDelta();
    _moveVelocity = sum.Magnitude();
    return sum;
}
bool WorldMapCameraVelocityCollection::IsMoving() const {
    return std::ranges::any_of(_velocities, [](const auto& velocity) { return velocity->IsMoving(); });
}
void WorldMapCameraVelocityCollection::ClearVelocity(
    const std::function<bool(const IWorldMapCameraVelocity&)>& filter) {
    for (const auto& velocity : _velocities) {
        if (!filter || filter(*velocity)) velocity->Reset();
    }
}
float WorldMapCameraVelocityCollection::RemainVelocitySize() const {
    float size = 0;
    // Squares don't cancel out: (3, 0) and (-3, 0) give 18, not 0.
    for (const auto& velocity : _velocities) size += velocity->RemainVelocity().SqrMagnitude();
    return size;
}

}  // namespace game::world
