/*
 * Runs a stack of screens under one shared bar. Push wraps the new view in a container and puts it
 * on top, Pop brings back the screen below, and both let ShowInBar fit the bar to the top screen.
 * A right button moves between the bar and the view of its screen, so it has to be handed back
 * before the bar takes the next. Pop shortens the stack at once but unloads the leaving screen
 * only when its animation has ended.
 */
#include "ui/legacy/UINavigation.h"

#include <algorithm>

#include "platform/log/Log.h"
#include "platform/template/Template.h"

namespace game::ui::legacy {

static const ComponentType<UIBarItem> s_barItemType;
static const ComponentType<UIBarButtonItem> s_barButtonType;
static const ComponentType<UINavigationItemPlaceholder> s_navigationPlaceholderType;
static const ComponentType<UINavigationBar> s_navigationBarType;
static const ComponentType<UINavigationView> s_navigationViewType;

void UIBarButtonItem::SetOnClickAction(std::function<void()> action) {
    // The old action goes first, so a null action leaves the button without one from here.
    _clicked.Dispose();
    if (action)
        _clicked = ButtonClickEventExtension::AddListenerAsExclusive(GetButton()->Clicked(), this,
                                                                     std::move(action));
}

void UINavigationItem::SetTitle(std::string title) {
    // Stored before anyone is told, so a listener that asks for Title already gets the new one.
    _title = std::move(title);
    if (_placeholder) _placeholder->SetTitle(_title);
    _onTitleChange.Raise(_title);
}

void UINavigationItem::SetPlaceholder(Ptr<UINavigationItemPlaceholder> placeholder) {
    _placeholder = std::move(placeholder);
    // The text typed into the placeholder becomes the title, and listeners hear of it; a null
    // placeholder leaves the title alone.
    if (_placeholder) SetTitle(_placeholder->Title());
}

void UINavigationItem::SetRightBarButtonItem(Ptr<UIBarButtonItem> item) {
    _rightBarButtonItem = std::move(item);
    if (!_rightBarButtonItem) return;
    if (!_view) return Log::Warning("transform has destoyed.");
    _rightBarButtonItem->GetSceneObject()->SetParent(_view, false);
    _rightBarButtonItem->SetHidden(true);
}

void UINavigationBar::SetRightButtonItem(Ptr<UIBarButtonItem> item) {
    // The button shown before is not moved here; ShowInBar has already given it back to its
    // screen.
    _rightButtonItem = std::move(item);
    if (!_rightButtonItem) return;
    _rightButtonItem->GetSceneObject()->SetParent(_rightButtonTransform, false);
    _rightButtonItem->SetHidden(false);
}

void UINavigationView::OnCreated() {
    UIView::OnCreated();
    if (_wrapContainerTemplate) _wrapContainerTemplate->SetHidden(true);
}

Ptr<UIViewController> UINavigationController::TopViewController() const {
    return _viewControllers.empty() ? nullptr : _viewControllers.back();
}

void UINavigationController::ViewDidLoad() {
    // On the bottom screen a press does nothing, since Pop leaves the last one.
    ButtonClickEventExtension::AddListenerAsExclusive(ActualView()->NavigationBar()->BackButtonOnClickEvent(),
                                                      this, [this] { Pop(true); });
}

// The bar tells the title in place of the screen.
void UINavigationController::ShowInBar(UIViewController& controller) {
    const auto bar = ActualView()->NavigationBar();
    const auto& item = controller.NavigationItem;
    // Ends the link to the former screen, whose later title changes would otherwise overwrite the
    // bar.
    _titleChanged.Dispose();
    _titleChanged =
        item->OnTitleChange().Subscribe(bar, [bar](const std::string& title) { bar->SetTitle(title); });
    bar->SetTitle(item->Title());
    if (item->Placeholder()) item->Placeholder()->SetHidden(true);
    // Reads the stack as it is now, so callers push or pop before they call ShowInBar.
    bar->SetBackButtonActive(_viewControllers.size() > 1);

    // Pushing B over A first parks A's button, hidden, in A's view, and then the bar takes B's. In
    // the other order the bar would no longer know which button to return.
    if (_controllerForNavigationItem)
        _controllerForNavigationItem->NavigationItem->SetRightBarButtonItem(bar->RightButtonItem());
    bar->SetRightButtonItem(item->RightBarButtonItem());
    _controllerForNavigationItem = &controller;
}

void UINavigationController::Push(Ref<UIViewController> controller) {
    // Has to be read before the new controller joins the stack, or it would be the new one itself.
    const auto before = TopViewController();
    const auto container = ActualView()->CreateWrapContainer();
    controller->View()->SetParentAsLastSiblingAndFit(*container);
    AddChild(controller);
    controller->NavigationController = this;
    _viewControllers.emplace_back(controller);
    ShowInBar(*controller);
    if (before) before->BeginAppearanceTransition(false, false);
    controller->BeginAppearanceTransition(true, false);
    if (before) {
        before->EndAppearanceTransition();
        // The covered screen is only hidden, with its container kept, so that Pop can show it
        // again.
        ActualView()->FindWrapContainer(before->View())->SetHidden(true);
    }
    controller->EndAppearanceTransition();
}

void UINavigationController::Pop(bool animated, Completion completion) {
    // With fewer than two screens nothing happens, and completion is not called.
    if (_viewControllers.size() < 2) return;
    const auto view = ActualView();
    // Input stays off until the resume animation is done, so no second tap can start another Pop
    // in between.
    view->SetUserInteraction(false);
    // The disappear callback copies this reference, as the stack entry is dropped in the next line
    // while the screen is still needed.
    const auto leaving = Ref<UIViewController>::Share(_viewControllers.back());
    _viewControllers.pop_back();
    const auto returning = TopViewController();
    ShowInBar(*returning);

    const auto leavingContainer = view->FindWrapContainer(leaving->View());
    leaving->BeginAppearanceTransition(false, animated);
    // The controller may be gone when the animation ends, hence the checked pointer instead of a
    // bare this.
    Play(leavingContainer, "disappear", animated, [=, self = Ptr<UINavigationController>(this)] {
        leaving->EndAppearanceTransition();
        if (self) self->RemoveChild(leaving);
        leaving->UnloadView();
        if (leavingContainer) Destroy(leavingContainer->GetSceneObject());
    });

    const auto returningContainer = view->FindWrapContainer(returning->View());
    // Push hid this container, so it must be visible before the animation plays.
    if (returningContainer) returningContainer->SetHidden(false);
    returning->BeginAppearanceTransition(true, animated);
    Play(returningContainer, "resume", animated, [=] {
        if (returning) returning->EndAppearanceTransition();
        if (view) view->SetUserInteraction(true);
        if (completion) completion();
    });
}

void UINavigationController::DismissChildController(Ref<UIViewController> controller, bool animated,
                                                    Completion completion) {
    // The top screen leaves through Pop, or takes the whole controller with it if it is the only
    // one. One further down is removed at once: in a stack of A, B and C, removing B leaves C in
    // view.
    if (controller == TopViewController()) {
        if (_viewControllers.size() == 1) return Dismiss(animated, std::move(completion));
        return Pop(animated, std::move(completion));
    }
    if (std::erase(_viewControllers, Ptr<UIViewController>(controller)) == 0)
        return Log::Warning("ViewController is not contain the navigation controller.");
    if (animated) Log::Warning("This controller is not top view controller. Animated option is disabled.");
    const auto container = ActualView()->FindWrapContainer(controller->View());
    RemoveChild(controller);
    controller->UnloadView();
    if (container) Destroy(container->GetSceneObject());
    // The title and right button belong to the unchanged top screen, so only the back button can
    // need an update: it goes when one screen is left.
    ActualView()->NavigationBar()->SetBackButtonActive(_viewControllers.size() > 1);
    if (completion) completion();
}

}  // namespace game::ui::legacy
