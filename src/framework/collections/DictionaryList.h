#pragma once

#include <memory>
#include <vector>

#include "framework/collections/WorkList.h"
#include "platform/collection/HashMap.h"
#include "platform/collection/List.h"
#include "platform/collection/Sequence.h"

namespace game {

template <class Key, class Value, class... Equality>
class ListAccessor;

// Lists of values by key. Values stay in the order in which they were added, keys come in the slot order of
// the hash map, and a key goes with its last value. Lists are shared: who holds one sees every change, also
// after its key is gone. Removed values end last: what that sets off finds the dictionary in order.
template <class Key, class Value, class... Equality>
class DictionaryList {
public:
    using ValueList = platform::List<Value>;
    using SharedList = std::shared_ptr<ValueList>;
    using Map = platform::HashMap<Key, SharedList, Equality...>;
    using KeyValue = std::pair<Key, Value>;
    using KeyValues = std::pair<Key, std::shared_ptr<const ValueList>>;
    using Accessor = ListAccessor<Key, Value, Equality...>;

    DictionaryList() : _data(std::make_shared<Data>()) {}
    explicit DictionaryList(int capacity) : DictionaryList() { _data->map.Reserve(capacity); }
    DictionaryList(const DictionaryList&) = delete;
    DictionaryList& operator=(const DictionaryList&) = delete;

    int Count() const { return _data->count; }
    int KeyCount() const { return _data->map.Count(); }
    bool IsEmpty() const { return Count() == 0; }
    bool ContainsKey(const Key& key) const { return _data->map.Contains(key); }
    bool Contains(const KeyValue& pair) const {
        const auto list = Find(pair.first);
        return list && list->Contains(pair.second);
    }
    int GetKeyCount(const Key& key) const {
        const auto list = Find(key);
        return list ? list->Count() : 0;
    }
    const Map& InternalDictionary() const { return _data->map; }  // live

    void Add(const Key& key, Value value) { _data->Add(key, std::move(value)); }
    void Add(const KeyValue& pair) { Add(pair.first, pair.second); }

    // The first equal value of the key.
    bool Remove(const Key& key, const Value& value) {
        const auto list = Find(key);
        return list && _data->Remove(key, *list, value);
    }
    bool Remove(const KeyValue& pair) { return Remove(pair.first, pair.second); }
    // One equal value, from the first key that has it. False also when a comparison fails.
    bool FindRemove(const Value& value) {
        try {
            for (const auto& [key, list] : _data->map) {
                if (_data->Remove(key, *list, value)) return true;
            }
        } catch (...) {
        }
        return false;
    }
    // Every value that passes the test; tells how many. When the test fails midway the answer is 0, and what
    // was removed until then stays removed.
    template <class Match>
    int RemoveAll(Match&& match) {
        const WorkList<Value> ended;
        int total = 0;
        bool failed = false;
        try {
            _data->map.RemoveAll([&](const Key&, const SharedList& list) {
                total += list->RemoveAll([&](const Value& value) {
                    const bool goes = match(value);
                    if (goes) ended->push_back(value);
                    return goes;
                });
                return list->IsEmpty();
            });
        } catch (...) {
            failed = true;
        }
        _data->count -= total;
        return failed ? 0 : total;
    }
    void Clear() {
        std::vector<SharedList> attached;
        if (_data->accessorCount > 0) {
            for (const auto& [key, list] : _data->map) attached.push_back(list);
        }
        _data->count = 0;
        _data->map.Clear();
        for (const auto& list : attached) list->Clear();
    }

    // Snapshots: appended to the caller's list.
    std::vector<Key>& GetKeyList(std::vector<Key>& out) const {
        for (const auto& [key, list] : _data->map) out.push_back(key);
        return out;
    }
    std::vector<Value>& GetValueList(std::vector<Value>& out) const {
        for (const auto& [key, list] : _data->map)
            out.insert(out.end(), list->data(), list->data() + list->size());
        return out;
    }
    std::vector<Value>& GetValueList(std::vector<Value>& out, const Key& key) const {
        if (const auto list = Find(key)) out.insert(out.end(), list->data(), list->data() + list->size());
        return out;
    }
    std::vector<KeyValue>& GetKeyValueList(std::vector<KeyValue>& out) const {
        for (const auto& [key, list] : _data->map) {
            for (const auto& value : *list) out.emplace_back(key, value);
        }
        return out;
    }
    std::vector<KeyValue>& GetKeyValueList(std::vector<KeyValue>& out, const Key& key) const {
        TryGetKeyValueList(out, key);
        return out;
    }
    bool TryGetKeyValueList(std::vector<KeyValue>& out, const Key& key) const {
        const auto list = Find(key);
        if (!list) return false;
        for (const auto& value : *list) out.emplace_back(key, value);
        return true;
    }
    // As many pairs as fit from the start index on.
    void CopyTo(std::vector<KeyValue>& array, int startIndex) const {
        if (startIndex < 0) return;
        auto position = static_cast<size_t>(startIndex);
        for (const auto& [key, list] : _data->map) {
            for (const auto& value : *list) {
                if (position >= array.size()) return;
                array[position++] = {key, value};
            }
        }
    }

