#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "framework/Platform.h"
#include "platform/collection/HashMap.h"

namespace game {

// Compares by an operator that master data names: "=", "==", "eq", "!=", "<>", "ne", ">", "gt", ">=", "ge",
// "<", "lt", "<=" or "le". False for any other.
bool CompareValue(int64_t val1, std::string_view op, int64_t val2);
bool CompareValue(double val1, std::string_view op, double val2);

std::optional<bool> String2Bool(std::string_view text);  // "1", "0", "true" and "false" in any case

// "key=value|key=value". Without "=" the value is empty; the last one of a key counts.
using OptionParams = HashMap<std::string, std::string>;
OptionParams DecodeGeneralStrOptionParam(std::string_view paramStr, char delimiterSplit = '|',
                                         char delimiterParam = '=');
std::string EncodeGeneralStrOptionParam(const OptionParams& params, char delimiterSplit = '|',
                                        char delimiterParam = '=');
HashMap<std::string, int> DictionaryValueToInt(const OptionParams& before);  // without what is no number
HashMap<std::string, float> DictionaryValueToFloat(const OptionParams& before);

std::string TruncateString(double value, int digits);  // cut towards zero, with exactly so many decimals
std::string TruncateString(float value, int digits);
std::string GetBytesSizeText(int64_t size, bool about);  // "1.5MB"; about: never below 1.0MB

}  // namespace game
