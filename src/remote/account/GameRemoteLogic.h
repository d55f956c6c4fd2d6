#pragma once

#include "remote/account/GameModels.h"
#include "remote/frame/RemoteLogic.h"

namespace game::remote {

// The state of the server.
class GameRemoteLogic : public Object {
public:
    virtual Task<> GameHeartbeatGet(CancellationToken token = {});  // never fails
    virtual Task<GameMaintenanceInfoGetDefaultModel> GameMaintenanceInfoGet(CancellationToken token = {});
    virtual Task<GameProvisionGetDefaultModel> UpdateTime(CancellationToken token = {});
    virtual Task<GameServerTimeGetDefaultModel> GetServerTime(CancellationToken token = {});
};

// Where the newest master data and assets lie.
class ResourceRemoteLogic : public Object {
public:
    virtual Task<ResourceMasterGetDefaultModel> ResourceMasterGet(CancellationToken token = {});
    virtual Task<ResourceAssetGetDefaultModel> ResourceAssetGet(CancellationToken token = {});
};

// Whether the platform's game service knows the account.
class GooglePlayGamesAuthCheckerRemoteLogic : public Object {
public:
    virtual Task<GooglePlayGamesRegisterGetDefaultModel> GooglePlayGamesAuthRegisterGet(
        CancellationToken token = {});
};

}  // namespace game::remote
