/*
 * Works out which cells a player's progress opens. Cells are found in three ways: by index around
 * a point, by a sphere cast, or by the mediator between two dungeons. The Load methods for the
 * next dungeon look from the given one ahead, those for the current one look back to its
 * predecessor. LoadOpenedClouds goes through all given main dungeons, after loading their areas so
 * that GetDungeon can find the markers in them, and then drops duplicates and cells in closed
 * parts. The methods for user clouds turn the cells into records of indices.
 */
#include "world/map/CloudGetter.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/UserDungeon.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "framework/settings/GameConfigParam.h"
#include "framework/settings/GameConstants.h"
#include "net/serialize/TimeProvider.h"
#include "platform/navigation/NavMesh.h"
#include "platform/physics/Collider.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudChecker.h"
#include "world/map/CloudController.h"
#include "world/map/DungeonController.h"
#include "world/map/RestrictCloudBounds.h"
#include "world/map/WorldMapAreaController.h"
#include "world/movement/RaycastHelper.h"

namespace game::world {

using data::MainDungeon;
using data::UserCloud;
using data::UserDungeon;

namespace {

// A linear search that keeps the order in which cells were found. A cell already in the list is
// skipped.
void AddOnce(CloudList& clouds, const Ptr<CloudController>& cloud) {
    if (std::ranges::find(clouds, cloud) == clouds.end()) clouds.push_back(cloud);
}
void AddAll(CloudList& clouds, const CloudList& others) {
    clouds.insert(clouds.end(), others.begin(), others.end());
}
CloudList Distinct(const CloudList& clouds) {
    CloudList distinct;
    for (const auto& cloud : clouds) AddOnce(distinct, cloud);
    return distinct;
}
// Makes one case of two: a row that is missing and a row that is there but empty both become null,
// so callers test only once.
const MainDungeon* Filled(const MainDungeon* row) { return row && !row->IsEmpty() ? row : nullptr; }

}  // namespace

// ---- Cells at a place

void CloudGetter::CollectCloudOnTarget(CloudList& clouds, const Vector3& target, int leftMargin,
                                       int rightMargin, int bottomMargin, int topMargin) const {
    // Margins count cells and both ends are included: at x = 65 with cells of 20 the column is 3,
    // and a left margin of 1 with a right one of 0 takes columns 2 and 3. With all margins 0 only
    // the cell of the target is left.
    const int column = _cloudCalculator->ToWideHeightValue(target.x);
    const int row = _cloudCalculator->ToWideHeightValue(target.z);
    const auto& cells = _worldMapCloudMediator->CloudMap();
    for (int w = column - leftMargin; w <= column + rightMargin; ++w) {
        // Indices beyond the sea are possible near its edge; such columns and rows aren't in the
        // map and are passed over.
        const auto* rows = cells.Find(w);
        if (!rows) continue;
        for (int h = row - bottomMargin; h <= row + topMargin; ++h) {
            const auto* cloud = rows->Find(h);
            // Cells that are already open are left out, so the result holds only what can still be
            // opened.
            if (cloud && *cloud && (*cloud)->IsValid()) AddOnce(clouds, *cloud);
        }
    }
}

void CloudGetter::CollectHitBetweenSphere(CloudList& clouds, const Vector3& origin, const Vector3& target,
                                          float radius) const {
    constexpr int c_layers = Layers::MaskOf(Layers::NavigationLink) | Layers::MaskOf(Layers::Navigation);
    // Must live until the cast is done, as a collider that is off can't be hit. Its end switches
    // the colliders of all cells off again.
    const auto colliders = _cloudManipulator->EnableCloudCollider();
    const int count = RaycastHelper::GetHitCountBetweenSphere(origin, target, radius, 0, true, c_layers,
                                                              QueryTriggerInteraction::Collide);
    for (int i = 0; i < count; ++i) {
        // Each hit is moved out of the shared cache, so that the cache doesn't go on holding
        // objects of the scene after this search.
        const auto object = std::exchange(RaycastHelper::RaycastHitCache[size_t(i)], {}).GetSceneObject();
        // The two layers hold other things than clouds as well, so the tag is checked before the
        // component is looked up.
        const auto cloud =
            object && object->Tag() == TagName::CLOUD ? object->GetComponent<CloudController>() : nullptr;
        if (cloud) AddOnce(clouds, cloud);
    }
}

void CloudGetter::CollectDungeonUpperClouds(CloudList& clouds, const Vector3& pos) const {
    // Clouds float at a height of 5, so a cast from 10 straight down to 0 passes through them.
    // With the radius of a free ship it also catches neighbouring cells that a ship at the marker
    // would touch.
    constexpr float c_above = 10;
    const float radius = NavMesh::SettingsByIndex(NavMeshAgentTypeIndex::FREE_SHIP).agentRadius;
    CollectHitBetweenSphere(clouds, {pos.x, c_above, pos.z}, {pos.x, 0, pos.z}, radius);
}

CloudGetter::Points CloudGetter::GetNormalCloudLocators(const Ptr<DungeonCloudLocator>& locator) const {
    Points points;
    if (!locator) return points;
    for (const auto& place : locator->locatorList) {
        // A place whose cell lies in a closed part is dropped here; those cells open through
        // CollectRestrictCloudLocators.
        if (place && !_cloudChecker->IsValidRestrictCloud(place->Position()))
            points.push_back(place->Position());
    }
    return points;
}
void CloudGetter::CollectCloudLocators(Points& points, const Marker& marker) const {
    const auto more = GetNormalCloudLocators(marker->DungeonCloudLocator());
    points.insert(points.end(), more.begin(), more.end());
}

// Does nothing outside event areas or without a marker. Otherwise it takes the cells above the
// marker first and then those at its locators, each cell once.
void CloudGetter::CollectEventDungeonOpenClouds(CloudList& clouds, const UserDungeon& dungeon) const {
    const auto marker = dungeon.WorldMapAreaMasterData().EventAreaFlag ? GetDungeon(dungeon) : nullptr;
    if (!marker) return;
    CollectDungeonUpperClouds(clouds, marker->Transform()->Position());
    Points points;
    CollectCloudLocators(points, marker);
    for (const auto& point : points) CollectCloudOnTarget(clouds, point);
}

// The counterpart for dungeons that aren't main ones: only the cells above the marker open, and
// its locators aren't used. Secret areas and dungeons that can't be played yet add nothing.
void CloudGetter::CollectOtherDungeonOpenClouds(CloudList& clouds, const UserDungeon& dungeon) const {
    if (dungeon.IsMainDungeon() || !dungeon.IsPlayable() || dungeon.WorldMapAreaMasterData().IsSecret())
        return;
    if (const auto marker = GetDungeon(dungeon))
        CollectDungeonUpperClouds(clouds, marker->Transform()->Position());
}

// The cells of a closed part of the sea open with its season, for whoever may go there.
void CloudGetter::CollectRestrictCloudLocators(CloudList& controllers, const UserDungeon& userDungeon,
                                               int userDifficultyLevel) const {
    // All four must hold: it is a main dungeon, it is the one that unlocks the event area, it is
    // cleared at the given difficulty, and a season has begun. So among all dungeons of a player
    // only the trigger gets past this.
    if (!userDungeon.IsMainDungeon() ||
        !_cloudChecker->IsUnlockEventAreaTargetId(userDungeon.MainDungeonId) ||
        !_userDungeons->IsClearMainDungeon(userDungeon.MainDungeonId, userDifficultyLevel) ||
        !_cloudChecker->HasHideRestrictCloud()) {
        return;
    }
    // Duplicates are avoided only within found. A cell that is already in controllers is added
    // again, and LoadOpenedClouds sorts that out with Distinct.
    CloudList found;
    for (const auto& place : _restrictCloudLocatesGetter->GetList()) {
        if (place) CollectCloudOnTarget(found, place->Position());
    }
    AddAll(controllers, found);
}

// Tests the centre of each cell against the bounds as they are now, so a cell of a closed part
// stays in the list only once no bounds hold it any more.
void CloudGetter::RemoveRestrictClouds(CloudList& controllers) const {
    std::erase_if(controllers, [&](const auto& cloud) {
        return _cloudChecker->IsValidRestrictCloud(cloud->W(), cloud->H());
    });
}

// ---- Markers

std::string CloudGetter::GetMainDungeonAssetKey(const UserDungeon& dungeon) const {
    // Main dungeons are kept under their asset key and others under their id. A main dungeon
    // without a row falls back to its id as well.
    const auto* row = dungeon.IsMainDungeon() ? _mstMainDungeons->Get(dungeon.ID()) : nullptr;
    return row ? row->AssetKey : dungeon.ID();
}

CloudGetter::Marker CloudGetter::GetDungeon(const std::string& areaId,
                                            const std::string& dungeonAssetKey) const {
    // An area outside its time has no markers for this class, even if it is still loaded. An area
    // that the list doesn't have gives null too, so every caller has to test the marker.
    if (!_mstWorldMapAreas->GetAvailableArea(areaId, _timeProvider->TimeOffset())) return nullptr;
    const auto area = _worldMapAreaList->GetWorldMapArea(areaId);
    return area ? Marker(area->GetDungeonController(dungeonAssetKey)) : nullptr;
}
CloudGetter::Marker CloudGetter::GetDungeon(const UserDungeon& dungeon) const {
    return dungeon.IsEmpty() ? nullptr : GetDungeon(dungeon.WorldMapAreaId, GetMainDungeonAssetKey(dungeon));
}
CloudGetter::Marker CloudGetter::GetDungeon(const MainDungeon* mainDungeon) const {
    return Filled(mainDungeon) ? GetDungeon(mainDungeon->AreaId, mainDungeon->AssetKey) : nullptr;
}

// ---- Between main dungeons

Task<CloudList> CloudGetter::FindMainDungeonHideClouds(const MainDungeon* prevDungeon,
                                                       const MainDungeon* nextDungeon,
                                                       CancellationToken token) {
    // Either end may be null, which the callers rely on: NextOf gives null after the last dungeon,
    // and the answer is then an empty list.
    if (!Filled(prevDungeon) || !Filled(nextDungeon)) co_return CloudList();
    // After the last dungeon of all, the way begins somewhere else.
    const auto last = _mstConst->GetValueString("LAST_MAIN_DUNGEON_ASSET_KEY",
                                                GameConfigParam::DefaultConstLastMainDungeonAssetKey);
    const auto start =
        _mstConst->GetValueString("LAST_MAIN_DUNGEON_OPEN_CLOUD_START_ASSET_KEY",
                                  GameConfigParam::DefaultConstLastMainDungeonOpenCloudStartPositionAssetKey);
    // Only the start of the way is swapped, and only if the other row exists; otherwise the last
    // dungeon itself stays the start.
    if (prevDungeon->AssetKey == last) {
        if (const auto* other = Filled(_mstMainDungeons->Get(start))) prevDungeon = other;
    }
    const auto from = GetDungeon(prevDungeon), to = GetDungeon(nextDungeon);
    // A way needs both ends, so one missing marker means that nothing opens.
    if (!from || !to) co_return CloudList();

    Points points;
    CollectCloudLocators(points, from);
    CollectCloudLocators(points, to);
    // Set when the markers offer no places to go by, and for a next dungeon with number 1 even if
    // they do. With two places and number 2 it is false.
    const bool path = points.empty() || nextDungeon->MainDungeonNo == 1;
    co_return co_await _worldMapCloudMediator->CollectCloud(from->Transform()->Position(),
                                                            to->Transform()->Position(), points, path, token);
}

// The ids are taken by value because this is a coroutine: a reference could outlive the caller's
// string while the task waits.
Task<CloudList> CloudGetter::FindMainDungeonHideCloudsForMainDungeon(std::string prevDungeonId,
                                                                     std::string nextDungeonId,
                                                                     CancellationToken token) {
    if (prevDungeonId.empty() || nextDungeonId.empty()) co_return CloudList();
    co_return co_await FindMainDungeonHideClouds(_mstMainDungeons->Get(prevDungeonId),
                                                 _mstMainDungeons->Get(nextDungeonId), token);
}

// Null when the row has no successor, since both a missing and an empty row pass through Filled.
const MainDungeon* CloudGetter::NextOf(const MainDungeon& dungeon) const {
    return Filled(_mstMainDungeons->Get(_mstMainDungeons->GetNextMainDungeonId(dungeon.Id)));
}
const MainDungeon* CloudGetter::PreviousOf(const MainDungeon& dungeon) const {
    return Filled(_mstMainDungeons->Get(_mstMainDungeons->GetPrevMainDungeonId(dungeon.Id)));
}

// None for a dungeon that opens nothing.
const MainDungeon* CloudGetter::OpeningMainDungeon(const UserDungeon& dungeon) const {
    if (!dungeon.IsMainDungeon() || !dungeon.IsPlayable()) return nullptr;
    const auto& area = dungeon.WorldMapAreaMasterData();
    // An event area opens only after its trigger dungeon is cleared, whether it is secret or not.
    // Elsewhere a secret area opens nothing.
    const bool mayOpen = area.EventAreaFlag ? _cloudChecker->IsUnlockedEventArea() : !area.IsSecret();
    return mayOpen ? Filled(_mstMainDungeons->Get(dungeon.ID())) : nullptr;
}

// Stands in for the way between two dungeons when an event dungeon has no neighbour on the side
// that is asked for.
CloudList CloudGetter::EventDungeonClouds(const UserDungeon& dungeon) const {
    CloudList clouds;
    CollectEventDungeonOpenClouds(clouds, dungeon);
    return clouds;
}

Task<CloudList> CloudGetter::LoadNextMainDungeonOpenClouds(UserDungeon userDungeon, CancellationToken token) {
    const auto* dungeon = OpeningMainDungeon(userDungeon);
    if (!dungeon) co_return CloudList();
    // NextOf may give null here, and the search then returns an empty list.
    co_return co_await FindMainDungeonHideClouds(dungeon, NextOf(*dungeon), token);
}
Task<CloudList> CloudGetter::LoadCurrentMainDungeonOpenClouds(UserDungeon userDungeon,
                                                              int userDifficultyLevel,
                                                              CancellationToken token) {
    const auto* dungeon = OpeningMainDungeon(userDungeon);
    const auto* previous = dungeon ? PreviousOf(*dungeon) : nullptr;
    // The predecessor must belong to the player's difficulty. The first dungeon of a round, whose
    // predecessor is of another level, therefore opens no way back to it.
    if (!previous || previous->DifficultyLevel != userDifficultyLevel) co_return CloudList();
    co_return co_await FindMainDungeonHideClouds(previous, dungeon, token);
}
Task<CloudList> CloudGetter::LoadNextEventDungeonOpenClouds(UserDungeon userDungeon,
                                                            CancellationToken token) {
    const auto* dungeon = OpeningMainDungeon(userDungeon);
    if (!dungeon) co_return CloudList();
    const auto* next = NextOf(*dungeon);
    // Unlike a normal main dungeon, the last one of an event still opens the cells above and
    // around itself.
    if (!next) co_return EventDungeonClouds(userDungeon);
    co_return co_await FindMainDungeonHideClouds(dungeon, next, token);
}
Task<CloudList> CloudGetter::LoadCurrentEventDungeonOpenClouds(UserDungeon userDungeon,
                                                               CancellationToken token) {
    const auto* dungeon = OpeningMainDungeon(userDungeon);
    if (!dungeon) co_return CloudList();
    const auto* previous = PreviousOf(*dungeon);
    // The first dungeon of an event has no way leading to it, so the cells at its own marker open
    // instead.
    if (!previous) co_return EventDungeonClouds(userDungeon);
    co_return co_await FindMainDungeonHideClouds(previous, dungeon, token);
}

// ---- The answers

Task<CloudList> CloudGetter::LoadOpenedClouds(Dungeons userDungeons, int userDifficultyLevel,
                                              CancellationToken token) {
    std::vector<std::string> areaIds;
    const auto now = _timeProvider->TimeOffset();
    for (const auto& dungeon : userDungeons) {
        const auto& area = dungeon->WorldMapAreaMasterData();
        // Each area is listed once, however many of its dungeons the player has. Areas without
        // data or outside their time aren't loaded, and GetDungeon finds no markers for the latter
        // either.
        if (area.IsEmpty() || !area.IsValidDateTime(now) ||
            std::ranges::count(areaIds, dungeon->WorldMapAreaId))
            continue;
        areaIds.push_back(dungeon->WorldMapAreaId);
    }
    // Has to finish before the loop below: the lookups there take areas from the list and don't
    // wait for them.
    co_await _worldMapAreaList->PreLoadWorldMapArea(areaIds, token);

    CloudList clouds;
    for (const auto& dungeon : userDungeons) {
        if (!dungeon->IsMainDungeon()) continue;
        // Only the chosen branch runs, and each dungeon is awaited before the next one, so clouds
        // is never filled from two sides at once.
        AddAll(clouds, dungeon->WorldMapAreaMasterData().EventAreaFlag
                           ? co_await LoadCurrentEventDungeonOpenClouds(*dungeon, token)
                           : co_await LoadCurrentMainDungeonOpenClouds(*dungeon, userDifficultyLevel, token));
        CollectRestrictCloudLocators(clouds, *dungeon, userDifficultyLevel);
    }
    // Ways of successive dungeons meet at a shared marker, so the same cell can come from both.
    // Duplicates go first, which spares the test against the bounds for repeated cells.
    clouds = Distinct(clouds);
    RemoveRestrictClouds(clouds);
    co_return clouds;
}

Task<std::vector<UserCloud>> CloudGetter::LoadOpenedUserClouds(Dungeons userDungeons, int userDifficultyLevel,
                                                               CancellationToken token) {
    auto opened =
        CreateUserClouds(co_await LoadOpenedClouds(std::move(userDungeons), userDifficultyLevel, token));
    const auto& sheets = data::UserDataManager::GetInstance()->UserCloudSheetData;
    // Keeps only cells that the player's data still has covered, as the open ones are added below.
    // If progress opens A and B while the data has B and C open, A stays, B is dropped, and the
    // result is A, B, C without a repeat.
    std::erase_if(opened, [&](const auto& cloud) { return !sheets.IsValidCloud(cloud.GridX, cloud.GridY); });
    const auto open = LoadUserClouds();
    opened.insert(opened.end(), open.begin(), open.end());
    co_return opened;
}

// Looks one dungeon ahead, so it tells what opens after the given one. Cells in closed parts
// aren't taken out here, unlike in LoadOpenedClouds.
Task<std::vector<UserCloud>> CloudGetter::LoadWillOpenUserClouds(UserDungeon userDungeon,
                                                                 CancellationToken token) {
    if (!userDungeon.IsMainDungeon()) co_return std::vector<UserCloud>();
    const auto clouds = userDungeon.WorldMapAreaMasterData().EventAreaFlag
                            ? co_await LoadNextEventDungeonOpenClouds(userDungeon, token)
                            : co_await LoadNextMainDungeonOpenClouds(userDungeon, token);
    co_return CreateUserClouds(Distinct(clouds));
}

Task<CloudList> CloudGetter::LoadFirstMainDungeonClouds(Vector3 shipPos, CancellationToken token) {
    const auto* first =
        Filled(_mstMainDungeons->Get(_mstConst->GetValueString("INITIAL_SETTING_MAIN_DUNGEON")));
    if (!first) co_return CloudList();
    // Loads the area itself and asks it for the marker directly. So it needs no earlier loading,
    // and the area's time isn't checked as it is in GetDungeon.
    const auto area = co_await _worldMapAreaList->LoadWorldMapArea(first->AreaId, token);
    const Marker marker = area ? Marker(area->GetDungeonController(first->AssetKey)) : nullptr;
    if (!marker) co_return CloudList();
    Points points;
    CollectCloudLocators(points, marker);
    // The way starts at the ship, as there is no dungeon before the first one. The flag is true
    // even if the marker offers places.
    co_return co_await _worldMapCloudMediator->CollectCloud(shipPos, marker->Transform()->Position(), points,
                                                            true, token);
}

std::vector<UserCloud> CloudGetter::LoadUserClouds() const {
    std::vector<UserCloud> clouds;
    for (const auto& sheet : data::UserDataManager::GetInstance()->UserCloudSheetData.GetAll()) {
        // Sheets that are still covered are skipped, and so is a cell without a sheet, since only
        // existing sheets are gone through.
        if (!sheet->IsCovered) clouds.push_back(CreateUserCloud(sheet->SheetW, sheet->SheetH));
    }
    return clouds;
}

UserCloud CloudGetter::CreateUserCloud(const CloudController& cloud) {
    return CreateUserCloud(cloud.W(), cloud.H());
}
std::vector<UserCloud> CloudGetter::CreateUserClouds(const CloudList& clouds) {
    std::vector<UserCloud> records;
    // Each entry is dereferenced untested, so the list must hold no null; the collecting methods
    // above add a cell only after testing it.
    for (const auto& cloud : clouds) records.push_back(CreateUserCloud(*cloud));
    return records;
}

}  // namespace game::world
