#pragma once

#include <optional>
#include <string>

#include "data/records/Enumerations.h"
#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace game::ui {
class UIPlacementIcon;
}

namespace game::screens {

// What is given for a mission, as a present or for coming back.
struct RewardIcon {
    data::EnumItemType ItemType{};
    std::string IconName;
    std::optional<int> Rarity;  // this and the rest only of characters and ornaments
    int Rank = 1;
    EnumElementType Element = EnumElementType::Unknown;
    bool IsColorDiff = false;

    void ShowIn(const Ptr<ui::UIPlacementIcon>& icon) const;
};

}  // namespace game::screens
