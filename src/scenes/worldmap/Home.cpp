#include "scenes/worldmap/Home.h"

#include "data/master/ConstAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "data/view/SessionRecords.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/CodeBlockObserver.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "scenes/worldmap/WorldMap.h"
#include "scenes/worldmap/WorldMapInGameResultParamCreator.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/worldmap/HomeMapLabels.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "ui/effects/EffectManager.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/PageNavigationController.h"
#include "usecases/battles/InGameResultInfos.h"
#include "usecases/map/WorldMapUseCase.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapInputController.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/UserShipPosition.h"
#include "world/map/IShip.h"
#include "world/map/WorldMapInfoRequester.h"
#include "world/map/WorldMapSelectDispatcher.h"

namespace game::scenes {

using usecases::InGameResultInfo;

static const SceneType<Home> s_home;

namespace {

class ShipTaps final : public Object, public Implements<world::IWorldMapSelectListener> {
public:
    explicit ShipTaps(std::function<void(Ptr<world::IShip>)> open) : _open(std::move(open)) {}
    void OnSelectShip(Ptr<world::IShip> ship) override { _open(std::move(ship)); }
    void OnSelectQuestDiscoverer(Ptr<world::IWorldMapQuestDiscovererPresenter>) override {}
    void OnSelectDungeon(Ptr<world::IWorldMapDungeonPresenter>) override {}
    void OnSelectFreeQuest(const Vector3&) override {}
    void OnSelectNpc(Ptr<world::INpcController>) override {}
    void OnSelectLandmark(bool, const std::string&, const Vector3&) override {}
    void OnSelectEventSymbol(const std::string&, const Vector3&) override {}
    void OnSelectCloud(const world::CloudTouchResult&) override {}

private:
    std::function<void(Ptr<world::IShip>)> _open;
};

}  // namespace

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
    co_await EndCurrentTransition();

    _labels->ShowPlaces();
    _worldMapManager->SetDungeonSelected(
        [this](const auto& dungeon, const auto& onBack) { AsyncFlow::Run(OpenDungeon(dungeon, onBack)); });
    _shipTaps = New<ShipTaps>([this](const auto& ship) { AsyncFlow::Run(OpenShip(ship)); });
    _selections->RegisterListener(Ptr<world::IWorldMapSelectListener>(_shipTaps));
    _input = _inputController->EnableInput();
    if (WorldMapInGameResultParamCreator::IsShowResultWindow(EntryParam()))
        AsyncFlow::Run(HideMenusUntilPlayed());
    _homeWaiter->IsPrepareHome = true;
    AsyncFlow::Run(PlayDiscoveryIfInGameResultExists());
    _homeWaiter->IsOnStartCompleted = true;
}

void Home::InitializeCamera() {
    _worldMap->SetEnableWorldMap(true);
    _worldMap->SetBaseCamera(_homeCamera);
    _uiCameraProvider->OverlayOnCamera(_homeCamera);
    // A battle leaves that of its stage.
    if (const auto effects = ui::EffectManager::Instance()) effects->EnvironmentParticleColor = Color::White;
}

void Home::InitialWipe() {
    constexpr float c_wideFov = 37;
    _worldMapManager->WorldMapCameraController()->AutoReleaseFoV(c_wideFov, 0)->Dispose();
}

bool Home::IsSharing() const {
    return _tutorialFreeTrigger->IsActiveQuestShare1() || _tutorialFreeTrigger->IsActiveQuestShare2();
}

Task<> Home::GetAndUpdateWorldView() {
    co_await _worldMapUseCase->PostWorldInfoAndUpdateData(GetCancellationToken());
    co_await UpdateWorldView();
}

Task<> Home::GetAndUpdateOtherShips() {
    co_await _otherShipsGetter->GetOtherShips(GetCancellationToken());
    _shipRepository->FlushOtherShipData(IsSharing());
    AsyncFlow::Run(_labels->ShowShips(_worldMapManager->UpdateOtherShips(GetCancellationToken())));
}

Task<> Home::UpdateWorldView() {
    _shipRepository->FlushOtherShipData(IsSharing());
    AsyncFlow::Run(_labels->ShowShips(_worldMapManager->UpdateOtherShips(GetCancellationToken())));
    co_await _cloudManager->UpdateRestrictClouds(true, GetCancellationToken());
    co_await _worldMapManager->UpdateUserDungeonsView(GetCancellationToken());
    _worldMapManager->CreateLightpillar();
}

void Home::UpdateScene() {
    GameSceneBase::UpdateScene();
    _inputController->UpdateByFrame();
}

Task<> Home::DestroyScene(DestroySceneType type) {
    _input = nullptr;
    // At the program's end they may have gone first.
    if (_selections && _shipTaps) _selections->RemoveListener(Ptr<world::IWorldMapSelectListener>(_shipTaps));
    if (_worldMapManager) _worldMapManager->SetDungeonSelected({});
    if (_worldMap) {
        _worldMap->SetLockCamera();
        _worldMap->SetEnableWorldMap(false);
    }
    SingletonHelper::CallEvent_DestroyAndReset("ExitHome");
    co_await GameSceneBase::DestroyScene(type);
}

