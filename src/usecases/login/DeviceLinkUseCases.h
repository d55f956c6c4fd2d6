#pragma once

#include "platform/container/Inject.h"
#include "remote/account/DeviceLinkModels.h"
#include "remote/frame/RemoteLogic.h"

namespace game::remote {
class DeviceLinkRemoteLogic;
class UserRemoteLogic;
}  // namespace game::remote

// Moving the player's game to another device, by a password or by his account elsewhere.
namespace game::usecases {

using DeviceLinkPasswordModel = remote::DeviceLinkPasswordRegisterPostDefaultModel;
using DeviceLinkPasswordLinkConfirmModel = remote::DeviceLinkPasswordLinkConfirmPostDefaultModel;

// The game that was found, and how to reach it.
struct DataLinkSearchParam {
    bool AutoDataLink = false;  // the title has found it
    std::string PlayerName;
    int64_t ExplorerPower = 0;
    data::EnumDeviceLinkAuthType AuthType = data::EnumDeviceLinkAuthType::Password;
    std::string Id;  // with the password, or else the token
    std::string Password;
    std::string AuthToken;
    std::string Options;
};

class PasswordSettingUseCase final : public Object {
public:
    Task<DeviceLinkPasswordModel> RequestRegisterPassword(std::string password);

private:
    Inject<remote::DeviceLinkRemoteLogic> _deviceLinkRemoteLogic;
};

class IdInputUseCase final : public Object {
public:
    Task<DeviceLinkPasswordLinkConfirmModel> RequestPasswordLinkConfirm(std::string id, std::string password);

private:
    Inject<remote::DeviceLinkRemoteLogic> _deviceLinkRemoteLogic;
};

// Takes the found game over: the next sign-in is that player's. A failure leaves this device as it is.
class SearchResultUseCase final : public Object {
public:
    Task<> RequestPasswordLink(std::string id, std::string password, data::EnumPlatformType platform,
                               CancellationToken token);
    Task<> RequestSocialLink(data::EnumDeviceLinkAuthType authType, std::string authToken,
                             data::EnumPlatformType platform, CancellationToken token);

private:
    Task<> TakeOver(std::string idToken, CancellationToken token);

    Inject<remote::UserRemoteLogic> _userRemoteLogic;
    Inject<remote::DeviceLinkRemoteLogic> _deviceLinkRemoteLogic;
};

// Moves an account's tie from another game to this one: first revoked there, then registered here.
class DataReleaseConfirmUseCase final : public Object {
public:
    Task<> RequestSocialRevokeOther(data::EnumDeviceLinkAuthType authType, std::string authToken,
                                    CancellationToken token);
    Task<> RequestSocialRegister(data::EnumDeviceLinkAuthType authType, std::string authToken,
                                 std::string option, CancellationToken token);

private:
    Inject<remote::DeviceLinkRemoteLogic> _deviceLinkRemoteLogic;
};

class UserDeleteUseCase final : public Object {};

}  // namespace game::usecases
