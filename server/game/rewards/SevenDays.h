#pragma once

#include <optional>

#include "data/requests/MissionRequests.h"
#include "server/game/Visit.h"

// The missions of a player's first week: each day has some of its own, and all count from the first day on.
namespace server {

std::optional<game::data::SevenDaysMissionParameter> SevenDaysFor(Visit& visit);  // none after the last day
game::data::MissionSevenDaysMissionListGetDefaultResponse GetSevenDaysMissions(
    Visit& visit, const game::data::MissionSevenDaysMissionListGetRequest& request);
game::data::MissionSevenDaysMissionReceivePostDefaultResponse ReceiveSevenDaysMissions(
    Visit& visit, const game::data::MissionSevenDaysMissionReceivePostRequest& request);
// What the fulfilled ones still give.
std::vector<EarnedReward> RewardsOfFirstWeek(Visit& visit);

}  // namespace server
