#pragma once

#include "data/requests/GameRequests.h"

// The server's state, and where the newest data lies.
namespace game::remote {

using GameMaintenanceInfoGetDefaultModel = data::GameMaintenanceInfoGetDefaultResponse;
using IGameMaintenanceInfoGetDefaultModel = GameMaintenanceInfoGetDefaultModel;

using GameProvisionGetDefaultModel = data::GameProvisionGetDefaultResponse;
using IGameProvisionGetDefaultModel = GameProvisionGetDefaultModel;

using GameServerTimeGetDefaultModel = data::GameServerTimeGetDefaultResponse;
using IGameServerTimeGetDefaultModel = GameServerTimeGetDefaultModel;

using ResourceMasterGetDefaultModel = data::ResourceMasterGetDefaultResponse;
using IResourceMasterGetDefaultModel = ResourceMasterGetDefaultModel;

struct ResourceAssetGetDefaultModel {
    std::string CatalogPath;
    std::string Hash;
    std::string VersionNo;
};
using IResourceAssetGetDefaultModel = ResourceAssetGetDefaultModel;

using GooglePlayGamesRegisterGetDefaultModel = data::GamePlayGameGetDefaultResponse;
using IGooglePlayGamesRegisterGetDefaultModel = GooglePlayGamesRegisterGetDefaultModel;

}  // namespace game::remote
