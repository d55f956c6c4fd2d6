#pragma once

#include "net/http/HttpInterfaces.h"
#include "platform/text/DateTime.h"

namespace game::net {

class DebugConsoleLogger final : public Object, public Implements<ILogger> {
public:
    void Put(const std::string& log) override;
};

// The text with "***" in place of tokens and passwords, whatever its form.
std::string MaskSecrets(std::string_view body);

// Describes a request and its response for the log. Tokens and passwords are masked, whatever the body's
// form.
struct IHTTPRequestLogExtention {
    static std::string ToLogString(const IHTTPRequest& req, Ptr<IResponseDecryptor> responseDecryptor);
    static std::string ToResponseLogString(const IHTTPRequest& req, TimeSpan rtt,
                                           Ptr<IResponseDecryptor> responseDecryptor);
    static std::string DiagnosticDataAsString(const HTTPResponseData& res, TimeSpan rtt);
    static bool SimplifiedCheckUTF8(ByteView bytes);  // by the first 100 bytes
};

}  // namespace game::net
