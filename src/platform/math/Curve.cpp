#include "platform/math/Curve.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

double Bezier(double a, double b, double c, double d, double t) {
    const double u = 1 - t;
    return u * u * u * a + 3 * u * u * t * b + 3 * u * t * t * c + t * t * t * d;
}

// Where on the segment its time reaches the wanted share.
// Time never runs backwards there, so halving finds it.
double FindShare(double outWeight, double inWeight, double time) {
    if (outWeight == CurveKey::Third && inWeight == CurveKey::Third) return time;
    double low = 0, high = 1;
    for (int i = 0; i < 40; ++i) {
        const double middle = (low + high) / 2;
        (Bezier(0, outWeight, 1 - inWeight, 1, middle) < time ? low : high) = middle;
    }
    return (low + high) / 2;
}

bool IsEarlier(const CurveKey& a, const CurveKey& b) { return a.time < b.time; }

float EvaluateSegment(const CurveKey& from, const CurveKey& to, float time) {
    if (std::isinf(from.outTangent) || std::isinf(to.inTangent)) return from.value;  // a step
    const double length = static_cast<double>(to.time) - from.time;
    const double outWeight = std::clamp(from.outWeight, 0.0f, 1.0f);
    const double inWeight = std::clamp(to.inWeight, 0.0f, 1.0f);
    const double share = FindShare(outWeight, inWeight, (static_cast<double>(time) - from.time) / length);
    return static_cast<float>(Bezier(from.value, from.value + from.outTangent * outWeight * length,
                                     to.value - to.inTangent * inWeight * length, to.value, share));
}

}  // namespace

Curve::Curve(std::vector<CurveKey> keys) : _keys(std::move(keys)) {
    for (auto key = _keys.begin(); key != _keys.end(); ++key) {
        std::rotate(std::upper_bound(_keys.begin(), key, *key, IsEarlier), key, key + 1);
    }
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue) {
    const float slope = endTime == startTime ? 0 : (endValue - startValue) / (endTime - startTime);
    return Curve({{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}});
}

Curve Curve::EaseInOut(float startTime, float startValue, float endTime, float endValue) {
    return Curve({{startTime, startValue}, {endTime, endValue}});
}

float Curve::Evaluate(float time) const {
    if (_keys.empty()) return 0;
    const auto next = std::ranges::upper_bound(_keys, time, {}, &CurveKey::time);
    if (next == _keys.begin()) return _keys.front().value;
    if (next == _keys.end()) return _keys.back().value;
    return EvaluateSegment(*std::prev(next), *next, time);
}

}  // namespace platform
