#pragma once

#include "data/requests/MarketplaceRequests.h"
#include "data/requests/WorldRequests.h"
#include "data/rows/ProgressionRows.h"
#include "server/game/Visit.h"

// The pass of the month: each stamina that a survey takes is a mile.
namespace server {

// What the player has of the pass in this month. What he hasn't taken of the last one waits for him.
void BeginMonth(Visit& visit, game::data::UserFundPass& record, const game::data::FundPass& pass);
void EarnMiles(Visit& visit, int stamina);

// Of the levels that the player has reached, and not taken yet.
std::vector<std::string> OpenRewards(const Visit& visit, const game::data::UserFundPass& record,
                                     const game::data::FundPass& pass);
// What each pass gives of a reward in this term.
game::data::FundPassLevelReward RewardNow(const Visit& visit, const game::data::FundPass& pass,
                                          game::data::FundPassLevelReward reward);

game::data::ShopFundPassReceiveRewardPostDefaultResponse ReceiveLastMonth(
    Visit& visit, const game::data::ShopFundPassReceiveRewardPostRequest& request);

// Which entries of the home screen have something new.
game::data::WorldCheckBadgePostDefaultResponse CheckBadges(
    Visit& visit, const game::data::WorldCheckBadgePostRequest& request);

// The player has seen what a badge was about.
game::data::WorldSetBadgePostDefaultResponse SeeBadge(Visit& visit,
                                                      const game::data::WorldSetBadgePostRequest& request);

}  // namespace server
