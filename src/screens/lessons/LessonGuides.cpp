/*
 * Shows the text windows and the moving hand that guide a player during a fight. The window and
 * the hand are remembered through weak pointers, so a newer guide can remove an older one without
 * owning it. The attention flag decides who may show: a wait with the hand first lets the current
 * holder finish, while a window that follows something is left out as long as somebody holds it. A
 * guide goes when both its cause has ended and its reading time is over, so its removal often
 * outlasts the call that showed it.
 */
#include "screens/lessons/LessonGuides.h"

#include <algorithm>
#include <cmath>

#include "framework/async/AsyncFlow.h"
#include "framework/core/TimeEx.h"
#include "platform/camera/Camera.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"
#include "platform/ui/Canvas.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::screens {

// The line stands at right angles to the way from a to b, centred on the point at the given share.
// With a = (0, 0), b = (100, 0), rate 0.25 and length 40, the middle is (25, 0) and the ends are
// (25, -20) and (25, 20). The rate must lie strictly between 0 and 1: beyond b both directions
// point the same way and the ends fall together.
Line Line::Across(Vector2 a, Vector2 b, float rate, float length) {
    const Vector2 middle = a + (b - a) * rate;
    const Vector2 ahead = (middle - a).Normalized(), back = (middle - b).Normalized();
    const float half = length * 0.5f;
    return {middle + Vector2{ahead.y, -ahead.x} * half, middle + Vector2{back.y, -back.x} * half};
}

// Places

static Ptr<Canvas> CanvasOf(const ui::RZUICanvas& canvas) {
    return canvas.GetSceneObject()->GetComponentInParent<Canvas>();
}

// Without a camera, or when the screen point can't be converted, the result is the zero vector,
// which callers can't tell from a real position there.
Vector2 LessonGuides::ConvertUIPosition(const Vector3& worldPosition) const {
    const auto camera = Camera::Main();
    if (!camera) return {};
    const auto point = camera->WorldToScreenPoint(worldPosition);
    const auto canvas = CanvasOf(*_systemCanvas);
    return RectangleOf(*canvas->GetSceneObject())
        ->ScreenToLocalPoint({point.x, point.y}, canvas->GetCamera())
        .value_or(Vector2());
}
// Words stay above the buttons, whatever they tell of.
Vector2 LessonGuides::AboveButtons(Vector2 place) const {
    // With a canvas 1000 high the limit is -200: a place at y = -350 is raised to -200, one at y =
    // 100 stays. The x is kept.
    return {place.x, std::max(place.y, IconDownReferencePointY())};
}
float LessonGuides::IconDownReferencePointY() const {
    return RectangleOf(*CanvasOf(*_systemCanvas)->GetSceneObject())->Area().height * -0.2f;
}

// Windows

AutoReleaseHandle LessonGuides::TakeAttention() {
    // This is a flag, not a count. Whoever takes it should first see that nobody holds it, as
    // WaitWithHand does, or the first release would end the second holder's turn too.
    CloseWindow();
    if (const auto hand = _hand.lock()) hand->Dispose();
    _hasAttention = true;
    return OnRelease([self = Ptr<LessonGuides>(this)] {
        if (self) self->_hasAttention = false;
    });
}

// The condition is constantly true because the caller is expected to hold the attention himself;
// the test in ShowWindowWhile would leave his own window out.
Task<ui::TutorialGuideHandlerRef> LessonGuides::ShowWindow(std::string name, Vector2 place,
                                                           CancellationToken token) {
    return Show(
        std::move(name), place, [] { return true; }, std::move(token));
}

Task<ui::TutorialGuideHandlerRef> LessonGuides::Show(std::string name, Vector2 place,
                                                     std::function<bool()> isWanted,
                                                     CancellationToken token) {
    // Asked before anything is closed, so a window that isn't wanted doesn't remove the one on
    // screen.
    if (!isWanted()) co_return nullptr;
    CloseWindow();
    place = AboveButtons(place);
    auto window = co_await _guideIconProvider->Appear(Folder + name, {.Offset = {place.x, place.y, 0}},
                                                      std::move(token));
    // Somebody may have taken the attention while the window was loading. TakeAttention couldn't
    // close this one, as _window didn't know it yet, so it goes here.
    if (!isWanted()) {
        if (window) window->Dispose();
        co_return nullptr;
    }
    CloseWindow();  // another one that has come meanwhile
    _window = window;
    co_return window;
}

void LessonGuides::CloseWindow() {
    if (const auto window = _window.lock()) window->Dispose();
    _window.reset();
}

Task<> LessonGuides::ShowWindowWhile(std::string windowName, std::function<std::optional<Vector3>()> place,
                                     CancellationToken token) {
    // An empty place ends the following; if it is empty from the start, no window is loaded at
    // all.
    auto at = place();
    if (!at) co_return;
    const auto window = co_await Show(
        windowName, ConvertUIPosition(*at), [this] { return !_hasAttention; }, token);
    if (!window) co_return;
    // Bound to the scope, so the window also goes when a wait below is cancelled.
    const auto closing = OnRelease([window] { window->Dispose(); });
    float remaining = WindowDelayTime;
    while ((at = place())) {
        Place(*window, AboveButtons(ConvertUIPosition(*at)));
        remaining -= TimeEx::GameDeltaTime();
        co_await wait::Yield(LoopTiming::Update, token);
    }
    // The last position is held for what is left of the reading time. If the place vanished after
    // 0.5 seconds, the window stays another 1.5; after 3 seconds it closes at once.
    if (remaining > 0) co_await wait::Seconds(remaining, false, LoopTiming::Update, token);
}

// The hand

