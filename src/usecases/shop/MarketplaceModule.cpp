/*
 * Holds the shops and trades that the server has sent as counters, each a menu with its ready item
 * models, and answers queries and purchases from them. The Register methods rebuild _shops or
 * _trades from scratch, and RegisterShopItem also refreshes _purchasableProducts, by which Obtain
 * later chooses the way to pay. Queries test time, resources and sale conditions at each call, so
 * items come into and go out of sight without a new registration. CanObtain, however, is stored
 * with the item, and the two Update methods adjust it in place. Purchases return the server's
 * answer as a MarketplaceObtainResult for the caller to merge.
 */
#include "usecases/shop/MarketplaceModule.h"

#include <algorithm>
#include <set>

#include "data/master/ProgressionAccessors.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserItems.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "platform/collection/Sort.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "usecases/shop/MarketplaceItemCreator.h"
#include "usecases/shop/ShopCoreModule.h"

namespace game::usecases {

using namespace data;

MarketplaceModule::MarketplaceModule() = default;
MarketplaceModule::~MarketplaceModule() = default;

// ---- what the server has told

namespace {

// The answer to a purchase that is granted at the start has the newest shops.
struct RestoredShops final : Object, Implements<IShopRestoreDelegate> {
    explicit RestoredShops(Ptr<IShopRestoreDelegate> next) : Next(std::move(next)) {}
    void OnRestore(const remote::ShopPurchasePostDefaultModel& result) override {
        // The shops are kept before the answer is passed on to the caller's delegate, which may be
        // null. A second restore replaces the shops of the first.
        Shops = result.Shops;
        if (Next) Next->OnRestore(result);
    }

