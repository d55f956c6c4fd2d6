#pragma once

#include "app/errors/ErrorDialog.h"
#include "framework/async/ExceptionHelper.h"
#include "services/errors/ErrorCoordinator.h"

namespace game::app {

// Takes the failures of talking to the server that nobody has caught. The first one gets a dialog that leads
// to a new start, and the others until then end with it.
class ApiUserErrorHandler final : public Object, public Implements<services::IErrorHandler> {
public:
    void Inject(ErrorDialogStage stage, Ptr<ICrashReportCenter> crashReportCenter);

    bool OnLogMessage(const services::ILogInfo&) override { return false; }
    bool OnLogErrorMessage(const services::ILogInfo& info) override { return OnLogException(info); }
    bool OnLogException(const services::ILogInfo& info) override;
    void Dispose() override {}

    static bool ToHandle(const std::exception_ptr& exception);

private:
    Task<> DisplayErrorDialog(std::exception_ptr exception);

    ErrorDialogStage _stage;
    Ptr<ICrashReportCenter> _crashReportCenter;
    bool _isDisplaying = false;
};

}  // namespace game::app
