/*
 * Receives failures from the log, the server, time-outs, master data and resource loading, and
 * turns them into reports, translated exceptions or dialogs. Ask and ShowUnhandledError hold a
 * Handling while they run, and the _isHandling flag it sets keeps their dialogs from overlapping;
 * resource retries go through _retrySection instead. A time-out or missing network goes to
 * _resultEvent first, and the waiting requests are aborted after that. The tasks use the handler's
 * members after their waits, so the handler has to outlive them.
 */
#include "app/errors/GlobalErrorHandler.h"

#include "app/errors/FailureKind.h"
#include "assets/catalog/ReleasedAssetNameLogger.h"
#include "framework/async/AsyncFlow.h"
#include "net/api/ResponseReaders.h"
#include "net/api/ServerErrors.h"
#include "net/http/HttpErrors.h"
#include "net/storage/DataRepository.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"

namespace game::app {

namespace {

constexpr int c_applicationErrorStatus = 299;
// The device has no push messages; the game goes on without them.
constexpr std::string_view c_noRemoteNotifications = "Failed to register for remote notifications";

// A plain substring search in the message, so case and spacing have to match exactly.
bool Mentions(const std::exception_ptr& exception, std::string_view text) {
    return MessageOf(exception).find(text) != std::string::npos;
}

// What the server says about its refusal. An answer in JSON comes as the body that could not be read.
std::optional<net::ServerErrorContent> RefusalOf(const net::ServerErrorException& error) {
    // Other statuses carry no refusal: a 500 gives none here, and OnServerError then passes the
    // exception on unchanged.
    if (error.StatusCode() != c_applicationErrorStatus) return std::nullopt;
    if (!error.Inner()) return error.Content();
    // Only a failed JSON parse has the body as its message; the message of another inner exception
    // is not worth reading as JSON.
    if (!IsAnyOf<net::JsonParseException>(error.Inner())) return std::nullopt;
    try {
        return ReadJson<net::ServerErrorContent>(MessageOf(error.Inner()));
    } catch (const Exception&) {
        // A body that can't be read counts as no refusal, so the caller gets the server error and
        // not a second parse error.
        return std::nullopt;
    }
}

// A gateway that answers in the server's place says that it isn't there.
bool HasAnswered(const std::exception_ptr& exception) {
    // An exception_ptr shows its type only when it is thrown again, hence the catch blocks as a
    // type switch.
    try {
        std::rethrow_exception(exception);
    } catch (const net::ServerErrorException& error) {
        // 502, 503 and 504 count as no answer; 501 and 505 count as one.
        return error.StatusCode() < 502 || error.StatusCode() > 504;
    } catch (const net::InternalServerErrorException&) {
        return true;
    } catch (const net::ServerResponseParseException&) {
        return true;
    } catch (...) {
        // Whatever is left counts as unanswered, which lets IsSentAgain offer another try.
        return false;
    }
}

}  // namespace

// Sets _isHandling for as long as it lives. Inside a coroutine it lives in the frame, so the flag
// stays set across every co_await and is cleared on an exception or cancellation too. It keeps no
// count: the first of two to end would clear the flag for both, so the flag is tested before one
// is made.
class GlobalErrorHandler::Handling {
public:
    explicit Handling(GlobalErrorHandler& handler) : _handler(handler) { _handler._isHandling = true; }
    // A copy would clear the flag when it dies, while the dialog is still open.
    Handling(const Handling&) = delete;
    ~Handling() { _handler._isHandling = false; }

private:
    GlobalErrorHandler& _handler;
};

GlobalErrorHandler::GlobalErrorHandler(Ptr<services::IAppService> appService) {
    // Stored in the stage at once, so that the app service is there before Injection brings the
    // rest.
    _stage.AppService = std::move(appService);
    _sceneExceptions = SceneBase::ExceptionDelegate().Subscribe(
        this, [](std::exception_ptr exception) { Log::Exception(std::move(exception)); });
}

void GlobalErrorHandler::Injection(Ptr<net::IAPIResultEvent> resultEvent, ErrorDialogStage stage,
                                   Ptr<ICrashReportCenter> crashReportCenter) {
    _resultEvent = std::move(resultEvent);
    // Has to come before the move below, which overwrites _stage and the only app service kept
    // here.
    stage.AppService = _stage.AppService;
    _stage = std::move(stage);
    _crashReportCenter = std::move(crashReportCenter);
}

void GlobalErrorHandler::Dispose() {
    _isHandling = false;
    _sceneExceptions.Dispose();
}

void GlobalErrorHandler::Report(const std::exception_ptr& exception) const {
    // Until Injection has brought a report centre, nothing is reported.
    if (_crashReportCenter) _crashReportCenter->LogException(exception);
}

void GlobalErrorHandler::TakeScreenShotWhenError() const {
    const auto& reporter = _stage.LogReporter;
    if (!reporter) return;
    // Outcome turns a failure into a value, which is dropped here, so a failed picture raises no
    // further error. Nothing waits for the picture: the report list is made without regard to
    // whether it is finished.
    AsyncFlow::Run(wait::Outcome(reporter->CaptureOnce(_stage.CancellationObject->GetCancellationToken())));
    reporter->CreateReportList();
}

bool GlobalErrorHandler::OnLogErrorMessage(const services::ILogInfo& info) {
    const auto error = std::make_exception_ptr(ErrorLogException(info.Text()));
    // The log gives only text, so it is wrapped in an exception for the converter to recognise.
    // Network failures of asset bundles end here as an info line and are not reported.
    if (IsAnyOf<assets::CustomAssetBundleNetworkException>(assets::ConvertBundleException(error))) {
        Log::Info("[GlobalErrorHandler] OnLogErrorMessage Ignore CustomAssetBundleNetworkException");
        return true;
    }
    Report(error);
    Log::Exception(error);
    return true;
}

bool GlobalErrorHandler::OnLogException(const services::ILogInfo& info) {
    const auto& exception = info.Exception;
    if (ExceptionHelper::IsNonfatalOperationCanceledException(exception)) return false;
    const bool isInvalidRelease = Mentions(exception, assets::c_invalidReferenceText);
    if (_crashReportCenter && isInvalidRelease) {
        // The names of released assets go to the report centre ahead of the exception, as context
        // for an invalid reference.
        for (const auto& released : assets::ReleasedAssetNameLogger::GetLog()) {
            if (!released.empty()) _crashReportCenter->Log("Release" + released);
        }
    }
    Report(exception);
    if (_crashReportCenter) _crashReportCenter->Log(MessageOf(exception));
    // Comes after the reporting, so a failure during an open dialog is still reported and only its
    // own dialog is left out.
    if (_isHandling) return false;

    AsyncFlow::Run(ShowUnhandledError(exception));
    return true;
}

Task<> GlobalErrorHandler::ShowUnhandledError(std::exception_ptr exception) {
    // Taken before the first wait; otherwise a second failure within the next frame could open
    // another dialog.
    const Handling handling(*this);
    TakeScreenShotWhenError();
    co_await wait::Frames(1);
    // These failures have been reported and pictured by now; only the dialog is spared.
    const bool isSilent = Mentions(exception, c_noRemoteNotifications) ||
                          Mentions(exception, assets::c_invalidReferenceText) ||
                          IsAnyOf<net::MasterDataCorruptedException>(exception);
    if (isSilent) co_return;
    co_await ErrorDialog::ShowOrReturnToTitle(_stage, &ErrorDialogContractCreator::ForUnhandled, exception);
}

bool GlobalErrorHandler::OnServerError(std::exception_ptr exception, Ptr<Object>) {
    try {
        std::rethrow_exception(exception);
    } catch (const net::ServerErrorException& error) {
        const auto refusal = RefusalOf(error);
        // Throws the original exception. A throw inside one catch block is not caught by the catch
        // (...) beside it, so it goes straight to the caller.
        if (!refusal) throw;
        net::ApplicationErrorReader::Translate(refusal->errorCode, refusal->message, refusal->startAt,
                                               refusal->endAt);
    } catch (...) {
        // Tested before cancellation, so a cancelled request whose message names this handler
        // still becomes an HTTP1HandlerException.
        if (Mentions(exception, net::c_http1HandlerName))
            throw net::HTTP1HandlerException(MessageOf(exception), exception);
        if (ExceptionHelper::IsNonfatalOperationCanceledException(exception)) return false;
        throw;
    }
}

bool GlobalErrorHandler::OnTimeOut(const Uri&, Ptr<net::IRetryEventHandler> eventHandler,
                                   Ptr<Object> optionalResult) {
    return CollectAndAsk(net::APIErrorResultType::Timeout, std::move(eventHandler), optionalResult);
}

bool GlobalErrorHandler::OnNetworkUnreachable(const Uri&, Ptr<net::IRetryEventHandler> eventHandler,
                                              Ptr<Object> optionalResult) {
    return CollectAndAsk(net::APIErrorResultType::NetworkUnreachable, std::move(eventHandler),
                         optionalResult);
}

bool GlobalErrorHandler::CollectAndAsk(net::APIErrorResultType type,
                                       Ptr<net::IRetryEventHandler> eventHandler,
                                       const Ptr<Object>& optionalResult) {
    const auto request = Cast<net::APIRequest>(optionalResult);
    // False means that no question is asked. Requests that must arrive are left out because
    // IsSentAgain asks about those.
    if (!_resultEvent || !request || request->IsIgnoreError() || request->MustArrive()) return false;
    AsyncFlow::Run(AskAndAbort(type, Ref<net::APIRequest>::Share(request), std::move(eventHandler)));
    return true;
}

Task<bool> GlobalErrorHandler::IsSentAgain(std::exception_ptr exception, Ptr<Object> optionalResult) {
    const auto request = Cast<net::APIRequest>(optionalResult);
    if (!request || !request->MustArrive() || HasAnswered(exception) || !_stage.AppService) co_return false;
    const auto token = _stage.CancellationObject->GetCancellationToken();
    // Reported once, outside the loop, however often the question has to be put.
    Report(exception);
    while (true) {
        // Several requests can wake from this wait together. The first to call Ask sets the flag,
        // the second gets no answer and comes back here to wait its turn.
        co_await wait::While([this] { return _isHandling; }, LoopTiming::Update, token);
        const auto answer = co_await Ask(ErrorDialogContractCreator::ForUnanswered(), exception);
        if (!answer) continue;  // another dialog came first
        if (answer->IsRetry) co_return true;
        _stage.AppService->Reboot();
        throw OperationCanceledException("The player gave up.");
    }
}

// However the question ends, nobody waits any longer afterwards.
Task<> GlobalErrorHandler::AskAndAbort(net::APIErrorResultType type, Ref<net::APIRequest> request,
                                       Ptr<net::IRetryEventHandler> eventHandler) {
    // A failure is kept as a value, so that the aborts below run in any case; it is thrown again
    // only at the end.
    const auto failure = co_await wait::Outcome(wait::WithoutResult(_resultEvent->OnAPIError(type, request)));
    if (eventHandler) {
        type == net::APIErrorResultType::Timeout ? eventHandler->AbortTimeoutRequests()
                                                 : eventHandler->AbortNetworkUnreachableRequests();
    }
    request->OnAbort();
    if (failure) std::rethrow_exception(failure);
}

Task<std::optional<ErrorDialog::Answer>> GlobalErrorHandler::Ask(ErrorDialogContract contract,
                                                                 std::exception_ptr exception) {
    // There is no wait between this test and the guard, so no other task on the same thread can
    // slip in between.
    if (_isHandling) co_return std::nullopt;
    const Handling handling(*this);
    TakeScreenShotWhenError();
    // If this wait is cancelled, the guard's destructor still clears the flag.
    co_await wait::Frames(1, LoopTiming::Update, _stage.CancellationObject->GetCancellationToken());
    co_return co_await ErrorDialog::ShowWithAction(_stage, std::move(contract), std::move(exception));
}

Task<net::APIErrorOperation> GlobalErrorHandler::OnEnterAPIError(net::APIErrorResultType type,
                                                                 Ptr<net::APIRequest> request) {
    const auto captured = request ? request->Exception() : nullptr;
    Report(captured ? captured
                    : std::make_exception_ptr(
                          Exception("Unknown API Error type = " + std::string(EnumText(type)))));
    // The answer isn't used: the request is aborted whatever the player chose, and also when
    // another dialog kept this one from showing.
    co_await Ask(ErrorDialogContractCreator::ForApiError(type),
                 captured ? captured : std::make_exception_ptr(Exception("unknown")));
    co_return net::APIErrorOperation::Abort;
}

Task<net::APIErrorOperation> GlobalErrorHandler::OnEnterAPIException(std::exception_ptr exception) {
    Report(exception);
    co_await Ask(ErrorDialogContractCreator::ForApiException(exception), exception);
    co_return net::APIErrorOperation::Abort;
}

Task<net::MasterDataErrorOperation> GlobalErrorHandler::OnEnterMasterDataNetworkError(
    std::exception_ptr exception) {
    Report(exception ? exception : std::make_exception_ptr(Exception("Unknown MasterData Error")));
    // No answer, because another dialog was open, counts as Abort just like a refusal.
    const auto answer = co_await Ask(ErrorDialogContractCreator::ForDownload(), exception);
    co_return answer && answer->IsRetry ? net::MasterDataErrorOperation::Retry
                                        : net::MasterDataErrorOperation::Abort;
}

void GlobalErrorHandler::OnResourceException(const assets::ResourceManagementExceptionInfo& info) {
    Log::Exception(info.Exception);
}

Task<bool> GlobalErrorHandler::OnResourceRetryableException(assets::ResourceManagementExceptionInfo info,
                                                            int) {
    // This method returns before the player answers and info dies with it, so the lambda keeps its
    // own copy of the exception.
    return _retrySection.Enter([this, exception = info.Exception] { return ResourceRetryConfirm(exception); },
                               false, _stage.CancellationObject->GetCancellationToken());
}

Task<bool> GlobalErrorHandler::ResourceRetryConfirm(std::exception_ptr exception) {
    // Shown without a Handling, so IsHandling stays as it was during this dialog.
    const auto answer =
        co_await ErrorDialog::ShowWithAction(_stage, ErrorDialogContractCreator::ForDownload(), exception);
    if (!answer.IsRetry) Log::Exception(exception);
    co_return answer.IsRetry;
}

}  // namespace game::app
