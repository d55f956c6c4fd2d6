/*
 * Turns a server error code into the exception type that stands for it; each path throws.
 */
#include "net/api/ServerErrors.h"

namespace game::net {

void ApplicationErrorReader::Translate(int errorCode, const std::string& errorMessage,
                                       const std::string& startAt, const std::string& endAt) {
#define THROW_ERROR(name, code) \
    case code:                  \
        throw name(errorMessage);
    switch (errorCode) {
        // Both lists expand to case labels here, so a code used twice in this switch doesn't
        // compile.
        APPLICATION_ERRORS(THROW_ERROR)
        STANDALONE_SERVER_ERRORS(THROW_ERROR)
        case MaintenancePartErrorException::Code:
            // The only branch that uses startAt and endAt.
            throw MaintenancePartErrorException(errorCode, errorMessage, startAt, endAt);
        case ResourceReDownloadException::Code:
            throw ResourceReDownloadException();
        case RequestDuplicateErrorException::Code:
            throw RequestDuplicateErrorException();
        case 99004:
            throw MasterNotFoundException(errorMessage);
        // Keeps the unknown code in the exception, so a handler can still read it.
        default:
            throw DefaultApplicationErrorException(errorCode, errorMessage);
    }
#undef THROW_ERROR
}

}  // namespace game::net
