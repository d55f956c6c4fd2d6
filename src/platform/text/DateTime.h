#pragma once

#include <compare>
#include <cstdint>
#include <string>

#include "platform/record/Fields.h"
#include "platform/text/Number.h"

namespace platform {

// A length of time in ticks of 100 ns.
class TimeSpan {
public:
    static constexpr int64_t TicksPerMillisecond = 10'000;
    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr int64_t TicksPerMinute = 60 * TicksPerSecond;
    static constexpr int64_t TicksPerHour = 60 * TicksPerMinute;
    static constexpr int64_t TicksPerDay = 24 * TicksPerHour;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks) : _ticks(ticks) {}
    constexpr TimeSpan(int hours, int minutes, int seconds)
        : _ticks(hours * TicksPerHour + minutes * TicksPerMinute + seconds * TicksPerSecond) {}
    constexpr TimeSpan(int days, int hours, int minutes, int seconds, int milliseconds = 0)
        : TimeSpan(TimeSpan(hours, minutes, seconds)._ticks + days * TicksPerDay +
                   milliseconds * TicksPerMillisecond) {}

    // To the nearest millisecond; OverflowException for what doesn't fit.
    static TimeSpan FromDays(double days);
    static TimeSpan FromHours(double hours);
    static TimeSpan FromMinutes(double minutes);
    static TimeSpan FromSeconds(double seconds);

    constexpr int64_t Ticks() const { return _ticks; }

    // The parts, each cut towards zero: Days() whole days, Hours() -23 to 23, and so on.
    constexpr int Days() const { return static_cast<int>(_ticks / TicksPerDay); }
    constexpr int Hours() const { return static_cast<int>(_ticks / TicksPerHour % 24); }
    constexpr int Minutes() const { return static_cast<int>(_ticks / TicksPerMinute % 60); }
    constexpr int Seconds() const { return static_cast<int>(_ticks / TicksPerSecond % 60); }
    constexpr int Milliseconds() const { return static_cast<int>(_ticks / TicksPerMillisecond % 1000); }

    // The whole length in one unit.
    constexpr double TotalDays() const { return static_cast<double>(_ticks) / TicksPerDay; }
    constexpr double TotalHours() const { return static_cast<double>(_ticks) / TicksPerHour; }
    constexpr double TotalMinutes() const { return static_cast<double>(_ticks) / TicksPerMinute; }
    constexpr double TotalSeconds() const { return static_cast<double>(_ticks) / TicksPerSecond; }
    constexpr double TotalMilliseconds() const { return static_cast<double>(_ticks) / TicksPerMillisecond; }

    constexpr TimeSpan operator-() const { return TimeSpan(-_ticks); }
    constexpr TimeSpan operator+(TimeSpan other) const { return TimeSpan(_ticks + other._ticks); }
    constexpr TimeSpan operator-(TimeSpan other) const { return TimeSpan(_ticks - other._ticks); }
    constexpr auto operator<=>(const TimeSpan&) const = default;
    size_t GetHashCode() const { return static_cast<size_t>(_ticks); }

private:
    int64_t _ticks = 0;
};

[[noreturn]] void ThrowDateOutOfRange();

enum class DateKind { Unspecified, Utc, Local };

// What calendar and clock show, from the year 1 to 9999. The kind says where; comparisons don't look at it.
// Leaving the range throws ArgumentOutOfRangeException.
class DateTime {
public:
    static const DateTime MinValue;
    static const DateTime MaxValue;

    constexpr DateTime() = default;
    constexpr explicit DateTime(int64_t ticks, DateKind kind = DateKind::Unspecified)
        : _ticks(ticks), _kind(kind) {
        if (ticks < 0 || ticks >= EndOfTime) ThrowDateOutOfRange();
    }
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
             DateKind kind = DateKind::Unspecified);

    static DateTime Now();  // of this machine's place
    static DateTime UtcNow();
    static DateTime Today() { return Now().Date(); }
    static int DaysInMonth(int year, int month);

    int64_t Ticks() const { return _ticks; }  // since the beginning of the year 1
    DateKind Kind() const { return _kind; }
    int Year() const;
    int Month() const;
    int Day() const;
    int DayOfWeek() const {
        return static_cast<int>((_ticks / TimeSpan::TicksPerDay + 1) % 7);
    }  // 0 is Sunday
    int DayOfYear() const;
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    DateTime Date() const { return DateTime(_ticks - _ticks % TimeSpan::TicksPerDay, _kind); }
    TimeSpan TimeOfDay() const { return TimeSpan(_ticks % TimeSpan::TicksPerDay); }

    DateTime AddMonths(int months) const;  // the day becomes the month's last one where it doesn't exist
    DateTime AddYears(int years) const { return AddMonths(years * 12); }
    DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
    DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
    DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }

    // One without a kind counts as local when it becomes universal, and as universal when it becomes local.
    // The smallest and the largest value stay what they are.
    DateTime ToUniversalTime() const;
    DateTime ToLocalTime() const;
    DateTime WithKind(DateKind kind) const { return DateTime(_ticks, kind); }

    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const { return *this + -span; }
    TimeSpan operator-(DateTime other) const { return TimeSpan(_ticks - other._ticks); }
    size_t GetHashCode() const { return static_cast<size_t>(_ticks); }
    bool operator==(const DateTime& other) const { return _ticks == other._ticks; }
    auto operator<=>(const DateTime& other) const { return _ticks <=> other._ticks; }

private:
    static constexpr int64_t EndOfTime = 3'652'059 * TimeSpan::TicksPerDay;  // the year 10000

    int64_t _ticks = 0;
    DateKind _kind = DateKind::Unspecified;
};

