#pragma once

#include "data/requests/FriendRequests.h"

// Inviting new players.
namespace game::remote {

using InviterInfoPostDefaultModel = data::InviteInviterInfoPostDefaultResponse;
using IInviterInfoPostDefaultModel = InviterInfoPostDefaultModel;

using InviteAcceptPostDefaultModel = data::InviteAcceptPostDefaultResponse;
using IInviteAcceptPostDefaultModel = InviteAcceptPostDefaultModel;

struct InviteCreateInviteUrlPostDefaultModel {
    std::string InviteCode;
};
using IInviteCreateInviteUrlPostDefaultModel = InviteCreateInviteUrlPostDefaultModel;

using InviteLineInfoPostDefaultModel = data::InviteLineInfoGetDefaultResponse;
using IInviteLineInfoPostDefaultModel = InviteLineInfoPostDefaultModel;

struct InviteMapper {
    static InviteCreateInviteUrlPostDefaultModel MapInviteCreateInviteUrlPostDefaultModel(
        data::InviteCreateInviteUrlPostDefaultResponse from);
};

}  // namespace game::remote
