/*
 * Fills the material places automatically and runs a training from the button press to the closing
 * dialogs. Level-ups take what the batch dialog returns and rank-ups filter the player's icons;
 * both end in SetMaterials, which writes the selection and places the models. Execution reads that
 * selection, asks in a dialog and reaches PlayTrainingEffect, which opens the direction scene and
 * waits for its close callback. A cancelled or failed training leaves by exception, so the steps
 * after that wait need a success.
 */
#include "data/master/ConstAccessors.h"
#include "data/user/RankUpUtility.h"
#include "framework/localization/Localization.h"
#include "platform/collection/Sort.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/routing/ITrainingSceneWireFrame.h"
#include "screens/training/AllRankUp.h"
#include "screens/training/BatchSelection.h"
#include "screens/training/TrainingDialogs.h"
#include "screens/training/TrainingMaterialList.h"
#include "screens/training/TrainingPickup.h"
#include "screens/training/TrainingPreview.h"
#include "screens/training/TrainingSelectMaterialPresenter.h"
#include "screens/training/TrainingSelection.h"
#include "ui/effects/UIBlur.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/training/BulkRankUpPlanner.h"
#include "usecases/training/TrainingBulkRankUpRequester.h"
#include "usecases/training/TrainingIconsEntity.h"

// Choosing all materials at once, and having the training done.
namespace game::screens {

using data::TrainingType;
using data::UIUtility;

// Choosing

void TrainingSelectMaterialPresenter::OnBatchSelection() {
    AsyncFlow::Run(SelectMaterials(), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

// Without a base only a notice is played. Its text key is put together from parts: a character
// page for rank-ups gives batch_selection_alert_base_character_from_rank_up.
Task<> TrainingSelectMaterialPresenter::SelectMaterials() {
    if (_selection->CurrentSetBase)
        return IsRankUp() ? SelectMaterialsForRankUp() : SelectMaterialsForLevelUp();
    const auto type = _placementTypeGetter->GetCurrentDioramaPlacementType();
    return _dialogs->PlayNotice(
        _viewController, Localization::Get(std::string("batch_selection_alert_base_") +
                                           (type == DioramaPlacementType::Character ? "character" : "item") +
                                           (IsRankUp() ? "_from_rank_up" : "")));
}

Task<> TrainingSelectMaterialPresenter::SelectMaterialsForLevelUp() {
    const auto type = _list->SelectTabType();
    // The base belongs to another tab than the open one. The player may clear the selection, but
    // this call ends either way without opening the batch dialog.
    if (_selection->CurrentSetBase->DioramaPlacementType() != type) {
        if (co_await _dialogs->PlayResetWarningDialogAsync(_viewController)) ClearSelect();
        co_return;
    }
    if (_preview->IsMaxLevel()) {
        co_await TellThatLevelIsHighest();
        co_return;
    }
    const auto result = co_await _batchSelectionPlayer->PlayBatchSelectionAsync(_viewController, type);
    if (result.NeedApply) co_await SetMaterials(result.BatchSelectionExecuteResult);
}

// Other copies of the base that nobody needs, the weakest first.
Task<> TrainingSelectMaterialPresenter::SelectMaterialsForRankUp() {
    if (!co_await _dialogs->Ask(_viewController, Localization::Get("rank_up_material_auto_select")))
        co_return;
    // Read only after the answer, because the selection can change while the dialog is open.
    const auto base = _selection->CurrentSetBase;
    if (!base) co_return;
    auto copies = _trainingIconsEntity->GetItemIconModelList(base->DioramaPlacementType());
    // What stays can be spent on this base: the same MasterId and Rank, usable for rank-ups, and
    // not the base itself. For a base of rank 2, a rank 3 copy is dropped.
    std::erase_if(copies, [&](const Icon& icon) {
        return icon->UniqueId == base->UniqueId || icon->MasterId != base->MasterId ||
               icon->Rank != base->Rank || !icon->CanUseMaterialForRankUp;
    });
    // SetMaterials takes from the front, so this order decides who is spent. Equal powers keep
    // their list order.
    StableSort(copies, By([](const Icon& icon) {
                   return usecases::BulkRankUpUtility::CalculateCharacterPower(*icon);
               }));
    co_await SetMaterials(std::move(copies));
}

// As many as there are places for, but no more than the base needs.
Task<> TrainingSelectMaterialPresenter::SetMaterials(Icons materials) {
    // Former materials go first, or they would take up places meant for the new ones.
    DeleteCurrentSetMaterials();
    std::vector<Task<>> models;
    for (const auto& icon : materials) {
        // Asked again before each icon, since the last one may have filled the final place. With
        // three places and five icons, two are left out. The level limit stops only level-ups.
        if (_selection->IsMaxMaterial() || (!IsRankUp() && _preview->IsReachMaxLevel())) break;
        _selection->CurrentSetMaterialIdList.push_back(icon->UniqueId);
        ShowMaterialChange(icon->UniqueId, true);
        // The size after the push is the place number, so the first material gets 1. The tasks are
        // awaited together below, once the selection is complete.
        models.push_back(
            SetMaterialModel(icon->UniqueId, static_cast<int>(_selection->CurrentSetMaterialIdList.size())));
    }
    ShowGuides();
    co_await wait::All(std::move(models));
}
// The id comes by value because the coroutine still needs it after suspending. When no model is
// created, the material stays selected and nothing is placed.
Task<> TrainingSelectMaterialPresenter::SetMaterialModel(std::string materialId, int order) {
    const auto model =
        co_await _trainingDioramaCreator->CreatePlacement(materialId, _pickup->PickupRoot(), true, Token());
    if (model) co_await Place(model, order, Token());
}

// Training

void TrainingSelectMaterialPresenter::OnExecuteButtonClicked() {
    AsyncFlow::Run(Execute(), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}
void TrainingSelectMaterialPresenter::OnBulkRankUpButtonClicked() {
    AsyncFlow::Run(BulkRankUp(), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

// Callers keep the result in a local for the whole coroutine, so the footer stays locked through
// the dialogs.
AutoReleaseHandle TrainingSelectMaterialPresenter::LockFooter() const {
    const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter;
    return footer ? footer->ForceButtonInteractableAll(false) : nullptr;
}

Task<> TrainingSelectMaterialPresenter::Execute() {
    ui::PlaySystemSe("sys_pop_open");
    // One favorite among the materials stops the training before the footer is locked or the
    // screen blurred.
    for (const auto& id : _selection->CurrentSetMaterialIdList) {
        const auto icon = _list->IconOf(id);
        if (!icon || !icon->Favorite) continue;
        co_await _dialogs->PlayNotice(_viewController,
                                      Localization::Get(IsRankUp() ? "dig_mes_rank_up_warn_favorite"
                                                                   : "dig_mes_level_up_warn_favorite"));
        co_return;
    }
    const auto footer = LockFooter();
    const auto blur = _uiBlur->PlayUIBlur();
    // Awaited in both branches rather than returned, because the two handles above must live until
    // the training is over.
    if (IsRankUp()) {
        co_await RankUp();
    } else {
        co_await LevelUp();
    }
}

Task<> TrainingSelectMaterialPresenter::TellThatLevelIsHighest() {
    return _dialogs->PlayNotice(
        _viewController,
        Localization::Get("dig_mes_warn_lvmax", UIUtility::GetLocalizeNameFrom(TrainingType::Level)));
}

Task<> TrainingSelectMaterialPresenter::LevelUp() {
    if (_preview->IsMaxLevel()) {
        co_await TellThatLevelIsHighest();
        co_return;
    }
    // A copy, so the ids shown in the dialog are the ones trained, even if the selection changes
    // meanwhile.
    const auto materialIds = _selection->CurrentSetMaterialIdList;
    if (co_await _dialogs->PlayAsyncLevel(_viewController, _preview->CurrentTrainingRequireCoin(),
                                          materialIds, _selection->CurrentSetBaseUniqueId())) {
        co_await PlayTrainingEffect(materialIds, false);
        ShowGuides();
    }
}

Task<> TrainingSelectMaterialPresenter::TellThatMaterialsAreMissing() {
    return _dialogs->PlayWarning(
        _viewController, Localization::Get("dlg_rank_up_not_enough_material_message",
                                           UIUtility::GetLocalizeNameFrom(
                                               _placementTypeGetter->GetCurrentDioramaPlacementType())));
}

Task<> TrainingSelectMaterialPresenter::RankUp() {
    // A single rank-up needs its places full and aims one rank higher, from 3 to 4 for example.
    // The empty count list marks it as not bulk.
    if (!_selection->IsFullMaterialSlot(TrainingType::Rank)) return TellThatMaterialsAreMissing();
    return RankUp(_selection->CurrentSetMaterialIdList, _selection->CurrentSetBaseRank() + 1, {});
}

// The base, by as many ranks as the player's copies allow, or else everybody.
Task<> TrainingSelectMaterialPresenter::BulkRankUp() {
    ui::PlaySystemSe("sys_pop_open");
    const auto footer = LockFooter();
    const auto blur = _uiBlur->PlayUIBlur();
    if (!_selection->CurrentSetBase) {
        if (co_await _allRankUp->Play(_viewController, _list->SelectTabType())) OnAfterExecute();
        co_return;
    }
    using Planner = usecases::BulkRankUpExecutor;
    const auto plan = Planner::RankUp(usecases::BulkRankUpVignetteItemModel(*_selection->CurrentSetBase),
                                      Planner::MaxRank, *_bulkRankUpCandidateCollection);
    if (plan.HasEnoughMaterials) {
        co_await RankUp(plan.MaterialIds, plan.TargetRank, plan.RankUpCounts);
    } else {
        co_await TellThatMaterialsAreMissing();
    }
}

Task<> TrainingSelectMaterialPresenter::RankUp(Ids materialIds, int targetRank,
                                               std::vector<int> rankUpCounts) {
    const auto baseId = _selection->CurrentSetBaseUniqueId();
    const auto warning = co_await _dialogs->PlayAsyncRank(_viewController, materialIds, baseId);
    // A refusal ends here with nothing stored and without OnAfterExecute. Turning back at the
    // confirm scene below does run it.
    if (!warning) co_return;
    const auto type = _placementTypeGetter->GetCurrentDioramaPlacementType();
    const bool isBulk = !rankUpCounts.empty();
    // Taken before the training changes the base. A bulk run is judged by the rank it aims at, a
    // single one by the rank it starts from.
    const int highestBefore = isBulk ? targetRank : _selection->CurrentSetBaseRank();
    std::vector<usecases::TrainingRankUpItem> materials;
    for (const auto& id : materialIds) materials.push_back({id, type});
    // Must come before the confirm scene opens: the bulk request itself takes only a token, so the
    // requester has to hold the choice.
    _trainingBulkRankUpRequester->SetMaterialSelection({.Target = {baseId, type},
                                                        .Materials = std::move(materials),
                                                        .WarningText = *warning,
                                                        .IsBulkRankUp = isBulk,
                                                        .TargetRank = targetRank,
                                                        .RankUpCount = std::move(rankUpCounts)});
    if (co_await _trainingSceneWireFrame->ToRankUpConfirm(Token())) {
        const auto result = co_await PlayTrainingEffect(materialIds, isBulk);
        if (const auto& character = result.TargetCharacter)
            co_await _rankUpDialogs->PlayRankUpDialogAsync(_viewController, character->Rank, *character,
                                                           result.IsOpenedAreaPop);
        if (highestBefore >= data::RankUpUtility::HighRank)
            co_await _rankUpDialogs->PlayRankUpOverLimitDialogAsync();
    }
    OnAfterExecute();
}

Task<usecases::RankUpResultModel> TrainingSelectMaterialPresenter::PlayTrainingEffect(Ids materialIds,
                                                                                      bool isBulk) {
    // The close callback holds a copy that completes the same source, so it can be called long
    // after this coroutine has suspended.
    const CompletionSource<usecases::RankUpResultModel> closed;
    usecases::TrainingDirectionParameter parameter{
        .MaterialList = std::move(materialIds),
        .SelectTabType = _placementTypeGetter->GetCurrentDioramaPlacementType(),
        .TrainingType = _viewController->Arguments().TrainingType,
        .PickupId = _selection->CurrentSetBaseUniqueId(),
        .OnCloseAction =
            [closed](usecases::RankUpResultModel result) { closed.TrySetResult(std::move(result)); },
        .TrainingCoin = _preview->CurrentTrainingRequireCoin(),
        .TrainingExp = _preview->CurrentTrainingGainExp(),
        .IsTutorialRankUp = _tutorialFreeTrigger->IsActiveRankUp(),
        .IsTutorialLevelUp = _tutorialFreeTrigger->IsActiveLevelUp(),
    };
    co_await _trainingSceneWireFrame->ToDirection(std::move(parameter), isBulk);
    auto result = co_await wait::WithTokenResult(closed.Task(), Token());
    // Thrown as a cancellation so the callers stop at their await: LevelUp shows no guides, and
    // RankUp skips its dialogs and OnAfterExecute.
    if (!result.IsTrained) throw OperationCanceledException("The training has failed");
    RefreshTrained();
    co_return result;
}

}  // namespace game::screens
