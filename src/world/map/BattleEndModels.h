/*
 * Plain structs without logic carry a battle's data from one place to another. Lists stay empty
 * and numbers stay 0 until somebody fills them, while an optional can also say that there is no
 * value.
 */
#pragma once

#include "data/records/DungeonPlay.h"
#include "data/records/Events.h"
#include "data/records/PictureBook.h"
#include "data/records/User.h"
#include "data/view/ExplorerGetEffectModel.h"

// What duels and friend battles begin with, and what their ends leave for the result screens.
namespace game::world {

// An unfilled level reads as 0, just like a real 0. Only DuelBattleParam shows by being empty that
// it was never set.
struct StartDuelBattleModel {
    std::optional<data::FriendBattleParam> DuelBattleParam;
    int64_t PlayerReceiveExplorerPowerFundPassLevel = 0;
    int64_t OpponentReceiveExplorerPowerFundPassLevel = 0;
    std::string FloorAssetName;
    std::string WallAssetName;
};

struct FriendBattleEndInfoModel {
    // The member bears the name of its type, so the data:: in front is what keeps the two apart
    // inside the struct.
    std::optional<data::FriendBattleChallengerReward> FriendBattleChallengerReward;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::optional<data::UserParameter> UserParameter;
    float EndTime = 0;
    int64_t Damage = 0;
    std::vector<data::UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<data::UserPictureBookOrnament> UserPictureBookOrnaments;
    std::vector<data::UserFundPass> UserFundPasses;
    std::vector<data::UserPictureBook> UserPictureBooks;
    data::ExplorerGetEffectModel ExplorerGetEffectModel;
};

struct DuelBattleEndInfoModel {
    std::string BaseEventSummaryId;
    std::string AutoNumberingEventId;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::optional<data::UserParameter> UserParameter;
    std::optional<data::FriendBattleChallengerReward> ChallengerReward;
    int BeforeScore = 0;
    int AfterScore = 0;
    int NextGoalScore = 0;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    Vector3 PortalPosition;
    std::vector<data::EventScore> EventScores;
    std::vector<data::UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<data::UserPictureBookOrnament> UserPictureBookOrnaments;
    std::vector<data::UserFundPass> UserFundPasses;
    std::vector<data::UserPictureBook> UserPictureBooks;
    // Empty means that there is no ranking, which a plain 0 couldn't say. Test each of the two
    // before reading it, as one may be set without the other.
    std::optional<int> BeforeRanking;
    std::optional<int> AfterRanking;
};

}  // namespace game::world