    Ptr<IShopRestoreDelegate> Next;
    std::vector<Shop> Shops;
};

std::vector<ShopProduct> ProductsOf(const std::vector<Shop>& shops) {
    std::vector<ShopProduct> products;
    for (const auto& shop : shops)
        products.insert(products.end(), shop.ShopProducts.begin(), shop.ShopProducts.end());
    return products;
}

// Null when no result has this id. The pointer leads into the given vector, so it dies when
// RegisterShopItem assigns _purchasableProducts anew.
const ShopProductResult* FindResult(const std::vector<ShopProductResult>& results, const std::string& id) {
    const auto found =
        std::ranges::find(results, id, [](const ShopProductResult& result) { return result.ShopProduct.Id; });
    return found == results.end() ? nullptr : &*found;
}

}  // namespace

Task<> MarketplaceModule::Initialize(std::vector<Shop> shops, std::vector<Trade> trades,
                                     Ptr<IShopRestoreDelegate> shopRestoreDelegate, CancellationToken token) {
    const auto restored = New<RestoredShops>(std::move(shopRestoreDelegate));
    const auto rows = _mstStoreProducts->GetAll();
    // Whatever the store setup throws is held back until shops, trades and notifications are
    // ready, then thrown again, so the caller still learns of it.
    std::exception_ptr failure;
    try {
        co_await _shopCore->InitializeIAPAndValidateShopList(ProductsOf(shops), {rows.begin(), rows.end()},
                                                             restored, token);
    } catch (...) {
        failure = std::current_exception();
    }
    RegisterShopItem(restored->Shops.empty() ? shops : restored->Shops);  // much of it costs no money
    RegisterTradeItem(trades);
    _notificationSender.Initialize();
    if (failure) std::rethrow_exception(failure);
}

// Replaces all shops, so the list must be complete: a shop that isn't in it is gone afterwards.
// Pointers into _shops and _purchasableProducts end here too.
void MarketplaceModule::RegisterShopItem(const std::vector<Shop>& shops) {
    _shops.clear();
    _purchasableProducts = _shopCore->ValidateShopList(ProductsOf(shops));
    const auto now = _timeProvider->TimeOffset();
    for (const auto& shop : shops) {
        MarketplaceModel menu{shop.Id, MarketplaceType::Shop, Localization::Get(shop.NameTextId)};
        menu.ShopCategoryType = shop.ShopCategoryType;
        _shops.push_back({std::move(menu), {}});

        auto products = shop.ShopProducts;
        for (auto& extension : _itemCreator->CreateInventoryExtensions(shop))
            products.push_back(std::move(extension));
        Items items;
        for (const auto& product : products) {
            const auto* result = FindResult(_purchasableProducts, product.Id);
            // Only a product with a store id needs a result. One without goes on with a null
            // result, which Create accepts.
            if (!result && !product.MstStoreProductId.empty()) continue;  // the store doesn't have it
            items.push_back(_itemCreator->Create(product, result, shop.ShopCategoryType, now));
        }
        _shops.back().Items = std::move(items);
    }
}

void MarketplaceModule::RegisterTradeItem(const std::vector<Trade>& trades) {
    _trades.clear();
    for (const auto& trade : trades) {
        // A set, so that each cost item is named once: products that cost a, b and a give {a, b},
        // and a sum over the ids doesn't count a twice.
        std::set<std::string> costs;
        Items items;
        for (const auto& product : trade.TradeProducts) {
            costs.insert(product.CostItemId);
            items.push_back(_itemCreator->Create(product, trade));
        }
        auto menu = MarketplaceModel::CreateForTrade(
            trade.Id, Localization::Get(trade.NameTextId), trade.IconKey, trade.StartAtOffset(),
            trade.ActualEndAtOffset(), {costs.begin(), costs.end()}, trade.IsHideWithoutItem,
            trade.NextResetAtOffset(), trade.Priority);
        _trades.push_back({std::move(menu), std::move(items)});
    }
}

// Refreshes the two extension items in place, without a new registration. Player() must already
// have the new counts, which is why ExtendInventory stores the parameters first.
void MarketplaceModule::UpdateInventoryExtensionItem() {
    for (auto& shop : _shops) {
        for (auto& item : shop.Items) {
            auto& model = item.MarketplaceItem;
            if (model.MarketplaceItemId == MarketplaceItemCreator::CharacterInventoryExtensionId) {
                model.PurchaseCount = Player().CharacterExtensionPurchasedCount;
            } else if (model.MarketplaceItemId == MarketplaceItemCreator::OrnamentInventoryExtensionId) {
                model.PurchaseCount = Player().OrnamentExtensionPurchasedCount;
            } else {
                continue;
            }
            // With a limit of 5, a count of 4 still allows a purchase and a count of 5 doesn't.
            item.CanObtain = model.PurchaseCount < model.PurchasableAmount;
        }
    }
}

void MarketplaceModule::UpdateAdSkipCanObtain() {
    const bool isActive = Player().IsEnableAdSkip(_timeProvider->TimeOffset());
    for (auto& shop : _shops) {
        for (auto& item : shop.Items) {
            if (!item.MarketplaceItem.IsValidAdSkipPass()) continue;
            item.CanObtain = !isActive;
            _commonUserPropertiesSetter->SetIsAdsBlocker(isActive);
        }
    }
}

// ---- menus

std::vector<MarketplaceModel> MarketplaceModule::FetchCurrentMenuList() const {
    std::vector<MarketplaceModel> open;
    // Shops come before trades, each in the order of registration. GetDefaultMenu takes the first
    // entry, so a trade is the default only while no shop is open.
    for (const auto* counters : {&_shops, &_trades}) {
        for (const auto& counter : *counters) {
            if (IsOpen(counter.Menu)) open.push_back(counter.Menu);
        }
    }
    return open;
}

bool MarketplaceModule::IsOpen(const MarketplaceModel& menu) const {
    const auto now = _timeProvider->TimeOffset();
    // Both ends are inclusive, and a missing one sets no limit.
    if (menu.StartAt && *menu.StartAt > now) return false;
    if (menu.EndAt && *menu.EndAt < now) return false;
    // A menu that hides without resources closes as soon as the player has none of its cost items.
    // With no cost ids the sum is 0, which closes it as well.
    return !menu.IsHideIfNotHaveResource || GetResourceSum(menu) != 0;
}

int64_t MarketplaceModule::GetResourceSum(const MarketplaceModel& menu) const {
    // Amounts of different things are added up, so the sum only tells whether there is anything to
    // spend: no money and 3 of an item give 3.
    int64_t sum = 0;
    for (const auto& id : menu.ExpectedCostIdList) {
        sum += _mstItems->Get(EnumItemType::Coin, id) ? Player().Money : _userItems->GetByItemId(id)->ItemNum;
    }
    return sum;
}

namespace {

template <class Test>
IMarketplaceGetter::Menu FirstMenu(const std::vector<MarketplaceModel>& open, Test test) {
    // The match is copied out, so the result outlives the temporary list that callers pass.
    const auto found = std::ranges::find_if(open, test);
    return found == open.end() ? std::nullopt : std::optional(*found);
}

}  // namespace

IMarketplaceGetter::Menu MarketplaceModule::GetDefaultMenu() const {
    return FirstMenu(FetchCurrentMenuList(), [](const MarketplaceModel&) { return true; });
}
// There is no fallback here: none means that no shop of this category is open, whereas the trade
// lookups fall back to the default menu.
IMarketplaceGetter::Menu MarketplaceModule::GetShopMenu(EnumShopCategoryType category) const {
    return FirstMenu(FetchCurrentMenuList(), [&](const MarketplaceModel& menu) {
        return menu.Type == MarketplaceType::Shop && menu.ShopCategoryType == category;
    });
}
IMarketplaceGetter::Menu MarketplaceModule::GetTradeMenu() const {
    auto open = FetchCurrentMenuList();
    // Highest priority first, and stable: of trades with priorities 1, 3 and 3 the 3 that was
    // registered first wins. Shops are sorted along with them, but the type test below skips them.
    StableSort(open, [](const auto& a, const auto& b) { return a.Priority > b.Priority; });
    const auto trade =
        FirstMenu(open, [](const MarketplaceModel& menu) { return menu.Type == MarketplaceType::Trade; });
    return trade ? trade : GetDefaultMenu();
}
IMarketplaceGetter::Menu MarketplaceModule::GetTradeMenu(const std::string& tradeId) const {
    const auto trade = FirstMenu(FetchCurrentMenuList(), [&](const MarketplaceModel& menu) {
        return menu.Type == MarketplaceType::Trade && menu.Id == tradeId;
    });
    return trade ? trade : GetDefaultMenu();
}

// ---- products

// A pass is always in sight, also before and after its time.
bool MarketplaceModule::IsInSight(const UserMarketplaceItemModel& item) const {
    const auto& model = item.MarketplaceItem;
    const auto now = _timeProvider->TimeOffset();
    if (!model.IsPass() && (model.StartDate > now || model.EndDate < now)) return false;
    // Such a product shows up only after the main dungeon in ConditionSaleValue is cleared at the
    // player's present difficulty, so a change of difficulty can hide it again.
    if (model.ConditionSaleType == EnumConditionSaleType::ArrivalArea &&
        !_userDungeons->IsClearMainDungeon(model.ConditionSaleValue, Player().DifficultyLevel))
        return false;
    return item.IsVisible();
}

void MarketplaceModule::AddInSight(Items& items, const Counter& counter) const {
    for (const auto& item : counter.Items) {
        if (IsInSight(item)) items.push_back(item);
    }
}

// Diamonds are sold beside the packs as well, and passes without a tab beside those that have one.
IMarketplaceGetter::Items MarketplaceModule::FetchCurrent(const MarketplaceModel& menu) const {
    // Type and id alone select the counter. The menu's opening time isn't tested, so one that has
    // closed since can still be read while it is registered.
    const auto& counters = menu.Type == MarketplaceType::Shop ? _shops : _trades;
    const auto own =
        std::ranges::find(counters, menu.Id, [](const Counter& counter) { return counter.Menu.Id; });
    Items items;
    if (own == counters.end()) return items;
    AddInSight(items, *own);

    std::optional<EnumShopCategoryType> beside;
    if (menu.ShopCategoryType == EnumShopCategoryType::Pack) beside = EnumShopCategoryType::Diamond;
    if (menu.ShopCategoryType == EnumShopCategoryType::Pass) beside = EnumShopCategoryType::NonePass;
    if (!beside) return items;
    // A category is set by now, so a shop without one can't match. The first shop of that category
    // is taken, and its items follow the menu's own.
    const auto more = std::ranges::find(_shops, beside,
                                        [](const Counter& counter) { return counter.Menu.ShopCategoryType; });
    if (more != _shops.end()) AddInSight(items, *more);
    return items;
}

namespace {

IMarketplaceGetter::Item FindItem(const IMarketplaceGetter::Items& items, const std::string& id) {
    const auto found = std::ranges::find(items, id, [](const UserMarketplaceItemModel& item) {
        return item.MarketplaceItem.MarketplaceItemId;
    });
    return found == items.end() ? std::nullopt : std::optional(*found);
}

}  // namespace

// Searches all that is registered, also closed menus and items out of sight, while
// GetShopItemToItem keeps to what is open and in sight. If a shop and a trade share an id, the
// shop's item wins.
IMarketplaceGetter::Item MarketplaceModule::Get(const std::string& shopProductId) const {
    for (const auto* counters : {&_shops, &_trades}) {
        for (const auto& counter : *counters) {
            if (auto item = FindItem(counter.Items, shopProductId)) return item;
        }
    }
    return std::nullopt;
}

// Matches what a menu shows, not where the item is registered: a diamond product is also listed
// under Pack, so whichever of the two menus comes first is returned.
IMarketplaceGetter::Menu MarketplaceModule::GetMenuMatchToItem(const std::string& marketPlaceItemId) const {
    const auto match = FirstMenu(FetchCurrentMenuList(), [&](const MarketplaceModel& menu) {
        return FindItem(FetchCurrent(menu), marketPlaceItemId).has_value();
    });
    return match ? match : GetDefaultMenu();
}

IMarketplaceGetter::Item MarketplaceModule::GetShopItemToItem(const std::string& marketPlaceItemId) const {
    for (const auto& menu : FetchCurrentMenuList()) {
        if (auto item = FindItem(FetchCurrent(menu), marketPlaceItemId)) return item;
    }
    return std::nullopt;
}

IMarketplaceGetter::Items MarketplaceModule::GetLimitedItems() const {
    const auto now = _timeProvider->TimeOffset();
    Items limited;
    for (const auto& shop : _shops) {
        std::ranges::copy_if(shop.Items, std::back_inserter(limited), [&](const auto& item) {
            return item.MarketplaceItem.IsDisplayWorldMapProduct && item.CanObtain &&
                   item.MarketplaceItem.EndDate >= now;
        });
    }
    StableSort(limited, [](const auto& a, const auto& b) {
        return a.MarketplaceItem.EndDate < b.MarketplaceItem.EndDate;
    });
    return limited;
}

// ---- what costs nothing

bool MarketplaceModule::ExistsFreeItem(const Menu& menu) const {
    // False for none, so a caller can pass the result of a menu lookup directly.
    return menu && std::ranges::any_of(FetchCurrent(*menu), &UserMarketplaceItemModel::IsFree);
}
bool MarketplaceModule::ExistsFreeMarketplace() const {
    return std::ranges::any_of(FetchCurrentMenuList(), [this](const MarketplaceModel& menu) {
        // Trades don't count, and the Diamond menu isn't asked itself; a free diamond product
        // still counts through an open Pack menu, since FetchCurrent lists it there.
        return menu.Type != MarketplaceType::Trade &&
               menu.ShopCategoryType != EnumShopCategoryType::Diamond && ExistsFreeItem(menu);
    });
}
bool MarketplaceModule::HasEventItems() const {
    const auto menu = GetEventMenu();
    return menu && !FetchCurrent(*menu).empty();
}

// ---- purchases

namespace {

// What the answers to all purchases have in common.
template <class Answer>
MarketplaceObtainResult ResultOf(Answer answer) {
    MarketplaceObtainResult result;
    result.UserParameter = std::move(answer.UserParameter);
    result.AddPresentNum = answer.AddPresentNum;
    result.DisplayObtainInfos = std::move(answer.DisplayObtainInfos);
    // Answer types differ in which of these fields they have, and the compiler checks each type.
    // What is absent keeps its default, which Merge takes as nothing to change.
    if constexpr (requires { answer.Shops; }) result.AddShops = std::move(answer.Shops);
    if constexpr (requires { answer.Trades; }) result.AddTrades = std::move(answer.Trades);
    if constexpr (requires { answer.UserItem; }) result.UserItem = std::move(answer.UserItem);
    if constexpr (requires { answer.UserFundPasses; })
        result.UserFundPasses = std::move(answer.UserFundPasses);
    if constexpr (requires { answer.UserQuickDig; }) result.UserQuickDig = std::move(answer.UserQuickDig);
    return result;
}

}  // namespace

Task<MarketplaceObtainResult> MarketplaceModule::Obtain(MarketplaceObtainOption option,
                                                        CancellationToken token) {
    const auto id = option.ItemModel.MarketplaceItem.MarketplaceItemId;
    MarketplaceObtainResult result;
    // An id that isn't among the validated products is taken to be a trade's. Known products go by
    // cost type: money through the store, ads with their verification, the rest with resources.
    if (const auto* known = FindResult(_purchasableProducts, id); !known) {
        result = ResultOf(co_await _tradeRemoteLogic->TradePurchasePost(id, token));
    } else if (known->ShopProduct.CostType == EnumCostType::Money) {
        result = ResultOf(co_await _shopCore->Purchase(known->ShopProduct, token));
    } else if (known->ShopProduct.CostType == EnumCostType::Ad) {
        result = ResultOf(co_await _shopRemoteLogic->ShopPurchaseAdPost(
            id, option.VerificationId, option.VerificationDigest, option.IsAdSkip, token));
    } else {
        result = ResultOf(co_await _shopRemoteLogic->ShopPurchaseWithResourcePost(id, token));
    }
    // Reached only after success, as an exception from the purchase leaves the method earlier.
    _notificationSender.NotifyChanged();
    co_return result;
}

Task<MarketplaceObtainResult> MarketplaceModule::ObtainIAAProduct(MarketplaceObtainOption option,
                                                                  CancellationToken token) {
    // The id comes from the option itself rather than from ItemModel, and isn't looked up, so the
    // product needn't be on any counter.
    auto answer = co_await _shopRemoteLogic->ShopPurchaseAdPost(
        option.ShopProductId, option.VerificationId, option.VerificationDigest, option.IsAdSkip, token);
    _notificationSender.NotifyChanged();
    co_return ResultOf(std::move(answer));
}

bool MarketplaceConsumptionChecker::CanConsume(const UserMarketplaceItemModel& marketplaceItemModel) const {
    const auto& price = marketplaceItemModel.MarketplaceItem.PriceValue;
    const auto& player = _userManager->Parameter.value();
    switch (price.Type) {
        // These take nothing from the player's balances, so there is nothing to check.
        case PriceType::None:
        case PriceType::Money:
        case PriceType::Ad:
            return true;
        case PriceType::PaidDiamond:
            return player.CanConsumePaidDiamond(price.CostValue);
        case PriceType::FreeDiamond:
            return player.CanConsumeDiamond(price.CostValue);
        case PriceType::Coin:
            return player.CanConsumeCoin(price.CostValue);
        case PriceType::Item:
            // Owning exactly the price is enough: 10 owned covers a cost of 10, 9 doesn't.
            return _userItems->GetByItemId(price.ItemId)->ItemNum >= price.CostValue;
    }
    throw ArgumentOutOfRangeException("There is no such kind of price");
}

}  // namespace game::usecases
