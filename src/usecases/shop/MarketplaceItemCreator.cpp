#include "usecases/shop/MarketplaceItemCreator.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "framework/localization/Localization.h"
#include "framework/settings/GameConfigParam.h"
#include "usecases/shop/ShopCoreModule.h"

namespace game::usecases {

using namespace data;

namespace {

std::string InLanguage(const std::string& path) {
    return LocalizeUtility::CreateFilePathWithLanguageSuffix(path, Localization::GetCurrentLocaleCode());
}

// When it is offered only on a condition, it may close before its time.
DateTimeOffset EndOf(const ShopProduct& product) {
    const auto condition = product.ConditionSaleType;
    const bool isUnconditional =
        condition == EnumConditionSaleType::None || condition == EnumConditionSaleType::IncreaseDiamond;
    return isUnconditional ? product.ActualEndAtOffset()
                           : product.ClosedAtOffset().value_or(product.ActualEndAtOffset());
}

const Item& RowOf(const MstItems& items, const std::string& id) {
    const auto* row = items.Get(id);
    return row ? *row : Item::Empty;
}

bool IsUsedUp(const ShopProduct& product) {
    return product.PurchasableAmount != 0 && product.PurchaseCount >= product.PurchasableAmount;
}

}  // namespace

// ---- shops

UserMarketplaceItemModel MarketplaceItemCreator::Create(const ShopProduct& product,
                                                        const ShopProductResult* result,
                                                        std::optional<EnumShopCategoryType> category,
                                                        DateTimeOffset now) const {
    MarketplaceItemModel item;
    item.MarketplaceItemId = product.Id;
    item.Title = Localization::Get(product.NameTextId);
    item.PriceValue = PriceOf(product, result);
    item.FrameType = static_cast<EnumBannerFrameType>(product.BannerFrameType);
    if (item.FrameType == EnumBannerFrameType::Medium) item.FrameType = EnumBannerFrameType::Large;
    if (!product.IsInventoryExtension()) item.Rewards = RewardsOf(product);
    item.RecommendPriority = product.RecommendPriority;
    item.RecommendGroup = product.RecommendGroup;
    item.StartDate = product.StartAtOffset();
    item.EndDate = EndOf(product);
    item.ConditionSaleType = product.ConditionSaleType.value_or(EnumConditionSaleType::None);
    item.ConditionSaleValue = product.ConditionSaleValue;
    item.LimitSaleType = product.LimitSaleType.value_or(EnumLimitSaleType::None);
    item.LimitSaleDateValue = product.LimitSaleDateValue;
    item.LimitSaleAmountValue = product.LimitSaleAmountValue;
    item.BannerURL = product.BannerUrl;
    item.DetailUrl = product.InfoUrlWithSuffix();
    item.PurchasableAmount = product.PurchasableAmount;
    item.PurchaseCount = product.PurchaseCount;
    item.DisplayPriority = product.DisplayPriority;
    item.IsDisplayWorldMapTimer = product.IsDisplayWorldMapTimer;
    item.IsDisplayWorldMapProduct = product.IsDisplayWorldMapProduct;
    item.FeatureItemType = product.FeatureItemType;
    item.FeatureItemId = product.FeatureItemId;
    item.FeatureItemVignetteDeliveryParameterId = product.FeatureItemVignetteDeliveryParameterId;
    item.AppearPatternEndDate = product.AppearPatternEndDateOffset();
    item.PurchaseInventoryType = product.PurchaseInventoryType;
    if (category == EnumShopCategoryType::Pack || category == EnumShopCategoryType::Diamond)
        item.SectionIndex = static_cast<int>(product.Section.value_or(EnumShopProductSection{}));
    if (const auto* pass = product.ShopProductPass()) DescribePass(item, *pass);
    if (product.ShopProductBanner) DescribeBanner(item, *product.ShopProductBanner);
    return {std::move(item), CanObtain(product, now), IsUsedUp(product)};
}

void MarketplaceItemCreator::DescribePass(MarketplaceItemModel& item, const ShopProductPass& pass) const {
    item.IsForceVisible =
        pass.RepurchasableAt || pass.IsAdSkipPass || pass.IsEternalAdSkipPass || pass.IsEternalPass;
    item.PassItemsFirstDay = RewardsOf(pass, 0);
    item.PassItemsEveryDay = RewardsOf(pass, 1);
    item.RepurchasableAt = pass.RepurchasableAtOffset();
    item.PassDuration = pass.Days;
    item.IsThirtyDaysAdSkipPass = pass.IsValidThirtyDaysAdSkipPass();
    item.IsEternalAdSkipPass = pass.IsValidEternalAdSkipPass();
    item.IsEternalPass = pass.IsEternalPass || pass.IsEternalAdSkipPass;
    if (!pass.IsQuickDigPass) return;

    MarketplaceObtainItemEntryModel quickDig;
    quickDig.ItemCount = 1;
    quickDig.ShopProductId = item.MarketplaceItemId;
    quickDig.DetailEntryModel = _detailEntryModelCreator->CreateForItem(
        MarketplaceResources::QUICK_DIG_PASS_DUMMY, EnumItemType::FreeDiamond,
        Localization::Get("quick_dig_pass_name"), Localization::Get("quick_dig_pass_description"),
        _mstConst->GetValueString(MstConstKeyDef::QUICK_DIG_PASS_ICON_ID, "Item_15_000001"));
    item.PassItemsFirstDay->push_back(std::move(quickDig));
}

void MarketplaceItemCreator::DescribeBanner(MarketplaceItemModel& item, const ShopProductBanner& banner) {
    item.FrameType = static_cast<EnumBannerFrameType>(banner.FrameType);
    if (!banner.BannerUrl.empty()) item.BannerURL = banner.BannerUrl;
    item.BannerFrameId = banner.FrameId;
    item.IconItemType = banner.ItemType.value_or(EnumItemType{});
    item.IconItemId = banner.ItemId;
    item.IconVignetteDeliveryParameterId = banner.VignetteDeliveryParameterId;
    item.FlavorText = Localization::Get(banner.FrameTextId);
    item.IsIconGachaTicket = !banner.GachaId.empty();
    item.IconGachaId = banner.GachaId;
    item.IsUseSBannerToLBannerIcon = banner.BannerType == EnumBannerType::sBannerIcon;
    item.BannerEffectType = banner.BannerEffectType.value_or(EnumBannerEffectType::None);
}

bool MarketplaceItemCreator::CanObtain(const ShopProduct& product, DateTimeOffset now) const {
    if (product.PurchasableAmount >= 1 && IsUsedUp(product)) return false;
    const bool isPeriodic = !product.LimitSaleType || *product.LimitSaleType >= EnumLimitSaleType::Minute;
    if (isPeriodic && product.PurchaseCount >= product.LimitSaleAmountValue) return false;
    const auto* pass = product.ShopProductPass();
    if (!pass) return true;
    if (pass->IsValidAddSkipPass()) return !_userManager->Parameter.value().IsEnableAdSkip(now);
    return !pass->RepurchasableAt || Utc(*pass->RepurchasableAt) <= now;
}

PriceValue MarketplaceItemCreator::PriceOf(const ShopProduct& product,
                                           const ShopProductResult* result) const {
    const auto type = result ? result->ShopProduct.CostType : product.CostType;
    if (!type) throw ArgumentOutOfRangeException("The product " + product.Id + " has no kind of price");
    switch (*type) {
        case EnumCostType::None:
            return PriceValue::Create(0, PriceType::None);
        case EnumCostType::Money:
            return PriceValue::CreateMoneyType(result ? result->PriceForStore : std::string());
        case EnumCostType::PaidDiamond:
            return PriceValue::Create(product.CostValue, PriceType::PaidDiamond);
        case EnumCostType::FreeDiamond:
            return PriceValue::Create(product.CostValue, PriceType::FreeDiamond);
        case EnumCostType::Coin:
            return PriceValue::CreateItemCoinType(product.CostValue, PriceType::Coin, Item::MoneyCoinItemId,
                                                  RowOf(*_mstItems, Item::MoneyCoinItemId).IconId);
        case EnumCostType::Ad:
            return PriceValue::Create(product.CostValue, PriceType::Ad);
    }
    throw ArgumentOutOfRangeException("The product " + product.Id + " has a kind of price that nobody knows");
}

// ---- what is in it

template <class Line>
MarketplaceObtainItemEntryModel MarketplaceItemCreator::EntryOf(const Line& line,
                                                                const std::string& productId) const {
    MarketplaceObtainItemEntryModel entry;
    entry.ShopProductId = productId;
    if (line.ItemType) {
        entry.ItemCount = line.ItemNum;
        entry.DetailEntryModel = _detailEntryModelCreator->CreateDetailEntryModel(
            *line.ItemType, line.ItemId, line.VignetteDeliveryParameterId);
    }
    entry.GachaModel = {line.GachaId, InLanguage(line.GachaInfoUrl), line.GachaName};
    if constexpr (requires { line.BannerIconPriority; }) {
        entry.DetailBannerIconPriority = line.BannerIconPriority;
        entry.BadgeType = line.BadgeType;
    }
    return entry;
}

// Bought diamonds are one entry, whatever the server lists of them.
auto MarketplaceItemCreator::RewardsOf(const ShopProduct& product) const -> Entries {
    Entries entries;
    const auto isPaid = [](const ShopProductItem& line) {
        return line.ItemType == EnumItemType::PaidDiamond;
    };
    const auto& lines = product.ShopProductItems;
    if (product.PaidAmount > 0) {
        ShopProductItem diamonds;
        if (const auto own = std::ranges::find_if(lines, isPaid); own != lines.end()) {
            diamonds.BadgeType = own->BadgeType;
            diamonds.BannerIconPriority = own->BannerIconPriority;
        }
        diamonds.ItemType = EnumItemType::PaidDiamond;
        diamonds.ItemId = Item::PaidDiamondItemId;
        diamonds.ItemNum = product.PaidAmount;
        entries.push_back(EntryOf(diamonds, product.Id));
    }
    for (const auto& line : lines) {
        if (!isPaid(line)) entries.push_back(EntryOf(line, line.ShopProductId));
    }
    return entries;
}

auto MarketplaceItemCreator::RewardsOf(const ShopProductPass& pass, int day) const -> Entries {
    Entries entries;
    for (const auto& line : pass.ShopProductPassItems) {
        if (line.Day == day) entries.push_back(EntryOf(line, line.ShopProductPassId));
    }
    return entries;
}

// ---- trades

UserMarketplaceItemModel MarketplaceItemCreator::Create(const TradeProduct& product,
                                                        const Trade& trade) const {
    MarketplaceItemModel item;
    item.MarketplaceItemId = product.TradeId;
    item.Title = Localization::Get(product.NameTextId);
    item.PriceValue = PriceOf(product);
    item.FrameType = static_cast<EnumBannerFrameType>(product.BannerFrameType);
    for (const auto& line : product.TradeProductItems)
        item.Rewards.push_back(EntryOf(line, line.TradeProductId));
    item.RecommendPriority = product.DisplayPriority;
    item.StartDate = trade.StartAtOffset();
    item.EndDate = trade.ActualEndAtOffset();
    item.ConditionSaleValue = "0";
    item.BannerURL = product.BannerUrl;
    item.PurchasableAmount = product.PurchasableAmount;
    item.PurchaseCount = product.PurchaseCount;
    item.DisplayPriority = product.DisplayPriority;
    item.IsForceVisible = true;
    const bool isUsedUp =
        product.PurchasableAmount != 0 && product.PurchaseCount >= product.PurchasableAmount;
    return {std::move(item), !isUsedUp, isUsedUp};
}

PriceValue MarketplaceItemCreator::PriceOf(const TradeProduct& product) const {
    const auto& cost = RowOf(*_mstItems, product.CostItemId);
    const auto type = cost.ItemType == EnumItemType::Coin ? PriceType::Coin : PriceType::Item;
    return PriceValue::CreateItemCoinType(product.CostValue, type, product.CostItemId, cost.IconId);
}

// ---- more room

std::vector<ShopProduct> MarketplaceItemCreator::CreateInventoryExtensions(const Shop& shop) const {
    std::vector<ShopProduct> products;
    if (shop.Id != "f001") return products;
    if (_mstConst->GetValue("INVENTORY_CHARACTER_EXTENSION_SHOP_PROD_ENABLE") == 1)
        products.push_back(CreateInventoryExtension(EnumPurchaseInventoryType::Character));
    if (_mstConst->GetValue("INVENTORY_ORNAMENT_EXTENSION_SHOP_PROD_ENABLE") == 1)
        products.push_back(CreateInventoryExtension(EnumPurchaseInventoryType::Ornament));
    return products;
}

ShopProduct MarketplaceItemCreator::CreateInventoryExtension(EnumPurchaseInventoryType type) const {
    const bool isCharacter = type == EnumPurchaseInventoryType::Character;
    const auto& player = _userManager->Parameter.value();
    const auto text = [&](const char* which) {
        const std::string kind = isCharacter ? "INVENTORY_CHARACTER" : "INVENTORY_ORNAMENT";
        return _mstConst->GetValueString(kind + "_EXTENSION_SHOP_PROD_" + which);
    };
    ShopProduct product;
    product.Id = isCharacter ? CharacterInventoryExtensionId : OrnamentInventoryExtensionId;
    product.ShopId = "f001";
    product.ConditionSaleType = EnumConditionSaleType::None;
    product.LimitSaleType = EnumLimitSaleType::None;
    product.CostType = EnumCostType::FreeDiamond;
    product.CostValue = _mstConst->GetValue("INVENTORY_EXTENSION_COST_DIA_COUNT");
    product.DisplayPriority = isCharacter ? 2 : 1;
    product.PurchasableAmount = _mstConst->GetValue(InventoryLimitNumbers::LimitExtenstionPurchasableCount);
    product.PurchaseCount =
        isCharacter ? player.CharacterExtensionPurchasedCount : player.OrnamentExtensionPurchasedCount;
    product.StartAt = DateTime(2024, 3, 1);
    product.EndAt = DateTime(2999, 1, 1);
    product.ConditionSaleValue = "0";
    product.NameTextId = text("NAME_TEXT_ID");
    product.BannerUrl = text("BANNER_URL");
    product.InfoUrl = text("INFO_URL");  // its language comes with the others'
    product.BannerFrameType = static_cast<int>(EnumBannerFrameType::Small);
    product.BannerGroup = 1;
    product.RecommendGroup = "1";
    product.RecommendPriority = 1;
    product.ShopProductItems = {{.ShopProductId = product.Id}};
    product.PurchaseInventoryType = type;
    product.Section =
        static_cast<EnumShopProductSection>(_mstConst->GetValue("INVENTORY_EXTENSION_SHOP_SECTION"));
    return product;
}

}  // namespace game::usecases
