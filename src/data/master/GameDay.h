#pragma once

#include "framework/Platform.h"
#include "platform/text/DateTime.h"

namespace game::data {

// Days of the game begin at an hour of their own.
DateTimeOffset EndOfDay(DateTimeOffset time);  // of the one that this time lies in

}  // namespace game::data
