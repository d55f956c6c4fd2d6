#pragma once

#include "data/requests/FriendRequests.h"

// Inviting new players.
namespace game::remote {

struct InviterInfoPostDefaultModel {
    std::string InviterUserName;
    bool IsLimit = false;
};
using IInviterInfoPostDefaultModel = InviterInfoPostDefaultModel;

struct InviteAcceptPostDefaultModel {
    std::string InviterUserId;
    bool IsInputInviteCode = false;
};
using IInviteAcceptPostDefaultModel = InviteAcceptPostDefaultModel;

struct InviteCreateInviteUrlPostDefaultModel {
    std::string InviteCode;
};
using IInviteCreateInviteUrlPostDefaultModel = InviteCreateInviteUrlPostDefaultModel;

}  // namespace game::remote
