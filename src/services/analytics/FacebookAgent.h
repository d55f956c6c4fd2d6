/*
 * Declares an analytics agent that takes part in start and stop like any other but ignores users,
 * logins, payments and events, and the profile asset that holds its settings. Two flags carry its
 * state: one follows start and stop, the other is set on disposal. The profile pointer is filled
 * by Initialize and read at the start.
 */
#pragma once

#include "services/analytics/AnalyticsCenter.h"

namespace game::services {

struct FacebookAgentProfileAsset final : AgentProfileAsset {
    // Without a value in each of AppName, AppId and ClientToken the agent does not initialize the
    // network and stays stopped, without an error.
    std::optional<std::string> AppName;
    std::optional<std::string> AppId;
    std::optional<std::string> ClientToken;
    bool Cookie = true;
    bool Logging = true;
    bool Status = true;
    bool Xfbml = false;
    bool FrictionlessRequests = true;
    std::string AndroidKeystorePath;
    std::string IosURLSuffix;
    bool AutoLogAppEventsEnabled = true;
    bool AdvertiserIDCollectionEnabled = true;
    FIELDS(FacebookAgentProfileAsset, AppName, AppId, ClientToken, Cookie, Logging, Status, Xfbml,
           FrictionlessRequests, AndroidKeystorePath, IosURLSuffix, AutoLogAppEventsEnabled,
           AdvertiserIDCollectionEnabled)
};

// Tells the social network that the program was started, and nothing else.
class FacebookAgent final : public Object, public Implements<IAnalyticsAgent> {
public:
    // Once disposed the agent counts as stopped for good, whatever _isStopped says.
    bool IsStopped() const override { return _isStopped || _isDisposed; }
    Task<> Initialize(CancellationToken cancellationToken, Ptr<IAnalyticsProfile> analyticsProfile) override;
    Task<> StartAnalytics(CancellationToken cancellationToken) override;
    Task<> StopAnalytics(CancellationToken cancellationToken) override;
    // The interface demands the methods from here to Track; their empty bodies let callers address
    // all agents alike.
    void SetUserId(const std::string&) override {}
    void SetUserProperty(const PropertyMap&) override {}
    void SetUserProperty(std::string_view, const Value&) override {}
    void Login() override {}
    void Payment(const std::string&, const std::string&, double, const std::string&, int, const std::string&,
                 const std::string&, const PropertyMap&) override {}
    void Track(std::string_view, const PropertyMap&) override {}
    void Track(std::string_view, std::string_view, const Value&) override {}
    void Track(std::string_view) override {}
    void Dispose() override { _isDisposed = true; }

private:
    Task<> InitializeNetwork();

    Ptr<FacebookAgentProfileAsset> _agentProfile;
    // True at first, since StartAnalytics returns early for an agent that is not stopped.
    bool _isStopped = true;
    bool _isDisposed = false;
};

}  // namespace game::services
