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

struct InviteLineInfoPostDefaultModel {
    std::string BannerUrl;
};
using IInviteLineInfoPostDefaultModel = InviteLineInfoPostDefaultModel;

struct InviteMapper {
    static InviterInfoPostDefaultModel MapInviterInfoPostDefaultModel(
        data::InviteInviterInfoPostDefaultResponse from);
    static InviteAcceptPostDefaultModel MapInviteAcceptPostDefaultModel(
        data::InviteAcceptPostDefaultResponse from);
    static InviteCreateInviteUrlPostDefaultModel MapInviteCreateInviteUrlPostDefaultModel(
        data::InviteCreateInviteUrlPostDefaultResponse from);
    static InviteLineInfoPostDefaultModel MapInviteLineInfoGetDefaultModel(
        data::InviteLineInfoGetDefaultResponse from);
};

}  // namespace game::remote
