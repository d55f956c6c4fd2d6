/*
 * Turns response headers into a record of how long a stored body may be used, and that record into
 * text and back. FromResponse stamps the current time, against which IsFresh measures later. An
 * unreadable Age or stored record gives Invalid, which is neither fresh nor fit to be stored.
 */
#include "assets/image/HttpCacheInfo.h"

#include <algorithm>

#include "platform/log/Log.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"
#include "platform/web/WebRequest.h"

namespace game::assets {

namespace {

constexpr const char* c_infoVersion = "1.0";

int ParseMaxAge(std::string_view cacheControl) {
    constexpr std::string_view c_directive = "max-age=";
    const auto begin = cacheControl.find(c_directive);
    if (begin == std::string_view::npos) return 0;
    const auto rest = cacheControl.substr(begin + c_directive.size());
    // "public, max-age=600, immutable" leaves "600, immutable" here, cut at the comma to 600.
    // Without a number the result is 0, which IsFresh can't pass.
    return TryParse<int>(rest.substr(0, rest.find_first_not_of("0123456789"))).value_or(0);
}

// A tag goes back to the server as a header and into a line of the cache's own record.
std::string UsableTag(std::string tag) {
    // Where char is signed, bytes from 0x80 up would be negative and count as control characters
    // without the cast.
    const auto isControl = [](char c) { return static_cast<unsigned char>(c) < 0x20 || c == 0x7F; };
    // A line break would shift the lines after it in the record. An empty tag makes HasEtag false.
    return std::ranges::any_of(tag, isControl) ? std::string() : tag;
}

bool Says(std::string_view cacheControl, std::string_view directive) {
    return cacheControl.find(directive) != std::string_view::npos;
}

}  // namespace

HttpCacheInfo HttpCacheInfo::Create() { return {c_infoVersion, DateTimeOffset::UtcNow()}; }

HttpCacheInfo HttpCacheInfo::FromResponse(const WebRequest& request) {
    auto info = Create();
    info.etag = UsableTag(request.ResponseHeader("ETag"));
    if (const auto age = request.ResponseHeader("Age"); !age.empty()) {
        const auto seconds = TryParse<int>(age);
        if (!seconds) {
            Log::Info("MakeInfoFromResponseHeader failed.");
            return Invalid();
        }
        info.age = *seconds;
    }
    const auto cacheControl = request.ResponseHeader("Cache-Control");
    info.maxAge = ParseMaxAge(cacheControl);
    info.noCache = Says(cacheControl, "no-cache");
    info.noStore = Says(cacheControl, "no-store");
    return info;
}

bool HttpCacheInfo::IsFresh() const {
    if (!CanStore()) return false;
    // With age 30 and maxAge 600 the record is fresh 100 seconds after refreshTime (130) and stale
    // after 570 (600). A clock set back far enough gives a negative sum, which isn't fresh either.
    const auto elapsed = (DateTimeOffset::UtcNow() - refreshTime).TotalSeconds() + age;
    return elapsed > 0 && elapsed < maxAge;
}

std::string HttpCacheInfo::Serialize() const {
    const auto flag = [](bool isSet) { return std::string(isSet ? "True" : "False"); };
    // Deserialize reads these by position, so a change of their order needs a new c_infoVersion.
    return Join(std::vector<std::string>{formatVersion, ToText(refreshTime, "O"), etag, std::to_string(age),
                                         std::to_string(maxAge), flag(noCache), flag(noStore)},
                "\n");
}

HttpCacheInfo HttpCacheInfo::Deserialize(std::string_view text) {
    const auto lines = Split(text, "\n");
    if (lines.size() < 7 || lines[0] != c_infoVersion) return Invalid();
    const auto time = TryParse<DateTimeOffset>(lines[1]);
    const auto age = TryParse<int>(lines[3]), maxAge = TryParse<int>(lines[4]);
    const auto noCache = TryParse<bool>(lines[5]), noStore = TryParse<bool>(lines[6]);
    if (!time || !age || !maxAge || !noCache || !noStore) return Invalid();
    return {
        std::string(lines[0]), *time, UsableTag(std::string(lines[2])), *age, *maxAge, *noCache, *noStore};
}

}  // namespace game::assets
