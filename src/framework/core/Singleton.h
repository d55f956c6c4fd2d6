#pragma once

#include <atomic>
#include <string>
#include <vector>

#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "platform/scene/SceneObject.h"

namespace game {

// How the one instance of a type comes and goes. A type states it with a static function, a derived type adds
// to its base's:
//   static SingletonPolicy Declare() { return
//   SingletonPolicy().DenyCreate().NeedCreator().ResetOn("ExitInGame"); }
struct SingletonPolicy {
    bool isDefaultDenyCreate = false;      // not made before AllowCreate, and denied again after every reset
    bool isNeedCreator = false;            // never made without a creator
    std::vector<std::string> resetEvents;  // destroyed when one of them is raised

    SingletonPolicy DenyCreate() && { return isDefaultDenyCreate = true, std::move(*this); }
    SingletonPolicy NeedCreator() && { return isNeedCreator = true, std::move(*this); }
    SingletonPolicy ResetOn(std::string eventName) && {
        return AddEvents({std::move(eventName)}), std::move(*this);
    }
    void AddEvents(const std::vector<std::string>& names);  // each name once
};

// Called once for a plain singleton that has it, after the instance was stored.
struct ISingleton {
    virtual ~ISingleton() = default;
    virtual void OnAwake() = 0;
};

class SingletonHelper {
public:
    // Destroys and resets every singleton that is registered under the name.
    static void CallEvent_DestroyAndReset(const std::string& eventName);
    static void DestroyAndResetAll();  // whatever their events are: the program ends
    static void RegisterEvent_DestroyAndReset(const Type& type, std::function<void()> action,
                                              std::vector<std::string> eventNames);
    static void UnregisterEvent_DestroyAndReset(const Type& type);

    // Has the base type's instance made as a derived type, with the declarations of both. Call it before the
    // base type's other operations.
    template <class Derived, class Base>
    static void SetupDerived(std::function<Ref<Base>()> creatorFunc = nullptr);
    template <class Derived, class Base>
    static void SetupDerivedGO(std::function<Ptr<Base>(SceneObject&)> creatorFunc = nullptr);
};

namespace detail {

// What both kinds of singletons keep for each type.
template <class T, class Stored, class Creator>
struct SingletonState {
    SingletonPolicy policy = T::Declare();
    std::atomic<bool> denyCreate = policy.isDefaultDenyCreate;
    std::atomic<bool> settled = false;  // the instance is complete: reads need no lock
    Stored instance;
    Creator creator;

    static SingletonState& Get() {
        static SingletonState state;
        return state;
    }
    bool MayCreate() const { return creator || !policy.isNeedCreator; }
};

// Operations that don't depend on how the instance is kept.
template <class Self, class State, class T>
class SingletonOperations {
public:
    static SingletonPolicy Declare() { return {}; }

    static void DenyCreate() { State::Get().denyCreate = true; }
    static void AllowCreate() { State::Get().denyCreate = false; }
    static void SetDenyCreateWithDefault(bool deny) {
        State::Get().policy.isDefaultDenyCreate = deny;
        State::Get().denyCreate = deny;
    }
    static void DestroyAndReset() {
        Self::Destroy();
        if (State::Get().policy.isDefaultDenyCreate) DenyCreate();
    }
    // Also resets the existing instance on these events.
    static void AdditionalEvent_DestroyAndReset(const std::vector<std::string>& addEventNames) {
        auto policy = State::Get().policy;
        policy.AddEvents(addEventNames);
        SingletonHelper::RegisterEvent_DestroyAndReset(TypeOf<T>(), &DestroyAndReset,
                                                       std::move(policy.resetEvents));
    }
    static auto Instance() { return Self::GetInstance(false); }
    static bool Create() { return static_cast<bool>(Self::GetInstance(true)); }
    static std::string_view Name() { return TypeOf<T>().FullName(); }

protected:
    static void RegisterEvents() {
        const auto& events = State::Get().policy.resetEvents;
        if (!events.empty())
            SingletonHelper::RegisterEvent_DestroyAndReset(TypeOf<T>(), &DestroyAndReset, events);
    }
};

Ptr<SceneObject> SingletonSceneObject(const Type& type);  // none while the application quits

}  // namespace detail

// The single plain object of type T, made at its first use: class AppLoop : public Singleton<AppLoop>. A base
// of its own holds code that doesn't depend on T.
template <class T, class Base = CancellationObject>
class Singleton
    : public Base,
      public detail::SingletonOperations<Singleton<T, Base>,
                                         detail::SingletonState<T, Ref<T>, std::function<Ref<T>()>>, T> {
    using State = detail::SingletonState<T, Ref<T>, std::function<Ref<T>()>>;

public:
    // None when there is no instance and none may be made.
    static Ptr<T> GetInstance(bool create = true) {
        auto& state = State::Get();
        if (state.settled.load(std::memory_order_acquire)) return state.instance;
        std::lock_guard guard(TypeOf<T>().Lock());
        if (!create || state.denyCreate) return state.instance;
        if (!state.instance) {
            if (!state.MayCreate()) return nullptr;
            state.instance = state.creator ? state.creator() : Make();
            if (!state.instance) return nullptr;
            Singleton::RegisterEvents();
            if (auto* awaking = dynamic_cast<ISingleton*>(state.instance.Get())) awaking->OnAwake();
        }
        state.settled = true;
        return state.instance;
    }
    static bool IsInstance() {
        std::lock_guard guard(TypeOf<T>().Lock());
        return static_cast<bool>(State::Get().instance);
    }
    static void Destroy() {
        Ref<T> old;
        {
            std::lock_guard guard(TypeOf<T>().Lock());
            State::Get().settled = false;
            old = std::exchange(State::Get().instance, nullptr);
            SingletonHelper::UnregisterEvent_DestroyAndReset(TypeOf<T>());
        }
        if (old) old->OnDestroyed();
    }
    static void SetCreator(std::function<Ref<T>()> creator) { State::Get().creator = std::move(creator); }
    template <class Derived>
    static void SetCreator() {
        SetCreator([]() -> Ref<T> { return New<Derived>(); });
    }
    // Throws when the instance is of another type.
    template <class Derived>
    static Ptr<Derived> GetCastInstance(bool create = true) {
        const auto instance = GetInstance(create);
        const auto cast = Cast<Derived>(instance);
        if (instance && !cast)
            throw InvalidCastException(std::string(TypeOf<T>().FullName()) + " is of another type");
        return cast;
    }

private:
    friend class SingletonHelper;
    static Ref<T> Make() {
        if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) {
            return New<T>();
        } else {
            return nullptr;
        }
    }
};

