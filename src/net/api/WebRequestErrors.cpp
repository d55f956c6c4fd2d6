/*
 * Turns the text of a failed web request into a typed exception, a number and a retry decision,
 * all read from one table built out of WEB_REQUEST_ERRORS. An error is searched from the outside
 * in, and the first message with a known text in it decides. The condition and factory at the end
 * feed that decision into the automatic retry protocol.
 */
#include "net/api/WebRequestErrors.h"

namespace game::net {
namespace {

struct WebRequestReason {
    std::string_view text;
    std::exception_ptr (*make)(const std::string& message);
    int code;
    bool isRetried;
};

constexpr WebRequestReason c_webRequestReasons[] = {
#define REASON(name, text, code, isRetried)                                                         \
    {text, [](const std::string& message) { return std::make_exception_ptr(name(message)); }, code, \
     isRetried},
    WEB_REQUEST_ERRORS(REASON)
#undef REASON
};

const WebRequestReason* ReasonIn(std::string_view message) {
    // Table order decides, not the position in the message: "Request timeout: Unknown Error" gives
    // 6018, whose row comes before 6026.
    for (const auto& reason : c_webRequestReasons) {
        if (message.find(reason.text) != message.npos) return &reason;
    }
    return nullptr;
}

// Rethrowing is how the object behind the pointer is reached. The error must not be null; one of a
// foreign type has no inner error and ends the search.
std::exception_ptr InnerOf(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const Exception& exception) {
        return exception.Inner();
    } catch (...) {
        return nullptr;
    }
}

// The reason, and the message that it stands in.
std::pair<const WebRequestReason*, std::string> FindReason(std::exception_ptr error) {
    for (; error; error = InnerOf(error)) {
        auto message = MessageOf(error);
        if (const auto* reason = ReasonIn(message)) return {reason, std::move(message)};
    }
    return {};
}

}  // namespace

std::exception_ptr WebRequestExceptionHandler::MapSpecificException(const std::exception_ptr& ex) {
    const auto [reason, message] = FindReason(ex);
    return reason ? reason->make(message) : nullptr;
}

bool WebRequestExceptionHandler::ShouldRetry(const std::exception_ptr& ex) {
    const auto* reason = FindReason(ex).first;
    return reason && reason->isRetried;
}

int WebRequestExceptionHandler::GetErrorCode(std::string_view message) {
    const auto* reason = ReasonIn(message);
    return reason ? reason->code : -1;
}

bool RZRequestAutoRetryServerErrorCondition::Match(HTTPStatusCodes statusCode, std::exception_ptr exception) {
    return WebRequestExceptionHandler::ShouldRetry(exception) ||
           statusCode == HTTPStatusCodes::RetryableError || statusCode == HTTPStatusCodes::ConnectionTimeout;
}

Ref<IRequestAutoRetryProtocol> RZRequestAutoRetryProtocolFactory::Create() {
    // The server condition comes first because the protocol takes the first match, so it also gets
    // socket errors whose text is marked for retry.
    return New<DefaultRequestAutoRetryProtocol>(
        std::vector<Ref<IRequestAutoRetryCondition>>{
            New<RZRequestAutoRetryServerErrorCondition>(ServerErrorBaseWaitTimeSeconds),
            New<DefaultRequestAutoRetrySocketExceptionCondition>(ClientErrorBaseWaitTimeSeconds)},
        MaxRetryCount);
}

}  // namespace game::net
