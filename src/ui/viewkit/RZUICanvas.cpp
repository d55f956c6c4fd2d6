/*
 * Keeps the list of existing canvases and shows a hosted controller in a canvas, with a dissolve
 * if animated. Canvases enter the list in OnCreated and leave it in OnDestroyed.
 * PresentChildController puts the child's view into a new wrap container and fades that in;
 * DismissChildController fades the same container out and destroys it, so _wrapContainer has to
 * last from one to the other.
 */
#include "ui/viewkit/RZUICanvas.h"

#include "framework/async/AsyncFlow.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "ui/viewkit/RZUIViewBundle.h"

namespace game::ui {

static const ComponentType<RZUICanvas> s_canvas;

static std::vector<Ptr<RZUICanvas>>& Registry() {
    // Never deleted, so a canvas destroyed late in the shutdown can still unregister.
    static auto* canvases = new std::vector<Ptr<RZUICanvas>>;
    return *canvases;
}
static void Unregister(const Ptr<RZUICanvas>& canvas) {
    // Entries that have become empty are dropped along the way.
    std::erase_if(Registry(), [&](const auto& each) { return !each || each == canvas; });
}

// Canvas

const std::vector<Ptr<RZUICanvas>>& RZUICanvas::Canvases() { return Registry(); }

Ptr<RZUICanvas> RZUICanvas::Main() {
    // An empty list doesn't prove that there is no canvas: one may stand in a scene without having
    // been through OnCreated.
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
    // Keeps a canvas from being listed twice if OnCreated runs again; it then moves to the end.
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
    // Setting the same controller again must not make it leave its view. Null only removes the old
    // one.
    if (_rootViewController && _rootViewController != controller) _rootViewController->LeaveView();
    _rootViewController = controller;
    if (controller) controller->SetView(this);
}

Ref<RZUIViewController> RZUICanvas::CreateDefualtRootViewController() { return New<RZUICanvasController>(); }

Ptr<RZUIView> RZUICanvas::CreateWrapContainer() {
    if (!_wrapContainerTemplate) {
        // Used when the canvas has no template of its own. The result is kept for later calls.
        _wrapContainerTemplate = RZUIViewBundle::Main().FindView("UICrossDissolveContainerView");
    }
    if (!_wrapContainerTemplate) throw Exception("There is no template for a wrap container.");
    const auto container = Clone(*_wrapContainerTemplate, GetSceneObject());
    container->SetName("WrapContainer");
    const auto view = container->GetOrAddComponent<RZUIView>();
    // The template may be hidden, and its clone would be too.
    view->SetHidden(false);
    return view;
}

// Its default controller

static constexpr float c_dissolveSeconds = 0.2f;

// Alpha follows the elapsed share: after 0.05 s it is 0.25 when appearing and 0.75 when leaving.
// The loop ends before a share of 1, so the last line sets the exact end value. Unscaled time
// keeps it running while game time stands still, and the container is checked after each yield
// because it may be destroyed meanwhile.
static Task<> Dissolve(Ptr<RZUIView> container, bool isAppearing) {
    for (float time = 0; container && time < c_dissolveSeconds; time += Time::UnscaledDelta()) {
        const float share = time / c_dissolveSeconds;
        container->SetAlpha(isAppearing ? share : 1 - share);
        co_await wait::Yield();
    }
    if (container) container->SetAlpha(isAppearing ? 1.0f : 0.0f);
}

// Keeps touches from a canvas while something in it comes or goes, unless it lets them through anyway.
class TouchPause final {
public:
    explicit TouchPause(Ptr<RZUICanvas> canvas) : _canvas(std::move(canvas)) {
        // A canvas that already lets touches through is forgotten here, so the destructor doesn't
        // switch them on.
        if (_canvas && !_canvas->BlockRaycast()) _canvas = nullptr;
        if (_canvas) _canvas->SetUserInteraction(false);
    }
    ~TouchPause() {
        if (_canvas) _canvas->SetUserInteraction(true);
    }
    // A copy would switch touches on again as soon as the first of the two is destroyed.
    TouchPause(const TouchPause&) = delete;
    TouchPause& operator=(const TouchPause&) = delete;

private:
    Ptr<RZUICanvas> _canvas;
};

Task<> RZUICanvasController::PresentChildController(Ref<RZUIViewController> controller, bool animated) {
    AddChild(controller);
    // The local copy keeps this run on its own container, even if the member changes during an
    // await.
    const auto container = _wrapContainer = ActualView()->CreateWrapContainer();
    const auto view = controller->View();
    view->GetSceneObject()->SetParent(container->GetSceneObject(), false);
    PlaceHosted(*view);
    const TouchPause pause(animated ? ActualView() : nullptr);
    if (animated) container->SetAlpha(0);
    // The failure is held back until the dissolve is over, and then thrown.
    const auto failure = co_await wait::Outcome(controller->BeginAppearanceTransition(true, animated));
    if (animated) co_await Dissolve(container, true);  // one that has failed doesn't lie there unseen
    if (failure) std::rethrow_exception(failure);
    view->ThrowIfCancellationRequested();
    co_await controller->EndAppearanceTransition();
    view->ThrowIfCancellationRequested();
}

Task<> RZUICanvasController::DismissChildController(Ref<RZUIViewController> controller, bool animated,
                                                    CancellationToken) {
    const auto view = controller->View();
    // Asks for the canvas only while it is loaded. Without animation the pause gets null and does
    // nothing.
    const TouchPause pause(animated && IsViewLoaded() ? ActualView() : nullptr);
    co_await controller->BeginAppearanceTransition(false, animated);
    if (animated) co_await Dissolve(_wrapContainer, false);
    // If the view went during the dissolve, this throws, and the steps below are not run for it.
    view->ThrowIfCancellationRequested();
    co_await controller->EndAppearanceTransition();
    view->ThrowIfCancellationRequested();
    RemoveChild(controller);
    controller->UnloadView();
    if (_wrapContainer) Destroy(_wrapContainer->GetSceneObject());
}

}  // namespace game::ui
