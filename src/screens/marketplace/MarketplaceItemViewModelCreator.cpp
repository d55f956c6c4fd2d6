#include "screens/marketplace/MarketplaceItemViewModelCreator.h"

#include <algorithm>

#include "data/master/CharacterAccessors.h"
#include "data/master/ConstAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/master/PictureBookAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/PictureBookRows.h"
#include "data/user/UserItems.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "framework/settings/SpriteTagDef.h"
#include "framework/settings/UIResources.h"
#include "net/serialize/TimeProvider.h"
#include "platform/collection/Sort.h"
#include "ui/common/ElementColors.h"
#include "usecases/common/Items.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/shop/Marketplace.h"

namespace game::screens {

using namespace data;

using Creator = MarketplaceItemViewModelCreator;
using IconModel = MarketplaceItemIconViewModel;

DateTimeOffset Creator::Now() const { return _timeProvider->TimeOffset(); }

// ---- which products, in which order

namespace {

const UserMarketplaceItemModel* FindProduct(const Creator::Products& products, const std::string& id) {
    const auto found = std::ranges::find(
        products, id, [](const auto& product) { return product.MarketplaceItem.MarketplaceItemId; });
    return found == products.end() ? nullptr : &*found;
}

// The product whose diamonds this one increases; it stands in the list in that one's place.
const UserMarketplaceItemModel* GetIncreaseDiamondModel(const Creator::Products& products,
                                                        const MarketplaceItemModel& item) {
    return item.ConditionSaleType == EnumConditionSaleType::IncreaseDiamond
               ? FindProduct(products, item.ConditionSaleValue)
               : nullptr;
}

}  // namespace

Creator::Mapping Creator::CreateViewModelMapping(const Products& products) const {
    Mapping sections(SectionCount);
    const auto sorted = FilterAndSort(products);
    for (int i = 0; i < SectionCount; ++i) {
        Products section;
        std::ranges::copy_if(sorted, std::back_inserter(section),
                             [i](const Product& product) { return product.SectionIndex() == i; });
        sections[i] = MappingByGroup(section);
    }
    return sections;
}

Creator::Products Creator::FilterAndSort(const Products& products) const {
    std::vector<std::string> replaced;
    for (const auto& product : products) {
        if (const auto* base = GetIncreaseDiamondModel(products, product.MarketplaceItem))
            replaced.push_back(base->MarketplaceItem.MarketplaceItemId);
    }
    const bool isPaymentDisabled = _paymentDisableChecker->IsPaymentDisabled();
    Products shown;
    for (const auto& product : products) {
        const auto& item = product.MarketplaceItem;
        const bool isReplaced = std::ranges::find(replaced, item.MarketplaceItemId) != replaced.end();
        const bool isStillRunning = product.IsSoldOut() && item.IsPass();
        if (isReplaced || IsPassExpired(product)) continue;
        if (isPaymentDisabled && item.IsStoreProduct() && !isStillRunning) continue;
        shown.push_back(product);
    }
    StableSort(shown, [](const Product& a, const Product& b) {
        if (a.IsSoldOut() != b.IsSoldOut()) return b.IsSoldOut();
        return a.MarketplaceItem.DisplayPriority > b.MarketplaceItem.DisplayPriority;
    });
    return shown;
}

bool Creator::IsPassExpired(const Product& product) const {
    const auto& item = product.MarketplaceItem;
    return item.IsPass() && !product.IsSoldOut() &&
           !TimeUtility::IsInPeriod(Now(), item.StartDate, item.EndDate);
}

// Of the two monthly passes only one is offered: the old one as long as it runs.
std::vector<Creator::Products> Creator::MappingByGroup(const Products& section) const {
    constexpr size_t itemsInRow = 3;
    const auto oldPassId = _mstConst->GetValueString("QUICK_DIG_MONTHLY_PASS_SHOP_PRODUCT_ID_OLD");
    const auto newPassId = _mstConst->GetValueString("QUICK_DIG_MONTHLY_PASS_SHOP_PRODUCT_ID");
    const auto* oldPass = FindProduct(section, oldPassId);
    const bool isNewPassShown = FindProduct(section, newPassId) && !(oldPass && oldPass->IsSoldOut());
    const auto isShown = [&](const MarketplaceItemModel& item) {
        if (item.IsValidAdSkipPass()) return IsShowCMTicketMarketplaceIcon(item);
        if (!item.IsPass()) return true;
        if (item.MarketplaceItemId == oldPassId) return !isNewPassShown;
        return item.MarketplaceItemId != newPassId || isNewPassShown;
    };

    std::vector<Products> rows;
    bool isRowOpen = false;
    for (const auto& product : section) {
        const auto& item = product.MarketplaceItem;
        if (!isShown(item)) continue;
        const auto frame = item.FrameType;
        if (frame < EnumBannerFrameType::Unknown || frame > EnumBannerFrameType::Medium)
            throw ArgumentOutOfRangeException("There is no such card");
        const bool isSmall = frame <= EnumBannerFrameType::Small;
        if (!isSmall || !isRowOpen) rows.emplace_back();
        rows.back().push_back(product);
        isRowOpen = isSmall && rows.back().size() < itemsInRow;
    }
    return rows;
}

bool Creator::IsShowCMTicketMarketplaceIcon(const MarketplaceItemModel& item) const {
    const bool isThirtyDaysActive = Player().IsEnableAdSkip30Days(Now());
    const bool isEternal = Player().IsEternalAdSkip;
    return item.IsEternalAdSkipPass ? isEternal || !isThirtyDaysActive : isThirtyDaysActive && !isEternal;
}

// ---- the screen

MarketplaceViewModel Creator::CreateViewModelFromMapping(const MarketplaceModel& marketplace,
                                                         const Mapping& mapping,
                                                         const Products& products) const {
    MarketplaceViewModel screen;
    int usedSections = 0;
    for (const auto& section : mapping) {
        auto& contents = screen.ContentsBySection.emplace_back();
        for (const auto& group : section) {
            if (!group.empty()) contents.push_back(CreateContent(marketplace, group, products));
        }
        if (!section.empty()) ++usedSections;
    }
    const bool isTrade = marketplace.Type == MarketplaceType::Trade;
    screen.TitleText = marketplace.Name;
    screen.IconName = GetCategoryIconName(marketplace);
    if (marketplace.EndAt) screen.DateLimitText = CreateEndDateFull(*marketplace.EndAt);
    screen.MarketplaceHeaderViewModel = CreateMarketplaceHeaderViewModel(marketplace);
    screen.IsLawPaymentVisible = !isTrade && Localization::GetCurrentLocaleCode() == "ja";
    screen.MarketplaceType = marketplace.Type;
    if (marketplace.NextResetAt) {
        screen.NextReset = LocalizeUtility::FormatDateToStringWithPlaceholder(
            Localization::Get("marketplace_trade_reset"), marketplace.NextResetAt->ToLocalTime());
    }
    screen.IsListTabVisible = !isTrade && marketplace.ShopCategoryType != EnumShopCategoryType::Diamond;
    screen.IsMenuButtonVisible = screen.IsBgBlue = isTrade;
    screen.IsUseSection = usedSections > 1;
    return screen;
}

std::string Creator::GetCategoryIconName(const MarketplaceModel& marketplace) {
    if (marketplace.Type == MarketplaceType::Trade) return marketplace.IconName;
    if (marketplace.ShopCategoryType == EnumShopCategoryType::Pack) return "UI_MenuIconPresent";
    return marketplace.ShopCategoryType == EnumShopCategoryType::Diamond ? "UI_IconDia" : "";
}

std::string Creator::CreateEndDateFull(DateTimeOffset endAt) const {
    if (TimeUtility::IsIndefinitely(Now(), endAt)) return Localization::Get("cmn_indefinitely");
    return LocalizeUtility::FormatDateToStringWithPlaceholder(Localization::Get("marketplace_end_at_full"),
                                                              endAt.ToLocalTime());
}

MarketplaceHeaderViewModel Creator::CreateMarketplaceHeaderViewModel(
    const MarketplaceModel& marketplace) const {
    MarketplaceHeaderViewModel header;
    if (marketplace.Type == MarketplaceType::Trade) {
        for (const auto& id : marketplace.ExpectedCostIdList)
            header.Resources.push_back(CreateHeaderResourceViewModel(id));
    } else {
        header.Resources = {
            {Player().Money, _mstConst->GetValueLong("DISPLAY_LIMIT_COIN"), SpriteTagDef::SpriteTagCoin()},
            {Player().AllDiamond(), _mstConst->GetValueLong("DISPLAY_LIMIT_DIAMOND"),
             SpriteTagDef::SpriteTagDiamond()}};
    }
    return header;
}

HeaderResourceViewModel Creator::CreateHeaderResourceViewModel(const std::string& itemId) const {
    const auto* found = _mstItems->Get(itemId);
    const auto& row = found ? *found : data::Item::Empty;
    const auto type = row.ItemType.value_or(EnumItemType{});
    const bool isEventItem = type == EnumItemType::EventItem;
    return {type == EnumItemType::Coin ? Player().Money : _userItems->GetByItemId(itemId)->ItemNum,
            _itemLimitCountGetter->GetLimitCount(type),
            isEventItem ? UIResources::IconHelper::GetItemIconPath(row.IconId)
                        : SpriteTagDef::GetSpriteIcon(row.IconId),
            itemId, isEventItem};
}

// ---- cards

MarketplaceContentViewModel Creator::CreateContent(const Menu& menu, const Products& group,
                                                   const Products& products) const {
    const auto& first = group.front();
    if (first.MarketplaceItem.FrameType == EnumBannerFrameType::Large)
        return CreateBanner(menu, first, products);
    if (first.MarketplaceItem.FrameType == EnumBannerFrameType::Medium)
        return CreateDetailedBanner(menu, first, products);
    MarketplaceItemGroupViewModel row{.SectionIndex = first.SectionIndex()};
    for (const auto& product : group) row.Items.push_back(CreateItem(menu, product, products));
    return row;
}

namespace {

int64_t PaidDiamondsIn(const MarketplaceItemModel& item) {
    const auto& rewards = item.Rewards;
    const auto diamonds = std::ranges::find_if(
        rewards, [](const auto& reward) { return reward.DetailEntryModel && reward.IsPaidDiamond(); });
    return diamonds == rewards.end() ? 0 : diamonds->ItemCount;
}

std::string GetTitle(const MarketplaceItemModel& item, const Creator::Products& products) {
    const auto* base = GetIncreaseDiamondModel(products, item);
    if (!base) return item.Title;
    return item.Title +
           Format("\n<s>{0}</s>▶{1}", PaidDiamondsIn(base->MarketplaceItem), PaidDiamondsIn(item));
}

std::string CreateSaleText(const MarketplaceItemModel& item) {
    if (item.ConditionSaleType == EnumConditionSaleType::IncreaseDiamond)
        return Localization::Get("marketplace_sale_text_first");
    const auto text = [&](std::string key) {
        if (item.LimitSaleDateValue != 1)
            return Localization::Get(key, item.LimitSaleDateValue, item.LimitSaleAmountValue);
        if (item.LimitSaleAmountValue == 1) return Localization::Get(key + "_once");
        return Localization::Get(key + "_each", item.LimitSaleAmountValue);
    };
    switch (item.LimitSaleType) {
        case EnumLimitSaleType::None:
        case EnumLimitSaleType::Once:
            return {};
        case EnumLimitSaleType::Minute:
            return text("marketplace_sale_text_minutes");
        case EnumLimitSaleType::Hour:
            return text("marketplace_sale_text_hour");
        case EnumLimitSaleType::Day:
            return text("marketplace_sale_text_day");
        case EnumLimitSaleType::Week:
            return text("marketplace_sale_text_week");
        case EnumLimitSaleType::Month:
            return text("marketplace_sale_text_month");
    }
    throw ArgumentOutOfRangeException("There is no such limit of a sale");
}

std::string CreateConditionText(const MarketplaceItemModel& item, MarketplaceType type) {
    const int rest = item.RestPurchasableAmount();
    const bool isUnlimited = item.PurchasableAmount == 0 && item.LimitSaleType == EnumLimitSaleType::None;
    const bool comesBack = type == MarketplaceType::Shop && rest == 0 && item.RepurchasableAt;
    return isUnlimited || comesBack ? "" : Localization::Get("marketplace_purchasable_count", rest);
}

std::string CreatePurchaseButtonText(const MarketplaceItemModel& item, MarketplaceType type) {
    if (type == MarketplaceType::Trade) return Localization::Get("marketplace_purchase_button_trade");
    return Localization::Get(item.IsFreeProduct() ? "marketplace_price_free"
                                                  : "marketplace_purchase_button_shop");
}

IconModel IconOf(const ObtainItemEntryModel& entry) {
    if (entry.IsCharacter()) {
        return IconModel::CreateForCharacter(entry.IconName(), entry.ElementType(), entry.Rarity(),
                                             entry.Rank(), entry.Level(), entry.ItemCount, false);
    }
    if (entry.IsOrnament()) {
        return IconModel::CreateForOrnament(entry.IconName(), entry.Rarity(), entry.Rank(), entry.Level(),
                                            entry.ItemCount);
    }
    return IconModel::CreateForItem(entry.IconName(), entry.ItemCount);
}

bool IsModel(EnumItemType type) { return type == EnumItemType::Character || type == EnumItemType::Ornament; }

}  // namespace

void Creator::Describe(MarketplaceProductViewModel& card, const Menu& menu, const Product& product,
                       const Products& products) const {
    const auto& item = product.MarketplaceItem;
    card.TitleText = GetTitle(item, products);
    card.SaleLimitText = CreateSaleText(item);
    card.PriceText = CreatePriceText(item.PriceValue);
    card.DateLimitText = CreateEndDate(menu, item);
    card.ConditionText = CreateConditionText(item, menu.Type);
    card.BannerURL = item.BannerURL;
    card.PurchaseButtonText = CreatePurchaseButtonText(item, menu.Type);
    card.RepurchasableAt = GetRepurchasableDateText(product);
    card.IsSoldOut = product.IsSoldOut();
    card.IsOverCost = !_consumptionChecker->CanConsume(product);
    card.IsPass = item.IsPass();
    card.IsAd = item.IsAdProduct();
    card.IsFree = item.IsFree();
    card.SectionIndex = product.SectionIndex();
}

MarketplaceItemViewModel Creator::CreateItem(const Menu& menu, const Product& product,
                                             const Products& products) const {
    const auto& item = product.MarketplaceItem;
    MarketplaceItemViewModel card;
    Describe(card, menu, product, products);
    if (_mstEventHarvestFestivalItemDrops->IsEventItem(item.PriceValue.ItemId))
        card.PriceIcon = _mstItems->GetIconName(EnumItemType::EventItem, item.PriceValue.ItemId);
    if (!item.Rewards.empty() && item.Rewards.front().DetailEntryModel)
        card.MarketplaceItemIconViewModel = IconOf(item.Rewards.front());
    return card;
}

MarketplaceBannerViewModel Creator::CreateBanner(const Menu& menu, const Product& product,
                                                 const Products& products) const {
    const auto& item = product.MarketplaceItem;
    MarketplaceBannerViewModel card;
    Describe(card, menu, product, products);
    card.IsCmSkipProduct = item.IsValidAdSkipPass();
    card.CmSkipRemainingTime = CreateCmSkipRemainingTime(item);
    if (item.RepurchasableAt)
        card.DateLimitText = TimeUtility::TranslateEndDateStringOnlyDays(Now(), *item.RepurchasableAt);
    return card;
}

MarketplaceDetailedBannerViewModel Creator::CreateDetailedBanner(const Menu& menu, const Product& product,
                                                                 const Products& products) const {
    const auto& item = product.MarketplaceItem;
    MarketplaceDetailedBannerViewModel card;
    Describe(card, menu, product, products);
    card.IsCmSkipProduct = item.IsValidAdSkipPass();
    card.CmSkipRemainingTime = CreateCmSkipRemainingTime(item);
    card.BackgroundImage = item.BannerFrameId;
    card.Icon = GetIconName(item);
    card.IconType = item.IconItemType;
    card.Rarity = GetIconRarity(item);
    if (IsModel(item.IconItemType)) card.RenderTextureName = "RT_" + item.MarketplaceItemId;
    card.ModelName = GetModelName(item);
    if (!item.IsPass() && !item.IsIconGachaTicket) card.FlavorText = item.FlavorText;
    card.PassDays = GetPassDays(item);
    card.IsGachaTicket = item.IsIconGachaTicket;
    card.GachaTicketDetailButtonText = GetGachaTicketLotButtonText(item);
    card.IsUseSBannerToLBannerIcon = item.IsUseSBannerToLBannerIcon;
    card.Items = CreateDetailedBannerItems(item);
    card.BannerEffectType = item.BannerEffectType;
    return card;
}

// ---- price and times

std::string Creator::CreatePriceText(const PriceValue& priceValue) const {
    const auto number = [&](bool canPay) {
        const auto text = UIUtility::NumToString(priceValue.CostValue);
        return canPay ? text : ui::UIColorExtension::ToColorRed(text);
    };
    switch (priceValue.Type) {
        case PriceType::Money:
            return priceValue.PriceForStore;
        case PriceType::PaidDiamond:
            return SpriteTagDef::SpriteTagDiamond() +
                   number(Player().CanConsumePaidDiamond(priceValue.CostValue));
        case PriceType::FreeDiamond:
            return SpriteTagDef::SpriteTagDiamond() +
                   number(Player().CanConsumeDiamond(priceValue.CostValue));
        case PriceType::Coin:
            return SpriteTagDef::GetSpriteIcon(priceValue.ItemIconId) +
                   number(Player().CanConsumeCoin(priceValue.CostValue));
        case PriceType::Item: {
            const auto text =
                number(_userItems->GetByItemId(priceValue.ItemId)->ItemNum >= priceValue.CostValue);
            const bool isEventItem = _mstEventHarvestFestivalItemDrops->IsEventItem(priceValue.ItemId);
            return isEventItem ? text : SpriteTagDef::GetSpriteIcon(priceValue.ItemIconId) + text;
        }
        default:
            return {};
    }
}

std::string Creator::CreateEndDate(const Menu& menu, const MarketplaceItemModel& item) const {
    if (menu.Type == MarketplaceType::Trade) return {};
    if (item.AppearPatternEndDate)
        return TimeUtility::TranslateEndDateString(Now(), *item.AppearPatternEndDate);
    return TimeUtility::IsIndefinitely(Now(), item.EndDate)
               ? ""
               : TimeUtility::TranslateEndDateString(Now(), item.EndDate);
}

std::string Creator::GetRepurchasableDateText(const Product& product) const {
    const auto& item = product.MarketplaceItem;
    const auto& again = item.RepurchasableAt;
    if (!again || item.IsEternalPass || product.IsLimitOver) return {};
    if (*again < Now() || item.EndDate < *again) return {};
    if (_paymentDisableChecker->IsPaymentDisabled() && !item.IsFree()) return {};
    return Localization::Get("txt_shop_repuchasable_text",
                             TimeUtility::GetEndDateKeyValuePairOnlyDays(Now(), *again).Value);
}

std::string Creator::CreateCmSkipRemainingTime(const MarketplaceItemModel& item) const {
    if (item.IsEternalAdSkipPass) return Localization::Get("cmn_indefinitely");
    const auto end = Player().AdSkipEndAtOffset();
    return end ? TimeUtility::TranslateEndDateString(Now(), *end) : "";
}

// What is left of a running pass, else what a new one brings.
int Creator::GetPassDays(const MarketplaceItemModel& item) const {
    if (item.IsEternalAdSkipPass || item.IsEternalPass)
        return MarketplaceDetailedBannerViewModel::EternalPassDay;
    if (item.RepurchasableAt)
        return TimeUtility::GetEndDateKeyValuePairOnlyDays(Now(), *item.RepurchasableAt).Value;
    return item.IsThirtyDaysAdSkipPass ? _mstConst->GetValue("AD_SKIP_PASS_LIMIT_DAYS", 30)
                                       : item.PassDuration;
}

// ---- pictures

std::string Creator::GetGachaTicketLotButtonText(const MarketplaceItemModel& item) const {
    if (item.IconGachaId.empty()) return {};
    const auto ticket = std::ranges::find(item.Rewards, item.IconGachaId,
                                          [](const Entry& reward) { return reward.GachaModel.GachaId; });
    if (ticket == item.Rewards.end() || !ticket->DetailEntryModel) return {};
    const auto* row = _mstItems->Get(ticket->MasterId());
    if (!row || row->IsEmpty()) return {};
    return Localization::Get("gacha_ticket_line_up", SpriteTagDef::GetSpriteIcon(row->IconId));
}

std::string Creator::GetIconName(const MarketplaceItemModel& item) const {
    if (item.IsValidAdSkipPass()) return _mstConst->GetValueString("AD_SKIP_ICON_ID");
    if (IsModel(item.IconItemType)) return {};
    const auto* row = _mstItems->Get(item.IconItemType, item.IconItemId);
    return row ? row->IconId : "";
}

int Creator::GetIconRarity(const MarketplaceItemModel& item) const {
    if (item.IconItemType == EnumItemType::Ornament) return _mstOrnaments->GetRarity(item.IconItemId);
    if (item.IconItemType != EnumItemType::Character) return 0;
    const auto* row = _mstCharacters->Get(item.IconItemId);
    return row ? row->Rarity : 0;
}

std::string Creator::GetModelName(const MarketplaceItemModel& item) const {
    if (item.IconItemType != EnumItemType::Character) {
        const auto* row =
            item.IconItemType == EnumItemType::Ornament ? _mstOrnaments->Get(item.IconItemId) : nullptr;
        return row ? row->ModelName : "";
    }
    const auto* row = _mstCharacters->Get(item.IconItemId);
    if (!row) return {};
    const auto parameter = _mstVignetteDeliveryParameters->Get(item.IconVignetteDeliveryParameterId,
                                                               EnumItemType::Character, item.IconItemId);
    return parameter.ColorFlag ? row->ColorModelName : row->ModelName;
}

struct Creator::DetailedBannerItemModel {
    const Entry* EntryModel;
    std::optional<EnumPassRewardType> PassRewardType;
    int Priority;
};

// The three most important things in it. A pass that spares the player ads has a picture of its own.
std::optional<MarketplaceDetailedBannerItemsViewModel> Creator::CreateDetailedBannerItems(
    const MarketplaceItemModel& item) const {
    if (item.IsValidAdSkipPass()) {
        const auto icon = IconModel::CreateForItem(_mstConst->GetValueString("AD_SKIP_ICON_ID"), 1);
        return MarketplaceDetailedBannerItemsViewModel{
            {{icon, EnumBannerIconBadgeType::None, EnumPassRewardType::FirstDay, nullptr, false}}};
    }
    if (item.Rewards.empty() && !item.PassItemsFirstDay && !item.PassItemsEveryDay) return std::nullopt;

    constexpr size_t most = 3;
    const auto byPriority = [](const DetailedBannerItemModel& a, const DetailedBannerItemModel& b) {
        return a.Priority < b.Priority;
    };
    const auto shorten = [&](std::vector<DetailedBannerItemModel>& list) {
        StableSort(list, byPriority);
        if (list.size() > most) list.resize(most);
    };
    std::vector<DetailedBannerItemModel> all;
    const auto add = [&](const std::vector<Entry>& entries, std::optional<EnumPassRewardType> type) {
        std::vector<DetailedBannerItemModel> part;
        for (const auto& entry : entries) {
            if (entry.DetailBannerIconPriority && entry.DetailEntryModel)
                part.push_back({&entry, type, *entry.DetailBannerIconPriority});
        }
        shorten(part);
        all.insert(all.end(), part.begin(), part.end());
    };
    add(item.Rewards, std::nullopt);
    if (item.PassItemsFirstDay) add(*item.PassItemsFirstDay, EnumPassRewardType::FirstDay);
    if (item.PassItemsEveryDay) add(*item.PassItemsEveryDay, EnumPassRewardType::Everyday);
    shorten(all);

    MarketplaceDetailedBannerItemsViewModel strip;
    for (const auto& [entry, type, priority] : all) {
        strip.Items.push_back({IconOf(*entry), entry->BadgeType, type, entry->DetailEntryModel});
    }
    return strip;
}

}  // namespace game::screens
