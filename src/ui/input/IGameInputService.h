#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/math/Vector2.h"

namespace game::ui {

// What the player does with his fingers, once a frame.
struct IGameInputService {
    virtual ~IGameInputService() = default;
    virtual void UpdateInput() = 0;
    virtual bool IsTouchDown() const = 0;
    virtual bool IsTouchUp() const = 0;
    virtual bool IsTouch() const = 0;
    virtual Vector2 CurrentTouchPos() const = 0;  // on the screen
    virtual Vector2 InputVelocity() const = 0;    // the drag from its start; zero while it is too short
    // The player steers nobody as long as anybody holds such a handle.
    virtual AutoReleaseHandle AutoReleaseDisableControll() = 0;
};

}  // namespace game::ui
