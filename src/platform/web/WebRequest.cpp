#include "platform/web/WebRequest.h"

#include <algorithm>

#include "platform/task/Waits.h"
#include "platform/web/Reachability.h"
#include "platform/web/Uri.h"
#include "platform/web/WebForm.h"
#include "platform/web/WebTransfer.h"

namespace platform {
namespace {

bool IsToken(std::string_view text) {
    constexpr std::string_view marks = "!#$%&'*+-.^_`|~";
    return !text.empty() && std::all_of(text.begin(), text.end(), [&](char c) {
        return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') ||
               marks.find(c) != marks.npos;
    });
}

bool IsHeaderValue(std::string_view text) {
    return std::all_of(text.begin(), text.end(), [](char c) {
        const auto byte = static_cast<unsigned char>(c);
        return byte == '\t' || (byte >= ' ' && byte != 0x7F);
    });
}

// These follow from the request itself; a second value would break the exchange.
const Headers c_ownHeaders = {
    {"Content-Length", ""}, {"Transfer-Encoding", ""}, {"Host", ""}, {"Expect", ""}};

CertificateCheck s_commonCertificateCheck;

}  // namespace

WebRequest::WebRequest(std::string_view url, std::string method)
    : _transfer(std::make_shared<WebTransfer>()) {
    const auto uri = Uri::TryParse(url);
    _transfer->url = uri ? uri->Text() : std::string(url);
    SetMethod(std::move(method));
}

WebRequest::~WebRequest() { Abort(); }

Ref<WebRequest> WebRequest::Post(std::string_view url, const WebForm& form) {
    auto request = New<WebRequest>(url, "POST");
    request->SetHeader("Content-Type", WebForm::ContentType);
    request->SetBody(form.Data());
    return request;
}

void WebRequest::RequireUnsent() const {
    if (_isStarted) throw InvalidOperationException("Cannot modify request at this time");
}

void WebRequest::SetMethod(std::string method) {
    RequireUnsent();
    if (!IsToken(method)) throw ArgumentException("Invalid HTTP Method");
    _transfer->method = std::move(method);
}

void WebRequest::SetHeader(std::string_view name, std::string_view value) {
    RequireUnsent();
    if (!IsToken(name)) throw ArgumentException("Header name contains invalid characters");
    if (!IsHeaderValue(value)) throw ArgumentException("Header value contains invalid characters");
    if (c_ownHeaders.Contains(name))
        throw InvalidOperationException("Cannot override system-specified headers");
    _transfer->headers.Set(name, std::string(value));
}

void WebRequest::SetBody(std::string body) {
    RequireUnsent();
    _transfer->body = std::move(body);
    _transfer->hasBody = true;
}

void WebRequest::SetBody(ByteView body) { SetBody(std::string(body.begin(), body.end())); }

void WebRequest::SetTimeout(int seconds) {
    RequireUnsent();
    _transfer->timeout = std::clamp(seconds, 0, 1'000'000);
}

void WebRequest::KeepToHost() {
    RequireUnsent();
    _transfer->keepsToHost = true;
}

void WebRequest::SetRedirectLimit(int count) {
    RequireUnsent();
    if (count < 0) throw ArgumentException("Redirect limit is invalid");
    _transfer->redirectLimit = count;
}

void WebRequest::SetExpectContinue(bool isWanted) {
    RequireUnsent();
    _transfer->expectsContinue = isWanted;
}

void WebRequest::SetReceiver(std::shared_ptr<WebReceiver> receiver) {
    RequireUnsent();
    _transfer->receiver = std::move(receiver);
}

void WebRequest::SetSizeLimit(int64_t bytes) {
    RequireUnsent();
    _transfer->sizeLimit = bytes;
}

void WebRequest::SetCertificateCheck(CertificateCheck check) {
    RequireUnsent();
    _transfer->certificateCheck = std::move(check);
}

void WebRequest::SetCommonCertificateCheck(CertificateCheck check) {
    s_commonCertificateCheck = std::move(check);
}

void WebRequest::Start() {
    if (_isStarted) throw InvalidOperationException("Request already transmitted");
    _isStarted = true;
    if (!_transfer->certificateCheck) _transfer->certificateCheck = s_commonCertificateCheck;
    if (IsNetworkForcedOff()) {
        _transfer->Finish(WebResult::ConnectionError, "No Internet Connection");
    } else {
        WebThread::Start(_transfer);
    }
}

Task<> WebRequest::Send(CancellationToken token) {
    token.ThrowIfCancellationRequested();
    Start();
    try {
        while (!IsDone()) co_await wait::Yield(LoopTiming::Update, token);
    } catch (...) {
        Abort();
        throw;
    }
}

void WebRequest::Abort() {
    if (_isStarted && _transfer->Finish(WebResult::ConnectionError, "Request aborted"))
        WebThread::Stop(_transfer);
}

const std::string& WebRequest::Url() const { return _transfer->url; }
const std::string& WebRequest::Method() const { return _transfer->method; }
const std::string& WebRequest::Body() const { return _transfer->body; }
bool WebRequest::IsDone() const { return _transfer->isDone; }
WebResult WebRequest::Result() const { return IsDone() ? _transfer->result : WebResult::InProgress; }
std::string WebRequest::Error() const { return IsDone() ? _transfer->error : std::string(); }
int WebRequest::ResponseCode() const { return _transfer->responseCode; }
int64_t WebRequest::DownloadedBytes() const { return _transfer->received; }
int64_t WebRequest::ContentLength() const { return _transfer->contentLength; }

Headers WebRequest::ResponseHeaders() const {
    std::lock_guard hold(_transfer->lock);
    return _transfer->responseHeaders;
}

std::string WebRequest::ResponseHeader(std::string_view name) const {
    std::lock_guard hold(_transfer->lock);
    const auto* value = _transfer->responseHeaders.Find(name);
    return value ? *value : std::string();
}

float WebRequest::DownloadProgress() const {
    if (HasResponse()) return 1;
    const int64_t total = _transfer->contentLength;
    if (total <= 0) return 0;
    return std::min(static_cast<float>(_transfer->progressNow) / static_cast<float>(total), 1.0f);
}

bool WebRequest::HasResponse() const {
    const auto result = Result();
    return result == WebResult::Success || result == WebResult::ProtocolError;
}

const Bytes& WebRequest::Data() const {
    static const Bytes s_none;
    return HasResponse() ? _transfer->data : s_none;
}

std::string_view WebRequest::Text() const { return TextOf(Data()); }

Bytes WebRequest::TakeData() { return HasResponse() ? std::move(_transfer->data) : Bytes(); }

}  // namespace platform
