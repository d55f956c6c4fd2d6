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

struct FriendApprovePostDefaultModel {
    std::vector<data::UserFriend> UserFriends;
    std::vector<data::UserFriendRequest> UserFriendRequests;
    std::vector<data::UserFriendRequest> UserFriendPendings;
    std::optional<data::UserFriendParameter> UserFriendParameter;
    bool WorldMapBadgeFriend = false;
};
using FriendRejectPostDefaultModel = FriendApprovePostDefaultModel;

struct FriendRequestPostDefaultModel {
    std::vector<data::UserFriend> UserFriends;
    std::vector<data::UserFriendRequest> UserFriendRequests;
    std::vector<data::UserFriendRequest> UserFriendPendings;
    std::optional<data::UserFriendParameter> UserFriendParameter;
};
using FriendCancelPostDefaultModel = FriendRequestPostDefaultModel;
using FriendReleasePostDefaultModel = FriendRequestPostDefaultModel;

struct FriendSearchPostDefaultModel {
    std::optional<data::UserFriendRequest> UserFriend;
    std::optional<data::UserFriendParameter> UserFriendParameter;
};

struct FriendInfoPostDefaultModel {
    std::optional<data::UserFriendDetail> UserFriend;
};

struct FriendRankUpBonusReceivePostDefaultModel {
    int AddPresentNum = 0;
};

}  // namespace game::remote
