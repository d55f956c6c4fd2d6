/*
 * Holds the filling of placeholders and the writing and reading of numbers to fixed results. Two
 * pairs of functions differ only in how they fail: Format throws where FormatLeniently leaves the
 * faulty part as text, and Parse throws where TryParse returns nothing. The writing tests make
 * their texts while the table is built and compare them in a loop afterwards, so an exception in
 * one row ends the test before the first comparison.
 */
#include "platform/text/Format.h"

#include <gtest/gtest.h>

#include <cmath>
#include <optional>

#include "platform/object/Exception.h"
#include "platform/text/DateTime.h"
#include "platform/text/Guid.h"

namespace platform {
namespace {

// The value of Right differs from its position, so the D2 case shows that the value is written.
ENUM(Side, Left, Right = 5);

TEST(Format, FillsPlaceholdersInTheirOrderAndForm) {
    const DateTime date(2024, 5, 1, 9, 8, 7);
    // A positive width aligns right and a negative one left. Width counts characters, not bytes: い
    // takes three bytes but gets three blanks to fill four places. An empty optional writes
    // nothing, and doubled braces stand for one.
    const std::pair<std::string, std::string> cases[] = {
        {Format("{1}-{0}-{1}", "a", std::string("b")), "b-a-b"},
        {Format("+{0:N0} ({1:D2})", 1234567, 5), "+1,234,567 (05)"},
        {Format("{{{0}}}", 1), "{1}"},
        {Format("[{0,5}|{0,-5}|{1,4}]", "ab", "い"), "[   ab|ab   |   い]"},
        {Format("{0}{1}{2}", true, 'c', std::optional<int>()), "Truec"},
        {Format("?timestamp={0:yyyyMMddHHmmss}", date), "?timestamp=20240501090807"},
        {Format(R"({0:hh\:mm\:ss})", TimeSpan(1, 2, 3, 4)), "02:03:04"},
        {Format("{0:N}", Guid()), "00000000000000000000000000000000"},
        {Format("{0} {0:D2}", Side::Right), "Right 05"},
        {Format("nothing to fill"), "nothing to fill"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST(Format, RefusesAWrongPlaceholderUnlessThePatternComesFromOutside) {
    // The only argument is 7, so {1} points at nothing. The lenient form leaves such a placeholder
    // as it is and still fills the good ones beside it. Where just the format is unknown, as in
    // {0:Q}, it writes the plain value.
    const std::pair<const char*, const char*> cases[] = {
        {"{1}", "{1}"},
        {"{", "{"},
        {"a}b", "a}b"},
        {"{name} {0}", "{name} 7"},
        {"{0", "{0"},
        {"{0:N0", "{0:N0"},
        {"{-1}", "{-1}"},
        {"{0:Q} left", "7 left"},
        {"{0,}", "{0,}"},
        {"{}", "{}"},
        {"{99999999999}", "{99999999999}"},
        {"{0,90000}", "{0,90000}"},
    };
    for (const auto& [pattern, lenient] : cases) {
        EXPECT_THROW(Format(pattern, 7), FormatException) << pattern;
        EXPECT_EQ(FormatLeniently(pattern, 7), lenient);
    }
}

TEST(NumberText, WritesEveryFormatAsThePlayerKnowsIt) {
    // Halves are rounded away from zero by their decimal digits: 2.675 gives 2.68 although the
    // stored double is slightly smaller. A value that rounds to zero loses its minus sign. In a
    // pattern, each comma right before the point divides by a thousand, so "0,,.0" turns 1234567
    // into 1.2. Sections parted by semicolons serve positive, negative and zero values, and -0.1
    // under "0;(0)" uses the first because it rounds to 0.
    const std::pair<std::string, const char*> cases[] = {
        {ToText(-1234567, "N0"), "-1,234,567"},
        {ToText(7, "00\\"), "07"},
        {ToText(-5, "D3"), "-005"},
        {ToText(7, "d4"), "0007"},
        {ToText(255, "X4"), "00FF"},
        {ToText(-1, "x"), "ffffffff"},
        {ToText(INT64_MIN), "-9223372036854775808"},
        {ToText(UINT64_MAX, "N0"), "18,446,744,073,709,551,615"},
        {ToText(3, "F1"), "3.0"},
        {ToText(0.25, "F1"), "0.3"},
        {ToText(2.675, "F2"), "2.68"},
        {ToText(-0.04, "F1"), "0.0"},
        {ToText(999.96, "F1"), "1000.0"},
        {ToText(1234.5, "N"), "1,234.50"},
        {ToText(0.1234, "P1"), "12.3 %"},
        {ToText(12345.678, "E2"), "1.23E+004"},
        {ToText(7, "00"), "07"},
        {ToText(123, "00"), "123"},
        {ToText(1.0, "0.0#"), "1.0"},
        {ToText(1.256, "0.0#"), "1.26"},
        {ToText(1.5f, "0.###"), "1.5"},
        {ToText(-2.0f, "0.###"), "-2"},
        {ToText(0.0004, "0.###"), "0"},
        {ToText(9.5, "00.00"), "09.50"},
        {ToText(0.05, "0.00"), "0.05"},
        {ToText(1234567.891, "#,##0.##"), "1,234,567.89"},
        {ToText(12, "#,##0"), "12"},
        {ToText(1234567, "0,,.0"), "1.2"},
        {ToText(0, "#"), ""},
        {ToText(0.125, "0%"), "13%"},
        {ToText(12.3, ".00"), "12.30"},
        {ToText(-5, "+0;-0;none"), "-5"},
        {ToText(5, "+0;-0;none"), "+5"},
        {ToText(0, "+0;-0;none"), "none"},
        {ToText(-0.1, "0;(0)"), "0"},
        {ToText(12, "'No.'0\\0"), "No.120"},
        {ToText(12, "00-00"), "00-12"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
    // D is for whole numbers only, so a double is refused even though the format exists.
    EXPECT_THROW(ToText(1.5, "D2"), FormatException);
    EXPECT_THROW(ToText(1, "Q"), FormatException);
}

TEST(NumberText, ShowsSevenOrFifteenDigitsOrTheShortestThatReadBack) {
    // ToText shows up to seven digits of a float and fifteen of a double, which hides errors such
    // as 0.1 + 0.2. Larger numbers change to an exponent: 12345678.0f has eight digits and becomes
    // 1.234568E+07. ToShortestText and the format R write as many digits as are needed to read the
    // same value back.
    const std::pair<std::string, const char*> cases[] = {
        {ToText(2.9999998f), "3"},
        {ToText(0.1f + 0.2f), "0.3"},
        {ToText(1234567.0f), "1234567"},
        {ToText(12345678.0f), "1.234568E+07"},
        {ToText(0.0001), "0.0001"},
        {ToText(0.00001), "1E-05"},
        {ToText(0.1 + 0.2), "0.3"},
        {ToText(3.0000000000000004), "3"},
        {ToText(123456789012345.0), "123456789012345"},
        {ToText(1e15), "1E+15"},
        {ToText(-0.0), "0"},
        {ToText(std::nan("")), "NaN"},
        {ToText(-HUGE_VAL), "-Infinity"},
        {ToShortestText(0.1 + 0.2), "0.30000000000000004"},
        {ToShortestText(0.1f), "0.1"},
        {ToShortestText(16777216.0f), "16777216"},
        {ToText(1.0f / 3, "R"), "0.33333334"},
        {ToShortestText(1e300), "1E+300"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST(Number, ReadsBlanksSignsAndThousandsSeparators) {
    EXPECT_EQ(TryParse<int>(" -12\n"), -12);
    EXPECT_EQ(TryParse<int>("+7"), 7);
    EXPECT_EQ(TryParse<double>(" 1,234.5e1 "), 12345.0);
    EXPECT_EQ(TryParse<float>(".5"), 0.5f);
    EXPECT_EQ(TryParse<float>("5."), 5.0f);
    // A value too small for a double becomes zero, while one too large, such as 1e999 below, gives
    // no result.
    EXPECT_EQ(TryParse<double>("1e-999"), 0.0);
    // Whole numbers take thousands separators only when the style asks for them; the plain call
    // below refuses the same text.
    EXPECT_EQ(TryParseInt("1,234", NumberStyle::Integer | NumberStyle::Thousands), 1234);
    // Hexadecimal digits are taken as the bits of the int, so all ones mean -1.
    EXPECT_EQ(TryParseInt("FFFFFFFF", NumberStyle::Hexadecimal), -1);
    EXPECT_EQ(TryParse<bool>(" TRUE "), true);
    for (const char* text : {"", " ", "-", "1,234", "1.0", "1 2", "0x5", "- 5", "2147483648", "1e3", "１"}) {
        EXPECT_EQ(TryParse<int>(text), std::nullopt) << text;
    }
    // A comma may stand neither before the first digit nor after the point.
    for (const char* text : {"", ".", "1e", ",5", "1.5,0", "1..2", "1e999", "abc", "1f"}) {
        EXPECT_EQ(TryParse<double>(text), std::nullopt) << text;
    }
    // Within the range of a double but above the largest float, about 3.4e38.
    EXPECT_EQ(TryParse<float>("1e39"), std::nullopt);
    // Parse tells a number that is too large from a text that is no whole number.
    EXPECT_THROW(Parse<int>("2147483648"), OverflowException);
    EXPECT_THROW(Parse<int>("1.5"), FormatException);

    using Pair = std::pair<float, float>;
    EXPECT_EQ(ParseFloatPair("(1.5,-2)"), Pair(1.5f, -2.0f));
    // The brackets may be absent, values after the second are ignored, and an empty text gives
    // zeros.
    EXPECT_EQ(ParseFloatPair("3, 4, 5"), Pair(3.0f, 4.0f));
    EXPECT_EQ(ParseFloatPair(""), Pair(0.0f, 0.0f));
}

}  // namespace
}  // namespace platform
