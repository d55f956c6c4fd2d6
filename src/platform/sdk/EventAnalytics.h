#pragma once

#include <string>
#include <string_view>

#include "platform/object/Implements.h"
#include "platform/record/Value.h"

namespace platform {

class ITelemetry;

// The service that receives the game's events. It adds its super properties to each of them.
class IEventAnalytics {
public:
    virtual ~IEventAnalytics() = default;
    virtual void Login(std::string_view accountId) = 0;
    virtual void SetUserProperties(const PropertyMap& properties) = 0;
    virtual void SetUserPropertiesOnce(
        const PropertyMap& properties) = 0;  // those that the user has already stay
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
    PropertyMap _user;
};

}  // namespace platform
