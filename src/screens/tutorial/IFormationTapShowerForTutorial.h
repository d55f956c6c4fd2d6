#pragma once

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::screens {

// The hint that leads a new player from his first call for companions to his teams.
struct IFormationTapShowerForTutorial {
    virtual ~IFormationTapShowerForTutorial() = default;
    virtual Task<> SetFlagIfNecessary(CancellationToken token) = 0;  // he has followed it
};

}  // namespace game::screens
