/*
 * Holds what the server answers about duels, from the list of opponents through start or resume to
 * the end or retreat, and the recovery of tickets. The mappers of DuelBattleRemoteLogic fill these
 * structs with designated initialisers, so fields must keep the order used there. Numbers start at
 * zero, and most values that an answer may lack stay optional.
 */
#pragma once

#include "data/requests/EventRequests.h"
#include "remote/frame/PictureBookResponse.h"

// Duels against other players' teams.
namespace game::remote {

struct EventDuelBattleOpponentsPostModel {
    std::vector<data::DuelBattleOpponentDetail> Opponents;
    int OpponentUpdateCount = 0;
    int TicketRecoverCount = 0;
    int Score = 0;
    // Also 0 when the answer has no ranking, so 0 must not be shown as a place.
    int Ranking = 0;
};

// Has no score, ranking or ticket count; those come only with EventDuelBattleOpponentsPostModel.
struct EventDuelBattleUpdateOpponentsPostModel {
    std::vector<data::DuelBattleOpponentDetail> Opponents;
    int OpponentUpdateCount = 0;
    std::optional<data::UserParameter> UserParameter;
};

struct DuelBattleStartPostDefaultModel {
    // Filled from the answer's DuelBattleParam, the same source field that the resume model keeps
    // under that name.
    std::optional<data::FriendBattleParam> FriendBattleParam;
    // Taken from the player's user parameter in the answer, while the opponent's level is a field
    // of the answer itself.
    int64_t PlayerReceiveExplorerPowerFundPassLevel = 0;
    int64_t OpponentReceiveExplorerPowerFundPassLevel = 0;
    std::string FloorAssetName;
    std::string WallAssetName;
};

struct DuelBattleResumePostDefaultModel {
    std::optional<data::FriendBattleParam> DuelBattleParam;
    int64_t PlayerReceiveExplorerPowerFundPassLevel = 0;
    int64_t OpponentReceiveExplorerPowerFundPassLevel = 0;
    std::optional<data::DuelBattleOpponentDetail> Opponent;
    int OpponentUpdateCount = 0;
    std::string FormationId;
    std::string FloorAssetName;
    std::string WallAssetName;
};

// The fields up to AfterRanking must match those of DuelBattleRetirePostDefaultModel in name and
// order, since one template fills both.
struct DuelBattleEndPostDefaultModel : IPictureBookResponseModel {
    std::optional<data::FriendBattleChallengerReward> ChallengerReward;
    int BeforeScore = 0;
    int AfterScore = 0;
    int NextGoalScore = 0;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::optional<data::UserParameter> UserParameter;
    // Empty, not 0, when the answer has no ranking from before the duel.
    std::optional<int> BeforeRanking;
    std::optional<int> AfterRanking;
    int GroupNo = 0;
};

struct DuelBattleRetirePostDefaultModel : IPictureBookResponseModel {
    std::optional<data::FriendBattleChallengerReward> ChallengerReward;
    int BeforeScore = 0;
    int AfterScore = 0;
    int NextGoalScore = 0;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::optional<data::UserParameter> UserParameter;
    std::optional<int> BeforeRanking;
    std::optional<int> AfterRanking;
    // Not part of the shared outcome; the retreat's mapper sets it separately.
    std::optional<data::DuelBattleOpponentDetail> Opponent;
};

struct EventTicketRecoverPostDefaultModel {
    std::optional<data::UserParameter> UserParameter;
    int TicketRecoverCount = 0;
    std::vector<data::UserItem> UserItems;
};

}  // namespace game::remote
