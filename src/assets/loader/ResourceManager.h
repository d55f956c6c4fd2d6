/*
 * Declares the component that game code asks for assets, and the small types its answers are made
 * of. The public templates are thin: they pass a type description to untyped methods, and Typed
 * turns the LoadedContent that comes back into a ResourceContent<T> that points back to the
 * manager. A derived class takes part through the protected virtuals, where it makes the asset
 * manager, hears of loads and decides on retries. The application has to call SetupAddressable
 * before it asks for addressed assets.
 */
#pragma once

#include "assets/loader/AssetManagerInterface.h"
#include "assets/loader/HolderCollection.h"
#include "assets/loader/ResourceContent.h"
#include "assets/loader/ResourceManagementResult.h"
#include "framework/core/Singleton.h"
#include "platform/object/Event.h"
#include "platform/scene/EngineScene.h"

namespace game::assets {

// Error is the answer when there is no asset manager. An update that fails throws or gives a
// Failed_Exception result instead.
ENUM(UpdateCatalogResultType, Error = 0, Updated = 1, NoUpdates = 2);

// A scene that was loaded from the content.
struct LoadSceneHandle {
    Ptr<EngineScene> SceneInstance;
};
using LoadSceneHandleRef = std::shared_ptr<LoadSceneHandle>;

struct PreDownloadInfo {
    std::vector<std::string> AssetKeys;
    int64_t TotalSize = 0;
    // Made from TotalSize when the info is created, and doesn't follow later changes to it.
    std::string TotalSizeText;

    bool IsEmpty() const { return AssetKeys.empty(); }
    // Also true for an info without keys, so IsEmpty has to tell "nothing asked for" from
    // "everything is already here".
    bool IsNoDownload() const { return TotalSize == 0; }
};

// The one component through which assets are loaded and kept loaded. The application derives its own, which
// makes the asset manager behind it.
class ResourceManager : public SingletonGO<ResourceManager> {
public:
    static constexpr const char* AssetVersion = "1.0.0";

    static void Initialize();  // once: failures of the content system leave a breadcrumb

    // Set-up and catalogs. Without an asset manager each answers at once that nothing happened.
    Task<ResourceManagementResult<bool>> SetupAddressable(std::string remoteHost = {});
    // Becomes true when SetupAddressable has installed a manager and false again when the
    // component is destroyed.
    bool IsValidAddressable() const { return static_cast<bool>(_assetManager); }
    Task<ResourceManagementResult<UpdateCatalogResultType>> UpdateMainContentCatalog(
        std::string basePath, std::string catalogName, CancellationToken token = {});
    // Waits for UpdateMainContentCatalog only; UpdateCatalog and AddCatalog don't hold up those
    // who call this.
    Task<> WaitUpdateContentCatalog(CancellationToken token);
    Task<ResourceManagementResult<UpdateCatalogResultType>> UpdateCatalog(CancellationToken token = {});
    Task<ResourceManagementResult<bool>> AddCatalog(std::string id, std::string catalogPath,
                                                    CancellationToken token = {});
    bool RemoveResourceLocator(const std::string& locatorId);
    bool RemoveCatalogAll();
    bool RemoveAddCatalogAll();  // those that came from the network
    void ClearCache();
    static std::string CachePath_AssetBundles();
    static std::string CachePath_Catalog();
    const std::string& AssetNo() const { return _assetNo; }
    void SetAssetNo(std::string assetVersion) { _assetNo = std::move(assetVersion); }

    // Keys. An answer, also "no", is kept as long as the manager lives.
    Task<bool> HasAssetKey(std::string assetKey, const Type* type = nullptr, CancellationToken token = {});
    Task<std::vector<std::string>> GetAssetPrimaryKeys(std::string assetKey, const Type* type = nullptr,
                                                       CancellationToken token = {});
    Task<int64_t> GetAssetSize(std::string assetKey, const Type* type = nullptr,
                               CancellationToken token = {});
    // Failed_InvalidAddressable stands for a missing manager and Failed_EmptyAssetKeyOrPath for an
    // empty list; neither is reported through the event.
    ResourceManagementResult<PreDownloadInfo> CreatePreDownloadInfo(std::vector<std::string> assetKeys);
    Task<ResourceManagementResult<bool>> PreDownload(PreDownloadInfo info, int parallelCount = 0,
                                                     DownloadProgress progress = nullptr,
                                                     CancellationToken token = {});
    Task<ResourceManagementResult<bool>> PreDownload(std::vector<std::string> assetKeys,
                                                     DownloadProgress progress = nullptr,
                                                     CancellationToken token = {}, int parallelCount = 0);

