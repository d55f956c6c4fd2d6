#pragma once

#include "data/records/OtherShip.h"
#include "data/requests/ActionLogRequests.h"
#include "data/requests/DungeonRequests.h"
#include "server/game/Visit.h"

// What friends bring the player when they meet him on the map: a story each day, and gifts, places and giants
// as the weeks go by.
namespace server {

void AddEncounters(Visit& visit, game::data::OtherShip& ship);

game::data::ActionLogSetSharedPostDefaultResponse HearStory(
    Visit& visit, const game::data::ActionLogSetSharedPostRequest& request);
game::data::FriendRankupBonusReceivePostDefaultResponse TakeGift(
    Visit& visit, const game::data::ActionLogGetRewardPostRequest& request);
game::data::DungeonAutoSharePostDefaultResponse SeePlace(
    Visit& visit, const game::data::DungeonAutoSharePostRequest& request);

}  // namespace server
