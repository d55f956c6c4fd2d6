/*
 * Declares the views of the present box: a cell for one present, the list that owns the models and
 * feeds the collection view, and the layout around it with its buttons. Models go down by value
 * and actions come back up through callbacks. The list needs its Setup before its SetData, and
 * Create sees to that for the layout.
 */
#pragma once

#include "screens/missions/RewardIcon.h"
#include "ui/lists/RZUIAutoLoadCollectionView.h"

namespace platform {
class Label;
}
namespace game::ui {
class UIButton;
class UIPlacementIcon;
struct ICmnBtnBackUIPresenter;
}  // namespace game::ui

// What the present box looks like.
namespace game::screens {

// Everything a row needs, already turned into text, along with the ids that the callbacks need to
// act on it.
struct UIPresentViewModel {
    std::string Id;
    std::string ItemName;
    std::string RemainTime;
    std::string Description;
    // Taken from the present's PresentId, which tells what is given. Id above tells which present
    // it is, and it is the one used for collecting.
    std::string RewardItemId;
    std::string VignetteDeliveryParameterId;
    int PresentNum = 0;
    RewardIcon Icon;
};
using PresentAction = std::function<void(const UIPresentViewModel&)>;

// Selecting it shows what is given.
class UIPresentCollectionCell final : public ui::RZUICollectionViewCell {
public:
    void SetData(const UIPresentViewModel& present, std::function<void()> onCollect);
    void SetEnableCollectButton(bool enable);

private:
    Serialized<Label> _itemName{"itemName"}, _remainTime{"remainTime"};
    Serialized<Label> _itemNum{"itemNum"}, _description{"description"};
    Serialized<ui::UIPlacementIcon> _icon{"icon"};
    Serialized<ui::UIButton> _receiveBtn{"receiveBtn"};
};

// Data source and delegate of its own collection view, so the view's row numbers are indices into
// _listData.
class UIPresentCollectionList final
    : public CancellationComponent,
      public Implements<ui::IRZUICollectionViewDataSource, ui::IRZUICollectionViewDelegate> {
public:
    // Call once before SetData, since the view has to know its source before it can reload.
    void Setup(Ptr<ui::IRZAutoLoadCollectionPager> pager);
    void SetData(std::vector<UIPresentViewModel> presents);
    void AddRange(std::vector<UIPresentViewModel> presents);                 // the pager then shows them
    void SetEnableCollectButton(const std::string& presentId, bool enable);  // while it is seen

    // May stay empty; both are tested before they are called.
    PresentAction OnCollect, OnCellIconClick;

    // The section is ignored, because the presents form a single one.
    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override;
    void DidSelectRowAtIndexPath(ui::RZUICollectionView&, ui::RZUIIndexPath indexPath) override;

private:
    Serialized<ui::RZUIAutoLoadCollectionView> _collectionView{"collectionView"};
    // Changes in SetData and AddRange, and row lookups rely on its order.
    std::vector<UIPresentViewModel> _listData;
};

class UILayoutPresent final : public CancellationComponent {
public:
    // None without a layout.
    static Task<Ptr<UILayoutPresent>> Create(Ptr<ui::IRZAutoLoadCollectionPager> pager,
                                             Ptr<SceneObject> parent);

    void SetData(std::vector<UIPresentViewModel> presents);
    void AddData(std::vector<UIPresentViewModel> presents);
    void SetEnableCollectButton(const std::string& presentId, bool enable) {
        _presentGroupList->SetEnableCollectButton(presentId, enable);
    }
    void SetEnableCollectAllButton(bool enable);
    void SetEnableCollectAllWithoutStamina(bool enable);
    void ShowCollectAllButtons(bool isShown);
    void Dispose();

    std::function<void()> OnClose;
    // True from the button that leaves stamina out, false from the other.
    std::function<void(bool isWithoutStamina)> OnCollectAll;
    PresentAction OnCollect, OnCellIconClick;

private:
    Task<> Setup(Ptr<ui::IRZAutoLoadCollectionPager> pager);

    Serialized<UIPresentCollectionList> _presentGroupList{"presentGroupList"};
    Serialized<ui::UIButton> _collectAllBtn{"collectAllBtn"};
    Serialized<ui::UIButton> _collectAllWithoutStaminaBtn{"collectAllWithoutStaminaBtn"};
    Serialized<SceneObject> _emptyLogo{"emptyLogo"};
    // Set at the end of Setup and null again after Dispose, which uses it to tell whether there is
    // anything left to do.
    Ptr<ui::ICmnBtnBackUIPresenter> _backUI;
};

}  // namespace game::screens
