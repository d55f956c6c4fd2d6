/*
 * Writes described values as plain text, compares records field by field and reads single values
 * from plain text. Writing sends each field through WriteValue() into a PlainTextSink, which
 * appends to one string. Reading wraps the text in a source whose only token is Text and lets
 * RecordReader do the conversions, so numbers, enumerations and nested JSON in plain text follow
 * the same rules as in the other formats.
 */
#include <cstring>
#include <ostream>
#include <span>

#include "platform/record/RecordReader.h"
#include "platform/record/RecordWriter.h"
#include "platform/text/Number.h"

namespace platform {

namespace detail {

// Widens an integer of 1, 2, 4 or 8 bytes and keeps its sign: the byte 0xFF gives -1 here and 255
// from ReadUnsigned(). Any other size is read as 8 bytes, so size must be the true one.
int64_t ReadSigned(const void* value, size_t size) {
    switch (size) {
        case 1:
            return *static_cast<const int8_t*>(value);
        case 2:
            return *static_cast<const int16_t*>(value);
        case 4:
            return *static_cast<const int32_t*>(value);
        default:
            return *static_cast<const int64_t*>(value);
    }
}

uint64_t ReadUnsigned(const void* value, size_t size) {
    switch (size) {
        case 1:
            return *static_cast<const uint8_t*>(value);
        case 2:
            return *static_cast<const uint16_t*>(value);
        case 4:
            return *static_cast<const uint32_t*>(value);
        default:
            return *static_cast<const uint64_t*>(value);
    }
}

std::string TextOf(const Number& number) {
    if (number.kind == Number::Signed) return std::to_string(number.integer);
    if (number.kind == Number::Unsigned) return std::to_string(number.large);
    // Narrowed again first: 0.1f held as a double is 0.10000000149..., and its shortest text as a
    // double would show those digits.
    if (number.kind == Number::Float) return ToShortestText(static_cast<float>(number.real));
    return ToShortestText(number.real);
}

bool ParseNumber(std::string_view text, Number& number) {
    // Integers are tried first because a double can't hold all of them above 2^53. "7" becomes
    // Signed, "9223372036854775808" is too large for that and becomes Unsigned, "1.5" becomes
    // Double. If nothing fits, number is left as it was.
    if (const auto integer = TryParse<int64_t>(text)) {
        number = Number::Of(*integer);
    } else if (const auto large = TryParse<uint64_t>(text)) {
        number = Number::Of(*large);
    } else if (const auto real = TryParse<double>(text)) {
        number = Number::Of(*real);
    } else {
        return false;
    }
    return true;
}

namespace {

// "Character { Id = a, Rank = 1, Skills = [x, y] }": enumerations by name, nothing for a missing value.
class PlainTextSink {
public:
    explicit PlainTextSink(std::string& text) : _text(text) {}

    void Null() {}
    void Bool(bool value) { _text += value ? "True" : "False"; }
    void Integer(int64_t value) { _text += std::to_string(value); }
    void Large(uint64_t value) { _text += std::to_string(value); }
    void Real(float value) { _text += ToText(value); }
    void Real(double value) { _text += ToText(value); }
    void Text(std::string_view text) { _text += text; }
    void Bytes(const Value::Bytes& bytes) { _text += std::to_string(bytes.size()) + " bytes"; }
    // Without a description the number itself is written. value carries the bits of an unsigned
    // one too, hence isSigned and the cast back.
    void Member(const EnumType* type, int64_t value, bool isSigned) {
        if (type)
            _text += type->Text(value);
        else if (isSigned)
            Integer(value);
        else
            Large(static_cast<uint64_t>(value));
    }
    void BeginRecord(const RecordType& record, size_t) {
        _text += record.Name();
        Begin(" { ");
    }
    void FieldName(std::string_view name) { Key(name); }
    void EndRecord() { End(" }"); }
    void BeginMap(size_t) { Begin("{ "); }
    void Key(std::string_view key) {
        // Fields and map entries both pass here, so the comma between them is set in one place.
        NextElement();
        (_text += key) += " = ";
    }
    void EndMap() { End(" }"); }
    void BeginList(size_t) { Begin("["); }
    void NextElement() {
        if (!_isFirst) _text += ", ";
        _isFirst = false;
    }
    void EndList() { End("]"); }

private:
    void Begin(std::string_view bracket) {
        _text += bracket;
        _isFirst = true;
    }
    // One flag is enough for all levels. Begin() sets it for the first element inside; after the
    // closing bracket the value just ended was itself an element outside, so whatever follows
    // there needs a comma, even after an empty "[]".
    void End(std::string_view bracket) {
        _text += bracket;
        _isFirst = false;
    }

