#pragma once

#include "platform/math/Rect.h"

namespace platform {

// What the game is shown on. All sizes count in pixels of the picture that is drawn; y goes up from the
// bottom.
class Screen {
public:
    static int Width() { return s_width; }
    static int Height() { return s_height; }
    static Vector2 Size() { return {float(s_width), float(s_height)}; }
    static Vector2Int DisplaySize() {
        return s_displaySize;
    }                                     // of the whole display, also when the window is smaller
    static float Dpi() { return s_dpi; }  // 0 when unknown
    static Rect SafeArea();               // free of notches and round corners

    static void SetSize(int width, int height);
    static void SetDisplay(Vector2Int size, float dpi);
    static void SetInsets(float left, float right, float top, float bottom);  // what the safe area leaves out

private:
    static int s_width, s_height;
    static Vector2Int s_displaySize;
    static float s_dpi;
    static float s_left, s_right, s_top, s_bottom;
};

}  // namespace platform
