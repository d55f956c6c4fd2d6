/*
 * Holds the interface of a widget for typed text, built on Selectable so that pressing, selecting
 * and tinting work as in other widgets. A click leads to Focus, and being deselected comes in
 * through OnDeselect. The text is kept as bytes with the caret as an offset into them, so whatever
 * changes the text must keep the caret within it.
 */
#pragma once

#include <string>

#include "platform/record/Enum.h"
#include "platform/ui/Label.h"
#include "platform/widget/Selectable.h"

namespace platform {

ENUM(KeyboardKind, Default, Ascii, Number, Email);

// Takes typed text while it has the focus.
class InputField : public Selectable, public IPointerClickHandler {
public:
    const std::string& Text() const { return _text; }
    void SetText(std::string text);
    void SetTextSilently(std::string text);
    Event<const std::string&>& Changed() { return _changed; }
    Event<const std::string&>& FocusGained() { return _focusGained; }

    void Focus();
    void Unfocus();
    bool IsFocused() const { return _isFocused; }

    void SetKeyboard(KeyboardKind kind) { _keyboard = kind; }
    void SetCharacterLimit(int characters) { _characterLimit = characters; }  // 0 is none
    void SetParts(Ptr<Label> label, Ptr<Label> placeholder);

    // The press before it is still handled by Selectable, which selects the object; the focus
    // waits for the click.
    void OnPointerClick(PointerEvent&) override { Focus(); }
    // The selected flag is private to Selectable, so an override has to call the base to have it
    // cleared and the look updated.
    void OnDeselect() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;

private:
    void Change(std::string text, bool isTold);
    void KeepCaret(const std::string& text);
    std::string Accepted(std::string_view typed) const;
    void Insert(std::string_view typed);
    void Replace(size_t from, size_t until, std::string_view by);  // bytes of the text
    void ApplyKeys();
    void Show();
    Rect PlaceOnScreen() const;

    Serialized<std::string> _text{"text"};
    Serialized<KeyboardKind> _keyboard{"keyboard"};
    Serialized<int> _characterLimit{"characterLimit"};
    Serialized<bool> _isMultiline{"multiline"};
    Serialized<Label> _label{"label", Optional}, _placeholder{"placeholder", Optional};
    Event<const std::string&> _changed, _focusGained;
    // Must not exceed the length of _text.
    size_t _caret = 0;  // the byte before which it stands
    bool _isFocused = false;
};

}  // namespace platform
