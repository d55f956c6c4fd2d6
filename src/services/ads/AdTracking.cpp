/*
 * Turns what the ads SDK reports into log text and into calls to a tracking listener.
 * AdMobTrackEventHandler subscribes to the events of one ad when it is built, logs each of them,
 * and passes it on through Tell together with the ad unit, the token and details of the adapter
 * that delivered the ad. Those details are copied out of the SDK's response by the creator below.
 * The subscriptions last as long as the handler, so it has to live for as long as the listener
 * should hear of the ad.
 */
#include "services/ads/AdTracking.h"

#include "services/ads/ApplicationLog.h"

namespace game::services {

AdMobTrackEventExtractInfo AdMobTrackEventExtractInfoCreator::Create(
    const std::optional<AdapterResponse>& adapterResponseInfo) {
    // No adapter gives an info with default values, so a listener is still called when the
    // response names none.
    if (!adapterResponseInfo) return {};
    const auto& info = *adapterResponseInfo;
    // The values are matched to the fields by position, so their order must follow the declaration
    // of AdMobTrackEventExtractInfo. Several neighbours are strings, and the compiler wouldn't
    // notice two of them swapped.
    return {info.adapterClassName,
            info.adSourceName,
            info.adSourceId,
            info.adSourceInstanceName,
            info.adSourceInstanceId,
            info.adUnitMapping,
            info.adError ? std::make_exception_ptr(AdMobExceptionCreator::CreateShowException(*info.adError))
                         : nullptr,
            info.latencyMillis};
}

std::string AdMobLog::DescribeStatus(const std::vector<AdapterStatus>& status) {
    std::string text = "LogInitializationStatus\n";
    for (const auto& adapter : status) {
        text += Format("[AdapterClassName: {0}]\n[State: {1}]\n[Latency: {2}]\n[Description: {3}]\n-------\n",
                       adapter.adapterClassName, adapter.state, adapter.latency, adapter.description);
    }
    return text;
}

std::string AdMobLog::DescribeResponse(const AdResponse& responseInfo) {
    std::string text =
        "LogResponseInfo\n[MediationAdapterClassName: " + responseInfo.mediationAdapterClassName +
        "]\n-----------------\n";
    for (const auto& adapter : responseInfo.adapters) text += DumpResponseInfo(adapter) + "\n-------\n";
    text += "-----------------\n[LoadedAdapterResponseInfo]\n";
    // The heading above is written even when no adapter has loaded an ad; its section then stays
    // empty.
    if (responseInfo.loadedAdapter) text += DumpResponseInfo(*responseInfo.loadedAdapter) + "\n";
    return text;
}

std::string AdMobLog::DumpResponseInfo(const AdapterResponse& info) {
    auto text = Format(
        "[AdapterClassName: {0}]\n[AdSourceId: {1}]\n[AdSourceName: {2}]\n[AdSourceInstanceId: {3}]\n"
        "[AdSourceInstanceName: {4}]\n[AdUnitMapping]\n",
        info.adapterClassName, info.adSourceId, info.adSourceName, info.adSourceInstanceId,
        info.adSourceInstanceName);
    for (const auto& [id, name] : info.adUnitMapping)
        text += "  [AdUnitId: " + id + "]\n  [AdUnitName: " + name + "]\n";
    return text + Format("[AdError: {0}]\n[LatencyMillis: {1}]\n", info.adError ? info.adError->message : "",
                         info.latencyMillis);
}

std::string AdMobTrackEventExtractInfo::ToString() const {
    std::string mapping;
    // The separator goes before each pair but the first: the pairs a, x and b, y give "a : x, b :
    // y", and an empty mapping gives an empty text.
    for (const auto& [id, name] : AdUnitMapping) mapping += (mapping.empty() ? "" : ", ") + id + " : " + name;
    return Format(
        "AdapterClassName: {0}, AdSourceName: {1}, AdSourceId: {2}, AdSourceInstanceName: {3}, "
        "AdSourceInstanceId: {4}, AdUnitMapping: {5}, AdError: {6}, LatencyMillis: {7}",
        AdapterClassName, AdSourceName, AdSourceId, AdSourceInstanceName, AdSourceInstanceId, mapping,
        AdError ? MessageOf(AdError) : "", LatencyMillis);
}

const char* AdMobTrackEventHandler::LogName() const {
    // Includes its own separator, because the log formats put the event's name right behind it, as
    // in "AdMobInterstitialAdEventHandler.OnAdClicked".
    return _adUnitType == AdUnitTypes::Interstitial ? "AdMobInterstitialAdEventHandler."
                                                    : "AdMobRewardedAdEventHandler.$";
}

// Extra comes from the signature of the listener's method and covers the event's own values as
// well as the info at the end. Args are deduced from the call alone, so they may differ from Extra
// as long as they convert: OnAdPaid passes a currency code and a value, OnAdClicked nothing.
template <class... Extra, class... Args>
void AdMobTrackEventHandler::Tell(void (Listener::*event)(const std::string&, AdUnitTypes,
                                                          const AdHandlingToken&, Extra...),
                                  Args&&... args) {
    // Without a listener the events are still logged, as the subscriptions write their line before
    // they call this.
    if (!_trackEventListener) return;
    // Asked anew at each event, so the listener gets what the ad's response says at that moment
    // and not what it said when the handler was built.
    const auto info = AdMobTrackEventExtractInfoCreator::Create(_ad->Response().loadedAdapter);
    (_trackEventListener.Get()->*event)(_adUnit, _adUnitType, _adHandlingToken, std::forward<Args>(args)...,
                                        info);
}

AdMobTrackEventHandler::AdMobTrackEventHandler(std::string adUnit, AdUnitTypes adUnitType,
                                               AdHandlingToken adHandlingToken, Ref<IFullScreenAd> ad,
                                               Ptr<Listener> trackEventListener)
    : _adUnit(std::move(adUnit)),
      _adUnitType(adUnitType),
      _adHandlingToken(std::move(adHandlingToken)),
      _ad(std::move(ad)),
      _trackEventListener(std::move(trackEventListener)) {
    auto& events = _ad->GetEvents();
    // The callbacks hold a bare pointer to this handler, so it must stay where it was built until
    // the destructor has ended the subscriptions.
    _subscriptions = {
        events.clicked.Subscribe([this] {
            AD_LOG("{0}OnAdClicked", LogName());
            Tell(&Listener::OnAdClicked);
        }),
        events.paid.Subscribe([this](const std::string& currencyCode, int64_t value) {
            AD_LOG("{0}OnAdPaid: {1} {2}", LogName(), currencyCode, value);
            Tell(&Listener::OnAdPaid, currencyCode, value);
        }),
        events.impressionRecorded.Subscribe([this] {
            AD_LOG("{0}OnAdImpressionRecorded", LogName());
            Tell(&Listener::OnAdImpressionRecorded);
        }),
        events.closed.Subscribe([this] {
            AD_LOG("{0}OnAdFullScreenContentClosed", LogName());
            Tell(&Listener::OnAdFullScreenContentClosed);
        }),
        events.failed.Subscribe([this](const AdError& error) {
            AD_LOG("{0}OnAdFullScreenContentFailed: {1} {2} {3}", LogName(), error.code, error.domain,
                   error.message);
            // The listener gets the SDK's error as the same kind of exception that ShowAdAsync
            // throws for a failed showing.
            Tell(&Listener::OnAdFullScreenContentFailed, AdMobExceptionCreator::CreateShowException(error));
        }),
        events.opened.Subscribe([this] {
            AD_LOG("{0}OnAdFullScreenContentOpened", LogName());
            Tell(&Listener::OnAdFullScreenContentOpened);
        }),
    };
}

AdMobTrackEventHandler::~AdMobTrackEventHandler() {
    // The ad can outlive the handler, for instance when the wait for its end is cancelled while it
    // is on screen. Its later events would then reach a destroyed object.
    for (auto& subscription : _subscriptions) subscription.Dispose();
}

}  // namespace game::services
