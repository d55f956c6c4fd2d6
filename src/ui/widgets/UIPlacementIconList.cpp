/*
 * Shows a set of models as icons, on pages if the template has a page view and otherwise in a
 * scrolling list that asks for its cells one at a time. Setup ties the scrolling list and the sort
 * button to this object, then SetData stores the models and fills the view in use. Later changes
 * go into the model first and then to its icon, if there is one to change. A press leaves its
 * index behind, and a drag that follows picks it up to tell its listener what is being dragged.
 */
#include "ui/widgets/UIPlacementIconList.h"

#include <algorithm>

#include "data/user/UserDataManager.h"
#include "data/view/UIUtility.h"
#include "framework/settings/SpriteTagDef.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/UISnapScrollViewForInventory.h"

namespace game::ui {

using data::UIPlacementIconModel;

static const Template<UIPlacementIconList> s_placementIconList{
    "Prefabs/UI/Common/UI_Parts_PlacementIconList"};

// Data source and delegate have to be in place before SetData, whose reload asks them for the
// cells. The long press setting is read while a cell is being made, so it has to be known by then.
void UIPlacementIconList::Setup(bool ignoreLongPress) {
    _collectionView->SetDataSource(this);
    _collectionView->SetDelegate(this);
    _collectionView->SetOnDragEvent(
        [this](bool dragging, PointerEvent* event) { TellDrag(dragging, event); });
    _ignoreLongPress = ignoreLongPress;
    if (!_sortButton) return;
    // OnSortSelected is looked up at the tap, so it can be set or replaced after Setup.
    GameUIManager::GetInstance()->SetButtonEvent(_sortButton, {this, [this] {
                                                                   if (OnSortSelected) OnSortSelected();
                                                               }});
}

// Data

void UIPlacementIconList::SetData(PlacementIcons data, int currentPage, const std::string& targetUniqueId) {
    _listData = std::move(data);
    // Without pages the start page and the target id have no effect.
    if (!_snapScrollView) return _collectionView->ReloadData();
    _snapScrollView->OnItemDown = [this](int index) { _downIndex = index; };
    _snapScrollView->OnSelected = [this](int index) {
        if (OnSelected) OnSelected(index);
    };
    _snapScrollView->OnLongPressed = [this](int index) {
        const auto* model = ModelAt(index);
        if (model && OnLongTapPlacementIcon)
            OnLongTapPlacementIcon(model->DioramaPlacementType(), model->UniqueId);
    };
    _snapScrollView->OnItemDragEvent = [this](bool began, PointerEvent* event) { TellDrag(began, event); };
    _snapScrollView->Setup(_listData, _uiPlacementIconViewModel, currentPage, targetUniqueId);
    // SetScrollEnable may have been called before the data came, so its lock is handed to the new
    // pages here.
    _snapScrollView->SetScrollEnable(!_scrollLock);
}

// When a drag begins, the pressed index is kept only if the touch lies on that icon; at the end it
// is dropped in any case. With icon 4 pressed, a drag on it reports (true, 4) and its end (false,
// -1). This is settled before the check for a listener, so the index is dropped even when nobody
// listens.
void UIPlacementIconList::TellDrag(bool dragging, PointerEvent* event) {
    if (!dragging || !IsPressed(_downIndex, *event)) _downIndex = -1;
    if (!OnItemDragEvent) return;
    if (dragging) PlaySystemSe("sys_swipe");
    OnItemDragEvent(dragging, _downIndex, Ptr<PointerEvent>(event));
}

// Between the icons, or while taps are held back, the one that was pressed before isn't meant.
bool UIPlacementIconList::IsPressed(int index, const PointerEvent& event) const {
    // An index of -1 or an entry without an icon gives null here and counts as not pressed.
    const auto icon = GetIcon(index);
    const auto& pressed = event.pressHit.object;
    return icon && pressed && pressed->IsChildOf(*icon->GetSceneObject());
}

// The range check that GetIcon and Change rest on: -1 or an index past the end gives null. The
// list keeps the model, so don't hold the pointer beyond the next SetData.
UIPlacementIconModel* UIPlacementIconList::ModelAt(int index) const {
    return index >= 0 && index < static_cast<int>(_listData.size()) ? _listData[index].get() : nullptr;
}
bool UIPlacementIconList::HasNewBadge() const {
    return std::ranges::any_of(_listData, [](const auto& model) { return model->IsNew; });
}
int UIPlacementIconList::CurrentPage() const { return _snapScrollView ? _snapScrollView->CurrentPage() : 0; }
bool UIPlacementIconList::IsUISetting() const { return !_snapScrollView || _snapScrollView->IsUISetting(); }

Ptr<RZUICollectionViewCell> UIPlacementIconList::GetCellFromCollectionView(int index) const {
    // The entries lie in section 0, so the index into the data is the row.
    return _collectionView->CellForRow({0, index});
}
Ptr<UIPlacementIcon> UIPlacementIconList::GetIcon(int index) const {
    if (!ModelAt(index)) return nullptr;
    return _snapScrollView ? _snapScrollView->GetIcon(index)
                           : Cast<UIPlacementIcon>(GetCellFromCollectionView(index));
}
Ptr<Rectangle> UIPlacementIconList::GetCellRt(int index) const {
    // Only pages give a rectangle; for the scrolling list the result is null.
    const auto icon = _snapScrollView ? GetIcon(index) : nullptr;
    return icon ? icon->RectTransform() : nullptr;
}

// Entries

void UIPlacementIconList::Change(
    int index, const std::function<void(UIPlacementIconModel&)>& model,
    const std::function<void(const UIPlacementIconModel&, UIPlacementIcon&)>& icon) {
    // The model is changed even when no icon shows it; in the scrolling list Fill brings the mark
    // back once a cell is made for the entry. The model has to come before the icon, because the
    // icon steps of SetSelect and SetViewDetail read the changed values from it.
    auto* entry = ModelAt(index);
    if (!entry) return;
    model(*entry);
    if (const auto shown = GetIcon(index)) icon(*entry, *shown);
}

void UIPlacementIconList::SetUse(int index, bool use) {
    Change(
        index, [=](auto& model) { model.IsUsed = use; }, [=](auto&, auto& icon) { icon.ChangeFade(use); });
}
void UIPlacementIconList::SetSelect(int index, bool select) {
    // Deselecting goes this way too: it clears IsUsed and takes the dimming off, even if SetUse
    // had marked the entry before.
    SetUse(index, select);
    Change(
        index, [=](auto& model) { model.IsSelected = select; },
        [](auto& model, auto& icon) { icon.ChangeSelected(model.IsSelected, model.IsShowDetail); });
}
void UIPlacementIconList::SetViewDetail(int index, bool showDetail) {
    Change(
        index, [=](auto& model) { model.IsShowDetail = showDetail; },
        [](auto& model, auto& icon) {
            icon.ChangeFade(model.IsShowFade());
            icon.ChangeSelected(model.IsSelected, model.IsShowDetail);
        });
}
// With useFade off the dimming of the shown icon stays as it is; it isn't cleared.
void UIPlacementIconList::SetCheck(int index, bool check, bool useFade) {
    Change(
        index, [=](auto& model) { model.IsChecked = check; },
        [=](auto&, auto& icon) {
            icon.ChangeCheckMark(check);
            if (useFade) icon.ChangeFade(check);
        });
}
void UIPlacementIconList::SetFavorite(int index, bool favorite) {
    Change(
        index, [=](auto& model) { model.Favorite = favorite; },
        [=](auto&, auto& icon) { icon.SetFavorite(favorite); });
}
void UIPlacementIconList::SetNewBadge(int index, bool isNew) {
    Change(
        index, [=](auto& model) { model.IsNew = isNew; }, [=](auto&, auto& icon) { icon.SetNew(isNew); });
}

// Buttons

Ptr<ExButton> UIPlacementIconList::ExSortButton() const { return Cast<ExButton>(Ptr<Button>(_sortButton)); }

// The group is added at the first call if the object has none. The sort button's own switch is
// also set by SetSortButtonGrayOut, so the later call of the two decides its state.
void UIPlacementIconList::SetButtonEnable(bool enable) {
    GetSceneObject()->GetOrAddComponent<CanvasGroup>()->SetBlocksTouches(enable);
    if (_sortButton) _sortButton->SetInteractable(enable);
}
void UIPlacementIconList::SetSortButtonGrayOut(bool grayOut) {
    if (_sortButton) _sortButton->SetInteractable(!grayOut);
    // The cast gives null if the button isn't an ExButton; then only the line above has an effect.
    if (const auto button = ExSortButton()) button->SetIsActiveDisable(grayOut);
}
void UIPlacementIconList::UpdateSortedOrFilteredButton(bool isFilteredOrSorted) {
    if (_sortedOrFilteredObject) _sortedOrFilteredObject->SetActive(isFilteredOrSorted);
}
void UIPlacementIconList::SetScrollEnable(bool enable) {
    _scrollLock = !enable;
    _collectionView->ScrollArea()->SetEnabled(enable);
    if (_snapScrollView) _snapScrollView->SetScrollEnable(enable);
}

// Scrolling list

void UIPlacementIconList::DidSelectRowAtIndexPath(RZUICollectionView&, RZUIIndexPath indexPath) {
    if (OnSelected) OnSelected(indexPath.Row);
}

Ptr<RZUICollectionViewCell> UIPlacementIconList::CellForItemAtIndexPath(RZUICollectionView& collectionView,
                                                                        RZUIIndexPath indexPath) {
    const auto icon = collectionView.DequeueReusableCell<UIPlacementIcon>();
    const auto model = _listData.at(indexPath.Row);
    Fill(*icon, *model);
    icon->OnDown = [this, row = indexPath.Row] { _downIndex = row; };
    // A reused cell may bring the handler of its former row, so it is emptied before the setting
    // is looked at. The new one holds the model instead of the row and so tells of the entry that
    // the cell was filled with.
    icon->OnLongPressed = nullptr;
    if (!_ignoreLongPress) icon->OnLongPressed = [this, model] { TellLongTap(*model); };
    return icon;
}

// Setup goes first. The marks are then set whether they are on or off, because a reused cell could
// still show those of its former entry.
void UIPlacementIconList::Fill(UIPlacementIcon& icon, const UIPlacementIconModel& model) const {
    const auto& vm = _uiPlacementIconViewModel;
    icon.Setup(model.IsShowInfo, true);
    icon.ChangeQuestion(model.IsUndiscovered);
    icon.SetElementColor(model.Element, model.IsElementVisible);
    icon.SetIconFast(IconNames::GetIconPath(model), false);
    icon.SetNew(model.IsNew);
    icon.SetRank(model.Rank);
    icon.SetLevel(model.Level);
    icon.SetFavorite(model.Favorite);
    icon.ChangeFade(model.IsUsed || model.IsChecked);
    icon.ChangeSelected(model.IsSelected, model.IsShowDetail);
    icon.ChangeCheckMark(model.IsChecked);
    icon.ChangeFormationMemberIcon(model.IsFormationMember());
    icon.ChangeMaterialLabel(model.MaterialType);
    icon.SetIsMaxLevel(model.IsLevelMax);
    icon.SetCharacterIconPlayableEffect(vm.IsRankUp, vm.IsTrainingRankUpUsable(model), model);
    if (model.IsShowRank) {
        icon.SetStatus(true, false, {}, {});
    } else {
        // The values take turns only with two sort types. Sorted by HP alone, the badge is on,
        // doesn't switch, and gets the HP text and an empty one; with None for both it is off.
        const bool hasFirst = vm.PrimarySortType != SortType::None,
                   hasSecond = vm.SecondarySortType != SortType::None;
        icon.SetStatus(hasFirst || hasSecond, hasFirst && hasSecond, GetStatusText(model, vm.PrimarySortType),
                       GetStatusText(model, vm.SecondarySortType));
    }
    icon.SetAmountVisible(model.IsShowAmount);
    icon.SetAmount(model.Amount);
    // Skipped while the setting is off, so SetShowSeaDangerLevel belongs before SetData.
    if (_showSeaDangerLevel) icon.SetDifficultyLevel(model.LowEncounterDifficultyLevel);
}

// Only of what the player owns.
void UIPlacementIconList::TellLongTap(const UIPlacementIconModel& model) const {
    const auto player = data::UserDataManager::GetInstance(false);
    if (!player || !OnLongTapPlacementIcon) return;
    const auto type = model.DioramaPlacementType();
    // Ornaments are looked up among the player's ornaments, any other type among the characters.
    // If the id isn't found there, the listener isn't called.
    const bool isOwned = type == DioramaPlacementType::Ornament
                             ? player->UserOrnamentData.Get(model.UniqueId) != nullptr
                             : player->UserCharacterData.Get(model.UniqueId) != nullptr;
    if (isOwned) OnLongTapPlacementIcon(type, model.UniqueId);
}

// Rarity gives a sign alone, the other cases a sign with the number behind it. None and types
// without a case give an empty text.
std::string UIPlacementIconList::GetStatusText(const UIPlacementIconModel& data, SortType type) {
    using data::UIUtility;
    switch (type) {
        case SortType::Rarity:
            return TextIcon::GetRarity(data.Rarity);
        case SortType::HP:
            return TextIcon::GetHP() + UIUtility::NumToString(data.HP());
        case SortType::Attack:
            return TextIcon::GetAttack() + UIUtility::NumToString(data.Attack());
        case SortType::Defense:
            return TextIcon::GetDefense() + UIUtility::NumToString(data.Defense());
        case SortType::Speed:
            return TextIcon::GetSpeed() + UIUtility::NumToString(data.Speed());
        case SortType::Wisdom:
            return TextIcon::GetWisdom() + UIUtility::NumToString(data.Wisdom());
        case SortType::Luck:
            return TextIcon::GetLuck() + UIUtility::NumToString(data.Luck());
        default:
            return {};
    }
}

}  // namespace game::ui
