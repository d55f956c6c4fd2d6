/*
 * Drives the event service: Initialize fetches the profile, StartAnalytics configures the service
 * from it and starts it, and later calls send events, payments and logins. SetUserId only
 * remembers the id, which Login then hands over, so it has to come first. Login, Payment and the
 * tracking methods do nothing but warn while the agent is stopped, whereas user and super
 * properties pass at any time. The clock is calibrated either by a given timestamp or from a time
 * server, and a shared count keeps the start from calibrating twice.
 */
#include "services/analytics/ThinkingEngineAgent.h"

#include "framework/core/DebugLog.h"
#include "platform/log/Log.h"
#include "platform/record/Records.h"
#include "platform/sdk/Sdk.h"
#include "platform/task/Waits.h"

namespace game::services {

RECORDS(ThinkingEngineAgentProfileAsset)

Task<> ThinkingEngineAgent::Initialize(CancellationToken cancellationToken,
                                       Ptr<IAnalyticsProfile> analyticsProfile) {
    _agentProfile = analyticsProfile->GetAgentProfile<ThinkingEngineAgentProfileAsset>();
    // StartAnalytics, Environment and SetThirdPartyShare use the profile without checking it, so
    // Initialize must have succeeded before them.
    if (!_agentProfile) throw AgentProfileNotFoundException("ThinkingDataProfile not found.");
    co_await wait::Yield(LoopTiming::Update, cancellationToken);
    // Forgets earlier calibrations: the next start asks the time server again, unless
    // CalibrateTime succeeds in between.
    _calibrationCount = 0;
    DEBUG_PRINT(Message, "ThinkingEngineAgent", "Initialize");
}

Task<> ThinkingEngineAgent::StartAnalytics(CancellationToken cancellationToken) {
    if (!IsStopped()) {  // it outlives a restart of the game
        Log::Info("[ThinkingEngineAgent] already started.");
        co_return;
    }
    co_await wait::Yield(LoopTiming::Update, cancellationToken);
    const auto service = Sdk<IEventAnalytics>::Get();
    // Setting super properties replaces the whole set, so the present ones are read first and
    // "env" is added to them. Setting "env" alone would lose the others.
    auto superProperties = service->SuperProperties();
    superProperties["env"] = Environment();
    service->SetSuperProperties(superProperties);
    // The function is optional; without one the service is left as it is.
    if (_dynamicSuperProperties) service->SetDynamicSuperProperties(_dynamicSuperProperties);
    // A count above zero means that a timestamp or an earlier start has already set the clock, and
    // the time server is not asked.
    if (_calibrationCount == 0) CalibrateTimeWithNtp();
    service->SetLogging(true);
    service->SetAutomaticEvents(_agentProfile->AutoTrackEvent);
    service->Start(_agentProfile->AppId, _agentProfile->ServerUrl);
    SetThirdPartyShare();
    // Comes last, so that an exception in any step above, such as an undefined environment, leaves
    // the agent stopped.
    _isStopped = false;
    DEBUG_PRINT(Message, "ThinkingEngineAgent", "StartAnalytics (env, {0})", Environment());
}

Task<> ThinkingEngineAgent::StopAnalytics(CancellationToken cancellationToken) {
    if (IsStopped()) {
        Log::Warning("[ThinkingEngineAgent] StopAnalytics is already stopped.");
        co_return;
    }
    co_await wait::Yield(LoopTiming::Update, cancellationToken);
    // Ends only the events that the service records by itself. Those of the game are held back by
    // CanSend once the flag below is set.
    Sdk<IEventAnalytics>::Get()->SetAutomaticEvents(AutomaticEvent::None);
    _isStopped = true;
    DEBUG_PRINT(Message, "ThinkingEngineAgent", "StopAnalytics");
}

void ThinkingEngineAgent::SetUserId(const std::string& userId) {
    // Nothing is sent here. A changed id reaches the service with the next Login.
    _userId = userId;
    DEBUG_PRINT(Message, "ThinkingEngineAgent", "SetUserId : {0}", userId);
}

void ThinkingEngineAgent::SetUserProperty(const PropertyMap& properties) {
    Sdk<IEventAnalytics>::Get()->SetUserProperties(properties);
    LogProperties("ThinkingEngineAgent", "SetUserProperty", properties);
}
void ThinkingEngineAgent::SetUserProperty(std::string_view name, const Value& property) {
    // Wraps the single property in a map, so that both overloads send and log in the same place.
    SetUserProperty({{std::string(name), property}});
}
void ThinkingEngineAgent::SetUserPropertyOnce(std::string_view name, const Value& property) {
    const PropertyMap properties{{std::string(name), property}};
    Sdk<IEventAnalytics>::Get()->SetUserPropertiesOnce(properties);
    LogProperties("ThinkingEngineAgent", "SetUserPropertySetOnce", properties);
}

void ThinkingEngineAgent::Login() {
    // Checked before the user id: a stopped agent returns with a warning, and only a started one
    // throws for a missing id.
    if (!CanSend("Login")) return;
    if (_userId.empty()) throw UseIdNotSetException("ThinkingEngineにUserIDが設定されていません");
    const auto service = Sdk<IEventAnalytics>::Get();
    service->Login(_userId);
    // The sharing flags were handed over at the start already; they are given again now that the
    // service knows the user.
    SetThirdPartyShare();
    // Sends what is waiting without delay, so the login is not held back until a later batch.
    service->Flush();
    DEBUG_PRINT(Message, "ThinkingEngineAgent", "Login");
}

void ThinkingEngineAgent::Payment(const std::string& productId, const std::string& productName, double price,
                                  const std::string& currency, int, const std::string& orderId,
                                  const std::string& receiptId, const PropertyMap& param) {
    if (!CanSend("Payment")) return;
    const PropertyMap product{{"product_id", productId}, {"product_name", productName},
                              {"price", price},          {"currency", currency},
                              {"order_id", orderId},     {"receipt_id", receiptId}};
    // Goes through Track, so a payment is sent and logged like any other event. The quantity is
    // not among its properties.
    Track("payment", ParameterHelper::MergeParameter(product, param));
    Sdk<IEventAnalytics>::Get()->Flush();
    DEBUG_PRINT(Message, "ThinkingEngineAgent", "Payment");
}

void ThinkingEngineAgent::Track(std::string_view eventName, const PropertyMap& param) {
    if (!CanSend("Track")) return;
    Sdk<IEventAnalytics>::Get()->Track(eventName, param);
    LogProperties("ThinkingEngineAgent", "Track", param);
}
void ThinkingEngineAgent::Track(std::string_view eventName, std::string_view key, const Value& value) {
    if (!CanSend("Track")) return;
    Sdk<IEventAnalytics>::Get()->Track(eventName, {{std::string(key), value}});
    DEBUG_PRINT(Message, "ThinkingEngineAgent", "Track {0} {1} = {2}", eventName, key, value.ToText());
}
void ThinkingEngineAgent::Track(std::string_view eventName) {
    if (!CanSend("Track")) return;
    Sdk<IEventAnalytics>::Get()->Track(eventName, {});
    DEBUG_PRINT(Message, "ThinkingEngineAgent", "Track {0}", eventName);
}
void ThinkingEngineAgent::TrackForPayment(std::string_view eventName, const PropertyMap& param) {
    // Track checks this too, but without the check here a stopped agent would still flush and log
    // a payment event that was never sent.
    if (!CanSend("Track")) return;
    Track(eventName, param);
    Sdk<IEventAnalytics>::Get()->Flush();
    DEBUG_PRINT(Message, "ThinkingEngineAgent", "TrackForPayment");
}

void ThinkingEngineAgent::SetEnv(const std::string& env) {
    // An empty text takes the override away again, and the profile's environment counts.
    _env = env;
    DEBUG_PRINT(Message, "ThinkingEngineAgent", "SetEnv : {0}", env);
}

void ThinkingEngineAgent::SetSuperProperties(const PropertyMap& properties) {
    Sdk<IEventAnalytics>::Get()->SetSuperProperties(properties);
}
PropertyMap ThinkingEngineAgent::GetSuperProperties() const {
    return Sdk<IEventAnalytics>::Get()->SuperProperties();
}

void ThinkingEngineAgent::CalibrateTime(int64_t timestamp) {
    DEBUG_PRINT(Message, "ThinkingEngineAgent", "CalibrateTime {0} ({1})", timestamp, _calibrationCount);
    try {
        Sdk<IEventAnalytics>::Get()->CalibrateTime(timestamp);
        // Reached only if the service took the timestamp. After a failure the count is unchanged,
        // so a count of 0 still lets the next start ask the time server.
        CountCalibration();
    } catch (...) {
        Log::Warning("[ThinkingEngineAgent] CalibrateTime do not connect. use localtime. " +
                     MessageOf(std::current_exception()));
    }
}

void ThinkingEngineAgent::CalibrateTimeWithNtp() {
    const auto& server = _agentProfile->NtpServer;
    DEBUG_PRINT(Message, "ThinkingEngineAgent", "CalibrateTimeWithNtp {0} ({1})", server, _calibrationCount);
    try {
        Sdk<IEventAnalytics>::Get()->CalibrateTimeWithNtp(server);
        CountCalibration();
    } catch (...) {
        // The failure ends here, so StartAnalytics goes on with the device's own clock. The count
        // stays as it was, and a later start may try again.
        Log::Warning("[ThinkingEngineAgent] CalibrateTimeWithNtp do not connect " + server +
                     ". use localtime.");
    }
}

void ThinkingEngineAgent::CountCalibration() { _calibrationCount = (_calibrationCount + 1) & 0x7fffffff; }

PropertyMap ThinkingEngineAgent::GetEventPresetProperties() const {
    auto properties = Sdk<IEventAnalytics>::Get()->PresetProperties();
    // Only a warning: the caller gets the empty map and must be able to deal with it.
    if (properties.IsEmpty()) Log::Warning("[ThinkingEngineAgent] GetPresetProperties is null.");
    return properties;
}
std::string ThinkingEngineAgent::GetDistinctId() const { return Sdk<IEventAnalytics>::Get()->DistinctId(); }

bool ThinkingEngineAgent::CanSend(const char* operation) const {
    if (!IsStopped()) return true;
    Log::Warning(
        Format("[ThinkingEngineAgent] {0} is not working. please call after StartAnalytics.", operation));
    return false;
}

std::string ThinkingEngineAgent::Environment() const {
    using Environments = ThinkingEngineAgentProfileAsset::Environments;
    // A text given through SetEnv goes before the profile, even if the profile's value is
    // undefined.
    if (!_env.empty()) return _env;
    switch (_agentProfile->Environment) {
        case Environments::Development:
            return "Dev";
        case Environments::Production:
            return "Prod";
    }
    // Reached when the profile holds a number that is none of the named environments, since the
    // switch has no default.
    throw InvalidOperationException("undefined environment data. please check environment table.");
}

void ThinkingEngineAgent::SetThirdPartyShare() const {
    if (!_agentProfile->EnableThirdPartyShare) {
        DEBUG_PRINT(Message, "ThinkingEngineAgent", "TDThirdPartyShareは無効になっています。");
        return;
    }
    DEBUG_PRINT(Message, "ThinkingEngineAgent", "TDThirdPartyShareを有効にします。");
    // The flags are joined into one number: Attribution (2) and Payments (4) give 6. A type listed
    // twice changes nothing, and an empty list hands over 0.
    int partners = 0;
    for (const auto type : _agentProfile->ThirdPartyShareTypes) {
        partners |= static_cast<int>(type);
        DEBUG_PRINT(Message, "ThinkingEngineAgent", "{0}を有効化しました。", type);
    }
    Sdk<IEventAnalytics>::Get()->ShareWithPartners(partners);
}

}  // namespace game::services
