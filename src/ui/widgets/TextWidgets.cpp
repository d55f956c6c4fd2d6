/*
 * Small widgets that put texts, levels, amounts and element signs on the screen, and an input
 * field that obeys the same gate as buttons. The text widgets pass their values on to UIUtility.
 * The element sign hides itself before a load and is shown again only by a successful one, by its
 * caller or by a sprite that is handed in. The input field registers with the UI manager on
 * creation and asks it before passing on a pointer event.
 */
#include "ui/widgets/TextWidgets.h"

#include "data/view/UIUtility.h"
#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::ui {

using data::UIUtility;

static const ComponentType<UIText> s_text;
static const ComponentType<UILevelText> s_levelText;
static const ComponentType<UIAmountText> s_amountText;
static const ComponentType<UIElement> s_element;
static const ComponentType<UIInputField> s_inputField;

// Texts

void UIText::SetText(std::string_view text) { UIUtility::SetText(_text, text); }
void UIText::RebuildLayout() {
    if (_text) Layout::RebuildNow(*_text->GetRectangle());
}

void UILevelText::SetLevel(int level) { UIUtility::SetText(_levelNumText, UIUtility::NumToString(level)); }
void UILevelText::SetIsMaxLevel(bool isMaxStatus) {
    const Color& color = isMaxStatus ? _maxStatusTextColor : _defaultTextColor;
    // Only the colour changes; a label faded to an alpha of 0.5 keeps it.
    for (const auto& text : {_levelText.Get(), _levelNumText.Get()}) {
        if (text) text->SetColor(color.WithAlpha(text->Alpha()));
    }
}

void UIAmountText::SetAmount(int64_t value) {
    UIUtility::SetText(_amountText, UIUtility::NumToString(value));
}

// Element

static std::string ElementIconPath(EnumElementType type) {
    return UIResources::IconHelper::GetElementIconPath(
        UIResources::GetElementResName("UI_PlaceIconColor{0}", type));
}

Ptr<Image> UIElement::GetImage() const { return GetComponent<Image>(); }
void UIElement::SetUp() { GetSceneObject()->SetActive(false); }

void UIElement::Set(EnumElementType type) {
    SetUp();
    // Returns at once, while the sign stays hidden until the load has ended.
    AsyncFlow::Run(LoadAndShow(type));
}
Task<> UIElement::LoadAndShow(EnumElementType type) {
    // A load that brings no picture leaves the sign hidden, rather than showing an old or empty
    // image.
    if (co_await _picture.Load(GetImage(), ElementIconPath(type), GetCancellationToken()))
        GetSceneObject()->SetActive(true);
}

Task<> UIElement::SetAsync(EnumElementType type, CancellationToken token) {
    SetUp();
    co_await _picture.Load(GetImage(), ElementIconPath(type), LinkedToken(token));
}

void UIElement::Set(Ref<Sprite> sprite) {
    // The slot lets go of its own picture first, then the given sprite takes its place.
    _picture.Clear(GetImage());
    PictureSlot::Put(GetImage(), std::move(sprite));
    GetSceneObject()->SetActive(true);
}

// Input

void UIInputField::OnCreated() {
    if (const auto manager = GameUIManager::GetInstance(false)) {
        // The manager hands over a listener, which is kept as the gate, and an action, which marks
        // the field as open. Calling the gate thus asks the manager whether a button press would
        // get through now.
        manager->SetEvent(
            this,
            [this](std::function<void()> listener) { return _gate = std::move(listener), Subscription(); },
            [this] { _isOpen = true; });
    }
    InputField::OnCreated();
}

bool UIInputField::IsLetThrough() {
    if (!_gate) return true;
    // Reset first, or the answer to an earlier event would still count. The action has to run
    // within the call of the gate: if the manager holds it back, the flag stays false and the
    // event is dropped.
    _isOpen = false;
    _gate();
    return _isOpen;
}

void UIInputField::OnPointerDown(PointerEvent& event) {
    if (IsLetThrough()) InputField::OnPointerDown(event);
}
void UIInputField::OnPointerUp(PointerEvent& event) {
    if (IsLetThrough()) InputField::OnPointerUp(event);
}
void UIInputField::OnPointerClick(PointerEvent& event) {
    if (IsLetThrough()) InputField::OnPointerClick(event);
}

}  // namespace game::ui
