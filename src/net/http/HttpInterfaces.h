#pragma once

#include <memory>
#include <optional>
#include <string>

#include "net/http/HttpTypes.h"
#include "platform/object/Implements.h"
#include "platform/task/Task.h"
#include "platform/web/Uri.h"

// The pieces that the HTTP library is put together from, and those through which others watch and steer it.
namespace game::net {

struct ILogger {
    virtual ~ILogger() = default;
    virtual void Put(const std::string& log) = 0;
};

struct IRequestIdFactory {
    virtual ~IRequestIdFactory() = default;
    virtual std::string Create() = 0;
};

// One attempt to send a request: set up, sent once, then stepped each frame until it has an outcome.
struct IHTTPRequest {
    virtual ~IHTTPRequest() = default;

    virtual void SetMethod(HTTPMethods method) = 0;
    virtual void SetMimeType(MimeTypes mimeType) = 0;
    virtual void SetFields(std::optional<WebForm> fields) = 0;
    virtual void SetData(ByteView data) = 0;
    virtual void SetRequestTimeout(int seconds) = 0;
    virtual void SetHeader(const std::string& key, const std::string& value) = 0;  // each name once
    virtual void Send() = 0;
    virtual bool MoveNext() = 0;  // false once there is an outcome
    virtual void Abort() = 0;
    virtual void Dispose() = 0;

    virtual const platform::Uri& Uri() const = 0;
    virtual std::string FullUrl() const = 0;
    virtual HTTPMethods Method() const = 0;
    virtual const platform::Headers& Headers() const = 0;
    virtual const std::optional<WebForm>& Fields() const = 0;
    virtual ByteView Data() const = 0;  // of the body; empty without one

    virtual HTTPRequestStatusCodes StatusCode() const = 0;
    virtual bool IsCompleted() const = 0;
    virtual bool IsConnectionTimeout() const = 0;
    virtual const HTTPResponseData* Response() const = 0;  // none until a response has arrived
    virtual std::exception_ptr Exception() const = 0;      // why no response came
    virtual HTTPProgressData ProgressData() const = 0;
};

struct IHTTPRequestFactory {
    virtual ~IHTTPRequestFactory() = default;
    virtual Ref<IHTTPRequest> CreateRequest(const Uri& uri) = 0;
};

struct IRequestEncryptor {
    virtual ~IRequestEncryptor() = default;
    virtual Bytes Encrypt(ByteView data, const std::string& requestId) = 0;
};

// Throws CryptographicException for a body that was never encrypted.
struct IResponseDecryptor {
    virtual ~IResponseDecryptor() = default;
    virtual Bytes Decrypt(ByteView data, const std::string& requestId) = 0;
};

struct IEncryptionSettings {
    virtual ~IEncryptionSettings() = default;
    virtual Ptr<IRequestEncryptor> RequestEncryptor() const = 0;
    virtual Ptr<IResponseDecryptor> ResponseDecryptor() const = 0;
};

// A request that is running, or waits for a decision.
struct IRequestTaskHandler {
    virtual ~IRequestTaskHandler() = default;
    virtual Ptr<IHTTPRequest> Request() const = 0;  // the current attempt; none before the first one
    virtual const platform::Uri& Uri() const = 0;
    virtual void Abort() = 0;
};

struct IRequestTaskDelegate {
    virtual ~IRequestTaskDelegate() = default;
    // Each attempt.
    virtual void OnTaskStart(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object> optionalData) = 0;
    virtual void OnTaskEnd(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object> optionalData) = 0;
    virtual void OnTaskComplete(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object> optionalData) = 0;
    virtual void OnTaskTimeout(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object> optionalData) = 0;
    virtual void OnTaskNetworkUnreachable(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object> optionalData) = 0;
};

// Watches the requests of a server.
struct IRequestTaskEventDelegate {
    virtual ~IRequestTaskEventDelegate() = default;
    virtual void OnRequestTaskStart(Ptr<IRequestTaskHandler> handler) = 0;
    virtual void OnRequestTaskEnd(Ptr<IRequestTaskHandler> handler) = 0;
    virtual void OnRequestTaskComplete(Ptr<IRequestTaskHandler> handler) = 0;
};

// Ends the requests that wait since they timed out, or found no network.
struct IRetryEventHandler {
    virtual ~IRetryEventHandler() = default;
    virtual void AbortTimeoutRequests() = 0;
    virtual void AbortNetworkUnreachableRequests() = 0;
};

// Asked once for all requests that fail until the answer. True: the waiting requests will be ended through
// the event handler, now or later. False: nobody deals with it, and they fail at once.
struct ITimeOutDelegate {
    virtual ~ITimeOutDelegate() = default;
    virtual bool OnTimeOut(const Uri& uri, Ptr<IRetryEventHandler> eventHandler,
                           Ptr<Object> optionalResult) = 0;
};

struct IServerErrorDelegate {
    virtual ~IServerErrorDelegate() = default;
    // True when the error was dealt with: the caller then gets a cancellation. May throw what the caller is
    // to get.
    virtual bool OnServerError(std::exception_ptr exception, Ptr<Object> optionalResult) = 0;
    // As OnTimeOut.
    virtual bool OnNetworkUnreachable(const Uri& uri, Ptr<IRetryEventHandler> eventHandler,
                                      Ptr<Object> optionalResult) = 0;
    // Asked before a request fails. True: it is sent again under its old number, so that nothing counts
    // twice.
    virtual Task<bool> IsSentAgain(std::exception_ptr, Ptr<Object>) { return Task<bool>::FromResult(false); }
};

}  // namespace game::net
