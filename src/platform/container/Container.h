#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "platform/container/Binder.h"

namespace platform {

class InjectionPoint;

EXCEPTION(BindingException, Exception);

// Makes objects as installers have bound them, fills their Inject members and owns them. A child container
// sees every binding of its ancestors; the nearest one answers.
class Container final : public Home, public Binder {
public:
    explicit Container(std::string name, Ptr<Container> parent = nullptr);
    ~Container() override;

    const std::string& Name() const { return _name; }
    Ptr<Container> Parent() const { return _parent; }

    // Unbound contracts fail. Nobody but the caller owns a transient object; everything else stays the
    // container's.
    template <class T>
    Ref<T> Resolve(Identifier id = {}) {
        return Resolve(TypeOf<T>(), id).template Share<T>();
    }
    // None when unbound.
    template <class T>
    Ref<T> TryResolve(Identifier id = {}) {
        return IsBound<T>(id) ? Resolve<T>(id) : nullptr;
    }
    // Here or in an ancestor.
    template <class T>
    bool IsBound(Identifier id = {}) const {
        return Find({&TypeOf<T>(), id}).binding != nullptr;
    }
    // A new object that is not bound to anything, with its members filled.
    template <class T, class... Args>
    Ref<T> Make(Args&&... args) {
        return Finish(SupplyAs<T>(New<T>(std::forward<Args>(args)...))).template Share<T>();
    }

    // A new instance of the template, its components filled before they begin to run. Below the parent, or
    // where the container puts scene objects.
    template <class T>
    Ptr<T> Instantiate(const std::string& address, Ptr<SceneObject> parent = nullptr) {
        return Finish(MakeFromTemplate(*this, address, DescribedType<T>(), std::move(parent)))
            .template As<T>();
    }

    // After the installers: fills what is queued for injection and makes what is bound as eager.
    void ResolveRoots();

    // Where the scene objects go that are made for bindings; a child container uses its parent's place.
    void SetScenePlace(Ptr<SceneObject> place) { _scenePlace = std::move(place); }
    Ptr<SceneObject> ScenePlace() const;

    // Whether a factory built it for this product, so that both end at the same time.
    bool IsMadeFor(const Object& product) const { return _product == &product; }

    void Enter() override;
    void Leave() override;

    // The same without types.
    Supply Resolve(const Type& contract, Identifier id);
    Supply Finish(MadeSupply made);

    // An object that a kernel drives, and its contracts.
    struct Driven {
        ContractList contracts;
        Ptr<Object> object;
        Ref<Object> owner;  // of a transient object, so that it lives until it is disposed
    };
    // Those that no kernel has taken yet, in the order of their bindings. Objects that nobody asked for so
    // far are made first, or left out.
    std::vector<Driven> TakeDriven(bool makeMissing = true);

private:
    friend class Binder;
    friend class BindingStatement;
    friend Supply MakeInChild(Container&, const Type&, const FactoryArguments&,
                              const std::function<void(Container&)>&);
    friend Supply PassOn(Container&, const Type&, Identifier);
    class Request;

    struct Key {
        const Type* contract;
        Identifier id;
        bool operator==(const Key&) const = default;
    };
    struct KeyHash {
        size_t operator()(const Key& key) const;
    };
    struct Entry {
        BindingRecord* binding = nullptr;
        size_t contract = 0;  // its place in the binding's list
        bool ambiguous = false;
    };
    struct Found : Entry {
        Container* container = nullptr;
    };

    void Add(BindingRecord binding);
    bool IsRepeated(const BindingRecord& binding) const;
    Supply Ask(const Type& contract, Identifier id);
    Found Find(const Key& key) const;
    Supply Serve(const Found& found, const Key& key);
    void ServeAll(const Key& key, InjectionPoint& list);
    void Prepare(BindingRecord& binding);
    Supply ServeNew(BindingRecord& binding, size_t contract);
    void FillNow(Object& object);
    void Complete(const MadeSupply& made);
    void Fill(Object& object);
    bool IsWithin(const Container& ancestor) const;
    bool IsFilled(const Object& object) const;
    void EndWith(Object& product);
    std::string Chain() const;  // "Title < Application < Project"

    std::string _name;
    Ptr<Container> _parent;
    std::vector<Ref<Object>> _installers;  // methods given to bindings may use their members
    std::vector<std::unique_ptr<BindingRecord>> _bindings;
    std::unordered_map<Key, Entry, KeyHash> _index;
    std::vector<Ptr<Object>> _queuedForInjection;
    std::vector<BindingRecord*> _driven;  // not taken yet
    std::vector<Driven> _drivenTransients;

    Ptr<SceneObject> _scenePlace;
    Ptr<Object> _product;

    int _entries = 0;
    Ref<Container> _self;  // while a task of one of its objects runs
};

}  // namespace platform
