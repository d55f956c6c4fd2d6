/*
 * Forwards asset requests, downloads and catalog updates to one AddressableAssetManager, which
 * Initialize creates and Dispose lets go. Calls for content first test that pointer and give an
 * empty result, zero or an empty task when it is null. On the way types are adapted: a loaded
 * reference becomes a LoadedAsset together with its holder, and download reports lose their rate.
 */
#include "assets/catalog/AddressableAssetManagerBridge.h"

#include "assets/catalog/ContentCatalog.h"
#include "framework/async/ExceptionHelper.h"

namespace game::assets {

Task<> AddressableAssetManagerBridge::Initialize(CancellationToken token,
                                                 std::string remoteCatalogHostAndPath,
                                                 Ref<ICustomAssetBundleEncryptKeyProvider> keyProvider) {
    // A second Initialize ends the former manager first. The new one is stored before the wait, so
    // other calls reach it while it still initializes, and it stays if that throws.
    Dispose();
    _assetManager = New<AddressableAssetManager>();
    co_await _assetManager->Initialize(std::move(token), std::move(remoteCatalogHostAndPath),
                                       std::move(keyProvider));
}

Task<LoadedAsset> AddressableAssetManagerBridge::GetAsset(const Type& type, std::string assetKey,
                                                          LoadProgress progress, CancellationToken token) {
    if (!_assetManager) co_return LoadedAsset();
    const auto reference =
        co_await _assetManager->GetAsset(type, assetKey, std::move(progress), std::move(token));
    const auto holder = std::make_shared<AssetHolder>(reference);
    co_return LoadedAsset{holder->Value(), holder};
}

Task<AssetReferenceRef> AddressableAssetManagerBridge::GetAssetReference(const Type& type,
                                                                         std::string assetKey,
                                                                         CancellationToken token,
                                                                         LoadProgress progress) {
    // An unknown address gives null here, whereas GetAsset passes its key to the manager
    // unchecked.
    if (!_assetManager || !_assetManager->IsAddressExists(assetKey)) co_return nullptr;
    co_return co_await _assetManager->GetAsset(type, assetKey, std::move(progress), std::move(token));
}

int64_t AddressableAssetManagerBridge::GetAssetDownloadSize(const std::vector<std::string>& assetKeys) {
    return _assetManager ? _assetManager->GetAssetDownloadSize(assetKeys) : 0;
}

// The manager has its own limits for downloads at the same time.
Task<> AddressableAssetManagerBridge::DownloadAssetDependencies(std::vector<std::string> assetKeys,
                                                                DownloadProgress progress,
                                                                CancellationToken token, int) {
    if (!_assetManager) return {};
    BundleDownload::Report report;
    // Without a progress the report must stay empty: wrapped in the lambda it would look set and
    // be called. Otherwise {250, 1000, 5000} arrives as {250, 1000}.
    if (progress) {
        report = [progress = std::move(progress)](const ProgressData& data) {
            progress({data.Downloaded, data.Total});
        };
    }
    return _assetManager->DownloadAssetDependencies(std::move(token), std::move(assetKeys),
                                                    std::move(report));
}

void AddressableAssetManagerBridge::ClearCache() {
    if (_assetManager) _assetManager->ClearCache();
}

Task<> AddressableAssetManagerBridge::UpdateMainContentCatalog(std::string basePath, std::string catalogName,
                                                               CancellationToken token) {
    if (!_assetManager) co_return;
    CrashReporter::Log("[UpdateMainContentCatalog Start] " + basePath + " " + catalogName);
    // Both strings are copied, not moved, because the End line still needs them. If the update
    // throws, only the Start line is logged.
    co_await _assetManager->UpdateMainContentCatalog(std::move(token),
                                                     {basePath, catalogName, PropertyNameRuntimeHostAndPath});
    CrashReporter::Log("[UpdateMainContentCatalog End] " + basePath + " " + catalogName);
}

void AddressableAssetManagerBridge::Dispose() {
    // The member is null before the manager is disposed, so calls made meanwhile find nothing and
    // a second Dispose does nothing.
    if (const auto manager = std::exchange(_assetManager, nullptr)) manager->Dispose();
}

}  // namespace game::assets
