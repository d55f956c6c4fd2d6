/*
 * Defines the shared empty rows and picks the column of a Text that belongs to a locale code.
 */
#include "data/rows/GeneralRows.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(Const, LocalizedText, Text, TitleTheme, Tutorial, TutorialTips, ClientPath, JsonMasterData,
        OverrideMapResourceJsonMasterData, ReleaseKeyInfo, ContentRelease)

const Const Const::Empty;
const LocalizedText LocalizedText::Empty;
const Text Text::Empty;
const TitleTheme TitleTheme::Empty;
const Tutorial Tutorial::Empty;
const TutorialTips TutorialTips::Empty;
const ClientPath ClientPath::Empty;

// Codes are compared exactly, case included, so "zh-hans" or "JA" ends in English. A column that
// is empty is returned as it is, without falling back to English.
const std::string& Text::In(std::string_view localeCode) const {
    if (localeCode == "ja") return Text_jp;
    if (localeCode == "zh-hant" || localeCode == "zh") return Text_zh;
    if (localeCode == "ko") return Text_ko;
    if (localeCode == "fr") return Text_fr;
    if (localeCode == "th") return Text_th;
    return Text_en;
}

}  // namespace game::data
