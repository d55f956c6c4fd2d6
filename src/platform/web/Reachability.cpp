#include "platform/web/Reachability.h"

#include <ifaddrs.h>
#include <net/if.h>

#include <atomic>
#include <string_view>

#include "platform/web/Uri.h"

namespace platform {
namespace {

constexpr int c_notForced = -1;
std::atomic<int> s_forced = c_notForced;

bool IsCarrierName(std::string_view name) {
    return name.starts_with("wwan") || name.starts_with("ppp") || name.starts_with("rmnet");
}

NetworkReachability AskMachine() {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return NetworkReachability::ByLocalNetwork;  // let the request find out
    auto found = NetworkReachability::NotReachable;
    for (const auto* entry = first; entry; entry = entry->ifa_next) {
        const bool isUp = (entry->ifa_flags & IFF_UP) && (entry->ifa_flags & IFF_RUNNING);
        const bool isInternet = entry->ifa_addr && (entry->ifa_addr->sa_family == AF_INET ||
                                                    entry->ifa_addr->sa_family == AF_INET6);
        if (!isUp || !isInternet || (entry->ifa_flags & IFF_LOOPBACK)) continue;
        if (!IsCarrierName(entry->ifa_name)) {
            found = NetworkReachability::ByLocalNetwork;
            break;
        }
        found = NetworkReachability::ByCarrier;
    }
    freeifaddrs(first);
    return found;
}

}  // namespace

NetworkReachability GetNetworkReachability() {
    const int forced = s_forced;
    return forced == c_notForced ? AskMachine() : static_cast<NetworkReachability>(forced);
}

bool IsReachable(const Uri& address) {
    const bool needsNetwork = !address.IsLoopback() || IsNetworkForcedOff();
    return !needsNetwork || GetNetworkReachability() != NetworkReachability::NotReachable;
}

void ForceNetworkReachability(std::optional<NetworkReachability> reachability) {
    s_forced = reachability ? static_cast<int>(*reachability) : c_notForced;
}

bool IsNetworkForcedOff() { return s_forced == static_cast<int>(NetworkReachability::NotReachable); }

}  // namespace platform
