#pragma once

#include <memory>
#include <optional>

#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace game {

// Whether there is something behind the value: an object that exists and was not destroyed, a value that is
// present. Plain values always count.
template <class T>
bool IsValidObject(const T& value) {
    if constexpr (std::is_pointer_v<T>) {
        return value && IsValidObject(*value);
    } else if constexpr (std::is_base_of_v<Object, T>) {
        return value.IsAlive();
    } else if constexpr (std::is_same_v<T, bool>) {
        return true;
    } else if constexpr (requires {
                             value.GetLife();
                             value == nullptr;
                         }) {
        return static_cast<bool>(value);
    } else if constexpr (requires { value.has_value(); }) {
        return value.has_value();
    } else if constexpr (requires {
                             value.get();
                             value == nullptr;
                         }) {
        return value != nullptr;
    } else {
        return true;
    }
}

// The value itself, or none in its place once it isn't valid.
template <class T>
T GetObjectIfValid(const T& value) {
    return IsValidObject(value) ? value : T();
}

}  // namespace game
