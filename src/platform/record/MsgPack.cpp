/*
 * Reads MessagePack into values described by a ValueType and writes it from them. Reading has a
 * single cursor in MsgPackSource: Peek looks at the form byte without moving, and the reading
 * methods move past what they read, so each value must be read or skipped once before the next is
 * looked at. Lengths and counts stand before the content, so MsgPackSink needs them at the start
 * and does nothing at the end of a record, map or list. Numbers of several bytes have their
 * highest byte first in both directions.
 */
#include "platform/record/MsgPack.h"

#include <bit>
#include <cstring>
#include <forward_list>

#include "platform/record/RecordReader.h"
#include "platform/record/RecordWriter.h"
#include "platform/text/Unicode.h"

namespace platform {

namespace {

// Walks the bytes once, front to back. Lengths and counts are checked against what is left
// before they are used.
class MsgPackSource {
public:
    using Error = MsgPackException;

    MsgPackSource(std::span<const uint8_t> bytes, const MsgPackReading& how)
        : _next(bytes.data()), _end(_next + bytes.size()), _how(how) {}

    [[noreturn]] void Fail(const std::string& what) { throw MsgPackException("MessagePack: " + what); }

    // Calls of(value) with the number in the width that its form stands for.
    template <class F>
    auto ReadNumber(F&& of) {
        // Only for a place where Peek says Number, since the default takes any other form for a
        // one-byte integer: 0x05 is 5, 0xff is -1. The return type is deduced, so the callback
        // must return the same type for each width.
        const auto form = Take<uint8_t>();
        switch (form) {
            case 0xca:
                return of(Take<float>());
            case 0xcb:
                return of(Take<double>());
            case 0xcc:
                return of(int32_t{Take<uint8_t>()});
            case 0xcd:
                return of(int32_t{Take<uint16_t>()});
            case 0xce:
                return of(Take<uint32_t>());
            case 0xcf:
                return of(Take<uint64_t>());
            case 0xd0:
                return of(int32_t{Take<int8_t>()});
            case 0xd1:
                return of(Take<int16_t>());
            case 0xd2:
                return of(Take<int32_t>());
            case 0xd3:
                return of(Take<int64_t>());
            default:
                return of(int32_t{static_cast<int8_t>(form)});
        }
    }

    // Stands for the value at the current place; there is only one place.
    class Node {
    public:
        explicit Node(MsgPackSource& source) : _source(source) {}

        detail::Token Next() { return _source.Peek(); }
        void Skip() { _source.Skip(); }
        bool TryText(std::string& text) {
            if (_source.Peek() != detail::Token::Text) return false;
            text = Text();
            return true;
        }
        // Takes only integers that fit in their form byte. Otherwise nothing moves, and GetNumber
        // can still read the value.
        bool TryInteger(int64_t& number) { return _source.TakeSmall(number); }
        bool TryReal(double&) { return false; }
        bool TryBool(bool&) { return false; }
        // Expects that Next said Bool; whatever is not 0xc3 counts as false.
        bool Bool() { return _source.Take<uint8_t>() == 0xc3; }
        detail::Number GetNumber() {
            // Widen leaves four types for Number::Of: int64_t, uint64_t, float and double. GetAny
            // passes the narrower ones on as they are.
            return _source.ReadNumber([](auto value) { return detail::Number::Of(Widen(value)); });
        }
        Value GetAny() {
            return _source.ReadNumber([](auto value) { return Value(value); });
        }
        std::string_view Text() {
            const auto bytes = _source.ReadBlock();
            const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
            if (detail::IsAscii(text) || IsValidUtf8(text)) return text;
            if (!_source._how.repairsTexts) _source.Fail("a text is not UTF-8");
            // A forward_list takes new entries without moving the old ones, so views given out
            // earlier stay good. Texts that need no repair are views into the input itself.
            return _source._repaired.emplace_front(RepairUtf8(text));
        }
        std::span<const uint8_t> Bytes() { return _source.ReadBlock(); }

