/*
 * Shows the two dialogs about friend invitations, a yes/no question and a plain notice, and hands
 * back the dialog player's own task.
 */
#include "scenes/routing/InviteFriendDialog.h"

#include "framework/localization/Localization.h"
#include "platform/text/Text.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"

namespace game::scenes {

Task<bool> InviteFriendDialog::ShowInviteFriendNoticeDialog(Parent parent, std::string name) {
    return _dialogs->PlayConfirmYesNoDialogAsync(
        std::move(parent), Localization::Get("dlg_invite_friend_notice_title"),
        Localization::Get("dlg_invite_friend_notice_detail", name),
        Localization::Get("dlg_invite_friend_notice_yes"), Localization::Get("dlg_invite_friend_notice_no"));
}

// The names go into one text, one per line: "A" and "B" become A, a line break and B.
Task<> InviteFriendDialog::ShowInviteFriendClearNoticeDialog(Parent parent, std::vector<std::string> names) {
    return _dialogs->PlayConfirmDialogAsync(
        std::move(parent), Localization::Get("dlg_invite_friend_clear_title"),
        Localization::Get("dlg_invite_friend_clear_detail", Join(names, "\n")));
}

}  // namespace game::scenes
