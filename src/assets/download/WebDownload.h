#pragma once

#include "assets/download/WWWResources.h"

namespace game::assets {

struct WebDownloadOption {
    int ConnectionLimit = 5;         // downloads at the same time; the others wait
    int ConnectionTimeout = 60'000;  // milliseconds until the host answers; below 1: no limit
    int Timeout = 1'000'000;         // milliseconds for the whole exchange
    int CopyTimeout = 30'000;        // milliseconds without anything new; below 1: no limit
    bool Expect100Continue = false;
    bool GetResponseHeader = false;
};

// Loads one address into a file, which appears once all of it is there. The caller keeps the object and looks
// at it; a download that failed is repeated by making a new one. With the method HEAD only status and headers
// are fetched.
class WebDownload final : public Object {
public:
    using Option = WebDownloadOption;

    WebDownload(WebRequestData request, std::string filename, Option option = {});
    void Cancel() { _isQuit = true; }  // from any thread

    const std::string& Url() const { return _request.Url; }
    const std::string& Filename() const { return _filename; }
    bool IsCompleted() const { return _isCompleted || _isQuit; }
    bool IsCancelled() const { return _isQuit; }
    bool IsError() const { return !_errorMessage.empty(); }
    const std::string& ErrorMessage() const { return _errorMessage; }

    int64_t ProgressTotalBytes() const { return _totalBytes; }
    int64_t ProgressReceivedBytes() const { return _receivedBytes; }
    float Progress() const;
    bool IsValidResponseStatusCode() const { return _responseStatusCode != 0; }
    int ResponseStatusCode() const { return _responseStatusCode; }
    const Headers& ResponseHeader() const { return _responseHeader; }

    // Who exchanges with hosts; the engine unless it is set.
    static void SetCreateWebRequestProxy(WWWResources::ProxyFactory factory);

private:
    Task<> Run();
    Task<> Download();
    Task<> LoadWhole();
    Task<> Receive(Ref<IWebRequestProxy> proxy);
    // False when it was cancelled.
    Task<bool> WaitFor(std::function<bool()> isThere, Ref<IWebRequestProxy> proxy, int timeout,
                       const char* failure);
    Task<bool> WaitForMore(std::function<bool()> isThere, Ref<IWebRequestProxy> proxy);
    std::string PartPath() const { return _filename + ".part"; }

    WebRequestData _request;
    std::string _filename;
    Option _option;
    std::atomic<bool> _isQuit = false;
    bool _isCompleted = false;
    std::string _errorMessage;
    int64_t _totalBytes = 0;
    int64_t _receivedBytes = 0;
    int _responseStatusCode = 0;
    Headers _responseHeader;
};

}  // namespace game::assets
