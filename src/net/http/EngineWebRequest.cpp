/*
 * Carries one HTTP attempt from set-up to outcome over the platform's web request. The setters
 * fill that request, Send starts it, and MoveNext is then called repeatedly until Complete has
 * turned the platform's result into a status, with a response or an exception where there is one.
 * The status steers this: it goes from Initial through Processing to an outcome, and Dispose ends
 * it as Disposed.
 */
#include "net/http/EngineWebRequest.h"

#include <algorithm>

#include "net/http/HttpUtility.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "platform/web/WebRequest.h"

namespace game::net {

EngineWebRequest::EngineWebRequest(const platform::Uri& uri)
    : _uri(uri), _webRequest(New<WebRequest>(uri.Text())) {
    // These two headers go straight to the platform's request, so Headers() doesn't list them and
    // the check for repeated names in SetHeader doesn't see them.
    _webRequest->SetHeader("Connection", "keep-alive");
    _webRequest->SetHeader("Accept-Encoding", "gzip, deflate");
    _webRequest->SetExpectContinue(false);
    _webRequest->SetTimeout(10);
    _webRequest->SetRedirectLimit(32);
    _webRequest->KeepToHost();
}

EngineWebRequest::~EngineWebRequest() { Dispose(); }

void EngineWebRequest::SetMethod(HTTPMethods method) {
    _webRequest->SetMethod(ToUpper(EnumText(method)));
    _method = method;
}

void EngineWebRequest::SetMimeType(MimeTypes mimeType) {
    // Goes through SetHeader, so a second call throws. An undefined type is sent as that of a web
    // form.
    SetHeader("Content-Type", mimeType == MimeTypes::Undefined
                                  ? WebForm::ContentType
                                  : MimeTypeUtility::MimeTypeToContentType(mimeType));
}

void EngineWebRequest::SetFields(std::optional<WebForm> fields) {
    _fields = std::move(fields);
    if (_fields) SetData(BytesOf(_fields->Data()));
}

void EngineWebRequest::SetData(ByteView data) { _webRequest->SetBody(data); }

ByteView EngineWebRequest::Data() const { return _webRequest ? BytesOf(_webRequest->Body()) : ByteView(); }

void EngineWebRequest::SetRequestTimeout(int seconds) { _webRequest->SetTimeout(seconds); }

void EngineWebRequest::SetHeader(const std::string& key, const std::string& value) {
    if (std::any_of(_headers.begin(), _headers.end(), [&](const auto& line) { return line.first == key; })) {
        throw ArgumentException("The header " + key + " is set already");
    }
    const auto escaped = EscapeUriText(value);
    _webRequest->SetHeader(key, escaped);
    _headers.Set(key, escaped);
}

void EngineWebRequest::Send() {
    // The mark is set before the start and never taken back, so even an aborted attempt can't be
    // sent again; a retry needs a new object.
    if (std::exchange(_used, true)) throw platform::Exception("HTTPRequest is already used.");
    _webRequest->Start();
    _statusCode = HTTPRequestStatusCodes::Processing;
}

bool EngineWebRequest::MoveNext() {
    if (IsCompleted()) return false;
    // A progress of 0.5 is reported as 50 of 100: a percentage, not bytes.
    _progressData = {static_cast<int64_t>(_webRequest->DownloadProgress() * 100), 100};
    if (!_webRequest->IsDone()) return true;
    Complete();
    return false;
}

void EngineWebRequest::Complete() {
    const auto result = _webRequest->Result();
    // A protocol error still has a response, which is kept, and ends as Error without an
    // exception. A timeout leaves neither, and other failures leave only an exception.
    if (result == WebResult::Success || result == WebResult::ProtocolError) {
        const int status = HTTPResponseStatusCodesTranslator::Translate(_webRequest->ResponseCode());
        _response.emplace(_webRequest->ResponseHeaders(), status, _webRequest->TakeData());
        _statusCode =
            result == WebResult::Success ? HTTPRequestStatusCodes::Success : HTTPRequestStatusCodes::Error;
    } else if (_webRequest->Error() == "Request timeout") {
        _statusCode = HTTPRequestStatusCodes::Timeout;
    } else {
        _exception = std::make_exception_ptr(platform::Exception(_webRequest->Error()));
        _statusCode = HTTPRequestStatusCodes::RequestError;
    }
}

void EngineWebRequest::Abort() {
    if (_statusCode != HTTPRequestStatusCodes::Processing) return;
    _webRequest->Abort();
    _statusCode = HTTPRequestStatusCodes::Aborted;
}

void EngineWebRequest::Dispose() {
    if (_statusCode == HTTPRequestStatusCodes::Disposed) return;
    // Has to come before the web request is let go, since Abort uses it. The response stays
    // readable afterwards, but the outcome in _statusCode is replaced.
    Abort();
    _webRequest = nullptr;
    _statusCode = HTTPRequestStatusCodes::Disposed;
}

int HTTPResponseStatusCodesTranslator::Translate(int responseStatusCode) {
    // For example, 299 is in the enum and passes unchanged, while 599 isn't and throws.
    if (EnumOf<HTTPStatusCodes>().Find(responseStatusCode)) return responseStatusCode;
    throw NotImplementedException(
        Format("responseStatusCode:{0}はHTTPStatusCodesには定義されていません", responseStatusCode));
}

}  // namespace game::net
