/*
 * Builds ranges and tests whether two of them, or a point and a range, touch. CheckCollision turns
 * away invalid ranges, chooses a test by the pair of types and reads the positions from the
 * anchors at that moment. Points and spheres share one distance test, and a rectangle is tested in
 * its anchor's space. A fan has to pass the distance test and then match by its angle or by one of
 * its two edges.
 */
#include "world/movement/Range.h"

#include <algorithm>
#include <cmath>

namespace game::world {

namespace {

using Param = RangeCollisionParam;

bool SpheresMeet(const Vector3& position1, float radius1, const Vector3& position2, float radius2,
                 const Param& param) {
    const auto way =
        param.OverridePosition1.value_or(position1) - param.OverridePosition2.value_or(position2);
    // Squares are compared to save the root; touching exactly counts as meeting.
    const float reach = radius1 + radius2 + param.OffsetRadius;
    return way.SqrMagnitude() <= reach * reach;
}

bool RectangleMeetsSphere(const Range& rectangle, const Vector3& position, float radius, const Param& param) {
    const auto center = param.OverridePosition1.value_or(rectangle.Center());
    // The position is brought into the anchor's space, where the box lies along the axes, and is
    // then measured from the box's center. An override for the first position replaces that
    // center, so it is read in the same space.
    const auto local =
        rectangle.Anchor()->InverseTransformPoint(param.OverridePosition2.value_or(position)) - center;
    const auto extents = rectangle.Size() / 2;
    float outside = 0;
    for (int axis = 0; axis < 3; ++axis) {
        // Only axes on which the position lies beyond a face add to the distance. With extents
        // (2,1,3) and local (3,0,4) the excess is 1 on x and 1 on z, so outside is 2: a reach of
        // 1.5 (2.25) meets it, a reach of 1 does not.
        const float beyond = std::abs(local[axis]) - extents[axis];
        if (beyond > 0) outside += beyond * beyond;
    }
    const float reach = param.OffsetRadius + radius;
    return outside == 0 || outside <= reach * reach;
}

// Headings run clockwise from the world's forward axis; straight ahead is 360.
bool IsInFanAngle(const Vector3& apex, float opening, float baseYaw, const Vector3& point) {
    const auto way = point - apex;
    const float angle = Vector3::Angle(Vector3::Forward, way);
    // Angle gives no side, so the sign of x decides: 90 to the right stays 90, 90 to the left
    // becomes 270.
    float heading = way.x > 0 ? angle : 360 - angle;
    float start = baseYaw - opening / 2;
    // Brings the start into one turn: a yaw of 0 with an opening of 90 starts at -45, which
    // becomes 315. The clamp holds rounding within the limits.
    start = std::clamp(start - 360 * std::floor(start / 360), 0.0f, 360.0f);
    const float end = start + opening;
    // The fan runs past the forward axis, here from 315 to 405. A heading of 350 is compared as it
    // is, while 30 becomes 390 and so falls inside.
    if (end > 360) {
        if (heading > 180) return start <= heading && heading < end;
        heading += 360;
    }
    return start <= heading && heading <= end;
}

// Catches a sphere whose center lies outside the angle but which still overlaps a straight side.
// Each side is a level line of length reach from the apex.
bool DoFanEdgesMeet(const Vector3& apex, float reach, float opening, float baseYaw, const Vector3& center,
                    float radius) {
    const auto meets = [&](float yaw) {
        const auto edge = Quaternion::Euler(0, yaw, 0) * Vector3{0, 0, reach};
        return RangeHelper::CheckCollisionLineSphare(apex, apex + edge, center, radius);
    };
    return meets(baseYaw - opening / 2) || meets(baseYaw + opening / 2);
}

bool FanMeetsSphere(const Range& fan, const Range& other, const Param& param) {
    const auto apex = fan.Anchor()->Position();
    const auto position = other.Anchor()->Position();
    return SpheresMeet(apex, fan.Radius(), position, other.Radius(), param) &&
           RangeHelper::CheckCollisionFanSphereIgnoreDistance(apex, fan.Radius(), fan.FanHitAngle(),
                                                              fan.Anchor()->EulerAngles().y, position,
                                                              other.Radius());
}

bool IsRound(const Range& range) {
    return range.RangeType() == RangeType::Point || range.RangeType() == RangeType::Sphere;
}

}  // namespace

// Each type takes only its own fields from the parameter; the others are ignored. An unknown type
// gives a default range.
Range Range::Create(const RangeCreateParam& param, Ptr<Transform> anchor) {
    switch (param.Type) {
        case world::RangeType::Point:
            return RangePoint(std::move(anchor));
        case world::RangeType::Sphere:
            return RangeSphere(param.Radius, std::move(anchor));
        case world::RangeType::Rectangle:
            return RangeRectangle(param.Size, param.Center, std::move(anchor));
        case world::RangeType::Fan:
            return RangeFan(param.Radius, param.SectorAngle, std::move(anchor));
        default:
            return {};
    }
}

RangeRectangle::RangeRectangle(const Vector3& size, const Vector3& center, Ptr<Transform> anchor)
    : Range(world::RangeType::Rectangle, std::move(anchor), 0) {
    _size = size;
    _center = center;
    const auto max = center + size / 2;
    const auto min = center - size / 2;
    // The radius is the distance from the anchor to the farther of the two opposite corners, the
    // minimum radius that to the nearest face. Size (4,2,6) around the anchor gives about 3.74 and
    // 1. The minimum turns negative when the anchor lies outside the box.
    _radius = std::max(max.Magnitude(), min.Magnitude());
    _minRadius = std::min({max.x, max.y, max.z, -min.x, -min.y, -min.z});
}

platform::Bounds Range::Bounds() const {
    // Relative to the anchor, with half sizes. A fan gets the box of its full radius, whatever its
    // angle.
    return _type == world::RangeType::Rectangle ? platform::Bounds{_center, _size / 2}
                                                : platform::Bounds{{}, Vector3::One * _radius};
}

bool Range::CheckCollision(const Range& range) const { return RangeHelper::CheckCollision(*this, range); }

// The order of the arguments matters for a fan, which is tested only as the first range and
// against a point or sphere. Two rectangles, or a fan as the second range, give false.
bool RangeHelper::CheckCollision(const Range& range1, const Range& range2, const Param& param) {
    if (!range1.IsValidRange() || !range2.IsValidRange()) return false;
    if (IsRound(range2)) {
        const auto position2 = [&] { return range2.Anchor()->Position(); };
        if (range1.RangeType() == RangeType::Fan) return FanMeetsSphere(range1, range2, param);
        if (range1.RangeType() == RangeType::Rectangle)
            return RectangleMeetsSphere(range1, position2(), range2.Radius(), param);
        return SpheresMeet(range1.Anchor()->Position(), range1.Radius(), position2(), range2.Radius(), param);
    }
    return IsRound(range1) && range2.RangeType() == RangeType::Rectangle &&
           RectangleMeetsSphere(range2, range1.Anchor()->Position(), range1.Radius(), param);
}

// The point is treated as a sphere of radius 0, widened by the offset. A fan gives false here.
bool RangeHelper::CheckCollision(const Vector3& point1, const Range& range2, float offsetRadius) {
    if (!range2.IsValidRange()) return false;
    const Param param{{}, {}, offsetRadius};
    if (range2.RangeType() == RangeType::Rectangle) return RectangleMeetsSphere(range2, point1, 0, param);
    return IsRound(range2) && SpheresMeet(point1, 0, range2.Anchor()->Position(), range2.Radius(), param);
}

bool RangeHelper::CheckCollisionFanSphereIgnoreDistance(const Vector3& pos1, float radius1, float fanHitAngle,
                                                        float fanBaseAngle, const Vector3& pos2,
                                                        float radius2) {
    return IsInFanAngle(pos1, fanHitAngle, fanBaseAngle, pos2) ||
           DoFanEdgesMeet(pos1, radius1, fanHitAngle, fanBaseAngle, pos2, radius2);
}

bool RangeHelper::CheckCollisionLineSphare(const Vector3& lineStart, const Vector3& lineEnd,
                                           const Vector3& circlePos, float radius) {
    // The ends are tested on their own, since a sphere beyond an end can still touch it although
    // its center projects outside the line.
    if (SpheresMeet(lineStart, 0, circlePos, radius, {}) || SpheresMeet(lineEnd, 0, circlePos, radius, {}))
        return true;
    const auto line = lineEnd - lineStart;
    const auto way = circlePos - lineStart;
    const float length = line.Magnitude();
    // With no length the end tests have settled it already, and the divisions below would fail.
    if (length == 0) return false;
    const float along = Vector3::Dot(line, way) / length;
    // The cross product divided by the length is the distance from the line. For a line (0,0,10)
    // and way (3,0,4), along is 4 and the distance is 3, so a radius of 3.5 hits.
    return along >= 0 && along <= length && Vector3::Cross(line, way).Magnitude() / length < radius;
}

}  // namespace game::world
