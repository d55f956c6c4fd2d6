/*
 * Makes the local services and turns calls to analytics and crash reports into named records with
 * properties in an ITelemetry sink. The two get separate sinks, so their equally named
 * "collection" and "user" records stay apart. Push messages use no sink and raise an event
 * instead.
 */
#include "platform/sdk/AppServices.h"

#include "platform/sdk/Telemetry.h"

namespace platform {

Ref<IAppFoundation> IAppFoundation::StandIn() { return New<LocalAppFoundation>(); }
Ref<IAppAnalytics> IAppAnalytics::StandIn() {
    return New<LocalAppAnalytics>(New<LocalTelemetry>("app-analytics"));
}
Ref<ICrashReports> ICrashReports::StandIn() {
    return New<LocalCrashReports>(New<LocalTelemetry>("crash-reports"));
}
Ref<IPushMessages> IPushMessages::StandIn() { return New<LocalPushMessages>(); }

void LocalAppAnalytics::SetCollectionEnabled(bool isEnabled) {
    _sink->Record("collection", {{"enabled", isEnabled}});
}
void LocalAppAnalytics::SetUserId(std::string_view userId) { _sink->Record("user", {{"id", userId}}); }
void LocalAppAnalytics::SetUserProperty(std::string_view name, std::string_view value) {
    // The property's name becomes the key of the record, so each property has a field of its own.
    _sink->Record("user property", {{std::string(name), value}});
}
void LocalAppAnalytics::LogEvent(std::string_view name, const PropertyMap& parameters) {
    _sink->Record(name, parameters);
}

void LocalCrashReports::SetCollectionEnabled(bool isEnabled) {
    _sink->Record("collection", {{"enabled", isEnabled}});
}
void LocalCrashReports::SetUserId(std::string_view userId) { _sink->Record("user", {{"id", userId}}); }
void LocalCrashReports::SetCustomKey(std::string_view key, std::string_view value) {
    _sink->Record("key", {{std::string(key), value}});
}
void LocalCrashReports::LogException(const std::exception_ptr& exception) {
    // The fatal mark is the setting at the moment of this call; changing it later doesn't touch
    // earlier records.
    _sink->Record("exception",
                  {{"type", TypeNameOf(exception)}, {"message", MessageOf(exception)}, {"fatal", _isFatal}});
}
void LocalCrashReports::Log(std::string_view message) { _sink->Record("breadcrumb", {{"message", message}}); }

void LocalPushMessages::SetTokenRegistrationOnInit(bool isEnabled) {
    // Each call with true raises the event again, with the same token that GetToken gives; false
    // does nothing.
    if (isEnabled) _tokenReceived.Raise("local");
}

}  // namespace platform
