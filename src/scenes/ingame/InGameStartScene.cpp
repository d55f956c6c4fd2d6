#include "scenes/ingame/InGameStartScene.h"

#include "battle/flow/InGameManager.h"
#include "platform/container/Factory.h"
#include "scenes/bindings/InGameInstallers.h"
#include "ui/viewkit/PageNavigationController.h"
#include "usecases/battles/InGameResultInfos.h"

namespace game::scenes {

using usecases::SceneParam_InGameStart;

static const SceneType<InGameStartScene> s_inGameStartScene;

std::vector<Ref<IInstaller>> InGameStartScene::Installers() { return {New<InGameStartInstaller>()}; }

Task<> InGameStartScene::StartScene() {
    const auto param = std::any_cast<SceneParam_InGameStart>(EntryParam());
    co_await PageNavigationController()->Push(_startViewFactory->Create({this, param, param.InGameManager}),
                                              true);
}

// The camera leaves the opening and follows the party.
void InGameStartScene::EndStart() {
    const auto manager = std::any_cast<const SceneParam_InGameStart&>(EntryParam()).InGameManager;
    if (const auto camera = manager->BattleCameraController()) {
        camera->PlayStageEffect();
        camera->SetInitializeTarget(manager->GetPlayerParty()->Pivot()->GetTransform());
    }
    usecases::InGameSubSceneTransitionInfo info;
    info.SceneFrom = usecases::SceneFrom::Start;
    ExitForget(std::move(info));
}

}  // namespace game::scenes
