/*
 * Declares the calls for reading the adventure log and for acting on its lines: fetching a page,
 * taking a reward, recalling a quest and sharing an entry. Each returns a Task holding a model,
 * and the token is optional throughout.
 */
#pragma once

#include "remote/frame/RemoteLogic.h"
#include "remote/worldmap/ActionLogMapper.h"

namespace game::remote {

// The adventure log, page by page. The next page is asked for with the id and time of the last line.
class ActionLogRemoteLogic : public Object {
public:
    // Leaving out prevLastActionId and prevStartAt asks for the first page, since both then go out
    // as empty text.
    virtual Task<ActionLogGetActionLogPostDefaultModel> ActionLogGetPlayer(std::string userId,
                                                                           std::string prevLastActionId = {},
                                                                           DateTimeOffset prevStartAt = {},
                                                                           CancellationToken token = {});
    // With an empty friendId this sends the same request as ActionLogGetPlayer.
    virtual Task<ActionLogGetActionLogPostDefaultModel> ActionLogGetFriend(std::string userId,
                                                                           std::string friendId,
                                                                           std::string prevLastActionId = {},
                                                                           DateTimeOffset prevStartAt = {},
                                                                           CancellationToken token = {});
    virtual Task<ActionLogGetRewardPostDefaultModel> ActionLogGetReward(std::string userRewardReactionId,
                                                                        CancellationToken token = {});
    // These bring a quest back onto the map.
    virtual Task<ActionLogRememberMyQuestPostDefaultModel> ActionLogRememberMyQuest(
        std::string actionLogId, CancellationToken token = {});
    virtual Task<ActionLogRememberShareQuestPostDefaultModel> ActionLogRememberSharedQuest(
        std::string actionLogId, CancellationToken token = {});
    // The model that comes back holds just an Id.
    virtual Task<ActionLogSetSharedPostDefaultModel> ActionLogSetShared(std::string userId,
                                                                        std::string friendId,
                                                                        std::string actionLogId,
                                                                        CancellationToken token = {});

private:
    // Used for the log pages only; the other answers are mapped by static functions beside the
    // implementation.
    ActionLogMapper _mapper;
};

}  // namespace game::remote
