#include "platform/draw/Blur.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "platform/draw/Bitmap.h"

namespace platform {

namespace {

// The mean of 2 * reach + 1 pixels around each, along a line of them. Beyond its ends the last one goes on.
void Smooth(const Pixel* from, Pixel* to, int count, int pitch, int reach) {
    int sums[4] = {};
    const auto add = [&](Pixel pixel, int sign) {
        for (int part = 0; part < 4; ++part) sums[part] += sign * int(pixel >> part * 8 & 255);
    };
    const auto at = [&](int i) { return from[ptrdiff_t(std::clamp(i, 0, count - 1)) * pitch]; };
    const int width = 2 * reach + 1;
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
        for (int x = 0; x < width; ++x) Smooth(other.Row(0) + x, picture.Row(0) + x, height, width, reach);
    }
}

}  // namespace

void Blur(Bitmap& picture, const Rect& area, float radius) {
    const int left = std::clamp(int(area.x), 0, picture.Width());
    const int top = std::clamp(int(area.y), 0, picture.Height());
    const int width = std::clamp(int(std::ceil(area.Max().x)), left, picture.Width()) - left;
    const int height = std::clamp(int(std::ceil(area.Max().y)), top, picture.Height()) - top;
    if (!(radius >= 0.5f) || width == 0 || height == 0) return;

    // What gets soft needs few pixels.
    Bitmap small = picture.Part(left, top, width, height);
    float scale = 1;
    for (; radius * scale >= 4 && std::min(small.Width(), small.Height()) > 1; scale /= 2)
        small = small.Half();
    Smooth(small, std::max(int(radius * scale / 2 + 0.5f), 1));
    const PixelSource source{small.Row(0), small.Width(), 0, 0, small.Width(), small.Height()};
    const float x = float(small.Width()) / float(width), y = float(small.Height()) / float(height);
    for (int row = 0; row < height; ++row) {
        SampleSpan(picture.Row(top + row) + left, source, x / 2, (float(row) + 0.5f) * y, x, 0, width);
    }
}

}  // namespace platform
