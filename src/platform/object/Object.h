#pragma once

#include <atomic>
#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <new>
#include <type_traits>
#include <utility>

#include "platform/object/Exception.h"
#include "platform/object/Type.h"

namespace platform {

class Container;
class Member;
class Home;

// What stays known of an object after its memory is gone.
struct Life {
    Object* object;                     // none once the memory is gone
    const Type* type;                   // the type it was made as; none for objects not made by New
    std::atomic<uint32_t> owners{1};    // the first one is the creator's
    std::atomic<uint32_t> watchers{1};  // the first one is the object's own
    int id;
    bool alive = true;

    void Own() { owners.fetch_add(1, std::memory_order_relaxed); }
    void Disown() {
        if (owners.fetch_sub(1, std::memory_order_acq_rel) == 1) End();
    }
    void Watch() { watchers.fetch_add(1, std::memory_order_relaxed); }
    void Unwatch() {
        if (watchers.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
    }

private:
    void End();
};

// Every class with an identity. Made with New, owned by Ref, referred to by Ptr.
class Object {
public:
    Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    bool IsAlive() const { return _life->alive; }
    int GetInstanceId() const { return _life->id; }
    const Type& GetType() const;  // the type it was made as
    Life* GetLife() const { return _life; }

    // Ties the other object's life to this one's: it is let go after this one's memory.
    void Keep(Ref<Object> other);

    Member* FirstMember() const { return _firstMember; }

    // The container whose services this object uses; it stays in memory while one of the object's tasks runs.
    void SetHome(Home& home);
    Home* GetHome() const;

protected:
    // From now on every reference tests false. The memory stays until the last owner lets go.
    void MarkDestroyed() { _life->alive = false; }

    // A container has filled the members of this object and of all objects that it made along with it.
    virtual void OnInjected() {}

private:
    friend class Container;
    friend class Member;
    struct Kept;

    Life* _life;
    Life* _home = nullptr;
    Member* _firstMember = nullptr;
    Kept* _kept = nullptr;
};

// A store of objects that can be kept in memory for a while, together with all stores that it builds on.
class Home : public Object {
public:
    virtual void Enter() = 0;
    virtual void Leave() = 0;
};

[[noreturn]] void ThrowNullReference(const Type& type, const Life* life);  // the life tells of what has ended

namespace detail {

template <class T>
Life* LifeOf(T* object) {
    if (!object) return nullptr;
    if constexpr (std::is_convertible_v<T*, const Object*>) {
        return object->GetLife();
    } else {
        const auto* base = dynamic_cast<const Object*>(object);
        return base ? base->GetLife() : nullptr;
    }
}

// The part that Ref and Ptr share: a typed address that is checked before use.
template <class T>
class Reference {
public:
    // The object, also when it was destroyed but is still in memory; none afterwards.
    T* Get() const { return _life && _life->object ? _target : nullptr; }
    T* operator->() const {
        if (!_life || !_life->object) [[unlikely]]
            ThrowNullReference(TypeOf<T>(), _life);
        return _target;
    }
    std::add_lvalue_reference_t<T> operator*() const { return *operator->(); }

    // False for none and from the moment the object is destroyed.
    explicit operator bool() const { return _life && _life->alive; }
    bool operator==(std::nullptr_t) const { return !*this; }

    Life* GetLife() const { return _life; }  // identity: stays the same after destruction

protected:
    T* _target = nullptr;
    Life* _life = nullptr;
};

}  // namespace detail

template <class T>
class Ref;

// Refers to an object without owning it.
template <class T>
class Ptr : public detail::Reference<T> {
public:
    Ptr() = default;
    Ptr(std::nullptr_t) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ptr(U* object) { Set(object, detail::LifeOf(object)); }
    Ptr(const Ptr& other) { Set(other._target, other._life); }
    Ptr(Ptr&& other) noexcept { Swap(other); }
    template <class U>
    requires std::is_convertible_v<U*, T*> Ptr(const detail::Reference<U>& other) {
        Set(other.Get(), other.GetLife());
    }
    // The compiler warns where the owner ends with the statement, and the object with it.
    template <class U>
    requires std::is_convertible_v<U*, T*> Ptr(const Ref<U>& owner [[clang::lifetimebound]]) {
        Set(owner.Get(), owner.GetLife());
    }
    ~Ptr() {
        if (this->_life) this->_life->Unwatch();
    }

    // For addresses that somebody else has cast already.
    static Ptr FromAddress(T* target, Life* life) {
        Ptr ptr;
        ptr.Set(target, life);
        return ptr;
    }
    static Ptr FromLife(Life* life) requires std::is_same_v<T, Object> {
        return FromAddress(life ? life->object : nullptr, life);
    }
    Ptr& operator=(Ptr other) noexcept {
        Swap(other);
        return *this;
    }

