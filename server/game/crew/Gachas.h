#pragma once

#include "data/requests/MarketplaceRequests.h"
#include "net/api/Endpoints.h"
#include "server/game/Visit.h"

// Shells with somebody in them. Who comes out is decided by the odds of each gacha.
namespace server {

game::data::GachaListGetDefaultResponse GetGachas(Visit& visit, const game::data::GachaListGetRequest&);
game::data::GachaDrawPostDefaultResponse DrawGacha(Visit& visit,
                                                   const game::data::GachaDrawPostRequest& request);
game::data::GachaRateInfoPostDefaultResponse GetOdds(Visit& visit,
                                                     const game::data::GachaRateInfoPostRequest& request);
bool HasFreeShell(Visit& visit);  // today's isn't opened yet
game::data::EmptyResponse ChooseFeatured(Visit& visit,
                                         const game::data::GachaSelectCharacterPostRequest& request);

}  // namespace server
