#include "ui/widgets/UIButton.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"

namespace game::ui {

static const ComponentType<UIButton> s_uiButton;

void UIButton::AddPlainParts() {
    if (!Button()) GetSceneObject()->AddComponent<ExButton>();
}

Ptr<platform::Button> UIButton::Button() const {
    if (_button) return _button;
    return GetComponent<platform::Button>();
}

void UIButton::Set(std::string_view text, Action onSelected) {
    SetButtonEvent(std::move(onSelected));
    SetText(text);
}
void UIButton::SetWithCancel(std::string_view text, const std::string& cancelId, Action onSelected) {
    SetButtonEventWithCancel(std::move(onSelected), cancelId);
    SetText(text);
}

void UIButton::SetButtonEvent(Action onSelected) {
    const auto button = Button();
    if (!button) return;
    button->Clicked().Clear();
    GameUIManager::GetInstance()->SetButtonEvent(button, std::move(onSelected));
}
void UIButton::SetButtonEventWithCancel(Action onSelected, const std::string& cancelId) {
    const auto button = Button();
    if (!button) return;
    button->Clicked().Clear();
    GameUIManager::GetInstance()->SetButtonEventWithCancel(button, std::move(onSelected), cancelId);
}

void UIButton::SetText(std::string_view text) {
    const Ptr<Label> caption = _text;
    data::UIUtility::SetText(caption ? caption : GetSceneObject()->GetComponentInChildren<Label>(true), text);
}
void UIButton::SetInteractable(bool value) {
    if (const auto button = Button()) button->SetInteractable(value);
}
void UIButton::SetEnable(bool value) {
    if (const auto button = Button()) button->SetEnabled(value);
}
void UIButton::SetGrayOut(bool isGrayOut) {
    const auto button = Button();
    if (const auto exButton = Cast<ExButton>(button)) {
        exButton->SetIsActiveDisable(isGrayOut);
    } else if (button) {
        button->SetDisabledLook(isGrayOut);
    }
}

}  // namespace game::ui
