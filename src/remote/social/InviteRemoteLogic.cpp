#include "remote/social/InviteRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {

InviteCreateInviteUrlPostDefaultModel InviteMapper::MapInviteCreateInviteUrlPostDefaultModel(
    data::InviteCreateInviteUrlPostDefaultResponse from) {
    return {.InviteCode = std::move(from.InviteUrl)};
}

Task<InviterInfoPostDefaultModel> InviteEntryRemoteLogic::InviterInfo(std::string inviteCode,
                                                                      CancellationToken token) {
    return Ask(net::InviteApi().InviteInviterInfoPost({.InviteCode = std::move(inviteCode)}, {}, token));
}
Task<InviteAcceptPostDefaultModel> InviteEntryRemoteLogic::InviteAccept(std::string inviteCode,
                                                                        std::string inviteeUserDeviceId,
                                                                        CancellationToken token) {
    return Ask(net::InviteApi().InviteAcceptPost(
        {.InviteCode = std::move(inviteCode), .InviteeUserDeviceId = std::move(inviteeUserDeviceId)}, {},
        token));
}
Task<InviteCreateInviteUrlPostDefaultModel> InviteFriendRemoteLogic::CreateInviteCode(
    CancellationToken token) {
    return Ask(net::InviteApi().InviteCreateInviteUrlPost({}, {}, token),
               InviteMapper::MapInviteCreateInviteUrlPostDefaultModel);
}

}  // namespace game::remote
