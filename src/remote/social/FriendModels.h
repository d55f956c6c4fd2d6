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

struct FriendRequestPostDefaultModel {
    std::vector<data::UserFriend> UserFriends;
    std::vector<data::UserFriendRequest> UserFriendRequests;
    std::vector<data::UserFriendRequest> UserFriendPendings;
    std::optional<data::UserFriendParameter> UserFriendParameter;
};
using IFriendRequestPostDefaultModel = FriendRequestPostDefaultModel;
using FriendCancelPostDefaultModel = FriendRequestPostDefaultModel;
using IFriendCancelPostDefaultModel = FriendCancelPostDefaultModel;
using FriendReleasePostDefaultModel = FriendRequestPostDefaultModel;
using IFriendReleasePostDefaultModel = FriendReleasePostDefaultModel;

struct FriendSearchPostDefaultModel {
    std::optional<data::UserFriendRequest> UserFriend;
    std::optional<data::UserFriendParameter> UserFriendParameter;
};
using IFriendSearchPostDefaultModel = FriendSearchPostDefaultModel;

struct FriendInfoPostDefaultModel {
    std::optional<data::UserFriendDetail> UserFriend;
};
using IFriendInfoPostDefaultModel = FriendInfoPostDefaultModel;

struct FriendRankUpBonusReceivePostDefaultModel {
    int AddPresentNum = 0;
};
using IFriendRankUpBonusReceivePostDefaultModel = FriendRankUpBonusReceivePostDefaultModel;

}  // namespace game::remote
