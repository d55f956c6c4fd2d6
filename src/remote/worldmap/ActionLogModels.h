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

struct ActionLogGetRewardPostDefaultModel {
    int AddPresentNum = 0;
};
using IActionLogGetRewardPostDefaultModel = ActionLogGetRewardPostDefaultModel;

struct ActionLogRememberMyQuestPostDefaultModel {
    std::optional<data::UserDungeon> AddUserDungeon;
    std::vector<data::UserDungeon> RemoveUserDungeons;
};
using IActionLogRememberMyQuestPostDefaultModel = ActionLogRememberMyQuestPostDefaultModel;

struct ActionLogRememberShareQuestPostDefaultModel {
    std::optional<data::UserDungeon> AddUserDungeon;
    std::vector<data::UserDungeon> RemoveUserDungeons;
};
using IActionLogRememberShareQuestPostDefaultModel = ActionLogRememberShareQuestPostDefaultModel;

struct ActionLogSetSharedPostDefaultModel {
    std::string Id;
};
using IActionLogSetSharedPostDefaultModel = ActionLogSetSharedPostDefaultModel;

}  // namespace game::remote
