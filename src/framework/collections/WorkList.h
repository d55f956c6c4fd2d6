#pragma once

#include "framework/pooling/CacheManager.h"

namespace game {

// An empty list for a moment's work, given back with its memory at the end of the scope. What must outlive
// the scope is copied out of it.
template <class T>
class WorkList {
public:
    WorkList() : _list(s_lists.GetAutoReleaseCache([](std::vector<T>& list) { list.clear(); })) {}

    std::vector<T>& List() const { return *_list; }
    std::vector<T>* operator->() const { return _list.Value(); }
    std::vector<T>& operator*() const { return *_list; }
    auto begin() const { return _list->begin(); }
    auto end() const { return _list->end(); }

private:
    static inline CacheManagerClassNew<std::vector<T>> s_lists;
    typename CacheManager<std::vector<T>>::AutoRelease _list;
};

}  // namespace game
