#include "screens/missions/RewardIcon.h"

#include "framework/settings/SpriteTagDef.h"
#include "framework/settings/UIResources.h"
#include "net/api/ServerEnums.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::screens {

void RewardIcon::ShowIn(const Ptr<ui::UIPlacementIcon>& icon) const {
    const auto type = net::IconType(ItemType);
    const bool isItem = type == UIIconType::Item;
    icon->Setup(false, true);
    isItem ? icon->SetIcon(UIResources::IconHelper::GetItemIconPath(IconName))
           : icon->SetIcon(type, IconName);
    icon->SetStatus(!isItem, false, !isItem && Rarity ? TextIcon::GetRarity(*Rarity) : std::string(), {});
    icon->SetRank(isItem ? 1 : Rank);
    const auto element = isItem ? EnumElementType::Unknown : Element;
    icon->SetElementColor(element, element != EnumElementType::Unknown);
    icon->SetColorDiff(type == UIIconType::Character && IsColorDiff);
}

}  // namespace game::screens
