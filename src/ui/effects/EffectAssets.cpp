/*
 * Turns an effect's name into loaded assets and pooled copies. The name is resolved to a path and
 * filled with parameters; LoadAssets splits it, and each piece becomes an asset path, which is
 * also its key in _assetCaches. CreateEffectObject waits for the loads and, unless it only
 * preloads, hangs a copy of each usable asset below one root. Its result carries two ways back:
 * the release functions return the copies to their pools, the releaser removes the cached assets
 * by path.
 */
#include "ui/effects/EffectAssets.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/scene/Transform.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "ui/common/ObjectPoolService.h"
#include "ui/effects/EffectManager.h"
#include "ui/effects/StageEnvironment.h"

namespace game::ui {

// One piece of an effect's path. Without an asset it counts as missing; without a source no copy
// is made of it.
struct EffectManager::EffectAsset {
    std::string path;
    AssetRef asset;
    Ptr<FxPoolItem> source;
};

namespace {

std::string Filled(const std::string& path, const std::vector<std::string>& params) {
    const std::vector<FormatArgument> arguments(params.begin(), params.end());
    try {
        return FormatWith(path, arguments);
    } catch (const Exception&) {  // whoever needs the parameters finds no asset
        return path;
    }
}

template <class Asset>
bool IsValid(const Asset& asset) {
    return asset && asset->IsValid();
}

}  // namespace

std::string EffectManager::CreateFxParamPath(const std::string& effectName,
                                             const EffectProviderParam& providerParam,
                                             const SetupParam& setupParam) const {
    const auto provider = ControlProvider();
    const auto known = provider ? provider->GetEffectPath(effectName, providerParam) : std::nullopt;
    // A name that the provider doesn't know, or that meets no provider, is taken as the path
    // itself.
    const std::string path = known.value_or(effectName);
    const bool hasParams = setupParam && !setupParam->PathFormatParams.empty();
    return hasParams && !path.empty() ? Filled(path, setupParam->PathFormatParams) : path;
}

std::string EffectManager::CreateAssetPath(std::string_view path) {
    std::string trimmed(Trim(path));
    if (trimmed.empty()) return {};
    if (trimmed.front() != DirectPathHeader) return EffectResourcePath + trimmed;
    // For a direct path the header is cut off and the folder gets forward slashes:
    // "$Prefabs/Smoke" becomes "Prefabs/Smoke", and "$Smoke", which has no folder, becomes
    // "/Smoke".
    const size_t name = trimmed.find_last_of("/\\");
    if (name == trimmed.npos) return "/" + trimmed.substr(1);
    std::string folder = trimmed.substr(1, name == 0 ? 0 : name - 1);
    std::ranges::replace(folder, '\\', '/');
    return folder + "/" + trimmed.substr(name + 1);
}

std::string EffectManager::CreateFxPath(const std::string& effectName,
                                        const EffectProviderParam& providerParam,
                                        const SetupParam& setupParam) const {
    return CreateAssetPath(CreateFxParamPath(effectName, providerParam, setupParam));
}

Ptr<FxPoolItem> EffectManager::GetPoolItemOriginal(const AssetRef& asset) {
    return IsValid(asset)
               ? GetOrAddPoolItem<FxPoolItem>(asset->GetOriginal(assets::HolderCollectionType::NoCollection))
               : nullptr;
}

Task<EffectCreateResult> EffectManager::CreateEffectObject(std::string effectPath, bool preload,
                                                           CancellationToken token, int instanceCount) {
    const auto assets = co_await LoadAssets(std::move(effectPath), preload, std::move(token), instanceCount);
    // The default result has a releaser that does nothing. A preload gets it too when all its
    // pieces are still reserved by others, so it can't remove what they are loading.
    if (std::ranges::none_of(assets, [](const auto& each) { return each.asset != nullptr; }))
        co_return EffectCreateResult();

    EffectCreateResult result;
    result.LoadCount = int(assets.size());
    std::vector<std::string> paths;
    for (const auto& each : assets) paths.push_back(each.path);
    result.CacheReleaser = std::make_shared<EffectCacheReleaser>(std::move(paths), Ptr<IEffectCache>(this));
    // A preload ends here, since Keep has already filled the pools. The check also covers AddCopy,
    // which uses the service without asking again.
    if (preload || !ObjectPoolService::GetInstance()) co_return result;

    result.EffectRoot = SceneObject::CreateInactive("Effect");
    for (const auto& each : assets) {
        if (IsValid(each.asset) && each.source)
            result.ReleaseFuncList.push_back(AddCopy(each.source, result.EffectRoot));
    }
    co_return result;
}

// Those that are missing stay empty.
auto EffectManager::LoadAssets(std::string effectPath, bool preload, CancellationToken token,
                               int instanceCount) -> Task<std::vector<EffectAsset>> {
    std::vector<EffectAsset> entries;
    std::vector<Task<AssetRef>> loads;
    // Has to be declared before the guard below, which reads it when the coroutine's locals are
    // destroyed.
    std::vector<std::string> reserved;
    // What a preload didn't get is free for the next one, also when it was cancelled.
    const auto freeing = OnRelease([this, &reserved] {
        for (const auto& path : reserved) {
            const AssetRef* cached = _assetCaches.Find(path);
            // Keep may have filled the entry in the meantime. Only one that is still null is a
            // mere reservation.
            if (cached && !*cached) _assetCaches.Remove(path);
        }
    });
    for (const auto& piece : Split(effectPath, std::string(1, MultiSplitSeparator))) {
        // The reference holds for this round only, as the next emplace_back may move the entries.
        EffectAsset& entry = entries.emplace_back(EffectAsset{CreateAssetPath(piece), {}, {}});
        const AssetRef* cached = _assetCaches.Find(entry.path);
        const bool isLacking = entry.path.empty() || entry.path.find(PathReplaceKeyword) != entry.path.npos;
        // A preload accepts whatever is cached, even the null of a reservation, which leaves
        // entry.asset empty. Any other load needs a valid asset, so it loads for itself while a
        // preload of the same path is under way.
        if (!isLacking && cached && (preload || IsValid(*cached))) {
            entry.asset = *cached;
            entry.source = GetPoolItemOriginal(entry.asset);
        }
        const bool isReserved = preload && cached;  // another preload loads it
        if (isLacking || isReserved || entry.asset) {
            // Each entry adds exactly one task, even if it loads nothing, because loaded[i] is
            // matched with entries[i] below.
            loads.push_back(Task<AssetRef>::FromResult(nullptr));
            continue;
        }
        if (preload) {
            // The null marks the path as taken before the wait, so another preload, or the same
            // piece later in this path, doesn't load it again.
            _assetCaches[entry.path] = nullptr;
            reserved.push_back(entry.path);
        }
        loads.push_back(
            assets::ResourceLoader::GetAsset<SceneObject>(entry.path, GetAppTask().LinkedToken(token), true));
    }

    const auto loaded = co_await GetAppTask().WhenAll(std::move(loads), token);
    for (size_t i = 0; i < entries.size(); ++i) {
        // Entries served from the cache are passed over; Keep would dispose the very asset they
        // use.
        if (!entries[i].asset && loaded[i]) Keep(entries[i], loaded[i], instanceCount);
    }
    co_return entries;
}

void EffectManager::Keep(EffectAsset& entry, const AssetRef& loaded, int instanceCount) {
    entry.asset = loaded;
    entry.source = GetPoolItemOriginal(loaded);
    const auto pools = ObjectPoolService::GetInstance();
    if (pools && entry.source) pools->Preload(entry.source, instanceCount);
    auto& cached = _assetCaches[entry.path];
    if (IsValid(cached)) {  // loaded twice at once
        // The pool goes first: it is found through the asset, and GetPoolItemOriginal gives
        // nothing for an invalid one.
        DisposeFxPool(cached);
        cached->Dispose();
    }
    cached = loaded;
}

// What it returns gives the copy back.
std::function<void()> EffectManager::AddCopy(const Ptr<IPoolItem>& source,
                                             const Ptr<SceneObject>& root) const {
    const Ptr<IPoolItem> instance = ObjectPoolService::GetInstance()->Spawn(source);
    const auto object = instance->PooledObject();
    object->SetParent(root, false);
    // A pooled copy may still lie where it was last used, so position and rotation are reset; its
    // scale is kept.
    object->GetTransform()->SetLocalPosition(Vector3::Zero);
    object->GetTransform()->SetLocalRotation(Quaternion::Identity);
    if (const auto particles = object->GetComponentInChildren<EnvironmentParticle>(true))
        particles->Setup(EnvironmentParticleColor);
    // Holds the copy and its source until it is called, and does nothing if the service is gone by
    // then.
    return [instance, source] {
        if (const auto service = ObjectPoolService::GetInstance(false)) service->Release(instance, source);
    };
}

void EffectManager::DisposeFxPool(const AssetRef& asset) {
    const auto pools = ObjectPoolService::GetInstance(false);
    if (const auto source = GetPoolItemOriginal(asset); source && pools) pools->DisposePool(source);
}

void EffectManager::RemoveCache(const std::string& assetPath) {
    const AssetRef* cached = _assetCaches.Find(assetPath);
    if (!cached) return;
    // A copy of the reference, since the pointer into the cache is no longer good after Remove. If
    // it is null, only a reservation is taken away.
    const auto asset = *cached;
    _assetCaches.Remove(assetPath);
    if (!asset) return;
    DisposeFxPool(asset);
    asset->Dispose();
}

}  // namespace game::ui
