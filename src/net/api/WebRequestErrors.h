/*
 * Defines the errors that a failed web request can end in and how they drive automatic retries.
 * WEB_REQUEST_ERRORS is the single table: it is expanded here into an exception class for each
 * row, and again in the source file into the lookup that the handler searches, so a new row yields
 * both. The handler works from an exception or, for the code, from a bare message. The retry
 * condition asks it whether a reason is worth another attempt, and the factory puts that condition
 * in front of one for socket errors, under a shared limit on retries.
 */
#pragma once

#include <memory>

#include "framework/Platform.h"
#include "net/http/AutoRetry.h"
#include "platform/object/Exception.h"

namespace game::net {

// No response came, for one of the reasons below.
class WebRequestException : public Exception {
protected:
    using Exception::Exception;
};

// Each reason with the text by which the platform's web request names it, the code that the player sees, and
// whether another attempt may help. The first text that a message contains counts.
#define WEB_REQUEST_ERRORS(ERROR)                                                                           \
    ERROR(RequestAbortedException, "Request aborted", 6001, false)                                          \
    ERROR(UnableToWriteDataException, "Unable to write data", 6002, false)                                  \
    ERROR(MalformedURLException, "Malformed URL", 6003, false)                                              \
    ERROR(WebRequestOutOfMemoryException, "Out of memory", 6004, false)                                     \
    ERROR(InvalidRedirectException, "Encountered invalid redirect (missing Location header?)", 6005, false) \
    ERROR(CannotModifyRequestException, "Cannot modify request at this time", 6006, false)                  \
    ERROR(UnsupportedProtocolException, "Unsupported Protocol", 6007, false)                                \
    ERROR(ErroneousSSLCertificateException, "Destination host has an erroneous SSL certificate", 6008,      \
          false)                                                                                            \
    ERROR(SSLCipherLoadException, "Unable to load SSL Cipher for verification", 6009, false)                \
    ERROR(SSLCACertificateException, "SSL CA certificate error", 6010, false)                               \
    ERROR(UnrecognizedContentEncodingException, "Unrecognized content-encoding", 6011, false)               \
    ERROR(RequestAlreadyTransmittedException, "Request already transmitted", 6012, false)                   \
    ERROR(InvalidHTTPMethodException, "Invalid HTTP Method", 6013, false)                                   \
    ERROR(InvalidHeaderNameException, "Header name contains invalid characters", 6014, false)               \
    ERROR(InvalidHeaderValueException, "Header value contains invalid characters", 6015, false)             \
    ERROR(CannotOverrideHeadersException, "Cannot override system-specified headers", 6016, false)          \
    ERROR(InsecureConnectionException, "Insecure connection not allowed", 6017, false)                      \
    ERROR(UnknownErrorException, "Unknown Error", 6018, true)                                               \
    ERROR(NoInternetConnectionException, "No Internet Connection", 6019, true)                              \
    ERROR(BackendInitializationException, "Backend Initialization Error", 6020, true)                       \
    ERROR(CannotResolveProxyException, "Cannot resolve proxy", 6021, true)                                  \
    ERROR(CannotResolveDestinationHostException, "Cannot resolve destination host", 6022, true)             \
    ERROR(CannotConnectToDestinationHostException, "Cannot connect to destination host", 6023, true)        \
    ERROR(GenericHttpErrorException, "Generic/unknown HTTP error", 6024, true)                              \
    ERROR(UnableToReadDataException, "Unable to read data", 6025, true)                                     \
    ERROR(RequestTimeoutException, "Request timeout", 6026, false)                                          \
    ERROR(HttpPostTransmissionErrorException, "Error during HTTP POST transmission", 6027, true)            \
    ERROR(UnableToCompleteSSLException, "Unable to complete SSL connection", 6028, true)                    \
    ERROR(RedirectLimitExceededException, "Redirect limit exceeded", 6029, true)                            \
    ERROR(NoDataReceivedException, "Received no data in response", 6030, true)                              \
    ERROR(DestinationHostNoSSLException, "Destination host does not support SSL", 6031, true)               \
    ERROR(FailedToTransmitDataException, "Failed to transmit data", 6032, true)                             \
    ERROR(FailedToReceiveDataException, "Failed to receive data", 6033, true)                               \
    ERROR(LoginFailedException, "Login failed", 6034, true)                                                 \
    ERROR(SSLShutdownFailedException, "SSL shutdown failed", 6035, true)                                    \
    ERROR(RedirectLimitInvalidException, "Redirect limit is invalid", 6036, true)                           \
    ERROR(DataProcessingErrorException, "Data Processing Error", 6037, true)

// Takes four arguments because each table row passes four, though the class needs just the name;
// text, code and retry flag go into the lookup table of the source file. TypeName returns the
// class name as text, such as "RequestTimeoutException" for the row with code 6026.
#define WEB_REQUEST_ERROR(name, text, code, isRetried)                                  \
    class name : public WebRequestException {                                           \
    public:                                                                             \
        explicit name(std::string message) : WebRequestException(std::move(message)) {} \
        std::string_view TypeName() const override { return #name; }                    \
    };
// Declares the classes themselves, one for each row. The lookup table constructs them by name, so
// this has to come before it.
WEB_REQUEST_ERRORS(WEB_REQUEST_ERROR)
#undef WEB_REQUEST_ERROR

// Recognises these reasons in an error and in the errors inside it, the outermost first.
class WebRequestExceptionHandler {
public:
    // None when there is no reason.
    static std::exception_ptr MapSpecificException(const std::exception_ptr& ex);
    // The outermost reason decides, even if a deeper one says otherwise: "Request aborted" around
    // an inner "Unknown Error" gives false, as 6001 is not marked for retry. A null error, or one
    // without a known text, gives false too.
    static bool ShouldRetry(const std::exception_ptr& ex);
    // Sees the text alone, so no inner errors are searched. The match is case-sensitive and may
    // lie anywhere in the message: "Request timeout" gives 6026, while an empty message gives -1.
    static int GetErrorCode(std::string_view message);  // -1 for none
};

// Another attempt when the server asks for it or can't be reached, and for the reasons that it may help with.
class RZRequestAutoRetryServerErrorCondition final : public DoublingAutoRetryCondition {
public:
    using DoublingAutoRetryCondition::DoublingAutoRetryCondition;
    // Either argument is enough: a reason marked for retry, or one of the statuses RetryableError
    // and ConnectionTimeout. "Request timeout" is not marked, so with that message this condition
    // matches only if the status asks for it. The exception may be null.
    bool Match(HTTPStatusCodes statusCode, std::exception_ptr exception) override;
};

// Makes a new protocol on each call, so the retry count and waiting times of one are not shared
// with another.
class RZRequestAutoRetryProtocolFactory final : public Object,
                                                public Implements<IRequestAutoRetryProtocolFactory> {
public:
    // Counted over both conditions together: after five Invoke answers the protocol says None
    // until it is reset.
    static constexpr int MaxRetryCount = 5;
    // The wait before the first retry, doubled for each one after it: 1 gives waits of 1, 2, 4, 8
    // and 16 seconds, 31 in all over five retries.
    static constexpr int ServerErrorBaseWaitTimeSeconds = 1;
    // Separate from the server value so that either can change alone. A switch between the
    // conditions does not start the count again, as both are given the protocol's shared retry
    // count.
    static constexpr int ClientErrorBaseWaitTimeSeconds = 1;

    Ref<IRequestAutoRetryProtocol> Create() override;
};

}  // namespace game::net
