#include "ui/viewkit/RZUICanvas.h"

#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "ui/viewkit/RZUIViewBundle.h"

namespace game::ui {

static const ComponentType<RZUICanvas> s_canvas;

static std::vector<Ptr<RZUICanvas>>& Registry() {
    static auto* canvases = new std::vector<Ptr<RZUICanvas>>;
    return *canvases;
}
static void Unregister(const Ptr<RZUICanvas>& canvas) {
    std::erase_if(Registry(), [&](const auto& each) { return !each || each == canvas; });
}

// Canvas

const std::vector<Ptr<RZUICanvas>>& RZUICanvas::Canvases() { return Registry(); }

Ptr<RZUICanvas> RZUICanvas::Main() {
    if (Registry().empty()) {
        for (const auto& scene : EngineScene::All()) {
            for (const auto& root : scene->Roots()) {
                if (const auto found = root->GetComponentInChildren<RZUICanvas>()) {
                    found->Initialize();
                    return found;
                }
            }
        }
    }
    return Registry().empty() ? nullptr : Registry().front();
}

Ptr<Canvas> RZUICanvas::GetCanvas() const { return GetComponent<Canvas>(); }

void RZUICanvas::OnCreated() {
    RZUIWindow::OnCreated();
    Unregister(this);
    Registry().emplace_back(this);
}

void RZUICanvas::OnDestroyed() {
    RZUIWindow::OnDestroyed();
    Unregister(this);
    _rootViewController = nullptr;
}

Ptr<RZUIViewController> RZUICanvas::RootViewController() {
    if (!_rootViewController) SetRootViewController(CreateDefualtRootViewController());
    return _rootViewController;
}

void RZUICanvas::SetRootViewController(Ref<RZUIViewController> controller) {
    if (_rootViewController && _rootViewController != controller) _rootViewController->LeaveView();
    _rootViewController = controller;
    if (controller) controller->SetView(this);
}

Ref<RZUIViewController> RZUICanvas::CreateDefualtRootViewController() { return New<RZUICanvasController>(); }

Ptr<RZUIView> RZUICanvas::CreateWrapContainer() {
    if (!_wrapContainerTemplate) {
        _wrapContainerTemplate = RZUIViewBundle::Main().FindView("UICrossDissolveContainerView");
    }
    if (!_wrapContainerTemplate) throw Exception("There is no template for a wrap container.");
    const auto container = Clone(*_wrapContainerTemplate, GetSceneObject());
    container->SetName("WrapContainer");
    const auto view = container->GetOrAddComponent<RZUIView>();
    view->SetHidden(false);
    return view;
}

// Its default controller

Task<> RZUICanvasController::PresentChildController(Ref<RZUIViewController> controller, bool) {
    AddChild(controller);
    _wrapContainer = ActualView()->CreateWrapContainer();
    const auto view = controller->View();
    view->GetSceneObject()->SetParent(_wrapContainer->GetSceneObject(), false);
    PlaceHosted(*view);
    co_await controller->BeginAppearanceTransition(true, false);
    view->ThrowIfCancellationRequested();
    co_await controller->EndAppearanceTransition();
    view->ThrowIfCancellationRequested();
}

Task<> RZUICanvasController::DismissChildController(Ref<RZUIViewController> controller, bool,
                                                    CancellationToken) {
    const auto view = controller->View();
    co_await controller->BeginAppearanceTransition(false, false);
    view->ThrowIfCancellationRequested();
    co_await controller->EndAppearanceTransition();
    view->ThrowIfCancellationRequested();
    RemoveChild(controller);
    controller->UnloadView();
    if (_wrapContainer) Destroy(_wrapContainer->GetSceneObject());
}

}  // namespace game::ui
