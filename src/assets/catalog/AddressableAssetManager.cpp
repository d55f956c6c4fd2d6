/*
 * Serves assets by address and keeps the content on the device up to date. Initialize sets up the
 * shared catalogs, their providers and the loop that releases unused assets; after that, GetAsset
 * answers from the loaded assets or starts a load through the catalogs. Downloads and catalog
 * updates go through the same readiness check, and failures of loads and downloads pass through
 * one conversion that singles out network errors. Once a new catalog is in place, cached bundles
 * that no catalog names are cleared away.
 */
#include "assets/catalog/AddressableAssetManager.h"

#include <algorithm>

#include "assets/catalog/ContentCatalog.h"
#include "assets/catalog/CustomAssetBundleProvider.h"
#include "assets/catalog/CustomCaching.h"
#include "assets/catalog/EncryptContentCatalogProvider.h"
#include "assets/catalog/ReleasedAssetNameLogger.h"
#include "assets/loader/ResourceManager.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/file/Preferences.h"
#include "platform/log/Log.h"
#include "platform/settings/Settings.h"
#include "platform/text/DateTime.h"

namespace game::assets {

namespace {

constexpr const char* c_disposedMessage = "asset manger is already disposed.";
constexpr const char* c_uninitializedMessage = "asset manager not initialized.";
constexpr const char* c_lastCacheCleanupAtKey = "AddressableAssetManager/LastCacheCleanupAt";
constexpr const char* c_cleanupTimeFormat = "MM/dd/yyyy HH:mm:ss";

// The content that comes with the program.
void AddBuiltInCatalog() {
    const auto& locators = Catalogs::Locators();
    // The catalogs are shared by the whole program, so the folder may have been added already.
    const bool isThere = std::any_of(locators.begin(), locators.end(), [](const auto& locator) {
        return locator->LocatorId() == Catalogs::MainCatalogName;
    });
    if (!isThere) Catalogs::Add(New<FolderLocator>(Folders::Content()));
}

// Failures of the network are told apart from all others; those stay as they are.
[[noreturn]] void RethrowConverted(const std::exception_ptr& error) {
    std::rethrow_exception(HasMark(error, c_bundleNetworkMark) ? ConvertBundleException(error) : error);
}

// Gives the default DateTime when there are no files.
DateTime NewestWriteTime(const std::vector<std::string>& files) {
    DateTime newest;
    for (const auto& file : files) {
        const auto sinceEpoch = File::LastWriteTime(file).time_since_epoch();
        const auto time = DateTimeOffset::FromUnixTimeMilliseconds(
            std::chrono::duration_cast<std::chrono::milliseconds>(sinceEpoch).count());
        newest = std::max(newest, time.LocalDateTime());
    }
    return newest;
}

// Keeps what any locator names, the built-in content included. The cache lists files, so the
// bundle "ui" is looked up as "ui.bundle"; a cached "old.bundle" that no locator names is cleared.
void CleanupCaching() {
    HashMap<std::string, bool> used;
    for (const auto& locator : Catalogs::Locators()) {
        for (const auto& bundle : locator->Bundles()) used.Set(bundle->bundle->name + ".bundle", true);
    }
    for (const auto& name : CustomCaching::GetCachedBundleList()) {
        if (!used.Contains(name)) CustomCaching::ClearCache(name);
    }
}

}  // namespace

AddressableAssetManager::AddressableAssetManager()
    : _assets(New<LoadedAssets>(&ReleasedAssetNameLogger::Log, " has been automatically retrieved.")),
      _catalogManagement(New<CatalogManagement>()),
      _velocity(std::make_shared<DownloadVelocity>()) {}
AddressableAssetManager::~AddressableAssetManager() = default;

void AddressableAssetManager::ThrowUnlessReady() const {
    // Checked first because Dispose also lowers _isInitialized: a disposed manager would otherwise
    // be reported as not initialized.
    if (_isDisposed) throw InvalidOperationException(c_disposedMessage);
    if (!_isInitialized) throw InvalidOperationException(c_uninitializedMessage);
}

Task<> AddressableAssetManager::Initialize(CancellationToken token, std::string remoteCatalogHostAndPath,
                                           Ref<ICustomAssetBundleEncryptKeyProvider> keyProvider) {
    if (_isDisposed) throw InvalidOperationException(c_disposedMessage);
    // The flag is lowered only at the very end. If anything in between throws, even for a
    // cancelled token, it stays up and every later call ends here.
    if (std::exchange(_isInitializing, true)) throw InvalidOperationException("already initializing");
    token.ThrowIfCancellationRequested();
    if (!keyProvider) keyProvider = New<CustomAssetBundleEncryptKeyProvider>();

    CustomCaching::Init(keyProvider->Version());
    // An empty path leaves the property as it was.
    if (!remoteCatalogHostAndPath.empty()) {
        Catalogs::SetProperty(PropertyNameRuntimeHostAndPath, std::move(remoteCatalogHostAndPath));
    }
    if (_isInitialized) {
        // The providers, the built-in catalog and the release loop from the first call stay in
        // place.
        _catalogManagement->ResetToInitialCatalog();
    } else {
        const bool hasCatalogs = keyProvider->UseEncryptCatalog();
        Catalogs::SetSource(hasCatalogs ? New<EncryptContentCatalogProvider>(keyProvider) : nullptr);
        // One class serves under two names; only the encrypted one is given the keys.
        Catalogs::SetProvider(CustomAssetBundleProvider::Name, New<CustomAssetBundleProvider>());
        Catalogs::SetProvider(CustomAssetBundleProvider::EncryptedName,
                              New<CustomAssetBundleProvider>(keyProvider));
        Catalogs::SetProvider(BundledAssetProvider::Name, New<BundledAssetProvider>());
        AddBuiltInCatalog();
        _catalogManagement->Initialize();
        // Started only on the first call, so there is one loop for each manager.
        ReleaseLoop(GetCancellationTokenSource().Token()).Forget();
    }
    _catalogManagement->DumpLocator();
    _isInitialized = true;
    _isInitializing = false;
    // Nothing above awaits, so this is what makes the function a coroutine.
    co_return;
}

void AddressableAssetManager::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    OnDestroyed();
    _assets->Dispose();
    _catalogManagement->Dispose();
    _isInitialized = false;
}

