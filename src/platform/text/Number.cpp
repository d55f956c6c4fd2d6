/*
 * Reads integers, floating-point numbers and booleans from text, with style flags that say what
 * may stand beside the digits. Decimal numbers first go through PlainNumber, which checks the text
 * and rewrites it into what std::from_chars takes; hexadecimal ones go to from_chars directly.
 * Unreadable text gives an empty optional, and ThrowUnreadable chooses the exception for callers
 * that want one.
 */
#include "platform/text/Number.h"

#include <charconv>
#include <cmath>
#include <cstdlib>

#include "platform/object/Exception.h"
#include "platform/text/Text.h"

namespace platform {

namespace {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsNumberBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }

// The number in the text without blanks, plus sign and thousands separators; none when the text holds
// anything else.
std::optional<std::string> PlainNumber(std::string_view text, NumberStyle style) {
    if (Has(style, NumberStyle::Blanks)) {
        while (!text.empty() && IsNumberBlank(text.front())) text.remove_prefix(1);
        while (!text.empty() && IsNumberBlank(text.back())) text.remove_suffix(1);
    }
    std::string plain;
    size_t at = 0;
    // The '\0' at the end matches nothing that is accepted, so the steps below need no bounds
    // checks of their own.
    const auto next = [&] { return at < text.size() ? text[at] : '\0'; };
    const auto takeDigits = [&](bool withThousands) {
        const auto before = plain.size();
        // A comma counts once this run has a digit, and the size of the groups isn't checked:
        // "1,234" and "12,34" both give "1234", while ",5" is refused.
        for (; IsDigit(next()) || (withThousands && next() == ',' && plain.size() > before); ++at) {
            if (next() != ',') plain += next();
        }
        return plain.size() > before;
    };

    if (Has(style, NumberStyle::Sign) && (next() == '-' || next() == '+')) {
        // A plus is dropped because from_chars takes none in front of a number.
        if (next() == '-') plain += '-';
        ++at;
    }
    bool hasDigits = takeDigits(Has(style, NumberStyle::Thousands));
    if (Has(style, NumberStyle::Point) && next() == '.') {
        ++at;
        // Fills in a zero on either side of the point: ".5" becomes "0.5" and "5." becomes "5.0".
        // A point alone is still refused, since hasDigits stays false.
        if (!hasDigits) plain += '0';
        plain += '.';
        if (takeDigits(false)) {
            hasDigits = true;
        } else {
            plain += '0';
        }
    }
    if (!hasDigits) return std::nullopt;
    if (Has(style, NumberStyle::Exponent) && (next() == 'e' || next() == 'E')) {
        ++at;
        plain += 'e';
        // In the exponent from_chars does take a plus, so the sign is kept. Without digits behind
        // it, as in "1e", the whole text is refused.
        if (next() == '-' || next() == '+') plain += text[at++];
        if (!takeDigits(false)) return std::nullopt;
    }
    // Anything left over, such as the unit in "12px", makes the text no number.
    if (at != text.size()) return std::nullopt;
    return plain;
}

// Blanks is the one other flag that matters for hexadecimal digits. A prefix isn't understood: in
// "0x1F" reading stops at the x and the text is refused.
template <class T>
std::optional<T> ParseInteger(std::string_view text, NumberStyle style) {
    const bool isHexadecimal = Has(style, NumberStyle::Hexadecimal);
    std::optional<std::string> plain;
    if (isHexadecimal) {
        plain = std::string(Has(style, NumberStyle::Blanks) ? Trim(text) : text);
        if (plain->starts_with('-')) return std::nullopt;
    } else {
        plain = PlainNumber(text, style);
        if (!plain) return std::nullopt;
        const auto point = plain->find('.');
        if (point != std::string::npos) {
            // A fraction passes if it is all zeros: "12.00" is cut to "12", "12.50" is refused. So
            // is "1.0e3", because the search finds the e.
            if (plain->find_first_not_of('0', point + 1) != std::string::npos) return std::nullopt;
            plain->resize(point);
        }
    }
    const auto end = plain->data() + plain->size();
    using Read = std::conditional_t<std::is_signed_v<T>, std::make_unsigned_t<T>, T>;
    if (isHexadecimal) {
        Read value{};  // all bits may be given, the sign's too
        const auto [stop, error] = std::from_chars(plain->data(), end, value, 16);
        if (error != std::errc() || stop != end) return std::nullopt;
        // "FFFFFFFF" is too large for int32_t but fits its unsigned twin, and the cast makes it
        // -1.
        return static_cast<T>(value);
    }
    T value{};
    // Out of range is an error here, as 2147483648 is for int32_t. An unsigned type takes no
    // minus, and an exponent stops the reading before the end.
    const auto [stop, error] = std::from_chars(plain->data(), end, value);
    if (error != std::errc() || stop != end) return std::nullopt;
    return value;
}

}  // namespace