    void Swap(Ptr& other) noexcept {
        std::swap(this->_target, other._target);
        std::swap(this->_life, other._life);
    }

private:
    void Set(T* target, Life* life) {
        this->_target = target;
        this->_life = life;
        if (life) life->Watch();
    }
};

// Owns an object. Owners form a tree, so that nothing keeps itself alive.
template <class T>
class Ref : public detail::Reference<T> {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(const Ref& other) { Set(other._target, other._life); }
    Ref(Ref&& other) noexcept { Swap(other); }
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) { Set(other.Get(), other.GetLife()); }
    ~Ref() { Release(); }
    Ref& operator=(Ref other) noexcept {
        Swap(other);
        return *this;
    }

    // One more owner for an object that has one already; none when its memory is gone.
    static Ref Share(const detail::Reference<T>& object) {
        Ref ref;
        if (object.Get()) ref.Set(object.Get(), object.GetLife());
        return ref;
    }
    static Ref Share(T* object) { return Share(Ptr<T>(object)); }
    // Takes over the ownership that the creator of a new object has.
    static Ref Adopt(T* object) {
        Ref ref;
        ref._target = object;
        ref._life = detail::LifeOf(object);
        return ref;
    }

    void Reset() { Ref().Swap(*this); }
    void Swap(Ref& other) noexcept {
        std::swap(this->_target, other._target);
        std::swap(this->_life, other._life);
    }

private:
    void Set(T* target, Life* life) {
        this->_target = target;
        this->_life = life;
        if (life) life->Own();
    }
    void Release() {
        auto* life = std::exchange(this->_life, nullptr);
        if (life) life->Disown();
    }
};

template <class T, class U>
bool operator==(const detail::Reference<T>& a, const detail::Reference<U>& b) {
    if (!a.GetLife() || !b.GetLife()) return !a && !b;
    return a.GetLife() == b.GetLife();
}
template <class T, class U>
requires std::is_convertible_v<const U*, const Object*>
bool operator==(const detail::Reference<T>& a, U* b) { return a == Ptr<U>(b); }

// The object that New is making on this thread, so that its members can join it.
class Construction {
public:
    Construction(size_t size, const Type& type);  // takes the memory
    ~Construction();                              // frees it unless the object was made

    void* Memory() const { return _memory; }
    void Succeed() { _succeeded = true; }

    static Construction* Around(const void* address);  // the innermost one that covers the address

private:
    friend class Object;
    friend class Member;

    Construction* _outer;
    std::byte* _memory;
    size_t _size;
    const Type& _type;
    Object* _object = nullptr;
    Member* _lastMember = nullptr;
    bool _succeeded = false;
};

// Makes an object whose first ownership belongs to the caller.
template <class T, class... Args>
T* Construct(Args&&... args) {
    static_assert(std::is_base_of_v<Object, T>, "New makes objects; a plain value needs no owner");
    Construction construction(sizeof(T), TypeOf<T>());
    auto* object = ::new (construction.Memory()) T(std::forward<Args>(args)...);
    construction.Succeed();
    return object;
}
template <class T, class... Args>
[[nodiscard]] Ref<T> New(Args&&... args) {
    return Ref<T>::Adopt(Construct<T>(std::forward<Args>(args)...));
}

template <class To, class From>
Ptr<To> Cast(const detail::Reference<From>& from) {
    return dynamic_cast<To*>(from.Get());
}
template <class To, class From>
Ptr<To> Cast(const Ref<From>& owner [[clang::lifetimebound]]) {
    return dynamic_cast<To*>(owner.Get());
}

// TypeOf with the means to make objects of the type and to recognise them.
template <class T>
const Type& DescribedType() {
    static const Type& described = []() -> const Type& {
        auto& type = MutableTypeOf<T>();
        if constexpr (std::is_base_of_v<Object, T> && std::is_default_constructible_v<T>) {
            type._create = []() -> Ref<Object> { return New<T>(); };
        }
        type._cast = [](Object& object) -> void* { return dynamic_cast<T*>(&object); };
        RememberType(type);
        return type;
    }();
    return described;
}

}  // namespace platform

template <class T>
struct std::hash<platform::Ptr<T>> {
    size_t operator()(const platform::Ptr<T>& p) const { return std::hash<const void*>()(p.GetLife()); }
};
template <class T>
struct std::hash<platform::Ref<T>> {
    size_t operator()(const platform::Ref<T>& p) const { return std::hash<const void*>()(p.GetLife()); }
};
