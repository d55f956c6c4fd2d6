#pragma once

#include "data/records/Times.h"
#include "data/view/DetailEntries.h"

// The counters of the marketplace, with what they sell.
namespace game::data {

struct MarketplaceGachaModel {
    std::string GachaId;
    std::string GachaInfoUrl;
    std::string GachaTitle;

    bool HasGachaInfo() const { return !GachaId.empty() && !GachaInfoUrl.empty(); }
};

// A part of what a product contains.
struct MarketplaceObtainItemEntryModel : ObtainItemEntryModel {
    std::string ShopProductId;
    MarketplaceGachaModel GachaModel;
    std::optional<int> DetailBannerIconPriority;
    std::optional<EnumBannerIconBadgeType> BadgeType;
};

enum class PriceType { None, Money, PaidDiamond, FreeDiamond, Coin, Ad, Item };

struct PriceValue {
    int64_t CostValue = 0;
    PriceType Type = PriceType::None;
    std::string ItemId;  // of a price in items
    std::string ItemIconId;
    std::string PriceForStore;  // as the store writes a price in money

    static PriceValue Create(int64_t cost, PriceType type) { return {cost, type, {}, {}, {}}; }
    static PriceValue CreateMoneyType(std::string priceForStore) {
        return {0, PriceType::Money, {}, {}, std::move(priceForStore)};
    }
    static PriceValue CreateItemCoinType(int64_t cost, PriceType type, std::string itemId,
                                         std::string itemIconId) {
        return {cost, type, std::move(itemId), std::move(itemIconId), {}};
    }
};

enum class MarketplaceType { Shop, Trade };

// A counter: a shop, or a trade that takes items.
struct MarketplaceModel {
    std::string Id;
    MarketplaceType Type = MarketplaceType::Shop;
    std::string Name;
    std::optional<EnumShopCategoryType> ShopCategoryType;
    std::string IconName;
    std::optional<DateTimeOffset> StartAt;
    std::optional<DateTimeOffset> EndAt;
    std::vector<std::string> ExpectedCostIdList;  // the items that a trade takes
    bool IsHideIfNotHaveResource = false;
    std::optional<DateTimeOffset> NextResetAt;
    int Priority = 0;

    static MarketplaceModel CreateForShop(std::string id, std::string name,
                                          EnumShopCategoryType shopCategoryType);
    static MarketplaceModel CreateForTrade(std::string id, std::string name, std::string iconName,
                                           DateTimeOffset startAt, DateTimeOffset endAt,
                                           std::vector<std::string> expectedCostIdList,
                                           bool isHideIfNotHaveResource,
                                           std::optional<DateTimeOffset> nextResetAt, int priority);
};

struct MarketplaceItemModel {
    std::string MarketplaceItemId;
    std::string Title;
    data::PriceValue PriceValue;
    EnumBannerFrameType FrameType{};
    std::vector<MarketplaceObtainItemEntryModel> Rewards;
    int RecommendPriority = 0;
    std::string RecommendGroup;
    DateTimeOffset StartDate;
    DateTimeOffset EndDate;
    EnumConditionSaleType ConditionSaleType{};
    std::string ConditionSaleValue;
    EnumLimitSaleType LimitSaleType{};
    int LimitSaleDateValue = 0;
    int LimitSaleAmountValue = 0;
    std::string BannerURL;
    std::string DetailUrl;
    int PurchasableAmount = 0;
    int PurchaseCount = 0;
    int DisplayPriority = 0;
    bool IsForceVisible = false;
    bool IsDisplayWorldMapTimer = false;
    std::optional<std::vector<MarketplaceObtainItemEntryModel>> PassItemsFirstDay;
    std::optional<std::vector<MarketplaceObtainItemEntryModel>> PassItemsEveryDay;
    std::optional<DateTimeOffset> RepurchasableAt;
    int PassDuration = 0;
    bool IsDisplayWorldMapProduct = false;
    std::optional<EnumItemType> FeatureItemType;
    std::string FeatureItemId;
    std::string FeatureItemVignetteDeliveryParameterId;
    std::string BannerFrameId;
    EnumItemType IconItemType{};
    std::string IconItemId;
    std::string IconVignetteDeliveryParameterId;
    std::string FlavorText;
    bool IsIconGachaTicket = false;
    std::string IconGachaId;
    bool IsUseSBannerToLBannerIcon = false;
    EnumBannerEffectType BannerEffectType{};
    bool IsThirtyDaysAdSkipPass = false;
    bool IsEternalAdSkipPass = false;
    bool IsEternalPass = false;
    std::optional<DateTimeOffset> AppearPatternEndDate;
    std::optional<EnumPurchaseInventoryType> PurchaseInventoryType;
    int SectionIndex = 0;

    bool IsPass() const { return PassItemsFirstDay.has_value(); }
    bool IsStoreProduct() const { return PriceValue.Type == PriceType::Money; }
    bool IsAdProduct() const { return PriceValue.Type == PriceType::Ad; }
    bool IsFreeProduct() const { return PriceValue.Type == PriceType::None; }
    bool IsFree() const { return IsFreeProduct() || IsAdProduct(); }
    bool IsInventoryExtension() const { return PurchaseInventoryType.has_value(); }
    bool IsValidAdSkipPass() const { return IsEternalAdSkipPass || IsThirtyDaysAdSkipPass; }
    bool IsLimitPeriodic() const { return LimitSaleType > EnumLimitSaleType::Once; }
    int RestPurchasableAmount() const {
        return (IsLimitPeriodic() ? LimitSaleAmountValue : PurchasableAmount) - PurchaseCount;
    }
};

// A product as this player finds it. One that can't be had now stays in sight as sold out when it comes back.
struct UserMarketplaceItemModel {
    MarketplaceItemModel MarketplaceItem;
    bool CanObtain = false;
    bool IsLimitOver = false;

    bool IsVisible() const { return CanObtain || StaysVisible(); }
    bool IsSoldOut() const { return !CanObtain && StaysVisible(); }
    bool IsFree() const { return MarketplaceItem.IsFree() && (CanObtain || !StaysVisible()); }
    bool IsInventoryExtension() const { return MarketplaceItem.IsInventoryExtension(); }
    int SectionIndex() const { return MarketplaceItem.SectionIndex; }

private:
    bool StaysVisible() const { return MarketplaceItem.IsLimitPeriodic() || MarketplaceItem.IsForceVisible; }
};

}  // namespace game::data
