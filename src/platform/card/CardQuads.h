#pragma once

#include <cstdint>
#include <vector>

#include "platform/card/CardPictures.h"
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
    int16_t clip[4] = {};  // left, top, right, bottom
    QuadShape shape = QuadShape::Solid;
    QuadSource source = QuadSource::None;
    uint8_t margin = 0;  // how far it reaches out
    uint8_t flags = 0;   // 1: adds light; 2: only where the mask is opaque; 4: only where it is not
};

// Collects what is flat and hands it to the card together, as long as it is drawn in the same way.
class CardQuads {
public:
    static constexpr uint8_t c_addsLight = 1, c_isMasked = 2, c_isCut = 4;

    void BeginContext();

    struct Batch {
        const CardPlane* plane = nullptr;
        unsigned texture = 0, mask = 0;  // besides the atlas
        BlendMode blend = BlendMode::Normal;
        bool operator==(const Batch&) const = default;
    };
    void Add(const CardPlane& plane, BlendMode blend, const CardQuad& quad, unsigned texture = 0,
             unsigned mask = 0);
    void Flush();

private:
    Batch _batch;
    std::vector<CardQuad> _quads;
    unsigned _program = 0, _arrays = 0, _buffer = 0;
    int _planeUniform = 0;
    size_t _used = 0;  // of the buffer
};

}  // namespace platform
