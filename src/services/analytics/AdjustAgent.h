/*
 * Describes the attribution agent and the part of the analytics profile that it reads. The profile
 * gives the app's token, the service's settings and the pairs of event names and tokens. The agent
 * copies the pairs into a table at Initialize and takes the other settings at StartAnalytics, so
 * these two calls come first, in this order. Beside the common interface it offers calls of its
 * own, for revenue, partner sharing, the advertising id and deferred links; to reach them, a
 * caller needs the agent itself.
 */
#pragma once

#include <unordered_map>

#include "platform/sdk/Attribution.h"
#include "services/analytics/AnalyticsCenter.h"

namespace game::services {

struct AdjustAgentProfileAsset final : AgentProfileAsset {
    struct SDKSignature {
        // Decides whether the five numbers below are passed on at all.
        bool Use = false;
        int64_t SecretId = 0;
        int64_t Info1 = 0;
        int64_t Info2 = 0;
        int64_t Info3 = 0;
        int64_t Info4 = 0;
        FIELDS(SDKSignature, Use, SecretId, Info1, Info2, Info3, Info4)
    };
    // A pair counts only if both texts are filled; Initialize skips the others with a warning.
    struct EventNameTokenPair {
        std::string EventName;
        std::string EventToken;
        FIELDS(EventNameTokenPair, EventName, EventToken)
    };

    std::string AppToken;
    // A build for players has to set this in its profile, or its events are reported to the
    // sandbox.
    AttributionEnvironment Environment = AttributionEnvironment::Sandbox;
    int LogLevel = 3;
    SDKSignature Signature;
    bool IsEventBuffering = false;
    bool IsSendInBackground = false;
    // For invitations; {0} is the link below, which holds the invitation's code as its {0}.
    std::string DeepLinkTrackerURL;
    std::string LineInviteMessageTemplateId;
    std::string DeepLinkScheme;
    std::vector<EventNameTokenPair> EventNameTokenPairs;
    FIELDS(AdjustAgentProfileAsset, AppToken, Environment, LogLevel, Signature, IsEventBuffering,
           IsSendInBackground, DeepLinkTrackerURL, LineInviteMessageTemplateId, DeepLinkScheme,
           EventNameTokenPairs)
};

// Tells the attribution service of the few events that it has a token for.
class AdjustAgent final : public Object, public Implements<IAnalyticsAgent> {
public:
    bool IsStopped() const override;
    Task<> Initialize(CancellationToken cancellationToken, Ptr<IAnalyticsProfile> analyticsProfile) override;
    Task<> StartAnalytics(CancellationToken cancellationToken) override;
    Task<> StopAnalytics(CancellationToken cancellationToken) override;
    void SetUserId(const std::string& userId) override;
    // Goes with every event. Of several values the first one stays; the single form replaces it.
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

    // Like Track, it needs an event name that the profile has a token for. It has no parameters of
    // its own, but the user properties go along.
    void TrackWithPayment(std::string_view eventName, double price, const std::string& currency);
    void TrackThirdPartySharing(bool eea, bool adPersonalization, bool adUserData);
    // Completes when the service has answered; the token ends the waiting earlier.
    Task<std::string> GetAdvertisingId(CancellationToken token);

    std::function<void(const std::string& url)> OnSetUrl;  // a link that was followed before the installation

private:
    // Gives an empty text for an unknown name. The operation only appears in the warning.
    std::string FindToken(std::string_view eventName, const char* operation) const;
    // Takes the service's token, not the event's name. Without a revenue, the event is sent as a
    // plain one.
    void Send(const std::string& token, const PropertyMap& param, std::optional<double> revenue = {},
              const std::string& currency = {}) const;
    void DeferredDeeplinkCallback(const std::string& url);

    // Null until Initialize has found the agent's profile.
    Ptr<AdjustAgentProfileAsset> _agentProfile;
    std::string _userId;
    // Values are kept as they were given, and only turned into texts when an event is sent.
    PropertyMap _internalProperties;
    std::unordered_map<std::string, std::string> _eventNameTokenDic;
    // Set once by Dispose and never taken back, so IsStopped stays true from then on.
    bool _isDisposed = false;
};

}  // namespace game::services
