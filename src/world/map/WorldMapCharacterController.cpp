#include "world/map/WorldMapCharacterController.h"

#include <cmath>
#include <numbers>

#include "framework/core/TimeEx.h"
#include "framework/settings/GameConstants.h"
#include "platform/animation/Animator.h"
#include "platform/math/Random.h"
#include "platform/physics/Collider.h"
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
    _autoMoveTimer += TimeEx::GameUnscaledDeltaTime();
    if (_autoMoveTimer < MoveInterval) return;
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
    _isMoving = true;
    // Who is there already, or can't go, gets no other notice.
    if (!_navMeshController->IsAgentMoving()) stopEvent(_navMeshController, target);
}

void WorldMapCharacterController::Warp(const Vector3& position) { _navMeshController->Warp(position); }

Vector3 WorldMapCharacterController::GetNearTargetPos(const Vector3& center, float distance) const {
    const float angle = Random::Range(0.0f, 2 * std::numbers::pi_v<float>);
    const float r1 = Random::Range(MinMoveDistRate, 1.0f), r2 = Random::Range(MinMoveDistRate, 1.0f);
    const Vector3 place =
        center + Vector3{r1 * std::cos(angle) * distance, 0, r2 * std::sin(angle) * distance};
    return GameUtility::GetNavMeshSamplePosition_Index(_agentTypeIndex, place, MoveSamplePositionMaxDistance)
        .value_or(_autoMoveCenterPos);
}

void WorldMapCharacterController::UpdateMoveSpeed() {
    const float rate = GameConfigParam::MoveBrakingParam_Ship.CalcSpeedRate(
        _navMeshController->RemainingDistance(), _radius, 1);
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
        const auto hit = std::exchange(hits[static_cast<size_t>(i)], {});
        if (hit.distance >= nearest) continue;
        nearest = hit.distance;
        tag = hit.GetSceneObject()->Tag() == TagName::SEA ? TagName::SEA : "";
    }
    return tag;
}

}  // namespace game::world
