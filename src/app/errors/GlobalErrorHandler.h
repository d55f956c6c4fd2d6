#pragma once

#include "app/errors/ErrorDialog.h"
#include "assets/loader/ResourceManagementResult.h"
#include "framework/async/ExceptionHelper.h"
#include "framework/scenes/EnterSection.h"
#include "services/errors/ErrorCoordinator.h"

namespace game::app {

// Asked by the resource manager.
struct IResourceErrorDelegate {
    virtual ~IResourceErrorDelegate() = default;
    virtual void OnResourceException(const assets::ResourceManagementExceptionInfo& info) = 0;
    // True to try again.
    virtual Task<bool> OnResourceRetryableException(assets::ResourceManagementExceptionInfo info,
                                                    int retryCount) = 0;
};

// Where all failures end that nobody has dealt with: each is reported, and one dialog at a time tells the
// player what follows.
class GlobalErrorHandler final
    : public Object,
      public Implements<services::IErrorHandler, net::ITimeOutDelegate, net::IServerErrorDelegate,
                        net::IAPIErrorEvent, net::IMasterDataErrorEvent, IResourceErrorDelegate> {
public:
    explicit GlobalErrorHandler(Ptr<services::IAppService> appService);
    ~GlobalErrorHandler() override { Dispose(); }

    // Before this, time-outs and missing networks only reach their callers. The stage's app service stays.
    void Injection(Ptr<net::IAPIResultEvent> resultEvent, ErrorDialogStage stage,
                   Ptr<ICrashReportCenter> crashReportCenter);

    bool OnLogMessage(const services::ILogInfo&) override { return true; }
    bool OnLogErrorMessage(const services::ILogInfo& info) override;
    bool OnLogException(const services::ILogInfo& info) override;

    // Throws what the request's caller is to get.
    bool OnServerError(std::exception_ptr exception, Ptr<Object> optionalResult) override;
    bool OnTimeOut(const Uri& uri, Ptr<net::IRetryEventHandler> eventHandler,
                   Ptr<Object> optionalResult) override;
    bool OnNetworkUnreachable(const Uri& uri, Ptr<net::IRetryEventHandler> eventHandler,
                              Ptr<Object> optionalResult) override;
    // Who gives up returns to the title.
    Task<bool> IsSentAgain(std::exception_ptr exception, Ptr<Object> optionalResult) override;

    Task<net::APIErrorOperation> OnEnterAPIError(net::APIErrorResultType type,
                                                 Ptr<net::APIRequest> request) override;
    Task<net::APIErrorOperation> OnEnterAPIException(std::exception_ptr exception) override;
    Task<net::MasterDataErrorOperation> OnEnterMasterDataNetworkError(std::exception_ptr exception) override;

    void OnResourceException(const assets::ResourceManagementExceptionInfo& info) override;
    Task<bool> OnResourceRetryableException(assets::ResourceManagementExceptionInfo info,
                                            int retryCount) override;

    bool IsHandling() const { return _isHandling; }
    void Dispose() override;

private:
    class Handling;  // while a dialog is decided on and shown

    void Report(const std::exception_ptr& exception) const;
    void TakeScreenShotWhenError() const;
    Task<> ShowUnhandledError(std::exception_ptr exception);
    // No answer while another dialog is open.
    Task<std::optional<ErrorDialog::Answer>> Ask(ErrorDialogContract contract, std::exception_ptr exception);
    bool CollectAndAsk(net::APIErrorResultType type, Ptr<net::IRetryEventHandler> eventHandler,
                       const Ptr<Object>& optionalResult);
    Task<> AskAndAbort(net::APIErrorResultType type, Ref<net::APIRequest> request,
                       Ptr<net::IRetryEventHandler> eventHandler);
    Task<bool> ResourceRetryConfirm(std::exception_ptr exception);

    ErrorDialogStage _stage;
    Ptr<net::IAPIResultEvent> _resultEvent;
    Ptr<ICrashReportCenter> _crashReportCenter;
    EnterSection<bool> _retrySection;
    Subscription _sceneExceptions;
    bool _isHandling = false;
};

}  // namespace game::app
