/*
 * Builds the response data and the exceptions for refused requests, taking a readable name from
 * the status number where one is needed.
 */
#include "net/http/HttpTypes.h"

#include "net/http/HttpErrors.h"
#include "platform/record/Records.h"

namespace game::net {

RECORDS(ServerErrorContent)

HTTPResponseData::HTTPResponseData(platform::Headers headers, int statusCode, Bytes data)
    : StatusCode(statusCode),
      StatusDescription(EnumText(static_cast<HTTPStatusCodes>(statusCode))),
      Headers(std::move(headers)),
      Data(std::move(data)) {}

ServerErrorException::ServerErrorException(const ServerErrorContent& content, int statusCode)
    : NetworkException(content.message), _content(content), _statusCode(statusCode) {}

// The message and the content differ here: for status 503 the exception's message is the inner
// error's, while ServerErrorMessage() gives "ServiceUnavailable" and ServerErrorCode() gives -1.
ServerErrorException::ServerErrorException(int statusCode, std::exception_ptr inner)
    : NetworkException(MessageOf(inner), inner),
      _content{-1, std::string(EnumText(static_cast<HTTPStatusCodes>(statusCode))), {}, {}},
      _statusCode(statusCode) {}

}  // namespace game::net
