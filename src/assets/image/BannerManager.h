#pragma once

#include "assets/image/WebRequestHttpCache.h"
#include "assets/loader/LoadedAssets.h"
#include "framework/async/Cancellation.h"

namespace game::assets {

struct IBannerManagement {
    virtual ~IBannerManagement() = default;
    // The hosts that pictures come from; an empty one offers none.
    virtual void Initialize(const std::string& bannerHost, const std::string& dungeonScreenshotHost) = 0;
};

// Textures by their paths on a host. Who keeps one raises its count.
struct IBannerSource {
    virtual ~IBannerSource() = default;
    virtual bool IsInMemoryCached(const std::string& path) const = 0;
    virtual Task<AssetReferenceRef> GetBanner(CancellationToken token, std::string path,
                                              LoadProgress progress = nullptr) = 0;
    virtual Task<AssetReferenceRef> GetDungeonScreenshot(CancellationToken token, std::string path,
                                                         LoadProgress progress = nullptr) = 0;
};

// Banners and screenshots of dungeons from their hosts: each texture is loaded once for all who show it, and
// what a host sent before is used as far as it allows.
class BannerManager
    : public Implements<CancellationComponent, IBannerManagement, IBannerSource, IDisposable> {
public:
    BannerManager();

    void Initialize(const std::string& bannerHost, const std::string& dungeonScreenshotHost) override;
    bool IsInMemoryCached(const std::string& path) const override { return _textures->Find(path) != nullptr; }
    Task<AssetReferenceRef> GetBanner(CancellationToken token, std::string path,
                                      LoadProgress progress) override;
    Task<AssetReferenceRef> GetDungeonScreenshot(CancellationToken token, std::string path,
                                                 LoadProgress progress) override;
    void Dispose() override;

    virtual void ClearCache();  // trims what is on the disk
    static void ClearAllHttpCache() { HttpCaching::ClearAllCache(); }

protected:
    void OnLateUpdate() override { _textures->ReleaseUnused(); }
    void OnDestroyed() override;

private:
    struct HostCacheInfo {
        std::string Host;
        WebRequestHttpCache HttpCache;
    };
    using HostRef = std::shared_ptr<const HostCacheInfo>;
    static HostRef MakeHost(const std::string& host);
    void CleanupCachingIfNeed();

    Task<AssetReferenceRef> GetImage(HostRef host, std::string path, LoadProgress progress,
                                     CancellationToken token);
    Task<Ref<Object>> Load(HostRef host, std::string path, LoadProgress progress);
    Task<Bytes> RequestOrCache(HostRef host, std::string path, LoadProgress progress);

    Ref<LoadedAssets> _textures;
    HostRef _bannerHost;
    HostRef _dungeonScreenshotHost;
    bool _isManagementDisposed = false;
};

}  // namespace game::assets
