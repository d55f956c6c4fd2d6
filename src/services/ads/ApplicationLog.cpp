/*
 * Writes the ads' warnings and errors to the game's log, both at the warning level, told apart by
 * the tag's colour.
 */
#include "services/ads/ApplicationLog.h"

#include "platform/log/Log.h"

namespace game::services {

void ApplicationLog::LogWarning(const std::string& message) {
    Log::Warning("<color=yellow>[AdMobAdvertisingAgent]</color> " + message);
}
void ApplicationLog::LogError(const std::string& message) {
    Log::Warning("<color=red>[AdMobAdvertisingAgent]</color> " + message);
}

}  // namespace game::services
