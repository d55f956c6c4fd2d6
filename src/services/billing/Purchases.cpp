/*
 * Turns the store's items and failure reasons into the game's own products and exceptions, and
 * settles a paid purchase. Settling goes from the product lookup to the server and then to the
 * transaction handler, so a purchase is confirmed only once the server has granted it, now or
 * before.
 */
#include "services/billing/Purchases.h"

#include <algorithm>

#include "platform/task/Cancellation.h"
#include "platform/text/Text.h"

namespace game::services {

// The base is built first, so ids is joined before it is moved away: a and b give "Restore Failed:
// a, b".
IAPRestoreException::IAPRestoreException(std::vector<std::string> ids, std::exception_ptr innerException)
    : Exception("Restore Failed: " + Join(ids, ", "), std::move(innerException)),
      ProductIds(std::move(ids)) {}

IAPProduct StoreControllerTranslator::TranslateIAPProduct(const StoreItem& product) {
    return {product.Id,
            product.LocalizedTitle,
            product.LocalizedDescription,
            product.IsoCurrencyCode,
            product.LocalizedPrice,
            product.LocalizedPriceString};
}

std::exception_ptr StoreControllerTranslator::TranslateInitializeException(InitializationFailureReason reason,
                                                                           const std::string& message) {
    // A reason beyond the last one listed becomes AppNotKnown, which relies on the order of the
    // enum.
    return std::make_exception_ptr(
        IAPStoreInitializeException(std::min(reason, InitializationFailureReason::AppNotKnown), message));
}

std::exception_ptr StoreControllerTranslator::TranslatePurchaseException(PurchaseFailureReason reason,
                                                                         const std::string& message,
                                                                         bool isDeferredPurchase) {
    if (isDeferredPurchase) return std::make_exception_ptr(IAPStoreDeferredPurchaseException(message));
    return std::make_exception_ptr(
        IAPStorePurchaseException(std::min(reason, PurchaseFailureReason::Unknown), message));
}

Task<IAPPurchaseResult> IAPPurchaseExecutor::RunPurchaseExecute(CancellationToken cancellationToken,
                                                                StoreItem purchasedProduct,
                                                                bool isDeferredPurchase) {
    const auto product = std::ranges::find(_products, purchasedProduct.Id, &IAPProduct::ProductId);
    // Thrown before the server is asked, so the purchase stays open at the store.
    if (product == _products.end())
        throw InvalidOperationException("The store sold an unknown product: " + purchasedProduct.Id);
    try {
        auto result = co_await _purchaseApi->Execute(
            cancellationToken,
            {purchasedProduct.Receipt, purchasedProduct.Id, purchasedProduct.IsoCurrencyCode,
             purchasedProduct.LocalizedPrice, purchasedProduct.LocalizedPriceString},
            isDeferredPurchase);
        // A failed Execute skips this line. Unless it was a duplicate, the purchase stays open and
        // is told again after the next initialisation.
        _transactionHandler->ConfirmPendingPurchase(purchasedProduct);
        co_return IAPPurchaseResult{*product, std::move(result)};
    } catch (const IAPServerDuplicatePurchaseException&) {
        // Closed here too, or the store would keep telling a purchase that is already granted. The
        // caller still gets the exception.
        _transactionHandler->ConfirmPendingPurchase(purchasedProduct);
        throw;
    }
}

}  // namespace game::services
