#include "platform/widget/InputField.h"

#include "platform/camera/Camera.h"
#include "platform/device/Device.h"
#include "platform/template/Template.h"
#include "platform/text/TextBreaks.h"
#include "platform/window/Input.h"
#include "platform/window/Window.h"

namespace platform {

static const ComponentType<InputField> s_inputFieldType;

namespace {

size_t CountCharacters(std::string_view text) { return Characters(text).size(); }

}  // namespace

void InputField::SetParts(Ptr<Label> label, Ptr<Label> placeholder) {
    _label = std::move(label);
    _placeholder = std::move(placeholder);
    Show();
}

void InputField::Change(std::string text, bool isTold) {
    if (_characterLimit > 0) {
        while (CountCharacters(text) > size_t(_characterLimit)) text.resize(LetterBefore(text, text.size()));
    }
    _caret = std::min(_caret, text.size());
    if (text == _text.Get()) return;
    _text = std::move(text);
    Show();
    if (isTold) _changed.Raise(_text);
}

void InputField::SetText(std::string text) {
    KeepCaret(text);
    Change(std::move(text), true);
}
void InputField::SetTextSilently(std::string text) {
    KeepCaret(text);
    Change(std::move(text), false);
}

// What stood behind it still does: whoever mends a letter in the middle goes on there, even if the listener
// writes the text in capitals.
void InputField::KeepCaret(const std::string& text) {
    const size_t caret = text.size() - std::min(_text->size() - _caret, text.size());
    _caret = caret == 0 ? 0 : LetterBehind(text, caret - 1);
}

void InputField::Show() {
    if (_placeholder) _placeholder->SetEnabled(_text->empty() && !_isFocused);
    if (!_label) return;
    _label->SetRich(false);
    _label->SetWrapping(_isMultiline);
    if (!_isFocused) return _label->SetText(_text);

    std::string before = _text->substr(0, _caret) + std::string(Input::ComposedText()) + "|";
    // A long line moves so far to the left that the caret is seen.
    const float room = _label->GetRectangle()->Width();
    while (!_isMultiline && room > 0 && TextBlock::Measure(before, _label->Format()).x > room)
        before.erase(0, LetterBehind(before, 0));
    _label->SetText(before + _text->substr(_caret));
}

void InputField::OnEnabled() {
    Selectable::OnEnabled();
    Show();
}
void InputField::OnDisabled() {
    Unfocus();
    Selectable::OnDisabled();
}

Rect InputField::PlaceOnScreen() const {
    const auto rectangle = RectangleOf(*this);
    const auto canvas = rectangle->GetCanvas();
    const auto camera = canvas ? canvas->GetCamera() : nullptr;
    const auto onScreen = [&](const Vector3& corner) {
        return camera ? camera->WorldToScreenPoint(corner).XY() : corner.XY();
    };
    const auto corners = rectangle->WorldCorners();
    return Rect::FromMinMax(onScreen(corners[0]), onScreen(corners[2]));
}

void InputField::Focus() {
    if (_isFocused || !IsActiveAndEnabled() || !IsInteractable()) return;
    Select();
    _isFocused = true;
    _caret = _text->size();
    Window::BeginTextInput(PlaceOnScreen());
    SetUpdating(true);
    Show();
    _focusGained.Raise(_text);
}

void InputField::Unfocus() {
    if (!std::exchange(_isFocused, false)) return;
    Window::EndTextInput();
    Show();
}

std::string InputField::Accepted(std::string_view typed) const {
    std::string accepted;
    for (const char c : typed) {
        const bool isUnseen = uint8_t(c) < ' ' || c == 0x7f;  // as in a row that was copied from a table
        if (isUnseen && !(_isMultiline && c == '\n')) continue;
        const bool isAscii = uint8_t(c) < 0x80;
        const bool isNumber = (c >= '0' && c <= '9') || c == '-' || c == '.';
        if (_keyboard == KeyboardKind::Number ? isNumber : _keyboard == KeyboardKind::Default || isAscii)
            accepted += c;
    }
    return accepted;
}

void InputField::Insert(std::string_view typed) {
    std::string accepted = Accepted(typed);
    const size_t most = _characterLimit > 0 ? size_t(_characterLimit) : SIZE_MAX;
    while (!accepted.empty() && CountCharacters(_text.Get()) + CountCharacters(accepted) > most)
        accepted.resize(LetterBefore(accepted, accepted.size()));
    Replace(_caret, _caret, accepted);
}

void InputField::Replace(size_t from, size_t until, std::string_view by) {
    std::string text = _text;
    text.replace(from, until - from, by);
    _caret = from + by.size();
    Change(std::move(text), true);
}

void InputField::OnUpdate() {
    if (!_isFocused) return SetUpdating(false);
    Window::PlaceTextInput(PlaceOnScreen());
    Insert(Input::TypedText());
    const bool isComposing = !Input::ComposedText().empty();  // with keys of its own
    if (!isComposing) ApplyKeys();
    Show();
    if (!isComposing && !_isMultiline && Input::IsKeyPressed(Key::Enter)) Unfocus();
}

// There is no selection: copying and cutting take all of the text.
void InputField::ApplyKeys() {
    const std::string& text = _text;
    if (Input::IsKeyPressed(Key::Left)) _caret = LetterBefore(text, _caret);
    if (Input::IsKeyPressed(Key::Right)) _caret = LetterBehind(text, _caret);
    if (Input::IsKeyPressed(Key::Home)) _caret = 0;
    if (Input::IsKeyPressed(Key::End)) _caret = text.size();
    if (Input::IsKeyPressed(Key::Backspace)) Replace(LetterBefore(text, _caret), _caret, "");
    if (Input::IsKeyPressed(Key::Delete)) Replace(_caret, LetterBehind(text, _caret), "");
    if (Input::IsKeyPressed(Key::Enter) && _isMultiline) Replace(_caret, _caret, "\n");
    if (!Input::IsKeyHeld(Key::Control)) return;
    if (Input::IsKeyPressed(Key::V)) Insert(Device::Clipboard());
    if (Input::IsKeyPressed(Key::C) || Input::IsKeyPressed(Key::X)) Device::SetClipboard(text);
    if (Input::IsKeyPressed(Key::X)) Replace(0, text.size(), "");
}

void InputField::OnDeselect() {
    Selectable::OnDeselect();
    // What is still being composed already stands in the field, so whoever taps on "OK" means it.
    if (_isFocused) Insert(Input::ComposedText());
    Unfocus();
}

}  // namespace platform
