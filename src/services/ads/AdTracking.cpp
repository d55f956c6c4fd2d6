#include "services/ads/AdTracking.h"

#include "framework/core/DebugLog.h"

namespace game::services {

AdMobTrackEventExtractInfo AdMobTrackEventExtractInfoCreator::Create(
    const std::optional<AdapterResponse>& adapterResponseInfo) {
    if (!adapterResponseInfo) return {};
    const auto& info = *adapterResponseInfo;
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

template <class... Extra, class... Args>
void AdMobRewardedAdEventHandler::Tell(void (Listener::*event)(const std::string&, AdUnitTypes,
                                                               const AdHandlingToken&, Extra...),
                                       Args&&... args) {
    if (!_trackEventListener) return;
    const auto info = AdMobTrackEventExtractInfoCreator::Create(_ad->Response().loadedAdapter);
    (_trackEventListener.Get()->*event)(_adUnit, AdUnitTypes::Reward, _adHandlingToken,
                                        std::forward<Args>(args)..., info);
}

AdMobRewardedAdEventHandler::AdMobRewardedAdEventHandler(std::string adUnit, AdHandlingToken adHandlingToken,
                                                         Ref<IFullScreenAd> ad,
                                                         Ptr<Listener> trackEventListener)
    : _adUnit(std::move(adUnit)),
      _adHandlingToken(std::move(adHandlingToken)),
      _ad(std::move(ad)),
      _trackEventListener(std::move(trackEventListener)) {
    auto& events = _ad->GetEvents();
    _subscriptions = {
        events.clicked.Subscribe([this] { Tell(&Listener::OnAdClicked); }),
        events.paid.Subscribe([this](const std::string& currencyCode, int64_t value) {
            DEBUG_PRINT(Message, "AdMobAdvertisingAgent", "OnAdPaid: {0} {1}", currencyCode, value);
            Tell(&Listener::OnAdPaid, currencyCode, value);
        }),
        events.impressionRecorded.Subscribe([this] { Tell(&Listener::OnAdImpressionRecorded); }),
        events.closed.Subscribe([this] { Tell(&Listener::OnAdFullScreenContentClosed); }),
        events.failed.Subscribe([this](const AdError& error) {
            DEBUG_PRINT(Message, "AdMobAdvertisingAgent", "OnAdFullScreenContentFailed: {0} {1} {2}",
                        error.code, error.domain, error.message);
            Tell(&Listener::OnAdFullScreenContentFailed, AdMobExceptionCreator::CreateShowException(error));
        }),
        events.opened.Subscribe([this] { Tell(&Listener::OnAdFullScreenContentOpened); }),
    };
}

AdMobRewardedAdEventHandler::~AdMobRewardedAdEventHandler() {
    for (auto& subscription : _subscriptions) subscription.Dispose();
}

}  // namespace game::services
