/*
 * Runs one area of the map and finds places for quests in it. OnCreated indexes the markers by
 * name and sets up biomes and sections; Initialize moves the area to its place and turns its
 * limits into world coordinates. The updates of each frame are passed on to the markers and
 * discoverers held in the maps. Searches go to the position searcher together with those limits,
 * so Initialize has to come before them.
 */
#include "world/map/WorldMapAreaController.h"

#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "platform/template/Template.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/map/DungeonController.h"
#include "world/map/LandmarkController.h"
#include "world/map/QuestDiscovererController.h"
#include "world/map/WorldMapNpcController.h"
#include "world/movement/BoundsUtility.h"

namespace game::world {

static const ComponentType<WorldMapAreaController> s_worldMapAreaControllerType;
static const ComponentType<LandmarkController> s_landmarkControllerType;

void WorldMapAreaController::OnCreated() {
    _dungeonMap.Clear();
    for (const auto& marker : _dungeonArray) {
        if (marker) _dungeonMap.Set(AssetKey(marker->Name()), marker);
    }
    // A root already in the scene is reused and otherwise one is made, so DungeonGenerateRoot has
    // an object to give from here on.
    _dungeonRoot = GetSceneObject()->Find(DungeonRootName);
    if (!_dungeonRoot) _dungeonRoot = SceneObject::Create(DungeonRootName, GetSceneObject());
    _landmarkList = _landmarkArray;
    for (const auto& biome : _biomeArray) {
        if (biome) biome->Setup(this);
    }
    for (const auto& section : _sectionArray) {
        if (section) section->Setup(this);
    }
}

void WorldMapAreaController::Initialize(const std::string& worldMapAreaId,
                                        Ptr<IWorldMapPositionSearcher> worldMapPositionSearcher,
                                        Ptr<ui::IWorldMapResourceSource> worldMapResourceSource) {
    // Set first, because MasterData looks up its row by this id and the next lines place the area
    // by that row.
    _worldMapAreaId = worldMapAreaId;
    const auto transform = GetTransform();
    transform->SetPosition(MasterData().VPosition());
    transform->SetEulerAngles(MasterData().VRotation());
    _worldMapPositionSearcher = std::move(worldMapPositionSearcher);
    _worldMapResourceSource = std::move(worldMapResourceSource);

    const Vector3 place = transform->Position();
    // A box on the area itself replaces the limits in x and z; only their heights are kept. At x
    // 100 with a box 150 wide they run from 25 to 175.
    if (const auto box = GetComponent<BoxCollider>()) {
        const Vector3 half = box->Size() * 0.5f;
        _limitMin = Vector3{place.x - half.x, _limitMin->y, place.z - half.z};
        _limitMax = Vector3{place.x + half.x, _limitMax->y, place.z + half.z};
    } else {
        // Without a box the stored limits are offsets from the area: -75 and 75 become 25 and 175
        // at x 100. A second call would add the place again, which is why this may run only once.
        _limitMin = _limitMin.Get() + Vector3{place.x, 0, place.z};
        _limitMax = _limitMax.Get() + Vector3{place.x, 0, place.z};
    }
}

bool WorldMapAreaController::IsInitialized() const {
    return !_worldMapAreaId.empty() && _worldMapPositionSearcher && _worldMapResourceSource;
}

const data::WorldMapArea& WorldMapAreaController::MasterData() const {
    const auto* row = data::Master<data::WorldMapAreaMasterData>().Get(_worldMapAreaId);
    // An id without a row yields the shared Empty row, so callers needn't test for null.
    return row ? *row : data::WorldMapArea::Empty;
}

Bounds WorldMapAreaController::Bounds() const {
    // Looks below the object too, whereas Initialize asks the object itself only. Without a box
    // the result has no size, which WorldMapAreaDirectionGetter answers with Unknown.
    const auto box = GetSceneObject()->GetComponentInChildren<BoxCollider>();
    return box ? platform::Bounds::FromSize(GetTransform()->Position() + box->Center(), box->Size())
               : platform::Bounds();
}

WorldMapAreaController::Npcs WorldMapAreaController::NpcList() const { return _npcArray; }

void WorldMapAreaController::UpdateScene() {
    for (const auto& [key, marker] : _dungeonMap) {
        if (marker) marker->UpdateScene();
    }
    for (const auto& [key, discoverer] : _discovererMap) {
        if (discoverer) discoverer->UpdateProcess();
    }
}
void WorldMapAreaController::LateUpdateScene() {
    for (const auto& [key, marker] : _dungeonMap) {
        if (marker) marker->LateUpdateScene();
    }
}

// ---- Markers

Ptr<DungeonController> WorldMapAreaController::GetDungeonController(const AssetKey& dungeonId) const {
    const auto marker = _dungeonMap.GetOr(dungeonId);
    return marker ? marker : nullptr;
}

void WorldMapAreaController::RemoveDungeonController(const AssetKey& dungeonId) {
    // The entry leaves the map before its object is destroyed, so later lookups can't find it. The
    // first test is for a missing key, the second for an entry that holds no marker.
    const auto marker = _dungeonMap.Take(dungeonId);
    if (marker && *marker) Destroy((*marker)->GetSceneObject());
}

void WorldMapAreaController::SetActiveDungeon(const AssetKey& dungeonId, bool isActive) {
    if (const auto marker = GetDungeonController(dungeonId)) marker->SetActive(isActive);
}

void WorldMapAreaController::SetVisibleDungeons(bool isVisible, bool isIgnoreMainDungeon) {
    for (const auto& [key, marker] : _dungeonMap) {
        // Main dungeons that are to be ignored keep the visibility they have; they are neither
        // shown nor hidden.
        if (marker && !(isIgnoreMainDungeon && marker->IsMainDungeon())) marker->SetVisible(isVisible);
    }
}

Ptr<DungeonController> WorldMapAreaController::GetFirstMainDungeonController(bool ignoreStatus) const {
    Ptr<DungeonController> first;
    for (const auto& [key, marker] : _dungeonMap) {
        if (!marker || !marker->IsMainDungeon()) continue;
        const auto& dungeon = *marker->UserDungeon();
        // With main dungeons 1, 2 and 3, of which 1 has status None, the result is 2, or 1 when
        // the status is ignored. On equal numbers the marker met first stays.
        if (!ignoreStatus && dungeon.Status() == data::EnumDungeonStatus::None) continue;
        if (!first || dungeon.MainDungeonNo < first->UserDungeon()->MainDungeonNo) first = marker;
    }
    return first;
}

// ---- Places

void WorldMapAreaController::SetupQuestPositionIfNecessary(const Vector3& shipPosition, float searchDistance,
                                                           data::UserDungeon& userDungeon) const {
    // Free quests and those with a fixed position keep the place they have.
    if (userDungeon.IsFreeQuest() || userDungeon.IsFixedPosition()) return;
    SetupQuestPosition(shipPosition, searchDistance, userDungeon);
}

void WorldMapAreaController::SetupQuestPosition(const Vector3& searchCenter, float searchDistance,
                                                data::UserDungeon& userDungeon) const {
    // The place is stored even if the search ended without a valid one, since
    // SearchMovablePosition returns only a position.
    userDungeon.SetVPosition(SearchMovablePosition(userDungeon, searchCenter, searchDistance));
    userDungeon.SetupDungeonBiomeAndSection();
}

Vector3 WorldMapAreaController::SearchMovablePosition(const data::UserDungeon& userDungeon,
                                                      const Vector3& searchCenter,
                                                      float searchDistance) const {
    constexpr int c_attempts = 5;
    constexpr float c_ring = 20;
    // A dependent popup quest may lie under cloud, and so may a quest that is neither ready nor
    // active as a popup.
    const bool containCloud =
        userDungeon.IsDependentPopupQuest() || (!userDungeon.IsPopupReady() && !userDungeon.IsPopupActive());
    // Element is read only when the type is set; otherwise the search runs without a model.
    const auto model = userDungeon.ElementType ? _worldMapResourceSource->GetSearchQuestPrefab(
                                                     userDungeon.IsSearchQuest(), userDungeon.Element())
                                               : nullptr;
    SearchPositionResult found;
    float near = 0, far = searchDistance;
    // Each ring begins where the last one ended. A distance of 30 gives 0 to 30, then 30 to 50,
    // then 50 to 70, with five attempts in each, so at most 15 searches.
    for (int ring = 0; ring < 3; ++ring, near = far, far += c_ring) {
        for (int i = 0; i < c_attempts; ++i) {
            found = _worldMapPositionSearcher->SearchMovablePosition(searchCenter, near, far, containCloud,
                                                                     model, !userDungeon.IsDefaultSectionId(),
                                                                     _limitMin, _limitMax);
            if (found.IsValid) return found.Position;
        }
    }
    // After the last failed attempt its position is returned all the same, and the caller isn't
    // told that it was not valid.
    return found.Position;
}

std::vector<SearchCloudSubset> WorldMapAreaController::SearchSurroundCloudGrid(
    const Vector3& basePosition, int gridNumW, int gridNumH, const Ptr<SceneObject>& modelUse,
    bool isValidCloud, const std::string& limitSectionId) const {
    // The function passed along refers to this call's own arguments, so it is good only until the
    // search returns.
    return _worldMapPositionSearcher->SearchSurroundCloudGrid(
        basePosition, gridNumW, gridNumH, modelUse,
        [&](const platform::Bounds& cell) { return AllowedParts(cell, limitSectionId); }, isValidCloud);
}

std::vector<Bounds> WorldMapAreaController::AllowedParts(const platform::Bounds& cell,
                                                         const std::string& limitSectionId) const {
    // Without a section the whole area counts, as one part cut to the cell. With one, the result
    // is empty when no section of that id has a collider that reaches the cell.
    if (limitSectionId.empty()) {
        const auto limits = platform::Bounds::FromMinMax(_limitMin, _limitMax);
        return {BoundsUtility::Clip(BoundsUtility::ToSetYAndHeight(limits), cell)};
    }
    std::vector<platform::Bounds> parts;
    for (const auto& section : _sectionArray) {
        const auto collider =
            section && section->ID() == limitSectionId ? section->GetComponent<Collider>() : nullptr;
        platform::Bounds part;
        if (!collider || !BoundsUtility::IntersectBounds(
                             BoundsUtility::ToSetYAndHeight(collider->WorldBounds()), cell, part)) {
            continue;
        }
        // A collider's bounds can reach into a cell that its shape doesn't touch. Seen from above,
        // a round one of radius 10 at the origin has bounds that cover the square from 8 to 10 on
        // both axes, but its point closest to the centre (9, 9) is about (7.07, 7.07), outside
        // that square, so the part is dropped.
        if (part.Contains(collider->ClosestPoint(part.center))) parts.push_back(part);
    }
    return parts;
}

}  // namespace game::world