    // Assets. Backslashes and blanks around the key don't count.
    template <class T>
    Task<ResourceManagementResult<ResourceContentRef<T>>> GetAsset(std::string assetKey,
                                                                   LoadProgress progress = nullptr,
                                                                   CancellationToken token = {}) {
        // Only this wrapper is compiled for each T; the waiting, checking and retrying happen
        // once, in the untyped LoadAsset.
        co_return Typed<T>(co_await LoadAsset(DescribedType<T>(), std::move(assetKey), std::move(progress),
                                              std::move(token)));
    }
    Task<AssetReferenceRef> GetAssetReference(const Type& type, std::string assetKey,
                                              LoadProgress progress = nullptr, CancellationToken token = {});
    template <class T>
    ResourceManagementResult<ResourceContentRef<T>> GetAssetFromResourcesSync(std::string path) {
        return Typed<T>(LoadFromResources(DescribedType<T>(), std::move(path)));
    }
    template <class T>
    Task<ResourceManagementResult<ResourceContentRef<T>>> GetAssetFromResources(
        std::string path, CancellationToken token = {}) {
        // Only the start is put off. The load that follows is the synchronous one and can't be
        // cancelled once it runs.
        co_await GetAppTask().Yield(token);
        co_return GetAssetFromResourcesSync<T>(std::move(path));
    }
    // Covers the attempts of GetAsset. Scenes, built-in resources and GetAssetReference don't
    // change the count.
    bool IsLoading() const { return _loadingCount > 0; }

    // Scenes of the content.
    Task<ResourceManagementResult<LoadSceneHandleRef>> LoadScene(
        std::string assetKey, LoadSceneMode loadMode = LoadSceneMode::Single, CancellationToken token = {});
    Task<ResourceManagementResult<bool>> UnloadScene(LoadSceneHandleRef handle, CancellationToken token = {});

    // Claims that live as long as the manager.
    void ClearGlobalHolderCollection() { _globalHolderCollection.Clear(); }
    bool RemoveGlobalHolderCollection(const std::string& assetKey);
    static void MoveHolderCollectionComponent(const Ptr<SceneObject>& src, const Ptr<SceneObject>& dst);

    // Failures that are reported, and the question whether to try again after one of the network.
    Event<const ResourceManagementExceptionInfo&>& OnExceptionEvent() { return _onExceptionEvent; }

protected:
    using RetryQuestion = std::function<Task<bool>(ResourceManagementExceptionInfo info, int retryCount)>;
    // An empty function takes the question away again, and network failures are then not retried.
    void SetOnRetryableExceptionEvent(RetryQuestion question) { _onRetryableException = std::move(question); }

    // An override has to call this one if the listeners of the event are still to be told.
    virtual void OnException(const ResourceManagementExceptionInfo& info) { _onExceptionEvent.Raise(info); }
    // Called for network failures only; catalog text failures are retried without it. retryCount
    // is 0 at the first question.
    virtual Task<bool> OnRetryableException(ResourceManagementExceptionInfo info, int retryCount);
    virtual Task<Ref<IAddressableAssetManager>> CreateAddressableAssetManager(std::string remoteHost);
    // Loads can overlap, so this is a count and not a flag. An override has to call the base for
    // IsLoading to stay right.
    virtual void OnLoadStart(const std::string& assetKey) { ++_loadingCount; }
    // The lower bound keeps the count at 0 if an override of OnLoadStart did not count its load:
    // max(0, 0 - 1) is 0.
    virtual void OnLoadEnd(const std::string& assetKey) { _loadingCount = std::max(0, _loadingCount - 1); }
    virtual void OnLoadAsset(Object& asset) {}

    void OnDestroyed() override;

private:
    friend class ResourceContentBase;
    using ExceptionInfo = std::pair<ResourceManagementExceptionType, std::vector<std::string>>;

