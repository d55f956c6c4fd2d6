#include "platform/container/Kernel.h"

#include "platform/container/Container.h"
#include "platform/scene/Hook.h"

namespace platform {

bool IsKernelContract(const Type& contract) {
    return &contract == &TypeOf<IInitializable>() || &contract == &TypeOf<ITickable>() ||
           &contract == &TypeOf<ILateTickable>() || &contract == &TypeOf<IDisposable>();
}

Kernel::Kernel(Container& container) : _container(&container) {
    Join();
    container.Enter();
}
Kernel::~Kernel() {
    _driven.clear();
    if (_container) _container->Leave();
}

void Kernel::Join(bool makeMissing) {
    if (!_container) return;
    for (auto& taken : _container->TakeDriven(makeMissing)) {
        Driven driven;
        const auto as = [&]<class T>(Ptr<T>& target, const ContractAddress& contract) {
            if (contract.type != &TypeOf<T>()) return;
            target = Ptr<T>::FromAddress(static_cast<T*>(contract.address), taken.object.GetLife());
        };
        for (const auto& contract : taken.contracts) {
            as(driven.initializable, contract);
            as(driven.tickable, contract);
            as(driven.lateTickable, contract);
            as(driven.disposable, contract);
        }
        driven.owner = std::move(taken.owner);
        _driven.push_back(std::move(driven));
    }
}

void Kernel::InitializeNew() {
    while (_initialized < _driven.size()) {
        const auto initializable = _driven[_initialized++].initializable;
        if (initializable) RunHook([&] { initializable->Initialize(); });
    }
}

void Kernel::Initialize() {
    _started = true;
    InitializeNew();
}

// A step may end the kernel, and with it the list.
void Kernel::Tick() {
    Join();
    if (_started) InitializeNew();
    for (size_t i = 0; i < _driven.size(); ++i) {
        if (const auto tickable = _driven[i].tickable) RunHook([&] { tickable->Tick(); });
    }
}

void Kernel::LateTick() {
    for (size_t i = 0; i < _driven.size(); ++i) {
        if (const auto tickable = _driven[i].lateTickable) RunHook([&] { tickable->LateTick(); });
    }
}

void Kernel::Dispose() {
    Join(false);
    auto* container = std::exchange(_container, nullptr);
    auto driven = std::exchange(_driven, {});
    for (; !driven.empty(); driven.pop_back()) {
        if (const auto disposable = driven.back().disposable) RunHook([&] { disposable->Dispose(); });
    }
    if (container) container->Leave();
}

}  // namespace platform
