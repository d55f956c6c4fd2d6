/*
 * Loads assets, scenes and catalogs through one asset manager and keeps the claims on what was
 * loaded. LoadAsset waits for a running main catalog update, looks the key up and then runs
 * TryLoadAsset inside RetryableProcess, which starts a failed attempt anew as long as AskForRetry
 * allows it. Some refusals, such as a missing manager in AddCatalog, are not failures: they come
 * as a succeeded result whose Value is false, null or Error. SetupAddressable must have installed
 * a manager before catalogs, scenes or addressed assets can be used; built-in resources need none.
 */
#include "assets/loader/ResourceManager.h"

#include "framework/async/ExceptionHelper.h"
#include "framework/text/TextParameters.h"
#include "platform/content/Asset.h"
#include "platform/content/Catalogs.h"
#include "platform/file/Directory.h"
#include "platform/file/Path.h"
#include "platform/scene/Hook.h"
#include "platform/template/Template.h"
#include "platform/text/Text.h"

namespace game::assets {

namespace {

const ComponentType<ResourceManager> s_resourceManager;

// Counts retries, not attempts: with 6, the first attempt and six more may fail, and the seventh
// failure ends the process.
constexpr int c_catalogTextRetries = 6;

// Gives the different spellings of a key one form, so that the key cache and the asset manager see
// the same text: " ui\icon " becomes "ui/icon".
std::string CheckAssetKey(std::string assetKey) {
    std::replace(assetKey.begin(), assetKey.end(), '\\', '/');
    return std::string(Trim(assetKey));
}

// The colon stays even without a type: "ui/icon" gives "ui/icon:" untyped and "ui/icon:Sprite" for
// a type of that name, so the two answers have entries of their own.
std::string KeyInfoName(const std::string& assetKey, const Type* type) {
    return type ? assetKey + ":" + std::string(type->Name()) : assetKey + ":";
}

}  // namespace

void ResourceManager::Initialize() {
    Catalogs::SetFailureHook([](const std::exception_ptr& error) {
        CrashReporter::Log("[ResourceManager.ExceptionHandler]" + MessageOf(error));
    });
}

// Dropping the manager after its Dispose makes the later checks of _assetManager see that there is
// none, so calls that come after this answer as they did before set-up.
void ResourceManager::OnDestroyed() {
    SingletonGO::OnDestroyed();
    if (_assetManager) _assetManager->Dispose();
    _assetManager = nullptr;
    _assetKeyCache.Clear();
    _globalHolderCollection.Clear();
}

// Retries

Task<bool> ResourceManager::OnRetryableException(ResourceManagementExceptionInfo info, int retryCount) {
    const auto ask = _onRetryableException;  // another one may be set while this one waits for its answer
    // Without a question nobody can agree to a retry, so a network failure ends the process at its
    // first occurrence.
    if (!ask) co_return false;
    co_return co_await ask(std::move(info), retryCount);
}

// Has three ways out: it throws when the error is to reach the caller, answers false when the
// retry was refused, and answers true after counting the retry. The count is a reference into the
// frame of RetryableProcess, which stays alive because it awaits this task.
Task<bool> ResourceManager::AskForRetry(std::exception_ptr error, ExceptionInfo info, int& retryCount) {
    // Errors that don't count as fatal go straight to the caller and are never retried, even when
    // they carry one of the marks.
    if (!ExceptionHelper::IsFatalException(error)) std::rethrow_exception(error);
    if (HasMark(error, c_catalogTextMark)) {
        // Catalog text failures are retried without asking. Each one raises the count from 0 up to
        // 6; the next failure finds 6 here and is wrapped in a CatalogLoadException that keeps the
        // last error inside.
        if (retryCount >= c_catalogTextRetries) throw CatalogLoadException("Catalog Load Error", error);
    } else if (!HasMark(error, c_bundleNetworkMark)) {
        // Neither mark was found, so trying again is not offered and the error goes on unchanged.
        std::rethrow_exception(error);
    } else if (!co_await OnRetryableException({info.first, info.second, error}, retryCount)) {
        co_return false;
    }
    // Both kinds of failure share this count, so network retries also use up the limit for the
    // catalog text.
    ++retryCount;
    co_return true;
}

// Runs func until it returns a result, and starts a new task from it for each attempt. A failure
// leaves here in one of two ways: AskForRetry throws it on to the caller, or a refused retry turns
// it into a Failed_Exception result. A result that merely reports a failure is passed on without a
// retry.
template <class T>
Task<ResourceManagementResult<T>> ResourceManager::RetryableProcess(
    std::function<Task<ResourceManagementResult<T>>()> func, ExceptionInfo info, CancellationToken token) {
    int retryCount = 0;
    while (true) {
        // The first attempt starts at once; each later one first gives way, so that repeated
        // failures don't run in one unbroken loop.
        if (retryCount > 0) co_await GetAppTask().Yield(token);
        std::exception_ptr error;
        try {
            // The await has to stand inside the try block: returning the task unawaited would let
            // its exception pass by the handler.
            co_return co_await func();
        } catch (...) {
            // C++ allows no co_await inside a handler, so the error is carried out of it and the
            // question is asked below.
            error = std::current_exception();
        }
        if (!co_await AskForRetry(error, info, retryCount)) co_return error;
    }
}

// Set-up and catalogs

Task<Ref<IAddressableAssetManager>> ResourceManager::CreateAddressableAssetManager(std::string) {
    // The base class makes no manager, so SetupAddressable answers false until a derived class
    // overrides this.
    return Task<Ref<IAddressableAssetManager>>::FromResult(nullptr);
}

Task<ResourceManagementResult<bool>> ResourceManager::SetupAddressable(std::string remoteHost) {
    return RetryableProcess<bool>(
        [this, remoteHost] {
            // A coroutine lambda reads its captures through the lambda object, which may be gone
            // when it resumes. This one therefore captures nothing and takes its data as
            // parameters, which the coroutine keeps itself. The other attempts in this file are
            // built the same way.
            static auto attempt = [](Ptr<ResourceManager> self,
                                     std::string host) -> Task<ResourceManagementResult<bool>> {
                const auto manager = co_await self->CreateAddressableAssetManager(host);
                // This is a succeeded result with the Value false, so callers have to look at
                // Value as well as at IsSucceeded. A manager from an earlier set-up stays in use.
                if (!manager) co_return false;
                // The new manager is in place before the old one is disposed, so nothing that runs
                // during Dispose finds the old one in the member.
                if (const auto old = std::exchange(self->_assetManager, manager)) old->Dispose();
                co_return true;
            };
            return attempt(this, remoteHost);
        },
        {ResourceManagementExceptionType::Initialize, {"Initialize"}}, {});
}

Task<ResourceManagementResult<UpdateCatalogResultType>> ResourceManager::UpdateMainContentCatalog(
    std::string basePath, std::string catalogName, CancellationToken token) {
    using Result = ResourceManagementResult<UpdateCatalogResultType>;
    // Error is the Value of a succeeded result here; the result's own Type stays Succeeded.
    if (!_assetManager) co_return UpdateCatalogResultType::Error;
    // Loads wait until the update has ended, however it ends.
    struct Gate {
        CompletionSource<> source;
        // The destructor also runs when the update throws, so those who wait are released in that
        // case too.
        ~Gate() { source.TrySetResult(); }
    };
    // The new source replaces that of an earlier update, and the gate keeps a copy of its own. The
    // gate spans all retries, so loads also wait while a retry is being asked about.
    const Gate gate{_updateCatalogCompletionSource = CompletionSource<>()};
    co_return co_await RetryableProcess<UpdateCatalogResultType>(
        [this, basePath, catalogName, token] {
            static auto attempt = [](Task<> update) -> Task<Result> {
                co_await std::move(update);
                co_return UpdateCatalogResultType::Updated;
            };
            // The manager is called anew for each attempt. If the call itself throws before it
            // gives a task, RetryableProcess still catches it, because func runs inside its try
            // block.
            return attempt(_assetManager->UpdateMainContentCatalog(basePath, catalogName, token));
        },
        {ResourceManagementExceptionType::UpdateCatalog, {"UpdateCatalog"}}, token);
}

Task<> ResourceManager::WaitUpdateContentCatalog(CancellationToken token) {
    // Before the first main catalog update there is no source and nothing to wait for. After an
    // update its completed source stays here, and waiting on it ends at once.
    if (!_updateCatalogCompletionSource) return {};
    return wait::WithToken(_updateCatalogCompletionSource.Task(), std::move(token));
}

// Asks the content system which catalogs have changed and fetches just those. A retry repeats the
// check as well, so the ids are not carried over from the failed attempt.
Task<ResourceManagementResult<UpdateCatalogResultType>> ResourceManager::UpdateCatalog(
    CancellationToken token) {
    using Result = ResourceManagementResult<UpdateCatalogResultType>;
    if (!_assetManager) co_return UpdateCatalogResultType::Error;
    co_return co_await RetryableProcess<UpdateCatalogResultType>(
        [this, token] {
            static auto attempt = [](Ptr<ResourceManager> self, CancellationToken token) -> Task<Result> {
                const auto source = Catalogs::Source();
                if (!source) co_return UpdateCatalogResultType::NoUpdates;
                const auto linked = self->LinkedToken(token);
                const auto ids = co_await wait::WithTokenResult(source->CheckForUpdates(), linked);
                // An empty list ends the attempt before the update is asked for, and tells the
                // caller that the catalogs are as they were.
                if (ids.empty()) co_return UpdateCatalogResultType::NoUpdates;
                co_await wait::Yield(LoopTiming::Update, linked);
                co_await wait::WithToken(source->Update(ids), linked);
                co_return UpdateCatalogResultType::Updated;
            };
            return attempt(this, token);
        },
        {ResourceManagementExceptionType::UpdateCatalog, {"UpdateCatalog"}}, token);
}

Task<ResourceManagementResult<bool>> ResourceManager::AddCatalog(std::string id, std::string catalogPath,
                                                                 CancellationToken token) {
    using Result = ResourceManagementResult<bool>;
    // The dynamic locator's name is reserved: AddCatalog removes that locator itself further down,
    // so it can't serve as the id of a catalog. The refusal is a succeeded result with the Value
    // false.
    if (!_assetManager || id == Catalogs::DynamicLocatorName || !Catalogs::Source()) co_return false;
    if (id.empty()) id = Catalogs::MainCatalogName;
    co_return co_await RetryableProcess<bool>(
        [this, id, catalogPath, token] {
            static auto attempt = [](Ptr<ResourceManager> self, std::string id, std::string path,
                                     CancellationToken token) -> Task<Result> {
                // Loading comes first. If it fails or is cancelled, the locators in use have not
                // been touched yet.
                const auto locator =
                    co_await wait::WithTokenResult(Catalogs::Source()->Load(path), self->LinkedToken(token));
                // A catalog added here is found again by the path it was loaded from. After adding
                // "event" from path A, adding "event" from path B finds A in the map, removes the
                // locator with the id A and then stores B.
                if (const auto* before = self->_catalogMap.Find(id)) {
                    self->RemoveResourceLocator(std::string(*before));
                } else if (id == Catalogs::MainCatalogName) {
                    // A main catalog that was not added through this method has no entry in the
                    // map, so it is looked for under its own name.
                    self->RemoveResourceLocator(id);
                }
                self->RemoveResourceLocator(Catalogs::DynamicLocatorName);
                Catalogs::Add(locator);
                // The path is noted only after the new locator was added, so the map names a
                // catalog that did get in.
                self->_catalogMap.Set(id, path);
                co_return true;
            };
            return attempt(this, id, catalogPath, token);
        },
        {ResourceManagementExceptionType::AddCatalog, {"AddCatalog"}}, token);
}

// Removes the first locator with this id and tells whether that worked; without a match the answer
// is false.
bool ResourceManager::RemoveResourceLocator(const std::string& locatorId) {
    if (!_assetManager) return false;
    for (const auto& locator : Catalogs::Locators()) {
        // The extra Ref keeps the locator alive while the list lets go of it. Returning at once
        // matters too, because the loop must not go on over a list that has just changed.
        if (locator->LocatorId() == locatorId) return Catalogs::Remove(*Ref(locator));
    }
    return false;
}

bool ResourceManager::RemoveCatalogAll() {
    if (!_assetManager) return false;
    // The loop runs over a copy, since Remove changes the list that Locators gives.
    for (const auto& locator : std::vector(Catalogs::Locators())) Catalogs::Remove(*locator);
    return true;
}

// True means that there was a manager to work with, not that something was removed.
bool ResourceManager::RemoveAddCatalogAll() {
    if (!_assetManager) return false;
    bool hasDynamic = false;
    for (const auto& locator : std::vector(Catalogs::Locators())) {
        const auto& id = locator->LocatorId();
        const bool isSecondDynamic = id == Catalogs::DynamicLocatorName && std::exchange(hasDynamic, true);
        if (isSecondDynamic || id.starts_with("http://") || id.starts_with("https://"))
            Catalogs::Remove(*locator);
    }
    return true;
}

std::string ResourceManager::CachePath_AssetBundles() {
    return Path::Combine(Folders::PersistentData(), "assetbundles");
}
std::string ResourceManager::CachePath_Catalog() {
    return Path::Combine(Folders::PersistentData(), "catalogs");
}

void ResourceManager::ClearCache() {
    // With a manager, clearing is left to it; the folders are deleted directly only when there is
    // none.
    if (_assetManager) return _assetManager->ClearCache();
    for (const auto& folder : {CachePath_AssetBundles(), CachePath_Catalog()}) {
        if (Directory::Exists(folder)) Directory::Delete(folder);
    }
}

// Keys

Task<ResourceManager::AssetKeyInfo> ResourceManager::GetAssetKeyInfo(std::string assetKey, const Type* type,
                                                                     CancellationToken token) {
    const auto cacheKey = KeyInfoName(assetKey, type);
    if (const auto* known = _assetKeyCache.Find(cacheKey)) co_return *known;
    // This empty answer is not put into the cache, so the same key is looked up properly once a
    // manager exists.
    if (!_assetManager) co_return AssetKeyInfo();
    // Locating the key earlier could read the catalogs in the middle of an update and keep that
    // answer in the cache.
    co_await WaitUpdateContentCatalog(token);
    AssetKeyInfo info;
    for (const auto& location : Catalogs::Locate(assetKey)) {
        info.PrimaryKeys.push_back(location->primaryKey);
        for (const auto& dependency : location->dependencies) {
            // Dependencies without a bundle add nothing to the size: bundles of 100 and 50 beside
            // one such dependency give 150.
            if (dependency->bundle) info.BundleSize += dependency->bundle->size;
        }
    }
    // A key that no catalog knows is stored as well, with an empty list, and later calls get that
    // "no" without a search.
    _assetKeyCache.Set(cacheKey, info);
    co_return info;
}

Task<bool> ResourceManager::HasAssetKey(std::string assetKey, const Type* type, CancellationToken token) {
    // A known answer needs no second task and no copy of the key list. It also comes without
    // waiting for a catalog update.
    if (const auto* known = _assetKeyCache.Find(KeyInfoName(assetKey, type))) {
        co_return !known->PrimaryKeys.empty();
    }
    co_return !(co_await GetAssetKeyInfo(std::move(assetKey), type, std::move(token))).PrimaryKeys.empty();
}
Task<std::vector<std::string>> ResourceManager::GetAssetPrimaryKeys(std::string assetKey, const Type* type,
                                                                    CancellationToken token) {
    co_return (co_await GetAssetKeyInfo(std::move(assetKey), type, std::move(token))).PrimaryKeys;
}
Task<int64_t> ResourceManager::GetAssetSize(std::string assetKey, const Type* type, CancellationToken token) {
    co_return (co_await GetAssetKeyInfo(std::move(assetKey), type, std::move(token))).BundleSize;
}

// Only measures and downloads nothing; the result can be handed to PreDownload. Fatal errors are
// reported through OnException and returned, while others are thrown.
ResourceManagementResult<PreDownloadInfo> ResourceManager::CreatePreDownloadInfo(
    std::vector<std::string> assetKeys) {
    if (!_assetManager) return ResourceManagementResultType::Failed_InvalidAddressable;
    if (assetKeys.empty()) return ResourceManagementResultType::Failed_EmptyAssetKeyOrPath;
    try {
        const auto size = _assetManager->GetAssetDownloadSize(assetKeys);
        return PreDownloadInfo{std::move(assetKeys), size, GetBytesSizeText(size, true)};
    } catch (...) {
        const auto error = std::current_exception();
        if (!ExceptionHelper::IsFatalException(error)) throw;
        OnException({ResourceManagementExceptionType::CreatePreDownloadInfo, assetKeys, error});
        return error;
    }
}

Task<ResourceManagementResult<bool>> ResourceManager::PreDownload(PreDownloadInfo info, int parallelCount,
                                                                  DownloadProgress progress,
                                                                  CancellationToken token) {
    // Only the keys are passed on. TotalSize and its text are for display and don't limit the
    // download.
    return PreDownload(std::move(info.AssetKeys), std::move(progress), std::move(token), parallelCount);
}

Task<ResourceManagementResult<bool>> ResourceManager::PreDownload(std::vector<std::string> assetKeys,
                                                                  DownloadProgress progress,
                                                                  CancellationToken token,
                                                                  int parallelCount) {
    using Result = ResourceManagementResult<bool>;
    if (!_assetManager) co_return ResourceManagementResultType::Failed_InvalidAddressable;
    if (assetKeys.empty()) co_return ResourceManagementResultType::Failed_EmptyAssetKeyOrPath;
    const ExceptionInfo info{ResourceManagementExceptionType::PreDownload, assetKeys};
    co_return co_await RetryableProcess<bool>(
        [this, assetKeys, progress, token, parallelCount] {
            // When one part fails, the parts that still run end as well.
            static auto attempt = [](Task<> download, CancellationTokenSource parts) -> Task<Result> {
                // Outcome hands the failure over as a value, so the remaining parts can be
                // cancelled before it is thrown on to RetryableProcess.
                const auto failure = co_await wait::Outcome(std::move(download));
                if (failure) {
                    parts.Cancel();
                    std::rethrow_exception(failure);
                }
                co_return true;
            };
            // Each attempt needs a source of its own, because a failed one leaves its source
            // cancelled and a retry on it would end at once. Linking it to token lets the caller's
            // cancellation reach the parts.
            const auto parts = CancellationTokenSource::Linked({token});
            return attempt(
                _assetManager->DownloadAssetDependencies(assetKeys, progress, parts.Token(), parallelCount),
                parts);
        },
        info, token);
}

// Assets

Task<ResourceManagementResult<ResourceManager::LoadedContent>> ResourceManager::LoadAsset(
    const Type& type, std::string assetKey, LoadProgress progress, CancellationToken token) {
    if (!_assetManager) co_return ResourceManagementResultType::Failed_InvalidAddressable;
    if (assetKey.empty()) co_return ResourceManagementResultType::Failed_EmptyAssetKeyOrPath;
    assetKey = CheckAssetKey(std::move(assetKey));
    const auto linked = LinkedToken(token);
    // HasAssetKey can answer from its cache without waiting, so the wait is done here to keep the
    // load itself behind a running update.
    co_await WaitUpdateContentCatalog(linked);
    if (!co_await HasAssetKey(assetKey, &type, linked))
        co_return ResourceManagementResultType::Failed_NotFound;
    co_return co_await RetryableProcess<LoadedContent>(
        [this, &type, assetKey, progress, linked] { return TryLoadAsset(type, assetKey, progress, linked); },
        {ResourceManagementExceptionType::GetAsset, {assetKey}}, linked);
}

Task<ResourceManagementResult<ResourceManager::LoadedContent>> ResourceManager::TryLoadAsset(
    const Type& type, std::string assetKey, LoadProgress progress, CancellationToken token) {
    // Ties OnLoadStart and OnLoadEnd together for one attempt, also when the load throws. Each
    // retry makes a new pair, so an attempt that has failed is no longer counted while the retry
    // is being asked about. The key is held by reference, which works because the parameter
    // outlives this local object.
    struct Loading {
        ResourceManager& manager;
        const std::string& assetKey;
        Loading(ResourceManager& manager, const std::string& assetKey)
            : manager(manager), assetKey(assetKey) {
            manager.OnLoadStart(assetKey);
        }
        ~Loading() {
            RunHook([this] { manager.OnLoadEnd(assetKey); });
        }
    } loading(*this, assetKey);
    const auto loaded =
        co_await _assetManager->GetAsset(type, assetKey, std::move(progress), std::move(token));
    // A null asset is a result and not an exception, so RetryableProcess passes it on without
    // another attempt.
    if (!loaded.asset) co_return ResourceManagementResultType::Failed_CouldNotGet;
    // The hook runs while the load still counts, and before the caller gets the content. If it
    // throws, the whole attempt counts as failed.
    OnLoadAsset(*loaded.asset);
    co_return LoadedContent{loaded.asset, loaded.holder, assetKey};
}

// Gives the bare reference and bypasses the key check, the clean-up of the key and the retries
// that GetAsset has, so failures reach the caller as exceptions.
Task<AssetReferenceRef> ResourceManager::GetAssetReference(const Type& type, std::string assetKey,
                                                           LoadProgress progress, CancellationToken token) {
    co_await WaitUpdateContentCatalog(token);
    // Tested after the wait, because the manager may have been dropped in the meantime.
    if (!_assetManager) throw InvalidOperationException("There is no asset manager for " + assetKey);
    co_return co_await _assetManager->GetAssetReference(type, std::move(assetKey), std::move(token),
                                                        std::move(progress));
}

ResourceManagementResult<ResourceManager::LoadedContent> ResourceManager::LoadFromResources(
    const Type& type, std::string path) {
    if (path.empty()) return ResourceManagementResultType::Failed_EmptyAssetKeyOrPath;
    try {
        // Built-in resources are never counted: the manager keeps what was loaded once.
        const auto key = path + ":" + std::string(type.Name());
        auto* known = _builtIn.Find(key);
        // LoadBuiltIn runs before Add is entered, so a load that throws leaves no entry and the
        // next call tries again. A null result is stored and makes later calls fail without
        // loading.
        if (!known) known = &_builtIn.Add(key, LoadBuiltIn(path, type));
        if (!*known) return ResourceManagementResultType::Failed_CouldNotGet;
        // The null holder marks content without a claim; CollectHolder returns early for it.
        return LoadedContent{*known, nullptr, std::move(path)};
    } catch (...) {
        const auto error = std::current_exception();
        if (!ExceptionHelper::IsFatalException(error)) throw;
        OnException({ResourceManagementExceptionType::GetAssetFromResources, {path}, error});
        return error;
    }
}

// Scenes

Task<ResourceManagementResult<LoadSceneHandleRef>> ResourceManager::LoadScene(std::string assetKey,
                                                                              LoadSceneMode loadMode,
                                                                              CancellationToken token) {
    // Answers with a succeeded result that holds a null handle, so callers have to test the handle
    // itself.
    if (!_assetManager || assetKey.empty()) co_return LoadSceneHandleRef();
    const auto scene =
        co_await wait::WithTokenResult(EngineScene::Load(std::move(assetKey), loadMode), LinkedToken(token));
    co_return std::make_shared<LoadSceneHandle>(LoadSceneHandle{scene});
}

// Takes the handle by value, which keeps it alive until the unloading has ended.
Task<ResourceManagementResult<bool>> ResourceManager::UnloadScene(LoadSceneHandleRef handle,
                                                                  CancellationToken token) {
    if (!_assetManager || !handle || !handle->SceneInstance) co_return false;
    co_await wait::WithToken(EngineScene::Unload(handle->SceneInstance), LinkedToken(token));
    co_return true;
}

// Claims

Task<> ResourceManager::WaitOneFrame(AssetHolderRef holder, bool release) {
    co_await GetAppTask().Yield();
    if (release) holder->Dispose();
}

// Decides who keeps the claim on a loaded object: a short-lived task, the global collection, or a
// component on a scene object. The tests run in that order, and the first that applies wins.
void ResourceManager::CollectHolder(const Ptr<Object>& object, const std::string& assetKey,
                                    const AssetHolderRef& holder, HolderCollectionType collectionType,
                                    bool isOriginal, const Ptr<SceneObject>& owner, bool hasOwner) {
    using enum HolderCollectionType;
    if (collectionType == NoCollection || !object || !holder) return;
    if (collectionType == OneFrame || collectionType == OneFrameRelease) {
        // Nobody waits for this task. The holder it carries is enough to keep the claim for that
        // time.
        return WaitOneFrame(holder, collectionType == OneFrameRelease).Forget();
    }
    // Data assets are skipped even for GlobalCollection; only ForceCollection gets them past this
    // point.
    if (collectionType != ForceCollection && Cast<DataAsset>(object)) return;

    const auto holderKey = MakeHolderKey(assetKey, holder);
    // An original without an owner has no scene object to tie its claim to, so it goes global like
    // one that asks for it. With an empty key, which RemoveGlobalHolderCollection could not single
    // out by name, the claim goes on to the keeper below.
    if (!assetKey.empty() && (collectionType == GlobalCollection || (isOriginal && !hasOwner))) {
        _globalHolderCollection.Set(holderKey, {assetKey, holder});
        return;
    }
    // hasOwner decides, not the pointer: if an owner was named but is null, nothing is collected.
    // Without an owner, the object keeps its own claim if it is a scene object.
    const auto keeper = hasOwner ? owner : Cast<SceneObject>(object);
    if (!keeper) return;
    keeper->GetOrAddComponent<HolderCollectionComponent>()->CollectHolder(assetKey, holderKey, holder);
}

bool ResourceManager::RemoveGlobalHolderCollection(const std::string& assetKey) {
    // Map keys are built from the asset key and the holder together, so several entries can belong
    // to one asset. Comparing Name finds them all.
    return _globalHolderCollection.RemoveAll(
               [&](const auto&, const auto& info) { return info.Name == assetKey; }) > 0;
}

// Gathers the claims from src and everything below it into one component at or below dst.
void ResourceManager::MoveHolderCollectionComponent(const Ptr<SceneObject>& src,
                                                    const Ptr<SceneObject>& dst) {
    if (!src || !dst) return;
    const auto sources = src->GetComponentsInChildren<HolderCollectionComponent>();
    // Leaving before the target is looked up keeps dst from getting a component that would hold
    // nothing.
    if (sources.empty()) return;
    auto target = dst->GetComponentInChildren<HolderCollectionComponent>();
    if (!target) target = dst->AddComponent<HolderCollectionComponent>();
    for (const auto& source : sources) {
        // When dst lies inside src or is the same object, the target is among the sources and must
        // not be moved into itself.
        if (source != target) target->Move(*source);
    }
}

}  // namespace game::assets
