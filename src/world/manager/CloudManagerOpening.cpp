/*
 * Opens and covers clouds and records the result in the player's cloud sheets. The first visit,
 * the dungeons reached and the paths between them each gather a CloudList and pass it to OpenAll,
 * which starts InvalidCloud for every cell without waiting. So a cell can still count as covered
 * for a while after these calls return. Seasons work on the restricted areas instead: they change
 * a cloud's type, and open or cover the cell only where its state really differs.
 */
#include <algorithm>

#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "net/serialize/TimeProvider.h"
#include "platform/navigation/NavMesh.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudChecker.h"
#include "world/map/CloudGetter.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/WorldMapContracts.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/NavMeshController.h"

namespace game::world {

static data::UserCloudSheetData& PlayersClouds() {
    return data::UserDataManager::GetInstance()->UserCloudSheetData;
}

// ---- One cell

Task<> CloudManager::InvalidCloud(Ptr<CloudController> cloud, bool isHideAnim) {
    // The cloud is passed by value, so the coroutine still holds it after waiting for the hide.
    if (!cloud) co_return;
    co_await cloud->Hide(isHideAnim);
    cloud->Invalid();
    // Recorded last: if the hide is cancelled or throws, the player's data still has the cell as
    // covered.
    PlayersClouds().InvalidCloud(cloud->W(), cloud->H());
}

void CloudManager::InvalidCloud(const Vector3& position, bool isHideAnim) {
    for (const auto& cloud : CloudsAt(position)) InvalidCloud(cloud, isHideAnim).Forget();
}

CloudList CloudManager::CloudsAt(const Vector3& position) const {
    CloudList clouds;
    CloudGetter->CollectCloudOnTarget(clouds, position);
    return clouds;
}

Ptr<CloudController> CloudManager::ForceInValidUpdate(float x, float z) {
    const auto cloud =
        FindCloud(_cloudCalculator->ToWideHeightValue(x), _cloudCalculator->ToWideHeightValue(z));
    // Outside the grid, open from the start and opened later all give the same answer, null.
    if (!cloud || !cloud->IsValid()) return nullptr;
    InvalidCloud(cloud, false).Forget();
    // The hide was only started, so the returned cloud may still be valid and visible.
    return cloud;
}

void CloudManager::ValidCloud(const Ptr<CloudController>& cloud) {
    if (!cloud) return;
    cloud->Show();
    cloud->Valid();
    PlayersClouds().ValidCloud(cloud->W(), cloud->H());
}

// The cloud must not be null here. It isn't shown either: ShowUpdate does that once the cell is
// near the camera.
void CloudManager::ValidRestrictCloud(const Ptr<CloudController>& cloud) {
    cloud->Valid();
    PlayersClouds().ValidCloud(cloud->W(), cloud->H());
}

Task<> CloudManager::ForceValidUpdateByIndex(int w, int h) {
    const auto* column = _cloudMap.Find(w);
    // A missing key is a cell outside the grid, which can't be covered. A key with null is an open
    // cell, for which a cloud is created below.
    if (!column || !column->Contains(h)) co_return;
    auto cloud = FindCloud(w, h);
    if (cloud && cloud->IsValid()) co_return;
    if (!cloud) {
        const auto cloudTemplate = co_await LoadTemplate();
        cloud =
            CreateCloudCollider(*cloudTemplate, _cloudCalculator->ToCloudPos(w, h), EnumCloudType::Normal);
        // The index must be set before ValidCloud, which writes it to the player's data.
        cloud->SetIndex(w, h);
        // The map is indexed afresh because it may have changed while the template was loading,
        // which would leave the column pointer stale.
        _cloudMap[w].Set(h, cloud);
    }
    ValidCloud(cloud);
}

// ---- The player's data

void CloudManager::SelectCloudOpen(const Vector3& position) { RegisterOpenClouds(CloudsAt(position)); }

void CloudManager::RegisterOpenClouds(const CloudList& clouds) {
    for (const auto& cloud : clouds) PlayersClouds().InvalidCloud(cloud->W(), cloud->H());
}

std::vector<data::UserCloud> CloudManager::GetHiddenCloud() {
    std::vector<data::UserCloud> open;
    for (const auto& sheet : PlayersClouds().GetAll()) {
        if (!sheet->IsCovered) open.push_back({sheet->SheetW, sheet->SheetH});
    }
    return open;
}

// ---- As the player gets on

void CloudManager::OpenAll(const CloudList& clouds) {
    for (const auto& cloud : clouds) InvalidCloud(cloud, false).Forget();
}

Task<> CloudManager::HideCloudFirstPosition() {
    const Vector3 ship = _shipPositionGetter->Position();
    auto clouds = co_await CloudGetter->LoadFirstMainDungeonClouds(ship, GetCancellationToken());
    // The cells around the ship join the same list, so they open together with those of the first
    // dungeon.
    CloudGetter->CollectCloudOnTarget(clouds, ship, 0, 1, 0, 1);
    OpenAll(clouds);
}

Task<CloudManager::DungeonViews> CloudManager::HideCloudUpperMainDungeon() {
    const auto dungeons = _userDungeons->GetAllDungeons();
    DungeonViews views;
    for (const auto& dungeon : dungeons) {
        if (!dungeon->IsPlayable() || !dungeon->IsMainDungeon()) continue;
        const auto& area = dungeon->WorldMapAreaMasterData();
        // A secret area is left out unless it is flagged as an event area.
        if (!area.EventAreaFlag && area.IsSecret()) continue;
        // Without a map manager there are no views and later no paths, but the clouds of the
        // dungeons are still opened below.
        const auto view = _worldMapManager ? _worldMapManager->GetDungeonPresenter(*dungeon) : nullptr;
        if (view) views.Set(dungeon->MainDungeonId, view);
    }
    const auto& parameter = data::UserManager::GetInstance()->Parameter;
    // This gets the full list of dungeons, not just those that passed the filter above. The level
    // counts as 0 while the player has no parameters.
    OpenAll(co_await CloudGetter->LoadOpenedClouds(dungeons, parameter ? parameter->DifficultyLevel : 0,
                                                   GetCancellationToken()));
    co_return views;
}

Task<bool> CloudManager::HideCloudToPath(DungeonViews views, CancellationToken token) {
    bool isOpened = false;
    for (const auto& [id, view] : views) {
        token.ThrowIfCancellationRequested();
        const auto* parameter = data::Master<data::MainDungeonParamMasterData>().Get(id);
        // A path needs a view at both ends, so the next dungeon must have passed the filter of
        // HideCloudUpperMainDungeon as well.
        const auto* next = parameter ? views.Find(parameter->NextMainDungeonParameterId) : nullptr;
        if (!next) continue;
        const auto* row = _mstMainDungeons->Get(parameter->NextMainDungeonParameterId);
        // If the dungeon after A is B, the path from A to B is opened only when B has
        // MainDungeonNo 1; with 2 it is skipped.
        if (!row || row->MainDungeonNo != 1) continue;
        const auto clouds =
            co_await CollectCloudOnPath(view->Transform()->Position(), (*next)->Transform()->Position());
        // The search may have taken several frames, so cancellation is tested again before
        // anything is opened.
        token.ThrowIfCancellationRequested();
        isOpened |= !clouds.empty();
        OpenAll(clouds);
    }
    co_return isOpened;
}

Task<CloudList> CloudManager::CollectCloud(Vector3 startPos, Vector3 endPos, std::vector<Vector3> locatorList,
                                           bool path, CancellationToken token) {
    CloudList clouds;
    // Without path the two positions play no part, and only the clouds at the locators are
    // collected.
    if (path) clouds = co_await CollectCloudOnPath(startPos, endPos);
    for (const auto& locator : locatorList) CloudGetter->CollectCloudOnTarget(clouds, locator);
    co_return clouds;
}

// A ship that never moves asks for the way, as if there were no clouds.
Task<CloudList> CloudManager::CollectCloudOnPath(Vector3 startPos, Vector3 endPos) {
    const auto settings = NavMesh::SettingsByIndex(NavMeshAgentTypeIndex::FREE_SHIP);
    struct Probe {
        Ptr<SceneObject> ship;
        // The destructor removes the ship on every way out: no destination, a cancelled wait or
        // the normal end.
        ~Probe() { Destroy(ship); }
    } const probe{SceneObject::Create("DungeonDiscoveryShip", GetSceneObject())};
    // Placed before navigation is added, so that the way is searched from the start position.
    probe.ship->GetTransform()->SetPosition(startPos);
    const auto navigation = probe.ship->AddComponent<NavMeshController>();
    navigation->Initialize(NavMeshAgentInfo::Create_ID(settings.agentTypeId, 5, settings.agentRadius,
                                                       settings.agentHeight, 120, 50, true, std::nullopt,
                                                       0.3f));
    navigation->AccelerationParam = GameConfigParam::NavMesh_AccelerationParam_Ship;
    const auto mover =
        New<MoveNavMeshCharacterModule>(probe.ship->GetTransform(), [navigation] { return navigation; });
    navigation->SetInterface(mover);
    navigation->SetSpeedRate(0);

    CloudList clouds;
    // With no way to the end the list stays empty; not even the cloud at the end is collected.
    if (!navigation->SetDestination(endPos)) co_return clouds;
    co_await GetAppTask().WaitWhile([navigation] { return navigation && navigation->IsPathPending(); });
    auto points = navigation->Path().corners;
    // A path can stop short of its destination, so the end is added to close the gap. Corners A
    // and B with the end C give the stretches A to B and B to C.
    points.push_back(endPos);
    for (size_t i = 1; i < points.size(); ++i) {
        // Heights are dropped so that the stretch is tested at sea level, and the agent's radius
        // widens it to the clouds that the hull would touch.
        CloudGetter->CollectHitBetweenSphere(clouds, {points[i - 1].x, 0, points[i - 1].z},
                                             {points[i].x, 0, points[i].z}, settings.agentRadius);
    }
    // This also covers a path without corners, where the loop has no stretch to test.
    CloudGetter->CollectCloudOnTarget(clouds, endPos);
    co_return clouds;
}

// ---- Seasons

Task<> CloudManager::UpdateRestrictClouds(bool ifNecessaryBuildNavMesh, CancellationToken token) {
    if (!_cloudChecker->IsUnlockedEventArea()) co_return;
    const bool needHide = _cloudChecker->HasHideRestrictCloud(),
               needShow = _cloudChecker->HasShowRestrictCloud();
    bool isChanged = false;
    if (needHide) isChanged |= co_await HideRestrictClouds();
    // The compound assignment runs this step whatever the first one returned; a logical or would
    // skip it after a change.
    if (needShow) isChanged |= co_await ShowRestrictClouds();
    if (isChanged && ifNecessaryBuildNavMesh) co_await UpdateNavMeshDataWhenInValidCloud(token);
}

CloudList CloudManager::CloudsOfAreas(const std::vector<std::string>& areaIds) const {
    CloudList clouds;
    // The clouds are copied into a list because the callers await between them, and the map may
    // change meanwhile.
    for (const auto& cloud : GetCloudEnumerator()) {
        if (std::ranges::count(areaIds, cloud->RestrictCloudAreaId)) clouds.push_back(cloud);
    }
    return clouds;
}

Task<bool> CloudManager::HideRestrictClouds() {
    bool isChanged = false;
    for (const auto& cloud :
         CloudsOfAreas(MstRestrictClouds->GetHideCloudAreaIds(TimeProvider->TimeOffset()))) {
        // Clouds that have already been switched or opened are passed over, so running this again
        // changes nothing.
        if (cloud->CloudType() != EnumCloudType::Restrict || !cloud->IsValid()) continue;
        // Waiting for the hide returns the model to the restricted pool before the callbacks are
        // bound to the normal one.
        co_await cloud->Hide();
        ChangeCloudType(cloud, EnumCloudType::Normal);
        // Where a normal cloud belongs, the cell stays covered under its new type. Ships are kept
        // out as before, so this doesn't count as a change for the mesh.
        if (_cloudChecker->IsValidNormalCloud(cloud->W(), cloud->H())) continue;
        InvalidCloud(cloud, false).Forget();
        isChanged = true;
    }
    co_return isChanged;
}

Task<bool> CloudManager::ShowRestrictClouds() {
    bool isChanged = false;
    for (const auto& cloud :
         CloudsOfAreas(MstRestrictClouds->GetShowCloudAreaIds(TimeProvider->TimeOffset()))) {
        if (cloud->CloudType() == EnumCloudType::Normal) {
            co_await cloud->Hide();
            ChangeCloudType(cloud, EnumCloudType::Restrict);
        }
        // A cell that was already covered has only changed its type, so the mesh needs no update
        // for it.
        if (cloud->IsValid()) continue;
        ValidRestrictCloud(cloud);
        isChanged = true;
    }
    co_return isChanged;
}

}  // namespace game::world
