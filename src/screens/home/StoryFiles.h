#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::screens {

struct StoryFiles {
    // Says so in the log when there is none: the game then goes on without it.
    static Task<bool> Exists(std::string address, CancellationToken token);
};

}  // namespace game::screens
