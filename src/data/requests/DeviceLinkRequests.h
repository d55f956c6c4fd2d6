/*
 * Plain data for linking an account to a device, either with an id and password or with a social
 * login, and for revoking such a login. Both ways have a confirm request beside the link request,
 * and registering with either answers with a RegisterStatus. The structs hold no logic and check
 * nothing; FIELDS gives their members to the record macros.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/Enumerations.h"
#include "data/records/User.h"

// Taking the player's data to another device.
namespace game::data {

struct DeviceLinkLineAuthorizationPostRequest {
    std::string AccessToken;
    FIELDS(DeviceLinkLineAuthorizationPostRequest, AccessToken)
};

struct DeviceLinkLineTokenCheckPostRequest {
    std::string AuthToken;
    FIELDS(DeviceLinkLineTokenCheckPostRequest, AuthToken)
};

struct DeviceLinkPasswordLinkConfirmPostRequest {
    std::string Id;
    std::string Password;
    FIELDS(DeviceLinkPasswordLinkConfirmPostRequest, Id, Password)
};

// Takes the same Id and Password as the confirm request and adds the platform, so a caller that
// confirms first has to keep both for this step.
struct DeviceLinkPasswordLinkPostRequest {
    std::string Id;
    std::string Password;
    // The braces give the enum's zero value instead of an indeterminate one, whether or not an
    // enumerator has that value.
    EnumPlatformType Platform{};
    FIELDS(DeviceLinkPasswordLinkPostRequest, Id, Password, Platform)
};

struct DeviceLinkPasswordRegisterPostRequest {
    std::string Password;
    FIELDS(DeviceLinkPasswordRegisterPostRequest, Password)
};

struct DeviceLinkSocialLinkConfirmPostRequest {
    EnumDeviceLinkAuthType AuthType{};
    std::string AuthToken;
    FIELDS(DeviceLinkSocialLinkConfirmPostRequest, AuthType, AuthToken)
};

struct DeviceLinkSocialLinkPostRequest {
    EnumDeviceLinkAuthType AuthType{};
    std::string AuthToken;
    EnumPlatformType Platform{};
    FIELDS(DeviceLinkSocialLinkPostRequest, AuthType, AuthToken, Platform)
};

struct DeviceLinkSocialRegisterConfirmPostRequest {
    EnumDeviceLinkAuthType AuthType{};
    FIELDS(DeviceLinkSocialRegisterConfirmPostRequest, AuthType)
};

struct DeviceLinkSocialRegisterPostRequest {
    EnumDeviceLinkAuthType AuthType{};
    std::string AuthToken;
    // A plain string, so "not given" and "given but empty" look the same.
    std::string Option;
    FIELDS(DeviceLinkSocialRegisterPostRequest, AuthType, AuthToken, Option)
};

// Carries the login's AuthToken, whereas the plain revoke below names just the kind of login.
struct DeviceLinkSocialRevokeOtherPostRequest {
    EnumDeviceLinkAuthType AuthType{};
    std::string AuthToken;
    FIELDS(DeviceLinkSocialRevokeOtherPostRequest, AuthType, AuthToken)
};

struct DeviceLinkSocialRevokePostRequest {
    EnumDeviceLinkAuthType AuthType{};
    FIELDS(DeviceLinkSocialRevokePostRequest, AuthType)
};

struct DeviceLinkPasswordLinkConfirmPostDefaultResponse {
    std::optional<EnumDeviceLinkRegisterStatus> RegisterStatus;
    // The data:: is needed: the member has the name of its type, and the bare name would change
    // its meaning within the struct.
    std::optional<data::AccountInfo> AccountInfo;
    FIELDS(DeviceLinkPasswordLinkConfirmPostDefaultResponse, RegisterStatus, AccountInfo)
};

struct DeviceLinkPasswordLinkPostDefaultResponse {
    std::string IdToken;
    FIELDS(DeviceLinkPasswordLinkPostDefaultResponse, IdToken)
};

// Id and Password are the pair that the password link requests take.
struct DeviceLinkPasswordRegisterPostDefaultResponse {
    std::optional<EnumDeviceLinkRegisterStatus> RegisterStatus;
    std::string Id;
    std::string Password;
    FIELDS(DeviceLinkPasswordRegisterPostDefaultResponse, RegisterStatus, Id, Password)
};

struct DeviceLinkSocialRegisterConfirmPostDefaultResponse {
    std::optional<EnumDeviceLinkRegisterStatus> RegisterStatus;
    FIELDS(DeviceLinkSocialRegisterConfirmPostDefaultResponse, RegisterStatus)
};

}  // namespace game::data
