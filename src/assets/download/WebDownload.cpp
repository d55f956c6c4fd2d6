#include "assets/download/WebDownload.h"

#include <algorithm>

#include "framework/io/IOUtility.h"
#include "platform/file/File.h"
#include "platform/file/Stream.h"
#include "platform/task/Waits.h"

namespace game::assets {

namespace {

constexpr int c_notModified = 304;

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

Task<> WebDownload::Run() {
    while (!_isQuit && s_runningDownloads >= std::max(_option.ConnectionLimit, 1)) co_await wait::Yield();
    struct Running {
        Running() { ++s_runningDownloads; }
        ~Running() { --s_runningDownloads; }
    } running;
    try {
        if (!_isQuit) co_await Download();
    } catch (const Exception& error) {
        _errorMessage = error.Message();
    }
    File::Delete(PartPath());
    _isCompleted = true;
}

Task<> WebDownload::Download() {
    Ref<IWebRequestProxy> proxy;
    if (s_downloadProxyFactory) proxy = s_downloadProxyFactory(_request.Url);
    if (!proxy && IOUtility::IsNetworkScheme(_request.Url)) proxy = New<EngineWebRequestProxy>();
    return proxy ? Receive(proxy) : LoadWhole();
}

// Texts of the program, virtual addresses and files.
Task<> WebDownload::LoadWhole() {
    const auto loader = New<WWWResources>(_request);
    while (!_isQuit && !loader->IsDone()) co_await wait::Yield();
    if (_isQuit) co_return;
    if (!loader->Error().empty()) throw IOException(loader->Error() + "\n" + _request.Url);
    const auto bytes = loader->GetBytes();
    if (!bytes) throw IOException("WWWResources bytes is null");
    _totalBytes = static_cast<int64_t>(bytes->size());
    co_await wait::OnWorker([&] { File::WriteSafely(_filename, *bytes); });
    _receivedBytes = _totalBytes;
}

Task<bool> WebDownload::WaitFor(std::function<bool()> isThere, Ref<IWebRequestProxy> proxy) {
    const auto begin = Time::SinceStart();
    while (!isThere()) {
        co_await wait::Yield();
        if (_isQuit) {
            proxy->Abort();
            co_return false;
        }
        const auto waited = (Time::SinceStart() - begin) * 1000;
        if (_option.CopyTimeout > 0 && waited > _option.CopyTimeout) {
            proxy->Abort();
            throw TimeoutException("Copy Timeout");
        }
    }
    co_return true;
}

Task<> WebDownload::Receive(Ref<IWebRequestProxy> proxy) {
    proxy->Request(_request);
    proxy->SetUseStreaming(true);
    proxy->SetTimeout(_option.Timeout);
    proxy->SetExpect100Continue(_option.Expect100Continue);
    proxy->Send();
    if (!co_await WaitFor([&] { return proxy->IsValidResponse(); }, proxy)) co_return;

    const auto throwFailure = [&] {
        if (const auto error = proxy->GetErrorMessage(); !error.empty()) throw IOException(error);
    };
    _responseStatusCode = proxy->GetStatusCode();
    if (_option.GetResponseHeader) _responseHeader = proxy->GetHeaders();
    _totalBytes = proxy->GetContentLength();
    if (_request.Method == "HEAD" || _responseStatusCode == c_notModified) {
        proxy->Abort();
        co_return;
    }
    if (_responseStatusCode != 200) {
        co_await WaitFor([&] { return proxy->IsFinished(); }, proxy);
        throwFailure();
        throw IOException("WebResponseProxy Status:" + std::to_string(_responseStatusCode));
    }

    FileStream file(PartPath(), FileMode::Create);
    while (co_await WaitFor([&] { return proxy->HasReceivedStream() || proxy->IsFinished(); }, proxy)) {
        auto piece = proxy->GetReceivedStreamBytes();
        if (piece.empty()) break;
        _receivedBytes += co_await wait::OnWorker([&] {
            int64_t size = 0;
            for (; !piece.empty(); piece = proxy->GetReceivedStreamBytes()) {
                file.Write(piece);
                size += static_cast<int64_t>(piece.size());
                proxy->ReturnReceivedStreamBytes(std::move(piece));
            }
            return size;
        });
    }
    if (_isQuit) co_return;
    throwFailure();
    file.Dispose();
    IOUtility::MoveFile(PartPath(), _filename, true, true);
}

}  // namespace game::assets