std::optional<int32_t> TryParseInt(std::string_view text, NumberStyle style) {
    return ParseInteger<int32_t>(text, style);
}
std::optional<int64_t> TryParseLong(std::string_view text, NumberStyle style) {
    return ParseInteger<int64_t>(text, style);
}

std::optional<double> TryParseDouble(std::string_view text, NumberStyle style) {
    const auto plain = PlainNumber(text, style);
    if (!plain) {
        // These names are tried whatever the style says, with blanks around them allowed and the
        // case exact.
        const auto name = Trim(text);
        if (name == "NaN") return std::nan("");
        if (name == "Infinity") return HUGE_VAL;
        if (name == "-Infinity") return -HUGE_VAL;
        return std::nullopt;
    }
    double value = 0;
    const auto [stop, error] = std::from_chars(plain->data(), plain->data() + plain->size(), value);
    // PlainNumber has already checked the form, so being out of range is the one error left.
    // from_chars then leaves the value untouched, for both too large and too small.
    if (error != std::errc::result_out_of_range) return value;
    const double limit = std::strtod(plain->c_str(), nullptr);  // tells too small from too large
    // "1e999" becomes infinite and gives nothing; "1e-999" gives zero or a value next to it.
    return std::isinf(limit) ? std::nullopt : std::optional(limit);
}

std::optional<float> TryParseFloat(std::string_view text, NumberStyle style) {
    const auto value = TryParseDouble(text, style);
    if (!value) return std::nullopt;
    const auto narrow = static_cast<float>(*value);
    // "1e39" fits a double but not a float, so it is refused. A text that says "Infinity" was
    // infinite before the cast and stays valid.
    return std::isinf(narrow) && !std::isinf(*value) ? std::nullopt : std::optional(narrow);
}

template <>
std::optional<int32_t> TryParse<int32_t>(std::string_view text) {
    // The Integer style has no Thousands, so "1,000" is refused here, though the float and double
    // versions read it as 1000.
    return ParseInteger<int32_t>(text, NumberStyle::Integer);
}
template <>
std::optional<uint32_t> TryParse<uint32_t>(std::string_view text) {
    return ParseInteger<uint32_t>(text, NumberStyle::Integer);
}
template <>
std::optional<int64_t> TryParse<int64_t>(std::string_view text) {
    return ParseInteger<int64_t>(text, NumberStyle::Integer);
}
template <>
std::optional<uint64_t> TryParse<uint64_t>(std::string_view text) {
    return ParseInteger<uint64_t>(text, NumberStyle::Integer);
}
template <>
std::optional<float> TryParse<float>(std::string_view text) {
    return TryParseFloat(text, NumberStyle::Float);
}
template <>
std::optional<double> TryParse<double>(std::string_view text) {
    return TryParseDouble(text, NumberStyle::Float);
}
template <>
std::optional<bool> TryParse<bool>(std::string_view text) {
    const auto word = Trim(text);
    if (EqualsIgnoringCase(word, "true")) return true;
    if (EqualsIgnoringCase(word, "false")) return false;
    return std::nullopt;
}

void ThrowUnreadable(std::string_view text, bool isForNumber) {
    // If the text is well formed as an integer, only its range can have failed: "3000000000" for
    // int32_t, or "-1" for an unsigned type.
    if (isForNumber && PlainNumber(text, NumberStyle::Integer)) {
        throw OverflowException("The number " + std::string(text) + " is too large or too small.");
    }
    throw FormatException("\"" + std::string(text) + "\" can't be read as what is expected.");
}

std::pair<float, float> ParseFloatPair(std::string_view text) {
    // Without both parentheses nothing is removed: "(1,2" gives 0 and 2, as "(1" is no number.
    if (text.size() >= 2 && text.front() == '(' && text.back() == ')') text = text.substr(1, text.size() - 2);
    // The comma separates the parts before they are read, so it can't group thousands here. Parts
    // after the second are ignored.
    const auto parts = Split(text, ",");
    const auto part = [&](size_t i) {
        return i < parts.size() ? TryParse<float>(parts[i]).value_or(0.0f) : 0.0f;
    };
    return {part(0), part(1)};
}

}  // namespace platform
