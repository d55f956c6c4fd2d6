/*
 * Turns JSON into values described by a ValueType and back. For reading, a borrowed Workplace
 * holds a padded copy of the text in brackets, simdjson walks it, and RecordReader fills the
 * target through JsonSource and its Node. If that fails and the text has commas before closing
 * brackets, these are blanked and the same buffer is read once more. For writing, WriteValue
 * drives a JsonSink that appends to one string. Mistakes found by JsonSource end as a
 * JsonException, with a line number where the text has several lines and the place is known.
 */
#include "platform/record/Json.h"

#include <simdjson.h>
#include <charconv>

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstring>
#include <memory>

#include "platform/record/RecordReader.h"
#include "platform/record/RecordWriter.h"
#include "platform/text/Text.h"
#include "platform/text/Unicode.h"

namespace platform {

namespace {

namespace ondemand = simdjson::ondemand;
using detail::Number;
using detail::Token;

// What a value is shows in its first character;
// all others are left to the reading of numbers, which refuses them.
constexpr auto s_tokens = [] {
    std::array<Token, 256> tokens;
    tokens.fill(Token::Number);
    tokens['{'] = Token::Map;
    tokens['['] = Token::List;
    tokens['"'] = Token::Text;
    tokens['t'] = tokens['f'] = Token::Bool;
    tokens['n'] = Token::Null;
    return tokens;
}();

constexpr std::string_view c_byteOrderMark = "\xEF\xBB\xBF";  // some editors begin their files with it

// A parser and the padded copy of the text that it needs, kept for the next text.
struct Workplace {
    ondemand::parser parser;
    std::unique_ptr<char[]> text;
    size_t capacity = 0;
    size_t length = 0;

    // The text stands in brackets, so that single values are read like all others.
    void Put(std::string_view json) {
        if (json.starts_with(c_byteOrderMark)) json.remove_prefix(c_byteOrderMark.size());
        length = json.size() + 2;
        // simdjson may read past the end of the text, so the padding must belong to the buffer.
        // Half as much again is allotted for later, longer texts: 100 bytes of JSON give a length
        // of 102 and a capacity of 153 plus the padding.
        if (capacity < length + simdjson::SIMDJSON_PADDING) {
            capacity = length + length / 2 + simdjson::SIMDJSON_PADDING;
            text = std::make_unique_for_overwrite<char[]>(capacity);
        }
        text[0] = '[';
        std::memcpy(text.get() + 1, json.data(), json.size());
        text[length - 1] = ']';
        std::memset(text.get() + length, ' ', simdjson::SIMDJSON_PADDING);
    }
};

// Turns the parser's error codes into exceptions and hands out values as Nodes. The text given to
// it has to be the very buffer that the parser reads, because Fail finds the line by counting from
// its start up to a pointer that came from the parser.
class JsonSource {
public:
    using Error = JsonException;

    explicit JsonSource(std::string_view text) : _text(text) {}

    ondemand::document& Open(Workplace& workplace) {
        // If this fails, _isOpen is still false, so PlaceOfMistake does not ask a document that
        // was never opened.
        Check(workplace.parser.iterate(workplace.text.get(), workplace.length, workplace.capacity)
                  .get(_document));
        _isOpen = true;
        return _document;
    }

    // Blames the value that Next looked at last; before the first one _value is null and the
    // message names no line.
    [[noreturn]] void Fail(const std::string& what) { Fail(what, _value); }
    // One line needs no number.
    [[noreturn]] void Fail(const std::string& what, const char* place) {
        if (!place || _text.find('\n') == _text.npos) throw JsonException("JSON: " + what);
        const auto line = 1 + std::count(_text.data(), place, '\n');
        throw JsonException("JSON, line " + std::to_string(line) + ": " + what);
    }
    void Check(simdjson::error_code error) {
        if (error) [[unlikely]]
            Fail(simdjson::error_message(error), PlaceOfMistake());
    }

    class Node {
    public:
        Node(JsonSource& source, ondemand::value& value) : _source(source), _value(value) {}

