#pragma once

#include <initializer_list>

#include "platform/collection/SlotTable.h"

namespace platform {

// Distinct keys in slot order; the rules of HashMap hold.
template <class K, class Hash = KeyHash, class Equal = KeyEqual>
class HashSet {
    struct KeyOf {
        const K& operator()(const K& key) const { return key; }
    };
    using Table = detail::SlotTable<K, KeyOf, Hash, Equal>;

public:
    using key_type = K;
    using value_type = K;
    using iterator = typename Table::template Cursor<true>;
    using const_iterator = iterator;

    HashSet() = default;
    explicit HashSet(Hash hash, Equal equal = {}) : _table(std::move(hash), std::move(equal)) {}
    HashSet(std::initializer_list<K> keys) {
        for (const auto& key : keys) Add(key);
    }

    int Count() const { return static_cast<int>(_table.Count()); }
    bool IsEmpty() const { return _table.Count() == 0; }

    template <class Q = K>
    bool Contains(const Q& key) const {
        return Find(key) != nullptr;
    }
    // The key as it is stored; none when absent.
    template <class Q = K>
    const K* Find(const Q& key) const {
        const auto& k = detail::LookupKey<K, Hash>(key);
        return _table.Find(_table.HashOf(k), k);
    }
    // False when the key was there already.
    template <class Q = K>
    bool Add(const Q& key) {
        const auto& k = detail::LookupKey<K, Hash>(key);
        const auto hash = _table.HashOf(k);
        if (_table.Find(hash, k)) return false;
        _table.Insert(hash, k);
        return true;
    }
    template <class Q = K>
    bool Remove(const Q& key) {
        const auto& k = detail::LookupKey<K, Hash>(key);
        return _table.Remove(_table.HashOf(k), k, LastOf);
    }
    template <class Match>
    int RemoveAll(Match&& match) {
        return _table.RemoveAll([&](const K& key) { return match(key); }, LastOf);
    }
    void Clear() { _table.Clear(); }
    void Reserve(size_t count) { _table.Reserve(count); }

    iterator begin() const { return _table.Begin(); }
    iterator end() const { return {}; }
    size_t size() const { return _table.Count(); }
    bool empty() const { return IsEmpty(); }
    void clear() { Clear(); }
    void insert(iterator, const K& key) { Add(key); }

    friend bool operator==(const HashSet& a, const HashSet& b) {
        if (a.Count() != b.Count()) return false;
        for (const auto& key : a) {
            if (!b.Contains(key)) return false;
        }
        return true;
    }

private:
    static K LastOf(K& key) { return std::move(key); }

    Table _table;
};

}  // namespace platform
