#pragma once

#include <string_view>

namespace platform {

// The language that the system speaks with its user.
enum class SystemLanguage {
    Afrikaans,
    Arabic,
    Basque,
    Belarusian,
    Bulgarian,
    Catalan,
    Chinese,
    Czech,
    Danish,
    Dutch,
    English,
    Estonian,
    Faroese,
    Finnish,
    French,
    German,
    Greek,
    Hebrew,
    Hungarian,
    Icelandic,
    Indonesian,
    Italian,
    Japanese,
    Korean,
    Latvian,
    Lithuanian,
    Norwegian,
    Polish,
    Portuguese,
    Romanian,
    Russian,
    SerboCroatian,
    Slovak,
    Slovenian,
    Spanish,
    Swedish,
    Thai,
    Turkish,
    Ukrainian,
    Vietnamese,
    ChineseSimplified,
    ChineseTraditional,
    Hindi,
    Unknown
};

// "ja", "zh-hant"; "en" for Hindi, an unknown language and any other number.
std::string_view CodeOf(SystemLanguage language);
// From a code and a country as the system writes them: "zh", "TW".
SystemLanguage SystemLanguageOf(std::string_view language, std::string_view country);

}  // namespace platform
