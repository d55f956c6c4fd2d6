#pragma once

#include "platform/object/Implements.h"
#include "platform/record/Value.h"
#include "services/bridges/AgentTable.h"

namespace game::services {

struct AnalyticsProfileAsset final : ProfileAsset {
    // The question whether the player may be tracked, on systems that ask it. Nobody is asked here.
    struct AppTrackingTransparencySetting {
        bool Enable = true;
        bool WriteUserTrackingUsageDescription = true;
        std::string Description = "お客様の興味関心に合わせた広告を表示するために利用されます。";
        FIELDS(AppTrackingTransparencySetting, Enable, WriteUserTrackingUsageDescription, Description)
    };

    AppTrackingTransparencySetting ATTSetting;
    FIELDS(AnalyticsProfileAsset, AgentProfiles, ATTSetting)
};
using IAnalyticsProfile = AnalyticsProfileAsset;

EXCEPTION(UseIdNotSetException, Exception);

// Reports to one outside service.
struct IAnalyticsAgent : Implements<IDisposable> {
    virtual bool IsStopped() const = 0;
    virtual Task<> Initialize(CancellationToken cancellationToken,
                              Ptr<IAnalyticsProfile> analyticsProfile) = 0;
    virtual Task<> StartAnalytics(CancellationToken cancellationToken) = 0;
    virtual Task<> StopAnalytics(CancellationToken cancellationToken) = 0;
    virtual void SetUserId(const std::string& userId) = 0;
    virtual void SetUserProperty(const PropertyMap& properties) = 0;
    virtual void SetUserProperty(std::string_view name, const Value& property) = 0;
    virtual void Login() = 0;
    virtual void Payment(const std::string& productId, const std::string& productName, double price,
                         const std::string& currency, int quantity, const std::string& orderId,
                         const std::string& receiptId, const PropertyMap& param = {}) = 0;
    virtual void Track(std::string_view eventName, const PropertyMap& param) = 0;
    virtual void Track(std::string_view eventName, std::string_view key, const Value& value) = 0;
    virtual void Track(std::string_view eventName) = 0;
};

// All analytics services as one. Whoever wants a single service, as the analyzers do, asks for its agent.
class AnalyticsCenter final : public Object, public Implements<IDisposable> {
public:
    explicit AnalyticsCenter(std::vector<Ref<IAnalyticsAgent>> agents) : _agents(std::move(agents)) {}

    Task<> Initialize(CancellationToken cancellationToken);
    Task<> Initialize(CancellationToken cancellationToken, Ptr<AnalyticsProfileAsset> analyticsProfile);
    // Nobody is asked here, so everybody has agreed.
    Task<bool> AuthorizationTracking(CancellationToken cancellationToken);
    Task<> StartAnalytics(CancellationToken cancellationToken);
    Task<> StopAnalytics(CancellationToken cancellationToken);

    // Of exactly this class.
    template <class T>
    Ptr<T> GetAgent() const {
        return _agents.Get<T>();
    }

    void SetUserId(const std::string& userId);
    void SetUserProperty(const PropertyMap& properties);
    void SetUserProperty(std::string_view key, const Value& value);
    void Login();
    void Payment(const std::string& productId, const std::string& productName, double price,
                 const std::string& currency, int quantity, const std::string& orderId,
                 const std::string& receiptId, const PropertyMap& param = {});
    void Track(std::string_view eventName, const PropertyMap& param);
    void Track(std::string_view eventName);
    void Dispose() override { _agents.Dispose(); }

private:
    AgentTable<IAnalyticsAgent> _agents;
    Ref<AnalyticsProfileAsset> _profile;
};

// A line for each: "[AGENT] WHAT KEY = VALUE".
void LogProperties(const char* agent, std::string_view what, const PropertyMap& properties);

struct ParameterHelper {
    // Where both have a key, the first map's value counts.
    static PropertyMap MergeParameter(PropertyMap ours, const PropertyMap& theirs);
};

}  // namespace game::services
