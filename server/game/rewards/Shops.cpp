#include "server/game/rewards/Shops.h"

#include <algorithm>

#include "data/rows/GeneralRows.h"
#include "data/rows/ProgressionRows.h"
#include "platform/record/Records.h"
#include "server/game/Belongings.h"
#include "server/game/events/Events.h"
#include "server/game/map/Seas.h"
#include "server/game/rewards/FundPasses.h"
#include "server/game/rewards/Missions.h"
#include "services/billing/LocalStore.h"

namespace server {

using namespace game::data;
using platform::DateTime, platform::TimeSpan;

namespace {

// ---- What there is

constexpr const char* c_note = "present_for_purchase";
constexpr int c_forEver = 36'500;  // days: what was paid for waits for who has been away for long
const DateTime c_shopOpening(2024, 3, 1);
const DateTime c_shopClosing(2999, 1, 1);

struct Thing {
    EnumItemType Type;
    const char* Id;
    int Count;
};
using Things = std::vector<Thing>;

constexpr Thing Lamps(int count) { return {EnumItemType::GachaTicket, "Item_09_ticket", count}; }
constexpr Thing Medals(int count) { return {EnumItemType::SurveyMedal, "Item_06_medal", count}; }
constexpr Thing Coins(int count) { return {EnumItemType::Coin, "Item_02_coin", count}; }
constexpr Thing Shards(int count) { return {EnumItemType::FreeDiamond, "Item_00_free_dia", count}; }
constexpr Thing Bread(int count) { return {EnumItemType::Stamina, "Item_03_bread", count}; }

ShopProduct Ware(EnumShopProductSection section, const std::string& id, EnumCostType cost, int price,
                 const Things& things) {
    ShopProduct ware;
    ware.ConditionSaleType = EnumConditionSaleType::None;
    ware.LimitSaleType = EnumLimitSaleType::None;
    ware.CostType = cost;
    ware.CostValue = price;
    ware.Section = section;
    ware.Id = id;
    ware.NameTextId = "name_" + id;
    ware.StartAt = c_shopOpening;
    ware.EndAt = c_shopClosing;
    ware.BannerFrameType = static_cast<int>(EnumBannerFrameType::Small);
    for (const auto& thing : things) {
        ware.ShopProductItems.push_back({.ItemType = thing.Type,
                                         .ShopProductId = id,
                                         .ItemId = thing.Id,
                                         .ItemNum = thing.Count,
                                         .BannerIconPriority = ware.ShopProductItems.size() + 1});
    }
    return ware;
}

ShopProduct SoOften(ShopProduct ware, EnumLimitSaleType period, int times) {
    ware.LimitSaleType = period;
    ware.LimitSaleDateValue = 1;
    (period == EnumLimitSaleType::Once ? ware.PurchasableAmount : ware.LimitSaleAmountValue) = times;
    return ware;
}

// Paid in the store, which knows it by its own name.
ShopProduct ForMoney(ShopProduct ware, const std::string& storeProduct, const std::string& storeName,
                     int diamonds) {
    ware.MstStoreProductId = storeProduct;
    ware.ProductId = storeName;
    ware.PaidAmount = diamonds;
    if (diamonds == 0) return ware;
    const ShopProductItem line{.ItemType = EnumItemType::PaidDiamond,  // a banner shows only what has a place
                               .ShopProductId = ware.Id,
                               .ItemId = Item::PaidDiamondItemId,
                               .ItemNum = diamonds,
                               .BannerIconPriority = 0};
    ware.ShopProductItems.insert(ware.ShopProductItems.begin(), line);
    return ware;
}

ShopProduct WithBanner(ShopProduct ware, const Thing& shown) {
    ware.ShopProductBanner = {.BannerType = EnumBannerType::icon,
                              .BannerEffectType = EnumBannerEffectType::SparklingAndHalo,
                              .ItemType = shown.Type,
                              .FrameType = static_cast<int>(EnumBannerFrameType::Medium),
                              .FrameTextId = "desc_" + ware.Id,
                              .ItemId = shown.Id};
    return ware;
}

ShopProduct AsPass(ShopProduct ware, ShopProductPass pass) {
    pass.ShopProductId = ware.Id;
    ware.ShopProductPasses = {std::move(pass)};
    ware.ShopProductItems.clear();
    return ware;
}

ShopProductPassItem OnDay(int day, const Thing& thing) {
    return {.ItemType = thing.Type,
            .Day = day,
            .ItemId = thing.Id,
            .ItemNum = thing.Count,
            .BannerIconPriority = day + 1};
}

std::vector<Shop> Shops() {
    using enum EnumShopProductSection;
    using enum EnumCostType;
    using Limit = EnumLimitSaleType;
    Shop packs{EnumShopCategoryType::Pack, "f001", "shop_name_pack"};
    packs.ShopProducts = {
        WithBanner(SoOften(ForMoney(Ware(ValuePack, "shop_chest", Money, 0, {Lamps(2), Coins(500)}),
                                    "SP_CaptainsChest", "com.pellmoor.captainschest", 60),
                           Limit::Month, 1),
                   {EnumItemType::Coin, "Item_02_coin_pile", 1}),
        SoOften(Ware(DailySpecialPack, "shop_surprise", None, 0, {Coins(50)}), Limit::Day, 1),
        SoOften(Ware(DailySpecialPack, "shop_watched", Ad, 0, {Shards(5)}), Limit::Day, 2),
        SoOften(Ware(DailySpecialPack, "shop_bread", Coin, 300, {Bread(50)}), Limit::Day, 3),
        Ware(DailySpecialPack, "shop_coins", FreeDiamond, 20, {Coins(400)}),
        SoOften(Ware(WeeklySpecialPack, "shop_lamp", FreeDiamond, 50, {Lamps(1)}), Limit::Week, 2),
        SoOften(Ware(WeeklySpecialPack, "shop_medals", PaidDiamond, 10, {Medals(5)}), Limit::Week, 1),
    };
    Shop diamonds{EnumShopCategoryType::Diamond, "f002", "shop_name_diamond"};
    diamonds.ShopProducts = {
        ForMoney(Ware(Diamond, "shop_shards10", Money, 0, {}), "SP_Shards_10", "com.pellmoor.shards10", 10),
        ForMoney(Ware(Diamond, "shop_shards60", Money, 0, {Shards(6)}), "SP_Shards_60",
                 "com.pellmoor.shards60", 60),
    };
    Shop passes{EnumShopCategoryType::Pass, "f003", "shop_name_pass"};
    passes.ShopProducts = {
        WithBanner(
            AsPass(ForMoney(Ware(ValuePack, "shop_pass", Money, 0, {}), "SP_CaptainsPass",
                            "com.pellmoor.captainspass", 0),
                   {.Days = 30,
                    .RepurchasableDays = 30,
                    .ShopProductPassItems = {OnDay(0, Shards(30)), OnDay(0, Lamps(1)), OnDay(1, Shards(5))}}),
            Shards(1)),
        WithBanner(AsPass(ForMoney(Ware(ValuePack, "shop_quiet_sea", Money, 0, {}), "SP_QuietSea",
                                   "com.pellmoor.quietsea", 0),
                          {.IsEternalAdSkipPass = true}),
                   Shards(1)),
        WithBanner(AsPass(ForMoney(Ware(ValuePack, "shop_quick_dig", Money, 0, {}), "SP_DiggingPass",
                                   "com.pellmoor.diggingpass", 0),
                          {.Days = 30,
                           .RepurchasableDays = 30,
                           .ShopProductPassItems = {OnDay(0, Medals(10))},
                           .IsQuickDigPass = true}),
                   Medals(1)),
    };
    Shop fundPasses{EnumShopCategoryType::FundPass, "f004", "shop_name_pass"};
    fundPasses.ShopProducts = {
        ForMoney(Ware(ValuePack, "shop_daily", Money, 0, {}), "SP_DailyPass", "com.pellmoor.dailypass", 0),
        ForMoney(Ware(ValuePack, "shop_miles_silver", Money, 0, {}), "SP_MilesSilver",
                 "com.pellmoor.milessilver", 0),
        ForMoney(Ware(ValuePack, "shop_miles_gold", Money, 0, {}), "SP_MilesGold", "com.pellmoor.milesgold",
                 0),
        ForMoney(Ware(ValuePack, "shop_power_gold", Money, 0, {}), "SP_PowerGold", "com.pellmoor.powergold",
                 0)};
    return {std::move(packs), std::move(diamonds), std::move(passes), std::move(fundPasses)};
}

// The limits of a stall begin anew so many days after the first purchase.
EnumLimitSaleType PeriodOf(const game::data::Trade& trade) {
    switch (trade.TradeResetType.value_or(EnumTradeResetType::None)) {
        case EnumTradeResetType::Month:
            return EnumLimitSaleType::Month;
        case EnumTradeResetType::Week:
            return EnumLimitSaleType::Week;
        case EnumTradeResetType::Day:
            return EnumLimitSaleType::Day;
        default:
            return EnumLimitSaleType::Once;
    }
}

// The answer tells of all that was sold, also of what waits in the present box.
template <class Row>
void GiveAsSold(Visit& visit, Gifts& gifts, const Row& row) {
    const int before = gifts.Presents;
    Give(visit, gifts, *row.ItemType, row.ItemId, row.ItemNum, row.VignetteDeliveryParameterId);
    if (gifts.Presents == before) return;
    gifts.Shown.push_back({.ItemType = row.ItemType,
                           .MasterId = row.ItemId,
                           .ItemNum = row.ItemNum,
                           .VignetteDeliveryParameterId = row.VignetteDeliveryParameterId});
}

// ---- What the player has had of it

bool IsOver(const Visit& visit, const Purchases& bought, EnumLimitSaleType period) {
    const auto now = DateTime::UtcNow();
    if (bought.Since > now && period != EnumLimitSaleType::Once) return true;  // the clock was ahead
    const auto today = StartOfDay(visit), then = StartOfDay(visit, bought.Since);
    switch (period) {
        case EnumLimitSaleType::Day:
            return then != today;
        case EnumLimitSaleType::Week:
            return today - then >= TimeSpan::FromDays(7);
        case EnumLimitSaleType::Month:
            return then.Month() != today.Month() || then.Year() != today.Year();
        default:
            return false;
    }
}

// What was sold before a stall has opened again doesn't count.
int CountOf(const Visit& visit, const std::string& id, EnumLimitSaleType period, DateTime opening = {}) {
    const auto& all = visit.player.Purchases;
    const auto bought = std::ranges::find(all, id, &Purchases::ProductId);
    const bool isNew = bought == all.end() || bought->Since < opening || IsOver(visit, *bought, period);
    return isNew ? 0 : bought->Count;
}

void Count(Visit& visit, const std::string& id, EnumLimitSaleType period, DateTime opening = {}) {
    auto& all = visit.player.Purchases;
    auto bought = std::ranges::find(all, id, &Purchases::ProductId);
    if (bought == all.end()) bought = all.insert(bought, {id});
    if (CountOf(visit, id, period, opening) == 0) *bought = {id, 0, DateTime::UtcNow()};
    ++bought->Count;
}

std::optional<ShopProduct> TryFindWare(const Visit& visit, const std::string& id) {
    for (const auto& shop : ShopsFor(visit)) {
        const auto ware = std::ranges::find(shop.ShopProducts, id, &ShopProduct::Id);
        if (ware != shop.ShopProducts.end()) return *ware;
    }
    return std::nullopt;
}
ShopProduct FindWare(const Visit& visit, const std::string& id) {
    const auto ware = TryFindWare(visit, id);
    if (!ware) Refuse<game::net::ShopProductNotFoundException>();
    return *ware;
}

void CheckStock(const ShopProduct& ware) {
    const bool isOnce = ware.LimitSaleType <= EnumLimitSaleType::Once;
    const int most = isOnce ? ware.PurchasableAmount : ware.LimitSaleAmountValue;
    if (most > 0 && ware.PurchaseCount >= most) Refuse<game::net::ShopPurchaseCountLimitOverException>();
    const auto* pass = ware.ShopProductPass();
    const bool isInForce =
        pass &&
        (pass->IsEternalAdSkipPass ? ware.PurchaseCount > 0
                                   : pass->RepurchasableAt && *pass->RepurchasableAt > DateTime::UtcNow());
    if (isInForce) Refuse<game::net::ShopPurchaseCountLimitOverException>();
}

// Its days are whole ones, which begin with the day after the purchase.
DateTime EndOfPass(const Visit& visit, DateTime bought, int days) {
    return StartOfDay(visit, bought).AddDays(days + 1);
}

void GivePass(Visit& visit, Gifts& gifts, const ShopProductPass& pass) {
    auto& wallet = visit.player.Wallet;
    const auto bought = std::ranges::find(visit.player.Purchases, pass.ShopProductId, &Purchases::ProductId);
    bought->Since = DateTime::UtcNow();
    if (bought->DaysToCome == 0) bought->LastGifts = StartOfDay(visit);
    bought->DaysToCome += pass.Days;
    if (pass.IsEternalAdSkipPass) wallet.IsEternalAdSkip = true;
    if (pass.IsQuickDigPass) {
        auto& end = visit.player.Digs.UnlimitedQuickDigEndAt;
        const auto now = DateTime::UtcNow();
        end = end > now ? *end + TimeSpan::FromDays(pass.Days) : EndOfPass(visit, now, pass.Days);
    }
    for (const auto& item : pass.ShopProductPassItems) {
        if (item.Day == 0) GiveAsSold(visit, gifts, item);
    }
}

// What the answers to all purchases say. The player has paid.
template <class Response>
Response Sell(Visit& visit, const ShopProduct& ware) {
    Count(visit, ware.Id, *ware.LimitSaleType);
    Gifts gifts{.Note = c_note, .DaysToWait = c_forEver};
    for (const auto& item : ware.ShopProductItems) GiveAsSold(visit, gifts, item);
    if (const auto* pass = ware.ShopProductPass()) GivePass(visit, gifts, *pass);
    Response response;
    response.UserParameter = visit.player.Wallet;
    response.Shops = ShopsFor(visit);
    response.AddPresentNum = gifts.Presents;
    response.DisplayObtainInfos = std::move(gifts.Shown);
    return response;
}

}  // namespace

// Until the month ends, with its lamps on the button.
static void OfferOnMap(const Visit& visit, ShopProduct& ware) {
    ware.EndAt = StartOfNextMonth(visit);
    ware.IsDisplayWorldMapProduct = ware.IsDisplayWorldMapTimer = true;
    ware.FeatureItemType = EnumItemType::GachaTicket;
    ware.FeatureItemId = Lamps(1).Id;
}

std::vector<Shop> ShopsFor(const Visit& visit) {
    const auto& player = visit.player;
    auto shops = Shops();
    for (const auto& shop : visit.Table<Shop>("shops")) shops.push_back(shop);
    for (auto& shop : shops) {
        int priority = static_cast<int>(shop.ShopProducts.size());
        for (auto& ware : shop.ShopProducts) {
            ware.ShopId = shop.Id;
            for (auto& item : ware.ShopProductItems) item.ShopProductId = ware.Id;
            ware.DisplayPriority = priority--;
            ware.PurchaseCount = CountOf(visit, ware.Id, *ware.LimitSaleType);
            if (ware.Id == "shop_chest" && ware.PurchaseCount == 0 && IsFeastOpen(visit))
                OfferOnMap(visit, ware);
            if (!ware.IsPass() || ware.PurchaseCount == 0) continue;
            const auto bought = std::ranges::find(player.Purchases, ware.Id, &Purchases::ProductId);
            auto& pass = ware.ShopProductPasses.front();
            const auto end = EndOfPass(visit, bought->Since, pass.RepurchasableDays);
            if (!pass.IsEternalAdSkipPass && end > DateTime::UtcNow()) pass.RepurchasableAt = end;
        }
    }
    return shops;
}

// When what is sold out is there again.
static std::optional<DateTime> ComesAgainAt(const Visit& visit, const TradeProduct& offer,
                                            const game::data::Trade& trade) {
    if (PeriodOf(trade) != EnumLimitSaleType::Week || offer.PurchasableAmount == 0 ||
        offer.PurchaseCount < offer.PurchasableAmount)
        return std::nullopt;
    const auto bought = std::ranges::find(visit.player.Purchases, offer.TradeId, &Purchases::ProductId);
    return StartOfDay(visit, bought->Since) + TimeSpan::FromDays(7);
}

std::vector<game::data::Trade> TradesFor(const Visit& visit) {
    std::vector<game::data::Trade> trades = visit.Table<game::data::Trade>("trades");
    const auto feastEnd = EndOfFeastTrade(visit);
    if (!feastEnd) std::erase_if(trades, [](const auto& trade) { return trade.Id == "t003"; });
    for (auto& trade : trades) {
        if (trade.Id == "t003") {
            trade.StartAt = StartOfFeast(visit);
            trade.EndAt = *feastEnd;
            // The game asks for stalls at its start alone, and the feast may open after any survey.
            trade.IsHideWithoutItem = !IsFeastKnown(visit);
        }
        for (auto& offer : trade.TradeProducts) {
            offer.PurchaseCount = CountOf(visit, offer.TradeId, PeriodOf(trade), trade.StartAt);
            if (const auto again = ComesAgainAt(visit, offer, trade))
                trade.NextResetAt = std::min(trade.NextResetAt.value_or(*again), *again);
            for (auto& item : offer.TradeProductItems) item.TradeProductId = offer.TradeId;
        }
    }
    return trades;
}

void SendPassGifts(Visit& visit) {
    const auto today = StartOfDay(visit);
    for (auto& bought : visit.player.Purchases) {
        if (bought.DaysToCome == 0 || bought.LastGifts >= today) continue;
        const auto ware = TryFindWare(visit, bought.ProductId);
        Gifts gifts{.Note = c_note, .DaysToWait = c_forEver};
        if (!ware || !ware->IsPass()) {
            bought.DaysToCome = 0;
            gifts.Note = c_gone;
            SendPresent(visit, gifts, EnumItemType::Coin, Item::MoneyCoinItemId, c_coinsForWhatIsGone, {});
            continue;
        }
        for (; bought.DaysToCome > 0 && bought.LastGifts < today; --bought.DaysToCome) {
            bought.LastGifts = bought.LastGifts.AddDays(1);
            for (const auto& item : ware->ShopProductPass()->ShopProductPassItems) {
                if (item.Day > 0)
                    SendPresent(visit, gifts, *item.ItemType, item.ItemId, item.ItemNum,
                                item.VignetteDeliveryParameterId);
            }
        }
    }
}

// ---- Purchases

ShopPurchaseWithResourcePostDefaultResponse BuyWithResource(
    Visit& visit, const ShopPurchaseWithResourcePostRequest& request) {
    const auto ware = FindWare(visit, request.OprProductId);
    CheckStock(ware);
    auto& wallet = visit.player.Wallet;
    switch (*ware.CostType) {
        case EnumCostType::None:
            break;
        case EnumCostType::PaidDiamond:
            if (!wallet.CanConsumePaidDiamond(ware.CostValue))
                Refuse<game::net::GachaNotEnoughCostException>();
            wallet.PaidDiamond -= ware.CostValue;
            break;
        case EnumCostType::FreeDiamond:
            PayDiamonds(wallet, ware.CostValue);
            break;
        case EnumCostType::Coin:
            if (!wallet.CanConsumeCoin(ware.CostValue)) Refuse<game::net::GachaNotEnoughCostException>();
            wallet.Money -= ware.CostValue;
            break;
        default:  // money and ads are paid elsewhere
            Refuse<game::net::GachaNotEnoughCostException>();
    }
    return Sell<ShopPurchaseWithResourcePostDefaultResponse>(visit, ware);
}

ShopPurchaseAdPostDefaultResponse BuyWithAd(Visit& visit, const ShopPurchaseAdPostRequest& request) {
    const auto ware = FindWare(visit, request.ShopProductId);
    if (ware.CostType != EnumCostType::Ad) Refuse<game::net::GachaNotEnoughCostException>();
    TakeAd(visit, "Shop", ware.Id, request.VerificationId, request.VerificationDigest,
           request.AdSkipped.value_or(false));  // first: who asks again has to hear that he was rewarded
    CheckStock(ware);
    auto response = Sell<ShopPurchaseAdPostDefaultResponse>(visit, ware);
    response.OprShopProductId = ware.Id;
    return response;
}

// What he has paid in this month.
static int& PaidThisMonth(Player& player) {
    const auto now = DateTime::UtcNow();
    const auto last = std::exchange(player.LastPayment, now);
    if (last.Month() != now.Month() || last.Year() != now.Year()) player.Store.PaidPrice = 0;
    return player.Store.PaidPrice;
}

static int PriceOf(const Visit& visit, const ShopProduct& ware) {
    const auto products = ReadRows<StoreProduct>(visit.contentFolder + "/master/mst_store_products.json");
    const auto product = std::ranges::find(products, ware.MstStoreProductId, &StoreProduct::Id);
    const auto place = product == products.end() ? 0 : product - products.begin() + 1;
    return game::services::LocalStore::PriceAt(static_cast<int>(place));
}

// The young may pay so much in a month, this purchase included.
static void CheckAge(const Visit& visit, const ShopProduct& ware) {
    const int paid = PaidThisMonth(visit.player) + PriceOf(visit, ware);
    const auto age = static_cast<EnumAgeLimitType>(visit.player.Store.Age);
    if ((age == EnumAgeLimitType::Under15 && paid > 5000) ||
        (age == EnumAgeLimitType::Over16Under19 && paid > 20'000))
        Refuse<game::net::ShopMonthlyAgeLimitOverException>();
}

ShopPreparePurchasePostDefaultResponse PreparePurchase(Visit& visit,
                                                       const ShopPreparePurchasePostRequest& request) {
    const auto ware = FindWare(visit, request.OprProductId);
    if (ware.CostType != EnumCostType::Money) Refuse<game::net::ShopProductNotFoundException>();
    CheckStock(ware);
    // Nobody pays twice for a track.
    if (HasFundPass(visit, ware.Id)) Refuse<game::net::ShopPurchaseCountLimitOverException>();
    CheckAge(visit, ware);
    auto& allowances = visit.player.Allowances;
    std::erase(allowances, ware.Id);
    allowances.push_back(ware.Id);
    return {UserStoreAllowance{.UserId = visit.player.User.UserId,
                               .OprProductId = ware.Id,
                               .ProductId = ware.ProductId,
                               .MstStoreProductId = ware.MstStoreProductId}};
}

// The local store writes what it has sold into its receipt.
struct StoreReceipt {
    std::string TransactionId;
    std::string ProductId;
    FIELDS(StoreReceipt, TransactionId, ProductId)
};
RECORDS(StoreReceipt)

// What was paid for is given, also when the permission for it got lost.
static ShopProduct PaidWare(const Visit& visit, const std::string& storeProduct) {
    std::optional<ShopProduct> paid;
    for (const auto& shop : ShopsFor(visit)) {
        for (const auto& ware : shop.ShopProducts) {
            if (ware.ProductId != storeProduct) continue;
            if (!paid || std::ranges::count(visit.player.Allowances, ware.Id) > 0) paid = ware;
        }
    }
    if (!paid) Refuse<game::net::ShopProductNotFoundException>();
    return *paid;
}

ShopPurchasePostDefaultResponse BuyInStore(Visit& visit, const ShopPurchasePostRequest& request) {
    StoreReceipt receipt;
    try {
        platform::ReadJson(request.Receipt, receipt);
    } catch (const platform::JsonException&) {
        Refuse<game::net::ShopInvalidReceiptException>();
    }
    if (receipt.TransactionId.empty() || receipt.ProductId.empty() || receipt.ProductId != request.ProductId)
        Refuse<game::net::ShopInvalidReceiptException>();
    auto& player = visit.player;
    if (std::ranges::find(player.Receipts, receipt.TransactionId) != player.Receipts.end())
        Refuse<game::net::ShopDuplicateReceiptUniqueIdException>();
    const auto ware = PaidWare(visit, receipt.ProductId);
    std::erase(player.Allowances, ware.Id);
    player.Receipts.push_back(receipt.TransactionId);
    PaidThisMonth(player) += std::max(0, std::atoi(request.Price.c_str()));
    if (ware.PaidAmount > 0)
        player.PaidDiamonds.push_back(
            {.TextId = ware.NameTextId, .Amount = ware.PaidAmount, .Price = request.RawPriceString});
    BuyFundPass(visit, ware.Id);
    auto response = Sell<ShopPurchasePostDefaultResponse>(visit, ware);
    response.UserFundPasses = player.FundPasses;
    response.UserQuickDig = DigsOf(visit);
    response.OprProductId = ware.Id;
    response.IsSandbox = true;
    response.IsFirstPay = player.Receipts.size() == 1;
    return response;
}

UserStoreProductHistoriesGetDefaultResponse GetStoreHistory(Visit& visit,
                                                            const UserStoreProductHistoriesGetRequest&) {
    const auto& bought = visit.player.PaidDiamonds;
    std::vector<UserStoreProductHistory> newestFirst(bought.rbegin(), bought.rend());
    auto left = visit.player.Wallet.PaidDiamond;
    for (auto& purchase : newestFirst) {
        purchase.Remain = static_cast<int>(std::min<int64_t>(purchase.Amount, left));
        left -= purchase.Remain;
    }
    return {std::move(newestFirst)};
}

ShopPurchaseInventoryPostDefaultResponse ExtendInventory(Visit& visit,
                                                         const ShopPurchaseInventoryPostRequest& request) {
    auto& wallet = visit.player.Wallet;
    auto& count = request.Type == EnumPurchaseInventoryType::Character
                      ? wallet.CharacterExtensionPurchasedCount
                      : wallet.OrnamentExtensionPurchasedCount;
    if (count >= NumberOf(visit, "INVENTORY_EXTENSION_PURCHASABLE_COUNT"))
        Refuse<game::net::ShopPurchaseCountLimitOverException>();
    PayDiamonds(wallet, NumberOf(visit, "INVENTORY_EXTENSION_COST_DIA_COUNT"));
    ++count;
    return {wallet};
}

TradePurchasePostDefaultResponse Trade(Visit& visit, const TradePurchasePostRequest& request) {
    for (const auto& trade : TradesFor(visit)) {
        const auto& offers = trade.TradeProducts;
        const auto offer = std::ranges::find(offers, request.OprTradeProductId, &TradeProduct::TradeId);
        if (offer == offers.end()) continue;
        if (offer->PurchasableAmount > 0 && offer->PurchaseCount >= offer->PurchasableAmount)
            Refuse<game::net::ShopPurchaseCountLimitOverException>();
        TradePurchasePostDefaultResponse response;
        const bool costsCoins = offer->CostItemId == Item::MoneyCoinItemId;
        auto& owned = costsCoins ? visit.player.Wallet.Money : ItemOf(visit, offer->CostItemId).ItemNum;
        if (owned < offer->CostValue) Refuse<game::net::GachaNotEnoughCostException>();
        owned -= offer->CostValue;
        if (!costsCoins) response.UserItem = ItemOf(visit, offer->CostItemId);

        Count(visit, offer->TradeId, PeriodOf(trade), trade.StartAt);
        Gifts gifts{.Note = c_note, .DaysToWait = c_forEver};
        for (const auto& item : offer->TradeProductItems) GiveAsSold(visit, gifts, item);
        response.UserParameter = visit.player.Wallet;
        response.Trades = TradesFor(visit);
        response.AddPresentNum = gifts.Presents;
        response.DisplayObtainInfos = std::move(gifts.Shown);
        return response;
    }
    Refuse<game::net::ShopProductOutOfTermException>();  // its stall has closed
}

}  // namespace server
