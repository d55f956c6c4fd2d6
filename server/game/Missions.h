#pragma once

#include "data/requests/MissionRequests.h"
#include "server/game/Visit.h"

namespace server {

game::data::MissionListGetDefaultResponse GetMissions(Visit& visit,
                                                      const game::data::MissionListGetRequest& request);
game::data::MissionReceivePostDefaultResponse ReceiveMissions(
    Visit& visit, const game::data::MissionReceivePostRequest& request);

}  // namespace server
