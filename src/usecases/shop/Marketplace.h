#pragma once

#include "data/records/DungeonPlay.h"
#include "data/records/Shop.h"
#include "data/records/User.h"
#include "data/view/MarketplaceModels.h"
#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::data {
struct IDataChangeNotifier;
}
namespace game::remote {
struct ShopPurchasePostDefaultModel;
}

// What the shop and the trades sell, as others ask for it.
namespace game::usecases {

struct MarketplaceObtainOption {
    data::UserMarketplaceItemModel ItemModel;
    bool IsIAAProduct = false;  // paid with an ad, which the next ones prove
    std::string ShopProductId;
    std::string VerificationId;
    std::string VerificationDigest;
    bool IsAdSkip = false;

    static MarketplaceObtainOption Create(data::UserMarketplaceItemModel itemModel) {
        return {std::move(itemModel)};
    }
    static MarketplaceObtainOption CreateWithAd(data::UserMarketplaceItemModel itemModel,
                                                std::string shopProductId, std::string verificationId,
                                                std::string verificationDigest, bool isAdSkip) {
        return {std::move(itemModel),          true,    std::move(shopProductId), std::move(verificationId),
                std::move(verificationDigest), isAdSkip};
    }
};

struct MarketplaceObtainResult {
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::Shop> AddShops;
    std::vector<data::Trade> AddTrades;
    int AddPresentNum = 0;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    std::optional<data::UserItem> UserItem;          // of a trade
    std::vector<data::UserFundPass> UserFundPasses;  // of a purchase in the store
    std::optional<data::UserQuickDig> UserQuickDig;
};

// Buys, and changes none of the player's data.
struct IMarketplaceObtainExecutor {
    virtual ~IMarketplaceObtainExecutor() = default;
    virtual Task<MarketplaceObtainResult> Obtain(MarketplaceObtainOption option, CancellationToken token) = 0;
    virtual Task<MarketplaceObtainResult> ObtainIAAProduct(MarketplaceObtainOption option,
                                                           CancellationToken token) = 0;
};

// A menu is a tab of the shop or a trade. Those that are closed at the moment are never given.
struct IMarketplaceGetter {
    using Items = std::vector<data::UserMarketplaceItemModel>;
    using Menu = std::optional<data::MarketplaceModel>;
    using Item = std::optional<data::UserMarketplaceItemModel>;

    virtual ~IMarketplaceGetter() = default;
    virtual Items FetchCurrent(const data::MarketplaceModel& menu) const = 0;  // what it shows now
    virtual Item Get(const std::string& shopProductId) const = 0;              // also when it isn't on sale
    virtual std::vector<data::MarketplaceModel> FetchCurrentMenuList() const = 0;
    virtual Menu GetDefaultMenu() const = 0;
    virtual Menu GetDiamondMenu() const = 0;
    virtual Menu GetPackMenu() const = 0;
    virtual Menu GetPassMenu() const = 0;
    virtual Menu GetTradeMenu() const = 0;  // the most important trade
    virtual Menu GetTradeMenu(const std::string& tradeId) const = 0;
    virtual Menu GetMenuMatchToItem(const std::string& marketPlaceItemId) const = 0;
    virtual Item GetShopItemToItem(const std::string& marketPlaceItemId) const = 0;  // on sale now
    // Something that costs nothing, or an ad.
    virtual bool ExistsFreeMarketplace() const = 0;
    virtual bool ExistsFreePack() const = 0;
    virtual bool ExistsFreePass() const = 0;
    virtual bool ExistsFreeEvent() const = 0;
    virtual bool HasEventItems() const = 0;
    virtual Items GetLimitedItems() const = 0;  // those that the world map shows
};

// Told of purchases that were paid before the game was closed, and granted only now.
struct IShopRestoreDelegate {
    virtual ~IShopRestoreDelegate() = default;
    virtual void OnRestore(const remote::ShopPurchasePostDefaultModel& result) = 0;
};

struct IMarketplaceSetter {
    virtual ~IMarketplaceSetter() = default;
    virtual Task<> Initialize(std::vector<data::Shop> shops, std::vector<data::Trade> trades,
                              Ptr<IShopRestoreDelegate> shopRestoreDelegate, CancellationToken token) = 0;
    virtual void RegisterShopItem(const std::vector<data::Shop>& shops) = 0;
    virtual void RegisterTradeItem(const std::vector<data::Trade>& trades) = 0;
    // After a change of the player that no list of the server tells.
    virtual void UpdateInventoryExtensionItem() = 0;
    virtual void UpdateAdSkipCanObtain() = 0;
};

struct IMarketplaceNotifier {
    virtual ~IMarketplaceNotifier() = default;
    virtual data::IDataChangeNotifier& NotificationSender() = 0;  // tells after every purchase
};

struct IShopStatusGetter {
    virtual ~IShopStatusGetter() = default;
    virtual bool HasPurchasedProductDeferred() const = 0;  // somebody else has to agree to a purchase
};

struct IMarketplaceConsumptionChecker {
    virtual ~IMarketplaceConsumptionChecker() = default;
    virtual bool CanConsume(const data::UserMarketplaceItemModel& marketplaceItemModel) const = 0;
};

}  // namespace game::usecases
