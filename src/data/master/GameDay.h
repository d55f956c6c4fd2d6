#pragma once

#include "framework/Platform.h"
#include "platform/text/DateTime.h"

namespace game::data {

// Days of the game begin at an hour of their own.
DateTimeOffset EndOfDay(DateTimeOffset time);  // of the one that this time lies in

// The one on which the player has come. Then most of what he was told is yesterday's.
struct IGameDay {
    virtual ~IGameDay() = default;
    virtual bool IsOver() const = 0;
};

}  // namespace game::data
