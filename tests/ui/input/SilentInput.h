/*
 * Answers every question of IGameInputService with no touch and no movement, for tests that need
 * the service but no gestures.
 */
#pragma once

#include "platform/object/Implements.h"
#include "ui/input/IGameInputService.h"

namespace game::ui {

// Nobody touches the screen.
struct SilentInput : Implements<IGameInputService> {
    void UpdateInput() override {}
    bool IsTouchDown() const override { return false; }
    bool IsTouchUp() const override { return false; }
    bool IsTouch() const override { return false; }
    Vector2 CurrentTouchPos() const override { return {}; }
    Vector2 InputVelocity() const override { return {}; }
    // Nothing is disabled, so there is no handle to release.
    AutoReleaseHandle AutoReleaseDisableControll() override { return nullptr; }
};

}  // namespace game::ui
