/*
 * Declares the scene around the name form, which is at once the wire frame that the form leaves
 * through. The page comes from a factory, so it is made when the scene starts and not with the
 * scene.
 */
#pragma once

#include "scenes/base/GameSceneBase.h"
#include "screens/title/MembershipFormPresenter.h"

namespace platform {
template <class T>
class IFactory;
}

namespace game::scenes {

class DefaultCameraRemover;

// Where a new player chooses his name. The world map follows.
class IntroductionTutorial_MembershipForm final
    : public Implements<GameSceneBase, screens::IIntroductionTutorial_MembershipFormWireFrame> {
public:
    Task<> ToWorldMap() override;

protected:
    std::vector<Ref<IInstaller>> Installers() override;
    std::string LoadSceneName() const override { return "Scenes/InGame/IntroductionTutorial_MembershipForm"; }
    Task<> StartScene() override;

private:
    Inject<IFactory<screens::MembershipFormViewController>> _membershipFormFactory;
    Inject<DefaultCameraRemover> _defaultCameraRemover;
    Inject<ui::IUICameraProvider> _uiCameraProvider;
    // The id tells this camera apart from others bound as Camera.
    Inject<Camera> _sceneCamera{"MembershipFormCamera"};
};

}  // namespace game::scenes
