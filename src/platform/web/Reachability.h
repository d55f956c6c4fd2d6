#pragma once

#include <optional>

namespace platform {

class Uri;

enum class NetworkReachability { NotReachable = 0, ByCarrier = 1, ByLocalNetwork = 2 };

// How the machine reaches other machines at this moment.
NetworkReachability GetNetworkReachability();

// Replaces what the machine says, until it is called with nothing. While "not reachable" is forced, requests
// fail as they would without a network; a player of a server on the same machine forces the local network.
void ForceNetworkReachability(std::optional<NetworkReachability> reachability);
bool IsNetworkForcedOff();

}  // namespace platform
