#pragma once

#include <functional>
#include <iterator>
#include <optional>
#include <vector>

#include "framework/pooling/CachedLinkedList.h"

// Walks that allocate nothing: over an array, a list, a single value or a linked list, forwards or backwards,
// with an optional filter. The getter is a small value made on the spot; it may be walked any number of
// times. Changes of the collection during a walk raise nothing.
namespace game {

template <class T>
using WhereFunc = std::function<bool(const T&)>;

namespace detail {

// Positions from 0 to the end; Source gives the element at a position.
template <class T, class Source>
class FilteredWalk {
public:
    class iterator {
    public:
        using iterator_category = std::input_iterator_tag;
        using value_type = T;
        using difference_type = std::ptrdiff_t;
        using reference = const T&;
        using pointer = const T*;

        iterator() = default;
        iterator(const Source* source, const WhereFunc<T>* whereFunc)
            : _place(source->Start()), _source(source), _whereFunc(whereFunc) {
            Step();
        }
        const T& operator*() const { return _source->Current(_place); }
        const T* operator->() const { return &**this; }
        iterator& operator++() {
            Step();
            return *this;
        }
        void operator++(int) { Step(); }
        bool operator==(std::default_sentinel_t) const { return !_source; }

    private:
        void Step() {
            while (_source->Advance(_place)) {
                if (!*_whereFunc || (*_whereFunc)(_source->Current(_place))) return;
            }
            _source = nullptr;
        }

        typename Source::Place _place{};
        const Source* _source = nullptr;
        const WhereFunc<T>* _whereFunc = nullptr;
    };

    FilteredWalk() = default;
    FilteredWalk(Source source, WhereFunc<T> whereFunc)
        : _source(std::move(source)), _whereFunc(std::move(whereFunc)) {}

    iterator begin() const { return iterator(&_source, &_whereFunc); }
    std::default_sentinel_t end() const { return {}; }

protected:
    Source _source;
    WhereFunc<T> _whereFunc;
};

template <class T>
struct IndexedSource {
    struct Place {
        int index;
        int count;  // fixed when the walk begins: what is added later is not visited
    };
    const std::vector<T>* list = nullptr;
    std::optional<T> value;
    bool reverse = false;

    Place Start() const { return {-1, value ? 1 : list ? static_cast<int>(list->size()) : 0}; }
    bool Advance(Place& place) const { return ++place.index < place.count; }
    const T& Current(const Place& place) const {
        if (value) return *value;
        const int at = reverse ? place.count - 1 - place.index : place.index;
        if (at >= static_cast<int>(list->size())) {
            throw platform::ArgumentOutOfRangeException("The list has lost elements during the walk");
        }
        return (*list)[at];
    }
};

template <class T>
struct LinkedSource {
    struct Place {
        typename CachedLinkedList<T>::NodeRef node;
        bool started = false;
    };
    const platform::LinkedList<T>* list = nullptr;
    bool reverse = false;

    Place Start() const { return {}; }
    // Follows the links as they are at this step: a node that was unlinked has no neighbour and ends the
    // walk.
    bool Advance(Place& place) const {
        if (!list) return false;
        if (!std::exchange(place.started, true)) {
            place.node = reverse ? list->Last() : list->First();
        } else {
            place.node =
                reverse ? place.node->Previous() : typename CachedLinkedList<T>::NodeRef(place.node->Next());
        }
        return place.node != nullptr;
    }
    const T& Current(const Place& place) const { return place.node->Value; }
};

}  // namespace detail

template <class T>
class CachedListEnumeratorGetter : public detail::FilteredWalk<T, detail::IndexedSource<T>> {
    using Base = detail::FilteredWalk<T, detail::IndexedSource<T>>;

public:
    CachedListEnumeratorGetter() = default;
    // None has no elements and is not valid.
    explicit CachedListEnumeratorGetter(const std::vector<T>* list, bool reverse = false,
                                        WhereFunc<T> whereFunc = nullptr)
        : Base({list, std::nullopt, reverse}, std::move(whereFunc)) {}
    explicit CachedListEnumeratorGetter(T value, WhereFunc<T> whereFunc = nullptr)
        : Base({nullptr, std::move(value), false}, std::move(whereFunc)) {}

    bool IsValid() const { return this->_source.list || this->_source.value; }
};

// Arrays and lists are the same kind of collection here.
template <class T>
using CachedArrayEnumeratorGetter = CachedListEnumeratorGetter<T>;

template <class T>
class CachedLinkedListEnumeratorGetter : public detail::FilteredWalk<T, detail::LinkedSource<T>> {
    using Base = detail::FilteredWalk<T, detail::LinkedSource<T>>;

public:
    CachedLinkedListEnumeratorGetter() = default;
    explicit CachedLinkedListEnumeratorGetter(const platform::LinkedList<T>* list, bool reverse = false,
                                              WhereFunc<T> whereFunc = nullptr)
        : Base({list, reverse}, std::move(whereFunc)) {}
    explicit CachedLinkedListEnumeratorGetter(const CachedLinkedList<T>* list, bool reverse = false,
                                              WhereFunc<T> whereFunc = nullptr)
        : Base({list ? &list->InternalList() : nullptr, reverse}, std::move(whereFunc)) {}
};

}  // namespace game
