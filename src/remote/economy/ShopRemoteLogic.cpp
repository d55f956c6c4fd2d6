/*
 * Sends shop, trade and advertisement requests and maps their responses to models. Each public
 * method moves its arguments into a request, starts the call on the matching net API and hands it
 * to Ask, in most cases with a mapper function. The mappers take the response by value, so they
 * may move strings and lists out of it instead of copying them. Nothing is remembered between
 * requests, so the order of a store purchase, prepare first and then confirm, is up to the caller.
 */
#include "remote/economy/ShopRemoteLogic.h"

#include "data/requests/NoticeRequests.h"
#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

struct ShopMapper {
    static ShopPreparePurchasePostDefaultModel MapShopPreparePurchasePostDefaultResponse(
        data::ShopPreparePurchasePostDefaultResponse from) {
        return {.UserStoreAllowance = std::move(from.UserStoreAllowance)};
    }
    // Plain numbers and flags are copied, and the heavier fields are moved. Initializing with
    // braces also forbids narrowing, so a response count widened to 64 bits would be rejected here
    // rather than silently cut to int.
    static ShopPurchasePostDefaultModel MapShopPurchasePostDefaultResponse(
        data::ShopPurchasePostDefaultResponse from) {
        return {.UserParameter = std::move(from.UserParameter),
                .Shops = std::move(from.Shops),
                .OprProductId = std::move(from.OprProductId),
                .AddPresentNum = from.AddPresentNum,
                .DisplayObtainInfos = std::move(from.DisplayObtainInfos),
                .IsSandbox = from.IsSandbox,
                .IsFirstPay = from.IsFirstPay,
                .UserFundPasses = std::move(from.UserFundPasses),
                .UserQuickDig = std::move(from.UserQuickDig)};
    }
    static ShopPurchaseWithResourcePostDefaultModel MapShopPurchaseWithResourcePostDefaultResponse(
        data::ShopPurchaseWithResourcePostDefaultResponse from) {
        return {.UserParameter = std::move(from.UserParameter),
                .Shops = std::move(from.Shops),
                .AddPresentNum = from.AddPresentNum,
                .DisplayObtainInfos = std::move(from.DisplayObtainInfos)};
    }
    // The response calls the id OprShopProductId while the model calls it OprProductId. This is
    // the place where the two names meet, so callers can read the id under the same name as after
    // a store purchase.
    static ShopPurchaseAdPostDefaultModel MapShopPurchaseAdPostDefaultResponse(
        data::ShopPurchaseAdPostDefaultResponse from) {
        return {.UserParameter = std::move(from.UserParameter),
                .Shops = std::move(from.Shops),
                .OprProductId = std::move(from.OprShopProductId),
                .AddPresentNum = from.AddPresentNum,
                .DisplayObtainInfos = std::move(from.DisplayObtainInfos)};
    }
    static ShopPurchaseInventoryPostDefaultModel MapShopPurchaseInventoryPostDefaultResponse(
        data::ShopPurchaseInventoryPostDefaultResponse from) {
        return {.UserParameter = std::move(from.UserParameter)};
    }
    // Passes its own by-value copy of the response to MapRewards as an lvalue. MapRewards empties
    // that copy, which is harmless because the copy ends with this function.
    static ShopFundPassReceivePostDefaultModel MapShopFundPassReceivePostDefaultResponse(
        data::ShopFundPassReceivePostDefaultResponse from) {
        return MapRewards(from, from.UserFundPasses);
    }
    // The rank-up response names its fund pass in the singular, unlike the ordinary one. That
    // difference is why the pass is a separate argument of MapRewards.
    static ShopFundPassReceivePostDefaultModel MapShopFundRankUpPassReceivePostDefaultResponse(
        data::ShopFundRankUpPassReceivePostDefaultResponse from) {
        return MapRewards(from, from.UserFundPass);
    }
    // A template because the two responses are different types that share the reward field names.
    // Both parameters are non-const references: the moves below take the contents out of the
    // caller's response, so the caller must not use those fields afterwards. A response type that
    // lacks one of the names fails to compile when it is used here.
    template <class Response, class FundPasses>
    static ShopFundPassReceivePostDefaultModel MapRewards(Response& from, FundPasses& fundPasses) {
        // The fund pass is not moved or copied into a model field. It goes to WithPictureBook
        // along with the response, which supplies the picture-book base that the initializers
        // cannot name.
        return WithPictureBook(
            ShopFundPassReceivePostDefaultModel{.AddPresentNum = from.AddPresentNum,
                                                .UserParameter = std::move(from.UserParameter),
                                                .UserCharacters = std::move(from.UserCharacters),
                                                .UserOrnaments = std::move(from.UserOrnaments),
                                                .UserItems = std::move(from.UserItems),
                                                .DisplayObtainInfos = std::move(from.DisplayObtainInfos)},
            from, fundPasses);
    }
    // Does not go through MapRewards, because this result has no picture-book base and keeps the
    // fund passes as a field of its own.
    static ShopFundPassReceiveRewardPostDefaultModel MapShopFundPassReceiveRewardPostDefaultResponse(
        data::ShopFundPassReceiveRewardPostDefaultResponse from) {
        return {.AddPresentNum = from.AddPresentNum, .UserFundPasses = std::move(from.UserFundPasses)};
    }
};

// Kept apart from ShopMapper, as trades have their own API and their own remote logic class. The
// result carries a single optional item, not a list.
struct TradeMapper {
    static TradePurchasePostDefaultModel MapTradePurchasePostDefaultResponse(
        data::TradePurchasePostDefaultResponse from) {
        return {.UserParameter = std::move(from.UserParameter),
                .Trades = std::move(from.Trades),
                .AddPresentNum = from.AddPresentNum,
                .DisplayObtainInfos = std::move(from.DisplayObtainInfos),
                .UserItem = std::move(from.UserItem)};
    }
};

}  // namespace

