/*
 * Turns a failed purchase into the dialog that fits it, and decides whether the buyer's age must
 * be asked for. ShowFailure sorts the exception by type: some end with a plain dialog through
 * Show, others go through ToTitle, which reboots the app once the dialog is done.
 */
#include "screens/windows/PurchaseDialogs.h"

#include "data/user/UserHolders.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "services/IAppService.h"
#include "services/billing/Purchases.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/shop/ShopCoreModule.h"

namespace game::screens {

Task<> PurchaseDialogs::Show(Parent parent, std::string title, std::string message) {
    return _dialogs->PlayConfirmDialogAsync(std::move(parent), std::move(title), std::move(message));
}
Task<> PurchaseDialogs::ToTitle(Parent parent, std::string title, std::string message) {
    // The reboot waits for the dialog, so the player can read the message first.
    co_await Show(std::move(parent), std::move(title), std::move(message));
    _appService->Reboot();
}
Task<> PurchaseDialogs::ToTitle(Parent parent, int errorCode) {
    return ToTitle(std::move(parent), Localization::Get("shop_payment_error_title"),
                   Localization::Get("shop_payment_error_description", errorCode));
}

// The failure must not be null. What no handler matches is thrown out of the call itself, not out
// of the returned task.
Task<> PurchaseDialogs::ShowFailure(Parent parent, std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const net::ShopMonthlyAgeLimitOverException&) {
        return Show(parent, Localization::Get("shop_payment_error_title"),
                    Localization::Get("shop_age_limit_error_description"));
    } catch (const net::ShopInvalidAllowanceException& error) {
        return ToTitle(parent, error.ErrorCode());
    } catch (const net::ShopInvalidReceiptException& error) {
        return ToTitle(parent, error.ErrorCode());
    } catch (const net::ShopDuplicateReceiptUniqueIdException& error) {
        return ToTitle(parent, error.ErrorCode());
    } catch (const services::IAPServerDuplicatePurchaseException&) {
        // The exception from the billing service is shown with the same code as the server's
        // duplicate receipt.
        return ToTitle(parent, net::ShopDuplicateReceiptUniqueIdException::Code);
    } catch (const net::ShopProductNotFoundException& error) {
        return ToTitle(parent, error.ErrorCode());
    } catch (const services::IAPStorePurchaseException& error) {
        // A player who cancelled just gets a message and stays where he is. Other reasons show
        // their enum value as the error code and lead to a reboot.
        if (error.Reason != services::PurchaseFailureReason::UserCancelled)
            return ToTitle(parent, static_cast<int>(error.Reason));
        return Show(parent, {}, Localization::Get("shop_payment_cancel"));
    } catch (const services::IAPStoreDeferredPurchaseException&) {
        return {};  // it comes when somebody has agreed
    } catch (const usecases::ShopDeferredPurchaseException&) {
        return ToTitle(parent, Localization::Get("shop_payment_deferred_error_title"),
                       Localization::Get("shop_payment_deferred_error_description"));
    }
}

bool PurchaseDialogs::IsAgeAskedFor() const {
    if (Localization::GetCurrentLocaleCode() != "ja" || _paymentDisableChecker->IsPaymentDisabled())
        return false;
    const auto& info = _userStoreInfo->Get();
    // No stored info and an age of 0 both count as not yet answered.
    if (!info || info->Age == 0) return true;
    // MinValue means that no date is set. Without this check it would lie in the past and the
    // question would come up each time.
    return info->RenotifyAt != DateTime::MinValue && info->RenotifyAtOffset() < _timeProvider->TimeOffset();
}

}  // namespace game::screens
