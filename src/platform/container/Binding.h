#pragma once

#include <string>

#include "platform/container/Identifier.h"
#include "platform/container/Supply.h"

namespace platform {

class Container;
struct BindingRecord;
enum class ObjectScope { Single, Cached, Transient };

// The conditions of a binding. The binding is made at the end of the statement.
class BindingStatement {
public:
    BindingStatement(Container& container, std::vector<BindingRecord> bindings);
    BindingStatement(Container& container, const Type& implementation, ListContracts list, Supply instance);
    BindingStatement(Container& container, const Type& implementation, ListContracts list, Supply (*make)(),
                     ObjectScope scope);
    BindingStatement(const BindingStatement&) = delete;
    ~BindingStatement() noexcept(false);

    // Answers only those who name the identifier.
    BindingStatement& WithId(Identifier id);
    // Contracts that this container or an ancestor binds already, under this identifier, keep their binding.
    BindingStatement& IfNotBound();
    // Made as soon as all installers have run, even if nobody asks.
    BindingStatement& Eager();
    // Each container made below this one gets a binding of its own.
    BindingStatement& CopiedIntoChildren();

private:
    Container& _container;
    std::vector<BindingRecord> _bindings;
    int _exceptions;
};

// How many objects there are.
class [[nodiscard("say .Single(), .Cached() or .Transient()")]] BindingScope {
public:
    using Source = std::function<MadeSupply(Container&)>;

    explicit BindingScope(Container & container);
    BindingScope(Container & container, const Type& implementation, ListContracts list, Source source);
    BindingScope(BindingScope &&) noexcept;
    ~BindingScope();
    void Add(const Type& implementation, ListContracts list, Supply (*make)());

    BindingStatement Single();     // one; the container refuses a second single binding of the class
    BindingStatement Cached();     // one for this binding
    BindingStatement Transient();  // a new one for everybody who asks, who then owns it

private:
    BindingStatement In(ObjectScope scope);

    Container& _container;
    std::vector<BindingRecord> _bindings;
};

// Ask a container without its header. What is resolved is complete; what is passed on may still be filled.
Supply ResolveIn(Container& container, const Type& contract);
Supply PassOn(Container& container, const Type& contract, Identifier id);

// A component on a new scene object, or that of a new instance of a template. They begin to run once they are
// filled.
MadeSupply MakeOnNewSceneObject(Container& container, const Type& component);
MadeSupply MakeFromTemplate(Container& container, const std::string& address, const Type& component,
                            Ptr<SceneObject> parent = nullptr);

template <class C>
Supply MakeNew() {
    auto* object = Construct<C>();
    return {object, *object};
}

// Where the object comes from. A scope alone means a new C.
template <class C>
class [[nodiscard("say .Single(), .Cached(), .Transient(), .Instance(x) or .From<Other>()")]] BindingSource {
public:
    BindingSource(Container & container, ListContracts list) : _container(container), _list(list) {}

    BindingStatement Single() { return In(ObjectScope::Single); }
    BindingStatement Cached() { return In(ObjectScope::Cached); }
    BindingStatement Transient() { return In(ObjectScope::Transient); }

    // For the constructor.
    template <class... Args>
    BindingScope WithArguments(Args... args) {
        return By([args...](Container&) { return SupplyAs<C>(New<C>(args...)); });
    }
    // The method gets the container and gives a Ref, a Ptr or a value.
    template <class Method>
    BindingScope FromMethod(Method method) {
        return By([method](Container& container) { return SupplyAs<C>(method(container)); });
    }

    BindingScope OnNewSceneObject() {
        return By([](Container& container) { return MakeOnNewSceneObject(container, DescribedType<C>()); });
    }
    // The component of a new instance of the template.
    BindingScope FromTemplate(std::string address) {
        return By([address](Container& container) {
            return MakeFromTemplate(container, address, DescribedType<C>());
        });
    }

    // A ready object: a Ref is owned by the container, anything else only referred to. Also a value, or null.
    template <class X>
    BindingStatement Instance(X && instance) {
        return {_container, TypeOf<C>(), _list, SupplyAs<C>(std::forward<X>(instance))};
    }

    // Whatever answers for the other contract.
    template <class Other>
    BindingStatement From(Identifier id = {}) {
        return By([id](Container& container) {
                   const auto other = PassOn(container, TypeOf<Other>(), id);
                   auto supply = SupplyAs<C>(other.template As<Other>());
                   supply.owner = other.owner;
                   return supply;
               })
            .Transient();
    }
    // A part of whatever answers for the other contract: From<PlayerManager>(&PlayerManager::SearchService).
    template <class Other, class Getter>
    requires std::is_invocable_v<Getter, Other&> BindingStatement From(Getter getter) {
        return By([getter](Container& container) {
                   const auto other = ResolveIn(container, TypeOf<Other>());
                   return other.address
                              ? SupplyAs<C>(std::invoke(getter, *static_cast<Other*>(other.address)))
                              : Supply();
               })
            .Transient();
    }

private:
    BindingStatement In(ObjectScope scope) { return {_container, TypeOf<C>(), _list, &MakeNew<C>, scope}; }
    BindingScope By(BindingScope::Source source) {
        return {_container, TypeOf<C>(), _list, std::move(source)};
    }

    Container& _container;
    ListContracts _list;
};

}  // namespace platform