    // Live views and lazy walks. A step after a change of what is being walked throws
    // InvalidOperationException.
    auto EnumerateKey() const { return std::as_const(_data->map).Keys(); }
    std::shared_ptr<const ValueList> EnumerateValue(const Key& key) const {  // empty when absent, never none
        const auto list = Find(key);
        return list ? list : EmptyList();
    }
    bool TryEnumerateValue(const Key& key, std::shared_ptr<const ValueList>& outEnum) const {
        const auto list = Find(key);
        outEnum = list ? list : EmptyList();
        return list != nullptr;
    }
    bool TryFirstValue(const Key& key, Value& outValue) const {
        const auto list = Find(key);
        const bool found = list && !list->IsEmpty();
        outValue = found ? list->First() : Value();
        return found;
    }
    platform::Sequence<Value> EnumerateValue() const {
        return [data = _data]() -> platform::Cursor<Value> {
            for (const auto& [key, list] : data->map) {
                const auto kept = list;
                for (const auto& value : *kept) co_yield value;
            }
        };
    }
    platform::Sequence<KeyValue> EnumerateKeyValue() const {
        return [data = _data]() -> platform::Cursor<KeyValue> {
            for (const auto& [key, list] : data->map) {
                const Key current = key;
                const auto kept = list;
                for (const auto& value : *kept) co_yield KeyValue(current, value);
            }
        };
    }
    platform::Sequence<KeyValue> EnumerateKeyValue(const Key& key) const {
        return [key, list = EnumerateValue(key)]() -> platform::Cursor<KeyValue> {
            for (const auto& value : *list) co_yield KeyValue(key, value);
        };
    }
    platform::Sequence<KeyValues> EnumerateKeyValues() const {
        return [data = _data]() -> platform::Cursor<KeyValues> {
            for (const auto& [key, list] : data->map) co_yield KeyValues(key, list);
        };
    }

    // Adds and removes values of one key without a look-up each time; doesn't create the key.
    Accessor GetListAccessor(const Key& key) {
        ++_data->accessorCount;
        return Accessor(_data, key, Find(key));
    }

private:
    friend Accessor;

    struct Data {
        Map map;
        int accessorCount = 0;  // ever handed out: a list that one may hold is emptied before it is dropped
        int count = 0;

        const SharedList& Add(const Key& key, Value value) {
            auto* list = map.Find(key);
            if (!list) list = &map.Add(key, std::make_shared<ValueList>());
            (*list)->Add(std::move(value));
            ++count;
            return *list;
        }
        bool Remove(const Key& key, ValueList& list, const Value& value) {
            const int index = list.IndexOf(value);
            if (index < 0) return false;
            [[maybe_unused]] const Value ended = std::move(list[index]);
            list.RemoveAt(index);
            --count;
            if (list.IsEmpty()) map.Remove(key);
            return true;
        }
    };

    SharedList Find(const Key& key) const {
        const auto* list = _data->map.Find(key);
        return list ? *list : nullptr;
    }
    static const std::shared_ptr<const ValueList>& EmptyList() {
        static const auto empty = std::make_shared<const ValueList>();
        return empty;
    }

    std::shared_ptr<Data> _data;
};

// One key's values. Attached to the key's list while that has values; finds or makes the current list at its
// next Add.
template <class Key, class Value, class... Equality>
class ListAccessor {
    using Dictionary = DictionaryList<Key, Value, Equality...>;

public:
    ListAccessor() = default;  // invalid: refuses everything

    bool IsValid() const { return _data != nullptr; }
    int ListCount() const { return _list ? _list->Count() : 0; }
    std::shared_ptr<const typename Dictionary::ValueList> EnumerateValue() const {
        return _list ? _list : Dictionary::EmptyList();
    }

    bool Add(Value value) {
        if (!IsValid()) return false;
        if (ListCount() > 0) {
            _list->Add(std::move(value));
            ++_data->count;
        } else {
            _list = _data->Add(_key, std::move(value));
        }
        return true;
    }
    bool Remove(const Value& value) {
        const auto list = _list;
        const bool removed = list && _data->Remove(_key, *list, value);
        if (ListCount() == 0) _list = nullptr;
        return removed;
    }

private:
    friend Dictionary;
    ListAccessor(std::shared_ptr<typename Dictionary::Data> data, Key key,
                 typename Dictionary::SharedList list)
        : _data(std::move(data)), _key(std::move(key)), _list(std::move(list)) {}

    std::shared_ptr<typename Dictionary::Data> _data;
    Key _key{};
    typename Dictionary::SharedList _list;
};

}  // namespace game
