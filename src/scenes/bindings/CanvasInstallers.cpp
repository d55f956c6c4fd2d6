#include "scenes/bindings/CanvasInstallers.h"

#include "platform/camera/Camera.h"
#include "platform/container/Container.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "ui/audio/AudioManager.h"
#include "ui/common/CommonBGView.h"
#include "ui/common/CommonUIProvider.h"
#include "ui/common/RTCameraProvider.h"
#include "ui/common/SystemCanvasController.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/common/WaitingSign.h"
#include "ui/effects/PostEffectControllers.h"
#include "ui/effects/UIBlurModule.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/widgets/CommonBGPresenter.h"
#include "ui/widgets/InteractionLocks.h"

namespace game::scenes {

static const Template<ui::RZUICanvas> s_systemCanvas{"Prefabs/UI/Common/SystemCanvas"};
static const InstallerAsset<AudioInstaller> s_audioInstaller{"Installers/AudioInstaller"};
static const InstallerAsset<TopBGInstaller> s_topBgInstaller{"Installers/TopBGInstaller"};
static const InstallerAsset<UI_CanvasInstaller> s_uiCanvasInstaller{"Installers/UI_CanvasInstaller"};
static const InstallerAsset<UI_RT_Installer> s_uiRtInstaller{"Installers/UI_RT_Installer"};
// Shares its class with the line above; the separate address lets this asset carry settings of its
// own, such as Parent.
static const InstallerAsset<UI_RT_Installer> s_statusDetailRtInstaller{"Installers/StatusDetailRT_Installer"};

void SystemCanvasInstaller::InstallBindings() {
    // Bound under an id, because SystemCanvasLayerRoot asks for "SystemCanvas" by that name; the
    // id must match in both places.
    Bind<ui::RZUICanvas>().FromTemplate(s_systemCanvas.Address()).Single().WithId("SystemCanvas").Eager();
    // A request without an id leads to the same canvas, not to a second one.
    Bind<ui::RZUICanvas>().From<ui::RZUICanvas>("SystemCanvas");
    BindWithInterfaces<ui::SystemCanvasController>().Single();
    BindWithInterfaces<ui::SystemUI_Loading>().Single();
    Bind<ui::WaitingSign>().OnNewSceneObject().Single().Eager();
    BindWithInterfaces<SystemCanvasLayerRoot>().Single();
    BindInterfaces<ui::NullUIBlur>().Single();
}

namespace {

// Holds a place that is not the holder's to release: Dispose() does nothing, so the system canvas
// survives when a borrower lets go.
class LastingPlace final : public ui::IUIRootHolder {
public:
    explicit LastingPlace(Ptr<SceneObject> root) : _root(std::move(root)) {}
    Ptr<SceneObject> Root() const override { return _root; }
    void Dispose() override {}

private:
    Ptr<SceneObject> _root;
};

}  // namespace

Ptr<SceneObject> SystemCanvasLayerRoot::PostCanvasRoot() const { return _uiCanvas->GetSceneObject(); }
ui::UIRootHolderRef SystemCanvasLayerRoot::RequestCanvasRoot() {
    return std::make_shared<LastingPlace>(CanvasRoot());
}
Ptr<Canvas> SystemCanvasLayerRoot::UI_Canvas() const { return _uiCanvas->GetCanvas(); }
// Asks for the main camera at every call instead of keeping it, so the answer follows a change of
// scene.
Ptr<Camera> SystemCanvasLayerRoot::UICamera() const { return Camera::Main(); }
Ptr<CameraData> SystemCanvasLayerRoot::UICameraData() const {
    // Without a main camera the data is null too, so callers must be ready for both.
    return UICamera() ? CameraData::Of(UICamera()) : nullptr;
}

void AudioInstaller::InstallBindings() {
    // IfNotBound keeps the game to one audio manager when this installer runs where one is bound
    // already.
    BindWithInterfaces<ui::AudioManager>()
        .FromTemplate("Prefabs/Audio/AudioManager")
        .Single()
        .Eager()
        .IfNotBound();
}

void TopBGInstaller::InstallBindings() {
    BindFactoryFromTemplate<ui::CommonBGView>("Prefabs/UI/Common/UI_Common_BG");
    BindWithInterfaces<ui::CommonBGPresenter>().OnNewSceneObject().Single();
}

void UI_CanvasInstaller::InstallBindings() {
    BindWithInterfaces<ui::CommonUIProvider>().FromTemplate("Prefabs/UI/Common/CommonUIProvider").Single();
    BindWithInterfaces<ui::UI_PostProcessController>()
        .FromTemplate("Prefabs/UI/Common/UI_PostProcess")
        .Single()
        .Eager();
    Bind<ui::UIBlurModule>().OnNewSceneObject().Single().Eager();
    BindWithInterfaces<ui::UIBlurModuleDecorator>().Single();
    // Both interaction locks give way to existing ones, so that the code that locks and the code
    // that checks can share an object.
    BindWithInterfaces<ui::TapInterrupter>().Single().IfNotBound();
    BindWithInterfaces<ui::ScreenInteractionControl>().Single().IfNotBound();
}

void UI_RT_Installer::InstallBindings() {
    // The camera is instantiated right here, during installation, so Parent must be set before
    // this runs; otherwise it goes to the container's scene place.
    BindWithInterfaces<ui::RTCameraProvider>().Instance(Instantiate<ui::RTCameraProvider>(
        "Prefabs/UI/Common/RTCameraProvider", Parent ? Parent : GetContainer().ScenePlace()));
}

}  // namespace game::scenes
