#pragma once

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "platform/object/Exception.h"

namespace platform {

// Keeps things that are costly to make for their next use. The one that came back last is handed out first.
template <class T>
class ObjectPool {
public:
    struct Actions {
        std::function<T()> create;
        std::function<void(const T&)> onGet;
        std::function<void(const T&)> onRelease;
        std::function<void(const T&)> onDestroy;  // of those that the pool has no room for, or lets go
    };
    explicit ObjectPool(Actions actions, size_t mostIdle = 10'000)
        : _actions(std::move(actions)), _mostIdle(mostIdle) {}

    T Get() {
        T item = Take();
        if (_actions.onGet) _actions.onGet(item);
        return item;
    }
    // Throws InvalidOperationException for one that lies in the pool already.
    void Release(const T& item) {
        if (std::find(_idle.begin(), _idle.end(), item) != _idle.end())
            throw InvalidOperationException("This object has been released to its pool already");
        if (_actions.onRelease) _actions.onRelease(item);
        if (_idle.size() < _mostIdle) {
            _idle.push_back(item);
        } else if (_actions.onDestroy) {
            _actions.onDestroy(item);
        }
    }
    // Takes and returns so many, so that they are there when they are needed.
    void Preload(int count) {
        std::vector<T> taken;
        for (int i = 0; i < count; ++i) taken.push_back(Get());
        for (const auto& item : taken) Release(item);
    }
    void Clear() {
        for (const auto& item : std::exchange(_idle, {})) {
            if (_actions.onDestroy) _actions.onDestroy(item);
        }
    }
    size_t IdleCount() const { return _idle.size(); }

private:
    T Take() {
        if (_idle.empty()) return _actions.create();
        T item = std::move(_idle.back());
        _idle.pop_back();
        return item;
    }

    Actions _actions;
    size_t _mostIdle;
    std::vector<T> _idle;
};

}  // namespace platform
