/*
 * Holds the answers to the account-linking requests as plain values, which DeviceLinkMapper fills
 * and DeviceLinkRemoteLogic hands to its callers. Register, confirm and revoke answers carry a
 * status, while the two final link answers carry just an ID token.
 */
#pragma once

#include "data/requests/DeviceLinkRequests.h"

// Securing an account and moving it to another device.
namespace game::remote {

struct DeviceLinkPasswordRegisterPostDefaultModel {
    // Empty when the answer named no status, which keeps that case apart from the enum's real
    // values.
    std::optional<data::EnumDeviceLinkRegisterStatus> RegisterStatus;
    std::string Id;
    std::string Password;
};

struct DeviceLinkPasswordLinkConfirmPostDefaultModel {
    std::optional<data::EnumDeviceLinkRegisterStatus> RegisterStatus;
    std::optional<data::AccountInfo> AccountInfo;
};

struct DeviceLinkPasswordLinkPostDefaultModel {
    std::string IdToken;
};

struct DeviceLinkSocialRegisterConfirmPostDefaultModel {
    std::optional<data::EnumDeviceLinkRegisterStatus> RegisterStatus;
};

struct DeviceLinkSocialRegisterPostDefaultModel {
    std::optional<data::EnumDeviceLinkRegisterStatus> RegisterStatus;
};

struct DeviceLinkSocialLinkConfirmPostDefaultModel {
    std::optional<data::EnumDeviceLinkRegisterStatus> RegisterStatus;
    std::optional<data::AccountInfo> AccountInfo;
};

struct DeviceLinkSocialLinkPostDefaultModel {
    std::string IdToken;
};

struct DeviceLinkSocialRevokePostDefaultModel {
    std::optional<data::EnumDeviceLinkRegisterStatus> RegisterStatus;
};

}  // namespace game::remote
