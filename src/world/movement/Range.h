#pragma once

#include <optional>

#include "data/definition/RangeCreateParam.h"
#include "framework/Platform.h"
#include "platform/math/Bounds.h"
#include "platform/scene/Transform.h"

namespace game::world {

using data::RangeCreateParam;
using data::RangeType;

// The reach of an action: a point, a sphere, a box in its anchor's space, or a horizontal fan. It follows its
// anchor, so a test always sees where that stands now. A range without a living anchor meets nothing.
class Range {
public:
    Range() = default;  // none
    static Range Create(const RangeCreateParam& param, Ptr<Transform> anchor);

    bool IsValidRange() const { return _anchor != nullptr; }
    world::RangeType RangeType() const { return _type; }
    const Ptr<Transform>& Anchor() const { return _anchor; }
    float Radius() const { return _radius; }        // to the farthest corner
    float MinRadius() const { return _minRadius; }  // to the nearest face
    platform::Bounds Bounds() const;                // in the anchor's space
    float FanHitAngle() const { return _fanHitAngle; }
    const Vector3& Size() const { return _size; }
    const Vector3& Center() const { return _center; }

    // 0 and nowhere for an invalid one.
    float GetSafeRadius() const { return IsValidRange() ? _radius : 0; }
    Ptr<Transform> GetSafeAnchor() const { return IsValidRange() ? _anchor : nullptr; }

    bool CheckCollision(const Range& range) const;

protected:
    Range(world::RangeType type, Ptr<Transform> anchor, float radius)
        : _type(type), _anchor(std::move(anchor)), _radius(radius), _minRadius(radius) {}

    world::RangeType _type = world::RangeType::None;
    Ptr<Transform> _anchor;
    float _radius = 0;
    float _minRadius = 0;
    Vector3 _size;
    Vector3 _center;
    float _fanHitAngle = 0;
};

struct RangePoint : Range {
    explicit RangePoint(Ptr<Transform> anchor) : Range(world::RangeType::Point, std::move(anchor), 0) {}
};
struct RangeSphere : Range {
    RangeSphere(float radius, Ptr<Transform> anchor)
        : Range(world::RangeType::Sphere, std::move(anchor), radius) {}
};
struct RangeRectangle : Range {  // size and centre in the anchor's space
    RangeRectangle(const Vector3& size, const Vector3& center, Ptr<Transform> anchor);
};
struct RangeFan : Range {  // the full opening in degrees, around the anchor's heading
    RangeFan(float radius, float fanHitAngle, Ptr<Transform> anchor)
        : Range(world::RangeType::Fan, std::move(anchor), radius) {
        _fanHitAngle = fanHitAngle;
    }
};

struct RangeCollisionParam {
    std::optional<Vector3> OverridePosition1;  // of a rectangle: its centre, in its anchor's space
    std::optional<Vector3> OverridePosition2;
    float OffsetRadius = 0;  // what may lie between the shapes
};

// Touching counts as meeting. A fan is tested only as the first shape, and against points and spheres; boxes
// and fans don't meet each other.
struct RangeHelper {
    static bool CheckCollision(const Range& range1, const Range& range2,
                               const RangeCollisionParam& param = {});
    static bool CheckCollision(const Range& range1, const Range& range2, float offsetRadius) {
        return CheckCollision(range1, range2, RangeCollisionParam{{}, {}, offsetRadius});
    }
    static bool CheckCollision(const Vector3& point1, const Range& range2, float offsetRadius = 0);
    static bool CheckCollisionFanSphereIgnoreDistance(const Vector3& pos1, float radius1, float fanHitAngle,
                                                      float fanBaseAngle, const Vector3& pos2, float radius2);
    static bool CheckCollisionLineSphare(const Vector3& lineStart, const Vector3& lineEnd,
                                         const Vector3& circlePos, float radius);
};

// Scales a hit radius, with a least value.
struct HitRadiusParam {
    float Rate = 1;
    float Offset = 0;
    float Min = 0;

    float CalcRadius(float radius) const { return std::max(Rate * radius + Offset, Min); }
};

}  // namespace game::world
