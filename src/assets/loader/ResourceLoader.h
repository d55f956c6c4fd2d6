#pragma once

#include "assets/loader/ResourceManager.h"

namespace game::assets {

ENUM(ResourceLoadSourceType, Auto = 0, Addressable = 1, Resources = 2);

// Through which all game code loads assets by address: from the content catalogs, or from what is built into
// the program. Two families of assets have a variant for each language. What can't be loaded gives none and a
// line in the log.
class ResourceLoader {
public:
    static inline bool IsShowDataError = false;  // failures are errors of the log, unless they are silent

    template <class T>
    static Task<ResourceContentRef<T>> GetAsset(ResourceLoadSourceType sourceType, std::string path,
                                                CancellationToken token = {}, bool isSilent = false) {
        if (path.empty()) co_return nullptr;
        const auto manager = ResourceManager::GetInstance();
        if (!manager) co_return nullptr;
        const auto place = co_await FindPlace(sourceType, path, token);
        const auto result = place.sourceType == ResourceLoadSourceType::Resources
                                ? co_await manager->GetAssetFromResources<T>(place.path, token)
                                : co_await manager->GetAsset<T>(place.path, nullptr, token);
        if (!result.Value) {
            LogFailure("ResourceLoader.GetAsset<" + std::string(TypeOf<T>().Name()) +
                           ">() failed. path=" + place.path + ", sourceType=" + EnumText(place.sourceType),
                       isSilent);
        }
        co_return result.Value;
    }
    template <class T>
    static Task<ResourceContentRef<T>> GetAsset(std::string path, CancellationToken token = {},
                                                bool isSilent = false) {
        return GetAsset<T>(ResourceLoadSourceType::Auto, std::move(path), std::move(token), isSilent);
    }

    // Counted for the caller, who calls Release once.
    template <class T>
    static Task<AssetReferenceRef> GetAssetReference(std::string path, CancellationToken token = {}) {
        return GetAssetReference(DescribedType<T>(), std::move(path), std::move(token));
    }
    static Task<AssetReferenceRef> GetAssetReference(const Type& type, std::string path,
                                                     CancellationToken token);

    // A scene object that keeps its assets loaded itself.
    static Task<Ptr<SceneObject>> InstantiateAsset(std::string path, Ptr<SceneObject> parent = nullptr,
                                                   CancellationToken token = {}) {
        return InstantiateAsset(ResourceLoadSourceType::Auto, std::move(path), std::move(parent),
                                std::move(token));
    }
    static Task<Ptr<SceneObject>> InstantiateAsset(ResourceLoadSourceType sourceType, std::string path,
                                                   Ptr<SceneObject> parent = nullptr,
                                                   CancellationToken token = {});
    // A copy of a component's scene object, which keeps the same assets.
    template <class T>
    static Ptr<T> Instantiate(const Ptr<T>& component, Ptr<SceneObject> parent = nullptr) {
        return component ? CopyObject(*component->GetSceneObject(), parent)->template GetComponent<T>()
                         : nullptr;
    }

    // A scene that is built in has no handle.
    static Task<LoadSceneHandleRef> LoadScene(ResourceLoadSourceType sourceType, std::string sceneName,
                                              LoadSceneMode loadMode, CancellationToken token = {});
    static Task<LoadSceneHandleRef> LoadScene(std::string sceneName, LoadSceneMode loadMode,
                                              CancellationToken token = {}) {
        return LoadScene(ResourceLoadSourceType::Auto, std::move(sceneName), loadMode, std::move(token));
    }
    static Task<bool> UnloadScene(LoadSceneHandleRef handle, CancellationToken token = {});
    // The scene of the handle, else the built-in one; nothing to unload is a success.
    static Task<bool> UnloadScene(LoadSceneHandleRef handle, Ptr<EngineScene> builtInScene,
                                  CancellationToken token = {});

private:
    static Ptr<SceneObject> CopyObject(const SceneObject& original, const Ptr<SceneObject>& parent);
    struct Place {
        ResourceLoadSourceType sourceType;
        std::string path;
    };
    static Task<Place> FindPlace(ResourceLoadSourceType sourceType, std::string path,
                                 CancellationToken token);
    static Task<std::string> CheckExistAssetKeyWithLocaleCode(std::string path, CancellationToken token);
    static void LogFailure(const std::string& line, bool isSilent = false);
};

}  // namespace game::assets
