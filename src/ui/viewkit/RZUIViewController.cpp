#include "ui/viewkit/RZUIViewController.h"

#include <algorithm>

#include "framework/async/AsyncFlow.h"
#include "framework/async/ExceptionHelper.h"
#include "platform/container/Container.h"
#include "platform/container/SceneContext.h"
#include "ui/viewkit/BackKeyCover.h"
#include "ui/viewkit/RZUIPresentationController.h"
#include "ui/viewkit/RZUIViewBundle.h"

namespace game::ui {

std::string RZUIViewController::DefaultModalWindow;
std::string RZUIViewController::DefaultPopoverWindow;
RZUIModalPresentationStyle RZUIViewController::DefaultPresentationStyle =
    RZUIModalPresentationStyle::OverFullScreen;
Ref<IRZUIModalPresentationDelegate> RZUIViewController::DefaultPresentationDelegate;

RZUIViewController::RZUIViewController()
    : PresentationStyle(DefaultPresentationStyle), PresentationDelegate(DefaultPresentationDelegate) {}
RZUIViewController::~RZUIViewController() = default;

// ---- The view

Ptr<RZUIView> RZUIViewController::View() {
    if (!IsViewLoaded()) LoadView();
    return _internalView;
}

CancellationToken RZUIViewController::ViewToken() {
    if (!_hasHadView || !IsGone()) return View()->GetCancellationToken();
    const CancellationTokenSource ended;
    ended.Cancel();
    return ended.Token();
}

void RZUIViewController::SetView(Ptr<RZUIView> view) {
    _internalView = std::move(view);
    if (!_internalView) return;
    _hasHadView = true;
    _internalView->Initialize();
    _internalView->SetLifecycleDelegate(Ref<RZUIViewController>::Share(this));
}

void RZUIViewController::CreateView(const Type& viewType) {
    const std::string name(GetType().Name());
    CrashReporter::Log("LoadView: " + name);
    if (std::exchange(_viewUnloaded, false)) Log::Warning(name + " : View has been unloaded once.");

    const auto& bundle = RZUIViewBundle::Main();
    const auto object = bundle.InstantiateView(bundle.FindView(_templateName) ? _templateName : "BaseUI");
    object->SetName(name);
    BackKeyCover::Prepare(*object);
    Ptr<RZUIView> view;
    for (const auto& component : object->GetComponents<RZUIView>()) {
        if (!view && viewType.IsInstance(*component)) view = component;
    }
    SetView(view ? view : Cast<RZUIView>(object->AddComponent(viewType)));

    // The services of a page live as long as its view.
    auto* page = static_cast<Container*>(GetHome());
    if (page && page->IsMadeFor(*this)) SceneKernel::Attach(*object, *page);
    AsyncFlow::Run(RunViewDidLoad());
}

Task<> RZUIViewController::RunViewDidLoad() {
    co_await wait::IgnoringCancellation(ViewDidLoad());
    _isViewDidLoadFinish = true;
}

void RZUIViewController::UnloadView() {
    CrashReporter::Log("UnloadView: " + std::string(GetType().Name()));
    if (!_viewUnloaded) ReleaseView();
}

void RZUIViewController::ReleaseView(bool isKept) {
    if (IsGone()) return;
    const auto self = Ref<RZUIViewController>::Share(this);  // a handler may end the view, its last owner
    const auto view = _internalView;
    _isReleasing = true;
    std::exception_ptr failure;
    try {
        _onUnLoad.Raise();
    } catch (...) {
        failure = std::current_exception();
    }
    _isReleasing = false;
    _internalView = nullptr;
    if (view && !isKept) Destroy(view->GetSceneObject());
    if (failure) std::rethrow_exception(failure);
}

void RZUIViewController::ViewDidUnload() {
    _viewUnloaded = true;
    // Somebody else has ended the view: whoever shows this controller takes it away.
    if (IsViewLoaded()) AsyncFlow::Run(Dismiss(false));

    UnloadChildren();
    if (_parent) _parent->RemoveChild(this);
    if (const auto view = _internalView) {
        view->SetLifecycleDelegate(nullptr);
        ReleaseView();
    }
}

void RZUIViewController::UnloadChildren() {
    while (!_childViewControllers.empty()) {
        const auto child = _childViewControllers.back();
        RemoveChild(child);
        child->UnloadView();
    }
}

void RZUIViewController::LeaveView() {
    const auto self = Ref<RZUIViewController>::Share(this);  // the view may be its last owner
    UnloadChildren();
    if (_internalView) _internalView->SetLifecycleDelegate(nullptr);
    _viewUnloaded = true;
    ReleaseView(true);
}

Subscription RZUIViewController::OnUnLoad(std::function<void()> handler) {
    auto subscription = _onUnLoad.Subscribe(handler);
    if (IsGone()) handler();
    return subscription;
}
Subscription RZUIViewController::OnUnLoad(Ptr<Object> owner, std::function<void()> handler) {
    auto subscription = _onUnLoad.Subscribe(std::move(owner), handler);
    if (IsGone()) handler();
    return subscription;
}

// ---- Children

void RZUIViewController::AddChild(Ref<RZUIViewController> child) {
    if (child->_parent) child->_parent->RemoveChild(child);
    child->_parent = this;
    _childViewControllers.push_back(std::move(child));
}

void RZUIViewController::RemoveChild(const Ptr<RZUIViewController>& child) {
    if (!child) return;
    const auto place = std::ranges::find(_childViewControllers, child);
    if (place == _childViewControllers.end()) return;
    const auto kept = std::move(*place);
    _childViewControllers.erase(place);
    kept->_parent = nullptr;
}

Ptr<RZUIViewController> RZUIViewController::FindRootViewController() {
    Ptr<RZUIViewController> root = this;
    while (root->_parent) root = root->_parent;
    return root;
}

bool RZUIViewController::IsLoadedActive() {
    const auto view = View();
    return view && view->GetSceneObject()->IsActiveInHierarchy() && _isViewDidLoadFinish;
}

template <class Call>
void RZUIViewController::EachLoadedActiveChild(Call call) {
    for (size_t i = 0; i < _childViewControllers.size(); ++i) {
        const auto child = _childViewControllers[i];
        if (child->IsLoadedActive()) call(*child);
    }
}

void RZUIViewController::UpdateByFrame() {
    EachLoadedActiveChild([](RZUIViewController& child) { child.UpdateByFrame(); });
}
void RZUIViewController::LateUpdateByFrame() {
    EachLoadedActiveChild([](RZUIViewController& child) { child.LateUpdateByFrame(); });
}
void RZUIViewController::OnNotification(SceneNotificationType notificationType,
                                        const SceneArguments& params) {
    EachLoadedActiveChild([&](RZUIViewController& child) { child.OnNotification(notificationType, params); });
}
void RZUIViewController::EndSubSceneNotify(Ptr<SceneBase> endScene, EndStatus endStatus,
                                           const SceneArgument& resultParam) {
    EachLoadedActiveChild(
        [&](RZUIViewController& child) { child.EndSubSceneNotify(endScene, endStatus, resultParam); });
}

// ---- Appearance

Task<> RZUIViewController::BeginAppearanceTransition(bool isAppearing, bool animated,
                                                     CancellationToken cancellationToken) {
    const auto task = View()->GetAppTask();
    co_await task.WaitUntil([this] { return _isViewDidLoadFinish; }, cancellationToken);

    _isBeingPresented = isAppearing;
    _isBeingDismissed = !isAppearing;
    co_await (isAppearing ? ViewWillAppear(animated) : ViewWillDisappear(animated));
    task.ThrowIfCancellationRequested(cancellationToken);

    if (!ShouldAutomaticallyForwardAppearanceMethods()) co_return;
    const auto children = _childViewControllers;
    for (const auto& child : children) {
        if (child->_parent != this || !child->IsLoadedActive()) continue;
        co_await child->BeginAppearanceTransition(isAppearing, animated);
        task.ThrowIfCancellationRequested(cancellationToken);
    }
}

Task<> RZUIViewController::EndAppearanceTransition(CancellationToken cancellationToken) {
    // Who left while it still appeared would be loaded, and act, once more.
    if (!IsViewLoaded()) throw OperationCanceledException();
    const auto task = View()->GetAppTask();
    if (std::exchange(_isBeingPresented, false)) {
        co_await ViewDidAppear();
        task.ThrowIfCancellationRequested(cancellationToken);
    }
    if (std::exchange(_isBeingDismissed, false)) {
        co_await ViewDidDisappear();
        task.ThrowIfCancellationRequested(cancellationToken);
    }

    if (!ShouldAutomaticallyForwardAppearanceMethods()) co_return;
    const auto children = _childViewControllers;
    for (const auto& child : children) {
        if (child->_parent != this || !child->IsLoadedActive()) continue;
        co_await child->EndAppearanceTransition();
        task.ThrowIfCancellationRequested(cancellationToken);
    }
}

// ---- Showing and leaving

Task<> RZUIViewController::Show(Ref<RZUIViewController> controller, bool animated, CancellationToken) {
    return PresentChildController(std::move(controller), animated);
}

Task<> RZUIViewController::PresentChildController(Ref<RZUIViewController> controller, bool animated) {
    const auto task = controller->View()->GetAppTask();
    AddChild(controller);
    controller->View()->GetSceneObject()->SetParent(View()->GetSceneObject(), false);
    co_await controller->BeginAppearanceTransition(true, animated);
    task.ThrowIfCancellationRequested();
    co_await controller->EndAppearanceTransition();
    task.ThrowIfCancellationRequested();
}

Task<> RZUIViewController::DismissChildController(Ref<RZUIViewController> controller, bool animated,
                                                  CancellationToken cancellationToken) {
    const auto task = controller->View()->GetAppTask();
    co_await DismissController(controller, animated, cancellationToken);
    task.ThrowIfCancellationRequested(cancellationToken);
}

// It goes for good, even if its farewell has failed.
Task<> RZUIViewController::DismissController(Ref<RZUIViewController> controller, bool animated,
                                             CancellationToken token) {
    const auto task = controller->View()->GetAppTask();
    const auto sayGoodbye = [&]() -> Task<> {
        co_await controller->BeginAppearanceTransition(false, animated, token);
        task.ThrowIfCancellationRequested(token);
        co_await controller->EndAppearanceTransition(token);
    };
    const auto failure = co_await wait::Outcome(sayGoodbye());
    task.ThrowIfCancellationRequested(token);
    controller->UnloadView();
    if (failure) std::rethrow_exception(failure);
}

Task<> RZUIViewController::Dismiss(bool animated, CancellationToken token) {
    if (IsGone()) return {};
    const auto self = Ref<RZUIViewController>::Share(this);
    AsyncFlow::Run(_parent ? _parent->DismissChildController(self, animated, token)
                           : DismissController(self, animated, token));
    return {};
}

// Whoever goes on after his page has gone, as when the game ends over a window, opens nothing more.
Task<> RZUIViewController::PresentModally(Ref<RZUIViewController> controller, bool animated) {
    if (_hasHadView) ViewToken().ThrowIfCancellationRequested();
    if (const auto view = controller->View()) BackKeyCover::Put(view->GetSceneObject());
    const auto presentation = MakePresentationController(this, controller);
    co_await presentation->Present(animated);
}

}  // namespace game::ui
