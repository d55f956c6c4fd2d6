/*
 * Checks that a click on a mileage cell reports the reward shown at that moment, exactly once,
 * even when the same panel is filled again.
 */
#include "platform/widget/Button.h"
#include "screens/engagement/DigMileageReward.h"
#include "tests/ui/UIStage.h"

namespace game::screens {
namespace {

class PassReward : public ui::UIStage {};

TEST_F(PassReward, OnlyWhatItShowsCanBeOpenedAndOnce) {
    const auto panel = Instantiate<UIPartsDigMileageCellPanel>(
        "Prefabs/UI/OutGame/DigMileage/UI_Parts_DigMileageCellPanel", canvas);
    const auto button = panel->GetSceneObject()->Find("iconBtn")->GetComponent<Button>();
    std::string opened;
    panel->OnRewardIconSelect = [&](const auto& reward) { opened += reward.RewardItemId + ";"; };
    for (const char* item : {"rope", "bread", ""}) {  // a row comes back for other levels
        panel->SetViewModel({{.RewardItemId = item, .RewardItemType = data::EnumItemType::Coin}});
        button->Click();
    }
    // The empty item adds not even a ";", so its click never reached the callback. A handler left
    // over from an earlier round would repeat an id here.
    EXPECT_EQ(opened, "rope;bread;");
}

}  // namespace
}  // namespace game::screens
