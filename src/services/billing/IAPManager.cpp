/*
 * Runs the game's purchases from the store to the game server. Setup must come first, then
 * Initialize, which loads the products, creates the executor and settles purchases left open
 * earlier. A new purchase gets an allowance, is paid at the store and then goes through the
 * executor. A purchase that the store reports outside these paths arrives through a callback and
 * is executed on its own. Dispose cancels the shared token, which ends work that is still waiting
 * on it.
 */
#include "services/billing/IAPManager.h"

#include <algorithm>

#include "framework/async/AppTask.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"

namespace game::services {

static bool Has(const std::vector<IAPProduct>& products, const std::string& productId) {
    return std::ranges::find(products, productId, &IAPProduct::ProductId) != products.end();
}

void IAPManager::CheckAlive() const {
    if (_isDispose) throw InvalidOperationException("IAPManager is already disposed");
}

void IAPManager::Setup(Ptr<IIssuePurchaseAllowanceAPI> allowanceApi, Ptr<IPurchaseExecuteAPI> purchaseApi,
                       Ptr<IInAppPurchaseRestoreDelegate> restoreDelegate,
                       Ptr<IInAppPurchaseDeferredDelegate> deferredDelegate) {
    CheckAlive();
    _allowanceAPI = std::move(allowanceApi);
    _purchaseApi = std::move(purchaseApi);
    _restoreDelegate = std::move(restoreDelegate);
    _deferredDelegate = std::move(deferredDelegate);
    // Checked before _isSetup is set, so a manager without a provider can't get past the check in
    // Initialize.
    if (!_providerPurchasingModule) throw InvalidOperationException("PurchasingModuleProvider is null");
    _isSetup = true;
}

Task<> IAPManager::Initialize(CancellationToken cancellationToken, std::vector<std::string> productIds) {
    CheckAlive();
    if (!_isSetup) throw InvalidOperationException("IAPManager is not setup");
    _products.clear();
    // The store may call back long after this method has returned, so each call checks that the
    // manager is still in use. Nobody awaits the task that it starts, hence Forget.
    const auto offered = co_await _storeController->Initialize(
        cancellationToken, _providerPurchasingModule, std::move(productIds),
        [self = Ptr<IAPManager>(this)](const StoreItem& product) {
            if (self && !self->_isDispose) self->RunDeferredPurchaseExecute(product).Forget();
        });
    for (const auto& product : offered)
        _products.push_back(StoreControllerTranslator::TranslateIAPProduct(product));
    // Needs the translated products, and must exist before Restore, which runs each open purchase
    // through it.
    _purchaseExecutor = New<IAPPurchaseExecutor>(_purchaseApi, _storeController, _products);
    // If this throws, the products and the executor are already in place and remain so.
    co_await Restore(cancellationToken);
}

Task<> IAPManager::Restore(CancellationToken cancellationToken) {
    std::vector<std::string> failed;
    std::exception_ptr first;
    // Purchases are settled one at a time, and a failure doesn't stop the ones after it. If A is
    // granted, B is deferred and C fails, the delegate hears of A and the exception at the end
    // names only C.
    for (const auto& [product, exception] : _storeController->RestoreSuppress()) {
        try {
            // Rethrown inside the try, so that an outcome the store reported as an error is sorted
            // by the same handlers as an error from the executor.
            if (exception) std::rethrow_exception(exception);
            const auto result =
                co_await _purchaseExecutor->RunPurchaseExecute(cancellationToken, product, false);
            _restoreDelegate->OnRestored(result);
        } catch (const IAPStoreDeferredPurchaseException&) {
            // Neither granted nor lost: it stays open at the store.
        } catch (const IAPServerDuplicatePurchaseException&) {
            // It was granted before, and only the answer got lost.
        } catch (...) {
            // Only the first cause travels with the exception; the later ones are found in the
            // log.
            if (!first) first = std::current_exception();
            Log::Warning("[BillingFramework] " + product.Id +
                         " was not restored: " + MessageOf(std::current_exception()));
            failed.push_back(product.Id);
        }
    }
    if (!failed.empty()) throw IAPRestoreException(std::move(failed), first);
}

const std::vector<IAPProduct>& IAPManager::GetProducts() const {
    CheckAlive();
    return _products;
}

bool IAPManager::IsPurchasedProductDeferred(const std::string& productId) const {
    CheckAlive();
    return _storeController->IsPurchasedProductDeferred(productId);
}

Task<IAPPurchaseResult> IAPManager::IssuePurchaseAllowanceAndExecutePurchase(
    CancellationToken cancellationToken, IAPProduct product, std::string productSubId) {
    CheckAlive();
    // Cancelled by the caller's token or by Dispose, whichever comes first, and used for both
    // steps.
    const auto token = CreateOptimizedLinkedToken(cancellationToken, _cancellationTokenSource.Token());
    auto allowance = co_await IssuePurchaseAllowance(token, std::move(product), std::move(productSubId));
    co_return co_await ExecutePurchase(token, std::move(allowance));
}

Task<StoreAllowance> IAPManager::IssuePurchaseAllowance(CancellationToken cancellationToken,
                                                        IAPProduct product, std::string productSubId) {
    // An unknown product is refused here, before the server is asked.
    if (!Has(_products, product.ProductId)) throw InvalidOperationException("no match product");
    co_return co_await _allowanceAPI->Execute(cancellationToken, product.ProductId, productSubId);
}

Task<IAPPurchaseResult> IAPManager::ExecutePurchase(CancellationToken cancellationToken,
                                                    StoreAllowance allowance) {
    CheckAlive();
    // A failed or deferred payment throws here, so the executor sees only what the store has
    // delivered.
    auto purchased = co_await _storeController->ExecutePurchase(cancellationToken, allowance.ProductId);
    co_return co_await _purchaseExecutor->RunPurchaseExecute(cancellationToken, std::move(purchased), false);
}

// One after the other, so that the server never gets two at once. The store offers an open purchase again at
// each start, also of something that has gone out of sale since: that one waits until it is back.
Task<> IAPManager::RunDeferredPurchaseExecute(StoreItem purchasedProduct) {
    if (!Has(_products, purchasedProduct.Id)) {
        Log::Warning("[BillingFramework] " + purchasedProduct.Id + " stays open: it isn't sold at present");
        co_return;
    }
    const auto token = _cancellationTokenSource.Token();
    // Waits before the flag is taken. A task cancelled here has no Running object yet and so can't
    // clear the flag of the one at work.
    co_await wait::While([this] { return _isDeferredPurchaseExecuteRunning; }, LoopTiming::Update, token);
    _isDeferredPurchaseExecuteRunning = true;
    // Clears the flag on each way out, also when the executor or the delegate throws; otherwise
    // later purchases would wait until the manager is disposed.
    struct Running {
        bool& flag;
        ~Running() { flag = false; }
    } running{_isDeferredPurchaseExecuteRunning};
    const auto result =
        co_await _purchaseExecutor->RunPurchaseExecute(token, std::move(purchasedProduct), true);
    _deferredDelegate->OnPurchased(result);
}

void IAPManager::Dispose() {
    // The destructor calls Dispose too, so a second call must do nothing.
    if (std::exchange(_isDispose, true)) return;
    _storeController->Dispose();
    _cancellationTokenSource.Cancel();
}

}  // namespace game::services
