#pragma once

#include <concepts>
#include <cstdint>
#include <limits>
#include <optional>

#include "framework/Platform.h"
#include "platform/math/Rounding.h"

namespace game::data {

// A quantity of the battle as a real number and as an integer at once; each caller reads the part that suits
// it. After construction the parts go their own ways: every operation works on each by itself.
struct MultiValue {
    double DoubleValue = 0;
    int64_t LongValue = 0;
    bool BooleanValue = false;  // set only when the value was made from a boolean

    static const MultiValue Zero, One;

    constexpr MultiValue() = default;
    MultiValue(std::floating_point auto d) : DoubleValue(d), LongValue(ToNearestLong(d)) {}
    template <std::integral I>
    constexpr MultiValue(I l) {
        if constexpr (std::same_as<I, bool>) {
            BooleanValue = l;
        } else {
            DoubleValue = static_cast<double>(l);
            LongValue = l;
        }
    }
    // An absent one is 0, or false.
    template <class T>
    MultiValue(const std::optional<T>& value) {
        if (value) *this = MultiValue(*value);
    }
    constexpr MultiValue(double d, int64_t l) : DoubleValue(d), LongValue(l) {}

    float Cast_D2F() const { return static_cast<float>(DoubleValue); }
    int64_t Cast_D2L() const { return ToNearestLong(DoubleValue); }
    int32_t Cast_D2I() const { return ToInt(DoubleValue); }
    int32_t Cast_L2I() const { return static_cast<int32_t>(LongValue); }  // its low half

    MultiValue ClampMinus() const { return Max(Zero); }  // a negative quantity becomes 0
    MultiValue ClampPlus() const { return Min(Zero); }
    MultiValue Abs() const {
        return {DoubleValue < 0 ? -DoubleValue : DoubleValue, LongValue < 0 ? -LongValue : LongValue};
    }
    MultiValue Round(bool halfToEven = false) const {  // of the real part alone
        return {halfToEven ? RoundHalfToEven(DoubleValue) : RoundHalfAwayFromZero(DoubleValue), LongValue};
    }
    MultiValue Max(const MultiValue& o) const {
        return {DoubleValue > o.DoubleValue ? DoubleValue : o.DoubleValue,
                LongValue > o.LongValue ? LongValue : o.LongValue};
    }
    MultiValue Min(const MultiValue& o) const {
        return {DoubleValue < o.DoubleValue ? DoubleValue : o.DoubleValue,
                LongValue < o.LongValue ? LongValue : o.LongValue};
    }
    MultiValue ToDouble() const { return DoubleValue; }  // the other part is made anew from it
    MultiValue ToLong() const { return LongValue; }
    MultiValue ToBoolean() const { return BooleanValue; }

    bool operator==(const MultiValue&) const = default;

    // The first operand's flag stays.
    friend MultiValue operator+(const MultiValue& x, const MultiValue& y) {
        return Make(x, x.DoubleValue + y.DoubleValue, x.LongValue + y.LongValue);
    }
    friend MultiValue operator-(const MultiValue& x, const MultiValue& y) {
        return Make(x, x.DoubleValue - y.DoubleValue, x.LongValue - y.LongValue);
    }
    // Both parts go through double precision.
    friend MultiValue operator*(const MultiValue& x, const MultiValue& y) {
        return Make(x, x.DoubleValue * y.DoubleValue, ToNearestLong(x.Long() * y.Long()));
    }
    friend MultiValue operator/(const MultiValue& x, const MultiValue& y) {
        return Make(x, x.DoubleValue / y.DoubleValue, ToNearestLong(x.Long() / y.Long()));
    }
    friend MultiValue operator*(const MultiValue& x, float f) {
        return Make(x, x.DoubleValue * f, ToNearestLong(x.Long() * f));
    }
    friend MultiValue operator*(float f, const MultiValue& x) { return x * f; }
    friend MultiValue operator/(const MultiValue& x, float f) {
        return Make(x, x.DoubleValue / f, ToNearestLong(x.Long() / f));
    }
    friend MultiValue operator/(float f, const MultiValue& x) {
        return Make(x, f / x.DoubleValue, ToNearestLong(f / x.Long()));
    }

    // Cut towards zero. Beyond the range it is the nearest bound, and 0 for what is no number.
    static int64_t ToNearestLong(double value) {
        if (value != value) return 0;
        if (value >= 9223372036854775807.0) return std::numeric_limits<int64_t>::max();
        if (value <= -9223372036854775808.0) return std::numeric_limits<int64_t>::min();
        return static_cast<int64_t>(value);
    }

private:
    double Long() const { return static_cast<double>(LongValue); }
    static MultiValue Make(const MultiValue& first, double d, int64_t l) {
        MultiValue made(d, l);
        made.BooleanValue = first.BooleanValue;
        return made;
    }
};

inline constexpr MultiValue MultiValue::Zero{0.0, int64_t{0}}, MultiValue::One{1.0, int64_t{1}};

}  // namespace game::data
