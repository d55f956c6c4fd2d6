/*
 * Carries out the stored drawing steps on the pixels: fills, polygons, rounded shapes, pictures
 * and triangles. Each Draw cuts its shape to the painter's clip, goes through it row by row,
 * computes opacities or colours for at most 256 pixels at a time where a plain fill won't do, and
 * hands them to the span functions with the painter's blend mode. Positions are reckoned from the
 * shape and not from the clip, so that a shape drawn in several tiles fits together at their
 * borders. The steps aren't changed by drawing, so several threads can draw the same one.
 */
#include "platform/draw/PaintSteps.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "platform/draw/Scan.h"

namespace platform {

namespace {

constexpr int c_chunk = 256;  // pixels that are computed before they are blended

// Calls part(offset, count) for a row's pixels in pieces that fit a buffer.
template <class Part>
void InChunks(int count, Part&& part) {
    // A row of 600 pixels comes as 256, 256 and 88. A count of zero or less, as when a span lies
    // beside the clip, calls nothing.
    for (int done = 0; done < count; done += c_chunk) part(done, std::min(c_chunk, count - done));
}

}  // namespace

void Painter::FillStep::Draw(Painter& painter) const {
    const Area to = area.And(painter._clip);
    const int count = std::max(to.right - to.left, 0);
    for (int y = to.top; y < to.bottom; ++y) {
        Pixel* row = painter.At(to.left, y);
        // Clearing replaces the pixels whatever the blend mode is, so a transparent colour really
        // leaves them transparent.
        isClearing ? void(std::fill_n(row, count, color)) : FillSpan(row, color, count, painter._blend);
    }
}

void Painter::PolygonStep::Draw(Painter& painter) const {
    const Area& clip = painter._clip;
    // The scan keeps to the clip's rows only; the columns are cut here, and a span wholly beside
    // the clip ends up with left at or past right.
    ScanConvex({points, size_t(count)}, clip.top, clip.bottom, [&](int y, int left, int right) {
        left = std::max(left, clip.left);
        right = std::min(right, clip.right);
        if (left < right) FillSpan(painter.At(left, y), color, right - left, painter._blend);
    });
}

// A shadow fades to nothing at its width outside the edge, so a width of 5.5 reaches 6 pixels.
// Other kinds stay within their area.
int Painter::RoundStep::Reach() const { return kind == Kind::Shadow ? int(std::ceil(width)) : 0; }
PixelArea Painter::RoundStep::All() const {
    const int reach = Reach();
    return {area.left - reach, area.top - reach, area.right + reach, area.bottom + reach};
}

// With a radius of 10 the edge is 3. The corner of the smaller rectangle is then 7 by 7 from the
// arc's centre, about 9.9 away and just within the arc. A radius too large for the area gives an
// empty rectangle.
PixelArea Painter::RoundStep::Inside() const {
    constexpr float c_cut = 0.3f;  // of the radius: there the square meets the arc
    const int edge = int(std::ceil(radius * c_cut));
    return {area.left + edge, area.top + edge, area.right - edge, area.bottom - edge};
}

// Four neighbours of a row, each part of a pixel as opaque as the shape is there. The distances from the
// middle of its long sides and its ends begin where the corners do.
Painter::RoundStep::Four Painter::RoundStep::OpacityAt(Floats toSide, Floats toEnd) const {
    // Finds the signed distance from the edge, negative inside. Past both lines it is measured
    // from the corner's centre, otherwise from the nearer straight edge. With a radius of 10,
    // toSide 6 and toEnd 8, the distance is 0, so a filled shape covers half the pixel and gets
    // 128.
    const Floats none = {}, all = none + 1;
    const Floats x = __builtin_elementwise_max(toSide, none), y = __builtin_elementwise_max(toEnd, none);
    const Floats inside = __builtin_elementwise_min(__builtin_elementwise_max(toSide, toEnd), none);
    const Floats distance = __builtin_elementwise_sqrt(x * x + y * y) + inside - radius;
    const auto clamped = [&](Floats share) {
        return __builtin_elementwise_min(__builtin_elementwise_max(share, none), all);
    };
    Floats share;
    if (kind == Kind::Shadow) {
        // The share is 1 at the width inside the edge, a half on the edge and 0 at the width
        // outside. The curve below it flattens both ends, so that no line shows where the shadow
        // begins.
        const Floats t = clamped(0.5f - distance * (0.5f / width));
        share = t * t * (3 - 2 * t);
    } else {
        share = clamped(0.5f - distance);
        // Takes away the same shape made smaller by the width, which leaves a band inside the
        // edge. With a width of 2, a distance of -1 keeps its full share and one of -4 loses it
        // all.
        if (kind == Kind::Outline) share -= clamped(0.5f - distance - width);
    }
    // The product repeats the opacity in all four bytes, so each channel of a pixel is scaled
    // alike.
    return __builtin_convertvector(share * 255 + 0.5f, Four) * 0x01010101u;
}

// Half the length, from the middle, of the stretch where a row's opacity no longer depends on the
// sides. It is -1 where the row is too near the end, or where Depth() exceeds the radius, which
// also keeps the root from a negative number.
float Painter::RoundStep::EvenReach(float toEnd) const {
    const float even = radius - Depth();
    toEnd = std::max(toEnd, 0.0f);
    if (toEnd > even) return -1;
    return (area.right - area.left) * 0.5f - radius + std::sqrt(even * even - toEnd * toEnd);
}

void Painter::RoundStep::Draw(Painter& painter) const {
    const Area all = All(), to = all.And(painter._clip);
    const float middleX = (area.left + area.right) * 0.5f, middleY = (area.top + area.bottom) * 0.5f;
    // At least 1, because the colour's share is divided by it.
    const int height = std::max(area.bottom - area.top, 1);
    // Left of it and right of it the outline's distance matters; in between a row has one colour.
    const int side =
        std::min(int(std::ceil(Reach() + std::max(radius, Depth()))) + 1, (all.right - all.left + 1) / 2);
    const float toCorner = (area.right - area.left) * 0.5f - radius;
    // Rows between the corners have the same opacities at their sides, so these are computed once
    // and used again.
    struct Side {
        alignas(16) Pixel opacities[c_chunk];
        int from = 0, until = 0;  // when they hold for the next row, too
    } left, right;
    const auto drawSide = [&](int y, int from, int until, Pixel color, float toEnd, Side& known) {
        from = std::max(from, to.left);
        until = std::min(until, to.right);
        // The row must be clear of the corners, and the side must fit one chunk, as the buffer
        // holds no more than that.
        const bool isAlike = toEnd <= std::min(radius - Depth(), 0.0f) && until - from <= c_chunk;
        for (int x = from; x < until; x += c_chunk) {
            const int count = std::min(c_chunk, until - x);
            if (!isAlike || known.from != from || known.until != until) {
                constexpr Floats steps = {0.5f, 1.5f, 2.5f, 3.5f};
                // Fours may write up to three pixels past count. They still fit, since the chunk
                // is a multiple of four.
                for (int i = 0; i < count; i += 4) {
                    const Floats fromMiddle = steps + (float(x + i) - middleX);
                    const Four four =
                        OpacityAt(__builtin_elementwise_abs(fromMiddle) - toCorner, Floats{} + toEnd);
                    std::memcpy(known.opacities + i, &four, sizeof four);
                }
            }
            BlendSpan(painter.At(x, y), known.opacities, color, count, painter._blend);
        }
        // After a row that isn't alike the buffer holds something else, and the empty range makes
        // the next one compute it again.
        known.from = isAlike ? from : 0;
        known.until = isAlike ? until : 0;
    };
    for (int y = to.top; y < to.bottom; ++y) {
        // Taken at the middle of the row: in a height of 100, row 50 gives 101 * 255 / 200 = 128.
        // Rows of a shadow above or below the area are held to the end colours.
        const int share = std::clamp((2 * (y - area.top) + 1) * 255 / (2 * height), 0, 255);
        const Pixel color = first == last ? first : Mix(first, last, share);
        const float fromMiddle = std::abs(y + 0.5f - middleY), toEnd = fromMiddle - height * 0.5f + radius;
        // The right side never begins before the left one ends, or translucent pixels would be
        // blended twice. At 5 pixels wide, with a side of 3, the left takes 3 and the right 2.
        int evenLeft = all.left + side, evenRight = std::max(all.right - side, evenLeft);
        if (const float even = EvenReach(toEnd); even > 0) {
            // Rounded inwards, so only whole pixels of the even stretch join the middle.
            evenLeft = std::min(evenLeft, int(std::ceil(middleX - even)));
            evenRight = std::max(evenRight, int(std::floor(middleX + even)));
        }
        drawSide(y, all.left, evenLeft, color, toEnd, left);
        drawSide(y, evenRight, all.right, color, toEnd, right);

        const int from = std::max(evenLeft, to.left), until = std::min(evenRight, to.right);
        if (from >= until) continue;
        // A place far inside the sides leaves the row's distance alone to decide. The middle of an
        // outline is 0 in most rows of a tall shape and is skipped.
        const Pixel opacity = OpacityAt(Floats{} - 1e6f, Floats{} + toEnd)[0] & 255;
        if (opacity > 0)
            FillSpan(painter.At(from, y), Fade(color, int(opacity)), until - from, painter._blend);
    }
}

// Places count from its middle, along its own sides.
void Painter::RoundStep::Turned::Draw(Painter& painter) const {
    // The cast of quad.shape below relies on these values being equal.
    static_assert(int(Kind::Outline) == int(QuadShape::Outline) &&
                  int(Kind::Shadow) == int(QuadShape::Shadow));
    const RoundStep shape{Kind(quad.shape), {}, quad.radius, quad.width, 0, 0};
    const Vector2 right = quad.right.Normalized(), down = quad.down.Normalized();
    const Vector2 half = Vector2{quad.right.Magnitude(), quad.down.Magnitude()} * 0.5f;
    const Vector2 middle = quad.place + (quad.right + quad.down) * 0.5f;
    // The scanned corners lie farther out by the margin, while half keeps the true size for the
    // opacities.
    const Vector2 x = right * (half.x + quad.margin), y = down * (half.y + quad.margin);
    const Vector2 corners[] = {middle - x - y, middle + x - y, middle + x + y, middle - x + y};
    // The cross product of the two directions: 1 for an upright or turned rectangle, -1 for a
    // mirrored one. Dividing by it gives the right places in both.
    const float size = right.x * down.y - right.y * down.x;
    const Area& clip = painter._clip;
    ScanConvex(corners, clip.top, clip.bottom, [&](int row, int from, int until) {
        from = std::max(from, clip.left);
        until = std::min(until, clip.right);
        InChunks(until - from, [&](int done, int some) {
            const Vector2 way = Vector2{from + done + 0.5f, row + 0.5f} - middle;
            // Splits the way from the middle into lengths along both sides. For an upright one,
            // across is way.x and grows by 1 a pixel, while along is way.y and stays.
            const float across = (way.x * down.y - way.y * down.x) / size, acrossStep = down.y / size,
                        along = (way.y * right.x - way.x * right.y) / size, alongStep = -right.y / size;
            alignas(16) Pixel opacities[c_chunk], colors[c_chunk];
            for (int i = 0; i < some; i += 4) {
                const Floats steps = Floats{0, 1, 2, 3} + float(i);
                const Floats toSide = __builtin_elementwise_abs(across + steps * acrossStep),
                             toEnd = __builtin_elementwise_abs(along + steps * alongStep);
                const auto four =
                    shape.OpacityAt(toSide - (half.x - quad.radius), toEnd - (half.y - quad.radius));
                std::memcpy(opacities + i, &four, sizeof four);
            }
            Pixel* const target = painter.At(from + done, row);
            if (quad.color == quad.downColor)
                return BlendSpan(target, opacities, quad.color, some, painter._blend);
            for (int i = 0; i < some; ++i) {
                // From 0 at the first end to 1 at the other. With half.y 20 and along 10 it is
                // 0.75, which mixes at 191.
                const float share = (along + i * alongStep) / half.y * 0.5f + 0.5f;
                colors[i] = Mix(quad.color, quad.downColor, int(std::clamp(share, 0.0f, 1.0f) * 255));
            }
            TintSpan(opacities, colors, some);
            BlendSpan(target, opacities, some, painter._blend);
        });
    });
}

// Only the pointer is stored, so the pixels must last until the step is drawn. The version can
// tell apart two steps whose pixels changed at the same address.
Painter::SourceStep::SourceStep(const PixelSource& source, uint64_t version)
    : pixels(source.pixels),
      version(version),
      pitch(source.pitch),
      left(source.left),
      top(source.top),
      right(source.right),
      bottom(source.bottom),
      repeats(source.repeat) {}

void Painter::PictureStep::Draw(Painter& painter) const {
    const Area visible = place.And(painter._clip);
    const int count = visible.right - visible.left;
    if (isPlain) {
        // One source pixel for each target pixel, without sampling. If place begins at 100, the
        // visible part at 164 and part.x is 8, reading starts at column 72.
        const Pixel* from = source.pixels + ptrdiff_t(int(part.y) + visible.top - place.top) * source.pitch +
                            int(part.x) + visible.left - place.left;
        for (int y = visible.top; y < visible.bottom; ++y, from += source.pitch)
            BlendSpan(painter.At(visible.left, y), from, tint, count, painter._blend);
        return;
    }
    const PixelSource pixels = source.Source();
    const float xStep = part.width / (place.right - place.left),
                yStep = part.height / (place.bottom - place.top);
    // Samples at pixel middles: with 32 source pixels over 64, the step is 0.5 and the first
    // sample lies 0.25 into the part.
    const float u = part.x + (visible.left - place.left + 0.5f) * xStep;
    for (int y = visible.top; y < visible.bottom; ++y) {
        const float v = part.y + (y - place.top + 0.5f) * yStep;
        InChunks(count, [&](int done, int some) {
            Pixel row[c_chunk];
            // Each chunk starts from u anew, so rounding errors don't add up along the row.
            SampleSpan(row, pixels, u + done * xStep, v, xStep, 0, some);
            BlendSpan(painter.At(visible.left + done, y), row, tint, some, painter._blend);
        });
    }
}

void Painter::TurnedPictureStep::Draw(Painter& painter) const {
    const Area& clip = painter._clip;
    const PixelSource pixels = source.Source();
    ScanConvex(corners, clip.top, clip.bottom, [&](int y, int from, int until) {
        from = std::max(from, clip.left);
        until = std::min(until, clip.right);
        InChunks(until - from, [&](int done, int some) {
            Pixel row[c_chunk];
            const Vector2 way = Vector2{from + done + 0.5f, y + 0.5f} - corners[0];
            // The source position at the first corner is start; perX and perY tell how far it
            // moves for a pixel to the right and down.
            const Vector2 at = start + perX * way.x + perY * way.y;
            SampleSpan(row, pixels, at.x, at.y, perX.x, perX.y, some);
            BlendSpan(painter.At(from + done, y), row, tint, some, painter._blend);
        });
    });
}

void Painter::TriangleStep::Draw(Painter& painter) const {
    const Area& clip = painter._clip;
    const PixelSource pixels = source.Source();
    ScanConvex(points, clip.top, clip.bottom, [&](int y, int from, int until) {
        from = std::max(from, clip.left);
        until = std::min(until, clip.right);
        if (from >= until) return;
        if (!pixels.pixels && isOneColor)
            return FillSpan(painter.At(from, y), tint, until - from, painter._blend);
        InChunks(until - from, [&](int done, int some) {
            const Vector2 at = Vector2{from + done + 0.5f, y + 0.5f} - points[0];
            Pixel row[c_chunk], tints[c_chunk];
            Pixel* const target = painter.At(from + done, y);
            if (pixels.pixels) SampleSpan(row, pixels, u.At(at), v.At(at), u.x, v.x, some);
            // A single colour without a picture was filled above, so row holds sampled pixels
            // here.
            if (isOneColor) return BlendSpan(target, row, tint, some, painter._blend);

            for (int i = 0; i < some; ++i) {
                tints[i] = 0;
                for (int k = 0; k < 4; ++k) {
                    // Each channel runs evenly over the triangle. It is clamped because the middle
                    // of an edge pixel may lie slightly outside, where the value could leave 0 to
                    // 255 and spill into the next byte.
                    const float part = parts[k].At(at) + i * parts[k].x;
                    tints[i] |= Pixel(std::clamp(part, 0.0f, 255.0f) + 0.5f) << (8 * k);
                }
            }
            if (pixels.pixels) TintSpan(row, tints, some);
            BlendSpan(target, pixels.pixels ? row : tints, some, painter._blend);
        });
    });
}

}  // namespace platform
