#include "screens/power/SearchBonusRewardPlace.h"

#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "tests/ui/UIStage.h"

namespace game::screens {
namespace {

class BonusPlace : public ui::UIStage {};

TEST_F(BonusPlace, WhatWasBoughtIsNoLongerForSale) {
    const auto place = Instantiate<UISearchBonusRewardPlace>(
        "Prefabs/UI/OutGame/PictorialBook/UI_Parts_SearchBonusRewardPlace", canvas);
    std::string heard;
    const SearchBonusCellEvents events{[&](auto, const std::string& itemId, auto&) { heard += itemId + ";"; },
                                       [&] { heard += "buy;"; }};
    UISearchBonusCompositeRewardIconViewModel slot{.IsGoldPassReward = true};
    slot.RewardIconViewModel.emplace().RewardItemId = "rope";
    for (const bool hasPass : {false, true}) {
        place->SetData(slot, {.HasGoldPass = hasPass}, events);
        place->GetSceneObject()->Find("rewardIconButton")->GetComponent<Button>()->Click();
    }
    EXPECT_EQ(heard, "buy;rope;");
}

TEST_F(BonusPlace, LargeNumbersReadAsOnOtherPages) {
    const auto place = Instantiate<UISearchBonusRewardPlace>(
        "Prefabs/UI/OutGame/PictorialBook/UI_Parts_SearchBonusRewardPlace", canvas);
    UISearchBonusCompositeRewardIconViewModel slot;
    slot.RewardIconViewModel.emplace().RewardItemNum = 1500;
    place->SetData(slot, {}, {});
    EXPECT_EQ(place->GetSceneObject()->Find("rewardItemNum")->GetComponent<Label>()->Text(), "1,500");
}

}  // namespace
}  // namespace game::screens
