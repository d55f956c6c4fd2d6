/*
 * Answers a web request from the disk cache or from the host. A fresh record is served without
 * sending the request; otherwise it goes out, with the stored tag if there is one, and the status
 * decides: 200 takes the new body through UseOrigin, 304 the stored one through UseStored. Other
 * statuses and failed requests give a default result, whose behaviour is Error. An entry whose
 * body can't be read is deleted on the way.
 */
#include "assets/image/WebRequestHttpCache.h"

#include "platform/log/Log.h"
#include "platform/task/Waits.h"
#include "platform/web/WebRequest.h"

namespace game::assets {

using enum HttpRequestCachingBehaviourResult;

Task<HttpRequestOrCacheResult> WebRequestHttpCache::RequestOrCacheAsync(Ref<WebRequest> request,
                                                                        std::function<void(float)> progress,
                                                                        CancellationToken token) const {
    if (!_httpCaching.IsInitialized())
        throw InvalidOperationException("WebRequestHttpCache is not initialized");
    const auto url = request->Url();
    auto info = _httpCaching.LoadInfo(url);
    if (info.IsFresh()) {
        try {
            HttpRequestOrCacheResult result{UseCacheNoRefresh,
                                            co_await _httpCaching.LoadContentsAsync(url, token), info};
            if (progress) progress(1);
            co_return result;
        } catch (const OperationCanceledException&) {
            // A cancelled read says nothing about the stored body, so the entry stays.
            throw;
        } catch (const Exception& error) {
            // Reset so that no If-None-Match goes out below: a 304 would point to the body just
            // deleted.
            info = HttpCacheInfo::Invalid();
            _httpCaching.Delete(url);
            Log::Info("HTTP Cache load failed. Attempt request to origin. \n" + error.Message());
        }
    }
    if (info.HasEtag()) request->SetHeader("If-None-Match", info.etag);
    request->Start();
    while (!request->IsDone()) {
        co_await wait::Yield(LoopTiming::Update, token);
        if (progress) progress(request->DownloadProgress());
    }
    if (request->Result() != WebResult::Success) co_return HttpRequestOrCacheResult();
    if (request->ResponseCode() == 200) co_return co_await UseOrigin(request, token);
    if (request->ResponseCode() == 304) co_return co_await UseStored(request, token);
    co_return HttpRequestOrCacheResult();
}

Task<HttpRequestOrCacheResult> WebRequestHttpCache::UseOrigin(Ref<WebRequest> request,
                                                              CancellationToken token) const {
    const auto info = HttpCacheInfo::FromResponse(*request);
    // The enumerator needs its full name, because the method UseOrigin hides it in here.
    HttpRequestOrCacheResult result{HttpRequestCachingBehaviourResult::UseOrigin, request->TakeData(), info};
    // Without a tag the body is used but not stored, whatever its max-age.
    if (!info.HasEtag() || !info.CanStore()) co_return result;
    try {
        co_await _httpCaching.WriteContentsAsync(request->Url(), result.Data, info, token);
    } catch (const Exception& error) {
        // Storing is optional: what a failed write left is removed, and the host's body is still
        // returned.
        _httpCaching.Delete(request->Url());
        Log::Info("Write HTTP Cache failed. \n" + error.Message());
    }
    co_return result;
}

Task<HttpRequestOrCacheResult> WebRequestHttpCache::UseStored(Ref<WebRequest> request,
                                                              CancellationToken token) const {
    const auto url = request->Url();
    try {
        HttpRequestOrCacheResult result{UseCacheAndRefresh,
                                        co_await _httpCaching.LoadContentsAsync(url, token),
                                        HttpCacheInfo::FromResponse(*request)};
        // The new refreshTime starts the count for IsFresh again, so the next request may need no
        // host.
        _httpCaching.UpdateInfo(url, result.Info);
        co_return result;
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const Exception&) {
        // With the entry gone, a second request sends no stored tag and so asks for the whole
        // body.
        _httpCaching.Delete(url);
        throw HttpCacheLoadFailException("Load HTTP Cache failed. " + url);
    }
}

}  // namespace game::assets
