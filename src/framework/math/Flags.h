/*
 * Tests, sets and clears bit flags of an enum by way of its underlying integer type.
 */
#pragma once

#include <type_traits>

namespace game {

// Whether any of the flags is set.
template <class E>
constexpr bool HasAny(E value, E flags) {
    using Bits = std::underlying_type_t<E>;
    return (static_cast<Bits>(value) & static_cast<Bits>(flags)) != 0;
}

template <class E>
constexpr E WithFlags(E value, E flags, bool isSet = true) {
    using Bits = std::underlying_type_t<E>;
    const auto bits = static_cast<Bits>(value);
    // Clearing masks with the complement, so other bits stay: 6 without 2 gives 4.
    return static_cast<E>(isSet ? bits | static_cast<Bits>(flags) : bits & ~static_cast<Bits>(flags));
}

}  // namespace game
