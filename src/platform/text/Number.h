#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

namespace platform {

// What a number's text may hold besides digits.
enum class NumberStyle {
    Blanks = 1,  // around the number
    Sign = 2,    // in front
    Point = 4,
    Exponent = 8,
    Thousands = 16,  // "," between digits
    Hexadecimal = 32,
    Integer = Blanks | Sign,
    Float = Blanks | Sign | Point | Exponent | Thousands,
};
constexpr NumberStyle operator|(NumberStyle a, NumberStyle b) {
    return static_cast<NumberStyle>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool Has(NumberStyle style, NumberStyle part) {
    return (static_cast<int>(style) & static_cast<int>(part)) != 0;
}

// Reads a value from the whole text: TryParse<int>("12"). There is one for integers, float, double, bool
// ("true" and "false" in any case), and, beside the type, for Guid, TimeSpan, DateTime and DateTimeOffset.
template <class T>
std::optional<T> TryParse(std::string_view text);
template <>
std::optional<int32_t> TryParse<int32_t>(std::string_view text);
template <>
std::optional<uint32_t> TryParse<uint32_t>(std::string_view text);
template <>
std::optional<int64_t> TryParse<int64_t>(std::string_view text);
template <>
std::optional<uint64_t> TryParse<uint64_t>(std::string_view text);
template <>
std::optional<float> TryParse<float>(std::string_view text);
template <>
std::optional<double> TryParse<double>(std::string_view text);
template <>
std::optional<bool> TryParse<bool>(std::string_view text);

std::optional<int32_t> TryParseInt(std::string_view text, NumberStyle style);
std::optional<int64_t> TryParseLong(std::string_view text, NumberStyle style);
std::optional<float> TryParseFloat(std::string_view text, NumberStyle style);
std::optional<double> TryParseDouble(std::string_view text, NumberStyle style);

[[noreturn]] void ThrowUnreadable(std::string_view text, bool isForNumber);

// Throws FormatException, or OverflowException for a number that doesn't fit.
template <class T>
T Parse(std::string_view text) {
    auto value = TryParse<T>(text);
    if (!value) ThrowUnreadable(text, std::is_arithmetic_v<T> && !std::is_same_v<T, bool>);
    return *std::move(value);
}

// "(x,y)" or "x,y". Parts that are no numbers, or missing, count as 0.
std::pair<float, float> ParseFloatPair(std::string_view text);

// The text of a value, in the form that a format asks for.
//
// A bool is "True" or "False". Numbers: "N0" 1,234 - "D2" 07 - "F1" 0.5 - "X4" 00FF - "E2" - "P0" - "R"
// shortest text that reads back - or a picture of the digits such as "00", "0.0#", "#,##0;(#)". Without a
// format float shows 7 significant digits and double
// 15. A format that makes no sense throws FormatException.
std::string ToText(double value, std::string_view format = {});
std::string ToText(float value, std::string_view format = {});
std::string IntegerText(bool isNegative, uint64_t magnitude, int bytes, std::string_view format);
template <std::integral T>
std::string ToText(T value, std::string_view format = {}) {
    if constexpr (std::is_same_v<T, bool>) {
        return value ? "True" : "False";
    } else if constexpr (std::is_same_v<T, char>) {
        return std::string(1, value);
    } else {
        const bool isNegative = value < T{0};
        const auto bits = static_cast<uint64_t>(value);
        return IntegerText(isNegative, isNegative ? 0 - bits : bits, sizeof(T), format);
    }
}

// The shortest text that reads back as the same number.
std::string ToShortestText(float value);
std::string ToShortestText(double value);

}  // namespace platform
