#pragma once

#include "assets/download/WebRequestProxy.h"
#include "platform/web/Uri.h"

namespace game::assets {

// Loads one address, whatever it leads to, and shows the outcome in one form:
//   resources://NAME, resources_async://NAME   a text that is built into the program
//   virtual://...                              what the application's own handler answers
//   file://PATH, PATH                          a file
//   anything else                              a host
// The load begins with the object.
class WWWResources final : public Object {
public:
    enum class EResourceType { None, ResourcesSync, ResourcesAsync, WWW, VirtualScheme };

    explicit WWWResources(WebRequestData request);
    explicit WWWResources(std::string url) : WWWResources(WebRequestData{std::move(url)}) {}
    ~WWWResources() override { Dispose(); }
    void Dispose();

    const std::string& Url() const { return _request.Url; }
    EResourceType ResourceType() const { return _type; }
    bool IsSyncType() const { return _type == EResourceType::ResourcesSync; }  // done at once
    bool IsDone() const;
    std::string Error() const;
    std::optional<Bytes> GetBytes() const;
    std::string Text() const;
    float Progress() const;
    int64_t GetSize() const;
    int64_t GetReceivedSize() const;
    std::string GetResponseHeader(std::string_view name) const;
    int GetResponseStatusCode() const;

    // Answers virtual addresses, on a worker, several at a time. One that throws has no data.
    using VirtualSchemeProcess =
        std::function<std::optional<Bytes>(const Uri& uri, const WebRequestData& request)>;
    static void SetVirtualSchemeProcess(VirtualSchemeProcess process);
    // Something else than the engine's request, for the addresses that it takes.
    using ProxyFactory = std::function<Ref<IWebRequestProxy>(const std::string& url)>;
    static void SetCreateWebRequestProxy(ProxyFactory factory);

private:
    Task<> Load(std::string url);
    Task<> LoadVirtual(std::string url);
    Task<> LoadFile(std::string path);
    void LoadBuiltInText(std::string_view name);
    void Ask(const std::string& url);

    WebRequestData _request;
    EResourceType _type = EResourceType::None;
    Ref<IWebRequestProxy> _proxy;  // for hosts
    bool _isLoaded = false;        // the rest, for everything else
    std::optional<Bytes> _bytes;
    std::string _error;
};

}  // namespace game::assets
