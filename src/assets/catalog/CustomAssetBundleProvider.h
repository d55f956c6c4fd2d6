#pragma once

#include "assets/catalog/AssetBundle.h"
#include "assets/catalog/EncryptKeyProvider.h"
#include "platform/content/Catalogs.h"
#include "platform/content/ContentFiles.h"

namespace game::assets {

// One bundle that is on the device: as a file of its own, in the cache, or downloaded into the cache first.
class CustomAssetBundleResource final : public Object, public Implements<IContentFiles> {
public:
    // Without a key provider the bundle is plain.
    CustomAssetBundleResource(ContentLocationRef location,
                              Ref<ICustomAssetBundleEncryptKeyProvider> keyProvider);

    Task<> Start(std::function<void(float)> progress);
    const std::shared_ptr<const AssetBundle>& GetAssetBundle();  // opens it after a download
    std::optional<Bytes> ReadFile(const std::string& path) override;
    void Discard();  // it is damaged: the next load downloads it again
    void Abandon();  // its file is gone: the next load looks for it anew

    // What the location's bundle still needs from the network.
    static int64_t ComputeSize(const ContentLocation& location);

private:
    bool IsEncrypted() const { return static_cast<bool>(_keyProvider); }
    void Open(const std::string& path);
    bool OpenCached();
    Task<> Download(std::string url, std::function<void(float)> progress);
    Task<std::string> TryDownload(std::string url, std::function<void(float)> progress);

    ContentLocationRef _location;
    Ref<ICustomAssetBundleEncryptKeyProvider> _keyProvider;
    std::string _cacheFileName;
    std::shared_ptr<const AssetBundle> _assetBundle;
};

// Provides the bundles that other locations depend on.
class CustomAssetBundleProvider final : public Object, public Implements<IContentProvider> {
public:
    static constexpr const char* Name = "Fernwick.ResourceManagement.CustomAssetBundleProvider";
    static constexpr const char* EncryptedName = "Fernwick.ResourceManagement.EncryptAssetBundleProvider";

    explicit CustomAssetBundleProvider(Ref<ICustomAssetBundleEncryptKeyProvider> keyProvider = nullptr)
        : _keyProvider(std::move(keyProvider)) {}
    Task<Ref<Object>> Provide(ContentLocationRef location, const Type& type,
                              std::vector<Ref<Object>> dependencies,
                              std::function<void(float)> progress) override;

private:
    Ref<ICustomAssetBundleEncryptKeyProvider> _keyProvider;
};

// Provides assets out of bundles; the first dependency is the asset's own.
class BundledAssetProvider final : public Object, public Implements<IContentProvider> {
public:
    static constexpr const char* Name = "Fernwick.ResourceManagement.BundledAssetProvider";

    Task<Ref<Object>> Provide(ContentLocationRef location, const Type& type,
                              std::vector<Ref<Object>> dependencies,
                              std::function<void(float)> progress) override;
};

}  // namespace game::assets
