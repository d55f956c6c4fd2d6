#pragma once

#include <set>

#include "data/rows/ProgressionRows.h"
#include "platform/container/Inject.h"
#include "services/billing/IAPManager.h"
#include "usecases/shop/Marketplace.h"

namespace game::remote {
class ShopRemoteLogic;
}
namespace game::services {
struct IPurchaseAnalyzer;
}

namespace game::usecases {

struct ShopProductResult {
    data::ShopProduct ShopProduct;
    std::string PriceForStore;  // as the store writes it; empty for what isn't sold for money
};

EXCEPTION(ShopPurchaseNoResultException, Exception);
EXCEPTION(ShopDeferredPurchaseException, Exception);

struct IShopCore {
    using Products = std::vector<ShopProductResult>;

    virtual ~IShopCore() = default;
    // Once. Purchases that were paid earlier are granted meanwhile.
    virtual Task<Products> InitializeIAPAndValidateShopList(std::vector<data::ShopProduct> shopProducts,
                                                            std::vector<data::StoreProduct> storeProducts,
                                                            Ptr<IShopRestoreDelegate> shopRestoreDelegate,
                                                            CancellationToken token) = 0;
    // Without what the store would have to sell and doesn't know.
    virtual Products ValidateShopList(const std::vector<data::ShopProduct>& shopProducts) const = 0;
    virtual Task<remote::ShopPurchasePostDefaultModel> Purchase(data::ShopProduct shopProduct,
                                                                CancellationToken token) = 0;
};

// The game server's part of a purchase in the store.
class IssuePurchaseAllowanceAPI final : public Object,
                                        public Implements<services::IIssuePurchaseAllowanceAPI> {
public:
    explicit IssuePurchaseAllowanceAPI(Ptr<remote::ShopRemoteLogic> shopRemoteLogic)
        : _shopRemoteLogic(std::move(shopRemoteLogic)) {}
    Task<services::StoreAllowance> Execute(CancellationToken token, std::string productId,
                                           std::string productSubId) override;

private:
    Ptr<remote::ShopRemoteLogic> _shopRemoteLogic;
};

class PurchaseExecuteAPI final : public Object, public Implements<services::IPurchaseExecuteAPI> {
public:
    explicit PurchaseExecuteAPI(Ptr<remote::ShopRemoteLogic> shopRemoteLogic)
        : _shopRemoteLogic(std::move(shopRemoteLogic)) {}
    // What somebody else agrees to later is granted at the next start, and not before.
    Task<services::ExecuteResult> Execute(CancellationToken token, services::IAPStoreReceipt storeReceipt,
                                          bool isDeferredPurchase) override;

private:
    Ptr<remote::ShopRemoteLogic> _shopRemoteLogic;
};

// What costs real money: known by the store, paid there, granted by the game server.
class ShopCoreModule final
    : public Object,
      public Implements<services::IInAppPurchaseRestoreDelegate, services::IInAppPurchaseDeferredDelegate,
                        IShopCore, IDisposable, IShopStatusGetter> {
public:
    Task<Products> InitializeIAPAndValidateShopList(std::vector<data::ShopProduct> shopProducts,
                                                    std::vector<data::StoreProduct> storeProducts,
                                                    Ptr<IShopRestoreDelegate> shopRestoreDelegate,
                                                    CancellationToken token) override;
    Products ValidateShopList(const std::vector<data::ShopProduct>& shopProducts) const override;
    Task<remote::ShopPurchasePostDefaultModel> Purchase(data::ShopProduct shopProduct,
                                                        CancellationToken token) override;
    bool HasPurchasedProductDeferred() const override;
    void Dispose() override;

private:
    void OnRestored(const services::IAPPurchaseResult& purchaseResult) override;
    void OnPurchased(const services::IAPPurchaseResult&) override {}  // never granted before the next start
    void Report(const services::IAPPurchaseResult& purchase, int paidAmount) const;

    Inject<remote::ShopRemoteLogic> _shopRemoteLogic;
    Inject<services::IPurchaseAnalyzer> _purchaseAnalyzer;
    Inject<services::IProviderPurchasingModule> _purchasingModule{Optional};  // else the device's store

    Ref<IssuePurchaseAllowanceAPI> _allowanceApi;
    Ref<PurchaseExecuteAPI> _purchaseApi;
    Ref<services::IAPManager> _inAppPurchase;
    Ptr<IShopRestoreDelegate> _shopRestoreDelegate;
    std::set<std::string> _deferredProductIds;  // in this run
};

}  // namespace game::usecases
