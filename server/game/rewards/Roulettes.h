#pragma once

#include "data/requests/NoticeRequests.h"
#include "server/game/Visit.h"

// Wheels that are turned with tickets. Every day of the game brings some, and every week a wheel begins anew.
namespace server {

// What the player comes back to. Gives how many rewards he had left on wheels whose week is over; they are in
// his present box now.
int BeginRouletteDay(Visit& visit);

game::data::RouletteDrawPostDefaultResponse TurnWheel(Visit& visit,
                                                      const game::data::RouletteDrawPostRequest& request);
game::data::RouletteReadRewardPostDefaultResponse SeeWheelRewards(
    Visit& visit, const game::data::RouletteReadRewardPostRequest& request);
game::data::RouletteReceivedCumulativeRewardPostDefaultResponse TakeWheelRewards(
    Visit& visit, const game::data::RouletteReceivedCumulativeRewardPostRequest& request);

}  // namespace server
