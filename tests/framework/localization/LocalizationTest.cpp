/*
 * Checks localized names, time texts and the loading of text tables. Most time tests replace the
 * text source with one that echoes the requested key and its placeholders, so they verify which
 * text and numbers were chosen without depending on a translation. The last tests start the real
 * localization and end the scenes afterwards, because its state is shared by the process.
 */
#include <gtest/gtest.h>

#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "platform/locale/Locales.h"
#include "platform/locale/StringTable.h"
#include "platform/scene/EngineScene.h"
#include "tests/support/Frames.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;

namespace {
// Shows which text was asked for, with its numbers.
struct EchoingTexts final : ITextMaster {
    // Returns a pointer to one static string, so a result is valid until the next call overwrites
    // it. The daily reward key gets two placeholders and other keys get one.
    const std::string* FindText(std::string_view key) const override {
        static std::string s_text;
        s_text = std::string(key) + (key == "txt_daily_reward_remain_time" ? ":{0},{1}" : ":{0}");
        return &s_text;
    }
};

class LocalizedTexts : public testing::Test {
protected:
    LocalizedTexts() { Localization::SetTextMaster(&_texts); }
    ~LocalizedTexts() override {
        // The text source was registered by address, so it is withdrawn before the member is
        // destroyed.
        Localization::SetTextMaster(nullptr);
        platform::EngineScene::EndAll();
    }
    EchoingTexts _texts;
};

// A fixed noon at offset zero makes the expected texts independent of the clock.
const platform::DateTimeOffset c_now(2024, 5, 10, 12, 0, 0, {});
}  // namespace

TEST(LocalizeUtility, NamesCarryTheirLanguage) {
    // The suffix goes before the extension, and a dot in a folder name does not count as one. An
    // unknown locale falls back to en, a name that already has a language suffix is left alone,
    // and a part in square brackets gets its own suffix.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"delete/index.html", "zh-hant", "delete/index_zh.html"},
        {"delete/index.html", "xx", "delete/index_en.html"},
        {"delete/index_ko.html", "ja", "delete/index_ko.html"},
        {"a.b/name", "fr", "a.b/name_fr"},
        {"Image/Logo[Title]", "ja", "Image/Logo_ja[Title_ja]"},
    };
    for (const auto& [address, locale, expected] : cases) {
        EXPECT_EQ(LocalizeUtility::CreateAddressWithLanguageSuffix(address, locale), expected);
    }
    EXPECT_EQ(LocalizeUtility::CreateFilePathWithLanguageSuffix("", "ja"), "");
    // As a locale code "zh" gives Japanese, but as a file suffix it stands for zh-hant, so the two
    // conversions cannot be exchanged.
    EXPECT_EQ(LocalizeUtility::LocaleCodeToLanguage("zh"), EnumLanguage::Japanese);
    EXPECT_EQ(LocalizeUtility::ConvertToLocaleCodeFromFilenameSuffix("zh"), "zh-hant");
}

TEST_F(LocalizedTexts, RemainingTimesUseTheLargestUnit) {
    const auto in = [](platform::TimeSpan span) { return c_now + span; };
    using platform::TimeSpan;
    // Twenty seconds are rounded up to one minute, whereas 29 hours are rounded down to one day.
    EXPECT_EQ(TimeUtility::TranslateEndDateString(c_now, in(TimeSpan(0, 0, 20))),
              "cmn_time_remaining_minutes:1");
    EXPECT_EQ(TimeUtility::TranslateEndDateString(c_now, in(TimeSpan(29, 0, 0))),
              "cmn_time_remaining_days:1");
    // A span this long counts as having no end, and its text is returned without filling in the
    // placeholder.
    EXPECT_EQ(TimeUtility::TranslateEndDateString(c_now, in(TimeSpan(18251, 0, 0, 0))),
              "cmn_indefinitely:{0}");
    EXPECT_EQ(TimeUtility::TranslateLastLoginString(c_now, in(-TimeSpan(6, 23, 0, 0))),
              "cmn_time_more_day:6");
    // The number of days since the last login is capped at 7.
    EXPECT_EQ(TimeUtility::TranslateLastLoginString(c_now, in(-TimeSpan(30, 0, 0, 0))),
              "cmn_time_more_day:7");
    // The button counts the day that has begun: whole days plus one, so 24 hours show 2.
    EXPECT_EQ(TimeUtility::FormatRemainingTimeForSevenDayMissionButton(c_now, in(TimeSpan(24, 0, 0))),
              "cmn_simple_time_remaining_days:2");
    EXPECT_EQ(TimeUtility::FormatRemainingTimeForSevenDayMissionButton(c_now, in(TimeSpan(99999, 0, 0, 0))),
              "cmn_simple_time_remaining_days:100000");
    EXPECT_EQ(TimeUtility::FormatRemainingTimeForSevenDayMissionButton(c_now, in(-TimeSpan(0, 0, 5))),
              "終了");
    // The page joins two texts, one for days and one for the hours left over, and shows zero days
    // as well.
    EXPECT_EQ(TimeUtility::FormatRemainingTimeForSevenDayMissionPage(c_now, in(TimeSpan(1, 0, 0))),
              "cmn_simple_time_remaining_days:0cmn_simple_time_remaining_hours:1");
    EXPECT_EQ(TimeUtility::FormatRemainingTimeForDailyRewardPage(c_now, in(TimeSpan(26, 0, 0))),
              "txt_daily_reward_remain_time:1,2");
    // Hours are not turned into days here, so they can go beyond 23.
    EXPECT_EQ(TimeUtility::GetRemainingTime(c_now, in(TimeSpan(26, 5, 9))), "26:05:09");
}