    // An empty PrimaryKeys means that the key is unknown, which is what HasAssetKey tests.
    struct AssetKeyInfo {
        std::vector<std::string> PrimaryKeys;
        int64_t BundleSize = 0;
    };

    // What a typed content is made of.
    struct LoadedContent {
        Ptr<Object> asset;
        // Null for built-in resources, which carry no claim.
        AssetHolderRef holder;
        std::string name;
    };
    // Turns the untyped outcome into a typed one, and builds a content object only after a
    // success.
    template <class T>
    ResourceManagementResult<ResourceContentRef<T>> Typed(ResourceManagementResult<LoadedContent> loaded) {
        // Has to come before the test of Type: returning only Failed_Exception would lose the
        // exception itself.
        if (loaded.Exception) return loaded.Exception;
        if (!loaded) return loaded.Type;
        return std::make_shared<ResourceContent<T>>(loaded.Value.asset, loaded.Value.holder,
                                                    loaded.Value.name, this);
    }

    // The body stands in ResourceManager.cpp, so only code there can use it with a new T.
    template <class T>
    Task<ResourceManagementResult<T>> RetryableProcess(
        std::function<Task<ResourceManagementResult<T>>()> func, ExceptionInfo info, CancellationToken token);
    // Whether to try again; throws what the caller is to see.
    Task<bool> AskForRetry(std::exception_ptr error, ExceptionInfo info, int& retryCount);

    Task<ResourceManagementResult<LoadedContent>> LoadAsset(const Type& type, std::string assetKey,
                                                            LoadProgress progress, CancellationToken token);
    Task<ResourceManagementResult<LoadedContent>> TryLoadAsset(const Type& type, std::string assetKey,
                                                               LoadProgress progress,
                                                               CancellationToken token);
    ResourceManagementResult<LoadedContent> LoadFromResources(const Type& type, std::string path);
    Task<AssetKeyInfo> GetAssetKeyInfo(std::string assetKey, const Type* type, CancellationToken token);
    void CollectHolder(const Ptr<Object>& object, const std::string& assetKey, const AssetHolderRef& holder,
                       HolderCollectionType collectionType, bool isOriginal, const Ptr<SceneObject>& owner,
                       bool hasOwner);
    Task<> WaitOneFrame(AssetHolderRef holder, bool release);

    Ref<IAddressableAssetManager> _assetManager;
    // Starts out null, which lets loads pass at once until the first main catalog update puts a
    // real source here.
    CompletionSource<> _updateCatalogCompletionSource{nullptr};
    std::string _assetNo;
    // Keyed by asset key and type name; holds negative answers as well as positive ones.
    HashMap<std::string, AssetKeyInfo> _assetKeyCache;
    // Each entry also carries its plain asset key as Name, because the map key can't be built from
    // the asset key alone.
    HashMap<std::string, HolderCollectionInfo> _globalHolderCollection;
    // From catalog id to the path it was last loaded from, which AddCatalog uses as the locator id
    // when it replaces that catalog.
    HashMap<std::string, std::string> _catalogMap;
    HashMap<std::string, Ref<Object>> _builtIn;  // by path and type; none for what is missing
    int _loadingCount = 0;
    Event<const ResourceManagementExceptionInfo&> _onExceptionEvent;
    // May be empty, which means "don't retry". OnRetryableException copies it before calling.
    RetryQuestion _onRetryableException;
};

template <class T>
template <class Out>
ResourceContentRef<Out> ResourceContent<T>::Convert() const {
    // Content without a manager gives null here, whereas Clone always gives an object.
    if (!_manager) return nullptr;
    // Both contents share one holder, so converting makes no new claim, and disposing of the
    // holder affects both.
    return std::make_shared<ResourceContent<Out>>(Cast<Out>(_original), _holder, _name, _manager);
}
template <class T>
ResourceContentRef<T> ResourceContent<T>::Clone() const {
    // A clone of invalid content is an empty content that keeps only the name, so callers get an
    // object they can ask IsValid.
    if (!IsValid()) return std::make_shared<ResourceContent>(nullptr, nullptr, _name, nullptr);
    // The clone gets a holder of its own from SafeClone, unlike the shared one in Convert.
    return std::make_shared<ResourceContent>(_original, SafeClone(_holder), _name, _manager);
}

}  // namespace game::assets
