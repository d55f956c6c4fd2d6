/*
 * Turns text into dates and time spans, either in a free form with the parts in several orders or
 * strictly by a pattern. Both date readers run a Scanner over the text and fill a DateParts;
 * DateIn then checks the ranges and builds a DateTime, and AtOffset applies the offset where there
 * is one. Text that doesn't fit gives an empty optional, while a malformed pattern throws. Time
 * spans have a small grammar of their own on the same Scanner.
 */
#include <algorithm>
#include <charconv>
#include <iterator>

#include "platform/object/Exception.h"
#include "platform/text/DatePattern.h"
#include "platform/text/DateTime.h"
#include "platform/text/Text.h"

namespace platform {

namespace {

// What a text says about a date; DateIn puts it together.
struct DateParts {
    // -1 marks a date part that wasn't read, and DateIn refuses it. The time parts start at 0, so
    // a date without a time means midnight.
    int year = -1;
    int month = -1;
    int day = -1;
    int hour = 0;
    int minute = 0;
    int second = 0;
    int fraction = 0;  // in ticks
    // Empty means that the hour is already on the 24-hour clock.
    std::optional<bool> isAfternoon;
    std::optional<TimeSpan> offset;
};

std::optional<DateTime> DateIn(const DateParts& parts) {
    int hour = parts.hour;
    if (parts.isAfternoon) {
        // With AM or PM the hour runs from 1 to 12. The remainder turns 12 into 0 first, so 12 AM
        // becomes 0, 12 PM becomes 12 and 9 PM becomes 21.
        if (hour < 1 || hour > 12) return std::nullopt;
        hour = hour % 12 + (*parts.isAfternoon ? 12 : 0);
    }
    const bool isTime =
        hour <= 23 && parts.minute >= 0 && parts.minute <= 59 && parts.second >= 0 && parts.second <= 59;
    const bool isMonth = parts.year >= 1 && parts.year <= 9999 && parts.month >= 1 && parts.month <= 12;
    // DaysInMonth throws for a year or month out of range, so isMonth has to be tested before it.
    if (!isTime || !isMonth || parts.day < 1 || parts.day > DateTime::DaysInMonth(parts.year, parts.month)) {
        return std::nullopt;
    }
    // The fraction is added as ticks because rounding can make it a whole second: 10,000,000 ticks
    // after 23:59:59 carry into the next day.
    const DateTime second(parts.year, parts.month, parts.day, hour, parts.minute, parts.second);
    // The last moment of all, written with more than 7 decimals, would be rounded beyond the end of time.
    return DateTime(std::min(second.Ticks() + parts.fraction, DateTime::MaxValue.Ticks()));
}

// Years of one or two digits fall between 1930 and 2029: 29 gives 2029 and 30 gives 1930. The
// count of digits decides, not the value, so "0029" stays the year 29.
int FullYear(int year, int digits) { return digits > 2 ? year : year + (year < 30 ? 2000 : 1900); }

bool IsDateDigit(char c) { return c >= '0' && c <= '9'; }
// Setting bit 32 maps capital ASCII letters to small ones, so one range test covers both.
bool IsDateLetter(char c) { return (c | 32) >= 'a' && (c | 32) <= 'z'; }

// Eats text from the front. It holds only a view, so the text must outlive it. A failed Take with
// a literal consumes nothing, but a failed number or offset may have consumed characters, so
// callers give up then instead of trying another reading.
class Scanner {
public:
    explicit Scanner(std::string_view text) : _rest(text) {}

    bool IsAtEnd() const { return _rest.empty(); }
    // Gives '\0' past the end, which is neither digit nor letter, so loops and tests need no check
    // for the end.
    char Peek(size_t ahead = 0) const { return ahead < _rest.size() ? _rest[ahead] : '\0'; }
    void Skip(size_t count = 1) { _rest.remove_prefix(std::min(count, _rest.size())); }
    void SkipAny(std::string_view characters) { _rest = TrimStart(_rest, characters); }
    bool Take(std::string_view text) {
        if (!_rest.starts_with(text)) return false;
        Skip(text.size());
        return true;
    }

