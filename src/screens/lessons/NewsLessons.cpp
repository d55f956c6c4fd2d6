/*
 * Tells the player one piece of news during a home visit and then goes on to the usual notices.
 * Both presenters turn the home contents button off in Prepare, mark their free tutorial as
 * complete in Teach and finish with the shared TellTheRest.
 */
#include "screens/lessons/NewsLessons.h"

#include "framework/async/AsyncFlow.h"
#include "screens/home/CommonMissionPresenter.h"
#include "screens/home/HomeMapUpdates.h"
#include "screens/home/HomePresenter.h"
#include "screens/routing/IHomeWireFrame.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/GameUIManager.h"
#include "usecases/social/EventUseCases.h"

namespace game::screens {

using data::EnumTutorialFree;

static void TurnMenuOff() {
    if (const auto menu = ui::GameUIManager::GetInstance()->BtnMenuUIPresenter)
        menu->SetEnableHomeContentsButton(false);  // until the notices have been read
}

Task<> NewsLesson::TellTheRest(CancellationToken token) {
    // The balloon is updated alongside; the caller waits for the notices alone.
    AsyncFlow::Run(_mapUpdates->UpdateFixedQuestBalloon(token));
    return _base->PlayStartNotification(token, false);
}

// The store

Task<> HomePresenter_TutorialFreeReview::OnStart() {
    co_await HomeLesson::OnStart();
    // Set up after the common start has finished, which includes waiting for it.
    _missions->SetupMissionUpdateNotification();
}
Task<> HomePresenter_TutorialFreeReview::Prepare(CancellationToken token) {
    _missions->UpdateMissionList(std::move(token));
    TurnMenuOff();
    return {};
}
Task<> HomePresenter_TutorialFreeReview::Teach(CancellationToken token) {
    // Completion is recorded after the review step returns. If that step throws, the tutorial
    // stays open.
    co_await _homeWireFrame->ToStoreReview(_viewController, token);
    co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::Review, false, token);
    co_await TellTheRest(token);
}

// Duels

Task<> HomePresenter_TutorialFreeRotationDuelBattle::OnStart() {
    AsyncFlow::Run(_duelBattleHandlers->SetupHandlerIfNecessary({}));
    return HomeLesson::OnStart();
}
Task<> HomePresenter_TutorialFreeRotationDuelBattle::Prepare(CancellationToken) {
    TurnMenuOff();
    return {};
}
Task<> HomePresenter_TutorialFreeRotationDuelBattle::Teach(CancellationToken token) {
    co_await PlayStory("free_open_rotation_pvp");
    // The order matters: a story that is broken off leaves the news untold, and the missions are
    // refreshed after the completion is recorded.
    co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::OpenRotationPvp, false, token);
    _missions->UpdateMissionList(token);
    co_await TellTheRest(token);
}

}  // namespace game::screens
