/*
 * Sends the action log's requests through net::ActionLogApi and turns the answers into models for
 * the caller. The reward, remember and share calls build a request, pass the pending call to Ask,
 * and name a static function of ActionLogAnswers that maps the response. Fetching a page of the
 * log works differently: it awaits the raw response here and then maps it with the _mapper member.
 * The player's own log and a friend's log share that one path and differ only in whether a friend
 * id is filled in.
 */
#include "remote/worldmap/ActionLogRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

struct ActionLogAnswers {
    // The reward call answers with the response type that is named for the friend rank-up bonus,
    // so this mapper must take that type. Only AddPresentNum is carried over.
    static ActionLogGetRewardPostDefaultModel MapActionLogGetRewardPostDefaultModel(
        data::FriendRankupBonusReceivePostDefaultResponse from) {
        return {.AddPresentNum = from.AddPresentNum};
    }
    // Both remember calls answer with the same response type but give the caller different models,
    // hence two mappers with equal bodies. A field added to one is not picked up by the other.
    static ActionLogRememberMyQuestPostDefaultModel MapActionLogRememberMyQuestPostDefaultModel(
        data::ActionLogRememberShareQuestPostDefaultResponse from) {
        return {.AddUserDungeon = std::move(from.AddUserDungeon),
                .RemoveUserDungeons = std::move(from.RemoveUserDungeons)};
    }
    static ActionLogRememberShareQuestPostDefaultModel MapActionLogRememberShareQuestPostDefaultModel(
        data::ActionLogRememberShareQuestPostDefaultResponse from) {
        return {.AddUserDungeon = std::move(from.AddUserDungeon),
                .RemoveUserDungeons = std::move(from.RemoveUserDungeons)};
    }
    static ActionLogSetSharedPostDefaultModel MapActionLogSetSharedPostDefaultModel(
        data::ActionLogSetSharedPostDefaultResponse from) {
        return {.Id = std::move(from.Id)};
    }
};

// Empty for the first page.
std::string StartOfPage(const DateTimeOffset& prevStartAt) {
    // A default DateTimeOffset stands for "no previous line" and becomes empty text. Any other
    // time is converted to UTC before it is written out, so 09:00 at +09:00 is sent as 00:00 UTC
    // and the caller's offset does not shift the page.
    return prevStartAt == DateTimeOffset() ? std::string() : ToText(prevStartAt.ToUniversalTime(), "O");
}

}  // namespace

Task<ActionLogGetRewardPostDefaultModel> ActionLogRemoteLogic::ActionLogGetReward(
    std::string userRewardReactionId, CancellationToken token) {
    // The empty braces after the request mean that no APIRequestFlag is set.
    return Ask(net::ActionLogApi().ActionLogGetRewardPost(
                   {.UserRewardReactionId = std::move(userRewardReactionId)}, {}, token),
               ActionLogAnswers::MapActionLogGetRewardPostDefaultModel);
}
Task<ActionLogRememberMyQuestPostDefaultModel> ActionLogRemoteLogic::ActionLogRememberMyQuest(
    std::string actionLogId, CancellationToken token) {
    return Ask(
        net::ActionLogApi().ActionLogRememberMyQuestPost({.ActionLogId = std::move(actionLogId)}, {}, token),
        ActionLogAnswers::MapActionLogRememberMyQuestPostDefaultModel);
}
Task<ActionLogRememberShareQuestPostDefaultModel> ActionLogRemoteLogic::ActionLogRememberSharedQuest(
    std::string actionLogId, CancellationToken token) {
    // Differs from ActionLogRememberMyQuest only in the API method called and the model type
    // returned.
    return Ask(net::ActionLogApi().ActionLogRememberShareQuestPost({.ActionLogId = std::move(actionLogId)},
                                                                   {}, token),
               ActionLogAnswers::MapActionLogRememberShareQuestPostDefaultModel);
}
Task<ActionLogSetSharedPostDefaultModel> ActionLogRemoteLogic::ActionLogSetShared(std::string userId,
                                                                                  std::string friendId,
                                                                                  std::string actionLogId,
                                                                                  CancellationToken token) {
    // The friend's id is sent as FriendUserId here, while the log pages send it as FriendId.
    return Ask(net::ActionLogApi().ActionLogSetSharedPost({.UserId = std::move(userId),
                                                           .FriendUserId = std::move(friendId),
                                                           .ActionLogId = std::move(actionLogId)},
                                                          {}, token),
               ActionLogAnswers::MapActionLogSetSharedPostDefaultModel);
}

Task<ActionLogGetActionLogPostDefaultModel> ActionLogRemoteLogic::ActionLogGetPlayer(
    std::string userId, std::string prevLastActionId, DateTimeOffset prevStartAt, CancellationToken token) {
    // The empty braces are the friend id: an empty one asks for the log of userId alone.
    return ActionLogGetFriend(std::move(userId), {}, std::move(prevLastActionId), prevStartAt,
                              std::move(token));
}
Task<ActionLogGetActionLogPostDefaultModel> ActionLogRemoteLogic::ActionLogGetFriend(
    std::string userId, std::string friendId, std::string prevLastActionId, DateTimeOffset prevStartAt,
    CancellationToken token) {
    // This is a coroutine, so its parameters are taken by value to live on in its frame across the
    // co_await. References in their place could dangle once the caller's full expression has
    // ended.
    const auto page =
        co_await Ask(net::ActionLogApi().ActionLogGetActionLogPost({.UserId = std::move(userId),
                                                                    .Id = std::move(prevLastActionId),
                                                                    .FriendId = std::move(friendId),
                                                                    .StartLogAt = StartOfPage(prevStartAt)},
                                                                   {}, token));
    // Runs after the answer has arrived and reads a member, so this object must still be alive
    // when the task resumes.
    co_return _mapper.MapActionLogGetActionLogPostDefaultModel(page);
}

}  // namespace game::remote
