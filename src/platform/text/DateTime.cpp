/*
 * Does the calendar arithmetic behind dates, time spans and offsets, all counted in ticks of 100
 * nanoseconds from the start of the year 1. Calendar fields are computed from the ticks by
 * std::chrono, and the time zone comes from the C library. DateTime carries a kind that steers its
 * conversions, while DateTimeOffset keeps a UTC instant and whole minutes of offset. The current
 * time runs through UtcTicksNow, which adds a shift shared by the whole process.
 */
#include "platform/text/DateTime.h"

#include <time.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>

#include "platform/object/Exception.h"

namespace platform {

namespace {

// There are 719,162 days from 1 January of the year 1 to 1 January 1970.
constexpr int64_t kUnixEpoch = 719'162 * TimeSpan::TicksPerDay;

// Rounds to whole milliseconds, so 0.0004 seconds become zero.
TimeSpan SpanOf(double count, double milliseconds) {
    const double whole = std::round(count * milliseconds);
    constexpr double most = static_cast<double>(INT64_MAX / TimeSpan::TicksPerMillisecond);
    // NaN has to be caught first, since it would pass the comparison below. Both tests come before
    // the cast, which is undefined for a double that doesn't fit.
    if (std::isnan(whole)) throw ArgumentException("A time span has no length.");
    if (std::abs(whole) > most) throw OverflowException("The time span is too long.");
    return TimeSpan(static_cast<int64_t>(whole) * TimeSpan::TicksPerMillisecond);
}

// Division rounds toward zero, so an instant before 1970 that isn't at midnight needs one day
// less. An hour before 1970 divides to day 0 and becomes day -1, 31 December 1969.
std::chrono::year_month_day CalendarOf(int64_t ticks) {
    return std::chrono::sys_days(
        std::chrono::days((ticks - kUnixEpoch) / TimeSpan::TicksPerDay -
                          (ticks < kUnixEpoch && ticks % TimeSpan::TicksPerDay ? 1 : 0)));
}

int64_t TicksOf(int year, int month, int day) {
    const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(month),
                                           std::chrono::day(day)};
    // ok() refuses days such as 30 February, and the year test keeps the range that ticks stand
    // for.
    if (year < 1 || year > 9999 || !date.ok()) ThrowDateOutOfRange();
    return kUnixEpoch + std::chrono::sys_days(date).time_since_epoch().count() * TimeSpan::TicksPerDay;
}

// How far this machine's clock is ahead of universal time at an instant.
int64_t LocalOffsetAt(int64_t utcTicks) {
    const time_t seconds = (utcTicks - kUnixEpoch) / TimeSpan::TicksPerSecond;
    tm local{};
    // If the library can't convert the instant, the offset counts as zero.
    return localtime_r(&seconds, &local) ? local.tm_gmtoff * TimeSpan::TicksPerSecond : 0;
}

int64_t LocalToUtc(const DateTime& clock) {
    tm local{};
    local.tm_year = clock.Year() - 1900;
    local.tm_mon = clock.Month() - 1;
    local.tm_mday = clock.Day();
    local.tm_hour = clock.Hour();
    local.tm_min = clock.Minute();
    local.tm_sec = clock.Second();
    // A negative value lets mktime find out whether summer time applies.
    local.tm_isdst = -1;
    const int64_t seconds = mktime(&local);
    // tm has only whole seconds, so the rest of the ticks is added back.
    return kUnixEpoch + seconds * TimeSpan::TicksPerSecond + clock.Ticks() % TimeSpan::TicksPerSecond;
}

// A conversion between clocks near the ends of time stays at the end.
int64_t Clamped(int64_t ticks) {
    return std::clamp(ticks, DateTime::MinValue.Ticks(), DateTime::MaxValue.Ticks());
}

// Conversions keep the ticks of these two values, whatever the time zone.
bool IsEndOfTime(const DateTime& date) { return date == DateTime::MinValue || date == DateTime::MaxValue; }

std::atomic<int64_t> s_shift = 0;

int64_t UtcTicksNow() {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    // 100 nanoseconds make a tick. The shift is atomic, so ShiftClock may run while other threads
    // read the time.
    return kUnixEpoch + std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100 + s_shift;
}

}  // namespace

// Replaces the earlier shift instead of adding to it; zero returns to the system clock.
void ShiftClock(TimeSpan shift) { s_shift = shift.Ticks(); }

void ThrowDateOutOfRange() {
    throw ArgumentOutOfRangeException("The date doesn't exist, or lies beyond the year 9999.");
}

TimeSpan TimeSpan::FromDays(double days) { return SpanOf(days, 86'400'000); }
TimeSpan TimeSpan::FromHours(double hours) { return SpanOf(hours, 3'600'000); }
TimeSpan TimeSpan::FromMinutes(double minutes) { return SpanOf(minutes, 60'000); }
TimeSpan TimeSpan::FromSeconds(double seconds) { return SpanOf(seconds, 1000); }

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateKind kind)
    : DateTime(TicksOf(year, month, day) + TimeSpan(hour, minute, second).Ticks(), kind) {
    // The ticks are already computed when this runs. Without the test, hour 24 would silently
    // become the next day.
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59)
        ThrowDateOutOfRange();
}

DateTime DateTime::UtcNow() { return DateTime(UtcTicksNow(), DateKind::Utc); }
DateTime DateTime::Now() { return UtcNow().ToLocalTime(); }

int DateTime::DaysInMonth(int year, int month) {
    if (year < 1 || year > 9999 || month < 1 || month > 12) ThrowDateOutOfRange();
    const auto last = std::chrono::year(year) / std::chrono::month(month) / std::chrono::last;
    return static_cast<int>(unsigned{last.day()});
}

