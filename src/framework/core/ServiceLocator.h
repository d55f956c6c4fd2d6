#pragma once

#include "framework/async/Cancellation.h"

namespace game {

// Told to a bound object that has it.
struct IServiceLocator {
    virtual ~IServiceLocator() = default;
    virtual void OnBind() = 0;
    virtual void OnUnbind() = 0;
};

namespace detail {

template <class T, class Family>
class ServiceSlot {
public:
    static const Ptr<T>& Instance() { return s_instance; }

    // The provider before is replaced without notice.
    static void Bind(Ptr<T> instance) {
        s_instance = std::move(instance);
        if (auto* told = dynamic_cast<IServiceLocator*>(s_instance.Get())) told->OnBind();
    }
    static void Unbind() {
        const auto leaving = s_instance;
        if (auto* told = dynamic_cast<IServiceLocator*>(leaving.Get())) told->OnUnbind();
        if (s_instance.GetLife() == leaving.GetLife()) s_instance = nullptr;  // else it bound its successor
    }
    // Only while it is this one that is bound.
    static void Unbind(const Ptr<T>& instance) {
        if (instance.GetLife() && instance.GetLife() == s_instance.GetLife()) Unbind();
    }

private:
    static inline Ptr<T> s_instance;
};

}  // namespace detail

// The one place through which code reaches whoever provides T at the moment.
template <class T>
class ServiceLocator : public detail::ServiceSlot<T, class PlainServices> {};

// Runs an action when its scene object is destroyed.
class ServiceBinder final : public CancellationComponent {
public:
    void Setup(std::function<void()> onDestroy) { _onDestroy = std::move(onDestroy); }

protected:
    void OnDestroyed() override {
        CancellationComponent::OnDestroyed();
        if (const auto onDestroy = std::exchange(_onDestroy, nullptr)) onDestroy();
    }

private:
    std::function<void()> _onDestroy;
};

// Slots of their own for components, which can be bound for as long as a scene object lives.
template <class T>
class ServiceLocatorGO : public detail::ServiceSlot<T, class ComponentServices> {
public:
    template <class Provider>
    static void Provide(Ptr<Provider> instance) {
        Provide(instance, instance);
    }
    template <class Provider>
    static void Provide(Ptr<Provider> instance, const Ptr<Component>& host) {
        const Ptr<T> provided = instance;
        const auto binder = host->GetSceneObject()->AddComponent<ServiceBinder>();
        ServiceLocatorGO::Bind(provided);
        binder->Setup([provided] { ServiceLocatorGO::Unbind(provided); });
    }
};

}  // namespace game
