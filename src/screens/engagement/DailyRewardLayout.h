/*
 * Declares the layout of the daily reward screen and the cell for one day. The layout is its
 * list's data source and delegate: it keeps a copy of the days and serves both the count and the
 * cells from it. It decides nothing about rewards or purchases, but shows the view model and
 * raises callbacks. Its owner obtains it from Create and calls Dispose when the screen closes.
 */
#pragma once

#include "screens/engagement/DailyRewardViewModels.h"
#include "ui/lists/RZUICollectionView.h"

namespace platform {
class Label;
}
namespace game::assets {
struct IBannerSource;
}
namespace game::ui {
class CommonBannerLoader;
class ExButton;
class UIButton;
class UILayoutCmnBtnBack;
}  // namespace game::ui

namespace game::screens {

class UIDailyRewardCollectionCell final : public ui::RZUICollectionViewCell {
public:
    void SetData(const UIDailyRewardCellViewModel& viewModel);
    void PlayUnlock(data::EnumFundPassRewardType rewardType, CancellationToken token);

    // Set this before SetData, which hands a copy to the panels.
    std::function<void(const UIDigMileageRewardViewModel& reward)> OnRewardIconSelect;

private:
    Serialized<Label> _dateLabel{"dateLabel"};
    // As many as the prefab holds; SetData hides those that the day doesn't need.
    Serialized<std::vector<UIPartsDigMileageCellPanel>> _rewardPanels{"rewardPanels"};
    // Visible on a recommended day, while _normalObjects are visible on the others.
    Serialized<std::vector<SceneObject>> _recommendObjects{"recommendObjects"};
    Serialized<std::vector<SceneObject>> _normalObjects{"normalObjects"};
};

// A row for each day.
class UILayoutEngagementDailyReward final
    : public CancellationComponent,
      public Implements<ui::IRZUICollectionViewDataSource, ui::IRZUICollectionViewDelegate> {
public:
    // Completes only after the back button is in place. The result is null if the widget couldn't
    // be created.
    static Task<Ptr<UILayoutEngagementDailyReward>> Create(Ptr<SceneObject> parent,
                                                           Ptr<assets::IBannerSource> bannerSource);
    void Dispose();  // the back key belongs to the screen below again

    void SetViewModel(const UIDailyRewardViewModel& viewModel);
    void SetReceiveButtonActive(bool isActive);
    void SetPurchaseButtonActive(bool isActive, const std::string& text);
    void PlayUnlock(data::EnumFundPassRewardType rewardType, CancellationToken token);
    void SetCollectionViewScroll(int row);

    // Each may stay empty, in which case the press has no effect.
    std::function<void()> OnInfo, OnPurchase, OnReceive, OnClose;
    std::function<void(const UIDigMileageRewardViewModel& reward)> OnRewardIconSelect;

    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(_days.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override;

private:
    Task<> Setup(Ptr<assets::IBannerSource> bannerSource);

    Serialized<Label> _titleText{"titleText"}, _remainingDaysText{"remainingDaysText"};
    Serialized<Label> _rewardInfoText{"rewardInfoText"};
    Serialized<ui::CommonBannerLoader> _bannerLoader{"bannerLoader"};
    Serialized<ui::UIButton> _infoBtn{"infoBtn"}, _purchaseGoldBtn{"purchaseGoldBtn"};
    Serialized<ui::UIButton> _receiveButton{"receiveButton"};
    Serialized<SceneObject> _receivableEffect{"receivableEffect"};
    Serialized<SceneObject> _backPlace{"backPlace"};
    Serialized<ui::RZUICollectionView> _rewardList{"rewardList"};
    // A copy, so the view model passed to SetViewModel needn't outlive the call. The list's rows
    // are indices into it.
    std::vector<UIDailyRewardCellViewModel> _days;
    // Null until Setup has created it and again after Dispose, which uses this to tell whether
    // there is anything to release.
    Ptr<ui::UILayoutCmnBtnBack> _backUI;
};

}  // namespace game::screens
