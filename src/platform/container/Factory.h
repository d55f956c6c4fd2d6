#pragma once

#include "platform/container/Supply.h"

namespace platform {

// What Create was called with, without its type.
struct FactoryArguments {
    const Type* type = nullptr;  // none: no arguments
    ListContracts list = nullptr;
    Supply value;
};

template <class T>
concept HasArguments = requires {
    typename T::Args;
};
// Records are passed as values, objects with a share of their ownership.
template <class A>
using ArgumentOf = std::conditional_t<std::is_base_of_v<Object, A>, Ref<A>, A>;

// Makes a new T at every call. Who asks for a factory needs no more than a declaration of T:
//   Inject<IFactory<TitleViewController>> _titleFactory;
//   auto title = _titleFactory->Create({.IsReboot = true});   // a TitleViewController::Args
template <class T>
class IFactory {
public:
    virtual ~IFactory() = default;

    Ref<T> Create() requires(!HasArguments<T>) {
        static_assert(sizeof(T) > 0, "creating needs the header of the product");
        return Make({});
    }
    template <class Product = T, class Args = typename Product::Args>
    Ref<T> Create(std::type_identity_t<ArgumentOf<Args>> args) {
        return Make({&TypeOf<Args>(), &ListContract<Args, Args>, SupplyAs<Args>(std::move(args))});
    }

protected:
    virtual Ref<T> Make(const FactoryArguments& arguments) = 0;
};

using FactoryRecipe = std::function<Supply(Container&, const FactoryArguments&)>;

template <class T>
class Factory : public Object, public Implements<IFactory<T>> {
public:
    explicit Factory(FactoryRecipe recipe) : _recipe(std::move(recipe)) {}

protected:
    Ref<T> Make(const FactoryArguments& arguments) override {
        return Follow(_recipe, *this, arguments).template Share<T>();
    }

private:
    FactoryRecipe _recipe;
};

// Runs the recipe in the container that the factory belongs to.
Supply Follow(const FactoryRecipe& recipe, const Object& factory, const FactoryArguments& arguments);

// Fills the members of a new object.
Supply Finish(Container& container, MadeSupply made);

template <class T>
Supply MakeWithArguments(Container& container, const FactoryArguments& arguments) {
    if constexpr (HasArguments<T>) {
        using Args = typename T::Args;
        if constexpr (std::is_base_of_v<Object, Args>) {
            return Finish(container, SupplyAs<T>(New<T>(arguments.value.Share<Args>())));
        } else {
            return Finish(container, SupplyAs<T>(New<T>(*static_cast<const Args*>(arguments.value.address))));
        }
    } else {
        return Finish(container, SupplyAs<T>(New<T>()));
    }
}

// Builds a child container, asks it for the product and ties the two together: they end at the same time.
Supply MakeInChild(Container& container, const Type& product, const FactoryArguments& arguments,
                   const std::function<void(Container&)>& install);

}  // namespace platform
