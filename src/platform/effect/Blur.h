#pragma once

#include "platform/math/Rect.h"

namespace platform {

class Bitmap;
struct CardPlane;

// Makes an area of the picture soft, in pixels from the top left. The cost doesn't grow with the radius.
void Blur(Bitmap& picture, const Rect& area, float radius);
void Blur(CardPlane& picture, float radius);  // all of it

}  // namespace platform