        template <class F>
        void EachElement(F&& take) {
            // The callback must read or skip exactly one value each time. Nothing is passed over
            // here, so a value left unread would be taken for the next element.
            for (auto count = _source.ReadCount(1); count > 0; --count) take(*this);
        }
        template <class F, class Expected = int>
        void EachEntry(F&& take, Expected&& = {}) {
            for (auto count = _source.ReadCount(2); count > 0; --count) {
                if (Next() == detail::Token::Text) {
                    const auto key = Text();
                    take(key, *this);
                } else if (Next() == detail::Token::Number && _source._how.takesNumberKeys) {
                    // This string lives only for one step, so the callback must not keep the view.
                    // The number 7 arrives as the text "7".
                    const auto key = detail::TextOf(GetNumber());
                    take(std::string_view(key), *this);
                } else {
                    _source.Fail("a key is neither text nor number");
                }
            }
        }

    private:
        static int64_t Widen(int64_t value) { return value; }
        static uint64_t Widen(uint64_t value) { return value; }
        static uint64_t Widen(uint32_t value) { return value; }
        static int64_t Widen(int32_t value) { return value; }
        static int64_t Widen(int16_t value) { return value; }
        static float Widen(float value) { return value; }
        static double Widen(double value) { return value; }

        MsgPackSource& _source;
    };

private:
    size_t Left() const { return static_cast<size_t>(_end - _next); }

    void Need(size_t size) {
        if (size > Left()) Fail("the data is cut short");
    }

    template <class T>
    T Take() {
        Need(sizeof(T));
        using Bits =
            std::conditional_t<sizeof(T) == 8, uint64_t, std::conditional_t<sizeof(T) == 4, uint32_t, T>>;
        // Reals cannot be shifted, so the bytes are gathered in an integer of the same size and
        // then reinterpreted. For a uint16_t, 0x01 0x2c gives 1 << 8 | 0x2c = 300.
        Bits bits = 0;
        for (size_t i = 0; i < sizeof(T); ++i)
            bits = static_cast<Bits>(static_cast<uint64_t>(bits) << 8 | *_next++);
        return std::bit_cast<T>(bits);
    }

    detail::Token Peek() {
        Need(1);
        const auto form = *_next;
        // These tests narrow the range from both ends, so their order matters. 0x93 is no number,
        // lies above 0x8f but within 0x9f, and so is a list; with the list test before the map
        // test, 0x80 and 0xde would become lists too.
        if (form <= 0x7f || form >= 0xe0 || (form >= 0xca && form <= 0xd3)) return detail::Token::Number;
        if (form <= 0x8f || form >= 0xde) return detail::Token::Map;
        if (form <= 0x9f || form >= 0xdc) return detail::Token::List;
        if (form <= 0xbf || form >= 0xd9) return detail::Token::Text;
        if (form == 0xc0) return detail::Token::Null;
        if (form == 0xc2 || form == 0xc3) return detail::Token::Bool;
        if (form >= 0xc4 && form <= 0xc6) return detail::Token::Bytes;
        Fail("unsupported form");
    }

    bool TakeSmall(int64_t& number) {
        // At the end of the data this only says no and leaves it to the next reading to fail.
        if (_next == _end || (*_next > 0x7f && *_next < 0xe0)) return false;
        // As a signed byte, 0x7f is 127 and 0xe0 is -32.
        number = static_cast<int8_t>(*_next++);
        return true;
    }

    size_t ReadLength() {
        const auto form = Take<uint8_t>();
        switch (form) {
            case 0xc4:
            case 0xd9:
                return Take<uint8_t>();
            case 0xc5:
            case 0xda:
            case 0xdc:
            case 0xde:
                return Take<uint16_t>();
            case 0xc6:
            case 0xdb:
            case 0xdd:
            case 0xdf:
                return Take<uint32_t>();
            default:
                // The length sits in the form byte itself, in four bits for maps and lists and in
                // five for texts: 0x93 gives 3, 0xa5 gives 5.
                return form < 0xa0 ? form & 0x0f : form & 0x1f;
        }
    }

