/*
 * Pins down the date, offset and time span types: calendar arithmetic, moves between zones,
 * writing and reading text, and storage in JSON records. Tests of local time first create a
 * test::TimeZone, and the conversions that follow use the clock of that place. Many cases go out
 * and back again, through text or through another zone, and must end at the same instant. The ends
 * of the range get cases of their own, since an offset can push a value past them.
 */
#include "platform/text/DateTime.h"

#include <gtest/gtest.h>

#include "platform/collection/HashMap.h"
#include "platform/collection/List.h"
#include "platform/object/Exception.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/text/Guid.h"
#include "tests/support/TimeZone.h"

namespace platform {
namespace {

const TimeSpan kJapan(9, 0, 0);

TEST(DateTimeOffset, ComparesInstantsAndKeepsItsOffset) {
    const DateTimeOffset japan(2024, 5, 1, 9, 0, 0, kJapan);
    const DateTimeOffset utc(2024, 5, 1, 0, 0, 0, {});
    // Equality looks at the instant, not the clock: 9:00 at +9 hours is 0:00 at no offset.
    EXPECT_EQ(japan, utc);
    EXPECT_EQ(japan.Hour(), 9);
    EXPECT_EQ(ToText(japan.ToUniversalTime(), "O"), "2024-05-01T00:00:00.0000000+00:00");
    EXPECT_EQ(utc.ToUnixTimeSeconds(), 1714521600);
    EXPECT_EQ(DateTimeOffset::FromUnixTimeMilliseconds(1714521600123).ToUnixTimeMilliseconds(),
              1714521600123);
    // Midnight of the first day at +9 hours would be an instant nine hours before the smallest
    // date.
    EXPECT_THROW(DateTimeOffset(DateTime::MinValue, kJapan), ArgumentOutOfRangeException);
}

TEST(DateTimeOffset, StaysAtTheEndsOfTime) {
    // One zone lies ahead of UTC and one behind, so the shift to local time would leave the range
    // at the upper end in Tokyo and at the lower end in New York. The value must stay the same
    // instant in both.
    for (const char* zone : {"Asia/Tokyo", "America/New_York"}) {
        const test::TimeZone place(zone);
        for (const auto& end : {DateTimeOffset::MinValue, DateTimeOffset::MaxValue}) {
            EXPECT_EQ(end.ToLocalTime(), end);
            EXPECT_EQ(end.ToUniversalTime(), end);
            EXPECT_EQ(DateTimeOffset(end.Clock()), end);
            EXPECT_EQ(TryParse<DateTimeOffset>(ToText(end, "O")), end);
        }
        (void)ToText(DateTimeOffset::MaxValue.AddHours(-1).ToLocalTime());
        (void)ToText(DateTimeOffset::MinValue.AddHours(1).ToLocalTime());
    }
    // These must be refused before they are turned into ticks of a ten-millionth of a second: 2^61
    // times ten million wraps to exactly 0 in 64 bits, which a later range check would take for
    // 1970.
    for (const int64_t seconds : {int64_t{1} << 55, int64_t{1} << 61, INT64_MIN})
        EXPECT_THROW(DateTimeOffset::FromUnixTimeSeconds(seconds), ArgumentOutOfRangeException) << seconds;
}

TEST(DateTime, FollowsTheCalendar) {
    // A day that the target month lacks falls back to its last day: 31 March less one month would
    // be 31 February and becomes 29 February, as 2024 is a leap year.
    EXPECT_EQ(DateTime(2024, 3, 31).AddMonths(-1), DateTime(2024, 2, 29));
    EXPECT_EQ(DateTime(2023, 12, 31, 5).AddMonths(2), DateTime(2024, 2, 29, 5));
    EXPECT_EQ(DateTime(2024, 2, 28).AddDays(2), DateTime(2024, 3, 1));
    // 1 May 2024 is a Wednesday, so Monday counts as 1.
    EXPECT_EQ(DateTime(2024, 5, 1).DayOfWeek(), 3);
    EXPECT_EQ(DateTime(2024, 12, 31).DayOfYear(), 366);
    EXPECT_EQ(ToText(DateTime::MaxValue, "O"), "9999-12-31T23:59:59.9999999");
    EXPECT_EQ(DateTime::MinValue.Year(), 1);
    EXPECT_THROW(DateTime(2023, 2, 29), ArgumentOutOfRangeException);
    EXPECT_THROW(DateTime(2023, 2, 1, 24), ArgumentOutOfRangeException);
    EXPECT_THROW(DateTime::MaxValue.AddSeconds(1), ArgumentOutOfRangeException);
    EXPECT_THROW(DateTime::MinValue.AddMonths(-1), ArgumentOutOfRangeException);
}

TEST(DateTime, ChangesToTheClockOfThePlace) {
    const test::TimeZone place("America/New_York");
    const DateTime summer(2024, 7, 1, 12, 0, 0, DateKind::Utc);
    // New York is four hours behind UTC in July and five in January, so the offset must come from
    // the date itself and not from the present day.
    EXPECT_EQ(summer.ToLocalTime(), DateTime(2024, 7, 1, 8));
    EXPECT_EQ(DateTime(2024, 1, 1, 8).ToUniversalTime(), DateTime(2024, 1, 1, 13));
    // 1900 lies before the earliest second that a signed 32-bit Unix time can hold, and must still
    // come back unchanged.
    EXPECT_EQ(DateTime(1900, 1, 1, 8).ToUniversalTime().ToLocalTime(), DateTime(1900, 1, 1, 8));
    // A date without a kind counts as local time, so it takes the offset of the place on that day.
    EXPECT_EQ(ToText(DateTimeOffset(DateTime(2024, 7, 1))), "07/01/2024 00:00:00 -04:00");
    EXPECT_EQ(ToText(summer.ToLocalTime(), "yyyy-MM-ddTHH:mm:ssK"), "2024-07-01T08:00:00-04:00");
}

// Half hours, the far side of the date line, and the nights in which summer time begins and ends.
TEST(DateTime, TheClockOfEachPlaceLeadsBackToTheInstant) {
    // Each row holds a zone, an instant and what the clock there shows. In St. John's one minute
    // leads from 01:59 to 03:00 as summer time begins. In Paris the row is the second 02:30 of
    // that night, after the clock went back. On Lord Howe the clock moves by only half an hour,
    // from 02:00 to 02:30.
    const struct {
        const char *zone, *instant, *clock;
    } cases[] = {{"Asia/Kolkata", "2026-12-27T18:30:00Z", "2026-12-28 00:00"},
                 {"Pacific/Kiritimati", "2026-12-27T10:00:00Z", "2026-12-28 00:00"},
                 {"Pacific/Honolulu", "2026-12-28T09:59:00Z", "2026-12-27 23:59"},
                 {"America/St_Johns", "2026-03-08T05:29:00Z", "2026-03-08 01:59"},
                 {"America/St_Johns", "2026-03-08T05:30:00Z", "2026-03-08 03:00"},
                 {"Europe/Paris", "2026-10-25T01:30:00Z", "2026-10-25 02:30"},
                 {"Australia/Lord_Howe", "2026-10-03T15:30:00Z", "2026-10-04 02:30"}};
    for (const auto& c : cases) {
        const test::TimeZone place(c.zone);
        const auto instant = Parse<DateTimeOffset>(c.instant);
        EXPECT_EQ(ToText(instant.ToLocalTime(), "yyyy-MM-dd HH:mm"), c.clock) << c.zone;
        EXPECT_EQ(ToText(instant.LocalDateTime(), "yyyy-MM-dd HH:mm"), c.clock) << c.zone;
        // The written offset is what tells the two 02:30 of the Paris night apart; the clock alone
        // could not lead back to the instant.
        EXPECT_EQ(Parse<DateTimeOffset>(ToText(instant.ToLocalTime(), "O")), instant) << c.zone;
    }
}

TEST(DateText, FollowsThePattern) {
    // The added ticks are 0.12 seconds, a fraction with trailing zeros: O writes all seven digits,
    // while FFF drops the zeros and leaves 12. Being shortly after midnight, the time is 12 on the
    // twelve-hour clock, and R, which writes GMT, falls on the day before.
    const DateTimeOffset date(DateTime(2024, 5, 1, 0, 3, 4) + TimeSpan(1'200'000), kJapan);
    const std::pair<const char*, const char*> cases[] = {
        {"", "05/01/2024 00:03:04 +09:00"},
        {"yyyy-MM-ddTHH:mm:sszzz", "2024-05-01T00:03:04+09:00"},
        {"O", "2024-05-01T00:03:04.1200000+09:00"},
        {"R", "Tue, 30 Apr 2024 15:03:04 GMT"},
        {"yyyy/M/d H:mm", "2024/5/1 0:03"},
        {"dddd ddd MMMM MMM yy", "Wednesday Wed May May 24"},
        {"h:mm tt", "12:03 AM"},
        {"yyyy年M月d日", "2024年5月1日"},
        {"HH'h' \\h s.FFF", "00h h 4.12"},
        {"%d", "1"},
        {"ss.ff z", "04.12 +9"},
    };
    for (const auto& [pattern, expected] : cases) EXPECT_EQ(ToText(date, pattern), expected) << pattern;
    // With no fraction to show, FF writes nothing and takes the point before it along.
    EXPECT_EQ(ToText(DateTime(2024, 5, 1), "HH:mm.FF"), "00:00");
    // An unknown single letter, an open quote, a backslash with nothing after it, and more
    // fraction digits than the seven a tick can fill.
    for (const char* pattern : {"Q", "HH'", "HH\\", "ffffffff"}) {
        EXPECT_THROW(ToText(date, pattern), FormatException) << pattern;
    }
}

TEST(DateParse, ReadsTheUsualWaysToWriteADate) {
    const DateTimeOffset expected(2024, 5, 1, 21, 30, 0, kJapan);
    // Dates in figures are read month first unless they begin with the year. The texts marked GMT
    // or Z say 12:30, which is 21:30 in Japan.
    for (const char* text :
         {"2024-05-01T21:30:00+09:00", "2024-05-01T21:30:00.0000000+09:00", "2024/5/1 9:30 PM +09:00",
          "05/01/2024 21:30:00 +0900", "1 May 2024 21:30 +9", "Wed, 01 May 2024 12:30:00 GMT",
          "May 1, 2024 12:30:00Z", " 2024-05-01T12:30Z "}) {
        EXPECT_EQ(TryParse<DateTimeOffset>(text), expected) << text;
    }
    EXPECT_EQ(TryParse<DateTimeOffset>("2024-05-01T21:30:00+09:00")->Offset(), kJapan);
    // The second argument is the offset for a text that names none.
    EXPECT_EQ(TryParseDate("2024-05-01 21:30", kJapan), expected);
    EXPECT_EQ(TryParse<DateTime>("2024-05-01"), DateTime(2024, 5, 1));
    EXPECT_EQ(TryParse<DateTime>("2024-05-01T21:30:00.1234567+09:00")->Ticks() % TimeSpan::TicksPerSecond,
              1234567);
    // Digits beyond the seventh are cut off. Rounding them would step past the largest date.
    EXPECT_EQ(TryParse<DateTime>("9999-12-31T23:59:59.999999999"), DateTime::MaxValue);
    // Besides broken forms these hold an offset beyond fourteen hours, a date that its offset
    // moves before the first day, and texts with a part missing, repeated or left over.
    for (const char* text :
         {"", "soon", "2024", "2024-13-01", "2023-02-29", "2024-05-01T25:00", "2024-05-01T21:30:00+15:00",
          "2024-05-01T21:30:00+", "20240501", "12:30", "2024-05-01 21:30 21:30", "2024-05-01T",
          "0001-01-01T00:00:00+09:00", "2024-05-01x", "1 2 3 4"}) {
        EXPECT_EQ(TryParse<DateTimeOffset>(text), std::nullopt) << text;
    }
}

TEST(DateParse, ReadsAnExactPattern) {
    const char* pattern = "yyyy/MM/dd H:mm:ss";
    EXPECT_EQ(TryParseExact("2024/05/01 9:30:00", pattern), DateTime(2024, 5, 1, 9, 30, 0));
    EXPECT_EQ(TryParseExact("2024/05/01 19:30:00", pattern), DateTime(2024, 5, 1, 19, 30, 0));
    // MM wants exactly two digits, while H takes one or two. Nothing may be missing or left over,
    // not even a blank.
    for (const char* text :
         {"2024/5/01 9:30:00", "2024/05/01 9:30", "2024/05/01 9:30:00 ", "24/05/01 9:30:00", ""}) {
        EXPECT_EQ(TryParseExact(text, pattern), std::nullopt) << text;
    }
    EXPECT_EQ(TryParseExact("20240501093000", "yyyyMMddHHmmss"), DateTime(2024, 5, 1, 9, 30, 0));
}

struct Period {
    DateTimeOffset Start;
    std::optional<DateTime> End;
    TimeSpan Step;
    HashMap<std::string, List<Guid>> Ids;
    FIELDS(Period, Start, End, Step, Ids)
};
RECORDS(Period)

TEST(DateRecords, KeepOffsetsAndTicks) {
    const std::string text =
        R"({"Start":"2024-05-01T21:30:00.5+09:00","End":"2024-05-02T00:00:00Z","Step":"01:00:00",)"
        R"("Ids":{"a":["00112233-4455-6677-8899-aabbccddeeff"]}})";
    const auto period = ReadJson<Period>(text);
    EXPECT_EQ(period.Start.Offset(), kJapan);
    EXPECT_EQ(period.Ids.At("a").Count(), 1);
    // The text must return character for character: the fraction stays .5 without padding, Start
    // keeps its offset and End its Z.
    EXPECT_EQ(WriteJson(period), text);
    // Fields absent from the JSON do not make reading fail, and a date without a zone is marked as
    // UTC here.
    EXPECT_EQ(ReadJson<Period>(R"({"End":"2024-05-02"})").End->Kind(), DateKind::Utc);
}

TEST(TimeSpan, ReadsAndWritesItsParts) {
    EXPECT_EQ(TryParse<TimeSpan>("15:00:00"), TimeSpan(15, 0, 0));
    EXPECT_EQ(TryParse<TimeSpan>("2.03:04:05.5"), TimeSpan(2, 3, 4, 5, 500));
    // The sign covers all parts: minus one hour and minus thirty minutes, not minus one hour plus
    // thirty.
    EXPECT_EQ(TryParse<TimeSpan>("-1:30"), TimeSpan(-1, -30, 0));
    // A number alone counts days.
    EXPECT_EQ(TryParse<TimeSpan>("3"), TimeSpan(3, 0, 0, 0));
    // Hours end at 23 and minutes at 59, and 99999999 days are more ticks than 64 bits hold.
    for (const char* text : {"", "24:00:00", "1:60", "1:2:3:4", "a", "99999999"}) {
        EXPECT_EQ(TryParse<TimeSpan>(text), std::nullopt) << text;
    }
    const TimeSpan span(1, 2, 3, 4);
    EXPECT_EQ(ToText(span), "1.02:03:04");
    EXPECT_EQ(ToText(-TimeSpan(0, 0, 0, 4, 500)), "-00:00:04.5000000");
    // Letters meant as text need a backslash in the pattern, as d and h stand for parts of the
    // span.
    EXPECT_EQ(ToText(span, R"(d\d\ hh\h)"), "1d 02h");
    EXPECT_THROW(ToText(span, "hhh"), FormatException);
    // Half a millisecond is rounded up to a whole one.
    EXPECT_EQ(TimeSpan::FromSeconds(0.0005), TimeSpan(TimeSpan::TicksPerMillisecond));
    // One day and two hours make 26 hours; three minutes and four seconds are the other 184
    // seconds.
    EXPECT_EQ(span.TotalHours(), 26 + 184 / 3600.0);
    EXPECT_THROW(TimeSpan::FromDays(1e9), OverflowException);
}

}  // namespace
}  // namespace platform
