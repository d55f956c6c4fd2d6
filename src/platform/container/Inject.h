#pragma once

#include "platform/container/Identifier.h"
#include "platform/object/Member.h"
#include "platform/object/Object.h"

namespace platform {

// The part of a collaborator member that the container sees.
class InjectionPoint : public Member {
public:
    const Type& Contract() const { return _kind.contract(); }
    const Identifier& Id() const { return _id; }
    bool IsOptional() const { return _optional; }

    // The address is the object's as the contract. An object that was made for this member only comes with
    // its owner.
    void Fill(void* address, Life* life, Ref<Object> owner);

protected:
    struct Kind {
        const Type& (*contract)();
        void (*point)(InjectionPoint& self, void* address, Life* life);
    };
    explicit InjectionPoint(const Kind& kind);
    InjectionPoint(const Kind& kind, Identifier id, bool optional);
    ~InjectionPoint();

private:
    const Kind& _kind;
    Identifier _id;
    Ptr<Object> _object;
    Ref<Object> _owned;
    bool _optional = false;
};

// A collaborator, filled by the container that makes the object:
//   Inject<IUILoading> _uiLoading;
//   Inject<Camera> _camera{"HomeCamera"};
//   Inject<IProcessMeasurementModule> _measurement{"Battle_Home", Optional};
// It reads like a Ptr and converts to one. The type may be only declared, and may also be a plain value such
// as an argument record.
template <class T>
class Inject final : public detail::Reference<T>, private InjectionPoint {
public:
    Inject() : InjectionPoint(s_kind) {}
    explicit Inject(Identifier id) : InjectionPoint(s_kind, id, false) {}
    explicit Inject(OptionalTag) : InjectionPoint(s_kind, {}, true) {}
    Inject(Identifier id, OptionalTag) : InjectionPoint(s_kind, id, true) {}

    // By hand, for objects that no container makes.
    Inject& operator=(const Ptr<T>& target) {
        Fill(target.Get(), target.GetLife(), nullptr);
        return *this;
    }

private:
    static void Point(InjectionPoint& self, void* address, Life* life) {
        auto& inject = static_cast<Inject&>(self);
        inject._target = static_cast<T*>(address);
        inject._life = life;
    }
    static constexpr Kind s_kind{&TypeOf<T>, &Inject::Point};
};

}  // namespace platform
