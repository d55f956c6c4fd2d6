/*
 * Builds the world map, runs it frame by frame, takes it down again and passes on requests to show
 * or hide its parts. The start runs in stages: the root object and the camera, then areas, ships
 * and symbols, then quests and the pictures to share. The frame methods walk the ships and the
 * controllers in the area list, checking for empty entries on the way. A slower pass hands the
 * camera's place to the dungeon markers and decides which pillars of light are in range.
 */
#include "world/manager/WorldMapManager.h"

#include "framework/core/CodeBlockObserver.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/camera/Camera.h"
#include "platform/task/Waits.h"
#include "platform/ui/Canvas.h"
#include "world/manager/CloudManager.h"
#include "world/manager/LightEffectInfo.h"
#include "world/manager/UserShipMover.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapCurrentAreaGetter.h"
#include "world/map/CloudCalculator.h"
#include "world/map/DungeonController.h"
#include "world/map/DungeonPositionTracker.h"
#include "world/map/IInitializeWaiter.h"
#include "world/map/ShipController.h"
#include "world/map/WorldMapAreaController.h"
#include "world/map/WorldMapContracts.h"
#include "world/map/WorldMapNpcController.h"
#include "world/map/WorldMapPlaces.h"
#include "world/map/WorldMapVisibilityChecker.h"

