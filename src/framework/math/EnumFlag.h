#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "framework/Platform.h"
#include "framework/settings/EvalDefinitionValueFormula.h"
#include "platform/collection/HashMap.h"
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

// A formula of members' names ("(Player|Enemy)&Enemy"); what is no name counts as 0. Each text is read once.
template <class T>
T EvalEnumFlag(std::string_view formula) {
    static HashMap<std::string, T> s_caches;
    if (formula.empty()) return T();
    if (const T* known = s_caches.Find(formula)) return *known;
    using Bits = std::underlying_type_t<T>;
    const T flags = EvalDefinitionValueFormula<T>::Eval(
        formula, [](const std::string& name) { return ParseEnum<T>(name); },
        [](T a, T b) { return static_cast<T>(static_cast<Bits>(a) & static_cast<Bits>(b)); },
        [](T a, T b) { return static_cast<T>(static_cast<Bits>(a) | static_cast<Bits>(b)); },
        [](T a) { return static_cast<T>(~static_cast<Bits>(a)); });
    return s_caches.Set(std::string(formula), flags);
}

}  // namespace game
