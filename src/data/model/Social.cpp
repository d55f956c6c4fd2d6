#include "data/model/Social.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(UserFriend, UserFriendRequest, UserFriendParameter, UserMission, UserMissionGroup,
        UserSevenDaysMission, SevenDaysMissionParameter, BulkRankUpItem)

const SevenDaysMissionParameter SevenDaysMissionParameter::Empty;

}  // namespace game::data
