#pragma once

#include <functional>

#include "platform/scene/Component.h"
#include "platform/scene/Routine.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "services/toast/Toast.h"

namespace game::services {

// One message: it waits for its turn, fades in, stays and fades out.
class ToastContents final : public Component, public Implements<IToast> {
public:
    bool IsShown() const override { return _isShown; }
    std::string ToastId() const override;
    void SetGravity(Gravities gravity, Vector2 offset) override;
    void Show() override;
    void Cancel() override;
    void SetMessage(std::string message) { _displayText->SetText(std::move(message)); }

    float Duration = Toast::LengthShort;
    std::function<void()> OnShown;           // its turn may come later
    std::function<void()> OnShowCompletion;  // also when it is cancelled
    std::function<bool()> OnPendingShown;    // whether another one has the screen

protected:
    void OnCreated() override;

private:
    Task<> ShowCycle(CancellationToken token);
    Task<> Fade(float from, float to, CancellationToken token);
    void Complete();

    Serialized<Rectangle> _gravityContents{"gravityContents"};
    Serialized<Label> _displayText{"displayText"};
    Serialized<float> _fadeTime{"fadeTime", 0.5f};
    Ptr<CanvasGroup> _canvasGroup;
    Routine _cycle;
    bool _isShowRequest = false;
    bool _isShown = false;
};

}  // namespace game::services
