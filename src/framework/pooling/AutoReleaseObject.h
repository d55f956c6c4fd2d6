#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/scene/Hook.h"

namespace game {

// A state that somebody has taken and gives back by Dispose, at the latest when the handle ends. What an
// action throws reaches the caller of Dispose; at the handle's end it is logged.
class IAutoReleaseObject : public platform::IDisposable {};

// Handles are shared so that callbacks can hold them; the last holder's end releases.
using AutoReleaseHandle = std::shared_ptr<IAutoReleaseObject>;

template <class T>
class AutoReleaseObject;

// The providers' side of a handle.
template <class T>
class IAutoReleaseProvider {
public:
    virtual ~IAutoReleaseProvider() = default;

protected:
    friend class AutoReleaseObject<T>;
    virtual void OnDisposeObject(AutoReleaseObject<T>& autoRelease) = 0;
};

template <class T>
class AutoReleaseObject final : public IAutoReleaseObject {
public:
    AutoReleaseObject(std::shared_ptr<IAutoReleaseProvider<T>> provider, int generation, T value)
        : _provider(std::move(provider)), _generation(generation), _value(std::move(value)) {}
    AutoReleaseObject(const AutoReleaseObject&) = delete;
    ~AutoReleaseObject() override {
        platform::RunHook([this] { Dispose(); });
    }

    const T& Value() const { return _value; }
    int Generation() const { return _generation; }
    bool IsValid() const { return _provider != nullptr; }  // not released yet

    // A second call does nothing.
    void Dispose() override {
        if (const auto provider = std::move(_provider)) {
            _provider = nullptr;
            provider->OnDisposeObject(*this);
        }
    }

private:
    std::shared_ptr<IAutoReleaseProvider<T>> _provider;  // outlives its live handles
    int _generation;
    T _value;
};

// A handle that only runs an action.
class ReleaseAction final : public IAutoReleaseObject {
public:
    explicit ReleaseAction(std::function<void()> action) : _action(std::move(action)) {}
    ReleaseAction(const ReleaseAction&) = delete;
    ~ReleaseAction() override {
        platform::RunHook([this] { Dispose(); });
    }
    void Dispose() override {
        if (const auto action = std::exchange(_action, nullptr)) action();
    }

private:
    std::function<void()> _action;
};
[[nodiscard]] inline AutoReleaseHandle OnRelease(std::function<void()> action) {
    return std::make_shared<ReleaseAction>(std::move(action));
}

// Joins several handles into one; they are released in order.
class AutoReleaseObjectBinder final : public IAutoReleaseObject {
public:
    AutoReleaseObjectBinder() = default;
    explicit AutoReleaseObjectBinder(std::vector<AutoReleaseHandle> autoReleases)
        : _autoReleases(std::move(autoReleases)) {}
    ~AutoReleaseObjectBinder() override {
        platform::RunHook([this] { Dispose(); });
    }
    AutoReleaseObjectBinder(AutoReleaseObjectBinder&&) = default;
    AutoReleaseObjectBinder& operator=(AutoReleaseObjectBinder&& other) {
        Dispose();
        _autoReleases = std::exchange(other._autoReleases, {});
        return *this;
    }

    void Dispose() override {
        for (const auto& each : std::exchange(_autoReleases, {})) {
            if (each) each->Dispose();
        }
    }

private:
    std::vector<AutoReleaseHandle> _autoReleases;
};

}  // namespace game
