/*
 * Declares the message bodies for friend lists, friend requests and invitations. A friendship
 * passes through different keys: a PlayerCode to search for or ask someone, a RequestId while the
 * request is open, and a FriendId once the two are friends. They are all plain strings, so the
 * compiler does not notice when one is put in another's place. Invitations form a separate group
 * built around an InviteCode.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/OtherShip.h"
#include "data/records/Social.h"

// Friends and invitations.
namespace game::data {

struct FriendApprovePostRequest {
    std::string RequestId;
    FIELDS(FriendApprovePostRequest, RequestId)
};

// Has the same body as approve and reject, so the message type alone decides what happens to the
// request.
struct FriendCancelPostRequest {
    std::string RequestId;
    FIELDS(FriendCancelPostRequest, RequestId)
};

// Takes two ids of the same type; fill them by name, because swapped values would still compile.
struct FriendInfoPostRequest {
    std::string FriendId;
    std::string TargetUserId;
    FIELDS(FriendInfoPostRequest, FriendId, TargetUserId)
};

struct FriendListGetRequest {
    FIELDS(FriendListGetRequest)
};

// Takes a list, so one call can cover several friends, unlike the stamina request with its single
// id.
struct FriendRankupBonusReceivePostRequest {
    std::vector<std::string> FriendIds;
    FIELDS(FriendRankupBonusReceivePostRequest, FriendIds)
};

struct FriendRejectPostRequest {
    std::string RequestId;
    FIELDS(FriendRejectPostRequest, RequestId)
};

struct FriendReleasePostRequest {
    std::string FriendId;
    FIELDS(FriendReleasePostRequest, FriendId)
};

struct FriendRequestPostRequest {
    std::string PlayerCode;
    FIELDS(FriendRequestPostRequest, PlayerCode)
};

struct FriendSearchPostRequest {
    std::string PlayerCode;
    FIELDS(FriendSearchPostRequest, PlayerCode)
};

struct FriendSendStaminaPostRequest {
    std::string FriendId;
    FIELDS(FriendSendStaminaPostRequest, FriendId)
};

struct FriendInfoPostDefaultResponse {
    std::optional<UserFriendDetail> UserFriend;
    FIELDS(FriendInfoPostDefaultResponse, UserFriend)
};

// Requests and pendings have the same element type, so mixing up the two lists compiles without
// complaint. Keep them apart by member name.
struct FriendListGetDefaultResponse {
    std::vector<UserFriend> UserFriends;
    std::vector<UserFriendRequest> UserFriendRequests;
    std::vector<UserFriendRequest> UserFriendPendings;
    std::optional<data::UserFriendParameter> UserFriendParameter;
    bool FriendBadge = false;
    // This and the two counters below are given in the list response but not in the friend request
    // response, so keep them when the lists are refreshed from there.
    std::string InviteId;
    int Progress = 0;
    int Limit = 0;
    FIELDS(FriendListGetDefaultResponse, UserFriends, UserFriendRequests, UserFriendPendings,
           UserFriendParameter, FriendBadge, InviteId, Progress, Limit)
};

// Returns the same three lists and parameter as the list response, so a caller can refresh its
// lists without asking for them again.
struct FriendRequestPostDefaultResponse {
    std::vector<UserFriend> UserFriends;
    std::vector<UserFriendRequest> UserFriendRequests;
    std::vector<UserFriendRequest> UserFriendPendings;
    std::optional<data::UserFriendParameter> UserFriendParameter;
    FIELDS(FriendRequestPostDefaultResponse, UserFriends, UserFriendRequests, UserFriendPendings,
           UserFriendParameter)
};

struct FriendSearchPostDefaultResponse {
    // Holds a UserFriendRequest in spite of its name; the lists above use the UserFriend type. It
    // is unset when the search gives no result.
    std::optional<UserFriendRequest> UserFriend;
    std::optional<data::UserFriendParameter> UserFriendParameter;
    FIELDS(FriendSearchPostDefaultResponse, UserFriend, UserFriendParameter)
};

// Sends the device id of the invited user along with the code, which the inviter lookup does
// without.
struct InviteAcceptPostRequest {
    std::string InviteCode;
    std::string InviteeUserDeviceId;
    FIELDS(InviteAcceptPostRequest, InviteCode, InviteeUserDeviceId)
};

struct InviteCreateInviteUrlPostRequest {
    FIELDS(InviteCreateInviteUrlPostRequest)
};

struct InviteInviterInfoPostRequest {
    std::string InviteCode;
    FIELDS(InviteInviterInfoPostRequest, InviteCode)
};

struct InviteLineExcludeListGetRequest {
    FIELDS(InviteLineExcludeListGetRequest)
};

struct InviteLineInfoGetRequest {
    FIELDS(InviteLineInfoGetRequest)
};

struct InviteLineSendMessagePostRequest {
    std::string ProviderId;
    FIELDS(InviteLineSendMessagePostRequest, ProviderId)
};

struct InviteAcceptPostDefaultResponse {
    std::string InviterUserId;
    bool IsInputInviteCode = false;
    FIELDS(InviteAcceptPostDefaultResponse, InviterUserId, IsInputInviteCode)
};

struct InviteCreateInviteUrlPostDefaultResponse {
    std::string InviteUrl;
    FIELDS(InviteCreateInviteUrlPostDefaultResponse, InviteUrl)
};

// Can be asked for with the code alone, so the inviter's name and the limit flag are available
// before the invitation is accepted.
struct InviteInviterInfoPostDefaultResponse {
    std::string InviterUserName;
    bool IsLimit = false;
    FIELDS(InviteInviterInfoPostDefaultResponse, InviterUserName, IsLimit)
};

// Lists keys, while the send request takes a ProviderId; the types do not show that the two are
// the same kind of value.
struct InviteLineExcludeListGetDefaultResponse {
    std::vector<std::string> ProviderKeys;
    FIELDS(InviteLineExcludeListGetDefaultResponse, ProviderKeys)
};

struct InviteLineInfoGetDefaultResponse {
    std::string BannerUrl;
    FIELDS(InviteLineInfoGetDefaultResponse, BannerUrl)
};

}  // namespace game::data
