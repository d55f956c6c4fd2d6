#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <string_view>
#include <vector>

#include "platform/record/Fields.h"

namespace platform {

class Type;
class EnumType;
class RecordType;

// Refers to a callable for the length of a call.
template <class Signature>
class Callback;
template <class... Args>
class Callback<void(Args...)> {
public:
    template <class F>
    requires(!std::is_same_v<std::remove_cvref_t<F>, Callback>) Callback(F&& f)
        : _target(const_cast<void*>(static_cast<const void*>(&f))), _call([](void* target, Args... args) {
              (*static_cast<std::remove_reference_t<F>*>(target))(args...);
          }) {}
    void operator()(Args... args) const { _call(_target, args...); }

private:
    void* _target;
    void (*_call)(void*, Args...);
};

enum class Shape : uint8_t {
    Bool,
    Int8,
    UInt8,
    Int16,
    UInt16,
    Int32,
    UInt32,
    Int64,
    UInt64,
    Float,
    Double,
    Text,
    Enum,
    Record,
    Any,
    List,      // elements, also of a set
    Map,       // entries with a key that has a text form
    Optional,  // one element or none
    Stored,    // one element that stands for the value (StoredAs)
};

// Leads to a record's description, which is made when somebody first asks for it.
class RecordSource {
public:
    constexpr RecordSource(std::nullptr_t = nullptr) {}
    constexpr RecordSource(const RecordType& (*describe)()) : _describe(describe) {}
    constexpr RecordSource(const RecordType& made) : _made(&made) {}

    constexpr explicit operator bool() const { return _made || _describe; }
    const RecordType& operator()() const { return _made ? *_made : _describe(); }

private:
    const RecordType* _made = nullptr;
    const RecordType& (*_describe)() = nullptr;
};

// Describes the type of a field. There is one description per C++ type, so compare addresses.
struct ValueType {
    using Fill = Callback<void(void*)>;
    using Visit = Callback<void(const void* key, const void* element)>;

    // What lists, maps, optional and stored values offer alike.
    struct Elements {
        void (*clear)(void* value);
        void (*add)(void* value, Fill fillKey, Fill fillElement);
        // The quick way to a new element that is filled where it lies; not every container has it.
        void* (*append)(void* value);
        void (*each)(const void* value, Visit visit);
        size_t (*count)(const void* value);
    };

    Shape shape;
    uint32_t size;
    const ValueType* element = nullptr;
    const ValueType* key = nullptr;
    const Elements* elements = nullptr;
    RecordSource record;
    const EnumType& (*enumeration)() = nullptr;  // none when its names are not known
    bool (*equal)(const void* a, const void* b) = nullptr;
};

// Recognises a name with a quote behind it in place, mostly by its first and last eight bytes. The text must
// be readable for 64 bytes.
class QuotedName {
public:
    explicit QuotedName(std::string_view name);

    bool StandsAt(const char* text, bool anyFirstLetter) const {
        const auto head = (Load(text) ^ _head) & (anyFirstLetter ? _anyCaseMask : _headMask);
        const auto tail = (Load(text + _tailAt) ^ _tail) & _tailMask;
        return (head | tail) == 0 &&
               (_middle.empty() || _middle == std::string_view(text + 8, _middle.size()));
    }

private:
    static uint64_t Load(const char* text) {
        uint64_t bytes;
        std::memcpy(&bytes, text, sizeof(bytes));
        return bytes;
    }

    uint64_t _head = 0, _headMask = 0, _anyCaseMask = 0;
    uint64_t _tail = 0, _tailMask = 0;
    size_t _tailAt = 0;
    std::string_view _middle;
};

struct Field {
    std::string_view name;
    uint32_t offset;
    const ValueType* type;
    QuotedName quoted;

    bool IsOptional() const { return type->shape == Shape::Optional; }
    void* In(void* record) const { return static_cast<std::byte*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const std::byte*>(record) + offset; }
};

// How the keys of a text match the names of fields. An exact match always comes first.
enum class Keys : uint8_t {
    Exact,
    AnyCase,
    AnyFirstLetter,  // userId and UserId
    Snake,           // user_id, letter case doesn't matter
};

// The run-time description of a record: its fields in the order of declaration.
class RecordType {
public:
    struct Source {
        void* address;
        const ValueType* type;
    };
    // How a record comes and goes, in memory of its size.
    struct Life {
        void (*make)(void* place);
        void (*end)(void* record);
    };
    RecordType(const Type& type, const void* prototype, size_t size, Life life = {});
    // Only while the description is made.
    void Add(std::string_view names, const Source* sources, size_t count);

    const Type& GetType() const { return _type; }
    std::string_view Name() const;  // without namespace
    size_t Size() const { return _size; }
    const Life& GetLife() const { return _life; }
    const std::vector<Field>& Fields() const { return _fields; }

    const Field* Find(std::string_view exactName) const;
    // The expected field, if any, is tried first.
    const Field* Match(std::string_view key, Keys keys, const Field* expected = nullptr) const;
    bool HasSimilarNames() const {
        return _hasSimilarNames;
    }  // some differ only in letter case or underscores

private:
    struct Slot {
        uint32_t hash;
        uint32_t field;
    };

    const Type& _type;
    const std::byte* _prototype;
    size_t _size;
    Life _life;
    std::vector<Field> _fields;
    std::vector<Slot> _slots;  // open addressing, by the name without underscores and letter case
    bool _hasSimilarNames = false;
};

// The record of that full or short name, whatever source file describes it; none when unknown.
const RecordType* FindRecord(std::string_view fullOrShortName);

// Sets a value from a text that stands for it ("12", "true", a member's name); empty text is no value. Throws
// FormatException.
void ReadText(const ValueType& type, void* target, std::string_view text);

}  // namespace platform
