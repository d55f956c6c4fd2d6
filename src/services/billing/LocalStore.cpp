/*
 * Plays the device's store from a JSON file of open purchases. A request runs through End, which
 * either writes a purchase with Pay and hands it to the listener, or reports a refusal or a delay.
 * Item joins a row of the product table with the open purchase, so what the listener gets depends
 * on the file at that moment. Until ConfirmPendingPurchase takes a purchase out, Start tells it
 * again after a successful initialisation.
 */
#include "services/billing/LocalStore.h"

#include <algorithm>

#include "data/master/ProgressionAccessors.h"
#include "data/rows/ProgressionRows.h"
#include "platform/crypto/Hash.h"
#include "platform/crypto/KeyDerivation.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/task/Waits.h"

namespace game::services {

RECORDS(LocalStore::Purchase)

std::string LocalStore::FilePath() {
    return Path::Combine(Folders::PersistentData(), "store-purchases.json");
}

std::vector<LocalStore::Purchase> LocalStore::OpenPurchases() const {
    // No file means that nothing is open, as before the first purchase.
    if (!File::Exists(FilePath())) return {};
    try {
        return ReadJson<std::vector<Purchase>>(File::ReadAllText(FilePath()));
    } catch (const JsonException& error) {
        Log::Warning("The store's open purchases can't be read: " + error.Message());
        return {};
    }
}

void LocalStore::Initialize(Ptr<IStoreListener> listener, std::vector<std::string> productIds) {
    _listener = std::move(listener);
    _productIds = std::move(productIds);
    Start().Forget();
}

Task<> LocalStore::Start() {
    co_await wait::Yield();
    if (!_listener) co_return;
    if (failsToInitialize) {
        _listener->OnInitializeFailed(*failsToInitialize, "The store is closed");
        co_return;
    }
    _listener->OnInitialized();
    // The loop runs over its own list, so a listener that confirms a purchase at once can rewrite
    // the file without disturbing it.
    for (const auto& purchase : OpenPurchases()) {
        if (_listener) _listener->ProcessPurchase(Item(purchase.ProductId));
    }
}

std::vector<StoreItem> LocalStore::Products() const {
    std::vector<StoreItem> products;
    for (const auto& id : _productIds) products.push_back(Item(id));
    return products;
}

StoreItem LocalStore::Item(const std::string& productId) const {
    int price = 0, place = 0;
    for (const auto& product : data::MstStoreProducts().GetAll()) {
        ++place;
        // Places count from 1, so the third row costs 160 * 3 = 480 yen. An id without a row keeps
        // price 0 and is not available to purchase.
        if (product.ProductIdAndroid == productId) price = PriceAt(place);
    }
    StoreItem item{.Id = productId,
                   .AvailableToPurchase = price > 0,
                   .LocalizedPriceString = "¥" + ToText(price, "N0"),
                   .LocalizedTitle = productId,
                   .LocalizedDescription = productId,
                   .IsoCurrencyCode = "JPY",
                   .LocalizedPrice = static_cast<double>(price)};
    for (const auto& purchase : OpenPurchases()) {
        if (purchase.ProductId != productId) continue;
        // An item has a transaction id and a receipt only while a purchase is open; End takes an
        // empty receipt to mean that none is.
        item.TransactionId = purchase.TransactionId;
        item.Receipt = WriteJson(purchase);
    }
    return item;
}

// The outcome is read now, so changing it later doesn't touch a purchase that has begun.
void LocalStore::InitiatePurchase(const std::string& productId) { End(productId, outcome).Forget(); }

void LocalStore::Answer(const std::string& productId, StoreOutcome late) {
    std::erase(_deferred, productId);
    End(productId, late).Forget();
}

// productId is a copy, because the coroutine goes on after the caller's string may be gone.
Task<> LocalStore::End(std::string productId, StoreOutcome how) {
    co_await wait::Yield();
    if (!_listener) co_return;
    switch (how) {
        case StoreOutcome::Bought:
            if (!Item(productId).Receipt.empty()) {
                _listener->OnPurchaseFailed(Item(productId), PurchaseFailureReason::ExistingPurchasePending,
                                            "The last purchase is still open");
                break;
            }
            // Paid first, since Item reads the receipt for ProcessPurchase from the file that Pay
            // writes.
            Pay(productId);
            _listener->ProcessPurchase(Item(productId));
            break;
        case StoreOutcome::Refused:
            _listener->OnPurchaseFailed(Item(productId), refusal, EnumText(refusal));
            break;
        case StoreOutcome::Deferred:
            _deferred.push_back(productId);
            _listener->OnPurchaseDeferred(Item(productId));
            break;
        case StoreOutcome::Late:
        case StoreOutcome::Never:
            break;
    }
}

void LocalStore::Pay(const std::string& productId) {
    auto purchases = OpenPurchases();
    // Eight random bytes give a transaction id of 16 hex digits.
    purchases.push_back({ToHex(SecureRandom(8)), productId});
    File::WriteSafely(FilePath(), BytesOf(WriteJson(purchases)));
}

void LocalStore::ConfirmPendingPurchase(const StoreItem& product) {
    auto purchases = OpenPurchases();
    // Matches the transaction, not the product: an item without an open purchase has an empty id
    // and removes nothing that Pay wrote.
    std::erase_if(purchases,
                  [&](const Purchase& purchase) { return purchase.TransactionId == product.TransactionId; });
    File::WriteSafely(FilePath(), BytesOf(WriteJson(purchases)));
}

bool LocalStore::IsPurchasedProductDeferred(const StoreItem& product) const {
    return std::ranges::find(_deferred, product.Id) != _deferred.end();
}

}  // namespace game::services
