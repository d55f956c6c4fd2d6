/*
 * Runs the life of a single toast as a routine: announce itself, wait until no other toast is
 * shown, fade in, stay, fade out, complete. Cancel stops the routine and goes straight to
 * Complete, so both ways end with the same callback and the destruction of the scene object.
 */
#include "services/toast/ToastContents.h"

#include "platform/task/Time.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/text/Number.h"

namespace game::services {

static const Template<ToastContents> s_toastContents{"ToastNotifier/ToastContents"};

void ToastContents::OnCreated() {
    _canvasGroup = GetSceneObject()->GetOrAddComponent<CanvasGroup>();
    // Keeps the toast invisible while it waits for its turn.
    _canvasGroup->SetAlpha(0);
    _canvasGroup->SetInteractable(false);
    _canvasGroup->SetBlocksTouches(false);
    SetGravity(Gravities::Bottom, {});
}

std::string ToastContents::ToastId() const { return ToText(GetSceneObject()->GetInstanceId()); }

void ToastContents::SetGravity(Gravities gravity, Vector2 offset) {
    if (_isShown) return;
    // Must follow the order of Gravities, whose value is the index; the check below keeps other
    // values from reading past the end. Top gives (0.5, 1) for anchors and pivot alike, so the
    // toast's upper edge meets that of the area.
    constexpr Vector2 c_places[] = {{0.5f, 0}, {0.5f, 0.5f}, {0, 0.5f}, {1, 0.5f}, {0.5f, 1}};
    if (!EnumOf<Gravities>().Find(static_cast<int64_t>(gravity)))
        throw ArgumentOutOfRangeException("gravity");
    const auto place = c_places[static_cast<int>(gravity)];
    _gravityContents->SetAnchors(place, place);
    _gravityContents->SetPivot(place);
    _gravityContents->SetAnchoredPosition(offset);
}

void ToastContents::Show() {
    // The request flag is never taken back, so a toast can be shown only once.
    if (!IsAlive() || std::exchange(_isShowRequest, true)) return;
    _cycle = Routine::Start(Ptr<Component>(this),
                            [this](CancellationToken token) { return ShowCycle(std::move(token)); });
}

Task<> ToastContents::ShowCycle(CancellationToken token) {
    if (OnShown) OnShown();
    if (OnPendingShown) co_await wait::While(OnPendingShown, LoopTiming::Update, token);
    // Set right after the wait, with no pause between, so the next waiting toast that checks
    // already finds the screen taken.
    _isShown = true;
    co_await Fade(0, 1, token);
    co_await wait::Seconds(Duration, false, LoopTiming::Update, token);
    co_await Fade(1, 0, token);
    Complete();
}

Task<> ToastContents::Fade(float from, float to, CancellationToken token) {
    // With a fade time of zero the body never runs, so nothing is divided by zero.
    for (float elapsed = 0; elapsed < _fadeTime; elapsed += Time::Delta()) {
        // With 0.1 of 0.5 seconds gone, fading in gives 0.2 and fading out 0.8.
        _canvasGroup->SetAlpha(from + (to - from) * elapsed / _fadeTime);
        co_await wait::Yield(LoopTiming::Update, token);
    }
}

void ToastContents::Complete() {
    _isShown = false;
    // Emptied before the call, so the callback runs at most once.
    if (const auto completed = std::exchange(OnShowCompletion, nullptr)) completed();
    Destroy(GetSceneObject());
}

void ToastContents::Cancel() {
    if (!IsAlive()) return;
    // Stops the cycle first, so that it can't go on with an object that Complete has destroyed.
    _cycle.Stop();
    Complete();
}

}  // namespace game::services
