#pragma once

#include "assets/catalog/ContentCatalog.h"
#include "assets/catalog/EncryptKeyProvider.h"

namespace game::assets {

// Any file as raw bytes, from this machine or from the network.
class DataProvider {
public:
    static Task<Bytes> Load(std::string path);
};

// Loads catalogs. "catalog_1.data" holds the content's release, "catalog_1.hash" beside it the version; a
// copy on the device serves as long as the version is the same, and without a network.
class EncryptContentCatalogProvider final : public Object, public Implements<ICatalogSource> {
public:
    explicit EncryptContentCatalogProvider(Ref<ICustomAssetBundleEncryptKeyProvider> keyProvider)
        : _keyProvider(std::move(keyProvider)) {}

    // A failure carries the mark of catalog texts: whoever asked tries again.
    Task<Ref<IContentLocator>> Load(std::string path) override;
    Task<std::vector<std::string>> CheckForUpdates() override;
    Task<> Update(std::vector<std::string> ids) override;

    // With which the names of a catalog's files on the device begin.
    static std::string CacheStem(const std::string& path);

private:
    Task<Ref<IContentLocator>> LoadCachedOrRemote(std::string path);
    Task<Ref<IContentLocator>> LoadCached(std::string path, std::string hash);
    Task<Ref<IContentLocator>> LoadRemote(std::string path, std::string hash);

    Ref<ICustomAssetBundleEncryptKeyProvider> _keyProvider;
};

}  // namespace game::assets
