#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/device/Device.h"
#include "platform/file/Bytes.h"
#include "platform/math/Rect.h"

namespace platform {
class Stream;
}

namespace game {

// What the machine does for the game. This base answers where there is no device: nothing works and nothing
// fails. Compression and digests run on any thread, everything else on the main thread.
class PluginInterfaceBase {
public:
    // Told each piece of packed data, with its place, before it is unpacked.
    using CopyAction = std::function<void(ByteView piece, int position)>;

    virtual ~PluginInterfaceBase() = default;

    // None when the outcome would be larger than allowed or the data is damaged. Zlib format; nowrap reads
    // the bare data.
    virtual std::optional<Bytes> GZInflate(ByteView inData, size_t outDataSize, bool nowrap);
    virtual std::optional<Bytes> GZDeflate(ByteView inData, size_t outDataSize, int level);
    // So many bytes of one stream into another; both stay open. False when they end before, or are damaged.
    virtual bool GZInflate(Stream& outStream, Stream& inStream, int inDataSize, bool nowrap,
                           const CopyAction& copyAction = nullptr);
    virtual bool GZDeflate(Stream& outStream, Stream& inStream, int inDataSize, int level);
    virtual std::string CalcMD5(ByteView data);

    virtual std::string GetAppVersion() { return {}; }
    virtual void LaunchAppStore(const std::string& id) {}
    virtual void RequestReview(const std::string& id) {}
    virtual std::string GetBundleId() { return {}; }
    virtual void GotoHome() {}
    virtual void ClearShowWhenLockedFlags() {}
    virtual void SetImmersiveSticky() {}
    virtual std::string GetFilesDirPath() { return {}; }
    virtual std::string GetCacheDirPath() { return {}; }
    virtual std::string GetTmpDirPath() { return {}; }
    virtual void QuitApp();

    virtual void IdleTimerDisabled(bool disabled) {}  // true keeps the screen on
    // From now on the host is trusted by these keys.
    virtual void VerifySSL_Android(const std::string& serverURLOrHost, bool skipSSLRootCheck,
                                   const std::vector<Bytes>& publicKeys) {}
    virtual void SetClipboardString(const std::string& name, const std::string& str) {}
    virtual std::string GetDeviceModelName() { return {}; }
    virtual std::string GetDeviceName() { return {}; }
    virtual std::string GetDeviceIdentifier() { return {}; }
    virtual bool IsNetworkReachable() { return false; }
    virtual bool IsNetworkReachableMobile() { return false; }
    virtual void UncaughtException() {}  // installs the device's hook for them
    virtual bool IsiPodMusicPlaying() { return false; }
    virtual double GetiPodMusicPlaybackTime() { return -1; }
    virtual void iPodMusicPause() {}
    virtual int64_t GetStorageFreeSpace(const std::string& path) { return 0; }
    virtual int64_t GetMemoryUsage(bool realtime = false) { return Device::MemoryUsage(); }
    virtual int GetWifiSignalStrength(int levels = 100) { return -1; }
    virtual float GetBatteryLevel() { return -1; }

    // For the length of this run.
    virtual bool GetPreference_Bool(const std::string& key);
    virtual void SetPreference_Bool(const std::string& key, bool val);

    virtual Rect GetSafeArea();
    virtual Vector2Int GetNativeResolution();

    // Purchases. The waiting ones are read by index and stay until they are finished.
    virtual void SetupInAppPurchaseManager() {}
    virtual void ReleaseInAppPurchaseManager() {}
    virtual bool CanMakePurchases() { return false; }
    virtual bool RequestProductData(const std::string& productId) { return false; }  // buys it
    virtual bool RequestProductDetails(const std::vector<std::string>& productIds) { return false; }
    virtual void QueryInventory() {}
    virtual int GetTransactionCount() { return 0; }
    virtual int GetReceiptListSize() { return 0; }
    virtual std::string GetReceiptListAtIndex_TransactionId(int index) { return {}; }
    virtual std::string GetReceiptListAtIndex_ReceiptStr(int index) { return {}; }
    virtual std::string GetTransactionIds() { return {}; }
    virtual bool FinishTransaction(const std::string& transactionId) { return false; }
    virtual bool IsPurchaseProcessing() { return false; }
    virtual bool IsPaymenting() { return false; }  // the payment is on the screen
    virtual bool IsPurchaseLastError() { return false; }
    virtual bool IsPurchaseLastCancel() { return false; }
    virtual bool IsPurchaseLastDeferred() { return false; }
    virtual bool ClearPurchaseLastError() { return false; }
    virtual bool ClearPurchaseLastCancel() { return false; }
    virtual bool ClearPurchaseLastDeferred() { return false; }
    virtual int GetLastErrorTransactionListSize() { return 0; }
    virtual std::string GetLastErrorTransactionListAtIndex(int index) { return {}; }
    virtual int GetLastInvalidProductListSize() { return 0; }
    virtual std::string GetLastInvalidProductListAtIndex(int index) { return {}; }
    virtual bool IsPurchaseForceDeferred() { return false; }
    virtual void SetPurchaseForceDeferred(bool val) {}
    virtual bool IsPurchaseTestMode() { return false; }
    virtual void SetPurchaseTestMode(bool val) {}
    virtual int GetTestProductPrice(const std::string& productId) { return -1; }
};

// A run without a device of its own: fixed answers, always the same.
class PluginEditor : public PluginInterfaceBase {
public:
    static constexpr int64_t DEBUG_STORAGE_FREE_SPACE_SIZE = 1073741824;

