#pragma once

#include <memory>

#include "data/requests/ActionLogRequests.h"

// The adventure log.
namespace game::remote {

struct ILogAdventureModel;

struct ActionLogGetActionLogPostDefaultModel {
    std::vector<std::shared_ptr<ILogAdventureModel>> UserActionLogs;  // of LogAdventureModels.h
    bool IsLast = false;
};
using IActionLogGetActionLogPostDefaultModel = ActionLogGetActionLogPostDefaultModel;

using ActionLogGetRewardPostDefaultModel = data::FriendRankupBonusReceivePostDefaultResponse;
using IActionLogGetRewardPostDefaultModel = ActionLogGetRewardPostDefaultModel;

using ActionLogRememberMyQuestPostDefaultModel = data::ActionLogRememberShareQuestPostDefaultResponse;
using IActionLogRememberMyQuestPostDefaultModel = ActionLogRememberMyQuestPostDefaultModel;

using ActionLogRememberShareQuestPostDefaultModel = data::ActionLogRememberShareQuestPostDefaultResponse;
using IActionLogRememberShareQuestPostDefaultModel = ActionLogRememberShareQuestPostDefaultModel;

using ActionLogSetSharedPostDefaultModel = data::ActionLogSetSharedPostDefaultResponse;
using IActionLogSetSharedPostDefaultModel = ActionLogSetSharedPostDefaultModel;

}  // namespace game::remote
