/*
 * Declares the requests for securing and moving an account, in pairs of confirm and act: a confirm
 * method reports a status, and for linking also the account found, while its partner makes the
 * change. Registering a password has no confirm step. The methods are virtual so that a subclass
 * can stand in for the server.
 */
#pragma once

#include "remote/account/DeviceLinkModels.h"
#include "remote/frame/RemoteLogic.h"

namespace game::remote {

// Secures an account, with a password or a social sign-in, and moves it to another device.
class DeviceLinkRemoteLogic : public Object {
public:
    // The default token belongs to this declaration: a call through this class uses it even when a
    // subclass overrides the method with another default.
    virtual Task<DeviceLinkPasswordRegisterPostDefaultModel> DeviceLinkPasswordRegisterPost(
        std::string password, CancellationToken token = {});
    virtual Task<DeviceLinkPasswordLinkConfirmPostDefaultModel> DeviceLinkPasswordLinkConfirmPost(
        std::string id, std::string password, CancellationToken token = {});
    // Takes the id and password that DeviceLinkPasswordLinkConfirmPost accepts, plus the platform.
    virtual Task<DeviceLinkPasswordLinkPostDefaultModel> DeviceLinkPasswordLinkPost(
        std::string id, std::string password, data::EnumPlatformType platform, CancellationToken token = {});
    virtual Task<DeviceLinkSocialRegisterConfirmPostDefaultModel> DeviceLinkSocialRegisterConfirmPost(
        data::EnumDeviceLinkAuthType authType, CancellationToken token = {});
    virtual Task<DeviceLinkSocialRegisterPostDefaultModel> DeviceLinkSocialRegisterPost(
        data::EnumDeviceLinkAuthType authType, std::string authToken, std::string option,
        CancellationToken token = {});
    virtual Task<DeviceLinkSocialLinkConfirmPostDefaultModel> DeviceLinkSocialLinkConfirmPost(
        data::EnumDeviceLinkAuthType authType, std::string authToken, CancellationToken token = {});
    virtual Task<DeviceLinkSocialLinkPostDefaultModel> DeviceLinkSocialLinkPost(
        data::EnumDeviceLinkAuthType authType, std::string authToken, data::EnumPlatformType platform,
        CancellationToken token = {});
    virtual Task<DeviceLinkSocialRevokePostDefaultModel> DeviceLinkSocialRevokePost(
        data::EnumDeviceLinkAuthType authType, CancellationToken token = {});
    // Needs a token of the sign-in, which DeviceLinkSocialRevokePost does without.
    virtual Task<DeviceLinkSocialRevokePostDefaultModel> DeviceLinkSocialRevokeOtherPost(
        data::EnumDeviceLinkAuthType authType, std::string authToken, CancellationToken token = {});
    virtual Task<> DeviceLinkLineAuthorizationPost(std::string accessToken, CancellationToken token = {});
    virtual Task<> DeviceLinkLineTokenCheckPost(std::string lineUserKey, CancellationToken token = {});
};

}  // namespace game::remote
