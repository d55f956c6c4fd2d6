/*
 * Plans and carries out a rank-up of many characters or ornaments in one go. Play runs the stages
 * in order: Analyse picks bases and their materials on a worker thread, the player confirms, Raise
 * sends the plan to the server in batches, and the risen are shown. ShowWhile wraps both long
 * stages in a progress window fed by a shared atomic. Analyse changes no user data; that happens
 * in Raise, from the server's answers.
 */
#include "screens/training/AllRankUp.h"

#include <algorithm>

#include "framework/localization/Localization.h"
#include "platform/task/Waits.h"
#include "remote/economy/TrainingRemoteLogic.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/training/AllRankUpConfirm.h"
#include "screens/training/TrainingDialogs.h"
#include "usecases/common/FormationCheckers.h"
#include "usecases/training/BulkRankUpPlanner.h"
#include "usecases/training/TrainingIconsEntity.h"
#include "usecases/training/TrainingResults.h"
#include "world/common/CharacterUtility.h"

namespace game::screens {

Task<bool> AllRankUp::Play(Parent parent, DioramaPlacementType type) {
    const bool isCharacter = type == DioramaPlacementType::Character;
    // Shared, because Analyse fills the list through its own pointer while Play keeps another to
    // read it afterwards.
    const auto items = std::make_shared<Items>();
    // Atomic, since the worker thread writes the value while the window reads it.
    auto progress = std::make_shared<std::atomic<float>>(0.0f);
    co_await ShowWhile(Analyse(type, progress, items), progress, parent, "txt_all_rankup_analysis",
                       CompletionBehavior::AutoCloseAfterAnimation);
    if (items->empty()) {
        co_await _dialogs->PlayWarning(parent,
                                       Localization::Get(isCharacter ? "dlg_mes_warn_training_no_character"
                                                                     : "dlg_mes_warn_training_no_ornament"));
        co_return false;
    }
    // Only the materials are listed, not the bases: two items with 2 and 3 materials give five
    // ids. The confirmation shows those who will be used up.
    std::vector<std::string> materialIds;
    for (const auto& item : *items)
        materialIds.insert(materialIds.end(), item.MaterialIds.begin(), item.MaterialIds.end());
    const auto itemType =
        isCharacter ? usecases::AllRankUpItemType::Character : usecases::AllRankUpItemType::Ornament;
    if (!co_await _allRankUpConfirmOpener->OpenAllRankUpConfirm(parent, std::move(materialIds), itemType))
        co_return false;
    // A new counter, because the first one ends at 1 and the second window has to begin at 0.
    progress = std::make_shared<std::atomic<float>>(0.0f);
    // Raise gets a copy of the list, as the ids of the risen are still read from it below.
    co_await ShowWhile(Raise(type, *items, progress), progress, parent, "txt_all_rankup_progress",
                       CompletionBehavior::ShowButtonAndWait);
    std::vector<std::string> risenIds;
    for (const auto& item : *items) risenIds.push_back(item.BaseId);
    co_await _allRankUpConfirmOpener->ShowRisen(parent, std::move(risenIds), itemType);
    co_return true;
}

// The window goes with the work, also when that fails.
Task<> AllRankUp::ShowWhile(Task<> work, WorkProgress progress, Parent parent, std::string text,
                            CompletionBehavior completionBehavior) {
    co_await wait::Yield();
    auto window = *progress < 1 ? _allRankUpProgressViewOpener->Open(
                                      parent, progress, Localization::Get("txt_all_rankup"),
                                      Localization::Get(text), completionBehavior)
                                : Task<>();
    // The failure is kept and not handled in the catch block, where co_await is not allowed. The
    // window can thus be awaited on both paths.
    std::exception_ptr error;
    try {
        co_await std::move(work);
    } catch (...) {
        error = std::current_exception();
    }
    *progress = error ? c_failedWork : 1;
    // The final value, 1 or c_failedWork, is written before this await, because the counter is all
    // that tells the window that the work is over.
    co_await std::move(window);
    // Thrown again only after the window has ended, so Play stops: no question follows a failed
    // analysis, and no result a failed rank-up.
    if (error) std::rethrow_exception(error);
}

static data::RankUpItem ToRankUpItem(const data::UIPlacementIconModel& icon, bool isInFormation) {
    return {.ItemId = icon.MasterId,
            .Rank = icon.Rank,
            .Level = icon.Level,
            .Stats = usecases::BulkRankUpUtility::CalculateCharacterPower(icon),
            .IsExperienced = icon.Exp > 0,
            .AcquiredTicks = icon.CreatedAt.UtcDateTime().Ticks(),
            .CannotUseMaterial = !icon.CanUseMaterialForRankUp,
            .IsInFormation = isInFormation,
            .IsFavorite = icon.Favorite,
            .IsColorVariant = icon.IsColorDiff};
}

// The search goes on beside the game.
Task<> AllRankUp::Analyse(DioramaPlacementType type, WorkProgress progress, std::shared_ptr<Items> items) {
    // Kept for the whole method: the combinations name items by position, and position i in the
    // list built below is position i here.
    const auto icons = _trainingIconsEntity->GetItemIconModelList(type);
    std::vector<data::RankUpItem> all;
    for (const auto& icon : icons)
        all.push_back(ToRankUpItem(*icon, _formationMemberChecker->IsFormationMember(icon->UniqueId)));
    // The worker owns the moved list and its own pointer to the counter, so it touches nothing in
    // this frame. Progress is capped at 0.95, leaving 1 to ShowWhile: 0.5 stays 0.5, 1.0 becomes
    // 0.95.
    const auto combinations = co_await wait::OnWorker([all = std::move(all), progress] {
        return data::RankUpSelector::GetAllRankUpCombinations(
            all, [&](float value) { *progress = std::min(value, 0.95f); });
    });
    const auto rankOf = [&](const std::string& uniqueId) {
        const auto icon = std::ranges::find(icons, uniqueId, &data::UIPlacementIconModel::UniqueId);
        // An id that is not among the icons counts as rank 0.
        return icon == icons.end() ? 0 : (*icon)->Rank;
    };
    for (const auto& combination : combinations) {
        data::BulkRankUpItem item{.ItemType = icons[combination.BaseItem]->VignetteItemType(),
                                  .BaseId = icons[combination.BaseItem]->UniqueId};
        for (const size_t material : combination.MaterialItems)
            item.MaterialIds.push_back(icons[material]->UniqueId);
        const auto counts =
            world::RankUpCalculator::CalculateCountByRank(item.BaseId, item.MaterialIds, rankOf);
        item.CountByRank.assign(counts.begin(), counts.end());
        items->push_back(std::move(item));
    }
}

// The server gets a few at a time.
Task<> AllRankUp::Raise(DioramaPlacementType type, Items items, WorkProgress progress) {
    constexpr size_t c_batch = 5;
    // Twelve items go out as 5, 5 and 2, and only the third call has isLast set. Progress then
    // reads about 0.42, 0.83 and 0.95. Batches are awaited one by one, so when a later one fails
    // the earlier ones are already applied.
    for (size_t begin = 0; begin < items.size(); begin += c_batch) {
        const size_t end = std::min(begin + c_batch, items.size());
        co_await Raise(type, Items(items.begin() + begin, items.begin() + end), end == items.size());
        *progress = std::min(static_cast<float>(end) / items.size(), 0.95f);
    }
}

Task<> AllRankUp::Raise(DioramaPlacementType type, Items batch, bool isLast) {
    const auto response =
        co_await _trainingRemoteLogic->TrainingSuperBulkRankUpPost(std::move(batch), isLast);
    // The local data follow the server's answer and not the request, including which materials are
    // gone.
    _trainingResults->ReceivePictureBook(response, response.UserCharacters, response.UserOrnaments);
    _trainingResults->UpdateUserData(type, response.RemoveMaterialIds, response.UserFormations,
                                     response.UserParameter);
    // Both loops run for either type; an empty list simply changes nothing.
    for (const auto& character : response.UserCharacters) _trainingResults->Replace(character);
    for (const auto& ornament : response.UserOrnaments) _trainingResults->Replace(ornament);
    _homeContentMissionDataCache->UpdateIfMissionTriggerIsTraining();
}

}  // namespace game::screens
