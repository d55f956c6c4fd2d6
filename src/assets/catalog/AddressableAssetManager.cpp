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
    const bool isThere = std::any_of(locators.begin(), locators.end(), [](const auto& locator) {
        return locator->LocatorId() == Catalogs::MainCatalogName;
    });
    if (!isThere) Catalogs::Add(New<FolderLocator>(Folders::Content()));
}

// Failures of the network are told apart from all others; those stay as they are.
[[noreturn]] void RethrowConverted(const std::exception_ptr& error) {
    std::rethrow_exception(HasMark(error, c_bundleNetworkMark) ? ConvertBundleException(error) : error);
}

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

// One load and the progress callbacks of all who wait for it.
struct AddressableAssetManager::LoadOperation {
    Task<AssetReferenceRef> task;
    std::vector<LoadProgress> reports;

    void Report(float fraction) const {
        for (const auto& report : std::vector(reports)) {
            if (report) report(fraction);
        }
    }
};

AddressableAssetManager::AddressableAssetManager()
    : _catalogManagement(New<CatalogManagement>()), _velocity(std::make_shared<DownloadVelocity>()) {}
AddressableAssetManager::~AddressableAssetManager() = default;

void AddressableAssetManager::ThrowUnlessReady() const {
    if (_isDisposed) throw InvalidOperationException(c_disposedMessage);
    if (!_isInitialized) throw InvalidOperationException(c_uninitializedMessage);
}

Task<> AddressableAssetManager::Initialize(CancellationToken token, std::string remoteCatalogHostAndPath,
                                           Ref<ICustomAssetBundleEncryptKeyProvider> keyProvider) {
    if (_isDisposed) throw InvalidOperationException(c_disposedMessage);
    if (std::exchange(_isInitializing, true)) throw InvalidOperationException("already initializing");
    token.ThrowIfCancellationRequested();
    if (!keyProvider) keyProvider = New<CustomAssetBundleEncryptKeyProvider>();

    CustomCaching::Init(keyProvider->Version());
    if (!remoteCatalogHostAndPath.empty()) {
        Catalogs::SetProperty(PropertyNameRuntimeHostAndPath, std::move(remoteCatalogHostAndPath));
    }
    if (_isInitialized) {
        _catalogManagement->ResetToInitialCatalog();
    } else {
        Catalogs::SetSource(New<EncryptContentCatalogProvider>(keyProvider));
        Catalogs::SetProvider(CustomAssetBundleProvider::Name, New<CustomAssetBundleProvider>());
        Catalogs::SetProvider(CustomAssetBundleProvider::EncryptedName,
                              New<CustomAssetBundleProvider>(keyProvider));
        Catalogs::SetProvider(BundledAssetProvider::Name, New<BundledAssetProvider>());
        AddBuiltInCatalog();
        _catalogManagement->Initialize();
        ReleaseLoop(GetCancellationTokenSource().Token()).Forget();
    }
    _catalogManagement->DumpLocator();
    _isInitialized = true;
    _isInitializing = false;
    co_return;
}

void AddressableAssetManager::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    OnDestroyed();
    for (const auto& address : _references.Keys()) ReleasedAssetNameLogger::Log(address);
    _references.Clear();
    _loadTaskOperations.Clear();
    {
        std::lock_guard guard(_disposeLock);
        _disposeCandidates.clear();
    }
    _catalogManagement->Dispose();
    _isInitialized = false;
}

// Loading

bool AddressableAssetManager::IsAddressExists(const std::string& address) const {
    return !Catalogs::Locate(address).empty();
}

Task<AssetReferenceRef> AddressableAssetManager::GetAsset(const Type& type, const std::string& address,
                                                          LoadProgress progress, CancellationToken token) {
    const auto* loaded = _references.Find(address);
    if (!loaded || loaded->type != &type)
        return JoinLoad(type, address, std::move(progress), std::move(token));
    if (progress) progress(1);
    return loaded->answer;
}

Task<AssetReferenceRef> AddressableAssetManager::JoinLoad(const Type& type, std::string address,
                                                          LoadProgress progress, CancellationToken token) {
    ThrowUnlessReady();
    if (const auto* loaded = _references.Find(address)) {
        const auto reference = loaded->reference;
        const auto value = reference->GetValue();
        if (value && !type.IsInstance(*value)) throw InvalidOperationException(address + " type is differ.");
        if (progress) progress(1);
        co_return reference;
    }
    auto* running = _loadTaskOperations.Find(address);
    const auto operation = running ? *running : std::make_shared<LoadOperation>();
    operation->reports.push_back(std::move(progress));
    if (!running) {
        _loadTaskOperations.Set(address, operation);
        operation->Report(0);
        operation->task = Load(type, address, operation);
    }
    const auto reference = co_await wait::WithTokenResult(operation->task, LinkedToken(token));
    const auto value = reference->GetValue();
    if (value && !type.IsInstance(*value)) throw InvalidCastException(address + " is of another type");
    co_return reference;
}

