/*
 * Declares the shop, trade and advertisement requests as three classes without data members. Each
 * request is a virtual method that returns a task for its own result, so a subclass can stand in
 * for the network. Tokens are optional, and the defaults belong to the static type through which a
 * method is called.
 */
#pragma once

#include "remote/economy/ShopModels.h"
#include "remote/frame/RemoteLogic.h"

namespace game::remote {

class ShopRemoteLogic : public Object {
public:
    // A purchase in the platform's store: allowed by the first request, confirmed with its receipt by the
    // second.
    virtual Task<ShopPreparePurchasePostDefaultModel> ShopPreparePurchasePost(std::string oprProductId,
                                                                              CancellationToken token = {});
    // The caller passes on the receipt and the price texts from the store. The result also tells
    // whether the purchase was a sandbox one and whether it was a first payment.
    virtual Task<ShopPurchasePostDefaultModel> ShopPurchasePost(std::string receipt, std::string productId,
                                                                std::string currencyCode, std::string price,
                                                                std::string rawPriceString,
                                                                CancellationToken token = {});

    virtual Task<ShopPurchaseWithResourcePostDefaultModel> ShopPurchaseWithResourcePost(
        std::string oprProductId, CancellationToken token = {});
    // isAdSkip is a plain bool here, so the caller has to decide; the gacha draw by advertisement
    // lets it stay unset.
    virtual Task<ShopPurchaseAdPostDefaultModel> ShopPurchaseAdPost(std::string shopProductId,
                                                                    std::string verificationId,
                                                                    std::string verificationDigest,
                                                                    bool isAdSkip,
                                                                    CancellationToken token = {});
    virtual Task<ShopPurchaseInventoryPostDefaultModel> ShopPurchaseInventoryExtensionPost(
        data::EnumPurchaseInventoryType purchaseInventoryType, CancellationToken token = {});
    virtual Task<ShopFundPassReceivePostDefaultModel> ShopFundPassReceivePost(
        std::string fundPassId, std::vector<std::string> fundPassLevelRewardIds,
        CancellationToken token = {});
    // Returns the same model as ShopFundPassReceivePost, so the code that shows the rewards can
    // serve both.
    virtual Task<ShopFundPassReceivePostDefaultModel> ShopFundRankUpPassReceivePost(
        std::string fundPassId, std::vector<std::string> fundPassLevelRewardIds,
        CancellationToken token = {});
    virtual Task<ShopFundPassReceiveRewardPostDefaultModel> ShopFundPassReceiveRewardPost(
        CancellationToken token = {});
};
using IShopRemoteLogic = ShopRemoteLogic;

// Items for other items.
class TradeRemoteLogic : public Object {
public:
    virtual Task<TradePurchasePostDefaultModel> TradePurchasePost(std::string oprTradeProductId,
                                                                  CancellationToken token = {});
};

// Tells the server that a rewarded advertisement is about to be shown.
class IaaRemoteLogic : public Object {
public:
    // Yields no value, so awaiting it serves only to learn that the request has finished.
    virtual Task<> IaaReadStartPost(CancellationToken token = {});
};

}  // namespace game::remote
