/*
 * Passes the request and response structs of the header to RECORDS, with no logic of its own.
 */
#include "data/requests/WorldRequests.h"

#include "platform/record/Records.h"

namespace game::data {

// The list holds the eight requests first, then their eight responses, and a struct added to the
// header with FIELDS belongs here too.
RECORDS(WorldAreaListGetRequest, WorldCheckBadgePostRequest, WorldGetShipsGetRequest, WorldInfoPostRequest,
        WorldSecretAreaInfoPostRequest, WorldSetBadgePostRequest, WorldSetShipPostRequest,
        WorldUpdateQuestInfoGetRequest, WorldAreaListGetDefaultResponse, WorldCheckBadgePostDefaultResponse,
        WorldGetShipsGetDefaultResponse, WorldInfoPostDefaultResponse, WorldSecretAreaInfoPostDefaultResponse,
        WorldSetBadgePostDefaultResponse, WorldSetShipPostDefaultResponse,
        WorldUpdateQuestInfoGetDefaultResponse)

}  // namespace game::data
