/*
 * Walks a collection with a callback, or removes the entries that a test refuses. A walk copies
 * the entries, or the node references, and then calls the function on the copies. A removal has
 * two steps: it goes over the collection itself, noting for each refused entry what finds it again
 * and calling removeFunc, and only then takes all noted entries out. Entry names what the
 * callbacks get for a kind of collection, and the Removal specializations supply the walk and the
 * final step. Results tell a missing collection from one where there was nothing to do.
 */
#pragma once

#include "framework/collections/DictionaryList.h"
#include "framework/collections/SequencedDictionary.h"
#include "framework/collections/WorkList.h"
#include "framework/objects/Validity.h"
#include "platform/collection/HashSet.h"

// Walks and clean-ups of collections that change while their callbacks run: every function works through a
// copy of the entries. Dictionaries have pairs of key and value as entries. A collection that may be missing
// is passed by its address, and a function that is missing does nothing.
namespace game {

enum class ForeachResult { NotForeached = 0, Foreached = 1, Failed_InvalidCollection = -1 };
enum class RemoveResult { NotRemoved = 0, Removed = 1, Failed_InvalidCollection = -1 };

namespace detail {

template <class C>
C* AddressOf(C& collection) {
    return &collection;
}
// A pointer fits both overloads; this one is more specialized and wins, so a null pointer arrives
// as null for the callers to test.
template <class C>
C* AddressOf(C* collection) {
    return collection;
}

// An empty std::function or a null function pointer counts as missing. A callable that can't be
// tested as a bool, such as a lambda with captures, counts as there.
template <class F>
bool IsThere(const F& function) {
    if constexpr (requires { static_cast<bool>(function); }) {
        return static_cast<bool>(function);
    } else {
        return !std::is_null_pointer_v<F>;
    }
}
template <class F, class Entry>
void CallWith(F& function, Entry& entry) {
    // Decided at compile time, because a call on nullptr would not compile even if it were never
    // reached.
    if constexpr (!std::is_null_pointer_v<F>) {
        if (IsThere(function)) function(entry);
    }
}
// Keeps the overloads apart: in a call with dictionary, key and test, the key would otherwise be
// taken for the test of the general form.
template <class F, class Entry>
concept CallableWith =
    std::is_null_pointer_v<std::remove_cvref_t<F>> || std::is_invocable_v<F&, const Entry&>;

template <class T>
struct EntryOf {
    using Type = T;
};
// Drops the const of a map's key, so that copied entries can be assigned and moved within a
// vector.
template <class K, class V>
struct EntryOf<std::pair<const K, V>> {
    using Type = std::pair<K, V>;
};
// Used only for its return type and never run. A DictionaryList has no begin() and is recognized
// by its KeyValue instead.
template <class C>
auto EntryTypeOf() {
    if constexpr (requires { typename C::KeyValue; }) {
        return EntryOf<typename C::KeyValue>();
    } else {
        return EntryOf<std::remove_cvref_t<decltype(*std::begin(std::declval<C&>()))>>();
    }
}
template <class C>
using Entry = typename decltype(EntryTypeOf<std::remove_cvref_t<C>>())::Type;

template <class C, class F>
void EachEntry(const C& collection, F&& f) {
    for (auto&& entry : collection) f(entry);
}
// Flattens the lists: a key with the values 1 and 2 gives two entries. Each pair is a temporary,
// so f has to copy what it wants to keep.
template <class K, class V, class... E, class F>
void EachEntry(const DictionaryList<K, V, E...>& dictionary, F&& f) {
    for (const auto& [key, list] : dictionary.InternalDictionary()) {
        for (const auto& value : *list) f(std::pair<K, V>(key, value));
    }
}

// How each kind of collection is told which entries go. Staged is what finds an entry again.
// Sets and dictionaries of pairs.
template <class C>
struct Removal {
    using Staged = Entry<C>;
    template <class F>
    static void Each(const C& collection, F&& f) {
        EachEntry(collection, [&](const auto& entry) { f(entry, entry); });
    }
    // For a DictionaryList, a pair that was refused twice is staged twice, and each Remove takes
    // one equal value.
    static void Remove(C& collection, const std::vector<Staged>& staged) {
        for (const auto& entry : staged) collection.Remove(entry);
    }
};
template <class K, class V, class... E>
struct Removal<HashMap<K, V, E...>> {
    using Staged = K;
    template <class F>
    static void Each(const HashMap<K, V, E...>& map, F&& f) {
        for (const auto& entry : map) f(entry, entry.first);
    }
    static void Remove(HashMap<K, V, E...>& map, const std::vector<K>& staged) {
        for (const auto& key : staged) map.Remove(key);
    }
};
template <class C>
struct ListRemoval {
    using Staged = int;  // the place
    // Places are counted from 0 in walking order, so the staged list is ascending without sorting.
    template <class F>
    static void Each(const C& list, F&& f) {
        int place = 0;
        for (const auto& entry : list) f(entry, place++);
    }
};
// Each staged entry takes the first one that equals it and is still there.
// The places come back in their order.
template <class List>
void FindFirstEquals(const List& list, std::vector<int>& staged) {
    // Without an equality operator the staged places stay as they are, already in order.
    if constexpr (requires { static_cast<bool>(list[0] == list[0]); }) {
        for (size_t i = 0; i < staged.size(); ++i) {
            const auto taken = staged.begin() + static_cast<std::ptrdiff_t>(i);
            int place = 0;
            // In the list A B B A with places 1 and 3 staged, 1 stays, while 3 moves to the equal
            // entry at 0; sorting then gives 0 and 1. The search ends at the entry's own place at
            // the latest. That place can't be taken yet, as earlier staged entries only ever move
            // towards the front.
            while (place < *taken &&
                   (!(list[place] == list[*taken]) || std::find(staged.begin(), taken, place) != taken))
                ++place;
            *taken = place;
        }
        std::sort(staged.begin(), staged.end());
    }
}
// What the end of the removed entries sets off finds the list without all of them.
template <class T>
struct Removal<std::vector<T>> : ListRemoval<std::vector<T>> {
    static void Remove(std::vector<T>& list, std::vector<int>& staged) {
        FindFirstEquals(list, staged);
        const WorkList<T> ended;
        // Needs ascending places, since only the next staged one is compared. With a b c d and
        // places 1 and 2 staged, b and c move to ended, d moves to place 1, and the last two slots
        // are erased. While nothing has been removed, entries stay put, which avoids moving one
        // onto itself.
        for (size_t i = 0; i < list.size(); ++i) {
            const auto removed = ended->size();
            if (removed < staged.size() && staged[removed] == static_cast<int>(i)) {
                ended->push_back(std::move(list[i]));
            } else if (removed > 0) {
                list[i - removed] = std::move(list[i]);
            }
        }
        list.erase(list.end() - std::ssize(*ended), list.end());
    }
};
template <class T>
struct Removal<platform::List<T>> : ListRemoval<platform::List<T>> {
    static void Remove(platform::List<T>& list, std::vector<int>& staged) {
        FindFirstEquals(list, staged);
        int place = 0;
        auto next = staged.begin();
        // The places decide and the value is ignored, so this depends on RemoveAll asking once for
        // each entry, from the first on.
        list.RemoveAll([&](const T&) {
            // Once the staged places are used up, the count stops, as nothing compares with it any
            // more.
            const bool goes = next != staged.end() && *next == place++;
            if (goes) ++next;
            return goes;
        });
    }
};
template <class C>
struct NodeRemoval {
    using Staged = typename C::NodeRef;
    template <class F>
    static void Each(const C& list, F&& f) {
        // The next node is read after f returns, so the current one must still be linked then;
        // removal waits until the walk is over.
        for (Staged node = list.First(); node; node = node->Next()) f(std::as_const(node->Value), node);
    }
};
template <class T>
struct Removal<LinkedList<T>> : NodeRemoval<LinkedList<T>> {
    static void Remove(LinkedList<T>& list, const auto& staged) {
        for (const auto& node : staged) list.Unlink(node);
    }
};
template <class T>
struct Removal<CachedLinkedList<T>> : NodeRemoval<CachedLinkedList<T>> {
    static void Remove(CachedLinkedList<T>& list, const auto& staged) {
        // Two loops, so that every refused node is out of the list before the first is handed to
        // ReturnNode.
        for (const auto& node : staged) list.InternalList().Unlink(node);
        for (const auto& node : staged) list.ReturnNode(node);
    }
};

// The tests that count when the caller has none.
struct IsThereItself {
    bool operator()(const auto& entry) const { return IsValidObject(entry); }
};
struct IsItsObjectThere {
    // Anything with a member called second is judged by it, so a list of pairs is treated like a
    // dictionary.
    bool operator()(const auto& entry) const {
        if constexpr (requires { entry.second; }) {
            return IsValidObject(entry.second);
        } else {
            return IsValidObject(entry);
        }
    }
};

// The shared core: each supplies pairs of an entry and its staged form, which lets one key's
// values and whole collections use the same steps. If a callback throws, the exception leaves
// before the removal and the collection keeps all its entries.
template <class Default, class C, class Each, class Validate, class Remove>
RemoveResult RemoveInvalid(C& collection, Each&& each, Validate& validateFunc, Remove& removeFunc) {
    // A test may be missing in two ways: nullptr is dropped at compile time, an empty function
    // object is noticed at run time. Both fall back to Default.
    const auto isValid = [&](const auto& entry) -> bool {
        if constexpr (!std::is_null_pointer_v<Validate>) {
            if (IsThere(validateFunc)) return validateFunc(entry);
        }
        return Default()(entry);
    };
    const WorkList<typename Removal<C>::Staged> invalid;
    each([&](const auto& entry, const auto& staged) {
        if (isValid(entry)) return;
        invalid->emplace_back(staged);  // before the function may change the entry's value
        CallWith(removeFunc, entry);
    });
    Removal<C>::Remove(collection, *invalid);
    // Tells whether entries were refused; whether a removeFunc was given makes no difference.
    return invalid->empty() ? RemoveResult::NotRemoved : RemoveResult::Removed;
}
template <class Default, class C, class Validate, class Remove>
RemoveResult RemoveInvalid(C* collection, Validate& validateFunc, Remove& removeFunc) {
    if (!collection) return RemoveResult::Failed_InvalidCollection;
    const auto each = [&](auto&& f) { Removal<C>::Each(*collection, f); };
    return RemoveInvalid<Default>(*collection, each, validateFunc, removeFunc);
}
// An absent key gives an empty list and so NotRemoved. The entries are built as pairs, so the
// functions see the key too, and the removal goes through the dictionary, which keeps its count
// right and drops a key with its last value.
template <class Default, class K, class V, class... E, class Validate, class Remove>
RemoveResult RemoveInvalidOfKey(DictionaryList<K, V, E...>& dictionary, const K& key, Validate& validateFunc,
                                Remove& removeFunc) {
    const auto each = [&](auto&& f) {
        for (const auto& value : *dictionary.EnumerateValue(key)) {
            const std::pair<K, V> entry(key, value);
            f(entry, entry);
        }
    };
    return RemoveInvalid<Default>(dictionary, each, validateFunc, removeFunc);
}
// The result depends on the copy alone: with entries but no function it is still Foreached.
template <class Entries, class F>
ForeachResult Visit(const Entries& copy, F& processFunc) {
    for (auto& entry : copy) CallWith(processFunc, entry);
    return copy->empty() ? ForeachResult::NotForeached : ForeachResult::Foreached;
}
template <class C>
using Target = std::remove_const_t<std::remove_pointer_t<std::remove_cvref_t<C>>>;

}  // namespace detail

// Entries that the function adds are not visited, those that it removes are.
template <class C, class F>
ForeachResult ForeachCollection(C&& collection, F&& processFunc) {
    auto* target = detail::AddressOf(collection);
    if (!target) return ForeachResult::Failed_InvalidCollection;
    // The function gets these copies, so assigning to an entry doesn't reach the collection.
    const WorkList<detail::Entry<detail::Target<C>>> copy;
    detail::EachEntry(*target, [&](const auto& entry) { copy->emplace_back(entry); });
    return detail::Visit(copy, processFunc);
}
// One key's values, with the key.
template <class K, class V, class... E, class F>
ForeachResult ForeachCollection(const DictionaryList<K, V, E...>& dictionary,
                                const std::type_identity_t<K>& key, F&& processFunc) {
    // The key's type is left out of deduction, so anything that converts to K will do. An absent
    // key leaves this empty, and the result is NotForeached.
    const WorkList<std::pair<K, V>> copy;
    dictionary.GetKeyValueList(*copy, key);
    return detail::Visit(copy, processFunc);
}
// The nodes of a linked list; the function may unlink the one that it gets.
template <class C, class F>
ForeachResult ForeachCollection_Node(C&& list, F&& processFunc) {
    const auto* target = detail::AddressOf(list);
    if (!target) return ForeachResult::Failed_InvalidCollection;
    const WorkList<typename detail::Target<C>::NodeRef> nodes;
    // The references are gathered before the first call, so the walk no longer depends on the
    // links between the nodes.
    for (auto node = target->First(); node; node = node->Next()) nodes->push_back(node);
    return detail::Visit(nodes, processFunc);
}

// Removes what the test refuses, by default objects that are gone; a pair always counts as there. removeFunc
// gets each of those while all are still in the collection, which neither function may change.
template <class C, class Validate = std::nullptr_t, class Remove = std::nullptr_t>
requires detail::CallableWith<Validate, detail::Entry<detail::Target<C>>> RemoveResult
RemoveInvalidCollection(C&& collection, Validate&& validateFunc = nullptr, Remove&& removeFunc = nullptr) {
    return detail::RemoveInvalid<detail::IsThereItself>(detail::AddressOf(collection), validateFunc,
                                                        removeFunc);
}
// The same, but by default a dictionary's values are tested.
template <class C, class Validate = std::nullptr_t, class Remove = std::nullptr_t>
requires detail::CallableWith<Validate, detail::Entry<detail::Target<C>>> RemoveResult
RemoveInvalidCollection_EngineObject(C&& collection, Validate&& validateFunc = nullptr,
                                     Remove&& removeFunc = nullptr) {
    return detail::RemoveInvalid<detail::IsItsObjectThere>(detail::AddressOf(collection), validateFunc,
                                                           removeFunc);
}
// Among one key's values.
template <class K, class V, class... E, class Validate, class Remove = std::nullptr_t>
RemoveResult RemoveInvalidCollection(DictionaryList<K, V, E...>& dictionary,
                                     const std::type_identity_t<K>& key, Validate&& validateFunc,
                                     Remove&& removeFunc = nullptr) {
    // The entries here are pairs, which the default test keeps, so validateFunc has no default
    // value in this form.
    return detail::RemoveInvalidOfKey<detail::IsThereItself>(dictionary, key, validateFunc, removeFunc);
}
template <class K, class V, class... E, class Validate = std::nullptr_t, class Remove = std::nullptr_t>
RemoveResult RemoveInvalidCollection_EngineObject(DictionaryList<K, V, E...>& dictionary,
                                                  const std::type_identity_t<K>& key,
                                                  Validate&& validateFunc = nullptr,
                                                  Remove&& removeFunc = nullptr) {
    // Here the default does some work, as it looks at the value in the pair; the test can
    // therefore be left out.
    return detail::RemoveInvalidOfKey<detail::IsItsObjectThere>(dictionary, key, validateFunc, removeFunc);
}

}  // namespace game
