/*
 * Declares the agent for the platform's app analytics together with its profile asset. The agent
 * keeps no copy of the profile, the user id or any event: the profile is used up during
 * Initialize, and everything else is handed on at once. Its own state is just the two flags behind
 * IsStopped.
 */
#pragma once

#include "services/analytics/AnalyticsCenter.h"

namespace game::services {

namespace analytics {

struct FirebaseAgentProfileAsset final : AgentProfileAsset {
    bool EnablePersonalization = true;
    bool EnableAutoAnalyticsCollection = false;
    FIELDS(FirebaseAgentProfileAsset, EnablePersonalization, EnableAutoAnalyticsCollection)
};

}  // namespace analytics

// Reports to the analytics of the platform on which the program is sold.
class FirebaseAgent final : public Object, public Implements<IAnalyticsAgent> {
public:
    // Disposal alone is enough to make CanSend refuse, even if StopAnalytics was never called.
    bool IsStopped() const override { return _isStopped || _isDisposed; }
    Task<> Initialize(CancellationToken cancellationToken, Ptr<IAnalyticsProfile> analyticsProfile) override;
    Task<> StartAnalytics(CancellationToken cancellationToken) override;
    Task<> StopAnalytics(CancellationToken cancellationToken) override;
    void SetUserId(const std::string& userId) override;
    void SetUserProperty(const PropertyMap& properties) override;
    void SetUserProperty(std::string_view name, const Value& property) override;
    void Login() override;
    void Payment(const std::string& productId, const std::string& productName, double price,
                 const std::string& currency, int quantity, const std::string& orderId,
                 const std::string& receiptId, const PropertyMap& param = {}) override;
    void Track(std::string_view eventName, const PropertyMap& param) override;
    void Track(std::string_view eventName, std::string_view key, const Value& value) override;
    void Track(std::string_view eventName) override;
    void Dispose() override { _isDisposed = true; }

private:
    // A method that sends an event must call this first and return on false; the warning has been
    // logged by then.
    bool CanSend(const char* operation) const;

    // Begins as true, so events are refused until StartAnalytics has finished.
    bool _isStopped = true;
    bool _isDisposed = false;
};

}  // namespace game::services
