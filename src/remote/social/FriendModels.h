#pragma once

#include "data/requests/ActionLogRequests.h"
#include "data/requests/FriendRequests.h"

// Friends and requests for friendship.
namespace game::remote {

struct FriendListGetDefaultModel {
    std::vector<data::UserFriend> UserFriends;
    std::vector<data::UserFriendRequest> UserFriendRequests;
    std::vector<data::UserFriendRequest> UserFriendPendings;
    std::optional<data::UserFriendParameter> UserFriendParameter;
    bool WorldMapBadgeFriend = false;
    std::string InviteId;
    int Progress = 0;
    int Limit = 0;
};
using IFriendListGetDefaultModel = FriendListGetDefaultModel;

struct FriendApprovePostDefaultModel {
    std::vector<data::UserFriend> UserFriends;
    std::vector<data::UserFriendRequest> UserFriendRequests;
    std::vector<data::UserFriendRequest> UserFriendPendings;
    std::optional<data::UserFriendParameter> UserFriendParameter;
    bool WorldMapBadgeFriend = false;
};
using IFriendApprovePostDefaultModel = FriendApprovePostDefaultModel;
using FriendRejectPostDefaultModel = FriendApprovePostDefaultModel;
using IFriendRejectPostDefaultModel = FriendRejectPostDefaultModel;

using FriendRequestPostDefaultModel = data::FriendRequestPostDefaultResponse;
using IFriendRequestPostDefaultModel = FriendRequestPostDefaultModel;
using FriendCancelPostDefaultModel = FriendRequestPostDefaultModel;
using IFriendCancelPostDefaultModel = FriendCancelPostDefaultModel;
using FriendReleasePostDefaultModel = FriendRequestPostDefaultModel;
using IFriendReleasePostDefaultModel = FriendReleasePostDefaultModel;

using FriendSearchPostDefaultModel = data::FriendSearchPostDefaultResponse;
using IFriendSearchPostDefaultModel = FriendSearchPostDefaultModel;

using FriendInfoPostDefaultModel = data::FriendInfoPostDefaultResponse;
using IFriendInfoPostDefaultModel = FriendInfoPostDefaultModel;

using FriendRankUpBonusReceivePostDefaultModel = data::FriendRankupBonusReceivePostDefaultResponse;
using IFriendRankUpBonusReceivePostDefaultModel = FriendRankUpBonusReceivePostDefaultModel;

}  // namespace game::remote
