/*
 * Runs the home scene on the world map: it refreshes ships, clouds and dungeons, decides where
 * camera and ship begin, pushes the home page and plays what a battle or a discovery has left to
 * show. StartScene does this in a fixed order, because the starting place is looked up among the
 * dungeons and finds on the refreshed map. The entry parameter and the session store tell which
 * battle came before. DestroyScene locks the camera and switches off the map, which the next start
 * switches on again.
 */
#include "scenes/worldmap/Home.h"

#include "data/master/ConstAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "data/view/SessionRecords.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/settings/GameConstants.h"
#include "platform/camera/Camera.h"
#include "platform/container/Factory.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "scenes/base/EntryParams.h"
#include "screens/home/HomeViewController.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/worldmap/HomeMapLabels.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "ui/effects/EffectManager.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/PageNavigationController.h"
#include "ui/widgets/TimelineHelper.h"
#include "usecases/map/WorldMapUseCase.h"
#include "world/common/GameUtility.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"
#include "world/map/QuestDiscovererController.h"
#include "world/map/UserShipPosition.h"
#include "world/map/WorldMapAreaController.h"
#include "world/map/WorldMapInfoRequester.h"

namespace game::scenes {

using usecases::InGameResultInfo;

static const SceneType<Home> s_home;

Task<> Home::StartScene() {
    CodeBlockObserver observer("4-Home");
    InitializeCamera();
    co_await _worldMapManager->ReInitializeShip();
    observer.AddMarker("4-ReInitializeShip");
    co_await UpdateWorldView();
    observer.AddMarker("5-GetAndUpdateWorldView");
    co_await wait::Yield();
    SetupCameraAndShipPosition();
    co_await wait::Yield();
    co_await GameSceneBase::StartScene();
    observer.AddMarker("6-StartScene");
    InitialWipe();
    co_await PushHomeView();
    observer.AddMarker("7-PushHomeViewController");
    // Only a cleared survey hides the menus. It isn't awaited, so StartScene can end while the
    // result is still being played.
    const auto* survey = EndedBattle<InGameResultInfo>(EntryParam());
    if (survey && survey->ResultType == usecases::InGameResultType::Clear)
        AsyncFlow::Run(HideMenusUntilPlayed());
}

// It ends the transition that brought the scene in.
Task<> Home::PushHomeView() {
    const auto& entry = EntryParam();
    // Given a pointer, any_cast yields null for another type instead of throwing, so the entry can
    // be tried against one type after the other.
    const bool isFromTitle =
        std::any_cast<TitleEntryParam>(&entry) || std::any_cast<TutorialWorldMapEntryParam>(&entry);
    const bool isFromBattle = EndedBattle<InGameResultInfo>(entry);
    // A duel counts also when the entry says nothing of it but the store still holds its result,
    // which stays there until it has been shown.
    const bool isFromArena =
        EndedBattle<usecases::InGameDuelBattleResultInfo>(entry) || _gameSessionStore->HasDuelBattleResult();
    if (isFromTitle)
        AsyncFlow::Run(ui::TimelineHelper::PlayTimeline(_fromTitleTimeline, GetCancellationToken()));
    co_await PageNavigationController()->Push(
        _homeViewControllerFactory->Create({isFromTitle, isFromBattle, isFromArena}), true);
}

void Home::InitializeCamera() {
    // Other tabs and the end of this scene switch the map off, so it has to be switched on again
    // here.
    _worldMap->SetEnableWorldMap(true);
    _worldMap->SetBaseCamera(_homeCamera);
    _uiCameraProvider->OverlayOnCamera(_homeCamera);
    // A battle leaves that of its stage.
    if (const auto effects = ui::EffectManager::Instance()) effects->EnvironmentParticleColor = Color::White;
}

void Home::InitialWipe() {
    constexpr float c_wideFov = 37;
    // The handle is disposed at once: the wide angle is just where the view starts from, and the
    // camera goes back to its usual one.
    _worldMapManager->WorldMapCameraController()->AutoReleaseFoV(c_wideFov, 0)->Dispose();
}

bool Home::IsSharing() const {
    return _tutorialFreeTrigger->IsActiveQuestShare1() || _tutorialFreeTrigger->IsActiveQuestShare2();
}

Task<> Home::GetAndUpdateWorldView() {
    // The data is posted and updated first; the map is then drawn from it.
    co_await _worldMapUseCase->PostWorldInfoAndUpdateData(GetCancellationToken());
    co_await UpdateWorldView();
}

Task<> Home::GetAndUpdateOtherShips() {
    co_await _otherShipsGetter->GetOtherShips(GetCancellationToken());
    _shipRepository->FlushOtherShipData(IsSharing());
    // ShowShips is handed the running update and isn't awaited, so the caller goes on before the
    // ships have their labels.
    AsyncFlow::Run(_labels->ShowShips(_worldMapManager->UpdateOtherShips(GetCancellationToken())));
}

Task<> Home::UpdateWorldView() {
    _shipRepository->FlushOtherShipData(IsSharing());
    AsyncFlow::Run(_labels->ShowShips(_worldMapManager->UpdateOtherShips(GetCancellationToken())));
    co_await _cloudManager->UpdateRestrictClouds(true, GetCancellationToken());
    co_await _worldMapManager->UpdateUserDungeonsView(GetCancellationToken());
    _worldMapManager->CreateLightpillar();
}

void Home::SetUpWorldMapIndicatorUI() { _labels->ShowPlaces(); }

// The view comes back to the ship: one that still follows the player's eyes arrives now.
void Home::BringShipIntoView() {
    // The map may already be partly taken down when this is called from DestroyScene, so each link
    // is tested and a missing one ends the method.
    const auto controller = _worldMapManager ? _worldMapManager->WorldMapCameraController() : nullptr;
    const auto camera = controller ? controller->WorldCamera() : nullptr;
    if (!camera) return;
    const auto point = camera->WorldToViewportPoint(_userShipPosition->Position());
    // Viewport coordinates run from 0 to 1 across the picture. At (0.3, 0.9) the ship is in view
    // and stays; at (0.5, 1.2) the greater value is over 1, and the ship is moved to the point the
    // camera looks at.
    if (std::min(point.x, point.y) > 0 && std::max(point.x, point.y) < 1) return;
    PutShipBesideLand(controller->AtPos());
}

Task<> Home::DestroyScene(DestroySceneType type) {
    if (_worldMap) {  // at the program's end it may have gone first
        if (type == DestroySceneType::Normal) BringShipIntoView();
        _worldMap->SetLockCamera();
        _worldMap->SetEnableWorldMap(false);
    }
    const auto ui = ui::GameUIManager::GetInstance(false);
    if (ui && ui->CmnHeaderUIPresenter) ui->CmnHeaderUIPresenter->Hide(true).Forget();  // with its page
    SingletonHelper::CallEvent_DestroyAndReset("ExitHome");
    co_await GameSceneBase::DestroyScene(type);
}

// Where the view begins

void Home::SetupCameraAndShipPosition() {
    // The offsets are in x and z on the map. For a dungeon at x 10, z 5 the first puts the ship at
    // (10, 4.9), the second at (8.5, 4.9).
    constexpr Vector2 c_inFront{0, -0.1f}, c_beside{-1.5f, -0.1f};
    _worldMap->SetFreeCamera();
    const auto discovered = _userDungeons->GetDiscoveryDungeon();
    const bool isNewRound = _userDungeons->IsNewDifficultyMainDungeon(*discovered);
    const auto* battle = EndedBattle<InGameResultInfo>(EntryParam());
    // The places are tried in order: the dungeon of the battle just fought, the one before a new
    // discovery, the ship's last position, the next dungeon of the beginning. When a new round
    // starts, the battle's dungeon is passed over, since the map goes on from the round's first
    // one.
    if (battle && !isNewRound) {
        const auto dungeon = _userDungeons->GetDungeonByUserDungeonId(battle->UserDungeonId);
        if (dungeon->IsEmpty()) return;
        // A survey on the open sea has no place of its own: the ship still lies where it began.
        if (dungeon->Position.empty()) return _worldMapManager->MoveCameraToShipImmediate();
        return PutCameraAndShip(dungeon->VPosition(), c_inFront);
    }
    if (const auto place = PlaceBeforeDiscovery()) return PutCameraAndShip(*place, c_inFront);

    const auto firstDungeon = _mstConst->GetValueString("MAIN_DUNGEON_ID_1_2", "MD_001_002");
    const int level = data::UserManager::GetInstance()->Parameter.value().DifficultyLevel;
    // The ship's last position serves during the tutorial and again once this first dungeon is
    // cleared at the current level. In between, with the tutorial completed but the dungeon not
    // cleared, the view goes to the next dungeon below.
    if (!_tutorialTrigger->IsTutorialCompleted() || _userDungeons->IsClearMainDungeon(firstDungeon, level)) {
        // Since it was there last, somebody's isle may have risen in its place.
        PutShipBesideLand(_shipRepository->GetUserShipData().VPosition());
        return _worldMapManager->MoveCameraToShipImmediate();
    }
    const auto next = _userDungeons->GetMainDungeon(_mstConst->GetValueString("TUTORIAL_AREA_KEY"), 2);
    // The dungeon can be missing or empty and its marker may not be on the map; camera and ship
    // are then left where they are.
    const auto marker = next && !next->IsEmpty() ? _worldMapManager->GetDungeonPresenter(*next) : nullptr;
    if (marker) PutCameraAndShip(marker->Transform()->Position(), c_beside);
}

void Home::PutCameraAndShip(const Vector3& place, Vector2 shipOffset) {
    _worldMapManager->MoveCameraToPositionImmediate(place);
    // A first position, which holds if the search along the shore finds nothing better.
    _userShipPosition->SetPosition(Vector2{place.x, place.z} + shipOffset);
    PutShipBesideLand(place);
}

// Washed ashore from the middle of an island, the ship would lie before it: there it hides half of it, and
// takes touches that are meant for it.
bool Home::PutShipBesideLand(const Vector3& place) {
    constexpr float c_step = 1, c_furthest = 20;
    // Looks to both sides along x, nearer places first; z stays the same. From x 10 it tries 10,
    // then 9 and 11, 8 and 12, up to -9 and 29, as the distance ends at 19.
    for (float distance = 0; distance < c_furthest; distance += c_step) {
        for (const float x : {place.x - distance, place.x + distance}) {
            const auto sea = world::GameUtility::GetNavMeshSamplePosition_Index(
                NavMeshAgentTypeIndex::SHIP, {x, place.y, place.z}, c_step);
            // A point must be on the ship's sea, away from finds, and accepted by SetPosition. The
            // last test moves the ship, so it must come last.
            if (sea && !IsTaken(*sea) && _userShipPosition->SetPosition({sea->x, sea->z})) return true;
        }
    }
    return false;
}

// A find floats there, which nobody would see behind the sails.
bool Home::IsTaken(const Vector3& place) const {
    constexpr float c_berth = 8;
    for (const auto& [id, area] : _worldMapAreaList->WorldMapAreaControllerMap) {
        if (!area) continue;
        for (const auto& [key, find] : area->DependentPopupQuestDiscovererMap()) {
            // Distances are compared squared and without height, against 8 * 8 = 64. A find 5 and
            // 6 away along the two axes gives 61 and takes the place; one 6 and 6 away gives 72
            // and leaves it free.
            if (find && (find->GetTransform()->Position() - place).XZ().SqrMagnitude() < c_berth * c_berth)
                return true;
        }
    }
    return false;
}

// A new main dungeon is discovered from the one before it; a round begins at its first one.
std::optional<Vector3> Home::PlaceBeforeDiscovery() const {
    const auto discovered = _userDungeons->GetDiscoveryDungeon();
    // Without a place the caller goes on to its next choice, so a discovery that is no main
    // dungeon doesn't decide the view.
    if (discovered->IsEmpty() || !discovered->IsMainDungeon()) return std::nullopt;
    const bool isNewRound = _userDungeons->IsNewDifficultyMainDungeon(*discovered);
    // In a new round the discovered dungeon is itself the first and stands in for the one before
    // it.
    const auto* before = _mstMainDungeons->Get(
        isNewRound ? discovered->ID() : _mstMainDungeons->GetPrevMainDungeonId(discovered->ID()));
    const auto marker = before && !before->IsEmpty()
                            ? _worldMapAreaList->GetDungeon(before->AreaId, before->AssetKey)
                            : nullptr;
    return marker ? std::optional(marker->GetTransform()->Position()) : std::nullopt;
}

// What is left to be shown

Task<> Home::PlayDiscoveryIfInGameResultExists(Ptr<ui::RZUIViewController> parent) {
    const auto token = GetCancellationToken();
    if (const auto session = _gameSessionStore->SessionResultInfo()) {
        // The result gets the transition that is running now, and must have it before it is
        // played.
        session->SceneTransition = CurrentTransition();
        co_await _resultAndDiscovery->PlayDiscoveryIfInGameResultExists(parent, *session, token);
        // Removed only after the playing has ended: if that throws, the result is still in the
        // store.
        _gameSessionStore->Remove();
    } else if (const auto duel = _gameSessionStore->SessionDuelBattleResult()) {
        co_await _wireFrame->ToDuelBattleResult(parent, *duel, token);
        // GlobalMenu waits for this flag before it starts the music of the map.
        _homeWaiter->IsFinishBattleResultEnd = true;
        _resultAndDiscovery->SetWaitFinishPlaying();
        _gameSessionStore->Remove();
    } else if (!EndedBattle(EntryParam())) {  // the map itself shows those
        co_await _resultAndDiscovery->PlayDiscovery(parent, token);
    }
}

// What a battle has changed on the map is shown without them.
Task<> Home::HideMenusUntilPlayed() {
    const auto ui = ui::GameUIManager::GetInstance();
    AsyncFlow::Run(ui->Hide(true));
    co_await _resultAndDiscovery->WaitFinishPlaying();
    // The manager may have gone during the wait, so it is tested again before the menus return.
    if (ui) ui->ShowIfNecessary();
}

}  // namespace game::scenes
