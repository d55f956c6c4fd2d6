#include "scenes/tabs/Formation.h"

#include "platform/camera/Camera.h"
#include "platform/template/Template.h"

namespace game::scenes {

static const Template<FormationSceneInstaller> s_formationScene{"Scenes/OutGame/Formation"};

void FormationSceneInstaller::InstallBindings() {
    Bind<Camera>().Instance(Ptr<Camera>(_baseCamera)).WithId("FormationBaseCamera");
    Bind<SceneObject>().Instance(Ptr<SceneObject>(_formationRoot)).WithId("FormationRoot");
}

bool Formation::IsTeamSelect() const {
    const auto* wish = Arguments().empty() ? nullptr : std::any_cast<std::string>(&Arguments().front());
    return wish && *wish == "TeamSelect";
}

Ref<ui::RZUIViewController> Formation::FirstPage() { return nullptr; }

Task<> Formation::DestroyScene(DestroySceneType type) {
    co_await TabScene::DestroyScene(type);
    SingletonHelper::CallEvent_DestroyAndReset("ExitFormation");
}

}  // namespace game::scenes
