#include "screens/formation/FormationPresenter.h"

#include <algorithm>

#include "battle/units/CharacterStatus.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserFormations.h"
#include "data/user/UserManager.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/Localization.h"
#include "platform/collection/Sort.h"
#include "platform/scene/Layers.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/formation/DiffStatus.h"
#include "screens/formation/FormationDioramaModule.h"
#include "screens/formation/FormationInventory.h"
#include "screens/formation/FormationTeamPowerCalculator.h"
#include "screens/formation/FormationViewController.h"
#include "screens/formation/GlobalMenuEventOverrider.h"
#include "screens/home/HomeLessons.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/training/ExplorerBuffValues.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/dialogs/VignetteSortFilterSettingDialogPlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "ui/widgets/UIChangeTeam.h"
#include "ui/widgets/UIGroupTab.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "world/models/DioramaSet.h"

// Drags are in FormationPresenterDrags.cpp.
namespace game::screens {

void FormationPresenter::Run(Task<> task) const {
    AsyncFlow::Run(std::move(task), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}
UILayoutFormation& FormationPresenter::Layout() const { return *_viewController->Layout(); }

static AutoReleaseHandle BlockFooter() {
    const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter;
    return footer ? footer->ForceButtonInteractableAll(false) : nullptr;
}

void FormationPresenter::OnInitialize() {
    _simpleDetailViewer =
        std::make_unique<SimpleDetailViewer>(Ptr<ISimpleUIPresenter>(_viewController->Layout()));
    _globalMenuEventOverrider->OnSelectedCommonFooter = [this] { IfNecessaryShowWarningNonLeader(); };
    UpdateStatus();
    UpdateList(0);
    UpdateSortedOrFilteredButton();
    AsyncFlow::Run(_formationTapShower->SetFlagIfNecessary(_viewController->ViewToken()));
}

void FormationPresenter::OnUpdateByFrame() {
    _viewController->DragItemProcess();
    _viewController->DragModelProcess();
    _viewController->UpdateCube();
    _viewController->InputProcess();
}

// Leaving

void FormationPresenter::OnSelectedGlobalMenu() {
    if (_formationGetter->IsExistLeader()) Run(_useCase->RequestSaveFormation(true));
}

void FormationPresenter::OnBackKey() {
    if (_isTeamEditMode) return OnCloseTeamChange();
    if (!_formationGetter->IsExistLeader()) return IfNecessaryShowWarningNonLeader();
    Run(LeaveForHome());
}
Task<> FormationPresenter::LeaveForHome() {
    const auto footer = BlockFooter();
    co_await _useCase->RequestSaveFormation(true);
    co_await _globalMenuWireFrame->ToHome();
}

void FormationPresenter::IfNecessaryShowWarningNonLeader() {
    if (!_dioramaManager->IsBusy()) AsyncFlow::Run(ShowWarningNonLeader());
}
Task<> FormationPresenter::ShowWarningNonLeader() {
    return _dialogs->PlayConfirmDialogAsync(_viewController, Localization::Get("dlg_title_warn"),
                                            Localization::Get("dlg_mes_warn_notset_leader"),
                                            {.flag = ui::CreateDialogFlag::BackBlur});
}

// The list

void FormationPresenter::UpdateList(int page) {
    _inventoryData = _formationSort->SortDefault(_formationUIModelCreator->ConvertIconModels(_selectTabType));
    const auto& setting = ui::VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting();
    Layout().UpdateList(_inventoryData,
                        {.PrimarySortType = setting.PrimarySortCondition,
                         .SecondarySortType = setting.SecondarySortCondition},
                        page);
    const bool isCharacter = _selectTabType == DioramaPlacementType::Character;
    const auto count = isCharacter ? _userCharacters->GetAll().size() : _userOrnaments->GetAll().size();
    Layout().SetInventoryNum(static_cast<int>(count),
                             _inventoryLimit.Of(isCharacter ? data::EnumPurchaseInventoryType::Character
                                                            : data::EnumPurchaseInventoryType::Ornament));
    if (_simpleDetailViewer) _simpleDetailViewer->Hide();
}

void FormationPresenter::UpdateSortedOrFilteredButton() {
    const auto& setting = ui::VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting();
    Layout().InventoryList()->UpdateSortedOrFilteredButton(
        ui::FilterUtility::IsFiltering(setting.Filters) ||
        ui::SortUtility::IsSorting(setting.PrimarySortCondition, setting.SecondarySortCondition));
}

FormationPresenter::Icon FormationPresenter::IconAt(int index) const {
    return index >= 0 && index < std::ssize(_inventoryData) ? _inventoryData[static_cast<size_t>(index)]
                                                            : nullptr;
}
int FormationPresenter::IndexOf(const std::string& uniqueId) const {
    const auto found =
        std::ranges::find(_inventoryData, uniqueId, [](const Icon& icon) { return icon->UniqueId; });
    return found == _inventoryData.end() ? -1 : static_cast<int>(found - _inventoryData.begin());
}

void FormationPresenter::OnSelectedPlacementTab(int index) {
    const auto type = static_cast<DioramaPlacementType>(index);
    if (type == _selectTabType) return;
    _selectTabType = type;
    ui::VignetteSortFilterSettingGlobal::SetWindowType(type == DioramaPlacementType::Character
                                                           ? ui::SortFilterWindowType::FormationCharacter
                                                           : ui::SortFilterWindowType::FormationVignette);
    _dioramaManager->SetPlacementType(type);
    Layout().InventoryTab()->Change(index, true);
    UpdateList(0);
    UpdateSortedOrFilteredButton();
}

void FormationPresenter::OnSortSelected() { AsyncFlow::Run(ShowSortFilter()); }
Task<> FormationPresenter::ShowSortFilter() {
    const auto lock = _screenInteractionControl->Lock();
    ui::PlaySystemSe("sys_pop_open");
    _dioramaManager->EnableAnchorCollision(false);
    const ScopeEnd closed([this] {
        if (_dioramaManager) _dioramaManager->EnableAnchorCollision(true);
    });
    if (!co_await _sortFilterDialogPlayer->PlayAsyncFromFormation(_viewController)) co_return;
    if (!_viewController || !_viewController->Layout()) co_return;  // the screen was left as well
    UpdateList(0);
    UpdateSortedOrFilteredButton();
}

// The team's status

void FormationPresenter::UpdateStatus() {
    UpdateFavoriteFormationView();
    UpdateFooterTouchEvent();
    UpdateTeamStatusView();
}

// A team without anybody is no favourite.
void FormationPresenter::UpdateFavoriteFormationView() {
    const auto favorite = _formationGetter->GetFavoriteFormation();
    if (favorite && !favorite->IsEmptyPlacement()) return;
    const auto teams = Layout().ChangeTeamUI();
    teams->SetFavorite(_formationGetter->GetFavoriteIndex(), false, true);
    teams->SetFavorite(-1, true, false);
    _useCase->SetFavoriteIndex(-1);
}

void FormationPresenter::UpdateFooterTouchEvent() {
    if (_formationGetter->IsExistLeader()) {
        _globalMenuEventOverrider->RestoreGlobalMenuTouchEvent();
    } else {
        _globalMenuEventOverrider->OverrideGlobalMenuTouchEvent();
    }
}

int FormationPresenter::GetTeamLevel(const std::vector<Ptr<IDioramaPlacementPresenter>>& placements) {
    if (placements.empty()) return -1;
    int levels = 0, members = 0;
    for (const auto& placement : placements) {
        if (!placement || !placement->BaseStatus()) continue;
        levels += placement->BaseStatus()->Level();
        ++members;
    }
    return members == 0 ? 0 : levels / members;
}

void FormationPresenter::UpdateTeamStatusView() {
    auto& team = _teamStatusViewModel = {.TeamNo = _formationGetter->GetCurrentIndex() + 1};
    const auto center = _dioramaManager->GetDioramaCenterAnchor();
    if (_formationGetter->IsExistLeader() && center) {
        team.Placements = _dioramaManager->GetPlacementCharacters();
        StableSort(team.Placements,
                   [](const auto& a, const auto& b) { return a->DioramaOrder() < b->DioramaOrder(); });
        std::vector<const battle::IBaseCharacterStatus*> statuses;
        for (const auto& placement : team.Placements) {
            if (const auto* status = placement->BaseStatus()) statuses.push_back(status);
        }
        team.TeamLevel = GetTeamLevel(team.Placements);
        team.TeamPower = FormationTeamPowerCalculator::CalcPower(statuses);
        // Many a leader stands on the usual board, whose middle has one element for all of them.
        team.Type = team.Placements.empty() ? center->Element() : team.Placements.front()->Element();
    }
    Layout().SetTeamStatus(team.TeamNo, team.TeamLevel, team.TeamPower, team.Type);
    const auto& player = data::UserManager::GetInstance()->Parameter;
    const auto buffs = player ? _explorerBuffs->CreatePartyExplorerBuffValues(
                                    player->LastReceiveExplorerPowerFundPassLevel, team.CharacterCount())
                              : std::vector<PartyExplorerBuffValue>();
    Layout().TeamDetails()->SetData(team.Placements, *_leaderSkills, *_discoverySkills, buffs);
}

Task<> FormationPresenter::OnChangeTeamPower(bool isPlayPowerUp) {
    UpdateList(Layout().InventoryList()->CurrentPage());
    if (const auto formation = _formationGetter->GetCurrentFormation())
        Layout().UpdateFormation(_formationGetter->GetCurrentIndex(), *formation);
    const int no = _teamStatusViewModel.TeamNo, power = _teamStatusViewModel.TeamPower;
    UpdateStatus();
    const auto& now = _teamStatusViewModel;
    if (isPlayPowerUp && now.TeamNo == no && now.TeamPower > power)
        co_await Layout().ShowPowerUpEffect(power, now.TeamPower, _viewController->ViewToken());
}

void FormationPresenter::OnChangeTeamFavorite(int index) { _useCase->SetFavoriteIndex(index); }

// Another team

void FormationPresenter::OnChangeFormation(int index, bool force, bool makeBusy) {
    if (!_dioramaManager->IsBusy()) Run(ChangeTeam(index, force, makeBusy));
}

Task<> FormationPresenter::ChangeTeam(int index, bool force, bool makeBusy) {
    const auto token = _viewController->ViewToken();
    _changingFormation = true;
    Layout().SetTeamEditButtonEnable(false);
    bool isChanging = false;
    // Also when the team can't be saved, or is the one that is shown.
    const ScopeEnd stays([this, &isChanging] {
        if (isChanging || !_viewController || !_viewController->Layout()) return;
        _changingFormation = false;
        Layout().SetTeamEditButtonEnable(true);
    });
    if (_formationGetter->GetFavoriteIndex() >= 0) {
        Layout().SetButtonEnable(false);
        const ScopeEnd saved([this] {
            if (_viewController && _viewController->Layout()) Layout().SetButtonEnable(true);
        });
        co_await _useCase->RequestSaveFormation(false);
        token.ThrowIfCancellationRequested();
    }
    const auto teams = _formationGetter->GetFormations();
    Layout().SetTeamEditCopyButtonEnable(index >= std::ssize(teams) ||
                                         teams[static_cast<size_t>(index)]->IsEmptyPlacement());
    const CompletionSource<> hasLanded;
    isChanging = _dioramaManager->ChangeFormation(index, force, makeBusy, [hasLanded] {
        ui::PlaySystemSe("team_land");
        hasLanded.TrySetResult();
    });
    if (!isChanging) co_return;
    co_await hasLanded.Task();
    token.ThrowIfCancellationRequested();
    _viewController->ResetCamera();
}

void FormationPresenter::OnChangedFormation() {
    if (!std::exchange(_changingFormation, false)) _viewController->DragEnd();
    Layout().SetTeamEditButtonEnable(true);
    const auto filled = std::ranges::count_if(_formationGetter->GetFormations(),
                                              [](const auto& team) { return !team->IsEmptyPlacement(); });
    const auto current = _formationGetter->GetCurrentFormation();
    Layout().SetTeamEditDeleteButtonEnable(filled < 2, !current || current->IsEmptyPlacement());
}

bool FormationPresenter::OnShowTeamChangeBegan() {
    const bool hasLeader = _formationGetter->IsExistLeader() ||
                           std::ranges::any_of(_formationGetter->GetFormations(),
                                               [](const auto& team) { return !team->Leader().IsEmpty(); });
    if (!hasLeader) IfNecessaryShowWarningNonLeader();
    return hasLeader;
}
void FormationPresenter::OnCloseTeamEdit() {
    _formationLocalStorage->Save({.CurrentIndex = _formationGetter->GetCurrentIndex()});
}
void FormationPresenter::OnCloseTeamChange() { Layout().OnChangeTeamBackButton(); }
void FormationPresenter::OnShowTeamUIAsFirst() { Layout().ShowChangeTeamUI(); }

// Copies of teams

void FormationPresenter::OnFormationEditEvent(FormationEditEvent event) {
    if (_dioramaManager->IsBusy()) return;
    switch (event) {
        case FormationEditEvent::Copy:
            return Copy();
        case FormationEditEvent::Paste:
            return Paste();
        case FormationEditEvent::Clear:
            return _copyFormation.ClearAll();
        case FormationEditEvent::Delete:
            return IfNecessaryShowAskDeleteTeam();
    }
}

Task<> FormationPresenter::ShowNotice(std::string textKey) const {
    return _dialogs->PlayConfirmDialogAsync(_viewController, Localization::Get(textKey), {.flag = {}});
}

void FormationPresenter::Copy() {
    const auto current = _formationGetter->GetCurrentFormation();
    if (!current || current->IsEmptyPlacement()) return Run(ShowNotice("formation_copy_empty"));
    data::UserFormationData::Copy(*current, _copyFormation);
    Layout().PlayTeamCopyEffect();
}

// A copy is used once.
void FormationPresenter::Paste() {
    const auto copy = std::exchange(_copyFormation, {});
    const auto current = _formationGetter->GetCurrentFormation();
    if (copy.IsEmptyPlacement() || !current || copy.Equals(*current)) return;
    _useCase->CopyFormation(copy);
    OnChangeFormation(_formationGetter->GetCurrentIndex(), true, true);
}

void FormationPresenter::IfNecessaryShowAskDeleteTeam() {
    const auto current = _formationGetter->GetCurrentFormation();
    if (!current || current->IsEmptyPlacement()) return;
    if (Layout().IsDeleteButtonActiveDisable()) return Run(ShowNotice("formation_warning_delete_all_team"));
    AsyncFlow::Run(ShowAskDeleteTeam());
}

Task<> FormationPresenter::ShowAskDeleteTeam() {
    const bool isAgreed = co_await _dialogs->PlayConfirmYesNoDialogAsync(
        _viewController, Localization::Get("dlg_title_warn"),
        Localization::Get("dlg_mes_warn_delete_formation"), Localization::Get("cmn_mes_yes"),
        Localization::Get("cmn_mes_no"), {.flag = ui::CreateDialogFlag::BackBlur});
    if (!isAgreed) co_return ui::PlaySystemSe("sys_pop_close");

    const auto lock = _screenInteractionControl->Lock();
    const auto footer = BlockFooter();
    const int index = _formationGetter->GetCurrentIndex();
    _dioramaManager->PutInPlacementFrom(_dioramaManager->GetDioramaCenterAnchor());
    Layout().PlayEditNotice(
        Localization::Get("cmn_mes_formation_delete", Localization::Get("cmn_mes_team", index + 1)));
    _changingFormation = true;
    if (_formationGetter->GetFavoriteIndex() == index) _useCase->SetFavoriteIndex(-1);
    Layout().SetTeamEditButtonEnable(false);
    Layout().SetTeamEditCopyButtonEnable(true);
    co_await wait::While([this] { return _dioramaManager && _dioramaManager->IsBusy(); }, LoopTiming::Update,
                         _viewController->ViewToken());
}

}  // namespace game::screens
