/*
 * Signs the player in at a games service and settles with the server what becomes of the link
 * between that account and his game. DoPlatformLogin passes a successful sign-in to
 * ConfirmLinkPlatform, which, by the answer, goes on to register an account that is nobody's,
 * offers to unlink the player's own, or shows the other game found. The outcomes are told through
 * dialogs of the wire frame, whose OnCompleteLink and OnUnlinked are called only after their
 * dialog has been awaited.
 */
#include "screens/title/PlatformLoginSequencer.h"

#include "net/api/ServerErrors.h"
#include "platform/log/Log.h"
#include "platform/text/Format.h"
#include "remote/account/AccountManager.h"
#include "screens/routing/IPlatformLoginWireFrame.h"
#include "ui/viewkit/RZUIViewController.h"
#include "usecases/login/DeviceLinkUseCases.h"

namespace game::screens {

using data::EnumDeviceLinkRegisterStatus;

// What the player is shown when it fails.
static constexpr const char* c_signInFailed = "101";
static constexpr const char* c_noStatus = "103";

// True only for an AppleErrorException with code 1001. Another code is logged and, like an
// exception of another type, counts as a failure that the player is told of.
static bool IsCanceled(const std::exception_ptr& error) {
    constexpr int canceled = 1001;
    // std::rethrow_exception must not get a null pointer. A sign-in that failed without an
    // exception is thus no cancel and shows the failure dialog.
    if (!error) return false;
    try {
        std::rethrow_exception(error);
    } catch (const services::AppleErrorException& failure) {
        if (failure.ErrorCode == canceled) return true;
        Log::Info(Format("AppleCode:{0} Domain:{1} Reason:{2}", failure.ErrorCode, failure.ErrorDomain,
                         failure.ErrorReason));
    } catch (...) {
    }
    return false;
}

Task<services::PlatformGameLoginResult> PlatformLoginSequencer::SignIn(AuthType authType) {
    switch (authType) {
        case AuthType::GooglePlayGames:
            return _useCase->LoginGooglePlayGames();
        case AuthType::GameCenter:
            return _useCase->LoginGameCenter();
        case AuthType::SignInWithApple:
            return _useCase->LoginSignInWithApple();
        default:
            return Task<services::PlatformGameLoginResult>::FromResult({});
    }
}

Task<> PlatformLoginSequencer::DoPlatformLogin(AuthType authType, std::function<void()> onCancel,
                                               Parent viewController) {
    const auto result = co_await SignIn(authType);
    if (!result.Success) {
        if (!IsCanceled(result.Error))
            co_return co_await _wireFrame->ToLinkFailed(viewController, c_signInFailed);
        if (onCancel) onCancel();
        co_return;
    }
    // co_await isn't allowed in a catch handler, so the code is carried out of it as text. Empty
    // means no refusal; even a code of 0 can't be mistaken for that, as it becomes "0".
    std::string refusal;
    try {
        co_await ConfirmLinkPlatform(authType, result, viewController);
    } catch (const net::DeviceLinkAuthFailedException& error) {
        refusal = std::to_string(error.ErrorCode());
    }
    if (!refusal.empty()) co_await _wireFrame->ToLinkFailed(viewController, refusal);
}

// Whose game the account is tied to.
Task<> PlatformLoginSequencer::ConfirmLinkPlatform(AuthType authType, SignInResult signIn,
                                                   Parent viewController) {
    const auto answer =
        co_await _useCase->RequestSocialLinkConfirm(authType, signIn.LoginId, viewController->ViewToken());
    if (!answer.RegisterStatus) co_return co_await _wireFrame->ToLinkFailed(viewController, c_noStatus);
    if (answer.RegisterStatus == EnumDeviceLinkRegisterStatus::Unregistered)
        co_return co_await ConfirmRegisterAccount(authType, signIn, viewController);

    const auto account = answer.AccountInfo.value_or(data::AccountInfo());
    // The account is tied to the very game being played, so unlinking is what is left to offer.
    // Another user's game goes to the search result instead.
    if (account.UserId == remote::AccountManager::GetInstance()->UserAccount().UserId)
        co_return co_await OfferToUnlink(authType, false, viewController);
    co_await _wireFrame->ToSearchResult(viewController, {.PlayerName = account.Name,
                                                         .ExplorerPower = account.ExplorerPower,
                                                         .AuthType = authType,
                                                         .AuthToken = signIn.LoginId,
                                                         .Options = signIn.Options});
}

// Nobody's yet. The player's game may be tied to another account of the kind.
Task<> PlatformLoginSequencer::ConfirmRegisterAccount(AuthType authType, SignInResult signIn,
                                                      Parent viewController) {
    const auto token = viewController->ViewToken();
    const auto status = co_await _useCase->RequestSocialRegisterConfirm(authType, token);
    if (!status) co_return co_await _wireFrame->ToLinkFailed(viewController, c_noStatus);
    // Ends here even if the player unlinks: the new account isn't registered in the same run,
    // which takes another login.
    if (status == EnumDeviceLinkRegisterStatus::Registered)
        co_return co_await OfferToUnlink(authType, true, viewController);
    co_await _useCase->RequestSocialRegister(authType, signIn.LoginId, signIn.Options, token);
    co_await _wireFrame->ToLinkCompleteDialog(viewController);
    _wireFrame->OnCompleteLink();
}

Task<> PlatformLoginSequencer::OfferToUnlink(AuthType authType, bool isAnotherLinked, Parent viewController) {
    // A no leaves everything as it was. After a yes the revoke request comes before the dialog, so
    // if it throws, the player isn't told that he is unlinked.
    if (!co_await _wireFrame->ToAlreadyDataLinkedDialog(viewController, authType, isAnotherLinked)) co_return;
    if (authType != AuthType::Password)
        co_await _useCase->RequestSocialRevoke(authType, viewController->ViewToken());
    co_await _wireFrame->ToUnlinkedDialog(viewController);
    _wireFrame->OnUnlinked();
}

}  // namespace game::screens
