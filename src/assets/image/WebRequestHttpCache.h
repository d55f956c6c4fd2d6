#pragma once

#include <functional>

#include "assets/image/HttpCaching.h"

namespace game::assets {

// The host said that the stored body is still good, but it can't be used. It is deleted by then: a second
// request gets a new one.
EXCEPTION(HttpCacheLoadFailException, IOException);

enum class HttpRequestCachingBehaviourResult { UseOrigin, UseCacheNoRefresh, UseCacheAndRefresh, Error };

struct HttpRequestOrCacheResult {
    HttpRequestCachingBehaviourResult CachingBehaviourResult = HttpRequestCachingBehaviourResult::Error;
    Bytes Data = {};
    HttpCacheInfo Info = {};
};

// Answers requests from what a host sent before, as far as the host allows that.
class WebRequestHttpCache {
public:
    void Initialize(const std::string& group) { _httpCaching.Initialize(group); }
    void CleanupCache() const { _httpCaching.Cleanup(); }

    // The request is set up and not sent; it stays unsent when a stored body is fresh.
    Task<HttpRequestOrCacheResult> RequestOrCacheAsync(Ref<WebRequest> request,
                                                       std::function<void(float)> progress,
                                                       CancellationToken token) const;

private:
    Task<HttpRequestOrCacheResult> UseOrigin(Ref<WebRequest> request, CancellationToken token) const;
    Task<HttpRequestOrCacheResult> UseStored(Ref<WebRequest> request, CancellationToken token) const;

    HttpCaching _httpCaching;
};

}  // namespace game::assets
