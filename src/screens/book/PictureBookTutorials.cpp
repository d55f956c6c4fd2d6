/*
 * Shows the player the picture book for the first time: a story and a guided tap on an area's
 * survey rate button, then a second story on the vignette page, told once. The first part only
 * asks whether the tutorial is active; Begin of the second part marks it complete.
 */
#include "screens/book/PictureBookTutorials.h"

#include "framework/async/AsyncFlow.h"
#include "framework/core/ScopeEnd.h"
#include "framework/scenes/BackButton.h"
#include "platform/widget/Button.h"
#include "screens/book/PictureBookViewController.h"
#include "screens/book/PictureBookVignetteListPresenter.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/widgets/TopBackground.h"

namespace game::screens {

Task<bool> PictureBookPresenter_FreePictureBook_01::Play(Ptr<PictureBookViewController> page,
                                                         std::string pictureBookId) const {
    // An area without a button ends in false before the back key is held or a story starts.
    const auto button = page->Layout()->InProgressAreas()->GetSurveyRateButton(pictureBookId);
    if (!button || !_tutorialFreeTrigger->IsActivePictureBook()) co_return false;
    const BackButtonHold hold;
    const auto token = page->ViewToken();
    co_await _worldStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/free_picture_book_01_list.story", {},
                                          nullptr, false, token);
    const auto background = _topBGPresenter->ShowTopMostBackground();
    co_await Tap(button, token);
    co_return true;
}

void PictureBookVignetteListPresenter_FreePictureBook_01::Begin() {
    AsyncFlow::Run(_tutorialFreeSetter->CompleteFreeTutorial(data::EnumTutorialFree::PictureBook, true));
}

Task<> PictureBookVignetteListPresenter_FreePictureBook_01::TellAfterReward(
    Ptr<PictureBookVignetteListPresenter> presenter, CancellationToken token) {
    // The flag is set before the first wait, so a second call made while the story still runs
    // returns at once.
    if (std::exchange(_isTold, true)) co_return;
    presenter->OnStopRegistration();
    // Registration goes on however the story ends, also when an exception unwinds the method; the
    // presenter may be gone by then.
    const ScopeEnd goOn([presenter] {
        if (presenter) presenter->OnStartRegistration();
    });
    co_await _worldStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/free_picture_book_01_vignette.story",
                                          {}, nullptr, false, token);
}

}  // namespace game::screens
