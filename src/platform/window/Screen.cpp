#include "platform/window/Screen.h"

#include <algorithm>

namespace platform {

int Screen::s_width = 1280, Screen::s_height = 720;
Vector2Int Screen::s_displaySize{1280, 720};
float Screen::s_dpi = 0;
float Screen::s_left = 0, Screen::s_right = 0, Screen::s_top = 0, Screen::s_bottom = 0;

Rect Screen::SafeArea() {
    return {s_left, s_bottom, std::max(s_width - s_left - s_right, 0.0f),
            std::max(s_height - s_top - s_bottom, 0.0f)};
}

void Screen::SetSize(int width, int height) {
    s_width = std::max(width, 1);
    s_height = std::max(height, 1);
}

void Screen::SetDisplay(Vector2Int size, float dpi) {
    s_displaySize = size;
    s_dpi = dpi;
}

void Screen::SetInsets(float left, float right, float top, float bottom) {
    s_left = left;
    s_right = right;
    s_top = top;
    s_bottom = bottom;
}

}  // namespace platform
