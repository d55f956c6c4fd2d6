#pragma once

#include "platform/container/Binding.h"
#include "platform/container/Factory.h"

namespace platform {

class IInstaller;

// The words in which bindings are stated. A statement names what is bound, where it comes from, how many
// there are, and conditions:
//
//   BindWithInterfaces<ShopCoreModule>().Single();
//   BindWithInterfaces<MissionUseCase, MissionPresenter>().Cached().IfNotBound();
//   Bind<IShopRemoteLogic, ShopRemoteLogic>().Single();
//   Bind<Camera>().Instance(_sceneCamera).WithId("TitleCamera");
//   Bind<BattleManager>().From<MainBattleManager>();
class Binder {
public:
    // The class itself.
    template <class C>
    BindingSource<C> Bind() {
        return {GetContainer(), &ListContract<C, C>};
    }
    // The contract, served by a C.
    template <class I, class C>
    BindingSource<C> Bind() {
        static_assert(std::is_base_of_v<I, C>,
                      "Bind<Contract, Class>: the class must implement the contract");
        return {GetContainer(), &ListContract<C, I>};
    }
    // Every interface that the class implements.
    template <class C>
    BindingSource<C> BindInterfaces() {
        return {GetContainer(), &ListInterfaces<C>};
    }
    // The class itself and every interface that it implements; one object serves them all.
    template <class C>
    BindingSource<C> BindWithInterfaces() {
        return {GetContainer(), &ListWithInterfaces<C>};
    }
    // The same for several classes, each with an object of its own.
    template <class A, class B, class... More>
    BindingScope BindWithInterfaces() {
        BindingScope scope(GetContainer());
        scope.Add(TypeOf<A>(), &ListWithInterfaces<A>, &MakeNew<A>);
        scope.Add(TypeOf<B>(), &ListWithInterfaces<B>, &MakeNew<B>);
        (scope.Add(TypeOf<More>(), &ListWithInterfaces<More>, &MakeNew<More>), ...);
        return scope;
    }

    // An object or a value, as its own type.
    template <class X>
    BindingStatement BindInstance(X&& instance) {
        if constexpr (std::is_convertible_v<X, Ptr<Pointee<X>>>) {
            return Bind<Pointee<X>>().Instance(std::forward<X>(instance));
        } else {
            return Bind<std::remove_cvref_t<X>>().Instance(std::forward<X>(instance));
        }
    }

    // Every Create() makes a new T; arguments go to its constructor.
    template <class T>
    BindingStatement BindFactory() {
        return BindRecipe<T>(&MakeWithArguments<T>);
    }
    // Every Create() calls the method, which gets the container and gives a Ref or a Ptr.
    template <class T, class Method>
    requires std::is_invocable_v<Method, Container&> BindingStatement BindFactory(Method method) {
        return BindRecipe<T>([method](Container& container, const FactoryArguments&) {
            return Finish(container, SupplyAs<T>(method(container)));
        });
    }
    // Every Create() makes a new instance of the template and gives its T.
    template <class T>
    BindingStatement BindFactoryFromTemplate(std::string address) {
        return BindRecipe<T>([address](Container& container, const FactoryArguments&) {
            return Finish(container, MakeFromTemplate(container, address, DescribedType<T>()));
        });
    }
    // Every Create(args) builds a child container with an installer of its own and asks it for the T, which
    // then keeps it in memory. The arguments are bound there as an instance of their type.
    template <class T, class TInstaller>
    BindingStatement BindPageFactory() {
        return BindPageFactory<T>([](Container& page) { Run(page, New<TInstaller>()); });
    }
    // The same with a method that fills the child container.
    template <class T>
    BindingStatement BindPageFactory(std::function<void(Container&)> install) {
        return BindRecipe<T>([install](Container& container, const FactoryArguments& arguments) {
            return MakeInChild(container, TypeOf<T>(), arguments, install);
        });
    }

    // Runs the installer here, at this point of the list; the arguments are for its constructor.
    template <class TInstaller, class... Args>
    void Install(Args&&... args) {
        Run(GetContainer(), New<TInstaller>(std::forward<Args>(args)...));
    }
    void Install(const Ptr<IInstaller>& installer) { Run(GetContainer(), installer); }

    // Fills the members of an object that was made elsewhere: when all installers have run, or at once.
    void QueueForInjection(Ptr<Object> object);
    void InjectNow(Ptr<Object> object);

    Container& GetContainer() const;  // that an installer binds into; there is none before it is installed

protected:
    explicit Binder(Container* container = nullptr) : _container(container) {}
    ~Binder() = default;

private:
    friend class Container;

    template <class T>
    BindingStatement BindRecipe(FactoryRecipe recipe) {
        return BindWithInterfaces<Factory<T>>().WithArguments(std::move(recipe)).Cached();
    }
    static void Run(Container& container, const Ptr<IInstaller>& installer);

    Container* _container;
};

}  // namespace platform
