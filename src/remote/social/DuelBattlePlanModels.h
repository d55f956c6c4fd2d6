#pragma once

#include "data/records/Events.h"
#include "data/records/Social.h"
#include "data/records/User.h"

// What the screen shows on which the player chooses an opponent.
namespace game::remote {

struct DuelBattleOpponentModel {
    std::string PlayerName;
    int TeamLv = 0;
    data::EnumElementType LeaderElementType{};
    data::EnumElementType DungeonElementType{};  // of the place where the duel is fought
    std::string UserId;
    std::optional<data::UserFriendFormation> Formation;
    std::string LeagueId;
    data::EnumDuelBattleOpponentType OpponentType{};
    int Score = 0;
    int AddScore = 0;
    int DifficultyLevel = 0;
    int ExplorerPowerRank = 0;
    int Ranking = 0;  // 0 for none
};

struct DuelBattlePlanRankingViewModel {
    int TicketRecoverCount = 0;
    int Score = 0;
    int Ranking = 0;
};

struct DuelBattleOpponentsModel {
    std::vector<DuelBattleOpponentModel> OpponentModels;
    int OpponentUpdateCount = 0;
    DuelBattlePlanRankingViewModel RankingViewModel;   // all zeros after other opponents were asked for
    std::optional<data::UserParameter> UserParameter;  // only then
};

struct DuelBattlePlanViewModel {
    DuelBattleOpponentsModel OpponentsModel;
};

}  // namespace game::remote