inline constexpr DateTime DateTime::MinValue{};
inline constexpr DateTime DateTime::MaxValue{EndOfTime - 1};

// An instant, together with the clock that somebody read it from. Comparisons are by instant.
class DateTimeOffset {
public:
    static const DateTimeOffset MinValue;
    static const DateTimeOffset MaxValue;  // stands for "not yet" and "never"

    constexpr DateTimeOffset() = default;
    DateTimeOffset(DateTime clock, TimeSpan offset);  // whole minutes, up to 14 hours
    explicit DateTimeOffset(DateTime clock);          // one that isn't universal counts as local
    DateTimeOffset(int year, int month, int day, int hour, int minute, int second, TimeSpan offset)
        : DateTimeOffset(DateTime(year, month, day, hour, minute, second), offset) {}

    static DateTimeOffset Now();
    static DateTimeOffset UtcNow();
    static DateTimeOffset FromUnixTimeSeconds(int64_t seconds);
    static DateTimeOffset FromUnixTimeMilliseconds(int64_t milliseconds);
    int64_t ToUnixTimeSeconds() const;
    int64_t ToUnixTimeMilliseconds() const;

    TimeSpan Offset() const { return TimeSpan(_offsetMinutes * TimeSpan::TicksPerMinute); }
    DateTime Clock() const { return _utc + Offset(); }  // calendar and clock at the offset
    DateTime UtcDateTime() const { return _utc.WithKind(DateKind::Utc); }
    DateTime LocalDateTime() const { return UtcDateTime().ToLocalTime(); }

    DateTimeOffset ToUniversalTime() const { return ToOffset({}); }
    DateTimeOffset ToLocalTime() const;
    DateTimeOffset ToOffset(TimeSpan offset) const;

    int Year() const { return Clock().Year(); }
    int Month() const { return Clock().Month(); }
    int Day() const { return Clock().Day(); }
    int DayOfWeek() const { return Clock().DayOfWeek(); }
    int Hour() const { return Clock().Hour(); }
    int Minute() const { return Clock().Minute(); }
    int Second() const { return Clock().Second(); }
    DateTime Date() const { return Clock().Date(); }
    TimeSpan TimeOfDay() const { return Clock().TimeOfDay(); }

    DateTimeOffset AddMonths(int months) const { return {Clock().AddMonths(months), Offset()}; }
    DateTimeOffset AddYears(int years) const { return AddMonths(years * 12); }
    DateTimeOffset AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
    DateTimeOffset AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
    DateTimeOffset AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
    DateTimeOffset AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }

    DateTimeOffset operator+(TimeSpan span) const { return {Clock() + span, Offset()}; }
    DateTimeOffset operator-(TimeSpan span) const { return *this + -span; }
    TimeSpan operator-(const DateTimeOffset& other) const { return _utc - other._utc; }
    bool operator==(const DateTimeOffset& other) const { return _utc == other._utc; }
    auto operator<=>(const DateTimeOffset& other) const { return _utc <=> other._utc; }
    size_t GetHashCode() const { return static_cast<size_t>(_utc.Ticks()); }

private:
    constexpr explicit DateTimeOffset(DateTime utc, int offsetMinutes)
        : _utc(utc), _offsetMinutes(offsetMinutes) {}

    DateTime _utc;
    int _offsetMinutes = 0;
};
inline constexpr DateTimeOffset DateTimeOffset::MinValue{};
inline constexpr DateTimeOffset DateTimeOffset::MaxValue{DateTime::MaxValue, 0};

// A pattern of letters ("yyyy/MM/dd HH:mm", "yyyy-MM-ddTHH:mm:sszzz") or a single letter for a usual one: "O"
// reads back without loss, "s" sorts, "R" for web headers, "d", "D", "t", "T", "f", "F", "g", "G", "M", "Y",
// "u".
std::string ToText(const DateTime& date, std::string_view format = {});
std::string ToText(const DateTimeOffset& date, std::string_view format = {});
// "c" (also without a format) is [-][d.]hh:mm:ss[.fffffff]; in a pattern such as hh\:mm\:ss everything that
// is no letter of a part is escaped.
std::string ToText(const TimeSpan& span, std::string_view format = {});

// ISO 8601 and the usual ways to write a date and a time, such as "2024/5/1 9:30 PM +09:00" or "1 May 2024".
// Without an offset, a DateTimeOffset counts as local.
template <>
std::optional<DateTime> TryParse<DateTime>(std::string_view text);
template <>
std::optional<DateTimeOffset> TryParse<DateTimeOffset>(std::string_view text);
// "hh:mm", "hh:mm:ss", "d.hh:mm:ss.fff", "d".
template <>
std::optional<TimeSpan> TryParse<TimeSpan>(std::string_view text);

// Records hold dates as ISO 8601 texts; one without an offset counts as universal time.
template <>
struct StoredAs<DateTime> {
    using Form = std::string;
    static DateTime Read(const std::string& text);
    static std::string Write(const DateTime& date);
};
template <>
struct StoredAs<DateTimeOffset> {
    using Form = std::string;
    static DateTimeOffset Read(const std::string& text);
    static std::string Write(const DateTimeOffset& date);
};
template <>
struct StoredAs<TimeSpan> {
    using Form = std::string;
    static TimeSpan Read(const std::string& text) { return Parse<TimeSpan>(text); }
    static std::string Write(const TimeSpan& span) { return ToText(span); }
};

// Without an offset in the text it has the given one.
std::optional<DateTimeOffset> TryParseDate(std::string_view text, TimeSpan usualOffset);
// Exactly in a pattern: TryParseExact("2024/05/01 9:30:00", "yyyy/MM/dd H:mm:ss").
std::optional<DateTime> TryParseExact(std::string_view text, std::string_view pattern);

}  // namespace platform
