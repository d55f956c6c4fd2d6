#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/object/Type.h"

namespace platform {

// Tells several bindings of one contract apart: a text literal ("HomeCamera") or an enumeration value.
class Identifier {
public:
    constexpr Identifier() = default;
    consteval Identifier(const char* text) : _text(text) {}
    template <class E>
    requires std::is_enum_v<E> Identifier(E value)
        : _enumeration(&TypeOf<E>()), _value(static_cast<int64_t>(value)) {}

    bool operator==(const Identifier&) const = default;
    size_t Hash() const;
    std::string ToString() const;  // as it stands in messages: "HomeCamera", EnumType 2; empty for none

private:
    std::string_view _text;
    const Type* _enumeration = nullptr;
    int64_t _value = 0;
};

}  // namespace platform
