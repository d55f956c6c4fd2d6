/*
 * Serves the title with platform logins, device link requests and the confirmation of the terms,
 * each passed on to a login object or the remote logic.
 */
#include "usecases/login/TitleUseCases.h"

#include "platform/record/Records.h"
#include "remote/account/DeviceLinkRemoteLogic.h"
#include "remote/account/UserRemoteLogic.h"

namespace game::usecases {

RECORDS(TitleInfo)

Task<services::PlatformGameLoginResult> TitleUseCase::AuthenticateDataLinkGameCenter(CancellationToken) {
    // The login object is made for this call alone. Awaiting the task here, instead of returning
    // it, keeps that temporary alive until the login is over.
    co_return co_await New<services::AppleGameCenterPlatformLogin>()->PlatformLogin();
}
Task<services::PlatformGameLoginResult> TitleUseCase::AuthenticateDataLinkGooglePlayGames(CancellationToken) {
    co_return co_await New<services::GooglePlatformLogin>()->PlatformLogin();
}

Task<DeviceLinkSocialLinkConfirmModel> TitleUseCase::RequestSocialLinkConfirm(
    data::EnumDeviceLinkAuthType authType, std::string authToken, CancellationToken token) {
    return _deviceLinkRemoteLogic->DeviceLinkSocialLinkConfirmPost(authType, std::move(authToken),
                                                                   std::move(token));
}

Task<> TitleUseCase::RequestSocialRegister(data::EnumDeviceLinkAuthType authType, std::string authToken,
                                           CancellationToken token) {
    // The empty braces stand in the place of the option, which callers of PlatformLoginUseCase
    // choose themselves.
    co_await _deviceLinkRemoteLogic->DeviceLinkSocialRegisterPost(authType, std::move(authToken), {},
                                                                  std::move(token));
}

Task<> RulesUseCase::RequestConfirmTerms(CancellationToken token) {
    return _userRemoteLogic->UserConfirmTermsPost(std::move(token));
}

}  // namespace game::usecases
