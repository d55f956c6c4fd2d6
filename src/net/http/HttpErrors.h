#pragma once

#include "net/http/HttpTypes.h"
#include "platform/object/Exception.h"

namespace game::net {

EXCEPTION(NetworkException, Exception);
EXCEPTION(InternetNotReachableException, NetworkException);
EXCEPTION(NetworkTimeoutException, NetworkException);
EXCEPTION(ServerResponseParseException, NetworkException);
EXCEPTION(InternalServerErrorException, Exception);  // status 500; the message is the response's body

// The server refused a request. It says why in the content, or the inner error tells why that can't be read.
class ServerErrorException : public NetworkException {
public:
    ServerErrorException(const ServerErrorContent& content, int statusCode);
    ServerErrorException(int statusCode, std::exception_ptr inner);

    std::string_view TypeName() const override { return "ServerErrorException"; }
    int ServerErrorCode() const { return _serverErrorCode; }  // -1 without a readable content
    const std::string& ServerErrorMessage() const { return _serverErrorMessage; }
    int StatusCode() const { return _statusCode; }

private:
    int _serverErrorCode;
    std::string _serverErrorMessage;
    int _statusCode;
};

}  // namespace game::net
