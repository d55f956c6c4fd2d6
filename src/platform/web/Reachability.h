#pragma once

#include <optional>

namespace platform {

class Uri;

enum class NetworkReachability { NotReachable = 0, ByCarrier = 1, ByLocalNetwork = 2 };

// How the machine reaches other machines at this moment.
NetworkReachability GetNetworkReachability();

// Whether a request to the address is worth a try. This machine itself needs no network.
bool IsReachable(const Uri& address);

// Replaces what the machine says, until it is called with nothing. While "not reachable" is forced, all
// requests fail as they would without a network.
void ForceNetworkReachability(std::optional<NetworkReachability> reachability);
bool IsNetworkForcedOff();

}  // namespace platform
