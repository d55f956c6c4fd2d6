/*
 * Binds the training ground's objects, aims the camera at the ground and opens the portal page. A
 * tutorial may pass a handler as the scene's first argument, which goes on to the page; an
 * ordinary visit passes null.
 */
#include "scenes/tabs/Training.h"

#include "platform/camera/Camera.h"
#include "platform/camera/Constraints.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "scenes/bindings/TrainingInstallers.h"
#include "screens/diorama/DioramaMarkerController.h"
#include "screens/training/TrainingGround.h"
#include "screens/training/TrainingPortal.h"

namespace game::scenes {

static const SceneType<Training> s_training;
static const Template<TrainingInstaller> s_trainingScene{"Scenes/OutGame/Training"};

void TrainingInstaller::InstallBindings() {
    Bind<Camera>().Instance(Ptr<Camera>(_trainingCamera)).WithId("TrainingCamera");
    Bind<SceneObject>().Instance(Ptr<SceneObject>(_directionStageParent)).WithId("DirectionStageParent");
    Bind<screens::TrainingGroundParent>().Instance(Ptr<screens::TrainingGroundParent>(_trainingGroundParent));
    // Bound under the interface and the concrete type, so both requests reach the same controller.
    Bind<world::IDioramaMarkerPresenter, screens::DioramaMarkerController>().Instance(
        Ptr<screens::DioramaMarkerController>(_dioramaMarkerController));
    Install<TrainingServicesInstaller>();
}

Ptr<remote::ITutorialAddLevelUpCharacterHandler> Training::AddedCharacters() const {
    using Handler = Ref<remote::ITutorialAddLevelUpCharacterHandler>;
    // The argument must hold exactly a Ref to the handler; a Ptr or another type gives null, as an
    // empty list does.
    const auto* handler = Arguments().empty() ? nullptr : std::any_cast<Handler>(&Arguments().front());
    return handler ? Ptr<remote::ITutorialAddLevelUpCharacterHandler>(*handler) : nullptr;
}

Task<> Training::PrepareStage() {
    _trainingGroundParent->Initialize();
    // A camera without the constraint is left as it is.
    if (const auto constraint = BaseCamera()->GetComponent<LookAtConstraint>())
        constraint->SetTarget(_trainingGroundParent->GetTransform());
    // Nothing here has to wait, so the Task is empty and the work is done before it is returned.
    return {};
}
Ref<ui::RZUIViewController> Training::FirstPage() {
    return _trainingPortalFactory->Create({AddedCharacters()});
}

Task<> Training::DestroyScene(DestroySceneType type) {
    // The base finishes first, so listeners of the event find the tab already torn down.
    co_await TabScene::DestroyScene(type);
    SingletonHelper::CallEvent_DestroyAndReset("ExitTraining");
}

}  // namespace game::scenes
