/*
 * Describes what a player can buy, trade for or draw, as nested values: a Shop holds products with
 * their items, passes and perhaps a banner, a Trade holds products with items, and a Gacha holds
 * buttons and perhaps a vignette. The small methods answer from the stored fields and change
 * nothing, so their answers follow the fields. For products and trades, ActualEndAtOffset puts a
 * recurring end before the regular one. GachaDrawResult stands apart as the outcome of a draw.
 * Structs held in an optional are defined ahead of their owner, since optional needs a complete
 * type.
 */
#pragma once

#include "data/records/DungeonPlay.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"

// What shops, trades and gachas offer.
namespace game::data {

struct ShopProductItem {
    std::optional<EnumItemType> ItemType;
    std::optional<EnumBannerIconBadgeType> BadgeType;
    std::string ShopProductId;
    std::string ItemId;
    int ItemNum = 0;
    std::string GachaId;
    std::string GachaName;
    std::string GachaInfoUrl;
    std::string VignetteDeliveryParameterId;
    // Absent means that no priority was given, which is not the same as priority 0.
    std::optional<int> BannerIconPriority;
    FIELDS(ShopProductItem, ItemType, BadgeType, ShopProductId, ItemId, ItemNum, GachaId, GachaName,
           GachaInfoUrl, VignetteDeliveryParameterId, BannerIconPriority)
};

// Has the fields of ShopProductItem, but belongs to a pass instead of a product and adds the Day.
struct ShopProductPassItem {
    std::optional<EnumItemType> ItemType;
    std::optional<EnumBannerIconBadgeType> BadgeType;
    std::string ShopProductPassId;
    int Day = 0;
    std::string ItemId;
    int ItemNum = 0;
    std::string GachaId;
    std::string GachaName;
    std::string GachaInfoUrl;
    std::string VignetteDeliveryParameterId;
    std::optional<int> BannerIconPriority;
    FIELDS(ShopProductPassItem, ItemType, BadgeType, ShopProductPassId, Day, ItemId, ItemNum, GachaId,
           GachaName, GachaInfoUrl, VignetteDeliveryParameterId, BannerIconPriority)
};

struct ShopProductPass {
    std::string ShopProductId;
    int Days = 0;
    int RepurchasableDays = 0;
    std::optional<DateTime> RepurchasableAt;
    std::vector<ShopProductPassItem> ShopProductPassItems;
    // These four flags are independent and can be set together; the methods below settle how the
    // two ad skip flags combine.
    bool IsAdSkipPass = false;
    bool IsEternalAdSkipPass = false;
    bool IsEternalPass = false;
    bool IsQuickDigPass = false;

