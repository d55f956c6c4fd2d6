#pragma once

#include <vector>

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

    // A list takes everything that is bound to the contract, after Fill with none has emptied it.
    bool IsList() const { return _kind.add != nullptr; }
    void Add(void* address, Life* life, Ref<Object> owner) {
        _kind.add(*this, address, life, std::move(owner));
    }

protected:
    struct Kind {
        const Type& (*contract)();
        void (*point)(InjectionPoint& self, void* address, Life* life);
        void (*add)(InjectionPoint& self, void* address, Life* life, Ref<Object> owner) = nullptr;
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

// All that the nearest container binds to one contract, in the order of the bindings, as a vector of Ptr<T>:
//   Inject<std::vector<IInputFlagger>> _flaggers;
template <class T>
class Inject<std::vector<T>> final : public std::vector<Ptr<T>>, private InjectionPoint {
public:
    Inject() : InjectionPoint(s_kind) {}
    explicit Inject(OptionalTag) : InjectionPoint(s_kind, {}, true) {}

private:
    static void Empty(InjectionPoint& self, void*, Life*) {
        auto& inject = static_cast<Inject&>(self);
        inject.clear();
        inject._owners.clear();
    }
    static void Append(InjectionPoint& self, void* address, Life* life, Ref<Object> owner) {
        auto& inject = static_cast<Inject&>(self);
        inject.push_back(Ptr<T>::FromAddress(static_cast<T*>(address), life));
        inject._owners.push_back(std::move(owner));
    }
    static constexpr Kind s_kind{&TypeOf<T>, &Inject::Empty, &Inject::Append};

    std::vector<Ref<Object>> _owners;
};

}  // namespace platform
