#include "platform/device/SystemLanguage.h"

#include <algorithm>
#include <iterator>

namespace platform {

namespace {

constexpr std::string_view c_languageCodes[] = {
    "af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl", "en", "et", "fo",      "fi",
    "fr", "de", "el", "he", "hu", "is", "id", "it", "ja", "ko", "lv", "lt", "no",      "pl",
    "pt", "ro", "ru", "hr", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi", "zh-hans", "zh-hant"};

}  // namespace

std::string_view CodeOf(SystemLanguage language) {
    const auto index = static_cast<size_t>(language);
    return index < std::size(c_languageCodes) ? c_languageCodes[index] : "en";
}

SystemLanguage SystemLanguageOf(std::string_view language, std::string_view country) {
    if (language == "zh") {
        if (country == "TW" || country == "HK" || country == "MO") return SystemLanguage::ChineseTraditional;
        return country.empty() ? SystemLanguage::Chinese : SystemLanguage::ChineseSimplified;
    }
    if (language == "nb" || language == "nn") return SystemLanguage::Norwegian;
    if (language == "sr" || language == "bs") return SystemLanguage::SerboCroatian;
    if (language == "hi") return SystemLanguage::Hindi;
    const auto* end = std::end(c_languageCodes);
    const auto* found = std::find(std::begin(c_languageCodes), end, language);
    return found == end ? SystemLanguage::Unknown : static_cast<SystemLanguage>(found - c_languageCodes);
}

}  // namespace platform
