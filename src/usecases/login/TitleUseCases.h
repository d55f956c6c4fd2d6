#pragma once

#include "net/storage/LocalDataSaveAndLoader.h"
#include "usecases/login/PlatformLoginUseCase.h"

namespace game::remote {
class UserRemoteLogic;
}

// What the title needs before the game begins.
namespace game::usecases {

// Looks for a save under the player's platform account.
class TitleUseCase final : public Object {
public:
    Task<services::PlatformGameLoginResult> AuthenticateDataLinkGameCenter(CancellationToken token);
    Task<services::PlatformGameLoginResult> AuthenticateDataLinkGooglePlayGames(CancellationToken token);
    Task<DeviceLinkSocialLinkConfirmModel> RequestSocialLinkConfirm(data::EnumDeviceLinkAuthType authType,
                                                                    std::string authToken,
                                                                    CancellationToken token);
    Task<> RequestSocialRegister(data::EnumDeviceLinkAuthType authType, std::string authToken,
                                 CancellationToken token);

private:
    Inject<remote::DeviceLinkRemoteLogic> _deviceLinkRemoteLogic;
};

// Whether the splash screens are over.
class SplashUseCase final : public Object {
public:
    void StartSplash() { _isFinishSplash = false; }
    void FinishSplash() { _isFinishSplash = true; }
    bool IsFinishSplash() const { return _isFinishSplash; }

private:
    bool _isFinishSplash = false;
};

class RulesUseCase final : public Object {
public:
    Task<> RequestConfirmTerms(CancellationToken token);  // the player has accepted them

private:
    Inject<remote::UserRemoteLogic> _userRemoteLogic;
};

// What the last start knew, for the title, which is shown before anything is loaded.
struct TitleInfo {
    std::string PlayerCode;
    std::string AssetVersion;
    std::string MasterDataVersion;
    std::string CollaborationStart;  // as the constants say it
    std::string CollaborationEnd;
    FIELDS(TitleInfo, PlayerCode, AssetVersion, MasterDataVersion, CollaborationStart, CollaborationEnd)
};
using TitleInfoStorage = net::LocalDataSaveAndLoader<TitleInfo>;

}  // namespace game::usecases
