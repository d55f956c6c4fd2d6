/*
 * A pad that reports no touch, no drag and no position, for battles that run without input.
 */
#pragma once

#include "battle/control/VirtualPad.h"
#include "platform/object/Implements.h"

namespace game::battle {

// No finger steers the party.
struct SilentPad : Implements<IVirtualPad> {
    // Has to be a member, because EventAction returns a reference to it. Subscribers can attach,
    // but nothing here raises it.
    Event<const VirtualPadEventData&> padEvents;

    Event<const VirtualPadEventData&>& EventAction() override { return padEvents; }
    Vector2 DraggedVec() const override { return {}; }
    Vector2 TouchedPos() const override { return {}; }
    bool IsDragged() const override { return false; }
    bool TappedPad() const override { return false; }
    void SetActive(bool) override {}
    void SetGreyOut(bool) override {}
    AutoReleaseHandle AutoReleaseDisable() override { return nullptr; }
    void Reset() override {}
};

}  // namespace game::battle
