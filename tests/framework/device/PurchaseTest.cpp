/*
 * Tests the Android plugin and the purchase manager without a device or a store. For the plugin, a
 * fake Java runtime logs method calls as text and returns prepared answers, so a test can compare
 * the exact order of calls. For the manager, a fake store supplies the state and a listener logs
 * what it is told on each Update. Runtime, plugin and manager are reached through static
 * functions, so they have to be put back after use.
 */
#include <gtest/gtest.h>

#include "framework/device/InAppPurchaseManager.h"
#include "framework/device/NativeBridge.h"
#include "framework/device/PluginAndroid.h"
#include "platform/window/Screen.h"

namespace game {
namespace {

// Turns an argument into text for the log. Values of other kinds, such as object references or
// string lists, appear as "object".
std::string Text(const JavaValue& value) {
    if (const auto* flag = std::get_if<bool>(&value)) return *flag ? "true" : "false";
    if (const auto* number = std::get_if<int>(&value)) return std::to_string(*number);
    if (const auto* text = std::get_if<std::string>(&value)) return *text;
    if (const auto* bytes = std::get_if<Bytes>(&value)) return std::string(TextOf(*bytes));
    return "object";
}

// Notes every call and answers what the test has set for its name.
struct RecordedJava final : JavaRuntime, std::enable_shared_from_this<RecordedJava> {
    // Stands for any Java object or class. It shares ownership of the runtime, so the log and the
    // answers stay alive as long as some object still refers to them.
    struct Thing final : JavaObject {
        Thing(std::string name, std::shared_ptr<RecordedJava> java)
            : name(std::move(name)), java(std::move(java)) {}
        JavaValue Call(const std::string& method, const std::vector<JavaValue>& arguments) override {
            java->log += name + "." + method + "(";
            for (const auto& argument : arguments) java->log += Text(argument) + ",";
            java->log += ") ";
            return java->Answer(method);
        }
        // Field reads are answered but not logged, so they never appear in an expected call list.
        JavaValue Field(const std::string& field) override { return java->Answer(field); }
        std::string name;
        std::shared_ptr<RecordedJava> java;
    };
    // Needs the runtime to be owned by a shared_ptr, since shared_from_this throws otherwise.
    JavaObjectRef Make(const std::string& name) { return std::make_shared<Thing>(name, shared_from_this()); }
    // A prepared answer wins, and it is looked up by member name alone, whichever object is asked.
    // Without one, names starting with "get" return a new object so that chained getters can go
    // on, and others return an empty value.
    JavaValue Answer(const std::string& name) {
        const auto found = answers.find(name);
        if (found != answers.end()) return found->second;
        return name.starts_with("get") ? JavaValue(Make(name)) : JavaValue();
    }

    JavaObjectRef FindClass(const std::string& name) override {
        // Keeps the part after the last dot. Without a dot, rfind returns npos, adding one wraps
        // to 0, and the whole name stays.
        return Make(name.substr(name.rfind('.') + 1));
    }
    JavaObjectRef NewObject(const std::string& name, const std::vector<JavaValue>&) override {
        return Make(name);
    }
    // The function is dropped, so work handed over as a Runnable does not run in these tests.
    JavaObjectRef NewRunnable(std::function<void()>) override { return Make("Runnable"); }
    JavaObjectRef CurrentActivity() override { return Make("activity"); }

