/*
 * Finds out where an address can be loaded from and loads it through the shared ResourceManager.
 * FindPlace asks for the key first, in some cases with a language variant, and in Auto mode falls
 * back to the built-in resources. Scenes choose between the same two sources, but by their plain
 * name. An asset that can't be loaded comes back as null after a line in the log.
 */
#include "assets/loader/ResourceLoader.h"

#include "framework/async/ExceptionHelper.h"
#include "framework/localization/Localization.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"

namespace game::assets {

Ptr<SceneObject> ResourceLoader::CopyObject(const SceneObject& original, const Ptr<SceneObject>& parent) {
    return Clone(original, parent);
}

Task<std::string> ResourceLoader::CheckExistAssetKeyWithLocaleCode(std::string path,
                                                                   CancellationToken token) {
    const auto manager = ResourceManager::GetInstance();
    // Only paths containing one of these two texts are tried with a language suffix; the rest cost
    // a single key lookup.
    if (path.find("BattleArenaBanner") != std::string::npos || path.find(".story") != std::string::npos) {
        const auto localized =
            LocalizeUtility::CreateAddressWithLanguageSuffix(path, Localization::GetCurrentLocaleCode());
        if (localized != path) {
            if (co_await manager->HasAssetKey(localized, nullptr, token)) co_return localized;
            // Once cancelled, the search ends as not found instead of going on to look for the
            // path without a suffix.
            if (token.IsCancellationRequested()) co_return std::string();
        }
    }
    co_return co_await manager->HasAssetKey(path, nullptr, token) ? path : std::string();
}

Task<ResourceLoader::Place> ResourceLoader::FindPlace(ResourceLoadSourceType sourceType, std::string path,
                                                      CancellationToken token) {
    // Built-in resources are taken at their word: no key lookup and no language variant.
    if (sourceType == ResourceLoadSourceType::Resources) co_return Place{sourceType, path};
    const auto found = co_await CheckExistAssetKeyWithLocaleCode(path, std::move(token));
    if (!found.empty()) co_return Place{ResourceLoadSourceType::Addressable, found};
    // With a key that isn't found, Auto turns into Resources, while Addressable stays as it is
    // with the path unchanged, so the load is still tried there and a failure is logged with that
    // source.
    co_return Place{
        sourceType == ResourceLoadSourceType::Auto ? ResourceLoadSourceType::Resources : sourceType, path};
}

void ResourceLoader::LogFailure(const std::string& line, bool isSilent) {
    CrashReporter::Log(line);
    // Takes both the global switch and a caller that isn't silent to make this an error; the crash
    // reporter gets the line either way.
    if (IsShowDataError && !isSilent) {
        Log::Error(line);
    } else {
        Log::Warning(line);
    }
}

Task<AssetReferenceRef> ResourceLoader::GetAssetReference(const Type& type, std::string path,
                                                          CancellationToken token) {
    if (path.empty()) co_return nullptr;
    const auto manager = ResourceManager::GetInstance();
    if (!manager) co_return nullptr;
    const auto found = co_await CheckExistAssetKeyWithLocaleCode(path, token);
    // A key that isn't found leaves the path as it came, so the manager is still asked and its
    // null ends in the log below.
    if (!found.empty()) path = found;
    const auto reference = co_await manager->GetAssetReference(type, path, nullptr, std::move(token));
    if (reference) {
        // This is the one count that the caller's Release gives back. A null result carries none.
        reference->Retain();
    } else {
        LogFailure("ResourceLoader.GetAssetReference<" + std::string(type.Name()) +
                   ">() failed. path=" + path);
    }
    co_return reference;
}

Task<Ptr<SceneObject>> ResourceLoader::InstantiateAsset(ResourceLoadSourceType sourceType, std::string path,
                                                        Ptr<SceneObject> parent, CancellationToken token) {
    const auto content = co_await GetAsset<SceneObject>(sourceType, std::move(path), std::move(token));
    // The content ends with this coroutine and gives up its own share of the claim. The copy stays
    // loaded because Instantiate has the claim collected for it first.
    co_return content ? content->Instantiate(std::move(parent)) : nullptr;
}

Task<LoadSceneHandleRef> ResourceLoader::LoadScene(ResourceLoadSourceType sourceType, std::string sceneName,
                                                   LoadSceneMode loadMode, CancellationToken token) {
    if (sceneName.empty()) co_return nullptr;
    const auto manager = ResourceManager::GetInstance();
    if (!manager) co_return nullptr;
    // The lookup runs only for Auto. An explicit Addressable goes straight to the manager, so a
    // missing key doesn't fall back to a built-in scene.
    const bool isInContent = sourceType == ResourceLoadSourceType::Addressable ||
                             (sourceType == ResourceLoadSourceType::Auto &&
                              co_await manager->HasAssetKey(sceneName, nullptr, token));
    if (isInContent) {
        co_return (co_await manager->LoadScene(std::move(sceneName), loadMode, std::move(token))).Value;
    }
    // Waits until the built-in scene is loaded and then gives null, as an empty name or an absent
    // manager does. A null handle is therefore no sign of failure by itself.
    co_await wait::WithTokenResult(EngineScene::Load(std::move(sceneName), loadMode), std::move(token));
    co_return nullptr;
}

Task<bool> ResourceLoader::UnloadScene(LoadSceneHandleRef handle, CancellationToken token) {
    const auto manager = ResourceManager::GetInstance();
    if (!manager) co_return false;
    co_return (co_await manager->UnloadScene(std::move(handle), std::move(token))).Value;
}

Task<bool> ResourceLoader::UnloadScene(LoadSceneHandleRef handle, Ptr<EngineScene> builtInScene,
                                       CancellationToken token) {
    // The handle wins when both are given, and only this way can the answer be false.
    if (handle) co_return co_await UnloadScene(std::move(handle), std::move(token));
    if (builtInScene)
        co_await wait::WithToken(EngineScene::Unload(std::move(builtInScene)), std::move(token));
    co_return true;
}

}  // namespace game::assets