    // A number with so many digits, and how many there were; none when there are too few.
    struct Number {
        int value;
        int digits;
    };
    // Stops after the largest count and leaves further digits in place; a caller that minds them
    // has to look at the next character.
    std::optional<Number> TakeNumber(int least, int most) {
        Number number{0, 0};
        for (; number.digits < most && IsDateDigit(Peek()); ++number.digits, Skip()) {
            number.value = number.value * 10 + (Peek() - '0');
        }
        return number.digits < least ? std::nullopt : std::optional(number);
    }
    // Leaves the value as it was on failure, so defaults set by the caller survive.
    bool TakeNumber(int least, int most, int& value) {
        const auto number = TakeNumber(least, most);
        if (number) value = number->value;
        return number.has_value();
    }
    // Decimals of a second as ticks; more than 7 digits are rounded.
    std::optional<int> TakeFraction(int least) {
        int ticks = 0;
        int digits = 0;
        for (; IsDateDigit(Peek()); ++digits, Skip()) {
            // The first seven digits build the ticks and the eighth only rounds: "12345675" gives
            // 1,234,568. Later digits are consumed without effect. "99999999" gives 10,000,000,
            // one more than seven digits can hold.
            if (digits < 7) ticks = ticks * 10 + (Peek() - '0');
            if (digits == 7 && Peek() >= '5') ++ticks;
        }
        // Fewer digits are scaled up: "25" becomes 2,500,000 ticks, a quarter of a second.
        for (int i = digits; i < 7; ++i) ticks *= 10;
        return digits < least ? std::nullopt : std::optional(ticks);
    }
    std::string_view TakeWord() {
        const auto end = std::find_if_not(_rest.begin(), _rest.end(), IsDateLetter);
        const auto word = _rest.substr(0, end - _rest.begin());
        Skip(word.size());
        return word;
    }
    // "+09:00", "+0900" or "+9".
    std::optional<TimeSpan> TakeOffset() {
        const bool isWest = Peek() == '-';
        if (!isWest && Peek() != '+') return std::nullopt;
        Skip();
        int hours = 0;
        int minutes = 0;
        if (!TakeNumber(1, 2, hours)) return std::nullopt;
        const bool hasColon = Take(":");
        // Minutes are optional, but after a colon or a further digit there must be exactly two.
        // "+930" fails, as 93 is taken for the hours and a single digit is left.
        if ((hasColon || IsDateDigit(Peek())) && !TakeNumber(2, 2, minutes)) return std::nullopt;
        // The limit of 14 hours covers the minutes too: +14:00 passes and +14:30 doesn't. It
        // matches the limit in the DateTimeOffset constructor, which throws.
        if (minutes > 59 || hours * 60 + minutes > 14 * 60) return std::nullopt;
        const TimeSpan offset(hours, minutes, 0);
        return isWest ? -offset : offset;
    }

private:
    std::string_view _rest;
};

// The index of a name that the word equals, or abbreviates to three letters; -1 without one.
template <size_t Count>
int NameIndex(const std::string_view (&names)[Count], std::string_view word) {
    const auto name = std::find_if(std::begin(names), std::end(names), [&](std::string_view each) {
        // Only the full name or exactly three letters match, so "Sep" is found and "Sept" isn't.
        // The first three letters differ within each of the name tables, which makes the match
        // unique.
        return EqualsIgnoringCase(each, word) || EqualsIgnoringCase(each.substr(0, 3), word);
    });
    return name == std::end(names) ? -1 : static_cast<int>(name - std::begin(names));
}

// Reads a date in any usual order of its parts.
class FreeDateReader {
public:
    explicit FreeDateReader(std::string_view text) : _text(Trim(text)) {}

    // Each successful ReadPart consumes at least one character, so the loop ends. The numbers are
    // only collected here; Arrange gives them their meaning once all are known.
    std::optional<DateParts> Read() {
        while (!_text.IsAtEnd()) {
            if (!ReadPart()) return std::nullopt;
            _text.SkipAny(" ,");
        }
        return Arrange() ? std::optional(_parts) : std::nullopt;
    }

private:
    bool ReadPart() {
        const char next = _text.Peek();
        if (IsDateDigit(next)) return ReadNumber();
        if (IsDateLetter(next)) return ReadWord();
        // A sign can start an offset only after a time. Hyphens within a date never get here,
        // because ReadNumber and the month branch of ReadWord consume them.
        if ((next == '+' || next == '-') && _hasTime && !_parts.offset) {
            _parts.offset = _text.TakeOffset();
            return _parts.offset.has_value();
        }
        return false;
    }

