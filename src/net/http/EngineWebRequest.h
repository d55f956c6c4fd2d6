/*
 * Offers the platform's web request to the HTTP library as a single attempt, with a factory that
 * makes a new one for each call and a check of the response's status number. Set-up and sending go
 * to the platform's object, while the status, headers and response are kept here and can still be
 * read after Dispose.
 */
#pragma once

#include "net/http/HttpInterfaces.h"

namespace platform {
class WebRequest;
}

namespace game::net {

// An attempt over the platform's web request.
class EngineWebRequest final : public Object, public Implements<IHTTPRequest> {
public:
    explicit EngineWebRequest(const platform::Uri& uri);
    ~EngineWebRequest() override;

    void SetMethod(HTTPMethods method) override;
    void SetMimeType(MimeTypes mimeType) override;
    void SetFields(std::optional<WebForm> fields) override;
    void SetData(ByteView data) override;
    void SetRequestTimeout(int seconds) override;
    void SetHeader(const std::string& key, const std::string& value) override;  // escapes the value
    void Send() override;
    bool MoveNext() override;
    void Abort() override;
    void Dispose() override;

    const platform::Uri& Uri() const override { return _uri; }
    std::string FullUrl() const override { return _uri.Text(); }
    HTTPMethods Method() const override { return _method; }
    const platform::Headers& Headers() const override { return _headers; }
    const std::optional<WebForm>& Fields() const override { return _fields; }
    ByteView Data() const override;

    HTTPRequestStatusCodes StatusCode() const override { return _statusCode; }
    // Relies on the order of the enum: what is declared after Processing, from Success to
    // Disposed, counts as completed.
    bool IsCompleted() const override { return _statusCode > HTTPRequestStatusCodes::Processing; }
    // A timeout shows as the status Timeout instead.
    bool IsConnectionTimeout() const override { return false; }
    // Points into this object, so the pointer must not outlive it.
    const HTTPResponseData* Response() const override { return _response ? &*_response : nullptr; }
    std::exception_ptr Exception() const override { return _exception; }
    HTTPProgressData ProgressData() const override { return _progressData; }

private:
    void Complete();

    platform::Uri _uri;
    // Null after Dispose, so set-up and Send must not be called from then on.
    Ref<WebRequest> _webRequest;
    HTTPMethods _method = HTTPMethods::Get;
    std::optional<WebForm> _fields;
    // Holds just what SetHeader was given, with the values escaped.
    platform::Headers _headers;
    bool _used = false;
    HTTPRequestStatusCodes _statusCode = HTTPRequestStatusCodes::Initial;
    HTTPProgressData _progressData;
    std::optional<HTTPResponseData> _response;
    std::exception_ptr _exception;
};

class EngineWebRequestFactory final : public Object, public Implements<IHTTPRequestFactory> {
public:
    Ref<IHTTPRequest> CreateRequest(const Uri& uri) override { return New<EngineWebRequest>(uri); }
};

// Lets the statuses pass that the library knows.
struct HTTPResponseStatusCodesTranslator {
    static int Translate(int responseStatusCode);
};

}  // namespace game::net
