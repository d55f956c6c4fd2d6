/*
 * Starts the platform logins and passes the device link requests on to the remote logic. Nothing
 * is kept between calls, so the caller supplies the auth type, and the auth token where one is
 * needed, with each request.
 */
#include "usecases/login/PlatformLoginUseCase.h"

#include "remote/account/DeviceLinkRemoteLogic.h"

namespace game::usecases {

Task<services::PlatformGameLoginResult> PlatformLoginUseCase::LoginSignInWithApple() {
    return _appleSignIn->PlatformLogin();
}
Task<services::PlatformGameLoginResult> PlatformLoginUseCase::LoginGameCenter() {
    return _appleGameCenter->PlatformLogin();
}
Task<services::PlatformGameLoginResult> PlatformLoginUseCase::LoginGooglePlayGames() {
    return _google->PlatformLogin();
}

Task<DeviceLinkSocialLinkConfirmModel> PlatformLoginUseCase::RequestSocialLinkConfirm(
    data::EnumDeviceLinkAuthType authType, std::string authToken, CancellationToken token) {
    return _deviceLinkRemoteLogic->DeviceLinkSocialLinkConfirmPost(authType, std::move(authToken),
                                                                   std::move(token));
}

Task<std::optional<data::EnumDeviceLinkRegisterStatus>> PlatformLoginUseCase::RequestSocialRegisterConfirm(
    data::EnumDeviceLinkAuthType authType, CancellationToken token) {
    // The reply has to be awaited here, since only its RegisterStatus is passed on. The result may
    // hold no value, so callers must check before they read it.
    co_return (
        co_await _deviceLinkRemoteLogic->DeviceLinkSocialRegisterConfirmPost(authType, std::move(token)))
        .RegisterStatus;
}

Task<> PlatformLoginUseCase::RequestSocialRegister(data::EnumDeviceLinkAuthType authType,
                                                   std::string authToken, std::string option,
                                                   CancellationToken token) {
    // The reply is dropped: the caller learns only that the request has finished, or gets the
    // exception it threw. TitleUseCase sends the same request without letting its caller choose
    // the option.
    co_await _deviceLinkRemoteLogic->DeviceLinkSocialRegisterPost(authType, std::move(authToken),
                                                                  std::move(option), std::move(token));
}

Task<> PlatformLoginUseCase::RequestSocialRevoke(data::EnumDeviceLinkAuthType authType,
                                                 CancellationToken token) {
    // The link to revoke is picked by the auth type alone.
    co_await _deviceLinkRemoteLogic->DeviceLinkSocialRevokePost(authType, std::move(token));
}

}  // namespace game::usecases
