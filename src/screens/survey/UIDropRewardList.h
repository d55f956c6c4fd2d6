#pragma once

#include "data/view/UIPlacementIconModel.h"
#include "ui/lists/RZUICollectionView.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Animator;
class CanvasGroup;
class Image;
}  // namespace platform
namespace game::ui {
class UIPlacementIcon;
}

namespace game::screens {

// A reward in its box. The animator's state "Cube" is the closed one, "Icon" the opening.
class UIDropReward final : public ui::RZUICollectionViewCell {
public:
    using RZUICollectionViewCell::Setup;
    void Setup(const data::UIPlacementIconModel& model);
    void Open();

private:
    Serialized<ui::UIPlacementIcon> _placementIcon{"placementIcon"};
    Serialized<Image> _cubeIcon{"cubeIcon"};
    ui::PictureSlot _cubePicture;
};

// What a battle has brought, in boxes that are opened one after the other.
class UIDropRewardList final
    : public CancellationComponent,
      public Implements<ui::IRZUICollectionViewDataSource, ui::IRZUICollectionViewDelegate> {
public:
    void Setup();
    void SetData(std::vector<data::UIPlacementIconModel> models);
    const std::vector<data::UIPlacementIconModel>& ListData() const { return _listData; }

    bool Open(int index);  // false when there is no such reward
    void ScrollTo(int index, float animationDuration);
    bool IsDoScroll(int index) const;      // opening it calls for a scroll
    Vector3 GetPosition(int index) const;  // zero for one that isn't seen
    Vector3 GetPosition(const data::UIPlacementIconModel& model) const;
    Ptr<UIDropReward> GetCell(int index) const;
    int Column() const { return _collectionView->Column(); }
    void SetButtonEnable(bool enable);

    std::function<void(int index)> OnSelected;

    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override;
    void DidSelectRowAtIndexPath(ui::RZUICollectionView&, ui::RZUIIndexPath indexPath) override;

private:
    bool Has(int index) const { return index >= 0 && index < static_cast<int>(_listData.size()); }

    Serialized<ui::RZUICollectionView> _collectionView{"collectionView"};
    std::vector<data::UIPlacementIconModel> _listData;
};

}  // namespace game::screens
