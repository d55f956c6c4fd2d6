/*
 * Pins down how the two rules round halves, and which integer a double becomes when it lies
 * outside the range.
 */
#include "platform/math/Rounding.h"

#include <gtest/gtest.h>

#include <cmath>

namespace platform {
namespace {

TEST(Rounding, DiffersByRule) {
    EXPECT_EQ(RoundHalfToEven(2.5), 2.0);
    EXPECT_EQ(RoundHalfToEven(3.5f), 4.0f);
    EXPECT_EQ(RoundHalfAwayFromZero(-2.5), -3.0);
    EXPECT_EQ(RoundHalfAwayFromZero(0.125, 2), 0.13);
    EXPECT_EQ(RoundHalfToEven(0.125, 2), 0.12);
    EXPECT_EQ(ToInt(-1.9), -1);
    EXPECT_EQ(ToInt(2147483647.5), 2147483647);
    // Too large, too small, infinite or not a number: they share one result, the smallest int.
    for (const double value : {2147483648.0, -2147483649.0, HUGE_VAL, -HUGE_VAL, std::nan("")}) {
        EXPECT_EQ(ToInt(value), INT32_MIN) << value;
    }
    EXPECT_EQ(ToLong(9.3e18), INT64_MIN);
}

}  // namespace
}  // namespace platform
