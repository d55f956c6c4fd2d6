#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/object/Event.h"
#include "platform/object/Exception.h"

namespace game {

// A cancellation that must be treated as a failure.
EXCEPTION(FatalOperationCanceledException, OperationCanceledException);
// An error line of the log, for reports that take exceptions.
EXCEPTION(ErrorLogException, Exception);

// Handlers of the exceptions that a part of the framework traps.
using ExceptionDelegateType = Event<std::exception_ptr>;

// Tells failures from routine cancellations, and holds the exception that the app loop turns into a restart.
class ExceptionHelper {
public:
    static bool IsNonfatalOperationCanceledException(const std::exception_ptr& e);
    static bool IsFatalOperationCanceledException(const std::exception_ptr& e);
    static bool IsFatalException(const std::exception_ptr& e) {
        return !IsNonfatalOperationCanceledException(e);
    }
    static std::exception_ptr MakeFatalCanceledException(std::string message = {});

    // Only the latest one counts; the app loop takes it once a frame.
    static const std::exception_ptr& LastException() { return s_lastException; }
    static void SetLastException(std::exception_ptr exception) { s_lastException = std::move(exception); }
    static void ClearLastException() { s_lastException = nullptr; }

private:
    static std::exception_ptr s_lastException;
};

// Where crash reports go.
struct ICrashReportCenter {
    virtual ~ICrashReportCenter() = default;
    virtual void Log(const std::string& message) = 0;
    virtual void LogException(const std::exception_ptr& exception) = 0;
};

// Leaves breadcrumbs and reports for whoever the application has set; without one nothing happens.
class CrashReporter {
public:
    static void Initialize(Ptr<ICrashReportCenter> crashReportCenter);
    static void Dispose() { Initialize(nullptr); }
    static void Log(const std::string& message);
    static void LogException(const std::exception_ptr& exception);
};

}  // namespace game
