#include "screens/power/SearchBonusRewardPlace.h"

#include "framework/async/AsyncFlow.h"
#include "framework/settings/UIResources.h"
#include "framework/text/StringExtension.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::screens {

static const Template<UISearchBonusRewardPlace> s_rewardPlace{
    "Prefabs/UI/OutGame/PictorialBook/UI_Parts_SearchBonusRewardPlace"};
static const ComponentType<SearchBonusBuffIcon> s_buffIcon;

void SearchBonusBuffIcon::Setup(const UISearchBonusBuffIconViewModel& viewModel) {
    _typeName->SetText(viewModel.BuffTypeName);
    _value->SetText(viewModel.BuffValue);
    AsyncFlow::Run(_picture.Load(_icon,
                                 UIResources::IconHelper::GetSearchBonusBuffIconPath(viewModel.BuffIconPath),
                                 GetCancellationToken()));
}

void UISearchBonusRewardPlace::SetData(const UISearchBonusCompositeRewardIconViewModel& slot,
                                       const UISearchBonusGroupViewModel& row, SearchBonusCellEvents events) {
    const bool isForSale = slot.IsGoldPassReward && !row.HasGoldPass;
    _rewardIcon->GetSceneObject()->SetActive(slot.IsRewardItem());
    _rewardItemNum->GetSceneObject()->SetActive(slot.IsRewardItem());
    _rewardIconButton->GetSceneObject()->SetActive(slot.IsRewardItem());
    _buffIcon->GetSceneObject()->SetActive(slot.IsBuffItem());
    _rewardLockedMask->SetActive(!slot.IsInValid() && (isForSale || !row.IsReached));
    _receivedIcon->SetActive(slot.IsReceived);
    if (slot.BuffIconViewModel) _buffIcon->Setup(*slot.BuffIconViewModel);
    if (slot.RewardIconViewModel) ShowReward(*slot.RewardIconViewModel, isForSale, std::move(events));
}

// What the pass would bring leads to its purchase.
void UISearchBonusRewardPlace::ShowReward(const UISearchBonusRewardIconViewModel& reward, bool isForSale,
                                          SearchBonusCellEvents events) {
    auto icon = reward.Icon();
    icon.UIIconLevelVisible = false;
    icon.ShowOn(*_rewardIcon, false);
    _rewardIcon->SetAmountVisible(false);
    _rewardItemNum->SetText(ToNumberFixedCultureString(reward.RewardItemNum));
    _selected.Dispose();
    _selected = _rewardIconButton->Clicked().Subscribe(this, [reward, isForSale, events = std::move(events)] {
        if (isForSale) return events.OnPurchase();
        events.OnRewardIconSelect(reward.RewardItemType, reward.RewardItemId,
                                  reward.VignetteDeliveryParameterId);
    });
}

}  // namespace game::screens
