/*
 * Joins a linked list, which holds the pairs in their order, with a hash map from each key to its
 * list node. Look-ups go through the map to the node, while walks and copies follow the list. Both
 * must hold the same keys, so additions go through Link, and Remove and Clear take entries out of
 * both.
 */
#pragma once

#include "framework/pooling/CachedEnumerator.h"
#include "platform/collection/HashMap.h"
#include "platform/collection/Sequence.h"

namespace game {

enum class SequencedDictionaryAddMode { Last = 0, First = 1 };

// A map that keeps its entries in an order of its own: a new one goes to the end or to the front, replacing a
// value leaves the entry in its place, and Add never overwrites.
template <class Key, class Value, class... Equality>
class SequencedDictionary {
public:
    using Pair = std::pair<Key, Value>;
    using NodeRef = typename CachedLinkedList<Pair>::NodeRef;

    explicit SequencedDictionary(SequencedDictionaryAddMode addMode = SequencedDictionaryAddMode::Last)
        : AddMode(addMode) {}
    explicit SequencedDictionary(int capacity,
                                 SequencedDictionaryAddMode addMode = SequencedDictionaryAddMode::Last)
        : AddMode(addMode) {
        _dictionary.Reserve(capacity);
    }

    SequencedDictionaryAddMode AddMode;  // counts for later additions

    int Count() const { return _linkedList.Count(); }
    bool IsEmpty() const { return Count() == 0; }
    bool ContainsKey(const Key& key) const { return _dictionary.Contains(key); }
    bool Contains(const Pair& pair) const {
        const auto* node = _dictionary.Find(pair.first);
        return node && (*node)->Value.second == pair.second;
    }
    // A snapshot in list order, so entries may be added or removed while the caller goes through
    // it.
    std::vector<Key> Keys() const {
        return Copy<Key>([](const Pair& pair) { return pair.first; });
    }
    std::vector<Value> Values() const {
        return Copy<Value>([](const Pair& pair) { return pair.second; });
    }

    bool Add(const Key& key, Value value) {
        if (ContainsKey(key)) return false;
        Link(key, std::move(value));
        return true;
    }
    bool Add(const Pair& pair) { return Add(pair.first, pair.second); }
    // Adds, or replaces in place.
    void Set(const Key& key, Value value) {
        // The node stays where it is and only its pair changes, so neither the order nor the map
        // needs an update.
        if (const auto* node = _dictionary.Find(key)) {
            (*node)->Value = Pair(key, std::move(value));
        } else {
            Link(key, std::move(value));
        }
    }

    bool Remove(const Key& key) {
        // The key leaves the map before the node leaves the list, the same order as in Clear.
        const auto node = _dictionary.Take(key);
        if (node) _linkedList.Remove(*node);
        return node.has_value();
    }
    // The value has to be read before the entry goes. For an absent key outValue becomes the
    // default value and the result is false.
    bool Remove(const Key& key, Value& outValue) {
        TryGetValue(key, outValue);
        return Remove(key);
    }
    // Only while the key has an equal value.
    bool Remove(const Pair& pair) { return Contains(pair) && Remove(Key(pair.first)); }
    void Clear() {
        _dictionary.Clear();  // first: what the values' end sets off must find no entry
        _linkedList.Clear();
    }

    // The default value when absent.
    Value operator[](const Key& key) const {
        const auto* node = _dictionary.Find(key);
        return node ? (*node)->Value.second : Value();
    }
    // Overwrites outValue in either case; the result tells a stored default value from an absent
    // key.
    bool TryGetValue(const Key& key, Value& outValue) const {
        const auto* node = _dictionary.Find(key);
        outValue = node ? (*node)->Value.second : Value();
        return node != nullptr;
    }
    bool TryFirst(Pair& outPair) const { return TryGet(_linkedList.First(), outPair); }
    bool TryLast(Pair& outPair) const { return TryGet(_linkedList.Last(), outPair); }
    // On an empty dictionary outKey is set to Key() and the result is false; the other TryFirst
    // and TryLast methods do likewise.
    bool TryFirstKey(Key& outKey) const { return TryGetPart(_linkedList.First(), &Pair::first, outKey); }
    bool TryFirstValue(Value& outValue) const {
        return TryGetPart(_linkedList.First(), &Pair::second, outValue);
    }
    bool TryLastKey(Key& outKey) const { return TryGetPart(_linkedList.Last(), &Pair::first, outKey); }
    bool TryLastValue(Value& outValue) const {
        return TryGetPart(_linkedList.Last(), &Pair::second, outValue);
    }

    void CopyTo(std::vector<Pair>& array, int arrayIndex) const { _linkedList.CopyTo(array, arrayIndex); }

    // Follow the links as they are at each step: entries may be added and removed meanwhile.
    auto CachedEnumerator(WhereFunc<Pair> whereFunc = nullptr) const {
        return CachedLinkedListEnumeratorGetter<Pair>(&_linkedList, false, std::move(whereFunc));
    }
    auto CachedEnumeratorReverse(WhereFunc<Pair> whereFunc = nullptr) const {
        return CachedLinkedListEnumeratorGetter<Pair>(&_linkedList, true, std::move(whereFunc));
    }
    // Goes through the list as it is during the walk, not through a copy as Values() does.
    platform::Sequence<Value> EnumerateValue() const { return Walk(false); }
    platform::Sequence<Value> EnumerateReverseValue() const { return Walk(true); }
    // A step after an addition or removal throws InvalidOperationException.
    const CachedLinkedList<Pair>& EnumerateKeyValue() const { return _linkedList; }
    // These are the list's own iterators, so a range-for over the dictionary has the same limit as
    // EnumerateKeyValue.
    auto begin() const { return _linkedList.begin(); }
    auto end() const { return _linkedList.end(); }

private:
    // The key must not be in the map yet: Add and Set both look first. The list comes first here
    // because the map stores the node that it returns. With AddMode First, adding A, B and C gives
    // the order C, B, A; with Last it is A, B, C.
    void Link(const Key& key, Value value) {
        Pair pair(key, std::move(value));
        const bool last = AddMode == SequencedDictionaryAddMode::Last;
        _dictionary.Add(key,
                        last ? _linkedList.AddLast(std::move(pair)) : _linkedList.AddFirst(std::move(pair)));
    }
    template <class Part, class Get>
    std::vector<Part> Copy(Get get) const {
        std::vector<Part> parts;
        parts.reserve(Count());
        for (const auto& pair : _linkedList) parts.push_back(get(pair));
        return parts;
    }
    static bool TryGet(const NodeRef& node, Pair& out) {
        out = node ? node->Value : Pair();
        return node != nullptr;
    }
    template <class Part>
    static bool TryGetPart(const NodeRef& node, Part Pair::*part, Part& out) {
        out = node ? node->Value.*part : Part();
        return node != nullptr;
    }
    // The sequence captures the dictionary by pointer, so the dictionary must stay alive and in
    // place for as long as the sequence is used.
    platform::Sequence<Value> Walk(bool reverse) const {
        return [this, reverse]() -> platform::Cursor<Value> {
            for (const auto& pair : CachedLinkedListEnumeratorGetter<Pair>(&_linkedList, reverse))
                co_yield pair.second;
        };
    }

    CachedLinkedList<Pair> _linkedList;
    // Declared after the list and so destroyed before it, which is the order Clear keeps too.
    platform::HashMap<Key, NodeRef, Equality...> _dictionary;
};

}  // namespace game
