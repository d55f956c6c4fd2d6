/*
 * Ties friends and friend requests to their leader's character variant, and seven-days missions to
 * their master rows. These bodies need the full row types, which the header only forward-declares.
 */
#include "data/records/Social.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/ProgressionRows.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(UserFriend, UserFriendRequest, UserFriendParameter, UserMission, UserMissionGroup,
        UserSevenDaysMission, SevenDaysMissionParameter, BulkRankUpItem)

const SevenDaysMissionParameter SevenDaysMissionParameter::Empty;

data::CharacterVariant UserFriend::CharacterVariant() const {
    return {LeaderCharacterId, ElementType, ColorFlag};
}
data::CharacterVariant UserFriendRequest::CharacterVariant() const {
    return {LeaderCharacterId, ElementType, ColorFlag};
}

// The lookup is dereferenced at once, so Get has to give a row for an unknown id too.
const SevenDaysMission& UserSevenDaysMission::Master() const {
    return *data::Master<SevenDaysMissionMasterData>().Get(MissionId);
}
const std::string& UserSevenDaysMission::MissionGroupId() const { return Master().SevenDaysMissionGroupId; }

}  // namespace game::data
