#pragma once

#include "remote/frame/RemoteLogic.h"
#include "remote/worldmap/QuickDigModels.h"

namespace game::remote {

// Shares a quest with a friend.
class ManualShareRemoteLogic : public Object {
public:
    virtual Task<DungeonManualSharePostDefaultModel> ManualSharePost(std::string friendUserId,
                                                                     std::string shareableFriendId,
                                                                     std::string shareableId,
                                                                     CancellationToken token = {});
};

// A dig without a battle, for stamina or an advertisement.
class QuickDigRemoteLogic : public Object {
public:
    virtual Task<QuickDigExecutePostDefaultModel> QuickDigExecutePost(bool isAdExecute,
                                                                      std::string verificationId,
                                                                      std::string verificationDigest,
                                                                      std::optional<bool> adSkipped,
                                                                      CancellationToken token = {});
};

// The results of all raids that have ended.
class WorldMapRaidResultRemoteLogic : public Object {
public:
    virtual Task<WorldMapRaidResultDefaultModel> ResultListGet(CancellationToken token = {});
};

}  // namespace game::remote
