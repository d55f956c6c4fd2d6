/*
 * Stands in for the usual home presenter during a visit with a lesson. OnStart runs the base's
 * start sequence, takes over the scene transition and starts a sequence of its own, which prepares
 * the map under cover, uncovers it and calls Teach. The flags in _manner decide how long input
 * stays locked and which taps are handed on to the base.
 */
#include "screens/lessons/HomeLesson.h"

#include "framework/async/AsyncFlow.h"
#include "platform/task/Waits.h"
#include "screens/home/HomePresenter.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "screens/worldmap/WorldMapInputBlocker.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "world/manager/WorldMapInputController.h"

namespace game::screens {

CancellationToken HomeLesson::ViewToken() const { return _viewController->ViewToken(); }

void HomeLesson::Run(Task<> task) const {
    AsyncFlow::Run(std::move(task), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}
// A name of "Intro" plays "StoryTellerScenario/Tutorial/Intro.story". The path is built before the
// call returns, so the name needn't outlive it.
Task<> HomeLesson::PlayStory(const char* name, std::map<std::string, std::string> variables) const {
    return _tutorialStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/" + std::string(name) + ".story",
                                           std::move(variables), ViewToken());
}

// The start

Task<> HomeLesson::OnStart() {
    // Locked before the base starts, so there is no moment in which a tap gets through. Being a
    // field, the lock outlasts the sequence and goes in FreeHands.
    if (_manner.endsElsewhere)
        _untilTheEnd = std::make_shared<AutoReleaseObjectBinder>(
            std::vector<AutoReleaseHandle>{TieHands(), _inputController->DisableInput()});
    co_await _base->DoStartSequence();
    const auto transition = _homeWireFrame->AbandonCurrentTransition();
    AsyncFlow::Run(PlayStartSequence(transition, ViewToken()));
}

Task<> HomeLesson::PlayStartSequence(Ptr<ISceneTransition> transition, CancellationToken token) {
    // Null when OnStart has already locked for the whole visit. Otherwise this local keeps the
    // lock until Teach has finished.
    const auto hands = _manner.endsElsewhere ? nullptr : TieHands();
    co_await Prepare(token);
    co_await wait::Until([this] { return _homeWaiter->IsFinishBattleResultEnd; }, LoopTiming::Update, token);
    // Not awaited, so the menus can come in while the cover is still going.
    AsyncFlow::Run(_homeWireFrame->EndCurrentTransition(transition));
    // After a battle IsFromTitle is false, so the menus come in only if alwaysComesIn is set.
    if (_manner.alwaysComesIn || _args->IsFromTitle)
        co_await ui::GameUIManager::GetInstance()->ComeIn(_manner.hasHeader);
    if (_manner.awaitsResult) co_await _resultAndDiscovery->WaitFinishPlaying();
    co_await Teach(token);
}

AutoReleaseHandle HomeLesson::TieHands() const {
    const auto map = _inputBlocker->Block();
    const auto screen = _screenInteractionControl->Lock();
    return std::make_shared<AutoReleaseObjectBinder>(std::vector{screen, map});
}
// Harmless when nothing is held, so OnUnLoad may call it again after GoOnAsUsual.
void HomeLesson::FreeHands() {
    _untilTheEnd = nullptr;
    FreeBackKey();
}
Task<> HomeLesson::GoOnAsUsual(CancellationToken token) {
    // Set on the call itself, not when the task is awaited. The handlers below read the flag at
    // each tap, so the map answers from here on.
    _manner.isMapOpen = true;
    FreeHands();
    return _base->PlayStartNotification(std::move(token), false);
}

// The rest of its life

void HomeLesson::OnUpdate() { _base->OnUpdate(); }
void HomeLesson::OnUnLoad() {
    FreeHands();
    if (_base) _base->OnUnLoad();
}

void HomeLesson::OnSelectShip(Ptr<world::IShip> ship) {
    if (_manner.isMapOpen) _base->OnSelectShip(std::move(ship));
}
// On a closed map the tap is dropped, and neither callback is called or kept.
void HomeLesson::OnSelectDungeon(Dungeon dungeon, Action onBack, Action onBattleStart) {
    if (_manner.isMapOpen)
        _base->OnSelectDungeon(std::move(dungeon), std::move(onBack), std::move(onBattleStart));
}
Task<> HomeLesson::OnSelectEventPortal(std::string id) {
    // The portal runs detached, so the caller gets a finished task and doesn't wait for it.
    if (_manner.isMapOpen) AsyncFlow::Run(_base->OnSelectEventPortal(std::move(id)));
    return {};
}
// Clouds are handed on even while the map is closed.
void HomeLesson::OnSelectCloud(const world::CloudTouchResult& cloud) { _base->OnSelectCloud(cloud); }

}  // namespace game::screens
