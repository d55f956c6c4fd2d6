/*
 * Keeps pages in a stack, the last child on top, and moves between them with appearance calls,
 * animations and blocked input. Pushes and pops change the stack before the transition starts, so
 * TopViewController already names the coming page while the old one is leaving. Transition runs
 * Disappear and Appear together under one Busy guard, and Leave then unloads a page that was taken
 * off. When the navigation itself comes or goes, it passes the appearance calls on to its top
 * page.
 */
#include "ui/viewkit/PageNavigationController.h"

#include <chrono>

#include "framework/core/CodeBlockObserver.h"
#include "framework/scenes/BackButton.h"
#include "ui/viewkit/RZModalPresentation.h"
#include "ui/viewkit/ViewTransition.h"

namespace game::ui {

// ---- Pages

Ptr<RZUIViewController> PageNavigationController::TopViewController() const {
    return ChildViewControllers().empty() ? nullptr : ChildViewControllers().back();
}

// The reference is taken before RemoveChild, so the page outlives its removal. The stack must not
// be empty; the callers check its size first.
Ref<RZUIViewController> PageNavigationController::TakeTop() {
    const auto top = Ref<RZUIViewController>::Share(TopViewController());
    RemoveChild(top);
    return top;
}

void PageNavigationController::Adopt(RZUIView& view) {
    view.GetSceneObject()->SetParent(View()->GetSceneObject(), false);
}

// Shows the page at once, without a transition or appearance calls. A page that was on top stays
// in the stack, hidden.
void PageNavigationController::SetViewController(Ref<RZUIViewController> root) {
    if (const auto covered = TopViewController()) covered->View()->SetHidden(true);
    AddChild(root);
    Adopt(*root->View());
    root->View()->SetHidden(false);
}

Task<> PageNavigationController::Push(Ref<RZUIViewController> controller, bool animated) {
    // Read before AddChild, which makes the new page the top. For the first page it is null, and
    // Transition then only lets the new one appear.
    const auto source = Ref<RZUIViewController>::Share(TopViewController());
    AddChild(controller);
    return Transition(source, controller, animated);
}

Task<> PageNavigationController::Pop(bool animated) {
    // The last page left is not popped.
    if (ChildViewControllers().size() < 2) return {};
    const auto source = TakeTop();
    return Leave(source, Ref<RZUIViewController>::Share(TopViewController()), animated);
}

Task<> PageNavigationController::PopRoot(bool animated) {
    if (ChildViewControllers().size() < 3) return Pop(true);
    // With pages A, B, C and D, D is the one that leaves, C and B are unloaded without a
    // transition, and A appears.
    const auto source = TakeTop();
    while (ChildViewControllers().size() > 1) TakeTop()->UnloadView();
    return Leave(source, Ref<RZUIViewController>::Share(TopViewController()), animated);
}

Task<> PageNavigationController::PopToRootAndPush(Ref<RZUIViewController> controller, bool animated,
                                                  std::function<void()> completion) {
    if (ChildViewControllers().size() < 2) {
        co_await Push(controller, animated);
    } else {
        // From A, B, C a new page N gives A, N: C leaves, B is unloaded at once, and A stays
        // beneath without appearing.
        const auto source = TakeTop();
        while (ChildViewControllers().size() > 1) TakeTop()->UnloadView();
        AddChild(controller);
        co_await Leave(source, controller, animated);
    }
    // Not reached when the transition fails, as the exception passes it by.
    if (completion) completion();
}

Task<> PageNavigationController::PresentChildController(Ref<RZUIViewController> controller, bool animated) {
    return Push(controller, animated);
}

Task<> PageNavigationController::DismissChildController(Ref<RZUIViewController> controller, bool animated,
                                                        CancellationToken) {
    // Only the top page can be dismissed; for another one nothing happens.
    return controller == TopViewController() ? Pop(animated) : Task<>();
}

void PageNavigationController::DismissModalAll() {
    // Collected first, so that the walk over the children is over before anything is destroyed.
    // Children without a hosting window give null entries, which are skipped below.
    std::vector<Ptr<RZUIModalItemHostingWindow>> windows;
    if (const auto top = TopViewController())
        windows.push_back(
            top->View()->GetSceneObject()->GetComponentInChildren<RZUIModalItemHostingWindow>(true));
    if (IsViewLoaded()) {  // others lie over the navigation itself
        for (const auto& child : View()->GetSceneObject()->Children())
            windows.push_back(child->GetComponent<RZUIModalItemHostingWindow>());
    }
    for (const auto& window : windows) {
        if (window) Destroy(window->GetSceneObject());
    }
}

// ---- Transitions

// Keeps the player's hands off.
class PageNavigationController::Busy {
public:
    Busy(PageNavigationController& navigation, bool animated) : _navigation(navigation), _animated(animated) {
        // Counts animated transitions only. Two that overlap count 1, 2, 1, 0: the first turns
        // input off, and it comes back at 0.
        if (_animated && _navigation._animatedTransitions++ == 0)
            _navigation.View()->SetUserInteraction(false);
    }
    // A copy would count down a second time.
    Busy(const Busy&) = delete;
    ~Busy() {
        // The count goes down before the view is checked; otherwise a transition that ends after
        // unloading would leave it too high.
        if (!_animated || --_navigation._animatedTransitions > 0 || !_navigation.IsViewLoaded()) return;
        RunHook([this] { _navigation.View()->SetUserInteraction(true); });
    }

private:
    PageNavigationController& _navigation;
    bool _animated;
    BackButtonHold _backButton;
};

Task<> PageNavigationController::Transition(Ref<RZUIViewController> source,
                                            Ref<RZUIViewController> destination, bool animated) {
    // Lives in the coroutine until both pages are done, also when one of them throws.
    const Busy busy(*this, animated);
    std::vector<Task<>> tasks;
    if (source) tasks.push_back(Disappear(source, animated));
    if (destination) tasks.push_back(Appear(destination, animated));
    co_await wait::All(std::move(tasks));
}

// A page that has left the stack goes for good, even if its farewell has failed.
Task<> PageNavigationController::Leave(Ref<RZUIViewController> source, Ref<RZUIViewController> destination,
                                       bool animated) {
    // Outcome holds an exception back, so the page is unloaded before the failure goes on to the
    // caller.
    const auto failure = co_await wait::Outcome(Transition(source, destination, animated));
    source->UnloadView();
    if (failure) std::rethrow_exception(failure);
}

Task<> PageNavigationController::SayGoodbye(Ref<RZUIViewController> source, Ptr<RZUIView> view,
                                            bool animated) {
    co_await source->BeginAppearanceTransition(false, animated);
    if (animated) co_await PlaySchemas(view, false, view->GetCancellationToken());
    co_await source->EndAppearanceTransition();
}

static void RecordTime(const char* event, const RZUIViewController& page, const std::string& view,
                       std::chrono::steady_clock::time_point start) {
    // A steady clock, so a change of the system time does not distort the result, given in
    // fractional milliseconds.
    const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
    ObservabilityKit::RecordLogger(
        event,
        {{"ViewController", std::string(page.GetType().FullName())}, {"View", view}, {"time", time.count()}});
}

Task<> PageNavigationController::Disappear(Ref<RZUIViewController> source, bool animated) {
    const auto start = std::chrono::steady_clock::now();
    const auto view = source->View();
    view->SetHidden(false);
    const auto failure = co_await wait::Outcome(SayGoodbye(source, view, animated));
    // After the wait the view may be gone, or the page may be on top again; hiding it then would
    // blank the page in use.
    if (view && source != TopViewController()) {  // out of sight in any case, unless it is wanted again
        Adopt(*view);
        view->SetHidden(true);
    }
    if (failure) std::rethrow_exception(failure);
    RecordTime("View_Disappear", *source, view->Name(), start);
}

Task<> PageNavigationController::Appear(Ref<RZUIViewController> destination, bool animated) {
    const auto start = std::chrono::steady_clock::now();
    const auto view = destination->View();
    view->SetHidden(false);
    // Active but transparent while the page prepares; the alpha returns before the animation
    // starts.
    view->SetAlpha(0);
    Adopt(*view);
    const auto failure = co_await wait::Outcome(destination->BeginAppearanceTransition(true, animated));
    if (view) view->SetAlpha(1);  // also a page that could not prepare can be left again
    if (failure) std::rethrow_exception(failure);
    if (animated) co_await PlaySchemas(view, true, view->GetCancellationToken());
    co_await destination->EndAppearanceTransition();
    RecordTime("View_Appear", *destination, view->Name(), start);
}

Task<> PageNavigationController::PlaySchemas(Ptr<RZUIView> view, bool isAppearing, CancellationToken token) {
    // A missing or inactive view is not animated; the caller goes straight on to the end of its
    // transition.
    if (!view || !view->GetSceneObject()->IsActiveInHierarchy()) return {};
    return View()->GetAppTask().WhenAll(StartTransitionSchemas(*view, isAppearing), std::move(token));
}

// ---- The navigation itself comes and goes

Task<> PageNavigationController::ViewWillAppear(bool animated) {
    const auto top = Ref<RZUIViewController>::Share(TopViewController());
    if (!top) co_return;
    // An appearance is begun, played and ended here, whereas a disappearance is split:
    // ViewWillDisappear begins it and ViewDidDisappear ends it.
    co_await top->BeginAppearanceTransition(true, animated);
    if (animated) co_await PlaySchemas(top->View(), true, {});
    co_await top->EndAppearanceTransition();
}

Task<> PageNavigationController::ViewWillDisappear(bool animated) {
    if (const auto top = TopViewController()) return top->BeginAppearanceTransition(false, animated);
    Log::Warning("TopViewController is null. ViewWillDisappear is called.");
    return {};
}

Task<> PageNavigationController::ViewDidDisappear() {
    if (const auto top = TopViewController()) return top->EndAppearanceTransition();
    Log::Warning("TopViewController is null. ViewDidDisappear is called.");
    return {};
}

}  // namespace game::ui
