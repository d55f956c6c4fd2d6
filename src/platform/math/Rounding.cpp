/*
 * Rounds to a number of decimals and cuts doubles down to integers. The four rounding functions
 * differ only in their type and in the rule for ties that they hand to RoundDecimals, while ToInt
 * and ToLong share Truncate.
 */
#include "platform/math/Rounding.h"

#include <cmath>
#include <limits>

namespace platform {

namespace {

// Scales by the decimals, rounds to a whole number and scales back, all at the argument's precision.
template <class T, class Round>
T RoundDecimals(T value, int decimals, Round round) {
    if (decimals == 0) return round(value);
    const T scale = std::pow(T{10}, static_cast<T>(decimals));
    // At 2 decimals 0.125 becomes 12.5, which ends as 0.12 to even and 0.13 away from zero. A
    // value that is infinite, NaN or too large to scale comes back unchanged.
    const T scaled = value * scale;
    return std::isfinite(scaled) ? round(scaled) / scale : value;
}

template <class Integer>
Integer Truncate(double value) {
    constexpr auto least = std::numeric_limits<Integer>::min();
    const double whole = std::trunc(value);
    // The upper limit is written as -least because 2^63 is exact as a double and the largest
    // int64_t is not. NaN fails the comparisons and so gives least as well.
    return whole >= static_cast<double>(least) && whole < -static_cast<double>(least)
               ? static_cast<Integer>(whole)
               : least;
}

}  // namespace

float RoundHalfToEven(float value, int decimals) {
    // nearbyint follows the current rounding mode of the thread, which by default sends ties to
    // even.
    return RoundDecimals(value, decimals, [](float v) { return std::nearbyint(v); });
}
double RoundHalfToEven(double value, int decimals) {
    return RoundDecimals(value, decimals, [](double v) { return std::nearbyint(v); });
}
float RoundHalfAwayFromZero(float value, int decimals) {
    return RoundDecimals(value, decimals, [](float v) { return std::round(v); });
}
double RoundHalfAwayFromZero(double value, int decimals) {
    return RoundDecimals(value, decimals, [](double v) { return std::round(v); });
}

int32_t ToInt(double value) { return Truncate<int32_t>(value); }
int64_t ToLong(double value) { return Truncate<int64_t>(value); }

}  // namespace platform
