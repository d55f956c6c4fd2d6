#pragma once

#include "assets/loader/ResourceManager.h"
#include "scenes/base/PageSceneBase.h"

namespace game::usecases {
class GameSettingUseCase;
}

namespace game::scenes {

// A scene that fills the screen: it comes from the content and begins with the player's settings.
class GameSceneBase : public PageSceneBase {
public:
    const assets::LoadSceneHandleRef& LoadSceneHandle() const { return _loadSceneHandle; }

protected:
    Task<> StartScene() override;
    Task<> DestroyScene(DestroySceneType type) override;
    Task<Ptr<EngineScene>> LoadEngineScene(std::string sceneName, bool single) override;
    Task<> UnloadEngineScene() override;
    void OnDestroyed() override;
    Ptr<usecases::GameSettingUseCase> GameSettings() const { return _gameSettingUseCase; }

private:
    Inject<usecases::GameSettingUseCase> _gameSettingUseCase;
    assets::LoadSceneHandleRef _loadSceneHandle;
};

}  // namespace game::scenes
