/*
 * Implements an ordered map from text to values, and the conversions and comparison of Value.
 * Entries lie in a vector, and a hash index from key to position is added once there are many.
 * Lookup, insertion and removal by key go through IndexOf, which hides whether the index exists.
 * The positions in the index must match the vector, so whatever shifts entries has to rebuild it.
 */
#include "platform/record/Value.h"

#include "platform/object/Exception.h"
#include "platform/record/Json.h"
#include "platform/record/RecordReader.h"
#include "platform/record/RecordWriter.h"

namespace platform {

// Up to 32 entries are searched one by one; adding the 33rd builds the index.
constexpr size_t unindexedEntries = 32;

// Defaulted here because Entry holds a Value, and neither is complete yet inside the class
// definition.
PropertyMap::PropertyMap() = default;
PropertyMap::PropertyMap(const PropertyMap&) = default;
PropertyMap::PropertyMap(PropertyMap&&) noexcept = default;
PropertyMap& PropertyMap::operator=(const PropertyMap&) = default;
PropertyMap& PropertyMap::operator=(PropertyMap&&) noexcept = default;
PropertyMap::~PropertyMap() = default;

PropertyMap::PropertyMap(std::initializer_list<Entry> entries) {
    // A key listed twice keeps its first place and takes its last value.
    for (const auto& [key, value] : entries) (*this)[key] = value;
}

const PropertyMap::Entry* PropertyMap::begin() const { return _entries.data(); }
const PropertyMap::Entry* PropertyMap::end() const { return _entries.data() + _entries.size(); }

size_t PropertyMap::Count() const { return _entries.size(); }

// Gives the number of entries when the key is missing, which callers compare against.
size_t PropertyMap::IndexOf(std::string_view key) const {
    // An index that isn't empty covers all entries, so a miss in it is final.
    if (!_index.empty()) {
        const auto found = _index.find(std::string(key));
        return found == _index.end() ? _entries.size() : found->second;
    }
    size_t i = 0;
    while (i < _entries.size() && _entries[i].key != key) ++i;
    return i;
}

// The reference lasts only until the next new key or removal, since the vector may move its
// entries.
Value& PropertyMap::operator[](std::string_view key) {
    const auto i = IndexOf(key);
    if (i < _entries.size()) return _entries[i].value;

    _entries.push_back({std::string(key), {}});
    if (!_index.empty()) {
        // For a new key, IndexOf returned the old count, which is just the position of the entry
        // appended above.
        _index.emplace(key, i);
    } else if (_entries.size() > unindexedEntries) {
        for (size_t k = 0; k < _entries.size(); ++k) _index.emplace(_entries[k].key, k);
    }
    return _entries.back().value;
}

const Value* PropertyMap::Find(std::string_view key) const {
    const auto i = IndexOf(key);
    return i < _entries.size() ? &_entries[i].value : nullptr;
}

const Value& PropertyMap::At(std::string_view key) const {
    if (const auto* value = Find(key)) return *value;
    throw KeyNotFoundException("No such key: " + std::string(key));
}

bool PropertyMap::Remove(std::string_view key) {
    const auto i = IndexOf(key);
    if (i == _entries.size()) return false;
    _entries.erase(_entries.begin() + static_cast<ptrdiff_t>(i));
    // Erasing moves all later entries down by one, so their indexed positions are stale. The index
    // survives a drop below the threshold and goes only when the last entry does.
    if (!_index.empty()) {
        _index.clear();
        for (size_t k = 0; k < _entries.size(); ++k) _index.emplace(_entries[k].key, k);
    }
    return true;
}

void PropertyMap::Clear() {
    _entries.clear();
    _index.clear();
}

bool PropertyMap::operator==(const PropertyMap& other) const {
    // Keys are unique, so with equal counts it is enough to find each entry of one map in the
    // other.
    if (Count() != other.Count()) return false;
    for (const auto& [key, value] : _entries) {
        const auto* same = other.Find(key);
        if (!same || !(*same == value)) return false;
    }
    return true;
}

int64_t Value::ToInteger(int64_t otherwise) const {
    switch (GetKind()) {
        case Kind::Int16:
            return *As<int16_t>();
        case Kind::Int32:
            return *As<int32_t>();
        case Kind::UInt32:
            return *As<uint32_t>();
        case Kind::Int64:
            return *As<int64_t>();
        case Kind::UInt64:
            // Values above INT64_MAX wrap: UINT64_MAX gives -1. The comparison below allows for
            // that.
            return static_cast<int64_t>(*As<uint64_t>());
        case Kind::Enum:
            return As<Member>()->value;
        default:
            return otherwise;
    }
}

double Value::ToDouble(double otherwise) const {
    switch (GetKind()) {
        case Kind::Float:
            return *As<float>();
        case Kind::Double:
            return *As<double>();
        // Has its own case because ToInteger would turn values above INT64_MAX negative.
        case Kind::UInt64:
            return static_cast<double>(*As<uint64_t>());
        case Kind::Int16:
        case Kind::Int32:
        case Kind::UInt32:
        case Kind::Int64:
            return static_cast<double>(ToInteger());
        default:
            return otherwise;
    }
}

std::string Value::ToText() const {
    switch (GetKind()) {
        case Kind::Text:
            return *As<std::string>();
        case Kind::List:
        case Kind::Map:
            return WriteJson(*this);
        default:
            return detail::KeyText(ValueTypeOf<Value>(), this);
    }
}

const Value& Value::operator[](std::string_view key) const {
    // One shared null lets a missing entry be returned by reference, so value["a"]["b"] works even
    // without an "a".
    static const Value null;
    const auto* map = As<PropertyMap>();
    const auto* value = map ? map->Find(key) : nullptr;
    return value ? *value : null;
}

bool Value::operator==(const Value& other) const {
    const auto isWhole = [](const Value& value) {
        // Relies on the whole-number kinds standing together in Kind; a kind placed between Int16
        // and UInt64 would count as whole.
        return value.GetKind() >= Kind::Int16 && value.GetKind() <= Kind::UInt64;
    };
    const auto isBeyondSigned = [](const Value& value) {
        const auto* large = value.As<uint64_t>();
        return large && *large > INT64_MAX;
    };
    // Otherwise the kinds must match too, so the whole number 1 and the double 1.0 differ.
    if (!isWhole(*this) || !isWhole(other)) return _value == other._value;
    // -1 and UINT64_MAX both come out of ToInteger as -1; the second test keeps them apart.
    return ToInteger() == other.ToInteger() && isBeyondSigned(*this) == isBeyondSigned(other);
}

PropertyMap StoredAs<PropertyMap>::Read(Value value) {
    // The value is a parameter of its own, so the map can be moved out. Any other kind throws,
    // null included.
    if (auto* map = value.As<PropertyMap>()) return std::move(*map);
    throw FormatException("expected an object");
}

}  // namespace platform
