/*
 * Passes the notice, present, login bonus and roulette structs to RECORDS.
 */
#include "data/requests/NoticeRequests.h"

#include "platform/record/Records.h"

namespace game::data {

// Follows the header's own order, which makes it easy to compare the two. Each of its structs is
// listed once, so add new ones here as well.
RECORDS(IgnListGetRequest, IgnReadPostRequest, IgnListGetDefaultResponse, IaaReadStartPostRequest,
        LoginBonusReceivePostRequest, LoginBonusReceivePostDefaultResponse, PresentListPostRequest,
        PresentReceivePostRequest, PresentListPostDefaultResponse, PresentReceivePostDefaultResponse,
        RouletteDrawPostRequest, RouletteReadRewardPostRequest, RouletteReceivedCumulativeRewardPostRequest,
        RouletteDrawPostDefaultResponse, RouletteReadRewardPostDefaultResponse,
        RouletteReceivedCumulativeRewardPostDefaultResponse)

}  // namespace game::data
