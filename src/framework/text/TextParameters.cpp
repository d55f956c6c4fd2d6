/*
 * Turns short texts from data into values and back: operators, booleans, option lists, numbers and
 * sizes. The public functions are thin; the templates above them do the work once for both number
 * types. Input that can't be read never throws by a check made here: an unknown operator compares
 * as false, an unknown boolean gives nullopt, and a value that is no number is dropped.
 */
#include "framework/text/TextParameters.h"

#include <cmath>

#include "platform/math/Rounding.h"
#include "platform/text/Format.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"

namespace game {

namespace {

enum class Comparison { Equal, NotEqual, Greater, GreaterOrEqual, Less, LessOrEqual };

std::optional<Comparison> FindComparison(std::string_view op) {
    static constexpr std::pair<std::string_view, Comparison> c_operators[] = {
        {"=", Comparison::Equal},
        {"==", Comparison::Equal},
        {"eq", Comparison::Equal},
        {"!=", Comparison::NotEqual},
        {"<>", Comparison::NotEqual},
        {"ne", Comparison::NotEqual},
        {">", Comparison::Greater},
        {"gt", Comparison::Greater},
        {">=", Comparison::GreaterOrEqual},
        {"ge", Comparison::GreaterOrEqual},
        {"<", Comparison::Less},
        {"lt", Comparison::Less},
        {"<=", Comparison::LessOrEqual},
        {"le", Comparison::LessOrEqual},
    };
    // The match is exact, so "EQ" or " =" finds nothing.
    for (const auto& [name, comparison] : c_operators) {
        if (name == op) return comparison;
    }
    return std::nullopt;
}

template <class T>
bool Compare(T a, std::string_view op, T b) {
    const auto comparison = FindComparison(op);
    // An unknown operator is false whatever the values are, so swapping in the opposite operator
    // isn't the same as negating the result.
    if (!comparison) return false;
    switch (*comparison) {
        case Comparison::Equal:
            return a == b;
        case Comparison::NotEqual:
            return a != b;
        case Comparison::Greater:
            return a > b;
        case Comparison::GreaterOrEqual:
            return a >= b;
        case Comparison::Less:
            return a < b;
        case Comparison::LessOrEqual:
            return a <= b;
    }
    return false;
}

template <class T>
HashMap<std::string, T> Convert(const OptionParams& before) {
    HashMap<std::string, T> converted;
    for (const auto& [key, value] : before) {
        // Keys whose value can't be read are absent from the result, not 0.
        if (const auto number = TryParse<T>(value)) converted.Set(key, *number);
    }
    return converted;
}

template <class T>
std::string Truncate(T value, int digits) {
    if (digits < 0) return {};
    T factor = 1;
    for (int i = 0; i < digits; ++i) factor *= 10;
    // 1.239 with 2 digits: times 100 is 123.9, cut to 123, divided to 1.23 and written with "f2".
    // The division is done in double for a float too.
    return ToText(static_cast<double>(std::trunc(value * factor)) / factor, "f" + std::to_string(digits));
}

}  // namespace

// Both values must have the same type: an int64_t with a double fits neither overload better and
// doesn't compile.
bool CompareValue(int64_t val1, std::string_view op, int64_t val2) { return Compare(val1, op, val2); }
bool CompareValue(double val1, std::string_view op, double val2) { return Compare(val1, op, val2); }

std::optional<bool> String2Bool(std::string_view text) {
    if (text == "1") return true;
    if (text == "0") return false;
    const auto lower = ToLower(text);
    if (lower == "true") return true;
    if (lower == "false") return false;
    return std::nullopt;
}

OptionParams DecodeGeneralStrOptionParam(std::string_view paramStr, char delimiterSplit,
                                         char delimiterParam) {
    OptionParams params;
    if (paramStr.empty()) return params;
    for (const auto item : Split(paramStr, std::string_view(&delimiterSplit, 1))) {
        // Only the first delimiter splits: "a=b=c" gives the key "a" and the value "b=c". Without
        // one, substr(0, npos) makes the whole item the key.
        const auto at = item.find(delimiterParam);
        const auto value = at == std::string_view::npos ? std::string_view() : item.substr(at + 1);
        params.Set(std::string(Trim(item.substr(0, at))), std::string(Trim(value)));
    }
    return params;
}

std::string EncodeGeneralStrOptionParam(const OptionParams& params, char delimiterSplit,
                                        char delimiterParam) {
    std::string text;
    for (const auto& [key, value] : params) {
        if (key.empty()) continue;
        if (!text.empty()) text += delimiterSplit;
        // Nothing is escaped. To decode to the same pairs, a key must hold neither delimiter and a
        // value no delimiterSplit.
        text += key + delimiterParam + value;
    }
    return text;
}

HashMap<std::string, int> DictionaryValueToInt(const OptionParams& before) { return Convert<int>(before); }
HashMap<std::string, float> DictionaryValueToFloat(const OptionParams& before) {
    return Convert<float>(before);
}

std::string TruncateString(double value, int digits) { return Truncate(value, digits); }
std::string TruncateString(float value, int digits) { return Truncate(value, digits); }

std::string GetBytesSizeText(int64_t size, bool about) {
    const double kb = static_cast<double>(size) / 1024, mb = kb / 1024, gb = mb / 1024;
    if (about) {
        const double rounded = RoundHalfAwayFromZero(gb, 2);
        // Rounding comes before the test: 917 MB is 0.8955 GB, becomes 0.9 and is shown in GB,
        // while 916 MB becomes 0.89 and stays in MB.
        if (rounded >= 0.9) return Format("{0:0.0#}GB", rounded);
        return Format("{0:0.0}MB", std::max(RoundHalfAwayFromZero(mb, 1), 1.0));
    }
    if (size < 1024) return Format("{0}Bytes", size);
    if (size < 1'048'576) return Format("{0:0.0}KB", kb);
    if (size < 1'073'741'824) return Format("{0:0.0}MB", mb);
    return Format("{0:0.0#}GB", gb);
}

}  // namespace game
