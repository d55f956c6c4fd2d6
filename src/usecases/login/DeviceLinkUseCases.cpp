/*
 * Passes the steps of a device link to the server and, once a game has been linked, replaces this
 * device's credential. Both ways of linking, by password and by social account, meet in TakeOver,
 * which alone touches the credential. The other calls leave it alone: they register a password,
 * look up a game, or revoke and register a social tie.
 */
#include "usecases/login/DeviceLinkUseCases.h"

#include "remote/account/DeviceLinkRemoteLogic.h"
#include "remote/account/UserRemoteLogic.h"

namespace game::usecases {

// Hands back the remote task itself, so the caller awaits the request directly and gets its model
// unchanged.
Task<DeviceLinkPasswordModel> PasswordSettingUseCase::RequestRegisterPassword(std::string password) {
    return _deviceLinkRemoteLogic->DeviceLinkPasswordRegisterPost(std::move(password));
}

// Only asks which game belongs to the id and password; taking it over is the separate step of
// RequestPasswordLink.
Task<DeviceLinkPasswordLinkConfirmModel> IdInputUseCase::RequestPasswordLinkConfirm(std::string id,
                                                                                    std::string password) {
    return _deviceLinkRemoteLogic->DeviceLinkPasswordLinkConfirmPost(std::move(id), std::move(password));
}

Task<> SearchResultUseCase::RequestPasswordLink(std::string id, std::string password,
                                                data::EnumPlatformType platform, CancellationToken token) {
    const auto link =
        co_await _deviceLinkRemoteLogic->DeviceLinkPasswordLinkPost(id, password, platform, token);
    // The link on the server is already made at this point; what follows concerns this device.
    co_await TakeOver(link.IdToken, token);
}

Task<> SearchResultUseCase::RequestSocialLink(data::EnumDeviceLinkAuthType authType, std::string authToken,
                                              data::EnumPlatformType platform, CancellationToken token) {
    const auto link =
        co_await _deviceLinkRemoteLogic->DeviceLinkSocialLinkPost(authType, authToken, platform, token);
    co_await TakeOver(link.IdToken, token);
}

// Without a credential in the answer the device would lose its own account.
Task<> SearchResultUseCase::TakeOver(std::string idToken, CancellationToken token) {
    // Must stay ahead of the update: an empty token throws here and the present credential is
    // kept.
    if (idToken.empty()) throw InvalidOperationException("The server has linked no account");
    co_await _userRemoteLogic->UpdateIdToken(std::move(idToken), std::move(token));
}

// Does not register anything itself, so the caller has to await this before it calls
// RequestSocialRegister.
Task<> DataReleaseConfirmUseCase::RequestSocialRevokeOther(data::EnumDeviceLinkAuthType authType,
                                                           std::string authToken, CancellationToken token) {
    co_await _deviceLinkRemoteLogic->DeviceLinkSocialRevokeOtherPost(authType, std::move(authToken),
                                                                     std::move(token));
}

Task<> DataReleaseConfirmUseCase::RequestSocialRegister(data::EnumDeviceLinkAuthType authType,
                                                        std::string authToken, std::string option,
                                                        CancellationToken token) {
    // The answer is dropped, so the caller learns of success only by the task ending without an
    // exception.
    co_await _deviceLinkRemoteLogic->DeviceLinkSocialRegisterPost(authType, std::move(authToken),
                                                                  std::move(option), std::move(token));
}

}  // namespace game::usecases
