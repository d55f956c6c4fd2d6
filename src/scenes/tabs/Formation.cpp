/*
 * Binds the formation scene's camera, root and page factory, and opens its page with or without
 * the team choice. The scene's first argument decides which, and leaving the scene raises an event
 * after the base has torn it down.
 */
#include "scenes/tabs/Formation.h"

#include "platform/camera/Camera.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "scenes/bindings/FormationInstallers.h"
#include "screens/formation/FormationDioramaModule.h"
#include "screens/formation/FormationViewController.h"

namespace game::scenes {

static const SceneType<Formation> s_formation;
static const Template<FormationSceneInstaller> s_formationScene{"Scenes/OutGame/Formation"};

void FormationSceneInstaller::InstallBindings() {
    Bind<Camera>().Instance(Ptr<Camera>(_baseCamera)).WithId("FormationBaseCamera");
    Bind<SceneObject>().Instance(Ptr<SceneObject>(_formationRoot)).WithId("FormationRoot");
    BindWithInterfaces<screens::FormationDioramaModule>().Single();
    BindPageFactory<screens::FormationViewController, FormationViewInstaller>();
}

bool Formation::IsTeamSelect() const {
    // The pointer form of any_cast gives null for another type instead of throwing. The argument
    // must hold a std::string: one holding a const char* "TeamSelect" would not match.
    const auto* wish = Arguments().empty() ? nullptr : std::any_cast<std::string>(&Arguments().front());
    return wish && *wish == "TeamSelect";
}

Ref<ui::RZUIViewController> Formation::FirstPage() {
    const auto page = _formationViewControllerFactory->Create();
    // Set before the page is returned, hence before TabScene pushes it.
    page->IsShowTeamUI = IsTeamSelect();
    return page;
}

Task<> Formation::DestroyScene(DestroySceneType type) {
    co_await TabScene::DestroyScene(type);
    SingletonHelper::CallEvent_DestroyAndReset("ExitFormation");
}

}  // namespace game::scenes
