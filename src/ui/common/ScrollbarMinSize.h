#pragma once

#include "framework/Platform.h"
#include "platform/object/Event.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Serialized.h"

namespace platform {
class ScrollBar;
}

namespace game::ui {

// Keeps the handle of a scroll bar large enough to be touched.
class ScrollbarMinSize final : public Component {
protected:
    void OnCreated() override;
    void OnLateUpdate() override { EnsureMinSize(); }
    void OnDestroyed() override { _changed.Dispose(); }

private:
    void EnsureMinSize();

    Serialized<ScrollBar> _scrollbar{"scrollbar"};
    Serialized<float> _minSize{"minSize", 0.1f};  // as a part of the bar
    Subscription _changed;
};

}  // namespace game::ui
