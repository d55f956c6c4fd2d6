/*
 * Writes every attribution call as a record to a local telemetry sink, where it can be read
 * afterwards. Track is silent until SetEnabled(true), while Start and ShareWithPartner record
 * regardless.
 */
#include "platform/sdk/Attribution.h"

#include "platform/sdk/Telemetry.h"

namespace platform {

Ref<IAttribution> IAttribution::StandIn() {
    return New<LocalAttribution>(New<LocalTelemetry>("attribution"));
}

void LocalAttribution::Start(AttributionSettings settings) {
    // Only whether a secret is set is recorded, so its numbers stay out of the log.
    _sink->Record("start", {{"environment", settings.environment}, {"signed", settings.secret.has_value()}});
}

void LocalAttribution::Track(const AttributionEvent& event) {
    if (!_isEnabled) return;
    PropertyMap record{{"parameters", event.parameters}};
    // The optional is tested, not the amount: a revenue of 0.0 is still recorded, together with
    // its currency.
    if (event.revenue) record["revenue"] = *event.revenue;
    if (event.revenue) record["currency"] = event.currency;
    _sink->Record(event.token, record);
}

void LocalAttribution::ShareWithPartner(std::string_view partner, const PropertyMap& options) {
    _sink->Record(partner, options);
}

void LocalAttribution::GetAdvertisingId(std::function<void(std::string)> answer) {
    answer("00000000-0000-0000-0000-000000000000");
}

}  // namespace platform
