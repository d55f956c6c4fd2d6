#pragma once

#include <optional>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/record/Enum.h"
#include "platform/record/Fields.h"

// The device's store, as the game needs it.
namespace game::services {

// A product with what the store knows of its last purchase.
struct StoreItem {
    std::string Id;  // also the store's own
    bool AvailableToPurchase = false;
    std::string TransactionId;  // empty without an open purchase
    std::string Receipt;
    std::string LocalizedPriceString;
    std::string LocalizedTitle;
    std::string LocalizedDescription;
    std::string IsoCurrencyCode;
    double LocalizedPrice = 0;
};

ENUM(InitializationFailureReason, PurchasingUnavailable, NoProductsAvailable, AppNotKnown);
ENUM(PurchaseFailureReason, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable,
     SignatureInvalid, UserCancelled, PaymentDeclined, DuplicateTransaction, Unknown);

// Hears of all that the store has to say, on the main thread. A purchase stays open at the store until
// somebody confirms it; open ones are told again within a frame of every initialisation.
struct IStoreListener {
    virtual ~IStoreListener() = default;
    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed(InitializationFailureReason error, const std::string& message) = 0;
    virtual void ProcessPurchase(const StoreItem& product) = 0;
    virtual void OnPurchaseFailed(const StoreItem& product, PurchaseFailureReason reason,
                                  const std::string& message) = 0;
    virtual void OnPurchaseDeferred(const StoreItem& product) = 0;  // somebody else has to agree first
};

struct IStore {
    virtual ~IStore() = default;
    virtual void Initialize(Ptr<IStoreListener> listener, std::vector<std::string> productIds) = 0;
    virtual std::vector<StoreItem> Products() const = 0;
    virtual void InitiatePurchase(const std::string& productId) = 0;
    virtual void ConfirmPendingPurchase(const StoreItem& product) = 0;
    virtual bool IsPurchasedProductDeferred(const StoreItem& product) const = 0;
};

}  // namespace game::services