    // The eternal flag wins: a pass with both flags set is not counted here but by
    // IsValidEternalAdSkipPass. Days plays no part in it.
    bool IsValidThirtyDaysAdSkipPass() const { return IsAdSkipPass && !IsEternalAdSkipPass; }
    bool IsValidEternalAdSkipPass() const { return IsEternalAdSkipPass; }
    // True exactly when one of the two methods above is true; those two never hold together.
    bool IsValidAddSkipPass() const { return IsAdSkipPass || IsEternalAdSkipPass; }
    // Stays optional, so callers must handle a pass without such a date.
    std::optional<DateTimeOffset> RepurchasableAtOffset() const { return Utc(RepurchasableAt); }
    FIELDS(ShopProductPass, ShopProductId, Days, RepurchasableDays, RepurchasableAt, ShopProductPassItems,
           IsAdSkipPass, IsEternalAdSkipPass, IsEternalPass, IsQuickDigPass)
};

// One banner with its own item and gacha references, which ShopProduct holds as an optional part.
// The product also has a BannerUrl and BannerGroup of its own, and nothing here keeps the two sets
// alike.
struct ShopProductBanner {
    std::optional<EnumBannerType> BannerType;
    std::optional<EnumBannerEffectType> BannerEffectType;
    std::optional<EnumItemType> ItemType;
    std::string Id;
    std::string BannerUrl;
    int FrameType = 0;
    std::string FrameId;
    std::string FrameTextId;
    std::string ItemId;
    std::string VignetteDeliveryParameterId;
    std::string GachaId;
    std::string GachaName;
    std::string GachaInfoUrl;
    int BannerGroup = 0;
    FIELDS(ShopProductBanner, BannerType, BannerEffectType, ItemType, Id, BannerUrl, FrameType, FrameId,
           FrameTextId, ItemId, VignetteDeliveryParameterId, GachaId, GachaName, GachaInfoUrl, BannerGroup)
};

struct ShopProduct {
    std::optional<EnumConditionSaleType> ConditionSaleType;  // when it is offered
    std::optional<EnumLimitSaleType> LimitSaleType;          // how often it can be bought
    std::optional<EnumCostType> CostType;
    std::optional<EnumItemType> FeatureItemType;
    std::optional<EnumShopProductSection> Section;
    std::string Id;
    std::string ShopId;
    std::string MstStoreProductId;
    int DisplayPriority = 0;
    int PaidAmount = 0;
    int PurchasableAmount = 0;
    DateTime StartAt;
    // The regular end. Use ActualEndAtOffset to learn when the offer really ends, as a recurring
    // end can take its place.
    DateTime EndAt;
    std::string ConditionSaleValue;
    int LimitSaleDateValue = 0;
    int LimitSaleAmountValue = 0;
    int CostValue = 0;
    std::string NameTextId;
    // Written with data:: because the member bears the name of its type; the ShopProductPass
    // method below needs it for the same reason.
    std::optional<data::ShopProductBanner> ShopProductBanner;
    std::string BannerUrl;
    int BannerFrameType = 0;
    int BannerGroup = 0;
    std::string InfoUrl;
    std::string RecommendGroup;
    int RecommendPriority = 0;
    std::vector<ShopProductItem> ShopProductItems;
    // Decides whether the product is a pass at all: IsPass is true as soon as this holds one
    // entry.
    std::vector<data::ShopProductPass> ShopProductPasses;
    int PurchaseCount = 0;
    std::string ProductId;  // in the store
    bool IsDisplayWorldMapTimer = false;
    std::optional<DateTime> ClosedAt;
    bool IsDisplayWorldMapProduct = false;
    std::string FeatureItemId;
    std::string FeatureItemVignetteDeliveryParameterId;
    std::optional<DateTime> AppearPatternEndDate;
    // When present, it replaces EndAt in ActualEndAtOffset.
    std::optional<DateTime> RecurringEndDate;

    // Left out of FIELDS, so client code has to set it. IsInventoryExtension depends on its
    // presence alone, whatever the value.
    std::optional<EnumPurchaseInventoryType> PurchaseInventoryType;  // the client's own

    bool IsPass() const { return !ShopProductPasses.empty(); }
    // Gives the first pass and ignores further ones, or nullptr if there are none. The pointer
    // leads into ShopProductPasses, so do not keep it beyond the product's life or across changes
    // to that vector.
    const data::ShopProductPass* ShopProductPass() const {
        return IsPass() ? &ShopProductPasses.front() : nullptr;
    }
    bool IsInventoryExtension() const { return PurchaseInventoryType.has_value(); }
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    // This and the two optional dates below stay optional, so check the result before comparing it
    // with a time.
    std::optional<DateTimeOffset> ClosedAtOffset() const { return Utc(ClosedAt); }
    std::optional<DateTimeOffset> AppearPatternEndDateOffset() const { return Utc(AppearPatternEndDate); }
    std::optional<DateTimeOffset> RecurringEndDateOffset() const { return Utc(RecurringEndDate); }
    // The recurring end wins even when it comes first: with EndAt on day 30 and RecurringEndDate
    // on day 10, the result is day 10. Without a recurring end it is the same as EndAtOffset.
    DateTimeOffset ActualEndAtOffset() const { return Utc(RecurringEndDate.value_or(EndAt)); }
    std::string InfoUrlWithSuffix() const;  // in the player's language

