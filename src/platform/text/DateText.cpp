/*
 * Writes dates and time spans as text by a pattern, and holds the pattern reader that parsing
 * shares. ExpandDateFormat turns a single letter into a full pattern, PatternReader cuts it into
 * parts, and AppendPart writes one part after another. The ToText functions for dates first settle
 * which clock and offset to show. A time span goes through the same reader with fewer letters and
 * its own switch. Bad patterns throw FormatException.
 */
#include <algorithm>
#include <cmath>

#include "platform/object/Exception.h"
#include "platform/text/DatePattern.h"
#include "platform/text/DateTime.h"

namespace platform {

namespace detail {

// Each part returned removes at least one character, so callers can loop until it is empty.
// Literals are views into the pattern, which must outlive them.
std::optional<PatternPart> PatternReader::Next() {
    while (!_rest.empty() && _rest[0] == '%') _rest.remove_prefix(1);
    // Since "%" is dropped, "%d" means the day as a number, while "d" alone is expanded to a whole
    // date before it gets here.
    if (_rest.empty()) return std::nullopt;

    const char first = _rest[0];
    PatternPart part;
    size_t length = 1;
    if (first == '\'' || first == '"') {
        const auto end = _rest.find(first, 1);
        if (end == std::string_view::npos) throw FormatException("A quote in a pattern stays open.");
        // For 'GMT' in quotes the closing quote is at index 4: the literal has 3 characters, and 5
        // are removed. Empty quotes give an empty literal.
        part.literal = _rest.substr(1, end - 1);
        length = end + 1;
    } else if (first == '\\') {
        if (_rest.size() < 2) throw FormatException("A pattern ends with a backslash.");
        part.literal = _rest.substr(1, 1);
        length = 2;
    } else if (_letters.find(first) != std::string_view::npos) {
        // A run that reaches the end of the pattern gives npos, which the minimum turns into the
        // remaining size.
        length = std::min(_rest.find_first_not_of(first), _rest.size());
        part.letter = first;
        part.count = static_cast<int>(length);
    } else {
        // Other characters come one at a time, each as a literal with letter '\0'.
        part.literal = _rest.substr(0, 1);
    }
    _rest.remove_prefix(length);
    return part;
}

// The result is a constant or the format itself, so it lives at least as long as the format that
// was passed in.
std::string_view ExpandDateFormat(std::string_view format, bool hasOffset) {
    if (format.empty()) return hasOffset ? "MM/dd/yyyy HH:mm:ss zzz" : "MM/dd/yyyy HH:mm:ss";
    if (format.size() > 1) return format;
    switch (format[0]) {
        case 'd':
            return "MM/dd/yyyy";
        case 'D':
            return "dddd, dd MMMM yyyy";
        case 't':
            return "HH:mm";
        case 'T':
            return "HH:mm:ss";
        case 'f':
            return "dddd, dd MMMM yyyy HH:mm";
        case 'F':
            return "dddd, dd MMMM yyyy HH:mm:ss";
        case 'g':
            return "MM/dd/yyyy HH:mm";
        case 'G':
            return "MM/dd/yyyy HH:mm:ss";
        case 'm':
        case 'M':
            return "MMMM dd";
        case 'y':
        case 'Y':
            return "yyyy MMMM";
        case 'o':
        case 'O':
            // With "K" a date of unspecified kind gets no offset, while a DateTimeOffset always
            // shows its own.
            return hasOffset ? "yyyy-MM-ddTHH:mm:ss.fffffffzzz" : "yyyy-MM-ddTHH:mm:ss.fffffffK";
        case 's':
            return "yyyy-MM-ddTHH:mm:ss";
        case 'r':
        case 'R':
            // The quotes are needed, because the "M" in GMT would otherwise be written as the
            // month.
            return "ddd, dd MMM yyyy HH:mm:ss 'GMT'";
        case 'u':
            return "yyyy-MM-dd HH:mm:ss'Z'";
        default:
            throw FormatException("A date can't be written as \"" + std::string(format) + "\".");
    }
}

}  // namespace detail

namespace {

// Pads to a minimum width and never cuts: 2024 in three digits stays "2024". Values must not be
// negative, or the zeros would come before the minus sign.
std::string Padded(int64_t value, int digits) {
    auto text = std::to_string(value);
    if (static_cast<int>(text.size()) < digits) text.insert(0, digits - text.size(), '0');
    return text;
}

// Fractions of a second; "F" leaves zeros at the end out, and the point before it when nothing is left.
void AppendFraction(std::string& text, int64_t ticks, const detail::PatternPart& part) {
    if (part.count > 7) throw FormatException("A second has up to 7 decimals.");
    // The ticks are padded to seven digits before they are cut, so 500,000 ticks in two letters
    // give "05". Digits are cut off, not rounded.
    auto digits = Padded(ticks % TimeSpan::TicksPerSecond, 7).substr(0, part.count);
    if (part.letter == 'F') {
        // If all digits are zero, npos + 1 wraps to 0 and leaves an empty text; then the point
        // already written goes too.
        digits.resize(digits.find_last_not_of('0') + 1);
        if (digits.empty() && text.ends_with('.')) text.pop_back();
    }
    text += digits;
}

std::string OffsetText(TimeSpan offset, int letters) {
    const auto hours = std::abs(offset.Hours());
    // The sign comes from the ticks, because an offset of minus 30 minutes has 0 hours. Nine hours
    // ahead give "+9", "+09" or "+09:00" for one, two or three letters.
    std::string text = offset.Ticks() < 0 ? "-" : "+";
    text += Padded(hours, letters == 1 ? 1 : 2);
    if (letters >= 3) text += ":" + Padded(std::abs(offset.Minutes()), 2);
    return text;
}

std::string Named(std::string_view name, int letters) {
    // Three letters ask for the abbreviation, more for the full name. Callers handle shorter runs
    // as numbers.
    return std::string(letters == 3 ? name.substr(0, 3) : name);
}

void AppendPart(std::string& text, const detail::PatternPart& part, const DateTime& date, TimeSpan offset,
                bool isUtc, bool hasZone) {
    const int count = part.count;
    switch (part.letter) {
        case 'y':
            // One or two letters write the year within its century: 2005 gives "5" for "y" and
            // "05" for "yy".
            text += count <= 2 ? Padded(date.Year() % 100, count) : Padded(date.Year(), count);
            break;
        case 'M':
            text +=
                count <= 2 ? Padded(date.Month(), count) : Named(detail::MonthNames[date.Month() - 1], count);
            break;
        case 'd':
            // DayNames starts with Sunday, so DayOfWeek has to count from Sunday as 0.
            text += count <= 2 ? Padded(date.Day(), count) : Named(detail::DayNames[date.DayOfWeek()], count);
            break;
        case 'H':
            text += Padded(date.Hour(), std::min(count, 2));
            break;
        case 'h':
            // Maps 0 to 12, 12 to 12 and 13 to 1, as a 12-hour clock has no 0.
            text += Padded((date.Hour() + 11) % 12 + 1, std::min(count, 2));
            break;
        case 'm':
            text += Padded(date.Minute(), std::min(count, 2));
            break;
        case 's':
            text += Padded(date.Second(), std::min(count, 2));
            break;
        case 'f':
        case 'F':
            AppendFraction(text, date.Ticks(), part);
            break;
        case 't':
            text += std::string_view(date.Hour() < 12 ? "AM" : "PM").substr(0, count);
            break;
        case 'z':
            text += OffsetText(offset, count);
            break;
        case 'K':
            if (hasZone) text += isUtc ? "Z" : OffsetText(offset, 3);
            break;
        default:
            text += part.literal;
    }
}

// The caller must expand the format first; a single letter here would be taken as a pattern part.
std::string DateText(const DateTime& date, TimeSpan offset, bool isUtc, bool hasZone,
                     std::string_view pattern) {
    std::string text;
    detail::PatternReader parts(pattern, detail::DateLetters);
    while (const auto part = parts.Next()) AppendPart(text, *part, date, offset, isUtc, hasZone);
    return text;
}

// These patterns end in a fixed GMT or Z, so a DateTimeOffset has to supply its UTC clock for
// them.
bool IsUniversalFormat(std::string_view format) { return format == "r" || format == "R" || format == "u"; }

}  // namespace

std::string ToText(const DateTime& date, std::string_view format) {
    const auto pattern = detail::ExpandDateFormat(format, false);
    const bool isUtc = date.Kind() == DateKind::Utc;
    const bool needsOffset = !isUtc && pattern.find_first_of("zK") != std::string_view::npos;
    // The offset is looked up only if the pattern may show it. A clock of unspecified kind counts
    // as local for "z", though "K" writes nothing for it.
    const auto offset = needsOffset ? DateTimeOffset(date).Offset() : TimeSpan();
    return DateText(date, offset, isUtc, date.Kind() != DateKind::Unspecified, pattern);
}

std::string ToText(const DateTimeOffset& date, std::string_view format) {
    const auto clock = IsUniversalFormat(format) ? date.UtcDateTime() : date.Clock();
    // isUtc is false even for a zero offset, so "K" writes "+00:00" and not "Z".
    return DateText(clock, date.Offset(), false, true, detail::ExpandDateFormat(format, true));
}

std::string ToText(const TimeSpan& span, std::string_view format) {
    const bool isNegative = span.Ticks() < 0;
    // The parts are taken from the positive length, and the default form puts the sign in front.
    // Custom patterns write the length without a sign.
    const auto length = isNegative ? -span : span;
    if (format.empty() || format == "c" || format == "t" || format == "T") {
        std::string text = isNegative ? "-" : "";
        if (length.Days() != 0) text += std::to_string(std::abs(length.Days())) + ".";
        // Calls this function again with a custom pattern. A day, 2 hours and half a second give
        // "1.02:00:00.5000000"; days and fraction are left out when they are zero.
        text += ToText(length, R"(hh\:mm\:ss)");
        if (length.Ticks() % TimeSpan::TicksPerSecond) text += ToText(length, R"(\.fffffff)");
        return text;
    }
    const auto fail = [&] {
        throw FormatException("A time span can't be written as \"" + std::string(format) + "\".");
    };
    if (format.size() == 1) fail();

    std::string text;
    detail::PatternReader parts(format, "dhmsfF");
    while (const auto part = parts.Next()) {
        const int most = part->letter == 'd' ? 8 : 2;
        const bool isFraction = part->letter == 'f' || part->letter == 'F';
        // Literals have letter '\0' and skip this limit. Fractions have their own limit of 7 in
        // AppendFraction.
        if (part->letter && !isFraction && part->count > most) fail();
        switch (part->letter) {
            case 'd':
                text += Padded(length.Days(), part->count);
                break;
            case 'h':
                text += Padded(length.Hours(), part->count);
                break;
            case 'm':
                text += Padded(length.Minutes(), part->count);
                break;
            case 's':
                text += Padded(length.Seconds(), part->count);
                break;
            case 'f':
            case 'F':
                AppendFraction(text, length.Ticks(), *part);
                break;
            default:
                text += part->literal;
        }
    }
    return text;
}

}  // namespace platform
