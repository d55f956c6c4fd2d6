/*
 * Declares the models, the creator and the widgets for what surveying an area brings. The creator
 * produces two kinds of model: bonus rows, shown by the collection view list declared here, and
 * reward items, which wrap the row model of the common item list. The widgets know nothing of the
 * master tables and draw only what the models hold.
 */
#pragma once

#include "data/rows/PictureBookRows.h"
#include "platform/container/Inject.h"
#include "ui/lists/RZUICollectionView.h"
#include "ui/widgets/PictureSlot.h"
#include "ui/widgets/UICmnItemList.h"

namespace game::data {
class MstConst;
class MstItems;
class MstPictureBookRewards;
class MstPictureBookVignettes;
struct Item;
}  // namespace game::data
namespace game::usecases {
class ItemIconNameGetter;
struct PictureBookUpdateInfo;
}  // namespace game::usecases

// What an area brings for being surveyed: lasting advantages and single things.
namespace game::screens {

// Picks which of the two crown objects of a row is active; with hide both are off.
enum class CrownState { enable, disable, hide };

// A row that tells of a bonus of an area.
struct UIPictureBookAreaBonusViewModel {
    std::string RewardName;
    std::string RewardDescription;
    bool EnableBadge = false;  // the player has it
    bool EnableBg = false;
    // When false, the row shows its disableIcon object.
    bool EnableIcon = false;
    CrownState EnableCrown = CrownState::hide;
    // Matters for the icon only together with a filled ItemIconId; otherwise BonusType decides.
    std::optional<data::EnumItemType> ItemType;
    std::string ItemIconId;  // of a thing; empty for an advantage
    std::optional<data::EnumBonusType> BonusType;
};

// Keeps the item's id beside its list row, because the row alone is handed to the list while the
// id is needed to open the item's details after a tap.
struct UIPictureBookRewardItemViewModel {
    std::string RewardItemId;
    ui::UICmnItemListViewModel ItemModel;
};

// Holds no state of its own beyond the injected tables, so its methods can be called in any order
// and depend only on their arguments and the tables.
class PictureBookBonusViewModelCreator final : public Object {
public:
    using Items = std::vector<UIPictureBookRewardItemViewModel>;

    // What the update has brought.
    std::vector<UIPictureBookAreaBonusViewModel> CreateBonusViewModel(
        const std::string& pictureBookId, const usecases::PictureBookUpdateInfo& updateInfo) const;
    // The things among it, when they are wanted, and what the vignette gives for being complete.
    Items CreateItemViewModel(const std::string& pictureBookId,
                              const usecases::PictureBookUpdateInfo& updateInfo, bool showBonusReward,
                              const std::string& targetVignetteId) const;
    Items CreateItemViewModel(int addPresentNum) const;  // so many gifts of diamonds

private:
    // Shared by the vignette reward and the diamond gifts, which start from an item row and not
    // from a reward row. Accepts null.
    UIPictureBookRewardItemViewModel Describe(const data::Item* item, int64_t count) const;

    Inject<data::MstPictureBookRewards> _mstPictureBookRewards;
    Inject<data::MstPictureBookVignettes> _mstPictureBookVignettes;
    Inject<data::MstItems> _mstItems;
    Inject<data::MstConst> _mstConst;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
};

// One reusable cell of the bonus list. SetData may be called many times on the same cell, each
// time for another row.
class UIPictureBookAreaBonusItem final : public ui::RZUICollectionViewCell {
public:
    void SetData(const UIPictureBookAreaBonusViewModel& model);

private:
    void SetIcon(const UIPictureBookAreaBonusViewModel& model);
    // Runs on its own after SetIcon returns and is tied to the cell's cancellation token.
    Task<> LoadIcon(std::string address);

    Serialized<Label> _bonusName{"bonusName"}, _bonusDescription{"bonusDescription"};
    Serialized<Image> _bonusIcon{"bonusIcon"};
    Serialized<SceneObject> _disableIcon{"disableIcon"}, _bonusBg{"bonusBg"}, _getBadge{"getBadge"};
    Serialized<SceneObject> _enableCrown{"enableCrown"}, _disableCrown{"disableCrown"};
    ui::PictureSlot _picture;
};

// Acts as both data source and delegate of its collection view. Call Setup once the component
// exists, then SetData as often as the rows change.
class UIPictureBookAreaBonusList final
    : public CancellationComponent,
      public Implements<ui::IRZUICollectionViewDataSource, ui::IRZUICollectionViewDelegate> {
public:
    void Setup();
    void SetData(std::vector<UIPictureBookAreaBonusViewModel> data);

    // Gets the row index within the data last set. It may stay empty, and taps are then ignored.
    std::function<void(int row)> OnSelected;

    // The section is ignored, as the list is meant to be one flat section.
    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override;
    void DidSelectRowAtIndexPath(ui::RZUICollectionView&, ui::RZUIIndexPath indexPath) override;

private:
    Serialized<ui::RZUICollectionView> _collectionView{"collectionView"};
    // Row indices from the collection view point into this, so a change has to be followed by a
    // reload, as SetData does.
    std::vector<UIPictureBookAreaBonusViewModel> _listData;
};

}  // namespace game::screens
