#pragma once

#include "framework/Platform.h"
#include "platform/object/Exception.h"

namespace game::services {

// The advertising kit isn't ready for what was asked of it, or already is.
EXCEPTION(InAppAdvertisingInitializeException, Exception);

class InAppAdvertisingLoadException : public Exception {
public:
    InAppAdvertisingLoadException(int errorCode, std::string message)
        : Exception(std::move(message)), _errorCode(errorCode) {}
    std::string_view TypeName() const override { return "InAppAdvertisingLoadException"; }
    int ErrorCode() const { return _errorCode; }  // the kit's; -1 for the game's own reasons

private:
    int _errorCode;
};

// An advertisement was shown, but nothing proves that it ran to its end.
class AdvertisingShowException : public Exception {
public:
    AdvertisingShowException() : Exception("Advertising show failed.") {}
    std::string_view TypeName() const override { return "AdvertisingShowException"; }
};

// The player could not be asked for his consent.
EXCEPTION(GdprCommunicationException, Exception);

}  // namespace game::services
