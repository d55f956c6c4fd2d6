/*
 * Passes the message types for server state and resource locations to RECORDS, with the game group
 * first and the resource group after it, as in the header.
 */
#include "data/requests/GameRequests.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(GameHeartbeatGetRequest, GameMaintenanceInfoGetRequest, GamePlayGameGetRequest,
        GameProvisionGetRequest, GameServerTimeGetRequest, GameMaintenanceInfoGetDefaultResponse,
        GamePlayGameGetDefaultResponse, GameProvisionGetDefaultResponse, GameServerTimeGetDefaultResponse,
        ResourceAssetGetRequest, ResourceMasterGetRequest, ResourceAssetGetDefaultResponse,
        ResourceMasterGetDefaultResponse)

}  // namespace game::data
