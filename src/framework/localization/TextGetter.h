#pragma once

#include <string>
#include <string_view>

#include "framework/Platform.h"
#include "platform/locale/StringTable.h"
#include "platform/scene/Component.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game {

struct ITextMaster;

// Holds the game's texts in the selected language, and the Japanese ones.
class TextGetter final : public Component {
public:
    Task<> InitializeLocalizationDatabase(CancellationToken cancellationToken);
    std::string GetLocalizeText(std::string_view key) const;
    std::string GetJapaneseText(const StringReference& entry) const;
    void SetTextMaster(const ITextMaster* textMaster) { _textMaster = textMaster; }
    void ReleaseTable();

protected:
    void OnDestroyed() override { ReleaseTable(); }

private:
    Ptr<StringTable> _stringTable;
    Ptr<StringTable> _japaneseStringTable;
    std::string _localeCode;  // of the first one
    const ITextMaster* _textMaster = nullptr;
};

}  // namespace game
