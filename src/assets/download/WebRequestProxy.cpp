/*
 * Carries one exchange with a host over the engine's web request, from building it to handing out
 * what arrives. Request comes first: until it has built something, the other setters and Send have
 * nothing to work on. With streaming on, Send puts a queue between the engine and the reader,
 * where blocks are copied in on arrival and taken out in the same order. Abort sets a flag that
 * also keeps a later Request or Send from doing anything.
 */
#include "assets/download/WebRequestProxy.h"

#include "assets/download/CertificateValidationManager.h"
#include "platform/text/Number.h"

namespace game::assets {

namespace {

constexpr size_t c_mostSparePieces = 100;

}  // namespace

// The pieces that have arrived and that nobody has taken yet.
class EngineWebRequestProxy::Stream final : public WebReceiver {
public:
    // Copies the block, since a view does not own its bytes. A returned buffer is used first: one
    // with room for 16,384 bytes takes a block of 4,000 without a new allocation.
    void Receive(ByteView block) override {
        std::lock_guard guard(_lock);
        Bytes piece;
        if (!_spare.empty()) {
            piece = std::move(_spare.back());
            _spare.pop_back();
        }
        piece.assign(block.begin(), block.end());
        _received.push_back(std::move(piece));
    }
    bool HasPieces() const {
        std::lock_guard guard(_lock);
        return !_received.empty();
    }
    Bytes Take() {
        std::lock_guard guard(_lock);
        if (_received.empty()) return {};
        auto piece = std::move(_received.front());
        _received.pop_front();
        return piece;
    }
    void Return(Bytes piece) {
        std::lock_guard guard(_lock);
        if (_spare.size() < c_mostSparePieces) _spare.push_back(std::move(piece));
    }

private:
    mutable std::mutex _lock;
    std::deque<Bytes> _received;
    std::vector<Bytes> _spare;
};

void EngineWebRequestProxy::Request(const WebRequestData& data) {
    if (_isAborted) return;
    // A body that is present but empty still makes this a POST, since the optional is asked and
    // not its length.
    const auto method = !data.Method.empty() ? data.Method : data.PostData ? "POST" : "GET";
    _request = New<WebRequest>(data.Url, method);
    if (data.PostData) {
        _request->SetBody(ByteView(*data.PostData));
        _request->SetHeader("Content-Type", data.MultipartContentType ? "multipart/form-data"
                                                                      : "application/x-www-form-urlencoded");
    }
    for (const auto& [name, value] : data.RequestHeaders) _request->SetHeader(name, value);
    _request->SetCertificateCheck([](const ServerCertificate& certificate) {
        return CertificateValidationManager::GetInstance()->CheckCertificateValidation(certificate);
    });
}

void EngineWebRequestProxy::SetTimeout(int timeoutMS) {
    // Integer division drops the rest: 1,500 milliseconds become 1 second.
    if (_request) _request->SetTimeout(timeoutMS / 1000);
}

void EngineWebRequestProxy::SetExpect100Continue(bool expect100Continue) {
    if (_request) _request->SetExpectContinue(expect100Continue);
}

void EngineWebRequestProxy::Send() {
    if (_isAborted || !_request) return;
    // The receiver has to be in place before Start, or the first blocks could pass the queue by.
    if (_useStreaming) _request->SetReceiver(_stream = std::make_shared<Stream>());
    _request->Start();
}

void EngineWebRequestProxy::Abort() {
    if (!_isAborted.exchange(true) && _request) _request->Abort();
}

bool EngineWebRequestProxy::IsValidResponse() const {
    // Being done counts as well, so whoever waits for a status is not stuck when an exchange ends
    // without one.
    return _request && (_request->IsDone() || _request->ResponseCode() != 0);
}
bool EngineWebRequestProxy::IsFinished() const { return _isAborted || !_request || _request->IsDone(); }
int EngineWebRequestProxy::GetStatusCode() const { return _request ? _request->ResponseCode() : 200; }
Headers EngineWebRequestProxy::GetHeaders() const {
    return _request ? _request->ResponseHeaders() : Headers();
}
std::string EngineWebRequestProxy::GetErrorMessage() const {
    return _request ? _request->Error() : std::string();
}

int64_t EngineWebRequestProxy::GetContentLength() const {
    if (!_request) return 0;
    if (_request->Method() == "HEAD") {
        // No body comes with HEAD, so the length is read from the header; text that is no number
        // gives 0.
        return TryParse<int64_t>(_request->ResponseHeader("Content-Length")).value_or(0);
    }
    // What a host announces for a packed body is not the length of the body.
    const bool isPacked = !_request->ResponseHeader("Content-Encoding").empty();
    const auto announced = isPacked ? 0 : std::max<int64_t>(_request->ContentLength(), 0);
    // A packed body announced with 1,000 bytes gives 0 while it loads, and 3,000 at the end if
    // that many were downloaded. A negative length counts as 0 too.
    return _request->IsDone() ? std::max(announced, _request->DownloadedBytes()) : announced;
}

int64_t EngineWebRequestProxy::GetReceivedByteSize() const {
    return _request ? _request->DownloadedBytes() : 0;
}
Bytes EngineWebRequestProxy::GetReceivedBytes() const { return _request ? _request->Data() : Bytes(); }

bool EngineWebRequestProxy::HasReceivedStream() const { return _stream && _stream->HasPieces(); }
Bytes EngineWebRequestProxy::GetReceivedStreamBytes() { return _stream ? _stream->Take() : Bytes(); }
void EngineWebRequestProxy::ReturnReceivedStreamBytes(Bytes streamBytes) {
    if (_stream) _stream->Return(std::move(streamBytes));
}

}  // namespace game::assets
