#pragma once

#include "net/http/ApiSession.h"
#include "net/http/AutoRetry.h"
#include "net/http/DeserializerRegistry.h"

namespace game::net {

// What all requests to one server share. A request takes it as it is when it begins.
struct ServerApiContext {
    Uri HostUri;
    int RequestTimeout = 5;  // seconds, for each attempt
    platform::Headers AdditionalRequestHeaders;
    Ptr<ITimeOutDelegate> TimeOutDelegate;
    Ptr<IServerErrorDelegate> ServerErrorDelegate;
    Ref<ILogger> Logger;
    Ref<net::DeserializerRegistry> DeserializerRegistry;  // by the response's type
    Ref<IRequestIdFactory> RequestIdFactory;
    Ref<IHTTPRequestFactory> HTTPRequestFactory;
    Ref<IEncryptionSettings> EncryptionSettings;  // none: plain bodies
    Ref<ISessionStore> SessionStore;
    Ref<IAccessTokenAssignor> AccessTokenAssignor;
    Ref<IRequestAutoRetryProtocolFactory> RequestAutoRetryProtocolFactory;
    Ptr<IRequestTaskEventDelegate> RequestTaskEventDelegate;
};

// Switches for all servers together.
struct ServerApiSharedConfig {
    static inline bool LogEnable = false;
    static constexpr bool AuthenticationLogEnable = false;
};

}  // namespace game::net
