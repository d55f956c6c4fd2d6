#include "remote/social/InviteRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {

InviterInfoPostDefaultModel InviteMapper::MapInviterInfoPostDefaultModel(
    data::InviteInviterInfoPostDefaultResponse from) {
    return {.InviterUserName = std::move(from.InviterUserName), .IsLimit = from.IsLimit};
}
InviteAcceptPostDefaultModel InviteMapper::MapInviteAcceptPostDefaultModel(
    data::InviteAcceptPostDefaultResponse from) {
    return {.InviterUserId = std::move(from.InviterUserId), .IsInputInviteCode = from.IsInputInviteCode};
}
InviteCreateInviteUrlPostDefaultModel InviteMapper::MapInviteCreateInviteUrlPostDefaultModel(
    data::InviteCreateInviteUrlPostDefaultResponse from) {
    return {.InviteCode = std::move(from.InviteUrl)};
}
InviteLineInfoPostDefaultModel InviteMapper::MapInviteLineInfoGetDefaultModel(
    data::InviteLineInfoGetDefaultResponse from) {
    return {.BannerUrl = std::move(from.BannerUrl)};
}

Task<InviterInfoPostDefaultModel> InviteEntryRemoteLogic::InviterInfo(std::string inviteCode,
                                                                      CancellationToken token) {
    return Ask(net::InviteApi().InviteInviterInfoPost({.InviteCode = std::move(inviteCode)}, {}, token),
               InviteMapper::MapInviterInfoPostDefaultModel);
}
Task<InviteAcceptPostDefaultModel> InviteEntryRemoteLogic::InviteAccept(std::string inviteCode,
                                                                        std::string inviteeUserDeviceId,
                                                                        CancellationToken token) {
    return Ask(net::InviteApi().InviteAcceptPost({.InviteCode = std::move(inviteCode),
                                                  .InviteeUserDeviceId = std::move(inviteeUserDeviceId)},
                                                 {}, token),
               InviteMapper::MapInviteAcceptPostDefaultModel);
}
Task<InviteCreateInviteUrlPostDefaultModel> InviteFriendRemoteLogic::CreateInviteCode(
    CancellationToken token) {
    return Ask(net::InviteApi().InviteCreateInviteUrlPost({}, {}, token),
               InviteMapper::MapInviteCreateInviteUrlPostDefaultModel);
}

}  // namespace game::remote
