#pragma once

#include "net/http/HttpTypes.h"
#include "platform/object/Exception.h"

namespace game::net {

EXCEPTION(NetworkException, Exception);
EXCEPTION(InternetNotReachableException, NetworkException);
EXCEPTION(NetworkTimeoutException, NetworkException);
EXCEPTION(ServerResponseParseException, NetworkException);
EXCEPTION(InternalServerErrorException, Exception);  // status 500

// The server refused a request. It says why in the content, or the inner error tells why that can't be read.
class ServerErrorException : public NetworkException {
public:
    ServerErrorException(const ServerErrorContent& content, int statusCode);
    ServerErrorException(int statusCode, std::exception_ptr inner);

    std::string_view TypeName() const override { return "ServerErrorException"; }
    int ServerErrorCode() const { return _content.errorCode; }  // -1 without a readable content
    const std::string& ServerErrorMessage() const { return _content.message; }
    const ServerErrorContent& Content() const { return _content; }
    int StatusCode() const { return _statusCode; }

private:
    ServerErrorContent _content;
    int _statusCode;
};

}  // namespace game::net
