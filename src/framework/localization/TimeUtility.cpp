/*
 * Turns the span between two moments into localized text. For last logins and end dates a key and
 * its number are chosen first and then handed to Localization::Get, so callers can take either the
 * pair or the finished text. The formatters for the mission and daily reward pages work on the
 * span directly and differ in how they round and in what they show once time is up. The last two
 * functions compute when a game day, or the first game day of a month, begins in universal time.
 * The current moment is an argument throughout; no clock is read here.
 */
#include "framework/localization/TimeUtility.h"

#include <algorithm>

#include "framework/localization/Localization.h"

namespace game {

namespace {
std::string Translate(const TimeUtility::TranslateKeyValuePair& pair) {
    return Localization::Get(pair.Key, pair.Value);
}

// Whole units that are left, the largest first: the keys end in "days", "hours" and "minutes".
TimeUtility::TranslateKeyValuePair LargestUnit(const std::string& keyStart, TimeSpan rest) {
    // The total picks the unit and the component gives the number, so the remainder is dropped: 1
    // day 5 hours gives "days" with 1, and 5 hours 30 minutes gives "hours" with 5.
    if (rest.TotalDays() >= 1) return {keyStart + "days", rest.Days()};
    if (rest.TotalHours() >= 1) return {keyStart + "hours", rest.Hours()};
    // Less than a minute gives 1, and so does an end that has passed, because a negative span
    // fails all three tests.
    return {keyStart + "minutes", rest.TotalMinutes() >= 1 ? rest.Minutes() : 1};
}

std::string MinutesAtLeastOne(const char* key, TimeSpan rest) {
    // The cast cuts the fraction after the minimum is applied: 150 seconds give 2, while 20
    // seconds or a negative span give 1.
    return Localization::Get(key, static_cast<int>(std::max(1.0, rest.TotalSeconds() / 60)));
}
}  // namespace

DateTimeOffset TimeUtility::ToUtcDateTimeOffset(DateTime time) {
    // The two extremes map straight to their counterparts, so no zone conversion can shift them
    // and comparisons with MinValue and MaxValue still hold.
    if (time == DateTime::MinValue) return DateTimeOffset::MinValue;
    if (time == DateTime::MaxValue) return DateTimeOffset::MaxValue;
    return DateTimeOffset(time.ToUniversalTime());
}

bool TimeUtility::IsIndefinitely(DateTimeOffset now, DateTimeOffset end) {
    // 18250 is 50 times 365, without leap days. Exactly 18250 days still counts as a limited
    // period.
    return (end - now).TotalDays() > 18250;
}

TimeUtility::TranslateKeyValuePair TimeUtility::GetLastLoginStringKeyValuePair(DateTimeOffset now,
                                                                               DateTimeOffset lastLogin) {
    const TimeSpan span = now - lastLogin;
    // The number stops at 7, so a login 30 days ago gives the same pair as one 7 days ago.
    if (span.TotalDays() >= 1) return {"cmn_time_more_day", std::min(span.Days(), 7)};
    if (span.TotalHours() >= 1) return {"cmn_time_more_hour", span.Hours()};
    // Unlike the remaining times, this has no minimum of 1: a login 40 seconds ago gives 0.
    return {"cmn_time_less_hour", span.Minutes()};
}
std::string TimeUtility::TranslateLastLoginString(DateTimeOffset now, DateTimeOffset lastLogin) {
    return Translate(GetLastLoginStringKeyValuePair(now, lastLogin));
}

TimeUtility::TranslateKeyValuePair TimeUtility::GetEndDateKeyValuePair(DateTimeOffset now,
                                                                       DateTimeOffset end) {
    return LargestUnit("cmn_time_remaining_", end - now);
}
TimeUtility::TranslateKeyValuePair TimeUtility::GetEndDateKeyValuePairOnlyDays(DateTimeOffset now,
                                                                               DateTimeOffset end) {
    // Less than a whole day gives 0, and the lower bound keeps a passed end from giving a negative
    // count.
    return {"cmn_time_remaining_days", std::max(0, (end - now).Days())};
}
TimeUtility::TranslateKeyValuePair TimeUtility::GetSimpleEndDateKeyValuePair(DateTimeOffset now,
                                                                             DateTimeOffset end) {
    return LargestUnit("cmn_simple_time_remaining_", end - now);
}

std::string TimeUtility::TranslateEndDateString(DateTimeOffset now, DateTimeOffset end) {
    // The test comes first because the pair has no form for an unlimited period and would show its
    // thousands of days.
    return IsIndefinitely(now, end) ? Localization::Get("cmn_indefinitely")
                                    : Translate(GetEndDateKeyValuePair(now, end));
}
std::string TimeUtility::TranslateEndDateStringOnlyDays(DateTimeOffset now, DateTimeOffset end) {
    return Translate(GetEndDateKeyValuePairOnlyDays(now, end));
}
std::string TimeUtility::TranslateEndDateSimpleString(DateTimeOffset now, DateTimeOffset end) {
    return IsIndefinitely(now, end) ? Localization::Get("cmn_indefinitely")
                                    : Translate(GetSimpleEndDateKeyValuePair(now, end));
}
std::string TimeUtility::TranslateEndDateStringSpecialFontSize(DateTimeOffset now, DateTimeOffset end,
                                                               int fontSize) {
    if (IsIndefinitely(now, end)) return Localization::Get("cmn_indefinitely");
    const auto [key, value] = GetEndDateKeyValuePair(now, end);
    // The number goes in as marked-up text, so the size applies to it alone: 3 days at size 30
    // fill {0} with "<size=30>3</size>".
    return Localization::Get(key, Format("<size={0}>{1}</size>", fontSize, value));
}

std::string TimeUtility::FormatRemainingTimeForSevenDayMissionButton(DateTimeOffset start,
                                                                     DateTimeOffset end) {
    // The cast cuts towards zero, so half a second past the end is still 0 here and reads as 1
    // minute, not as ended.
    const auto seconds = static_cast<int64_t>((end - start).TotalSeconds());
    if (seconds < 0) return "終了";
    // Days include the one that has begun, while hours and minutes round down: 90000 seconds give
    // 2 days, 7000 seconds give 1 hour.
    if (seconds >= 86400) return Localization::Get("cmn_simple_time_remaining_days", seconds / 86400 + 1);
    if (seconds >= 3600) return Localization::Get("cmn_simple_time_remaining_hours", seconds / 3600);
    return Localization::Get("cmn_simple_time_remaining_minutes", std::max<int64_t>(1, seconds / 60));
}

std::string TimeUtility::FormatRemainingTimeForSevenDayMissionPage(DateTimeOffset start, DateTimeOffset end) {
    const TimeSpan rest = end - start;
    // A passed end also lands here and reads as 1 minute; the page has no text for the end as the
    // button does.
    if (rest.TotalMinutes() < 60) return MinutesAtLeastOne("cmn_simple_time_remaining_minutes", rest);
    // Two separate texts are joined, and the days appear even when there are none: 30 hours give 1
    // and 6, 5 hours give 0 and 5.
    return Localization::Get("cmn_simple_time_remaining_days", rest.Days()) +
           Localization::Get("cmn_simple_time_remaining_hours", rest.Hours());
}

std::string TimeUtility::FormatRemainingTimeForDailyRewardPage(DateTimeOffset start, DateTimeOffset end) {
    const TimeSpan rest = end - start;
    if (rest.TotalMinutes() < 60) return MinutesAtLeastOne("txt_daily_reward_remain_minutes", rest);
    return Localization::Get("txt_daily_reward_remain_time", rest.Days(), rest.Hours());
}

std::string TimeUtility::GetRemainingTime(DateTimeOffset start, DateTimeOffset end) {
    const TimeSpan rest = end - start;
    // The hours come from the total and so run past 24: 1 day, 2 hours, 5 minutes and 9 seconds
    // give 26:05:09.
    return Format("{0:D2}:{1:D2}:{2:D2}", static_cast<int>(rest.TotalHours()), rest.Minutes(),
                  rest.Seconds());
}

DateTimeOffset TimeUtility::NextDayStartUniqueDateUtcTime(std::string_view dayStart, DateTimeOffset target) {
    // The target's date is taken as a date in universal time, so the target should already be in
    // it. With "15:00:00", 14:00 on 3 May gives 15:00 that day; 15:00 sharp already belongs to the
    // new day and gives 4 May.
    const DateTimeOffset start = DateTimeOffset(target.Date(), TimeSpan()) + Parse<TimeSpan>(dayStart);
    return target >= start ? start.AddDays(1) : start;
}

DateTimeOffset TimeUtility::MonthFirstDayStartUtcTime(std::string_view dayStart, int year, int month) {
    const auto time = Parse<TimeSpan>(dayStart);
    const DateTimeOffset first(year, month, 1, 0, 0, 0, TimeSpan());
    // A start after 14 o'clock falls on the day before: "15:00:00" for May gives 30 April 15:00,
    // which is midnight of 1 May nine hours further east. "14:00:00" gives 1 May 14:00.
    return (time.Hours() > 14 ? first.AddDays(-1) : first) + time;
}

}  // namespace game
