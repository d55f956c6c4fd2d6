/*
 * Drives a character over the nav mesh and lets it wander while it has nothing to do. Setup must
 * come first, as it creates the controller and the move module that the other steps use.
 * UpdateProcess then moves the agent, handles getting stuck, passes the ground tag to the hooks,
 * sets the speed and reports the end of a move. Only after that may the idle timer pick a new
 * place. The room search reads the destinations of other characters, so ships can avoid where
 * others are heading as well as where they lie.
 */
#include "world/map/WorldMapCharacterController.h"

#include <array>
#include <cmath>
#include <numbers>

#include "framework/core/TimeEx.h"
#include "framework/settings/GameConstants.h"
#include "platform/animation/Animator.h"
#include "platform/math/Random.h"
#include "platform/physics/Collider.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Layers.h"
#include "world/common/GameUtility.h"
#include "world/movement/NavMeshController.h"
#include "world/movement/RaycastHelper.h"

namespace game::world {

void WorldMapCharacterController::Setup(int index, const Vector3& position, float raycastRadius,
                                        const NavMeshAgentInfo& info) {
    _navMeshController = GetSceneObject()->GetOrAddComponent<NavMeshController>();
    _navMeshController->Initialize(info);
    _navMeshController->AccelerationParam = GameConfigParam::NavMesh_AccelerationParam_Ship;
    _moveModule = New<MoveNavMeshCharacterModule>(GetTransform(),
                                                  [controller = _navMeshController] { return controller; });
    _navMeshController->SetInterface(_moveModule);
    _navMeshController->SetSpeedRate(OriginalMoveSpeedRate);
    // Half the agent's radius, so 4 gives 2; the ground cast and the braking both use it.
    _radius = info.Radius * 0.5f;
    const auto tapShape = GetSceneObject()->GetOrAddComponent<SphereCollider>();
    tapShape->SetRadius(raycastRadius);
    tapShape->SetCenter({0, info.Radius, 0});
    _agentTypeIndex = index;
    _autoMoveCenterPos = position;
    _autoMoveTimer = Random::Range(0.0f, MoveInterval);  // so that not all go at once
}

Ptr<Animator> WorldMapCharacterController::Animation() const {
    return GetSceneObject()->GetComponentInChildren<platform::Animator>(true);
}

void WorldMapCharacterController::UpdateProcess() {
    _navMeshController->UpdateScene();
    _moveModule->UpdateMove();
    // The stuck check is fed only while the agent moves, so that resting isn't taken for being
    // stuck. Stopping it this early lets the check further down report the end of the move in the
    // same frame.
    if (_navMeshController->IsAgentMoving() && _stuckChecker.CheckUpdateStuck(GetTransform()->Position())) {
        _navMeshController->StopAgent();
        _stuckChecker.ClearStuck();
    }
    const auto groundTag = GetGroundTag(RayCastPosition(), _radius);
    UpdateMoveMotion(groundTag);
    UpdateMoveEffect(groundTag);
    UpdateCharaAnim(groundTag);
    UpdateMoveSpeed();
    if (_isMoving && !_navMeshController->IsAgentMoving()) {
        // Cleared before the notice, so that a listener who starts a new move from it doesn't have
        // the flag wiped afterwards.
        _isMoving = false;
        OnMoveStopFunc();
    }
    if (EnableAutoMove()) AutoMoveUpdate();
}

void WorldMapCharacterController::OnMoveStopFunc() {
    if (OnMoveStop) OnMoveStop();
}

void WorldMapCharacterController::AutoMoveUpdate() {
    if (_isMoving) return;
    const float before = std::exchange(_autoMoveTimer, _autoMoveTimer + TimeEx::GameUnscaledDeltaTime());
    // True when the timer passes a whole second, as from 0.98 to 1.01. The physics query behind
    // IsInTheWay thus runs about once a second instead of every frame, and a crowded character can
    // leave before the full interval.
    const bool isNextSecond = std::floor(before) != std::floor(_autoMoveTimer);
    if (_autoMoveTimer < MoveInterval && !(isNextSecond && IsInTheWay())) return;
    GoToTargetPosition(GetNearTargetPos(_autoMoveCenterPos, AutoMoveTargetDistance));
    _autoMoveTimer = 0;
}

void WorldMapCharacterController::GoToTargetPosition(const Vector3& target) {
    _stuckChecker.ClearStuck();
    const Ptr<WorldMapCharacterController> self = this;
    _navMeshController->SetTargetPositionAndStart(target, NavMeshMoveType::Normal, false,
                                                  [self, target](const auto& controller) {
                                                      if (self) self->stopEvent(controller, target);
                                                  });
    // Set even when the agent doesn't start: the next UpdateProcess then finds it at rest and
    // still calls OnMoveStopFunc.
    _isMoving = true;
    _destination = target;
    // Who is there already, or can't go, gets no other notice.
    if (!_navMeshController->IsAgentMoving()) stopEvent(_navMeshController, target);
}

void WorldMapCharacterController::Warp(const Vector3& position) { _navMeshController->Warp(position); }

Vector3 WorldMapCharacterController::GetNearTargetPos(const Vector3& center, float distance) const {
    const float angle = Random::Range(0.0f, 2 * std::numbers::pi_v<float>);
    // The two rates stretch the axes separately, yet the drawn place stays between half and the
    // full distance: 5 to 10 away for a distance of 10. Sampling the nav mesh may shift it after
    // that.
    const float r1 = Random::Range(MinMoveDistRate, 1.0f), r2 = Random::Range(MinMoveDistRate, 1.0f);
    const Vector3 place =
        center + Vector3{r1 * std::cos(angle) * distance, 0, r2 * std::sin(angle) * distance};
    // Without a nav mesh point nearby, the wander centre is returned, whichever centre was passed
    // in.
    return GameUtility::GetNavMeshSamplePosition_Index(_agentTypeIndex, place, MoveSamplePositionMaxDistance)
        .value_or(_autoMoveCenterPos);
}

Vector3 WorldMapCharacterController::FindRoomNear(
    const Vector3& center, float distance, const std::function<float(const Vector3&)>& mostRoomAt) const {
    constexpr int c_draws = 48;
    constexpr float c_way = 0.3f;  // it rather stays on its side than crosses over
    Vector3 best;
    // Lets the first finite worth win, so there is a result even if no place has enough room.
    float bestWorth = -Maths::Infinity;
    for (int i = 0; i < c_draws; ++i) {
        // The first half of the draws keeps to the distance asked for, then the reach grows: with
        // 10, draw 36 reaches 15.
        const float reach = distance * std::max(1.0f, 2.0f * i / c_draws);
        // The qualified name bypasses virtual dispatch, so an override of GetNearTargetPos can
        // call FindRoomNear without recursing.
        const Vector3 place = WorldMapCharacterController::GetNearTargetPos(center, reach);
        const float room = std::min(RoomAt(place), mostRoomAt ? mostRoomAt(place) : EnoughRoom);
        if (room >= EnoughRoom) return place;
        // Room 6 at 10 away is worth 3, room 4 at 2 away 3.4, so the nearer place wins.
        const float worth = room - c_way * Vector3::Distance(place, GetTransform()->Position());
        // Must come before bestWorth is raised, or the comparison would no longer hold for the new
        // place.
        if (worth > bestWorth) best = place;
        bestWorth = std::max(worth, bestWorth);
    }
    return best;
}

// A ship's name and balloon float behind it, so ships need more room one behind the other than side by side.
constexpr float c_weightOfDepth = 1 / 3.0f;
float WorldMapCharacterController::RoomBetween(const Vector3& ship, const Vector3& other) {
    // 9 apart on x and 27 apart on z both count as 9.
    return std::hypot(ship.x - other.x, (ship.z - other.z) * c_weightOfDepth);
}

// How far the place is from what else can be tapped, as it looks from above the sea. Who is under way counts
// where he is going.
float WorldMapCharacterController::RoomAt(const Vector3& place) const {
    constexpr int c_layers =
        Layers::MaskOf(Layers::Default) | Layers::MaskOf(Layers::Outline) | Layers::MaskOf(Layers::Ship);
    std::array<Ptr<Collider>, 32> near;
    // Depth counts a third, so a ship 27 away on z can still be just at the limit; a radius of 9
    // would miss those in between.
    const int count = Physics::OverlapSphere(place, EnoughRoom / c_weightOfDepth, near, c_layers,
                                             Physics::Triggers::Collide);
    float room = EnoughRoom;
    for (int i = 0; i < count; ++i) {
        const auto& collider = near[static_cast<size_t>(i)];
        const auto object = collider->GetSceneObject();
        const bool isShip = object->Layer() == Layers::Ship;
        const auto other = object->GetComponentInParent<WorldMapCharacterController>(true);
        // Passes over the character's own colliders, and whatever is neither a ship nor an event
        // object.
        if (other == this || (!isShip && object->Tag() != TagName::EVENT_OBJECT)) continue;
        const Bounds bounds = collider->WorldBounds();
        // A ship is measured to its centre, anything else to the nearest point of its bounds, so a
        // large island counts from its edge.
        Vector3 there = isShip ? bounds.center : bounds.ClosestPoint(place);
        if (other && other->_navMeshController->IsAgentMoving()) there = other->_destination;
        const float away =
            isShip ? RoomBetween(place, there) : std::hypot(place.x - there.x, place.z - there.z);
        room = std::min(room, away);
    }
    return room;
}

bool WorldMapCharacterController::IsInTheWay() const {
    constexpr float c_touching = 3;
    return RoomAt(GetTransform()->Position()) < c_touching;
}

void WorldMapCharacterController::UpdateMoveSpeed() {
    const float rate = GameConfigParam::MoveBrakingParam_Ship.CalcSpeedRate(
        _navMeshController->RemainingDistance(), _radius, 1);
    // Starts from the original rate each time; scaling the current one would let the braking pile
    // up frame by frame.
    _navMeshController->SetSpeedRate(rate * OriginalMoveSpeedRate);
}

std::string WorldMapCharacterController::GetGroundTag(const Vector3& rayCastPosition, float radius) {
    constexpr float c_depth = 2;
    constexpr int c_layers = Layers::MaskOf(Layers::NavigationLink) | Layers::MaskOf(Layers::Navigation);
    auto& hits = RaycastHelper::RaycastHitCache;
    const int count = Physics::SphereCast({rayCastPosition, Vector3::Down}, radius, c_depth, hits, c_layers);
    std::string tag;
    float nearest = Maths::Infinity;
    for (int i = 0; i < count; ++i) {
        // Empties the shared cache entry before the distance test, so hits that are passed over
        // don't linger there either.
        const auto hit = std::exchange(hits[static_cast<size_t>(i)], {});
        if (hit.distance >= nearest) continue;
        nearest = hit.distance;
        // The nearest surface decides: a closer one that isn't sea sets the tag back to empty.
        tag = hit.GetSceneObject()->Tag() == TagName::SEA ? TagName::SEA : "";
    }
    return tag;
}

}  // namespace game::world
