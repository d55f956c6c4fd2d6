#pragma once

#include "platform/template/Serialized.h"
#include "scenes/base/GameSceneBase.h"
#include "screens/routing/TabWireFrames.h"

namespace platform {
class Camera;
}

namespace game::scenes {

// A tab of the footer that shows pages of screens. The global menu enters it when the tab is tapped.
//
// Where a page is bound: the installer beside each of these scenes (ShopInstaller in Shop.h) binds the page's
// factory, the scene's FirstPage() makes the page with it, and a line in the scene's source file opens the
// tab:
//   static const SceneType<Shop> s_shop;
// A tab whose scene lacks that line stays closed.
class TabScene : public Implements<GameSceneBase, screens::ITabWireFrame> {
public:
    using SceneBase::EndCurrentTransition;
    Ptr<ISceneTransition> AbandonCurrentTransition() override;
    Task<> EndCurrentTransition(Ptr<ISceneTransition> transition) override;

protected:
    explicit TabScene(Identifier cameraId) : _baseCamera(cameraId) {}

    virtual Ref<ui::RZUIViewController> FirstPage() = 0;
    virtual Task<> PrepareStage() { return {}; }  // what lies behind the page
    Task<> StartScene() override;
    const Ptr<Camera> BaseCamera() const { return _baseCamera; }

private:
    Inject<Camera> _baseCamera;
    Inject<ui::IUICameraProvider> _uiCameraProvider;
};

}  // namespace game::scenes
