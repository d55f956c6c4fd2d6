/*
 * Defines the record descriptions of the two named ranges and the arithmetic of WrappedFloat. The
 * operators deal with missing operands first and infinite ones next, so both numbers exist when
 * they are read.
 */
#include "framework/math/Ranges.h"

#include "platform/record/Records.h"

namespace game {

template <>
const RecordType& MinMax::DescribeRecord() {
    // Built on the first call and shared by later ones.
    static const auto type = platform::MakeRecordType<MinMax>();
    return type;
}
template <>
const RecordType& MinMaxInt::DescribeRecord() {
    static const auto type = platform::MakeRecordType<MinMaxInt>();
    return type;
}

WrappedFloat operator+(const WrappedFloat& a, const WrappedFloat& b) {
    // A missing operand is neutral in a sum; only two missing ones give None.
    if (!a.HasValue()) return b;
    if (!b.HasValue()) return a;
    if (a.IsInfinity() || b.IsInfinity()) return WrappedFloat::PositiveInfinity;
    return *a._value + *b._value;
}

WrappedFloat operator-(const WrappedFloat& a, const WrappedFloat& b) {
    // The sides differ: None minus 5 is None, but 5 minus None is 5.
    if (!a.HasValue()) return WrappedFloat::None;
    if (!b.HasValue()) return a;
    if (a.IsInfinity()) return WrappedFloat::PositiveInfinity;
    if (b.IsInfinity()) return WrappedFloat::NegativeInfinity;
    return *a._value - *b._value;
}

WrappedFloat operator*(const WrappedFloat& a, const WrappedFloat& b) {
    if (!a.HasValue() || !b.HasValue()) return WrappedFloat::None;
    // Decided before multiplying, so 0 times infinity is PositiveInfinity and not NaN.
    if (a.IsInfinity() || b.IsInfinity()) return WrappedFloat::PositiveInfinity;
    return *a._value * *b._value;
}

WrappedFloat operator/(const WrappedFloat& a, const WrappedFloat& b) {
    if (!a.HasValue() || !b.HasValue()) return WrappedFloat::None;
    if (a.IsInfinity()) return WrappedFloat::PositiveInfinity;
    if (b.IsInfinity()) return 0.0f;
    return *a._value / *b._value;
}

bool operator<(const WrappedFloat& a, const WrappedFloat& b) {
    // NegativeInfinity is therefore not less than 5, while 5 is less than it.
    if (!a.HasValue() || !b.HasValue() || a.IsInfinity()) return false;
    return b.IsInfinity() || *a._value < *b._value;
}

}  // namespace game