    // The bytes of a text or a block of bytes.
    std::span<const uint8_t> ReadBlock() {
        const auto length = ReadLength();
        Need(length);
        const auto* start = _next;
        _next += length;
        return {start, length};
    }

    // The count of a list or map whose every item takes at least so many bytes.
    size_t ReadCount(size_t itemSize) {
        const auto count = ReadLength();
        // Dividing avoids the overflow that count * itemSize could have. With 10 bytes left, a map
        // that claims 1000 entries fails at 1000 > 5, before anything loops over them.
        if (count > Left() / itemSize) Fail("a count is larger than the data");
        return count;
    }

    // Passes over one value of any form, however deeply nested.
    void Skip() {
        // Counts the values still to pass, so nesting needs no recursion. For 0x92 0x01 0x91 0x02
        // it goes from 1 to 2, then to 1, stays at 1 because the inner list adds its element, and
        // ends at 0.
        for (size_t left = 1; left > 0; --left) {
            Need(1);
            const auto form = *_next;
            // Extension forms are handled ahead of Peek, which refuses them: they can be passed
            // over, though not read.
            if (form >= 0xc7 && form <= 0xc9) {
                ++_next;
                const size_t length = form == 0xc7   ? Take<uint8_t>()
                                      : form == 0xc8 ? Take<uint16_t>()
                                                     : Take<uint32_t>();
                // One more for the type byte that stands between length and data.
                Pass(length + 1);
            } else if (form >= 0xd4 && form <= 0xd8) {
                // Form byte, type byte and 1, 2, 4, 8 or 16 bytes of data: 0xd6 gives 2 + 4 = 6.
                Pass(2 + (size_t{1} << (form - 0xd4)));
            } else {
                switch (Peek()) {
                    case detail::Token::Number:
                        ReadNumber([](auto) {});
                        break;
                    case detail::Token::Text:
                    case detail::Token::Bytes:
                        ReadBlock();
                        break;
                    case detail::Token::List:
                        left += ReadCount(1);
                        break;
                    case detail::Token::Map:
                        // Keys and values are counted separately.
                        left += 2 * ReadCount(2);
                        break;
                    default:
                        ++_next;
                }
            }
        }
    }

    void Pass(size_t size) {
        Need(size);
        _next += size;
    }

    const uint8_t* _next;
    const uint8_t* _end;
    const MsgPackReading& _how;
    std::forward_list<std::string> _repaired;  // texts that others look at while they read
};

class MsgPackSink {
public:
    MsgPackSink(std::vector<uint8_t>& bytes, KeyStyle keys) : _bytes(bytes), _keys(keys) {}

