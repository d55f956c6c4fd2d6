#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "framework/Platform.h"
#include "platform/device/SystemLanguage.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "platform/text/DateTime.h"
#include "platform/text/Format.h"

namespace platform {
struct StringReference;
}

// All text that the player reads comes from here, by key.
namespace game {

class TextGetter;

// The texts of the master data.
struct ITextMaster {
    virtual ~ITextMaster() = default;
    virtual const std::string* FindText(std::string_view key) const = 0;  // none when missing
};

class Localization {
public:
    // In the selected language; empty for a key that nobody knows.
    static std::string Get(std::string_view key);
    // Filled; a slip in a placeholder is shown as it is written.
    template <class... Args>
    requires(sizeof...(Args) > 0) static std::string Get(std::string_view key, const Args&... args) {
        return FormatLeniently(Get(key), args...);
    }
    static std::string GetJapaneseText(const StringReference& entry);

    static Task<> InitializeLocalization(CancellationToken cancellationToken);
    // After another language was selected.
    static Task<> ReinitializeLocalization(CancellationToken cancellationToken);
    // Until the last initialisation has succeeded, also one that has yet to begin.
    static Task<> TryInitializeLocalization(CancellationToken cancellationToken);
    // Asked for what the tables lack; none forgets it.
    static void SetTextMaster(const ITextMaster* textMaster);

    static std::string GetCurrentLocaleCode();
    static SystemLanguage GetCurrentLocaleLanguage();

private:
    static TextGetter& Getter();
};

enum class EnumLanguage { Japanese, English, ChineseHant, Korean, French, Thai };

// Languages in the names of files and assets, and texts that look alike in all of them.
struct LocalizeUtility {
    static constexpr const char* DefaultLanguage = "en";

    // Empty for others.
    static std::string ConvertToFilenameSuffixFromLocaleCode(std::string_view localeCode);
    static std::string ConvertToLocaleCodeFromFilenameSuffix(std::string_view suffix);
    static bool IsValidFilenameSuffix(std::string_view suffix);
    // English for others.
    static std::string GetValidFilenameSuffixFromLocaleCode(std::string_view localeCode);
    static std::string LanguageToLocaleCode(EnumLanguage language);  // Japanese for others
    static EnumLanguage LocaleCodeToLanguage(std::string_view localeCode);
    static EnumLanguage ToggleNameToLanguage(std::string_view toggleName);

    struct SpriteAddress {  // "asset[sprite]"; both empty for any other address
        std::string address;
        std::string sprite;
    };
    static bool IsSpriteAddress(std::string_view address);
    static SpriteAddress GetSpriteAddress(std::string_view address);

    // "index.html" and "ja" make "index_ja.html". One that names a language already stays as it is.
    static bool IsContainLanguageSuffix(std::string_view fileNameWithoutExtension);
    static std::string CreateNormalAddressWithLanguageSuffix(std::string_view address,
                                                             std::string_view suffix);
    static std::string CreateSpriteAddressWithLanguageSuffix(std::string_view address,
                                                             std::string_view spriteName,
                                                             std::string_view suffix);
    static std::string CreateAddressWithLanguageSuffix(std::string_view address, std::string_view localeCode);
    static std::string CreateFilePathWithLanguageSuffix(std::string_view filePath,
                                                        std::string_view localeCode);

    static std::string RemoveNewlines(std::string_view text);
    static std::string FormatDateToString(const DateTimeOffset& date, std::string_view format = {}) {
        return ToText(date, format);
    }
    template <class... Args>
    static std::string FormatDateToStringWithPlaceholder(std::string_view baseText, const Args&... args) {
        return FormatLeniently(baseText, args...);
    }
};

}  // namespace game
