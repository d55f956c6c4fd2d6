#pragma once

#include "platform/math/Rect.h"

namespace platform {

class Bitmap;

// Makes an area of the picture soft, in pixels from the top left. The cost doesn't grow with the radius.
void Blur(Bitmap& picture, const Rect& area, float radius);

}  // namespace platform
