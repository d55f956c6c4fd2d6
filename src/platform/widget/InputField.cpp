#include "platform/widget/InputField.h"

#include "platform/device/Device.h"
#include "platform/template/Template.h"
#include "platform/window/Input.h"
#include "platform/window/Window.h"

namespace platform {

static const ComponentType<InputField> s_inputFieldType;

namespace {

void RemoveLastCharacter(std::string& text) {
    while (!text.empty() && (uint8_t(text.back()) & 0xC0) == 0x80) text.pop_back();
    if (!text.empty()) text.pop_back();
}

size_t CountCharacters(std::string_view text) { return Characters(text).size(); }

// Shortens the text to so many characters.
void Limit(std::string& text, int characters) {
    if (characters <= 0) return;
    while (CountCharacters(text) > size_t(characters)) RemoveLastCharacter(text);
}

}  // namespace

void InputField::SetParts(Ptr<Label> label, Ptr<Label> placeholder) {
    _label = std::move(label);
    _placeholder = std::move(placeholder);
    Show();
}

void InputField::Change(std::string text, bool isTold) {
    Limit(text, _characterLimit);
    if (text == _text.Get()) return;
    _text = std::move(text);
    Show();
    if (isTold) _changed.Raise(_text);
}

void InputField::Show() {
    if (_label) {
        _label->SetRich(false);
        _label->SetText(_text.Get() + (_isFocused ? std::string(Input::ComposedText()) + "|" : ""));
    }
    if (_placeholder) _placeholder->SetEnabled(_text->empty() && !_isFocused);
}

void InputField::OnEnabled() {
    Selectable::OnEnabled();
    Show();
}
void InputField::OnDisabled() {
    Unfocus();
    Selectable::OnDisabled();
}

void InputField::Focus() {
    if (_isFocused || !IsActiveAndEnabled() || !IsInteractable()) return;
    Select();
    _isFocused = true;
    const auto rectangle = RectangleOf(*this);
    const auto corners = rectangle->WorldCorners();
    Window::BeginTextInput(Rect::FromMinMax(corners[0].XY(), corners[2].XY()));
    SetUpdating(true);
    Show();
    _focusGained.Raise(_text);
}

void InputField::Unfocus() {
    if (!std::exchange(_isFocused, false)) return;
    Window::EndTextInput();
    Show();
    _submitted.Raise(_text);
}

std::string InputField::Accepted(std::string_view typed) const {
    std::string accepted;
    for (const char c : typed) {
        const bool isAscii = uint8_t(c) < 0x80;
        const bool isNumber = (c >= '0' && c <= '9') || c == '-' || c == '.';
        if (_keyboard == KeyboardKind::Number ? isNumber : _keyboard == KeyboardKind::Default || isAscii)
            accepted += c;
    }
    return accepted;
}

void InputField::OnUpdate() {
    if (!_isFocused) return SetUpdating(false);
    std::string text = _text.Get() + Accepted(Input::TypedText());
    if (Input::IsKeyPressed(Key::Backspace) && Input::ComposedText().empty()) RemoveLastCharacter(text);
    if (Input::IsKeyHeld(Key::Control) && Input::IsKeyPressed(Key::V)) text += Accepted(Device::Clipboard());
    if (Input::IsKeyPressed(Key::Enter) && _isMultiline) text += '\n';
    Change(std::move(text), true);
    Show();
    if (Input::IsKeyPressed(Key::Enter) && !_isMultiline) Unfocus();
}

void InputField::OnPointerDown(PointerEvent& event) {
    _down ? _down(event) : Selectable::OnPointerDown(event);
}
void InputField::OnPointerUp(PointerEvent& event) { _up ? _up(event) : Selectable::OnPointerUp(event); }
void InputField::OnPointerClick(PointerEvent& event) { _click ? _click(event) : Focus(); }
void InputField::OnDeselect() {
    Selectable::OnDeselect();
    Unfocus();
}

}  // namespace platform