    std::string log;
    std::map<std::string, JavaValue> answers;
};

class Android : public testing::Test {
protected:
    Android() {
        // The runtime has to be in place before the plugin is built, and the log is emptied
        // afterwards so that calls made during construction do not show up in the tests.
        NativeBridge::SetRuntime(java);
        plugin = std::make_unique<PluginAndroid>(1000, "key");
        java->log.clear();
    }
    ~Android() override { NativeBridge::SetRuntime(nullptr); }
    // Hands out the log and empties it, so each check sees just the calls since the previous one.
    std::string Log() { return std::exchange(java->log, {}); }
    std::shared_ptr<RecordedJava> java = std::make_shared<RecordedJava>();
    std::unique_ptr<PluginAndroid> plugin;
};

TEST_F(Android, RegistersAHostsKeysInOrder) {
    // The host is cut out of the address without scheme, port and path, and is put in lower case.
    // The keys go in one by one between start and fix, in the order given.
    plugin->VerifySSL_Android("https://Example.com:8443/path", false, {{'a'}, {'b'}});
    EXPECT_EQ(Log(),
              "WebAccess.initialize() WebAccess.addVerifySSLKey_start() WebAccess.addVerifySSLKey_add(a,) "
              "WebAccess.addVerifySSLKey_add(b,) WebAccess.addVerifySSLKey_fix(example.com,false,) "
              "WebAccess.setupFix() ");
    // The address is checked before the first call to the library, so a bad one leaves the log
    // empty.
    EXPECT_THROW(plugin->VerifySSL_Android("no address", false, {}), FormatException);
    EXPECT_EQ(Log(), "") << "the library has no half-finished list";
}

TEST_F(Android, AsksTheStoreOnlyWhenThereIsOne) {
    // Without a store object, questions get false or an empty text and nothing is sent to Java.
    EXPECT_FALSE(plugin->CanMakePurchases());
    EXPECT_FALSE(plugin->ClearPurchaseLastError());
    EXPECT_EQ(plugin->GetReceiptListAtIndex_ReceiptStr(0), "");
    EXPECT_EQ(Log(), "");

    plugin->SetInAppPurchaseManager(java->Make("store"));
    java->answers = {{"fixRequestProductDetails", true},
                     {"getTransactionListAtIndex_Orders", std::vector<std::string>{"a", "bc"}}};
    EXPECT_TRUE(plugin->RequestProductDetails({"x", "y"}));
    EXPECT_EQ(Log(),
              "store.startRequestProductDetails() store.addRequestProductDetails(x,) "
              "store.addRequestProductDetails(y,) store.fixRequestProductDetails() ");
    // The two orders are joined with colons behind a fixed prefix.
    EXPECT_EQ(plugin->GetReceiptListAtIndex_ReceiptStr(0), "4f37e6bc70ff41b0ac32d78a07ae04b4:a:bc");
    EXPECT_TRUE(plugin->ClearPurchaseLastCancel());
}

TEST_F(Android, ReadsTheResolutionAsItsVersionAllows) {
    // Version 29 is below R, which is 30, so the size comes from getWidth and getHeight. At 30 it
    // comes from width and height; the different numbers tell the two ways apart.
    java->answers = {{"SDK_INT", 29},   {"R", 30},     {"getWidth", 10},
                     {"getHeight", 20}, {"width", 30}, {"height", 40}};
    EXPECT_EQ(plugin->GetNativeResolution(), (Vector2Int{10, 20}));
    // The same plugin follows the changed answer, so neither version nor size may be kept from the
    // first call.
    java->answers["SDK_INT"] = 30;
    EXPECT_EQ(plugin->GetNativeResolution(), (Vector2Int{30, 40}));
    // Without a runtime there is nothing to ask, and the display size of the screen is used
    // instead.
    NativeBridge::SetRuntime(nullptr);
    EXPECT_EQ(plugin->GetNativeResolution(), Screen::DisplaySize());
}

// A store whose state the test sets through public fields. Its error stays until
// ClearPurchaseLastError is called, which lets the test see when the manager clears it.
struct RecordedStore final : PluginEditor {
    bool CanMakePurchases() override { return canPurchase; }
    bool IsPurchaseProcessing() override { return isProcessing; }
    bool IsPaymenting() override { return true; }
    bool RequestProductData(const std::string& id) override { return bought = id, true; }
    int GetTransactionCount() override { return 1; }
    bool IsPurchaseLastError() override { return hasError; }
    int GetLastInvalidProductListSize() override { return 2; }
    std::string GetLastInvalidProductListAtIndex(int index) override { return std::to_string(index); }
    bool ClearPurchaseLastError() override { return hasError = false, true; }

    bool canPurchase = false, isProcessing = false, hasError = true;
    std::string bought;
};

struct Shop final : Object, Implements<IPaymentNotification> {
    void Processing(InAppPurchaseManager&, bool paymenting) override {
        log += paymenting ? "paying " : "waiting ";
    }
    void PaymentInfo(InAppPurchaseManager&, const std::optional<std::vector<PaymentReceiptData>>& payments,
                     const std::string&) override {
        log += payments ? "receipts " : "no receipts ";
    }
    bool LastErrorInfo(InAppPurchaseManager&, const std::optional<std::vector<std::string>>& messages,
                       const std::optional<std::vector<std::string>>& productIds) override {
        // The first digit tells whether messages came along and the second counts the product ids,
        // so "error 02" means no messages and two ids.
        log += "error " + std::to_string(messages.has_value()) + std::to_string(productIds->size()) + " ";
        // The return value tells the manager whether the error is dealt with.
        return handlesErrors;
    }
    bool LastCancelInfo(InAppPurchaseManager&) override { return true; }
    bool LastDeferredInfo(InAppPurchaseManager&) override { return true; }
    std::string log;
    bool handlesErrors = false;
};

TEST(InAppPurchaseManager, OffersWhatTheStoreSaysUntilItIsHandled) {
    auto made = std::make_unique<RecordedStore>();
    // SetPlugin takes over the pointer, so this reference is the test's way to change the store.
    // It is valid until the plugin is replaced at the end.
    auto& store = *made;
    PluginInterface::SetPlugin(std::move(made));
    const auto manager = InAppPurchaseManager::GetInstance();
    const auto shop = New<Shop>();
    // Updating without a listener must work too; nothing of it reaches the shop's log.
    manager->Update();
    manager->SetInterface(shop);

    EXPECT_FALSE(manager->StartPayment("a"));
    store.canPurchase = true;
    EXPECT_TRUE(manager->StartPayment("b"));
    EXPECT_EQ(store.bought, "b");

    // The first update reports the error and the shop declines it, so the second reports it again.
    // This time the shop accepts, the manager clears it, and the third update has no error left to
    // tell.
    manager->Update();
    shop->handlesErrors = true;
    manager->Update();
    manager->Update();
    EXPECT_EQ(shop->log, "no receipts error 02 no receipts error 02 no receipts ");

    shop->log.clear();
    // While a purchase is being processed, an update reports just the progress, with neither
    // receipts nor errors, and a new payment is refused.
    store.isProcessing = true;
    manager->Update();
    EXPECT_FALSE(manager->StartPayment("c"));
    EXPECT_EQ(shop->log, "paying ");
    InAppPurchaseManager::Destroy();
    PluginInterface::SetPlugin(nullptr);
}

}  // namespace
}  // namespace game
