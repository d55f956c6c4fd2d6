#pragma once

#include "data/requests/FriendRequests.h"
#include "data/requests/UserRequests.h"
#include "server/game/Visit.h"

// A player invites others with his code. Each who accepts it brings him nearer to the rewards of the table.
namespace server {

game::data::InviteCreateInviteUrlPostDefaultResponse Invite(
    Visit& visit, const game::data::InviteCreateInviteUrlPostRequest& request);
game::data::InviteInviterInfoPostDefaultResponse GetInviter(
    Visit& visit, const game::data::InviteInviterInfoPostRequest& request);
game::data::InviteAcceptPostDefaultResponse AcceptInvitation(
    Visit& visit, const game::data::InviteAcceptPostRequest& request);

// Who has accepted since the last login.
void TellOfInvitations(Visit& visit, game::data::UserLoginPostDefaultResponse& login);
void TellOfInvitations(const Visit& visit, game::data::FriendListGetDefaultResponse& list);  // how many

}  // namespace server
