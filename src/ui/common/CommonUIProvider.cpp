/*
 * Sets up two canvases with their cameras and counts who holds a guard or a root on them. Each
 * request raises a counter and returns a handle whose release lowers it again. The counters alone
 * change nothing on screen: ShowHeld reads them at creation and in each late update, and then
 * switches the guards and the top camera.
 */
#include "ui/common/CommonUIProvider.h"

#include <vector>

#include "framework/core/ApplicationUtility.h"
#include "platform/template/Template.h"
#include "platform/window/Screen.h"
#include "ui/common/StableAspect.h"
#include "ui/effects/PostEffectFeatures.h"

namespace game::ui {

static const Template<CommonUIProvider> s_commonUI{"Prefabs/UI/Common/CommonUIProvider"};

// Places in the world, a screen's width apart. One that was left is taken again first.
static std::vector<int> s_availableLots;
static int s_createdLotCount = 0;

static int TakeLot() {
    // With no lot free the next number is used: the first rig gets 0, the second 1. If the first
    // is then destroyed, the next rig takes 0 again instead of 2.
    if (s_availableLots.empty()) return s_createdLotCount++;
    const int lot = s_availableLots.back();
    s_availableLots.pop_back();
    return lot;
}

class CommonUIProvider::UIRootHolder final : public IUISafeRootHolder {
public:
    UIRootHolder(Ptr<SceneObject> root, Ptr<SceneObject> unsafeRoot, AutoReleaseHandle hold)
        : _root(std::move(root)), _unsafeRoot(std::move(unsafeRoot)), _hold(std::move(hold)) {}
    Ptr<SceneObject> Root() const override { return _root; }
    Ptr<SceneObject> UnsafeRoot() const override { return _unsafeRoot; }
    void Dispose() override { _hold->Dispose(); }

private:
    Ptr<SceneObject> _root, _unsafeRoot;
    AutoReleaseHandle _hold;
};

void CommonUIProvider::OnCreated() {
    _lot = TakeLot();
    // On a screen 1000 wide, lot 2 stands at x = 2000.
    GetTransform()->SetPosition({float(_lot) * Screen::Width(), 0, 0});
    for (const auto& [canvas, camera] : {std::pair(_uiCanvas.Get(), Ptr<Camera>(_uiCamera)),
                                         std::pair(_topCanvas.Get(), Ptr<Camera>(_topCamera))}) {
        canvas->SetCamera(camera);
        PostEffectFeature::AddToCanvas(camera);
        Layers::SetTree(*canvas->GetSceneObject(), Layers::UI);
        if (const auto aspect = camera->GetComponent<StableAspect>())
            aspect->SetCanvasScaler(canvas->GetComponent<CanvasScaler>());
    }
    ShowHeld();
}

void CommonUIProvider::OnDestroyed() { s_availableLots.push_back(_lot); }

// The member pointer chooses the counter, so the guards and the roots of both canvases share this
// one method.
AutoReleaseHandle CommonUIProvider::Hold(int CommonUIProvider::*count) {
    ++(this->*count);
    return OnRelease([self = Ptr<CommonUIProvider>(this), count] {
        // The handle may outlive this object, so the pointer is checked before the counter is
        // touched.
        if (self) --(self.Get()->*count);
    });
}

UISafeRootHolderRef CommonUIProvider::RequestPostCanvasSafeRoot() {
    return std::make_shared<UIRootHolder>(PostCanvasRoot(), _topUnsafeRoot->GetSceneObject(),
                                          Hold(&CommonUIProvider::_postCanvasRootCount));
}
UISafeRootHolderRef CommonUIProvider::RequestCanvasSafeRoot() {
    return std::make_shared<UIRootHolder>(CanvasRoot(), _uiUnsafeRoot->GetSceneObject(),
                                          Hold(&CommonUIProvider::_canvasRootCount));
}

void CommonUIProvider::OverlayOnCamera(Ptr<Camera> camera) {
    PostEffectFeature::AddToScene(camera);
    CameraData::Of(camera)->SetRendersPostProcessing(true);
    if (auto* stack = CameraData::Of(camera)->Stack()) {
        // The top camera comes after the UI camera, in keeping with its canvas lying over the
        // other.
        stack->push_back(_uiCamera);
        stack->push_back(_topCamera);
    }
    DestroyClearCamera();
}

void CommonUIProvider::OnLateUpdate() { ShowHeld(); }

void CommonUIProvider::ShowHeld() {
    for (const auto& [guard, count] :
         {std::pair(_uiGuardObject.Get(), _uiGuardCount), std::pair(_topGuardObject.Get(), _topGuardCount)}) {
        guard->SetActive(count > 0);
        // Done again in each update, since objects added to the canvas in the meantime would
        // otherwise lie over the guard.
        if (count > 0) guard->SetAsLastSibling();
    }
    _topCamera->SetEnabled(_postCanvasRootCount > 0);
}

}  // namespace game::ui
