#pragma once

#include "net/http/ServerApiContext.h"

namespace game::net {

ENUM(RequestTaskStatus, Initial, Processing, Unreachable, Timeout, Success, Error, RequestError, Aborted,
     Disposed);

// One exchange with a server, from the request to the value that its response stands for, with as many
// attempts as the retry protocol asks for. It is stepped once a frame; a step throws what the exchange failed
// with.
class RequestTask final : public Object, public Implements<IRequestTaskHandler> {
public:
    // The target stays in place until the task is disposed.
    RequestTask(ServerApiContext context, platform::Uri uri, HTTPMethods method, RequestContent content,
                ResponseTarget result);

    Ptr<IRequestTaskDelegate> TaskDelegate;
    ProgressReporter Progress;
    Ptr<Object> OptionalData;

    void Run();       // sends the next attempt
    void RunAgain();  // after a failure, with all the attempts of the first time
    bool MoveNext();  // true while the exchange goes on
    void Dispose();

    Ptr<IHTTPRequest> Request() const override { return _request; }
    const platform::Uri& Uri() const override { return _uri; }
    // Ends it: without an error while it runs, with the fitting one when it waits since a time-out or without
    // network.
    void Abort() override;

    RequestTaskStatus Status() const { return _status; }
    const std::string& RequestId() const { return _requestId; }

private:
    using DelegateCall = void (IRequestTaskDelegate::*)(Ptr<IRequestTaskHandler>, Ptr<Object>);

    void Init();
    bool IsRequestComplete() const { return _request && _request->IsCompleted(); }
    bool IsComplete() const;
    bool HandleAutoRetry();
    HTTPStatusCodes RetryStatusCode() const;
    void HandleOutcome();
    void OnSuccess(const HTTPResponseData& response);
    [[noreturn]] void OnError(const HTTPResponseData& response);
    void OnTimeout();
    void OnUnreachable();
    void ParseBody(const HTTPResponseData& response, const ResponseTarget& target);
    void LogResponse(double seconds) const;
    void ReportProgress() const;
    void Tell(DelegateCall call);

    ServerApiContext _context;
    platform::Uri _uri;
    HTTPMethods _method;
    RequestContent _content;  // never encrypted: each attempt encrypts it anew
    ResponseTarget _result;
    std::string _requestId;
    Ptr<ILogger> _logger;
    Ptr<IRequestEncryptor> _requestEncryptor;
    Ptr<IResponseDecryptor> _responseDecryptor;
    Ref<IRequestAutoRetryProtocol> _autoRetryProtocol;
    Ref<IHTTPRequest> _request;
    double _sentAt = 0;
    std::exception_ptr _exception;  // thrown by the next step
    RequestTaskStatus _status = RequestTaskStatus::Initial;
};

}  // namespace game::net
