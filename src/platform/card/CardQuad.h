#pragma once

#include <array>
#include <cstdint>

#include "platform/draw/Span.h"
#include "platform/math/Vector2.h"

namespace platform {

// How the card knows what a square shows.
enum class QuadShape : uint8_t { Solid, Outline, Shadow, Triangle };
enum class QuadSource : uint8_t { None, Atlas, Own, Repeated };

// Something flat: a plate with round corners, a shadow, a part of a picture or a triangle. As the card reads
// it.
struct CardQuad {
    Vector2 right, down;  // from its upper left corner to the next ones, in pixels
    Vector2 place;
    float radius = 0, width = 0;                  // width of the outline, or the shadow's softness
    float left = 0, top = 0, wide = 0, high = 0;  // the part of the picture, in texels
    Pixel color = 0, rightColor = 0, downColor = 0;
    std::array<int16_t, 4> clip{};  // left, top, right, bottom
    QuadShape shape = QuadShape::Solid;
    QuadSource source = QuadSource::None;
    uint8_t margin = 0;  // how far it reaches out
    uint8_t flags = 0;
    // Where the mask is opaque, or is not.
    static constexpr uint8_t c_addsLight = 1, c_isMasked = 2, c_isCut = 4;
};

}  // namespace platform
