#pragma once

#include <functional>

#include "framework/utility/Validity.h"
#include "platform/task/Task.h"

namespace game {

// A value that is looked up when it is first asked for, and never again. Copies share it.
template <class T, class... Param>
class LazyGetter {
public:
    explicit LazyGetter(std::function<T(Param...)> getter)
        : _state(std::make_shared<State>(State{std::move(getter), {}})) {}
    explicit LazyGetter(T object) : _state(std::make_shared<State>(State{nullptr, std::move(object)})) {}

    T Get(Param... param) const {
        if (const auto getter = std::exchange(_state->getter, nullptr)) _state->object = getter(param...);
        return _state->object;
    }
    T SafeGet(Param... param) const { return GetObjectIfValid(Get(param...)); }

    // What was looked up until now; these never look it up.
    const T& AcquiredObject() const { return _state->object; }
    T AcquiredSafeObject() const { return GetObjectIfValid(_state->object); }
    bool IsAcquired() const {
        if constexpr (requires { _state->object.GetLife(); }) {
            return _state->object.GetLife() != nullptr;
        } else {
            return IsValidObject(_state->object);
        }
    }

private:
    struct State {
        std::function<T(Param...)> getter;
        T object;
    };
    std::shared_ptr<State> _state;
};

// The same for a look-up that has to wait. Until it has ended, everybody else gets the empty value.
template <class T, class... Param>
class LazyAsyncGetter {
public:
    explicit LazyAsyncGetter(std::function<Task<T>(Param...)> getter)
        : _state(std::make_shared<State>(State{std::move(getter), {}})) {}
    explicit LazyAsyncGetter(T object) : _state(std::make_shared<State>(State{nullptr, std::move(object)})) {}

    Task<T> Get(Param... param) const { return Run(_state, param...); }
    Task<T> SafeGet(Param... param) const {
        static auto run = [](Task<T> task) -> Task<T> {
            co_return GetObjectIfValid(co_await std::move(task));
        };
        return run(Get(param...));
    }
    const T& AcquiredObject() const { return _state->object; }
    T AcquiredSafeObject() const { return GetObjectIfValid(_state->object); }

private:
    struct State {
        std::function<Task<T>(Param...)> getter;
        T object;
    };
    static Task<T> Run(std::shared_ptr<State> state, Param... param) {
        if (const auto getter = std::exchange(state->getter, nullptr))
            state->object = co_await getter(param...);
        co_return state->object;
    }
    std::shared_ptr<State> _state;
};

// Getters without naming their type: LazyGetterHelper::Create([this] { return FindPresenter(); }).
struct LazyGetterHelper {
    template <class F>
    static auto Create(F getter) {
        if constexpr (std::is_invocable_v<F&>) {
            return LazyGetter<std::invoke_result_t<F&>>(std::function(std::move(getter)));
        } else {
            return LazyGetter<F>(std::move(getter));
        }
    }
};

}  // namespace game
