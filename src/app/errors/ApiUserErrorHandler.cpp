/*
 * Picks the failures of server communication out of what is logged and answers them with a single
 * dialog. OnLogException asks ToHandle whether a failure belongs here, and DisplayErrorDialog
 * reports it and shows it. Its result tells the caller whether the failure was taken.
 */
#include "app/errors/ApiUserErrorHandler.h"

#include "app/errors/FailureKind.h"
#include "framework/async/AsyncFlow.h"
#include "net/api/ServerErrors.h"
#include "net/api/WebRequestErrors.h"
#include "net/http/HttpErrors.h"
#include "services/ads/AdvertisingErrors.h"

namespace game::app {

void ApiUserErrorHandler::Inject(ErrorDialogStage stage, Ptr<ICrashReportCenter> crashReportCenter) {
    _stage = std::move(stage);
    _crashReportCenter = std::move(crashReportCenter);
}

bool ApiUserErrorHandler::ToHandle(const std::exception_ptr& exception) {
    if (!exception) return false;
    // A failure that can be mapped to a more specific one counts even if its own type is not in
    // the list.
    return net::WebRequestExceptionHandler::MapSpecificException(exception) ||
           IsAnyOf<net::NetworkException, net::InternalServerErrorException,
                   net::DefaultApplicationErrorException, net::MasterNotFoundException,
                   net::HTTP1HandlerException, net::ChangeDateErrorException,
                   net::RequireAppVersionUpdateException, net::OtherDeviceLoginErrorException,
                   net::UserNotFoundErrorException, net::WebRequestException, SocketException,
                   services::GdprCommunicationException>(exception);
}

bool ApiUserErrorHandler::OnLogException(const services::ILogInfo& info) {
    if (!ToHandle(info.Exception)) return false;
    // The flag is set before the dialog starts and is not reset here, so later failures return
    // true without a second dialog. The dialog is not awaited.
    if (!std::exchange(_isDisplaying, true)) AsyncFlow::Run(DisplayErrorDialog(info.Exception));
    return true;
}

// Takes the exception by value, because the coroutine can outlast the log info it came from.
Task<> ApiUserErrorHandler::DisplayErrorDialog(std::exception_ptr exception) {
    try {
        // Rethrown only to sort it by type: server errors go to the crash report with their
        // status, and other kinds fall through to the dialog. Without a report center nothing is
        // thrown, so the handler below can use the pointer.
        if (_crashReportCenter) std::rethrow_exception(exception);
    } catch (const net::ServerErrorException& error) {
        _crashReportCenter->Log("Server Error: " + std::to_string(error.StatusCode()));
        _crashReportCenter->LogException(exception);
    } catch (...) {
    }
    co_await ErrorDialog::ShowOrReturnToTitle(_stage, &ErrorDialogContractCreator::ForApiException,
                                              exception);
}

}  // namespace game::app
