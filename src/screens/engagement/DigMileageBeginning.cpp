#include "screens/engagement/DigMileageBeginning.h"

#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

struct UILayoutDigMileageBeginning final : CancellationComponent {
    Serialized<ui::UIButton> okButton{"okButton"};
    Serialized<Label> announceText{"announceText"};
    Serialized<std::vector<ui::UIPlacementIcon>> rewardIconList{"rewardIconList"};
};
static const Template<UILayoutDigMileageBeginning> s_beginning{
    "Prefabs/UI/OutGame/DigMileage/UI_Layout_DigMileageBeginning"};

// There are as many rewards as there is room for.
Task<> DigMileageBeginningViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutDigMileageBeginning>(s_beginning.Address(),
                                                                               View()->GetSceneObject());
    layout->okButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "OnOKDigMileageBeginning");
    layout->announceText->SetText(Localization::Get("dig_mileage_beginning_announce", _args.Month));
    const auto& icons = layout->rewardIconList;
    for (size_t i = 0; i < icons.size(); ++i) {
        const bool isUsed = i < _args.RecommendRewardList.size();
        icons[i]->GetSceneObject()->SetActive(isUsed);
        if (!isUsed) continue;
        _args.RecommendRewardList[i].ShowOn(*icons[i], true);
        icons[i]->OnClickUp = Tapped([this, i] { return ShowDetail(i); });
    }
}

Task<> DigMileageBeginningViewController::ShowDetail(size_t index) {
    const auto& reward = _args.RecommendRewardList[index];
    return _rewardWindows.ShowDetail(this, reward.RewardItemType, reward.RewardItemId,
                                     reward.VignetteDeliveryParameterId);
}

}  // namespace game::screens
