/*
 * Passes every monitoring call on to a telemetry sink as one record, under a fixed name or, for
 * breadcrumbs, the caller's.
 */
#include "platform/sdk/Monitoring.h"

#include "platform/sdk/Telemetry.h"

namespace platform {

Ref<IMonitoring> IMonitoring::StandIn() { return New<LocalMonitoring>(New<LocalTelemetry>("monitoring")); }

// The token is left out, so the log shows only that monitoring was started.
void LocalMonitoring::Start(std::string_view) { _sink->Record("start", {}); }
void LocalMonitoring::SetUserId(std::string_view userId) { _sink->Record("user", {{"id", userId}}); }
void LocalMonitoring::RecordBreadcrumb(std::string_view name, const PropertyMap& attributes) {
    _sink->Record(name, attributes);
}
void LocalMonitoring::NoticeHttpTransaction(const PropertyMap& transaction) {
    _sink->Record("http", transaction);
}
void LocalMonitoring::SetMaxEventPoolSize(int size) { _sink->Record("pool", {{"size", size}}); }

}  // namespace platform
