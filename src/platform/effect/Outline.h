#pragma once

#include "platform/math/Rect.h"

namespace platform {

class RenderTarget;
class RenderTexture;

// Draws a bright line round what the other picture, of the same size, covers in an area.
void DrawOutline(RenderTexture& covered, RenderTarget& target, const Rect& area);

}  // namespace platform
