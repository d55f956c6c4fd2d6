/*
 * Puts the IAddressableAssetManager interface in front of a manager that can be replaced. Its
 * single piece of state is the reference to that manager: Initialize fills it, Dispose empties it,
 * and the overrides act on whatever it holds at the time of the call.
 */
#pragma once

#include "assets/catalog/AddressableAssetManager.h"

namespace game::assets {

// The asset manager as the resource manager talks to it. Before Initialize and after Dispose it answers that
// there is nothing.
class AddressableAssetManagerBridge final : public Object, public Implements<IAddressableAssetManager> {
public:
    ~AddressableAssetManagerBridge() override { Dispose(); }

    Task<> Initialize(CancellationToken token = {}, std::string remoteCatalogHostAndPath = {},
                      Ref<ICustomAssetBundleEncryptKeyProvider> keyProvider = nullptr);
    // True as soon as Initialize has created the manager, even while its task still runs; await
    // that task to know that the catalogs are ready.
    bool IsValid() const { return static_cast<bool>(_assetManager); }

    Task<LoadedAsset> GetAsset(const Type& type, std::string assetKey, LoadProgress progress,
                               CancellationToken cancellationToken) override;
    Task<AssetReferenceRef> GetAssetReference(const Type& type, std::string assetKey,
                                              CancellationToken cancellationToken,
                                              LoadProgress progress) override;
    int64_t GetAssetDownloadSize(const std::vector<std::string>& assetKeys) override;
    Task<> DownloadAssetDependencies(std::vector<std::string> assetKeys, DownloadProgress progress,
                                     CancellationToken cancellationToken, int parallelCount) override;
    void ClearCache() override;
    Task<> UpdateMainContentCatalog(std::string basePath, std::string catalogName,
                                    CancellationToken cancellationToken) override;
    void Dispose() override;

private:
    // Null before Initialize and after Dispose, so whatever uses it has to test it first.
    Ref<AddressableAssetManager> _assetManager;
};

}  // namespace game::assets
