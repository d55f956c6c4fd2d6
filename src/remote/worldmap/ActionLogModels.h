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

struct ActionLogGetRewardPostDefaultModel {
    int AddPresentNum = 0;
};

struct ActionLogRememberMyQuestPostDefaultModel {
    std::optional<data::UserDungeon> AddUserDungeon;
    std::vector<data::UserDungeon> RemoveUserDungeons;
};

struct ActionLogRememberShareQuestPostDefaultModel {
    std::optional<data::UserDungeon> AddUserDungeon;
    std::vector<data::UserDungeon> RemoveUserDungeons;
};

struct ActionLogSetSharedPostDefaultModel {
    std::string Id;
};

}  // namespace game::remote
