#pragma once

#include "scenes/tabs/TabScene.h"

namespace game::screens {
struct IGlobalMenuWireFrame;
}

namespace game::scenes {

// A scene whose pages lie on the paper of the logbook.
class LogbookScene : public TabScene {
protected:
    using TabScene::TabScene;
    std::vector<Ref<IInstaller>> Installers() override;
    Task<> PrepareStage() override;
    Task<> DestroyScene(DestroySceneType type) override;
    void LetBackKeyLeadHome();  // where the first page has no answer of its own

private:
    Inject<screens::IGlobalMenuWireFrame> _globalMenuWireFrame;
    Ptr<SceneObject> _backGroundObj;
};

}  // namespace game::scenes
