#include "screens/engagement/DigMileageLayout.h"

#include "data/view/UIUtility.h"
#include "framework/settings/SpriteTagDef.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/ui/Rectangle.h"
#include "platform/widget/Slider.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::EnumFundPassRewardType;
using MilesLayout = UILayoutDigMileage;

static constexpr const char* c_mileageCancelId = "DigMileage";
static const ComponentType<UIDigMileageCollectionList> s_levelList;
static const Template<UIDigMileageCollectionCell> s_levelCell{
    "Prefabs/UI/OutGame/DigMileage/UI_Parts_DigMileageCell"};
static const Template<MilesLayout> s_digMileage{"Prefabs/UI/OutGame/DigMileage/UI_Layout_DigMileage"};

// ---- a level

void UIDigMileageCollectionCell::SetData(const UIDigMileageCellViewModel& viewModel) {
    const auto& panels = _cellPanels;
    for (size_t track = 0; track < panels.size() && track < viewModel.Rewards.size(); ++track) {
        panels[track]->SetViewModel(viewModel.Rewards[track]);
        panels[track]->OnRewardIconSelect = OnRewardIconSelect;
    }
    const auto miles = [](int points) {
        return SpriteTagDef::SpriteTagStamina() + data::UIUtility::NumToString(points);
    };
    _labelTextFillOn->SetText(miles(viewModel.Point));
    _labelTextFillOff->SetText(miles(viewModel.Point));
    _currentPoint->SetText(miles(viewModel.CurrentPoint));
    ShowGauge(viewModel.GaugeInfo);
}

void UIDigMileageCollectionCell::ShowGauge(const GaugeInfo& gauge) {
    _slider->GetSceneObject()->SetActive(gauge.IsGaugeActive);
    _slider->SetValue(gauge.Value);
    _labelFill->SetActive(gauge.IsLabelFilled);
    _ship->SetActive(gauge.IsShipActive);
    const auto& place = gauge.IsShipOnLabel ? _shipPlaceholderOnLabel : _shipPlaceholderOnGauge;
    _ship->GetTransform()->SetParent(place->GetTransform(), false);
    _ship->GetTransform()->SetLocalPosition({});
}

void UIDigMileageCollectionCell::PlayUnLock(EnumFundPassRewardType rewardType, CancellationToken token) {
    for (const auto& panel : _cellPanels) panel->PlayUnlock(rewardType, token);
}

// ---- all levels

void UIDigMileageCollectionList::SetData(std::vector<UIDigMileageCellViewModel> levels) {
    _listData = std::move(levels);
    _collectionView->ReloadData();
}
void UIDigMileageCollectionList::SetCollectionViewScroll(int row) {
    _collectionView->ScrollToRowAt({0, row}, ui::RZUICollectionView::ScrollPosition::Top, false);
}
void UIDigMileageCollectionList::PlayUnlock(EnumFundPassRewardType rewardType, CancellationToken token) {
    for (const auto& cell : _collectionView->GetAllCells<UIDigMileageCollectionCell>())
        cell->PlayUnLock(rewardType, token);
}

Ptr<ui::RZUICollectionViewCell> UIDigMileageCollectionList::CellForItemAtIndexPath(
    ui::RZUICollectionView& collectionView, ui::RZUIIndexPath indexPath) {
    const auto cell = collectionView.DequeueReusableCell<UIDigMileageCollectionCell>();
    cell->OnRewardIconSelect = OnCellIconClick;
    cell->SetData(_listData.at(indexPath.Row));
    return cell;
}

// ---- the screen

Task<Ptr<MilesLayout>> MilesLayout::Create(Ptr<SceneObject> parent) {
    const auto layout = co_await ui::CreateWidget<MilesLayout>(s_digMileage.Address(), std::move(parent));
    if (layout) co_await layout->Setup();
    co_return layout;
}

Task<> MilesLayout::Setup() {
    const auto raise = [this](std::function<void()>& event) {
        return ui::UIButton::Action{this, [&event] {
                                        if (event) event();
                                    }};
    };
    const auto buy = [this](EnumFundPassRewardType rewardType) {
        return ui::UIButton::Action{this, [this, rewardType] {
                                        if (OnPurchase) OnPurchase(rewardType);
                                    }};
    };
    _infoBtn->SetButtonEvent(raise(OnInfo));
    _purchaseSilverBtn->SetButtonEvent(buy(EnumFundPassRewardType::NormalPrice));
    _purchaseGoldBtn->SetButtonEvent(buy(EnumFundPassRewardType::ExtraPrice));
    _collectAllBtn->SetButtonEvent(raise(OnCollectAll));
    _digMileageGroupList->Setup();
    _digMileageGroupList->OnCellIconClick = [self = Ptr<MilesLayout>(this)](const auto& reward) {
        if (self && self->OnCellIconClick) self->OnCellIconClick(reward);
    };
    _backUI = co_await ui::UILayoutCmnBtnBack::Create(GetSceneObject());
    _backUI->SetButtonEvent(raise(OnClose), c_mileageCancelId);
    _backUI->Show();
}

void MilesLayout::Dispose() {
    if (!_backUI) return;
    _backUI->RemoveButtonEvent(c_mileageCancelId);
    _backUI->Dispose();
    _backUI = nullptr;
}

void MilesLayout::SetViewModel(const UIDigMileageViewModel& viewModel) {
    _remainingTimeText->SetText(viewModel.RemainingTimeText);
    _digMileageGroupList->SetData(viewModel.Rewards);
    SetPurchaseButtonActive(EnumFundPassRewardType::NormalPrice, !viewModel.IsNormalPricePurchased,
                            viewModel.NormalPriceText);
    SetPurchaseButtonActive(EnumFundPassRewardType::ExtraPrice, !viewModel.IsExtraPricePurchased,
                            viewModel.ExtraPriceText);
    SetCollectBtnActive(viewModel.IsAnyReceivable());
}

void MilesLayout::SetCollectBtnActive(bool isActive) {
    _receivableEffect->SetActive(isActive);
    _collectAllBtn->SetInteractable(isActive);
    _collectAllBtn->SetGrayOut(!isActive);
}

void MilesLayout::SetPurchaseButtonActive(EnumFundPassRewardType rewardType, bool isActive,
                                          const std::string& text) {
    const bool isGold = rewardType == EnumFundPassRewardType::ExtraPrice;
    if (!isGold && rewardType != EnumFundPassRewardType::NormalPrice)
        throw ArgumentOutOfRangeException("rewardType");
    const Ptr<ui::UIButton> button = isGold ? _purchaseGoldBtn : _purchaseSilverBtn;
    button->SetText(text);
    button->SetInteractable(isActive);
    button->SetGrayOut(!isActive);
}

}  // namespace game::screens
