#include "scenes/tabs/Training.h"

#include "platform/camera/Camera.h"
#include "platform/template/Template.h"

namespace game::scenes {

static const Template<TrainingInstaller> s_trainingScene{"Scenes/OutGame/Training"};

void TrainingInstaller::InstallBindings() {
    Bind<Camera>().Instance(Ptr<Camera>(_trainingCamera)).WithId("TrainingCamera");
}

Ptr<remote::ITutorialAddLevelUpCharacterHandler> Training::AddedCharacters() const {
    using Handler = Ref<remote::ITutorialAddLevelUpCharacterHandler>;
    const auto* handler = Arguments().empty() ? nullptr : std::any_cast<Handler>(&Arguments().front());
    return handler ? Ptr<remote::ITutorialAddLevelUpCharacterHandler>(*handler) : nullptr;
}

Ref<ui::RZUIViewController> Training::FirstPage() { return nullptr; }

Task<> Training::DestroyScene(DestroySceneType type) {
    co_await TabScene::DestroyScene(type);
    SingletonHelper::CallEvent_DestroyAndReset("ExitTraining");
}

}  // namespace game::scenes
