/*
 * Sends the requests that tie an account to a password or a social sign-in, and those that link or
 * release it. Each method builds a request from its arguments, passes it to Ask and, where the
 * answer has content, names the DeviceLinkMapper function that turns the response into a model. No
 * state is kept here: ids, passwords and tokens go from the caller to the request, and what comes
 * back belongs to the caller.
 */
#include "remote/account/DeviceLinkRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

// Mappers take the response by value so that its strings can be moved into the model instead of
// copied. The named fields must stand in the order in which the model declares them, or the code
// won't compile.
struct DeviceLinkMapper {
    static DeviceLinkPasswordRegisterPostDefaultModel MapDeviceLinkPasswordRegisterPostDefaultModel(
        data::DeviceLinkPasswordRegisterPostDefaultResponse from) {
        return {.RegisterStatus = from.RegisterStatus,
                .Id = std::move(from.Id),
                .Password = std::move(from.Password)};
    }
    static DeviceLinkPasswordLinkConfirmPostDefaultModel MapDeviceLinkPasswordLinkConfirmPostDefaultModel(
        data::DeviceLinkPasswordLinkConfirmPostDefaultResponse from) {
        return {.RegisterStatus = from.RegisterStatus, .AccountInfo = std::move(from.AccountInfo)};
    }
    static DeviceLinkPasswordLinkPostDefaultModel MapDeviceLinkPasswordLinkPostDefaultModel(
        data::DeviceLinkPasswordLinkPostDefaultResponse from) {
        return {.IdToken = std::move(from.IdToken)};
    }
    static DeviceLinkSocialRegisterConfirmPostDefaultModel MapDeviceLinkSocialRegisterConfirmPostDefaultModel(
        data::DeviceLinkSocialRegisterConfirmPostDefaultResponse from) {
        return {.RegisterStatus = from.RegisterStatus};
    }
    // Takes the response type of the register confirmation, as the revoke mapper does too. A field
    // changed in that type therefore reaches three mappers.
    static DeviceLinkSocialRegisterPostDefaultModel MapDeviceLinkSocialRegisterPostDefaultModel(
        data::DeviceLinkSocialRegisterConfirmPostDefaultResponse from) {
        return {.RegisterStatus = from.RegisterStatus};
    }
    // Social linking reads the same response types as password linking, here and in the next
    // mapper, but gives its callers models of their own.
    static DeviceLinkSocialLinkConfirmPostDefaultModel MapDeviceLinkSocialLinkConfirmPostDefaultModel(
        data::DeviceLinkPasswordLinkConfirmPostDefaultResponse from) {
        return {.RegisterStatus = from.RegisterStatus, .AccountInfo = std::move(from.AccountInfo)};
    }
    static DeviceLinkSocialLinkPostDefaultModel MapDeviceLinkSocialLinkPostDefaultModel(
        data::DeviceLinkPasswordLinkPostDefaultResponse from) {
        return {.IdToken = std::move(from.IdToken)};
    }
    static DeviceLinkSocialRevokePostDefaultModel MapDeviceLinkSocialRevokePostDefaultModel(
        data::DeviceLinkSocialRegisterConfirmPostDefaultResponse from) {
        return {.RegisterStatus = from.RegisterStatus};
    }
};

}  // namespace

