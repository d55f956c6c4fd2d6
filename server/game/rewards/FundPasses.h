#pragma once

#include "data/records/Notices.h"
#include "data/requests/MarketplaceRequests.h"
#include "server/game/Visit.h"

// Passes whose levels give something, and more to who has bought them. The daily one grows by a day for each
// day since the player began it, and begins anew when it is over.
namespace server {

std::vector<game::data::UserFundPass> FundPassesFor(Visit& visit);
bool HasFundPass(Visit& visit, const std::string& shopProductId);  // the one that is sold by it
void BuyFundPass(Visit& visit, const std::string& shopProductId);  // nothing when no pass is sold by it
game::data::ShopFundPassReceivePostDefaultResponse ReceiveFundPass(
    Visit& visit, const game::data::ShopFundPassReceivePostRequest& request);

}  // namespace server