    std::string& _text;
    bool _isFirst = true;
};

}  // namespace

std::string KeyText(const ValueType& type, const void* key) {
    std::string text;
    PlainTextSink sink(text);
    WriteValue(type, key, sink);
    return text;
}

}  // namespace detail

std::ostream& WriteRecord(std::ostream& out, const RecordType& type, const void* record) {
    // Collected first and sent in one piece, so a width set on the stream applies to the whole
    // record and not to its first part.
    std::string text;
    detail::PlainTextSink sink(text);
    sink.BeginRecord(type, type.Fields().size());
    for (const auto& field : type.Fields()) {
        sink.FieldName(field.name);
        detail::WriteValue(*field.type, field.In(record), sink);
    }
    sink.EndRecord();
    return out << text;
}

bool AreEqual(const RecordType& type, const void* a, const void* b) {
    for (const auto& field : type.Fields()) {
        const auto& value = *field.type;
        const auto* x = field.In(a);
        const auto* y = field.In(b);
        // Floating-point values are compared as numbers, not as bytes: 0.0 equals -0.0, and NaN
        // makes records unequal, even a record and itself. Types without an equal function are
        // compared by their bytes.
        const bool equal =
            value.shape == Shape::Record   ? AreEqual(value.record(), x, y)
            : value.shape == Shape::Float  ? *static_cast<const float*>(x) == *static_cast<const float*>(y)
            : value.shape == Shape::Double ? *static_cast<const double*>(x) == *static_cast<const double*>(y)
            : value.equal                  ? value.equal(x, y)
                                           : std::memcmp(x, y, value.size) == 0;
        if (!equal) return false;
    }
    return true;
}

namespace detail {

namespace {

// A text where any type may be wanted.
struct PlainTextSource {
    using Error = FormatException;
    // Each Try call declines, so every value goes on to the reader's general path, where Next()
    // offers Text. The calls for other tokens are there because the template names them; with this
    // Next() they aren't reached.
    struct Node {
        std::string_view text;
        Token Next() const { return Token::Text; }
        bool TryText(std::string&) const { return false; }
        bool TryInteger(int64_t&) const { return false; }
        bool TryReal(double&) const { return false; }
        bool TryBool(bool&) const { return false; }
        void Skip() {}
        std::string_view Text() const { return text; }
        bool Bool() const { return false; }
        Number GetNumber() const { return Number::Of(int64_t{0}); }
        Value GetAny() const { return text; }
        std::span<const uint8_t> Bytes() const { return {}; }
        template <class F>
        void EachElement(F&&) {}
        template <class F, class Expected = int>
        void EachEntry(F&&, Expected&& = {}) {}
    };
    [[noreturn]] void Fail(const std::string& what) { throw FormatException(what); }
};

}  // namespace

}  // namespace detail

void ReadText(const ValueType& type, void* target, std::string_view text) {
    if (type.shape == Shape::Text) {
        *static_cast<std::string*>(target) = text;
        return;
    }
    // An empty text makes an optional absent. Without this line the reader would add an element
    // and try to read the empty text into it.
    if (type.shape == Shape::Optional && text.empty()) return type.elements->clear(target);
    detail::PlainTextSource source;
    detail::PlainTextSource::Node node{text};
    // SIZE_MAX means no memory limit is set here; the depth of 100 and the lax keys matter for
    // records, lists and maps given as JSON.
    detail::RecordReader<detail::PlainTextSource>(source, Keys::AnyCase, 100, SIZE_MAX)
        .Read(type, target, node);
}

}  // namespace platform
