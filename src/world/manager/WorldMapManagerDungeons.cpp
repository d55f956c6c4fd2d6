/*
 * Finds, updates and removes the dungeon markers on the map, lights pillars over quests that
 * clouds hide, and takes pictures and moves the camera for a chosen dungeon. Most of the work
 * starts from a player's record: its area and its key lead to the marker, and the marker gives the
 * place. The update tasks compare the player's dungeons with those that have already appeared and
 * set up the difference one by one. Layers, taps and camera timing are changed through handles
 * held in local variables, so they last as long as the function or task that holds them.
 */
#include <algorithm>

#include "data/master/EnemyAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/EnemyRows.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserHolders.h"
#include "data/user/UserManager.h"
#include "net/serialize/TimeProvider.h"
#include "platform/task/CompletionSource.h"
#include "ui/effects/EffectManager.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/manager/CloudManager.h"
#include "world/manager/IWorldMapQuestGrid.h"
#include "world/manager/LightEffectInfo.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"
#include "world/map/IWorldMapQuestDiscovererPresenter.h"
#include "world/map/LandmarkController.h"
#include "world/map/ShipController.h"
#include "world/map/WorldMapAreaController.h"
#include "world/map/WorldMapContracts.h"
#include "world/movement/LayerUtility.h"
#include "world/movement/RaycastHelper.h"

