/*
 * Plays the event in which a discoverer on the map turns into the marker of a quest. The view
 * controller offers the single steps, such as camera moves, motions and waits, and holds the
 * handles that block input and bind the camera. The presenter puts the steps in order and joins
 * them with the requests to the server. Loading the view blocks input and starts the event through
 * OnInitialize; Play picks one of two sequences and finally calls EndScene. Unloading the view
 * gives input and camera back.
 */
#include "screens/worldmap/EnemyEvent.h"

#include "data/user/UserDungeons.h"
#include "framework/async/AsyncFlow.h"
#include "platform/task/CompletionSource.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/common/UILayers.h"
#include "usecases/map/WorldMapEnemyEventUseCase.h"
#include "world/manager/IWorldMapQuestGrid.h"
#include "world/manager/WorldMapDungeonPositionAdjuster.h"
#include "world/manager/WorldMapInputController.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"
#include "world/map/OrnamentAnimator.h"
#include "world/map/QuestDiscovererController.h"
#include "world/map/WorldMapCameraController.h"
#include "world/map/WorldMapPositionSearcher.h"

namespace game::screens {

// The steps

Task<> WorldMapEnemyEventViewController::ViewDidLoad() {
    // Both guards last as long as these members hold them. They are taken before OnInitialize,
    // because that already starts the event.
    _taps = _tapGuard->CanvasTapGuard();
    _input = _inputController->DisableInput();
    _viewDelegate->OnInitialize();
    return {};
}
void WorldMapEnemyEventViewController::ViewDidUnload() {
    // The camera must be let go here too, since an event that is cancelled or fails may not get to
    // its own DisposeCamera.
    DisposeCamera();
    _taps = _input = nullptr;
    RZUIViewController::ViewDidUnload();
}

void WorldMapEnemyEventViewController::EndScene() const {
    if (_args->EnemyEventParam.EndScene) _args->EnemyEventParam.EndScene();
}

Ptr<world::WorldMapCameraController> WorldMapEnemyEventViewController::Camera() const {
    return _worldMapManager->WorldMapCameraController();
}
Task<> WorldMapEnemyEventViewController::PlayZoomCamera() {
    constexpr float c_fov = 20, c_seconds = 1;
    // The handle keeps the zoom until _fov is cleared. The wait below takes as long as the zoom,
    // so the task ends when the camera has arrived.
    _fov = Camera()->AutoReleaseFoV(c_fov, c_seconds);
    return wait::Seconds(c_seconds, false, LoopTiming::Update, Token());
}
Task<> WorldMapEnemyEventViewController::PlayFlowCamera() {
    const auto discoverer = CurrentQuestDiscoverer()->GetSceneObject();
    // First the camera travels to the discoverer, and only then is it bound to him, so that it
    // follows him on his run.
    co_await wait::WithToken(Camera()->MoveToTarget(discoverer), Token());
    _target = Camera()->AutoReleaseSetTarget(discoverer);
}
void WorldMapEnemyEventViewController::DisposeCamera() { _target = _fov = nullptr; }

Task<> WorldMapEnemyEventViewController::PlayJump() {
    return wait::WithToken(CurrentQuestDiscoverer()->PlayJumpMotion(), Token());
}
Task<> WorldMapEnemyEventViewController::PlayRunToDungeon() {
    // Keeps a discoverer who can't reach his dungeon from holding up the event: after a little
    // more than 5 seconds he is taken to have arrived.
    constexpr float c_maxGoToTime = 5;
    const auto discoverer = CurrentQuestDiscoverer();
    discoverer->GoToDungeon();
    co_await wait::Until(
        [discoverer, seconds = 0.0f]() mutable {
            seconds += Time::Delta();
            return !discoverer || !discoverer->IsMoving() || seconds > c_maxGoToTime;
        },
        LoopTiming::Update, Token());
    discoverer->Stop();
}
Task<> WorldMapEnemyEventViewController::PlayPreChangeDungeon() {
    constexpr float c_restTime = 0.2f;
    return wait::WithToken(CurrentQuestDiscoverer()->PlaySkillMotion(c_restTime), Token());
}
Task<> WorldMapEnemyEventViewController::PlayDiscovery() {
    constexpr float c_untilHidden = 0.15f, c_afterwards = 1;
    const auto token = Token();
    const auto discoverer = CurrentQuestDiscoverer();
    // Not awaited, so that the marker's effect overlaps with what follows: after 0.15 seconds the
    // discoverer vanishes behind it, and a second later the step is over. Without a marker the
    // timing is the same.
    if (const auto marker = discoverer->DungeonPresenter())
        AsyncFlow::Run(marker->DoDungeonAppearEffectSequence(true));
    co_await wait::Seconds(c_untilHidden, false, LoopTiming::Update, token);
    discoverer->SetActive(false);
    // The discoverer is hidden now, so the camera stops following him. The zoom stays until
    // DisposeCamera.
    _target = nullptr;
    ui::PlaySystemSe("world_obj_react");
    co_await wait::Seconds(c_afterwards, false, LoopTiming::Update, token);
}

void WorldMapEnemyEventViewController::PlayRandomMove() { CurrentQuestDiscoverer()->PlayAutoMove(); }
void WorldMapEnemyEventViewController::StopRandomMove() { CurrentQuestDiscoverer()->StopAutoMove(); }

// The event

Ptr<world::DungeonController> WorldMapEnemyEventPresenter::Marker() const {
    // Null if there is no marker yet or it is of another type, so callers have to check.
    return Cast<world::DungeonController>(_viewController->CurrentQuestDiscoverer()->DungeonPresenter());
}

void WorldMapEnemyEventPresenter::OnInitialize() { AsyncFlow::Run(Play()); }

// The map is the player's again also when a request fails.
Task<> WorldMapEnemyEventPresenter::Play() {
    // Taken at the start, because the view may be gone when the sequence ends.
    const auto token = _viewController->ViewToken();
    const auto quest = _viewController->CurrentQuestDiscoverer()->UserDungeon();
    // A failure is kept, not thrown at once, so that EndScene comes first. A missing or empty
    // quest goes straight there.
    std::exception_ptr failure;
    if (quest && !quest->IsEmpty()) {
        failure = co_await wait::Outcome(quest->IsDependentPopupQuest() ? DoDependentPopupQuestPopupSequence()
                                                                        : DoPopupSequence());
    }
    // When the token is cancelled the view is already on its way out, and the scene isn't ended a
    // second time from here.
    if (!token.IsCancellationRequested()) _viewController->EndScene();
    if (failure) std::rethrow_exception(failure);
}

Task<> WorldMapEnemyEventPresenter::Approach() {
    if (_viewController->CurrentQuestDiscoverer()->IsWonderingCharacter()) {
        // Runs beside the camera's move, and the jump waits only for the move.
        AsyncFlow::Run(_viewController->PlayZoomCamera());
        co_await _viewController->PlayFlowCamera();
        co_await _viewController->PlayJump();
        co_await _viewController->PlayRunToDungeon();
    } else {
        // Both start together, and the next step waits for the slower one.
        co_await wait::All(ZoomAndVanish(), _viewController->PlayFlowCamera());
    }
}
Task<> WorldMapEnemyEventPresenter::ZoomAndVanish() {
    co_await _viewController->PlayZoomCamera();
    // A discoverer without an ornament has nothing to vanish, so the zoom alone counts.
    if (const auto stand = _viewController->CurrentQuestDiscoverer()->OrnamentAnimator())
        co_await wait::WithToken(stand->PlayVanishMotion(), _viewController->ViewToken());
}

// The server is told while the marker appears. If that fails, the player hears of it, and the event goes on.
Task<> WorldMapEnemyEventPresenter::DoPopupSequence() {
    co_await Approach();
    if (_viewController->CurrentQuestDiscoverer()->IsWonderingCharacter())
        co_await _viewController->PlayPreChangeDungeon();
    // Comes after the approach, as the quest gets the place where the discoverer has ended up, and
    // before the request, which sends that place.
    DecideDungeonPosition();
    const auto post = PostPopupQuestPosition();
    co_await _viewController->PlayDiscovery();
    // The outcome is caught so that the camera is released before a failure goes on to Play.
    const auto failure = co_await wait::Outcome(post);
    _viewController->DisposeCamera();
    if (failure) std::rethrow_exception(failure);
}

Task<> WorldMapEnemyEventPresenter::DoDependentPopupQuestPopupSequence() {
    // Here the request comes first and runs during the approach, because the marker can't be
    // created without the quest that the server returns.
    const auto post = PostDependentPopupQuestInfo();
    co_await Approach();
    // CreateDependentPopupQuest needs the answer. If the request failed, the rest is skipped and
    // Play ends the scene.
    co_await post;
    if (_viewController->CurrentQuestDiscoverer()->IsWonderingCharacter())
        co_await _viewController->PlayPreChangeDungeon();
    CreateDependentPopupQuest();
    co_await _viewController->PlayDiscovery();
    _viewController->DisposeCamera();
}

// Where the quest is

void WorldMapEnemyEventPresenter::DecideDungeonPosition() {
    const auto discoverer = _viewController->CurrentQuestDiscoverer();
    const auto marker = Marker();
    if (!marker) return;
    marker->OverridePosition(
        world::WorldMapPositionSearcher::SetFloorPosition(discoverer->GetTransform()->Position()));
    // Read back from the marker after the move, so that the quest stores the position on the
    // floor.
    marker->UserDungeon()->SetVPosition(marker->GetTransform()->Position());
    _questGridRegister->RegisterQuest(marker);
    discoverer->UserDungeon()->PlayableAt = DateTime::MaxValue;  // until the server says since when
    MakeRoom(marker);
}

void WorldMapEnemyEventPresenter::MakeRoom(const Ptr<world::DungeonController>& marker) {
    auto markers = _questGrid->GetOverlappedDungeonControllers(*marker);
    // The new marker joins those it overlaps, so that it can be shifted as well as they.
    markers.push_back(marker);
    _positionAdjuster->DoAdjustDungeonPositions(markers, _viewController->ViewToken());
}

Task<> WorldMapEnemyEventPresenter::PostPopupQuestPosition() {
    const auto discoverer = _viewController->CurrentQuestDiscoverer();
    const auto quest = discoverer->UserDungeon();
    {
        // The loading display and the touch guard last until the end of this block, so they are
        // gone before the marker is updated.
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        co_await _useCase->PostPopupQuestPosition(*quest, _viewController->ViewToken());
    }
    // The marker gets the quest that the user's data now holds under the same id, in place of the
    // provisional one.
    if (const auto marker = discoverer->DungeonPresenter())
        marker->SetUserDungeon(_userDungeons->GetDungeonByUserDungeonId(quest->UserDungeonId));
}

Task<> WorldMapEnemyEventPresenter::PostDependentPopupQuestInfo() {
    const auto discoverer = _viewController->CurrentQuestDiscoverer();
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    auto quest =
        co_await _useCase->PostSetPopQuestInfo(*discoverer->UserDungeon(), _viewController->ViewToken());
    // Replaces the discoverer's quest, which is where CreateDependentPopupQuest looks for it.
    discoverer->SetUserDungeon(std::make_shared<data::UserDungeon>(std::move(quest)));
}

void WorldMapEnemyEventPresenter::CreateDependentPopupQuest() {
    const auto discoverer = _viewController->CurrentQuestDiscoverer();
    // An ornament stands in the grid itself and has to leave it before the marker takes its place.
    if (!discoverer->IsWonderingCharacter())
        _questGridRegister->RemoveDependentPopupItemQuestDiscoverer(discoverer);
    // The result isn't used here: the new marker is reached through the discoverer, who is passed
    // along for that.
    _useCase->GetOrCreateDungeonController(*discoverer->UserDungeon(), discoverer);
    const auto marker = Marker();
    if (!marker) return;
    marker->SetActive(false);  // until it appears
    MakeRoom(marker);
}

}  // namespace game::screens
