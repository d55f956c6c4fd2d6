/*
 * Holds what the partner networks share: choices go to the ad kit under the network's name until
 * Initialize ends the time for them.
 */
#include "services/ads/MediationPartners.h"

#include "platform/sdk/Ads.h"
#include "platform/sdk/Sdk.h"
#include "services/ads/ApplicationLog.h"

namespace game::services {

Task<> AdMobPartner::Initialize(CancellationToken) {
    AD_LOG("{0}Partner Initialize start", _network);
    _isInitialized = true;
    AD_LOG("{0}Partner Initialize done", _network);
    co_return;
}

void AdMobPartner::CheckNotInitialized() const {
    // Thrown before SetOption reaches the kit, so a late choice changes nothing.
    if (_isInitialized)
        throw InAppAdvertisingInitializeException(std::string(_network) + "Partner is already initialized");
}

void AdMobPartner::SetOption(const char* name, const Value& value) const {
    CheckNotInitialized();
    Sdk<IAds>::Get()->SetNetworkOption(_network, name, value);
}

}  // namespace game::services
