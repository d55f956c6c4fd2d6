/*
 * Passes the gacha, shop and trade message types to RECORDS from one source file, so the three
 * groups share a single list.
 */
#include "data/requests/MarketplaceRequests.h"

#include "platform/record/Records.h"

namespace game::data {

// Each group names its requests before its responses. The types must be declared by the header
// above, and the call has to stay inside game::data for their short names to be found.
RECORDS(GachaDrawPostRequest, GachaListGetRequest, GachaRateInfoPostRequest, GachaSelectCharacterPostRequest,
        GachaDrawPostDefaultResponse, GachaListGetDefaultResponse, GachaRateInfoPostDefaultResponse,
        ShopFundPassReceivePostRequest, ShopFundPassReceiveRewardPostRequest,
        ShopFundRankUpPassReceivePostRequest, ShopPreparePurchasePostRequest, ShopPurchaseAdPostRequest,
        ShopPurchaseInventoryPostRequest, ShopPurchasePostRequest, ShopPurchaseWithResourcePostRequest,
        ShopFundPassReceivePostDefaultResponse, ShopFundPassReceiveRewardPostDefaultResponse,
        ShopFundRankUpPassReceivePostDefaultResponse, ShopPreparePurchasePostDefaultResponse,
        ShopPurchaseAdPostDefaultResponse, ShopPurchaseInventoryPostDefaultResponse,
        ShopPurchasePostDefaultResponse, ShopPurchaseWithResourcePostDefaultResponse,
        TradePurchasePostRequest, TradePurchasePostDefaultResponse)

}  // namespace game::data
