/*
 * Decides at creation whether a label still holds the Japanese text of its entry, and replaces
 * that text only if it does. The initial text and that verdict are kept, and both enabling and the
 * late update consult them.
 */
#include "ui/common/RZLocalizeStringEvent.h"

#include "framework/localization/Localization.h"
#include "platform/locale/Locales.h"
#include "platform/locale/StringTable.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"

namespace game::ui {

static const ComponentType<RZLocalizeStringEvent> s_localizeStringEvent;

void RZLocalizeStringEvent::OnCreated() {
    if (_entry->empty()) return SetEnabled(false);
    if (!_text) _text = GetComponent<Label>();
    if (!_text) return;
    _initialText = _text->Text();
    // Both sides lose their line breaks first, so a layout that wraps the text differently still
    // matches. The later check in IsUnchanged is exact.
    _isEntryText = LocalizeUtility::RemoveNewlines(_initialText) ==
                   LocalizeUtility::RemoveNewlines(Localization::GetJapaneseText({_entry}));
}

bool RZLocalizeStringEvent::IsUnchanged() const {
    return _isEntryText && _text && _text->Text() == _initialText;
}

void RZLocalizeStringEvent::OnEnabled() {
    if (!IsUnchanged()) return SetEnabled(false);
    _languageChanges = Locales::SelectedChanged().Subscribe(this, [this](const auto&) { Localize(); });
    Localize();
}

void RZLocalizeStringEvent::OnLateUpdate() {
    if (!IsUnchanged()) SetEnabled(false);
}

void RZLocalizeStringEvent::Localize() const { _text->SetText(Localization::Get(_entry.Get())); }

}  // namespace game::ui
