#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <string>

#include "platform/record/Fields.h"
#include "platform/text/Number.h"

namespace platform {

// A 128-bit id. The bytes stand in the order of the digits.
struct Guid {
    std::array<uint8_t, 16> bytes{};

    static Guid New();  // random, version 4

    // The stored form: the first three groups with their least significant byte first.
    std::array<uint8_t, 16> ToLittleEndian() const;

    size_t GetHashCode() const;
    auto operator<=>(const Guid&) const = default;
};

// "D" (also without a format) 8-4-4-4-12 digits, "N" 32 digits, "B" in braces, "P" in parentheses.
std::string ToText(const Guid& guid, std::string_view format = {});
// Reads all of these forms, in either case.
template <>
std::optional<Guid> TryParse<Guid>(std::string_view text);

template <>
struct StoredAs<Guid> {
    using Form = std::string;
    static Guid Read(const std::string& text) { return Parse<Guid>(text); }
    static std::string Write(const Guid& guid) { return ToText(guid); }
};

}  // namespace platform
