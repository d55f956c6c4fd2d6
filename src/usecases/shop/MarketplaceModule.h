/*
 * Keeps the menus on sale together with their items, shop menus apart from trade menus, and serves
 * them through four interfaces: one to obtain, one to read, one to fill and one to announce
 * changes. The menus for diamonds, packs, passes and events differ only in the category they hand
 * to one shared lookup. The free checks for packs, passes and events build on those same menus, so
 * a change to the lookup reaches them too. A second, smaller class decides on consumption with the
 * player's data and items alone and needs nothing from the first.
 */
#pragma once

#include "data/user/DataChangeNotifier.h"
#include "data/user/UserManager.h"
#include "platform/container/Inject.h"
#include "usecases/shop/Marketplace.h"

namespace game::data {
// Forward declarations are enough for types that are only injected. UserManager is included in
// full because Player() reads one of its members inline, and the notifier because it is held by
// value.
class MstItems;
class MstStoreProducts;
class UserDungeons;
class UserItems;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::remote {
class ShopRemoteLogic;
class TradeRemoteLogic;
}  // namespace game::remote
namespace game::services {
struct ICommonUserPropertiesSetter;
}

namespace game::usecases {

class MarketplaceItemCreator;
struct IShopCore;
struct ShopProductResult;

// All that is for sale, as the server has told it last.
class MarketplaceModule final : public Object,
                                public Implements<IMarketplaceObtainExecutor, IMarketplaceGetter,
                                                  IMarketplaceSetter, IMarketplaceNotifier> {
public:
    // Constructor and destructor are defined out of line because ShopProductResult is incomplete
    // here: a vector of it can't be built or destroyed before the type is known.
    MarketplaceModule();
    ~MarketplaceModule() override;

    Task<MarketplaceObtainResult> Obtain(MarketplaceObtainOption option, CancellationToken token) override;
    Task<MarketplaceObtainResult> ObtainIAAProduct(MarketplaceObtainOption option,
                                                   CancellationToken token) override;

    Items FetchCurrent(const data::MarketplaceModel& menu) const override;
    Item Get(const std::string& shopProductId) const override;
    std::vector<data::MarketplaceModel> FetchCurrentMenuList() const override;
    Menu GetDefaultMenu() const override;
    Menu GetDiamondMenu() const override { return GetShopMenu(data::EnumShopCategoryType::Diamond); }
    Menu GetPackMenu() const override { return GetShopMenu(data::EnumShopCategoryType::Pack); }
    Menu GetPassMenu() const override { return GetShopMenu(data::EnumShopCategoryType::Pass); }
    Menu GetTradeMenu() const override;
    Menu GetTradeMenu(const std::string& tradeId) const override;
    Menu GetMenuMatchToItem(const std::string& marketPlaceItemId) const override;
    Item GetShopItemToItem(const std::string& marketPlaceItemId) const override;
    bool ExistsFreeMarketplace() const override;
    bool ExistsFreePack() const override { return ExistsFreeItem(GetPackMenu()); }
    bool ExistsFreePass() const override { return ExistsFreeItem(GetPassMenu()); }
    bool ExistsFreeEvent() const override { return ExistsFreeItem(GetEventMenu()); }
    bool HasEventItems() const override;
    Items GetLimitedItems() const override;

    // The lists come by value, so the task can keep them across a suspension. The two Register
    // methods below finish before they return and can take references.
    Task<> Initialize(std::vector<data::Shop> shops, std::vector<data::Trade> trades,
                      Ptr<IShopRestoreDelegate> shopRestoreDelegate, CancellationToken token) override;
    void RegisterShopItem(const std::vector<data::Shop>& shops) override;
    void RegisterTradeItem(const std::vector<data::Trade>& trades) override;
    void UpdateInventoryExtensionItem() override;
    void UpdateAdSkipCanObtain() override;

    // Hands out a reference to a member, so it must not be kept longer than this module.
    data::IDataChangeNotifier& NotificationSender() override { return _notificationSender; }

private:
    // One menu and the items that belong to it, kept together so that the two can't get out of
    // step.
    struct Counter {
        data::MarketplaceModel Menu;
        // The type needs its qualifier because the member has the same name.
        IMarketplaceGetter::Items Items;
    };

    Menu GetShopMenu(data::EnumShopCategoryType category) const;
    Menu GetEventMenu() const { return GetShopMenu(data::EnumShopCategoryType::Event); }
    bool ExistsFreeItem(const Menu& menu) const;
    bool IsOpen(const data::MarketplaceModel& menu) const;
    bool IsInSight(const data::UserMarketplaceItemModel& item) const;
    void AddInSight(Items& items, const Counter& counter) const;
    int64_t GetResourceSum(const data::MarketplaceModel& menu) const;
    // Takes the value out of Parameter without testing for one, so the player's data has to be
    // there before anything calls this.
    const data::UserParameter& Player() const { return _userManager->Parameter.value(); }

    Inject<data::MstItems> _mstItems;
    Inject<data::MstStoreProducts> _mstStoreProducts;
    Inject<MarketplaceItemCreator> _itemCreator;
    Inject<IShopCore> _shopCore;
    Inject<data::UserItems> _userItems;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::UserManager> _userManager;
    Inject<remote::ShopRemoteLogic> _shopRemoteLogic;
    Inject<remote::TradeRemoteLogic> _tradeRemoteLogic;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;

    std::vector<Counter> _shops;
    std::vector<Counter> _trades;
    std::vector<ShopProductResult> _purchasableProducts;
    data::ThrottledDataChangeNotifier _notificationSender;
};

// Has its own injected members, so it can be used without a marketplace that has been initialized.
class MarketplaceConsumptionChecker final : public Object, public Implements<IMarketplaceConsumptionChecker> {
public:
    bool CanConsume(const data::UserMarketplaceItemModel& marketplaceItemModel) const override;

private:
    Inject<data::UserManager> _userManager;
    Inject<data::UserItems> _userItems;
};

}  // namespace game::usecases
