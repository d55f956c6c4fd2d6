#pragma once

#include "platform/draw/PaintQueue.h"

// What drawings in memory come down to, in whole pixels. They can be kept and compared as bytes, so their
// parts leave no gaps between them.
namespace platform {

struct Painter::FillStep {
    Area area;
    Pixel color;
    int isClearing;  // whatever was there

    void Draw(Painter& painter) const;
};

struct Painter::PolygonStep {
    static constexpr int c_mostPoints = 4;
    Vector2 points[c_mostPoints];
    int count;
    Pixel color;

    void Draw(Painter& painter) const;
};

// A rounded rectangle.
struct Painter::RoundStep {
    enum class Kind : int { Solid, Outline, Shadow } kind;
    Area area;
    float radius;
    float width;        // of the outline, or the shadow's softness
    Pixel first, last;  // its colours at the top and at the bottom

    int Reach() const;
    Area All() const;
    Area Inside() const;                                                 // without the corners
    float Depth() const { return kind == Kind::Solid ? 1 : width + 1; }  // from here inwards nothing changes
    using Floats = float __attribute__((vector_size(16)));
    using Four = Pixel __attribute__((vector_size(16)));
    Four OpacityAt(Floats toSide, Floats toEnd) const;
    // How far from the middle a row is even; below 0 when that is unknown.
    float EvenReach(float toEnd) const;
    void Draw(Painter& painter) const;

    struct Turned;
};

// The same turned, as the card draws it.
struct Painter::RoundStep::Turned {
    CardQuad quad;

    void Draw(Painter& painter) const;
};

// The part of a picture that is read; the version tells it from others that lay in the same memory.
struct Painter::SourceStep {
    const Pixel* pixels;
    uint64_t version;
    int pitch, left, top, right, bottom;
    int repeats;

    SourceStep(const PixelSource& source, uint64_t version);
    PixelSource Source() const { return {pixels, pitch, left, top, right, bottom, repeats != 0}; }
};

struct Painter::PictureStep {
    SourceStep source;
    Rect part;   // of the source
    Area place;  // where all of it lands
    Pixel tint;
    int isPlain;  // pixel by pixel

    void Draw(Painter& painter) const;
};

struct Painter::TurnedPictureStep {
    SourceStep source;
    Vector2 corners[4];
    Vector2 start, perX, perY;  // in the source: at the first corner, and for each pixel
    Pixel tint;
    int unused = 0;

    void Draw(Painter& painter) const;
};

struct Painter::TriangleStep {
    // Any value that goes evenly over the triangle: at its first corner, and its steps to the right and down.
    struct Slope {
        float start, x, y;
        float At(Vector2 from) const { return start + from.x * x + from.y * y; }
    };
    SourceStep source;  // without pixels, only the colours count
    Vector2 points[3];
    Slope u, v, parts[4];  // parts of the colour
    Pixel tint;            // when it is one colour
    int isOneColor;

    void Draw(Painter& painter) const;
};

struct Painter::LayerStep {
    Area area;
    void Draw(Painter& painter) const { painter.OpenLayer(area.And(painter._clip)); }
};
struct Painter::MaskStep {
    int isInverted;
    void Draw(Painter& painter) const { painter.OpenMask(isInverted != 0); }
};
struct Painter::LayerEndStep {
    Pixel tint;
    void Draw(Painter& painter) const { painter.CloseLayer(tint); }
};

template <class Step>
void Painter::Put(const Step& step, const Area& area, bool isHiding) {
    const Area seen = area.And(_clip);
    if (seen.IsEmpty()) return;
    if (!_queue) return step.Draw(*this);
    Area hiding{};
    if (isHiding && _layers.empty()) {
        hiding = seen;
        if constexpr (requires { step.Inside(); }) hiding = step.Inside().And(_clip);
    }
    _queue->Add(step, seen, _clip, _blend, hiding);
}

}  // namespace platform
