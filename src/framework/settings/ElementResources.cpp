/*
 * Turns an element into the words that asset names and texts use for it, all read from one table
 * indexed by the element's number. The plain getters copy a table entry into a new string, and the
 * resource getters put it into the caller's pattern through Format. The effect lookup declared in
 * EffectNames.h is defined here as well, so it shares the aliases.
 */
#include "framework/settings/ElementResources.h"

#include <algorithm>

#include "framework/settings/EffectNames.h"
#include "framework/settings/SpriteTagDef.h"
#include "platform/text/Format.h"

namespace game {

namespace {
struct ElementNames {
    const char* alias;
    const char* name;
    const char* localizeKey;
};

const ElementNames& NamesOf(EnumElementType element) {
    // Rows must stay in the order of the enum's numbers, because the number is the index.
    static constexpr ElementNames s_names[] = {
        {"NON", "Normal", ""},
        {"GRE", "Green", "element_green"},
        {"BLU", "Blue", "element_blue"},
        {"BRO", "Brown", "element_brown"},
        {"RED", "Red", "element_red"},
        {"YEL", "Yellow", "element_yellow"},
        {"PUR", "Purple", "element_purple"},
    };
    // The 6 is the last row and must grow with the table: 9 reads as Purple, -1 as Normal.
    return s_names[std::clamp(static_cast<int>(element), 0, 6)];
}
}  // namespace

std::string ElementResources::GetElementAlias(std::optional<EnumElementType> element) {
    return element ? NamesOf(*element).alias : "";
}
std::string ElementResources::GetElementName(EnumElementType element) { return NamesOf(element).name; }
std::string ElementResources::GetElementLocalizeKey(std::optional<EnumElementType> element) {
    return element ? NamesOf(*element).localizeKey : "";
}

std::string ElementResources::GetElementResAlias(std::string_view resName, EnumElementType element) {
    // Unknown is caught before the lookup, which would clamp it to a real row.
    return element == EnumElementType::Unknown ? std::string() : Format(resName, NamesOf(element).alias);
}
std::string ElementResources::GetElementResName(std::string_view resName, EnumElementType element) {
    return element == EnumElementType::Unknown ? std::string() : Format(resName, NamesOf(element).name);
}
std::string ElementResources::GetElementResName_Num(std::string_view resName, EnumElementType element) {
    return Format(resName, Format("{0:d4}", static_cast<int>(element)));
}
std::string ElementResources::GetSpriteTagElement(EnumElementType element) {
    return SpriteTagDef::GetSpriteTagElement(GetElementName(element));
}

std::string EffectResources::GetElementResName(std::string_view resName, EnumElementType type) {
    return ElementResources::GetElementResAlias(resName, type);
}

}  // namespace game
