#pragma once

#include <deque>
#include <mutex>
#include <optional>

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/web/WebRequest.h"

namespace game::assets {

// What is asked of a host.
struct WebRequestData {
    std::string Url;
    std::string Method = {};  // unless given, GET without and POST with data
    std::optional<Bytes> PostData = {};
    Headers RequestHeaders = {};
    bool MultipartContentType = false;
};

// One exchange with a host. It is set up and sent on the main thread; any thread may take what arrives.
struct IWebRequestProxy : Implements<IDisposable> {
    virtual void Request(const WebRequestData& data) = 0;
    virtual void SetTimeout(int timeoutMS) = 0;  // whole seconds count
    virtual void SetExpect100Continue(bool expect100Continue) = 0;
    virtual void SetUseStreaming(bool enable) = 0;  // the body in pieces, never whole in memory
    virtual void Send() = 0;
    virtual void Abort() = 0;  // for good

    virtual bool IsAborted() const = 0;
    virtual bool IsValidResponse() const = 0;  // status and headers are there, or it has ended
    virtual bool IsFinished() const = 0;
    virtual int GetStatusCode() const = 0;
    virtual Headers GetHeaders() const = 0;
    virtual std::string GetErrorMessage() const = 0;
    virtual int64_t GetContentLength() const = 0;  // 0 while it is unknown
    virtual int64_t GetReceivedByteSize() const = 0;

    virtual Bytes GetReceivedBytes() const = 0;  // all of it, without streaming
    virtual bool HasReceivedStream() const = 0;
    virtual Bytes GetReceivedStreamBytes() = 0;  // the next piece; empty when none has come
    virtual void ReturnReceivedStreamBytes(Bytes streamBytes) = 0;  // for the pieces to come
};

// Over the engine's web request. Certificates are the validation manager's business.
class EngineWebRequestProxy final : public Object, public Implements<IWebRequestProxy> {
public:
    ~EngineWebRequestProxy() override { Dispose(); }

    void Request(const WebRequestData& data) override;
    void SetTimeout(int timeoutMS) override;
    void SetExpect100Continue(bool expect100Continue) override;
    void SetUseStreaming(bool enable) override { _useStreaming = enable; }
    void Send() override;
    void Abort() override;
    void Dispose() override { Abort(); }

    bool IsAborted() const override { return _isAborted; }
    bool IsValidResponse() const override;
    bool IsFinished() const override;
    int GetStatusCode() const override;
    Headers GetHeaders() const override;
    std::string GetErrorMessage() const override;
    int64_t GetContentLength() const override;
    int64_t GetReceivedByteSize() const override;
    Bytes GetReceivedBytes() const override;
    bool HasReceivedStream() const override;
    Bytes GetReceivedStreamBytes() override;
    void ReturnReceivedStreamBytes(Bytes streamBytes) override;

private:
    class Stream;

    Ref<WebRequest> _request;
    std::shared_ptr<Stream> _stream;
    bool _useStreaming = false;
    std::atomic<bool> _isAborted = false;
};

}  // namespace game::assets
