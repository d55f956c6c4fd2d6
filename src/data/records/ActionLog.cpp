#include "data/records/ActionLog.h"

#include "platform/record/Json.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(QuestActionLogData, LoggedVignette, UserActionLog, UserReaction, UserRewardReaction)

LoggedVignette LoggedVignette::Read(const std::string& json) {
    return json.empty() ? LoggedVignette() : ReadJson<LoggedVignette>(json);
}

bool UserActionLog::IsPlayerToFriendSharedQuestLog(const std::string& playerId) const {
    return LogType && net::IsShareQuestLog(*LogType) && QuestData && !QuestData->ShareUserId.empty() &&
           QuestData->ShareUserId == playerId;
}

}  // namespace game::data
