#pragma once

#include "framework/async/Cancellation.h"
#include "platform/look/PlainWidgets.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/UIEvent.h"

namespace platform {
class Button;
class Label;
}  // namespace platform

namespace game::ui {

// The button as screens use it: a caption and one action, which the back key may run as well.
class UIButton : public CancellationComponent, public IPlainWidget {
public:
    using Action = OwnedCallback<void()>;

    void Set(std::string_view text, Action onSelected = nullptr);
    void SetWithCancel(std::string_view text, const std::string& cancelId, Action onSelected = nullptr);
    void SetButtonEvent(Action onSelected = nullptr);  // in place of the one before
    void SetButtonEventWithCancel(Action onSelected = nullptr, const std::string& cancelId = {});

    void SetText(std::string_view text);
    void SetInteractable(bool value);
    void SetGrayOut(bool isGrayOut);  // only the look
    void SetEnable(bool value);

    Ptr<platform::Button> Button() const;  // on its own object unless the template names another

    void AddPlainParts() override;

protected:
    void OnCreated() override { AddPlainParts(); }

private:
    Serialized<platform::Button> _button{"button", Optional};
    Serialized<platform::Label> _text{"text", Optional};
};

}  // namespace game::ui
