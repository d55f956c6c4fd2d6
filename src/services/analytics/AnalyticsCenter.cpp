/*
 * Hands each analytics call on to the agents in its table, so that callers need not know which
 * services there are. Initialize loads the common profile and gives it to the agents, which pick
 * their own part out of it. The calls that take time go through the agents one after the other and
 * return a task, while the reports go to them directly. Initialize has to be done before
 * StartAnalytics, as an agent may read its profile there.
 */
#include "services/analytics/AnalyticsCenter.h"

#include "framework/core/DebugLog.h"
#include "platform/record/Records.h"

namespace game::services {

static constexpr const char* AnalyticsProfileRuntimeFilePath = "Fernwick/AnalyticsBridge/AnalyticsProfile";

RECORDS(AnalyticsProfileAsset::AppTrackingTransparencySetting, AnalyticsProfileAsset)
static const DataAssetKind<AnalyticsProfileAsset> s_analyticsProfileAsset;

Task<> AnalyticsCenter::Initialize(CancellationToken cancellationToken) {
    const auto profile = co_await LoadProfile(AnalyticsProfileRuntimeFilePath,
                                              TypeOf<AnalyticsProfileAsset>(), cancellationToken);
    // Kept in a field, so that the center still holds the profile when this call is over.
    _profile = Ref<AnalyticsProfileAsset>::Share(Cast<AnalyticsProfileAsset>(profile));
    // With the profile at hand, the other overload does the rest. A caller that has its own
    // profile can start there, but then _profile isn't set.
    co_await Initialize(cancellationToken, _profile);
}

Task<> AnalyticsCenter::Initialize(CancellationToken cancellationToken,
                                   Ptr<AnalyticsProfileAsset> analyticsProfile) {
    DEBUG_PRINT(Message, "AnalyticsCenter", "Initialize");
    // No coroutine: the line above is logged at the call itself, and the caller gets the table's
    // task to wait for.
    return _agents.EachInTurn(
        [analyticsProfile](IAnalyticsAgent& agent, CancellationToken token) {
            // The profile is captured by value, since this function returns its task without
            // waiting for the agents.
            return agent.Initialize(std::move(token), analyticsProfile);
        },
        cancellationToken);
}

Task<bool> AnalyticsCenter::AuthorizationTracking(CancellationToken cancellationToken) {
    _agents.LinkedToken(cancellationToken);
    DEBUG_PRINT(Message, "AnalyticsCenter", "AuthorizationTracking");
    co_return true;
}

Task<> AnalyticsCenter::StartAnalytics(CancellationToken cancellationToken) {
    // Takes no profile: the agents use what they have kept from Initialize.
    return _agents.EachInTurn([](IAnalyticsAgent& agent,
                                 CancellationToken token) { return agent.StartAnalytics(std::move(token)); },
                              cancellationToken);
}

Task<> AnalyticsCenter::StopAnalytics(CancellationToken cancellationToken) {
    return _agents.EachInTurn(
        [](IAnalyticsAgent& agent, CancellationToken token) { return agent.StopAnalytics(std::move(token)); },
        cancellationToken);
}

void AnalyticsCenter::SetUserId(const std::string& userId) {
    _agents.Each([&](IAnalyticsAgent& agent) { agent.SetUserId(userId); });
}
void AnalyticsCenter::SetUserProperty(const PropertyMap& properties) {
    _agents.Each([&](IAnalyticsAgent& agent) { agent.SetUserProperty(properties); });
}
void AnalyticsCenter::SetUserProperty(std::string_view key, const Value& value) {
    _agents.Each([&](IAnalyticsAgent& agent) { agent.SetUserProperty(key, value); });
}
void AnalyticsCenter::Login() {
    _agents.Each([](IAnalyticsAgent& agent) { agent.Login(); });
}
void AnalyticsCenter::Payment(const std::string& productId, const std::string& productName, double price,
                              const std::string& currency, int quantity, const std::string& orderId,
                              const std::string& receiptId, const PropertyMap& param) {
    _agents.Each([&](IAnalyticsAgent& agent) {
        // Passes on all that is known of the purchase, and each agent takes what it needs.
        // AdjustAgent, for one, uses only the product id, the price and the currency.
        agent.Payment(productId, productName, price, currency, quantity, orderId, receiptId, param);
    });
}
void AnalyticsCenter::Track(std::string_view eventName, const PropertyMap& param) {
    _agents.Each([&](IAnalyticsAgent& agent) { agent.Track(eventName, param); });
}
void AnalyticsCenter::Track(std::string_view eventName) {
    // Kept apart from the form with parameters, as the agents have a method for each.
    _agents.Each([&](IAnalyticsAgent& agent) { agent.Track(eventName); });
}

void LogProperties(const char* agent, std::string_view what, const PropertyMap& properties) {
    for (const auto& [key, value] : properties)
        DEBUG_PRINT(Message, agent, "{0} {1} = {2}", what, key, value.ToText());
}

// Takes the first map by value, so a caller can move its own in and assign the result back to it.
PropertyMap ParameterHelper::MergeParameter(PropertyMap ours, const PropertyMap& theirs) {
    for (const auto& [key, value] : theirs) {
        // With a=1 in ours and a=2, b=3 in theirs, a stays 1 and b=3 is added.
        if (!ours.Contains(key)) ours[key] = value;
    }
    return ours;
}

}  // namespace game::services