Task<ShopPreparePurchasePostDefaultModel> ShopRemoteLogic::ShopPreparePurchasePost(std::string oprProductId,
                                                                                   CancellationToken token) {
    return Ask(net::ShopApi().ShopPreparePurchasePost({.OprProductId = std::move(oprProductId)}, {}, token),
               ShopMapper::MapShopPreparePurchasePostDefaultResponse);
}
// Several neighbouring parameters are strings, so swapped arguments still compile. Check the order
// at each call: the currency code comes before the price here, although the request lists it last.
Task<ShopPurchasePostDefaultModel> ShopRemoteLogic::ShopPurchasePost(
    std::string receipt, std::string productId, std::string currencyCode, std::string price,
    std::string rawPriceString, CancellationToken token) {
    // The initializers follow the declaration order of the request type, which C++ demands, and
    // not the order of the parameters. Naming the fields keeps the two orders from being mixed up.
    // The price stays text all the way, so no rounding happens here.
    return Ask(net::ShopApi().ShopPurchasePost({.Receipt = std::move(receipt),
                                                .ProductId = std::move(productId),
                                                .Price = std::move(price),
                                                .RawPriceString = std::move(rawPriceString),
                                                .CurrencyCode = std::move(currencyCode)},
                                               {}, token),
               ShopMapper::MapShopPurchasePostDefaultResponse);
}
// Needs one request and no receipt, unlike a purchase in the platform's store.
Task<ShopPurchaseWithResourcePostDefaultModel> ShopRemoteLogic::ShopPurchaseWithResourcePost(
    std::string oprProductId, CancellationToken token) {
    return Ask(
        net::ShopApi().ShopPurchaseWithResourcePost({.OprProductId = std::move(oprProductId)}, {}, token),
        ShopMapper::MapShopPurchaseWithResourcePostDefaultResponse);
}
// The id and digest of the verification are forwarded as given, with no check on this side.
// isAdSkip reaches the server as AdSkipped.
Task<ShopPurchaseAdPostDefaultModel> ShopRemoteLogic::ShopPurchaseAdPost(std::string shopProductId,
                                                                         std::string verificationId,
                                                                         std::string verificationDigest,
                                                                         bool isAdSkip,
                                                                         CancellationToken token) {
    return Ask(net::ShopApi().ShopPurchaseAdPost({.ShopProductId = std::move(shopProductId),
                                                  .VerificationId = std::move(verificationId),
                                                  .VerificationDigest = std::move(verificationDigest),
                                                  .AdSkipped = isAdSkip},
                                                 {}, token),
               ShopMapper::MapShopPurchaseAdPostDefaultResponse);
}
// The API method has no "Extension" in its name, so search for ShopPurchaseInventoryPost to find
// the request that is sent.
Task<ShopPurchaseInventoryPostDefaultModel> ShopRemoteLogic::ShopPurchaseInventoryExtensionPost(
    data::EnumPurchaseInventoryType purchaseInventoryType, CancellationToken token) {
    return Ask(net::ShopApi().ShopPurchaseInventoryPost({.Type = purchaseInventoryType}, {}, token),
               ShopMapper::MapShopPurchaseInventoryPostDefaultResponse);
}
Task<ShopFundPassReceivePostDefaultModel> ShopRemoteLogic::ShopFundPassReceivePost(
    std::string fundPassId, std::vector<std::string> fundPassLevelRewardIds, CancellationToken token) {
    return Ask(
        net::ShopApi().ShopFundPassReceivePost({.FundPassId = std::move(fundPassId),
                                                .FundPassLevelRewardIds = std::move(fundPassLevelRewardIds)},
                                               {}, token),
        ShopMapper::MapShopFundPassReceivePostDefaultResponse);
}
// Takes the same arguments and gives the same model as ShopFundPassReceivePost, but calls another
// endpoint with its own response type. The mapper has to be the rank-up one, since the other does
// not accept this response.
Task<ShopFundPassReceivePostDefaultModel> ShopRemoteLogic::ShopFundRankUpPassReceivePost(
    std::string fundPassId, std::vector<std::string> fundPassLevelRewardIds, CancellationToken token) {
    return Ask(net::ShopApi().ShopFundRankUpPassReceivePost(
                   {.FundPassId = std::move(fundPassId),
                    .FundPassLevelRewardIds = std::move(fundPassLevelRewardIds)},
                   {}, token),
               ShopMapper::MapShopFundRankUpPassReceivePostDefaultResponse);
}
// The request is empty: the caller names no pass and no reward, so it cannot narrow down what is
// received.
Task<ShopFundPassReceiveRewardPostDefaultModel> ShopRemoteLogic::ShopFundPassReceiveRewardPost(
    CancellationToken token) {
    return Ask(net::ShopApi().ShopFundPassReceiveRewardPost({}, {}, token),
               ShopMapper::MapShopFundPassReceiveRewardPostDefaultResponse);
}
Task<TradePurchasePostDefaultModel> TradeRemoteLogic::TradePurchasePost(std::string oprTradeProductId,
                                                                        CancellationToken token) {
    return Ask(
        net::TradeApi().TradePurchasePost({.OprTradeProductId = std::move(oprTradeProductId)}, {}, token),
        TradeMapper::MapTradePurchasePostDefaultResponse);
}
// Passes no mapper to Ask, so the task yields no value. The caller learns only how the request
// ended.
Task<> IaaRemoteLogic::IaaReadStartPost(CancellationToken token) {
    return Ask(net::IaaApi().IaaReadStartPost({}, {}, token));
}

}  // namespace game::remote
