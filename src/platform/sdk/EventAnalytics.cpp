/*
 * Keeps the analytics state that a service would hold, namely super properties and user
 * properties, and writes each event or change to a telemetry sink. Track joins the super
 * properties with those of the event. The user properties go into records of their own and are
 * never added to events.
 */
#include "platform/sdk/EventAnalytics.h"

#include "platform/crypto/Hash.h"
#include "platform/crypto/KeyDerivation.h"
#include "platform/device/Application.h"
#include "platform/device/Device.h"
#include "platform/file/Preferences.h"
#include "platform/sdk/Telemetry.h"
#include "platform/text/DateTime.h"

namespace platform {

LocalEventAnalytics::LocalEventAnalytics(Ref<ITelemetry> sink) : _sink(std::move(sink)) {}

Ref<IEventAnalytics> IEventAnalytics::StandIn() {
    return New<LocalEventAnalytics>(New<LocalTelemetry>("events"));
}

void LocalEventAnalytics::Start(std::string_view appId, std::string_view serverUrl) {
    _sink->Record("start", {{"app", appId}, {"server", serverUrl}});
}

void LocalEventAnalytics::SetAutomaticEvents(AutomaticEvent events) {
    _sink->Record("automatic events", {{"events", FlagText(events)}});
}

void LocalEventAnalytics::ShareWithPartners(int partners) {
    _sink->Record("partners", {{"partners", partners}});
}

void LocalEventAnalytics::CalibrateTime(int64_t millisecondsSince1970) {
    _sink->Record("time", {{"time", millisecondsSince1970}});
}

void LocalEventAnalytics::Login(std::string_view accountId) {
    _sink->Record("login", {{"account", accountId}});
}

void LocalEventAnalytics::SetUserProperties(const PropertyMap& properties) {
    // The new values are merged into what is known, but only the ones given now are recorded.
    for (const auto& [key, value] : properties) _user[key] = value;
    _sink->Record("user", properties);
}

void LocalEventAnalytics::SetUserPropertiesOnce(const PropertyMap& properties) {
    // With level 1 already known, a call with level 2 and name "A" passes on the name alone, and
    // level stays 1. When nothing is left, no record is written. What counts as known is held in
    // _user, so it lasts as long as this object.
    PropertyMap unset;
    for (const auto& [key, value] : properties) {
        if (!_user.Contains(key)) unset[key] = value;
    }
    if (!unset.IsEmpty()) SetUserProperties(unset);
}

PropertyMap LocalEventAnalytics::PresetProperties() const {
    // Track doesn't add these by itself; a caller who wants them in an event has to pass them.
    return {{"#distinct_id", DistinctId()},
            {"#os", "Linux"},
            {"#os_version", Device::OperatingSystem()},
            {"#manufacturer", Device::Maker()},
            {"#device_id", Device::Id()},
            {"#device_model", Device::Name()},
            {"#device_type", "PC"},
            {"#app_version", Application::Version()},
            {"#bundle_id", Application::PackageId()},
            {"#zone_offset", DateTimeOffset::Now().Offset().TotalHours()},
            {"#system_language", CodeOf(Device::Language())}};
}

std::string LocalEventAnalytics::DistinctId() const {
    constexpr auto c_key = "EventAnalytics/DistinctId";
    // Made at the first call from 16 random bytes, which give 32 hex digits, and read from the
    // preferences from then on. Changing the key would give the installation a new identity.
    if (!Preferences::Has(c_key)) Preferences::Set(c_key, ToHex(SecureRandom(16)));
    return Preferences::Get(c_key);
}

void LocalEventAnalytics::Track(std::string_view name, const PropertyMap& properties) {
    // Later sources win. Super {a:1, b:1}, dynamic {b:2, c:2} and event {c:3} are recorded as
    // {a:1, b:2, c:3}.
    auto all = _super;
    if (_dynamicSuper) {
        for (const auto& [key, value] : _dynamicSuper()) all[key] = value;
    }
    for (const auto& [key, value] : properties) all[key] = value;
    _sink->Record(name, all);
}

void LocalEventAnalytics::Flush() { _sink->Flush(); }

}  // namespace platform
