/*
 * Builds the description of a record type, finds its fields by name and finds whole record types
 * by name. MakeRecordType() makes a prototype, and describe calls Add() with the addresses of its
 * fields, from which the offsets come. Add() also fills a hash table that Match() searches. Apart
 * from that, RecordEntry objects link themselves into a list, which FindRecord() turns into a map
 * on its first call.
 */
#include "platform/record/RecordType.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <memory>
#include <new>
#include <unordered_map>

#include "platform/object/Exception.h"
#include "platform/object/Type.h"
#include "platform/record/Names.h"
#include "platform/record/Records.h"

namespace platform {

namespace {

constexpr uint32_t noField = UINT32_MAX;

// Changes ASCII letters only and doesn't depend on the locale.
char Lower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c; }

// Leaves out case and underscores, so "user_id" and "UserId" have one hash. A single table thus
// serves all kinds of Keys, and Matches() decides what is really equal.
uint32_t HashOfName(std::string_view name) {
    uint32_t hash = 2166136261u;
    for (const char c : name) {
        if (c != '_') hash = (hash ^ static_cast<uint8_t>(Lower(c))) * 16777619u;
    }
    return hash;
}

bool EqualInAnyCase(std::string_view a, std::string_view b) {
    return a.size() == b.size() &&
           std::equal(a.begin(), a.end(), b.begin(), [](char x, char y) { return Lower(x) == Lower(y); });
}

bool EqualWithoutUnderscores(std::string_view a, std::string_view b) {
    size_t i = 0;
    // Walks both names and passes over underscores on either side; what remains of b at the end
    // may be underscores only.
    for (const char c : a) {
        if (c == '_') continue;
        while (i < b.size() && b[i] == '_') ++i;
        if (i == b.size() || Lower(b[i]) != Lower(c)) return false;
        ++i;
    }
    return b.find_first_not_of('_', i) == std::string_view::npos;
}

bool Matches(std::string_view name, std::string_view key, Keys keys) {
    switch (keys) {
        case Keys::Exact:
            return name == key;
        case Keys::AnyCase:
            return EqualInAnyCase(name, key);
        case Keys::AnyFirstLetter:
            // "id" matches "Id" but not "ID". The check for an empty key comes before name[0] and
            // key[0] are read.
            return name.size() == key.size() && !key.empty() && Lower(name[0]) == Lower(key[0]) &&
                   name.substr(1) == key.substr(1);
        case Keys::Snake:
            return EqualWithoutUnderscores(name, key);
    }
    return false;
}

}  // namespace

QuotedName::QuotedName(std::string_view name) {
    // The closing quote is part of the comparison, so that "Id" isn't found at the start of
    // "IdList".
    const std::string quoted = std::string(name) + '"';
    if (quoted.size() > 64) {  // never stands anywhere
        _headMask = _anyCaseMask = ~uint64_t{0};
        return;
    }
    const auto headSize = std::min<size_t>(quoted.size(), 8);
    std::memcpy(&_head, quoted.data(), headSize);
    std::memset(&_headMask, 0xff, headSize);
    const bool startsWithLetter = Lower(name[0]) >= 'a' && Lower(name[0]) <= 'z';
    // 'I' is 0x49 and 'i' 0x69, so dropping bit 0x20 makes them equal. The bit lies in the lowest
    // byte, which is the first letter on a little-endian machine. Other characters keep it, or two
    // different ones could look alike.
    _anyCaseMask = startsWithLetter ? _headMask & ~uint64_t{0x20} : _headMask;
    if (quoted.size() > 8) {
        // The tail is the last 8 bytes and may overlap the head: with 10 bytes it starts at 2.
        // Only above 16 does a middle remain, 4 characters from position 8 for 20 bytes.
        _tailAt = quoted.size() - 8;
        _tail = Load(quoted.data() + _tailAt);
        _tailMask = ~uint64_t{0};
    }
    if (quoted.size() > 16) _middle = name.substr(8, quoted.size() - 16);
}

RecordType::RecordType(const Type& type, const void* prototype, size_t size, Life life)
    : _type(type), _prototype(static_cast<const std::byte*>(prototype)), _size(size), _life(life) {}

