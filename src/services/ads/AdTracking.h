/*
 * Turns what the ad kit reports into the game's own terms. Errors become exceptions, adapter
 * responses become extract infos or log texts, and a handler made for one ad passes that ad's
 * events to a listener. The handler carries the ad unit, its type and the token, which are the
 * first three arguments of each listener event.
 */
#pragma once

#include "platform/sdk/Ads.h"
#include "services/ads/AdvertisingAgent.h"

namespace game::services {

struct AdMobExceptionCreator {
    static InAppAdvertisingShowException CreateShowException(const AdError& error) {
        return {error.code, error.domain, error.message};
    }
};

// Takes an optional, so a missing adapter response is a permitted input.
struct AdMobTrackEventExtractInfoCreator {
    static AdMobTrackEventExtractInfo Create(const std::optional<AdapterResponse>& adapterResponseInfo);
};

// Tells developers what the ad networks have answered.
struct AdMobLog {
    static std::string DescribeStatus(const std::vector<AdapterStatus>& status);
    static std::string DescribeResponse(const AdResponse& responseInfo);
    static std::string DumpResponseInfo(const AdapterResponse& adapterResponseInfo);
};

// Passes the events of one ad on to the listener, for as long as it lives. The ad outlives it.
class AdMobTrackEventHandler {
public:
    AdMobTrackEventHandler(std::string adUnit, AdUnitTypes adUnitType, AdHandlingToken adHandlingToken,
                           Ref<IFullScreenAd> ad,
                           Ptr<IInAppAdvertisingTrackEventListener> trackEventListener);
    AdMobTrackEventHandler(const AdMobTrackEventHandler&) = delete;
    ~AdMobTrackEventHandler();

private:
    using Listener = IInAppAdvertisingTrackEventListener;
    // Extra is deduced from the listener's method and Args from the call, so an argument may have
    // another type than the parameter. For OnAdPaid, Extra is the currency, the value and the
    // info.
    template <class... Extra, class... Args>
    void Tell(void (Listener::*event)(const std::string&, AdUnitTypes, const AdHandlingToken&, Extra...),
              Args&&...);

    const char* LogName() const;

    std::string _adUnit;
    AdUnitTypes _adUnitType;
    AdHandlingToken _adHandlingToken;
    Ref<IFullScreenAd> _ad;
    // May be null, as ShowAdAsync has no listener by default.
    Ptr<Listener> _trackEventListener;
    // Declared last and so destroyed first, while the fields above still exist.
    std::vector<Subscription> _subscriptions;
};

}  // namespace game::services
