#include "framework/localization/TextGetter.h"

#include "framework/localization/Localization.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/locale/Locales.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "platform/task/Waits.h"

namespace game {

std::optional<TextGetter::StringTable> TextGetter::LoadTable(const std::string& localeCode) {
    const auto path = Path::Combine(Folders::Content(), "strings/" + localeCode + ".json");
    if (!File::Exists(path)) return std::nullopt;
    return ReadJson<StringTable>(File::ReadAllText(path), {.keys = Keys::Exact});
}

Task<> TextGetter::InitializeLocalizationDatabase(CancellationToken cancellationToken) {
    Log::Info("StringTable初期化中");
    co_await wait::Yield(LoopTiming::Update, cancellationToken);
    if (!_stringTable) _stringTable = LoadTable(Locales::Selected().Code);
    if (!_japaneseTable) _japaneseTable = LoadTable("ja");
    if (_stringTable && _japaneseTable) {
        Log::Info("StringTable初期化完了");
    } else {
        Log::Error("StringTableの初期化に失敗しました。");
    }
}

std::string TextGetter::GetLocalizeText(std::string_view key) const {
    if (key.empty()) return {};
    const std::string* text = _stringTable ? _stringTable->Find(key) : nullptr;
    if (!text && _textMaster) text = _textMaster->FindText(key);
    return text ? *text : std::string();
}

std::string TextGetter::GetJapaneseText(std::string_view key) const {
    if (key.empty()) {
        Log::Warning("キーが空です。");
        return {};
    }
    if (!_japaneseTable) {
        Log::Warning("日本語テーブルがありません。");
        return {};
    }
    return _japaneseTable->GetOr(key);
}

void TextGetter::ReleaseTable() {
    _stringTable.reset();
    _japaneseTable.reset();
}

}  // namespace game
