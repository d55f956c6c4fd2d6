#pragma once

#include "scenes/base/GameSceneBase.h"

namespace game::ui {
struct ITopBGPresenter;
struct IUIBlur;
}  // namespace game::ui

namespace game::scenes {

// Stays while the player is out of battles. One scene at a time lies over it; at the start it is the title.
class WorldMap final : public GameSceneBase {
protected:
    std::vector<Ref<IInstaller>> Installers() override;
    std::string LoadSceneName() const override { return "Scenes/OutGame/WorldMap"; }
    Task<> StartScene() override;
    Task<> DestroyScene(DestroySceneType type) override;

private:
    Inject<ui::IUIBlur> _uiBlur;
    Inject<ui::ITopBGPresenter> _topBgPresenter;
    Ptr<SceneBase> _subScene;
};

}  // namespace game::scenes