    bool ReadNumber() {
        // ReadPart has seen a digit, so there is a number. A fifth digit refuses the text, which
        // rules out dates written without separators.
        const auto number = _text.TakeNumber(1, 4);
        if (IsDateDigit(_text.Peek())) return false;
        if (_text.Peek() == ':') return ReadTime(number->value);
        // After three numbers the date is complete and another one can only be an hour. This test
        // also keeps the index within _numbers.
        if (_count == 3) return ReadHour(number->value);
        _numbers[_count++] = *number;
        // Takes one separator at most, so "2024--01" fails at the second hyphen. At the end of the
        // text Peek gives '\0', which isn't among the three characters.
        if (std::string_view("/-.").find(_text.Peek()) != std::string_view::npos) _text.Skip();
        return true;
    }

    // Starts at the colon behind the hour. Seconds and fraction may be absent, but a colon or
    // point that is there needs digits after it. "10:30:15.25" gives 10, 30, 15 and 2,500,000
    // ticks.
    bool ReadTime(int hour) {
        if (_hasTime) return false;
        _hasTime = true;
        _parts.hour = hour;
        _text.Skip();
        if (!_text.TakeNumber(1, 2, _parts.minute)) return false;
        if (!_text.Take(":")) return true;
        if (!_text.TakeNumber(1, 2, _parts.second)) return false;
        if (!_text.Take(".")) return true;
        const auto fraction = _text.TakeFraction(1);
        _parts.fraction = fraction.value_or(0);
        return fraction.has_value();
    }
    // "9 PM"
    bool ReadHour(int hour) {
        _text.SkipAny(" ");
        // Looks at the letter without taking it. Setting _hasTime lets ReadWord accept the AM or
        // PM that follows.
        const char next = static_cast<char>(_text.Peek() | 32);
        if (_hasTime || (next != 'a' && next != 'p')) return false;
        _hasTime = true;
        _parts.hour = hour;
        return true;
    }

    bool ReadWord() {
        const auto word = _text.TakeWord();
        const auto is = [&](std::string_view other) { return EqualsIgnoringCase(word, other); };
        // The "T" between date and time, as in "2024-01-05T10:00". TakeWord stops at the digit, so
        // the word is the single letter.
        if (is("T")) return _count == 3 && !_hasTime && IsDateDigit(_text.Peek());
        if (_hasTime && !_parts.offset && (is("Z") || is("GMT") || is("UTC"))) {
            _parts.offset = TimeSpan();
            return true;
        }
        if (_hasTime && !_parts.isAfternoon && (is("AM") || is("PM"))) {
            _parts.isAfternoon = is("PM");
            return true;
        }
        // Only one month name is accepted; a second one falls through to the day names and fails.
        if (const int month = NameIndex(detail::MonthNames, word); month >= 0 && _parts.month < 0) {
            _parts.month = month + 1;
            // Takes the separator in "5-Jan-2024" or the point in "Jan. 5", which ReadPart would
            // refuse.
            _text.SkipAny("-/.");
            return true;
        }
        // A day name is allowed anywhere but isn't compared with the date.
        return NameIndex(detail::DayNames, word) >= 0;
    }

    // Tells year, month and day apart: a year has more than two digits or comes last, a month comes before
    // the day.
    bool Arrange() {
        const auto year = [&](int i) { return FullYear(_numbers[i].value, _numbers[i].digits); };
        const bool beginsWithYear = _count > 0 && _numbers[0].digits > 2;
        // With a month name two numbers remain: "5 Jan 2024" and "2024 Jan 5" both give day 5.
        // Three numbers are read as "2024-01-05" or "01/05/2024", so a day before the month isn't
        // recognized. DateIn checks the ranges afterwards.
        if (_parts.month >= 0) {
            if (_count != 2) return false;
            _parts.year = year(beginsWithYear ? 0 : 1);
            _parts.day = _numbers[beginsWithYear ? 1 : 0].value;
            return true;
        }
        if (_count != 3) return false;
        _parts.year = year(beginsWithYear ? 0 : 2);
        _parts.month = _numbers[beginsWithYear ? 1 : 0].value;
        _parts.day = _numbers[beginsWithYear ? 2 : 1].value;
        return true;
    }

