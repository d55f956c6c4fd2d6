#pragma once

#include "assets/catalog/BundleDownload.h"
#include "assets/catalog/CatalogManagement.h"
#include "assets/catalog/EncryptKeyProvider.h"
#include "assets/loader/AssetManagerInterface.h"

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
class AddressableAssetManager : public Implements<CancellationObject, IAssetSource, IAssetCacheManagement> {
public:
    AddressableAssetManager();
    ~AddressableAssetManager() override;
    virtual void Dispose();

    // A manager that failed here can only be disposed. Calling it again brings back the first catalogs.
    virtual Task<> Initialize(CancellationToken token, std::string remoteCatalogHostAndPath = {},
                              Ref<ICustomAssetBundleEncryptKeyProvider> keyProvider = nullptr);
    bool IsInitialized() const { return _isInitialized; }

    bool IsLoaded(const std::string& address) const override { return _references.Contains(address); }
    bool IsAddressExists(const std::string& address) const;
    // Requests for one address share its load.
    Task<AssetReferenceRef> GetAsset(const Type& type, const std::string& address,
                                     LoadProgress progress = nullptr, CancellationToken token = {}) override;
    void OnReferenceChange(const AssetReferenceRef& reference) override;

    int64_t GetAssetDownloadSize(const std::vector<std::string>& keys) const;
    Task<> DownloadAssetDependencies(CancellationToken token, std::vector<std::string> keys,
                                     BundleDownload::Report report = nullptr);

    Task<> UpdateMainContentCatalog(CancellationToken token, CatalogAndContentLocation location);
    void CleanupCachingIfNeed();  // deletes bundles that no catalog names, once after each change of catalogs
    void ClearCache();            // works without Initialize

private:
    struct Loaded {
        AssetReferenceRef reference;
        const Type* type;                // that it was asked for as
        Task<AssetReferenceRef> answer;  // for everybody who asks again
    };
    struct LoadOperation;

    void ThrowUnlessReady() const;
    Task<AssetReferenceRef> JoinLoad(const Type& type, std::string address, LoadProgress progress,
                                     CancellationToken token);
    Task<AssetReferenceRef> Load(const Type& type, std::string address,
                                 std::shared_ptr<LoadOperation> operation);
    Task<> ReleaseLoop(CancellationToken token);
    void ReleaseUnused();
    void Release(const AssetReferenceRef& reference);

    HashMap<std::string, Loaded> _references;
    HashMap<std::string, std::shared_ptr<LoadOperation>> _loadTaskOperations;
    std::mutex _disposeLock;
    std::vector<AssetReferenceRef> _disposeCandidates;
    Ref<CatalogManagement> _catalogManagement;
    std::shared_ptr<DownloadVelocity> _velocity;
    bool _isInitialized = false;
    bool _isInitializing = false;
    bool _isDisposed = false;
};

}  // namespace game::assets
