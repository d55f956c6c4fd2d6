/*
 * Picks a way to load an address by its prefix and keeps the outcome for the getters. The
 * constructor starts the load, which either fills the stored bytes or error, or hands a host's
 * address to a proxy. While there is a proxy the getters ask it, otherwise they use the stored
 * fields. Callers wait until the load is done, then look at the error and the bytes.
 */
#include "assets/download/WWWResources.h"

#include <algorithm>

#include "framework/io/IOUtility.h"
#include "platform/content/Asset.h"
#include "platform/content/Catalogs.h"
#include "platform/file/File.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"

namespace game::assets {

namespace {

WWWResources::VirtualSchemeProcess s_virtualSchemeProcess;
WWWResources::ProxyFactory s_createWebRequestProxy;

// What follows the prefix; none when the text begins otherwise.
std::optional<std::string> After(std::string_view prefix, const std::string& text) {
    return text.starts_with(prefix) ? std::optional(text.substr(prefix.size())) : std::nullopt;
}

}  // namespace

void WWWResources::SetVirtualSchemeProcess(VirtualSchemeProcess process) {
    s_virtualSchemeProcess = std::move(process);
}
void WWWResources::SetCreateWebRequestProxy(ProxyFactory factory) {
    s_createWebRequestProxy = std::move(factory);
}

WWWResources::WWWResources(WebRequestData request) : _request(std::move(request)) {
    // Only this copy gets forward slashes; the stored request keeps the address as it was given.
    auto url = _request.Url;
    std::replace(url.begin(), url.end(), '\\', '/');
    Load(std::move(url)).Forget();
}

Task<> WWWResources::Load(std::string url) {
    // Built-in names and file paths use the trimmed address; virtual handlers and hosts get the
    // whole one.
    const auto plain = IOUtility::TrimURLParam(url);
    if (const auto name = After("resources://", plain)) {
        _type = EResourceType::ResourcesSync;
        LoadBuiltInText(*name);
    } else if (const auto later = After("resources_async://", plain)) {
        _type = EResourceType::ResourcesAsync;
        // Puts the lookup off, so that this kind isn't finished within the constructor as the
        // synchronous one is.
        co_await wait::Yield();
        LoadBuiltInText(*later);
    } else if (url.starts_with("virtual://")) {
        _type = EResourceType::VirtualScheme;
        co_await LoadVirtual(url);
    } else {
        _type = EResourceType::WWW;
        if (const auto path = After("file://", plain)) {
            co_await LoadFile(*path);
        } else if (url.find("://") == std::string::npos) {
            co_await LoadFile(plain);
        } else {
            Ask(url);
        }
    }
    // Also needed for a host whose request could not be started: without a proxy, this flag is
    // what reports the end.
    _isLoaded = true;
}

void WWWResources::LoadBuiltInText(std::string_view name) {
    const auto text = LoadBuiltIn(std::string(name), TypeOf<TextAsset>());
    if (text) {
        _bytes = Cast<TextAsset>(text)->Data();
    } else {
        _error = "TextAsset is null";
    }
}

Task<> WWWResources::LoadVirtual(std::string url) {
    // Without a handler the load ends with neither data nor error.
    if (!s_virtualSchemeProcess) co_return;
    try {
        // The worker gets its own copies, so a handler set in the meantime doesn't disturb a
        // running call.
        _bytes = co_await wait::OnWorker([process = s_virtualSchemeProcess, url, request = _request] {
            return process(Uri(url), request);
        });
    } catch (...) {
        // The error text stays empty here; callers notice the failure by the absent bytes.
        Log::Warning("Nothing was loaded from " + url + ": " + MessageOf(std::current_exception()));
    }
}

Task<> WWWResources::LoadFile(std::string path) {
    try {
        _bytes = co_await File::ReadAllBytesAsync(path, {});
    } catch (const Exception& error) {
        _error = error.Message();
    }
}

void WWWResources::Ask(const std::string& url) {
    if (s_createWebRequestProxy) _proxy = s_createWebRequestProxy(url);
    // A factory may decline an address by returning none, and the engine's request takes it.
    if (!_proxy) _proxy = New<EngineWebRequestProxy>();
    auto request = _request;
    request.Url = url;
    try {
        _proxy->Request(request);
        _proxy->Send();
    } catch (const Exception& error) {  // it asks for something impossible
        // Without this the getters would go on asking the proxy and never show the stored error.
        _proxy = nullptr;
        _error = error.Message();
    }
}

void WWWResources::Dispose() {
    // The member is emptied first, so a second call, such as the destructor's, finds nothing to
    // dispose of.
    if (const auto proxy = std::exchange(_proxy, nullptr)) proxy->Dispose();
    _bytes.reset();
}

bool WWWResources::IsDone() const { return _proxy ? _proxy->IsFinished() : _isLoaded; }
std::string WWWResources::Error() const { return _proxy ? _proxy->GetErrorMessage() : _error; }

std::optional<Bytes> WWWResources::GetBytes() const {
    // For a host this is none until the proxy has finished, since the stored bytes are never
    // filled for it.
    return _proxy && _proxy->IsFinished() ? _proxy->GetReceivedBytes() : _bytes;
}

std::string WWWResources::Text() const {
    const auto bytes = GetBytes();
    return bytes ? std::string(TextOf(*bytes)) : std::string();
}

float WWWResources::Progress() const {
    if (!_proxy) return _isLoaded ? 1 : 0;
    const auto size = _proxy->GetContentLength();
    // 50 of 200 bytes give 0.25; while the length is unknown the progress stays 0.
    return size <= 0 ? 0 : static_cast<float>(_proxy->GetReceivedByteSize()) / static_cast<float>(size);
}

int64_t WWWResources::GetSize() const {
    if (_proxy) return _proxy->GetContentLength();
    return _bytes ? static_cast<int64_t>(_bytes->size()) : 0;
}
int64_t WWWResources::GetReceivedSize() const { return _proxy ? _proxy->GetReceivedByteSize() : GetSize(); }

std::string WWWResources::GetResponseHeader(std::string_view name) const {
    const auto headers = _proxy ? _proxy->GetHeaders() : Headers();
    const auto* value = headers.Find(name);
    return value ? *value : std::string();
}
// Without a proxy this is 200 even before the end or after a failure, so success has to be read
// from the error.
int WWWResources::GetResponseStatusCode() const { return _proxy ? _proxy->GetStatusCode() : 200; }

}  // namespace game::assets
