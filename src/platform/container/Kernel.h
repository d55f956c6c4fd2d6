#pragma once

#include <vector>

#include "platform/object/Implements.h"

namespace platform {

class Container;

// The contracts by which a container drives its objects, beside IDisposable. Whoever is bound to one of them
// is made when the kernel starts, even if nobody asks.
struct IInitializable {
    virtual ~IInitializable() = default;
    virtual void Initialize() = 0;
};
struct ITickable {
    virtual ~ITickable() = default;
    virtual void Tick() = 0;
};
struct ILateTickable {
    virtual ~ILateTickable() = default;
    virtual void LateTick() = 0;
};
bool IsKernelContract(const Type& contract);

// Drives the objects of one container, in the order of their bindings, and keeps it and its ancestors in
// memory until they are disposed. A step that throws is logged and stops nothing.
class Kernel {
public:
    explicit Kernel(Container& container);  // makes the objects
    Kernel(const Kernel&) = delete;
    ~Kernel();

    void Initialize();
    void Tick();
    void LateTick();
    void Dispose();  // in reverse order; afterwards the kernel does nothing

private:
    struct Driven {
        Ptr<IInitializable> initializable;
        Ptr<ITickable> tickable;
        Ptr<ILateTickable> lateTickable;
        Ptr<IDisposable> disposable;
        Ref<Object> owner;
    };
    void Join(bool makeMissing = true);
    void InitializeNew();

    Container* _container;  // none when disposed
    std::vector<Driven> _driven;
    size_t _initialized = 0;  // how many of them
    bool _started = false;
};

}  // namespace platform
