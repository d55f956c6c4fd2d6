/*
 * Plain results of the three friend battle calls, filled by the mappers of
 * FriendBattleRemoteLogic.
 */
#pragma once

#include "data/requests/FriendBattleRequests.h"
#include "remote/frame/PictureBookResponse.h"

// Battles against the team of another player's ship.
namespace game::remote {

struct FriendBattleInfoPostDefaultModel {
    bool IsReceivedReward = false;
    // Stays empty when the response has no ChallengerReward, so test it before use.
    std::optional<data::FriendBattleChallengerReward> FriendBattleChallengerReward;
};

struct FriendBattleStartPostDefaultModel {
    std::optional<data::FriendBattleParam> FriendBattleParam;
    // Taken from the player's UserParameter, whereas the friend's level is a field of the response
    // itself.
    int64_t PlayerReceiveExplorerPowerFundPassLevel = 0;
    int64_t FriendReceiveExplorerPowerFundPassLevel = 0;
};

struct FriendBattleEndPostDefaultModel : IPictureBookResponseModel {
    std::optional<data::FriendBattleChallengerReward> FriendBattleChallengerReward;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::optional<data::UserParameter> UserParameter;
};

}  // namespace game::remote
