#pragma once

#include "platform/object/Object.h"

namespace platform {

// States which interfaces a class has, for bindings and casts:
//   class TitlePresenter final : public Object, public Implements<ITitleViewDelegate, IDisposable>
// A class whose base already implements interfaces names that base first: Implements<TitlePresenter, IMore>.
// An interface that extends others does it the same way: struct ICart : Implements<IShop>.
// Interfaces are shared bases, so two of them may extend the same third one.
template <class... Bases>
class Implements;

template <class T, class F>
void EachContract(F&& f);
template <class I, class F>
void EachContractWithSelf(F&& f);

template <class First, class... Interfaces>
requires std::is_base_of_v<Object, First>
class Implements<First, Interfaces...> : public First, public virtual Interfaces... {
public:
    using First::First;
    using Stated = Implements;
    template <class F>
    static void EachStated(F&& f) {
        EachContract<First>(f);
        (EachContractWithSelf<Interfaces>(f), ...);
    }
};

struct StatesInterfaces {};

template <class... Interfaces>
class Implements : public virtual StatesInterfaces, public virtual Interfaces... {
public:
    using Stated = Implements;
    template <class F>
    static void EachStated(F&& f) {
        (EachContractWithSelf<Interfaces>(f), ...);
    }
};

template <class T>
struct Contract {
    using Interface = T;
};

// Calls f(Contract<I>{}) for each interface I that T implements, extended ones included; one may come twice.
template <class T, class F>
void EachContract(F&& f) {
    if constexpr (requires { typename T::Stated; }) {
        T::EachStated(f);
    } else {
        static_assert(
            !std::is_base_of_v<StatesInterfaces, T>,
            "a base of this class implements interfaces too, so name it first: Implements<Base, IMore>");
    }
}
template <class I, class F>
void EachContractWithSelf(F&& f) {
    f(Contract<I>{});
    EachContract<I>(f);
}

struct IDisposable {
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};

}  // namespace platform
