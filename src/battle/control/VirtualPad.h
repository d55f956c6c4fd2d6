#pragma once

#include "battle/parties/PartyInput.h"
#include "framework/pooling/AutoReleaseObject.h"

namespace game::battle {

struct VirtualPadEventData {
    VirtualPadState State = VirtualPadState::None;
    Vector2 DragVec;      // how far the stick leans
    Vector2 TapPosition;  // the finger, on the screen
    Vector2 Velocity;     // its way in the last frame
};

// The stick on the battle's screen.
struct IVirtualPad {
    virtual ~IVirtualPad() = default;
    virtual Event<const VirtualPadEventData&>& EventAction() = 0;
    virtual Vector2 DraggedVec() const = 0;
    virtual Vector2 TouchedPos() const = 0;
    virtual bool IsDragged() const = 0;
    virtual bool TappedPad() const = 0;  // a finger holds it
    virtual void SetActive(bool active) = 0;
    virtual void SetGreyOut(bool greyOut) = 0;
    [[nodiscard]] virtual AutoReleaseHandle AutoReleaseDisable() = 0;
    virtual void Reset() = 0;  // drops the finger
};

}  // namespace game::battle
