/*
 * Gives a screen its view, its life cycle and its place in a tree of controllers. View() makes the
 * view on first use: LoadView finds a template, SetView ties the view to the controller, and
 * ViewDidLoad follows. Showing and hiding run in pairs of BeginAppearanceTransition and
 * EndAppearanceTransition, which are passed down to active children. Dismissal goes to the parent,
 * if there is one, which decides how the screen leaves. A canvas is itself the view of its root
 * controller, so it has to survive a change of root.
 */
#include "ui/legacy/UIViewController.h"

#include <algorithm>

#include "platform/animation/Callable.h"
#include "platform/log/Log.h"
#include "platform/template/Template.h"
#include "platform/widget/Button.h"
#include "ui/legacy/UINavigation.h"
#include "ui/legacy/UITab.h"
#include "ui/legacy/UIViewBundle.h"
#include "ui/lists/ListContent.h"
#include "ui/viewkit/RZUIViewBundle.h"

namespace game::ui::legacy {

static const ComponentType<UICanvas> s_canvasType;
static const ComponentType<UIViewControllerLink> s_linkType;

void UIViewControllerLink::Bind(UIViewController& controller) const {
    if (_controllerName.Get() != controller.GetType().FullName()) return;
    // Buttons and method names are paired by position; what one list has beyond the other is
    // ignored.
    const size_t count = std::min(_buttons.size(), _methodNames->size());
    for (size_t i = 0; i < count; ++i) {
        const auto& method = _methodNames.Get()[i];
        if (method.empty() || !_buttons[i]) continue;
        const Callable* found = nullptr;
        for (auto* member = controller.FirstMember(); member; member = member->Next()) {
            if (member->Kind() != MemberKind::Callable) continue;
            const auto* callable = static_cast<const Callable*>(member);
            if (callable->Name() == method) found = callable;
        }
        if (!found) {
            Log::Warning("Action info is broke. : " + Name());
            continue;
        }
        auto& clicked = _buttons[i]->Clicked();
        // Earlier listeners go, so binding the same button again doesn't make one click act twice.
        clicked.Clear();
        ButtonClickEventExtension::AddListenerAsExclusive(clicked, &controller, [found] { found->Call({}); });
    }
}

// ---- The view

const Type& UIViewController::ViewType() const { return DescribedType<UIView>(); }

Ptr<UIView> UIViewController::View() {
    if (!IsViewLoaded()) LoadView();
    return _internalView;
}

Ptr<SceneObject> UIViewController::MakeViewObject() const {
    auto& bundle = UIViewBundle::Main();
    // Three sources in turn: a template of this name in the bundle, one known to TemplateInfo, and
    // last the one that belongs to the view's type.
    if (!bundle.FindView(_templateName).empty()) return bundle.InstantiateView(_templateName);
    return Instantiate(platform::TemplateInfo::Find(_templateName) ? _templateName
                                                                   : TemplateAddressOf(ViewType()));
}

void UIViewController::LoadView() {
    const std::string name(GetType().Name());
    if (std::exchange(_viewUnloaded, false)) Log::Warning(name + " : View has been unloaded once.");
    const auto object = MakeViewObject();
    object->SetName(name);
    SetView(object->GetComponent<UIView>());
    // Comes last, so that an override already finds the view, its items and its bound buttons.
    ViewDidLoad();
}

void UIViewController::SetView(Ptr<UIView> view) {
    _internalView = std::move(view);
    if (!_internalView) return;
    _internalView->Initialize();
    _internalView->SetLifecycleDelegate(Ref<UIViewController>::Share(this));
    BindPlaceholder();
    if (const auto link = _internalView->GetComponent<UIViewControllerLink>()) link->Bind(*this);
}

void UIViewController::BindPlaceholder() {
    const auto object = _internalView->GetSceneObject();
    // Both items are new for each view, so a title set on an earlier one is lost when a view is
    // loaded. Set titles after that.
    NavigationItem = New<UINavigationItem>(object);
    TabBarItem = New<UITabItem>(std::string());
    if (const auto found = object->GetComponentInChildren<UINavigationItemPlaceholder>())
        NavigationItem->SetPlaceholder(found);
    if (const auto found = object->GetComponentInChildren<UITabItemPlaceholder>())
        TabBarItem->SetPlaceholder(found);
}

void UIViewController::UnloadView() {
    if (_viewUnloaded) return;
    // The field is emptied before the object is destroyed, so if that leads to ViewDidUnload, no
    // second dismissal starts there.
    const auto view = std::exchange(_internalView, nullptr);
    if (view) DestroyNow(view->GetSceneObject());
}

void UIViewController::ViewDidUnload() {
    const auto kept = Ref<UIViewController>::Share(this);
    // Set before Dismiss, because the flag makes UnloadView return at once instead of destroying a
    // view that is already going.
    _viewUnloaded = true;
    if (_internalView) Dismiss(false);  // it went by itself; whoever asks for it meanwhile gets no new one
    _internalView = nullptr;
    Final();
}

void UIViewController::Final() {
    while (!_childViewControllers.empty()) {
        const auto child = _childViewControllers.back();
        // Cut off first, so a child that unloads has no parent to go back to. RemoveChild also
        // shortens the list, which is what ends the loop.
        RemoveChild(child);
        child->UnloadView();
    }
    RemoveFromParent();
}

// ---- Appearance and the family

template <class Call>
void UIViewController::EachActiveChild(Call call) {
    if (!ShouldAutomaticallyForwardAppearanceMethods()) return;
    // A copy, since the calls may add or remove children.
    const auto children = _childViewControllers;
    for (const auto& child : children) {
        // A child under a hidden object hears nothing. Asking for View() loads a view that isn't
        // there yet.
        const auto view = child->View();
        if (view && view->GetSceneObject()->IsActiveInHierarchy()) call(*child);
    }
}

void UIViewController::BeginAppearanceTransition(bool isAppearing, bool animated) {
    // The two flags carry the direction over to EndAppearanceTransition, which clears them as it
    // reads them. A second end without a new begin therefore calls nothing on this controller
    // itself.
    _isBeingPresented = isAppearing;
    _isBeingDismissed = !isAppearing;
    isAppearing ? ViewWillAppear(animated) : ViewWillDisappear(animated);
    EachActiveChild([=](UIViewController& child) { child.BeginAppearanceTransition(isAppearing, animated); });
}

void UIViewController::EndAppearanceTransition() {
    if (std::exchange(_isBeingPresented, false)) ViewDidAppear();
    if (std::exchange(_isBeingDismissed, false)) ViewDidDisappear();
    EachActiveChild([](UIViewController& child) { child.EndAppearanceTransition(); });
}

void UIViewController::Dismiss(bool animated, Completion completion) {
    const auto self = Ref<UIViewController>::Share(this);
    // The parent decides: a tab controller goes as a whole, while the canvas controller takes the
    // wrap container away too.
    if (Parent) return Parent->DismissChildController(self, animated, std::move(completion));
    DismissController(self, animated, completion);
}

void UIViewController::DismissChildController(Ref<UIViewController> controller, bool animated,
                                              Completion completion) {
    DismissController(controller, animated, completion);
}

void UIViewController::DismissController(const Ref<UIViewController>& controller, bool animated,
                                         const Completion& completion) {
    controller->BeginAppearanceTransition(false, animated);
    controller->EndAppearanceTransition();
    controller->UnloadView();
    if (completion) completion();
}

void UIViewController::Play(const Ptr<UIView>& container, std::string_view animation, bool animated,
                            Completion completion) {
    if (animated && container) return container->Animate(animation, std::move(completion));
    // Called without a test, so it must not be empty.
    completion();
}

void UIViewController::AddChild(Ref<UIViewController> child) {
    // Leaving a parent also clears the links to a navigation or tab controller, so those are set
    // after AddChild. A child that is added again moves to the end and isn't listed twice.
    child->RemoveFromParent();
    child->Parent = this;
    _childViewControllers.push_back(std::move(child));
}

void UIViewController::RemoveChild(const Ptr<UIViewController>& child) {
    if (!child) return;
    // Keeps the child alive once the list lets go of it, as its fields are still written below.
    const auto kept = Ref<UIViewController>::Share(child);
    std::erase(_childViewControllers, child);
    child->Parent = nullptr;
    child->NavigationController = nullptr;
    child->TabController = nullptr;
}

void UIViewController::RemoveFromParent() {
    if (Parent) Parent->RemoveChild(this);
}

// ---- Canvases

static std::vector<Ptr<UICanvas>>& AllLegacyCanvases() {
    static std::vector<Ptr<UICanvas>> canvases;
    return canvases;
}

const std::vector<Ptr<UICanvas>>& UICanvas::Canvases() { return AllLegacyCanvases(); }
Ptr<UICanvas> UICanvas::Main() { return Canvases().empty() ? nullptr : Canvases().front(); }

void UICanvas::OnCreated() {
    UIWindow::OnCreated();
    AllLegacyCanvases().emplace_back(this);
}

void UICanvas::OnDestroyed() {
    UIWindow::OnDestroyed();
    std::erase_if(AllLegacyCanvases(), [this](const auto& canvas) { return !canvas || canvas == this; });
}

Ref<UIViewController> UICanvas::CreateDefualtRootViewController() { return New<UICanvasController>(); }

Ptr<UIViewController> UICanvas::RootViewController() {
    if (!_rootViewController) SetRootViewController(CreateDefualtRootViewController());
    return _rootViewController;
}

void UICanvas::SetRootViewController(Ref<UIViewController> controller) {
    // The canvas stays: only what the old root has brought along goes.
    if (const auto before = Ref<UIViewController>::Share(_rootViewController)) {
        SetLifecycleDelegate(nullptr);
        // With no view left, ViewDidUnload skips the dismissal and its appearance calls; the old
        // root only lets its children go and leaves its parent.
        before->SetView(nullptr);
        before->ViewDidUnload();
    }
    _rootViewController = controller;
    if (controller) controller->SetView(this);
}

Ptr<UIView> AddContainer(const Ptr<SceneObject>& parent, const Ptr<UIView>& containerTemplate) {
    const auto container =
        containerTemplate ? Clone(*containerTemplate->GetSceneObject(), parent)
                          : RZUIViewBundle::Main().InstantiateView("UICrossDissolveContainerView", parent);
    container->SetName("WrapContainer");
    container->SetActive(true);
    return container->GetOrAddComponent<UIView>();
}

Ptr<UIView> FindContainerAround(const Ptr<SceneObject>& parent, const Ptr<UIView>& view) {
    for (const auto& child : parent->Children()) {
        // Gives the direct child of the parent, not the object nearest to the view: in a chain of
        // canvas, WrapContainer and view it is WrapContainer.
        if (view && view->GetSceneObject()->IsChildOf(*child)) return child->GetComponent<UIView>();
    }
    return nullptr;
}

Ptr<UIView> UICanvas::CreateWrapContainer() { return AddContainer(GetSceneObject(), _wrapContainerTemplate); }
Ptr<UIView> UICanvas::FindWrapContainer(const Ptr<UIView>& view) const {
    return FindContainerAround(GetSceneObject(), view);
}

void UICanvasController::DismissChildController(Ref<UIViewController> controller, bool animated,
                                                Completion completion) {
    const auto canvas = ActualView();
    const auto container = canvas->FindWrapContainer(controller->View());
    const bool isAnimated = animated && container;
    if (isAnimated) canvas->SetUserInteraction(false);
    controller->BeginAppearanceTransition(false, isAnimated);
    // The same steps run at once when nothing is animated. The callback holds a reference to the
    // controller until it has run; canvas and self may be gone by then and are tested.
    Play(container, "disappear", isAnimated, [=, self = Ptr<UICanvasController>(this)] {
        if (canvas && isAnimated) canvas->SetUserInteraction(true);
        controller->EndAppearanceTransition();
        if (self) self->RemoveChild(controller);
        // Unloaded before the container is destroyed, so the view doesn't go down with the
        // container while the controller still counts on it.
        controller->UnloadView();
        if (container) Destroy(container->GetSceneObject());
        if (completion) completion();
    });
}

}  // namespace game::ui::legacy
