#pragma once

#include <algorithm>
#include <cmath>
#include <span>

#include "platform/math/Vector2.h"

namespace platform {

// The first pixel whose middle lies at or behind the position; far out for one that is no number.
inline int FirstPixel(float position) {
    constexpr float farthest = 1e6f;
    if (!(position > -farthest)) return int(-farthest);
    const float shifted = std::min(position, farthest) - 0.5f;
    const int whole = int(shifted);
    return whole + (float(whole) < shifted);
}

// Calls row(y, left, right) for the pixels whose middles a convex polygon covers. Neighbours that share an
// edge leave no gap and draw no pixel twice.
template <class Row>
void ScanConvex(std::span<const Vector2> points, int top, int bottom, Row&& row) {
    float highest = points[0].y, lowest = points[0].y;
    for (const auto p : points) {
        highest = std::min(highest, p.y);
        lowest = std::max(lowest, p.y);
    }
    top = std::max(top, FirstPixel(highest));
    bottom = std::min(bottom, FirstPixel(lowest));
    for (int y = top; y < bottom; ++y) {
        const float middle = float(y) + 0.5f;
        float left = 1e9f, right = -1e9f;
        for (size_t i = 0; i < points.size(); ++i) {
            Vector2 upper = points[i], lower = points[i + 1 == points.size() ? 0 : i + 1];
            if (upper.y > lower.y) std::swap(upper, lower);
            if (middle < upper.y || middle >= lower.y) continue;
            const float x = upper.x + (middle - upper.y) * (lower.x - upper.x) / (lower.y - upper.y);
            left = std::min(left, x);
            right = std::max(right, x);
        }
        if (left < right) row(y, FirstPixel(left), FirstPixel(right));
    }
}

// The same for a triangle, in less time.
template <class Row>
void ScanTriangle(Vector2 a, Vector2 b, Vector2 c, int top, int bottom, Row&& row) {
    if (b.y < a.y) std::swap(a, b);
    if (c.y < b.y) std::swap(b, c);
    if (b.y < a.y) std::swap(a, b);
    const int middle = std::clamp(FirstPixel(b.y), top, bottom);
    const auto scan = [&](Vector2 from, Vector2 to, int y, int end) {
        if (y >= end) return;
        const float longSlope = (c.x - a.x) / (c.y - a.y), slope = (to.x - from.x) / (to.y - from.y);
        for (; y < end; ++y) {
            const float height = float(y) + 0.5f;
            const int first = FirstPixel(a.x + (height - a.y) * longSlope);
            const int second = FirstPixel(from.x + (height - from.y) * slope);
            if (first != second) row(y, std::min(first, second), std::max(first, second));
        }
    };
    scan(a, b, std::max(top, FirstPixel(a.y)), middle);
    scan(b, c, middle, std::min(bottom, FirstPixel(c.y)));
}

}  // namespace platform
