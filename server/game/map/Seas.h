#pragma once

#include "data/requests/DungeonRequests.h"
#include "data/requests/QuickDigRequests.h"
#include "data/requests/WorldRequests.h"
#include "server/game/Visit.h"

// What the player can do on the sea without a battle, and who lies in wait there.
namespace server {

// How often he may still dig today.
game::data::UserQuickDig DigsOf(const Visit& visit);
game::data::QuickDigExecutePostDefaultResponse Dig(Visit& visit,
                                                   const game::data::QuickDigExecutePostRequest& request);

game::data::WorldAreaListGetDefaultResponse GetAreas(Visit& visit,
                                                     const game::data::WorldAreaListGetRequest& request);

// Once he has seen a few islands, somebody always wanders about near his ship, and something lies near the
// island that he has cleared last. Both show a quest when they are touched.
void LieInWait(Visit& visit);
// Whoever was sent away has no successor on that day; a place that was found again had one already.
void StayAway(Visit& visit, const game::data::UserDungeon& sentAway);
// Whoever goes nowhere that clues and friends lead would have a sea without any room: the oldest places go.
// Gives those, for the map to forget.
std::vector<game::data::UserDungeon> LeaveOldPlaces(Player& player);
// Near another place, kept by somebody who walks about.
game::data::UserDungeon NewHaunt(const Visit& visit, const game::data::UserDungeon& near);
game::data::DungeonAutoSharePostDefaultResponse OpenQuestOfWanderer(
    Visit& visit, const game::data::DungeonOpenPopupQuestPostRequest& request);
game::data::DungeonSetDungeonInfoPostDefaultResponse OpenQuestOfFind(
    Visit& visit, const game::data::DungeonSetPopQuestInfoPostRequest& request);

}  // namespace server
