/*
 * Declares two small use cases that share no state, one that takes the login bonus and one that
 * names an area, and a record of three flags that goes into local storage.
 */
#pragma once

#include "net/storage/LocalDataSaveAndLoader.h"
#include "remote/frame/RemoteLogic.h"
#include "remote/home/PresentModels.h"

namespace game::data {
class MstWorldMapAreas;
}
namespace game::remote {
class LoginBonusRemoteLogic;
struct INotifyWorldMapFlags;
}  // namespace game::remote

namespace game::usecases {

class LoginBonusUseCase final : public Object {
public:
    // Clears the login bonus flag of the world map as well, so the caller need not do it.
    Task<remote::LoginBonusReceivePostDefaultModel> ReceiveLoginBonus(CancellationToken token);

private:
    Inject<remote::LoginBonusRemoteLogic> _loginBonusRemoteLogic;
    Inject<remote::INotifyWorldMapFlags> _notifyWorldMapFlags;
};

class RaidDiscoveryUseCase final : public Object {
public:
    std::string GetAreaName(const std::string& areaId) const;  // empty for an unknown one

private:
    Inject<data::MstWorldMapAreas> _worldMapAreas;
};

// Which explanations of clouds the player doesn't want to see again.
struct CloudGuideData {
    // A record that was never filled in counts none of the clouds as read.
    bool IsReadNormalCloud = false;
    bool IsReadRestrictedCloud = false;
    bool IsReadLightCloud = false;
    FIELDS(CloudGuideData, IsReadNormalCloud, IsReadRestrictedCloud, IsReadLightCloud)
};
using CloudGuideStorage = net::LocalDataSaveAndLoader<CloudGuideData>;

}  // namespace game::usecases
