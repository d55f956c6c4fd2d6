#pragma once

#include "remote/frame/RemoteLogic.h"
#include "remote/social/InviteModels.h"

namespace game::remote {

// For those who were invited.
class InviteEntryRemoteLogic : public Object {
public:
    virtual Task<InviterInfoPostDefaultModel> InviterInfo(std::string inviteCode,
                                                          CancellationToken token = {});
    virtual Task<InviteAcceptPostDefaultModel> InviteAccept(std::string inviteCode,
                                                            std::string inviteeUserDeviceId,
                                                            CancellationToken token = {});
};

// For those who invite.
class InviteFriendRemoteLogic : public Object {
public:
    virtual Task<InviteCreateInviteUrlPostDefaultModel> CreateInviteCode(CancellationToken token = {});
};

}  // namespace game::remote
