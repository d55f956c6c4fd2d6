#pragma once

#include "data/requests/FriendRequests.h"

// Inviting new players.
namespace game::remote {

struct InviterInfoPostDefaultModel {
    std::string InviterUserName;
    bool IsLimit = false;
};

struct InviteAcceptPostDefaultModel {
    std::string InviterUserId;
    bool IsInputInviteCode = false;
};

struct InviteCreateInviteUrlPostDefaultModel {
    std::string InviteCode;
};

struct InviteLineInfoPostDefaultModel {
    std::string BannerUrl;
};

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
