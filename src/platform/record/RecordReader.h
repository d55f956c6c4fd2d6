/*
 * Turns the values that a source's Node hands out into C++ values laid out as a ValueType
 * describes. Read() first tries the direct calls for common shapes, then asks Next() for the token
 * and chooses by shape; records, lists and maps come back to Read() for their parts. One reader
 * serves a whole value, because the depth left, the memory left and the field to name in errors
 * are shared by all its levels. A failure leaves as the source's own exception, and the target may
 * then be filled in part.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <new>
#include <string>
#include <string_view>

#include "platform/object/Exception.h"
#include "platform/record/Json.h"
#include "platform/record/Value.h"
#include "platform/text/Number.h"

// The one way from a text format into described values; the formats differ only in their source. Include it
// from the sources that read a format.
namespace platform::detail {

enum class Token : uint8_t { Null, Bool, Number, Text, List, Map, Bytes };

// kind tells which member of the union holds the value: integer for Signed, large for Unsigned,
// real for both Float and Double.
struct Number {
    enum Kind : uint8_t { Signed, Unsigned, Float, Double } kind;
    union {
        int64_t integer;
        uint64_t large;  // only above the largest signed one
        double real;
    };
    static Number Of(int64_t value) { return {.kind = Signed, .integer = value}; }
    // Whatever fits goes in as Signed, so 5 has one form whatever type it came from, and only
    // values from 2^63 up become Unsigned.
    static Number Of(uint64_t value) {
        if (value <= INT64_MAX) return Of(static_cast<int64_t>(value));
        return {.kind = Unsigned, .large = value};
    }
    // Widened to double but marked as Float, so that TextOf() can narrow it again and write it
    // with a float's digits.
    static Number Of(float value) { return {.kind = Float, .real = value}; }
    static Number Of(double value) { return {.kind = Double, .real = value}; }
    // Relies on Float and Double standing last in Kind.
    bool IsReal() const { return kind >= Float; }
    double Real() const {
        return kind == Signed     ? static_cast<double>(integer)
               : kind == Unsigned ? static_cast<double>(large)
                                  : real;
    }
};

// A text that is wholly a number, blanks around it aside.
bool ParseNumber(std::string_view text, Number& number);
std::string TextOf(const Number& number);

// Elements are larger than their text, up to a record of many fields that is written as "{}". A short text
// that would fill the memory with them is refused.
constexpr size_t MostMemoryFor(size_t textSize, size_t most) {
    // 16 MiB for any text and 48 bytes more for each byte of it, but no more than most: a text of
    // 1000 bytes may fill 16,777,216 + 48,000 = 16,825,216 bytes.
    return std::min(most, (size_t{16} << 20) + 48 * textSize);
}

// A value that stands as a text in another one. Gives what is left of the memory.
size_t ReadNestedJson(const ValueType& type, void* target, std::string_view text, const JsonReading& how);

// Source: has the Node that stands for the next value, and Fail(what), which throws the format's own
// exception. Node: Next() -> Token, Skip(), and for each token one call that takes the value: Bool(),
// GetNumber(), Text(), Bytes(), EachElement(take(Node&)), EachEntry(take(key, Node&)).
template <class Source>
class RecordReader {
public:
    using Node = typename Source::Node;

    RecordReader(Source& source, Keys keys, int maxDepth, size_t maxMemory)
        : _source(source), _keys(keys), _depthLeft(maxDepth), _memoryLeft(maxMemory) {}

    void Read(const ValueType& type, void* target, Node& node) {
        // When TryRead() gives false the node must still stand at the same value, because
        // ReadAnyForm() starts on it afresh.
        if (!TryRead(type, target, node)) ReadAnyForm(type, target, node);
    }
    size_t MemoryLeft() const { return _memoryLeft; }

private:
    // The forms that nearly all values have.
    bool TryRead(const ValueType& type, void* target, Node& node) {
        switch (type.shape) {
            case Shape::Text:
                return node.TryText(*static_cast<std::string*>(target));
            case Shape::Int64:
                return node.TryInteger(*static_cast<int64_t*>(target));
            case Shape::Int32: {
                int64_t number;
                if (!node.TryInteger(number)) return false;
                // 2147483648 is a good int64 but one too large here; a plain cast would turn it
                // into a negative number.
                if (!std::in_range<int32_t>(number)) {
                    node.Next();  // notes the place
                    Fail("the number is out of range");
                }
                *static_cast<int32_t*>(target) = static_cast<int32_t>(number);
                return true;
            }
            case Shape::Float: {
                double number;
                if (!node.TryReal(number)) return false;
                *static_cast<float*>(target) = static_cast<float>(number);
                return true;
            }
            case Shape::Bool:
                return node.TryBool(*static_cast<bool*>(target));
            default:
                return false;
        }
    }

    void ReadAnyForm(const ValueType& type, void* target, Node& node) {
        // Next() may be asked more than once for one value: ReadStored() asks again, and an
        // Optional sends the same node back through Read(). So it must not use the value up.
        const auto token = node.Next();
        // Stored handles null in ReadStored(), and Any keeps null as a value of its own. For every
        // other shape null ends here, so a number field that gets null keeps what it had.
        if (token == Token::Null && type.shape != Shape::Stored && type.shape != Shape::Any) {
            node.Skip();
            return Clear(type, target);
        }
        switch (type.shape) {
            case Shape::Bool:
                *static_cast<bool*>(target) = ReadBool(node, token);
                return;
            case Shape::Int8:
                return ReadInteger<int8_t>(target, node, token);
            case Shape::UInt8:
                return ReadInteger<uint8_t>(target, node, token);
            case Shape::Int16:
                return ReadInteger<int16_t>(target, node, token);
            case Shape::UInt16:
                return ReadInteger<uint16_t>(target, node, token);
            case Shape::Int32:
                return ReadInteger<int32_t>(target, node, token);
            case Shape::UInt32:
                return ReadInteger<uint32_t>(target, node, token);
            case Shape::Int64:
                return ReadInteger<int64_t>(target, node, token);
            case Shape::UInt64:
                return ReadInteger<uint64_t>(target, node, token);
            case Shape::Float:
                *static_cast<float*>(target) = static_cast<float>(ReadNumber(node, token).Real());
                return;
            case Shape::Double:
                *static_cast<double*>(target) = ReadNumber(node, token).Real();
                return;
            case Shape::Text:
                return ReadText(*static_cast<std::string*>(target), node, token);
            case Shape::Enum:
                return ReadEnum(type, target, node, token);
            case Shape::Any:
                return ReadAny(*static_cast<Value*>(target), node, token);
            case Shape::Record:
                if (token == Token::Map) return ReadRecord(type.record(), target, node);
                return ReadNested(type, target, node, token);
            case Shape::List:
                if (token == Token::List || token == Token::Bytes) return ReadList(type, target, node, token);
                return ReadNested(type, target, node, token);
            case Shape::Map:
                if (token == Token::Map) return ReadMap(type, target, node);
                return ReadNested(type, target, node, token);
            case Shape::Optional:
                // An optional is read as a container of at most one element; null has already
                // emptied it above.
                return AddElement(type, target, node);
            case Shape::Stored:
                return ReadStored(type, target, node);
        }
    }

    // One level deeper for as long as it lives.
    class Level {
    public:
        explicit Level(RecordReader& reader) : _reader(reader) {
            // With a maxDepth of 100, a hundred levels may be open at once and the next one fails.
            // The limit keeps deeply nested input from using up the stack, as each level is a
            // recursion.
            if (_reader._depthLeft-- <= 0) _reader.Fail("nested too deeply");
        }
        ~Level() { ++_reader._depthLeft; }

    private:
        RecordReader& _reader;
    };

    [[noreturn]] void Fail(const char* what) {
        // Before any field has been matched there is no name to give. Afterwards the text starts
        // with the field matched last, as in "Character.Rank: expected a number".
        if (!_field) _source.Fail(what);
        _source.Fail(std::string(_record->Name()) + "." + std::string(_field->name) + ": " + what);
    }

    void Charge(size_t bytes) {
        // Compared before subtracting, since size_t would wrap round to a huge allowance.
        if (bytes > _memoryLeft) Fail("too many elements");
        _memoryLeft -= bytes;
    }

    // Null empties what can be empty; other values stay as they are.
    void Clear(const ValueType& type, void* target) {
        if (type.shape == Shape::Text) static_cast<std::string*>(target)->clear();
        if (type.elements) type.elements->clear(target);
    }

    void ReadRecord(const RecordType& record, void* target, Node& node) {
        const Level level(*this);
        // Ignoring the first letter's case is a shortcut that holds only while no two fields have
        // names alike. With both "id" and "Id" in a record it could take the wrong one.
        const bool anyFirstLetter = _keys != Keys::Exact && !record.HasSimilarNames();
        // The field after the one matched last. Input written in the order of the declaration is
        // matched against it alone, without a search by hash.
        const auto* expected = record.Fields().data();
        const auto* const end = expected + record.Fields().size();
        const auto isExpected = [&](const char* text) {
            return expected != end && expected->quoted.StandsAt(text, anyFirstLetter);
        };
        const auto readField = [&](std::string_view key, Node& value) {
            // A key without data means that isExpected has just said yes, so the expected field is
            // taken unseen. A source must therefore pass any other key, even an empty one, with a
            // data() that isn't null; otherwise end could be taken for a field.
            const auto* field = key.data() ? record.Match(key, _keys, expected) : expected;
            // An unknown key is passed over and expected stays, so one extra entry doesn't put the
            // following fields out of step. Fields without an entry keep their values.
            if (!field) return value.Skip();
            expected = field + 1;
            // Set before the value is read, so that a failure inside it can name this field.
            _record = &record;
            _field = field;
            Read(*field->type, field->In(target), value);
        };
        node.EachEntry(readField, isExpected);
    }

    void ReadList(const ValueType& type, void* target, Node& node, Token token) {
        const Level level(*this);
        // A list is replaced, unlike a map, whose entries are added to.
        type.elements->clear(target);
        if (token == Token::Bytes) {
            // Bytes fit only a list of uint8_t; they are added one by one, with a key function
            // that does nothing because a list has no keys.
            if (type.element->shape != Shape::UInt8) Fail("expected a list");
            for (const auto byte : node.Bytes()) {
                Charge(1);
                type.elements->add(
                    target, [](void*) {}, [&](void* e) { *static_cast<uint8_t*>(e) = byte; });
            }
            return;
        }
        node.EachElement([&](Node& element) { AddElement(type, target, element); });
    }

    void AddElement(const ValueType& type, void* target, Node& node) {
        // Paid before the element is made, so the limit stops a flood of small elements before
        // their memory is taken.
        Charge(type.element->size);
        // With append the element is read right in its place in the container. Without it, add
        // decides where the element lives and calls back to have it filled.
        if (type.elements->append) return Read(*type.element, type.elements->append(target), node);
        type.elements->add(
            target, [](void*) {}, [&](void* element) { Read(*type.element, element, node); });
    }

    // Entries come on top of those that the map has.
    void ReadMap(const ValueType& type, void* target, Node& node) {
        const Level level(*this);
        node.EachEntry([&](std::string_view key, Node& value) {
            Charge(type.key->size + type.element->size);
            // The key is always text here, whatever its type, and is parsed by the plain text
            // reader. That one throws FormatException, which OwnErrors() turns into the source's
            // exception.
            type.elements->add(
                target, [&](void* newKey) { OwnErrors([&] { platform::ReadText(*type.key, newKey, key); }); },
                [&](void* element) { Read(*type.element, element, value); });
        });
    }

    void ReadStored(const ValueType& type, void* target, Node& node) {
        if (node.Next() == Token::Null) {
            node.Skip();
            return Clear(type, target);
        }
        OwnErrors([&] { AddElement(type, target, node); });
    }

    // Failures of other readers become this format's own, with the name of the field.
    template <class F>
    void OwnErrors(F&& read) {
        try {
            // The order of the handlers matters. bad_alloc is a std::exception too, but running
            // out of memory is no fault of the input and passes unchanged. An exception of the
            // source's own type already has its text, and going through Fail() again would put the
            // field's name in front twice.
            read();
        } catch (const std::bad_alloc&) {
            throw;
        } catch (const std::exception& e) {
            if (dynamic_cast<const typename Source::Error*>(&e)) throw;
            Fail(e.what());
        }
    }

    // A record, list or map that stands as a text with JSON in it.
    void ReadNested(const ValueType& type, void* target, Node& node, Token token) {
        if (token != Token::Text) Fail(type.shape == Shape::List ? "expected a list" : "expected an object");
        const Level level(*this);
        const std::string text(node.Text());
        // An empty text counts as nothing there, like null.
        if (text.empty()) return Clear(type, target);
        OwnErrors([&] {
            // The inner reader gets the depth and memory still left and hands back the rest of the
            // memory. Text within text within text thus counts against the same limits as plain
            // nesting.
            _memoryLeft = ReadNestedJson(type, target, text, {_keys, _depthLeft, _memoryLeft});
        });
    }

    bool ReadBool(Node& node, Token token) {
        if (token == Token::Bool) return node.Bool();
        // Zero is false and any other number true, 0.5 included.
        if (token == Token::Number) return node.GetNumber().Real() != 0;
        if (token == Token::Text) {
            if (const auto value = TryParse<bool>(node.Text())) return *value;
        }
        Fail("expected true or false");
    }

    Number ReadNumber(Node& node, Token token) {
        if (token == Token::Number) return node.GetNumber();
        Number number;
        // Numbers may come as text: "12" is taken like 12, and a text that is no number falls
        // through to the failure.
        if (token == Token::Text && ParseNumber(node.Text(), number)) return number;
        Fail("expected a number");
    }

    template <class T>
    void ReadInteger(void* target, Node& node, Token token) {
        *static_cast<T*>(target) = ToInteger<T>(ReadNumber(node, token));
    }

    template <class T>
    T ToInteger(const Number& number) {
        if (number.kind == Number::Signed) {
            if (std::in_range<T>(number.integer)) return static_cast<T>(number.integer);
        } else if (number.kind == Number::Unsigned) {
            if (std::in_range<T>(number.large)) return static_cast<T>(number.large);
        } else if (number.real == std::trunc(number.real)) {
            // The upper bound is left out because 2^63 is a double but no int64_t, and casting it
            // would be undefined.
            if (number.real >= -0x1p63 && number.real < 0x1p63)
                return ToInteger<T>(Number::Of(static_cast<int64_t>(number.real)));
        } else {
            Fail("expected a whole number");
        }
        Fail("the number is out of range");
    }

    void ReadText(std::string& target, Node& node, Token token) {
        if (token == Token::Text)
            target = node.Text();
        else if (token == Token::Number)
            target = TextOf(node.GetNumber());
        else if (token == Token::Bool)
            target = node.Bool() ? "True" : "False";
        else
            Fail("expected a text");
    }

    void ReadEnum(const ValueType& type, void* target, Node& node, Token token) {
        // A name needs the enumeration's description. Anything else, such as a number, is read as
        // the underlying integer type, with its range check.
        if (token == Token::Text && type.enumeration) return SetEnum(type, target, node.Text());
        Read(*type.element, target, node);
    }

    void SetEnum(const ValueType& type, void* target, std::string_view text) {
        const auto value = type.enumeration().Parse(text);
        if (!value) Fail("no such member");
        // Only the width counts: the cast to a signed type keeps the bits, so 200 in a one-byte
        // unsigned enumeration is stored as -56, the same byte 0xC8.
        switch (type.size) {
            case 1:
                *static_cast<int8_t*>(target) = static_cast<int8_t>(*value);
                return;
            case 2:
                *static_cast<int16_t*>(target) = static_cast<int16_t>(*value);
                return;
            case 4:
                *static_cast<int32_t*>(target) = static_cast<int32_t>(*value);
                return;
            default:
                *static_cast<int64_t*>(target) = *value;
        }
    }

    void ReadAny(Value& target, Node& node, Token token) {
        switch (token) {
            case Token::Null:
                node.Skip();
                target = nullptr;
                return;
            case Token::Bool:
                target = node.Bool();
                return;
            case Token::Number:
                target = node.GetAny();
                return;
            case Token::Text:
                target = node.Text();
                return;
            case Token::Bytes: {
                const auto bytes = node.Bytes();
                target = Value::Bytes(bytes.begin(), bytes.end());
                return;
            }
            case Token::List: {
                const Level level(*this);
                // Built aside and moved in at the end, so target changes only once the whole list
                // has been read.
                Value::List list;
                node.EachElement([&](Node& element) {
                    Charge(sizeof(Value));
                    ReadAny(list.emplace_back(), element, element.Next());
                });
                target = std::move(list);
                return;
            }
            case Token::Map: {
                const Level level(*this);
                PropertyMap map;
                node.EachEntry([&](std::string_view key, Node& value) {
                    Charge(sizeof(PropertyMap::Entry));
                    Value element;
                    // Copied before the value is read, so that the name doesn't depend on the
                    // source's text while the node moves on.
                    const std::string name(key);
                    ReadAny(element, value, value.Next());
                    map[name] = std::move(element);
                });
                target = std::move(map);
            }
        }
    }

    Source& _source;
    Keys _keys;
    int _depthLeft;
    size_t _memoryLeft;
    // Neither pointer is owned; the descriptions must outlive the reader.
    const RecordType* _record = nullptr;  // what is being read, for the error's text
    const Field* _field = nullptr;
};

}  // namespace platform::detail
