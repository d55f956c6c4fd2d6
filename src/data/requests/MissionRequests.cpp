/*
 * Passes all the mission structs of the header to RECORDS, in this one source file.
 */
#include "data/requests/MissionRequests.h"

#include "platform/record/Records.h"

namespace game::data {

// Requests come first and replies after them. Each struct of the header appears once, so a new one
// belongs here too.
RECORDS(MissionLandmarkReadPostRequest, MissionListGetRequest, MissionReceivePostRequest,
        MissionSevenDaysMissionListGetRequest, MissionSevenDaysMissionReceivePostRequest,
        MissionSnsPostRequest, MissionLandmarkReadPostDefaultResponse, MissionListGetDefaultResponse,
        MissionReceivePostDefaultResponse, MissionSevenDaysMissionListGetDefaultResponse,
        MissionSevenDaysMissionReceivePostDefaultResponse, MissionSnsPostDefaultResponse)

}  // namespace game::data