        Token Next() {
            // Looking at the raw token does not use the value up, so it can still be read
            // afterwards.
            _source._value = _value.raw_json_token().data();
            const auto token = s_tokens[static_cast<uint8_t>(*_source._value)];
            if (token != Token::Null) return token;
            // The table goes by the first character alone, so nil would pass for null; is_null
            // looks at the whole word. A misspelt true or false is found when Bool reads it.
            bool isNull = false;
            _source.Check(_value.is_null().get(isNull));
            if (!isNull) _source.Fail("unknown word");
            return token;
        }
        bool TryText(std::string& text) {
            if (First() != '"') return false;
            text = Text();
            return true;
        }
        // A failed try leaves the value unread, which lets GetNumber go on to the next kind.
        bool TryInteger(int64_t& number) { return !_value.get_int64().get(number); }
        // The parser gets reals with more digits than an integer holds wrong,
        // but knows which are well formed.
        [[gnu::noinline]] bool TryReal(double& number) {
            constexpr size_t c_mostDigits = 19;
            const std::string_view text = _value.raw_json_token();
            if (_value.get_double().get(number)) return false;
            // The size counts sign, point and whatever else is in the token, so some numbers are
            // read twice without need, but none with more than 19 digits is missed. from_chars
            // stops by itself where the number ends.
            if (text.size() > c_mostDigits) std::from_chars(text.data(), text.data() + text.size(), number);
            return true;
        }
        bool TryBool(bool& value) { return !_value.get_bool().get(value); }
        void Skip() {}  // what was not taken is passed over

        bool Bool() {
            bool value;
            _source.Check(_value.get_bool().get(value));
            return value;
        }
        Number GetNumber() {
            int64_t integer;
            uint64_t large;
            double real;
            // The order decides the kind: -5 is signed, 9223372036854775808 is one too large for
            // that and comes out unsigned, and 1.5 is neither and becomes a real.
            if (TryInteger(integer)) return Number::Of(integer);
            if (!_value.get_uint64().get(large)) return Number::Of(large);
            if (!TryReal(real)) _source.Check(_value.get_double().get(real));
            return Number::Of(real);
        }
        Value GetAny() {
            const auto number = GetNumber();
            if (number.kind == Number::Signed) return number.integer;
            if (number.kind == Number::Unsigned) return number.large;
            return number.real;
        }
        std::string_view Text() {
            std::string_view text;
            // The parser unescapes into its own buffer, so the view ends when this parser opens
            // its next text.
            _source.Check(_value.get_string().get(text));
            return text;
        }
        std::span<const uint8_t> Bytes() { return {}; }

        template <class F>
        void EachElement(F&& take) {
            ondemand::array array;
            _source.Check(_value.get_array().get(array));
            for (auto result : array) {
                _source.Check(result.error());
                // The node refers to this step's result and must not be kept. What take leaves
                // unread is passed over by the loop.
                Node node(_source, result.value_unsafe());
                take(node);
            }
        }
        template <class F>
        void EachEntry(F&& take) {
            EachEntry(take, [](const char*) { return false; });
        }
        template <class F, class IsExpected>
        void EachEntry(F&& take, IsExpected&& isExpected) {
            ondemand::object object;
            _source.Check(_value.get_object().get(object));
            for (auto result : object) {
                _source.Check(result.error());
                auto& field = result.value_unsafe();
                // isExpected sees the key from behind its opening quote, without a length. If it
                // says yes, take gets an empty view and the search for the key's end is saved.
                const auto key = isExpected(field.key().raw()) ? std::string_view() : KeyOf(field);
                Node node(_source, field.value());
                take(key, node);
            }
        }

    private:
        char First() { return *_value.raw_json_token().data(); }

        std::string_view KeyOf(ondemand::field& field) {
            const char* start = field.key().raw();
            const char* end = start;
            while (*end != '"' && *end != '\\') ++end;
            if (*end == '"') return {start, static_cast<size_t>(end - start)};
            std::string_view key;
            _source.Check(field.unescaped_key().get(key));
            return key;
        }
        JsonSource& _source;
        ondemand::value& _value;
    };

private:
    // A text that is broken by itself spoils all that follows.
    const char* PlaceOfMistake() {
        // A JSON text cannot run over a line break, so each line can be judged alone. The first
        // one with an unclosed or damaged text is named, since the parser's own position may lie
        // elsewhere or be unknown.
        for (const auto line : Split(_text, "\n")) {
            if (!HasWholeTexts(line)) return line.data();
        }
        const char* place = nullptr;
        const bool isKnown = _isOpen && !_document.current_location().get(place);
        return isKnown ? place : _text.data() + _text.size();
    }
    static bool HasWholeTexts(std::string_view line) {
        bool isInText = false;
        // In "a\"b" the backslash skips the inner quote and the last quote closes the text, so the
        // line is whole. Control characters count only inside a text; outside, a tab is an
        // ordinary blank.
        for (size_t i = 0; i < line.size(); ++i) {
            if (isInText && static_cast<uint8_t>(line[i]) < ' ') return false;
            if (line[i] == '\\')
                ++i;
            else if (line[i] == '"')
                isInText = !isInText;
        }
        return !isInText && IsValidUtf8(line);
    }

