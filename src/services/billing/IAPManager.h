/*
 * Declares the billing interface that the game uses, the delegates that report purchases finished
 * outside a direct call, and the manager behind them. Setup supplies the server APIs and
 * delegates, Initialize the products; purchases are possible after that. Restored purchases are
 * reported through one delegate and those the store delivers later through the other, while a
 * direct purchase returns its result to the caller.
 */
#pragma once

#include "services/billing/IAPStoreController.h"

namespace game::services {

struct IInAppPurchaseRestoreDelegate {
    virtual ~IInAppPurchaseRestoreDelegate() = default;
    // For each purchase that was open when the game started and has been granted now.
    virtual void OnRestored(const IAPPurchaseResult& purchaseResult) = 0;
};

struct IInAppPurchaseDeferredDelegate {
    virtual ~IInAppPurchaseDeferredDelegate() = default;
    // Called after a purchase that the store delivered outside a direct call or a restore has been
    // executed.
    virtual void OnPurchased(const IAPPurchaseResult& purchaseResult) = 0;
};

struct IInAppPurchase {
    virtual ~IInAppPurchase() = default;
    // Also settles open purchases, so it can throw IAPRestoreException although the products have
    // loaded.
    virtual Task<> Initialize(CancellationToken cancellationToken, std::vector<std::string> productIds) = 0;
    virtual const std::vector<IAPProduct>& GetProducts() const = 0;
    virtual bool IsPurchasedProductDeferred(const std::string& productId) const = 0;
    // Throws InvalidOperationException if the product isn't among those of GetProducts.
    virtual Task<IAPPurchaseResult> IssuePurchaseAllowanceAndExecutePurchase(
        CancellationToken cancellationToken, IAPProduct product, std::string productSubId) = 0;
};

// The game's billing. Nothing is bought without the game server's permission, and a purchase that it has not
// granted stays open at the store until the next start.
class IAPManager final : public Object, public Implements<IInAppPurchase, IDisposable> {
public:
    // Uses the default provider; the other constructor lets the caller choose the store.
    IAPManager() : IAPManager(New<ProviderDefaultPurchasingModule>()) {}
    explicit IAPManager(Ref<IProviderPurchasingModule> providerPurchasingModule)
        : _providerPurchasingModule(std::move(providerPurchasingModule)) {}
    ~IAPManager() override { Dispose(); }

    // Must be called before Initialize, which throws otherwise.
    void Setup(Ptr<IIssuePurchaseAllowanceAPI> allowanceApi, Ptr<IPurchaseExecuteAPI> purchaseApi,
               Ptr<IInAppPurchaseRestoreDelegate> restoreDelegate,
               Ptr<IInAppPurchaseDeferredDelegate> deferredDelegate);
    Task<> Initialize(CancellationToken cancellationToken, std::vector<std::string> productIds) override;
    // Returns a reference to the manager's own list, which Initialize clears and refills; copy
    // what must last longer.
    const std::vector<IAPProduct>& GetProducts() const override;
    bool IsPurchasedProductDeferred(const std::string& productId) const override;
    Task<IAPPurchaseResult> IssuePurchaseAllowanceAndExecutePurchase(CancellationToken cancellationToken,
                                                                     IAPProduct product,
                                                                     std::string productSubId) override;
    void Dispose() override;

private:
    void CheckAlive() const;
    Task<> Restore(CancellationToken cancellationToken);
    Task<StoreAllowance> IssuePurchaseAllowance(CancellationToken cancellationToken, IAPProduct product,
                                                std::string productSubId);
    Task<IAPPurchaseResult> ExecutePurchase(CancellationToken cancellationToken, StoreAllowance allowance);
    Task<> RunDeferredPurchaseExecute(StoreItem purchasedProduct);

    Ref<IProviderPurchasingModule> _providerPurchasingModule;
    // Exists from the start, but has no store until Initialize, so asking for a deferred product
    // before that throws.
    Ref<IAPStoreController> _storeController = New<IAPStoreController>();
    Ref<IAPPurchaseExecutor> _purchaseExecutor;  // once the store's products are known
    Ptr<IIssuePurchaseAllowanceAPI> _allowanceAPI;
    Ptr<IPurchaseExecuteAPI> _purchaseApi;
    Ptr<IInAppPurchaseRestoreDelegate> _restoreDelegate;
    Ptr<IInAppPurchaseDeferredDelegate> _deferredDelegate;
    std::vector<IAPProduct> _products;
    // Linked into each direct purchase and used for deferred ones, so that Dispose can end both.
    CancellationTokenSource _cancellationTokenSource;
    // True while one deferred purchase is being executed; the others wait for it to turn false.
    bool _isDeferredPurchaseExecuteRunning = false;
    bool _isSetup = false;
    bool _isDispose = false;
};

}  // namespace game::services
