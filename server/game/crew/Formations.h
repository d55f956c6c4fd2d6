#pragma once

#include "data/requests/FormationRequests.h"
#include "server/game/Visit.h"

// The player's teams: always the same number, the first of which he begins with.
namespace server {

// Adds the teams that are missing. Their places are those of their leaders' dioramas; whoever has left the
// player leaves a free place, and a team without a leader has none.
const std::vector<game::data::UserFormation>& TeamsOf(Visit& visit);
// The same, of which the active one has a leader. When all leaders have left the player, his strongest
// friends take their place, so that a survey which waits for him can go on.
const std::vector<game::data::UserFormation>& TeamsForTheStart(Visit& visit);

game::data::FormationFavoritePostDefaultResponse GetFormations(Visit& visit,
                                                               const game::data::FormationGetAllGetRequest&);
game::data::FormationSetPostDefaultResponse SetFormation(Visit& visit,
                                                         const game::data::FormationSetPostRequest& request);

}  // namespace server
