#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/math/Vector2.h"

namespace platform {

enum class TouchPhase { Began = 0, Moved = 1, Stationary = 2, Ended = 3, Canceled = 4 };

struct Touch {
    int fingerId = 0;
    Vector2 position;  // pixels from the bottom left
    Vector2 delta;     // since the last frame
    TouchPhase phase = TouchPhase::Began;
};

enum class Key : uint8_t {
    None,
    Escape,
    Enter,
    Backspace,
    Delete,
    Tab,
    Space,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Shift,
    Control,
    A,
    C,
    V,
    X,
    F5,
    F11,
    F12,
    Count
};

// What the player does, one state for each frame. A finger or key that goes down and up within one frame is
// down for one frame and up in the next.
class Input {
public:
    static const std::vector<Touch>& Touches();
    static int TouchCount() { return int(Touches().size()); }

    // The left mouse button. The first finger moves and presses it as well.
    static Vector2 MousePosition();
    static bool IsMouseHovering();  // false after a finger, which leaves the screen, until the mouse moves
    static bool IsMouseHeld();
    static bool IsMousePressed();   // in this frame
    static bool IsMouseReleased();  // in this frame
    static bool IsMouseCanceled();  // released by no hand: what it held was not meant
    static Vector2 ScrollDelta();   // turns of the wheel, y up

    static bool IsKeyHeld(Key key);
    static bool IsKeyPressed(Key key);  // in this frame, and again while it is held long
    static bool IsKeyReleased(Key key);
    static bool IsBackReleased() { return IsKeyReleased(Key::Escape); }

    static std::string_view TypedText();     // finished in this frame, UTF-8
    static std::string_view ComposedText();  // still being put together by the input method

    // Events as they happen; the window's and those of a test are the same. They take effect with the next
    // frame.
    static void TouchDown(int fingerId, Vector2 position);
    static void TouchMove(int fingerId, Vector2 position);
    static void TouchUp(int fingerId, Vector2 position);
    static void TouchCancel(int fingerId);
    static void MouseMove(Vector2 position);
    static void MouseDown(Vector2 position);
    static void MouseUp(Vector2 position);
    static void Scroll(Vector2 turns);
    static void KeyDown(Key key, bool isRepeated = false);
    static void KeyUp(Key key);
    static void Type(std::string text);
    static void Compose(std::string text);
    // The window lost its focus: touches and the mouse are cancelled, and the keys let go unseen.
    static void ReleaseAll();

    // The first step of each frame; the first call of any kind installs it.
    static void BeginFrame();
};

}  // namespace platform
