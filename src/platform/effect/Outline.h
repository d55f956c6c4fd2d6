#pragma once

#include "platform/math/Rect.h"

namespace platform {

class RenderTarget;
class RenderTexture;

// Draws a bright line round what the other picture covers, which lies at a place of this one. On the card
// both have one size.
void DrawOutline(RenderTexture& covered, RenderTarget& target, const Rect& place);

}  // namespace platform
