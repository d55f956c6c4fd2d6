#pragma once

#include <optional>
#include <string>

#include "framework/settings/GameEnums.h"

namespace game {

// How names of assets and texts speak of the elements. Out of range counts as the nearest.
struct ElementResources {
    static std::string GetElementAlias(std::optional<EnumElementType> element);        // "GRE"
    static std::string GetElementName(EnumElementType element);                        // "Green"
    static std::string GetElementLocalizeKey(std::optional<EnumElementType> element);  // "element_green"

    // The name filled with the element's alias, name or number. The first two are empty without an element.
    static std::string GetElementResAlias(std::string_view resName, EnumElementType element);
    static std::string GetElementResName(std::string_view resName, EnumElementType element);
    static std::string GetElementResName_Num(std::string_view resName, EnumElementType element);
    static std::string GetSpriteTagElement(EnumElementType element);
};

}  // namespace game