    Scanner _text;
    DateParts _parts;
    Scanner::Number _numbers[3]{};
    int _count = 0;
    bool _hasTime = false;
};

// Takes what one pattern part asks for and stores it. A false result ends the parse, so values
// left half set don't matter.
bool ReadExactPart(Scanner& text, const detail::PatternPart& part, DateParts& date) {
    // One letter takes one or two digits, more letters exactly as many.
    const int least = part.count;
    const int most = std::max(part.count, 2);
    switch (part.letter) {
        case 'y': {
            const auto year = text.TakeNumber(least, most);
            // The letters in the pattern decide about the century, not the digits in the text:
            // "yy" turns 24 into 2024.
            if (year) date.year = FullYear(year->value, part.count);
            return year.has_value();
        }
        case 'M':
            if (part.count <= 2) return text.TakeNumber(least, most, date.month);
            // NameIndex gives -1 for an unknown word, which becomes 0 here and fails the test
            // below.
            date.month = NameIndex(detail::MonthNames, text.TakeWord()) + 1;
            return date.month > 0;
        case 'd':
            if (part.count <= 2) return text.TakeNumber(least, most, date.day);
            return NameIndex(detail::DayNames, text.TakeWord()) >= 0;
        case 'H':
        // Both letters read the same digits. Only a "t" part makes DateIn treat the hour as one of
        // 12.
        case 'h':
            return text.TakeNumber(least, most, date.hour);
        case 'm':
            return text.TakeNumber(least, most, date.minute);
        case 's':
            return text.TakeNumber(least, most, date.second);
        case 'f':
        case 'F': {
            // "f" needs at least as many digits as it has letters and "F" needs none. Both take
            // all further digits.
            const auto fraction = text.TakeFraction(part.letter == 'f' ? part.count : 0);
            date.fraction = fraction.value_or(0);
            return fraction.has_value();
        }
        case 't': {
            const auto word = text.TakeWord();
            // One letter compares with "P" or "A", two with "PM" or "AM". Any other word stores
            // false but fails the test below.
            date.isAfternoon = EqualsIgnoringCase(word, std::string_view("PM").substr(0, part.count));
            return *date.isAfternoon ||
                   EqualsIgnoringCase(word, std::string_view("AM").substr(0, part.count));
        }
        case 'K':
            // "K" may be missing at the end of the text, which leaves the offset empty; otherwise
            // it reads like "z".
            if (text.IsAtEnd()) return true;
            [[fallthrough]];
        case 'z':
            date.offset = text.Take("Z") ? TimeSpan() : text.TakeOffset();
            return date.offset.has_value();
        default:
            // Literal text must match exactly, including its case. An empty literal matches
            // without taking anything.
            return text.Take(part.literal);
    }
}

std::optional<DateTimeOffset> AtOffset(const DateTime& clock, TimeSpan offset) {
    // The clock may be in range while its instant isn't: midnight of 1 January in the year 1 at
    // +09:00 lies before tick 0. That gives no result.
    const auto utc = clock.Ticks() - offset.Ticks();
    if (utc < 0 || utc > DateTime::MaxValue.Ticks()) return std::nullopt;
    return DateTimeOffset(clock, offset);
}

}  // namespace

template <>
std::optional<DateTime> TryParse<DateTime>(std::string_view text) {
    const auto parts = FreeDateReader(text).Read();
    const auto clock = parts ? DateIn(*parts) : std::nullopt;
    // Without an offset the clock is returned as written. With one it is moved to universal time:
    // 10:00+09:00 becomes 01:00.
    if (!clock || !parts->offset) return clock;
    const auto date = AtOffset(*clock, *parts->offset);
    return date ? std::optional(date->UtcDateTime()) : std::nullopt;
}

// The usual offset applies only when the text names none.
std::optional<DateTimeOffset> TryParseDate(std::string_view text, TimeSpan usualOffset) {
    const auto parts = FreeDateReader(text).Read();
    const auto clock = parts ? DateIn(*parts) : std::nullopt;
    return clock ? AtOffset(*clock, parts->offset.value_or(usualOffset)) : std::nullopt;
}

template <>
std::optional<DateTimeOffset> TryParse<DateTimeOffset>(std::string_view text) {
    const auto parts = FreeDateReader(text).Read();
    const auto clock = parts ? DateIn(*parts) : std::nullopt;
    if (!clock) return std::nullopt;
    // Without an offset the DateTimeOffset constructor chooses one from the kind of the clock.
    return parts->offset ? AtOffset(*clock, *parts->offset) : DateTimeOffset(*clock);
}

DateTime StoredAs<DateTime>::Read(const std::string& text) {
    const auto date = Parse<DateTime>(text);
    return date.WithKind(DateKind::Utc);
}
std::string StoredAs<DateTime>::Write(const DateTime& date) {
    // "T" is literal here, since only the small letter is a pattern letter. "F" drops trailing
    // zeros, and "K" writes "Z", an offset or nothing, depending on the kind.
    return ToText(date, "yyyy-MM-ddTHH:mm:ss.FFFFFFFK");
}

DateTimeOffset StoredAs<DateTimeOffset>::Read(const std::string& text) {
    // The zero offset for text without one keeps the result independent of this machine's time
    // zone.
    const auto date = TryParseDate(text, {});
    // The dereference below relies on ThrowUnreadable not returning.
    if (!date) ThrowUnreadable(text, false);
    return *date;
}
std::string StoredAs<DateTimeOffset>::Write(const DateTimeOffset& date) {
    return ToText(date, "yyyy-MM-ddTHH:mm:ss.FFFFFFFzzz");
}

std::optional<DateTime> TryParseExact(std::string_view text, std::string_view pattern) {
    Scanner scanner(text);
    // Parts that the pattern leaves out keep these values, so "HH:mm" gives a time on 1 January of
    // the year 1.
    DateParts date{.year = 1, .month = 1, .day = 1};
    detail::PatternReader parts(detail::ExpandDateFormat(pattern, false), detail::DateLetters);
    while (const auto part = parts.Next()) {
        if (!ReadExactPart(scanner, *part, date)) return std::nullopt;
    }
    // The whole text must be used up. Unlike the free reader, nothing trims spaces, so they have
    // to be in the pattern.
    const auto clock = scanner.IsAtEnd() ? DateIn(date) : std::nullopt;
    if (!clock || !date.offset) return clock;
    const auto instant = AtOffset(*clock, *date.offset);
    return instant ? std::optional(instant->UtcDateTime()) : std::nullopt;
}

// [-]d | [-][d.]hh:mm[:ss[.fffffff]]
template <>
std::optional<TimeSpan> TryParse<TimeSpan>(std::string_view text) {
    Scanner scanner(Trim(text));
    const bool isNegative = scanner.Take("-");
    int days = 0;
    int hours = 0;
    int minutes = 0;
    int seconds = 0;
    int fraction = 0;
    // The first number goes into hours until the next character tells what it is: "5" is 5 days,
    // "5:30" is 5 hours and "5.02:30" is 5 days and 2 hours.
    if (!scanner.TakeNumber(1, 8, hours)) return std::nullopt;
    if (scanner.IsAtEnd()) {
        std::swap(days, hours);
    } else {
        if (scanner.Take(".")) {
            days = hours;
            if (!scanner.TakeNumber(1, 2, hours)) return std::nullopt;
        }
        if (!scanner.Take(":") || !scanner.TakeNumber(1, 2, minutes)) return std::nullopt;
        if (scanner.Take(":") && !scanner.TakeNumber(1, 2, seconds)) return std::nullopt;
        if (scanner.Take(".")) {
            const auto ticks = scanner.TakeFraction(1);
            if (!ticks) return std::nullopt;
            fraction = *ticks;
        }
    }
    // 64 bits of ticks hold a little over 10,675,199 days. One day less leaves room for a full
    // time of day and a fraction rounded up to a second.
    const bool fits = days <= 10'675'198 && hours < 24 && minutes < 60 && seconds < 60;
    if (!fits || !scanner.IsAtEnd()) return std::nullopt;
    const auto span = TimeSpan(days, hours, minutes, seconds) + TimeSpan(fraction);
    // The sign covers the whole length: "-1.12:00" is minus 36 hours.
    return isNegative ? -span : span;
}

}  // namespace platform
