#include "screens/engagement/DigMileageReward.h"

#include "platform/template/Template.h"
#include "platform/widget/Button.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::screens {

static const Template<UIPartsDigMileageCellPanel> s_panel{
    "Prefabs/UI/OutGame/DigMileage/UI_Parts_DigMileageCellPanel"};

ui::CmnItemIconListViewModel PassRewardItem::Icon() const {
    using Icon = ui::CmnItemIconListViewModel;
    const int rarity = RewardItemRarity.value_or(1);
    if (RewardItemType == data::EnumItemType::Character) {
        return Icon::CreateForCharacter(IconName, RewardElementType, rarity, RewardItemRank, RewardItemLevel,
                                        RewardItemNum, IsColorDiff);
    }
    if (RewardItemType == data::EnumItemType::Ornament)
        return Icon::CreateForOrnament(IconName, rarity, RewardItemRank, RewardItemLevel, RewardItemNum);
    return Icon::CreateForItem(IconName, RewardItemNum);
}

void UIDigMileageRewardViewModel::ShowOn(ui::UIPlacementIcon& icon, bool enableButton) const {
    auto model = Icon();
    model.UIIconLevelVisible = false;
    model.ShowOn(icon, enableButton);
}

static void Show(const std::vector<Ptr<SceneObject>>& objects, bool isShown) {
    for (const auto& object : objects) object->SetActive(isShown);
}

void UIPartsDigMileageCellPanel::SetViewModel(const UIDigMileageRewardViewModel& viewModel) {
    _data = viewModel;
    const bool hasReward = !_data.IsEmpty();
    for (size_t track = 0; track < _bgList.size(); ++track)
        _bgList[track]->SetActive(track == static_cast<size_t>(_data.RewardType));
    _bgBlackImage->SetActive(hasReward && !_data.IsReceivable());
    _lock->SetActive(hasReward && _data.IsNotPurchased);
    _getMark->SetActive(hasReward && _data.IsGet);
    _icon->GetSceneObject()->SetActive(hasReward);
    Show(_effectRecommend, hasReward && _data.IsRecommendLevel);
    _unlockEffectRoot->SetActive(false);
    _selected.Dispose();
    if (!hasReward) return;

    _data.ShowOn(*_icon, false);
    _selected = _iconBtn->Clicked().Subscribe(this, [this] {
        if (OnRewardIconSelect) OnRewardIconSelect(_data);
    });
}

void UIPartsDigMileageCellPanel::PlayUnlock(data::EnumFundPassRewardType rewardType,
                                            CancellationToken token) {
    if (_data.IsEmpty() || _data.RewardType != rewardType) return;
    _unlockEffectRoot->SetActive(true);
    ui::TimelineHelper::PlayTimeline(
        _data.IsNotEnoughPoint ? _unlockTimeLineUnreceivable : _unlockTimeLineReceivable, std::move(token))
        .Forget();
}

}  // namespace game::screens
