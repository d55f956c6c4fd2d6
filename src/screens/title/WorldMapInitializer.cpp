/*
 * Builds the world map in stages and stops between them until the start of the game has delivered
 * what the next stage needs. Initialize is the whole path: it polls flags on the shared
 * IInitializeWaiter, then brings up clouds, use case, objects, sea and people in that order. It
 * reports back through two flags of the same waiter, one after the sea is open and one at the very
 * end. The order of the waits is the order in which the data are used, so a stage can't be moved
 * above its wait.
 */
#include "screens/title/WorldMapInitializer.h"

#include "assets/loader/ResourceLoader.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/CodeBlockObserver.h"
#include "platform/navigation/NavMeshSurface.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "services/observability/ProcessMeasurementModule.h"
#include "usecases/map/WorldMapUseCase.h"
#include "world/common/IPlacementCreator.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IInitializeWaiter.h"
#include "world/map/NavMeshSurfaces.h"
#include "world/map/QuestUpdates.h"
#include "world/map/WorldMapNpcController.h"

namespace game::screens {

using world::IInitializeWaiter;

// One for each kind of traveller, in the order in which the map knows them.
static constexpr const char* c_navMeshSurfaces[] = {
    "Scenes/OutGame/NavMesh/NavMesh Surface Ship",      "Scenes/OutGame/NavMesh/NavMesh Surface Sea Ship",
    "Scenes/OutGame/NavMesh/NavMesh Surface Quest",     "Scenes/OutGame/NavMesh/NavMesh Surface Lans Ship",
    "Scenes/OutGame/NavMesh/NavMesh Surface Free Ship", "Scenes/OutGame/NavMesh/NavMesh Surface Free Quest"};

static bool s_isInitial = true;  // the first map since the program began

Task<> WorldMapInitializer::Initialize(CancellationToken token) {
    _battleHomeMeasurement->Lap("WorldMap");
    // Both flags are lowered first, since the waiter may still hold true from an earlier map and
    // would report this one as ready.
    _initializeWaiter->IsFinishWorldMapNavMeshBuild = false;
    _initializeWaiter->IsFinishWorldMap = false;
    CodeBlockObserver observer("3-WorldMap");
    // The exchange returns the old value and leaves false behind: the first run records true,
    // later ones false.
    observer.AddData("IsInitialize", std::exchange(s_isInitial, false));

    const bool fromTitle = _initializeWaiter->FromTitle();
    _worldMapManager->Initialize(_placementCreator);
    // The camera stays off until the last step turns it on, so the half-built map is not shown.
    _view->SetEnableWorldMapCamera(false);
    if (fromTitle) co_await LoadNavMeshSurfaces(token);
    observer.AddMarker("3-0-0 init_world_map_and_load_navmesh");

    co_await WaitFor(&IInitializeWaiter::IsFinishLogin, token);
    co_await WaitFor(&IInitializeWaiter::IsFinishMasterDataLoad, token);
    observer.AddMarker("3-0-0 wait login and master data");
    // Read only after the login wait, because the list comes from the user data. No entries give
    // isFirst = true, a single one gives false.
    const bool isFirst = data::UserDataManager::GetInstance()->UserCloudSheetData.GetAll().empty();
    co_await _cloudManager->InitializeFromLoginData(isFirst, fromTitle);
    observer.AddMarker("3-0-1 cloud_init_from_login");
    // Started but not awaited: the transition runs beside the remaining stages, under the same
    // token.
    AsyncFlow::Run(_wireFrame->ToResult(_view->ViewController(), token));
    observer.AddMarker("3-1-0 init_cloud");

    co_await WaitFor(&IInitializeWaiter::IsFinishTutorialCheck, token);
    co_await WaitFor(&IInitializeWaiter::IsFinishWorldInfo, token);
    observer.AddMarker("3-1-0(1) wait world info ");
    co_await _worldMapUseCase->Initialize(token);
    observer.AddMarker("3-1-1 usecase_init");

    co_await WaitFor(&IInitializeWaiter::IsFinishBattleResume, token);
    // The sense is reversed here: this flag holds the map while it is true, whereas the waiter's
    // flags hold it while they are false.
    co_await wait::While([this] { return _homeWaiter->IsWaitInitializeWorldMap; }, LoopTiming::Update, token);
    observer.AddMarker("3-1-1(2) wait_init_world_map");
    co_await WaitFor(&IInitializeWaiter::IsFinishAssetLoad, token);
    co_await _worldMapManager->GenerateObject();
    co_await wait::Yield(LoopTiming::EndOfFrame, token);
    observer.AddMarker("3-1-2 manager_init");
    co_await OpenSea(token);
    _initializeWaiter->IsFinishWorldMapNavMeshBuild = true;
    observer.AddMarker("3-1-3 cloud_init");
    co_await _worldMapManager->PostInitialize(observer, token);
    observer.AddMarker("3-1-4 manager_post_init");

    co_await _view->PlayDoF();
    observer.AddMarker("3-1-5 play_dof");
    AddPeople();
    observer.AddMarker("3-1-6 add_npc");
    // Uses the view's token and not the caller's, because taps have to work after this coroutine
    // has ended and stop with the view.
    _view->SetUpTapPin(_view->GetViewCancellationToken());
    observer.AddMarker("3-1-7 set_up_tap_pin");
    _fixedPositionQuests->UpdateListHash();
    co_await wait::Yield(LoopTiming::EndOfFrame, token);
    observer.AddMarker("3-1-8 update_fixed_position_quest");

    _mapObjects->CollectionWorldMapObjects();
    _worldMapManager->CreateLightpillar();
    _view->SetEnableWorldMapCamera(true);
    // Raised last, so whoever waits for it finds objects, people and camera in place. If an
    // earlier step throws, it stays false.
    _initializeWaiter->IsFinishWorldMap = true;
}

// Taking a pointer to member lets one helper serve every flag of the waiter. The flag is read
// again in each Update, not once at the call.
Task<> WorldMapInitializer::WaitFor(bool IInitializeWaiter::*flag, CancellationToken token) const {
    // The predicate captures the waiter and the flag by value, since it runs after this function
    // has returned its task.
    return wait::Until(
        [waiter = Ptr<IInitializeWaiter>(_initializeWaiter), flag] { return waiter.Get()->*flag; },
        LoopTiming::Update, std::move(token));
}

// They stay loaded: a map that comes after a battle sails on the same ones.
Task<> WorldMapInitializer::LoadNavMeshSurfaces(CancellationToken token) {
    std::vector<Task<assets::ResourceContentRef<SceneObject>>> loads;
    for (const auto* address : c_navMeshSurfaces)
        loads.push_back(assets::ResourceLoader::GetAsset<SceneObject>(address, token));
    world::INavMeshSurfaces::List surfaces;
    for (const auto& content : co_await wait::All(std::move(loads))) {
        // Throws before Set is reached, so an incomplete list of surfaces is never handed on.
        if (!content) throw InvalidOperationException("The map has no mesh to sail on");
        surfaces.push_back(content->GetOriginal(assets::HolderCollectionType::GlobalCollection)
                               ->GetComponent<NavMeshSurface>());
    }
    _navMeshSurfaces->Set(std::move(surfaces));
}

Task<> WorldMapInitializer::OpenSea(CancellationToken token) {
    // The difficulty is set before the clouds are updated. The user parameter must be loaded by
    // now, which the login wait in Initialize ensures.
    _cloudManager->SetUserDifficultyLevel(
        data::UserManager::GetInstance()->Parameter.value().DifficultyLevel);
    co_await _cloudManager->UpdateRestrictClouds(false, token);
    co_await wait::Yield(LoopTiming::EndOfFrame, token);
    co_await _cloudManager->InitializeFromWorldInfoData();
}

void WorldMapInitializer::AddPeople() {
    _worldActors->SetNpcTrigger(this);
    const int difficulty = data::UserManager::GetInstance()->Parameter.value().DifficultyLevel;
    for (const auto& npc : _worldMapManager->GetAllNpc()) {
        const auto& before = npc->ComesAfter();
        // Somebody with no preceding dungeon is there from the start. Otherwise the dungeon must
        // be cleared at the player's current difficulty: at difficulty 2, a clear at 1 is not what
        // is asked for. Those who are absent are hidden and also not registered with the actors.
        const bool isThere = before.empty() || _userDungeons->IsClearMainDungeon(before, difficulty);
        npc->GetSceneObject()->SetActive(isThere);
        if (isThere) _worldActors->AddNpc(npc);
    }
}

void WorldMapInitializer::OnTrigger(Ptr<INpc> npc) {
    // Not awaited, so the touch returns at once; the view's token ends the story when the view
    // goes.
    AsyncFlow::Run(_worldStoryPlayer->PlayAsync(npc->ScenarioId(), {}, nullptr, false,
                                                _view->GetViewCancellationToken()));
}

}  // namespace game::screens
