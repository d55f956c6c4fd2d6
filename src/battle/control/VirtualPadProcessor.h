#pragma once

#include "battle/control/VirtualPad.h"
#include "battle/parties/PartyPorts.h"
#include "platform/math/Rect.h"

namespace game::battle {

class BattleCameraController;

// Makes ways on the ground of what the player does on the pad. While the party can't be steered, the last
// gesture waits. A skill that is being aimed is given up at the edges of the screen.
class VirtualPadProcessor final : public Object, public Implements<IVirtualPadEventProvider> {
public:
    // The areas are shares of the screen, from the bottom left.
    VirtualPadProcessor(Ptr<IVirtualPad> virtualPad, Ptr<IVirtualPadProcessorAgent> agent,
                        std::vector<Rect> skillCancellationAreas);
    ~VirtualPadProcessor() override { _padEvents.Dispose(); }

    void UpdateProcess();  // once a frame, before the party's AI
    VirtualPadState CurrentState = VirtualPadState::None;

    Event<const VirtualPadPartyMoveEventData&>& EventAction() override { return _eventAction; }
    Event<const VirtualPadPartyStateEventData&>& StateEventAction() override { return _stateEventAction; }
    bool IsTapVirtualPad() const override {
        return CurrentState == VirtualPadState::Down || CurrentState == VirtualPadState::Drag;
    }

private:
    void OnVirtualPadEvent(const VirtualPadEventData& data);
    void KeepForLater(const VirtualPadEventData& data);
    bool IsSkillCancelGesture(const VirtualPadEventData& data);
    bool IsInCancellationArea(const Vector2& screenPoint);
    VirtualPadPartyMoveEventData OnGround(const VirtualPadEventData& data);
    std::optional<Vector3> ConvertTouchPosToGroundPos(const Vector2& screenPoint);
    Ptr<BattleCameraController> CameraController();

    Ptr<IVirtualPad> _virtualPad;
    Ptr<IVirtualPadProcessorAgent> _agent;
    Ptr<BattleCameraController> _battleCameraController;  // found in the scene
    std::vector<Rect> _skillCancellationAreaList;
    std::optional<VirtualPadPartyMoveEventData> _keptDown, _keptDrag;
    Event<const VirtualPadPartyMoveEventData&> _eventAction;
    Event<const VirtualPadPartyStateEventData&> _stateEventAction;
    Subscription _padEvents;
};

}  // namespace game::battle
