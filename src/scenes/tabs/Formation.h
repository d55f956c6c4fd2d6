#pragma once

#include "scenes/tabs/TabScene.h"

namespace game::screens {
class FormationViewController;
}

namespace game::scenes {

// Lies in the scene itself.
class FormationSceneInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Camera> _baseCamera{"baseCamera"};
    Serialized<SceneObject> _formationRoot{"formationRoot"};  // below it stands the crew
};

// The crew.
class Formation final : public Implements<TabScene, screens::IFormationWireFrame> {
public:
    Formation() : Implements("FormationBaseCamera") {}

protected:
    std::string LoadSceneName() const override { return "Scenes/OutGame/Formation"; }
    Ref<ui::RZUIViewController> FirstPage() override;
    Task<> DestroyScene(DestroySceneType type) override;

private:
    bool IsTeamSelect() const;  // the page opens on the choice of the team

    Inject<IFactory<screens::FormationViewController>> _formationViewControllerFactory;
};

}  // namespace game::scenes
