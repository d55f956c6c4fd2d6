#pragma once

#include "framework/collections/DictionaryList.h"
#include "framework/collections/SequencedDictionary.h"
#include "framework/collections/WorkList.h"
#include "framework/utility/Validity.h"
#include "platform/collection/HashSet.h"

// Walks and clean-ups of collections that change while their callbacks run: every function works through a
// copy of the entries. Dictionaries have pairs of key and value as entries.
namespace game {

enum class ForeachResult { NotForeached = 0, Foreached = 1, Failed_InvalidCollection = -1 };
enum class RemoveResult { NotRemoved = 0, Removed = 1, Failed_InvalidCollection = -1 };

namespace detail {

// The entries of a collection, each as a copy of its own.
template <class C, class F>
void EachEntry(const C& collection, F&& f) {
    for (const auto& entry : collection) f(entry);
}
template <class K, class V, class... E, class F>
void EachEntry(const DictionaryList<K, V, E...>& dictionary, F&& f) {
    for (const auto& [key, list] : dictionary.InternalDictionary()) {
        for (const auto& value : *list) f(std::pair<K, V>(key, value));
    }
}

template <class C>
struct EntryOf {
    using Type = std::decay_t<decltype(*std::declval<const C&>().begin())>;
};
template <class K, class V, class... E>
struct EntryOf<HashMap<K, V, E...>> {
    using Type = std::pair<K, V>;
};
template <class K, class V, class... E>
struct EntryOf<DictionaryList<K, V, E...>> {
    using Type = std::pair<K, V>;
};

template <class T>
void RemoveEntry(std::vector<T>& list, const T& entry) {
    const auto place = std::find(list.begin(), list.end(), entry);
    if (place != list.end()) list.erase(place);
}
template <class K, class V, class... E>
void RemoveEntry(HashMap<K, V, E...>& map, const std::pair<K, V>& entry) {
    map.Remove(entry.first);
}
template <class C, class Entry>
void RemoveEntry(C& collection, const Entry& entry) {
    collection.Remove(entry);
}

}  // namespace detail

// Entries that the function adds are not visited, those that it removes are.
template <class C, class F>
requires(!std::is_pointer_v<C>) ForeachResult ForeachCollection(const C& collection, F&& processFunc) {
    const WorkList<typename detail::EntryOf<C>::Type> copy;
    detail::EachEntry(collection, [&](const auto& entry) { copy->emplace_back(entry); });
    for (auto& entry : copy) processFunc(entry);
    return copy->empty() ? ForeachResult::NotForeached : ForeachResult::Foreached;
}
template <class C, class F>
ForeachResult ForeachCollection(const C* collection, F&& processFunc) {
    return collection ? ForeachCollection(*collection, std::forward<F>(processFunc))
                      : ForeachResult::Failed_InvalidCollection;
}
// One key's values.
template <class K, class V, class... E, class F>
ForeachResult ForeachCollection(const DictionaryList<K, V, E...>& dictionary, const K& key, F&& processFunc) {
    return ForeachCollection(*dictionary.EnumerateValue(key),
                             [&](V& value) { processFunc(std::pair<K, V>(key, value)); });
}
// The nodes of a linked list; the function may unlink the one that it gets.
template <class List, class F>
ForeachResult ForeachCollection_Node(const List& list, F&& processFunc) {
    const WorkList<typename List::NodeRef> nodes;
    for (auto node = list.First(); node; node = node->Next()) nodes->push_back(node);
    for (const auto& node : nodes) processFunc(node);
    return nodes->empty() ? ForeachResult::NotForeached : ForeachResult::Foreached;
}

// Removes what the test refuses, by default what isn't there any more. removeFunc gets each of those while
// all are still in the collection.
template <class C, class Validate, class Remove>
RemoveResult RemoveInvalidCollection(C& collection, Validate&& validateFunc, Remove&& removeFunc) {
    const WorkList<typename detail::EntryOf<C>::Type> invalid;
    detail::EachEntry(collection, [&](const auto& entry) {
        if (validateFunc(entry)) return;
        removeFunc(entry);
        invalid->emplace_back(entry);
    });
    for (const auto& entry : invalid) detail::RemoveEntry(collection, entry);
    return invalid->empty() ? RemoveResult::NotRemoved : RemoveResult::Removed;
}
template <class C, class Validate>
RemoveResult RemoveInvalidCollection(C& collection, Validate&& validateFunc) {
    return RemoveInvalidCollection(collection, std::forward<Validate>(validateFunc), [](const auto&) {});
}
template <class C>
RemoveResult RemoveInvalidCollection(C& collection) {
    return RemoveInvalidCollection(collection, [](const auto& entry) { return IsValidObject(entry); });
}
// For dictionaries from anything to objects: the values are tested.
template <class C>
RemoveResult RemoveInvalidCollection_EngineObject(C& dictionary) {
    return RemoveInvalidCollection(dictionary, [](const auto& entry) {
        if constexpr (requires { entry.second; }) {
            return IsValidObject(entry.second);
        } else {
            return IsValidObject(entry);
        }
    });
}

}  // namespace game
