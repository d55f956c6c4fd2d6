#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "framework/Platform.h"
#include "platform/record/Enum.h"

namespace game {

// The single flags that are set, from the lowest bit to the highest.
template <class T>
std::vector<T> SplitEnumFlag(T flags) {
    std::vector<T> single;
    using Bits = std::conditional_t<sizeof(T) == 8, uint64_t, uint32_t>;
    for (auto rest = static_cast<Bits>(flags); rest != 0; rest &= rest - 1) {
        single.push_back(static_cast<T>(rest & (Bits(0) - rest)));
    }
    return single;
}

// Texts between "|", "," and blanks, or other separators; names that no member has are left out.
template <class T>
T ParseStringToEnumFlag(std::string_view str, std::string_view separator = {}) {
    return ParseFlags<T>(str, separator.empty() ? ListSeparators : separator);
}
template <class T>
std::vector<T> ParseStringToEnumArray(std::string_view str, std::string_view separator = {}) {
    return ParseEnums<T>(str, separator.empty() ? ListSeparators : separator);
}
template <class T>
std::string EnumFlagToString(T flags, std::string_view separator = "|") {
    return FlagText(flags, separator);
}

}  // namespace game
