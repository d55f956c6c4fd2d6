#pragma once

#include "framework/scenes/SceneBase.h"
#include "platform/container/Inject.h"
#include "ui/common/UILayers.h"

namespace game::ui {
class PageNavigationController;
}

namespace game::scenes {

// A scene with a stack of pages, which lives as long as the scene.
class PageSceneBase : public SceneBase {
public:
    Ptr<ui::PageNavigationController> PageNavigationController();  // made at its first use
    // Where the pages lie; without one, on the UI canvas.
    void SetPageNavigationRoot(Ptr<SceneObject> root);

protected:
    void UpdateScene() override;
    void LateUpdateScene() override;
    Task<> DestroyScene(DestroySceneType type) override;
    void OnNotification(SceneNotificationType notificationType, const SceneArguments& params) override;
    Task<> EndSubSceneNotify(Ptr<SceneBase> endScene, EndStatus endStatus,
                             SceneArgument resultParam) override;

    Inject<ui::IUILayerRoot> _uiLayerRoot;

private:
    Ptr<SceneObject> PagePlace() const;

    Ptr<SceneObject> _pageNavigationRoot;
    Ptr<ui::PageNavigationController> _pageNavigationController;  // its view owns it
};

}  // namespace game::scenes
