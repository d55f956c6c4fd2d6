#pragma once

#include "scenes/tabs/TabScene.h"

namespace game::scenes {

// A scene whose pages lie on the paper of the logbook.
class LogbookScene : public TabScene {
protected:
    using TabScene::TabScene;
    std::vector<Ref<IInstaller>> Installers() override;
    Task<> PrepareStage() override;
    Task<> DestroyScene(DestroySceneType type) override;

private:
    Ptr<SceneObject> _backGroundObj;
};

}  // namespace game::scenes
