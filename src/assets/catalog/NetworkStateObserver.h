#pragma once

#include "framework/Platform.h"
#include "platform/task/Task.h"
#include "platform/web/Uri.h"

namespace game::assets {

// Whether an address can be reached at all, and a wait until it can.
class NetworkStateObserver {
public:
    static bool IsNetworkReach(const Uri& address);
    static Task<> WaitForNetworkReach(Uri address);  // asks every three seconds of game time
};

}  // namespace game::assets
