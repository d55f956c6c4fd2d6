#include "ui/widgets/UICmnItemList.h"

#include <algorithm>

#include "data/view/DetailEntries.h"
#include "data/view/UIUtility.h"
#include "framework/settings/SpriteTagDef.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/UIStatusRank.h"

namespace game::ui {

using data::UIUtility;

static const Template<UICmnItemList> s_itemList{"Prefabs/UI/Common/UI_Parts_CmnItemList"};
static const Template<UICmnItemListCell> s_itemListCell{"Prefabs/UI/Common/UI_Parts_CmnItemListCell"};

UICmnItemListViewModel UICmnItemListViewModel::Of(const data::ObtainItemEntryModel& entry) {
    return {.ItemIconName = entry.IconName(),
            .ItemType = entry.ItemType(),
            .Name = entry.ItemName(),
            .Count = entry.ItemCount,
            .Description = entry.Description(),
            .Rarity = entry.Rarity(),
            .Rank = entry.Rank(),
            .Level = entry.Level(),
            .IsColorDiff = entry.IsColorDiff()};
}

// Row

void UICmnItemListCell::SetData(const UICmnItemListViewModel& model) {
    Setup();
    if (!OnIconTap) OnIconTap = [this] { OnSelected(); };
    for (const auto& icon : {_itemIcon.Get(), _placementIcon.Get()}) {
        icon->OnClickUp = [this] {
            if (OnIconTap) OnIconTap();
        };
    }
    UIUtility::SetText(_name, model.Name);
    UIUtility::SetText(_count, UIUtility::NumToString(model.Count));

    const bool isCharaOrnament = model.IsCharaOrnament();
    _iconImageRoot->SetActive(!isCharaOrnament);
    _placementIcon->SetHidden(!isCharaOrnament);
    _rarityRoot->SetActive(isCharaOrnament);
    if (isCharaOrnament) {
        UIUtility::SetText(_rarity, TextIcon::GetRarity(model.Rarity));
        _rank->Setup(model.Rank);
    }

    const Ptr<UIPlacementIcon> icon = isCharaOrnament ? _placementIcon : _itemIcon;
    icon->Setup(false, true);
    icon->SetIcon(model.ItemType == data::EnumItemType::Character  ? UIIconType::Character
                  : model.ItemType == data::EnumItemType::Ornament ? UIIconType::Ornament
                                                                   : UIIconType::Item,
                  model.ItemIconName);
    icon->SetAmountVisible(true);
    icon->SetAmount(model.Count);
    icon->SetColorDiff(isCharaOrnament && model.IsColorDiff);
}

Vector3 UICmnItemListCell::IconPosition() const {
    const auto rectangle = RectangleOf(*_iconImageRoot);
    const Vector2 middle = rectangle->Area().Center();
    return rectangle->TransformPoint({middle.x, middle.y, 0});
}

// List

void UICmnItemList::Setup() {
    _collectionView->SetDataSource(this);
    _collectionView->SetDelegate(this);
}
void UICmnItemList::SetData(std::vector<Row> data) {
    _listData = std::move(data);
    _collectionView->ReloadData();
}
void UICmnItemList::AddData(Row data) {
    _listData.push_back(std::move(data));
    _collectionView->ReloadData();
}
void UICmnItemList::ScrollToBottom() {
    if (_listData.empty()) return;
    _collectionView->ScrollToRowAt({0, static_cast<int>(_listData.size()) - 1},
                                   RZUICollectionView::ScrollPosition::Bottom, false, 0.1f);
}
Vector3 UICmnItemList::GetIconPosition(const Row& model) const {
    const auto row = std::ranges::find(_listData, model) - _listData.begin();
    return _collectionView->CellForRow<UICmnItemListCell>({0, static_cast<int>(row)})->IconPosition();
}

Ptr<RZUICollectionViewCell> UICmnItemList::CellForItemAtIndexPath(RZUICollectionView& collectionView,
                                                                  RZUIIndexPath indexPath) {
    const auto cell = collectionView.DequeueReusableCell<UICmnItemListCell>();
    cell->SetData(*_listData.at(indexPath.Row));
    return cell;
}
void UICmnItemList::DidSelectRowAtIndexPath(RZUICollectionView&, RZUIIndexPath indexPath) {
    if (OnSelected) OnSelected(indexPath.Row);
}

}  // namespace game::ui
