/*
 * Picks a fixed, localized notice and shows it through the common confirm dialog. For a failed
 * advertisement the type of the exception decides between three notices: in preparation,
 * interrupted, or a general one with an error code. The payment notice has just one text. The
 * methods return the dialog's own task, so awaiting them means waiting until the notice is gone.
 */
#include "ui/dialogs/NoticeDialogPlayers.h"

#include "framework/localization/Localization.h"
#include "services/ads/AdvertisingErrors.h"

namespace game::ui {

Task<> IAAPlayFailedDialogPlayer::PlayDialogAsync(Ptr<RZUIViewController> parent,
                                                  std::exception_ptr exception) {
    // The type inside an exception_ptr can only be learned by throwing it again. A null pointer
    // must not be rethrown, so it skips this and ends at the default notice.
    try {
        if (exception) std::rethrow_exception(exception);
    } catch (const services::InAppAdvertisingInitializeException&) {
        return PlayInPreparationDialogAsync(std::move(parent));
    } catch (const services::InAppAdvertisingLoadException&) {
        return PlayInPreparationDialogAsync(std::move(parent));
    } catch (const OperationCanceledException&) {
        return PlayInterruptionDialogAsync(std::move(parent));
    } catch (...) {
    }
    // Takes the exception along, unlike the other two, because its text includes the error code.
    return PlayDefaultDialogAsync(std::move(parent), std::move(exception));
}

Task<> IAAPlayFailedDialogPlayer::PlayDefaultDialogAsync(Ptr<RZUIViewController> parent,
                                                         std::exception_ptr exception) {
    return _commonConfirmDialogPlayer->PlayConfirmDialogAsync(
        std::move(parent), Localization::Get("dlg_iaa_play_failed_title"),
        Localization::Get("dlg_iaa_play_failed_description", _errorCodeGetter->GetErrorCode(exception)));
}

Task<> IAAPlayFailedDialogPlayer::PlayInterruptionDialogAsync(Ptr<RZUIViewController> parent) {
    // A single text is the message, so this notice has no title.
    return _commonConfirmDialogPlayer->PlayConfirmDialogAsync(
        std::move(parent), Localization::Get("dlg_iaa_play_interruption_description"));
}

Task<> IAAPlayFailedDialogPlayer::PlayInPreparationDialogAsync(Ptr<RZUIViewController> parent) {
    return _commonConfirmDialogPlayer->PlayConfirmDialogAsync(
        std::move(parent), Localization::Get("dlg_title_iaa_initialize_error"),
        Localization::Get("dlg_description_iaa_initialize_error"));
}

Task<> PaymentDisableDialogPlayer::PlayPaymentDisableDialogAsync(Ptr<RZUIViewController> viewController) {
    return _commonConfirmDialogPlayer->PlayConfirmDialogAsync(
        std::move(viewController), Localization::Get("payment_disable_dialog_message"));
}

}  // namespace game::ui
