/*
 * Reports events and revenue to the attribution service. Initialize reads the profile and builds
 * the table from event names to tokens, and StartAnalytics then starts the service with the
 * profile's settings. Track and TrackWithPayment look up the token and give up with a warning if
 * there is none. Send joins the user properties with the event's own and hands the event over.
 * User properties wait in the agent until an event takes them along.
 */
#include "services/analytics/AdjustAgent.h"

#include "framework/core/DebugLog.h"
#include "platform/log/Log.h"
#include "platform/record/Records.h"
#include "platform/sdk/Sdk.h"
#include "platform/task/Waits.h"
#include "platform/text/Text.h"

namespace game::services {

RECORDS(AdjustAgentProfileAsset::SDKSignature, AdjustAgentProfileAsset::EventNameTokenPair,
        AdjustAgentProfileAsset)

namespace {

// Writes over keys that are already in the target, so the map written last wins. A null value
// throws, and as Send calls this before the service's Track, the whole event then stays unsent.
void WriteAttributionTexts(const PropertyMap& from, PropertyMap& to) {
    for (const auto& [key, value] : from) {
        if (value.IsNull()) throw ArgumentNullException("The event's property " + key + " has no value");
        to[key] = value.ToText();
    }
}

}  // namespace

// A disposed agent counts as stopped without the service being asked.
bool AdjustAgent::IsStopped() const { return _isDisposed || !Sdk<IAttribution>::Get()->IsEnabled(); }

Task<> AdjustAgent::Initialize(CancellationToken, Ptr<IAnalyticsProfile> analyticsProfile) {
    _agentProfile = analyticsProfile->GetAgentProfile<AdjustAgentProfileAsset>();
    // Thrown before the table is touched, so a failed second Initialize leaves the earlier tokens
    // in place.
    if (!_agentProfile) throw AgentProfileNotFoundException("AdjustProfile not found.");
    // Without this, a second Initialize would keep names that the new profile no longer has.
    _eventNameTokenDic.clear();
    for (const auto& [name, token] : _agentProfile->EventNameTokenPairs) {
        // Blank pairs are left out with a warning and the rest still count. This also lets
        // FindToken use an empty text for "unknown".
        if (IsBlank(name) || IsBlank(token)) {
            Log::Warning("[AdjustAgent] EventName or EventToken is Empty. EventName:" + name +
                         " EventToken:" + token);
        } else {
            // If a name is listed twice, the later token wins.
            _eventNameTokenDic[name] = token;
        }
    }
    DEBUG_PRINT(Message, "AdjustAgent", "Initialize");
    co_return;
}

Task<> AdjustAgent::StartAnalytics(CancellationToken) {
    // Needs a successful Initialize first, as the profile is used here without a test.
    const auto& profile = *_agentProfile;
    AttributionSettings settings{profile.AppToken, profile.Environment, profile.LogLevel};
    // With Use off, the secret stays unset, whatever numbers the profile holds.
    if (const auto& secret = profile.Signature; secret.Use)
        settings.secret = {secret.SecretId, secret.Info1, secret.Info2, secret.Info3, secret.Info4};
    settings.isEventBuffering = profile.IsEventBuffering;
    settings.isSendingInBackground = profile.IsSendInBackground;
    settings.deferredDeepLink = [self = Ptr<AdjustAgent>(this)](const std::string& url) {
        // The link comes through the service at a later time, so the pointer is tested before it
        // is used.
        if (self) self->DeferredDeeplinkCallback(url);
    };
    const auto service = Sdk<IAttribution>::Get();
    service->Start(std::move(settings));
    // Also switches the service on again after StopAnalytics has switched it off.
    service->SetEnabled(true);
    DEBUG_PRINT(Message, "AdjustAgent", "StartAnalytics");
    co_return;
}

Task<> AdjustAgent::StopAnalytics(CancellationToken) {
    Sdk<IAttribution>::Get()->SetEnabled(false);
    DEBUG_PRINT(Message, "AdjustAgent", "StopAnalytics");
    co_return;
}

void AdjustAgent::SetUserId(const std::string& userId) {
    // Only kept for the line that Login logs; Send doesn't pass it on.
    _userId = userId;
    DEBUG_PRINT(Message, "AdjustAgent", "SetUserId : {0}", userId);
}

void AdjustAgent::SetUserProperty(const PropertyMap& properties) {
    // The old map is moved in and the merged one comes back, so the properties aren't copied for
    // each call.
    _internalProperties = ParameterHelper::MergeParameter(std::move(_internalProperties), properties);
    LogProperties("AdjustAgent", "SetUserProperty", properties);
}
void AdjustAgent::SetUserProperty(std::string_view name, const Value& property) {
    _internalProperties[name] = property;
    LogProperties("AdjustAgent", "SetUserProperty", {{std::string(name), property}});
}

void AdjustAgent::Login() { DEBUG_PRINT(Message, "AdjustAgent", "Login {0}", _userId); }

void AdjustAgent::Payment(const std::string& productId, const std::string&, double price,
                          const std::string& currency, int, const std::string&, const std::string&,
                          const PropertyMap&) {
    Send(productId, {}, price, currency);
    DEBUG_PRINT(Message, "AdjustAgent", "Payment");
}

void AdjustAgent::Track(std::string_view eventName, const PropertyMap& param) {
    const auto token = FindToken(eventName, "Track");
    // An unknown event is dropped here; FindToken has already logged it.
    if (token.empty()) return;
    Send(token, param);
    LogProperties("AdjustAgent", "Track", param);
}
void AdjustAgent::Track(std::string_view eventName, std::string_view key, const Value& value) {
    Track(eventName, {{std::string(key), value}});
}
void AdjustAgent::Track(std::string_view eventName) {
    const auto token = FindToken(eventName, "Track");
    if (token.empty()) return;
    Send(token, {});
    DEBUG_PRINT(Message, "AdjustAgent", "Track");
}

void AdjustAgent::TrackWithPayment(std::string_view eventName, double price, const std::string& currency) {
    const auto token = FindToken(eventName, "TrackForPayment");
    if (token.empty()) return;
    Send(token, {}, price, currency);
    DEBUG_PRINT(Message, "AdjustAgent", "TrackForPayment");
}

void AdjustAgent::TrackThirdPartySharing(bool eea, bool adPersonalization, bool adUserData) {
    // The flags travel as texts: eea true and both others false give "1", "0", "0".
    const auto text = [](bool isOn) { return isOn ? "1" : "0"; };
    Sdk<IAttribution>::Get()->ShareWithPartner("google_dma", {{"eea", text(eea)},
                                                              {"ad_personalization", text(adPersonalization)},
                                                              {"ad_user_data", text(adUserData)}});
}

Task<std::string> AdjustAgent::GetAdvertisingId(CancellationToken token) {
    // Shared with the callback, which may come after the wait was cancelled and this coroutine is
    // gone. A local variable would no longer exist then.
    const auto answer = std::make_shared<std::optional<std::string>>();
    Sdk<IAttribution>::Get()->GetAdvertisingId([answer](std::string id) { *answer = std::move(id); });
    // Tests for an answer, not for a text, so an empty id ends the wait too. If the service never
    // answers, only the token can end it.
    co_await wait::Until([answer] { return answer->has_value(); }, LoopTiming::Update, token);
    co_return std::move(**answer);
}

std::string AdjustAgent::FindToken(std::string_view eventName, const char* operation) const {
    // The name must match exactly, including upper and lower case.
    const auto found = _eventNameTokenDic.find(std::string(eventName));
    if (found != _eventNameTokenDic.end()) return found->second;
    Log::Warning(Format("[AdjustAgent] {0} Failed: Unknown EventName: {1}", operation, eventName));
    return {};
}

void AdjustAgent::Send(const std::string& token, const PropertyMap& param, std::optional<double> revenue,
                       const std::string& currency) const {
    AttributionEvent event{token, {}, revenue, currency};
    WriteAttributionTexts(_internalProperties, event.parameters);
    // Comes second so that the event's own values win: a user property level=3 and a parameter
    // level=4 send level=4.
    WriteAttributionTexts(param, event.parameters);
    Sdk<IAttribution>::Get()->Track(event);
}

void AdjustAgent::DeferredDeeplinkCallback(const std::string& url) {
    DEBUG_PRINT(Message, "AdjustAgent", "DeferredDeeplinkCallback: {0}", url);
    // Without a handler the link is only logged; it isn't kept for one that is set later.
    if (OnSetUrl) OnSetUrl(url);
}

}  // namespace game::services
