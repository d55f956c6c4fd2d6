/*
 * Turns pad events into movement events with a point on the ground and raises them for its
 * subscribers. While the agent lets the pad move the party, an event goes straight out. Otherwise
 * the latest press and drag are stored, and the per-frame update raises them once the agent allows
 * it. In that blocked time a gesture into a cancellation area raises a skill cancel event instead.
 * Ground points and screen tests both go through the battle camera, which is looked up in the
 * scene on demand.
 */
#include "battle/control/VirtualPadProcessor.h"

#include <algorithm>
#include <limits>

#include "battle/flow/BattleCameraController.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "framework/settings/GameConstants.h"
#include "platform/physics/Physics.h"
#include "platform/scene/EngineScene.h"

namespace game::battle {

VirtualPadProcessor::VirtualPadProcessor(Ptr<IVirtualPad> virtualPad, Ptr<IVirtualPadProcessorAgent> agent,
                                         std::vector<Rect> skillCancellationAreas)
    : _virtualPad(std::move(virtualPad)),
      _agent(std::move(agent)),
      _skillCancellationAreaList(std::move(skillCancellationAreas)) {
    _padEvents = _virtualPad->EventAction().Subscribe(
        [this](const VirtualPadEventData& data) { OnVirtualPadEvent(data); });
}

void VirtualPadProcessor::UpdateProcess() {
    const bool isDisabled = _agent->IsVirtualPadMoveDisableState();
    _virtualPad->SetGreyOut(isDisabled && !_agent->IsSkillSelecting());
    if (isDisabled) return;
    // Both are emptied before either is raised, so a kept gesture goes out once. The press goes
    // first because the drag continues it.
    const auto down = std::exchange(_keptDown, std::nullopt);
    const auto drag = std::exchange(_keptDrag, std::nullopt);
    if (down) _eventAction.Raise(*down);
    if (drag) _eventAction.Raise(*drag);
}

void VirtualPadProcessor::OnVirtualPadEvent(const VirtualPadEventData& data) {
    if (_agent->IsVirtualPadMoveDisableState()) {
        // Whoever lets go no longer holds the pad, even if nobody is to hear of it.
        if (data.State != VirtualPadState::Down && data.State != VirtualPadState::Drag)
            CurrentState = data.State;
        KeepForLater(data);
        return;
    }
    CurrentState = data.State;
    _eventAction.Raise(OnGround(data));
}

// Down, Drag, Drag leaves the Down and the second Drag; an Up then clears both, and a new Down
// drops an older Drag. During skill selection nothing new is stored, but what was kept before
// stays unless the gesture cancels.
void VirtualPadProcessor::KeepForLater(const VirtualPadEventData& data) {
    if (IsSkillCancelGesture(data)) {
        _keptDown = _keptDrag = std::nullopt;
        _stateEventAction.Raise({VirtualPadPartyStateEventType::SkillSelectingCancel});
    } else if (_agent->IsSkillSelecting()) {
        return;
    } else if (data.State == VirtualPadState::Drag) {
        _keptDrag = OnGround(data);
    } else {
        _keptDrag = std::nullopt;
        _keptDown = data.State == VirtualPadState::Down ? std::optional(OnGround(data)) : std::nullopt;
    }
}

bool VirtualPadProcessor::IsSkillCancelGesture(const VirtualPadEventData& data) {
    const bool isUp = data.State == VirtualPadState::Up;
    if ((!isUp && data.State != VirtualPadState::Drag) || !CameraController()) return false;
    // On release the finger's motion is carried one step further: on a screen 1920 wide, letting
    // go at x = 1900 with a velocity of 60 also tests 1960, which is off the screen and so
    // cancels.
    return IsInCancellationArea(data.TapPosition) ||
           (isUp && data.Velocity != Vector2() && IsInCancellationArea(data.TapPosition + data.Velocity));
}

bool VirtualPadProcessor::IsInCancellationArea(const Vector2& screenPoint) {
    // Relies on IsSkillCancelGesture having fetched the camera controller; it is used here without
    // a check.
    const auto point =
        _battleCameraController->BattleCamera()->ScreenToViewportPoint({screenPoint.x, screenPoint.y, 0});
    if (point.x < 0 || point.x > 1 || point.y < 0 || point.y > 1) return true;
    return std::ranges::any_of(_skillCancellationAreaList, [&](const Rect& area) {
        return area.Contains({point.x, point.y});
    });
}

VirtualPadPartyMoveEventData VirtualPadProcessor::OnGround(const VirtualPadEventData& data) {
    return {data.State, data.DragVec, ConvertTouchPosToGroundPos(data.TapPosition)};
}

// None where the ground is marked as one that nobody may go to.
std::optional<Vector3> VirtualPadProcessor::ConvertTouchPosToGroundPos(const Vector2& screenPoint) {
    const auto controller = CameraController();
    if (!controller) return {};
    std::vector<RaycastHit> hits;
    Physics::RaycastAll(controller->BattleCamera()->ScreenPointToRay(screenPoint),
                        std::numeric_limits<float>::infinity(), hits, Layers::MaskOf(Layers::Ground));
    std::optional<Vector3> ground;
    for (const auto& hit : hits) {
        // One marked hit voids the whole ray, even after a point was found, so the loop can't stop
        // at the first point.
        if (hit.GetSceneObject()->Tag() == TagName::INVALID_GROUND) return {};
        if (!ground) ground = InGameNavMeshHelper::Player().SamplePosition(hit.point);
    }
    return ground;
}

Ptr<BattleCameraController> VirtualPadProcessor::CameraController() {
    if (!_battleCameraController) _battleCameraController = FindFirst<BattleCameraController>();
    return _battleCameraController;
}

}  // namespace game::battle
