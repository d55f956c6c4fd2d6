#pragma once

#include <span>
#include <string>

#include "platform/math/Rect.h"

namespace platform {

class Bitmap;
struct PixelArea;
class RenderTexture;

struct WindowOptions {
    std::string title;
    int width = 1280;
    int height = 720;
    bool isFullScreen = false;
    std::string icon = {};  // an SVG file, for the task bar; without it the desktop shows one of its own
};

// The game's window on the desktop. Without one everything else works the same: the screen has the size it
// was given, and pictures go to files.
class Window {
public:
    // Smaller when the display is; false without one. The picture keeps this shape in the middle of a wider
    // window; in a higher one it becomes higher.
    static bool Open(const WindowOptions& options);
    static void Close();
    static bool IsOpen();
    static void BringToFront();
    // The picture that the game draws fits into this size, standing or lying; larger windows show it
    // enlarged.
    static void LimitPicture(Vector2Int largest);

    // Hands on what happened since the last call: input, size, focus, the wish to close. Call it before each
    // frame.
    static void PumpEvents();
    // Shows a picture, stretched to its place in the window; waits for the display when it can.
    static void Present(const Bitmap& picture);
    // Of a picture that was shown before, what has changed since.
    static void Present(const Bitmap& picture, std::span<const PixelArea> changed);
    static void Present(RenderTexture& picture);  // which may lie on the graphics card
    // Until the next picture is due, where presenting doesn't wait: as often as the game
    // wants one and the display shows it.
    static void AwaitFrame();

    // Opens the keyboard or input method for a text field at this place, in pixels of the screen.
    static void BeginTextInput(const Rect& field);
    static void PlaceTextInput(const Rect& field);  // which may have moved
    static void EndTextInput();
};

}  // namespace platform
