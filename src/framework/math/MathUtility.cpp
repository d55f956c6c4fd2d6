/*
 * Collects numeric helpers for easing, rounding, bit scans, smoothed movement, rotations,
 * permutations and screen positions. The rounding helpers go through the number's text, whose
 * limited digits drop the noise of binary fractions. What has to last between calls stays with the
 * caller and is changed through references: the velocity of the damping, the bits still to be
 * scanned and the list being permuted.
 */
#include "framework/math/MathUtility.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <numeric>

#include "framework/core/TimeEx.h"
#include "platform/collection/Sequence.h"
#include "platform/math/Rounding.h"
#include "platform/text/Format.h"
#include "platform/text/Number.h"

namespace game {

namespace {

constexpr float c_halfPi = 1.5707964f;
constexpr float c_pi = 3.1415927f;

// The value as its usual text reads, with 7 or 15 significant digits.
template <class T>
int ToWholeNumber(T val) {
    const auto text = ToText(val);
    // 2.9999998f prints as "3" and gives 3. A text with a point, or one that does not parse as an
    // int, leaves the work to ToInt on the value itself.
    if (text.find('.') == std::string::npos) {
        if (const auto whole = TryParse<int>(text)) return *whole;
    }
    return ToInt(val);
}

}  // namespace

float MathUtility::Easing(float t, float totalTime, EasingType type) {
    const float r = t / totalTime;
    // Runs from 0 to 2 over the whole time, so the in-out curves change halves at 1. EaseInOutQuad
    // at three quarters has b = 1.5 and gives 0.875. The total time must not be 0.
    const float b = t / (totalTime * 0.5f);
    const auto power = [](float x, int n) {
        float result = x;
        for (int i = 1; i < n; ++i) result *= x;
        return result;
    };
    switch (type) {
        case EasingType::EaseInSine:
            return 1 - std::cos(t * c_halfPi / totalTime);
        case EasingType::EaseOutSine:
            return std::sin(t * c_halfPi / totalTime);
        case EasingType::EaseInOutSine:
            return -0.5f * (std::cos(c_pi * r) - 1);
        case EasingType::EaseInQuad:
            return r * r;
        case EasingType::EaseOutQuad:
            return -r * (r - 2);
        case EasingType::EaseInOutQuad:
            return b < 1 ? 0.5f * b * b : -0.5f * ((b - 1) * (b - 3) - 1);
        case EasingType::EaseInCubic:
            return power(r, 3);
        case EasingType::EaseOutCubic:
            return power(r - 1, 3) + 1;
        case EasingType::EaseInOutCubic:
            return b < 1 ? 0.5f * power(b, 3) : 0.5f * (power(b - 2, 3) + 2);
        case EasingType::EaseInQuart:
            return power(r, 4);
        case EasingType::EaseOutQuart:
            return 1 - power(r - 1, 4);
        case EasingType::EaseInOutQuart:
            return b < 1 ? 0.5f * power(b, 4) : -0.5f * (power(b - 2, 4) - 2);
        case EasingType::EaseOutCirc:
            return std::sqrt(1 - (r - 1) * (r - 1));
        default:
            // None and values without a curve are linear.
            return r;
    }
}

int MathUtility::SafeFloatToInt(float val) { return ToWholeNumber(val); }
int MathUtility::SafeDoubleToInt(double val) { return ToWholeNumber(val); }
int MathUtility::SafeCeilFloat(float val) { return SafeCeilString(ToText(val), val); }
int MathUtility::SafeCeilDouble(double val) { return SafeCeilString(ToText(val), val); }
int MathUtility::SafeCeilString(std::string_view str, double val) {
    // Rounds up what the text says: 2.0000002f prints as "2" and stays 2, where rounding up the
    // float itself would give 3.
    return ToInt(std::ceil(TryParse<double>(str).value_or(val)));
}

int MathUtility::GetBitIndex(uint64_t x) { return x == 0 ? -1 : std::countr_zero(x); }

int MathUtility::GetBitIndexDelete(uint64_t& x) {
    const int index = GetBitIndex(x);
    // Subtracting 1 flips the lowest set bit and the zeros below it, so the mask removes just that
    // bit: 12 returns 2 and leaves 8. Zero returns -1 and stays 0, which can end a loop.
    x &= x - 1;
    return index;
}

Vector3 MathUtility::CustomSmoothDamp(const Vector3& current, const Vector3& target, Vector3& refVelocity,
                                      float speedTime, std::optional<float> maxSpeed,
                                      std::optional<float> deltaTime) {
    // The lower bound keeps the division below from meeting zero.
    const float smoothTime = std::max(speedTime, 0.0001f);
    // The game clock is read even when a step is given, since value_or evaluates its argument
    // first.
    const float dt = deltaTime.value_or(TimeEx::GameDeltaTime());
    const float omega = 2 / smoothTime;
    const float x = omega * dt;
    const double wide = x;
    const auto decay = static_cast<float>(1 / (1 + wide + 0.48 * wide * wide + 0.235 * wide * wide * wide));
    auto change = current - target;
    if (maxSpeed) {
        const float maxChange = *maxSpeed * smoothTime;
        const float length = change.Magnitude();
        if (length > maxChange) change = change / length * maxChange;
    }
    // If the change was shortened, this goal lies short of the target, at most maxChange from the
    // current position, and that limits the speed.
    const auto goal = current - change;
    const auto temp = (refVelocity + omega * change) * dt;
    refVelocity = (refVelocity - omega * temp) * decay;
    const auto result = goal + (change + temp) * decay;
    // The product is positive only if the result lies beyond the target as seen from the start:
    // from 0 to 10, a result of 10.5 gives 5, so the target is returned. Clearing the velocity
    // keeps the next call from carrying on past it.
    if (Vector3::Dot(target - current, result - target) <= 0) return result;
    refVelocity = Vector3::Zero;  // the step went past the target
    return target;
}

Vector2 MathUtility::GetCirclePosition(float angle, float radiusX, float radiusY) {
    // The factor is pi / 180: angles are in degrees, with 0 on the positive x axis and 90 on the
    // positive y axis.
    const float radians = angle * 0.017453292f;
    return {std::cos(radians) * radiusX, std::sin(radians) * radiusY};
}

bool MathUtility::isApproximate(const Quaternion& q1, const Quaternion& q2, float precision) {
    // A quaternion and its negative are the same rotation, hence the absolute value. Both must
    // have unit length for the product to measure closeness.
    return std::fabs(Quaternion::Dot(q1, q2)) >= 1 - precision;
}
bool MathUtility::isNearEqual(const Quaternion& q1, const Quaternion& q2) {
    return std::fabs(Quaternion::Dot(q1, q2)) >= 0.99999f;
}

bool MathUtility::NextPermutation(std::vector<int>& indices) {
    // After the last order the standard function also puts the list back into ascending order.
    return std::next_permutation(indices.begin(), indices.end());
}

Sequence<std::vector<int>> MathUtility::EnumeratePermutationIndex(int count) {
    return [count]() -> platform::Cursor<std::vector<int>> {
        std::vector<int> indices(static_cast<size_t>(count));
        std::iota(indices.begin(), indices.end(), 0);
        // The ascending order is yielded before the first rearrangement, so a count of 0 yields
        // one empty list and a count of 3 yields six orders.
        do {
            co_yield indices;
        } while (NextPermutation(indices));
    };
}

Vector3 MathUtility::ConvertWorldToBaseScreenPos(const Vector3& pos, float screenWidth, float screenHeight) {
    const float aspect = screenWidth / screenHeight;
    // 640 / 960 is two thirds. Narrower screens keep the width of 640 and gain height; others keep
    // the height of 960 and gain width.
    const bool isNarrow = aspect < 0.6666667f;
    const float baseWidth = isNarrow ? 640 : aspect * 960;
    const float baseHeight = isNarrow ? 640 / aspect : 960;
    // Takes x from -aspect to aspect and y from -1 to 1, upwards. Subtracting half the surplus
    // centres the base area, so (0, 0) gives (320, 480) on every screen, and the left edge of a
    // wide one is negative.
    return {(pos.x + aspect) * baseWidth / (2 * aspect) - (baseWidth - 640) * 0.5f,
            (1 - pos.y) * baseHeight * 0.5f - (baseHeight - 960) * 0.5f, pos.z};
}

}  // namespace game