// Where the view begins

void Home::SetupCameraAndShipPosition() {
    constexpr Vector2 c_inFront{0, -0.1f}, c_beside{-1.5f, -0.1f};
    _worldMap->SetFreeCamera();
    if (const auto* battle = std::any_cast<InGameResultInfo>(&EntryParam())) {
        const auto dungeon = _userDungeons->GetDungeonByUserDungeonId(battle->UserDungeonId);
        if (!dungeon->IsEmpty()) PutCameraAndShip(dungeon->VPosition(), c_inFront);
        return;
    }
    if (const auto place = PlaceBeforeDiscovery()) return PutCameraAndShip(*place, c_inFront);

    const auto firstDungeon = _mstConst->GetValueString("MAIN_DUNGEON_ID_1_2", "MD_001_002");
    const int level = data::UserManager::GetInstance()->Parameter.value().DifficultyLevel;
    if (!_tutorialTrigger->IsTutorialCompleted() || _userDungeons->IsClearMainDungeon(firstDungeon, level))
        return _worldMapManager->MoveCameraToShipImmediate();
    const auto next = _userDungeons->GetMainDungeon(_mstConst->GetValueString("TUTORIAL_AREA_KEY"), 2);
    const auto marker = next && !next->IsEmpty() ? _worldMapManager->GetDungeonPresenter(*next) : nullptr;
    if (marker) PutCameraAndShip(marker->Transform()->Position(), c_beside);
}

void Home::PutCameraAndShip(const Vector3& place, Vector2 shipOffset) {
    _worldMapManager->MoveCameraToPositionImmediate(place);
    _userShipPosition->SetPosition(Vector2{place.x, place.z} + shipOffset);
}

// A new main dungeon is discovered from the one before it.
std::optional<Vector3> Home::PlaceBeforeDiscovery() const {
    const auto discovered = _userDungeons->GetDiscoveryDungeon();
    if (discovered->IsEmpty() || !discovered->IsMainDungeon()) return std::nullopt;
    const auto* before = _mstMainDungeons->Get(_mstMainDungeons->GetPrevMainDungeonId(discovered->ID()));
    const auto marker = before && !before->IsEmpty()
                            ? _worldMapAreaList->GetDungeon(before->AreaId, before->AssetKey)
                            : nullptr;
    return marker ? std::optional(marker->GetTransform()->Position()) : std::nullopt;
}

// What is left to be shown

Task<> Home::PlayDiscoveryIfInGameResultExists() {
    const Ptr<ui::RZUIViewController> parent = PageNavigationController();
    const auto token = GetCancellationToken();
    if (const auto session = _gameSessionStore->SessionResultInfo()) {
        session->SceneTransition = CurrentTransition();
        co_await _resultAndDiscovery->PlayDiscoveryIfInGameResultExists(parent, *session, token);
        _gameSessionStore->Remove();
    } else if (const auto duel = _gameSessionStore->SessionDuelBattleResult()) {
        co_await _wireFrame->ToDuelBattleResult(parent, *duel, token);
        _homeWaiter->IsFinishBattleResultEnd = true;
        _resultAndDiscovery->SetWaitFinishPlaying();
        _gameSessionStore->Remove();
    } else if (!WorldMap::IsBattleResult(EntryParam())) {  // the map itself shows those
        co_await _resultAndDiscovery->PlayDiscovery(parent, token);
    }
}

// What a battle has changed on the map is shown without them.
Task<> Home::HideMenusUntilPlayed() {
    const auto ui = ui::GameUIManager::GetInstance();
    AsyncFlow::Run(ui->Hide(true));
    co_await _resultAndDiscovery->WaitFinishPlaying();
    if (ui) ui->ShowIfNecessary();
}

// What the player has tapped

// The card of its captain
Task<> Home::OpenShip(Ptr<world::IShip> ship) {
    const auto input = _inputController->DisableInput();
    const Ptr<ui::RZUIViewController> parent = PageNavigationController();
    co_await (ship->IsPlayer() ? _homeWireFrame->ToPlayerInfo(parent)
                               : _homeWireFrame->ToFriendInfo(parent, *ship->OtherShip(), {}));
}

Task<> Home::OpenDungeon(Ptr<world::IWorldMapDungeonPresenter> dungeon, std::function<void()> onBack) {
    const auto input = _inputController->DisableInput();
    _worldMapManager->UpdateDungeonScreenshot(dungeon);
    const Ptr<ui::RZUIViewController> parent = PageNavigationController();
    co_await (dungeon->UserDungeon()->IsRaidQuest()
                  ? _homeWireFrame->ToRaidSurveyPlan(parent, dungeon, std::move(onBack), {})
                  : _homeWireFrame->ToSurveyPlan(parent, dungeon, std::move(onBack), {}));
}

}  // namespace game::scenes
