/*
 * Holds the state of events, their rankings and their season rewards as EventRemoteLogic's mappers
 * take them from the server's answers. Fields must stay in the order in which the mappers name
 * them.
 */
#pragma once

#include "data/requests/EventRequests.h"

// Raid, harvest festival and duel events: scores, leagues and rankings.
namespace game::remote {

struct RaidEventPostDefaultModel {
    int Count = 0;
    int Progress = 0;
    int Score = 0;
    std::optional<int> Ranking;
    std::string LeagueId;
    bool MissionBadge = false;
    int NextGoalScore = 0;
};

struct DuelBattlePostDefaultModel {
    int Score = 0;
    std::string LeagueId;
    // Stays empty without a ranking, unlike the plain number in EventDuelBattleOpponentsPostModel.
    std::optional<int> Ranking;
    int TicketRecoverCount = 0;
    bool MissionBadge = false;
    int NextGoalScore = 0;
    std::string AutoNumberingEventId;
    int CheatBanStatus = 0;
    std::string BannerUrl;
    std::optional<data::EnumElementType> ElementType;
    std::string BiomeName;
};

struct RankingPostDefaultModel {
    std::vector<data::EventScore> TopScores;
    std::optional<data::EventScore> MyScore;

    // Returns a new list and leaves TopScores as it is; the player is recognised by the UserId in
    // MyScore.
    std::vector<data::EventScore> Others() const;  // whom the player has to pass
};

struct EventRewardDialogDefaultModel {
    std::optional<data::EventSeasonReward> ReceivedEventSeasonReward;
};

using HarvestFestivalEventItemModel = data::ItemData;

struct HarvestFestivalEventPostDefaultModel {
    // This and NextGoalScore are 0 when the answer leaves them out.
    int Score = 0;
    int NextGoalScore = 0;
    std::optional<int> Ranking;
    std::string LeagueId;
    std::vector<HarvestFestivalEventItemModel> EventUserItems;
    bool MissionBadge = false;
};

}  // namespace game::remote
