#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "platform/object/Exception.h"
#include "platform/record/Json.h"

namespace platform {

EXCEPTION(MsgPackException, FormatException);

struct MsgPackReading {
    Keys keys = Keys::AnyFirstLetter;
    int maxDepth = 100;
    size_t maxMemory = size_t{1} << 30;  // as for JSON
    bool takesNumberKeys = true;         // as the text of the number
    bool repairsTexts = false;           // what is no UTF-8 becomes U+FFFD instead of an error
};

void ReadMsgPack(const ValueType& type, void* target, std::span<const uint8_t> bytes,
                 const MsgPackReading& how);
std::vector<uint8_t> WriteMsgPack(const ValueType& type, const void* value, KeyStyle keys);

// Reads the first value in the bytes over what the target holds, by the rules of ReadJson.
template <class T>
void ReadMsgPack(std::span<const uint8_t> bytes, T& target, const MsgPackReading& how = {}) {
    ReadMsgPack(ValueTypeOf<T>(), &target, bytes, how);
}
template <class T>
T ReadMsgPack(std::span<const uint8_t> bytes, const MsgPackReading& how = {}) {
    T value{};
    ReadMsgPack(ValueTypeOf<T>(), &value, bytes, how);
    return value;
}

template <class T>
std::vector<uint8_t> WriteMsgPack(const T& value, KeyStyle keys = KeyStyle::Declared) {
    return WriteMsgPack(ValueTypeOf<T>(), &value, keys);
}

}  // namespace platform
