/*
 * Fills the plan of a survey and carries out what the player decides there: another difficulty,
 * another team, the start or the deletion. OnInitialize sets up the layout from the tapped
 * dungeon's record; later changes redraw only the parts that depend on them. OnBattleStart checks
 * cost, team and inventory in that order, then the plan closes while the battle is requested. The
 * chosen difficulty is shared state: it selects the enemy icons, sets a free quest's level and
 * goes along to the battle. A start refused for stamina or expiry, like a failed deletion, ends in
 * a reboot.
 */
#include "screens/survey/WorldMapSurveyPlanPresenter.h"

#include "data/master/ConstAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/EventRows.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserFormations.h"
#include "data/user/UserManager.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "platform/record/Records.h"
#include "platform/task/Waits.h"
#include "screens/routing/DungeonStartErrors.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/survey/ClueIcons.h"
#include "screens/survey/UILayoutSurveyPlan.h"
#include "screens/worldmap/SurveyServices.h"
#include "services/IAppService.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/map/HarvestFestivalGetter.h"
#include "usecases/map/QuestStartConstraintChecker.h"
#include "usecases/map/SurveyUseCases.h"
#include "world/common/CharacterUtility.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IWorldMapDungeonPresenter.h"

namespace game::screens {

static const data::UserParameter& Parameter() { return data::UserManager::GetInstance()->Parameter.value(); }

const WorldMapSurveyPlanPresenter::Dungeon& WorldMapSurveyPlanPresenter::UserDungeon() const {
    return _args->WorldMapSurveyPlanParam.WorldMapDungeonPresenter->UserDungeon();
}
// None once it has closed: what there is to tell then lies over everything.
Ptr<ui::RZUIViewController> WorldMapSurveyPlanPresenter::Screen() const {
    const Ptr<WorldMapSurveyPlanViewController> screen = _viewController;
    return screen && screen->IsViewLoaded() ? screen : nullptr;
}
void WorldMapSurveyPlanPresenter::Run(Task<> task) {
    AsyncFlow::Run(std::move(task), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

void WorldMapSurveyPlanPresenter::OnInitialize() {
    _token = _viewController->ViewToken();
    const auto& userDungeon = *UserDungeon();
    const auto layout = _viewController->Layout();
    const auto plan = _surveyPlanTranslator->CreateSurveyPlanViewModel(userDungeon);
    _dungeonName = plan.Title;
    _questStartConstraintChecker->SetDungeon(userDungeon);
    layout->SetUpConstraint(_questStartConstraintChecker->ConstraintModel());
    layout->SetUp(plan, userDungeon);
    // Comes before the photo and the enemies: for a free quest it rewrites Level in the record
    // from which the photo's model is made, and it sets the difficulty that the enemy icons are
    // loaded for.
    ShowSelectedDifficulty(userDungeon.DifficultyLevel);
    layout->SetUpPhoto(_surveyPlanTranslator->CreatePhotoViewModel(userDungeon));
    RestartPopEnemies();
    layout->SetClueHistories(
        _clueIconViewModelCreator->CreateClueIconViewModel(userDungeon, userDungeon.SelectClueHistories));
    layout->PlayShow();
    // At the opening there is no earlier team, so -1 stands in place of its index.
    _viewController->ChangeTeam(true, -1, _userFormations->GetCurrentIndex());
    _worldMapSurveyPlanUseCase->SetupUpdateSurveyButton(_viewController->View(), [this] { ShowCost(); });

    const auto* event =
        _mstEventSummaries->Get(_timeProvider->TimeOffset(), data::EnumEventSummaryType::Harvest);
    if (event) {
        _eventItemId = _mstEventHarvestFestivalItemDrop->GetDropItemId(event->Id, userDungeon.WorldMapAreaId,
                                                                       userDungeon.WorldMapSectionId);
    }
    // The id is empty without a harvest event or when GetDropItemId gives none; the rate is then
    // shown as 0 at once. Otherwise it follows when the item has been created.
    if (_eventItemId.empty()) {
        ShowEventItemRate();
    } else {
        Run(SetUpEventItem());
    }
}

void WorldMapSurveyPlanPresenter::OnUnload() {
    // Stops a load of enemy icons still under way, so that it doesn't go on to fill a layout that
    // is being unloaded.
    _popEnemies.Cancel();
    _worldMapManager->DisposeCapture(_worldMapManager->SelectedDungeonCapture());
}

void WorldMapSurveyPlanPresenter::ShowCost() {
    _viewController->Layout()->SetCostQuantity(_dungeonStaminaCostProvider->GetDungeonCostParameter(
        _args->WorldMapSurveyPlanParam.WorldMapDungeonPresenter));
}

// Difficulty

void WorldMapSurveyPlanPresenter::ShowSelectedDifficulty(int dungeonDifficultyLevel) {
    const auto& userDungeon = *UserDungeon();
    const auto selection = _difficultySelectionController->CreateSelectionDataWithUserDungeonLevel(
        Parameter().DifficultyLevel, dungeonDifficultyLevel, userDungeon.DungeonType, userDungeon.InCloud);
    // The level in the controller's answer is kept, not the one asked for, so that screen, icons
    // and battle agree even if the two differ.
    _selectedDifficultyLevel = selection.SelectedLevel;
    _viewController->Layout()->SetDifficultySelection(selection);
    if (userDungeon.IsFreeQuest()) UpdateFreeQuestLevel();
}

void WorldMapSurveyPlanPresenter::OnDifficultySelected(int selectedLevel) {
    _difficultySelectionController->SaveDifficultySelection(selectedLevel, Parameter().DifficultyLevel);
    ShowSelectedDifficulty(selectedLevel);
    RestartPopEnemies();
}

// The battle is given the level as well.
void WorldMapSurveyPlanPresenter::UpdateFreeQuestLevel() {
    // A reference to the player's own record, so the new Level also reaches the copy that
    // InternalStartInGame hands to the battle.
    auto& userDungeon = *UserDungeon();
    const auto& list = _mstWorldMapSections->Get(userDungeon.WorldMapSectionId)->AddDungeonLevelList;
    int added = 0;
    if (!list.empty()) {
        // The list is a JSON object from difficulty to extra levels. With {"2": 10}, difficulty 2,
        // a base of 30 and rank 3 the level is 30 + 10 + 3 = 43. A difficulty without an entry
        // adds 0, as does an empty list.
        const auto levels = ReadJson<std::map<std::string, int>>(list);
        const auto found = levels.find(std::to_string(_selectedDifficultyLevel));
        if (found != levels.end()) added = found->second;
    }
    const auto base = _mstWorldMapAreas->Get(userDungeon.WorldMapAreaId)->BaseDungeonLevel;
    // Summed from the area's base and not from the old Level, so choosing again and again doesn't
    // pile levels up.
    userDungeon.Level = static_cast<int>(base) + added + userDungeon.Rank;
    _viewController->Layout()->UpdatePhotoLevel(userDungeon.Level);
}

void WorldMapSurveyPlanPresenter::RestartPopEnemies() {
    // Goes through _popEnemies so that a load for the previous difficulty gives way. Otherwise a
    // slow older load could put its icons over the newer ones.
    AsyncFlow::CancellableTaskRun(
        _popEnemies, [this](CancellationToken latest) { return SetUpPopEnemies(latest); }, _token);
}

Task<> WorldMapSurveyPlanPresenter::SetUpPopEnemies(CancellationToken token) {
    const auto layout = _viewController->Layout();
    // Cleared before the load, so that the previous difficulty's icons don't stay while it runs or
    // after it fails.
    layout->ClearPopEnemies();
    try {
        const auto icons = co_await _surveyPlanTranslator->CreatePopEnemyIcons(
            *UserDungeon(), _selectedDifficultyLevel, token);
        co_await layout->SetPopEnemyIcons(icons, token);
    } catch (...) {
        // The survey can begin without the icons.
    }
}

// The team

void WorldMapSurveyPlanPresenter::OnChangeTeam(bool isLeft, int index) {
    auto& teams = _userFormations->GetUserFormationData();
    // The new index is stored before the rate is worked out for the current team. Going from team
    // 0 to team 2, origin becomes 0 and the view gets 0 and 2.
    const int origin = std::exchange(teams.CurrentIndex, index);
    _viewController->ChangeTeam(isLeft, origin, index);
    ShowEventItemRate();
}

Task<> WorldMapSurveyPlanPresenter::SetUpEventItem() {
    co_await _viewController->Layout()->CreateEventItem(_mstItems->Get(_eventItemId)->IconId);
    ShowEventItemRate();
}

void WorldMapSurveyPlanPresenter::ShowEventItemRate() {
    const double rate = GetTeamEventItemRate();
    // The flag is true only for a real gain: a rate of 1.2 sets it, while 1 does not, nor does the
    // 0 of a place without such an item.
    _viewController->Layout()->SetHarvestFestivalItemRate(
        world::CharacterUtility::ConvertBonusRateToString(rate), rate > 1);
}

double WorldMapSurveyPlanPresenter::GetTeamEventItemRate() const {
    const auto team = _userFormations->GetCurrentFormation();
    if (_eventItemId.empty()) return 0;
    // Looked up anew each time, so if the festival ends while the plan is open, an empty event id
    // is passed.
    const auto* event =
        _mstEventSummaries->Get(_timeProvider->TimeOffset(), data::EnumEventSummaryType::Harvest);
    return _harvestFestivalGetter->GetTotalEventItemBonusRate(event ? event->Id : "",
                                                              team ? *team : data::UserFormation::Empty);
}

// The start

bool WorldMapSurveyPlanPresenter::OnBattleStart() {
    // The first check that fails shows its window and ends the attempt; the later ones are not
    // reached. True means only that the start was set going, as StartInGame may still be running.
    const auto cost = _dungeonStaminaCostProvider->GetDungeonCostParameter(
        _args->WorldMapSurveyPlanParam.WorldMapDungeonPresenter);
    if (!cost.IsEnough()) {
        AsyncFlow::Run(ShowStaminaNonEnoughDialog());
        return false;
    }
    if (HasEmptyTeam()) {
        AsyncFlow::Run(_commonConfirmDialogPlayer->PlayConfirmDialogAsync(
            _viewController, Localization::Get("cmn_dungeon_formation_empty")));
        return false;
    }
    if (!IsCanStartWithInInventoryLimit()) {
        AsyncFlow::Run(ShowOverInventoryLimitDialog());
        return false;
    }
    ui::PlaySystemSe("start_survey");
    Run(StartInGame());
    return true;
}

bool WorldMapSurveyPlanPresenter::HasEmptyTeam() const {
    const auto team = _userFormations->GetCurrentFormation();
    return !team || team->IsEmptyPlacement();
}

Task<> WorldMapSurveyPlanPresenter::StartInGame() {
    // OnUnload disposes the selected dungeon's capture when the plan goes, so the battle has to be
    // given it first.
    _worldMapManager->MoveDungeonCaptureToBattle();
    // The guard is kept in a local variable and so lasts until both tasks below are done.
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    co_await wait::All(_viewController->CloseSurveyPlan(), InternalStartInGame());
}

// What the server refuses for these reasons begins the game anew, since its numbers differ from the player's.
Task<> WorldMapSurveyPlanPresenter::InternalStartInGame() {
    const auto cost = _dungeonStaminaCostProvider->GetDungeonCostParameter(
        _args->WorldMapSurveyPlanParam.WorldMapDungeonPresenter);
    // A copy, so that setting UseStamina to 0 leaves the player's record as it is.
    data::UserDungeon dungeon = *UserDungeon();
    if (cost.UseQuantity == 0) dungeon.UseStamina = 0;  // a lesson's gift holds
    if (_args->WorldMapSurveyPlanParam.OnBattleStart) _args->WorldMapSurveyPlanParam.OnBattleStart();
    const auto rates = _mstConst->GetValueConvertedJson<SurveyPointComboRates>("SURVEY_POINT_COMBO_RATE");
    // co_await is not allowed inside a catch block, so the reason is noted there and the dialogs
    // follow after it.
    enum class Refusal { None, Stamina, Expired };
    Refusal refusal = Refusal::None;
    try {
        co_await _worldMapWireFrame->ToInGameForAdventure(dungeon, rates, _selectedDifficultyLevel, {});
    } catch (const NotEnoughStaminaException&) {
        refusal = Refusal::Stamina;
    } catch (const DungeonExpiredException&) {
        refusal = Refusal::Expired;
    }
    if (refusal == Refusal::None) co_return;
    if (refusal == Refusal::Stamina) {
        co_await ShowStaminaNonEnoughDialog();
    } else {
        co_await _commonConfirmDialogPlayer->PlayConfirmDialogAsync(
            nullptr, data::UIDialogModel{.Type = data::DialogButtonType::Confirm,
                                         .Message = Localization::Get("dlg_mes_already_invalid_quest"),
                                         .ButtonTexts = {Localization::Get("cmn_mes_ok")}});
    }
    _appInterface->Reboot();
}

// Stamina can be had at once, so that window isn't waited for.
// The server may refuse when the plan has closed.
Task<> WorldMapSurveyPlanPresenter::ShowStaminaNonEnoughDialog() {
    if (UserDungeon()->IsShareQuest) {
        return _staminaNotEnoughDialogPlayer->PlayDialogAsync(Screen(), "cmn_dungeon_non_enough_share_ticket",
                                                              nullptr);
    }
    if (!Screen())
        return _staminaNotEnoughDialogPlayer->PlayDialogAsync(nullptr, "cmn_dungeon_non_enough_stamina",
                                                              nullptr);
    Run(_homeWireFrame->ToStaminaRecover(Screen(), _token, true));
    return {};
}

// Deletion

void WorldMapSurveyPlanPresenter::OnDeleteDungeon() { Run(DeleteDungeon()); }

Task<> WorldMapSurveyPlanPresenter::DeleteDungeon() {
    using namespace data;
    // The presenter and a copy of the record are taken up front, because both are still needed
    // after the removal, when the player's record may be gone.
    const auto dungeonPresenter = _args->WorldMapSurveyPlanParam.WorldMapDungeonPresenter;
    const data::UserDungeon userDungeon = *UserDungeon();
    const bool isRewarded = !userDungeon.IsShareQuest;
    // A shared quest gives nothing back, so the dialog gets a null item and a count of 0.
    const auto* item =
        isRewarded ? _mstItems->Get(_mstConst->GetValueString(MstConstKeyDef::REMOVE_QUEST_ADD_ITEM_ID))
                   : nullptr;
    const int count = isRewarded ? _mstConst->GetValue(MstConstKeyDef::REMOVE_QUEST_ADD_ITEM_COUNT) : 0;
    const bool isConfirmed = co_await _removeDungeonYesNoDialogPlayer->PlayDialogAsync(
        _viewController, _dungeonName, item, count, _token);
    if (!isConfirmed) co_return;

    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto result = co_await _worldMapSurveyPlanUseCase->RemoveDungeon(userDungeon, _token);
    // Lets go of the touch guard before the failure dialog, which the player has to be able to
    // answer.
    loading = nullptr;
    if (!result.IsSuccess()) {
        co_await _commonConfirmDialogPlayer->PlayConfirmDialogAsync(
            _viewController, Localization::Get("dlg_mes_quest_update"));
        _appInterface->Reboot();
        co_return;
    }
    const auto manager = ui::GameUIManager::GetInstance();
    manager->Hide().Forget();
    // Shows the interface again when the coroutine ends, also when the animation throws.
    const auto show = OnRelease([manager] { manager->Show(); });
    _viewController->CloseSurveyPlan().Forget();
    co_await _worldMapManager->PlayDisappearDungeon(userDungeon);
    _worldMapManager->DestroyDungeonPresenter(dungeonPresenter);
}

}  // namespace game::screens
