#include "services/ads/MediationPartners.h"

#include "framework/core/DebugLog.h"
#include "platform/sdk/Ads.h"
#include "platform/sdk/Sdk.h"

namespace game::services {

Task<> AdMobPartner::Initialize(CancellationToken) {
    _isInitialized = true;
    DEBUG_PRINT(Message, "AdMobAdvertisingAgent", "{0}Partner Initialize done", _network);
    co_return;
}

void AdMobPartner::CheckNotInitialized() const {
    if (_isInitialized)
        throw InAppAdvertisingInitializeException(std::string(_network) + "Partner is already initialized");
}

void AdMobPartner::SetOption(const char* name, const Value& value) const {
    CheckNotInitialized();
    Sdk<IAds>::Get()->SetNetworkOption(_network, name, value);
}

}  // namespace game::services
