/*
 * Turns the event service's description of the device into request headers. Each call takes the
 * preset properties, keeps the required ones, and cleans and renames them. On the way it remembers
 * every header name used and watches the time zone, calling the listener when the offset changes.
 */
#include "services/analyzers/ApiHeaderGetterFromThinkingEngine.h"

#include <algorithm>

#include "platform/math/Maths.h"
#include "platform/text/Number.h"
#include "services/analytics/ThinkingEngineAgent.h"

namespace game::services {

namespace {

constexpr std::string_view c_distinctId = "#distinct_id";
constexpr std::string_view c_zoneOffset = "#zone_offset";
constexpr std::string_view c_requireKeys[] = {
    c_distinctId,    "#os_version",  "#manufacturer", "#os",   "#device_id",   "#device_model",
    "#device_type",  "#app_version", "#bundle_id",    "#lib",  "#lib_version", c_zoneOffset,
    "#install_time", "#simulator",   "#ram",          "#disk", "#fps",         "#system_language"};

// "#os_version" becomes "Te-Os-Version".
std::string HeaderName(std::string_view key) {
    if (key.starts_with('#')) key.remove_prefix(1);
    std::string name = "Te-" + std::string(key);
    std::ranges::replace(name, '_', '-');
    // Raises the letter after each hyphen, so "#distinct_id" goes from "Te-distinct-id" to
    // "Te-Distinct-Id".
    for (size_t i = 1; i < name.size(); ++i) {
        if (name[i - 1] == '-' && name[i] >= 'a' && name[i] <= 'z') name[i] += 'A' - 'a';
    }
    return name;
}

// A value comes from the device, and a line break in it would begin another header.
std::string HeaderValue(const Value& value) {
    auto text = value.ToText();
    // The unsigned type matters: as negative chars, the bytes of UTF-8 letters would count as
    // below 0x20 and be erased.
    std::erase_if(text, [](unsigned char c) { return c < 0x20 || c == 0x7f; });
    return text;
}

}  // namespace

Headers ApiHeaderGetterFromThinkingEngine::GetAdditionalRequestHeaders() {
    const auto& agent = EventAgent();
    if (agent.IsStopped()) return {};
    auto presets = agent.GetEventPresetProperties();
    // Stored under a required key, so the id passes the filter below and replaces a preset of the
    // same name.
    if (const auto id = agent.GetDistinctId(); !id.empty()) presets[c_distinctId] = id;

    Headers headers;
    for (const auto& [key, value] : presets) {
        if (std::ranges::find(c_requireKeys, key) == std::end(c_requireKeys) || value.IsNull()) continue;
        const auto text = HeaderValue(value);
        if (key == c_zoneOffset) UpdateTimezoneOffset(text);
        const auto name = HeaderName(key);
        headers.Set(name, text);
        // Keeps each name once, in order of first use, across all calls.
        if (std::ranges::find(_addKeySet, name) == _addKeySet.end()) _addKeySet.push_back(name);
    }
    return headers;
}

void ApiHeaderGetterFromThinkingEngine::UpdateTimezoneOffset(const std::string& text) {
    const auto offset = TryParse<float>(text);
    // An unreadable offset leaves the last good one in place.
    if (!offset) return;
    // Stored before the listener runs, so TimezoneOffset already gives the new value there. The
    // first reading calls nobody: 9 and then 9 stays silent, 9 and then 8 reports 8.
    const auto before = std::exchange(_timezoneOffset, offset);
    if (before && !Maths::Approximately(*before, *offset) && _onTimezoneChanged) _onTimezoneChanged(*offset);
}

}  // namespace game::services