// The caller sends just the password; the id that goes with it comes back in the model, and both
// are needed for linking later.
Task<DeviceLinkPasswordRegisterPostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkPasswordRegisterPost(
    std::string password, CancellationToken token) {
    return Ask(
        net::DeviceLinkApi().DeviceLinkPasswordRegisterPost({.Password = std::move(password)}, {}, token),
        DeviceLinkMapper::MapDeviceLinkPasswordRegisterPostDefaultModel);
}
// Sends the same id and password as the link itself but no platform. The answer may lack the
// account info, so test it before showing the account to the player.
Task<DeviceLinkPasswordLinkConfirmPostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkPasswordLinkConfirmPost(
    std::string id, std::string password, CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkPasswordLinkConfirmPost(
                   {.Id = std::move(id), .Password = std::move(password)}, {}, token),
               DeviceLinkMapper::MapDeviceLinkPasswordLinkConfirmPostDefaultModel);
}
// The answer holds nothing but an ID token. It isn't stored or put to use here; that is left to
// the caller.
Task<DeviceLinkPasswordLinkPostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkPasswordLinkPost(
    std::string id, std::string password, data::EnumPlatformType platform, CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkPasswordLinkPost(
                   {.Id = std::move(id), .Password = std::move(password), .Platform = platform}, {}, token),
               DeviceLinkMapper::MapDeviceLinkPasswordLinkPostDefaultModel);
}
// Asks with the sign-in type alone, before any token of that sign-in is needed; the registration
// below sends the token as well.
Task<DeviceLinkSocialRegisterConfirmPostDefaultModel>
DeviceLinkRemoteLogic::DeviceLinkSocialRegisterConfirmPost(data::EnumDeviceLinkAuthType authType,
                                                           CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkSocialRegisterConfirmPost({.AuthType = authType}, {}, token),
               DeviceLinkMapper::MapDeviceLinkSocialRegisterConfirmPostDefaultModel);
}
// Option travels as given, next to the token, with no check of either here.
Task<DeviceLinkSocialRegisterPostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkSocialRegisterPost(
    data::EnumDeviceLinkAuthType authType, std::string authToken, std::string option,
    CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkSocialRegisterPost(
                   {.AuthType = authType, .AuthToken = std::move(authToken), .Option = std::move(option)}, {},
                   token),
               DeviceLinkMapper::MapDeviceLinkSocialRegisterPostDefaultModel);
}
Task<DeviceLinkSocialLinkConfirmPostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkSocialLinkConfirmPost(
    data::EnumDeviceLinkAuthType authType, std::string authToken, CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkSocialLinkConfirmPost(
                   {.AuthType = authType, .AuthToken = std::move(authToken)}, {}, token),
               DeviceLinkMapper::MapDeviceLinkSocialLinkConfirmPostDefaultModel);
}
// Differs from the confirmation in the added platform and in its answer, which is an ID token in
// place of status and account info.
Task<DeviceLinkSocialLinkPostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkSocialLinkPost(
    data::EnumDeviceLinkAuthType authType, std::string authToken, data::EnumPlatformType platform,
    CancellationToken token) {
    return Ask(
        net::DeviceLinkApi().DeviceLinkSocialLinkPost(
            {.AuthType = authType, .AuthToken = std::move(authToken), .Platform = platform}, {}, token),
        DeviceLinkMapper::MapDeviceLinkSocialLinkPostDefaultModel);
}
Task<DeviceLinkSocialRevokePostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkSocialRevokePost(
    data::EnumDeviceLinkAuthType authType, CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkSocialRevokePost({.AuthType = authType}, {}, token),
               DeviceLinkMapper::MapDeviceLinkSocialRevokePostDefaultModel);
}
// Unlike DeviceLinkSocialRevokePost it also sends a token of the sign-in. Both share one mapper
// and one model, so a change to the revoke answer touches both.
Task<DeviceLinkSocialRevokePostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkSocialRevokeOtherPost(
    data::EnumDeviceLinkAuthType authType, std::string authToken, CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkSocialRevokeOtherPost(
                   {.AuthType = authType, .AuthToken = std::move(authToken)}, {}, token),
               DeviceLinkMapper::MapDeviceLinkSocialRevokePostDefaultModel);
}
// No mapper is given, as the answer has no content for the caller; a task that completes normally
// is the whole result.
Task<> DeviceLinkRemoteLogic::DeviceLinkLineAuthorizationPost(std::string accessToken,
                                                              CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkLineAuthorizationPost({.AccessToken = std::move(accessToken)},
                                                                    {}, token));
}
// The key is sent in the request's AuthToken field, although the parameter has another name.
Task<> DeviceLinkRemoteLogic::DeviceLinkLineTokenCheckPost(std::string lineUserKey, CancellationToken token) {
    return Ask(
        net::DeviceLinkApi().DeviceLinkLineTokenCheckPost({.AuthToken = std::move(lineUserKey)}, {}, token));
}

}  // namespace game::remote
