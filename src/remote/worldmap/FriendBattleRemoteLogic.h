/*
 * Declares the calls around a battle with a friend's team: asking about it, starting it and
 * reporting its result.
 */
#pragma once

#include "remote/frame/RemoteLogic.h"
#include "remote/worldmap/FriendBattleModels.h"

namespace game::remote {

class FriendBattleRemoteLogic : public Object {
public:
    // The outcome and the reward id are sent together, and the rewards come back in the same
    // answer.
    virtual Task<FriendBattleEndPostDefaultModel> FriendBattleEndPost(
        std::string friendUserId, data::EnumFriendBattleResultType resultType,
        std::string friendChallengerRewardId, CancellationToken token = {});
    virtual Task<FriendBattleInfoPostDefaultModel> FriendBattleInfoPost(std::string friendUserId,
                                                                        CancellationToken token = {});
    // The last three strings share one type, so the compiler does not notice if they are swapped.
    virtual Task<FriendBattleStartPostDefaultModel> FriendBattleStartPost(
        std::string friendUserId, Vector3 friendPos, std::string areaId, std::string biomeName,
        std::string sectionId, CancellationToken token = {});
};

}  // namespace game::remote
