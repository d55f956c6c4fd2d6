#pragma once

#include "assets/catalog/BundleDownload.h"
#include "assets/catalog/CatalogManagement.h"
#include "assets/catalog/EncryptKeyProvider.h"
#include "assets/loader/LoadedAssets.h"

namespace game::assets {

// Who has assets by their addresses.
struct IAssetSource {
    virtual ~IAssetSource() = default;
    virtual bool IsLoaded(const std::string& address) const = 0;
    // The count is not raised for the caller.
    virtual Task<AssetReferenceRef> GetAsset(const Type& type, const std::string& address,
                                             LoadProgress progress = nullptr,
                                             CancellationToken token = {}) = 0;
};

// Loads assets from the content catalogs, with one counted reference for each address. An asset that nobody
// holds any more is let go at the end of a frame's update. Keeps the device's catalogs and bundles in step
// with the host.
class AddressableAssetManager : public Implements<CancellationObject, IAssetSource> {
public:
    AddressableAssetManager();
    ~AddressableAssetManager() override;
    virtual void Dispose();

    // A manager that failed here can only be disposed. Calling it again brings back the first catalogs.
    virtual Task<> Initialize(CancellationToken token, std::string remoteCatalogHostAndPath = {},
                              Ref<ICustomAssetBundleEncryptKeyProvider> keyProvider = nullptr);
    bool IsInitialized() const { return _isInitialized; }

    bool IsLoaded(const std::string& address) const override { return _assets->Find(address) != nullptr; }
    bool IsAddressExists(const std::string& address) const;
    // Requests for one address share its load.
    Task<AssetReferenceRef> GetAsset(const Type& type, const std::string& address,
                                     LoadProgress progress = nullptr, CancellationToken token = {}) override;

    int64_t GetAssetDownloadSize(const std::vector<std::string>& keys) const;
    Task<> DownloadAssetDependencies(CancellationToken token, std::vector<std::string> keys,
                                     BundleDownload::Report report = nullptr);

    Task<> UpdateMainContentCatalog(CancellationToken token, CatalogAndContentLocation location);
    void CleanupCachingIfNeed();  // deletes bundles that no catalog names, once after each change of catalogs
    void ClearCache();            // works without Initialize

private:
    void ThrowUnlessReady() const;
    Task<Ref<Object>> Load(const Type& type, std::string address, LoadProgress progress);
    Task<> ReleaseLoop(CancellationToken token);

    Ref<LoadedAssets> _assets;
    Ref<CatalogManagement> _catalogManagement;
    std::shared_ptr<DownloadVelocity> _velocity;
    bool _isInitialized = false;
    bool _isInitializing = false;
    bool _isDisposed = false;
};

}  // namespace game::assets
