/*
 * Serves texts by key and puts language marks into file and asset names. Text requests go to a
 * single TextGetter, created on first use and attached to a scene object that outlasts scene
 * loads. Initialisation loads its tables and then completes a shared completion source, on which
 * other callers can wait even before loading begins. The naming helpers translate between locale
 * codes, suffixes, toggle names and enum values through one table, and differ mainly in what they
 * answer for an unknown value.
 */
#include "framework/localization/Localization.h"

#include <algorithm>

#include "framework/localization/TextGetter.h"
#include "platform/locale/Locales.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/CompletionSource.h"

namespace game {

namespace {
struct LanguageNames {
    EnumLanguage language;
    std::string_view localeCode;
    std::string_view suffix;
    std::string_view toggleName;
    SystemLanguage systemLanguage;
};
// One row for each language. Japanese must stay first, because LanguageToLocaleCode falls back on
// row 0. Suffix and locale code can differ: "zh-hant" is written "zh" in file names.
constexpr LanguageNames s_languages[] = {
    {EnumLanguage::Japanese, "ja", "ja", "Japanese", SystemLanguage::Japanese},
    {EnumLanguage::English, "en", "en", "English", SystemLanguage::English},
    {EnumLanguage::ChineseHant, "zh-hant", "zh", "ChineseHant", SystemLanguage::ChineseTraditional},
    {EnumLanguage::Korean, "ko", "ko", "Korean", SystemLanguage::Korean},
    {EnumLanguage::French, "fr", "fr", "French", SystemLanguage::French},
    {EnumLanguage::Thai, "th", "th", "Thai", SystemLanguage::Thai},
};
// Searches the column that the member pointer selects and returns the matching row, or null. The
// comparison is exact, so "zh-Hant" does not find "zh-hant".
template <class Value>
const LanguageNames* FindLanguage(Value LanguageNames::*member, const Value& value) {
    const auto found = std::ranges::find(s_languages, value, member);
    return found == std::end(s_languages) ? nullptr : found;
}

// The language's mark goes before the extension, if there is one.
std::string WithSuffix(std::string_view name, std::string_view suffix) {
    const size_t folder = name.find_last_of("/\\");
    const size_t dot = name.rfind('.');
    // A dot counts only after the last separator: "v1.2/index" with "ja" becomes "v1.2/index_ja",
    // not "v1_ja.2/index".
    const size_t end = dot != std::string_view::npos && (folder == std::string_view::npos || dot > folder)
                           ? dot
                           : name.size();
    return std::string(name.substr(0, end)).append("_").append(suffix).append(name.substr(end));
}
std::string_view FileNameWithoutExtension(std::string_view path) {
    path = path.substr(path.find_last_of("/\\") + 1);
    return path.substr(0, path.rfind('.'));
}

// Created at the first call, whichever side makes it, so a waiter may arrive before the
// initialisation starts.
CompletionSource<>& Initialized() {
    static CompletionSource<> s_initialized;
    return s_initialized;
}
}  // namespace

TextGetter& Localization::Getter() {
    static Ptr<TextGetter> s_textGetter;
    if (!s_textGetter) {
        auto owner = SceneObject::Create("TextGetter");
        // The static pointer is used again in later scenes, so its owner must not go away with the
        // current one.
        EngineScene::KeepAcrossLoads(*owner);
        s_textGetter = owner->AddComponent<TextGetter>();
    }
    return *s_textGetter;
}

std::string Localization::Get(std::string_view key) { return Getter().GetLocalizeText(key); }
std::string Localization::GetJapaneseText(const StringReference& entry) {
    return Getter().GetJapaneseText(entry);
}
void Localization::SetTextMaster(const ITextMaster* textMaster) { Getter().SetTextMaster(textMaster); }

Task<> Localization::InitializeLocalization(CancellationToken cancellationToken) {
    // Only a completed source is replaced. A pending one is kept, because callers may already be
    // waiting on it and this run has to release them.
    if (Initialized().IsCompleted()) Initialized() = {};
    co_await Getter().InitializeLocalizationDatabase(std::move(cancellationToken));
    // Not reached when loading throws, so waiters keep waiting for a later run. Overlapping runs
    // share one source, and the second may find it completed.
    Initialized().TrySetResult();
}
Task<> Localization::ReinitializeLocalization(CancellationToken cancellationToken) {
    // The getter loads only tables it does not hold, so without this release the texts of the
    // former language would stay.
    Getter().ReleaseTable();
    return InitializeLocalization(std::move(cancellationToken));
}
Task<> Localization::TryInitializeLocalization(CancellationToken) { return Initialized().Task(); }

std::string Localization::GetCurrentLocaleCode() { return Locales::Selected().Code; }
SystemLanguage Localization::GetCurrentLocaleLanguage() {
    const std::string code = GetCurrentLocaleCode();
    // The template deduces its value type from both arguments, so the string has to be wrapped as
    // a string_view to match the column.
    const auto* names = FindLanguage(&LanguageNames::localeCode, std::string_view(code));
    return names ? names->systemLanguage : SystemLanguage::English;
}

std::string LocalizeUtility::ConvertToFilenameSuffixFromLocaleCode(std::string_view localeCode) {
    const auto* names = FindLanguage(&LanguageNames::localeCode, localeCode);
    return std::string(names ? names->suffix : std::string_view());
}
std::string LocalizeUtility::ConvertToLocaleCodeFromFilenameSuffix(std::string_view suffix) {
    const auto* names = FindLanguage(&LanguageNames::suffix, suffix);
    return std::string(names ? names->localeCode : std::string_view());
}
bool LocalizeUtility::IsValidFilenameSuffix(std::string_view suffix) {
    return FindLanguage(&LanguageNames::suffix, suffix) != nullptr;
}
std::string LocalizeUtility::GetValidFilenameSuffixFromLocaleCode(std::string_view localeCode) {
    const auto* names = FindLanguage(&LanguageNames::localeCode, localeCode);
    // An unknown code gets "en" here, whereas ConvertToFilenameSuffixFromLocaleCode answers with
    // an empty text.
    return std::string(names ? names->suffix : DefaultLanguage);
}
std::string LocalizeUtility::LanguageToLocaleCode(EnumLanguage language) {
    const auto* names = FindLanguage(&LanguageNames::language, language);
    return std::string(names ? names->localeCode : s_languages[0].localeCode);
}
EnumLanguage LocalizeUtility::LocaleCodeToLanguage(std::string_view localeCode) {
    const auto* names = FindLanguage(&LanguageNames::localeCode, localeCode);
    return names ? names->language : EnumLanguage::Japanese;
}
EnumLanguage LocalizeUtility::ToggleNameToLanguage(std::string_view toggleName) {
    const auto* names = FindLanguage(&LanguageNames::toggleName, toggleName);
    return names ? names->language : EnumLanguage::Japanese;
}

bool LocalizeUtility::IsSpriteAddress(std::string_view address) {
    // An empty address is the sign for "not a sprite", which is why GetSpriteAddress refuses a
    // bracket at position 0.
    return !GetSpriteAddress(address).address.empty();
}
LocalizeUtility::SpriteAddress LocalizeUtility::GetSpriteAddress(std::string_view address) {
    const size_t end = address.rfind(']');
    // The shortest accepted form is "a[b]", where the closing bracket stands at 3.
    if (end == std::string_view::npos || end < 3) return {};
    // Starting two places before the closing bracket passes over an empty pair. In "atlas[icon]"
    // the brackets stand at 5 and 10, which gives "atlas" and the 4 letters "icon".
    const size_t begin = address.rfind('[', end - 2);  // at least one letter inside
    if (begin == std::string_view::npos || begin == 0) return {};
    return {std::string(address.substr(0, begin)), std::string(address.substr(begin + 1, end - begin - 1))};
}

bool LocalizeUtility::IsContainLanguageSuffix(std::string_view fileNameWithoutExtension) {
    const size_t mark = fileNameWithoutExtension.rfind('_');
    // Only the part after the last underscore is tested, so "title_big_ja" counts as marked and
    // "ja_title" does not.
    return mark != std::string_view::npos && IsValidFilenameSuffix(fileNameWithoutExtension.substr(mark + 1));
}
std::string LocalizeUtility::CreateNormalAddressWithLanguageSuffix(std::string_view address,
                                                                   std::string_view suffix) {
    return IsContainLanguageSuffix(FileNameWithoutExtension(address)) ? std::string(address)
                                                                      : WithSuffix(address, suffix);
}
std::string LocalizeUtility::CreateSpriteAddressWithLanguageSuffix(std::string_view address,
                                                                   std::string_view spriteName,
                                                                   std::string_view suffix) {
    // The asset's name decides for both parts: if it is already marked, the sprite name is left
    // alone as well.
    if (IsContainLanguageSuffix(FileNameWithoutExtension(address)))
        return Format("{0}[{1}]", address, spriteName);
    // Both parts get the mark: "atlas.png", "icon" and "ja" give "atlas_ja.png[icon_ja]".
    return Format("{0}[{1}]", WithSuffix(address, suffix), WithSuffix(spriteName, suffix));
}
std::string LocalizeUtility::CreateAddressWithLanguageSuffix(std::string_view address,
                                                             std::string_view localeCode) {
    const std::string suffix = GetValidFilenameSuffixFromLocaleCode(localeCode);
    const auto [asset, sprite] = GetSpriteAddress(address);
    return asset.empty() ? CreateNormalAddressWithLanguageSuffix(address, suffix)
                         : CreateSpriteAddressWithLanguageSuffix(asset, sprite, suffix);
}
std::string LocalizeUtility::CreateFilePathWithLanguageSuffix(std::string_view filePath,
                                                              std::string_view localeCode) {
    // Without this an empty path would turn into a bare mark such as "_en".
    if (filePath.empty()) return {};
    return CreateNormalAddressWithLanguageSuffix(filePath, GetValidFilenameSuffixFromLocaleCode(localeCode));
}

std::string LocalizeUtility::RemoveNewlines(std::string_view text) {
    std::string line(text);
    // Nothing takes the place of a line break, so words parted only by one are joined.
    std::erase_if(line, [](char letter) { return letter == '\r' || letter == '\n'; });
    return line;
}

}  // namespace game
