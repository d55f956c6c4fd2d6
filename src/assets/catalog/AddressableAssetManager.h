#pragma once

#include "assets/loader/AssetManagerInterface.h"
#include "framework/async/Cancellation.h"
#include "platform/collection/HashMap.h"

namespace game::assets {

// Loads assets from the content catalogs, with one counted reference for each address. An asset that nobody
// holds any more is let go at the end of a frame's update.
class AddressableAssetManager : public Implements<CancellationObject, IAssetCacheManagement> {
public:
    AddressableAssetManager();
    virtual void Dispose();

    virtual Task<> Initialize(CancellationToken token);
    bool IsInitialized() const { return _isInitialized; }

    bool IsLoaded(const std::string& address) const { return _references.Contains(address); }
    bool IsAddressExists(const std::string& address) const;
    // The count is not raised for the caller. Requests for one address share its load.
    Task<AssetReferenceRef> GetAsset(const Type& type, std::string address, LoadProgress progress,
                                     CancellationToken token);

    void OnReferenceChange(const AssetReferenceRef& reference) override;

protected:
    void ThrowUnlessReady() const;

private:
    struct LoadOperation;
    Task<AssetReferenceRef> Load(const Type& type, std::string address,
                                 std::shared_ptr<LoadOperation> operation);
    Task<> ReleaseLoop(CancellationToken token);
    void ReleaseUnused();

    HashMap<std::string, AssetReferenceRef> _references;
    HashMap<std::string, std::shared_ptr<LoadOperation>> _loadTaskOperations;
    std::mutex _disposeLock;
    std::vector<AssetReferenceRef> _disposeCandidates;
    bool _isInitialized = false;
    bool _isDisposed = false;
};

// The asset manager as the resource manager talks to it.
class AddressableAssetManagerBridge final : public Object, public Implements<IAddressableAssetManager> {
public:
    Task<> Initialize(CancellationToken token = {});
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
    Ref<AddressableAssetManager> _assetManager;
};

}  // namespace game::assets
