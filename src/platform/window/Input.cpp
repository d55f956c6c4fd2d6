#include "platform/window/Input.h"

#include <algorithm>
#include <array>
#include <bitset>

#include "platform/collection/ScratchList.h"
#include "platform/task/FrameLoop.h"

namespace platform {

namespace {

constexpr int c_inputOrder = -1000;  // before everything else that a frame does
constexpr size_t c_keyCount = size_t(Key::Count);

enum class EventKind {
    TouchDown,
    TouchMove,
    TouchUp,
    TouchCancel,
    MouseMove,
    MouseDown,
    MouseUp,
    MouseCancel,
    Scroll,
    KeyDown,
    KeyRepeat,
    KeyUp,
    KeyCancel,
    Type,
    Compose
};

struct InputEvent {
    EventKind kind;
    int id = 0;  // finger or key
    Vector2 position;
    std::string text;

    // Events of one device keep their order: what is typed after a key comes after it.
    int Device() const {
        if (kind <= EventKind::TouchCancel) return 1000 + id;
        if (kind <= EventKind::MouseCancel) return 1;
        return kind == EventKind::Scroll ? 2 : 3;
    }
    // Where it went down or up is seen for a frame: what comes behind that waits for the next one.
    int Button() const {
        return kind >= EventKind::KeyDown && kind <= EventKind::KeyCancel ? 100 + id : Device();
    }
    bool IsSwitch() const {
        return kind == EventKind::TouchDown || kind == EventKind::TouchUp || kind == EventKind::TouchCancel ||
               (kind >= EventKind::MouseDown && kind <= EventKind::MouseCancel) ||
               kind == EventKind::KeyDown || kind == EventKind::KeyUp || kind == EventKind::KeyCancel;
    }
};

struct InputState {
    std::vector<InputEvent> events;
    std::vector<Touch> touches;
    Vector2 mouse;
    Vector2 scroll;
    bool isMouseHovering = true;
    bool isMouseHeld = false, isMousePressed = false, isMouseReleased = false, isMouseCanceled = false;
    std::bitset<c_keyCount> held, pressed, released;
    std::string typed, composed;
    int simulating = -1;  // the finger that moves the mouse
};

InputState& Now() {
    static InputState state;
    static const int step = FrameLoop::AddStep(LoopTiming::Initialization, c_inputOrder, Input::BeginFrame);
    (void)step;
    return state;
}

void PressMouse(InputState& now, bool isDown) {
    if (now.isMouseHeld == isDown) return;
    now.isMouseHeld = isDown;
    (isDown ? now.isMousePressed : now.isMouseReleased) = true;
}

void ApplyTouch(InputState& now, const InputEvent& event) {
    const auto touch = std::ranges::find(now.touches, event.id, &Touch::fingerId);
    if (event.kind == EventKind::TouchDown) {
        if (touch != now.touches.end()) return;
        now.touches.push_back({event.id, event.position, {}, TouchPhase::Began});
        if (now.simulating >= 0) return;
        now.simulating = event.id;
        now.isMouseHovering = false;
        now.mouse = event.position;
        return PressMouse(now, true);
    }
    if (touch == now.touches.end()) return;
    if (event.kind != EventKind::TouchCancel) {
        touch->delta += event.position - touch->position;
        touch->position = event.position;
    }
    if (event.kind == EventKind::TouchUp) touch->phase = TouchPhase::Ended;
    if (event.kind == EventKind::TouchCancel) touch->phase = TouchPhase::Canceled;
    if (event.kind == EventKind::TouchMove && touch->phase == TouchPhase::Stationary)
        touch->phase = TouchPhase::Moved;
    if (event.id != now.simulating) return;
    now.mouse = touch->position;
    if (event.kind == EventKind::TouchMove) return;
    now.simulating = -1;
    now.isMouseCanceled = event.kind == EventKind::TouchCancel;
    PressMouse(now, false);
}

void Apply(InputState& now, InputEvent& event) {
    const auto key = size_t(event.id);
    switch (event.kind) {
        case EventKind::MouseMove:
        case EventKind::MouseDown:
        case EventKind::MouseUp:
            now.mouse = event.position;
            now.isMouseHovering = true;
            if (event.kind != EventKind::MouseMove) PressMouse(now, event.kind == EventKind::MouseDown);
            break;
        case EventKind::MouseCancel:
            if (now.simulating >= 0) break;
            now.isMouseCanceled = now.isMouseHeld;
            PressMouse(now, false);
            break;
        case EventKind::Scroll:
            now.scroll += event.position;
            break;
        case EventKind::KeyDown:
            now.held.set(key);
            now.pressed.set(key);
            break;
        case EventKind::KeyRepeat:
            if (now.held.test(key)) now.pressed.set(key);
            break;
        case EventKind::KeyUp:
            if (now.held.test(key)) now.released.set(key);
            [[fallthrough]];
        case EventKind::KeyCancel:
            now.held.reset(key);
            break;
        case EventKind::Type:
            now.typed += event.text;
            now.composed.clear();
            break;
        case EventKind::Compose:
            now.composed = std::move(event.text);
            break;
        default:
            ApplyTouch(now, event);
    }
}

void Send(InputEvent event) { Now().events.push_back(std::move(event)); }

}  // namespace

void Input::BeginFrame() {
    InputState& now = Now();
    std::erase_if(now.touches, [](const Touch& touch) { return touch.phase >= TouchPhase::Ended; });
    for (Touch& touch : now.touches) {
        touch.phase = TouchPhase::Stationary;
        touch.delta = {};
    }
    now.isMousePressed = now.isMouseReleased = now.isMouseCanceled = false;
    now.scroll = {};
    now.pressed.reset();
    now.released.reset();
    now.typed.clear();

    ScratchList<int> switched;  // buttons that went down or up in this frame
    ScratchList<InputEvent> events;
    events.swap(now.events);
    for (InputEvent& event : events) {
        const auto isSame = [&](const InputEvent& other) { return other.Device() == event.Device(); };
        const bool isSwitched = std::ranges::find(switched, event.Button()) != switched.end();
        const bool isBehindKey = event.kind == EventKind::Type && now.pressed.any();
        if (isSwitched || isBehindKey || std::ranges::any_of(now.events, isSame)) {
            now.events.push_back(std::move(event));
            continue;
        }
        if (event.IsSwitch()) switched.push_back(event.Button());
        Apply(now, event);
    }
}

const std::vector<Touch>& Input::Touches() { return Now().touches; }
Vector2 Input::MousePosition() { return Now().mouse; }
bool Input::IsMouseHovering() { return Now().isMouseHovering; }
bool Input::IsMouseHeld() { return Now().isMouseHeld; }
bool Input::IsMousePressed() { return Now().isMousePressed; }
bool Input::IsMouseReleased() { return Now().isMouseReleased; }
bool Input::IsMouseCanceled() { return Now().isMouseCanceled; }
Vector2 Input::ScrollDelta() { return Now().scroll; }
bool Input::IsKeyHeld(Key key) { return Now().held.test(size_t(key)); }
bool Input::IsKeyPressed(Key key) { return Now().pressed.test(size_t(key)); }
bool Input::IsKeyReleased(Key key) { return Now().released.test(size_t(key)); }
std::string_view Input::TypedText() { return Now().typed; }
std::string_view Input::ComposedText() { return Now().composed; }

void Input::TouchDown(int fingerId, Vector2 position) {
    Send({EventKind::TouchDown, fingerId, position, {}});
}
void Input::TouchMove(int fingerId, Vector2 position) {
    Send({EventKind::TouchMove, fingerId, position, {}});
}
void Input::TouchUp(int fingerId, Vector2 position) { Send({EventKind::TouchUp, fingerId, position, {}}); }
void Input::TouchCancel(int fingerId) { Send({EventKind::TouchCancel, fingerId, {}, {}}); }
void Input::MouseMove(Vector2 position) { Send({EventKind::MouseMove, 0, position, {}}); }
void Input::MouseDown(Vector2 position) { Send({EventKind::MouseDown, 0, position, {}}); }
void Input::MouseUp(Vector2 position) { Send({EventKind::MouseUp, 0, position, {}}); }
void Input::Scroll(Vector2 turns) { Send({EventKind::Scroll, 0, turns, {}}); }
void Input::KeyDown(Key key, bool isRepeated) {
    Send({isRepeated ? EventKind::KeyRepeat : EventKind::KeyDown, int(key), {}, {}});
}
void Input::KeyUp(Key key) { Send({EventKind::KeyUp, int(key), {}, {}}); }
void Input::Type(std::string text) { Send({EventKind::Type, 0, {}, std::move(text)}); }
void Input::Compose(std::string text) { Send({EventKind::Compose, 0, {}, std::move(text)}); }

void Input::ReleaseAll() {
    InputState& now = Now();
    // The window system lets the keys go before it says why.
    for (InputEvent& event : now.events) {
        if (event.kind == EventKind::KeyUp) event.kind = EventKind::KeyCancel;
    }
    for (const Touch& touch : now.touches) TouchCancel(touch.fingerId);
    Send({EventKind::MouseCancel, 0, {}, {}});
    for (size_t key = 0; key < c_keyCount; ++key) {
        if (now.held.test(key)) Send({EventKind::KeyCancel, int(key), {}, {}});
    }
    Compose({});
}

}  // namespace platform
