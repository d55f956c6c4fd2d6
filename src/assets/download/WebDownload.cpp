/*
 * Downloads one address into a file and reports progress, status and errors through its fields.
 * The constructor starts a run that waits for a free place and then either receives a stream from
 * a proxy into a part file or loads everything into memory. Failures below are thrown and become
 * the error message in one place. Waits end early once the download is told to quit, and the run
 * is marked complete after success, failure or quitting alike.
 */
#include "assets/download/WebDownload.h"

#include <algorithm>

#include "framework/io/IOUtility.h"
#include "platform/file/File.h"
#include "platform/file/Stream.h"
#include "platform/record/Enum.h"
#include "platform/task/Waits.h"

namespace game::assets {

namespace {

constexpr int c_notModified = 304;
constexpr int64_t c_copyStep = 1 << 20;  // bytes that are written before the progress is told

// The statuses of answers that are neither what was asked for nor a failure of the exchange.
ENUM(UnexpectedStatus, Created = 201, Accepted = 202, NonAuthoritativeInformation = 203, NoContent = 204,
     ResetContent = 205, PartialContent = 206, MultiStatus = 207, AlreadyReported = 208, IMUsed = 226,
     MultipleChoices = 300, MovedPermanently = 301, Found = 302, SeeOther = 303, UseProxy = 305, Unused = 306,
     TemporaryRedirect = 307, PermanentRedirect = 308);

// The path that an address means on this machine; none for other addresses.
std::optional<std::string> LocalPath(const std::string& url) {
    constexpr std::string_view c_fileScheme = "file://";
    if (url.starts_with(c_fileScheme)) return IOUtility::TrimURLParam(url.substr(c_fileScheme.size()));
    if (url.find("://") == std::string::npos) return IOUtility::TrimURLParam(url);
    // Built-in and virtual addresses end here too, so they skip the check that the file exists.
    return std::nullopt;
}

WWWResources::ProxyFactory s_downloadProxyFactory;
int s_runningDownloads = 0;

}  // namespace

void WebDownload::SetCreateWebRequestProxy(WWWResources::ProxyFactory factory) {
    s_downloadProxyFactory = std::move(factory);
}

WebDownload::WebDownload(WebRequestData request, std::string filename, Option option)
    : _request(std::move(request)), _filename(std::move(filename)), _option(option) {
    std::replace(_request.Url.begin(), _request.Url.end(), '\\', '/');
    Run().Forget();
}

float WebDownload::Progress() const {
    return _totalBytes <= 0 ? 0 : static_cast<float>(_receivedBytes) / static_cast<float>(_totalBytes);
}

// The count is shared but the limit is each download's own: with two running, one with a limit of
// 2 waits while one with a limit of 3 may start. A limit below 1 is taken as 1, since otherwise
// the wait would never end.
Task<> WebDownload::Run() {
    while (!_isQuit && s_runningDownloads >= std::max(_option.ConnectionLimit, 1)) co_await wait::Yield();
    // Nothing suspends between the check and this count, so downloads on the same thread can't
    // take the same place.
    struct Running {
        Running() { ++s_runningDownloads; }
        ~Running() { --s_runningDownloads; }
    } running;
    try {
        if (!_isQuit) co_await Download();
    } catch (const Exception& error) {
        _errorMessage = error.Message();
    }
    _isCompleted = true;
    // After a successful stream the part file has been moved away; this removes what a failed or
    // stopped one left.
    if (File::Exists(PartPath())) File::Delete(PartPath());
}

Task<> WebDownload::Download() {
    Ref<IWebRequestProxy> proxy;
    if (s_downloadProxyFactory) proxy = s_downloadProxyFactory(_request.Url);
    if (!proxy && IOUtility::IsNetworkScheme(_request.Url)) proxy = New<EngineWebRequestProxy>();
    // The task is passed on without being awaited here; the receiver holds its own reference to
    // the proxy through its parameter.
    return proxy ? Receive(proxy) : LoadWhole();
}

// Texts of the program, virtual addresses and files.
Task<> WebDownload::LoadWhole() {
    const auto path = LocalPath(_request.Url);
    if (path && !File::Exists(*path)) throw FileNotFoundException("File not found");
    const auto loader = New<WWWResources>(_request);
    while (!_isQuit && !loader->IsDone()) co_await wait::Yield();
    if (_isQuit) co_return;
    if (!loader->Error().empty()) throw IOException(loader->Error() + "\n" + _request.Url);
    const auto bytes = loader->GetBytes();
    // A virtual address without data reports no error, so this is where it becomes a failure.
    if (!bytes) throw IOException("WWWResources bytes is null");
    _totalBytes = static_cast<int64_t>(bytes->size());
    co_await wait::OnWorker([&] { File::WriteSafely(_filename, *bytes); });
    // Set only after the write, so progress goes from 0 to 1 in one step.
    _receivedBytes = _totalBytes;
}

Task<bool> WebDownload::WaitFor(std::function<bool()> isThere, Ref<IWebRequestProxy> proxy, int timeout,
                                const char* failure) {
    // The clock starts with each call, so the copy timeout limits the wait for one piece, not the
    // whole download. Timeouts are in milliseconds: with 5000, a wait of 5.01 seconds counts as
    // 5010 and throws. Zero or less means no limit.
    const auto begin = Time::SinceStart();
    while (!isThere()) {
        co_await wait::Yield();
        if (_isQuit) {
            proxy->Abort();
            // False means that the download was told to quit; a timeout throws instead. Both abort
            // the request first.
            co_return false;
        }
        const auto waited = (Time::SinceStart() - begin) * 1000;
        if (timeout > 0 && waited > timeout) {
            proxy->Abort();
            throw TimeoutException(failure);
        }
    }
    co_return true;
}
Task<bool> WebDownload::WaitForMore(std::function<bool()> isThere, Ref<IWebRequestProxy> proxy) {
    return WaitFor(std::move(isThere), std::move(proxy), _option.CopyTimeout, "Copy Timeout");
}

Task<> WebDownload::Receive(Ref<IWebRequestProxy> proxy) {
    proxy->Request(_request);
    proxy->SetUseStreaming(true);
    proxy->SetTimeout(_option.Timeout);
    proxy->SetExpect100Continue(_option.Expect100Continue);
    proxy->Send();
    const auto isAnswered = co_await WaitFor([&] { return proxy->IsValidResponse(); }, proxy,
                                             _option.ConnectionTimeout, "Connection Timeout");
    if (!isAnswered) co_return;

    const auto throwFailure = [&] {
        if (const auto error = proxy->GetErrorMessage(); !error.empty()) throw IOException(error);
    };
    _responseStatusCode = proxy->GetStatusCode();
    if (_option.GetResponseHeader) _responseHeader = proxy->GetHeaders();
    _totalBytes = proxy->GetContentLength();
    // Such answers carry no body, so the target file is left as it is and only the end of the
    // exchange is awaited.
    if (_request.Method == "HEAD" || _responseStatusCode == c_notModified) {
        if (co_await WaitForMore([&] { return proxy->IsFinished(); }, proxy)) throwFailure();
        co_return;
    }
    if (_responseStatusCode != 200) {
        // The error text is asked for once the exchange has ended, so that a message from the
        // proxy goes before the plain status name.
        co_await WaitForMore([&] { return proxy->IsFinished(); }, proxy);
        throwFailure();
        throw IOException("WebResponseProxy Status:" +
                          EnumText(static_cast<UnexpectedStatus>(_responseStatusCode)));
    }

    // Created only after a status of 200. The target itself isn't touched until everything has
    // arrived.
    FileStream file(PartPath(), FileMode::Create);
    while (co_await WaitForMore([&] { return proxy->HasReceivedStream() || proxy->IsFinished(); }, proxy)) {
        auto piece = proxy->GetReceivedStreamBytes();
        // A finished proxy may still hold pieces, so an empty piece ends the loop, not the finish
        // itself.
        if (piece.empty()) break;
        // The worker writes about a mebibyte before it returns to update the progress: with pieces
        // of 300,000 bytes it stops after the fourth, at 1,200,000. It also returns when no piece
        // is ready.
        _receivedBytes += co_await wait::OnWorker([&] {
            int64_t size = 0;
            while (true) {
                file.Write(piece);
                // Counted before the next line moves the buffer back to the proxy.
                size += static_cast<int64_t>(piece.size());
                proxy->ReturnReceivedStreamBytes(std::move(piece));
                if (size >= c_copyStep || _isQuit) return size;
                piece = proxy->GetReceivedStreamBytes();
                if (piece.empty()) return size;
            }
        });
    }
    if (_isQuit) co_return;
    // The loop ends the same way for a complete and a broken transfer, so this check must come
    // before the file is moved into place.
    throwFailure();
    // Lets the progress end at 1 even if the announced length was absent or different.
    _totalBytes = _receivedBytes;
    // The part file is closed before it is moved.
    file.Dispose();
    IOUtility::MoveFile(PartPath(), _filename, true, true);
}

}  // namespace game::assets
