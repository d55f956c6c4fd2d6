/*
 * Provides a closed range over a number type and a float that can be missing or infinite. Range
 * does its arithmetic end by end and leaves reversed ends as they are, except that Clamp refuses
 * them. WrappedFloat builds its comparisons on == and <, so the rules for missing and infinite
 * values sit in those two.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <limits>
#include <optional>

#include "framework/Platform.h"
#include "platform/math/Rounding.h"
#include "platform/object/Exception.h"
#include "platform/record/Fields.h"

namespace game {

// A closed range. Nothing keeps Min below Max.
template <class T>
struct Range {
    T Min{};
    T Max{};

    T Size() const { return Max - Min; }
    // Never negative for ordinary values, even when the ends are reversed: from 5 to 2 the size is
    // -3 and the length 3.
    T Length() const { return Size() < 0 ? -Size() : Size(); }
    // Halved as a float, so whole-number ranges keep the half: 1 to 4 gives 2.5.
    float Center() const { return static_cast<float>(Min) + static_cast<float>(Max - Min) * 0.5f; }
    T Clamp(T point) const {
        // With reversed ends no point could satisfy both bounds, so this throws instead of picking
        // one.
        if (Min > Max) throw platform::ArgumentException("The range ends before it begins");
        return point < Min ? Min : point > Max ? Max : point;
    }
    bool InRange(T point) const { return Min <= point && point <= Max; }
    bool Overwrap(const Range& target) const {
        // Testing both ways covers a range that lies wholly inside the other. Touching ends count:
        // 0 to 3 and 3 to 5 overlap.
        return InRange(target.Min) || InRange(target.Max) || target.InRange(Min) || target.InRange(Max);
    }
    Range Extension(const Range& target) const {
        // Covers any gap between the two as well: 0 to 2 and 5 to 6 give 0 to 6.
        return {std::min(Min, target.Min), std::max(Max, target.Max)};
    }
    // A negative amount shrinks the range and can reverse it: 2 to 3 grown by -1 gives 3 to 2.
    Range Grow(T point) const { return {Min - point, Max + point}; }

    friend Range operator+(const Range& a, const Range& b) { return {a.Min + b.Min, a.Max + b.Max}; }
    // Subtracts like ends from each other: 5 to 9 minus 1 to 2 gives 4 to 7.
    friend Range operator-(const Range& a, const Range& b) { return {a.Min - b.Min, a.Max - b.Max}; }
    friend Range operator*(const Range& a, float factor) {
        const auto scaled = [factor](T end) -> T {
            // Whole numbers pass through float too, so ends beyond 2^24 can lose their last
            // digits.
            const float product = static_cast<float>(end) * factor;
            if constexpr (std::is_integral_v<T>) return platform::ToInt(product);
            return product;
        };
        return {scaled(a.Min), scaled(a.Max)};
    }
    friend Range operator*(float factor, const Range& a) { return a * factor; }
    FIELDS(Range, Min, Max)
};
using MinMax = Range<float>;
using MinMaxInt = Range<int>;
// The specialisations must be declared before any use; otherwise an including file could
// instantiate the general version.
template <>
const platform::RecordType& MinMax::DescribeRecord();
template <>
const platform::RecordType& MinMaxInt::DescribeRecord();

// A number that may be missing or without bound: remaining distances and times. An infinity of either sign
// counts as more than every number.
class WrappedFloat {
public:
    static const WrappedFloat None, PositiveInfinity, NegativeInfinity;

    constexpr WrappedFloat() = default;
    constexpr WrappedFloat(std::optional<float> value) : _value(value) {}
    // Left implicit so that the operators can return plain floats as results.
    constexpr WrappedFloat(float value) : _value(value) {}

    constexpr std::optional<float> Value() const { return _value; }
    constexpr bool HasValue() const { return _value.has_value(); }
    bool IsInfinity() const { return _value && std::isinf(*_value); }

    friend WrappedFloat operator+(const WrappedFloat& a, const WrappedFloat& b);
    friend WrappedFloat operator-(const WrappedFloat& a, const WrappedFloat& b);
    friend WrappedFloat operator*(const WrappedFloat& a, const WrappedFloat& b);
    friend WrappedFloat operator/(const WrappedFloat& a, const WrappedFloat& b);
    // Two missing values are equal, and infinities are equal only with the same sign.
    friend bool operator==(const WrappedFloat& a, const WrappedFloat& b) { return a._value == b._value; }
    friend bool operator<(const WrappedFloat& a, const WrappedFloat& b);
    friend bool operator>(const WrappedFloat& a, const WrappedFloat& b) { return b < a; }
    // None <= None holds through the equality, while None against a number is false in either
    // direction.
    friend bool operator<=(const WrappedFloat& a, const WrappedFloat& b) { return a < b || a == b; }
    friend bool operator>=(const WrappedFloat& a, const WrappedFloat& b) { return b < a || a == b; }

private:
    // Empty means missing; an infinity is stored as the float's own.
    std::optional<float> _value;
};

// The constants are of the class's own type, which is complete only here, so they are defined
// after it.
inline constexpr WrappedFloat WrappedFloat::None{};
inline constexpr WrappedFloat WrappedFloat::PositiveInfinity{std::numeric_limits<float>::infinity()};
inline constexpr WrappedFloat WrappedFloat::NegativeInfinity{-std::numeric_limits<float>::infinity()};

}  // namespace game
