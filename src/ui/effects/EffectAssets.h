#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "ui/common/PoolItem.h"

// How an effect's path becomes objects: "fire|$Prefabs/Smoke" names two assets, the second one by its whole
// address, the first one below the folder of effects. They are loaded once and their copies are pooled.
namespace game::ui {

struct IEffectCache {
    virtual ~IEffectCache() = default;
    virtual void RemoveCache(const std::string& assetPath) = 0;
};

// Lets go of what was loaded for an effect.
struct IEffectCacheReleaser : public IDisposable {
    virtual void Release() = 0;
    void Dispose() override { Release(); }
};
using EffectCacheReleaserRef = std::shared_ptr<IEffectCacheReleaser>;

class EffectCacheReleaser final : public IEffectCacheReleaser {
public:
    EffectCacheReleaser(std::vector<std::string> pathList, Ptr<IEffectCache> cache)
        : _pathList(std::move(pathList)), _cache(std::move(cache)) {}

    const std::vector<std::string>& PathList() const { return _pathList; }
    void Release() override {
        for (const auto& path : _pathList) {
            if (_cache) _cache->RemoveCache(path);
        }
    }

private:
    std::vector<std::string> _pathList;
    Ptr<IEffectCache> _cache;
};

class InValidEffectCacheReleaser final : public IEffectCacheReleaser {
public:
    static const EffectCacheReleaserRef& Instance() {
        static const EffectCacheReleaserRef instance = std::make_shared<InValidEffectCacheReleaser>();
        return instance;
    }
    void Release() override {}
};

struct EffectCreateResult {
    Ptr<SceneObject> EffectRoot;  // inactive; none when nothing was loaded, and for a preload
    int LoadCount = 0;            // assets that the path names
    EffectCacheReleaserRef CacheReleaser = InValidEffectCacheReleaser::Instance();
    std::vector<std::function<void()>> ReleaseFuncList;  // give the copies back to their pools

    void ReleaseFx() const {
        for (const auto& release : ReleaseFuncList) release();
    }
};

}  // namespace game::ui
