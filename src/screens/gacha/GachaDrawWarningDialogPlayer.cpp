/*
 * Maps each reason against a draw to its localized text and leaves the display to the common
 * confirm dialog.
 */
#include "screens/gacha/GachaDrawWarningDialogPlayer.h"

#include "framework/localization/Localization.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"

namespace game::screens {

// Like its siblings this is no coroutine: it hands on the dialog's own task, so whoever awaits it
// waits for that dialog.
Task<> GachaDrawWarningDialogPlayer::ShowWarningNonEnoughTicketDialog(Parent parent) {
    return _commonConfirmDialogPlayer->PlayConfirmDialogAsync(
        parent, Localization::Get("gacha_warning_ticket_shortage"));
}
Task<> GachaDrawWarningDialogPlayer::ShowWarningLimitPlayCountDialog(Parent parent) {
    return _commonConfirmDialogPlayer->PlayConfirmDialogAsync(
        parent, Localization::Get("gacha_warning_limit_play_count"));
}
Task<> GachaDrawWarningDialogPlayer::ShowWarningInvalidDate(Parent parent) {
    return _commonConfirmDialogPlayer->PlayConfirmDialogAsync(parent,
                                                              Localization::Get("gacha_warning_limit"));
}
// Passes two texts, a title and a description, where the others pass one.
Task<> GachaDrawWarningDialogPlayer::ShowWarningInvalidAdSkip(Parent parent) {
    return _commonConfirmDialogPlayer->PlayConfirmDialogAsync(
        parent, Localization::Get("ad_skip_error_to_title_title"),
        Localization::Get("ad_skip_error_to_title_description"));
}

}  // namespace game::screens
