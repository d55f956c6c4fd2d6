#include "assets/catalog/NetworkStateObserver.h"

#include "platform/task/Waits.h"
#include "platform/web/Reachability.h"

namespace game::assets {

namespace {

constexpr float c_networkReachCheckInterval = 3;

}  // namespace

bool NetworkStateObserver::IsNetworkReach(const Uri& address) const { return IsReachable(address); }

Task<> NetworkStateObserver::WaitForNetworkReach(Uri address) {
    const auto token = GetCancellationToken();
    while (!IsNetworkReach(address)) {
        co_await wait::Seconds(c_networkReachCheckInterval, false, LoopTiming::Update, token);
    }
}

}  // namespace game::assets
