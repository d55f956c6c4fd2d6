#include "remote/account/DeviceLinkRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {

Task<DeviceLinkPasswordRegisterPostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkPasswordRegisterPost(
    std::string password, CancellationToken token) {
    return Ask(
        net::DeviceLinkApi().DeviceLinkPasswordRegisterPost({.Password = std::move(password)}, {}, token));
}
Task<DeviceLinkPasswordLinkConfirmPostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkPasswordLinkConfirmPost(
    std::string id, std::string password, CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkPasswordLinkConfirmPost(
        {.Id = std::move(id), .Password = std::move(password)}, {}, token));
}
Task<DeviceLinkPasswordLinkPostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkPasswordLinkPost(
    std::string id, std::string password, data::EnumPlatformType platform, CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkPasswordLinkPost(
        {.Id = std::move(id), .Password = std::move(password), .Platform = platform}, {}, token));
}
Task<DeviceLinkSocialRegisterConfirmPostDefaultModel>
DeviceLinkRemoteLogic::DeviceLinkSocialRegisterConfirmPost(data::EnumDeviceLinkAuthType authType,
                                                           CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkSocialRegisterConfirmPost({.AuthType = authType}, {}, token));
}
Task<DeviceLinkSocialRegisterPostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkSocialRegisterPost(
    data::EnumDeviceLinkAuthType authType, std::string authToken, std::string option,
    CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkSocialRegisterPost(
        {.AuthType = authType, .AuthToken = std::move(authToken), .Option = std::move(option)}, {}, token));
}
Task<DeviceLinkSocialLinkConfirmPostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkSocialLinkConfirmPost(
    data::EnumDeviceLinkAuthType authType, std::string authToken, CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkSocialLinkConfirmPost(
        {.AuthType = authType, .AuthToken = std::move(authToken)}, {}, token));
}
Task<DeviceLinkSocialLinkPostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkSocialLinkPost(
    data::EnumDeviceLinkAuthType authType, std::string authToken, data::EnumPlatformType platform,
    CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkSocialLinkPost(
        {.AuthType = authType, .AuthToken = std::move(authToken), .Platform = platform}, {}, token));
}
Task<DeviceLinkSocialRevokePostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkSocialRevokePost(
    data::EnumDeviceLinkAuthType authType, CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkSocialRevokePost({.AuthType = authType}, {}, token));
}
Task<DeviceLinkSocialRevokePostDefaultModel> DeviceLinkRemoteLogic::DeviceLinkSocialRevokeOtherPost(
    data::EnumDeviceLinkAuthType authType, std::string authToken, CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkSocialRevokeOtherPost(
        {.AuthType = authType, .AuthToken = std::move(authToken)}, {}, token));
}
Task<> DeviceLinkRemoteLogic::DeviceLinkLineAuthorizationPost(std::string accessToken,
                                                              CancellationToken token) {
    return Ask(net::DeviceLinkApi().DeviceLinkLineAuthorizationPost({.AccessToken = std::move(accessToken)},
                                                                    {}, token));
}
Task<> DeviceLinkRemoteLogic::DeviceLinkLineTokenCheckPost(std::string lineUserKey, CancellationToken token) {
    return Ask(
        net::DeviceLinkApi().DeviceLinkLineTokenCheckPost({.AuthToken = std::move(lineUserKey)}, {}, token));
}

}  // namespace game::remote
