/*
 * Turns rows of master data into area controllers in the scene and tracks which of them are open.
 * Loads go through LoadWorldMapArea, which answers from WorldMapAreaControllerMap, joins a load
 * under way in _loads, or starts a new one. CreateAndRegisterWorldMap adds the last step,
 * switching the area on and putting it on the quest grid, while RemoveArea undoes just that step.
 * GetDiffArea compares the open rows with the active controllers and so tells which of the two an
 * area needs.
 */
#include "world/manager/WorldMapAreaList.h"

#include <algorithm>

#include "assets/loader/ResourceLoader.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "net/serialize/TimeProvider.h"
#include "world/manager/IWorldMapQuestGrid.h"
#include "world/manager/IWorldMapRoot.h"
#include "world/map/DungeonController.h"
#include "world/map/LandmarkController.h"
#include "world/map/WorldMapAreaController.h"
#include "world/map/WorldMapContracts.h"

namespace game::world {

// ---- Open or not

bool WorldMapAreaList::IsOpenWorldMapArea(const std::string& areaId) const {
    // An area that lacks either date stays closed, even if its secret condition is met.
    const auto* area = areaId.empty() ? nullptr : MstWorldMapAreas->Get(areaId);
    return area && !area->IsEmpty() && area->StartAt && area->EndAt && IsSatisfySecretAreaCondition(*area) &&
           area->IsValidDateTime(TimeProvider->TimeOffset());
}

bool WorldMapAreaList::IsSatisfySecretAreaCondition(const data::WorldMapArea& area) const {
    using Type = data::EnumSecretAreaConditionType;
    const auto* condition = MstSecretAreaCondition->GetByAreaId(area.WorldMapAreaId);
    // Areas without a condition aren't secret, so nothing holds them back here.
    if (!condition || condition->IsEmpty()) return true;
    if (condition->Type == Type::ClearQuest) {
        const auto& parameter = data::UserManager::GetInstance()->Parameter;
        return UserDungeons->IsClearMainDungeon(condition->Value, parameter ? parameter->DifficultyLevel : 0);
    }
    // A condition of another type is never met, so its area stays closed.
    return condition->Type == Type::RegisterVignetteItem &&
           UserOrnaments->FirstOrDefaultByOrnamentId(condition->Value);
}

WorldMapAreaDiff WorldMapAreaList::GetDiffArea() const {
    WorldMapAreaDiff diff;
    for (const auto& row : MstWorldMapAreas->GetAll()) {
        const auto area = GetWorldMapArea(row.WorldMapAreaId);
        // A loaded area that is switched off counts as additional too, so one that reopens is
        // reported again.
        if (IsOpenWorldMapArea(row.WorldMapAreaId) && !(area && area->IsActive()))
            diff.AdditionalAreaIds.push_back(row.WorldMapAreaId);
    }
    for (const auto& [id, area] : WorldMapAreaControllerMap) {
        // This goes through the controllers, not the rows, so an area whose row is gone is found
        // as well: its lookup fails and it counts as closed.
        if (area && area->IsActive() && !IsOpenWorldMapArea(id)) diff.RemoveAreaIds.push_back(id);
    }
    return diff;
}

// ---- Loading

Task<> WorldMapAreaList::InitWorldMapAreas(CancellationToken token) {
    WorldMapAreaControllerMap.Clear();
    // Cleared so that the first area to finish loading becomes the current one.
    _currentWorldMapArea = nullptr;
    std::vector<Task<>> tasks;
    for (const auto& row : MstWorldMapAreas->GetAll()) {
        if (IsOpenWorldMapArea(row.WorldMapAreaId))
            tasks.push_back(CreateAndRegisterWorldMap(row.WorldMapAreaId, token));
    }
    co_await wait::All(std::move(tasks));
}

Task<> WorldMapAreaList::CreateAndRegisterWorldMap(std::string areaId, CancellationToken token) {
    if (token.IsCancellationRequested() || areaId.empty()) co_return;
    const auto area = co_await GetOrCreateWordMapArea(areaId, token);
    if (!area || token.IsCancellationRequested()) co_return;
    // Asked after the wait, as the area may have closed while it loaded. It is then kept, but
    // switched off and taken off the grid.
    const bool isOpen = IsOpenWorldMapArea(areaId);
    area->SetActive(isOpen);
    if (isOpen) {
        WorldMapQuestGridRegister->RegisterArea(area);
    } else {
        WorldMapQuestGridRegister->RemoveArea(area);
    }
}

Task<WorldMapAreaRef> WorldMapAreaList::GetOrCreateWordMapArea(std::string areaId, CancellationToken token) {
    const auto area = co_await LoadWorldMapArea(areaId, token);
    // Gives the map a current area before any position has been looked up; later loads don't
    // replace it.
    if (area && !_currentWorldMapArea) _currentWorldMapArea = area;
    co_return area;
}

Task<std::vector<WorldMapAreaRef>> WorldMapAreaList::PreLoadWorldMapArea(std::vector<std::string> areaIds,
                                                                         CancellationToken token) {
    std::vector<Task<WorldMapAreaRef>> loads;
    // Closed areas load as well, and this neither switches them on nor registers them.
    for (const auto& id : areaIds) loads.push_back(LoadWorldMapArea(id, token));
    return wait::All(std::move(loads));
}

// Whoever asks while it loads waits for the same one.
Task<WorldMapAreaRef> WorldMapAreaList::LoadWorldMapArea(std::string areaId, CancellationToken token) {
    if (token.IsCancellationRequested() || areaId.empty()) co_return nullptr;
    if (const auto known = GetWorldMapArea(areaId)) co_return known;
    const auto* running = _loads.Find(areaId);
    if (running && !running->IsCompleted()) {
        const auto area = co_await *running;
        // A null may come from the first asker's cancelled token. If this caller's own token still
        // stands, it goes on to start a load of its own.
        if (area || token.IsCancellationRequested()) co_return area;
    }
    // Stored before the wait, so that the next asker finds it and joins in.
    const auto load = _loads.Set(areaId, Load(areaId, token));
    co_return co_await load;
}

Task<WorldMapAreaRef> WorldMapAreaList::Load(std::string areaId, CancellationToken token) {
    const auto* row = MstWorldMapAreas->Get(areaId);
    if (!row || row->IsEmpty()) co_return nullptr;
    const auto area = co_await CreateWorldMapAreaController(row->ModelName, token);
    // A cancelled load leaves no entry in the map, though its object may stay under the root,
    // where the next try finds it by name.
    if (!area || token.IsCancellationRequested()) co_return nullptr;
    // The object may have been found under the root with its controller already set up.
    if (!area->IsInitialized()) area->Initialize(areaId, WorldMapPositionSearcher, WorldMapResourceSource);
    WorldMapAreaControllerMap.Set(areaId, area);
    co_return area;
}

Task<WorldMapAreaRef> WorldMapAreaList::CreateWorldMapAreaController(std::string modelName,
                                                                     CancellationToken token) {
    const auto root = WorldMapRoot->WorldMapRoot();
    if (!root) co_return nullptr;
    auto object = root->Find(modelName);
    if (!object) {
        try {
            object =
                co_await assets::ResourceLoader::InstantiateAsset("Prefabs/World/" + modelName, root, token);
        } catch (const OperationCanceledException&) {
        }
        // Cancellation reaches the caller as null, not as an exception; other exceptions pass
        // through.
        if (!object) co_return nullptr;
        // Find looks for this name, so the next call can reuse the object.
        object->SetName(modelName);
    }
    const auto area = object->GetComponentInChildren<WorldMapAreaController>(true);
    co_return area ? area : object->AddComponent<WorldMapAreaController>();
}

Task<Ptr<DungeonCloudLocator>> WorldMapAreaList::LoadDungeonCloudLocator(std::string areaId,
                                                                         std::string mainDungeonId,
                                                                         CancellationToken token) {
    if (areaId.empty() || mainDungeonId.empty()) co_return nullptr;
    const auto area = co_await LoadWorldMapArea(areaId, token);
    const auto marker = area ? area->GetDungeonController(mainDungeonId) : nullptr;
    co_return marker ? marker->DungeonCloudLocator() : nullptr;
}

void WorldMapAreaList::RemoveArea(const std::string& areaId) {
    if (const auto area = GetWorldMapArea(areaId)) {
        WorldMapQuestGridRegister->RemoveArea(area);
        // The controller stays in the map, so reopening needs no new load.
        area->SetActive(false);
    }
    UpdateCurrentWorldMapArea();
}

// ---- Questions

WorldMapAreaRef WorldMapAreaList::GetWorldMapArea(const std::string& areaId) const {
    const auto area = WorldMapAreaControllerMap.GetOr(areaId);
    return area ? area : nullptr;
}
Ptr<DungeonController> WorldMapAreaList::GetDungeon(const std::string& areaId,
                                                    const std::string& dungeonAssetKey) const {
    // Being loaded isn't enough: the master data must also give the area as available at this
    // time.
    const auto area = MstWorldMapAreas->GetAvailableArea(areaId, TimeProvider->TimeOffset())
                          ? GetWorldMapArea(areaId)
                          : nullptr;
    return area ? area->GetDungeonController(dungeonAssetKey) : nullptr;
}
std::vector<Ptr<LandmarkController>> WorldMapAreaList::GetLandmarks(const std::string& areaId) const {
    const auto area = GetWorldMapArea(areaId);
    return area ? area->LandmarkList() : std::vector<Ptr<LandmarkController>>();
}
Bounds WorldMapAreaList::GetAreaBounds(const std::string& areaId) const {
    const auto area = GetWorldMapArea(areaId);
    return area ? area->Bounds() : Bounds();
}

WorldMapAreaRef WorldMapAreaList::UpdateCurrentWorldMapArea(std::optional<Vector3> position) {
    const auto area = FindWorldMapAreaByPosition(position ? *position : UserShipPositionGetter->Position());
    if (area) _currentWorldMapArea = area;
    return _currentWorldMapArea ? _currentWorldMapArea : nullptr;
}
WorldMapAreaRef WorldMapAreaList::FindWorldMapAreaByPosition(const Vector3& position) const {
    // Height plays no part: only x and z pick the area.
    return WorldMapUtility::GetController<WorldMapAreaController>(position.x, position.z);
}

}  // namespace game::world
