#include "platform/draw/Span.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <cstring>

namespace platform {

// Four pixels at a time, in the compiler's portable vectors. They never cross a call, so how they would do
// that on another processor is no concern.
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wpsabi"

namespace {

using Bytes = uint8_t __attribute__((vector_size(16)));
using Words = uint16_t __attribute__((vector_size(32)));
#define SPAN_INLINE static inline __attribute__((always_inline))

SPAN_INLINE Bytes Load(const Pixel* from) {
    Bytes bytes;
    std::memcpy(&bytes, from, sizeof bytes);
    return bytes;
}
SPAN_INLINE void Store(Pixel* to, Bytes bytes) { std::memcpy(to, &bytes, sizeof bytes); }
SPAN_INLINE Words Widen(Bytes bytes) { return __builtin_convertvector(bytes, Words); }
SPAN_INLINE Bytes Narrow(Words words) { return __builtin_convertvector(words, Bytes); }
SPAN_INLINE Bytes Repeat(Pixel color) {
    const Pixel four[4] = {color, color, color, color};
    return Load(four);
}
SPAN_INLINE Bytes AlphaOf(Bytes b) {
    return __builtin_shufflevector(b, b, 3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15);
}
// a * b / 255, rounded.
SPAN_INLINE Bytes Times(Bytes a, Bytes b) {
    Words product = Widen(a) * Widen(b) + 128;
    return Narrow((product + (product >> 8)) >> 8);
}
SPAN_INLINE Bytes AddClamped(Bytes a, Bytes b) {
    const Bytes sum = a + b;
    return sum | reinterpret_cast<Bytes>(sum < a);
}

SPAN_INLINE bool IsNothing(Bytes bytes) {
    using Halves = uint64_t __attribute__((vector_size(16)));
    const auto halves = reinterpret_cast<Halves>(bytes);
    return (halves[0] | halves[1]) == 0;
}

template <BlendMode mode>
SPAN_INLINE Bytes Blend(Bytes to, Bytes from) {
    if constexpr (mode == BlendMode::Normal) return AddClamped(from, Times(to, ~AlphaOf(from)));
    if constexpr (mode == BlendMode::Add) {
        const Bytes colorsOnly = {255, 255, 255, 0, 255, 255, 255, 0, 255, 255, 255, 0, 255, 255, 255, 0};
        return AddClamped(to, from & colorsOnly);
    }
    if constexpr (mode == BlendMode::Multiply) return Times(to, AddClamped(from, ~AlphaOf(from)));
    if constexpr (mode == BlendMode::Keep) return Times(to, AlphaOf(from));
    if constexpr (mode == BlendMode::Cut) return Times(to, ~AlphaOf(from));
}

// Calls step(index) for whole groups of four, and once with copies for the rest.
template <BlendMode mode, class Source>
SPAN_INLINE void BlendAll(Pixel* to, int count, Source&& source) {
    int i = 0;
    for (; i + 4 <= count; i += 4) {
        const Bytes from = source(i, 4);
        if (mode == BlendMode::Normal && IsNothing(from)) continue;  // as around letters
        Store(to + i, Blend<mode>(Load(to + i), from));
    }
    if (i == count) return;
    Pixel rest[4] = {};
    std::memcpy(rest, to + i, (count - i) * sizeof(Pixel));
    Store(rest, Blend<mode>(Load(rest), source(i, count - i)));
    std::memcpy(to + i, rest, (count - i) * sizeof(Pixel));
}

template <class Source>
SPAN_INLINE void BlendAll(Pixel* to, int count, BlendMode mode, Source&& source) {
    switch (mode) {
        case BlendMode::Normal:
            return BlendAll<BlendMode::Normal>(to, count, source);
        case BlendMode::Add:
            return BlendAll<BlendMode::Add>(to, count, source);
        case BlendMode::Multiply:
            return BlendAll<BlendMode::Multiply>(to, count, source);
        case BlendMode::Keep:
            return BlendAll<BlendMode::Keep>(to, count, source);
        case BlendMode::Cut:
            return BlendAll<BlendMode::Cut>(to, count, source);
    }
}

SPAN_INLINE Bytes LoadSome(const Pixel* from, int count) {
    if (count == 4) return Load(from);
    Pixel some[4] = {};
    std::memcpy(some, from, count * sizeof(Pixel));
    return Load(some);
}

}  // namespace

void BlendSpan(Pixel* to, const Pixel* from, int count, BlendMode mode) {
    BlendAll(
        to, count,
        mode, [from](int i, int some) __attribute__((always_inline)) { return LoadSome(from + i, some); });
}

void BlendSpan(Pixel* to, const Pixel* from, Pixel tint, int count, BlendMode mode) {
    if (tint == 0xFFFFFFFF) return BlendSpan(to, from, count, mode);
    const Bytes tints = Repeat(tint);
    BlendAll(
        to, count, mode, [ from, tints ](int i, int some) __attribute__((always_inline)) {
            return Times(LoadSome(from + i, some), tints);
        });
}

void FillSpan(Pixel* to, Pixel color, int count, BlendMode mode) {
    if (mode == BlendMode::Normal && color >> 24 == 255) {
        std::fill_n(to, std::max(count, 0), color);
        return;
    }
    const Bytes colors = Repeat(color);
    BlendAll(
        to, count, mode, [colors](int, int) __attribute__((always_inline)) { return colors; });
}

void TintSpan(Pixel* colors, Pixel tint, int count) {
    if (tint == 0xFFFFFFFF) return;
    const Bytes tints = Repeat(tint);
    int i = 0;
    for (; i + 4 <= count; i += 4) Store(colors + i, Times(Load(colors + i), tints));
    for (; i < count; ++i) {
        Pixel four[4] = {colors[i]};
        Store(four, Times(Load(four), tints));
        colors[i] = four[0];
    }
}

void TintSpan(Pixel* colors, const Pixel* tints, int count) {
    for (int i = 0; i < count; i += 4) {
        const int some = std::min(4, count - i);
        Pixel four[4];
        Store(four, Times(LoadSome(colors + i, some), LoadSome(tints + i, some)));
        std::memcpy(colors + i, four, some * sizeof(Pixel));
    }
}

Pixel Fade(Pixel color, int opacity) {
    TintSpan(&color, Pixel(opacity) * 0x01010101u, 1);
    return color;
}

Pixel Mix(Pixel from, Pixel to, int share) {
    const auto part = [&](int shift) {
        const int a = from >> shift & 255, b = to >> shift & 255;
        return Pixel((a * (255 - share) + b * share + 127) / 255) << shift;
    };
    return part(0) | part(8) | part(16) | part(24);
}

namespace {

using PairBytes = uint8_t __attribute__((vector_size(8)));
using PairWords = uint16_t __attribute__((vector_size(16)));

SPAN_INLINE PairWords LoadPair(const Pixel* from) {
    PairBytes bytes;
    std::memcpy(&bytes, from, sizeof bytes);
    return __builtin_convertvector(bytes, PairWords);
}

// Mixes two neighbours of two rows; the shares run from 0 to 255.
SPAN_INLINE Pixel MixFour(PairWords top, PairWords bottom, uint16_t x, uint16_t y) {
    const PairWords column = (top * uint16_t(256 - y) + bottom * y) >> 8;
    const uint16_t left = 256 - x;
    const PairWords shares = {left, left, left, left, x, x, x, x};
    const PairWords weighted = column * shares;
    const PairWords mixed =
        (weighted + __builtin_shufflevector(weighted, weighted, 4, 5, 6, 7, 0, 1, 2, 3) + 128) >> 8;
    const PairBytes bytes = __builtin_convertvector(mixed, PairBytes);
    Pixel pixel;
    std::memcpy(&pixel, &bytes, sizeof pixel);
    return pixel;
}

int Fold(int value, int low, int high, bool repeat) {
    if (!repeat) return std::clamp(value, low, high - 1);
    const int size = high - low;
    const int rest = (value - low) % size;
    return low + (rest < 0 ? rest + size : rest);
}

Pixel SampleAtEdge(const PixelSource& s, int x, int y, uint16_t xShare, uint16_t yShare) {
    const int x0 = Fold(x, s.left, s.right, s.repeat), x1 = Fold(x + 1, s.left, s.right, s.repeat);
    const int y0 = Fold(y, s.top, s.bottom, s.repeat), y1 = Fold(y + 1, s.top, s.bottom, s.repeat);
    const Pixel* upper = s.pixels + std::ptrdiff_t(y0) * s.pitch;
    const Pixel* lower = s.pixels + std::ptrdiff_t(y1) * s.pitch;
    const Pixel top[2] = {upper[x0], upper[x1]}, bottom[2] = {lower[x0], lower[x1]};
    return MixFour(LoadPair(top), LoadPair(bottom), xShare, yShare);
}

constexpr float c_farthestTexel = 1 << 20;

int64_t ToFixed(float texel) {
    return std::llrint(std::clamp(texel, -c_farthestTexel, c_farthestTexel) * 65536.0f);
}

// How many of the next steps stay between two neighbours, so that both can be read.
SPAN_INLINE int StepsInside(int64_t position, int64_t step, int low, int high, int count) {
    const int64_t first = int64_t(low) << 16, last = (int64_t(high - 1) << 16) - 1;
    if (position < first || position > last) return 0;
    if (step == 0) return count;
    const int64_t steps = (step > 0 ? last - position : position - first) / (step > 0 ? step : -step) + 1;
    return int(std::min<int64_t>(steps, count));
}

// Mixes four neighbours for each of two pixels at a time. All lanes of a pixel hold its place between them.
SPAN_INLINE void SampleInside(Pixel* out, const PixelSource& source, int64_t x, int64_t y, int64_t xStep,
                              int64_t yStep, int count) {
    const auto lanes = [](int64_t place, int64_t step) __attribute__((always_inline)) {
        const auto a = uint16_t(place), b = uint16_t(place + step);
        return Words{a, a, a, a, a, a, a, a, b, b, b, b, b, b, b, b};
    };
    const Words isLeft = {0xffff, 0xffff, 0xffff, 0xffff, 0, 0, 0, 0,
                          0xffff, 0xffff, 0xffff, 0xffff, 0, 0, 0, 0};
    Words across = lanes(x, xStep), down = lanes(y, yStep);
    const auto acrossStep = uint16_t(2 * xStep), downStep = uint16_t(2 * yStep);
    const auto texelAt = [&](int64_t column, int64_t row) __attribute__((always_inline)) {
        return source.pixels + std::ptrdiff_t(row >> 16) * source.pitch + (column >> 16);
    };
    const auto load = [](const Pixel* first, const Pixel* second) __attribute__((always_inline)) {
        Pixel pairs[4];
        std::memcpy(pairs, first, 8);
        std::memcpy(pairs + 2, second, 8);
        return Widen(Load(pairs));
    };
    for (int i = 0; i < count; i += 2) {
        const bool isLast = i + 1 == count;
        const Pixel* first = texelAt(x, y);
        const Pixel* second = isLast ? first : texelAt(x + xStep, y + yStep);
        const Words below = down >> 8, right = across >> 8;
        const Words column = (load(first, second) * (256 - below) +
                              load(first + source.pitch, second + source.pitch) * below) >>
                             8;
        const Words weighted = column * ((right ^ isLeft) + (isLeft & 257));
        const Words mixed = (weighted +
                             __builtin_shufflevector(weighted, weighted, 4, 5, 6, 7, 0, 1, 2, 3, 12, 13, 14,
                                                     15, 8, 9, 10, 11) +
                             128) >>
                            8;
        const PairBytes bytes = __builtin_convertvector(
            __builtin_shufflevector(mixed, mixed, 0, 1, 2, 3, 8, 9, 10, 11), PairBytes);
        std::memcpy(out + i, &bytes, isLast ? sizeof(Pixel) : sizeof bytes);
        x += 2 * xStep;
        y += 2 * yStep;
        across += acrossStep;
        down += downStep;
    }
}

}  // namespace

void SampleSpan(Pixel* out, const PixelSource& source, float u, float v, float uStep, float vStep,
                int count) {
    int64_t x = ToFixed(u - 0.5f), y = ToFixed(v - 0.5f);
    const int64_t xStep = ToFixed(uStep), yStep = ToFixed(vStep);
    for (int i = 0; i < count;) {
        int some = StepsInside(x, xStep, source.left, source.right, count - i);
        some = std::min(some, StepsInside(y, yStep, source.top, source.bottom, count - i));
        if (some > 0) {
            SampleInside(out + i, source, x, y, xStep, yStep, some);
        } else {
            some = 1;
            out[i] = SampleAtEdge(source, int(x >> 16), int(y >> 16), uint16_t(x >> 8 & 255),
                                  uint16_t(y >> 8 & 255));
        }
        i += some;
        x += some * xStep;
        y += some * yStep;
    }
}

}  // namespace platform

#pragma clang diagnostic pop
