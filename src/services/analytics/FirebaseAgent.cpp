/*
 * Forwards logins, payments, events and user data to the platform's app analytics. Initialize
 * checks the dependencies and sets the advertising choice, then StartAnalytics switches collection
 * on and opens the way for events. Login, Payment and Track ask CanSend first and drop the call
 * with a warning while the agent is stopped. Parameter maps pass through TypedParameters on their
 * way to the service, while user ids and user properties go straight through.
 */
#include "services/analytics/FirebaseAgent.h"

#include "framework/core/DebugLog.h"
#include "platform/log/Log.h"
#include "platform/record/Records.h"
#include "platform/sdk/AppServices.h"
#include "platform/sdk/Sdk.h"
#include "platform/task/Waits.h"

namespace game::services {

namespace analytics {
RECORDS(FirebaseAgentProfileAsset)
}

namespace {

// The service takes texts, whole numbers and fractions; a text that looks like a number stays a text.
Value TypedParameter(const std::string& key, const Value& value) {
    switch (value.GetKind()) {
        case Value::Kind::Null:
            // The exception leaves before LogEvent is reached, so one property without a value
            // keeps the whole event from being sent.
            throw ArgumentNullException("The event's property " + key + " has no value");
        case Value::Kind::Float:
        case Value::Kind::Double:
            // Both widths become a double, so a fraction is not turned into text on the way.
            return value.ToDouble();
        case Value::Kind::Text:
            return value;
        default:
            break;
    }
    // What is left goes by way of its text: a whole number 42 becomes "42" and is read back as the
    // int64_t 42. If the text does not parse as a whole number, the text itself is sent.
    const auto text = value.ToText();
    const auto number = TryParse<int64_t>(text);
    return number ? Value(*number) : Value(text);
}

PropertyMap TypedParameters(const PropertyMap& param) {
    PropertyMap typed;
    for (const auto& [key, value] : param) typed[key] = TypedParameter(key, value);
    return typed;
}

}  // namespace

Task<> FirebaseAgent::Initialize(CancellationToken cancellationToken,
                                 Ptr<IAnalyticsProfile> analyticsProfile) {
    const auto profile = analyticsProfile->GetAgentProfile<analytics::FirebaseAgentProfileAsset>();
    // Here a missing profile is an error, since the advertising choice below is read from it.
    if (!profile) throw AgentProfileNotFoundException("FirebaseAgentProfile not found.");
    const auto foundation = Sdk<IAppFoundation>::Get();
    foundation->SetLogLevel(LogType::Error);
    const auto status = co_await foundation->CheckAndFixDependencies();
    // The dependency check gets no token, so a cancellation during it is noticed only here, before
    // the analytics service is used.
    if (cancellationToken.IsCancellationRequested()) co_return;
    // Missing dependencies are only logged. The caller sees a normal end, and the property below
    // stays unset.
    if (status != DependencyStatus::Available) {
        Log::Warning(Format("firebase initialization failed. ({0})", status));
        co_return;
    }
    Sdk<IAppAnalytics>::Get()->SetUserProperty("allow_personalized_ads",
                                               profile->EnablePersonalization ? "YES" : "NO");
}

Task<> FirebaseAgent::StartAnalytics(CancellationToken cancellationToken) {
    if (!IsStopped()) {  // it outlives a restart of the game
        Log::Info("[FirebaseAgent] already started.");
        co_return;
    }
    co_await wait::Yield(LoopTiming::Update, cancellationToken);
    Sdk<IAppAnalytics>::Get()->SetCollectionEnabled(true);
    // Set only after collection was switched on, so that a failure above leaves the agent stopped
    // and CanSend keeps refusing events.
    _isStopped = false;
    DEBUG_PRINT(Message, "FirebaseAgent", "StartAnalytics");
}

Task<> FirebaseAgent::StopAnalytics(CancellationToken cancellationToken) {
    if (IsStopped()) {
        Log::Warning("[FirebaseAgent] StopAnalytics is already stopped.");
        co_return;
    }
    co_await wait::Yield(LoopTiming::Update, cancellationToken);
    Sdk<IAppAnalytics>::Get()->SetCollectionEnabled(false);
    // Until this line the agent still counts as started, so events sent during the wait above are
    // accepted.
    _isStopped = true;
    DEBUG_PRINT(Message, "FirebaseAgent", "StopAnalytics");
}

void FirebaseAgent::SetUserId(const std::string& userId) {
    // Not guarded by CanSend, so the id may be set before the start.
    Sdk<IAppAnalytics>::Get()->SetUserId(userId);
    DEBUG_PRINT(Message, "FirebaseAgent", "SetUserId : {0}", userId);
}

void FirebaseAgent::SetUserProperty(const PropertyMap& properties) {
    // Each entry takes the overload below, which turns its value into text, the form in which user
    // properties are handed over.
    for (const auto& [key, value] : properties) SetUserProperty(key, value);
}
void FirebaseAgent::SetUserProperty(std::string_view name, const Value& property) {
    Sdk<IAppAnalytics>::Get()->SetUserProperty(name, property.ToText());
    LogProperties("FirebaseAgent", "SetUserProperty", {{std::string(name), property}});
}

void FirebaseAgent::Login() {
    if (!CanSend("Login")) return;
    // The login event carries no parameters; the user is known to the service only through
    // SetUserId.
    Sdk<IAppAnalytics>::Get()->LogEvent(IAppAnalytics::LoginEvent, {});
    DEBUG_PRINT(Message, "FirebaseAgent", "Login");
}

void FirebaseAgent::Payment(const std::string& productId, const std::string&, double price,
                            const std::string& currency, int, const std::string& orderId, const std::string&,
                            const PropertyMap& param) {
    if (!CanSend("Payment")) return;
    // These values are texts and a double already and need no TypedParameters; only the caller's
    // extra parameters do. Product name, quantity and receipt id are not sent.
    const PropertyMap product{
        {"product_id", productId}, {"price", price}, {"currency", currency}, {"order_id", orderId}};
    Sdk<IAppAnalytics>::Get()->LogEvent(IAppAnalytics::PurchaseEvent,
                                        ParameterHelper::MergeParameter(product, TypedParameters(param)));
    DEBUG_PRINT(Message, "FirebaseAgent", "Payment");
}

void FirebaseAgent::Track(std::string_view eventName, const PropertyMap& param) {
    if (!CanSend("Track")) return;
    Sdk<IAppAnalytics>::Get()->LogEvent(eventName, TypedParameters(param));
    // Logs the parameters as the caller gave them, not in their converted form.
    LogProperties("FirebaseAgent", "Track", param);
}
void FirebaseAgent::Track(std::string_view eventName, std::string_view key, const Value& value) {
    if (!CanSend("Track")) return;
    Sdk<IAppAnalytics>::Get()->LogEvent(eventName, {{std::string(key), value.ToText()}});
    DEBUG_PRINT(Message, "FirebaseAgent", "Track {0} {1} = {2}", eventName, key, value.ToText());
}
void FirebaseAgent::Track(std::string_view eventName) {
    if (!CanSend("Track")) return;
    Sdk<IAppAnalytics>::Get()->LogEvent(eventName, {});
    DEBUG_PRINT(Message, "FirebaseAgent", "Track {0}", eventName);
}

bool FirebaseAgent::CanSend(const char* operation) const {
    if (!IsStopped()) return true;
    // The operation's name goes into the warning, so that the log shows which call came too early
    // or too late.
    Log::Warning(Format("[FirebaseAgent] {0} is not working. please call after StartAnalytics.", operation));
    return false;
}

}  // namespace game::services
