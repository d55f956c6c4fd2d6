/*
 * Brings areas, clouds and quests on the map in line with the player's progress, and separately
 * puts balloons over quests with unread stories. UpdateArea gathers the signs of change and calls
 * UpdateSecretAreas only if one of them is set. A removed quest leaves a flag in the notices,
 * which HomePresenter later turns into a dialog. The balloons hang on dungeon markers, so
 * UpdateArea has to run before UpdateFixedQuestBalloon.
 */
#include "screens/home/HomeMapUpdates.h"

#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "screens/worldmap/DungeonLabels.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "usecases/home/HomeUseCase.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapDungeonPositionAdjuster.h"
#include "world/manager/WorldMapManager.h"
#include "world/manager/WorldMapQuestGridModule.h"
#include "world/map/CloudChecker.h"
#include "world/map/CloudGetter.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/QuestUpdates.h"
#include "world/map/WorldMapNotices.h"
#include "world/map/WorldMapSelectDispatcher.h"

namespace game::screens {

Task<> HomeMapUpdates::UpdateArea(CancellationToken token) {
    const auto areas = _areas->GetDiffArea();
    for (const auto& id : areas.AdditionalAreaIds) co_await _areas->CreateAndRegisterWorldMap(id, token);
    for (const auto& id : areas.RemoveAreaIds) _areas->RemoveArea(id);
    const bool isQuestChanged = IsUpdateFixQuest();
    if (isQuestChanged || _homeUseCase->IsClearedEventAreaUnlockDungeonOnLastInGame() || areas.IsDiff())
        co_await UpdateSecretAreas(token);
}

bool HomeMapUpdates::IsUpdateFixQuest() {
    // Both sources are read and reset before they are combined. With || directly on the calls, a
    // changed list would hide the notifier, whose flag would then trigger a second update on the
    // next visit.
    const bool isListChanged = _fixedQuestChecker->IsChangedListHash();
    _fixedQuestChecker->UpdateListHash();
    const bool isNotified = _fixedQuestNotifier->IsFixQuestUpdate();
    _fixedQuestNotifier->Reset();
    return isListChanged || isNotified;
}

Task<> HomeMapUpdates::UpdateSecretAreas(CancellationToken token) {
    const bool hasNewClouds =
        _cloudChecker->IsUnlockedEventArea() && _cloudChecker->IsNeedUpdateRestrictCloud();
    // Stays empty without new clouds; the use case below is called all the same, since a quest or
    // area may have changed.
    std::vector<data::UserCloud> openClouds;
    if (hasNewClouds) {
        openClouds = co_await _cloudGetter->LoadOpenedUserClouds(
            _userDungeons->GetUserMainDungeonList(),
            data::UserManager::GetInstance()->Parameter->DifficultyLevel, token);
        // Adds the clouds that the furthest cleared dungeon is about to open: 3 opened and 2
        // upcoming ones make a list of 5. Duplicates aren't filtered out.
        if (const auto furthest = _userDungeons->GetMaxClearedDungeon()) {
            const auto next = co_await _cloudGetter->LoadWillOpenUserClouds(*furthest, token);
            openClouds.insert(openClouds.end(), next.begin(), next.end());
        }
    }
    const auto answer = co_await _homeUseCase->UpdateDungeonForSecretArea(std::move(openClouds), token);
    if (hasNewClouds) co_await _cloudManager->HideCloudUpperMainDungeon();
    co_await _worldMapManager->UpdateUserDungeonsView(token);
    co_await _worldMapManager->UpdateEventDungeonsView(token);
    // Comes after both dungeon views are updated, so that it works on the current markers.
    _positionAdjuster->DoAdjustDungeonPositions(_questGrid->GetAllDungeonController(), token);
    if (answer.IsRemoveQuest) _notices->NeedQuestUpdateConfirm = true;

    _worldMapManager->AllStopLightpillar();
    _worldMapManager->CreateLightpillar();
    _cloudChecker->RefreshRestrictCloudTime();
    co_await _cloudManager->UpdateRestrictClouds(true, token);
}

// Balloons

bool HomeMapUpdates::HasUnreadStory(const data::UserDungeon& dungeon) {
    // A story counts only if its id is set: a read Before story with an unread After story gives
    // true, two empty ids give false.
    return (!dungeon.BeforeRewardScenarioId.empty() && !dungeon.MarkAsReadBeforeScenario) ||
           (!dungeon.AfterRewardScenarioId.empty() && !dungeon.MarkAsReadAfterScenario);
}

Task<> HomeMapUpdates::UpdateFixedQuestBalloon(CancellationToken token) {
    for (const auto& dungeon : _userDungeons->GetAllDungeons()) {
        if (dungeon->IsClear() || dungeon->IsMainDungeon() || dungeon->IsShareQuest ||
            !dungeon->IsPlayable() || !HasUnreadStory(*dungeon))
            continue;
        const auto marker = _worldMapManager->GetDungeonPresenter(*dungeon);
        const auto locator = marker ? marker->UIModelTopLocator() : nullptr;
        if (!locator) continue;
        token.ThrowIfCancellationRequested();
        const auto balloon = co_await UILayoutFixedQuestBalloon::Create(
            locator->Position(), _worldMap->GetWorldMapCamera(), _worldCanvasContentParent);
        if (!balloon) continue;
        // The handler holds its own pointers to the selection and the marker rather than to this
        // object, so it doesn't depend on this object's life.
        balloon->SetOnTouch([selection = Ptr<world::IWorldMapSelectObjectDelegate>(_selection), marker] {
            selection->OnSelectDungeon(marker);
        });
        token.Register([balloon] {
            if (balloon) balloon->Dispose();
        });
    }
}

}  // namespace game::screens
