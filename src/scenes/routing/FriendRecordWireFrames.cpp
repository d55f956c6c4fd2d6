/*
 * Shows the dialogs of the friend record screen, opens its friend-apply and invite pages, and
 * turns server refusals into messages. The public dialog methods differ mainly in their text keys
 * and go through private helpers: Ask for a yes/no question, Tell for a single button, and
 * TellAndGoOn for a single button followed by a callback. Callbacks run once the dialog player has
 * given its answer. ShowErrorDialog is the one entry that can't be awaited: it finds the message
 * from the error and the request that failed, then lets the dialog run on by itself.
 */
#include "scenes/routing/FriendRecordWireFrames.h"

#include <cstdio>
#include "data/view/UIUtility.h"

#include "framework/localization/Localization.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/container/Factory.h"
#include "screens/account/FriendApply.h"
#include "screens/account/InviteFriend.h"
#include "screens/routing/Windows.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/social/FriendModels.h"

namespace game::scenes {

using Api = screens::HistoryFriendRecordApiType;
using Error = usecases::HistoryFriendRecordApplicationErrorType;

// Options that differ from the defaults only in the Topmost flag. The error dialog is shown
// without them.
static ui::ConfirmDialogOptions OnTop() {
    ui::ConfirmDialogOptions options;
    options.flag = ui::CreateDialogFlag::Topmost;
    return options;
}

// The parameters are taken by value so that the coroutine keeps its own copies across the wait.
// The title is left empty. onYes runs only for the yes answer and may be empty; the task ends
// after it returns, so whoever awaits Ask can count on it having run.
Task<> HistoryFriendRecordWireFrame::Ask(Parent parent, std::string message, Action onYes) {
    const bool isYes = co_await _dialogs->PlayConfirmYesNoDialogAsync(
        parent, std::string(), message, Localization::Get("cmn_mes_yes"), Localization::Get("cmn_mes_no"),
        OnTop());
    if (isYes && onYes) onYes();
}
// Not a coroutine: it hands back the dialog player's own task, so its arguments can be moved on at
// once. The model carries one button text, of the Confirm type.
Task<bool> HistoryFriendRecordWireFrame::Tell(Parent parent, std::string title, std::string message,
                                              std::string buttonText, ui::ConfirmDialogOptions options) {
    return _dialogs->PlayConfirmYesNoDialogAsync(
        std::move(parent),
        data::UIDialogModel{
            data::DialogButtonType::Confirm, std::move(title), std::move(message), {std::move(buttonText)}},
        std::move(options));
}
// The message goes under an empty title. When the back key closes the dialog, Tell gives false and
// onTapped is skipped.
Task<> HistoryFriendRecordWireFrame::TellAndGoOn(Parent parent, std::string message,
                                                 ui::ConfirmDialogOptions options, Action onTapped) {
    const bool isTapped =
        co_await Tell(parent, {}, message, Localization::Get("cmn_mes_ok"), std::move(options));
    if (isTapped && onTapped) onTapped();
}

Task<> HistoryFriendRecordWireFrame::ShowNotFoundDialog(Parent parent, Action onComplete) {
    return TellAndGoOn(std::move(parent), Localization::Get("dlg_mes_friend_notfound"), OnTop(),
                       std::move(onComplete));
}
Task<> HistoryFriendRecordWireFrame::ShowRemoveConfirmDialog(Parent parent, std::string playerName,
                                                             Action onComplete) {
    // The text takes the name first and the hex form of the warning colour second; swapping them
    // here would put each in the other's place.
    return Ask(parent,
               Localization::Get("dlg_mes_friend_remove_confirm", playerName,
                                 data::UIUtility::HexOf(UIParam::WarnColor)),
               std::move(onComplete));
}
// isComplete picks between two messages. Tell's answer is dropped, so the button and the back key
// count the same here.
Task<> HistoryFriendRecordWireFrame::ShowFriendCodeCopyCompleteDialog(Parent parent, bool isComplete) {
    co_await Tell(parent, Localization::Get("dlg_title_friend_code_copy_complete"),
                  Localization::Get(isComplete ? "dlg_msg_friend_code_copy_complete"
                                               : "dlg_msg_friend_code_copy_not_complete"),
                  Localization::Get("cmn_mes_close"), OnTop());
}
Task<> HistoryFriendRecordWireFrame::ShowFriendApproveDialog(Parent parent, std::string playerName,
                                                             Action onComplete) {
    return Ask(parent, Localization::Get("dlg_mes_friend_approve_confirm", playerName),
               std::move(onComplete));
}
Task<> HistoryFriendRecordWireFrame::ShowFriendRejectDialog(Parent parent, std::string playerName,
                                                            Action onComplete) {
    return Ask(parent, Localization::Get("dlg_mes_friend_reject_confirm", playerName), std::move(onComplete));
}
Task<> HistoryFriendRecordWireFrame::ShowFriendRequestCancelDialog(Parent parent, std::string playerName,
                                                                   Action onComplete) {
    return Ask(parent, Localization::Get("dlg_mes_friend_request_cancel_confirm", playerName),
               std::move(onComplete));
}
Task<> HistoryFriendRecordWireFrame::ShowFriendRequestCompleteDialog(Parent parent, std::string friendName,
                                                                     Action onClose) {
    co_await Tell(parent, {}, Localization::Get("dlg_mes_friend_request_complete_confirm", friendName),
                  Localization::Get("cmn_mes_ok"), OnTop());
    // Runs whichever way the dialog was closed, unlike the callback of TellAndGoOn, which needs a
    // tap on the button.
    if (onClose) onClose();
}
Task<> HistoryFriendRecordWireFrame::ShowFriendshipDetailDialog(Parent parent) {
    co_await Tell(parent, Localization::Get("dlg_title_friendship_detail"),
                  Localization::Get("dlg_mes_friendship_detail"), Localization::Get("cmn_mes_close"),
                  OnTop());
}
Task<std::string> HistoryFriendRecordWireFrame::ToFriendApply(Parent parent) {
    const auto window = _friendApplyFactory->Create();
    co_await screens::PresentAndWait(parent, window);
    // Read only after the wait has ended, from the window object that the local handle still
    // refers to.
    co_return window->RequestFriendCode;
}
Task<> HistoryFriendRecordWireFrame::ToInviteFriend(Parent parent) {
    const auto page = _inviteFriendFactory->Create({.IsFromHistoryRecord = true});
    {
        // The guard lives only inside these braces, that is, until the page has been presented.
        // Without them it would last through the wait below, for as long as the page is open.
        const auto taps = _tapInterrupter->Interrupt();
        co_await parent->PresentModally(page);
    }
    co_await screens::WaitForUnload(page);
}

// What is told when the server refuses such a request; none for what it can't answer to it.
static const char* MessageFor(Error error, Api api) {
    // For the list request the error type doesn't matter: each one gives the same message. The
    // cases below are left with the other requests.
    if (api == Api::List) return "dlg_mes_friend_list_refused";
    // These three act on a friend request that should exist already, so only they are told that it
    // wasn't found.
    const bool isAnswer = api == Api::Approve || api == Api::Reject || api == Api::Cancel;
    // List has returned above, so among the kinds named here this holds for Request, Search,
    // Reject and Cancel. PlayerCodeInvalidCharacter thus gives its message for Search, but null
    // for Approve.
    const bool namesPlayer = api != Api::Approve && api != Api::Release;
    switch (error) {
        case Error::FriendSelfCountLimited:
            // The || binds tighter than the ?:, so Request and Approve share the message and the
            // other kinds get null.
            return api == Api::Request || api == Api::Approve ? "dlg_mes_friend_self_count_limited" : nullptr;
        case Error::FriendTargetCountLimited:
            return api == Api::Request || api == Api::Approve ? "dlg_mes_friend_target_count_limited"
                                                              : nullptr;
        case Error::FriendSelfRequestCountLimited:
            return api == Api::Request ? "dlg_mes_friend_self_request_count_limited" : nullptr;
        case Error::FriendTargetPendingCountLimited:
            return api == Api::Request ? "dlg_mes_friend_target_pending_count_limited" : nullptr;
        case Error::FriendFailedAlreadyRequested:
            return api == Api::Request ? "dlg_mes_friend_failed_already_requested" : nullptr;
        case Error::FriendFailedAlreadyFriend:
            return api == Api::Request ? "dlg_mes_friend_failed_already_friend" : nullptr;
        case Error::FriendRequestNotFound:
            return isAnswer ? "dlg_mes_friend_request_not_found" : nullptr;
        case Error::FriendRequestFoundSelf:
            return api == Api::Request ? "dlg_mes_friend_request_found_self" : nullptr;
        case Error::FriendReleaseFailedTargetNotFriend:
            return api == Api::Release ? "dlg_mes_friend_release_failed_target_not_friend" : nullptr;
        case Error::PlayerCodeCountRangeLimit:
            return namesPlayer ? "dlg_mes_player_code_count_range_limit" : nullptr;
        case Error::PlayerCodeInvalidCharacter:
            return namesPlayer ? "dlg_mes_player_code_invalid_character" : nullptr;
        case Error::PlayerNotFound:
            return api == Api::Request || api == Api::Search ? "dlg_mes_friend_notfound" : nullptr;
        default:
            // Errors without a case of their own have no message, so ShowErrorDialog stays silent
            // for them.
            return nullptr;
    }
}

void HistoryFriendRecordWireFrame::ShowErrorDialog(Parent parent, Error errorType, Api apiType,
                                                   std::function<void()> onComplete) {
    const char* message = MessageFor(errorType, apiType);
    // Without a message nothing is shown and onComplete isn't called, so a caller can't count on
    // the callback coming.
    if (!message) return;
    // The method returns void, so the task is let go with Forget. The options are the defaults
    // instead of OnTop(), and onComplete needs a tap on the button.
    TellAndGoOn(std::move(parent), Localization::Get(message), {}, std::move(onComplete)).Forget();
}

}  // namespace game::scenes
