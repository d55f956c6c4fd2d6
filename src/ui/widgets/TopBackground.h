#pragma once

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/object/Implements.h"
#include "platform/object/Object.h"

namespace platform {
class SceneObject;
}

namespace game::ui {

// Hears when the background behind it has gone from the screen.
struct IBGViewDelegate {
    virtual ~IBGViewDelegate() = default;
    virtual void OnDidDisappear() = 0;
};

// Lends the one background that modals share to whoever asked last, until the handle ends.
struct ITopBGPresenter {
    virtual ~ITopBGPresenter() = default;
    // Without a parent it covers the system canvas.
    [[nodiscard]] virtual AutoReleaseHandle ShowTopMostBackground(
        Ptr<SceneObject> parent = nullptr, Ptr<IBGViewDelegate> bgViewDelegate = nullptr) = 0;
};

// For modals without a background.
class NullBgPresenter final : public Object, public Implements<ITopBGPresenter> {
public:
    AutoReleaseHandle ShowTopMostBackground(Ptr<SceneObject>, Ptr<IBGViewDelegate>) override {
        return nullptr;
    }
};

}  // namespace game::ui
