#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "platform/object/Implements.h"
#include "platform/record/Value.h"

namespace platform {

class ITelemetry;

// What the service tells by itself; flags.
ENUM(AutomaticEvent, None, AppStart = 1, AppEnd = 2, AppCrash = 16, AppInstall = 32, SceneLoad = 64,
     SceneUnload = 128);

// The service that receives the game's events. It adds its super properties to each of them.
class IEventAnalytics {
public:
    static Ref<IEventAnalytics> StandIn();
    virtual ~IEventAnalytics() = default;
    virtual void Start(std::string_view appId, std::string_view serverUrl) = 0;
    virtual void SetLogging(bool isOn) = 0;
    virtual void SetAutomaticEvents(AutomaticEvent events) = 0;
    virtual void ShareWithPartners(int partners) = 0;  // flags
    // The service's clock. A server of its choice may be asked as well, which throws when it doesn't answer.
    virtual void CalibrateTime(int64_t millisecondsSince1970) = 0;
    virtual void CalibrateTimeWithNtp(std::string_view server) = 0;
    // Asked anew for each event.
    virtual void SetDynamicSuperProperties(std::function<PropertyMap()> provider) = 0;
    virtual void Login(std::string_view accountId) = 0;
    virtual void SetUserProperties(const PropertyMap& properties) = 0;
    // Those that the user has already stay.
    virtual void SetUserPropertiesOnce(const PropertyMap& properties) = 0;
    virtual void SetSuperProperties(const PropertyMap& properties) = 0;
    virtual PropertyMap SuperProperties() const = 0;
    // What the service itself knows of device and program, under names such as "#os" and "#zone_offset"
    // (hours).
    virtual PropertyMap PresetProperties() const = 0;
    virtual std::string DistinctId() const = 0;  // of this installation
    virtual void Track(std::string_view name, const PropertyMap& properties) = 0;
    virtual void Flush() = 0;
};

class LocalEventAnalytics final : public Object, public Implements<IEventAnalytics> {
public:
    explicit LocalEventAnalytics(Ref<ITelemetry> sink);

    void Start(std::string_view appId, std::string_view serverUrl) override;
    void SetLogging(bool isOn) override {}
    void SetAutomaticEvents(AutomaticEvent events) override;
    void ShareWithPartners(int partners) override;
    void CalibrateTime(int64_t millisecondsSince1970) override;
    void CalibrateTimeWithNtp(std::string_view server) override {}  // this machine's clock is right enough
    void SetDynamicSuperProperties(std::function<PropertyMap()> provider) override {
        _dynamicSuper = std::move(provider);
    }
    void Login(std::string_view accountId) override;
    void SetUserProperties(const PropertyMap& properties) override;
    void SetUserPropertiesOnce(const PropertyMap& properties) override;
    void SetSuperProperties(const PropertyMap& properties) override { _super = properties; }
    PropertyMap SuperProperties() const override { return _super; }
    PropertyMap PresetProperties() const override;
    std::string DistinctId() const override;
    void Track(std::string_view name, const PropertyMap& properties) override;
    void Flush() override;

private:
    Ref<ITelemetry> _sink;
    PropertyMap _super;
    std::function<PropertyMap()> _dynamicSuper;
    PropertyMap _user;
};

}  // namespace platform
