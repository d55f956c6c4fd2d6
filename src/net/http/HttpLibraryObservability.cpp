/*
 * Measures how long requests take and reports them to the monitoring kit when they end. The start
 * handler notes the time under the request's address, and the end handler looks it up there and
 * sends it along with the method, sizes, status and text of the exchange, so a start must come
 * before its end.
 */
#include "net/http/HttpLibraryObservability.h"

#include "framework/core/ObservabilityKit.h"
#include "net/http/RequestLog.h"
#include "platform/log/Log.h"
#include "platform/text/DateTime.h"
#include "platform/text/Text.h"

namespace game::net {
namespace {

double MillisecondsSince1970() { return (DateTime::UtcNow() - DateTime(1970, 1, 1)).TotalMilliseconds(); }

}  // namespace

void HttpLibraryObservability::OnRequestTaskStart(Ptr<IRequestTaskHandler> handler) {
    // A handler has no request before its first attempt; no time is noted then.
    if (const auto request = handler->Request()) _taskStartTime[request->Uri()] = MillisecondsSince1970();
}

void HttpLibraryObservability::OnRequestTaskEnd(Ptr<IRequestTaskHandler> handler) {
    const auto request = handler->Request();
    const auto* response = request->Response();
    const auto start = _taskStartTime.find(request->Uri());
    if (start == _taskStartTime.end())
        throw KeyNotFoundException("No start time for " + request->Uri().Text());

    const std::string text(response->DataAsText());
    // The received length counts UTF-16 units of the unmasked text, so "é" adds 1 although it
    // takes two bytes in UTF-8. Masking applies to the text that is handed on.
    ObservabilityKit::RecordHttpTransaction({.url = request->FullUrl(),
                                             .method = ToUpper(EnumText(request->Method())),
                                             .startMilliSecs = start->second,
                                             .endMilliSecs = MillisecondsSince1970(),
                                             .headers = response->Headers,
                                             .statusCode = response->StatusCode,
                                             .bytesSent = static_cast<int>(request->Data().size()),
                                             .bytesReceived = Utf16Length(text),
                                             .responseData = MaskSecrets(text)});
    Log::Info("HttpLibraryObservability Request : " + request->Uri().Text());
}

}  // namespace game::net
