/*
 * While the camera scrolls, a per-frame loop casts a ray through the middle of the screen and
 * makes the point it hits the ship's next target. The loop runs on the _shipScroll token, which a
 * stop of the scroll or an order through StartMoveTo cancels. Ship and camera controllers may be
 * null; FollowCamera checks both before its helpers use them.
 */
#include "world/manager/UserShipMover.h"

#include <algorithm>

#include "framework/settings/GameConstants.h"
#include "platform/camera/Camera.h"
#include "platform/physics/Physics.h"
#include "world/common/GameUtility.h"
#include "world/map/ShipController.h"
#include "world/map/WorldMapCameraController.h"

namespace game::world {

UserShipMover::UserShipMover(Ptr<ShipController> shipController,
                             Ptr<WorldMapCameraController> worldMapCameraController)
    : _shipController(std::move(shipController)),
      _worldMapCameraController(std::move(worldMapCameraController)) {}

void UserShipMover::OnCameraScrollStateChanged(CameraScrollStateType state, const AppTask& appTask) {
    if (state == CameraScrollStateType::Stop) return _shipScroll.Cancel();
    AsyncFlow::CancellableTaskRun(
        _shipScroll,
        [this, appTask](CancellationToken token) { return FollowCamera(appTask, std::move(token)); },
        appTask.Token());
}

float UserShipMover::CameraSpeed() const {
    // Maps the scroll rate onto the speed range: 0 gives Min, 0.5 the middle, and 1 or more gives
    // Max.
    constexpr auto& c_range = GameConfigParam::WorldMapPlayerShipSpeedRange;
    return c_range.Min +
           (c_range.Max - c_range.Min) * std::clamp(_worldMapCameraController->ScrollSpeedRate(), 0.0f, 1.0f);
}

// A faster camera makes the ship faster at once, a slower one bit by bit.
Task<> UserShipMover::FollowCamera(AppTask appTask, CancellationToken token) {
    if (!_worldMapCameraController) co_return;
    float speed = CameraSpeed();
    while (_shipController && _worldMapCameraController && _worldMapCameraController->IsMoving()) {
        startMoveToCameraCenterPosition();
        const float cameraSpeed = CameraSpeed();
        speed = std::max(speed, cameraSpeed);
        // Only a fraction of the gap closes per frame. With a rate of 0.1, a ship at 2 and a
        // camera at 1 give 1.9, then 1.81. When the camera is faster, max has already closed the
        // gap and this adds 0.
        speed += (cameraSpeed - speed) * GameConfigParam::WorldMapPlayerShipSpeedDownRate;
        _shipController->OriginalMoveSpeedRate = speed;
        co_await appTask.Yield(token);
    }
}

void UserShipMover::startMoveToCameraCenterPosition() {
    const auto camera = _worldMapCameraController->WorldCamera();
    if (!camera) return;
    RaycastHit hit;
    if (!Physics::RaycastNearest(camera->ViewportPointToRay({0.5f, 0.5f}), Maths::Infinity, hit,
                                 Layers::MaskOf(Layers::Navigation)))
        return;
    constexpr float c_reach = 5;
    const auto place =
        GameUtility::GetNavMeshSamplePosition_Index(NavMeshAgentTypeIndex::SHIP, hit.point, c_reach);
    // With no navigable spot within reach the ship gets no new target this frame.
    if (place) _shipController->GoToTargetPosition(*place);
}

void UserShipMover::StartMoveTo(const Vector3& target, float thresholdDistance) {
    // Otherwise the follow loop would make the screen's centre the target again on its next frame.
    _shipScroll.Cancel();
    if (_shipController) _shipController->GoToTargetPositionAndNearWarp(target, thresholdDistance);
}

void UserShipMover::SetPosition(std::optional<Vector3> position) {
    if (!_shipController) return;
    const auto ship = _shipController->GetSceneObject();
    ship->SetActive(false);
    if (position) ship->GetTransform()->SetPosition(*position);
    ship->SetActive(true);
}

}  // namespace game::world