    std::string_view _text;
    ondemand::document _document;
    bool _isOpen = false;
    const char* _value = nullptr;  // looked at last
};

// Lends out the idle workplace of the thread, or a new one. Meanwhile s_idle is empty, so a
// reading that starts inside another on the same thread gets its own parser and buffer and leaves
// the outer one's views intact.
class BorrowedWorkplace {
public:
    explicit BorrowedWorkplace(std::string_view text) : _workplace(std::move(s_idle)) {
        if (!_workplace) _workplace = std::make_unique<Workplace>();
        _workplace->Put(text);
    }
    // Each thread keeps one for the many small texts. One that served a large text gives its memory back.
    ~BorrowedWorkplace() {
        // 131072 bytes. As Put allots half as much again, a new buffer stays within this for texts
        // of up to about 87000 bytes.
        constexpr size_t c_small = 1 << 17;
        if (_workplace->capacity <= c_small) s_idle = std::move(_workplace);
    }
    Workplace& operator*() const { return *_workplace; }

private:
    static thread_local std::unique_ptr<Workplace> s_idle;
    std::unique_ptr<Workplace> _workplace;
};
thread_local std::unique_ptr<Workplace> BorrowedWorkplace::s_idle;

// Blanks out commas that stand before a closing bracket; false when there are none.
bool RemoveTrailingCommas(char* text, size_t length) {
    bool removed = false;
    // The last comma with nothing but blanks after it. In [1, 2, ] the second comma is still
    // remembered at the bracket and becomes a blank; in [1,,] only the last one does.
    char* comma = nullptr;
    for (auto* c = text; c != text + length; ++c) {
        if (*c == '"') {
            comma = nullptr;
            for (++c; c != text + length && *c != '"'; ++c) {
                if (*c == '\\' && c + 1 != text + length) ++c;
            }
            // An unclosed text would fail again, so the first error is left to stand, even if
            // commas were blanked before.
            if (c == text + length) return false;
        } else if (*c == ',') {
            comma = c;
        } else if (*c == '}' || *c == ']') {
            // A blank in its place keeps the length and the line numbers as they were.
            if (comma) *comma = ' ';
            removed |= comma != nullptr;
            comma = nullptr;
        } else if (*c != ' ' && *c != '\n' && *c != '\r' && *c != '\t') {
            comma = nullptr;
        }
    }
    return removed;
}

// Gives what is left of the memory.
size_t Parse(const ValueType& type, void* target, Workplace& workplace, const JsonReading& how) {
    JsonSource source({workplace.text.get(), workplace.length});
    auto& document = source.Open(workplace);
    ondemand::array root;
    // The brackets from Put make the whole text a list that must have exactly one element: 1, 2
    // arrives as [1, 2] and fails in the loop, an empty text arrives as [] and fails after it.
    source.Check(document.get_array().get(root));

    detail::RecordReader<JsonSource> reader(source, how.keys, how.maxDepth, how.maxMemory);
    int count = 0;
    for (auto result : root) {
        ondemand::value value;
        source.Check(result.get(value));
        if (++count > 1) source.Fail("more than one value");
        JsonSource::Node node(source, value);
        reader.Read(type, target, node);
    }
    if (count == 0) source.Fail("the text is empty");
    const char* rest;
    // A stray bracket can close the list early: 1] 2 arrives as [1] 2] and leaves the parser
    // standing at the 2. At the true end there is no location, so an error here means that nothing
    // follows.
    if (!document.current_location().get(rest)) source.Fail("something follows the value", rest);
    return reader.MemoryLeft();
}

}  // namespace

size_t detail::ReadNestedJson(const ValueType& type, void* target, std::string_view text,
                              const JsonReading& how) {
    const BorrowedWorkplace workplace(text);
    try {
        return Parse(type, target, *workplace, how);
    } catch (const JsonException&) {
        // Each JsonException leads here, whatever its cause, and is passed on if there was no such
        // comma. The first attempt may have filled part of the target; the second starts again
        // from the front with the full maxMemory.
        if (!RemoveTrailingCommas((*workplace).text.get(), (*workplace).length)) throw;
        return Parse(type, target, *workplace, how);
    }
}

void ReadJson(const ValueType& type, void* target, std::string_view text, const JsonReading& how) {
    auto bounded = how;
    // ReadNestedJson takes its limit as given, so the size of the text has to be brought in here.
    bounded.maxMemory = detail::MostMemoryFor(text.size(), how.maxMemory);
    detail::ReadNestedJson(type, target, text, bounded);
}

namespace {

class JsonSink {
public:
    JsonSink(std::string& text, const JsonWriting& how) : _text(text), _how(how) {}

