/*
 * Declares the message bodies for battles against a friend and for mock battles. The friend is
 * named by FriendUserId in each request, so no battle id has to be kept between start and end. The
 * info answer tells whether the reward was received, the start answer supplies the battle
 * parameters, and the end answer returns the reward with the changed player records.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/DungeonPlay.h"
#include "data/records/Enumerations.h"
#include "data/records/Events.h"
#include "data/records/PictureBook.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"
#include "data/records/UserFormation.h"

// Battles against friends.
namespace game::data {

// Sends a reward id besides the result. The info response supplies a ChallengerReward beforehand,
// so ask for the info before the battle ends.
struct FriendBattleEndPostRequest {
    std::string FriendUserId;
    EnumFriendBattleResultType ResultType{};
    std::string FriendBattleChallengerRewardId;
    FIELDS(FriendBattleEndPostRequest, FriendUserId, ResultType, FriendBattleChallengerRewardId)
};

struct FriendBattleInfoPostRequest {
    std::string FriendUserId;
    FIELDS(FriendBattleInfoPostRequest, FriendUserId)
};

struct FriendBattleStartPostRequest {
    std::string AreaId;
    std::vector<float> Position;
    std::string BiomeName;
    std::string FriendUserId;
    std::string SectionId;
    FIELDS(FriendBattleStartPostRequest, AreaId, Position, BiomeName, FriendUserId, SectionId)
};

// Shares its members with the event duel end response but leaves out scores and leagues, so a
// friend battle reports no league movement.
struct FriendBattleEndPostDefaultResponse {
    std::optional<FriendBattleChallengerReward> ChallengerReward;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    FIELDS(FriendBattleEndPostDefaultResponse, ChallengerReward, UserCharacters, UserOrnaments, UserItems,
           UserParameter, UserPictureBooks, UserPictureBookCharacters, UserPictureBookOrnaments,
           ExplorerPowerFundPass)
};

struct FriendBattleInfoPostDefaultResponse {
    bool IsReceivedReward = false;
    // Is separate from IsReceivedReward, so test the optional itself before reading it, whatever
    // the flag says.
    std::optional<FriendBattleChallengerReward> ChallengerReward;
    FIELDS(FriendBattleInfoPostDefaultResponse, IsReceivedReward, ChallengerReward)
};

struct FriendBattleStartPostDefaultResponse {
    // Is qualified with data:: since member and type share a name; the event responses call theirs
    // DuelBattleParam and need no prefix.
    std::optional<data::FriendBattleParam> FriendBattleParam;
    std::optional<data::UserParameter> UserParameter;
    int64_t FriendLastReceiveExplorerPowerFundPassLevel = 0;
    int64_t FriendExplorerPower = 0;
    FIELDS(FriendBattleStartPostDefaultResponse, FriendBattleParam, UserParameter,
           FriendLastReceiveExplorerPowerFundPassLevel, FriendExplorerPower)
};

struct MockBattleInfoPostRequest {
    std::string FriendUserId;
    FIELDS(MockBattleInfoPostRequest, FriendUserId)
};

// Gives the friend's formation instead of a reward. No start or end message for mock battles is
// declared beside it.
struct MockBattleInfoPostDefaultResponse {
    std::optional<data::UserFriendFormation> UserFriendFormation;
    bool IsReceivedReward = false;
    FIELDS(MockBattleInfoPostDefaultResponse, UserFriendFormation, IsReceivedReward)
};

}  // namespace game::data
