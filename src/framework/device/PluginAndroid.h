#pragma once

#include <array>

#include "framework/device/JavaInterop.h"
#include "framework/device/PluginInterface.h"

namespace game {

// A phone: the game's own Java library and Android's classes do the work. Main thread only. Set the Java
// runtime first (NativeBridge).
class PluginAndroid final : public PluginInterfaceBase {
public:
    PluginAndroid(int gameId, std::string base64EncodedPublicKey);

    // The store's connection. Without one there are no purchases.
    void SetInAppPurchaseManager(JavaObjectRef manager) { _inAppPurchaseManager = std::move(manager); }

    std::string GetAppVersion() override;
    void LaunchAppStore(const std::string& id) override;
    void RequestReview(const std::string& id) override;
    std::string GetBundleId() override;
    void GotoHome() override;
    void ClearShowWhenLockedFlags() override;
    void SetImmersiveSticky() override;
    std::string GetFilesDirPath() override;
    std::string GetCacheDirPath() override;
    std::string GetTmpDirPath() override;

    void IdleTimerDisabled(bool disabled) override;
    void VerifySSL_Android(const std::string& serverURLOrHost, bool skipSSLRootCheck,
                           const std::vector<Bytes>& publicKeys) override;
    void SetClipboardString(const std::string& name, const std::string& str) override;
    std::string GetDeviceModelName() override;
    std::string GetDeviceName() override;
    bool IsNetworkReachable() override;
    bool IsNetworkReachableMobile() override;
    int64_t GetStorageFreeSpace(const std::string& path) override;
    int64_t GetMemoryUsage(bool realtime) override;  // at most a second old, unless it is to be exact
    int GetWifiSignalStrength(int levels) override;
    float GetBatteryLevel() override;
    Vector2Int GetNativeResolution() override;

    void SetupInAppPurchaseManager() override;
    void ReleaseInAppPurchaseManager() override;
    bool CanMakePurchases() override;
    bool RequestProductData(const std::string& productId) override;
    bool RequestProductDetails(const std::vector<std::string>& productIds) override;
    void QueryInventory() override;
    int GetTransactionCount() override;
    int GetReceiptListSize() override { return GetTransactionCount(); }
    std::string GetReceiptListAtIndex_TransactionId(int index) override;
    std::string GetReceiptListAtIndex_ReceiptStr(int index) override;  // "MD5:order:signature"
    bool FinishTransaction(const std::string& transactionId) override;
    bool IsPurchaseProcessing() override;
    bool IsPaymenting() override;
    bool IsPurchaseLastError() override;
    bool IsPurchaseLastCancel() override;
    bool ClearPurchaseLastError() override;
    bool ClearPurchaseLastCancel() override;
    int GetLastErrorTransactionListSize() override;
    std::string GetLastErrorTransactionListAtIndex(int index) override;
    int GetLastInvalidProductListSize() override;
    std::string GetLastInvalidProductListAtIndex(int index) override;
    bool IsPurchaseTestMode() override;
    void SetPurchaseTestMode(bool val) override;
    int GetTestProductPrice(const std::string& productId) override;

private:
    enum PluginName { WEB_ACCESS, BUILD, LOG_MNG, DEBUG, NETLIB, ACTIVITY_UTILITY, _MAX };

    JavaObject& ActivityUtility() const { return *_plugins[ACTIVITY_UTILITY]; }
    // The store's answer; the default value without a store.
    template <class T, class... Args>
    T AskStore(const char* method, Args... arguments) const {
        return _inAppPurchaseManager ? _inAppPurchaseManager->CallFor<T>(method, std::move(arguments)...)
                                     : T();
    }
    bool TellStore(const char* method, const std::vector<JavaValue>& arguments = {}) const;

    std::array<JavaObjectRef, _MAX> _plugins;
    JavaObjectRef _inAppPurchaseManager;
    JavaObjectRef _windowManager;
    std::string _base64EncodedPublicKey;
    int _paymentRequestCode;
    int64_t _cacheMemoryUsage = 0;
    double _cacheMemoryUsageTime = -1;
};

}  // namespace game
