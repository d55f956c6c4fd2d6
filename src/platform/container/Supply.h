#pragma once

#include <functional>
#include <vector>

#include "platform/object/Implements.h"

namespace platform {

class Container;
class SceneObject;

// What answers a request: an object without its type, and its address as the type that both sides mean.
struct Supply {
    void* address = nullptr;
    Ptr<Object> object;  // none when the answer is null
    Ref<Object> owner;   // set when the object is handed over to whoever asked

    Supply() = default;
    Supply(void* address, Life* life, bool handOver);
    Supply(void* address, Object& made);  // takes over the first ownership

    template <class T>
    Ptr<T> As() const {
        return Ptr<T>::FromAddress(static_cast<T*>(address), object.GetLife());
    }
    template <class T>
    Ref<T> Share() const {
        return Ref<T>::Share(As<T>());
    }
};

// A supply that was made just now.
struct MadeSupply : Supply {
    std::vector<Ptr<Object>> companions;  // have members to be filled as well
    Ptr<SceneObject> sceneObject;         // made for it: ends with the binding
    std::function<void()> finish;         // called when everything that was made with it is filled

    MadeSupply();
    MadeSupply(Supply supply);
    MadeSupply(MadeSupply&&) noexcept;
    MadeSupply& operator=(MadeSupply&&) noexcept;
    ~MadeSupply();
};

// A plain value that a contract refers to.
template <class T>
class ValueObject final : public Object {
public:
    template <class X>
    explicit ValueObject(X&& x) : value(std::forward<X>(x)) {}
    T value;
};

template <class X>
constexpr bool IsRef = false;
template <class T>
constexpr bool IsRef<Ref<T>> = true;

// What a pointer or reference refers to; void for a value.
template <class T>
std::type_identity<T> PointeeOf(const detail::Reference<T>&);
template <class T>
std::type_identity<T> PointeeOf(T*);
std::type_identity<void> PointeeOf(...);
template <class X>
using Pointee = typename decltype(PointeeOf(std::declval<X>()))::type;

// Takes a Ref, which is handed over, whatever else refers to a T, or a value.
template <class T, class X>
Supply SupplyAs(X&& x) {
    if constexpr (IsRef<std::remove_cvref_t<X>>) {
        const Ref<T> made = std::forward<X>(x);
        return {made.Get(), made.GetLife(), true};
    } else if constexpr (std::is_convertible_v<X, Ptr<T>>) {
        const Ptr<T> target = std::forward<X>(x);
        return {target.Get(), target.GetLife(), false};
    } else {
        const auto box = New<ValueObject<T>>(std::forward<X>(x));
        return {&box->value, box.GetLife(), true};
    }
}

// The contracts of a binding, each with the address under which the subject serves it.
struct ContractAddress {
    const Type* type;
    void* address;
};
class ContractList : public std::vector<ContractAddress> {
public:
    void Add(const Type& type, void* address);
};
using ListContracts = void (*)(void* subject, ContractList& list);

template <class C, class I>
void ListContract(void* subject, ContractList& list) {
    list.Add(TypeOf<I>(), static_cast<I*>(static_cast<C*>(subject)));
}
template <class C>
void ListInterfaces(void* subject, ContractList& list) {
    EachContract<C>(
        [&](auto contract) { ListContract<C, typename decltype(contract)::Interface>(subject, list); });
}
template <class C>
void ListWithInterfaces(void* subject, ContractList& list) {
    ListContract<C, C>(subject, list);
    ListInterfaces<C>(subject, list);
}

}  // namespace platform
