#pragma once

#include "framework/Platform.h"
#include "platform/object/Event.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
}

namespace game::ui {

// Puts a layout's own Japanese text into the player's language. As soon as the text says anything else, it is
// the game's, and this component switches itself off.
class RZLocalizeStringEvent final : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnLateUpdate() override;
    void OnDisabled() override { _languageChanges.Dispose(); }

private:
    bool IsUnchanged() const;
    void Localize() const;

    Serialized<std::string> _entry{"entry"};    // the text's key
    Serialized<Label> _text{"text", Optional};  // the one on the same object when none is named
    std::string _initialText;
    bool _isEntryText = false;  // the initial text, but for its line breaks
    Subscription _languageChanges;
};

}  // namespace game::ui
