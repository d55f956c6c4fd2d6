#pragma once

#include "data/requests/GameRequests.h"

// The server's state, and where the newest data lies.
namespace game::remote {

struct GameMaintenanceInfoGetDefaultModel {
    std::vector<data::MaintenanceInfo> MaintenanceInfoList;
};
using IGameMaintenanceInfoGetDefaultModel = GameMaintenanceInfoGetDefaultModel;

struct GameProvisionGetDefaultModel {
    std::optional<data::EnumUpdateStatus> UpdateStatus;
    int64_t ServerTimeUnix = 0;
};
using IGameProvisionGetDefaultModel = GameProvisionGetDefaultModel;

struct GameServerTimeGetDefaultModel {
    DateTime ServerTime;
};
using IGameServerTimeGetDefaultModel = GameServerTimeGetDefaultModel;

struct ResourceMasterGetDefaultModel {
    int64_t ReleaseKey = 0;
    std::string Hash;
    std::string Url;
    std::string VersionNo;
    std::string Salt;
};
using IResourceMasterGetDefaultModel = ResourceMasterGetDefaultModel;

struct ResourceAssetGetDefaultModel {
    std::string CatalogPath;
    std::string Hash;
    std::string VersionNo;
};
using IResourceAssetGetDefaultModel = ResourceAssetGetDefaultModel;

struct GooglePlayGamesRegisterGetDefaultModel {
    bool IsGooglePlayGameRegister = false;
};
using IGooglePlayGamesRegisterGetDefaultModel = GooglePlayGamesRegisterGetDefaultModel;

}  // namespace game::remote
