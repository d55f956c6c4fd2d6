/*
 * Passes the friend and invitation message types to RECORDS, keeping that step out of the header
 * that other code includes.
 */
#include "data/requests/FriendRequests.h"

#include "platform/record/Records.h"

namespace game::data {

// Covers each struct of the header in the order of declaration, friends first and invitations
// after, which makes it easy to compare the two when a type is added.
RECORDS(FriendApprovePostRequest, FriendCancelPostRequest, FriendInfoPostRequest, FriendListGetRequest,
        FriendRankupBonusReceivePostRequest, FriendRejectPostRequest, FriendReleasePostRequest,
        FriendRequestPostRequest, FriendSearchPostRequest, FriendSendStaminaPostRequest,
        FriendInfoPostDefaultResponse, FriendListGetDefaultResponse, FriendRequestPostDefaultResponse,
        FriendSearchPostDefaultResponse, InviteAcceptPostRequest, InviteCreateInviteUrlPostRequest,
        InviteInviterInfoPostRequest, InviteLineExcludeListGetRequest, InviteLineInfoGetRequest,
        InviteLineSendMessagePostRequest, InviteAcceptPostDefaultResponse,
        InviteCreateInviteUrlPostDefaultResponse, InviteInviterInfoPostDefaultResponse,
        InviteLineExcludeListGetDefaultResponse, InviteLineInfoGetDefaultResponse)

}  // namespace game::data
