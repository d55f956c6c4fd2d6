#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "platform/web/Headers.h"
#include "platform/web/ServerCertificate.h"
#include "platform/web/WebReceiver.h"

namespace platform {

class WebForm;
struct WebTransfer;

enum class WebResult {
    InProgress,           // also before it is sent
    Success,              // a response below 400
    ConnectionError,      // no whole response
    ProtocolError,        // a response of 400 or above
    DataProcessingError,  // the response came, but could not be taken
};

// One request over HTTP. It is set up and started on the main thread; the network thread does the rest. What
// it tells may be read from any thread.
class WebRequest final : public Object {
public:
    explicit WebRequest(std::string_view url, std::string method = "GET");
    ~WebRequest() override;  // aborts it

    static Ref<WebRequest> Post(std::string_view url, const WebForm& form);

    // Until it is started.
    void SetMethod(std::string method);
    void SetHeader(std::string_view name, std::string_view value);
    void SetBody(std::string body);
    void SetBody(ByteView body);
    void SetTimeout(int seconds);      // for the whole exchange; 0: none
    void SetRedirectLimit(int count);  // 32 unless set; 0 hands redirections to the caller
    void KeepToHost();                 // a redirection to another server fails: what is sent is for this one
    void SetExpectContinue(bool isWanted);  // ask the server before the body is sent; off unless set
    void SetReceiver(std::shared_ptr<WebReceiver> receiver);  // instead of memory
    // A longer body is an error; 256 MiB for memory, none for other receivers.
    void SetSizeLimit(int64_t bytes);

    void SetCertificateCheck(CertificateCheck check);
    // For all requests without one of their own; none brings back the usual rule.
    static void SetCommonCertificateCheck(CertificateCheck check);

    void Start();
    // Starts it and ends with it. Failures are results, not exceptions; a cancelled token aborts the request.
    Task<> Send(CancellationToken token = {});
    void Abort();  // ends it at once, unless it has ended

    const std::string& Url() const;
    const std::string& Method() const;
    const std::string& Body() const;
    bool IsStarted() const { return _isStarted; }

    bool IsDone() const;
    WebResult Result() const;
    // Empty without an error; one of the fixed texts of connection errors, or the status line.
    std::string Error() const;
    int ResponseCode() const;  // 0 until the headers have arrived
    Headers ResponseHeaders() const;
    std::string ResponseHeader(std::string_view name) const;  // empty when there is none
    float DownloadProgress() const;                           // 0 to 1
    int64_t DownloadedBytes() const;
    int64_t ContentLength() const;  // announced by the server; -1 when unknown

    // The body in memory, once a response has arrived.
    const Bytes& Data() const;
    std::string_view Text() const;
    Bytes TakeData();  // hands it over

private:
    void RequireUnsent() const;
    bool HasResponse() const;

    std::shared_ptr<WebTransfer> _transfer;
    bool _isStarted = false;
};

}  // namespace platform
