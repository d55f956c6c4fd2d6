/*
 * Checks the address first and pauses only after a failed check, so a reachable one costs no delay
 * and an unreachable one is retried without end.
 */
#include "assets/catalog/NetworkStateObserver.h"

#include "platform/task/Waits.h"
#include "platform/web/Reachability.h"

namespace game::assets {

namespace {

constexpr float c_networkReachCheckInterval = 3;

}  // namespace

bool NetworkStateObserver::IsNetworkReach(const Uri& address) { return IsReachable(address); }

Task<> NetworkStateObserver::WaitForNetworkReach(Uri address) {
    while (!IsNetworkReach(address)) co_await wait::Seconds(c_networkReachCheckInterval);
}

}  // namespace game::assets
