#pragma once

#include "data/requests/EventRequests.h"

// Raid, harvest festival and duel events: scores, leagues and rankings.
namespace game::remote {

using RaidEventPostDefaultModel = data::EventRaidInfoPostDefaultResponse;
using IRaidEventPostDefaultModel = RaidEventPostDefaultModel;

using DuelBattlePostDefaultModel = data::EventRotationPvpInfoPostDefaultResponse;
using IDuelBattlePostDefaultModel = DuelBattlePostDefaultModel;

using RankingPostDefaultModel = data::EventRankingInfoPostDefaultResponse;
using IRankingPostDefaultModel = RankingPostDefaultModel;

using EventRewardDialogDefaultModel = data::EventReceiveSeasonRewardPostDefaultResponse;
using IEventRewardDialogDefaultModel = EventRewardDialogDefaultModel;

using HarvestFestivalEventItemModel = data::ItemData;
using IHarvestFestivalEventItemModel = HarvestFestivalEventItemModel;

struct HarvestFestivalEventPostDefaultModel {
    int Score = 0;
    int NextGoalScore = 0;
    std::optional<int> Ranking;
    std::string LeagueId;
    std::vector<HarvestFestivalEventItemModel> EventUserItems;
    bool MissionBadge = false;
};
using IHarvestFestivalEventPostDefaultModel = HarvestFestivalEventPostDefaultModel;

}  // namespace game::remote
