/*
 * Holds two string tables, one for the selected language and one for Japanese, and looks texts up
 * in them. Loading fills only the tables that are absent, so changing the language takes a release
 * first and then another load. Before loading, lookups give empty texts or what the text master
 * supplies.
 */
#include "framework/localization/TextGetter.h"

#include "framework/localization/Localization.h"
#include "platform/locale/Locales.h"
#include "platform/log/Log.h"

namespace game {

namespace {
constexpr const char* c_tableName = "DebugLocalization";
constexpr const char* c_japanese = "ja";
}  // namespace

Task<> TextGetter::InitializeLocalizationDatabase(CancellationToken cancellationToken) {
    Log::Info("StringTable初期化中");
    if (!_stringTable) {
        // Kept for ReleaseTable, which must name the table that was loaded even if another
        // language has been selected since.
        _localeCode = Locales::Selected().Code;
        _stringTable = co_await StringTable::Load(c_tableName, _localeCode, cancellationToken);
    }
    if (!_japaneseStringTable) {
        _japaneseStringTable = co_await StringTable::Load(c_tableName, c_japanese, cancellationToken);
    }
    if (_stringTable && _japaneseStringTable) {
        Log::Info("StringTable初期化完了");
    } else {
        Log::Error("StringTableの初期化に失敗しました。");
    }
}

std::string TextGetter::GetLocalizeText(std::string_view key) const {
    if (key.empty()) return {};
    const std::string* text = _stringTable ? _stringTable->Find(key) : nullptr;
    // The master is asked only when the key is missing; an entry found with empty text is returned
    // as it is.
    if (!text && _textMaster) text = _textMaster->FindText(key);
    return text ? *text : std::string();
}

std::string TextGetter::GetJapaneseText(const StringReference& entry) const {
    if (entry.IsEmpty()) {
        Log::Warning("キーが空です。");
        return {};
    }
    if (!_japaneseStringTable) {
        Log::Warning("日本語テーブルがありません。");
        return {};
    }
    const std::string* text = _japaneseStringTable->Find(entry);
    return text ? *text : std::string();
}

void TextGetter::ReleaseTable() {
    if (_stringTable) StringTable::Release(c_tableName, _localeCode);
    if (_japaneseStringTable) StringTable::Release(c_tableName, c_japanese);
    _stringTable = nullptr;
    _japaneseStringTable = nullptr;
}

}  // namespace game