Task<> LessonGuides::WaitForSwipe(std::string windowName, Vector2 player, Vector2 target,
                                  CancellationToken token) {
    // The swipe keeps the direction and length of the way from player to target but is moved to
    // the thumb. With player (100, 0), target (300, 200) and the thumb at y = -200, it runs from
    // (-100, -300) to (100, -100).
    const Vector2 half = (target - player) * 0.5f;
    const Vector2 centre{0, IconDownReferencePointY()};
    const Line way{centre - half, centre + half};
    return WaitWithHand(
        std::move(windowName), target, way.from,
        [this, way](Hand hand, CancellationToken moving) { return SwipeForEver(hand, way, moving); },
        std::move(token));
}

Task<> LessonGuides::WaitForFirstTap(Vector2 windowPlace, Vector2 player, std::function<void()> onShown,
                                     CancellationToken token) {
    // The hand appears at the player, but its movement circles around a point 400 units lower.
    const Vector2 centre = player + Vector2{0, -400};
    return WaitWithHand(
        "Virtual_Pad_Window_01", windowPlace, player,
        [this, centre](Hand hand, CancellationToken moving) { return CircleForEver(hand, centre, moving); },
        std::move(token), std::move(onShown));
}

// Outcome takes a failure or cancellation as a value, so the handle is disposed even when the wait
// is broken off.
static Task<> DisposeAfter(AutoReleaseHandle handle, Task<> waited) {
    co_await wait::Outcome(std::move(waited));
    handle->Dispose();
}

Task<> LessonGuides::WaitWithHand(std::string windowName, Vector2 windowPlace, Vector2 handPlace,
                                  Movement move, CancellationToken token, std::function<void()> onShown) {
    while (_hasAttention) co_await wait::Yield(LoopTiming::Update, token);
    // No suspension lies between the end of the loop and this line, so two waiting lessons can't
    // both get the attention.
    auto attention = TakeAttention();
    const AutoReleaseHandle window = co_await ShowWindow(std::move(windowName), windowPlace, token);
    const auto hand = co_await _guideIconProvider->AppearVirtualPadIcon(
        std::string(Folder) + "Virtual_Pad_Icon", {.Offset = {handPlace.x, handPlace.y, 0}}, token);
    // The movements run for ever, so they need a source of their own that ends them with the hand.
    // It is cancelled before the hand is disposed, so that no further step moves a hand that is
    // gone.
    const CancellationTokenSource moving;
    _hand = hand;
    const auto dropHand = OnRelease([hand, moving]() mutable {
        moving.Cancel();
        if (hand) hand->Dispose();
    });
    if (hand) AsyncFlow::Run(move(hand, moving.Token()));
    if (onShown) onShown();

    // The times count from here on.
    const auto read = [&](float seconds) { return wait::Seconds(seconds, false, LoopTiming::Update, token); };
    // Both times start before the tap is awaited. After a tap at 0.3 seconds the window stays
    // another 1.7 and the hand 0.7; after a tap at 5 seconds both go at once.
    auto windowRead = read(WindowDelayTime), handRead = read(TapIconDelayTime);
    // The outcome is kept, not thrown, so that the release below also runs after a cancellation.
    // It is thrown again at the end.
    const auto outcome = co_await wait::Outcome(WaitTapFromTapProcess(token));
    // Released before the window and hand have gone: the next lesson may start now, and its
    // TakeAttention clears what is still shown.
    attention = nullptr;
    if (window) AsyncFlow::Run(DisposeAfter(window, std::move(windowRead)));
    AsyncFlow::Run(DisposeAfter(dropHand, std::move(handRead)));
    if (outcome) std::rethrow_exception(outcome);
}

Task<> LessonGuides::WaitTapFromTapProcess(CancellationToken token) {
    const CompletionSource<> tapped;
    // The listener is in place before the pad is reset, so a press right after the reset isn't
    // missed. Further presses find the result already set and change nothing.
    auto listening = _virtualPad->EventAction().Subscribe([tapped](const battle::VirtualPadEventData& event) {
        if (event.State == battle::VirtualPadState::Down) tapped.TrySetResult();
    });
    const auto end = OnRelease([&listening] { listening.Dispose(); });
    _virtualPad->Reset();
    co_await wait::WithToken(tapped.Task(), token);
}

Task<> LessonGuides::SwipeForEver(Hand hand, Line way, CancellationToken token) {
    while (true) {
        hand->ResetTapSetAnimationLoop();
        // The way takes one second. The last step may fall short of the end (steps of 0.3 stop at
        // 0.9), so the hand is put on the end explicitly afterwards.
        for (float time = 0; time <= 1; time += TimeEx::GameDeltaTime()) {
            Place(*hand, way.from + (way.to - way.from) * std::min(time, 1.0f));
            co_await wait::Yield(LoopTiming::Update, token);
        }
        Place(*hand, way.to);
        hand->PlayBlinking();
        co_await wait::Seconds(2.08f, false, LoopTiming::Update, token);
        hand->PlayFadeOut();
        co_await wait::Seconds(0.5f, false, LoopTiming::Update, token);
    }
}

// An eight that lies on its side.
Task<> LessonGuides::CircleForEver(Hand hand, Vector2 centre, CancellationToken token) {
    constexpr float c_speed = 2;
    constexpr Vector2 c_radius{220, 100};
    for (float time = 0;; time += TimeEx::GameDeltaTime() * c_speed) {
        // The height swings twice while the width swings once, which crosses the centre in the
        // middle. At time π/4 the offset is about (156, 100), at π/2 it is (220, 0), at 3π/4 about
        // (156, -100). At speed 2 a round takes about 3.1 seconds.
        Place(*hand, centre + Vector2{std::sin(time) * c_radius.x, std::sin(2 * time) * c_radius.y});
        co_await wait::Yield(LoopTiming::Update, token);
    }
}

}  // namespace game::screens
