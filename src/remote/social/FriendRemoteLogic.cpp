#include "remote/social/FriendRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

struct FriendMapper {
    static FriendListGetDefaultModel MapFriendListGetDefaultModel(data::FriendListGetDefaultResponse from) {
        return {.UserFriends = std::move(from.UserFriends),
                .UserFriendRequests = std::move(from.UserFriendRequests),
                .UserFriendPendings = std::move(from.UserFriendPendings),
                .UserFriendParameter = std::move(from.UserFriendParameter),
                .WorldMapBadgeFriend = from.FriendBadge,
                .InviteId = std::move(from.InviteId),
                .Progress = from.Progress,
                .Limit = from.Limit};
    }
    static FriendApprovePostDefaultModel MapFriendApprovePostDefaultModel(
        data::FriendListGetDefaultResponse from) {
        return {.UserFriends = std::move(from.UserFriends),
                .UserFriendRequests = std::move(from.UserFriendRequests),
                .UserFriendPendings = std::move(from.UserFriendPendings),
                .UserFriendParameter = std::move(from.UserFriendParameter),
                .WorldMapBadgeFriend = from.FriendBadge};
    }
    static FriendRequestPostDefaultModel MapFriendRequestPostDefaultModel(
        data::FriendRequestPostDefaultResponse from) {
        return {.UserFriends = std::move(from.UserFriends),
                .UserFriendRequests = std::move(from.UserFriendRequests),
                .UserFriendPendings = std::move(from.UserFriendPendings),
                .UserFriendParameter = std::move(from.UserFriendParameter)};
    }
    static FriendSearchPostDefaultModel MapFriendSearchPostDefaultModel(
        data::FriendSearchPostDefaultResponse from) {
        return {.UserFriend = std::move(from.UserFriend),
                .UserFriendParameter = std::move(from.UserFriendParameter)};
    }
    static FriendInfoPostDefaultModel MapFriendInfoPostDefaultModel(
        data::FriendInfoPostDefaultResponse from) {
        return {.UserFriend = std::move(from.UserFriend)};
    }
    static FriendRankUpBonusReceivePostDefaultModel MapFriendRankUpBonusReceivePostDefaultModel(
        data::FriendRankupBonusReceivePostDefaultResponse from) {
        return {.AddPresentNum = from.AddPresentNum};
    }
};

}  // namespace

Task<FriendApprovePostDefaultModel> FriendRemoteLogic::FriendApprovePost(std::string requestId,
                                                                         CancellationToken token) {
    return Ask(net::FriendApi().FriendApprovePost({.RequestId = std::move(requestId)}, {}, token),
               FriendMapper::MapFriendApprovePostDefaultModel);
}
Task<FriendCancelPostDefaultModel> FriendRemoteLogic::FriendCancelPost(std::string requestId,
                                                                       CancellationToken token) {
    return Ask(net::FriendApi().FriendCancelPost({.RequestId = std::move(requestId)}, {}, token),
               FriendMapper::MapFriendRequestPostDefaultModel);
}
Task<FriendInfoPostDefaultModel> FriendRemoteLogic::FriendInfoPost(std::string friendId,
                                                                   std::string friendUserId,
                                                                   CancellationToken token) {
    return Ask(net::FriendApi().FriendInfoPost(
                   {.FriendId = std::move(friendId), .TargetUserId = std::move(friendUserId)}, {}, token),
               FriendMapper::MapFriendInfoPostDefaultModel);
}
Task<FriendListGetDefaultModel> FriendRemoteLogic::FriendListGet(CancellationToken token) {
    return Ask(net::FriendApi().FriendListGet({}, {}, token), FriendMapper::MapFriendListGetDefaultModel);
}
Task<FriendRejectPostDefaultModel> FriendRemoteLogic::FriendRejectPost(std::string requestId,
                                                                       CancellationToken token) {
    return Ask(net::FriendApi().FriendRejectPost({.RequestId = std::move(requestId)}, {}, token),
               FriendMapper::MapFriendApprovePostDefaultModel);
}
Task<FriendReleasePostDefaultModel> FriendRemoteLogic::FriendReleasePost(std::string friendId,
                                                                         CancellationToken token) {
    return Ask(net::FriendApi().FriendReleasePost({.FriendId = std::move(friendId)}, {}, token),
               FriendMapper::MapFriendRequestPostDefaultModel);
}
Task<FriendRequestPostDefaultModel> FriendRemoteLogic::FriendRequestPost(std::string playerCode,
                                                                         CancellationToken token) {
    return Ask(net::FriendApi().FriendRequestPost({.PlayerCode = std::move(playerCode)}, {}, token),
               FriendMapper::MapFriendRequestPostDefaultModel);
}
Task<FriendSearchPostDefaultModel> FriendRemoteLogic::FriendSearchPost(std::string playerCode,
                                                                       CancellationToken token) {
    return Ask(net::FriendApi().FriendSearchPost({.PlayerCode = std::move(playerCode)}, {}, token),
               FriendMapper::MapFriendSearchPostDefaultModel);
}
Task<FriendRankUpBonusReceivePostDefaultModel> FriendRemoteLogic::FriendRankUpBonusReceivePost(
    std::vector<std::string> friendIds, CancellationToken token) {
    return Ask(net::FriendApi().FriendRankupBonusReceivePost({.FriendIds = std::move(friendIds)}, {}, token),
               FriendMapper::MapFriendRankUpBonusReceivePostDefaultModel);
}

}  // namespace game::remote
