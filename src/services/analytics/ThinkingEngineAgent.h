#pragma once

#include "platform/sdk/EventAnalytics.h"
#include "services/analytics/AnalyticsCenter.h"

namespace game::services {

struct ThinkingEngineAgentProfileAsset final : AgentProfileAsset {
    INNER_ENUM(Environments, Development, Production);
    // Where the service shares what it learns; flags.
    INNER_ENUM(ThirdPartyShareType, None, Attribution = 1 << 1, Payments = 1 << 2, PushMessages = 1 << 3);

    std::string AppId;
    std::string ServerUrl;
    std::string NtpServer;
    AutomaticEvent AutoTrackEvent = static_cast<AutomaticEvent>(
        int(AutomaticEvent::AppInstall) | int(AutomaticEvent::AppStart) | int(AutomaticEvent::AppEnd));
    Environments Environment = Environments::Development;
    bool EnableThirdPartyShare = false;
    std::vector<ThirdPartyShareType> ThirdPartyShareTypes;
    FIELDS(ThinkingEngineAgentProfileAsset, AppId, ServerUrl, NtpServer, AutoTrackEvent, Environment,
           EnableThirdPartyShare, ThirdPartyShareTypes)
};

// Reports to the service that gets nearly all events of the game. It also knows the device, whose description
// goes with every request to the game's server.
class ThinkingEngineAgent final : public Object, public Implements<IAnalyticsAgent> {
public:
    using DynamicSuperProperties = std::function<PropertyMap()>;  // asked at each event

    explicit ThinkingEngineAgent(DynamicSuperProperties dynamicSuperProperties = nullptr)
        : _dynamicSuperProperties(std::move(dynamicSuperProperties)) {}

    bool IsStopped() const override { return _isStopped || _isDisposed; }
    Task<> Initialize(CancellationToken cancellationToken, Ptr<IAnalyticsProfile> analyticsProfile) override;
    Task<> StartAnalytics(CancellationToken cancellationToken) override;
    Task<> StopAnalytics(CancellationToken cancellationToken) override;
    void SetUserId(const std::string& userId) override;
    void SetUserProperty(const PropertyMap& properties) override;
    void SetUserProperty(std::string_view name, const Value& property) override;
    void Login() override;  // throws without a user id
    void Payment(const std::string& productId, const std::string& productName, double price,
                 const std::string& currency, int quantity, const std::string& orderId,
                 const std::string& receiptId, const PropertyMap& param = {}) override;
    void Track(std::string_view eventName, const PropertyMap& param) override;
    void Track(std::string_view eventName, std::string_view key, const Value& value) override;
    void Track(std::string_view eventName) override;
    void Dispose() override { _isDisposed = true; }

    void SetEnv(const std::string& env);                                     // counts from the next start on
    void SetUserPropertyOnce(std::string_view name, const Value& property);  // the first value stays
    void TrackForPayment(std::string_view eventName, const PropertyMap& param);  // leaves at once
    // Added to every event. Whoever changes one gets them all, and sets them all.
    void SetSuperProperties(const PropertyMap& properties);
    PropertyMap GetSuperProperties() const;
    void CalibrateTime(int64_t timestamp);  // milliseconds since 1970
    PropertyMap GetEventPresetProperties() const;
    std::string GetDistinctId() const;

private:
    bool CanSend(const char* operation) const;
    std::string Environment() const;
    void CalibrateTimeWithNtp();
    void CountCalibration();
    void SetThirdPartyShare() const;

    DynamicSuperProperties _dynamicSuperProperties;
    Ptr<ThinkingEngineAgentProfileAsset> _agentProfile;
    std::string _userId;
    std::string _env;
    int _calibrationCount = 0;
    bool _isStopped = true;
    bool _isDisposed = false;
};

}  // namespace game::services
