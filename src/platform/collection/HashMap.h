#pragma once

#include <initializer_list>
#include <optional>

#include "platform/collection/SlotTable.h"

namespace platform {

// The map of the whole program. A walk goes in slot order: a new key takes the slot that was freed last, else
// the next one, so a map that never lost a key walks in the order in which its keys came.
//
// Elements keep their address until they are removed. A walk that goes on after a key was added or removed,
// or after Clear, throws InvalidOperationException; writing a value is no change.
template <class K, class V, class Hash = KeyHash, class Equal = KeyEqual>
class HashMap {
public:
    using key_type = K;
    using mapped_type = V;
    using value_type = std::pair<const K, V>;

private:
    struct KeyOf {
        const K& operator()(const value_type& element) const { return element.first; }
    };
    using Table = detail::SlotTable<value_type, KeyOf, Hash, Equal>;
    template <class Map, class Part>
    class View;
    struct KeyPart;
    struct ValuePart;

public:
    using iterator = typename Table::template Cursor<false>;
    using const_iterator = typename Table::template Cursor<true>;

    HashMap() = default;
    explicit HashMap(Hash hash, Equal equal = {}) : _table(std::move(hash), std::move(equal)) {}
    HashMap(std::initializer_list<value_type> elements) {
        for (const auto& [key, value] : elements) Set(key, value);
    }

    int Count() const { return static_cast<int>(_table.Count()); }
    bool IsEmpty() const { return _table.Count() == 0; }

    template <class Q = K>
    bool Contains(const Q& key) const {
        return Find(key) != nullptr;
    }
    // None when the key is absent.
    template <class Q = K>
    V* Find(const Q& key) {
        return const_cast<V*>(std::as_const(*this).Find(key));
    }
    template <class Q = K>
    const V* Find(const Q& key) const {
        const auto& k = detail::LookupKey<K, Hash>(key);
        const auto* element = _table.Find(_table.HashOf(k), k);
        return element ? &element->second : nullptr;
    }
    // Throws KeyNotFoundException when the key is absent.
    template <class Q = K>
    V& At(const Q& key) {
        return const_cast<V&>(std::as_const(*this).At(key));
    }
    template <class Q = K>
    const V& At(const Q& key) const {
        const auto* value = Find(key);
        if (!value) [[unlikely]]
            ThrowKeyNotFound(DescribeKey(key));
        return *value;
    }
    template <class Q = K>
    V GetOr(const Q& key, V otherwise = {}) const {
        const auto* value = Find(key);
        return value ? *value : std::move(otherwise);
    }

    // Makes an absent key with a default value.
    template <class Q = K>
    V& operator[](const Q& key) {
        return *Emplace(key).first;
    }
    // The value, and whether it was made from the arguments now; an existing one stays as it is.
    template <class Q = K, class... Args>
    std::pair<V*, bool> Emplace(const Q& key, Args&&... args) {
        const auto& k = detail::LookupKey<K, Hash>(key);
        const auto hash = _table.HashOf(k);
        if (auto* element = _table.Find(hash, k)) return {&element->second, false};
        auto& element = _table.Insert(hash, std::piecewise_construct, std::forward_as_tuple(k),
                                      std::forward_as_tuple(std::forward<Args>(args)...));
        return {&element.second, true};
    }
    template <class Q = K>
    bool TryAdd(const Q& key, V value) {
        return Emplace(key, std::move(value)).second;
    }
    // Throws ArgumentException when the key is present.
    template <class Q = K>
    V& Add(const Q& key, V value) {
        const auto [place, isNew] = Emplace(key, std::move(value));
        if (!isNew) [[unlikely]]
            ThrowDuplicateKey(DescribeKey(key));
        return *place;
    }
    template <class Q = K>
    V& Set(const Q& key, V value) {
        const auto& k = detail::LookupKey<K, Hash>(key);
        const auto hash = _table.HashOf(k);
        if (auto* element = _table.Find(hash, k)) return element->second = std::move(value);
        return _table.Insert(hash, k, std::move(value)).second;
    }

    template <class Q = K>
    bool Remove(const Q& key) {
        const auto& k = detail::LookupKey<K, Hash>(key);
        return _table.Remove(_table.HashOf(k), k, LastOf);
    }
    template <class Q = K>
    std::optional<V> Take(const Q& key) {
        std::optional<V> taken;
        const auto& k = detail::LookupKey<K, Hash>(key);
        _table.Remove(_table.HashOf(k), k, [&](value_type& element) {
            taken.emplace(std::move(element.second));
            return nullptr;
        });
        return taken;
    }
    // Removes in slot order what match(key, value) accepts, and tells how many.
    template <class Match>
    int RemoveAll(Match&& match) {
        return _table.RemoveAll([&](value_type& element) { return match(element.first, element.second); },
                                LastOf);
    }
    void Clear() { _table.Clear(); }
    void Reserve(size_t count) { _table.Reserve(count); }

    // Live views; they show the map as it is while they are walked.
    auto Keys() const { return View<const HashMap, KeyPart>{this}; }
    auto Values() const { return View<const HashMap, ValuePart>{this}; }
    auto Values() { return View<HashMap, ValuePart>{this}; }

    iterator begin() { return _table.Begin(); }
    iterator end() { return {}; }
    const_iterator begin() const { return _table.Begin(); }
    const_iterator end() const { return {}; }
    size_t size() const { return _table.Count(); }
    bool empty() const { return IsEmpty(); }
    void clear() { Clear(); }

    // The same keys with equal values, in any order.
    friend bool operator==(const HashMap& a, const HashMap& b) {
        if (a.Count() != b.Count()) return false;
        for (const auto& [key, value] : a) {
            const auto* other = b.Find(key);
            if (!other || !(*other == value)) return false;
        }
        return true;
    }

private:
    static auto LastOf(value_type& element) {
        if constexpr (std::is_move_constructible_v<V>) {
            return V(std::move(element.second));
        } else {
            return nullptr;
        }
    }

    struct KeyPart {
        const K& operator()(const value_type& element) const { return element.first; }
    };
    struct ValuePart {
        V& operator()(value_type& element) const { return element.second; }
        const V& operator()(const value_type& element) const { return element.second; }
    };
    template <class Map, class Part>
    class View {
        using Base = decltype(std::declval<Map&>().begin());

    public:
        struct iterator : Base {
            using reference = decltype(Part()(*std::declval<Base>()));
            using value_type = std::remove_cvref_t<reference>;
            using pointer = std::remove_reference_t<reference>*;
            reference operator*() const { return Part()(Base::operator*()); }
            pointer operator->() const { return &**this; }
            iterator& operator++() {
                Base::operator++();
                return *this;
            }
            iterator operator++(int) {
                auto before = *this;
                ++*this;
                return before;
            }
            bool operator==(const iterator& other) const = default;
        };
        using const_iterator = iterator;
        using value_type = typename iterator::value_type;

        View(Map* map) : _map(map) {}
        iterator begin() const { return {_map->begin()}; }
        iterator end() const { return {_map->end()}; }
        size_t size() const { return _map->size(); }

    private:
        Map* _map;
    };

    Table _table;
};

}  // namespace platform
