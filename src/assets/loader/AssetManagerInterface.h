/*
 * Sets out what a manager of loadable content offers: loading by key, asking for a download size,
 * fetching dependencies, clearing the cache and updating the catalog. Progress comes back through
 * two callbacks, one with amounts and one with a fraction. The two ways to load differ in who
 * counts: a LoadedAsset brings a holder with its claim, while a bare reference has to be retained
 * by whoever receives it.
 */
#pragma once

#include <algorithm>
#include <functional>

#include "assets/loader/AssetReference.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::assets {

struct DownloadProgressInfo {
    int64_t Downloaded = 0;
    int64_t Total = 0;

    // An empty download, 0 of 0, counts as complete, in step with the 1.0 from Progress.
    bool Completed() const { return Downloaded >= Total; }
    float Progress() const {
        // Zero over zero would be NaN, which clamp lets through. Otherwise 50 of 200 gives 0.25,
        // and 250 of 200 stays at 1.0.
        return Total == 0
                   ? 1.0f
                   : std::clamp(static_cast<float>(Downloaded) / static_cast<float>(Total), 0.0f, 1.0f);
    }
};
using DownloadProgress = std::function<void(const DownloadProgressInfo&)>;
using LoadProgress = std::function<void(float fraction)>;

struct LoadedAsset {
    Ptr<Object> asset;
    AssetHolderRef holder;  // carries one count
};

// The asset manager as the resource manager knows it. Without content behind it, it answers with empty
// results.
struct IAddressableAssetManager : Implements<IDisposable> {
    virtual Task<LoadedAsset> GetAsset(const Type& type, std::string assetKey, LoadProgress progress,
                                       CancellationToken cancellationToken) = 0;
    // Carries no count: the caller retains it.
    virtual Task<AssetReferenceRef> GetAssetReference(const Type& type, std::string assetKey,
                                                      CancellationToken cancellationToken,
                                                      LoadProgress progress) = 0;
    virtual int64_t GetAssetDownloadSize(const std::vector<std::string>& assetKeys) = 0;
    virtual Task<> DownloadAssetDependencies(std::vector<std::string> assetKeys, DownloadProgress progress,
                                             CancellationToken cancellationToken, int parallelCount) = 0;
    virtual void ClearCache() = 0;
    virtual Task<> UpdateMainContentCatalog(std::string basePath, std::string catalogName,
                                            CancellationToken cancellationToken) = 0;
};

}  // namespace game::assets