namespace game::world {

using data::UserDungeon;

// ---- Markers

std::string WorldMapManager::GetMainDungeonAssetKey(const UserDungeon& userDungeon) const {
    // Areas keep a main dungeon's marker under its asset key and others under their id. A main
    // dungeon without a master row falls back to its id as well.
    const auto* row = userDungeon.IsMainDungeon() ? MstMainDungeons->Get(userDungeon.ID()) : nullptr;
    return row ? row->AssetKey : userDungeon.ID();
}

Ptr<IWorldMapDungeonPresenter> WorldMapManager::GetDungeonPresenter(const UserDungeon& userDungeon) const {
    const auto area = WorldMapAreaList->GetWorldMapArea(userDungeon.WorldMapAreaId);
    return area ? area->GetDungeonController(GetMainDungeonAssetKey(userDungeon)) : nullptr;
}

void WorldMapManager::DestroyDungeonPresenter(const Ptr<IWorldMapDungeonPresenter>& dungeonPresenter) {
    // Taken before anything is removed, as the area and the key are both read from this record.
    const auto dungeon = dungeonPresenter->UserDungeon();
    const auto area = WorldMapAreaList->GetWorldMapArea(dungeon->WorldMapAreaId);
    if (!area) return;
    // The grid is given the presenter while the area still has the marker; after the next line the
    // lookup would no longer find it.
    WorldMapQuestGridRegister->RemoveQuest(dungeonPresenter);
    area->RemoveDungeonController(GetMainDungeonAssetKey(*dungeon));
}

std::vector<SearchCloudSubset> WorldMapManager::SearchSurroundCloudGrid(const std::string& areaId,
                                                                        const std::string& sectionId,
                                                                        const UserDungeon& baseDungeon,
                                                                        int gridNumW, int gridNumH) const {
    const auto area = WorldMapAreaList->GetWorldMapArea(areaId);
    // An area that isn't there gives an empty result, the same as a search without a match.
    if (!area) return {};
    const auto model =
        WorldMapResourceSource->GetSearchQuestPrefab(baseDungeon.IsSearchQuest(), baseDungeon.Element());
    return area->SearchSurroundCloudGrid(baseDungeon.VPosition(), gridNumW, gridNumH, model, false,
                                         sectionId);
}

// Two references with the same id count as the same dungeon, even if they point to different
// records.
static bool HasID(const std::vector<UserDungeonRef>& dungeons, const std::string& id) {
    return std::ranges::any_of(dungeons, [&](const auto& dungeon) { return dungeon->ID() == id; });
}

Task<> WorldMapManager::UpdateUserDungeonsView(CancellationToken token) {
    const auto dungeons = _userDungeons->GetAllDungeons();
    auto& appeared = AppearedUserDungeonList;
    // Goes through the remembered dungeons first. One that the player no longer has gets its
    // marker switched off, not destroyed, and is forgotten.
    std::erase_if(appeared, [&](const auto& dungeon) {
        if (HasID(dungeons, dungeon->ID())) return false;
        if (const auto area = WorldMapAreaList->GetWorldMapArea(dungeon->WorldMapAreaId))
            area->SetActiveDungeon(GetMainDungeonAssetKey(*dungeon), false);
        return true;
    });

    const Ref<ISetDungeonInfoExecutor> executor =
        New<SingleSetDungeonInfoExecutor>(SetDungeonInfoRemoteLogic);
    for (const auto& dungeon : dungeons) {
        // The list is asked anew on each turn, because the task waits in between and another run
        // may have added the dungeon meanwhile. Main dungeons are left to UpdateEventDungeonsView.
        if (dungeon->IsMainDungeon() || HasID(appeared, dungeon->ID())) continue;
        if (token.IsCancellationRequested()) co_return;
        const auto result = co_await SetupQuestForInitializeAndAdjustPosition(dungeon, executor, token);
        // A dungeon that fails is not remembered, so the next update tries it again. The same goes
        // for one whose setup ends after a cancellation.
        if (!result.IsSuccess) continue;
        if (token.IsCancellationRequested()) co_return;
        auto placed = dungeon;
        if (const auto& marker = result.CreatedDungeonController) {
            // From here on the marker's own record counts, not the one that was read before the
            // wait.
            placed = marker->UserDungeon();
            // Shown only if it is playable and no cloud covers the place where the marker stands
            // now.
            marker->SetActive(placed->IsPlayable() &&
                              !CloudManager->IsValidCloudView(marker->GetTransform()->Position()));
        }
        // Remembered even without a marker, since the setup succeeded and needn't be repeated.
        appeared.push_back(placed);
    }
}

Task<> WorldMapManager::UpdateEventDungeonsView(CancellationToken token) {
    const auto dungeons = _userDungeons->GetAllDungeons();
    std::vector<std::string> areaIds;
    for (const auto& dungeon : dungeons) {
        const auto& id = dungeon->WorldMapAreaId;
        // Keeps each open area once: dungeons in areas A, A and B, with B closed, leave just A to
        // load.
        if (!std::ranges::count(areaIds, id) && WorldMapAreaList->IsOpenWorldMapArea(id))
            areaIds.push_back(id);
    }
    // The markers are looked up in these areas below, so the loading has to be finished first.
    co_await WorldMapAreaList->PreLoadWorldMapArea(areaIds, token);

    const Ref<ISetDungeonInfoExecutor> executor =
        New<SingleSetDungeonInfoExecutor>(SetDungeonInfoRemoteLogic);
    for (const auto& dungeon : dungeons) {
        if (!dungeon->IsMainDungeon() || !dungeon->WorldMapAreaMasterData().EventAreaFlag) continue;
        if (token.IsCancellationRequested()) co_return;
        const auto marker =
            WorldMapAreaList->GetDungeon(dungeon->WorldMapAreaId, GetMainDungeonAssetKey(*dungeon));
        // A dungeon without a marker, or with one that a cloud still covers, is left as it is.
        if (!marker || CloudManager->IsValidCloudView(marker->GetTransform()->Position())) continue;
        const auto result = co_await SetupQuestForInitializeAndAdjustPosition(dungeon, executor, token);
        if (!result.IsSuccess) continue;
        if (token.IsCancellationRequested() || !result.CreatedDungeonController) co_return;
        // The marker may have been hidden before, so its state is set from the record each time.
        result.CreatedDungeonController->SetActive(dungeon->IsPlayable());
    }
}

Task<> WorldMapManager::PlayDisappearDungeon(UserDungeon userDungeon, bool immediate) {
    // An empty record names no dungeon, so it is not looked up and the task ends at once.
    const auto marker = userDungeon.IsEmpty() ? nullptr : GetDungeonPresenter(userDungeon);
    if (marker) co_await marker->PlayDisappear(immediate);
}
void WorldMapManager::PlayDisappearDungeons(const std::vector<UserDungeon>& userDungeons, bool immediate) {
    for (const auto& dungeon : userDungeons) {
        if (dungeon.IsDisappear()) PlayDisappearDungeon(dungeon, immediate).Forget();
    }
}

Ptr<IWorldMapDungeonPresenter> WorldMapManager::FreeQuestPresenter() const { return _freeQuestPresenter; }

// Stands for quests that the player begins anywhere on the sea.
void WorldMapManager::FreeQuestSetup() {
    // Makes repeated calls harmless: the marker and its record are created once.
    if (_freeQuestPresenter) return;
    _freeQuestPresenter =
        SceneObject::Create(FreeQuestID, GetSceneObject())->AddComponent<DungeonController>();
    UserDungeon record(FreeQuestID, FreeQuestID);
    record.SetStatus(data::EnumDungeonStatus::Playable);
    record.SetType(data::EnumDungeonType::FreeQuest);
    // The record takes the player's current difficulty level. Without loaded parameters it keeps
    // the level it was built with.
    if (const auto& parameter = data::UserManager::GetInstance()->Parameter)
        record.DifficultyLevel = parameter->DifficultyLevel;
    _userDungeons->UpdateUserDungeon(std::move(record));
    if (const auto initializer = QueryDungeonInitializer())
        initializer->DungeonInitialize(
            {_freeQuestPresenter, {_userDungeons->GetDungeonByUserDungeonId(FreeQuestID), this}});
}

HashMap<Ptr<WorldMapAreaController>, UnderCloudObject> WorldMapManager::FindUnderCloudObjects(
    const CloudGrid& cloudGrid) const {
    // The box reaches this far up and down from the grid's centre, so with a centre at height 0 it
    // covers -100 to 100.
    constexpr float c_halfHeight = 100;
    constexpr size_t c_limit = 100;
    static const int s_layers = Layers::MaskOf({"Navigation", "Ignore Raycast", "Default"});
    // Borrows the first 100 places of a shared buffer, which avoids allocating for each search.
    // That is also the most colliders one call can deal with.
    const auto colliders = std::span(RaycastHelper::OverlapColliderCache).first(c_limit);
    const int count =
        Physics::OverlapBox(cloudGrid.Center, {cloudGrid.HalfSize.x, c_halfHeight, cloudGrid.HalfSize.z},
                            Quaternion::Identity, colliders, s_layers, QueryTriggerInteraction::Collide);
    HashMap<Ptr<WorldMapAreaController>, UnderCloudObject> found;
    const auto inArea = [&](const Ptr<WorldMapAreaController>& area) -> UnderCloudObject& {
        auto& objects = found[area];
        objects.Area = area;
        return objects;
    };
    for (auto& collider : colliders.first(static_cast<size_t>(count))) {
        // Takes the collider out of the shared buffer, so that the buffer doesn't go on referring
        // to objects after the search.
        const auto object = std::exchange(collider, nullptr)->GetSceneObject();
        if (const auto area = object->GetComponent<WorldMapAreaController>()) {
            // An area that is hit itself gets an entry even if no biome or landmark of it is
            // found.
            inArea(area);
            continue;
        }
        const auto around = object->GetComponentInParent<WorldMapAreaController>(true);
        // What lies outside an area can't be grouped, so it is skipped.
        if (!around) continue;
        const auto landmark = object->GetComponent<LandmarkController>();
        // The biome is asked first, so an object that is both a biome and a landmark is listed as
        // a biome.
        if (const auto biome = object->GetComponent<BiomeController>()) {
            inArea(around).BiomeControllers.push_back(biome);
        } else if (landmark && landmark->IsFixed()) {
            // Landmarks drawn by lot are left out, because they come and go.
            inArea(around).FixLandmarkControllers.push_back(landmark);
        }
    }
    return found;
}

// ---- Pillars of light

void WorldMapManager::CreateLightpillar() {
    // The tutorial's pillar gives way to the regular ones. Take removes the entry, so a second
    // call finds nothing to stop.
    if (const auto tutorial = _lightpillarDic.Take("TUTORIAL_NEAR_CLOUD_LIGHT_PILLAR"))
        tutorial->info->Stop(true);
    for (const auto& quest : MstFixedLocationQuests->GetAll()) {
        // The check for an existing entry lets this be called repeatedly without lighting a second
        // pillar over the same quest.
        if (!quest.IsUnknown && !_lightpillarDic.Contains(quest.Id) && IsHiddenForNow(quest))
            PlayLightpillarWithLimit(quest);
    }
}

// It waits under a cloud for a player who has come that far.
bool WorldMapManager::IsHiddenForNow(const data::FixedLocationQuest& quest) const {
    const auto& parameter = data::UserManager::GetInstance()->Parameter;
    // Each of these rules the pillar out: no cloud over the place, a quest outside its period, or
    // a player below its level. For a quest of level 5, a player at level 4 gets no pillar and one
    // at level 5 goes on to the next check.
    if (!CloudManager->IsValidCloud(quest.VPosition()) || !quest.IsInPeriod(TimeProvider->TimeOffset()) ||
        !parameter || parameter->DifficultyLevel < quest.CreateDifficultyLevel) {
        return false;
    }
    const auto* previous = MstFixedLocationQuests->GetPreviousQuest(quest);
    // The first quest of a chain has nothing before it and needs no clearing.
    if (!previous || previous->IsEmpty()) return true;
    const auto record = UserFixedLocationQuests->GetByFixedLcationQuestId(previous->Id);
    // No record means that the player hasn't cleared the previous quest, so the pillar stays off.
    return record && record->IsClear;
}

void WorldMapManager::PlayLightpillarWithLimit(const data::FixedLocationQuest& quest) {
    const Vector3 place = quest.VPosition();
    // Only x and z count: the pillar starts at height 0 whatever the height of the quest.
    const Vector3 position{place.x, 0, place.z};
    const Vector2Int cell{CloudCalculator->ToWideHeightValue(place.x),
                          CloudCalculator->ToWideHeightValue(place.z)};
    // Copies the position and the path, so the function doesn't depend on the quest or this call
    // when it runs later. Without an effect manager it yields a finished task with null instead of
    // failing.
    const auto play = [position,
                       path = GetLightPillarName(quest.CreateDifficultyLevel)]() -> Task<ui::EffectInfoRef> {
        const auto effects = ui::EffectManager::GetInstance();
        return effects ? effects->Play(ui::EffectType::Object, path, position)
                       : Task<ui::EffectInfoRef>::FromResult(nullptr);
    };
    _lightpillarDic.Set(quest.Id, {cell, New<LightEffectInfo>(play)});
}

std::string WorldMapManager::GetLightPillarName(int difficultyLevel) const {
    const auto* row = MstDifficultyLevels->GetUsable(difficultyLevel);
    // A level without a usable row gets this general effect, so the pillar still has a path to
    // play.
    return row ? row->LightPillarResourceName : "OutGame/Eff_WorldMap_LightPillar_000_GRE";
}

void WorldMapManager::StopNoUnderCloudLightpillar() {
    _lightpillarDic.RemoveAll([&](const std::string&, const Lightpillar& pillar) {
        // The cell stored with the pillar is checked, so no quest has to be looked up.
        const bool isOpen = !CloudManager->IsValidCountByIndex(pillar.cloudPos.x, pillar.cloudPos.y);
        if (isOpen) pillar.info->Stop(true);
        return isOpen;
    });
}
void WorldMapManager::StopLightpillar(const std::string& userDungeonId) {
    for (const auto& record : UserFixedLocationQuests->GetAll()) {
        // Pillars are stored by quest id and not by dungeon id, so the player's record that names
        // this dungeon is searched first.
        if (record->UserQuestDungeonId != userDungeonId) continue;
        if (const auto pillar = _lightpillarDic.Take(record->FixedLcationQuestId)) pillar->info->Stop(true);
        // The first matching record ends the search, whether or not it had a pillar.
        return;
    }
}
void WorldMapManager::AllStopLightpillar() {
    // Stops the effects before the table is cleared, because the entries are what leads to them.
    for (const auto& [id, pillar] : _lightpillarDic) pillar.info->Stop(true);
    _lightpillarDic.Clear();
}
bool WorldMapManager::IsLightpillarCloud(int w, int h) const {
    // Compares whole cells, so both w and h must match: a pillar at {3, 7} answers for 3 and 7 but
    // not for 7 and 3.
    return std::ranges::any_of(_lightpillarDic, [&](const auto& entry) {
        return entry.second.cloudPos == Vector2Int{w, h};
    });
}

// ---- Selection

void WorldMapManager::SelectedDungeon(Ptr<IWorldMapDungeonPresenter> dungeonPresenter, float delay,
                                      std::function<void()> onCompleted) {
    // Returns at once while the framing goes on by itself. The caller learns of the end only
    // through onCompleted.
    FrameDungeon(std::move(dungeonPresenter), delay, std::move(onCompleted)).Forget();
}

// Another move of the camera may take the place of this one: that ends the waiting too.
Task<> WorldMapManager::FrameDungeon(Ptr<IWorldMapDungeonPresenter> dungeonPresenter, float delay,
                                     std::function<void()> onCompleted) {
    // Held in the task, so the guard lasts through the camera move and the delay, and is let go on
    // an exception too.
    const auto guard = _tapGuard->CanvasTapGuard();
    CompletionSource<> moved;
    // The callback holds a copy of the completion source, so it can still be called after this
    // task has ended.
    WorldMapCameraController()->MoveToTarget(dungeonPresenter->Root()->Position(), nullptr,
                                             [moved] { moved.TrySetResult(); });
    co_await moved.Task();
    // Counted from the end of the camera's move, not from the selection. Zero goes straight on.
    if (delay != 0) co_await GetAppTask().DelaySecond(delay);
    // The map may have been left during the waits; a cancellation ends the task before the
    // selection is reported.
    ThrowIfCancellationRequested();
    // onCompleted is handed on and not called here, so the registered function has to call it.
    if (_dungeonSelected) _dungeonSelected(dungeonPresenter, onCompleted);
}

AutoReleaseHandle WorldMapManager::ShowTapPin(const Vector3& position, EnumElementType element) {
    return TapPinPlayer->ShowTapPin(position, element);
}
AutoReleaseHandle WorldMapManager::HideTapPin() { return TapPinPlayer->HideTapPin(); }

// ---- Pictures

AutoReleaseHandle WorldMapManager::HideDungeonsForCapture(const Ptr<IWorldMapDungeonPresenter>& keptDungeon) {
    // Remembers what each object was on before, so that letting go of the handle puts back the
    // former layers and not a fixed one.
    std::vector<LayerState> layers;
    const auto hide = [&](const Ptr<SceneObject>& object) {
        layers.push_back(LayerUtility::SetLayer(object, Layers::ExcludeRenderTextureTarget));
    };
    for (const auto& marker : _rootObj->GetComponentsInChildren<DungeonController>()) {
        // Main dungeons stay in the picture, and so does the kept marker. A marker without a
        // record is left alone.
        if (marker->UserDungeon() && !marker->IsMainDungeon() && marker != keptDungeon)
            hide(marker->GetSceneObject());
    }
    for (const auto& discoverer : _rootObj->GetComponentsInChildren<IWorldMapQuestDiscovererPresenter>()) {
        const auto marker = discoverer->DungeonPresenter();
        if (!discoverer->UserDungeon() || discoverer->UserDungeon()->IsMainDungeon()) continue;
        // A discoverer without a marker is hidden even when keptDungeon is null; comparing the two
        // alone would take them for equal.
        if (!marker || marker != keptDungeon) hide(discoverer->Transform()->GetSceneObject());
    }
    // Ships are hidden without exception, the player's own included.
    for (const auto& ship : _rootObj->GetComponentsInChildren<ShipController>()) hide(ship->GetSceneObject());
    // The states move into the handle, so the objects stay hidden until the caller lets go of it.
    return OnRelease([layers = std::move(layers)] {
        for (const auto& state : layers) state.Restore();
    });
}

Ref<Texture> WorldMapManager::Capture(const Vector3& position, CaptureType type) const {
    return WorldMapCaptureController->GetCaptureTexture2D(position, type);
}

void WorldMapManager::UpdateDungeonScreenshot(const Ptr<IWorldMapDungeonPresenter>& dungeonPresenter) {
    // Lets go of the old picture before the new one is made, so this member doesn't keep both in
    // memory.
    selectedDungeonCapture = nullptr;
    // Must live until the picture is taken; it puts the layers back at the end of the function.
    const auto hidden = HideDungeonsForCapture(dungeonPresenter);
    selectedDungeonCapture =
        Capture(dungeonPresenter->Root()->Position(),
                dungeonPresenter->IsRaidDungeon() ? CaptureType::Raid : CaptureType::Normal);
}

std::pair<Ref<Texture>, Ref<Texture>> WorldMapManager::SetResult(const UserDungeon& userDungeon) {
    if (userDungeon.IsEmpty()) return {New<Texture>(Bitmap()), New<Texture>(Bitmap())};
    const auto marker = GetDungeonPresenter(userDungeon);
    // The state to leave the marker in afterwards. A main dungeon is shown in any case, others
    // only if playable, and a free quest is hidden even when it is playable.
    const bool isShown =
        userDungeon.IsMainDungeon() || (userDungeon.IsPlayable() && !userDungeon.IsFreeQuest());
    // A cleared dungeon's marker may be off by now, but it has to be seen in the pictures.
    if (marker) marker->SetActive(true);
    // Refers to the two locals above. It is declared after them, so it runs before they are
    // destroyed.
    const auto shown = OnRelease([&] {
        if (marker) marker->SetActive(isShown);
    });
    const Vector3 place = marker ? marker->Root()->Position() : userDungeon.VPosition();
    auto plain = Capture(place, CaptureType::Normal);
    // Both pictures are ready before the locals are destroyed, so the marker is still on while
    // they are taken.
    return {std::move(plain), Capture(place, CaptureType::Share)};
}

void WorldMapManager::MoveDungeonCaptureToBattle() {
    // Moves instead of copying, which leaves the selection without a picture until the next
    // screenshot.
    selectedDungeonCaptureForBattle = std::exchange(selectedDungeonCapture, nullptr);
}
void WorldMapManager::DisposeCapture(const Ptr<Texture>& texture) {
    // Both members are compared by identity, so a picture that one of them has already replaced
    // leaves the new one untouched.
    if (texture == selectedDungeonCapture) selectedDungeonCapture = nullptr;
    if (texture == selectedDungeonCaptureForBattle) selectedDungeonCaptureForBattle = nullptr;
}

// ---- The camera

// Seen from its angle, what lies higher appears further behind.
static Vector3 OnTheSea(const Vector3& position) { return {position.x, position.y, position.z + position.y}; }

void WorldMapManager::MoveCameraToPosition(const Vector3& position, std::optional<EasingType> easing) {
    WorldMapCameraController()->MoveToTarget(position, nullptr, nullptr, easing);
}

Task<> WorldMapManager::PlayCameraMoveDungeon(Vector3 position, float seconds) {
    const auto camera = WorldMapCameraController();
    // Holds the camera to this duration until the task ends, so later moves go back to their own
    // timing.
    const auto moveTime = camera->autoReleaseMove(seconds);
    // A marker at {10, 4, 20} makes the camera aim at {10, 4, 24}: the height is added to z.
    MoveCameraToPosition(OnTheSea(position), EasingType::EaseInOutQuad);
    // Waits by the clock and not for the camera to report its arrival, so a move that is replaced
    // on the way doesn't hold up the caller.
    co_await camera->GetAppTask().DelaySecond(seconds);
}
Task<> WorldMapManager::PlayCameraMoveDungeon(UserDungeon userDungeon, float seconds) {
    if (const auto marker = GetDungeonPresenter(userDungeon))
        co_await PlayCameraMoveDungeon(marker->Root()->Position(), seconds);
}

void WorldMapManager::MoveCameraToDungeonImmediate(const UserDungeon& userDungeon) {
    if (const auto marker = GetDungeonPresenter(userDungeon)) {
        // Uses the same shift for height as the animated move, so both end at the same view.
        MoveCameraToPositionImmediate(OnTheSea(marker->Root()->Position()));
    } else if (!userDungeon.IsEmpty()) {
        // The record's own place is used as it stands, without the shift that a marker gets.
        MoveCameraToPositionImmediate(userDungeon.VPosition());
    }
}
void WorldMapManager::MoveCameraToPositionImmediate(const Vector3& position) {
    WorldMapCameraController()->MoveToTargetImmediate(position);
}
void WorldMapManager::MoveCameraToShipImmediate() {
    MoveCameraToPositionImmediate(_userShipPositionGetter->Position());
}

}  // namespace game::world
