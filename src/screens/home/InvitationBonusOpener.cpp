/*
 * Takes the player to the friend invitation if its tutorial is due, then marks that tutorial as
 * complete.
 */
#include "screens/home/InvitationBonusOpener.h"

#include "screens/home/HomeViewController.h"
#include "screens/routing/IHomeWireFrame.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialProgress.h"

namespace game::screens {

Task<> InvitationBonusOpener::OpenInvitationScreen(CancellationToken token) {
    if (!_tutorialFreeTrigger->IsActiveInvitationBonus()) co_return;
    // C++ allows no co_await inside a catch block, so the failure is noted there and handled
    // below. A cancellation isn't noted, so no second attempt follows it.
    bool hasFailed = false;
    try {
        co_await _homeWireFrame->ToInviteFriend(_homeViewController);
        co_await Complete(false, token);
    } catch (const OperationCanceledException&) {
    } catch (const std::exception&) {
        hasFailed = true;
    }
    if (hasFailed) co_await Complete(true, token);  // once more, quietly
}

Task<> InvitationBonusOpener::Complete(bool isIgnoreErrorWindow, CancellationToken token) {
    // Kept until the coroutine ends, so the touch guard stays up until completing has finished or
    // thrown.
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    co_await _tutorialFreeSetter->CompleteFreeTutorial(data::EnumTutorialFree::InvitationBonus,
                                                       isIgnoreErrorWindow, token);
}

}  // namespace game::screens
