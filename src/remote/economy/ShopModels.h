/*
 * Holds the results of shop, fund pass and trade requests, as plain values without behaviour. The
 * mappers in ShopRemoteLogic.cpp fill them with designated initializers, so the field order must
 * match there. Numbers and flags have defaults, so a field that a mapper leaves out reads as zero
 * or false rather than as garbage.
 */
#pragma once

#include "data/requests/MarketplaceRequests.h"
#include "remote/frame/PictureBookResponse.h"

// Purchases and passes.
namespace game::remote {

struct ShopPreparePurchasePostDefaultModel {
    std::optional<data::UserStoreAllowance> UserStoreAllowance;
};

struct ShopPurchasePostDefaultModel {
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::Shop> Shops;
    std::string OprProductId;
    int AddPresentNum = 0;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    bool IsSandbox = false;
    bool IsFirstPay = false;
    std::vector<data::UserFundPass> UserFundPasses;
    std::optional<data::UserQuickDig> UserQuickDig;
};

// Unlike the store purchase result, this one carries no product id, sandbox flag or first-payment
// flag.
struct ShopPurchaseWithResourcePostDefaultModel {
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::Shop> Shops;
    int AddPresentNum = 0;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    std::optional<data::UserQuickDig> UserQuickDig;
};

struct ShopPurchaseAdPostDefaultModel {
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::Shop> Shops;
    std::string OprProductId;
    int AddPresentNum = 0;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    std::optional<data::UserQuickDig> UserQuickDig;
};

struct ShopPurchaseInventoryPostDefaultModel {
    std::optional<data::UserParameter> UserParameter;
};

// Shared by the ordinary and the rank-up fund pass requests, so a change to its fields affects
// both mappings.
struct ShopFundPassReceivePostDefaultModel : IPictureBookResponseModel {
    int AddPresentNum = 0;
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
};

// Carries the fund passes themselves, which the result above does not expose as a field.
struct ShopFundPassReceiveRewardPostDefaultModel {
    int AddPresentNum = 0;
    std::vector<data::UserFundPass> UserFundPasses;
};

struct TradePurchasePostDefaultModel {
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::Trade> Trades;
    int AddPresentNum = 0;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    std::optional<data::UserItem> UserItem;
};

}  // namespace game::remote
