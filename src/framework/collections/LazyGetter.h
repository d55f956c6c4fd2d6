#pragma once

#include <functional>

#include "framework/objects/Validity.h"
#include "platform/task/Task.h"

namespace game {

namespace detail {

// A value and the function that will make it. Copies share both.
template <class T, class Getter>
class LazyValue {
public:
    explicit LazyValue(Getter getter) : _state(std::make_shared<State>(State{std::move(getter), {}})) {}
    explicit LazyValue(T object) : _state(std::make_shared<State>(State{nullptr, std::move(object)})) {}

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

protected:
    struct State {
        Getter getter;
        T object;
    };
    std::shared_ptr<State> _state;
};

}  // namespace detail

// A value that is looked up when it is first asked for, and never again, also when that fails.
template <class T, class... Param>
class LazyGetter : public detail::LazyValue<T, std::function<T(Param...)>> {
    using Base = detail::LazyValue<T, std::function<T(Param...)>>;

public:
    using Base::Base;

    T Get(Param... param) const {
        const auto state = this->_state;
        if (const auto getter = std::exchange(state->getter, nullptr)) state->object = getter(param...);
        return state->object;
    }
    T SafeGet(Param... param) const { return GetObjectIfValid(Get(param...)); }
};

// The same for a look-up that has to wait. Until it has ended, everybody else gets the empty value.
template <class T, class... Param>
class LazyAsyncGetter : public detail::LazyValue<T, std::function<Task<T>(Param...)>> {
    using Base = detail::LazyValue<T, std::function<Task<T>(Param...)>>;

public:
    using Base::Base;

    Task<T> Get(Param... param) const { return Run(this->_state, param...); }
    Task<T> SafeGet(Param... param) const { return Check(Get(param...)); }

private:
    static Task<T> Run(std::shared_ptr<typename Base::State> state, Param... param) {
        if (const auto getter = std::exchange(state->getter, nullptr))
            state->object = co_await getter(param...);
        co_return state->object;
    }
    static Task<T> Check(Task<T> task) { co_return GetObjectIfValid(co_await std::move(task)); }
};

template <class T, class... Param>
LazyGetter(std::function<T(Param...)>) -> LazyGetter<T, Param...>;
template <class T, class... Param>
LazyAsyncGetter(std::function<Task<T>(Param...)>) -> LazyAsyncGetter<T, Param...>;

// Getters without naming their type: LazyGetterHelper::Create([this] { return FindPresenter(); }). What is
// not a function is the value itself.
struct LazyGetterHelper {
    template <class F>
    static auto Create(F getter) {
        if constexpr (requires { std::function(std::move(getter)); }) {
            return LazyGetter(std::function(std::move(getter)));
        } else {
            return LazyGetter<F>(std::move(getter));
        }
    }
    template <class F>
    static auto CreateAsync(F getter) {
        if constexpr (requires { std::function(std::move(getter)); }) {
            return LazyAsyncGetter(std::function(std::move(getter)));
        } else {
            return LazyAsyncGetter<F>(std::move(getter));
        }
    }
};

}  // namespace game
