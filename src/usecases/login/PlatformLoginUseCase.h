/*
 * Declares the use case that joins two kinds of work: logging in at a platform's game or account
 * service, and asking the server to confirm, register or revoke a link to such an account. The two
 * are separate calls, and the caller brings the results of the first to the second.
 */
#pragma once

#include "platform/container/Inject.h"
#include "remote/account/DeviceLinkModels.h"
#include "remote/frame/RemoteLogic.h"
#include "services/device/PlatformGameLogin.h"

namespace game::remote {
class DeviceLinkRemoteLogic;
}

namespace game::usecases {

using DeviceLinkSocialLinkConfirmModel = remote::DeviceLinkSocialLinkConfirmPostDefaultModel;

// Ties the player's game to his account at the device's game service.
class PlatformLoginUseCase final : public Object {
public:
    // The three logins take no cancellation token, unlike the requests below.
    Task<services::PlatformGameLoginResult> LoginSignInWithApple();
    Task<services::PlatformGameLoginResult> LoginGameCenter();
    Task<services::PlatformGameLoginResult> LoginGooglePlayGames();

    // Which game the account belongs to.
    Task<DeviceLinkSocialLinkConfirmModel> RequestSocialLinkConfirm(data::EnumDeviceLinkAuthType authType,
                                                                    std::string authToken,
                                                                    CancellationToken token);
    // Whether this game has an account of the kind.
    Task<std::optional<data::EnumDeviceLinkRegisterStatus>> RequestSocialRegisterConfirm(
        data::EnumDeviceLinkAuthType authType, CancellationToken token);
    // The strings are taken by value because the coroutine moves them into the request, which may
    // still be running when the caller's own copies are gone.
    Task<> RequestSocialRegister(data::EnumDeviceLinkAuthType authType, std::string authToken,
                                 std::string option, CancellationToken token);
    Task<> RequestSocialRevoke(data::EnumDeviceLinkAuthType authType, CancellationToken token);

private:
    Inject<services::AppleSignInWithApplePlatformLogin> _appleSignIn;
    Inject<services::AppleGameCenterPlatformLogin> _appleGameCenter;
    Inject<services::GooglePlatformLogin> _google;
    Inject<remote::DeviceLinkRemoteLogic> _deviceLinkRemoteLogic;
};

}  // namespace game::usecases
