#pragma once

#include <string>
#include <string_view>

#include "framework/Platform.h"
#include "platform/text/DateTime.h"

namespace platform {
class WebRequest;
}

namespace game::assets {

// What is known of a stored response. Without a version it says nothing.
struct HttpCacheInfo {
    std::string formatVersion;
    DateTimeOffset refreshTime;  // when the response came
    std::string etag;
    int age = 0;     // seconds
    int maxAge = 0;  // seconds
    bool noCache = false;
    bool noStore = false;

    static HttpCacheInfo Create();
    static HttpCacheInfo Invalid() { return {}; }
    // Invalid for headers that can't be understood.
    static HttpCacheInfo FromResponse(const WebRequest& request);

    bool IsInvalid() const { return formatVersion.empty(); }
    bool IsFresh() const;  // good without asking the host
    bool CanStore() const { return !IsInvalid() && !noStore; }
    bool HasEtag() const { return !IsInvalid() && !etag.empty(); }

    // Seven lines of text; anything else reads as invalid.
    std::string Serialize() const;
    static HttpCacheInfo Deserialize(std::string_view text);
};

}  // namespace game::assets
