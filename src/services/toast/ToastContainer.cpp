/*
 * Creates toasts and keeps the one container that holds them, made on demand and shared through
 * CurrentToasts. MakeText finds or makes the container, creates the toast and has AddToast wire
 * its callbacks, through which the toast enters the list, waits for the others and leaves it
 * again. When an update finds the list empty, the container clears the shared pointer and destroys
 * itself.
 */
#include "services/toast/ToastContainer.h"

#include <algorithm>

#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "platform/window/Screen.h"

namespace game::services {

static const Template<ToastContainer> s_toastContainer{"ToastNotifier/ToastContainer"};

namespace {

constexpr int c_inFrontOfAll = 30'000;

Ptr<ToastContainer>& CurrentToasts() {
    static Ptr<ToastContainer> container;
    return container;
}

// A square screen counts as portrait.
bool IsLandscapeScreen() { return Screen::Width() > Screen::Height(); }

Ptr<ToastContainer> FindOrMakeContainer() {
    auto& container = CurrentToasts();
    if (container) return container;
    container = Instantiate<ToastContainer>("ToastNotifier/ToastContainer");
    container->GetSceneObject()->SetName("ToastContainer");
    EngineScene::KeepAcrossLoads(*container->GetSceneObject());
    // Clears the shared pointer, so that the next MakeText makes a new container instead of using
    // the one being destroyed.
    container->OnCompleted = [] { CurrentToasts() = nullptr; };
    return container;
}

}  // namespace

void ToastContainer::OnCreated() {
    const auto canvas = GetSceneObject()->GetOrAddComponent<Canvas>();
    canvas->SetKind(CanvasKind::Overlay);
    canvas->SetSortingOrder(c_inFrontOfAll);
    GetSceneObject()->GetOrAddComponent<CanvasScaler>();
    // Has to follow the adding of the CanvasScaler, which SafeAreaChanged fetches and uses without
    // a test.
    SafeAreaChanged(Screen::SafeArea(), IsLandscapeScreen());
}

void ToastContainer::SafeAreaChanged(const Rect& safeArea, bool isLandscape) {
    _isLandscape = isLandscape;
    const auto size = Screen::Size();
    // Anchors are fractions of the screen. On a 2000 by 1000 screen, a safe area at x 100 that is
    // 1800 wide and full height gives (0.05, 0) to (0.95, 1). The zero position and size delta
    // below make the rectangle fill just that.
    _areaContents->SetAnchors(
        {safeArea.x / size.x, safeArea.y / size.y},
        {(safeArea.x + safeArea.width) / size.x, (safeArea.y + safeArea.height) / size.y});
    _areaContents->SetAnchoredPosition({});
    _areaContents->SetSizeDelta({});
    GetComponent<CanvasScaler>()->SetReferenceResolution(isLandscape ? Vector2{1334, 960}
                                                                     : Vector2{960, 1334});
}

void ToastContainer::AddToast(const Ptr<ToastContents>& toast) {
    if (!toast) return;
    const Ptr<ToastContainer> self(this);
    // A toast joins the list when its show cycle starts, not when it is added. Waiting ones are
    // listed too and so keep the container alive.
    toast->OnShown = [self, toast] { self->_toasts.push_back(toast); };
    toast->OnShowCompletion = [self, toast] {
        if (self) std::erase(self->_toasts, toast);
    };
    toast->OnPendingShown = [self, toast] {
        // Only toasts that are on the screen block; those that wait don't hold each other up.
        return std::ranges::any_of(self->_toasts,
                                   [&](const auto& other) { return other != toast && other->IsShown(); });
    };
    toast->GetSceneObject()->SetParent(_areaContents->GetSceneObject(), false);
}

void ToastContainer::OnUpdate() {
    if (IsLandscapeScreen() != _isLandscape) SafeAreaChanged(Screen::SafeArea(), IsLandscapeScreen());
    if (!_toasts.empty()) return;
    if (OnCompleted) OnCompleted();
    Destroy(GetSceneObject());
}

Ptr<IToast> Toast::MakeText(std::string_view message, float duration) {
    const auto container = FindOrMakeContainer();
    const auto toast = Instantiate<ToastContents>("ToastNotifier/ToastContents", container->GetSceneObject());
    toast->GetSceneObject()->SetName("Toast");
    toast->SetMessage(std::string(message));
    // Can be set after creation because the toast reads it only once it has faded in.
    toast->Duration = duration;
    container->AddToast(toast);
    return toast;
}

void Toast::CancelAll() {
    if (!CurrentToasts()) return;
    // A copy, as cancelling erases from the list that Toasts() refers to. Toasts that were made
    // but never shown aren't in it.
    const auto toasts = CurrentToasts()->Toasts();  // each one leaves the list
    for (const auto& toast : toasts) toast->Cancel();
}

}  // namespace game::services
