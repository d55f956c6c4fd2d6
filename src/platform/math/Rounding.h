#pragma once

#include <cstdint>

namespace platform {

// Whole numbers and numbers with some decimals, at the precision of the argument.
float RoundHalfToEven(float value, int decimals = 0);
double RoundHalfToEven(double value, int decimals = 0);
float RoundHalfAwayFromZero(float value, int decimals = 0);
double RoundHalfAwayFromZero(double value, int decimals = 0);

// Cut towards zero. What doesn't fit, infinities included, gives the smallest integer.
int32_t ToInt(double value);
int64_t ToLong(double value);

}  // namespace platform
