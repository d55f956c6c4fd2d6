#pragma once

#include <algorithm>
#include <functional>

#include "framework/pooling/AutoReleaseObject.h"
#include "framework/pooling/ValidationAdapter.h"

namespace game {

struct AutoReleaseEmptyValue {
    bool operator==(const AutoReleaseEmptyValue&) const = default;
};

// A state that any number of callers can take at the same time: the first live handle runs the enter action,
// the end of the last one the exit action, both with the first handle's value. Once the owner behind the
// validation is gone, handles still count but no action runs. Make it with std::make_shared: live handles
// keep it.
template <class T = AutoReleaseEmptyValue>
class AutoReleaseProvider : public IAutoReleaseProvider<T>,
                            public std::enable_shared_from_this<AutoReleaseProvider<T>> {
    static constexpr bool c_hasValue = !std::is_same_v<T, AutoReleaseEmptyValue>;

public:
    // Without a value, actions take no argument.
    using Action = std::conditional_t<c_hasValue, std::function<void(const T&)>, std::function<void()>>;
    using Handle = std::shared_ptr<AutoReleaseObject<T>>;

    explicit AutoReleaseProvider(Validation validation, Action enterAction = nullptr,
                                 Action exitAction = nullptr, Action createAction = nullptr,
                                 Action disposeAction = nullptr)
        : _validation(std::move(validation)),
          _enterAction(std::move(enterAction)),
          _exitAction(std::move(exitAction)),
          _createAction(std::move(createAction)),
          _disposeAction(std::move(disposeAction)) {}

    bool IsValid() const { return _validation.IsValid(); }
    bool HasEnter() const { return _counter > 0; }
    int Counter() const { return _counter; }
    int Generation() const { return _generation; }
    const T& EnterParam() const { return _enterParam; }
    T EnterParamOrDefault() const { return _counter < 1 ? T() : _enterParam; }

    [[nodiscard]] virtual Handle CreateAutoRelease(T param = T()) {
        auto kept = this->shared_from_this();  // an action may end the owner
        OnCreate();
        Run(_createAction, param);
        if (_counter++ == 0 && IsValid()) {
            _enterParam = param;
            Run(_enterAction, param);
        }
        return std::make_shared<AutoReleaseObject<T>>(std::move(kept), _generation, std::move(param));
    }

    // Ends all live handles at once: they can still be released, to no effect. The exit action runs only when
    // asked for, and then also without a live handle.
    virtual void IncrementGeneration(bool exitAction = false) {
        const auto kept = this->shared_from_this();
        const auto param = std::exchange(_enterParam, T());
        if (exitAction) Run(_exitAction, param);
        _counter = 0;
        ++_generation;
        OnIncrementGeneration();
    }

    // From now on handles only count.
    virtual void Invalidate(bool exitAction = false) {
        const auto kept = this->shared_from_this();
        IncrementGeneration(exitAction);
        _enterAction = _exitAction = _createAction = _disposeAction = nullptr;
        OnInvalidate();
    }

protected:
    virtual void OnCreate() {}
    virtual void OnDispose() {}
    virtual void OnIncrementGeneration() {}
    virtual void OnInvalidate() {}

    // The release of a handle of the current generation.
    virtual void OnValidDisposeObject(AutoReleaseObject<T>& autoRelease) {
        OnDispose();
        Run(_disposeAction, autoRelease.Value());
        if (--_counter > 0) return;
        _counter = 0;
        Run(_exitAction, std::exchange(_enterParam, T()));
    }

private:
    void OnDisposeObject(AutoReleaseObject<T>& autoRelease) override {
        if (autoRelease.Generation() == _generation) OnValidDisposeObject(autoRelease);
    }

    void Run(const Action& action, const T& param) {
        if (!action || !IsValid()) return;
        const auto running = action;  // the action may invalidate this provider
        if constexpr (c_hasValue) {
            running(param);
        } else {
            running();
        }
    }

    int _counter = 0;
    int _generation = 0;
    Validation _validation;
    Action _enterAction;
    Action _exitAction;
    Action _createAction;
    Action _disposeAction;
    T _enterParam{};
};

// A handle of a state that belongs to the owner; the first one makes its provider.
[[nodiscard]] inline AutoReleaseHandle TakeHandle(std::shared_ptr<AutoReleaseProvider<>>& provider,
                                                  platform::Ptr<platform::Object> owner,
                                                  std::function<void()> enter = nullptr,
                                                  std::function<void()> exit = nullptr) {
    if (!provider) {
        provider = std::make_shared<AutoReleaseProvider<>>(AutoValidationAdapter(std::move(owner)),
                                                           std::move(enter), std::move(exit));
    }
    return provider->CreateAutoRelease();
}

}  // namespace game
