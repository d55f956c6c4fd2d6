#pragma once

#include "data/requests/MarketplaceRequests.h"
#include "remote/frame/PictureBookResponse.h"

// Purchases and passes.
namespace game::remote {

using ShopPreparePurchasePostDefaultModel = data::ShopPreparePurchasePostDefaultResponse;
using IShopPreparePurchasePostDefaultModel = ShopPreparePurchasePostDefaultModel;

using ShopPurchasePostDefaultModel = data::ShopPurchasePostDefaultResponse;
using IShopPurchasePostDefaultModel = ShopPurchasePostDefaultModel;

struct ShopPurchaseWithResourcePostDefaultModel {
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::Shop> Shops;
    int AddPresentNum = 0;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    std::optional<data::UserQuickDig> UserQuickDig;
};
using IShopPurchaseWithResourcePostDefaultModel = ShopPurchaseWithResourcePostDefaultModel;

struct ShopPurchaseAdPostDefaultModel {
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::Shop> Shops;
    std::string OprProductId;
    int AddPresentNum = 0;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    std::optional<data::UserQuickDig> UserQuickDig;
};
using IShopPurchaseAdPostDefaultModel = ShopPurchaseAdPostDefaultModel;

using ShopPurchaseInventoryPostDefaultModel = data::ShopPurchaseInventoryPostDefaultResponse;
using IShopPurchaseInventoryPostDefaultModel = ShopPurchaseInventoryPostDefaultModel;

struct ShopFundPassReceivePostDefaultModel : IPictureBookResponseModel {
    int AddPresentNum = 0;
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
};
using IShopFundPassReceivePostDefaultModel = ShopFundPassReceivePostDefaultModel;

using ShopFundPassReceiveRewardPostDefaultModel = data::ShopFundPassReceiveRewardPostDefaultResponse;
using IShopFundPassReceiveRewardPostDefaultModel = ShopFundPassReceiveRewardPostDefaultModel;

using TradePurchasePostDefaultModel = data::TradePurchasePostDefaultResponse;
using ITradePurchasePostDefaultModel = TradePurchasePostDefaultModel;

}  // namespace game::remote
