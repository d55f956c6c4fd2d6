/*
 * Declares the message bodies that ask for the server's state and for the location of assets and
 * master data. The requests are all empty, so the message type is the whole question and the
 * answers carry the data.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/Enumerations.h"
#include "data/requests/ServerMessages.h"
#include "platform/text/DateTime.h"

// The server's state, and where its data lies.
namespace game::data {

struct GameHeartbeatGetRequest {
    FIELDS(GameHeartbeatGetRequest)
};

struct GameMaintenanceInfoGetRequest {
    FIELDS(GameMaintenanceInfoGetRequest)
};

struct GamePlayGameGetRequest {
    FIELDS(GamePlayGameGetRequest)
};

struct GameProvisionGetRequest {
    FIELDS(GameProvisionGetRequest)
};

struct GameServerTimeGetRequest {
    FIELDS(GameServerTimeGetRequest)
};

struct GameMaintenanceInfoGetDefaultResponse {
    std::vector<MaintenanceInfo> MaintenanceInfoList;
    FIELDS(GameMaintenanceInfoGetDefaultResponse, MaintenanceInfoList)
};

struct GamePlayGameGetDefaultResponse {
    bool IsGooglePlayGameRegister = false;
    FIELDS(GamePlayGameGetDefaultResponse, IsGooglePlayGameRegister)
};

struct GameProvisionGetDefaultResponse {
    // Unset means that no status was given, which is different from the enum's zero value.
    std::optional<EnumUpdateStatus> UpdateStatus;
    // Is 64 bits wide, so it can pass 2147483647, where a signed 32-bit time ends. The server time
    // response uses a DateTime instead, so the two cannot be compared directly.
    int64_t ServerTimeUnix = 0;
    FIELDS(GameProvisionGetDefaultResponse, UpdateStatus, ServerTimeUnix)
};

struct GameServerTimeGetDefaultResponse {
    DateTime ServerTime;
    FIELDS(GameServerTimeGetDefaultResponse, ServerTime)
};

struct ResourceAssetGetRequest {
    FIELDS(ResourceAssetGetRequest)
};

struct ResourceMasterGetRequest {
    FIELDS(ResourceMasterGetRequest)
};

struct ResourceAssetGetDefaultResponse {
    std::string Hash;
    std::string Url;
    std::string VersionNo;
    FIELDS(ResourceAssetGetDefaultResponse, Hash, Url, VersionNo)
};

// Has the hash, URL and version of the asset response, plus a release key and a salt.
struct ResourceMasterGetDefaultResponse {
    int64_t ReleaseKey = 0;
    std::string Hash;
    std::string Url;
    std::string VersionNo;
    std::string Salt;
    FIELDS(ResourceMasterGetDefaultResponse, ReleaseKey, Hash, Url, VersionNo, Salt)
};

}  // namespace game::data
