/*
 * Lends out instances of a type and keeps those given back for the next caller. GetCache takes an
 * idle instance or makes one, and ReleaseCache puts it back or lets it end when enough are idle.
 * AutoRelease wraps the pair in a move-only handle that resets and returns its instance at the end
 * of its life. One mutex guards the list of idle instances, while allocation, reset actions and
 * destructors of pooled instances run outside it.
 */
#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace game {

// Idle instances of one type, for scratch objects that are needed for a moment: work that repeats allocates
// nothing once the pool has grown. The instance given back last is taken first. Safe to use from several
// threads.
template <class T>
class CacheManager {
public:
    class AutoRelease;
    using AllocFunc = std::function<std::unique_ptr<T>()>;
    using DisposeAction = std::function<void(T&)>;

    // A snapshot, for diagnostics.
    int InactiveCount() const {
        std::lock_guard guard(_access);
        return static_cast<int>(_inactiveStack.size());
    }

    // A pooled instance comes back just as it was released; any cleaning has to happen before
    // ReleaseCache.
    std::unique_ptr<T> GetCache(const AllocFunc& allocFunc) {
        {
            std::lock_guard guard(_access);
            if (!_inactiveStack.empty()) {
                auto cache = std::move(_inactiveStack.back());
                _inactiveStack.pop_back();
                return cache;
            }
        }
        // Runs after the lock is released, so the function may be slow or use this same pool
        // without a deadlock.
        return allocFunc();
    }

    // Empties the caller's variable. With maxCacheSize idle instances already there, the instance ends.
    void ReleaseCache(std::unique_ptr<T>& cache, int maxCacheSize = -1) {
        if (!cache) return;
        // A surplus instance is handed out of the lambda so that it is destroyed after the lock is
        // gone. A limit of 2 with 2 idle drops it, with 1 idle keeps it; 0 keeps none and a
        // negative limit keeps all.
        const auto dropped = [&]() -> std::unique_ptr<T> {
            std::lock_guard guard(_access);
            if (maxCacheSize >= 0 && std::ssize(_inactiveStack) >= maxCacheSize) return std::move(cache);
            _inactiveStack.push_back(std::move(cache));
            return nullptr;
        }();
    }

    void ClearCache() {
        // Declared before the guard and so destroyed after it: the instances end without the lock
        // held. Instances in use aren't affected and can still be given back.
        std::vector<std::unique_ptr<T>> dropped;
        std::lock_guard guard(_access);
        dropped.swap(_inactiveStack);
    }
    // Adds size new instances however many are idle already, and without a limit.
    void CreateCache(const AllocFunc& allocFunc, int size) {
        for (int i = 0; i < size; ++i) {
            auto cache = allocFunc();
            ReleaseCache(cache);
        }
    }

    // Gives the instance back when the handle ends, after the reset action.
    [[nodiscard]] AutoRelease GetAutoReleaseCache(const AllocFunc& allocFunc, DisposeAction disposeAction,
                                                  int maxCacheSize = -1) {
        // The handle keeps a plain pointer to this pool, so the pool has to outlive it.
        return AutoRelease(this, GetCache(allocFunc), std::move(disposeAction), maxCacheSize);
    }

private:
    mutable std::mutex _access;
    std::vector<std::unique_ptr<T>> _inactiveStack;
};

template <class T>
class CacheManager<T>::AutoRelease {
public:
    AutoRelease() = default;
    AutoRelease(CacheManager* cacheManager, std::unique_ptr<T> value, DisposeAction disposeAction,
                int maxCacheSize = -1)
        : MaxCacheSize(maxCacheSize),
          _cacheManager(cacheManager),
          _value(std::move(value)),
          _disposeAction(std::move(disposeAction)) {}
    // The source loses its pool pointer, so its destructor gives nothing back.
    AutoRelease(AutoRelease&& other) noexcept
        : MaxCacheSize(other.MaxCacheSize),
          _cacheManager(std::exchange(other._cacheManager, nullptr)),
          _value(std::move(other._value)),
          _disposeAction(std::exchange(other._disposeAction, nullptr)) {}
    AutoRelease& operator=(AutoRelease&& other) {
        // Without this check, Dispose would give away the very instance that the handle is meant
        // to keep.
        if (this == &other) return *this;
        // The own instance goes back first; the swaps then leave the other handle with no pool and
        // no action.
        Dispose();
        std::swap(MaxCacheSize, other.MaxCacheSize);
        std::swap(_cacheManager, other._cacheManager);
        std::swap(_value, other._value);
        std::swap(_disposeAction, other._disposeAction);
        return *this;
    }
    // A destructor is noexcept by default, so a reset action that throws here ends the program.
    ~AutoRelease() { Dispose(); }

    T* Value() const { return _value.get(); }
    T& operator*() const { return *_value; }
    T* operator->() const { return _value.get(); }
    bool IsEmpty() const { return !_cacheManager; }

    void Dispose() {
        if (_cacheManager && _value) {
            // The reset comes before the return, because from then on another thread may take the
            // instance.
            if (_disposeAction) _disposeAction(*_value);
            _cacheManager->ReleaseCache(_value, MaxCacheSize);
        }
        // With the pool pointer cleared, a second call does nothing.
        _cacheManager = nullptr;
        _disposeAction = nullptr;
    }

    // Read when the instance goes back, so it can still be changed while the handle is live.
    int MaxCacheSize = 0;

private:
    CacheManager* _cacheManager = nullptr;
    std::unique_ptr<T> _value;
    DisposeAction _disposeAction;
};

// The pool of most types: new instances are made without arguments.
template <class T>
class CacheManagerClassNew : public CacheManager<T> {
    using Base = CacheManager<T>;
    static std::unique_ptr<T> Make() { return std::make_unique<T>(); }

public:
    std::unique_ptr<T> GetCache() { return Base::GetCache(&Make); }
    void CreateCache(int size) { Base::CreateCache(&Make, size); }
    // Without a reset action, the next user finds whatever the last one left in the instance.
    [[nodiscard]] typename Base::AutoRelease GetAutoReleaseCache(
        typename Base::DisposeAction disposeAction = nullptr, int maxCacheSize = -1) {
        return Base::GetAutoReleaseCache(&Make, std::move(disposeAction), maxCacheSize);
    }
};

}  // namespace game