Task<AssetReferenceRef> AddressableAssetManager::Load(const Type& type, std::string address,
                                                      std::shared_ptr<LoadOperation> operation) {
    struct End {
        AddressableAssetManager& manager;
        const std::string& address;
        std::shared_ptr<LoadOperation>& operation;  // holds this task
        ~End() {
            manager._loadTaskOperations.Remove(address);
            operation = nullptr;
        }
    } end{*this, address, operation};
    Ref<Object> asset;
    try {
        asset = co_await Catalogs::Load(type, address,
                                        [operation](float fraction) { operation->Report(fraction); });
    } catch (...) {
        RethrowConverted(std::current_exception());
    }
    if (_isDisposed) {
        ReleasedAssetNameLogger::Log(address);
        throw OperationCanceledException("The asset manager has ended.");
    }
    const auto reference = std::make_shared<AssetReference>(address, std::move(asset), this);
    _references.Set(address, {reference, &type, Task<AssetReferenceRef>::FromResult(reference)});
    operation->Report(1);
    co_return reference;
}

// Releasing

void AddressableAssetManager::OnReferenceChange(const AssetReferenceRef& reference) {
    if (reference->ReferenceCount() >= 1) return;
    std::lock_guard guard(_disposeLock);
    _disposeCandidates.push_back(reference);
}

Task<> AddressableAssetManager::ReleaseLoop(CancellationToken token) {
    while (true) {
        co_await wait::Yield(LoopTiming::UpdateEnd, token);
        ReleaseUnused();
    }
}

void AddressableAssetManager::ReleaseUnused() {
    std::vector<AssetReferenceRef> unused;
    {
        std::lock_guard guard(_disposeLock);
        if (_disposeCandidates.empty()) return;
        unused.swap(_disposeCandidates);
    }
    for (const auto& reference : unused) {
        try {
            Release(reference);
        } catch (...) {
            Log::Warning("Releasing " + reference->Location() +
                         " failed: " + MessageOf(std::current_exception()));
        }
    }
}

void AddressableAssetManager::Release(const AssetReferenceRef& reference) {
    if (reference->ReferenceCount() > 0 || !reference->IsValid())
        return;  // somebody took it again, or it is gone
    const auto location = reference->Location();
    _references.Remove(location);
    ReleasedAssetNameLogger::Log(location);
    reference->InValidate();
    Log::Info("\"" + location + "\" has been automatically retrieved.");
}

// Catalogs and bundles

int64_t AddressableAssetManager::GetAssetDownloadSize(const std::vector<std::string>& keys) const {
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
        co_await BundleDownload::Run(BundleDownload::GetDownloadRequiredBundleInfos(keys), _velocity,
                                     std::move(report), LinkedToken(token));
    } catch (...) {
        RethrowConverted(std::current_exception());
    }
}

Task<> AddressableAssetManager::UpdateMainContentCatalog(CancellationToken token,
                                                         CatalogAndContentLocation location) {
    if (_isDisposed) throw ObjectDisposedException(c_disposedMessage);
    ThrowUnlessReady();
    if (Settings::Get("content.source") == "folder") co_return;  // it is all there already
    if (!location.HostAndRootPathPropertyKey.empty()) {
        Catalogs::SetProperty(location.HostAndRootPathPropertyKey, location.HostAndRootPath);
    }
    auto path = Path::Combine(location.HostAndRootPath, location.CatalogFileName);
    std::replace(path.begin(), path.end(), '\\', '/');
    co_await _catalogManagement->LoadOrUpdateCatalogWithPath(CatalogManagement::MainContentCatalogId,
                                                             std::move(path), std::move(token));
    CleanupCachingIfNeed();
}

void AddressableAssetManager::CleanupCachingIfNeed() {
    const auto folder = ResourceManager::CachePath_Catalog();
    if (!Directory::Exists(folder)) return;
    const auto newest = NewestWriteTime(Directory::GetFiles(folder, "*.hash"));
    const auto last = TryParseExact(Preferences::Get(c_lastCacheCleanupAtKey), c_cleanupTimeFormat);
    if (last.value_or(DateTime()) == newest) return;
    CleanupCaching();
    Preferences::Set(c_lastCacheCleanupAtKey, ToText(newest, c_cleanupTimeFormat));
}

void AddressableAssetManager::ClearCache() {
    CustomCaching::ClearAllCache();
    const auto catalogs = ResourceManager::CachePath_Catalog();
    if (Directory::Exists(catalogs)) Directory::Delete(catalogs);
}

}  // namespace game::assets
