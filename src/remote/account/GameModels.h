/*
 * Carries the answers about maintenance, server time and resource versions from the mappers in
 * GameRemoteLogic.cpp to the callers, as plain values.
 */
#pragma once

#include "data/requests/GameRequests.h"

// The server's state, and where the newest data lies.
namespace game::remote {

struct GameMaintenanceInfoGetDefaultModel {
    std::vector<data::MaintenanceInfo> MaintenanceInfoList;
};

struct GameProvisionGetDefaultModel {
    std::optional<data::EnumUpdateStatus> UpdateStatus;
    // Zero also stands for an answer that was never filled in, so don't take it for a time.
    int64_t ServerTimeUnix = 0;
};

struct GameServerTimeGetDefaultModel {
    DateTime ServerTime;
};

struct ResourceMasterGetDefaultModel {
    int64_t ReleaseKey = 0;
    std::string Hash;
    std::string Url;
    std::string VersionNo;
    std::string Salt;
};

struct ResourceAssetGetDefaultModel {
    // Filled from the response's Url field.
    std::string CatalogPath;
    std::string Hash;
    std::string VersionNo;
};

struct GooglePlayGamesRegisterGetDefaultModel {
    bool IsGooglePlayGameRegister = false;
};

}  // namespace game::remote
