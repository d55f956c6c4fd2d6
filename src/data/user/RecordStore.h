#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "framework/Platform.h"
#include "platform/collection/HashMap.h"

namespace game::data {

// Records of the player by key, in the order in which their keys came. A record is shared by all who got it:
// a change is seen by everybody, and one that has been replaced or removed stays as it was for those who hold
// it.
template <class T>
class RecordStore {
public:
    using Shared = std::shared_ptr<T>;

    Shared Get(const std::string& key) const { return _records.GetOr(key); }  // none when missing
    bool ContainsKey(const std::string& key) const { return _records.Contains(key); }
    int Count() const { return _records.Count(); }
    const Shared& Set(std::string key, T&& record) {  // the key may be the record's own
        return _records.Set(key, std::make_shared<T>(std::move(record)));
    }
    // In place of all that there were.
    template <class KeyOf>
    void SetAll(std::vector<T> records, KeyOf keyOf) {
        Clear();
        for (auto& record : records) Set(std::invoke(keyOf, record), std::move(record));
    }
    void Rename(const std::string& key, const std::string& newKey) {
        if (auto record = _records.Take(key)) _records.Set(newKey, std::move(*record));
    }
    bool Remove(const std::string& key) { return _records.Remove(key); }
    void Clear() { _records.Clear(); }

    std::vector<Shared> GetAll() const {
        std::vector<Shared> all;
        all.reserve(_records.size());
        for (const auto& [key, record] : _records) all.push_back(record);
        return all;
    }
    template <class Match>
    Shared First(Match&& match) const {
        for (const auto& [key, record] : _records) {
            if (match(*record)) return record;
        }
        return nullptr;
    }
    template <class Match>
    std::vector<Shared> Where(Match&& match) const {
        std::vector<Shared> found;
        for (const auto& [key, record] : _records) {
            if (match(*record)) found.push_back(record);
        }
        return found;
    }

private:
    HashMap<std::string, Shared> _records;
};

}  // namespace game::data
