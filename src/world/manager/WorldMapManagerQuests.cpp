/*
 * Turns the player's quest records into markers on the world map. SetupQuest handles one record:
 * it finds the area, places a quest that has no position, opens clouds for a main dungeon, sends
 * the record through an executor, stores the answer and gets or creates the marker.
 * InitializeQuestAll runs this for all records together and adjusts the positions once at the end,
 * while discovery and remembering handle a single record and make room only if the grid can't take
 * it. Storing a record yields the reference to use from then on, so later steps must not go on
 * with the earlier one.
 */
#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/user/UserDungeons.h"
#include "framework/core/CodeBlockObserver.h"
#include "platform/collection/Sort.h"
#include "world/manager/CloudManager.h"
#include "world/manager/IWorldMapQuestGrid.h"
#include "world/manager/NewDifficultyCloudUpdateSequence.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapDungeonPositionAdjuster.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/CloudChecker.h"
#include "world/map/CloudGetter.h"
#include "world/map/DungeonController.h"
#include "world/map/QuestDiscovererController.h"
#include "world/map/WorldMapAreaController.h"
#include "world/map/WorldMapContracts.h"

namespace game::world {

using data::UserDungeon;

// ---- All at the start

Task<> WorldMapManager::InitializeQuestAll(CodeBlockObserver& observer, CancellationToken token) {
    observer.AddMarker("3-1-4-1 Start");
    auto dungeons = _userDungeons->GetAllDungeons();
    // Main dungeons come first and the sort is stable, so side A, main B, side C becomes B, A, C.
    // SetupAll lists the pending ids in this order.
    StableSort(dungeons,
               [](const auto& a, const auto& b) { return a->IsMainDungeon() > b->IsMainDungeon(); });
    // Areas are assigned before the setup because SetupQuest gives up on a record whose area isn't
    // found.
    AssignAreas(dungeons);
    AppearedUserDungeonList.clear();
    // Filled before SetupAll, so it holds the quests that already had a position, not those that
    // get one during this run.
    std::ranges::copy_if(dungeons, std::back_inserter(AppearedUserDungeonList),
                         [](const auto& dungeon) { return dungeon->IsFixedPosition(); });
    observer.AddMarker("3-1-4-3 setupUserDungeon");

    co_await SetupAll(dungeons, token);
    // Has to follow the setup, since it looks up the markers that exist and passes over records
    // without one.
    AdjustDungeonPosition(dungeons, token);
    FreeQuestSetup();
    observer.AddMarker("3-1-4-4 freeQuestSetup");
}

// The areas of quests that pop up: where they are looked for, or around the ship.
void WorldMapManager::AssignAreas(std::vector<UserDungeonRef>& userDungeons) {
    auto current = WorldMapAreaList->UpdateCurrentWorldMapArea();
    // Stands in when there is no current area. If this finds none either, quests that would use it
    // keep the area they have.
    if (!current)
        current =
            WorldMapAreaList->FindWorldMapAreaByPosition(MstConst->GetLtoV3("LOGIN_INIT_SHIP_POSITION"));
    for (auto& dungeon : userDungeons) {
        // A dependent quest that isn't playable yet is treated apart: it gets the area around its
        // own centre, whether or not it is ready to pop up. Others are skipped until they are
        // ready and then get the current area.
        const bool isDependent = dungeon->IsDependentPopupQuest() && !dungeon->IsPlayable();
        if (!isDependent && !dungeon->IsPopupReady()) continue;
        const auto area = isDependent ? WorldMapAreaList->FindWorldMapAreaByPosition(data::LtoV3::ToVector3(
                                            dungeon->AutoPopupParameter->CenterPosition))
                                      : current;
        if (!area) continue;  // it keeps its own
        dungeon->WorldMapAreaId = area->WorldMapAreaId();
        // The list is the caller's own, so replacing the element makes the later steps work with
        // the stored record.
        dungeon = Store(*dungeon);
    }
}

// Keeps the record, and gives it as it is kept.
UserDungeonRef WorldMapManager::Store(const UserDungeon& userDungeon) {
    _userDungeons->UpdateUserDungeon(userDungeon);
    return _userDungeons->GetDungeonByUserDungeonId(userDungeon.UserDungeonId);
}

// One that fails ends all: the others would wait for it.
Task<> WorldMapManager::SetupAll(std::vector<UserDungeonRef> userDungeons, CancellationToken token) {
    // The destructor cancels on every way out, including an exception from wait::All, so tasks
    // still running are told to stop. The source is linked, so cancelling either the caller's
    // token or the manager's own reaches them too.
    struct Work {
        CancellationTokenSource source;
        ~Work() { source.Cancel(); }
    } const work{CancellationTokenSource::Linked(token, GetCancellationToken())};
    const auto executor =
        New<MultiSetDungeonInfoExecutor>(SetDungeonInfoRemoteLogic, MstConst, InitializeWaiter);
    // Holds the ids of quests whose setup hasn't finished. The executor's callback and the setup
    // tasks share ownership, so the list lives as long as one of them needs it.
    const auto pending = std::make_shared<std::vector<std::string>>();
    for (const auto& dungeon : userDungeons) pending->push_back(dungeon->ID());

    std::vector<Task<>> tasks;
    // The executor gets a function instead of a copy, so each call sees the list as it is then:
    // with three quests and one finished, it sees two ids.
    tasks.push_back(executor->StartMultiSetDungeonInfo(
        [pending]() -> const std::vector<std::string>& { return *pending; }, work.source.Token()));
    for (const auto& dungeon : userDungeons)
        tasks.push_back(SetupPending(dungeon, executor, pending, work.source.Token()));
    co_await wait::All(std::move(tasks));
}

Task<> WorldMapManager::SetupPending(UserDungeonRef userDungeon, Ref<ISetDungeonInfoExecutor> executor,
                                     std::shared_ptr<std::vector<std::string>> pending,
                                     CancellationToken token) {
    // Read now because the record is moved away in the next statement.
    const auto id = userDungeon->ID();
    co_await SetupQuestForInitialize(std::move(userDungeon), std::move(executor), std::move(token));
    // Also strikes out quests that ended without being sent, so the executor doesn't count on
    // them. After an exception this isn't reached, and the cancellation in SetupAll ends the rest.
    std::erase(*pending, id);
}

// ---- One

Task<SetupQuestResult> WorldMapManager::SetupQuest(UserDungeonRef userDungeon, bool isNeedSetDungeonInfo,
                                                   Ref<ISetDungeonInfoExecutor> executor,
                                                   CancellationToken token) {
    SetupQuestResult result;
    auto area = WorldMapAreaList->GetWorldMapArea(userDungeon->WorldMapAreaId);
    if (!area) co_return result;
    // A quest with this flag gets its marker at once, without being placed, opening clouds or
    // being sent.
    if (userDungeon->ForceShowDiscoveryFlag) {
        result.CreatedDungeonController = DungeonControllerCreator->GetOrCreateDungeonController(
            userDungeon, area, QueryDungeonInitializer());
        result.IsSuccess = true;
        co_return result;
    }

    // Placing can change both the record and the area, so what follows must use the area returned
    // here.
    if (!userDungeon->IsFixedPosition()) area = PlaceQuest(*userDungeon, area);
    std::vector<data::UserCloud> openedClouds;
    if (isNeedSetDungeonInfo && userDungeon->IsMainDungeon()) {
        result.HideCloudControllers = co_await OpenMainDungeonClouds(userDungeon->MainDungeonId, token);
        // Read after OpenMainDungeonClouds has registered its clouds as open, as this list goes
        // out with the record.
        openedClouds = CloudManager->GetHiddenCloud();
    }
    const bool isDiscoverer = userDungeon->IsDependentPopupQuest() && !userDungeon->IsPlayable();
    if (isNeedSetDungeonInfo) {
        // Placing found no position, so nothing is sent. The fresh result also drops the clouds
        // gathered above.
        if (!userDungeon->IsFixedPosition()) co_return SetupQuestResult();
        // A discoverer is shown from the record in hand. For the rest, the stored answer replaces
        // the record, and a missing answer ends the setup without success.
        if (!isDiscoverer)
            userDungeon = co_await PostSetDungeonInfo(userDungeon, executor, openedClouds, token);
        if (!userDungeon) co_return SetupQuestResult();
    }

    result.IsSuccess = true;
    if (isDiscoverer) {
        const auto discoverer =
            DungeonControllerCreator->GetOrCreateDependentPopupQuestDiscovererController(userDungeon, area);
        // A discoverer lying under a cloud is still created, but told that it is covered.
        if (discoverer && CloudChecker->IsValidCloud(userDungeon->VPosition()))
            discoverer->SetUnderCloudState(true);
        result.CreatedQuestDiscovererController = discoverer;
        co_return result;
    }
    const auto marker =
        DungeonControllerCreator->GetOrCreateDungeonController(userDungeon, area, QueryDungeonInitializer());
    // Awaited, so the marker is handed back only after its share display has been created.
    if (marker && userDungeon->IsShareQuest) {
        co_await ShareDungeonUICreator->Create(userDungeon->IsShareFriend, marker, GlobalResourceSource,
                                               marker, this, _worldCanvasContentParent, {});
    }
    result.CreatedDungeonController = marker;
    co_return result;
}

// Gives the area where it came to lie.
Ptr<WorldMapAreaController> WorldMapManager::PlaceQuest(UserDungeon& userDungeon,
                                                        const Ptr<WorldMapAreaController>& area) {
    constexpr float c_nearShip = 20;
    // The first case that fits decides: the quest's own centre and radius, then the popup search
    // circle, then a circle of 20 around the ship. A quest with popup parameters that is also
    // playable therefore uses its own circle. If none fits, the position stays as it was.
    if (const auto& parameter = userDungeon.AutoPopupParameter) {
        area->SetupQuestPositionIfNecessary(data::LtoV3::ToVector3(parameter->CenterPosition),
                                            static_cast<float>(parameter->Radius), userDungeon);
    } else if (userDungeon.IsPopupReady()) {
        area->SetupQuestPositionIfNecessary(_popUpDungeonSearchGetter->Center(),
                                            _popUpDungeonSearchGetter->Radius(), userDungeon);
    } else if (userDungeon.IsPlayable()) {
        area->SetupQuestPositionIfNecessary(_userShipPositionGetter->Position(), c_nearShip, userDungeon);
    }
    // The position may lie outside the area that was asked, so the area is looked up again from
    // it. The one passed in remains if there is none.
    const auto there = WorldMapAreaList->UpdateCurrentWorldMapArea(userDungeon.VPosition());
    return there ? there : area;
}

// Between the dungeon before and this one. Ships may go there at once, before the clouds have gone.
Task<CloudList> WorldMapManager::OpenMainDungeonClouds(std::string mainDungeonId, CancellationToken token) {
    const auto previousId = MstMainDungeons->GetPrevMainDungeonId(mainDungeonId);
    // Clouds that belong to a new difficulty are taken out here, so they are neither registered as
    // open nor returned. SetNewDifficultyClouds deals with them separately.
    const auto clouds = NewDifficultyCloudUpdateSequence->ExcludeNewDifficultyClouds(
        previousId, mainDungeonId,
        co_await CloudGetter->FindMainDungeonHideCloudsForMainDungeon(previousId, mainDungeonId, token));
    co_await NewDifficultyCloudUpdateSequence->SetNewDifficultyClouds(previousId, mainDungeonId);
    CloudManager->RegisterOpenClouds(clouds);
    co_await CloudManager->UpdateOpenCloudNavMesh(clouds, token);
    co_return clouds;
}

// Gives the record as stored from the answer, or null without an answer, in which case nothing is
// stored.
Task<UserDungeonRef> WorldMapManager::PostSetDungeonInfo(UserDungeonRef userDungeon,
                                                         Ref<ISetDungeonInfoExecutor> executor,
                                                         std::vector<data::UserCloud> userClouds,
                                                         CancellationToken token) {
    const auto answer = co_await executor->Execute(*userDungeon, std::move(userClouds), token);
    co_return answer ? Store(*answer) : nullptr;
}

// ---- On each occasion

Task<SetupQuestResult> WorldMapManager::SetupQuestForInitialize(UserDungeonRef userDungeon,
                                                                Ref<ISetDungeonInfoExecutor> executor,
                                                                CancellationToken token) {
    // Only quests without a position are sent. The record is copied rather than moved because the
    // argument beside it reads it, and the order in which arguments are evaluated isn't fixed.
    return SetupQuest(userDungeon, !userDungeon->IsFixedPosition(), std::move(executor), std::move(token));
}

Task<SetupQuestResult> WorldMapManager::SetupQuestForInitializeAndAdjustPosition(
    UserDungeonRef userDungeon, Ref<ISetDungeonInfoExecutor> executor, CancellationToken token) {
    auto result = co_await SetupQuestForInitialize(std::move(userDungeon), std::move(executor), token);
    if (result.IsSuccess && result.CreatedDungeonController)
        WorldMapDungeonPositionAdjuster->DoAdjustDungeonPositions({result.CreatedDungeonController}, token);
    // Stricter than SetupQuest, which can report success without a marker: here a marker or a
    // discoverer must exist.
    result.IsSuccess =
        result.IsSuccess && (result.CreatedDungeonController || result.CreatedQuestDiscovererController);
    co_return result;
}

// Differs from SetupQuestForRemember in sending the record and in refreshing what clouds hide
// afterwards.
Task<SetupQuestResult> WorldMapManager::SetupQuestForDiscovery(UserDungeonRef userDungeon,
                                                               CancellationToken token) {
    return SetupQuestApart(std::move(userDungeon), true, std::move(token));
}
Task<SetupQuestResult> WorldMapManager::SetupQuestForRemember(UserDungeonRef userDungeon,
                                                              CancellationToken token) {
    return SetupQuestApart(std::move(userDungeon), false, std::move(token));
}

// Those that it stands on make room.
Task<SetupQuestResult> WorldMapManager::SetupQuestApart(UserDungeonRef userDungeon, bool isNeedSetDungeonInfo,
                                                        CancellationToken token) {
    auto result = co_await SetupQuest(std::move(userDungeon), isNeedSetDungeonInfo,
                                      New<SingleSetDungeonInfoExecutor>(SetDungeonInfoRemoteLogic), token);
    const auto& marker = result.CreatedDungeonController;
    if (!result.IsSuccess) co_return result;
    // The new marker goes last, after those it overlaps: if it covers A and B, the adjuster gets
    // A, B and the new one. A discoverer has no marker here and skips this.
    if (marker && !_worldMapQuestGrid->CanSet(*marker)) {
        auto markers = _worldMapQuestGrid->GetOverlappedDungeonControllers(*marker);
        markers.push_back(marker);
        WorldMapDungeonPositionAdjuster->DoAdjustDungeonPositions(markers, token);
        // Success now depends on the marker still having a presenter after the adjustment.
        result.IsSuccess = marker && GetDungeonPresenter(*marker->UserDungeon());
    }
    if (isNeedSetDungeonInfo) {  // a discovery, even one that found no room, changes what clouds hide
        CreateLightpillar();
        HideQuestUnderCloud();
    }
    co_return result;
}

void WorldMapManager::AdjustDungeonPosition(std::vector<UserDungeonRef> userDungeons,
                                            const CancellationToken& token) {
    // Newest first: records created at 5, 9 and 7 are handed over as 9, 7, 5. The list is a copy,
    // so the caller's order is unchanged.
    StableSort(userDungeons, [](const auto& a, const auto& b) { return a->CreatedAt() > b->CreatedAt(); });
    std::vector<Ptr<DungeonController>> markers;
    for (const auto& dungeon : userDungeons) {
        if (const auto marker = GetDungeonPresenter(*dungeon))
            markers.push_back(Cast<DungeonController>(marker));
    }
    WorldMapDungeonPositionAdjuster->DoAdjustDungeonPositions(markers, token);
}

// Only hides, and never shows a marker again. Main dungeons are passed over and stay visible even
// under a cloud.
void WorldMapManager::HideQuestUnderCloud() {
    for (const auto& [areaId, area] : WorldMapAreaList->WorldMapAreaControllerMap) {
        if (!area) continue;
        for (const auto& [key, marker] : area->DungeonMap()) {
            if (marker && !marker->IsMainDungeon() &&
                CloudManager->IsValidCloudView(marker->GetTransform()->Position()))
                marker->SetActive(false);
        }
    }
}

// Only searches, within the popup circle, and doesn't move the marker. Without an area for the
// quest it gives a default vector.
Vector3 WorldMapManager::SearchPopupQuestPosition(const Ptr<DungeonController>& dungeonController) const {
    const auto dungeon = dungeonController->UserDungeon();
    const auto area = WorldMapAreaList->GetWorldMapArea(dungeon->WorldMapAreaId);
    if (!area) return {};
    return area->SearchMovablePosition(*dungeon, _popUpDungeonSearchGetter->Center(),
                                       _popUpDungeonSearchGetter->Radius());
}

}  // namespace game::world