    FIELDS(ShopProduct, ConditionSaleType, LimitSaleType, CostType, FeatureItemType, Section, Id, ShopId,
           MstStoreProductId, DisplayPriority, PaidAmount, PurchasableAmount, StartAt, EndAt,
           ConditionSaleValue, LimitSaleDateValue, LimitSaleAmountValue, CostValue, NameTextId,
           ShopProductBanner, BannerUrl, BannerFrameType, BannerGroup, InfoUrl, RecommendGroup,
           RecommendPriority, ShopProductItems, ShopProductPasses, PurchaseCount, ProductId,
           IsDisplayWorldMapTimer, ClosedAt, IsDisplayWorldMapProduct, FeatureItemId,
           FeatureItemVignetteDeliveryParameterId, AppearPatternEndDate, RecurringEndDate)
};

struct Shop {
    std::optional<EnumShopCategoryType> ShopCategoryType;
    std::string Id;
    std::string NameTextId;
    // Kept in the order in which they were put in; nothing here sorts them by DisplayPriority.
    std::vector<ShopProduct> ShopProducts;
    FIELDS(Shop, ShopCategoryType, Id, NameTextId, ShopProducts)
};

struct ShopAgeLimit {
    std::optional<EnumAgeLimitType> AgeLimitType;
    // Absent and 0 are different values here, so test for presence before comparing a price with
    // it.
    std::optional<int> LimitMonthlyPrice;
    std::string Id;
    FIELDS(ShopAgeLimit, AgeLimitType, LimitMonthlyPrice, Id)
};

struct SalesAmountBonuses {
    std::string Id;
    int64_t ReleaseKey = 0;
    int Rank = 0;
    float Bonus = 0;
    FIELDS(SalesAmountBonuses, Id, ReleaseKey, Rank, Bonus)
};

struct StaminaItem {
    std::string ItemId;
    int RecoverValue = 0;
    FIELDS(StaminaItem, ItemId, RecoverValue)
};

// Like ShopProductItem, but without a badge type or an icon priority.
struct TradeProductItem {
    std::optional<EnumItemType> ItemType;
    std::string TradeProductId;
    std::string ItemId;
    int ItemNum = 0;
    std::string GachaId;
    std::string GachaName;
    std::string GachaInfoUrl;
    std::string VignetteDeliveryParameterId;
    FIELDS(TradeProductItem, ItemType, TradeProductId, ItemId, ItemNum, GachaId, GachaName, GachaInfoUrl,
           VignetteDeliveryParameterId)
};

// Refers to its trade by TradeId and has no field for an id of its own.
struct TradeProduct {
    std::string TradeId;
    std::string NameTextId;
    int DisplayPriority = 0;
    int PurchasableAmount = 0;
    // The cost is an item id and an amount, where ShopProduct has a cost type and an amount.
    std::string CostItemId;
    int CostValue = 0;
    std::string BannerUrl;
    int BannerFrameType = 0;
    int BannerGroup = 0;
    int PurchaseCount = 0;
    std::vector<TradeProductItem> TradeProductItems;
    FIELDS(TradeProduct, TradeId, NameTextId, DisplayPriority, PurchasableAmount, CostItemId, CostValue,
           BannerUrl, BannerFrameType, BannerGroup, PurchaseCount, TradeProductItems)
};

struct Trade {
    std::optional<EnumTradeResetType> TradeResetType;
    std::string Id;
    std::string NameTextId;
    std::string IconKey;
    int Priority = 0;
    DateTime StartAt;
    DateTime EndAt;
    bool IsHideWithoutItem = false;
    int TradeResetValue = 0;
    std::optional<DateTime> NextResetAt;
    // Held by value, so copying a Trade copies its products and their items too.
    std::vector<TradeProduct> TradeProducts;
    std::optional<DateTime> RecurringEndDate;

    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    // Has no value for a trade without a next reset, so a countdown needs a check first.
    std::optional<DateTimeOffset> NextResetAtOffset() const { return Utc(NextResetAt); }
    std::optional<DateTimeOffset> RecurringEndDateOffset() const { return Utc(RecurringEndDate); }
    // Follows the same rule as ShopProduct. Comparing with EndAtOffset instead would overlook a
    // recurring end.
    DateTimeOffset ActualEndAtOffset() const { return Utc(RecurringEndDate.value_or(EndAt)); }
    FIELDS(Trade, TradeResetType, Id, NameTextId, IconKey, Priority, StartAt, EndAt, IsHideWithoutItem,
           TradeResetValue, NextResetAt, TradeProducts, RecurringEndDate)
};

struct GachaButton {
    std::optional<EnumGachaCostType> CostType;
    std::optional<EnumGachaButtonPosition> ButtonPosition;
    std::optional<EnumGachaPolicyType> PolicyType;
    std::string GachaButtonId;
    std::string GachaId;
    int DrawCount = 0;
    std::string CostId;
    int CostNum = 0;
    bool UseGeneralTicket = false;
    std::string PolicyValue;
    std::optional<int> LimitPlayCount;
    int PlayCount = 0;
    bool IsDrawBadge = false;

