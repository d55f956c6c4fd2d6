#pragma once

#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "platform/web/Uri.h"

namespace game::assets {

// Whether an address can be reached at all, and a wait until it can.
struct INetworkState {
    virtual ~INetworkState() = default;
    virtual bool IsNetworkReach(const Uri& address) const = 0;
    virtual Task<> WaitForNetworkReach(Uri address) = 0;
};

// Asks the machine, while somebody waits every three seconds of game time. Waits end with the observer.
class NetworkStateObserver final : public Implements<CancellationObject, INetworkState> {
public:
    bool IsNetworkReach(const Uri& address) const override;
    Task<> WaitForNetworkReach(Uri address) override;
};

}  // namespace game::assets
