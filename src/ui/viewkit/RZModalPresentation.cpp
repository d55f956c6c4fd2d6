/*
 * Shows a modal over a screen from a hosting window, with the modal's view under a separate root
 * and a blur behind it, and later takes it all down. Present lays the window over the presented
 * screen and passes the modal to the hosting controller, whose SetViewController runs Appear.
 * Closing goes through DismissChildController, which runs Disappear, then unloads the modal and
 * the window. The blur handle and the two dismissal flags are shared by these paths, so that
 * ViewDidUnload can make up for steps a dismissal has not reached.
 */
#include "ui/viewkit/RZModalPresentation.h"

#include <chrono>

#include "framework/async/ExceptionHelper.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/scenes/BackButton.h"
#include "platform/template/Template.h"
#include "ui/viewkit/ViewTransition.h"

namespace game::ui {

static const ComponentType<RZUIModalItemHostingWindow> s_window;

// Presentation

RZModalPresentationController::RZModalPresentationController(
    Ptr<RZUIViewController> presented, Ref<RZUIViewController> presenting, Ref<IModalBlur> modalBlur,
    Ref<IModalRoot> modalRoot, bool isSwitchWindow, std::function<void()> onPresentationTransitionWillBegin)
    : RZUIPresentationController(std::move(presented), std::move(presenting)),
      _modalBlur(std::move(modalBlur)),
      _modalRoot(std::move(modalRoot)),
      _isSwitchWindow(isSwitchWindow),
      _onPresentationTransitionWillBegin(std::move(onPresentationTransitionWillBegin)) {}

// Reached through TransitionDelegate from Appear, when the modal is in place but still at alpha 0.
// The callback is optional, and calling an empty std::function would throw.
void RZModalPresentationController::PresentationTransitionWillBegin() {
    if (_onPresentationTransitionWillBegin) _onPresentationTransitionWillBegin();
}

Task<> RZModalPresentationController::Present(bool animated) {
    const auto origin = presentedViewController->View();
    if (!origin) co_return;
    const auto holder = _modalRoot->RootHolder();
    // The root stays while the screen below does: a background may still leave after the modal.
    origin->GetCancellationTokenSource().Token().Register([holder] { holder->Dispose(); });

    const auto hosting = New<RZModalItemHostingController>(holder->Root(), _modalBlur, _isSwitchWindow);
    hosting->TransitionDelegate = Ref<RZModalPresentationController>::Share(this);
    const auto window = hosting->ActualView();
    // Taken before the await, so that the check at the end doesn't need the window, which may be
    // gone by then.
    const auto token = window->GetCancellationToken();
    window->SetRootViewController(hosting);
    window->SetParentAsLastSiblingAndFit(*origin);
    // The exchange empties the member, so this object no longer holds the modal once the hosting
    // controller has it. Present can therefore run only once per object.
    co_await hosting->SetViewController(presentedViewController,
                                        std::exchange(presentingViewController, nullptr), animated);
    token.ThrowIfCancellationRequested();
}

// Hosting

RZModalItemHostingController::RZModalItemHostingController(Ptr<SceneObject> root, Ref<IModalBlur> modalBlur,
                                                           bool isSwitchWindow)
    : _root(std::move(root)), _modalBlur(std::move(modalBlur)), _isSwitchWindow(isSwitchWindow) {
    SetTemplateName("RZModalItemHostingWindow");
}

Task<> RZModalItemHostingController::SetViewController(Ptr<RZUIViewController> presentedViewController,
                                                       Ref<RZUIViewController> itemViewController,
                                                       bool animated) {
    _presentedViewController = presentedViewController;
    const auto window = ActualView();
    const auto token = window->GetCancellationToken();
    // Outcome hands the exception back instead of throwing it, so the delegate is told and the
    // cleanup is done before anything leaves this method.
    const auto failure = co_await wait::Outcome(Appear(itemViewController, animated));
    if (TransitionDelegate) TransitionDelegate->PresentationTransitionDidEnd(true);
    // A running dismissal does its own cleanup, so this must not unload the same modal beside it.
    if (failure && !_isDismissing && window) TakeAway(itemViewController);
    if (failure && ExceptionHelper::IsFatalException(failure)) std::rethrow_exception(failure);
    token.ThrowIfCancellationRequested();
}

// A modal that could not appear must not lie over the screen unseen.
void RZModalItemHostingController::TakeAway(Ref<RZUIViewController> controller) {
    RemoveChild(controller);
    controller->UnloadView();
    UnloadView();
}

// Milliseconds for the record of a presentation.
class StepTimes {
public:
    // Records the time since the previous step, not since the start: steps added 30 ms and 250 ms
    // after construction are recorded as 30 and 220.
    void Add(std::string_view step) {
        const auto now = Clock::now();
        _record[step] = Milliseconds(now - _last);
        _last = now;
    }
    void Send(const RZUIViewController& controller, const RZUIView& view) {
        _record["ViewController"] = std::string(controller.GetType().FullName());
        _record["View"] = view.Name();
        _record["time"] = Milliseconds(Clock::now() - _start);
        ObservabilityKit::RecordLogger("View_Appear", _record);
    }

private:
    using Clock = std::chrono::steady_clock;
    static double Milliseconds(Clock::duration time) {
        return std::chrono::duration<double, std::milli>(time).count();
    }