    // An absent limit, 0 and negative numbers all mean no limit, while 3 means there is one. It
    // does not tell whether the limit is reached, as PlayCount is not looked at.
    bool HasLimit() const { return LimitPlayCount && *LimitPlayCount > 0; }
    // Goes by CostType, not by CostNum, so a cost of 0 alone does not make a button free. With no
    // CostType, both this and IsAd are false.
    bool IsFree() const { return CostType == EnumGachaCostType::Free; }
    bool IsAd() const { return CostType == EnumGachaCostType::Ad; }
    FIELDS(GachaButton, CostType, ButtonPosition, PolicyType, GachaButtonId, GachaId, DrawCount, CostId,
           CostNum, UseGeneralTicket, PolicyValue, LimitPlayCount, PlayCount, IsDrawBadge)
};

// Keeps type and element as plain numbers; the Enum methods cast them on request, while
// DioramaPickupUniqueId uses the number of the type as it is.
struct GachaVignetteItem {
    int VignetteItemType = 0;
    std::string VignetteItemId;
    int VignetteItemRank = 0;
    int VignetteItemLevel = 0;
    std::optional<int> VignetteItemElement;
    int DioramaHoleId = 0;
    std::string Direction;

    // Tells a missing element from a stored 0, which EnumVignetteItemElement cannot do.
    bool HasSettingElement() const { return VignetteItemElement.has_value(); }
    EnumElementType EnumVignetteItemElement() const {
        // A missing element becomes the enum value for 0, so ask HasSettingElement first where the
        // difference matters.
        return static_cast<EnumElementType>(VignetteItemElement.value_or(0));
    }
    data::EnumVignetteItemType EnumVignetteItemType() const {
        // The cast checks no range: a number without a matching enumerator passes through, so a
        // switch over the result needs a default.
        return static_cast<data::EnumVignetteItemType>(VignetteItemType);
    }
    // Joins type, id, rank and level; two items alike in these four get the same id.
    std::string DioramaPickupUniqueId() const;
    FIELDS(GachaVignetteItem, VignetteItemType, VignetteItemId, VignetteItemRank, VignetteItemLevel,
           VignetteItemElement, DioramaHoleId, Direction)
};

struct GachaVignette {
    std::string DioramaId;
    std::vector<GachaVignetteItem> VignetteItems;
    FIELDS(GachaVignette, DioramaId, VignetteItems)
};

// A gacha with its texts, artwork, buttons and period. It has no recurring end, so EndAt is the
// end to go by, unlike in ShopProduct and Trade.
struct Gacha {
    std::string GachaId;
    std::string Name;
    std::string BannerFrameUrl;
    std::string Description;
    int Priority = 0;
    DateTime StartAt;
    DateTime EndAt;
    // Absent for a gacha without a vignette, so check it before reaching for its items.
    std::optional<GachaVignette> Vignette;
    std::string BackgroundAssetName;
    std::string EffectAssetName;
    std::string CutInCharacterId;
    std::string ItemBannerUrl;
    std::string LogoUrl;
    std::string GachaInfoUrl;
    std::vector<GachaButton> GachaButtons;
    bool EnableMileage = false;
    bool IsSelectable = false;
    // A separate list from the items in Vignette; nothing here ties it to IsSelectable, so check
    // both.
    std::vector<GachaVignetteItem> SelectableVignetteItems;
    int MileageMax = 0;

    // Lets code return a reference to a gacha when there is none to give; IsEmpty recognises it by
    // its empty id.
    static const Gacha Empty;
    // A gacha without an id counts as empty even if its other fields are filled.
    bool IsEmpty() const { return GachaId.empty(); }
    std::string InfoUrlWithSuffix() const;
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    FIELDS(Gacha, GachaId, Name, BannerFrameUrl, Description, Priority, StartAt, EndAt, Vignette,
           BackgroundAssetName, EffectAssetName, CutInCharacterId, ItemBannerUrl, LogoUrl, GachaInfoUrl,
           GachaButtons, EnableMileage, IsSelectable, SelectableVignetteItems, MileageMax)
};

// Every part that can be obtained is optional, so test each before reading it. The main result and
// the bonus ornament have their own new flag and their own display info, which must not be mixed
// up.
struct GachaDrawResult {
    std::optional<EnumItemType> ItemType;
    std::optional<data::UserCharacter> UserCharacter;
    std::optional<data::UserOrnament> UserOrnament;
    std::optional<data::UserOrnament> BonusUserOrnament;
    std::optional<data::UserItem> UserItem;
    bool IsNew = false;
    bool IsNewBonusOrnament = false;
    std::optional<data::DisplayObtainInfo> DisplayObtainInfo;
    std::optional<data::DisplayObtainInfo> BonusDisplayObtainInfo;
    FIELDS(GachaDrawResult, ItemType, UserCharacter, UserOrnament, BonusUserOrnament, UserItem, IsNew,
           IsNewBonusOrnament, DisplayObtainInfo, BonusDisplayObtainInfo)
};

}  // namespace game::data
