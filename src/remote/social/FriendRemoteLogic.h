#pragma once

#include "remote/frame/RemoteLogic.h"
#include "remote/social/FriendModels.h"

namespace game::remote {

class FriendRemoteLogic : public Object {
public:
    virtual Task<FriendApprovePostDefaultModel> FriendApprovePost(std::string requestId,
                                                                  CancellationToken token = {});
    virtual Task<FriendCancelPostDefaultModel> FriendCancelPost(std::string requestId,
                                                                CancellationToken token = {});
    virtual Task<FriendInfoPostDefaultModel> FriendInfoPost(std::string friendId, std::string friendUserId,
                                                            CancellationToken token = {});
    virtual Task<FriendListGetDefaultModel> FriendListGet(CancellationToken token = {});
    virtual Task<FriendRejectPostDefaultModel> FriendRejectPost(std::string requestId,
                                                                CancellationToken token = {});
    virtual Task<FriendReleasePostDefaultModel> FriendReleasePost(std::string friendId,
                                                                  CancellationToken token = {});
    virtual Task<FriendRequestPostDefaultModel> FriendRequestPost(std::string playerCode,
                                                                  CancellationToken token = {});
    virtual Task<FriendSearchPostDefaultModel> FriendSearchPost(std::string playerCode,
                                                                CancellationToken token = {});
    virtual Task<FriendRankUpBonusReceivePostDefaultModel> FriendRankUpBonusReceivePost(
        std::vector<std::string> friendIds, CancellationToken token = {});
};

}  // namespace game::remote
