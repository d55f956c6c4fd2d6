/*
 * Looks a contract up from the nearest container outwards, makes the object if needed and fills
 * its members, which may look up more. Calls from outside open a Request; beneath it Ask, Serve,
 * Prepare or ServeNew, Complete and Fill call each other and note what they made in s_unfinished
 * and s_prepared. If the request succeeds, the noted objects are told; otherwise its bindings are
 * set back. These lists are plain statics shared by the containers, which must therefore be used
 * from one thread.
 */
#include "platform/container/Container.h"

#include <algorithm>

#include "platform/container/BindingRecord.h"
#include "platform/container/Inject.h"
#include "platform/container/Kernel.h"
#include "platform/scene/SceneObject.h"

namespace platform {

namespace {

// What the current requests have made so far, in all containers.
struct Unfinished {
    Ptr<Object> object;  // its members are filled
    std::function<void()> finish;
};
std::vector<Unfinished> s_unfinished;
std::vector<BindingRecord*> s_prepared;
std::vector<const Object*> s_filling;

constexpr int c_maximumDepth = 16;

std::string Describe(const Type& contract, const Identifier& id) {
    const auto name = id.ToString();
    return std::string(contract.FullName()) + (name.empty() ? "" : " under " + name);
}

}  // namespace

// One request from outside. Objects learn that they are complete only when all that were made along are
// filled, since they may refer to each other. A request that fails takes back everything that it has made.
class Container::Request {
public:
    // After a successful Finish the loop finds nothing, as s_prepared is already cut back. After a
    // failure bindings are undone newest first, and the next request makes them again. A nested
    // request that has finished is no longer listed and keeps its objects.
    ~Request() {
        s_unfinished.resize(_unfinished);
        while (s_prepared.size() > _prepared) {
            auto& binding = *s_prepared.back();
            s_prepared.pop_back();
            binding.ready = false;
            // A ready instance stays in its record, since nothing could make it again.
            if (!binding.source) continue;
            if (binding.sceneObject) Destroy(binding.sceneObject);
            binding.Forget();
        }
    }
    void Finish() {
        // OnInjected may start requests that grow the list and cut it back, so the size is read
        // each turn and the entry is copied.
        for (size_t i = _unfinished; i < s_unfinished.size(); ++i) {
            const auto made = s_unfinished[i];
            if (made.object) made.object->OnInjected();
            if (made.finish) made.finish();
        }
        // Only now is it a success: if a callback throws, the destructor still finds the bindings
        // and undoes them.
        s_prepared.resize(_prepared);
    }

private:
    size_t _unfinished = s_unfinished.size();
    size_t _prepared = s_prepared.size();
};

size_t Container::KeyHash::operator()(const Key& key) const {
    return std::hash<const void*>()(key.contract) * 31 ^ key.id.Hash();
}

Container::Container(std::string name, Ptr<Container> parent)
    : Binder(this), _name(std::move(name)), _parent(std::move(parent)) {
    Bind<Container>().Instance(this);
    _bindings.back()->ready = true;  // there is nothing to fill
    if (!_parent) return;
    for (const auto& binding : _parent->_bindings) {
        if (!binding->copied) continue;
        auto copy = *binding;
        // With ifNotBound left on, the parent's own binding would be found and the copy dropped.
        // The copied flag stays, so grandchildren get theirs too.
        copy.ifNotBound = copy.ready = copy.making = false;
        copy.depth = 0;
        // With a source the child makes its own object; a ready instance is shared with the
        // parent.
        if (copy.source) copy.Forget();
        Add(std::move(copy));
    }
}

Container::~Container() {
    _index.clear();
    _driven.clear();
    // What was bound later may use what was bound before.
    while (!_bindings.empty()) {
        if (const auto sceneObject = _bindings.back()->sceneObject) Destroy(sceneObject);
        _bindings.pop_back();
    }
}

std::string Container::Chain() const {
    std::string chain = _name;
    for (auto* c = _parent.Get(); c; c = c->_parent.Get()) chain += " < " + c->_name;
    return chain;
}

void Container::Add(BindingRecord binding) {
    if (binding.ifNotBound) {
        // Kernel contracts are never asked for, so every binding may have them: they go where the others go.
        // A class that has no others is bound once.
        bool tested = false;
        bool left = false;
        for (auto& contract : binding.contracts) {
            if (IsKernelContract(*contract.type)) continue;
            tested = true;
            if (Find({contract.type, binding.id}).binding) {
                // The place is kept without a type, as addresses are later written by position.
                contract.type = nullptr;
            } else {
                left = true;
            }
        }
        // With A bound and B free, the record is added for B and its kernel contracts; with both
        // bound it is dropped, kernel contracts included. With kernel contracts alone, IsRepeated
        // decides.
        if (tested ? !left : IsRepeated(binding)) return;
    }
    if (binding.scope == ObjectScope::Single) {
        // Looks at this container only; a child may bind the same class as single again.
        for (const auto& other : _bindings) {
            if (other->scope != ObjectScope::Single || other->implementation != binding.implementation)
                continue;
            throw BindingException(std::string(binding.implementation->FullName()) +
                                   " is bound as single twice in " + Chain());
        }
    }
    // _index, _driven and s_prepared keep pointers to the record, so it must not move when
    // _bindings grows.
    auto& added = *_bindings.emplace_back(std::make_unique<BindingRecord>(std::move(binding)));
    bool driven = false;
    for (size_t i = 0; i < added.contracts.size(); ++i) {
        const auto* contract = added.contracts[i].type;
        if (!contract) continue;
        driven |= IsKernelContract(*contract);
        auto& entry = _index[{contract, added.id}];
        if (entry.binding == &added) continue;
        // The second of two bindings takes the entry and marks it ambiguous, which fails only when
        // a single object is asked for. Over a replaceable one it simply wins, and a third is then
        // ambiguous.
        const bool ambiguous = entry.binding && !entry.binding->replaceable;
        entry = {&added, i, ambiguous};
    }
    if (driven && added.scope != ObjectScope::Transient) _driven.push_back(&added);
}

// Whether the same class serves the same contracts already, here or in an ancestor.
bool Container::IsRepeated(const BindingRecord& binding) const {
    const auto isSame = [](const auto& a, const auto& b) { return a.type == b.type; };
    for (auto* c = this; c; c = c->_parent.Get()) {
        for (const auto& other : c->_bindings) {
            if (other->implementation == binding.implementation && other->id == binding.id &&
                std::ranges::equal(other->contracts, binding.contracts, isSame))
                return true;
        }
    }
    return false;
}

Container::Found Container::Find(const Key& key) const {
    for (auto* c = this; c; c = c->_parent.Get()) {
        const auto found = c->_index.find(key);
        // The nearest entry wins even if it is ambiguous, and hides those further out.
        if (found != c->_index.end()) return {found->second, const_cast<Container*>(c)};
    }
    return {};
}

Supply Container::Ask(const Type& contract, Identifier id) {
    const Key key{&contract, id};
    const auto found = Find(key);
    if (!found.binding) {
        throw BindingException("Nothing is bound to " + Describe(contract, id) + " in " + Chain());
    }
    // The container that has the binding serves it, so the object gets that container's
    // collaborators, not those of the child that asked.
    return found.container->Serve(found, key);
}

Supply Container::Resolve(const Type& contract, Identifier id) {
    Request request;
    auto supply = Ask(contract, id);
    request.Finish();
    return supply;
}

Supply Container::Finish(MadeSupply made) {
    Request request;
    Complete(made);
    request.Finish();
    return made;
}

void Container::FillNow(Object& object) {
    Request request;
    Fill(object);
    request.Finish();
}

void Container::ResolveRoots() {
    Request request;
    // The queue is emptied first; what is queued during the filling waits for the next call.
    for (const auto& object : std::exchange(_queuedForInjection, {})) {
        if (object) Fill(*object);
    }
    // By index, since a source may add bindings while it runs; those are visited too.
    for (size_t i = 0; i < _bindings.size(); ++i) {
        if (_bindings[i]->eager && _bindings[i]->scope != ObjectScope::Transient) Prepare(*_bindings[i]);
    }
    request.Finish();
}

Supply Container::Serve(const Found& found, const Key& key) {
    if (found.ambiguous) {
        throw BindingException(Describe(*key.contract, key.id) + " is bound more than once in " + Chain());
    }
    auto& binding = *found.binding;
    if (binding.scope == ObjectScope::Transient) return ServeNew(binding, found.contract);
    Prepare(binding);
    Supply supply;
    supply.address = binding.contracts[found.contract].address;
    supply.object = binding.object;
    return supply;
}

// Lists only the bindings of this container, in the order they were added, and none of its
// ancestors'.
void Container::ServeAll(const Key& key, InjectionPoint& list) {
    list.Fill(nullptr, nullptr, nullptr);
    for (size_t i = 0; i < _bindings.size(); ++i) {
        auto& binding = *_bindings[i];
        if (!(binding.id == key.id)) continue;
        const auto contract = std::find_if(binding.contracts.begin(), binding.contracts.end(),
                                           [&](const auto& c) { return c.type == key.contract; });
        if (contract == binding.contracts.end()) continue;
        const auto place = static_cast<size_t>(contract - binding.contracts.begin());
        // This Found is not marked ambiguous, so several bindings of one contract are accepted
        // here.
        auto supply = Serve({{&binding, place}, this}, key);
        list.Add(supply.address, supply.object.GetLife(), std::move(supply.owner));
    }
}

void Container::Prepare(BindingRecord& binding) {
    if (binding.ready) return;
    // Reached when a source asks for its own binding. Objects that need each other only through
    // members do not get here, as ready is set before they are filled.
    if (binding.making) {
        throw BindingException(std::string(binding.implementation->FullName()) +
                               " is needed to make itself in " + Chain());
    }
    MadeSupply made;
    made.object = binding.object;
    if (binding.source) {
        binding.making = true;
        try {
            made = binding.source(*this);
        } catch (...) {
            binding.making = false;
            throw;
        }
        binding.making = false;
        binding.object = made.object;
        binding.owner = made.owner;
        binding.sceneObject = made.sceneObject;
        ContractList served;
        // One object can have a different address for each contract. The types are left alone, so
        // a contract served by an earlier binding stays without one.
        binding.list(made.address, served);
        for (size_t i = 0; i < served.size(); ++i) binding.contracts[i].address = served[i].address;
    }
    // Whoever is filled now may refer to this object.
    binding.ready = true;
    // Noted before the filling, so that a failure there undoes this binding too. A source that
    // gave null also counts as ready and is not run again.
    s_prepared.push_back(&binding);
    Complete(made);
}

Supply Container::ServeNew(BindingRecord& binding, size_t contract) {
    // Sixteen may be in the making inside one another; the seventeenth fails here instead of
    // exhausting the stack.
    if (binding.depth == c_maximumDepth) {
        throw BindingException("Every new " + std::string(binding.implementation->FullName()) +
                               " needs another one in " + Chain());
    }
    ++binding.depth;
    MadeSupply made;
    try {
        made = binding.source(*this);
        Complete(made);
    } catch (...) {
        --binding.depth;
        throw;
    }
    --binding.depth;
    ContractList served;
    binding.list(made.address, served);
    made.address = served[contract].address;
    // Without an owner the object belongs elsewhere, as when From passes on a cached one that its
    // own binding already reports to the kernels.
    if (made.owner &&
        std::any_of(served.begin(), served.end(), [](const auto& c) { return IsKernelContract(*c.type); })) {
        _drivenTransients.push_back({std::move(served), made.object, made.owner});
    }
    return made;
}

void Container::Complete(const MadeSupply& made) {
    // If the object is among its own companions, it has a home by the time it is tested and is not
    // filled twice. The finish step is noted last and so runs after their OnInjected.
    for (const auto& companion : made.companions) Fill(*companion);
    if (made.object && !IsFilled(*made.object)) Fill(*made.object);
    if (made.finish) s_unfinished.push_back({nullptr, made.finish});
}

bool Container::IsWithin(const Container& ancestor) const {
    for (auto* c = this; c; c = c->_parent.Get()) {
        if (c == &ancestor) return true;
    }
    return false;
}

// An object of an outer or inner container keeps the collaborators that it has there.
bool Container::IsFilled(const Object& object) const {
    // The home is set only at the end of Fill, so an object in the middle of it is recognised
    // here, which ends a cycle.
    if (std::find(s_filling.begin(), s_filling.end(), &object) != s_filling.end()) return true;
    const auto* home = static_cast<const Container*>(object.GetHome());
    return home && (IsWithin(*home) || home->IsWithin(*this));
}

void Container::Fill(Object& object) {
    struct Filling {
        explicit Filling(const Object& object) { s_filling.push_back(&object); }
        ~Filling() { s_filling.pop_back(); }
    } filling(object);
    for (auto* member = object.FirstMember(); member; member = member->Next()) {
        if (member->Kind() != MemberKind::Injected) continue;
        auto& point = static_cast<InjectionPoint&>(*member);
        const Key key{&point.Contract(), point.Id()};
        const auto found = Find(key);
        if (found.binding && point.IsList()) {
            found.container->ServeAll(key, point);
        } else if (found.binding) {
            auto supply = found.container->Serve(found, key);
            point.Fill(supply.address, supply.object.GetLife(), std::move(supply.owner));
        } else if (point.IsOptional()) {
            point.Fill(nullptr, nullptr, nullptr);
        } else {
            throw BindingException(std::string(object.GetType().FullName()) + " needs " +
                                   Describe(*key.contract, key.id) + ", which is not bound in " + Chain());
        }
    }
    object.SetHome(*this);
    // Noted after its members: if A needs B and B is new, B hears OnInjected first.
    s_unfinished.push_back({&object, nullptr});
}

std::vector<Container::Driven> Container::TakeDriven(bool makeMissing) {
    if (_driven.empty() && _drivenTransients.empty()) return {};
    Request request;
    std::vector<Driven> taken;
    for (size_t i = 0; i < _driven.size(); ++i) {
        auto& binding = *_driven[i];
        // What is passed over here is dropped by the clear below and not offered later.
        if (!binding.ready && !makeMissing) continue;
        Prepare(binding);
        taken.push_back({binding.contracts, binding.object, nullptr});
    }
    request.Finish();
    _driven.clear();
    for (auto& transient : std::exchange(_drivenTransients, {})) taken.push_back(std::move(transient));
    return taken;
}

void Container::EndWith(Object& product) {
    // The product will keep this container, so an owner held here would close a circle and neither
    // would end. The caller must hold an owner of its own, or the reset may destroy the product.
    for (const auto& binding : _bindings) {
        if (binding->owner == &product) binding->owner.Reset();
    }
    for (auto& transient : _drivenTransients) {
        if (transient.owner == &product) transient.owner.Reset();
    }
    _product = &product;
    product.Keep(Ref<Container>::Share(this));
}

Ptr<SceneObject> Container::ScenePlace() const {
    for (auto* c = this; c; c = c->_parent.Get()) {
        if (c->_scenePlace) return c->_scenePlace;
    }
    return nullptr;
}

// Two running tasks count from 0 to 2; only the first takes the self reference and enters the
// parent, and only the last to leave gives both back.
void Container::Enter() {
    if (_entries++ > 0) return;
    _self = Ref<Container>::Share(this);
    if (_parent) _parent->Enter();
}

void Container::Leave() {
    if (--_entries > 0) return;
    // Copied because this container may be gone after the reset, and _parent with it.
    const auto parent = _parent;
    _self.Reset();  // may be the last owner; the parent is still there then
    if (parent) parent->Leave();
}

}  // namespace platform
