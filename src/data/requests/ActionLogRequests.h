/*
 * Plain data for reading the adventure log in pages, taking rewards, remembering quests from log
 * entries and sharing entries. Each struct names its members a second time in FIELDS, in the order
 * of declaration; a member left out there is beyond the macro's reach.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/ActionLog.h"
#include "data/records/UserDungeon.h"

// The adventure log.
namespace game::data {

// An unset Id or StartLogAt is a different value from "", so the first page has to be asked for
// with "" and not by leaving them unset.
struct ActionLogGetActionLogPostRequest {
    std::string UserId;
    std::optional<std::string> Id;  // "" for the first page
    std::string FriendId;
    std::optional<std::string> StartLogAt;  // likewise
    FIELDS(ActionLogGetActionLogPostRequest, UserId, Id, FriendId, StartLogAt)
};

struct ActionLogGetRewardPostRequest {
    std::string UserRewardReactionId;
    FIELDS(ActionLogGetRewardPostRequest, UserRewardReactionId)
};

struct ActionLogRememberMyQuestPostRequest {
    std::string ActionLogId;
    FIELDS(ActionLogRememberMyQuestPostRequest, ActionLogId)
};

struct ActionLogRememberShareQuestPostRequest {
    std::string ActionLogId;
    FIELDS(ActionLogRememberShareQuestPostRequest, ActionLogId)
};

struct ActionLogSetSharedPostRequest {
    std::string UserId;
    std::string FriendUserId;
    std::string ActionLogId;
    FIELDS(ActionLogSetSharedPostRequest, UserId, FriendUserId, ActionLogId)
};

struct ActionLogGetActionLogPostDefaultResponse {
    std::vector<UserActionLog> UserActionLogs;
    // Stays false until it is set, so an untouched answer reads as one with more pages to come.
    bool IsLast = false;
    FIELDS(ActionLogGetActionLogPostDefaultResponse, UserActionLogs, IsLast)
};

// At most one dungeon to add, but any number to remove.
struct ActionLogRememberShareQuestPostDefaultResponse {
    std::optional<UserDungeon> AddUserDungeon;
    std::vector<UserDungeon> RemoveUserDungeons;
    FIELDS(ActionLogRememberShareQuestPostDefaultResponse, AddUserDungeon, RemoveUserDungeons)
};

struct ActionLogSetSharedPostDefaultResponse {
    std::string Id;
    FIELDS(ActionLogSetSharedPostDefaultResponse, Id)
};

struct FriendRankupBonusReceivePostDefaultResponse {
    int AddPresentNum = 0;
    FIELDS(FriendRankupBonusReceivePostDefaultResponse, AddPresentNum)
};

}  // namespace game::data
