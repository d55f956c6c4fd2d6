/*
 * Walks a described value depth first and turns it into calls on a sink, which alone decides how
 * the text looks. WriteValue follows a ValueType and a bare address, while WriteAny follows the
 * kind that a Value holds at run time. WriteValue hands over to WriteAny where a shape is Any and
 * passes the depth along, so one limit spans both. Containers are opened with their count, then
 * each child is announced by a name, a key or NextElement before it is written, and the container
 * is closed last.
 */
#pragma once

#include <string>

#include "platform/record/Json.h"
#include "platform/record/Value.h"
#include "platform/record/ValueTypes.h"

// The one way from described values into a text format; the formats differ only in their sink. Include it
// from the sources that write a format.
//
// Sink: Null(), Bool(b), Integer(int64), Large(uint64), Real(float), Real(double), Text(view), Bytes(span),
// Member(enumeration or none, value), BeginRecord(record, count), FieldName(name), EndRecord(),
// BeginMap(count), Key(text), EndMap(), BeginList(count), NextElement(), EndList(). Where a format tells an
// optional text that is there from other texts: GivenText(view).
namespace platform::detail {

constexpr int maxWrittenDepth = 100;  // what lies deeper is written as null

// The first letter of a key in the wanted style; the rest stays as it is.
inline char FirstOfKey(char first, KeyStyle style) {
    // Only the ASCII capitals change: 'U' (85) becomes 'u' (117), while digits, underscores and
    // bytes of longer UTF-8 characters pass through.
    const bool lower = style == KeyStyle::LowerFirst && first >= 'A' && first <= 'Z';
    return lower ? static_cast<char>(first + ('a' - 'A')) : first;
}

inline bool IsAscii(std::string_view text) {
    // Gathers the bits of all bytes and tests once at the end. A byte above 0x7F leaves the top
    // bit set, which is negative in a signed char: 0x41 | 0xC3 = 0xC3. Empty text stays 0 and
    // counts as ASCII.
    char all = 0;
    for (const char c : text) all |= c;
    return all >= 0;
}

// The size in bytes picks the width to read, so callers pass type.size along with the address.
int64_t ReadSigned(const void* value, size_t size);
uint64_t ReadUnsigned(const void* value, size_t size);
std::string KeyText(const ValueType& type, const void* key);

template <class Sink>
void WriteAny(const Value& value, Sink& sink, int depth);

template <class Sink>
void WriteValue(const ValueType& type, const void* value, Sink& sink, int depth = 0) {
    // The outermost value has depth 0, so depth 100 is still written and 101 becomes null. This
    // also ends the walk when records lead back to themselves through pointers.
    if (depth > maxWrittenDepth) return sink.Null();
    // The casts below rest on the shape alone; nothing checks that the address really holds that
    // type.
    switch (type.shape) {
        case Shape::Bool:
            return sink.Bool(*static_cast<const bool*>(value));
        case Shape::Int8:
        case Shape::Int16:
        case Shape::Int32:
        case Shape::Int64:
            return sink.Integer(ReadSigned(value, type.size));
        case Shape::UInt8:
        case Shape::UInt16:
        case Shape::UInt32:
        case Shape::UInt64:
            // Unsigned numbers of every width arrive as Large, even small ones, so a sink must not
            // take Large to mean a big number.
            return sink.Large(ReadUnsigned(value, type.size));
        case Shape::Float:
            return sink.Real(*static_cast<const float*>(value));
        case Shape::Double:
            return sink.Real(*static_cast<const double*>(value));
        case Shape::Text:
            return sink.Text(*static_cast<const std::string*>(value));
        case Shape::Enum: {
            // The underlying type decides how the bytes are read: a single byte 0xFF is -1 as Int8
            // but 255 as UInt8.
            const bool isSigned = type.element->shape == Shape::Int8 || type.element->shape == Shape::Int16 ||
                                  type.element->shape == Shape::Int32 || type.element->shape == Shape::Int64;
            // An unsigned value above INT64_MAX turns negative in the int64_t, so the sink needs
            // isSigned to tell it from a truly negative member.
            return sink.Member(type.enumeration ? &type.enumeration() : nullptr,
                               isSigned ? ReadSigned(value, type.size)
                                        : static_cast<int64_t>(ReadUnsigned(value, type.size)),
                               isSigned);
        }
        case Shape::Any:
            return WriteAny(*static_cast<const Value*>(value), sink, depth);
        case Shape::Record: {
            const auto& record = type.record();
            sink.BeginRecord(record, record.Fields().size());
            for (const auto& field : record.Fields()) {
                sink.FieldName(field.name);
                WriteValue(*field.type, field.In(value), sink, depth + 1);
            }
            return sink.EndRecord();
        }
        case Shape::List:
            // The count goes out before the first element, for formats that put the length in
            // front; it must agree with what each visits.
            sink.BeginList(type.elements->count(value));
            type.elements->each(value, [&](const void*, const void* element) {
                sink.NextElement();
                WriteValue(*type.element, element, sink, depth + 1);
            });
            return sink.EndList();
        case Shape::Map:
            sink.BeginMap(type.elements->count(value));
            type.elements->each(value, [&](const void* key, const void* element) {
                // Text keys are passed on without a copy; other keys are first turned into text,
                // as Key takes nothing else.
                if (type.key->shape == Shape::Text)
                    sink.Key(*static_cast<const std::string*>(key));
                else
                    sink.Key(KeyText(*type.key, key));
                WriteValue(*type.element, element, sink, depth + 1);
            });
            return sink.EndMap();
        case Shape::Optional:
            // An empty optional ends here. One with a value is then handled like a stored value,
            // whose count is always 1.
            if (type.elements->count(value) == 0) return sink.Null();
            [[fallthrough]];
        case Shape::Stored:
            type.elements->each(value, [&](const void*, const void* element) {
                // Tested at compile time, so a sink without GivenText still compiles and gets the
                // text through the ordinary Text call. The return inside leaves only the lambda.
                if constexpr (requires { sink.GivenText(std::string_view()); }) {
                    if (type.shape == Shape::Optional && type.element->shape == Shape::Text)
                        return sink.GivenText(*static_cast<const std::string*>(element));
                }
                // The depth isn't raised, because an optional or stored value adds no level of its
                // own to the text.
                WriteValue(*type.element, element, sink, depth);
            });
            return;
    }
}

template <class Sink>
void WriteAny(const Value& value, Sink& sink, int depth) {
    if (depth > maxWrittenDepth) return sink.Null();
    // The kind is the index of the alternative held, so As with the matching type can't give null
    // and is dereferenced unchecked.
    switch (value.GetKind()) {
        case Value::Kind::Null:
            return sink.Null();
        case Value::Kind::Bool:
            return sink.Bool(*value.As<bool>());
        case Value::Kind::Int16:
        case Value::Kind::Int32:
        case Value::Kind::UInt32:
        case Value::Kind::Int64:
            // A uint32_t always fits an int64_t, so only UInt64 needs Large here, unlike in
            // WriteValue.
            return sink.Integer(value.ToInteger());
        case Value::Kind::UInt64:
            return sink.Large(*value.As<uint64_t>());
        case Value::Kind::Float:
            return sink.Real(*value.As<float>());
        case Value::Kind::Double:
            return sink.Real(*value.As<double>());
        case Value::Kind::Text:
            return sink.Text(*value.As<std::string>());
        case Value::Kind::Bytes:
            return sink.Bytes(*value.As<Value::Bytes>());
        case Value::Kind::Enum: {
            const auto& member = *value.As<Value::Member>();
            // The type is dereferenced unchecked, as a Value made from an enum always carries its
            // EnumType.
            return sink.Member(member.type, member.value, member.type->IsSigned());
        }
        case Value::Kind::List: {
            const auto& list = *value.As<Value::List>();
            sink.BeginList(list.size());
            for (const auto& element : list) {
                sink.NextElement();
                WriteAny(element, sink, depth + 1);
            }
            return sink.EndList();
        }
        case Value::Kind::Map: {
            const auto& map = *value.As<PropertyMap>();
            sink.BeginMap(map.Count());
            // Entries come in the order in which their keys were first added, so the text keeps
            // that order.
            for (const auto& [key, element] : map) {
                sink.Key(key);
                WriteAny(element, sink, depth + 1);
            }
            return sink.EndMap();
        }
    }
}

}  // namespace platform::detail
