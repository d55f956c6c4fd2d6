#pragma once

#include <cstdint>

#include "platform/record/Enum.h"

namespace platform {

// A colour as pictures store it: 0xAARRGGBB, each part already multiplied by alpha.
using Pixel = uint32_t;

// Normal lies over what is there, Add lightens, Multiply darkens. With Keep, what is there stays only where
// the drawing is opaque; with Cut it goes there.
ENUM_OF(BlendMode, uint8_t, Normal, Add, Multiply, Keep, Cut);

// A part of a picture that colours are taken from.
struct PixelSource {
    const Pixel* pixels = nullptr;
    int pitch = 0;                                 // pixels from one row to the next
    int left = 0, top = 0, right = 0, bottom = 0;  // texels outside repeat the nearest one inside
    bool repeat = false;                           // or the part is laid side by side without end
    bool isOpaque = false;                         // known for pictures that may fill a screen
};

// Rows of pixels: the part of drawing where the time goes.
void BlendSpan(Pixel* to, const Pixel* from, int count, BlendMode mode);
void BlendSpan(Pixel* to, const Pixel* from, Pixel tint, int count, BlendMode mode);
void FillSpan(Pixel* to, Pixel color, int count, BlendMode mode);
void TintSpan(Pixel* colors, Pixel tint, int count);
void TintSpan(Pixel* colors, const Pixel* tints, int count);

// Reads along a line through the source. Texel n covers n to n + 1; colours in between are mixed.
void SampleSpan(Pixel* out, const PixelSource& source, float u, float v, float uStep, float vStep, int count);

// The colour at a share of its opacity, 0 to 255.
Pixel Fade(Pixel color, int opacity);
Pixel Mix(Pixel from, Pixel to, int share);  // 0 gives the first, 255 the second

}  // namespace platform