// Loading

bool AddressableAssetManager::IsAddressExists(const std::string& address) const {
    // Asks the catalogs only; the asset need not be loaded or downloaded.
    return !Catalogs::Locate(address).empty();
}

Task<AssetReferenceRef> AddressableAssetManager::GetAsset(const Type& type, const std::string& address,
                                                          LoadProgress progress, CancellationToken token) {
    const auto* loaded = _assets->Find(address);
    // An asset loaded as another type doesn't count here and goes the long way below.
    if (loaded && loaded->type == &type) {
        const auto answer = loaded->answer;  // whoever listens may load more, or end this manager
        if (progress) progress(1);
        return answer;
    }
    return _assets->Get(
        type, address,
        [this, &type, address](LoadProgress report) { return Load(type, address, std::move(report)); },
        std::move(progress), LinkedToken(token));
}

Task<Ref<Object>> AddressableAssetManager::Load(const Type& type, std::string address,
                                                LoadProgress progress) {
    // The check stands here and not in GetAsset, so an asset that is already loaded is answered
    // without it.
    ThrowUnlessReady();
    try {
        co_return co_await Catalogs::Load(type, address, std::move(progress));
    } catch (...) {
        RethrowConverted(std::current_exception());
    }
}

Task<> AddressableAssetManager::ReleaseLoop(CancellationToken token) {
    while (true) {
        // The loop has no exit of its own and ends when the wait throws. Because releases happen
        // once a frame, an asset that is let go and asked for again within one update need not be
        // loaded twice.
        co_await wait::Yield(LoopTiming::UpdateEnd, token);
        _assets->ReleaseUnused();
    }
}

// Catalogs and bundles

int64_t AddressableAssetManager::GetAssetDownloadSize(const std::vector<std::string>& keys) const {
    // Zero can thus also mean that it is too early to tell, not only that nothing is left to
    // download.
    if (!_isInitialized) {
        Log::Warning(c_uninitializedMessage);
        return 0;
    }
    return BundleDownload::TotalSize(BundleDownload::GetDownloadRequiredBundleInfos(keys));
}

Task<> AddressableAssetManager::DownloadAssetDependencies(CancellationToken token,
                                                          std::vector<std::string> keys,
                                                          BundleDownload::Report report) {
    ThrowUnlessReady();
    try {
        // The bundles are worked out by the same call as in GetAssetDownloadSize, so both go by
        // the same rule.
        co_await BundleDownload::Run(BundleDownload::GetDownloadRequiredBundleInfos(keys), _velocity,
                                     std::move(report), LinkedToken(token));
    } catch (...) {
        RethrowConverted(std::current_exception());
    }
}

Task<> AddressableAssetManager::UpdateMainContentCatalog(CancellationToken token,
                                                         CatalogAndContentLocation location) {
    // Here a disposed manager throws ObjectDisposedException; the check below would throw
    // InvalidOperationException.
    if (_isDisposed) throw ObjectDisposedException(c_disposedMessage);
    ThrowUnlessReady();
    const auto source = Settings::Get("content.source");
    // With "folder" the rest is skipped, the cleanup included. Any value other than these two is
    // an error in the settings.
    if (source == "folder") co_return;  // it is all there already
    if (source != "host")
        throw SettingException("content.source is neither \"host\" nor \"folder\": " + source);
    if (!location.HostAndRootPathPropertyKey.empty()) {
        Catalogs::SetProperty(location.HostAndRootPathPropertyKey, location.HostAndRootPath);
    }
    auto path = Path::Combine(location.HostAndRootPath, location.CatalogFileName);
    // Whatever separators came in, "content\v1" with "main.json" ends as "content/v1/main.json".
    std::replace(path.begin(), path.end(), '\\', '/');
    co_await _catalogManagement->LoadOrUpdateCatalogWithPath(CatalogManagement::MainContentCatalogId,
                                                             std::move(path), std::move(token));
    // Must follow the load: the cleanup goes by the catalogs in place, and with the old ones it
    // would judge the bundles by outdated names.
    CleanupCachingIfNeed();
}

void AddressableAssetManager::CleanupCachingIfNeed() {
    const auto folder = ResourceManager::CachePath_Catalog();
    if (!Directory::Exists(folder)) return;
    const auto newest = NewestWriteTime(Directory::GetFiles(folder, "*.hash"));
    const auto last = TryParseExact(Preferences::Get(c_lastCacheCleanupAtKey), c_cleanupTimeFormat);
    // A stored time that is missing or can't be parsed counts as the default DateTime, the same
    // value that a folder without hash files gives, so nothing is cleaned up when both are absent.
    if (last.value_or(DateTime()) == newest) return;
    CleanupCaching();
    // Written last, so a cleanup that throws is tried again on the next call.
    Preferences::Set(c_lastCacheCleanupAtKey, ToText(newest, c_cleanupTimeFormat));
}

// Uses only static helpers and no member of the manager. The stored time of the last cleanup is
// left alone.
void AddressableAssetManager::ClearCache() {
    CustomCaching::ClearAllCache();
    const auto catalogs = ResourceManager::CachePath_Catalog();
    if (Directory::Exists(catalogs)) Directory::Delete(catalogs);
}

}  // namespace game::assets
