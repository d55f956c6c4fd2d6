#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>

#include "platform/object/Implements.h"
#include "platform/record/Value.h"

namespace platform {

class ITelemetry;

ENUM(AttributionEnvironment, Sandbox, Production);

struct AttributionSettings {
    std::string appToken;
    AttributionEnvironment environment = AttributionEnvironment::Sandbox;
    int logLevel = 3;  // from 1, everything, to 7, nothing
    std::optional<std::array<int64_t, 5>> secret;
    bool isEventBuffering = false;
    bool isSendingInBackground = false;
    // Followed before the program was installed.
    std::function<void(const std::string& url)> deferredDeepLink;
};

struct AttributionEvent {
    std::string token;       // of the event's name
    PropertyMap parameters;  // texts
    std::optional<double> revenue;
    std::string currency;
};

// The service that knows which advertisement brought a player.
class IAttribution {
public:
    // Each call makes a new object with a sink of its own, and it starts disabled.
    static Ref<IAttribution> StandIn();
    virtual ~IAttribution() = default;
    virtual void Start(AttributionSettings settings) = 0;
    virtual bool IsEnabled() const = 0;
    virtual void SetEnabled(bool isEnabled) = 0;
    virtual void Track(const AttributionEvent& event) = 0;
    virtual void ShareWithPartner(std::string_view partner, const PropertyMap& options) = 0;
    virtual void GetAdvertisingId(std::function<void(std::string)> answer) = 0;
};

class LocalAttribution final : public Object, public Implements<IAttribution> {
public:
    explicit LocalAttribution(Ref<ITelemetry> sink) : _sink(std::move(sink)) {}

    void Start(AttributionSettings settings) override;
    bool IsEnabled() const override { return _isEnabled; }
    void SetEnabled(bool isEnabled) override { _isEnabled = isEnabled; }
    void Track(const AttributionEvent& event) override;
    void ShareWithPartner(std::string_view partner, const PropertyMap& options) override;
    void GetAdvertisingId(std::function<void(std::string)> answer) override;  // zeros, as of one who hides it

private:
    Ref<ITelemetry> _sink;
    // Start doesn't change this. Events tracked while it is false are dropped, not kept for later.
    bool _isEnabled = false;
};

}  // namespace platform
