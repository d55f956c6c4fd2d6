#pragma once

#include <string>
#include <string_view>

#include "framework/Platform.h"
#include "platform/text/DateTime.h"

// Periods and remaining times, and how screens speak of them.
namespace game {

class TimeUtility {
public:
    struct TranslateKeyValuePair {  // a text's key, and the number for its {0}
        std::string Key;
        int Value = 0;
        bool operator==(const TranslateKeyValuePair&) const = default;
    };

    static DateTimeOffset ToUtcDateTimeOffset(DateTime time);
    static DateTimeOffset ToUtcDateTimeOffset(DateTimeOffset time) { return time.ToUniversalTime(); }

    // A period includes both its ends.
    static bool IsInPeriod(DateTimeOffset now, DateTimeOffset start, DateTimeOffset end) {
        return start <= now && now <= end;
    }
    static bool IsAlreadyEnd(DateTimeOffset now, DateTimeOffset end) { return end < now; }
    static bool IsIndefinitely(DateTimeOffset now, DateTimeOffset end);  // more than fifty years away

    static TranslateKeyValuePair GetLastLoginStringKeyValuePair(DateTimeOffset now, DateTimeOffset lastLogin);
    static std::string TranslateLastLoginString(DateTimeOffset now, DateTimeOffset lastLogin);

    // The largest unit of what remains, at least a minute.
    static TranslateKeyValuePair GetEndDateKeyValuePair(DateTimeOffset now, DateTimeOffset end);
    static TranslateKeyValuePair GetEndDateKeyValuePairOnlyDays(DateTimeOffset now, DateTimeOffset end);
    static TranslateKeyValuePair GetSimpleEndDateKeyValuePair(DateTimeOffset now, DateTimeOffset end);
    static std::string TranslateEndDateString(DateTimeOffset now, DateTimeOffset end);
    static std::string TranslateEndDateStringOnlyDays(DateTimeOffset now, DateTimeOffset end);
    static std::string TranslateEndDateSimpleString(DateTimeOffset now, DateTimeOffset end);
    static std::string TranslateEndDateStringSpecialFontSize(DateTimeOffset now, DateTimeOffset end,
                                                             int fontSize);

    static std::string FormatRemainingTimeForSevenDayMissionButton(DateTimeOffset start, DateTimeOffset end);
    static std::string FormatRemainingTimeForSevenDayMissionPage(DateTimeOffset start, DateTimeOffset end);
    static std::string FormatRemainingTimeForDailyRewardPage(DateTimeOffset start, DateTimeOffset end);
    static std::string GetRemainingTime(DateTimeOffset start, DateTimeOffset end);  // "26:05:09"

    // Game days begin at a time of the day in universal time ("15:00:00").
    static DateTimeOffset NextDayStartUniqueDateUtcTime(std::string_view dayStart, DateTimeOffset target);
    static DateTimeOffset MonthFirstDayStartUtcTime(std::string_view dayStart, int year, int month);
};

}  // namespace game
