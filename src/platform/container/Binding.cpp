/*
 * Collects what a binding statement says as BindingRecords and passes them to the container when
 * the statement ends. A BindingScope holds the records until a scope is chosen, then moves them
 * into a BindingStatement; its modifiers write to the records, and its destructor gives them to
 * Container::Add. Nothing is bound before that, so the statement must have ended before anybody
 * asks for the contract. Binder reaches its container through _container, which Run sets for an
 * installer just before it installs.
 */
#include "platform/container/Binding.h"

#include <exception>

#include "platform/container/BindingRecord.h"
#include "platform/container/Container.h"
#include "platform/container/Installer.h"

namespace platform {

Supply::Supply(void* address, Life* life, bool handOver)
    : address(address), object(Ptr<Object>::FromLife(life)) {
    // Without handOver the owner stays empty, so whoever gets this supply only refers to the
    // object.
    if (handOver) owner = Ref<Object>::Share(object);
}
Supply::Supply(void* address, Object& made)
    : address(address), object(&made), owner(Ref<Object>::Adopt(&made)) {}

MadeSupply::MadeSupply() = default;
MadeSupply::MadeSupply(Supply supply) : Supply(std::move(supply)) {}
MadeSupply::MadeSupply(MadeSupply&&) noexcept = default;
MadeSupply& MadeSupply::operator=(MadeSupply&&) noexcept = default;
MadeSupply::~MadeSupply() = default;

void ContractList::Add(const Type& type, void* address) { push_back({&type, address}); }

BindingScope::BindingScope(Container& container) : _container(container) {}
BindingScope::BindingScope(Container& container, const Type& implementation, ListContracts list,
                           Source source)
    : _container(container) {
    _bindings.push_back({.implementation = &implementation, .list = list, .source = std::move(source)});
}
BindingScope::BindingScope(BindingScope&&) noexcept = default;
BindingScope::~BindingScope() = default;

void BindingScope::Add(const Type& implementation, ListContracts list, Supply (*make)()) {
    _bindings.push_back(
        {.implementation = &implementation, .list = list, .source = [make](Container&) { return make(); }});
}

BindingStatement BindingScope::Single() { return In(ObjectScope::Single); }
BindingStatement BindingScope::Cached() { return In(ObjectScope::Cached); }
BindingStatement BindingScope::Transient() { return In(ObjectScope::Transient); }

BindingStatement BindingScope::In(ObjectScope scope) {
    for (auto& binding : _bindings) {
        binding.scope = scope;
        // A null address lists only the contract types here; Container::Prepare calls the list
        // again with the real address once the object is made.
        binding.list(nullptr, binding.contracts);
    }
    return {_container, std::move(_bindings)};
}

// The exception count lets the destructor tell a failure inside the statement from one already
// under way: a statement run by a destructor during unwinding starts with 1, ends with 1 and still
// binds.
BindingStatement::BindingStatement(Container& container, std::vector<BindingRecord> bindings)
    : _container(container), _bindings(std::move(bindings)), _exceptions(std::uncaught_exceptions()) {}

BindingStatement::BindingStatement(Container& container, const Type& implementation, ListContracts list,
                                   Supply instance)
    : _container(container), _exceptions(std::uncaught_exceptions()) {
    // No source is set, so the container only fills this object and does not make it. The
    // addresses are known now and go straight into the contracts.
    auto& binding = _bindings.emplace_back();
    binding.implementation = &implementation;
    binding.list = list;
    binding.object = instance.object;
    binding.owner = instance.owner;
    list(instance.address, binding.contracts);
}

BindingStatement::BindingStatement(Container& container, const Type& implementation, ListContracts list,
                                   Supply (*make)(), ObjectScope scope)
    : _container(container), _exceptions(std::uncaught_exceptions()) {
    auto& binding = _bindings.emplace_back();
    binding.implementation = &implementation;
    binding.list = list;
    binding.source = [make](Container&) { return make(); };
    binding.scope = scope;
    list(nullptr, binding.contracts);
}

// Container::Add throws when a class is bound as single twice; noexcept(false) lets that reach the
// caller instead of ending the program.
BindingStatement::~BindingStatement() noexcept(false) {
    if (std::uncaught_exceptions() > _exceptions) return;  // the statement itself has failed
    for (auto& binding : _bindings) _container.Add(std::move(binding));
}

BindingStatement& BindingStatement::WithId(Identifier id) {
    for (auto& binding : _bindings) binding.id = id;
    return *this;
}
BindingStatement& BindingStatement::IfNotBound() {
    for (auto& binding : _bindings) binding.ifNotBound = true;
    return *this;
}
BindingStatement& BindingStatement::Eager() {
    for (auto& binding : _bindings) binding.eager = true;
    return *this;
}
BindingStatement& BindingStatement::CopiedIntoChildren() {
    for (auto& binding : _bindings) binding.copied = true;
    return *this;
}

Supply ResolveIn(Container& container, const Type& contract) { return container.Resolve(contract, {}); }
// Ask opens no request of its own, so what it makes joins the caller's request and hears
// OnInjected along with it.
Supply PassOn(Container& container, const Type& contract, Identifier id) {
    return container.Ask(contract, id);
}

Container& Binder::GetContainer() const {
    if (!_container) throw InvalidOperationException("An installer can bind only once it is being installed");
    return *_container;
}
void Binder::QueueForInjection(Ptr<Object> object) {
    if (object) GetContainer()._queuedForInjection.push_back(std::move(object));
}
void Binder::InjectNow(Ptr<Object> object) {
    if (object) GetContainer().FillNow(*object);
}
void Binder::Run(Container& container, const Ptr<IInstaller>& installer) {
    const auto object = Ref<Object>::Share(Ptr<Object>::FromLife(installer.GetLife()));
    // Held first, so that the installer lives as long as the container. The filling comes before
    // InstallBindings, which may therefore read injected members.
    container._installers.push_back(object);
    container.FillNow(*object);
    installer->_container = &container;
    installer->InstallBindings();
}

}  // namespace platform