// The single component of type T, on a scene object of its own below the root "Singleton", which survives
// scene loads.
template <class T>
class SingletonGO
    : public CancellationComponent,
      public detail::SingletonOperations<
          SingletonGO<T>, detail::SingletonState<T, Ptr<T>, std::function<Ptr<T>(SceneObject&)>>, T> {
    using State = detail::SingletonState<T, Ptr<T>, std::function<Ptr<T>(SceneObject&)>>;

public:
    static Ptr<T> GetInstance(bool create = true) {
        auto& state = State::Get();
        if (state.instance || !create || state.denyCreate || !state.MayCreate()) {
            return state.instance ? state.instance : nullptr;
        }
        const auto place = detail::SingletonSceneObject(TypeOf<T>());
        if (!place) return nullptr;
        state.instance = state.creator ? state.creator(*place) : Make(*place);
        if (state.instance) SingletonGO::RegisterEvents();
        return state.instance;
    }
    static bool IsInstance() { return static_cast<bool>(State::Get().instance); }
    static void Destroy() {
        const auto old = std::exchange(State::Get().instance, nullptr);
        SingletonHelper::UnregisterEvent_DestroyAndReset(TypeOf<T>());
        if (!old) return;
        old->GetSceneObject()->SetName({});  // its place is free for the next one, in this frame already
        platform::Destroy(old->GetSceneObject());
    }
    static void SetCreator(std::function<Ptr<T>(SceneObject&)> creator) {
        State::Get().creator = std::move(creator);
    }
    template <class Derived>
    static void SetCreator() {
        SetCreator([](SceneObject& place) -> Ptr<T> { return place.AddComponent<Derived>(); });
    }
    // None when the instance is of another type.
    template <class Derived>
    static Ptr<Derived> GetCastInstance(bool create = true) {
        return Cast<Derived>(GetInstance(create));
    }

private:
    friend class SingletonHelper;
    static Ptr<T> Make(SceneObject& place) {
        if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) {
            return place.AddComponent<T>();
        } else {
            return nullptr;
        }
    }
};

template <class Derived, class Base>
void SingletonHelper::SetupDerived(std::function<Ref<Base>()> creatorFunc) {
    auto& state = Singleton<Base>::State::Get();
    const auto declared = Derived::Declare();
    state.policy.AddEvents(declared.resetEvents);
    state.policy.isNeedCreator |= declared.isNeedCreator;
    if (declared.isDefaultDenyCreate && !std::exchange(state.policy.isDefaultDenyCreate, true))
        state.denyCreate = true;
    state.creator = creatorFunc ? std::move(creatorFunc) : []() -> Ref<Base> { return New<Derived>(); };
}

template <class Derived, class Base>
void SingletonHelper::SetupDerivedGO(std::function<Ptr<Base>(SceneObject&)> creatorFunc) {
    auto& state = SingletonGO<Base>::State::Get();
    const auto declared = Derived::Declare();
    state.policy.AddEvents(declared.resetEvents);
    state.policy.isNeedCreator |= declared.isNeedCreator;
    if (declared.isDefaultDenyCreate && !std::exchange(state.policy.isDefaultDenyCreate, true))
        state.denyCreate = true;
    state.creator = creatorFunc ? std::move(creatorFunc) : [](SceneObject& place) -> Ptr<Base> {
        return place.AddComponent<Derived>();
    };
}

}  // namespace game
