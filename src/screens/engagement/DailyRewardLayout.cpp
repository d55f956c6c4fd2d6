/*
 * Builds the daily reward screen and its list of days and passes user input on as callbacks.
 * Create makes the widget and waits for Setup, which wires the buttons, the list and the back
 * button. The owner then calls SetViewModel, which stores the days and reloads the list, and the
 * list in turn asks for cells. A tap on a reward travels from the panel through the cell to the
 * layout's own callback.
 */
#include "screens/engagement/DailyRewardLayout.h"

#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using Layout = UILayoutEngagementDailyReward;

// Names the back button's event. Dispose removes the event by the same ID that Setup registered it
// with, so both must use this constant.
static constexpr const char* c_cancelId = "EngagementDailyReward";
static const Template<UIDailyRewardCollectionCell> s_day{
    "Prefabs/UI/OutGame/EngagementDailyReward/UI_Parts_DailyRewardCell"};
static const Template<Layout> s_dailyReward{
    "Prefabs/UI/OutGame/EngagementDailyReward/UI_Layout_EngagementDailyReward"};

// ---- a day

void UIDailyRewardCollectionCell::SetData(const UIDailyRewardCellViewModel& viewModel) {
    _dateLabel->SetText(Localization::Get("txt_daily_reward_day", viewModel.Point));
    for (const auto& object : _recommendObjects) object->SetActive(viewModel.IsRecommendDay);
    // The two groups of objects are opposites, and both are set because a reused cell may come
    // from a day of the other kind.
    for (const auto& object : _normalObjects) object->SetActive(!viewModel.IsRecommendDay);
    const auto& panels = _rewardPanels;
    // The number of panels is fixed by the prefab. With three panels and two rewards, the third
    // panel is hidden and gets an empty model, so it keeps nothing of the day that the cell showed
    // before.
    for (size_t i = 0; i < panels.size(); ++i) {
        const bool isUsed = i < viewModel.Rewards.size();
        panels[i]->GetSceneObject()->SetActive(isUsed);
        panels[i]->SetViewModel(isUsed ? viewModel.Rewards[i] : UIDigMileageRewardViewModel());
        // The panels receive a copy of the callback, so the cell's own must be assigned before
        // SetData is called.
        panels[i]->OnRewardIconSelect = OnRewardIconSelect;
    }
}

void UIDailyRewardCollectionCell::PlayUnlock(data::EnumFundPassRewardType rewardType,
                                             CancellationToken token) {
    for (const auto& panel : _rewardPanels) panel->PlayUnlock(rewardType, token);
}

// ---- the screen

Task<Ptr<Layout>> Layout::Create(Ptr<SceneObject> parent, Ptr<assets::IBannerSource> bannerSource) {
    const auto layout = co_await ui::CreateWidget<Layout>(s_dailyReward.Address(), std::move(parent));
    // If the widget couldn't be created, the null pointer goes back to the caller, who has to
    // check it.
    if (layout) co_await layout->Setup(std::move(bannerSource));
    co_return layout;
}

Task<> Layout::Setup(Ptr<assets::IBannerSource> bannerSource) {
    // Refers to the callback member itself instead of copying its present value. The owner can
    // therefore assign OnInfo, OnClose and the others after Create has returned, and a press
    // before that does nothing.
    const auto raise = [this](std::function<void()>& event) {
        return ui::UIButton::Action{this, [&event] {
                                        if (event) event();
                                    }};
    };
    _infoBtn->SetButtonEvent(raise(OnInfo));
    _purchaseGoldBtn->SetButtonEvent(raise(OnPurchase));
    _receiveButton->SetButtonEvent(raise(OnReceive));
    _bannerLoader->Inject(std::move(bannerSource));
    _rewardList->SetDataSource(this);
    _rewardList->SetDelegate(this);
    _backUI = co_await ui::UILayoutCmnBtnBack::Create(_backPlace);
    _backUI->SetButtonEvent(raise(OnClose), c_cancelId);
    _backUI->Show();
}

void Layout::Dispose() {
    // Makes a second call harmless, and also a call that comes before Setup has created the back
    // button.
    if (!_backUI) return;
    _backUI->RemoveButtonEvent(c_cancelId);
    _backUI->Dispose();
    _backUI = nullptr;
}

void Layout::SetViewModel(const UIDailyRewardViewModel& viewModel) {
    _titleText->SetText(viewModel.Title);
    _remainingDaysText->SetText(viewModel.RemainingString);
    _rewardInfoText->SetText(viewModel.RewardInfoText);
    // Must come before ReloadData, since both the row count and the cells are read from _days.
    _days = viewModel.Rewards;
    _rewardList->ReloadData();
    SetPurchaseButtonActive(!viewModel.IsExtraButtonDisabled, viewModel.ExtraPriceText);
    SetReceiveButtonActive(viewModel.CanReceiveRewards);
    // Without a path no banner is requested, and the loader is left as it is.
    if (!viewModel.BannerPath.empty()) _bannerLoader->LoadBannerFromServer(viewModel.BannerPath);
}

void Layout::SetReceiveButtonActive(bool isActive) {
    _receivableEffect->SetActive(isActive);
    // The effect, the touch state and the gray look change together, so the button can't look
    // ready while it ignores taps.
    _receiveButton->SetInteractable(isActive);
    _receiveButton->SetGrayOut(!isActive);
}
void Layout::SetPurchaseButtonActive(bool isActive, const std::string& text) {
    _purchaseGoldBtn->SetText(text);
    _purchaseGoldBtn->SetInteractable(isActive);
    _purchaseGoldBtn->SetGrayOut(!isActive);
}

void Layout::PlayUnlock(data::EnumFundPassRewardType rewardType, CancellationToken token) {
    for (const auto& cell : _rewardList->GetAllCells<UIDailyRewardCollectionCell>())
        cell->PlayUnlock(rewardType, token);
}
void Layout::SetCollectionViewScroll(int row) {
    // The list has a single section, so the section is 0 and the row is an index into _days, where
    // 0 is the first day listed.
    _rewardList->ScrollToRowAt({0, row}, ui::RZUICollectionView::ScrollPosition::Top, false);
}

Ptr<ui::RZUICollectionViewCell> Layout::CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                               ui::RZUIIndexPath indexPath) {
    const auto cell = collectionView.DequeueReusableCell<UIDailyRewardCollectionCell>();
    // Assigned before SetData, which copies it into the panels. The layout's callback is looked up
    // at the tap, so it may change without a reload.
    cell->OnRewardIconSelect = [this](const UIDigMileageRewardViewModel& reward) {
        if (OnRewardIconSelect) OnRewardIconSelect(reward);
    };
    cell->SetData(_days.at(indexPath.Row));
    return cell;
}

}  // namespace game::screens
