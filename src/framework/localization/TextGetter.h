#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "framework/Platform.h"
#include "platform/collection/HashMap.h"
#include "platform/scene/Component.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game {

struct ITextMaster;

// Holds the texts of the selected language and the Japanese ones (content/strings).
class TextGetter final : public Component {
public:
    Task<> InitializeLocalizationDatabase(CancellationToken cancellationToken);
    std::string GetLocalizeText(std::string_view key) const;
    std::string GetJapaneseText(std::string_view key) const;
    void SetTextMaster(const ITextMaster* textMaster) { _textMaster = textMaster; }
    void ReleaseTable();

private:
    using StringTable = HashMap<std::string, std::string>;
    static std::optional<StringTable> LoadTable(const std::string& localeCode);

    std::optional<StringTable> _stringTable;
    std::optional<StringTable> _japaneseTable;
    const ITextMaster* _textMaster = nullptr;
};

}  // namespace game
