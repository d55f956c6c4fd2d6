/*
 * Turns the picture book screens' navigation requests into pages, windows, notices and scene
 * calls. A page comes out of its factory and goes through Push onto the navigation controller
 * reached through the scene. A window comes out of a factory too, but is handed to _windows with
 * the caller's parent, and the caller gets the task of ShowAndWait. Notices skip the factories and
 * fill the shared confirm dialog with localized texts. No request leaves state behind here, so ids
 * and parents come from the caller.
 */
#include "scenes/routing/PictureBookWireFrame.h"

#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "platform/container/Factory.h"
#include "scenes/tabs/PictureBook.h"
#include "screens/book/PictureBookBonusWindow.h"
#include "screens/book/PictureBookCelebrations.h"
#include "screens/book/PictureBookCharacterDetail.h"
#include "screens/book/PictureBookCharacterList.h"
#include "screens/book/PictureBookRankUp.h"
#include "screens/book/PictureBookSurveyRate.h"
#include "screens/book/PictureBookViewController.h"
#include "screens/book/PictureBookVignetteList.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/viewkit/PageNavigationController.h"
#include "ui/widgets/InteractionLocks.h"

namespace game::scenes {

using screens::WindowPlace;

// ---- pages

Task<> PictureBookWireFrame::Push(screens::Screen page, bool inPlaceOfAll) {
    // Kept as a named local so that it lives in the coroutine frame until the awaited push has
    // ended, by return or by exception. As a discarded temporary it would be gone before the
    // transition began.
    const auto taps = _tapInterrupter->Interrupt();
    const auto pages = _pictureBook->PageNavigationController();
    // Only the chosen branch is evaluated, so moving the page in both is fine. With inPlaceOfAll
    // set, the stack is popped to its root first; otherwise the page goes on top of what is there.
    co_await (inPlaceOfAll ? pages->PopToRootAndPush(std::move(page), true)
                           : pages->Push(std::move(page), true));
}

Task<> PictureBookWireFrame::ToCharacterList(std::string pictureBookId, bool asFirstPage) {
    // The flag is used twice: the page is told that it comes first, and Push then clears the pages
    // above the root. With false, the list is stacked and the page knows it.
    return Push(_characterListFactory->Create({std::move(pictureBookId), asFirstPage}), asFirstPage);
}
// Leaves inPlaceOfAll at its default of false, so the current pages stay underneath.
Task<> PictureBookWireFrame::ToAreaList() { return Push(_pictureBookFactory->Create({})); }
Task<> PictureBookWireFrame::ToPictureBookVignetteList(std::string pictureBookId) {
    return Push(_vignetteListFactory->Create({std::move(pictureBookId)}));
}

// ---- windows

Task<> PictureBookWireFrame::ToCharacterDetail(Parent parent, std::string targetId, std::string areaId) {
    // Characters and ornaments share one detail window and one factory. Only the placement type in
    // the arguments tells them apart, so a change to that window affects both routes.
    return _windows.ShowAndWait(std::move(parent),
                                _characterDetailFactory->Create({std::move(targetId), std::move(areaId),
                                                                 DioramaPlacementType::Character}),
                                WindowPlace::PostBare);
}
Task<> PictureBookWireFrame::ToOrnamentDetail(Parent parent, std::string targetId, std::string areaId) {
    return _windows.ShowAndWait(std::move(parent),
                                _characterDetailFactory->Create(
                                    {std::move(targetId), std::move(areaId), DioramaPlacementType::Ornament}),
                                WindowPlace::PostBare);
}
Task<> PictureBookWireFrame::ToSurveyRate(Parent parent, std::string pictureBookId) {
    // No placement is passed, so the default of ShowAndWait decides it.
    return _windows.ShowAndWait(std::move(parent), _surveyRateFactory->Create({std::move(pictureBookId)}));
}
Task<> PictureBookWireFrame::ToPictureBookVignetteComplete(Parent parent, std::string vignetteId) {
    return _windows.ShowAndWait(std::move(parent), _vignetteCompleteFactory->Create({std::move(vignetteId)}),
                                WindowPlace::PostWithoutBg);
}
Task<> PictureBookWireFrame::ToPictureBookRankUp(Parent parent, screens::PictureBookNewStars stars,
                                                 std::function<void()> onEnd) {
    // The callback travels inside the window's arguments and is not called here; the returned task
    // is a separate signal.
    return _windows.ShowAndWait(std::move(parent), _rankUpFactory->Create({stars, std::move(onEnd)}),
                                WindowPlace::Post);
}
Task<> PictureBookWireFrame::ToPictureBookComplete(Parent parent, std::string pictureBookId) {
    return _windows.ShowAndWait(std::move(parent), _completeFactory->Create({std::move(pictureBookId)}),
                                WindowPlace::PostWithoutBg);
}
Task<> PictureBookWireFrame::ToBonus(Parent parent,
                                     std::vector<screens::UIPictureBookAreaBonusViewModel> bonusModels,
                                     std::vector<screens::UIPictureBookRewardItemViewModel> itemModels,
                                     bool isSwitchWindow) {
    // The switch flag concerns how the window is shown, so it goes to ShowAndWait and not into the
    // window's own arguments.
    return _windows.ShowAndWait(std::move(parent),
                                _bonusFactory->Create({std::move(bonusModels), std::move(itemModels)}),
                                WindowPlace::Post, isSwitchWindow);
}
Task<> PictureBookWireFrame::ToSurveyStatusPage(Parent parent, screens::PictureBookSurveyStatus status) {
    return _windows.ShowAndWait(std::move(parent), _surveyStatusFactory->Create(std::move(status)));
}

// ---- notices

Task<> PictureBookWireFrame::ToRegistrationStart(Parent parent) {
    // The sound is started without being awaited, so the dialog does not wait for it to finish.
    _sePlayer->PlaySe(ui::SystemSeCue::sys_pop_open).Forget();
    return _dialogs->PlayConfirmDialogAsync(std::move(parent), "",
                                            Localization::Get("dlg_msg_picturebook_registration_start"),
                                            Localization::Get("cmn_mes_ok"));
}
Task<> PictureBookWireFrame::ToDifficultVignetteOpen(Parent parent) {
    _sePlayer->PlaySe(ui::SystemSeCue::sys_pop_open).Forget();
    return _dialogs->PlayConfirmDialogAsync(
        std::move(parent), Localization::Get("dlg_picturebook_difficult_vignette_open_title"),
        Localization::Get("dlg_picturebook_difficult_vignette_open_message"),
        Localization::Get("cmn_mes_close"));
}
Task<> PictureBookWireFrame::ToVignetteCompleteRewardDescription(Parent parent) {
    // Opens without the pop sound that the two notices above start first.
    return _dialogs->PlayConfirmDialogAsync(
        std::move(parent), Localization::Get("dlg_msg_picturebook_vignette_reward_dialog_title"),
        Localization::Get("dlg_msg_picturebook_vignette_reward_dialog_desc"),
        Localization::Get("cmn_mes_close"));
}

// ---- the scene

Ptr<ISceneTransition> PictureBookWireFrame::AbandonCurrentTransition() {
    // The transition belongs to the scene. Both calls pass straight through, and the pointer is
    // not kept here in between.
    return _pictureBook->AbandonCurrentTransition();
}
Task<> PictureBookWireFrame::EndCurrentTransition(Ptr<ISceneTransition> transition) {
    return _pictureBook->EndCurrentTransition(std::move(transition));
}
// Returns void, so the task is given to AsyncFlow to run; the caller can neither await it nor
// catch its failure.
void PictureBookWireFrame::ToHome() { AsyncFlow::Run(_globalMenuWireFrame->ToHome()); }

}  // namespace game::scenes
