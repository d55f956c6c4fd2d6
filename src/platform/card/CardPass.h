#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>

#include "platform/draw/Span.h"
#include "platform/math/Vector4.h"

namespace platform {

struct CardPlane;

// Pixels of a plane, within which something is done.
struct PlaneArea {
    int left = 0, top = 0, width = 0, height = 0;
};

// A shader that computes each pixel of an area from other planes. In it, "first" and "second" are their
// textures, "values" up to twelve vectors, and "at" the pixel's place; it gives "result". Made once, as a
// static object; the card gets it when it is first drawn. One that it refuses draws nothing, and the card is
// left after that frame.
class CardPass {
public:
    explicit constexpr CardPass(const char* pixel) : _pixel(pixel) {}

    // Replaces what is there, or lies over it, but for the pixels that the shader discards.
    void Draw(const CardPlane& to, const PlaneArea& area, std::initializer_list<unsigned> textures,
              std::initializer_list<Vector4> values, std::optional<BlendMode> blend = {}) const;

private:
    bool Make() const;

    const char* _pixel;
    mutable unsigned _program = 0, _context = 0;
    mutable int _values = -1;
};

}  // namespace platform
