#pragma once

#include "platform/record/Value.h"
#include "platform/task/Task.h"
#include "services/billing/Store.h"

namespace game::services {

ENUM(StoreOutcome, Bought, Refused, Deferred, Late, Never);

// A store without money: it sells what the table of store products names. Open purchases lie in a file, so
// they outlast a program that was killed.
class LocalStore final : public Object, public Implements<IStore> {
public:
    struct Purchase {
        std::string TransactionId;
        std::string ProductId;
        FIELDS(Purchase, TransactionId, ProductId)
    };

    void Initialize(Ptr<IStoreListener> listener, std::vector<std::string> productIds) override;
    std::vector<StoreItem> Products() const override;
    void InitiatePurchase(const std::string& productId) override;
    void ConfirmPendingPurchase(const StoreItem& product) override;
    bool IsPurchasedProductDeferred(const StoreItem& product) const override;

    // How the next purchases end. A late one waits for Answer; a deferred one is paid by Answer.
    StoreOutcome outcome = StoreOutcome::Bought;
    PurchaseFailureReason refusal = PurchaseFailureReason::UserCancelled;
    std::optional<InitializationFailureReason> failsToInitialize;
    void Answer(const std::string& productId, StoreOutcome late = StoreOutcome::Bought);

    std::vector<Purchase> OpenPurchases() const;

    // In yen, of the product in this place of the table; the first one has place 1.
    static constexpr int PriceAt(int place) { return 160 * place; }

private:
    Task<> Start();
    Task<> End(std::string productId, StoreOutcome how);
    void Pay(const std::string& productId);
    StoreItem Item(const std::string& productId) const;
    static std::string FilePath();

    Ptr<IStoreListener> _listener;
    std::vector<std::string> _productIds;
    std::vector<std::string> _deferred;
};

}  // namespace game::services
