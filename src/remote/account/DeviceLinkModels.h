#pragma once

#include "data/requests/DeviceLinkRequests.h"

// Securing an account and moving it to another device.
namespace game::remote {

struct DeviceLinkPasswordRegisterPostDefaultModel {
    std::optional<data::EnumDeviceLinkRegisterStatus> RegisterStatus;
    std::string Id;
    std::string Password;
};
using IDeviceLinkPasswordRegisterPostDefaultModel = DeviceLinkPasswordRegisterPostDefaultModel;

struct DeviceLinkPasswordLinkConfirmPostDefaultModel {
    std::optional<data::EnumDeviceLinkRegisterStatus> RegisterStatus;
    std::optional<data::AccountInfo> AccountInfo;
};
using IDeviceLinkPasswordLinkConfirmPostDefaultModel = DeviceLinkPasswordLinkConfirmPostDefaultModel;

struct DeviceLinkPasswordLinkPostDefaultModel {
    std::string IdToken;
};
using IDeviceLinkPasswordLinkPostDefaultModel = DeviceLinkPasswordLinkPostDefaultModel;

struct DeviceLinkSocialRegisterConfirmPostDefaultModel {
    std::optional<data::EnumDeviceLinkRegisterStatus> RegisterStatus;
};
using IDeviceLinkSocialRegisterConfirmPostDefaultModel = DeviceLinkSocialRegisterConfirmPostDefaultModel;

struct DeviceLinkSocialRegisterPostDefaultModel {
    std::optional<data::EnumDeviceLinkRegisterStatus> RegisterStatus;
};
using IDeviceLinkSocialRegisterPostDefaultModel = DeviceLinkSocialRegisterPostDefaultModel;

struct DeviceLinkSocialLinkConfirmPostDefaultModel {
    std::optional<data::EnumDeviceLinkRegisterStatus> RegisterStatus;
    std::optional<data::AccountInfo> AccountInfo;
};
using IDeviceLinkSocialLinkConfirmPostDefaultModel = DeviceLinkSocialLinkConfirmPostDefaultModel;

struct DeviceLinkSocialLinkPostDefaultModel {
    std::string IdToken;
};
using IDeviceLinkSocialLinkPostDefaultModel = DeviceLinkSocialLinkPostDefaultModel;

struct DeviceLinkSocialRevokePostDefaultModel {
    std::optional<data::EnumDeviceLinkRegisterStatus> RegisterStatus;
};
using IDeviceLinkSocialRevokePostDefaultModel = DeviceLinkSocialRevokePostDefaultModel;

}  // namespace game::remote
