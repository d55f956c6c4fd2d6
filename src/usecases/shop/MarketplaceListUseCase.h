#pragma once

#include "data/requests/ServerMessages.h"
#include "data/user/InventoryLimit.h"
#include "data/user/UserManager.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/container/Inject.h"
#include "usecases/shop/Marketplace.h"

namespace game::data {
class UserItems;
class UserQuickDigs;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::remote {
class GameRemoteLogic;
class ShopRemoteLogic;
}  // namespace game::remote
namespace game::services {
struct ICommonUserPropertiesSetter;
struct IEcosystemAnalyzer;
}  // namespace game::services

namespace game::usecases {

class MarketplaceMenuUseCase : public Object {
public:
    std::vector<data::MarketplaceModel> CurrentMenuList() const {
        return _marketplaceGetter->FetchCurrentMenuList();
    }

protected:
    Inject<IMarketplaceGetter> _marketplaceGetter;
};

// One open marketplace: the menu that it shows, and purchases with all that they change.
class MarketplaceListUseCase final : public MarketplaceMenuUseCase {
public:
    void ChangeMenu(std::optional<data::MarketplaceModel> model);  // none: the first one that is open
    // The first open one as soon as the chosen one has closed.
    std::optional<data::MarketplaceModel> CurrentMarketplace() const;
    // As chosen, also when it has closed.
    const std::optional<data::MarketplaceModel>& CurrentMarketplaceIgnoreEndAtModel() const {
        return _currentMarketplaceModelIgnoreEndAt;
    }
    std::vector<data::UserMarketplaceItemModel> Current() const;
    Task<std::vector<data::MaintenanceInfo>> CurrentMaintenanceCheckAPI(CancellationToken cancellationToken);

    // Presents, what to show of it, and passes are the caller's.
    Task<MarketplaceObtainResult> Obtain(MarketplaceObtainOption option, CancellationToken token);
    Task<> ExtendInventory(data::EnumPurchaseInventoryType purchaseInventoryType, CancellationToken token);

private:
    void Merge(const MarketplaceObtainOption& option, const MarketplaceObtainResult& result);

    Inject<IMarketplaceSetter> _marketplaceSetter;
    Inject<IMarketplaceObtainExecutor> _marketplaceObtainExecutor;
    Inject<data::UserManager> _userManager;
    Inject<data::UserItems> _userItems;
    Inject<data::UserQuickDigs> _userQuickDigs;
    Inject<remote::GameRemoteLogic> _gameRemoteLogic;
    Inject<remote::ShopRemoteLogic> _shopRemoteLogic;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
    Inject<net::ITimeProvider> _timeProvider;

    std::string _currentMarketplaceId;
    std::optional<data::MarketplaceModel> _currentMarketplaceModelIgnoreEndAt;
};

// What more room for characters or ornaments brings.
class MarketplaceInventoryObtainConfirmUseCase final : public Object {
public:
    // By each purchase.
    static constexpr int ExtensionCount = InventoryLimitNumbers::DefaultLimitExtenstionCount;

    struct Diamonds {
        int64_t Free = 0;
        int64_t Paid = 0;
    };
    Diamonds GetCurrentDiamond() const;
    int GetCurrentInventoryCount(data::EnumPurchaseInventoryType inventoryType) const;
    int GetMaxInventoryCount(data::EnumPurchaseInventoryType inventoryType) const;

private:
    Inject<data::UserManager> _userManager;
    data::InventoryLimit _inventoryLimit;
};

}  // namespace game::usecases
