#pragma once

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

#include "platform/record/Enum.h"
#include "platform/text/Number.h"

namespace platform {

// A value for a placeholder: text, a number, a described enumeration (by name), or anything that has a
// ToText(value, format) beside it. Refers
// to the value, so it lives no longer than the call that it is made for.
class FormatArgument {
public:
    template <class T>
    requires(!std::is_same_v<T, FormatArgument>) FormatArgument(const T& value)
        : _value(&value), _write(&Write<T>) {}

    std::string Text(std::string_view format) const { return _write(_value, format); }

private:
    template <class T>
    static std::string Write(const void* address, std::string_view format) {
        const T& value = *static_cast<const T*>(address);
        if constexpr (std::is_pointer_v<T> && std::is_convertible_v<T, std::string_view>) {
            return value ? std::string(value) : std::string();
        } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            return std::string(std::string_view(value));
        } else if constexpr (requires { value.has_value(); }) {
            return value.has_value() ? FormatArgument(*value).Text(format) : std::string();
        } else if constexpr (DescribedEnum<T>) {
            return format.empty() || format == "G"
                       ? EnumText(value)
                       : ToText(static_cast<std::underlying_type_t<T>>(value), format);
        } else {
            return ToText(value, format);
        }
    }

    const void* _value;
    std::string (*_write)(const void*, std::string_view);
};

std::string FormatWith(std::string_view pattern, std::span<const FormatArgument> arguments);
std::string FormatLenientlyWith(std::string_view pattern, std::span<const FormatArgument> arguments);

// Fills the numbered placeholders of a pattern: "{0}", "{1:N0}", "{0,8:F1}" (at least 8 characters wide, -8
// for left), and "{{" for a brace. A placeholder that is malformed, or beyond the arguments, throws
// FormatException.
template <class... Args>
std::string Format(std::string_view pattern, const Args&... args) {
    return FormatWith(pattern, std::array<FormatArgument, sizeof...(Args)>{FormatArgument(args)...});
}

// The same for patterns from outside, such as translations: what can't be filled stays as it is written.
template <class... Args>
std::string FormatLeniently(std::string_view pattern, const Args&... args) {
    return FormatLenientlyWith(pattern, std::array<FormatArgument, sizeof...(Args)>{FormatArgument(args)...});
}

}  // namespace platform