int DateTime::Year() const { return int{CalendarOf(_ticks).year()}; }
int DateTime::Month() const { return static_cast<int>(unsigned{CalendarOf(_ticks).month()}); }
int DateTime::Day() const { return static_cast<int>(unsigned{CalendarOf(_ticks).day()}); }
int DateTime::DayOfYear() const {
    // Dividing drops the time of day, and 1 January counts as 1.
    return static_cast<int>((_ticks - TicksOf(Year(), 1, 1)) / TimeSpan::TicksPerDay) + 1;
}

DateTime DateTime::AddMonths(int months) const {
    // Far more months than the calendar holds are refused here, which also keeps the sum below
    // within an int.
    if (std::abs(int64_t{months}) > 120'000) ThrowDateOutOfRange();
    // Months are counted from zero: 31 January 2024 plus one month gives 24,289, which splits into
    // 2024 and February. The day is then cut to 29. A result outside the years 1 to 9999 throws in
    // DaysInMonth.
    const int count = Year() * 12 + Month() - 1 + months;
    const int year = count / 12;
    const int month = count % 12 + 1;
    const int day = std::min(Day(), DaysInMonth(year, month));
    return DateTime(TicksOf(year, month, day) + TimeOfDay().Ticks(), _kind);
}

DateTime DateTime::ToUniversalTime() const {
    // A clock of unspecified kind is taken as local here, whereas ToLocalTime takes it as
    // universal time.
    if (_kind == DateKind::Utc || IsEndOfTime(*this)) return WithKind(DateKind::Utc);
    return DateTime(Clamped(LocalToUtc(*this)), DateKind::Utc);
}

DateTime DateTime::ToLocalTime() const {
    if (_kind == DateKind::Local || IsEndOfTime(*this)) return WithKind(DateKind::Local);
    return DateTime(Clamped(_ticks + LocalOffsetAt(_ticks)), DateKind::Local);
}

DateTime DateTime::operator+(TimeSpan span) const {
    int64_t ticks = 0;
    // Catches a sum that doesn't fit into 64 bits, which would otherwise be undefined.
    if (__builtin_add_overflow(_ticks, span.Ticks(), &ticks)) ThrowDateOutOfRange();
    return DateTime(ticks, _kind);
}

// Takes the clock as seen at the offset and stores the instant, so 10:00 at +09:00 is kept as
// 01:00. The division drops parts of a minute, but the first test refuses such offsets.
DateTimeOffset::DateTimeOffset(DateTime clock, TimeSpan offset)
    : _utc((clock - offset).WithKind(DateKind::Unspecified)),
      _offsetMinutes(static_cast<int>(offset.Ticks() / TimeSpan::TicksPerMinute)) {
    if (offset.Ticks() % TimeSpan::TicksPerMinute != 0)
        throw ArgumentException("An offset has whole minutes.");
    if (std::abs(_offsetMinutes) > 14 * 60)
        throw ArgumentOutOfRangeException("An offset has up to 14 hours.");
}

DateTimeOffset::DateTimeOffset(DateTime clock)
    : _utc(clock.ToUniversalTime().WithKind(DateKind::Unspecified)) {
    // A clock that isn't UTC keeps its instant and gets this machine's offset for that instant.
    if (clock.Kind() != DateKind::Utc) *this = ToLocalTime();
}

DateTimeOffset DateTimeOffset::Now() { return UtcNow().ToLocalTime(); }
// With an int the constructor takes a UTC instant and minutes; with a TimeSpan it takes the clock
// at that offset.
DateTimeOffset DateTimeOffset::UtcNow() { return DateTimeOffset(DateTime(UtcTicksNow()), 0); }

DateTimeOffset DateTimeOffset::FromUnixTimeSeconds(int64_t seconds) {
    int64_t milliseconds = 0;
    if (__builtin_mul_overflow(seconds, 1000, &milliseconds)) ThrowDateOutOfRange();
    return FromUnixTimeMilliseconds(milliseconds);
}
DateTimeOffset DateTimeOffset::FromUnixTimeMilliseconds(int64_t milliseconds) {
    int64_t ticks = 0;
    if (__builtin_mul_overflow(milliseconds, TimeSpan::TicksPerMillisecond, &ticks)) ThrowDateOutOfRange();
    return DateTimeOffset(DateTime(kUnixEpoch) + TimeSpan(ticks), 0);
}
int64_t DateTimeOffset::ToUnixTimeSeconds() const {
    // Both sides are divided before subtracting, so the result rounds down before 1970 too: half a
    // second earlier gives -1, not 0.
    return _utc.Ticks() / TimeSpan::TicksPerSecond - kUnixEpoch / TimeSpan::TicksPerSecond;
}
int64_t DateTimeOffset::ToUnixTimeMilliseconds() const {
    return _utc.Ticks() / TimeSpan::TicksPerMillisecond - kUnixEpoch / TimeSpan::TicksPerMillisecond;
}

DateTimeOffset DateTimeOffset::ToLocalTime() const {
    if (IsEndOfTime(_utc)) return DateTimeOffset(_utc, 0);
    // Old clocks were seconds off; an offset has whole minutes.
    const auto minutes = LocalOffsetAt(_utc.Ticks()) / TimeSpan::TicksPerMinute;
    const auto clock = _utc.Ticks() + minutes * TimeSpan::TicksPerMinute;
    // If the local clock would leave the valid range, the instant is kept with offset zero.
    return DateTimeOffset(_utc, clock == Clamped(clock) ? static_cast<int>(minutes) : 0);
}

DateTimeOffset DateTimeOffset::ToOffset(TimeSpan offset) const {
    // The constructor subtracts the offset again, so the instant stays the same and only the clock
    // changes.
    return DateTimeOffset(_utc + offset, offset);
}

}  // namespace platform
