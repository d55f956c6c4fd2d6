#pragma once

#include "screens/engagement/DigMileageViewModels.h"
#include "ui/lists/RZUICollectionView.h"

namespace platform {
class Label;
class Slider;
}  // namespace platform
namespace game::ui {
class UIButton;
class UILayoutCmnBtnBack;
}  // namespace game::ui

// How the pass of the month is seen.
namespace game::screens {

using PassRewardAction = std::function<void(const UIDigMileageRewardViewModel& reward)>;

// A level, the way to the next one, and what each track gives for it.
class UIDigMileageCollectionCell final : public ui::RZUICollectionViewCell {
public:
    void SetData(const UIDigMileageCellViewModel& viewModel);
    void PlayUnLock(data::EnumFundPassRewardType rewardType, CancellationToken token);

    PassRewardAction OnRewardIconSelect;

private:
    void ShowGauge(const GaugeInfo& gauge);

    Serialized<std::vector<UIPartsDigMileageCellPanel>> _cellPanels{"cellPanels"};  // by track
    Serialized<Label> _labelTextFillOn{"labelTextFillOn"}, _labelTextFillOff{"labelTextFillOff"};
    Serialized<SceneObject> _labelFill{"labelFill"};
    Serialized<Slider> _slider{"slider"};
    Serialized<SceneObject> _ship{"ship"};
    Serialized<SceneObject> _shipPlaceholderOnGauge{"shipPlaceholderOnGauge"};
    Serialized<SceneObject> _shipPlaceholderOnLabel{"shipPlaceholderOnLabel"};
    Serialized<Label> _currentPoint{"currentPoint"};
};

class UIDigMileageCollectionList final : public CancellationComponent,
                                         public Implements<ui::IRZUICollectionViewDataSource> {
public:
    void Setup() { _collectionView->SetDataSource(this); }
    void SetData(std::vector<UIDigMileageCellViewModel> levels);
    void SetCollectionViewScroll(int row);  // to the top
    void PlayUnlock(data::EnumFundPassRewardType rewardType, CancellationToken token);

    PassRewardAction OnCellIconClick;

    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override;

private:
    Serialized<ui::RZUICollectionView> _collectionView{"collectionView"};
    std::vector<UIDigMileageCellViewModel> _listData;
};

class UILayoutDigMileage final : public CancellationComponent {
public:
    static Task<Ptr<UILayoutDigMileage>> Create(Ptr<SceneObject> parent);
    void Dispose();  // the back key belongs to the screen below again

    void SetViewModel(const UIDigMileageViewModel& viewModel);
    void SetCollectionViewScroll(int row) { _digMileageGroupList->SetCollectionViewScroll(row); }
    void SetCollectBtnActive(bool isActive);
    // Of a track that is sold.
    void SetPurchaseButtonActive(data::EnumFundPassRewardType rewardType, bool isActive,
                                 const std::string& text);
    void PlayUnlock(data::EnumFundPassRewardType rewardType, CancellationToken token) {
        _digMileageGroupList->PlayUnlock(rewardType, std::move(token));
    }

    std::function<void()> OnInfo, OnClose, OnCollectAll;
    std::function<void(data::EnumFundPassRewardType rewardType)> OnPurchase;
    PassRewardAction OnCellIconClick;

private:
    Task<> Setup();

    Serialized<ui::UIButton> _infoBtn{"infoBtn"};
    Serialized<Label> _remainingTimeText{"remainingTimeText"};
    Serialized<UIDigMileageCollectionList> _digMileageGroupList{"digMileageGroupList"};
    Serialized<ui::UIButton> _purchaseSilverBtn{"purchaseSilverBtn"}, _purchaseGoldBtn{"purchaseGoldBtn"};
    Serialized<ui::UIButton> _collectAllBtn{"collectAllBtn"};
    Serialized<SceneObject> _receivableEffect{"receivableEffect"};
    Ptr<ui::UILayoutCmnBtnBack> _backUI;
};

}  // namespace game::screens
