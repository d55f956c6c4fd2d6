/*
 * Blurs a picture by making it smaller, smoothing the small copy with a short reach, and
 * stretching the result back over the original. Halving goes on until the radius, measured in
 * small pixels, is below 4, or a side is down to one pixel. There is one way for pictures in
 * memory, which can blur a part, and one for planes on the graphics card, which does the same in
 * shader passes between borrowed planes.
 */
#include "platform/effect/Blur.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "platform/card/CardPass.h"
#include "platform/card/CardPictures.h"
#include "platform/draw/Bitmap.h"

namespace platform {

namespace {

// The mean of 2 * reach + 1 pixels around each, along a line of them. Beyond its ends the last one goes on.
void Smooth(const Pixel* from, Pixel* to, int count, int pitch, int reach) {
    // A running sum for each of the four channels: every step adds the pixel that enters on the
    // right and takes off the one that leaves on the left, so the work is the same for any reach.
    // That pixel is read again from the source, so source and target must not be the same memory.
    int sums[4] = {};
    const auto add = [&](Pixel pixel, int sign) {
        for (int part = 0; part < 4; ++part) sums[part] += sign * int(pixel >> part * 8 & 255);
    };
    const auto at = [&](int i) { return from[ptrdiff_t(std::clamp(i, 0, count - 1)) * pitch]; };
    const int width = 2 * reach + 1;
    // Division by the width as a multiplication, rounded up so that even areas keep their value:
    // with width 3, three times 255 gives 255, where the share without the 1 would give 254.
    const uint32_t share = (1u << 20) / width + 1;
    for (int i = -reach; i <= reach; ++i) add(at(i), 1);
    for (int i = 0; i < count; ++i) {
        Pixel mean = 0;
        for (int part = 0; part < 4; ++part)
            mean |= std::min(uint32_t(uint64_t(sums[part]) * share >> 20), 255u) << part * 8;
        to[ptrdiff_t(i) * pitch] = mean;
        add(at(i + reach + 1), 1);
        add(at(i - reach), -1);
    }
}

// Twice in both directions: nearly the bell that a lens draws.
void Smooth(Bitmap& picture, int reach) {
    const int width = picture.Width(), height = picture.Height();
    Bitmap other(width, height);
    for (int pass = 0; pass < 2; ++pass) {
        for (int y = 0; y < height; ++y) Smooth(picture.Row(y), other.Row(y), width, 1, reach);
        // Columns are lines whose pixels lie one row apart, which relies on rows that follow each
        // other without gaps.
        for (int x = 0; x < width; ++x) Smooth(other.Row(0) + x, picture.Row(0) + x, height, width, reach);
    }
}

// The same on the card, where both passes in one direction are one. Each gets the size of what it reads.
constexpr CardPass c_half(R"(
void main() {
    ivec2 at = 2 * ivec2(gl_FragCoord.xy), last = ivec2(values[0].xy) - 1;
    result = vec4(0);
    for (int i = 0; i < 4; ++i) result += 0.25 * texelFetch(first, min(at + ivec2(i & 1, i >> 1), last), 0);
}
)");
// Two loops, one in the other, are the mean of means, with (2 * reach + 1) squared reads. With a
// reach of 2 that is 25.
constexpr CardPass c_smooth(R"(
void main() {
    ivec2 at = ivec2(gl_FragCoord.xy), way = ivec2(values[0].xy), last = ivec2(values[0].zw) - 1;
    int reach = int(values[1].x);
    result = vec4(0);
    for (int i = -reach; i <= reach; ++i) {
        ivec2 mean = clamp(at + i * way, ivec2(0), last);
        for (int k = -reach; k <= reach; ++k) result += texelFetch(first, clamp(mean + k * way, ivec2(0), last), 0);
    }
    result /= float((2 * reach + 1) * (2 * reach + 1));
}
)");
// Staying half a texel inside the given size keeps the filter from mixing in what lies beyond it
// in the texture.
constexpr CardPass c_stretch(R"(
void main() {
    vec2 at = clamp(gl_FragCoord.xy * values[0].zw, vec2(0.5), values[0].xy - 0.5);
    result = texture(first, at / vec2(textureSize(first, 0)));
}
)");

}  // namespace

void Blur(Bitmap& picture, const Rect& area, float radius) {
    const int left = std::clamp(int(area.x), 0, picture.Width());
    const int top = std::clamp(int(area.y), 0, picture.Height());
    const int width = std::clamp(int(std::ceil(area.Max().x)), left, picture.Width()) - left;
    const int height = std::clamp(int(std::ceil(area.Max().y)), top, picture.Height()) - top;
    // Written this way round, a radius that isn't a number also ends here.
    if (!(radius >= 0.5f) || width == 0 || height == 0) return;

    // What gets soft needs few pixels.
    const bool isAll = width == picture.Width() && height == picture.Height();
    float scale = isAll && radius >= 4 ? 0.5f : 1;
    // The whole picture is halved at once, which saves a copy in full size. A radius of 20 is
    // halved to 10, 5 and 2.5, so three times, and the reach is then 1.
    Bitmap small = scale < 1 ? picture.Half() : picture.Part(left, top, width, height);
    for (; radius * scale >= 4 && std::min(small.Width(), small.Height()) > 1; scale /= 2)
        small = small.Half();
    Smooth(small, std::max(int(radius * scale / 2 + 0.5f), 1));
    const PixelSource source{small.Row(0), small.Width(), 0, 0, small.Width(), small.Height()};
    const float x = float(small.Width()) / float(width), y = float(small.Height()) / float(height);
    for (int row = 0; row < height; ++row) {
        // Positions are those of pixel centres, hence half a step at the start of the row.
        SampleSpan(picture.Row(top + row) + left, source, x / 2, (float(row) + 0.5f) * y, x, 0, width);
    }
}

void Blur(CardPlane& picture, float radius) {
    if (!(radius >= 0.5f)) return;
    auto& pictures = CardPictures::Instance();
    const CardPlane* small = &picture;
    int width = picture.width, height = picture.height;
    CardPlane* borrowed = nullptr;
    // The new plane is borrowed while the old one is still held, since the pass reads one and
    // draws into the other. The picture itself is read first but never returned, as it wasn't
    // borrowed.
    const auto replace = [&](const CardPass& pass, std::initializer_list<Vector4> values) {
        CardPlane& next = pictures.Borrow(width, height);
        pass.Draw(next, {0, 0, width, height}, {small->texture}, values);
        if (borrowed) pictures.Return(*borrowed);
        small = borrowed = &next;
    };
    float scale = 1;
    for (; radius * scale >= 4 && std::min(width, height) > 1; scale /= 2) {
        // Taken before the sides are halved, because the pass needs the size of what it reads.
        const Vector4 size{float(width), float(height), 0, 0};
        width = std::max(width / 2, 1);
        height = std::max(height / 2, 1);
        replace(c_half, {size});
    }
    const float reach = float(std::max(int(radius * scale / 2 + 0.5f), 1));
    const float across = float(width), down = float(height);
    replace(c_smooth, {{1, 0, across, down}, {reach, 0, 0, 0}});
    replace(c_smooth, {{0, 1, across, down}, {reach, 0, 0, 0}});
    // By now at least two passes have run, so the source is a borrowed plane and not the picture
    // that is drawn into.
    c_stretch.Draw(picture, {0, 0, picture.width, picture.height}, {small->texture},
                   {{across, down, across / float(picture.width), down / float(picture.height)}});
    pictures.Return(*borrowed);
}

}  // namespace platform
