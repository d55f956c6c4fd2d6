#pragma once

#include "framework/pooling/AutoReleaseObject.h"

namespace game::ui {

// What the player does with his fingers, once a frame.
struct IGameInputService {
    virtual ~IGameInputService() = default;
    virtual void UpdateInput() = 0;
    virtual bool IsTouchDown() const = 0;
    virtual bool IsTouchUp() const = 0;
    virtual bool IsTouch() const = 0;
    // The player steers nobody as long as anybody holds such a handle.
    virtual AutoReleaseHandle AutoReleaseDisableControll() = 0;
};

}  // namespace game::ui
