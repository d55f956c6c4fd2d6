/*
 * Makes a factory's product by running its recipe in the container that is the factory's home.
 * MakeInChild gives the product a child container of its own, resolves it there and finally ties
 * the two together, so that the container lives as long as its product.
 */
#include "platform/container/Factory.h"

#include "platform/container/BindingRecord.h"
#include "platform/container/Container.h"

namespace platform {

Supply Follow(const FactoryRecipe& recipe, const Object& factory, const FactoryArguments& arguments) {
    auto* container = static_cast<Container*>(factory.GetHome());
    if (!container) {
        throw ObjectDisposedException("The container of " + std::string(factory.GetType().Name()) +
                                      " is gone");
    }
    return recipe(*container, arguments);
}

Supply Finish(Container& container, MadeSupply made) { return container.Finish(std::move(made)); }

Supply MakeInChild(Container& container, const Type& product, const FactoryArguments& arguments,
                   const std::function<void(Container&)>& install) {
    const auto page = New<Container>(std::string(product.Name()), &container);
    if (arguments.type) {
        // Has no source, as the argument is a ready instance; replaceable lets install bind the
        // same contract without making it ambiguous.
        BindingRecord binding{.implementation = arguments.type, .list = arguments.list, .replaceable = true};
        arguments.list(arguments.value.address, binding.contracts);
        binding.object = arguments.value.object;
        binding.owner = arguments.value.owner;
        page->Add(std::move(binding));
    }
    install(*page);
    auto made = page->Resolve(product, {});
    // Taken before EndWith clears the container's owner, which may be the only other one.
    made.owner = Ref<Object>::Share(made.object);
    page->ResolveRoots();
    if (made.object) page->EndWith(*made.object);
    return made;
}

}  // namespace platform