namespace game::world {

// ---- The start

void WorldMapManager::Initialize(Ptr<IPlacementCreator> placementCreator) {
    // A root that the scene already has is reused, so a second object of this name isn't made.
    _rootObj = FindSceneObject(RootObjName);
    if (!_rootObj) _rootObj = SceneObject::Create(RootObjName);
    _placementCreator = std::move(placementCreator);
    _places = New<WorldMapPlaces>(WorldMapAreaList);
    WorldMapCameraController()->Setup(_userShipPositionGetter->Position(), CameraMoveRestriction);
    WorldMapCameraController()->OnCameraScrollStateChanged().Subscribe(
        this, [this](CameraScrollStateType state) {
            if (_userShipMover) _userShipMover->OnCameraScrollStateChanged(state, GetAppTask());
        });
}

Task<> WorldMapManager::GenerateObject() {
    // These three run side by side, so none may count on another being finished. The tracker below
    // is built once they are all done.
    co_await wait::All(InitializeAreas(), InitializeOtherShips(), UpdateEventSymbols());
    _dungeonPositionGetter = New<DungeonPositionTracker>(WorldMapAreaList);
}
Task<> WorldMapManager::InitializeAreas() {
    co_await WorldMapAreaList->InitWorldMapAreas(GetCancellationToken());
    co_await InitializeLandmark();
}

Task<> WorldMapManager::PostInitialize(CodeBlockObserver& observer, CancellationToken token) {
    constexpr Vector3 c_place{91, 1.5f, -73};
    co_await InitializeQuestAll(observer, token);
    SetupActionLogOtherShips();  // beside the quests
    for (auto* picture : {&TempShareCapture, &DefaultFriendShareCapture}) {
        // These pictures are static, so one left from an earlier visit is kept and only an empty
        // one is taken. It comes after the quests, which are set up by then.
        if (!*picture) *picture = Capture(c_place, CaptureType::Share);
    }
}

void WorldMapManager::OnDestroyed() {
    SingletonGO::OnDestroyed();
    // The field is emptied before the mover is destroyed, so a camera scroll reported meanwhile
    // finds no mover and is ignored.
    if (const auto mover = std::exchange(_userShipMover, nullptr)) mover->Destroy();
    _places = nullptr;
    // The list may already be gone when the manager is destroyed, so it is fetched and checked
    // instead of used directly.
    if (const auto areas = WorldMapAreaList.Get()) areas->WorldMapAreaControllerMap.Clear();
}

// ---- Each frame

void WorldMapManager::UpdateScene() {
    if (_shipController) _shipController->UpdateProcess();
    for (const auto& [userId, ship] : _otherShipControllers) {
        if (ship) ship->UpdateProcess();
    }
    for (const auto& [id, area] : WorldMapAreaList->WorldMapAreaControllerMap) {
        if (area) area->UpdateScene();
    }
    WorldMapCameraController()->UpdateScene(InitializeWaiter->IsFinishWorldMap);
    WorldMapCurrentAreaUpdater->UpdateCurrentAtPosAreaId();
    constexpr int c_interval = 30;
    // Runs on frames 30, 60, 90 and so on, which spreads the cost. A marker or pillar can
    // therefore react up to 29 frames after the camera has moved.
    if (Time::FrameCount() % c_interval == 0) UpdateNearCamera();
}

void WorldMapManager::LateUpdateScene() {
    if (_shipController) _shipController->LateUpdateScene();
    for (const auto& [userId, ship] : _otherShipControllers) {
        if (ship) ship->LateUpdateScene();
    }
    for (const auto& [id, area] : WorldMapAreaList->WorldMapAreaControllerMap) {
        if (area) area->LateUpdateScene();
    }
    UpdateLandmarkUILimit();
    UpdateLandmarkUIPosition();
}

// What is far from the view needs no models and no effects.
void WorldMapManager::UpdateNearCamera() {
    const Vector3 at = WorldMapCameraController()->AtPos();
    for (const auto& [id, area] : WorldMapAreaList->WorldMapAreaControllerMap) {
        if (!area) continue;
        for (const auto& [key, marker] : area->DungeonMap()) {
            if (marker) marker->UpdateAnimatorsState(at);
        }
    }
    for (const auto& [id, pillar] : _lightpillarDic) {
        // A pillar remembers its grid cell, not its place, so the cell is turned back into world x
        // and z, at height 0.
        const Vector3 place{CloudCalculator->ToWorldPosValue(pillar.cloudPos.x), 0,
                            CloudCalculator->ToWorldPosValue(pillar.cloudPos.y)};
        pillar.info->SetVisible(WorldMapVisibilityChecker::IsInVisibleRange(place, at));
    }
}

FrustumCullingInfo WorldMapManager::GetFrustumCullingInfo(bool force) {
    const int64_t frame = Time::FrameCount();
    // The first call of a frame reads the planes and later ones get the kept copy. A forced call
    // reads them again and renews the copy for the rest of that frame.
    if (!force && frame == _cullingParamCacheFrameCount) return _cullingParam;
    _cullingParamCacheFrameCount = frame;
    _cullingParam.Planes.clear();
    // Without a camera the list of planes stays empty, and that result is kept for the frame too.
    if (const auto camera = WorldMapCameraController()) {
        const auto& planes = camera->WorldCamera()->FrustumPlanes();
        _cullingParam.Planes.assign(planes.begin(), planes.end());
    }
    return _cullingParam;
}

std::vector<Ptr<WorldMapNpcController>> WorldMapManager::GetAllNpc() const {
    std::vector<Ptr<WorldMapNpcController>> all;
    for (const auto& [id, area] : WorldMapAreaList->WorldMapAreaControllerMap) {
        if (!area) continue;
        const auto npcs = area->NpcList();
        all.insert(all.end(), npcs.begin(), npcs.end());
    }
    return all;
}

// ---- What stories show and hide

void WorldMapManager::SetActiveDungeon(const std::string& areaId, const std::string& dungeonId,
                                       bool isActive) {
    if (const auto area = WorldMapAreaList->GetWorldMapArea(areaId))
        area->SetActiveDungeon(dungeonId, isActive);
}
void WorldMapManager::SetVisibleDungeons(bool isVisible, bool isIgnoreMainDungeon) {
    for (const auto& [id, area] : WorldMapAreaList->WorldMapAreaControllerMap) {
        if (area) area->SetVisibleDungeons(isVisible, isIgnoreMainDungeon);
    }
}
bool WorldMapManager::IsActiveDungeon(const std::string& dungeonId) const {
    for (const auto& [id, area] : WorldMapAreaList->WorldMapAreaControllerMap) {
        // The caller gives no area, so they are searched in turn. The first area that has the
        // marker decides, even when the answer is false.
        if (const auto marker = area ? area->GetDungeonController(dungeonId) : nullptr)
            return marker->IsActive();
    }
    return false;
}
void WorldMapManager::SetVisibleWorldMapUI(bool isVisible) {
    // Changing the alpha of the root leaves the views below it as they are, so none has to be
    // restored when the canvas is shown again.
    _worldCanvasContentParent->GetOrAddComponent<CanvasGroup>()->SetAlpha(isVisible ? 1 : 0);
}
void WorldMapManager::SetVisibleCloud(bool isVisible) { CloudManager->SetShowCloud(isVisible); }
void WorldMapManager::SetVisibleLightpillar(bool isVisible) {
    if (isVisible) {
        CreateLightpillar();
    } else {
        AllStopLightpillar();
    }
}

}  // namespace game::world
