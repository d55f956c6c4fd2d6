/*
 * Runs one HTTP exchange as a state machine that is stepped from outside. Run builds and sends a
 * request; after that each MoveNext advances the transport and, once that is finished, asks the
 * retry protocol and then turns the outcome into a parsed value or an exception. _status carries
 * the state between steps, and the order of its values counts: those from Success on mean
 * finished. A time-out or a missing network doesn't end the exchange, which waits until Abort
 * stores the exception for the next step. Run has to come before the first MoveNext.
 */
#include "net/http/RequestTask.h"

#include "net/http/HttpErrors.h"
#include "net/http/HttpUtility.h"
#include "net/http/RequestLog.h"
#include "platform/log/Log.h"
#include "platform/task/Time.h"
#include "platform/web/Reachability.h"

namespace game::net {

// The request id is made once, so all attempts carry the same one. It also goes to the encryptor
// and the decryptor together with the body.
RequestTask::RequestTask(ServerApiContext context, platform::Uri uri, HTTPMethods method,
                         RequestContent content, ResponseTarget result)
    : _context(std::move(context)),
      _uri(std::move(uri)),
      _method(method),
      _content(std::move(content)),
      _result(result),
      _requestId(_context.RequestIdFactory->Create()) {
    // An answer of the server may name any address; what is the player's goes to the server alone.
    if (!_uri.HasSameServer(_context.HostUri))
        throw ArgumentException("Requests go to " + std::string(_context.HostUri.Host()) + ", not to " +
                                std::string(_uri.Host()));
    // Without logging _logger stays null, which switches off both the request's and the response's
    // entry.
    if (ServerApiSharedConfig::LogEnable) _logger = _context.Logger;
    if (_context.EncryptionSettings) {
        _requestEncryptor = _context.EncryptionSettings->RequestEncryptor();
        _responseDecryptor = _context.EncryptionSettings->ResponseDecryptor();
    }
    if (_context.RequestAutoRetryProtocolFactory) {
        _autoRetryProtocol = _context.RequestAutoRetryProtocolFactory->Create();
    }
}

void RequestTask::Run() {
    if (_status == RequestTaskStatus::Disposed) return Log::Warning("RequestTask is already disposed.");
    // Checked anew for each attempt, before a request is built or the status becomes Processing.
    if (!IsReachable(_uri)) return OnUnreachable();

    _status = RequestTaskStatus::Processing;
    Init();
    if (_logger) _logger->Put(IHTTPRequestLogExtention::ToLogString(*_request, _responseDecryptor));
    // The start of the round trip that the response's log entry shows; each attempt sets it again.
    _sentAt = Time::SinceStart();
    _request->Send();
    Tell(&IRequestTaskDelegate::OnTaskStart);
}

void RequestTask::RunAgain() {
    // A stored exception would otherwise be thrown again by the next MoveNext.
    _exception = nullptr;
    if (_autoRetryProtocol) _autoRetryProtocol->Reset();
    Run();
}

void RequestTask::Init() {
    // Each attempt gets a new request object, filled from the same address, content and id.
    _request = _context.HTTPRequestFactory->CreateRequest(_uri);
    _request->SetMethod(_method);
    auto mimeType = MimeTypes::Undefined;
    if (const auto* payload = std::get_if<Payload>(&_content)) {
        // Encrypted data is announced as a byte stream, whatever type the payload has.
        mimeType = _requestEncryptor ? MimeTypes::Octet : payload->ContentType;
        _request->SetData(_requestEncryptor ? _requestEncryptor->Encrypt(payload->Data, _requestId)
                                            : payload->Data);
    } else if (const auto* form = std::get_if<WebForm>(&_content)) {
        if (_requestEncryptor) Log::Warning("Form fields are sent without encryption.");
        _request->SetFields(*form);
    }
    _request->SetRequestTimeout(_context.RequestTimeout);
    _request->SetMimeType(mimeType);
    for (const auto& [name, value] : _context.AdditionalRequestHeaders) _request->SetHeader(name, value);
    _request->SetHeader(Header::UserAgent, UserAgentUtility::Current());
    // The log reads this header back from the request to decrypt bodies.
    _request->SetHeader(Header::RequestId, _requestId);
    if (_context.AccessTokenAssignor)
        _context.AccessTokenAssignor->SetAccessToken(_context.SessionStore, _request);
}

// The status alone isn't enough: Abort sets it at once, while the request may still need steps to
// finish. Dispose drops the request, so Disposed counts by itself.
bool RequestTask::IsComplete() const {
    return _status == RequestTaskStatus::Disposed ||
           (IsRequestComplete() && _status >= RequestTaskStatus::Success);
}

bool RequestTask::MoveNext() {
    if (IsComplete()) return false;
    if (_exception) {
        _status = RequestTaskStatus::Error;
        std::rethrow_exception(_exception);
    }
    if (_status == RequestTaskStatus::Unreachable) return true;  // until somebody aborts it
    if (_request->MoveNext()) {
        ReportProgress();
        return true;
    }
    // Asked before the outcome is handled, so a failure that is tried again doesn't reach the
    // caller.
    if (HandleAutoRetry()) return true;

    HandleOutcome();
    // After a time-out, for example, the status is still below Success, and the steps go on.
    if (!IsComplete()) return true;
    Tell(&IRequestTaskDelegate::OnTaskComplete);
    return false;
}

bool RequestTask::HandleAutoRetry() {
    if (!_autoRetryProtocol) return false;
    const auto answer = _autoRetryProtocol->Handle(RetryStatusCode(), _request->Exception());
    if (answer == RequestAutoRetryStatuses::Invoke) Run();
    // Any answer but None keeps the exchange going. If it isn't Invoke, nothing is sent now, and
    // the outcome stays unhandled for this step.
    return answer != RequestAutoRetryStatuses::None;
}

// Without a response, the two kinds of time-out get a code each, and everything else is reported
// as Processing.
HTTPStatusCodes RequestTask::RetryStatusCode() const {
    if (const auto* response = _request->Response())
        return static_cast<HTTPStatusCodes>(response->StatusCode);
    if (_request->StatusCode() != HTTPRequestStatusCodes::Timeout) return HTTPStatusCodes::Processing;
    return _request->IsConnectionTimeout() ? HTTPStatusCodes::ConnectionTimeout
                                           : HTTPStatusCodes::RequestTimeout;
}

void RequestTask::HandleOutcome() {
    switch (_request->StatusCode()) {
        case HTTPRequestStatusCodes::Success:
            if (_request->Response()->StatusCode == static_cast<int>(HTTPStatusCodes::ApplicationError)) {
                OnError(*_request->Response());
            }
            return OnSuccess(*_request->Response());
        case HTTPRequestStatusCodes::Error:
            // OnError always throws, so this case doesn't run into the next one.
            OnError(*_request->Response());
        case HTTPRequestStatusCodes::RequestError:
            _status = RequestTaskStatus::RequestError;
            std::rethrow_exception(_request->Exception());
        case HTTPRequestStatusCodes::Aborted:
            LogResponse(0);
            _status = RequestTaskStatus::Aborted;
            return;
        case HTTPRequestStatusCodes::Timeout:
            return OnTimeout();
        default:
            return;
    }
}

void RequestTask::OnSuccess(const HTTPResponseData& response) {
    // MoveNext reports just while the request is under way, so the final state is reported here.
    ReportProgress();
    LogResponse(Time::SinceStart() - _sentAt);
    // Listeners hear of the end before the body is parsed, so the result isn't filled yet.
    // OnTaskComplete follows from MoveNext once parsing has succeeded.
    Tell(&IRequestTaskDelegate::OnTaskEnd);
    try {
        ParseBody(response, _result);
        _status = RequestTaskStatus::Success;
        return;
    } catch (...) {
        const ServerResponseParseException error("parse error : " + _uri.Text(), std::current_exception());
        Log::Warning(error.Message() + ": " + TypeNameOf(error.Inner()));
    }
    // Set before OnError, which logs the response if the status is still Processing; it has been
    // logged above already.
    _status = RequestTaskStatus::Error;
    OnError(response);  // the body may tell why it is no answer
}

void RequestTask::OnError(const HTTPResponseData& response) {
    if (_status == RequestTaskStatus::Processing) LogResponse(Time::SinceStart() - _sentAt);
    _status = RequestTaskStatus::Error;
    // For this status the body isn't parsed, and the status text becomes the message.
    if (response.StatusCode == static_cast<int>(HTTPStatusCodes::InternalServerError)) {
        throw InternalServerErrorException(response.StatusDescription);
    }
    ServerErrorContent content;
    try {
        ParseBody(response, ResponseTarget(content));
    } catch (...) {
        // A body that can't be read as an error still gives a ServerErrorException, with the
        // status code and the parse failure in it.
        throw ServerErrorException(response.StatusCode, std::current_exception());
    }
    throw ServerErrorException(content, response.StatusCode);
}

void RequestTask::ParseBody(const HTTPResponseData& response, const ResponseTarget& target) {
    // When nobody wants the value, a body that can't be decoded is no error either.
    if (!target.IsWanted()) return;
    // Declared outside the try block because data may point to it until the method ends.
    Bytes decrypted;
    const Bytes* data = &response.Data;
    if (_responseDecryptor) {
        try {
            decrypted = _responseDecryptor->Decrypt(response.Data, _requestId);
            data = &decrypted;
        } catch (const CryptographicException&) {
            // It came as plain text.
        }
    }
    // Raw bytes are handed over without a look at the content type, so they need no deserializer.
    if (auto* bytes = target.AsBytes()) {
        *bytes = *data;
        return;
    }
    const auto mimeType =
        MimeTypeUtility::ContentTypeToMimeType(HeaderUtility::GetHeader(response.Headers, "Content-Type"));
    const auto deserializer = _context.DeserializerRegistry->TryGetDeserializer(mimeType);
    if (!deserializer) throw KeyNotFoundException("Deserializer Not Found For " + EnumText(mimeType));
    deserializer->Deserialize(*data, target);
}

void RequestTask::OnTimeout() {
    // While the task waits, its steps lead here again; without this check each of them would log
    // and tell the listener once more.
    if (_status == RequestTaskStatus::Timeout) return;
    LogResponse(0);
    // Set before the listener is told, since it may call Abort at once, and Abort picks the
    // exception by this status.
    _status = RequestTaskStatus::Timeout;
    Tell(&IRequestTaskDelegate::OnTaskTimeout);
}

void RequestTask::OnUnreachable() {
    if (_status == RequestTaskStatus::Unreachable) return Log::Warning("RequestTask is already unreachable.");
    // As with a time-out, the status is in place before a listener can call Abort.
    _status = RequestTaskStatus::Unreachable;
    Tell(&IRequestTaskDelegate::OnTaskNetworkUnreachable);
}

void RequestTask::Abort() {
    if (_status == RequestTaskStatus::Disposed ||
        (IsRequestComplete() && _status >= RequestTaskStatus::Success)) {
        Log::Warning("RequestTask is already completed. status = " + EnumText(_status) +
                     " Method = " + EnumText(_method));
        return Log::Warning("URL:" + _uri.Text());
    }
    // Abort itself doesn't throw. For a waiting task it stores the exception, and the next
    // MoveNext throws it and sets the status to Error.
    switch (_status) {
        case RequestTaskStatus::Timeout:
            _exception = std::make_exception_ptr(
                NetworkTimeoutException("Network Timed out. : " + _request->FullUrl()));
            break;
        case RequestTaskStatus::Unreachable:
            _exception = std::make_exception_ptr(
                InternetNotReachableException("Internet Not Reachable. : " + _uri.Text()));
            break;
        default:
            _status = RequestTaskStatus::Aborted;
            if (_request) _request->Abort();
    }
}

void RequestTask::Dispose() {
    // A second call does nothing. Afterwards MoveNext returns false, and Run just warns.
    if (_status == RequestTaskStatus::Disposed) return;
    if (_request) _request->Dispose();
    _request = nullptr;
    _status = RequestTaskStatus::Disposed;
}

void RequestTask::LogResponse(double seconds) const {
    if (!_logger) return;
    _logger->Put(IHTTPRequestLogExtention::ToResponseLogString(*_request, TimeSpan::FromSeconds(seconds),
                                                               _responseDecryptor));
}

void RequestTask::ReportProgress() const {
    if (Progress) Progress(_request->ProgressData());
}

// Whoever listens can't disturb the exchange.
void RequestTask::Tell(DelegateCall call) {
    if (!TaskDelegate) return;
    try {
        ((*TaskDelegate).*call)(Ptr<IRequestTaskHandler>(this), OptionalData);
    } catch (...) {
        const auto error = std::current_exception();
        Log::Warning("A listener of " + _uri.Text() + " failed: " + TypeNameOf(error) + ": " +
                     MessageOf(error));
    }
}

}  // namespace game::net
