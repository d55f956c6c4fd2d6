#pragma once

#include "platform/object/Object.h"

namespace platform {

class Rectangle;

// A touched thing gives way under the finger, and springs back when it is let go. Only its picture does: its
// place and what can be touched stay as they are.
void ShowPressed(Rectangle& thing, bool isPressed);
void ShowUntouched(Rectangle& thing);  // at once

}  // namespace platform
