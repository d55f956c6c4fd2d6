/*
 * Starts a tab in a fixed order: base scene, camera, stage, first page, footer.
 */
#include "scenes/tabs/TabScene.h"

#include "platform/camera/Camera.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/PageNavigationController.h"

namespace game::scenes {

Ptr<ISceneTransition> TabScene::AbandonCurrentTransition() { return SceneBase::AbandonCurrentTransition(); }
Task<> TabScene::EndCurrentTransition(Ptr<ISceneTransition> transition) {
    // Must precede the base call, which takes no argument and ends whichever transition is
    // current.
    SetCurrentTransition(std::move(transition));
    co_await SceneBase::EndCurrentTransition();
}

Task<> TabScene::StartScene() {
    co_await GameSceneBase::StartScene();
    _uiCameraProvider->OverlayOnCamera(_baseCamera);
    // Awaited before FirstPage() is called, so a page can count on the stage.
    co_await PrepareStage();
    co_await PageNavigationController()->Push(FirstPage(), true);
    if (const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter) footer->ToLastSibling();
}

}  // namespace game::scenes
