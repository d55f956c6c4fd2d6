#pragma once

#include <vector>

#include "platform/record/Fields.h"

namespace platform {

// One point of a curve. The tangents are slopes; a weight says how far along the segment its tangent reaches.
struct CurveKey {
    static constexpr float Third = 1.0f / 3;

    float time = 0;
    float value = 0;
    float inTangent = 0;
    float outTangent = 0;
    float inWeight = Third;
    float outWeight = Third;
    FIELDS(CurveKey, time, value, inTangent, outTangent, inWeight, outWeight)
};

// A value over time. A segment between keys with the plain weight of a third is a cubic Hermite curve, with
// other weights a cubic Bezier curve in time and value. Before its first and after its last key the curve
// keeps their values.
class Curve {
public:
    Curve() = default;
    Curve(std::vector<CurveKey> keys);  // in any order

    static Curve Linear(float startTime, float startValue, float endTime, float endValue);
    static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue);

    float Evaluate(float time) const;  // 0 without keys

    const std::vector<CurveKey>& Keys() const { return _keys; }
    bool operator==(const Curve& other) const { return _keys == other._keys; }
    float Duration() const { return _keys.empty() ? 0 : _keys.back().time; }  // the time of the last key

private:
    std::vector<CurveKey> _keys;
};

}  // namespace platform
