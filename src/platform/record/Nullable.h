#pragma once

#include <memory>

#include "platform/object/Type.h"

namespace platform {

[[noreturn]] void ThrowNullReference(const Type& type);

// A record that may be absent; a field of this type may hold its own record's type, or one that is only
// declared. A copy has a record of its own. Touching an absent one throws NullReferenceException.
template <class T>
class Nullable {
public:
    Nullable() = default;
    Nullable(std::nullptr_t) {}
    Nullable(T value) : _value(std::make_unique<T>(std::move(value))) {}
    Nullable(const Nullable& other) : _value(other ? std::make_unique<T>(*other._value) : nullptr) {}
    Nullable(Nullable&&) noexcept = default;
    Nullable& operator=(Nullable other) noexcept {
        _value.swap(other._value);
        return *this;
    }

    T& Emplace() { return *(_value = std::make_unique<T>()); }

    explicit operator bool() const { return _value != nullptr; }
    T* Get() const { return _value.get(); }  // none when absent
    T& operator*() const { return *operator->(); }
    T* operator->() const {
        if (!_value) [[unlikely]]
            ThrowNullReference(TypeOf<T>());
        return _value.get();
    }

    bool operator==(std::nullptr_t) const { return !_value; }
    friend bool operator==(const Nullable& a, const Nullable& b) {
        return a && b ? *a._value == *b._value : !a && !b;
    }

private:
    std::unique_ptr<T> _value;
};

}  // namespace platform
