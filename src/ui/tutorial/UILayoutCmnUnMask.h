#pragma once

#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Rectangle.h"

namespace platform {
class HoledCover;
}

namespace game::ui {

class RZUICanvas;

// Covers the screen but for a hole over one part of it, which is seen and touched through it.
class UILayoutCmnUnMask final : public CancellationComponent, public Implements<IDisposable> {
public:
    // The hole is the overlay's own, or a copy of the template that the path names. None when the template
    // has no overlay.
    static Task<Ptr<UILayoutCmnUnMask>> Create(Ptr<SceneObject> parent, Ptr<Rectangle> target,
                                               CancellationToken token = {}, std::string unMaskPath = {},
                                               Vector2 offset = {});
    static Task<Ptr<UILayoutCmnUnMask>> Create(const Ptr<RZUICanvas>& systemWindow, Ptr<Rectangle> target,
                                               CancellationToken token = {}, std::string unMaskPath = {},
                                               Vector2 offset = {});
    // Puts the hole where the target is now, and makes it as large.
    void SetUnMaskRect(const Ptr<Rectangle>& target, const Ptr<SceneObject>& unMaskObject = nullptr,
                       Vector2 offset = {});
    void Dispose() override;

private:
    Serialized<HoledCover> _cover{"cover"};
    Serialized<Rectangle> _unMaskObject{"unMaskObject"};
};

}  // namespace game::ui
