#pragma once

#include "data/records/Enumerations.h"
#include "ui/lists/RZUICollectionView.h"

namespace platform {
class Timeline;
}
namespace game::data {
struct ObtainItemEntryModel;
}

namespace game::ui {

class UIPlacementIcon;
class UIStatusRank;

struct UICmnItemListViewModel {
    std::string ItemIconName;
    data::EnumItemType ItemType{};
    std::string Name;
    int64_t Count = 0;
    std::string Description;
    int Rarity = 0;  // 0 to 3
    int Rank = 0;
    int Level = 0;
    bool IsColorDiff = false;
    bool IsNew = false;
    int64_t GetExplorerPower = 0;  // that it brings

    bool IsCharaOrnament() const {
        return ItemType == data::EnumItemType::Character || ItemType == data::EnumItemType::Ornament;
    }
    static UICmnItemListViewModel Of(const data::ObtainItemEntryModel& entry);
    // The window that shows what was obtained makes a stop at this row.
    bool IsStopInitialCreate() const { return IsNew || GetExplorerPower > 0; }
};

class UICmnItemListCell final : public RZUICollectionViewCell {
public:
    void SetData(const UICmnItemListViewModel& model);
    Vector3 IconPosition() const;  // its middle, in the world
    void HideUntilAppear();
    void Appear(bool isBest);  // with a leap and a light; the best one's are greater

    std::function<void()> OnIconTap;  // selects the row unless somebody sets it

protected:
    void OnEnabled() override;

private:
    Serialized<SceneObject> _iconImageRoot{"iconImageRoot"};
    Serialized<UIPlacementIcon> _itemIcon{"itemIcon"};
    Serialized<UIPlacementIcon> _placementIcon{"placementIcon"};  // of characters and ornaments
    Serialized<SceneObject> _rarityRoot{"rarityRoot"};
    Serialized<Label> _name{"name"}, _count{"count"}, _rarity{"rarity"};
    Serialized<UIStatusRank> _rank{"rank"};
    Serialized<Timeline> _appearTimeline{"appearTimeline", Optional};
    Serialized<Timeline> _bestLight{"bestLight", Optional};
};

// What was obtained, a row each.
class UICmnItemList final : public CancellationComponent,
                            public Implements<IRZUICollectionViewDataSource, IRZUICollectionViewDelegate> {
public:
    using Row = std::shared_ptr<const UICmnItemListViewModel>;

    struct Arrangement {
        int columns, lines;
    };

    void Setup();                          // once, before the data
    Arrangement ArrangeFor(size_t count);  // in lines of about the same length
    void SetData(std::vector<Row> data);
    void AddData(Row data);
    // One row after the other, the best last. A touch brings all at once.
    Task<> PlayAppear(CancellationToken token);
    void PlayLastAppear();
    void ScrollToBottom();
    Vector3 GetIconPosition(const Row& model) const;  // of a row that is seen

    std::function<void(int row)> OnSelected;

    int NumberOfItemsInSection(RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<RZUICollectionViewCell> CellForItemAtIndexPath(RZUICollectionView& collectionView,
                                                       RZUIIndexPath indexPath) override;
    void DidSelectRowAtIndexPath(RZUICollectionView&, RZUIIndexPath indexPath) override;

private:
    Serialized<RZUICollectionView> _collectionView{"collectionView"};
    std::vector<Row> _listData;
};

}  // namespace game::ui
