#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>
#include <vector>

#include "platform/record/Enum.h"
#include "platform/record/Fields.h"

namespace platform {

class Value;

// Text to any value, in the order in which the keys first came.
class PropertyMap {
public:
    struct Entry;

    PropertyMap();
    PropertyMap(std::initializer_list<Entry> entries);
    PropertyMap(const PropertyMap&);
    PropertyMap(PropertyMap&&) noexcept;
    PropertyMap& operator=(const PropertyMap&);
    PropertyMap& operator=(PropertyMap&&) noexcept;
    ~PropertyMap();

    Value& operator[](std::string_view key);  // adds null for a new key
    const Value* Find(std::string_view key) const;
    const Value& At(std::string_view key) const;  // throws KeyNotFoundException
    bool Contains(std::string_view key) const { return Find(key) != nullptr; }
    bool Remove(std::string_view key);
    void Clear();

    size_t Count() const;
    bool IsEmpty() const { return Count() == 0; }
    const Entry* begin() const;
    const Entry* end() const;

    bool operator==(const PropertyMap& other) const;  // the order doesn't matter

private:
    size_t IndexOf(std::string_view key) const;

    std::vector<Entry> _entries;
    std::unordered_map<std::string, size_t> _index;  // only for many entries
};

// Any value that a text format knows. It keeps the width of a number.
class Value {
public:
    using List = std::vector<Value>;
    using Bytes = std::vector<uint8_t>;
    struct Member {
        const EnumType* type;
        int64_t value;
        bool operator==(const Member& other) const = default;
    };
    enum class Kind : uint8_t {
        Null,
        Bool,
        Int16,
        Int32,
        UInt32,
        Int64,
        UInt64,
        Float,
        Double,
        Text,
        Bytes,
        Enum,
        List,
        Map
    };

    Value() = default;
    Value(std::nullptr_t) {}
    Value(bool value) : _value(value) {}
    template <class T>
    requires(std::is_integral_v<T>) Value(T value) {
        if constexpr (sizeof(T) == 8)
            _value = static_cast<std::conditional_t<std::is_signed_v<T>, int64_t, uint64_t>>(value);
        else if constexpr (std::is_same_v<T, uint32_t>)
            _value = value;
        else if constexpr (std::is_same_v<T, int16_t>)
            _value = value;
        else
            _value = static_cast<int32_t>(value);
    }
    Value(float value) : _value(value) {}
    Value(double value) : _value(value) {}
    Value(const char* text) : _value(std::string(text)) {}
    Value(std::string_view text) : _value(std::string(text)) {}
    Value(std::string text) : _value(std::move(text)) {}
    Value(Bytes bytes) : _value(std::move(bytes)) {}
    Value(List list) : _value(std::move(list)) {}
    Value(PropertyMap map) : _value(std::move(map)) {}
    template <DescribedEnum E>
    Value(E value) : _value(Member{&EnumOf<E>(), static_cast<int64_t>(value)}) {}

    Kind GetKind() const { return static_cast<Kind>(_value.index()); }
    bool IsNull() const { return GetKind() == Kind::Null; }

    // The value itself; none when it is of another kind.
    template <class T>
    const T* As() const {
        return std::get_if<T>(&_value);
    }
    template <class T>
    T* As() {
        return std::get_if<T>(&_value);
    }

    // Conversions that accept every kind with that meaning, and give the other value where there is none.
    int64_t ToInteger(int64_t otherwise = 0) const;
    double ToDouble(double otherwise = 0) const;
    std::string ToText() const;  // "True", "12", "1.5"; empty for null; lists and maps as JSON

    // The entry of a map; null when there is none or this is no map.
    const Value& operator[](std::string_view key) const;

    // Whole numbers are equal in any width.
    bool operator==(const Value& other) const;

private:
    std::variant<std::monostate, bool, int16_t, int32_t, uint32_t, int64_t, uint64_t, float, double,
                 std::string, Bytes, Member, List, PropertyMap>
        _value;
};

struct PropertyMap::Entry {
    std::string key;
    Value value;
};

template <>
struct StoredAs<PropertyMap> {
    using Form = Value;
    static PropertyMap Read(Value value);
    static Value Write(const PropertyMap& map) { return map; }
};

}  // namespace platform
