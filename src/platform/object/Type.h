#pragma once

#include <mutex>
#include <string>
#include <string_view>
#include <typeinfo>

namespace platform {

class Object;
template <class T>
class Ref;

// The one description of a C++ type: names it, serves as a map key and as a lock. Two descriptions are equal
// only when they are the same object, so compare addresses.
class Type {
public:
    explicit Type(std::string fullName);
    Type(const Type&) = delete;

    std::string_view FullName() const { return _fullName; }  // "game::ui::TouchGuard"
    std::string_view Name() const { return _name; }          // "TouchGuard"
    std::recursive_mutex& Lock() const { return _lock; }

    // Filled by DescribedType: makes an object without arguments, and tells whether an object is of this
    // type.
    bool IsCreatable() const { return _create != nullptr; }
    Ref<Object> Create() const;
    bool IsDescribed() const { return _cast != nullptr; }
    // The object's address as this type; none when it isn't one. For callers that only have a declaration of
    // the type.
    void* Cast(Object& object) const { return _cast ? _cast(object) : nullptr; }
    bool IsInstance(const Object& object) const { return Cast(const_cast<Object&>(object)) != nullptr; }

private:
    template <class T>
    friend const Type& DescribedType();

    std::string _fullName;
    std::string_view _name;
    mutable std::recursive_mutex _lock;
    Ref<Object> (*_create)() = nullptr;
    void* (*_cast)(Object&) = nullptr;
};

std::string Demangle(const char* name);
Type& NewType(std::string_view function);  // the name of T stands in a function's pretty name

// Works for types that are only declared.
template <class T>
Type& MutableTypeOf() {
    static Type& type = NewType(__PRETTY_FUNCTION__);
    return type;
}
template <class T>
const Type& TypeOf() {
    return MutableTypeOf<T>();
}

// All described types, for look-ups by full or short name; none when unknown.
const Type* FindType(std::string_view fullOrShortName);
void RememberType(const Type& type);

}  // namespace platform
