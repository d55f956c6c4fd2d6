/*
 * Names each adventure log request and answer of the header once to RECORDS, so a type added there
 * needs its name in this list too.
 */
#include "data/requests/ActionLogRequests.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(ActionLogGetActionLogPostRequest, ActionLogGetRewardPostRequest, ActionLogRememberMyQuestPostRequest,
        ActionLogRememberShareQuestPostRequest, ActionLogSetSharedPostRequest,
        ActionLogGetActionLogPostDefaultResponse, ActionLogRememberShareQuestPostDefaultResponse,
        ActionLogSetSharedPostDefaultResponse, FriendRankupBonusReceivePostDefaultResponse)

}  // namespace game::data
