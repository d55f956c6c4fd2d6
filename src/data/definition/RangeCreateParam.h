/*
 * Describes an area by its shape and measures. The factories fill in what their shape needs and
 * leave the other fields at their defaults.
 */
#pragma once

#include "framework/Platform.h"
#include "platform/math/Vector3.h"
#include "platform/record/Enum.h"

namespace game::data {

ENUM(RangeType, None, Point, Sphere, Rectangle, Fan, FreeRectangle);

// How far something reaches, relative to whatever it is fixed to.
struct RangeCreateParam {
    // The factories fill these fields by position, so their order must stay as it is.
    RangeType Type = RangeType::None;
    float Radius = 0;
    Vector3 Size;
    Vector3 Center;
    float SectorAngle = 0;  // in degrees

    static RangeCreateParam Create_Point() { return {RangeType::Point}; }
    static RangeCreateParam Create_Sphere(float radius) { return {RangeType::Sphere, radius}; }
    static RangeCreateParam Create_Rectangle(const Vector3& size, const Vector3& center) {
        return {RangeType::Rectangle, 0, size, center};
    }
    static RangeCreateParam Create_Fan(float radius, float sectorAngle) {
        return {RangeType::Fan, radius, {}, {}, sectorAngle};
    }
    // Compares every field, including those the shape doesn't use.
    bool operator==(const RangeCreateParam&) const = default;
};

}  // namespace game::data
