/*
 * Fills the icon list of the page and puts the player's choice back on top of it. Requests
 * overwrite one another in a single slot; Update empties the slot, refreshes the icon states,
 * fills the list and then restores base, checks and the open detail. Marks are set by index,
 * looked up from the unique id in the data the list holds at that moment, so an index is stale
 * once the list has been filled again. At the end, the placement type in play is worked out from
 * the same selection, the carried model and the tab.
 */
#include "screens/training/TrainingMaterialList.h"

#include <algorithm>

#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/training/TrainingDragLayout.h"
#include "screens/training/TrainingPickup.h"
#include "screens/training/TrainingSelectMaterialViewController.h"
#include "screens/training/TrainingSelection.h"
#include "usecases/training/TrainingIconsEntity.h"

namespace game::screens {

using data::TrainingType;
using ui::SortType, ui::SortFilterWindowType;

// The player's order and filters are kept for each kind of list.
void TrainingMaterialList::SelectTab(DioramaPlacementType type) {
    // Storing the tab doesn't refill the list; the new type takes effect at the next Update.
    _selectTabType = type;
    const bool isCharacter = type == DioramaPlacementType::Character;
    const bool isRankUp = _viewController->Arguments().TrainingType == TrainingType::Rank;
    // The window type is global state, so it has to be set before the sort and filter setting is
    // read for the new tab. Level training on the ornament tab gives TrainingVignette.
    ui::VignetteSortFilterSettingGlobal::SetWindowType(
        isRankUp
            ? (isCharacter ? SortFilterWindowType::RankUpCharacter : SortFilterWindowType::RankUpVignette)
            : (isCharacter ? SortFilterWindowType::TrainingCharacter
                           : SortFilterWindowType::TrainingVignette));
}

void TrainingMaterialList::RequestChangeListUI() {
    // The page is read now, not at Update. The target stays empty, which makes ShowList go by
    // page; a target asked for earlier in the frame is lost.
    _request = Request{.Page = _viewController->Layout()->List()->CurrentPage()};
}
void TrainingMaterialList::RequestChangeListUI(std::string targetUniqueId) {
    // Page stays 0 but doesn't count, since ShowList prefers a target that isn't empty.
    _request = Request{.TargetUniqueId = std::move(targetUniqueId)};
}
void TrainingMaterialList::RequestResetListUI() { _request = Request(); }

bool TrainingMaterialList::Update() {
    // The slot is emptied before the work, so a request made during the fill survives for the next
    // Update. Without a request the list is still filled, from page 0.
    const auto request = std::exchange(_request, std::nullopt).value_or(Request());
    // Comes before ShowList, which takes its icons from the same entity.
    _trainingIconsEntity->UpdateCurrentIconState(
        _selectTabType, _trainingType->CurrentTrainingType(), _selection->CurrentSetBaseUniqueId(),
        static_cast<int>(_selection->CurrentSetMaterialIdList.size()));
    ShowList(request);
    ShowInventory();
    // Comes last because the marks need the indices of the data just filled in.
    return RestoreUISelected();
}

void TrainingMaterialList::ShowList(const Request& request) {
    const auto& setting = ui::VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting();
    const auto trainingType = _trainingType->CurrentTrainingType();
    // Sorting by Exp is passed to the icons as None; the other sort types go through unchanged.
    const auto shown = [](SortType type) { return type == SortType::Exp ? SortType::None : type; };
    ui::UIPlacementIconViewModel viewModel{
        .PrimarySortType = shown(setting.PrimarySortCondition),
        .SecondarySortType = shown(setting.SecondarySortCondition),
        .IsRankUp = trainingType == TrainingType::Rank,
        .IsLevelUp = trainingType == TrainingType::Level,
        .TrainingRankUpUsableChecker = _trainingRankUpUsableChecker,
        .IsResetPagerOffsetNonSummaries = false,
    };
    // Without a sort of the player's own, icons in a rank training are given Rank as their primary
    // type.
    if (viewModel.IsRankUp && !ui::SortUtility::IsEnableSort()) viewModel.PrimarySortType = SortType::Rank;

    const auto list = _viewController->Layout()->List();
    const auto& icons =
        _trainingIconsEntity->GetCurrentDisplayIconModelList(_selection->CurrentSetBaseUniqueId());
    list->SetUIPlacementIconViewModel(viewModel);
    if (request.TargetUniqueId.empty()) {
        list->SetData(icons, request.Page);
    } else {
        list->SetData(icons, request.TargetUniqueId);
    }
}

void TrainingMaterialList::ShowInventory() {
    // The count comes from what the user owns, not from the list, so filters don't change it.
    const bool isCharacter = _selectTabType == DioramaPlacementType::Character;
    const auto count = isCharacter ? _userCharacters->GetAll().size() : _userOrnaments->GetAll().size();
    _viewController->Layout()->SetInventoryNum(
        static_cast<int>(count), _inventoryLimit.Of(isCharacter ? data::EnumPurchaseInventoryType::Character
                                                                : data::EnumPurchaseInventoryType::Ornament));
}

bool TrainingMaterialList::RestoreUISelected() {
    const auto baseId = _selection->CurrentSetBaseUniqueId();
    if (!baseId.empty()) {
        // The base is refreshed first, since it may be gone or have reached its maximum since the
        // last fill. In both cases the checks and the open detail are left unrestored, and the
        // caller has to take the base away.
        _selection->UpdateBase(baseId);
        if (!_selection->CurrentSetBase ||
            _placementStatusMaxChecker->IsStatusMax(*_selection->CurrentSetBase))
            return false;
        // The index is -1 when the list data doesn't hold the base.
        _viewController->Layout()->List()->SetSelect(IndexOf(baseId), true);
    }
    for (const auto& id : _selection->CurrentSetMaterialIdList) SetCheck(id, true);
    // Hands the field to its own setter: the mark goes off and on again for the same id, now at
    // its new index.
    SetViewed(_viewedUniqueId);
    return true;
}

// Icons

int TrainingMaterialList::IndexOf(const std::string& uniqueId) const {
    const auto& icons = _viewController->Layout()->List()->ListData();
    // The search goes through the icon pointers and stops at the first match: with icons a, b, c,
    // looking for b gives 1.
    const auto found = std::ranges::find(icons, uniqueId, &data::UIPlacementIconModel::UniqueId);
    return found == icons.end() ? -1 : static_cast<int>(found - icons.begin());
}
std::string TrainingMaterialList::UniqueIdAt(int index) const {
    const auto& icons = _viewController->Layout()->List()->ListData();
    // An index outside the list, -1 included, gives an empty id instead of reading past the end.
    return index >= 0 && index < static_cast<int>(icons.size()) ? icons[index]->UniqueId : "";
}
std::shared_ptr<data::UIPlacementIconModel> TrainingMaterialList::IconOf(const std::string& uniqueId) const {
    // Asks the entity, not the list, so the answer doesn't hang on an index.
    return _trainingIconsEntity->GetUIPlacementIconModel(uniqueId);
}

void TrainingMaterialList::SetCheck(const std::string& uniqueId, bool isChecked) {
    _viewController->Layout()->List()->SetCheck(IndexOf(uniqueId), isChecked, true);
}
void TrainingMaterialList::SetViewed(const std::string& uniqueId) {
    const auto list = _viewController->Layout()->List();
    // The old mark has to go before the field is overwritten, because its index is found through
    // the old id.
    list->SetViewDetail(IndexOf(_viewedUniqueId), false);
    _viewedUniqueId = uniqueId;
    list->SetViewDetail(IndexOf(uniqueId), true);
}

void TrainingMaterialList::UpdateSortedOrFilteredButton() {
    const auto& setting = ui::VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting();
    _viewController->Layout()->List()->UpdateSortedOrFilteredButton(
        ui::FilterUtility::IsFiltering(setting.Filters) || ui::SortUtility::IsEnableSort());
}

// Kinds

DioramaPlacementType TrainingPlacementTypes::GetCurrentDioramaPlacementType() const {
    // The first order that holds a placement decides; orders with a null one are passed over.
    for (const auto& [order, placement] : _selection->CurrentSetPlacementList()) {
        if (placement) return placement->Info().Type;
    }
    return GetCurrentPickUpItemType();
}
DioramaPlacementType TrainingPlacementTypes::GetCurrentPickUpItemType() const {
    // A model still being created isn't carried yet, so until it is ready the tab's type is the
    // answer.
    const auto carried = _pickup->PickupPlacement();
    return carried ? carried->Info().Type : _list->SelectTabType();
}

}  // namespace game::screens
