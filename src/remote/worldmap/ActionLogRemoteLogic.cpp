#include "remote/worldmap/ActionLogRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

// Empty for the first page.
std::string StartOfPage(const DateTimeOffset& prevStartAt) {
    return prevStartAt == DateTimeOffset() ? std::string() : ToText(prevStartAt.ToUniversalTime(), "O");
}

}  // namespace

Task<ActionLogGetRewardPostDefaultModel> ActionLogRemoteLogic::ActionLogGetReward(
    std::string userRewardReactionId, CancellationToken token) {
    return Ask(net::ActionLogApi().ActionLogGetRewardPost(
        {.UserRewardReactionId = std::move(userRewardReactionId)}, {}, token));
}
Task<ActionLogRememberMyQuestPostDefaultModel> ActionLogRemoteLogic::ActionLogRememberMyQuest(
    std::string actionLogId, CancellationToken token) {
    return Ask(
        net::ActionLogApi().ActionLogRememberMyQuestPost({.ActionLogId = std::move(actionLogId)}, {}, token));
}
Task<ActionLogRememberShareQuestPostDefaultModel> ActionLogRemoteLogic::ActionLogRememberSharedQuest(
    std::string actionLogId, CancellationToken token) {
    return Ask(net::ActionLogApi().ActionLogRememberShareQuestPost({.ActionLogId = std::move(actionLogId)},
                                                                   {}, token));
}
Task<ActionLogSetSharedPostDefaultModel> ActionLogRemoteLogic::ActionLogSetShared(std::string userId,
                                                                                  std::string friendId,
                                                                                  std::string actionLogId,
                                                                                  CancellationToken token) {
    return Ask(net::ActionLogApi().ActionLogSetSharedPost({.UserId = std::move(userId),
                                                           .FriendUserId = std::move(friendId),
                                                           .ActionLogId = std::move(actionLogId)},
                                                          {}, token));
}

Task<ActionLogGetActionLogPostDefaultModel> ActionLogRemoteLogic::ActionLogGetPlayer(
    std::string userId, std::string prevLastActionId, DateTimeOffset prevStartAt, CancellationToken token) {
    return ActionLogGetFriend(std::move(userId), {}, std::move(prevLastActionId), prevStartAt,
                              std::move(token));
}
Task<ActionLogGetActionLogPostDefaultModel> ActionLogRemoteLogic::ActionLogGetFriend(
    std::string userId, std::string friendId, std::string prevLastActionId, DateTimeOffset prevStartAt,
    CancellationToken token) {
    const auto page =
        co_await Ask(net::ActionLogApi().ActionLogGetActionLogPost({.UserId = std::move(userId),
                                                                    .Id = std::move(prevLastActionId),
                                                                    .FriendId = std::move(friendId),
                                                                    .StartLogAt = StartOfPage(prevStartAt)},
                                                                   {}, token));
    co_return _mapper.MapActionLogGetActionLogPostDefaultModel(page);
}

}  // namespace game::remote
