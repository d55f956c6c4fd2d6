/*
 * Fills the names that depend on an element or a party number; the element cases go to
 * UIResources, which the header therefore need not include.
 */
#include "framework/settings/ModelResources.h"

#include "framework/settings/UIResources.h"
#include "platform/text/Format.h"

namespace game {

std::string WorldMapResources::GetShipResName(EnumElementType element) {
    return UIResources::GetElementResName(Ship, element);
}
std::string DioramaResources::GetElementResName(std::string_view resName, EnumElementType element) {
    return UIResources::GetElementResName(resName, element);
}
std::string SpecialSkillCutInResources::GetCharacterLocPath(int partyNum) {
    return Format(DemoCutCharacterLoc, partyNum);
}

}  // namespace game
