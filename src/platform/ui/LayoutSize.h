#pragma once

namespace platform {

enum class LayoutAxis { Horizontal = 0, Vertical = 1 };

// What an element wants of a layout along one axis. It gets the minimum in any case, then up to the preferred
// size, and of the room that is left a share by its flexible part.
struct LayoutSize {
    float min = 0;
    float preferred = 0;
    float flexible = 0;
};

}  // namespace platform
