#pragma once

#include "platform/text/DateTime.h"

namespace platform {

// How far the program's calendar is ahead of the machine's, for who tries out what comes with the days.
void ShiftClock(TimeSpan shift);

}  // namespace platform