    void Null() { Put<uint8_t>(0xc0); }
    void Bool(bool value) { Put<uint8_t>(value ? 0xc3 : 0xc2); }
    void Integer(int64_t value) {
        // Numbers from zero up take the unsigned forms, so they look the same whether they came as
        // Integer or as Large.
        if (value >= 0) return Large(static_cast<uint64_t>(value));
        if (value > -32) return Put(static_cast<int8_t>(value));
        // The type of the second argument decides how many bytes Put writes, so the casts matter:
        // -100 becomes 0xd0 0x9c, while -5 was already written above as 0xfb alone.
        if (value >= INT8_MIN) return Put(0xd0, static_cast<int8_t>(value));
        if (value >= INT16_MIN) return Put(0xd1, static_cast<int16_t>(value));
        if (value >= INT32_MIN) return Put(0xd2, static_cast<int32_t>(value));
        Put(0xd3, value);
    }
    void Large(uint64_t value) {
        if (value < 0x80) return Put(static_cast<uint8_t>(value));
        if (value <= UINT8_MAX) return Put(0xcc, static_cast<uint8_t>(value));
        if (value <= UINT16_MAX) return Put(0xcd, static_cast<uint16_t>(value));
        if (value <= UINT32_MAX) return Put(0xce, static_cast<uint32_t>(value));
        Put(0xcf, value);
    }
    void Real(float value) { Put(0xca, std::bit_cast<uint32_t>(value)); }
    void Real(double value) { Put(0xcb, std::bit_cast<uint64_t>(value)); }
    void Text(std::string_view text) {
        // A text that is cut inside a character must not make the whole unreadable.
        if (!detail::IsAscii(text) && !IsValidUtf8(text)) return Text(RepairUtf8(text));
        // The form byte has five bits for the length, enough for 31. Longer texts get a length of
        // two or four bytes behind their form.
        if (text.size() < 32)
            Put(static_cast<uint8_t>(0xa0 | text.size()));
        else
            PutLength(0xda, text.size());
        _bytes.insert(_bytes.end(), text.begin(), text.end());
    }
    void Bytes(const Value::Bytes& bytes) {
        if (bytes.size() <= UINT8_MAX)
            Put(0xc4, static_cast<uint8_t>(bytes.size()));
        else
            PutLength(0xc5, bytes.size());
        _bytes.insert(_bytes.end(), bytes.begin(), bytes.end());
    }
    void Member(const EnumType*, int64_t value, bool isSigned) {
        if (isSigned)
            Integer(value);
        else
            Large(static_cast<uint64_t>(value));
    }
    void BeginRecord(const RecordType&, size_t count) { BeginMap(count); }
    void FieldName(std::string_view name) { Key(name); }
    void EndRecord() {}
    // Nothing marks the end of a map, so exactly this many entries have to follow. The same holds
    // for records and lists.
    void BeginMap(size_t count) {
        if (count < 16)
            Put(static_cast<uint8_t>(0x80 | count));
        else
            PutLength(0xde, count);
    }
    void Key(std::string_view key) {
        Text(key);
        // An empty key has no first byte, and the index below would lie past the end.
        if (key.empty()) return;
        auto& first = _bytes[_bytes.size() - key.size()];
        first = static_cast<uint8_t>(detail::FirstOfKey(static_cast<char>(first), _keys));
    }
    void EndMap() {}
    void BeginList(size_t count) {
        if (count < 16)
            Put(static_cast<uint8_t>(0x90 | count));
        else
            PutLength(0xdc, count);
    }
    void NextElement() {}
    void EndList() {}

private:
    template <class T>
    void Put(T value) {
        const auto bits = static_cast<uint64_t>(value);
        // Writes what Take reads back: 300 as uint16_t gives 0x01, then 0x2c. Only the low
        // sizeof(T) bytes are taken, so the sign extension of negative numbers falls away.
        for (int shift = sizeof(T) * 8 - 8; shift >= 0; shift -= 8)
            _bytes.push_back(static_cast<uint8_t>(bits >> shift));
    }
    template <class T>
    void Put(int form, T value) {
        Put(static_cast<uint8_t>(form));
        Put(value);
    }
    // Forms come in pairs: a length in two bytes, then one in four.
    void PutLength(int form, size_t length) {
        // 70000 is more than 65535, so with the form 0xda it is written as 0xdb 0x00 0x01 0x11
        // 0x70. Beyond 32 bits there is no form left.
        if (length <= UINT16_MAX) return Put(form, static_cast<uint16_t>(length));
        if (length > UINT32_MAX) throw MsgPackException("MessagePack: too long to be written");
        Put(form + 1, static_cast<uint32_t>(length));
    }

    std::vector<uint8_t>& _bytes;
    KeyStyle _keys;
};

}  // namespace

void ReadMsgPack(const ValueType& type, void* target, std::span<const uint8_t> bytes,
                 const MsgPackReading& how) {
    // Owns the repaired texts, so it has to live as long as the reader works. Bytes after the
    // first value are left unread, whereas the JSON side refuses anything that follows.
    MsgPackSource source(bytes, how);
    MsgPackSource::Node node(source);
    detail::RecordReader<MsgPackSource>(source, how.keys, how.maxDepth,
                                        detail::MostMemoryFor(bytes.size(), how.maxMemory))
        .Read(type, target, node);
}

std::vector<uint8_t> WriteMsgPack(const ValueType& type, const void* value, KeyStyle keys) {
    std::vector<uint8_t> bytes;
    MsgPackSink sink(bytes, keys);
    detail::WriteValue(type, value, sink);
    return bytes;
}

}  // namespace platform
