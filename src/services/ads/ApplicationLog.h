#pragma once

#include <string>

#include "framework/core/DebugLog.h"

// The ads' own channel in the log. The first argument is a literal.
#define AD_LOG(...) DEBUG_PRINT(Message, "", "<color=green>[AdMobAdvertisingAgent]</color> " __VA_ARGS__)

namespace game::services {

struct ApplicationLog {
    static void LogWarning(const std::string& message);
    // Of what an ad did wrong. The game goes on without it, so the log counts it as a warning too.
    static void LogError(const std::string& message);
};

}  // namespace game::services
