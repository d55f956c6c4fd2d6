/*
 * Turns gained rewards into view models and draws the bonus rows. The creator goes through the
 * master rewards of an area, keeps those that the update contains, and splits them: area bonuses
 * become bonus rows, all else becomes items. On the display side the list is the data source of a
 * collection view, which asks it for cells, and each cell fills itself from one model and loads
 * its icon asynchronously.
 */
#include "screens/book/PictureBookBonuses.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/master/PictureBookAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/GeneralRows.h"
#include "framework/localization/Localization.h"
#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "usecases/book/PictureBookVignettes.h"
#include "usecases/common/Items.h"

namespace game::screens {

static const Template<UIPictureBookAreaBonusItem> s_bonusItem{
    "Prefabs/UI/OutGame/PictorialBook/UI_Parts_PictureBookAreaBonusItem"};
static const ComponentType<UIPictureBookAreaBonusList> s_bonusList;

// ---- what there is to tell

static bool IsGained(const usecases::PictureBookUpdateInfo& updateInfo,
                     const data::PictureBookReward& reward) {
    // The update lists the player's own reward records, so they are matched through the master id
    // that each one refers to. A reward that isn't among them counts as not gained in this update.
    const auto& rewards = updateInfo.Rewards;
    return std::ranges::find(rewards, reward.Id, &data::UserPictureBookReward::PictureBookRewardId) !=
           rewards.end();
}

// Keeps the master order and leaves the badge and crown at their defaults, so these rows show
// neither.
std::vector<UIPictureBookAreaBonusViewModel> PictureBookBonusViewModelCreator::CreateBonusViewModel(
    const std::string& pictureBookId, const usecases::PictureBookUpdateInfo& updateInfo) const {
    std::vector<UIPictureBookAreaBonusViewModel> models;
    for (const auto* reward : _mstPictureBookRewards->GetFilteredByPictureBookId(pictureBookId)) {
        if (!reward->IsAreaBonus() || !IsGained(updateInfo, *reward)) continue;
        const auto type = reward->GetRewardItemTypeOrDefault();
        models.push_back(
            {.RewardName = Localization::Get(reward->NameTextId),
             .RewardDescription = reward->GetRewardDescription(),
             .EnableBg = true,
             .EnableIcon = true,
             .ItemType = type,
             .ItemIconId = _itemIconNameGetter->GetItemIconName(type, reward->GetRewardItemIdOrDefault()),
             .BonusType = reward->BonusType});
    }
    return models;
}

// Takes the gained rewards that CreateBonusViewModel skips, so none appears in both lists. With
// three gained rewards, one of them an area bonus, two items come from here, and a vignette with a
// reward makes it three.
PictureBookBonusViewModelCreator::Items PictureBookBonusViewModelCreator::CreateItemViewModel(
    const std::string& pictureBookId, const usecases::PictureBookUpdateInfo& updateInfo, bool showBonusReward,
    const std::string& targetVignetteId) const {
    Items items;
    // An empty result stands in when rewards aren't wanted, so the loop below simply has nothing
    // to do.
    const auto rewards = showBonusReward ? _mstPictureBookRewards->GetFilteredByPictureBookId(pictureBookId)
                                         : data::Found<data::PictureBookReward>();
    for (const auto* reward : rewards) {
        if (reward->IsAreaBonus() || !IsGained(updateInfo, *reward)) continue;
        auto& item = items.emplace_back();
        item.RewardItemId = reward->GetRewardItemIdOrDefault();
        item.ItemModel.ItemType = reward->GetRewardItemTypeOrDefault();
        item.ItemModel.ItemIconName =
            _itemIconNameGetter->GetItemIconName(item.ItemModel.ItemType, item.RewardItemId);
        item.ItemModel.Name = Localization::Get(reward->NameTextId);
        item.ItemModel.Description = Localization::Get(reward->DescriptionTextId);
        item.ItemModel.Count = reward->ItemNum.value_or(0);
    }
    // The vignette's item doesn't depend on showBonusReward. An empty id skips the lookup, and an
    // id that the table doesn't have adds nothing.
    const auto* vignette =
        targetVignetteId.empty() ? nullptr : _mstPictureBookVignettes->Get(targetVignetteId);
    if (vignette) items.push_back(Describe(_mstItems->Get(vignette->ItemId), vignette->ItemNum));
    return items;
}

PictureBookBonusViewModelCreator::Items PictureBookBonusViewModelCreator::CreateItemViewModel(
    int addPresentNum) const {
    if (addPresentNum <= 0) return {};
    // Makes that many equal rows instead of one row with a sum: for 3 there are three rows, each
    // with the count from the constant table. Zero or less gives an empty list.
    return Items(addPresentNum, Describe(_mstItems->Get("Item_00_free_dia"),
                                         _mstConst->GetValue("PICTURE_BOOK_SURVEY_RANK_REWARD_DIAMOND_NUM")));
}

// A null item is described from the shared empty row, so callers can pass a lookup result
// unchecked and still get a model with the given count. A row without a type is treated as Coin.
UIPictureBookRewardItemViewModel PictureBookBonusViewModelCreator::Describe(const data::Item* item,
                                                                            int64_t count) const {
    const auto& row = item ? *item : data::Item::Empty;
    UIPictureBookRewardItemViewModel model{.RewardItemId = row.Id};
    model.ItemModel.ItemType = row.ItemType.value_or(data::EnumItemType::Coin);
    model.ItemModel.ItemIconName = _itemIconNameGetter->GetItemIconName(model.ItemModel.ItemType, row.Id);
    model.ItemModel.Name = row.LocalizeName();
    model.ItemModel.Description = row.LocalizeDesc();
    model.ItemModel.Count = count;
    return model;
}

// ---- a row

void UIPictureBookAreaBonusItem::SetData(const UIPictureBookAreaBonusViewModel& model) {
    RZUICollectionViewCell::Setup();
    _bonusName->SetText(model.RewardName);
    _bonusDescription->SetText(model.RewardDescription);
    _bonusBg->SetActive(model.EnableBg);
    _getBadge->SetActive(model.EnableBadge);
    _enableCrown->SetActive(model.EnableCrown == CrownState::enable);
    _disableCrown->SetActive(model.EnableCrown == CrownState::disable);
    // This object stands in for the icon and is shown exactly when the model doesn't enable one.
    _disableIcon->SetActive(!model.EnableIcon);
    SetIcon(model);
}

// An item's icon id takes precedence, and the bonus type is consulted only when that id is empty.
// The bonus sprite is found by name, a fixed prefix followed by the text of the enum value, so
// renaming either side means renaming the asset.
void UIPictureBookAreaBonusItem::SetIcon(const UIPictureBookAreaBonusViewModel& model) {
    using Icons = UIResources::IconHelper;
    if (!model.ItemIconId.empty()) {
        if (model.ItemType == data::EnumItemType::Ornament)
            AsyncFlow::Run(LoadIcon(Icons::GetOrnamentIconPath(model.ItemIconId)));
    } else if (model.BonusType) {
        const auto name = "UI_BonusIconS_" + std::string(EnumText(*model.BonusType));
        AsyncFlow::Run(LoadIcon(Icons::ConvertSpriteAssetPath(UIResources::BonusIconSPath, name)));
    }
}

// The address is taken by value because the coroutine goes on after its caller has returned. The
// icon stays hidden during the load, so a reused cell doesn't show the picture of its former row,
// and it appears only if the load reports success.
Task<> UIPictureBookAreaBonusItem::LoadIcon(std::string address) {
    _bonusIcon->GetSceneObject()->SetActive(false);
    const bool isThere = co_await _picture.Load(_bonusIcon, std::move(address), GetCancellationToken());
    _bonusIcon->GetSceneObject()->SetActive(isThere);
}

// ---- the list

void UIPictureBookAreaBonusList::Setup() {
    // Must run before SetData, because ReloadData needs a source to ask for the rows.
    _collectionView->SetDataSource(this);
    _collectionView->SetDelegate(this);
}
void UIPictureBookAreaBonusList::SetData(std::vector<UIPictureBookAreaBonusViewModel> data) {
    // The data is replaced before the reload, since the collection view reads the count and the
    // rows back from this member.
    _listData = std::move(data);
    _collectionView->ReloadData();
}
Ptr<ui::RZUICollectionViewCell> UIPictureBookAreaBonusList::CellForItemAtIndexPath(
    ui::RZUICollectionView& collectionView, ui::RZUIIndexPath indexPath) {
    const auto cell = collectionView.DequeueReusableCell<UIPictureBookAreaBonusItem>();
    // Cells are reused, so SetData sets the texts and switches anew for each row. A row outside
    // the data makes at() throw.
    cell->SetData(_listData.at(indexPath.Row));
    return cell;
}
void UIPictureBookAreaBonusList::DidSelectRowAtIndexPath(ui::RZUICollectionView&,
                                                         ui::RZUIIndexPath indexPath) {
    if (OnSelected) OnSelected(indexPath.Row);
}

}  // namespace game::screens
