#include "screens/training/TrainingSelectMaterialPresenter.h"

#include "data/master/ConstAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/RankUpUtility.h"
#include "data/user/UserManager.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "platform/scene/Layers.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/formation/SimpleStatus.h"
#include "screens/formation/TeamStatusModels.h"
#include "screens/routing/InGameWireFrames.h"
#include "screens/training/TrainingDialogs.h"
#include "screens/training/TrainingDragLayout.h"
#include "screens/training/TrainingGround.h"
#include "screens/training/TrainingMaterialList.h"
#include "screens/training/TrainingPickup.h"
#include "screens/training/TrainingPreview.h"
#include "screens/training/TrainingSelection.h"
#include "screens/training/UIPartsGuideBalloon.h"
#include "ui/common/ILevelUpChecker.h"
#include "ui/dialogs/VignetteSortFilterSettingDialogPlayer.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "ui/widgets/InteractionLocks.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "usecases/social/WorldMapUseCases.h"
#include "usecases/training/PlacementGetters.h"

namespace game::screens {

using data::UserPossessMoneyGetter;

constexpr int c_levelUpMaterials = 8;

TrainingSelectMaterialPresenter::TrainingSelectMaterialPresenter() = default;
TrainingSelectMaterialPresenter::~TrainingSelectMaterialPresenter() = default;

bool TrainingSelectMaterialPresenter::IsHighRankUp() const {
    return IsRankUp() && _selection->CurrentSetBaseRank() >= data::RankUpUtility::HighRank;
}

// Coming and going

void TrainingSelectMaterialPresenter::OnInitialize() {
    _levelUpChecker->UpdateTotalExp();
    _simpleDetailViewer = std::make_unique<SimpleDetailViewer>(Layout());
    _selection->Initialize(_viewController->Arguments().TrainingType);
    const auto ended = _viewController->ViewToken();
    _userCharacters->Subscribe([this] { UpdateUIStatus(); }).EndWith(ended);
    _userOrnaments->Subscribe([this] { UpdateUIStatus(); }).EndWith(ended);
}

bool TrainingSelectMaterialPresenter::HasCampaign(data::EnumCampaignType type) const {
    return _tutorialTrigger->IsTutorialCompleted() &&
           _mstCampaign->NowCampaign(type, _timeProvider->TimeOffset());
}

void TrainingSelectMaterialPresenter::OnAppear() {
    using Campaign = data::EnumCampaignType;
    Layout()->Show(HasCampaign(Campaign::TrainingCharacterBonus),
                   HasCampaign(Campaign::TrainingOrnamentBonus),
                   Localization::Get("campaign_training_start_text"));
    _list->SelectTab(DioramaPlacementType::Character);
    SetGuideBalloonMessage();
    if (!_list->Update()) ClearSelect();
    _list->UpdateSortedOrFilteredButton();
    UpdateUIStatus();
    ShowGuides();
    const bool hasHighRank = _userCharacters->HasMaxCurrentObtainCharacterRank() ||
                             _userOrnaments->HasMaxCurrentObtainOrnamentRank();
    if (IsRankUp() && hasHighRank) AsyncFlow::Run(_rankUpDialogs->PlayRankUpOverLimitDialogAsync());
}

void TrainingSelectMaterialPresenter::OnUpdate() {
    if (_list->IsUpDateListUIRequest() && !_list->Update()) ClearSelect();
    const bool isWanted = IsHighRankUp() && _selection->CurrentSetMaterialIdList.empty();
    const auto place = isWanted ? _viewController->Ground()->GetAnchor(1) : nullptr;
    _placeholder->Show(place ? _selection->CurrentSetBaseUniqueId() : "",
                       place ? place->GetSceneObject() : nullptr);
}

void TrainingSelectMaterialPresenter::OnBack() {
    ui::PlaySystemSe("sys_pop_close");
    _selection->ResetSelection(false);
    AsyncFlow::Run(_viewController->Dismiss());
}

void TrainingSelectMaterialPresenter::Dispose() {
    _simpleDetailViewer = nullptr;
    _placeholder->Dispose();
}

void TrainingSelectMaterialPresenter::OnAfterExecute() {
    _levelUpChecker->UpdateTotalExp();
    _selection->UpdateBase(_selection->CurrentSetBaseUniqueId());
    ShowPlaces();
    _list->RequestResetListUI();
    if (IsRankUp() && _selection->CurrentSetBaseRank() >= data::RankUpUtility::TopRank) {
        ClearBase();
        _viewController->Ground()->SetMaterialAnchorNum(0);
    }
    SetGuideBalloonMessage();
    ShowGuides();
    UpdateAllRankUpButtonState();
}

// Balloons

void TrainingSelectMaterialPresenter::ShowGuides() {
    _viewController->SetUpGuidBalloon();
    const bool hasBase = _selection->CurrentSetBase != nullptr;
    _viewController->PlayActiveBaseSlotGuideBalloon(!hasBase);
    _viewController->PlayActiveMaterialSlotGuideBalloon(hasBase &&
                                                        _selection->CurrentSetMaterialIdList.empty());
}
void TrainingSelectMaterialPresenter::HideGuides() {
    _viewController->PlayActiveBaseSlotGuideBalloon(false);
    _viewController->PlayActiveMaterialSlotGuideBalloon(false);
}

void TrainingSelectMaterialPresenter::SetGuideBalloonMessage() {
    const auto type = _selection->CurrentSetBase ? _placementTypeGetter->GetCurrentDioramaPlacementType()
                                                 : _list->SelectTabType();
    const std::string kind = type == DioramaPlacementType::Character ? "character" : "ornament";
    Layout()->BaseSlotGuideBalloon()->SetMessage(
        Localization::Get((IsRankUp() ? "rank_up_" : "training_") + kind + "_base_slot_guide_message"));
    Layout()->MaterialSlotGuideBalloon()->SetMessage(
        IsRankUp() ? RankUpMaterialMessage(type) : Localization::Get("training_material_slot_guide_message"));
}

std::string TrainingSelectMaterialPresenter::RankUpMaterialMessage(DioramaPlacementType type) const {
    const bool isCharacter = type == DioramaPlacementType::Character;
    if (!IsHighRankUp()) {
        return Localization::Get(isCharacter ? "rank_up_material_character_slot_guide_message"
                                             : "rank_up_material_ornament_slot_guide_message");
    }
    // Some languages have a blank between them.
    const auto withRank = [rank = _selection->CurrentSetBaseRank()](const std::string& who) {
        return Localization::Get("rank_up_over_limit_rank_of", rank, who);
    };
    return Localization::Get(
        "rank_up_over_limit_material_slot_guide_message",
        withRank(_placementNameGetter->GetName(type, _selection->CurrentSetBaseUniqueId())),
        withRank(Localization::Get(isCharacter ? "cmn_mes_character" : "cmn_mes_item")));
}

// The one that is trained

void TrainingSelectMaterialPresenter::ShowConsumables() {
    const auto coins = _preview->CurrentTrainingRequireCoin();
    Layout()->SetConsumables(coins, _mstConst->GetValueLong("DISPLAY_LIMIT_COIN"),
                             UserPossessMoneyGetter::GetUserPossessMoney() < coins);
}

void TrainingSelectMaterialPresenter::ShowStatusAfter() {
    if (!_selection->CurrentSetBase) return;
    const auto level = _preview->LevelAfter();
    const auto character = _userCharacters->Get(_selection->CurrentSetBaseUniqueId());
    Layout()->UpdateStatus(level, character
                                      ? data::StatusParamSet(character->GetCalculatorForLevel(level.Level))
                                      : data::StatusParamSet());
}

void TrainingSelectMaterialPresenter::ShowBase() {
    if (!_selection->CurrentSetBase) return;
    const auto& id = _selection->CurrentSetBaseUniqueId();
    if (const auto ornament = _userOrnaments->Get(id)) Layout()->SetStatus(*ornament);
    if (const auto character = _userCharacters->Get(id)) Layout()->SetStatus(*character);
    ShowConsumables();
    ShowStatusAfter();
    Layout()->ShowStatus(_selection->CurrentSetBase->DioramaPlacementType());
    PrepareGround();
    _list->RequestChangeListUI();
    UpdateAllRankUpButtonState();
}

void TrainingSelectMaterialPresenter::RefreshTrained() {
    DeleteCurrentSetMaterials();
    _selection->UpdateBase(_selection->CurrentSetBaseUniqueId());
    _selection->UpdateBaseStatus();
    ShowBase();
}

// Buttons and marks

void TrainingSelectMaterialPresenter::UpdateExecuteEnable() {
    const bool isAtTop = !IsRankUp() && _preview->IsMaxLevel();
    Layout()->SetExecuteEnable(!isAtTop &&
                               _selection->IsFullMaterialSlot(_viewController->Arguments().TrainingType));
}

void TrainingSelectMaterialPresenter::UpdateUIStatus() {
    Layout()->SetTabBadge(
        0, IsRankUp() ? _userCharacters->CanRankUpAny() : _levelUpChecker->IsShowLevelBadgeUpAnyCharacter());
    Layout()->SetTabBadge(
        1, IsRankUp() ? _userOrnaments->CanRankUpAny() : _levelUpChecker->IsShowLevelBadgeUpAnyOrnament());
    UpdateAllRankUpButtonState();
}

void TrainingSelectMaterialPresenter::UpdateAllRankUpButtonState() {
    if (!IsRankUp()) return;
    const bool canAnybody = _list->SelectTabType() == DioramaPlacementType::Ornament
                                ? _userOrnaments->CanRankUpAnyUnder5()
                                : _userCharacters->CanRankUpAnyUnder5();
    Layout()->SetAllRankUpButtonGrayOut(!canAnybody);
    Layout()->SetBulkRankUpButtonGrayOut(IsHighRankUp());
}

// Changes of the selection

void TrainingSelectMaterialPresenter::PrepareGround() {
    if (IsRankUp()) ResetPlacements(true);
    Layout()->ChangeTraining(_viewController->Arguments().TrainingType, _selection->CurrentSetBaseRank());
    ShowPlaces();
}
void TrainingSelectMaterialPresenter::ShowPlaces() {
    _viewController->Ground()->SetMaterialAnchorNum(IsRankUp() ? _selection->RequireRankUpMaterialNum()
                                                               : c_levelUpMaterials);
}

void TrainingSelectMaterialPresenter::ResetPlacements(bool saveBase) {
    _selection->ResetSelection(saveBase);
    Layout()->SetExecuteEnable(false);
    ShowConsumables();
}

void TrainingSelectMaterialPresenter::ClearBase(bool needDestroy) {
    Layout()->HideStatus();
    _selection->CurrentSetBase = nullptr;
    _selection->RemoveBasePlacement(needDestroy);
    Layout()->SetExecuteEnable(false);
    ShowConsumables();
    SetGuideBalloonMessage();
    PrepareGround();
    _list->RequestChangeListUI();
}

void TrainingSelectMaterialPresenter::ClearSelect() {
    ClearBase();
    ResetPlacements(false);
    ShowGuides();
}

void TrainingSelectMaterialPresenter::DeleteCurrentSetMaterials() {
    Layout()->SetCoin(UserPossessMoneyGetter::GetUserPossessMoney(),
                      _mstConst->GetValueLong("DISPLAY_LIMIT_COIN"));
    ResetPlacements(true);
    _list->RequestChangeListUI();
}

// Tabs, sorting and details

void TrainingSelectMaterialPresenter::OnSelectedPlacementTab(int index) {
    ui::PlaySystemSe("sys_tab");
    _list->SelectTab(static_cast<DioramaPlacementType>(index));
    SetGuideBalloonMessage();
    _list->RequestResetListUI();
    _list->UpdateSortedOrFilteredButton();
    UpdateAllRankUpButtonState();
}

void TrainingSelectMaterialPresenter::OnSortSelected() {
    AsyncFlow::Run(Sort(), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}
Task<> TrainingSelectMaterialPresenter::Sort() {
    if (!co_await _sortDialogPlayer->PlayAsync(_viewController)) co_return;
    _list->RequestResetListUI();
    _list->UpdateSortedOrFilteredButton();
}

void TrainingSelectMaterialPresenter::OnItemSelected(int index) {
    const auto icon = _list->IconOf(_list->UniqueIdAt(index));
    if (icon)
        ShowSimpleDetail(UIDiffStatusModelCreator::ConvertStatusModel(*icon), icon->DioramaPlacementType(),
                         icon->UniqueId);
}
void TrainingSelectMaterialPresenter::OnSelectedGroundAnchor(Anchor anchor) {
    const auto placement = anchor ? _selection->PlacementAt(anchor->Order()) : nullptr;
    if (placement)
        ShowSimpleDetail(UIDiffStatusModelCreator::ConvertStatusModel(placement), placement->Info().Type,
                         placement->Info().TargetUniqueId);
}

// While the panel is open, his model and his icon stand out. Who stands on the ground can be taken back.
void TrainingSelectMaterialPresenter::ShowSimpleDetail(data::UIDiffStatusModel status,
                                                       DioramaPlacementType type, std::string uniqueId) {
    const auto mark = [this, uniqueId](SimpleDetailViewer::Disposables& marks) {
        if (const auto placement = _selection->PlacementAt(_selection->OrderOf(uniqueId))) {
            marks.push_back(placement->SetModelLayer(Layers::Selection));
            marks.push_back(Layout()->OfferTakeBack([this, uniqueId] {
                _simpleDetailViewer->Hide();
                TakeBack(uniqueId);
            }));
        }
        _list->SetViewed(uniqueId);
        marks.push_back(OnRelease([list = Ptr<TrainingMaterialList>(_list)] {
            if (list) list->SetViewed({});
        }));
    };
    _simpleDetailViewer->Show(
        std::move(status), [this, type, uniqueId] { return OpenStatusDetail(type, uniqueId); }, mark);
}

Task<> TrainingSelectMaterialPresenter::OpenStatusDetail(DioramaPlacementType type, std::string uniqueId) {
    co_await _statusDetailPlayer->PlayFromUserData(_viewController, type, uniqueId, false, false);
    _list->RequestChangeListUI();
}

}  // namespace game::screens
