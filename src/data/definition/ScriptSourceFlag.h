#pragma once

#include "framework/Platform.h"
#include "platform/record/Enum.h"

namespace game::data {

// AddEventHandler: the script can be called from outside. NoScript: the event has none.
ENUM(ScriptSourceFlag, AddEventHandler = 1, NoScript = 2);

}  // namespace game::data
