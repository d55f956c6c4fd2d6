#pragma once

#include "data/records/OtherShip.h"
#include "data/requests/ActionLogRequests.h"
#include "data/requests/DungeonRequests.h"
#include "server/game/Visit.h"

// What friends bring the player when they meet him on the map: each of it once.
namespace server {

bool HasMet(const Player& player, const std::string& encounter);
void AddEncounters(const Visit& visit, game::data::OtherShip& ship);

game::data::ActionLogSetSharedPostDefaultResponse HearStory(
    Visit& visit, const game::data::ActionLogSetSharedPostRequest& request);
game::data::FriendRankupBonusReceivePostDefaultResponse TakeGift(
    Visit& visit, const game::data::ActionLogGetRewardPostRequest& request);
game::data::DungeonAutoSharePostDefaultResponse SeePlace(
    Visit& visit, const game::data::DungeonAutoSharePostRequest& request);

}  // namespace server
