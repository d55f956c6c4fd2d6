/*
 * Carries a full-screen scene from load to unload. Loading stores a handle that unloading gives
 * back to the resource loader, while start applies the player's settings and destruction finishes
 * the base class's page cleanup before it makes a clear camera and empties the raycast cache.
 */
#include "scenes/base/GameSceneBase.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/core/ApplicationUtility.h"
#include "usecases/settings/GameSettingUseCase.h"
#include "world/movement/RaycastHelper.h"

namespace game::scenes {

Task<> GameSceneBase::StartScene() {
    _gameSettingUseCase->ApplyGameSetting(LoadSceneName());
    co_return;
}

Task<> GameSceneBase::DestroyScene(DestroySceneType type) {
    co_await PageSceneBase::DestroyScene(type);
    CreateClearCamera();
    world::RaycastHelper::ClearCache();
}

Task<Ptr<EngineScene>> GameSceneBase::LoadEngineScene(std::string sceneName, bool single) {
    _loadSceneHandle = co_await assets::ResourceLoader::LoadScene(
        sceneName, single ? LoadSceneMode::Single : LoadSceneMode::Additive, GetCancellationToken());
    // A handle may be null or hold no scene instance; then the scene is looked up by its name
    // instead.
    if (_loadSceneHandle && _loadSceneHandle->SceneInstance) co_return _loadSceneHandle->SceneInstance;
    co_return EngineScene::FindByName(sceneName);
}

// Whoever leaves the scene doesn't wait for it.
Task<> GameSceneBase::UnloadEngineScene() {
    // The exchange empties the field at once, so a second unload can't pass on the same handle.
    assets::ResourceLoader::UnloadScene(std::exchange(_loadSceneHandle, nullptr), LoadedScene(),
                                        GetCancellationToken())
        .Forget();
    return {};
}

void GameSceneBase::OnDestroyed() {
    PageSceneBase::OnDestroyed();
    _loadSceneHandle = nullptr;
}

}  // namespace game::scenes
