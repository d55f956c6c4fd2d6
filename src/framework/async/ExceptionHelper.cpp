/*
 * Tells routine cancellations from failures by the type of the exception, stores the last
 * exception, and passes crash reports on to the one centre held here.
 */
#include "framework/async/ExceptionHelper.h"

namespace game {

std::exception_ptr ExceptionHelper::s_lastException;

namespace {

Ptr<ICrashReportCenter> s_crashReportCenter;

}  // namespace

bool ExceptionHelper::IsNonfatalOperationCanceledException(const std::exception_ptr& e) {
    // The fatal kind derives from OperationCanceledException, so being a cancellation isn't
    // enough; the second test takes it out.
    return IsCancellation(e) && !IsFatalOperationCanceledException(e);
}

bool ExceptionHelper::IsFatalOperationCanceledException(const std::exception_ptr& e) {
    if (!e) return false;
    try {
        // An exception_ptr doesn't show the type it holds; throwing and catching it does.
        std::rethrow_exception(e);
    } catch (const FatalOperationCanceledException&) {
        return true;
    } catch (...) {
        return false;
    }
}

std::exception_ptr ExceptionHelper::MakeFatalCanceledException(std::string message) {
    return std::make_exception_ptr(FatalOperationCanceledException(std::move(message)));
}

void CrashReporter::Initialize(Ptr<ICrashReportCenter> crashReportCenter) {
    s_crashReportCenter = std::move(crashReportCenter);
}
void CrashReporter::Log(const std::string& message) {
    if (s_crashReportCenter) s_crashReportCenter->Log(message);
}
void CrashReporter::LogException(const std::exception_ptr& exception) {
    if (s_crashReportCenter) s_crashReportCenter->LogException(exception);
}

}  // namespace game
