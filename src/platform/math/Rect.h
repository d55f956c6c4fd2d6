/*
 * Describes rectangles by their lowest corner and their size, in floats and in whole cells. In
 * both types the lower edges are inside and the upper ones outside, so that rectangles side by
 * side share no point. Corners and centre are worked out from the four fields on each call, and
 * sizes are not checked.
 */
#pragma once

#include "platform/math/Vector2.h"
#include "platform/math/Vector2Int.h"

namespace platform {

// A rectangle from its lowest corner.
struct Rect {
    // StoredNumbers copies the fields to and from records as raw floats, so their order here is
    // the stored form.
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    static constexpr Rect From(Vector2 position, Vector2 size) {
        return {position.x, position.y, size.x, size.y};
    }
    // A max below min gives a negative size, and such a rectangle contains no point.
    static constexpr Rect FromMinMax(Vector2 min, Vector2 max) { return From(min, max - min); }

    constexpr Vector2 Position() const { return {x, y}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Min() const { return {x, y}; }
    constexpr Vector2 Max() const { return {x + width, y + height}; }
    constexpr Vector2 Center() const { return {x + width * 0.5f, y + height * 0.5f}; }
    constexpr bool operator==(const Rect&) const = default;

    // The lower edges belong to it, the upper ones to its neighbours.
    constexpr bool Contains(Vector2 p) const {
        return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height;
    }
    constexpr bool Overlaps(const Rect& o) const {
        // Touching is not overlapping: with x 0 and width 2, a neighbour at x 2 fails at 2 < 2.
        return o.x + o.width > x && o.x < x + width && o.y + o.height > y && o.y < y + height;
    }
};

// A rectangle of cells.
struct RectInt {
    // Stored in this order too, as int32_t.
    int32_t x = 0;
    int32_t y = 0;
    int32_t width = 0;
    int32_t height = 0;

    constexpr Vector2Int Position() const { return {x, y}; }
    constexpr Vector2Int Size() const { return {width, height}; }
    constexpr Vector2Int Min() const { return {x, y}; }
    constexpr Vector2Int Max() const { return {x + width, y + height}; }  // the first cell beyond
    // Dividing as float keeps the half cell: from x 0, a width of 3 has its centre at 1.5.
    constexpr Vector2 Center() const { return {x + width / 2.0f, y + height / 2.0f}; }
    constexpr bool operator==(const RectInt&) const = default;

    constexpr bool Contains(Vector2Int p) const {
        return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height;
    }
    constexpr bool Overlaps(const RectInt& o) const {
        return o.x + o.width > x && o.x < x + width && o.y + o.height > y && o.y < y + height;
    }
};

}  // namespace platform