    // Must stay declared before _last, which copies it: members are initialised in order of
    // declaration. The first step thus counts from construction.
    const Clock::time_point _start = Clock::now();
    Clock::time_point _last = _start;
    PropertyMap _record;
};

Task<> RZModalItemHostingController::Appear(Ref<RZUIViewController> controller, bool animated) {
    const auto token = ViewToken();
    const auto view = controller->View();
    StepTimes times;

    AddChild(controller);
    // The view itself goes under _root, outside the window's objects. The container stands in the
    // window for it, and the cancellation of the container's token unloads the modal's controller.
    _wrapContainer = ActualView()->CreateWrapContainer();
    view->GetSceneObject()->SetParent(_root, false);
    _wrapContainer->GetCancellationTokenSource().Token().Register(
        [controller = Ptr<RZUIViewController>(controller)] {
            if (controller) controller->UnloadView();
        });

    // Keeps the view unseen while its appearance begins, which may take a while. If that throws,
    // alpha stays 0, and TakeAway has to remove the modal.
    view->SetAlpha(0);
    if (TransitionDelegate) TransitionDelegate->PresentationTransitionWillBegin();
    co_await controller->BeginAppearanceTransition(true, animated, token);
    token.ThrowIfCancellationRequested();
    times.Add("Begin Transition");

    view->SetAlpha(1);
    // The effect lasts as long as _blur holds the handle, until DisposeBlur.
    _blur = _modalBlur->PlayBgEffectFor(view->GetSceneObject());
    if (animated) {
        // With _isSwitchWindow the screen below plays its leaving animation at the same time, and
        // the wait lasts until both are done.
        std::vector<Task<>> animations{PlayAppearanceSchemas(view, true)};
        if (_isSwitchWindow)
            animations.push_back(PlayAppearanceSchemas(_presentedViewController->View(), false));
        co_await wait::All(std::move(animations));
    }
    times.Add("View Animation Time");

    co_await controller->EndAppearanceTransition(token);
    token.ThrowIfCancellationRequested();
    times.Add("End Transition");
    // Reached only after a full appearance, so a failed or cancelled one sends no record.
    times.Send(*controller, *view);
}

Task<> RZModalItemHostingController::DismissChildController(Ref<RZUIViewController> controller, bool animated,
                                                            CancellationToken) {
    // The first call sees false and goes on. Later ones return at once, without waiting for the
    // first to finish. SetViewController reads the same flag.
    if (std::exchange(_isDismissing, true)) co_return;  // a second tap on "close"
    const auto view = controller->View();
    std::exception_ptr failure;
    {
        // Lasts for this block only. Since Outcome catches the failure, the touches are restored
        // as well before the unloading starts, if the view still exists.
        const BackButtonHold hold;
        view->SetBlockRaycast(false);
        failure = co_await wait::Outcome(Disappear(controller, animated));
        if (view) view->SetBlockRaycast(true);
    }
    // Whatever has happened, nothing of the modal stays.
    const auto attempt = [&failure](const auto& step) {
        // Keeps the first failure and drops later ones, so that one throwing step doesn't stop the
        // steps after it.
        try {
            step();
        } catch (...) {
            if (!failure) failure = std::current_exception();
        }
    };
    RemoveChild(controller);
    attempt([&] { controller->UnloadView(); });
    if (_wrapContainer) Destroy(_wrapContainer->GetSceneObject());
    // The window may have gone during the awaits above, together with the screen it lies on.
    if (IsViewLoaded()) {
        const auto leaving = co_await wait::Outcome(LeaveWindow(animated));
        if (!failure) failure = leaving;
        attempt([&] { UnloadView(); });
    }
    if (failure && ExceptionHelper::IsFatalException(failure)) std::rethrow_exception(failure);
}

Task<> RZModalItemHostingController::Disappear(Ref<RZUIViewController> controller, bool animated) {
    const auto token = ViewToken();
    const auto view = controller->View();
    if (TransitionDelegate) TransitionDelegate->DismissalTransitionWillBegin();
    // Set right after the call, so ViewDidUnload doesn't repeat it. If the transition below
    // throws, only this flag is set, and ViewDidUnload then sends just
    // DismissalTransitionDidEnd(false).
    _calledDismissalTransitionWillBegin = true;
    co_await controller->BeginAppearanceTransition(false, animated, token);
    token.ThrowIfCancellationRequested();

    if (animated) {
        std::vector<Task<>> animations{DisappearAnimated(view)};
        // The screen below comes back only if it isn't being dismissed itself.
        if (_isSwitchWindow && _presentedViewController && !_presentedViewController->IsBeingDismissed())
            animations.push_back(PlayAppearanceSchemas(_presentedViewController->View(), true));
        co_await wait::All(std::move(animations));
    }

    co_await controller->EndAppearanceTransition(token);
    token.ThrowIfCancellationRequested();
    if (TransitionDelegate) TransitionDelegate->DismissalTransitionDidEnd(true);
    _calledDismissalTransitionDidEnd = true;
}

// The blur goes as soon as the modal's own animation is over, even if the screen below is still
// coming back. Without animation it stays until ViewDidUnload.
Task<> RZModalItemHostingController::DisappearAnimated(Ptr<RZUIView> view) {
    co_await PlayAppearanceSchemas(view, false);
    DisposeBlur();
}

Task<> RZModalItemHostingController::LeaveWindow(bool animated) {
    const auto token = ViewToken();
    co_await BeginAppearanceTransition(false, animated, token);
    co_await EndAppearanceTransition(token);
}

// A window unloaded without a dismissal still gives the delegate both calls, the second with
// false. After a complete dismissal both flags are set and nothing is sent twice.
void RZModalItemHostingController::ViewDidUnload() {
    RZUIViewControllerOf::ViewDidUnload();
    if (TransitionDelegate && !_calledDismissalTransitionWillBegin)
        TransitionDelegate->DismissalTransitionWillBegin();
    if (TransitionDelegate && !_calledDismissalTransitionDidEnd)
        TransitionDelegate->DismissalTransitionDidEnd(false);
    DisposeBlur();
}

void RZModalItemHostingController::DisposeBlur() {
    // The member is cleared before Dispose, so a second call finds nothing to do. Both
    // DisappearAnimated and ViewDidUnload come here.
    if (const auto blur = std::exchange(_blur, nullptr)) blur->Dispose();
}

Task<> RZModalItemHostingController::PlayAppearanceSchemas(Ptr<RZUIView> controllerView, bool isAppearing) {
    // A screen hidden by an earlier run is still at alpha 0, and its animation would play unseen.
    controllerView->SetAlpha(1);
    const bool isCanceled =
        co_await wait::IgnoringCancellation(wait::All(StartTransitionSchemas(*controllerView, isAppearing)));
    // A cancelled run leaves alpha as it is. The view is checked again because it may have gone
    // during the animation.
    if (!isCanceled && controllerView && !isAppearing) controllerView->SetAlpha(0);
}

}  // namespace game::ui
