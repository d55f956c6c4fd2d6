#include "framework/device/PluginAndroid.h"

#include "framework/bytes/Cryptography.h"
#include "framework/core/DebugLog.h"
#include "framework/device/NativeBridge.h"
#include "framework/settings/GameConstants.h"
#include "platform/device/Application.h"
#include "platform/file/Directory.h"
#include "platform/task/Time.h"
#include "platform/text/Guid.h"
#include "platform/text/Text.h"
#include "platform/web/Uri.h"

namespace game {

namespace {

constexpr double c_memoryUsageLifetime = 1;  // seconds

}  // namespace

PluginAndroid::PluginAndroid(int gameId, std::string base64EncodedPublicKey)
    : _base64EncodedPublicKey(std::move(base64EncodedPublicKey)), _paymentRequestCode(gameId * 100 + 1) {
    constexpr const char* c_classes[_MAX] = {
        "Tarnvale.plugin.WebAccess", "android.os.Build",       "Tarnvale.plugin.util.LogMng",
        "Tarnvale.plugin.Debug",     "Tarnvale.plugin.NetLib", "Tarnvale.plugin.ActivityUtility"};
    for (int i = 0; i < _MAX; ++i) {
        _plugins[i] = NativeBridge::GetJavaClass(c_classes[i]);
        if (i == LOG_MNG) _plugins[i]->Call("debug", {Debug::isDebugBuild});
    }
}

// The application and its device

std::string PluginAndroid::GetAppVersion() {
    return ActivityUtility().CallFor<std::string>("getVersionName");
}
std::string PluginAndroid::GetBundleId() { return ActivityUtility().CallFor<std::string>("getPackageName"); }
void PluginAndroid::LaunchAppStore(const std::string& id) { Application::OpenUrl(ConstWebUrl::STORE_URL()); }
void PluginAndroid::RequestReview(const std::string& id) {
    NativeBridge::CurrentActivity()->Call(
        "startActivity", {NativeBridge::Intent("ACTION_VIEW", "market://details?id=" + GetBundleId())});
}
void PluginAndroid::GotoHome() { ActivityUtility().Call("gotoHome"); }
void PluginAndroid::ClearShowWhenLockedFlags() { ActivityUtility().Call("clearShowWhenLockedFlags"); }
void PluginAndroid::SetImmersiveSticky() { ActivityUtility().Call("setImmersiveSticky"); }
std::string PluginAndroid::GetFilesDirPath() {
    return ActivityUtility().CallFor<std::string>("getFilesDirPath");
}
std::string PluginAndroid::GetCacheDirPath() { return Folders::PersistentData(); }
std::string PluginAndroid::GetTmpDirPath() { return Folders::TemporaryCache(); }

void PluginAndroid::IdleTimerDisabled(bool disabled) { ActivityUtility().Call("setKeepScreen", {disabled}); }

void PluginAndroid::VerifySSL_Android(const std::string& serverURLOrHost, bool skipSSLRootCheck,
                                      const std::vector<Bytes>& publicKeys) {
    const std::string host(Uri(serverURLOrHost).Host());  // refuses what has none before the library is told
    auto& webAccess = *_plugins[WEB_ACCESS];
    webAccess.Call("initialize");
    webAccess.Call("addVerifySSLKey_start");
    for (const auto& key : publicKeys) webAccess.Call("addVerifySSLKey_add", {key});
    webAccess.Call("addVerifySSLKey_fix", {host, skipSSLRootCheck});
    webAccess.Call("setupFix");
}

void PluginAndroid::SetClipboardString(const std::string& name, const std::string& str) {
    ActivityUtility().Call("setClipboardString", {name, str});
}
std::string PluginAndroid::GetDeviceModelName() { return _plugins[BUILD]->FieldFor<std::string>("MODEL"); }
std::string PluginAndroid::GetDeviceName() { return _plugins[BUILD]->FieldFor<std::string>("DEVICE"); }
bool PluginAndroid::IsNetworkReachable() { return ActivityUtility().CallFor<bool>("isNetworkReachable"); }
bool PluginAndroid::IsNetworkReachableMobile() {
    return ActivityUtility().CallFor<bool>("isNetworkReachableMobile");
}
int64_t PluginAndroid::GetStorageFreeSpace(const std::string& path) {
    return ActivityUtility().CallFor<int64_t>("getStorageFreeSpace", path);
}

int64_t PluginAndroid::GetMemoryUsage(bool realtime) {
    const double now = Time::SinceStart();
    const bool isFresh = _cacheMemoryUsageTime >= 0 && now - _cacheMemoryUsageTime < c_memoryUsageLifetime;
    if (realtime || !isFresh) {
        _cacheMemoryUsage = Device::MemoryUsage();
        _cacheMemoryUsageTime = now;
    }
    return _cacheMemoryUsage;
}

int PluginAndroid::GetWifiSignalStrength(int levels) {
    return ActivityUtility().CallFor<int>("getWifiSignalStrength", levels);
}
float PluginAndroid::GetBatteryLevel() { return ActivityUtility().CallFor<float>("getBatteryLevel"); }

Vector2Int PluginAndroid::GetNativeResolution() {
    try {
        if (!_windowManager) {
            _windowManager = NativeBridge::CurrentActivity()->CallFor<JavaObjectRef>("getWindowManager");
        }
        if (NativeBridge::SDK_INT_GreaterOrEqual("R")) {
            const auto metrics = _windowManager->CallFor<JavaObjectRef>("getCurrentWindowMetrics");
            const auto bounds = metrics->CallFor<JavaObjectRef>("getBounds");
            return {bounds->CallFor<int>("width"), bounds->CallFor<int>("height")};
        }
        const auto display = _windowManager->CallFor<JavaObjectRef>("getDefaultDisplay");
        return {display->CallFor<int>("getWidth"), display->CallFor<int>("getHeight")};
    } catch (const std::exception&) {
        return PluginInterfaceBase::GetNativeResolution();
    }
}

// Purchases

bool PluginAndroid::TellStore(const char* method, const std::vector<JavaValue>& arguments) const {
    if (_inAppPurchaseManager) _inAppPurchaseManager->Call(method, arguments);
    return _inAppPurchaseManager != nullptr;
}

void PluginAndroid::SetupInAppPurchaseManager() {
    ActivityUtility().Call("setup_InAppPurchaseManager", {_base64EncodedPublicKey});
}
void PluginAndroid::ReleaseInAppPurchaseManager() { TellStore("dispose"); }
bool PluginAndroid::CanMakePurchases() { return AskStore<bool>("canMakePurchases"); }

bool PluginAndroid::RequestProductData(const std::string& productId) {
    return AskStore<bool>("requestProductData", productId, _paymentRequestCode, ToText(Guid::New(), "N"));
}

bool PluginAndroid::RequestProductDetails(const std::vector<std::string>& productIds) {
    TellStore("startRequestProductDetails");
    for (const auto& id : productIds) TellStore("addRequestProductDetails", {id});
    return AskStore<bool>("fixRequestProductDetails");
}

void PluginAndroid::QueryInventory() { TellStore("queryInventory"); }
int PluginAndroid::GetTransactionCount() { return AskStore<int>("getTransactionListSize"); }
std::string PluginAndroid::GetReceiptListAtIndex_TransactionId(int index) {
    return AskStore<std::string>("getTransactionListAtIndex_TransactionId", index);
}

std::string PluginAndroid::GetReceiptListAtIndex_ReceiptStr(int index) {
    const auto orders = AskStore<std::vector<std::string>>("getTransactionListAtIndex_Orders", index);
    if (orders.size() < 2) return {};
    const auto receipt = orders[0] + ":" + orders[1];
    return MakeMD5String(BytesOf(receipt)) + ":" + receipt;
}

bool PluginAndroid::FinishTransaction(const std::string& transactionId) {
    return AskStore<bool>("finishTransaction", transactionId);
}
bool PluginAndroid::IsPurchaseProcessing() { return AskStore<bool>("isProcessing"); }
bool PluginAndroid::IsPaymenting() { return AskStore<bool>("isPaymenting"); }
bool PluginAndroid::IsPurchaseLastError() { return AskStore<bool>("isLastError"); }
bool PluginAndroid::IsPurchaseLastCancel() { return AskStore<bool>("isLastCancel"); }
bool PluginAndroid::ClearPurchaseLastError() { return TellStore("clearLastError"); }
bool PluginAndroid::ClearPurchaseLastCancel() { return TellStore("clearLastCancel"); }
int PluginAndroid::GetLastErrorTransactionListSize() {
    return AskStore<int>("getLastErrorTransactionListSize");
}
std::string PluginAndroid::GetLastErrorTransactionListAtIndex(int index) {
    return AskStore<std::string>("getLastErrorTransactionListAtIndex", index);
}
int PluginAndroid::GetLastInvalidProductListSize() { return AskStore<int>("getLastInvalidProductListSize"); }
std::string PluginAndroid::GetLastInvalidProductListAtIndex(int index) {
    return AskStore<std::string>("getLastInvalidProductListAtIndex", index);
}
bool PluginAndroid::IsPurchaseTestMode() { return AskStore<bool>("isTestMode"); }
void PluginAndroid::SetPurchaseTestMode(bool val) { TellStore("setTestMode", {val}); }
int PluginAndroid::GetTestProductPrice(const std::string& productId) {
    return AskStore<int>("getLastProductPrice", productId);
}

}  // namespace game
