/*
 * Takes a product sold for money from the shop list through payment in the store to the grant by
 * the game server. InitializeIAPAndValidateShopList comes first: it creates the manager that
 * listing and buying read from, and gives it two small objects that speak to the server. The
 * server's answer to a receipt travels back through the manager as untyped data and is cast back
 * to its own type here. A purchase made now returns that answer to its caller, while a restored
 * one arrives in OnRestored and goes to the delegate. Both are reported for analysis first.
 */
#include "usecases/shop/ShopCoreModule.h"

#include <algorithm>

#include "net/api/ServerErrors.h"
#include "platform/text/Format.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "services/analyzers/PurchaseAnalyzers.h"

namespace game::usecases {

using services::IAPProduct, services::IAPPurchaseResult;
using Answer = remote::ShopPurchasePostDefaultModel;

// The game server

Task<services::StoreAllowance> IssuePurchaseAllowanceAPI::Execute(CancellationToken token,
                                                                  std::string productId,
                                                                  std::string productSubId) {
    // The server is asked by productSubId, which is the Id of the shop product that Purchase
    // passes on, and not by the store's product id.
    const auto answer = co_await _shopRemoteLogic->ShopPreparePurchasePost(productSubId, token);
    const auto& allowance = answer.UserStoreAllowance.value();
    co_return services::StoreAllowance{allowance.ProductId, allowance.OprProductId};
}

Task<services::ExecuteResult> PurchaseExecuteAPI::Execute(CancellationToken token,
                                                          services::IAPStoreReceipt receipt,
                                                          bool isDeferredPurchase) {
    // Thrown before the post, so the game server doesn't hear of the receipt in this call.
    if (isDeferredPurchase) throw OperationCanceledException("Deferred purchases are granted at the start");
    try {
        // Held by a shared pointer because the result carries it without its type. AnswerIn casts
        // it back, so the type made here and the type named there must change together.
        auto answer = std::make_shared<Answer>(co_await _shopRemoteLogic->ShopPurchasePost(
            receipt.Receipt, receipt.ProductId, receipt.CurrencyCode, ToText(receipt.Price),
            receipt.RawPriceString, token));
        // Copied out before the answer itself is moved into the result.
        auto id = answer->OprProductId;
        co_return services::ExecuteResult{std::move(id), std::move(answer)};
    } catch (const net::ShopDuplicateReceiptUniqueIdException&) {
        // Turns the server's refusal of a known receipt into the exception of the billing layer
        // and keeps the original inside. Other errors pass through as they are.
        throw services::IAPServerDuplicatePurchaseException(std::current_exception());
    }
}

// The store

namespace {

// The cast is unchecked and holds because PurchaseExecuteAPI puts an Answer there. The reference
// points into the purchase's data and must not outlive it.
const Answer& AnswerIn(const IAPPurchaseResult& purchase) {
    if (!purchase.ExecuteResult.Data) throw ShopPurchaseNoResultException("課金結果が null です。");
    return *static_cast<const Answer*>(purchase.ExecuteResult.Data.get());
}

}  // namespace

Task<IShopCore::Products> ShopCoreModule::InitializeIAPAndValidateShopList(
    std::vector<data::ShopProduct> shopProducts, std::vector<data::StoreProduct> storeProducts,
    Ptr<IShopRestoreDelegate> shopRestoreDelegate, CancellationToken token) {
    // Set before the store starts, because restored purchases can come in during Initialize below;
    // with no delegate, OnRestored would drop their answers.
    _shopRestoreDelegate = std::move(shopRestoreDelegate);
    _allowanceApi = New<IssuePurchaseAllowanceAPI>(_shopRemoteLogic);
    _purchaseApi = New<PurchaseExecuteAPI>(_shopRemoteLogic);
    _inAppPurchase =
        _purchasingModule
            ? New<services::IAPManager>(Ref<services::IProviderPurchasingModule>::Share(_purchasingModule))
            : New<services::IAPManager>();
    // This object is passed twice, once as the delegate for restored purchases and once for
    // deferred ones.
    _inAppPurchase->Setup(_allowanceApi, _purchaseApi, this, this);

    std::vector<std::string> ids;
    for (const auto& product : storeProducts) ids.push_back(product.ProductIdAndroid);
    co_await _inAppPurchase->Initialize(token, std::move(ids));
    // Only now does the manager have the store's products to compare with.
    co_return ValidateShopList(shopProducts);
}

// Needs the manager, so it can't be called before initialization or after Dispose. The order of
// the input is kept. Given one product for another currency, one for money that the store offers
// and one for money that it doesn't, the result has two entries: the first with an empty price,
// the second with the store's text.
IShopCore::Products ShopCoreModule::ValidateShopList(
    const std::vector<data::ShopProduct>& shopProducts) const {
    const auto& offered = _inAppPurchase->GetProducts();
    Products valid;
    for (const auto& product : shopProducts) {
        if (product.CostType != data::EnumCostType::Money) {
            valid.push_back({product, {}});
            continue;
        }
        const auto found = std::ranges::find(offered, product.ProductId, &IAPProduct::ProductId);
        if (found != offered.end()) valid.push_back({product, found->RawPriceString});
    }
    return valid;
}

Task<Answer> ShopCoreModule::Purchase(data::ShopProduct shopProduct, CancellationToken token) {
    // Refers to the parameter, which lives in the coroutine's frame, so it is still valid after
    // the wait and in the handler below.
    const auto& id = shopProduct.ProductId;
    const auto& offered = _inAppPurchase->GetProducts();
    const auto product = std::ranges::find(offered, id, &IAPProduct::ProductId);
    if (product == offered.end())
        throw net::ShopProductNotFoundException("product_id " + id + " is not found.");
    // Two records are asked: what was deferred in this run, and what the manager knows. Either one
    // stops a second payment for a product whose first is still open.
    if (_deferredProductIds.contains(id) || _inAppPurchase->IsPurchasedProductDeferred(id))
        throw ShopDeferredPurchaseException("product id " + id + " is deferred.");

    try {
        const auto purchase = co_await _inAppPurchase->IssuePurchaseAllowanceAndExecutePurchase(
            token, *product, shopProduct.Id);
        const auto& answer = AnswerIn(purchase);
        Report(purchase, shopProduct.PaidAmount);
        // Copies the answer, since the reference ends with the local purchase.
        co_return answer;
    } catch (const services::IAPStoreDeferredPurchaseException&) {
        // Remembered before the exception goes on to the caller. Other failures leave no mark, so
        // the product can be tried again at once.
        _deferredProductIds.insert(id);
        throw;
    }
}

void ShopCoreModule::OnRestored(const IAPPurchaseResult& purchaseResult) {
    const auto& answer = AnswerIn(purchaseResult);
    // A restored purchase comes without its shop product, so the amount is looked up in the shops
    // of the answer by the product's Id. If the first shop has no match and the second has one
    // with a PaidAmount of 500, 500 is reported; with no match at all it stays 0.
    int paidAmount = 0;
    for (const auto& shop : answer.Shops) {
        const auto& products = shop.ShopProducts;
        const auto found =
            std::ranges::find(products, purchaseResult.ExecuteResult.ProductSubId, &data::ShopProduct::Id);
        if (found == products.end()) continue;
        paidAmount = found->PaidAmount;
        break;
    }
    Report(purchaseResult, paidAmount);
    if (_shopRestoreDelegate) _shopRestoreDelegate->OnRestore(answer);
}

// Price and currency are the store's, paidAmount is the shop's own figure, and the two flags come
// from the server.
void ShopCoreModule::Report(const IAPPurchaseResult& purchase, int paidAmount) const {
    const auto& answer = AnswerIn(purchase);
    _purchaseAnalyzer->RequestPurchase(purchase.ExecuteResult.ProductSubId, purchase.Product.Price,
                                       purchase.Product.CurrencyCode, paidAmount, answer.IsSandbox,
                                       answer.IsFirstPay);
}

bool ShopCoreModule::HasPurchasedProductDeferred() const {
    // The null test makes this false before initialization and after Dispose, when there is no
    // manager to ask.
    return _inAppPurchase &&
           std::ranges::any_of(_inAppPurchase->GetProducts(), [this](const IAPProduct& product) {
               return _inAppPurchase->IsPurchasedProductDeferred(product.ProductId);
           });
}

void ShopCoreModule::Dispose() {
    // The member is emptied before the manager is disposed, so a second call does nothing and
    // nobody reaches a manager that is shutting down.
    if (const auto store = std::exchange(_inAppPurchase, nullptr)) store->Dispose();
    _deferredProductIds.clear();
}

}  // namespace game::usecases
