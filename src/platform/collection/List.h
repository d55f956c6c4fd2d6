#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <iterator>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/collection/Changes.h"

namespace platform {

// A growing array for lists that are shared or walked while others may change them: a walk that goes on after
// an addition, a removal or Clear throws InvalidOperationException. Writing a value is no change.
template <class T>
class List {
    static_assert(!std::is_same_v<T, bool>, "packed flags have no addresses; use List<char>");

    template <bool IsConst>
    class Cursor;

public:
    using value_type = T;
    using iterator = Cursor<false>;
    using const_iterator = Cursor<true>;

    List() = default;
    List(std::initializer_list<T> items) : _items(items) {}
    explicit List(std::vector<T> items) : _items(std::move(items)) {}
    List(const List& other) : _items(other._items) {}
    List(List&& other) noexcept : _items(std::move(other._items)) { other.Clear(); }
    List& operator=(List other) noexcept {
        _items.swap(other._items);
        ++_version;
        return *this;
    }

    int Count() const { return static_cast<int>(_items.size()); }
    bool IsEmpty() const { return _items.empty(); }

    // Throws ArgumentOutOfRangeException.
    T& operator[](int index) { return _items[Checked(index, _items.size())]; }
    const T& operator[](int index) const { return _items[Checked(index, _items.size())]; }
    T& First() { return (*this)[0]; }
    const T& First() const { return (*this)[0]; }
    T& Last() { return (*this)[Count() - 1]; }
    const T& Last() const { return (*this)[Count() - 1]; }

    T& Add(T item) {
        ++_version;
        return _items.emplace_back(std::move(item));
    }
    template <class Items>
    void AddRange(const Items& items) {
        std::vector<T> added(std::begin(items), std::end(items));  // the items may be this list's own
        _items.insert(_items.end(), std::move_iterator(added.begin()), std::move_iterator(added.end()));
        ++_version;
    }
    void Insert(int index, T item) {
        _items.insert(_items.begin() + Checked(index, _items.size() + 1), std::move(item));
        ++_version;
    }

    // Removes the first equal item.
    template <class Q = T>
    bool Remove(const Q& item) {
        const int index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    void RemoveAt(int index) {
        const auto at = _items.begin() + Checked(index, _items.size());
        [[maybe_unused]] const T last = std::move(*at);  // what its end sets off finds the list in order
        _items.erase(at);
        ++_version;
    }
    template <class Match>
    int RemoveAll(Match&& match) {
        size_t kept = 0;
        for (size_t i = 0; i < _items.size(); ++i) {
            if (match(std::as_const(_items[i]))) continue;
            if (kept != i) std::swap(_items[kept], _items[i]);
            ++kept;
        }
        const std::vector<T> removed(std::move_iterator(_items.begin() + kept),
                                     std::move_iterator(_items.end()));
        _items.erase(_items.begin() + kept, _items.end());
        if (!removed.empty()) ++_version;
        return static_cast<int>(removed.size());
    }
    void Clear() {
        ++_version;
        std::vector<T> old;
        old.swap(_items);
        old.clear();
        if (_items.capacity() == 0) _items.swap(old);  // keeps the memory
    }
    void Reserve(size_t count) { _items.reserve(count); }

    template <class Q = T>
    int IndexOf(const Q& item) const {
        const auto at = std::find(_items.begin(), _items.end(), item);
        return at == _items.end() ? -1 : static_cast<int>(at - _items.begin());
    }
    template <class Q = T>
    bool Contains(const Q& item) const {
        return IndexOf(item) >= 0;
    }

    iterator begin() { return {this, 0}; }
    iterator end() { return {this, kEnd}; }
    const_iterator begin() const { return {this, 0}; }
    const_iterator end() const { return {this, kEnd}; }
    T* data() { return _items.data(); }
    const T* data() const { return _items.data(); }
    size_t size() const { return _items.size(); }
    bool empty() const { return _items.empty(); }
    void clear() { Clear(); }
    T& emplace_back(T item = {}) { return Add(std::move(item)); }
    void insert(const_iterator, T item) { Add(std::move(item)); }  // at the end

    friend bool operator==(const List& a, const List& b) { return a._items == b._items; }

private:
    static constexpr size_t kEnd = ~size_t{0};

    static size_t Checked(int index, size_t count) {
        if (static_cast<size_t>(index) >= count) [[unlikely]]
            ThrowIndexOutOfRange(index, count);
        return static_cast<size_t>(index);
    }

    template <bool IsConst>
    class Cursor {
        using Owner = std::conditional_t<IsConst, const List, List>;

    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = T;
        using difference_type = std::ptrdiff_t;
        using reference = std::conditional_t<IsConst, const T&, T&>;
        using pointer = std::conditional_t<IsConst, const T*, T*>;

        Cursor() = default;
        Cursor(Owner* list, size_t at)
            : _list(list), _at(at < list->_items.size() ? at : kEnd), _version(list->_version) {}
        template <bool OtherIsConst>
        requires(IsConst && !OtherIsConst) Cursor(const Cursor<OtherIsConst>& other)
            : _list(other._list), _at(other._at), _version(other._version) {}

        reference operator*() const { return _list->_items[_at]; }
        pointer operator->() const { return &**this; }
        Cursor& operator++() {
            if (_version != _list->_version) [[unlikely]]
                ThrowChangedDuringWalk();
            if (++_at == _list->_items.size()) _at = kEnd;
            return *this;
        }
        Cursor operator++(int) {
            auto before = *this;
            ++*this;
            return before;
        }
        bool operator==(const Cursor& other) const { return _at == other._at; }

    private:
        template <bool>
        friend class Cursor;

        Owner* _list = nullptr;
        size_t _at = kEnd;
        uint32_t _version = 0;
    };

    std::vector<T> _items;
    uint32_t _version = 0;
};

}  // namespace platform
