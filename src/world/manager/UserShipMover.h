#pragma once

#include <optional>

#include "framework/async/AsyncFlow.h"
#include "platform/math/Vector3.h"

namespace game::world {

class ShipController;
class WorldMapCameraController;
enum class CameraScrollStateType;

// Sends the player's ship about: after the camera while the player drags the map, or to a place.
class UserShipMover final : public Object {
public:
    UserShipMover(Ptr<ShipController> shipController, Ptr<WorldMapCameraController> worldMapCameraController);

    void OnCameraScrollStateChanged(CameraScrollStateType state, const AppTask& appTask);
    void StartMoveTo(const Vector3& target, float thresholdDistance = -1);
    void SetPosition(std::optional<Vector3> position);  // also wakes the ship anew
    void Destroy() { _shipScroll.Cancel(); }

private:
    Task<> FollowCamera(AppTask appTask, CancellationToken token);
    float CameraSpeed() const;
    void startMoveToCameraCenterPosition();

    Ptr<ShipController> _shipController;
    Ptr<WorldMapCameraController> _worldMapCameraController;
    AsyncFlow::CancellableTaskTokenSource _shipScroll;
};

}  // namespace game::world
