#include "data/records/ActionLog.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(QuestActionLogData, UserActionLog, UserReaction, UserRewardReaction)

bool UserActionLog::IsPlayerToFriendSharedQuestLog(const std::string& playerId) const {
    return LogType && net::IsShareQuestLog(*LogType) && QuestData && !QuestData->ShareUserId.empty() &&
           QuestData->ShareUserId == playerId;
}

}  // namespace game::data
