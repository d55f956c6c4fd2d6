/*
 * Shows the form where a new player gives a name, then leads on to the world map. StartScene lets
 * the base finish first, swaps the default camera for the scene's own with the UI laid over it,
 * and pushes the page. ToWorldMap is the way out, reached through the wire frame interface.
 */
#include "scenes/title/MembershipFormScene.h"

#include "platform/camera/Camera.h"
#include "platform/container/Factory.h"
#include "scenes/base/DefaultCameraRemover.h"
#include "scenes/base/EntryParams.h"
#include "scenes/bindings/CommonInstallers.h"
#include "scenes/transitions/SceneTransitions.h"
#include "scenes/worldmap/WorldMap.h"
#include "ui/viewkit/PageNavigationController.h"
#include "world/common/EntrySceneController.h"

namespace game::scenes {

static const SceneType<IntroductionTutorial_MembershipForm> s_membershipForm;

std::vector<Ref<IInstaller>> IntroductionTutorial_MembershipForm::Installers() {
    return {New<CommonInstaller>(), AssetInstaller::Load("Installers/TopBGInstaller"),
            AssetInstaller::Load("Installers/UI_CanvasInstaller")};
}

Task<> IntroductionTutorial_MembershipForm::StartScene() {
    co_await GameSceneBase::StartScene();
    _defaultCameraRemover->RemoveCamera();
    _uiCameraProvider->OverlayOnCamera(_sceneCamera);
    co_await PageNavigationController()->Push(_membershipFormFactory->Create(), true);
}

Task<> IntroductionTutorial_MembershipForm::ToWorldMap() {
    // The transition is found by type and name together, so this string must match one of the
    // registered TutorialTransition templates.
    return Exit(DescribedType<TutorialTransition>(), "TutorialTransition_3",
                world::MakeEntrySceneController<WorldMap>(
                    {EntrySceneFlag::TakeOverTransition, TutorialWorldMapEntryParam()}));
}

}  // namespace game::scenes
