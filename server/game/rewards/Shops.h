#pragma once

#include "data/requests/MarketplaceRequests.h"
#include "data/requests/UserRequests.h"
#include "server/game/Visit.h"

// What the sample world sells. The server remembers what each player has bought, and refuses what he can't
// pay or has had often enough.
namespace server {

std::vector<game::data::Shop> ShopsFor(const Visit& visit);
std::vector<game::data::Trade> TradesFor(const Visit& visit);
// What the player's passes give on each day, up to today.
void SendPassGifts(Visit& visit);

game::data::ShopPurchaseWithResourcePostDefaultResponse BuyWithResource(
    Visit& visit, const game::data::ShopPurchaseWithResourcePostRequest& request);
game::data::ShopPurchaseAdPostDefaultResponse BuyWithAd(Visit& visit,
                                                        const game::data::ShopPurchaseAdPostRequest& request);
// A purchase in the device's store: allowed before, granted with its receipt.
game::data::ShopPreparePurchasePostDefaultResponse PreparePurchase(
    Visit& visit, const game::data::ShopPreparePurchasePostRequest& request);
// Diamonds that were paid for, and how many of each purchase are left: the oldest are spent first.
game::data::UserStoreProductHistoriesGetDefaultResponse GetStoreHistory(
    Visit& visit, const game::data::UserStoreProductHistoriesGetRequest& request);
game::data::ShopPurchasePostDefaultResponse BuyInStore(Visit& visit,
                                                       const game::data::ShopPurchasePostRequest& request);
game::data::ShopPurchaseInventoryPostDefaultResponse ExtendInventory(
    Visit& visit, const game::data::ShopPurchaseInventoryPostRequest& request);
game::data::TradePurchasePostDefaultResponse Trade(Visit& visit,
                                                   const game::data::TradePurchasePostRequest& request);

}  // namespace server
