#pragma once

#include <algorithm>
#include <iterator>
#include <vector>

#include "platform/collection/HashMap.h"
#include "platform/collection/Sequence.h"

namespace game {

// Tests on a collection that may be missing: pass its address, or the collection itself where it can't be.
template <class C>
bool IsNullOrEmpty(const C* self) {
    return !self || std::size(*self) == 0;
}
template <class C>
bool IsNotEmpty(const C* self) {
    return !IsNullOrEmpty(self);
}
template <class C>
bool HasGreaterThanOf(const C* self, int length) {
    return self && static_cast<int>(std::size(*self)) > length;
}
template <class C>
bool HasLessThanOf(const C* self, int length) {
    return self && static_cast<int>(std::size(*self)) < length;
}
template <class C>
bool IsInRange(const C* self, int index) {
    return self && index >= 0 && index < static_cast<int>(std::size(*self));
}
template <class C>
requires(!std::is_pointer_v<C>) bool IsInRange(const C& self, int index) { return IsInRange(&self, index); }

// All keys of both; Merge keeps the first one's value of a shared key, UpdateMerge takes the second one's.
template <class Map>
Map Merge(const Map& first, const Map& second) {
    Map merged = first;
    for (const auto& [key, value] : second) merged.TryAdd(key, value);
    return merged;
}
template <class Map>
Map UpdateMerge(const Map& first, const Map& second) {
    Map merged = first;
    for (const auto& [key, value] : second) merged.Set(key, value);
    return merged;
}

// Consecutive pieces of a list, the last one with what is left. Without a size there are none.
template <class T>
std::vector<std::vector<T>> Chunks(const std::vector<T>& list, int size) {
    std::vector<std::vector<T>> chunks;
    if (size < 1) return chunks;
    for (size_t at = 0; at < list.size(); at += size) {
        const auto end = std::min(list.size(), at + size);
        chunks.emplace_back(list.begin() + at, list.begin() + end);
    }
    return chunks;
}

}  // namespace game
