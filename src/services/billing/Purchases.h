#pragma once

#include "platform/task/Task.h"
#include "services/billing/Store.h"

namespace platform {
class CancellationToken;
}

// What passes between the game and its billing.
namespace game::services {

// A product as the store offers it.
struct IAPProduct {
    std::string ProductId;
    std::string Title;
    std::string Description;
    std::string CurrencyCode;
    double Price = 0;
    std::string RawPriceString;  // as the player reads it
};

struct IAPStoreReceipt {
    std::string Receipt;
    std::string ProductId;
    std::string CurrencyCode;
    double Price = 0;
    std::string RawPriceString;
};

// The game server's permission for one purchase.
struct StoreAllowance {
    std::string ProductId;
    std::string ProductSubId;  // the game's own product
};

struct ExecuteResult {
    std::string ProductSubId;
    std::shared_ptr<const void> Data;  // the server's answer; who has put it there knows its type
};

struct IAPPurchaseResult {
    IAPProduct Product;
    services::ExecuteResult ExecuteResult;
};

struct RestoreProductResult {
    StoreItem Product;
    std::exception_ptr Exception;  // none for a purchase that was paid
};

using IAPStoreInitializeExceptionReason = InitializationFailureReason;
using IAPStorePurchaseExceptionReason = PurchaseFailureReason;

class IAPStoreInitializeException final : public Exception {
public:
    IAPStoreInitializeException(IAPStoreInitializeExceptionReason reason, std::string message)
        : Exception(std::move(message)), Reason(reason) {}
    std::string_view TypeName() const override { return "IAPStoreInitializeException"; }
    const IAPStoreInitializeExceptionReason Reason;
};

class IAPStorePurchaseException final : public Exception {
public:
    IAPStorePurchaseException(IAPStorePurchaseExceptionReason reason, std::string message)
        : Exception(std::move(message)), Reason(reason) {}
    std::string_view TypeName() const override { return "IAPStorePurchaseException"; }
    const IAPStorePurchaseExceptionReason Reason;
};

// The purchase completes later, if at all.
EXCEPTION(IAPStoreDeferredPurchaseException, Exception);

// The server has granted this receipt before.
class IAPServerDuplicatePurchaseException final : public Exception {
public:
    explicit IAPServerDuplicatePurchaseException(std::exception_ptr innerException)
        : Exception("Server Duplicate Purchase", std::move(innerException)) {}
    std::string_view TypeName() const override { return "IAPServerDuplicatePurchaseException"; }
};

class IAPRestoreException final : public Exception {
public:
    // With the first of the failures.
    explicit IAPRestoreException(std::vector<std::string> ids, std::exception_ptr innerException = nullptr);
    std::string_view TypeName() const override { return "IAPRestoreException"; }
    const std::vector<std::string> ProductIds;
};

struct IIssuePurchaseAllowanceAPI {
    virtual ~IIssuePurchaseAllowanceAPI() = default;
    virtual Task<StoreAllowance> Execute(CancellationToken cancellationToken, std::string productId,
                                         std::string productSubId) = 0;
};

// Has the game server grant what was paid. Throws IAPServerDuplicatePurchaseException for a receipt that it
// knows.
struct IPurchaseExecuteAPI {
    virtual ~IPurchaseExecuteAPI() = default;
    virtual Task<ExecuteResult> Execute(CancellationToken cancellationToken, IAPStoreReceipt storeReceipt,
                                        bool isDeferredPurchase) = 0;
};

struct IStoreTransactionHandler {
    virtual ~IStoreTransactionHandler() = default;
    virtual void ConfirmPendingPurchase(const StoreItem& product) = 0;
};

struct StoreControllerTranslator {
    static IAPProduct TranslateIAPProduct(const StoreItem& product);
    static std::exception_ptr TranslateInitializeException(InitializationFailureReason reason,
                                                           const std::string& message);
    static std::exception_ptr TranslatePurchaseException(PurchaseFailureReason reason,
                                                         const std::string& message, bool isDeferredPurchase);
};

// Has a paid product granted, and only then tells the store that the purchase is done.
class IAPPurchaseExecutor final : public Object {
public:
    IAPPurchaseExecutor(Ptr<IPurchaseExecuteAPI> api, Ptr<IStoreTransactionHandler> transactionHandler,
                        std::vector<IAPProduct> products)
        : _purchaseApi(std::move(api)),
          _transactionHandler(std::move(transactionHandler)),
          _products(std::move(products)) {}

    Task<IAPPurchaseResult> RunPurchaseExecute(CancellationToken cancellationToken,
                                               StoreItem purchasedProduct, bool isDeferredPurchase);

private:
    Ptr<IPurchaseExecuteAPI> _purchaseApi;
    Ptr<IStoreTransactionHandler> _transactionHandler;
    std::vector<IAPProduct> _products;
};

}  // namespace game::services
