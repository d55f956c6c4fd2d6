/*
 * Turns the store's callbacks into tasks that can be awaited. Initialize waits for the product
 * list and sets aside the purchases that were already open, which RestoreSuppress then hands out.
 * ExecutePurchase reserves a product, starts the payment and polls until an outcome for it is
 * filed. ProcessPurchase decides between these uses: the reserved product, a purchase to restore,
 * or the callback for anything else. Successes and failures share _purchasedProducts, where an
 * outcome with an exception is a failure.
 */
#include "services/billing/IAPStoreController.h"

#include <algorithm>

#include "framework/async/AppTask.h"
#include "framework/core/DebugLog.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"
#include "services/billing/LocalStore.h"

#define BILLING_LOG(...) DEBUG_PRINT(Message, "BillingFramework", __VA_ARGS__)

namespace game::services {

Ref<IStore> ProviderDefaultPurchasingModule::BuildPurchasingModule() {
    BILLING_LOG("appStore:{0}", "local");
    return New<LocalStore>();
}

// The purchase that is under way. Whatever ends it takes its uncollected outcomes along.
class IAPStoreController::Reservation {
public:
    Reservation(IAPStoreController& owner, const std::string& productId) : _owner(owner) {
        // An outcome that came after its buyer had left would pass for the one of this purchase.
        owner.RemovePurchasedProduct(productId);
        owner._reservedProduct = productId;
    }
    // A copy would release the same reservation a second time.
    Reservation(const Reservation&) = delete;
    // Runs on success, failure and cancellation alike. The exchange empties _reservedProduct,
    // which lets the next waiting purchase go on, and yields the id whose outcomes are removed.
    ~Reservation() { _owner.RemovePurchasedProduct(std::exchange(_owner._reservedProduct, {})); }

private:
    IAPStoreController& _owner;
};

// The result is cancelled by the caller or by Dispose, so waits in this class end in either case.
CancellationToken IAPStoreController::LinkedToken(const CancellationToken& token) const {
    return CreateOptimizedLinkedToken(token, _cancellationTokenSource.Token());
}

Task<std::vector<StoreItem>> IAPStoreController::Initialize(
    CancellationToken cancellationToken, Ptr<IProviderPurchasingModule> providerPurchasingModule,
    std::vector<std::string> productIds, PurchaseCallback purchaseDeferredCallback) {
    if (_initialization) throw InvalidOperationException("already running IAPStoreListener.Initialize");
    BILLING_LOG("IAPStoreController Initialize Start");
    _onPurchaseDeferredCallback = std::move(purchaseDeferredCallback);
    // The completion source and the token are set before the store starts, because OnInitialized
    // uses both and could be called from within the store's Initialize.
    _initialization = CompletionSource<std::vector<StoreItem>>();
    _initializationToken = LinkedToken(cancellationToken);
    _store = providerPurchasingModule ? providerPurchasingModule->BuildPurchasingModule()
                                      : New<ProviderDefaultPurchasingModule>()->BuildPurchasingModule();
    _store->Initialize(Ptr<IStoreListener>(this), std::move(productIds));
    auto products = co_await wait::WithTokenResult(_initialization.Task(), _initializationToken);
    BILLING_LOG("IAPStoreController Initialize Finish");

    if (!_restoreTargetTransactionIds.empty()) {  // the store tells of them within a frame
        co_await wait::Yield(LoopTiming::Update, cancellationToken);
        // ProcessPurchase has filed the open purchases among the ordinary outcomes. They are moved
        // away so that a later purchase of the same product can't take one for its own.
        _restoreProducts = std::exchange(_purchasedProducts, {});
        // From here on a purchase that isn't reserved goes to the callback, even if its
        // transaction was on this list.
        _restoreTargetTransactionIds.clear();
    }
    co_return products;
}

void IAPStoreController::OnInitialized() {
    // Initialize has been given up, so nobody is left to take the products.
    if (_initializationToken.IsCancellationRequested()) return;
    auto products = _store->Products();
    _restoreTargetTransactionIds.clear();
    for (const auto& product : products) {
        // A product that comes with both a receipt and a transaction id is taken as an open
        // purchase.
        if (!product.Receipt.empty() && !product.TransactionId.empty())
            _restoreTargetTransactionIds.push_back(product.TransactionId);
    }
    // Comes last: the result wakes Initialize, which reads the transaction ids, and the move
    // empties the local list.
    _initialization.TrySetResult(std::move(products));
}

void IAPStoreController::OnInitializeFailed(InitializationFailureReason error, const std::string& message) {
    BILLING_LOG("IAPStoreListener OnInitializeFailed error:{0} message:{1}", error, message);
    // The exception comes out of the co_await in Initialize, so its caller sees the translated
    // error.
    _initialization.TrySetException(StoreControllerTranslator::TranslateInitializeException(error, message));
}

void IAPStoreController::ProcessPurchase(const StoreItem& product) {
    if (_isDisposed) return;
    BILLING_LOG("IAPStoreController ProcessPurchase {0}", product.Id);
    const auto& targets = _restoreTargetTransactionIds;
    // The reservation is checked first, so a product being bought now goes to its buyer even if
    // its transaction is also on the restore list. While nothing is reserved, the id is empty.
    if (_reservedProduct == product.Id) {
        AddPurchasedProduct(product, _store->IsPurchasedProductDeferred(product)
                                         ? std::make_exception_ptr(IAPStoreDeferredPurchaseException(
                                               "received receipt for deferred purchase"))
                                         : nullptr);
    } else if (std::ranges::find(targets, product.TransactionId) != targets.end()) {
        AddPurchasedProduct(product);
    } else if (_onPurchaseDeferredCallback) {
        // Nobody is waiting for this purchase, so it is passed on at once and not filed.
        _onPurchaseDeferredCallback(product);
    }
}

void IAPStoreController::OnPurchaseFailed(const StoreItem& product, PurchaseFailureReason reason,
                                          const std::string& message) {
    if (_isDisposed) return;
    Log::Warning(Format("[BillingFramework] Purchase failed: {0}, {1}, {2}", product.Id, reason, message));
    // Filed without a look at the reservation. If no buyer is waiting, the next reservation of
    // this product throws the entry away before its payment starts.
    AddPurchasedProduct(product, StoreControllerTranslator::TranslatePurchaseException(
                                     reason, message, _store->IsPurchasedProductDeferred(product)));
}

void IAPStoreController::OnPurchaseDeferred(const StoreItem& product) {
    if (_isDisposed) return;
    // Filed as an exception so that a waiting ExecutePurchase ends; the buyer gets the deferred
    // error instead of a product.
    AddPurchasedProduct(
        product, std::make_exception_ptr(IAPStoreDeferredPurchaseException("deferred purchase selected")));
}

Task<StoreItem> IAPStoreController::ExecutePurchase(CancellationToken cancellationToken,
                                                    std::string productId) {
    const auto token = LinkedToken(cancellationToken);
    BILLING_LOG("IAPStoreListener ExecutePurchase productId:{0}", productId);
    // One purchase at a time: a second caller waits here until the first reservation is released.
    co_await wait::Until([this] { return _reservedProduct.empty(); }, LoopTiming::Update, token);
    // Called only for its exception: an unavailable product stops here, before anything is
    // reserved.
    FindAvailable(productId);

    // Must come before InitiatePurchase, or an outcome reported straight away would not be
    // recognised as belonging to this purchase.
    const Reservation reservation(*this, productId);
    _store->InitiatePurchase(productId);
    co_await wait::Until([&] { return FindPurchased(productId) != nullptr; }, LoopTiming::Update, token);
    // Copied because the pointer leads into _purchasedProducts, where new outcomes can move the
    // entries and the reservation erases this one on the way out.
    const auto purchased = *FindPurchased(productId);
    if (purchased.Exception) std::rethrow_exception(purchased.Exception);
    co_return purchased.Product;
}

StoreItem IAPStoreController::FindAvailable(const std::string& productId) const {
    for (auto& product : _store->Products()) {
        if (product.Id == productId && product.AvailableToPurchase) return product;
    }
    // Raised for an unknown id as well as for a product that is known but can't be bought now.
    throw IAPStorePurchaseException(PurchaseFailureReason::ProductUnavailable,
                                    "product unavailable (" + productId + ")");
}

std::vector<RestoreProductResult> IAPStoreController::RestoreSuppress() {
    std::vector<RestoreProductResult> results;
    // The exchange hands the purchases out once; a second call returns an empty list unless
    // Initialize has collected more.
    for (auto& [product, exception] : std::exchange(_restoreProducts, {}))
        results.push_back({product, exception});
    _purchasedProducts.clear();
    BILLING_LOG("IAPStoreController Restore products: {0}", results.size());
    return results;
}

bool IAPStoreController::IsPurchasedProductDeferred(const std::string& productId) const {
    if (!_store) throw InvalidOperationException("The store is not initialized");
    for (const auto& product : _store->Products()) {
        if (product.Id == productId) return _store->IsPurchasedProductDeferred(product);
    }
    // An id that the store doesn't list counts as not deferred.
    return false;
}

// Needs the store that Initialize builds; there is no check for it here.
void IAPStoreController::ConfirmPendingPurchase(const StoreItem& product) {
    BILLING_LOG("IStoreTransactionHandler ConfirmPendingPurchase: {0}", product.Id);
    _store->ConfirmPendingPurchase(product);
}

void IAPStoreController::AddPurchasedProduct(const StoreItem& product, std::exception_ptr exception) {
    BILLING_LOG("IAPStoreController AddPurchasedProduct: {0}", product.Id);
    _purchasedProducts.push_back({product, std::move(exception)});
}

// Removes all outcomes of the product, not just the first, since several can be filed for one id.
void IAPStoreController::RemovePurchasedProduct(const std::string& productId) {
    std::erase_if(_purchasedProducts,
                  [&](const PurchasedProduct& purchased) { return purchased.Product.Id == productId; });
}

// Returns the oldest outcome of the product, or null while there is none. The pointer holds only
// until the list changes.
const IAPStoreController::PurchasedProduct* IAPStoreController::FindPurchased(
    const std::string& productId) const {
    for (const auto& purchased : _purchasedProducts) {
        if (purchased.Product.Id == productId) return &purchased;
    }
    return nullptr;
}

void IAPStoreController::Dispose() {
    // The flag is set first, so purchase callbacks that still arrive are ignored; OnInitialized is
    // stopped by the token cancelled next.
    if (std::exchange(_isDisposed, true)) return;
    _cancellationTokenSource.Cancel();
    _purchasedProducts.clear();
    _restoreTargetTransactionIds.clear();
    _restoreProducts.clear();
}

}  // namespace game::services
