/*
 * Fills a new server object with defaults that can send plain requests, then passes each request
 * on to its task manager. HostUri, the hooks, the encryption settings and the session store stay
 * unset here and are the caller's to set.
 */
#include "net/http/ServerApi.h"

#include "net/http/EngineWebRequest.h"
#include "net/http/RequestLog.h"
#include "platform/text/Guid.h"

namespace game::net {

ServerApi::ServerApi() {
    AccessTokenAssignor = New<FernwickAccessTokenAssignor>();
    DeserializerRegistry = New<net::DeserializerRegistry>();
    DeserializerRegistry->Register(MimeTypes::Json, New<JsonSerializer>());
    Logger = New<DebugConsoleLogger>();
    RequestIdFactory = New<net::RequestIdFactory>();
    HTTPRequestFactory = New<EngineWebRequestFactory>();
    RequestAutoRetryProtocolFactory = New<DefaultRequestAutoRetryProtocolFactory>();
    // Hands over this object rather than its settings, so members replaced after construction are
    // found through it.
    _requestTaskManager = New<RequestTaskManager>(this);
}

Task<> ServerApi::Request(ResponseTarget result, CancellationToken cancellationToken, std::string path,
                          HTTPMethods method, RequestContent param, ProgressReporter progressReporter,
                          Ptr<Object> optionalData) {
    co_await _requestTaskManager->Request(std::move(cancellationToken), std::move(path), method,
                                          std::move(param), result, std::move(progressReporter),
                                          std::move(optionalData));
}

std::string RequestIdFactory::Create() { return ToText(Guid::New(), "N"); }

}  // namespace game::net
