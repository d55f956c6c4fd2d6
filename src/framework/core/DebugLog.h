#pragma once

#include <exception>
#include <string_view>

#include "framework/Platform.h"
#include "platform/text/Format.h"

// Diagnostic lines for developers. A build keeps those that its symbols ask for: DEBUG_LOG everything,
// DEBUG_LOG_WARNING, DEBUG_LOG_ERROR and DEBUG_LOG_EXCEPTION only what is at least as grave, DEBUG_GUI
// everything as well. In any other build the line costs nothing: its arguments aren't even computed.
//
//   DEBUG_PRINT(Warning, "Battle", "{0} has no target", enemy->Name());
#define DEBUG_PRINT(severity, channel, ...)                                                              \
    do {                                                                                                 \
        if constexpr (::game::DebugLog::IsEnabled(::game::DebugLog::Severity::severity))                 \
            ::game::DebugLog::Print(::game::DebugLog::Severity::severity, channel, Format(__VA_ARGS__)); \
    } while (false)
// Says nothing for none and for an ordinary cancellation.
#define DEBUG_PRINT_EXCEPTION(channel, exception)                                         \
    do {                                                                                  \
        if constexpr (::game::DebugLog::IsEnabled(::game::DebugLog::Severity::Exception)) \
            ::game::DebugLog::PrintException(channel, exception);                         \
    } while (false)

namespace game {

struct Debug {
#ifdef NDEBUG
    static constexpr bool isDebugBuild = false;
#else
    static constexpr bool isDebugBuild = true;
#endif
};

class DebugLog {
public:
    enum class Severity { Message, Warning, Error, Exception };

    static constexpr bool IsEnabled(Severity severity) { return severity >= c_lowest; }
    static void Print(Severity severity, std::string_view channel, std::string_view message);
    static void PrintException(std::string_view channel, const std::exception_ptr& exception);

private:
#if defined(DEBUG_GUI) || defined(DEBUG_LOG)
    static constexpr Severity c_lowest = Severity::Message;
#elif defined(DEBUG_LOG_WARNING)
    static constexpr Severity c_lowest = Severity::Warning;
#elif defined(DEBUG_LOG_ERROR)
    static constexpr Severity c_lowest = Severity::Error;
#elif defined(DEBUG_LOG_EXCEPTION)
    static constexpr Severity c_lowest = Severity::Exception;
#else
    static constexpr Severity c_lowest = Severity(int(Severity::Exception) + 1);
#endif
};

}  // namespace game
