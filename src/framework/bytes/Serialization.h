#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/file/Stream.h"
#include "platform/record/ValueTypes.h"

namespace game {

// Records in a stream and back, on any thread. False, or none, for a record that has no such form and for
// data that is no such record; a failure of the stream itself is thrown.
bool BinaryFormatterSerialize(Stream& stream, const platform::ValueType& type, const void* graph);
bool BinaryFormatterDeserialize(Stream& stream, const platform::ValueType& type, void* graph);
template <class T>
bool BinaryFormatterSerialize(Stream& stream, const T& graph) {
    return BinaryFormatterSerialize(stream, platform::ValueTypeOf<T>(), &graph);
}
template <class T>
std::optional<T> BinaryFormatterDeserialize(Stream& stream) {
    T graph{};
    if (!BinaryFormatterDeserialize(stream, platform::ValueTypeOf<T>(), &graph)) return std::nullopt;
    return graph;
}

// Fields are elements of their name, list items are called "_". Nothing outside the text is ever read.
bool XmlSerialize(Stream& stream, const platform::ValueType& type, const void* o);
bool XmlDeserialize(Stream& stream, const platform::ValueType& type, void* o);
template <class T>
bool XmlSerialize(Stream& stream, const T& o) {
    return XmlSerialize(stream, platform::ValueTypeOf<T>(), &o);
}
template <class T>
std::optional<T> XmlDeserialize(Stream& stream) {
    T o{};
    if (!XmlDeserialize(stream, platform::ValueTypeOf<T>(), &o)) return std::nullopt;
    return o;
}

}  // namespace game