TEST_F(LocalizedTexts, ASlipInAPlaceholderIsShownAsItIsWritten) {
    // One number for two placeholders leaves the second as it is written, and a lone brace is kept
    // as well, so a mistake in a text raises no error.
    EXPECT_EQ(Localization::Get("txt_daily_reward_remain_time", 3), "txt_daily_reward_remain_time:3,{1}");
    EXPECT_EQ(LocalizeUtility::FormatDateToStringWithPlaceholder("until {0:MM/dd} {", c_now),
              "until 05/10 {");
}

TEST(TimeUtility, GameDaysBeginInTheAfternoon) {
    const auto text = [](const platform::DateTimeOffset& time) { return ToText(time, "yyyy-MM-dd HH:mm"); };
    // With a start at 15:00 a game day begins on the calendar day before, so March opens on 29
    // February in this leap year. With 05:00 it begins on the day itself.
    EXPECT_EQ(text(TimeUtility::MonthFirstDayStartUtcTime("15:00:00", 2024, 3)), "2024-02-29 15:00");
    EXPECT_EQ(text(TimeUtility::MonthFirstDayStartUtcTime("05:00:00", 2024, 3)), "2024-03-01 05:00");
    EXPECT_EQ(text(TimeUtility::NextDayStartUniqueDateUtcTime("15:00:00", c_now)), "2024-05-10 15:00");
    // At exactly 15:00 the day has already started, so the next start is tomorrow's.
    EXPECT_EQ(text(TimeUtility::NextDayStartUniqueDateUtcTime("15:00:00", c_now.AddHours(3))),
              "2024-05-11 15:00");
    // Both borders belong to the period, and at the end moment itself it is not over yet.
    EXPECT_TRUE(TimeUtility::IsInPeriod(c_now, c_now, c_now));
    EXPECT_FALSE(TimeUtility::IsAlreadyEnd(c_now, c_now));
}

TEST(Localization, WhoWaitsGoesOnAfterTheFirstSuccess) {
    // This task does not start the loading; it stays pending until the other call has succeeded.
    auto waiting = Localization::TryInitializeLocalization({});
    EXPECT_FALSE(waiting.IsCompleted());
    test::Await(Localization::InitializeLocalization({}));
    test::Await(std::move(waiting));
    EXPECT_EQ(Localization::Get(""), "");
    platform::EngineScene::EndAll();
}

TEST(Localization, TextsFollowTheSelectedLanguage) {
    test::TemporaryFolder folder;
    // Declared after the folder, so it is destroyed first and the variable does not outlive the
    // folder it points to.
    test::Environment data("GAME_DATA_FOLDER", folder.Path());
    const std::pair<const char*, const char*> cases[] = {{"ja", "緑"}, {"en", "Green"}};
    for (const auto& [locale, text] : cases) {
        // The locale must be selected before reinitializing, as that is when the tables are loaded
        // for it. The Japanese text stays the same whichever language is selected.
        platform::Locales::Select(locale);
        test::Await(Localization::ReinitializeLocalization({}));
        EXPECT_EQ(Localization::Get("element_green"), text);
        EXPECT_EQ(Localization::GetJapaneseText({"element_green"}), "緑");
    }
    platform::EngineScene::EndAll();
}
