#include "framework/settings/SpriteTagDef.h"

#include "framework/Platform.h"
#include "platform/object/Exception.h"
#include "platform/text/Format.h"

namespace game {

std::string SpriteTagDef::CommonIcon(int number) { return GetSpriteTagItem(Format(IconNameFormat, number)); }
std::string SpriteTagDef::GetSpriteTagItem(std::string_view itemId) { return Format(BaseTagFormat, itemId); }
std::string SpriteTagDef::GetSpriteTagElement(std::string_view elementName) {
    return GetSpriteTagItem(Format(ElementIconNameFormat, elementName));
}

std::string SpriteTagDef::GetSpriteIcon(std::string_view itemIconId) {
    if (itemIconId == "Item_00_000000" || itemIconId == "Item_01_000000") return SpriteTagDiamond();
    if (itemIconId == "Item_02_000000") return SpriteTagCoin();
    if (itemIconId == "Item_03_000000") return SpriteTagStamina();
    if (itemIconId == "Item_04_000000") return SpriteTagQuestTicket();
    if (itemIconId == "Item_05_000000") return SpriteTagMap();
    return GetSpriteTagItem(itemIconId);
}

std::string TextIcon::Icon(std::string_view name) { return Format("<sprite name=\"UI_ChrIcon_{0}\">", name); }
std::string TextIcon::GetRarity(int rarity) {
    static constexpr const char* s_rarities[] = {"C", "UC", "R", "SR"};
    if (rarity < 0 || rarity > 3)
        throw IndexOutOfRangeException("There is no rarity " + std::to_string(rarity));
    return Icon(s_rarities[rarity]);
}

}  // namespace game
