#include "framework/device/InAppPurchaseManager.h"

#include "framework/device/PluginInterface.h"

namespace game {

namespace {

PluginInterfaceBase& Store() { return PluginInterface::Plugin(); }

// None instead of an empty list.
template <class F>
auto ListOf(int size, F item) {
    std::optional<std::vector<decltype(item(0))>> list;
    if (size < 1) return list;
    list.emplace();
    for (int i = 0; i < size; ++i) list->push_back(item(i));
    return list;
}

}  // namespace

void InAppPurchaseManager::OnDestroyed() {
    Singleton::OnDestroyed();
    _paymentInterface = nullptr;
}

void InAppPurchaseManager::Setup() { Store().SetupInAppPurchaseManager(); }
void InAppPurchaseManager::Release() { Store().ReleaseInAppPurchaseManager(); }

void InAppPurchaseManager::Update() {
    const auto owner = _paymentInterface;
    if (!owner) return;
    auto& store = Store();
    if (store.IsPurchaseProcessing()) return owner->Processing(*this, store.IsPaymenting());

    if (store.GetTransactionCount() >= 1) {
        const auto payments = ListOf(store.GetReceiptListSize(), [&](int i) {
            return PaymentReceiptData{store.GetReceiptListAtIndex_TransactionId(i),
                                      store.GetReceiptListAtIndex_ReceiptStr(i)};
        });
        owner->PaymentInfo(*this, payments, store.GetTransactionIds());
    }
    if (store.IsPurchaseLastDeferred() && owner->LastDeferredInfo(*this)) store.ClearPurchaseLastDeferred();
    if (store.IsPurchaseLastCancel() && owner->LastCancelInfo(*this)) store.ClearPurchaseLastCancel();
    if (store.IsPurchaseLastError()) {
        const auto messages = ListOf(store.GetLastErrorTransactionListSize(),
                                     [&](int i) { return store.GetLastErrorTransactionListAtIndex(i); });
        const auto productIds = ListOf(store.GetLastInvalidProductListSize(),
                                       [&](int i) { return store.GetLastInvalidProductListAtIndex(i); });
        if (owner->LastErrorInfo(*this, messages, productIds)) store.ClearPurchaseLastError();
    }
}

bool InAppPurchaseManager::StartPayment(const std::string& productId) {
    return !IsPaymentProcessing() && IsEnablePayment() && Store().RequestProductData(productId);
}
bool InAppPurchaseManager::RequestProductDetails(const std::vector<std::string>& productIds) {
    return !IsPaymentProcessing() && IsEnablePayment() && Store().RequestProductDetails(productIds);
}
bool InAppPurchaseManager::FinishPayment(const std::string& transactionId) {
    return !IsPaymentProcessing() && Store().FinishTransaction(transactionId);
}

bool InAppPurchaseManager::IsPaymentProcessing() const { return Store().IsPurchaseProcessing(); }
bool InAppPurchaseManager::IsPaymentReceipt() const { return Store().GetReceiptListSize() > 0; }
bool InAppPurchaseManager::IsEnablePayment() const { return Store().CanMakePurchases(); }
bool InAppPurchaseManager::IsLastDeferred() const { return Store().IsPurchaseLastDeferred(); }
bool InAppPurchaseManager::IsLastCancel() const { return Store().IsPurchaseLastCancel(); }
bool InAppPurchaseManager::IsLastError() const { return Store().IsPurchaseLastError(); }
bool InAppPurchaseManager::ClearLastDeferred() { return Store().ClearPurchaseLastDeferred(); }
bool InAppPurchaseManager::ClearLastCancel() { return Store().ClearPurchaseLastCancel(); }
bool InAppPurchaseManager::ClearLastError() { return Store().ClearPurchaseLastError(); }
bool InAppPurchaseManager::IsTestMode() const { return Store().IsPurchaseTestMode(); }
void InAppPurchaseManager::SetTestMode(bool val) { Store().SetPurchaseTestMode(val); }
int InAppPurchaseManager::GetTestProductPrice(const std::string& productId) const {
    return Store().GetTestProductPrice(productId);
}

}  // namespace game
