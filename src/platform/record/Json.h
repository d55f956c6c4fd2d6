#pragma once

#include <string>
#include <string_view>

#include "platform/object/Exception.h"
#include "platform/record/ValueTypes.h"

namespace platform {

EXCEPTION(JsonException, FormatException);

struct JsonReading {
    Keys keys = Keys::AnyCase;
    int maxDepth = 100;
    // For the elements of lists and maps, in bytes. A short text gets less.
    size_t maxMemory = size_t{1} << 30;
};

// How names are spelled when they become keys.
enum class KeyStyle : uint8_t { Declared, LowerFirst };

struct JsonWriting {
    KeyStyle keys = KeyStyle::Declared;
    bool asciiOnly = false;        // everything else as \uXXXX
    bool emptyTextIsNull = false;  // for receivers that tell "no text" from ""
    bool widensFloats = false;     // all digits of the double that a float becomes
    // Stand as texts, since JSON has no such numbers.
    std::string_view notANumber = "NaN";
    std::string_view infinity = "Infinity";
    std::string_view minusInfinity = "-Infinity";
};

void ReadJson(const ValueType& type, void* target, std::string_view text, const JsonReading& how);
std::string WriteJson(const ValueType& type, const void* value, const JsonWriting& how);

// Reads over what the target holds: keys that the text lacks keep their values. Keys without a field are left
// out, a comma before a closing bracket is accepted, and a record may also stand as a text with JSON in it.
template <class T>
void ReadJson(std::string_view text, T& target, const JsonReading& how = {}) {
    ReadJson(ValueTypeOf<T>(), &target, text, how);
}
template <class T>
T ReadJson(std::string_view text, const JsonReading& how = {}) {
    T value{};
    ReadJson(ValueTypeOf<T>(), &value, text, how);
    return value;
}

// One line without blanks, fields in their order, enumerations as numbers.
template <class T>
std::string WriteJson(const T& value, const JsonWriting& how = {}) {
    return WriteJson(ValueTypeOf<T>(), &value, how);
}

}  // namespace platform