    void Null() { _text += "null"; }
    void Bool(bool value) { _text += value ? "true" : "false"; }
    void Integer(int64_t value) { Number(value); }
    void Large(uint64_t value) { Number(value); }
    // In the shortest form that reads back the same; a whole number keeps its point.
    template <class T>
    void Real(T value) {
        if (!std::isfinite(value)) {
            Quote(std::isnan(value) ? _how.notANumber : value > 0 ? _how.infinity : _how.minusInfinity);
            return;
        }
        const auto start = _text.size();
        // The float 0.1 is written as 0.1, but as 0.10000000149011612 once it is widened.
        if (_how.widensFloats) {
            Number(static_cast<double>(value));
        } else {
            Number(value);
        }
        // 3 becomes 3.0, while 0.5 and 1e+30 already show that they are reals.
        if (_text.find_first_of(".e", start) == std::string::npos) _text += ".0";
    }
    void Text(std::string_view text) {
        if (text.empty() && _how.emptyTextIsNull)
            Null();
        else
            Quote(text);
    }
    void GivenText(std::string_view text) { Quote(text); }  // absent ones are null already
    void Bytes(const Value::Bytes& bytes) {
        BeginList(bytes.size());
        for (const auto byte : bytes) {
            NextElement();
            Integer(byte);
        }
        EndList();
    }
    // An unsigned member arrives in the same 64 bits, so -1 then stands for 18446744073709551615.
    void Member(const EnumType*, int64_t value, bool isSigned) {
        if (isSigned)
            Integer(value);
        else
            Large(static_cast<uint64_t>(value));
    }
    void BeginRecord(const RecordType&, size_t) { Begin('{'); }
    void FieldName(std::string_view name) { Key(name); }
    void EndRecord() { End('}'); }
    void BeginMap(size_t) { Begin('{'); }
    void Key(std::string_view key) {
        NextElement();
        // One further on, behind the opening quote. FieldName comes through here too, so the key
        // style applies to records and maps alike. For an empty key this is the closing quote,
        // which FirstOfKey has to give back unchanged.
        const auto start = _text.size() + 1;
        Quote(key);
        _text[start] = detail::FirstOfKey(_text[start], _how.keys);
        _text += ':';
    }
    void EndMap() { End('}'); }
    void BeginList(size_t) { Begin('['); }
    void NextElement() {
        if (!_isFirst) _text += ',';
        _isFirst = false;
    }
    void EndList() { End(']'); }

private:
    void Begin(char bracket) {
        _text += bracket;
        _isFirst = true;
    }
    void End(char bracket) {
        _text += bracket;
        // What was just closed is itself an element of what surrounds it, so one flag serves all
        // depths: in [[],1] the inner end clears it, and the comma before the 1 is written.
        _isFirst = false;
    }

    template <class T>
    void Number(T value) {
        // The shortest form of a double has at most 24 characters and a 64-bit integer at most 20,
        // so the result of to_chars needs no check.
        char buffer[32];
        _text.append(buffer, std::to_chars(buffer, buffer + sizeof(buffer), value).ptr);
    }

    void Quote(std::string_view text) {
        // A text that is cut inside a character must not make the whole unreadable.
        if (!detail::IsAscii(text) && !IsValidUtf8(text)) return Quote(RepairUtf8(text));
        _text += '"';
        size_t plain = 0;  // where the part begins that is copied as it is
        for (size_t i = 0; i < text.size(); ++i) {
            const auto c = static_cast<uint8_t>(text[i]);
            if (c >= 0x20 && c != '"' && c != '\\' && (c < 0x7f || !_how.asciiOnly)) continue;
            _text.append(text, plain, i - plain);
            auto rest = text.substr(i);
            for (const auto unit : ToUtf16(ToUtf8(NextCharacter(rest)))) Escape(unit);
            // The last byte of that character; the loop steps on from there. In aé with asciiOnly,
            // é fills bytes 1 and 2, so i becomes 3 - 0 - 1 = 2 and plain 3.
            i = text.size() - rest.size() - 1;
            plain = i + 1;
        }
        _text.append(text, plain);
        _text += '"';
    }

    void Escape(uint16_t unit) {
        switch (unit) {
            case '"':
                _text += "\\\"";
                return;
            case '\\':
                _text += "\\\\";
                return;
            case '\b':
                _text += "\\b";
                return;
            case '\t':
                _text += "\\t";
                return;
            case '\n':
                _text += "\\n";
                return;
            case '\f':
                _text += "\\f";
                return;
            case '\r':
                _text += "\\r";
                return;
        }
        constexpr char digits[] = "0123456789ABCDEF";
        _text += "\\u";
        for (int shift = 12; shift >= 0; shift -= 4) _text += digits[(unit >> shift) & 15];
    }

    // Both are references, so the string and the settings must outlive the sink, as they do in
    // WriteJson.
    std::string& _text;
    const JsonWriting& _how;
    bool _isFirst = true;
};

}  // namespace

std::string WriteJson(const ValueType& type, const void* value, const JsonWriting& how) {
    std::string text;
    JsonSink sink(text, how);
    detail::WriteValue(type, value, sink);
    return text;
}

}  // namespace platform