    bool IsNetworkReachable() override { return true; }
    int64_t GetStorageFreeSpace(const std::string& path) override { return DEBUG_STORAGE_FREE_SPACE_SIZE; }
};

// The player's computer, as far as it can do what a phone does.
class PluginDesktop final : public PluginEditor {
public:
    std::string GetAppVersion() override;
    void LaunchAppStore(const std::string& id) override;
    void RequestReview(const std::string& id) override { LaunchAppStore(id); }
    std::string GetBundleId() override;
    std::string GetFilesDirPath() override;
    std::string GetCacheDirPath() override;
    std::string GetTmpDirPath() override;
    void IdleTimerDisabled(bool disabled) override;
    void SetClipboardString(const std::string& name, const std::string& str) override {
        Device::SetClipboard(str);
    }
    std::string GetDeviceModelName() override { return Device::Model(); }
    std::string GetDeviceName() override { return Device::Name(); }
    bool IsNetworkReachable() override;
    bool IsNetworkReachableMobile() override;
    int64_t GetStorageFreeSpace(const std::string& path) override;
    int GetWifiSignalStrength(int levels) override { return Device::WifiSignalStrength(levels); }
    float GetBatteryLevel() override { return Device::BatteryLevel(); }

private:
    std::optional<AwakeScreen> _awakeScreen;
};

enum class SafeAreaFlag { None = 0, IgnoreOverwrite = 1, IgnoreClip = 2 };
constexpr SafeAreaFlag operator|(SafeAreaFlag a, SafeAreaFlag b) {
    return static_cast<SafeAreaFlag>(static_cast<int>(a) | static_cast<int>(b));
}

// The way to the device: PluginInterface::Plugin().GetAppVersion(). What stands here does more than the
// device alone.
class PluginInterface {
public:
    static constexpr int GZDeflate_DefaultLevel = 8;

    static PluginInterfaceBase& Plugin();  // the desktop's, unless another was set
    static void SetPlugin(std::unique_ptr<PluginInterfaceBase> plugin);

    static std::optional<Bytes> GZInflate(ByteView inData, size_t outDataSize, bool nowrap = false);
    static std::optional<Bytes> GZDeflate(ByteView inData, size_t outDataSize, int level = -1);
    // Into the caller's memory; gives the length, or -1 when it doesn't fit. What lies behind stays as it is.
    static int GZInflate(std::span<uint8_t> inBuffer, size_t outDataSize, ByteView inData,
                         bool nowrap = false);
    static int GZDeflate(std::span<uint8_t> inBuffer, size_t outDataSize, ByteView inData, int level = -1);
    static std::string CalcMD5(ByteView data, int size = 0);  // 0: all of it

    static void EnableSSL(const std::string& serverURLOrHost, bool skipSSLRootCheck,
                          const std::vector<Bytes>& publicKeys = {}) {
        Plugin().VerifySSL_Android(serverURLOrHost, skipSSLRootCheck, publicKeys);
    }
    static void DisableSSL(const std::string& serverURLOrHost) { EnableSSL(serverURLOrHost, true); }

    static void SetOverwirteSafeArea(const Rect& safeArea);  // an empty one at the corner changes nothing
    // In pixels of the screen, and within it unless the flags say otherwise.
    static Rect GetSafeArea(SafeAreaFlag flags = SafeAreaFlag::None);
    static Vector2Int GetNativeResolution(bool force = false);  // asked once, or again when forced

    static void QuitApp();
    static inline bool IsQuitApp = false;

private:
    static std::optional<Rect> s_overwirteSafeArea;
    static std::optional<Vector2Int> s_nativeResolution;
};

}  // namespace game