RecordType MakeRecordType(const Type& type, size_t size, RecordType::Life life,
                          void (*describe)(RecordType&, void*)) {
    const std::unique_ptr<void, void (*)(void*)> place(::operator new(size),
                                                       [](void* at) { ::operator delete(at); });
    life.make(place.get());
    // Declared after place and so destroyed before it: the prototype is ended first, then its
    // memory is freed. If make throws, only the memory is freed.
    const std::unique_ptr<void, void (*)(void*)> prototype(place.get(), life.end);
    RecordType record(type, prototype.get(), size, life);
    // Add() measures from the prototype, so fields can be added only during this call.
    describe(record, prototype.get());
    return record;
}

void RecordType::Add(std::string_view declaration, const Source* sources, size_t count) {
    const auto names = SplitNames(declaration);
    // The names come from text and the addresses from code; they are paired by position, so a
    // different count would give fields wrong names.
    if (names.size() != count) {
        throw InvalidOperationException("Fields can't be told apart: " + std::string(declaration));
    }
    for (size_t i = 0; i < count; ++i) {
        const auto offset = static_cast<const std::byte*>(sources[i].address) - _prototype;
        _fields.push_back({names[i], static_cast<uint32_t>(offset), sources[i].type, QuotedName(names[i])});
    }
    // Made anew for all fields on each call. The size is a power of two, so that size - 1 works as
    // a mask, and above twice the number of fields, so that a search always meets an empty slot: 3
    // fields give 7, rounded up to 8.
    _slots.assign(std::bit_ceil(_fields.size() * 2 + 1), {0, noField});
    for (uint32_t i = 0; i < _fields.size(); ++i) {
        const auto hash = HashOfName(_fields[i].name);
        auto slot = hash;
        for (; _slots[slot & (_slots.size() - 1)].field != noField; ++slot) {
            // Equal hashes start at the same slot, so a later field passes each earlier one with
            // its hash and a likeness can't be missed.
            _hasSimilarNames |= _slots[slot & (_slots.size() - 1)].hash == hash;
        }
        _slots[slot & (_slots.size() - 1)] = {hash, i};
    }
}

std::string_view RecordType::Name() const { return _type.Name(); }

const Field* RecordType::Find(std::string_view exactName) const { return Match(exactName, Keys::Exact); }

const Field* RecordType::Match(std::string_view key, Keys keys, const Field* expected) const {
    // The caller's guess is tried first and saves the hash. expected may be null or the end of the
    // fields, and then counts as no guess.
    if (expected && expected != _fields.data() + _fields.size()) {
        const bool anyFirstLetter = keys != Keys::Exact && !_hasSimilarNames;
        if (expected->name == key) return expected;
        if (anyFirstLetter && Matches(expected->name, key, Keys::AnyFirstLetter)) return expected;
    }
    // Without fields there is no table, and size() - 1 would wrap.
    if (_slots.empty()) return nullptr;

    const Field* similar = nullptr;
    const auto hash = HashOfName(key);
    for (auto i = hash;; ++i) {
        const auto& slot = _slots[i & (_slots.size() - 1)];
        if (slot.field == noField) return similar;
        if (slot.hash != hash) continue;
        const auto& field = _fields[slot.field];
        if (field.name == key) return &field;
        // An exact name further on still wins, so the search continues. Among names that are
        // merely similar, the one declared first is kept.
        if (!similar && Matches(field.name, key, keys)) similar = &field;
    }
}

namespace {
// Set before any constructor runs, so entries in different sources may register in any order.
const RecordEntry* s_lastEntry = nullptr;
}

RecordEntry::RecordEntry(const Type& (*type)(), const RecordType& (*describe)())
    : type(type), describe(describe), next(std::exchange(s_lastEntry, this)) {}

const RecordType* FindRecord(std::string_view name) {
    // Filled once, on the first call; entries that register later aren't found. emplace keeps what
    // is there, so of two records with the same name the one registered last is found.
    static const auto byName = [] {
        std::unordered_map<std::string_view, const RecordEntry*> records;
        for (const auto* entry = s_lastEntry; entry; entry = entry->next) {
            records.emplace(entry->type().FullName(), entry);
            records.emplace(entry->type().Name(), entry);
        }
        return records;
    }();
    const auto found = byName.find(name);
    return found == byName.end() ? nullptr : &found->second->describe();
}

}  // namespace platform
