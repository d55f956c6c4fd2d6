#pragma once

#include <functional>

#include "platform/task/Cancellation.h"
#include "platform/task/CompletionSource.h"
#include "services/billing/Purchases.h"

namespace game::services {

struct IProviderPurchasingModule {
    virtual ~IProviderPurchasingModule() = default;
    virtual Ref<IStore> BuildPurchasingModule() = 0;
};

// The store of this device.
class ProviderDefaultPurchasingModule final : public Object, public Implements<IProviderPurchasingModule> {
public:
    Ref<IStore> BuildPurchasingModule() override;
};

// Speaks with the store: one purchase at a time, each open until the game server has granted it.
class IAPStoreController final : public Object,
                                 public Implements<IStoreListener, IStoreTransactionHandler, IDisposable> {
public:
    using PurchaseCallback = std::function<void(const StoreItem&)>;

    // Once. The callback gets purchases that complete outside of any call.
    Task<std::vector<StoreItem>> Initialize(CancellationToken cancellationToken,
                                            Ptr<IProviderPurchasingModule> providerPurchasingModule,
                                            std::vector<std::string> productIds,
                                            PurchaseCallback purchaseDeferredCallback);
    // Ends with what the store says of the payment.
    Task<StoreItem> ExecutePurchase(CancellationToken cancellationToken, std::string productId);
    // The purchases that were open when the store was initialised.
    std::vector<RestoreProductResult> RestoreSuppress();
    bool IsPurchasedProductDeferred(const std::string& productId) const;
    void ConfirmPendingPurchase(const StoreItem& product) override;
    void Dispose() override;

private:
    struct PurchasedProduct {  // an outcome that nobody has collected
        StoreItem Product;
        std::exception_ptr Exception;
    };
    class Reservation;

    void OnInitialized() override;
    void OnInitializeFailed(InitializationFailureReason error, const std::string& message) override;
    void ProcessPurchase(const StoreItem& product) override;
    void OnPurchaseFailed(const StoreItem& product, PurchaseFailureReason reason,
                          const std::string& message) override;
    void OnPurchaseDeferred(const StoreItem& product) override;

    void AddPurchasedProduct(const StoreItem& product, std::exception_ptr exception = nullptr);
    void RemovePurchasedProduct(const std::string& productId);
    const PurchasedProduct* FindPurchased(const std::string& productId) const;
    StoreItem FindAvailable(const std::string& productId) const;
    CancellationToken LinkedToken(const CancellationToken& token) const;

    CompletionSource<std::vector<StoreItem>> _initialization{nullptr};
    CancellationToken _initializationToken;
    CancellationTokenSource _cancellationTokenSource;
    Ref<IStore> _store;
    PurchaseCallback _onPurchaseDeferredCallback;
    std::vector<PurchasedProduct> _purchasedProducts;
    std::string _reservedProduct;  // being bought; empty without one
    std::vector<std::string> _restoreTargetTransactionIds;
    std::vector<PurchasedProduct> _restoreProducts;
    bool _isDisposed = false;
};

}  // namespace game::services
