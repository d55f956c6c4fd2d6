/*
 * Passes the friend battle and mock battle message types, requests and responses alike, to RECORDS
 * from one source file.
 */
#include "data/requests/FriendBattleRequests.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(FriendBattleEndPostRequest, FriendBattleInfoPostRequest, FriendBattleStartPostRequest,
        FriendBattleEndPostDefaultResponse, FriendBattleInfoPostDefaultResponse,
        FriendBattleStartPostDefaultResponse, MockBattleInfoPostRequest, MockBattleInfoPostDefaultResponse)

}  // namespace game::data
