#include "ui/widgets/UICmnItemList.h"

#include <algorithm>

#include "data/view/DetailEntries.h"
#include "data/view/UIUtility.h"
#include "framework/settings/SpriteTagDef.h"
#include "platform/animation/Timeline.h"
#include "platform/task/Time.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/window/Input.h"
#include "ui/audio/SystemSePlayer.h"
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

static void ShowBeginning(const Ptr<Timeline>& timeline) {
    if (!timeline) return;
    timeline->Stop();
    timeline->SetTime(0);
    timeline->Evaluate();
}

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
    ShowBeginning(_bestLight);
}

Vector3 UICmnItemListCell::IconPosition() const {
    const auto rectangle = RectangleOf(*_iconImageRoot);
    const Vector2 middle = rectangle->Area().Center();
    return rectangle->TransformPoint({middle.x, middle.y, 0});
}

// A list that is read again hides it for a moment, maybe in the middle of its leap.
void UICmnItemListCell::OnEnabled() {
    if (!_appearTimeline) return;
    _appearTimeline->SetTime(_appearTimeline->Duration());
    _appearTimeline->Evaluate();
}

void UICmnItemListCell::HideUntilAppear() { ShowBeginning(_appearTimeline); }
void UICmnItemListCell::Appear(bool isBest) {
    if (_appearTimeline) _appearTimeline->Play();
    if (isBest && _bestLight) _bestLight->Play();
}

// List

void UICmnItemList::Setup() {
    _collectionView->SetDataSource(this);
    _collectionView->SetDelegate(this);
}
auto UICmnItemList::ArrangeFor(size_t count) -> Arrangement {
    const int things = std::max(static_cast<int>(count), 1), most = _collectionView->Column();
    const int lines = (things + most - 1) / most, columns = (things + lines - 1) / lines;
    _collectionView->SetColumn(columns);
    return {columns, lines};
}
void UICmnItemList::SetData(std::vector<Row> data) {
    _listData = std::move(data);
    _collectionView->ReloadData();
}
void UICmnItemList::AddData(Row data) {
    _listData.push_back(std::move(data));
    _collectionView->ReloadData();
}

// How glad one is of it.
static int Worth(const UICmnItemListViewModel& row) {
    using data::EnumItemType;
    if (row.IsCharaOrnament()) return 3 + row.Rarity;
    if (row.ItemType == EnumItemType::GachaTicket) return 2;
    return row.ItemType == EnumItemType::FreeDiamond || row.ItemType == EnumItemType::PaidDiamond;
}

static void PlayReceived(size_t count) {
    constexpr size_t c_notes = 5;
    PlaySystemSe("received_" + std::to_string(std::min(count, c_notes)));
}

Task<> UICmnItemList::PlayAppear(CancellationToken token) {
    constexpr float c_pause = 0.08f, c_all = 0.8f;  // seconds
    auto cells = _collectionView->GetAllIndexAndCells<UICmnItemListCell>();
    std::ranges::sort(cells, {}, [this](const auto& cell) {
        return std::pair(Worth(*_listData[cell.first.Row]), cell.first.Row);
    });
    for (const auto& [path, cell] : cells) cell->HideUntilAppear();
    const float pause = std::min(c_pause, c_all / static_cast<float>(std::max<size_t>(cells.size(), 1)));
    bool isHurried = false;
    float left = 0;
    size_t shown = 0;
    const auto isDue = [&] {
        isHurried |= Input::IsMousePressed();
        return isHurried || (left -= Time::Delta()) <= 0;
    };
    for (const auto& [path, cell] : cells) {
        left = pause;
        if (!isHurried) co_await wait::Until(isDue, LoopTiming::Update, token);
        const bool isBest = ++shown == cells.size();
        if (cell) cell->Appear(isBest);
        if (isBest) PlaySystemSe("gacha_pickup");
        if (!isBest && !isHurried) PlayReceived(shown);
    }
}
void UICmnItemList::PlayLastAppear() {
    const RZUIIndexPath last{0, static_cast<int>(_listData.size()) - 1};
    if (const auto cell = _collectionView->CellForRow<UICmnItemListCell>(last)) cell->Appear(false);
    PlayReceived(_listData.size());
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
