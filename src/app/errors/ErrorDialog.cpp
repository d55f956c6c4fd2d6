/*
 * Opens an error dialog, waits for the player's answer and carries out what the contract says.
 * ShowWithAction runs the whole course and lets Act decide between a retry and handing the failure
 * to ExceptionHelper. ShowOrReturnToTitle wraps it and hands the failure over itself if the dialog
 * fails.
 */
#include "app/errors/ErrorDialog.h"

#include "framework/async/ExceptionHelper.h"
#include "framework/settings/GameConstants.h"
#include "platform/device/Application.h"
#include "platform/event/EventSystem.h"
#include "platform/log/Log.h"
#include "services/IAppService.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::app {

namespace {

using ui::DialogBase;

// Sends the failure to the app loop, unless the game is on its way to a new start already.
void ReturnToTitle(const ErrorDialogStage& stage, std::exception_ptr exception) {
    if (stage.AppService && stage.AppService->IsRebooting()) return;
    ExceptionHelper::SetLastException(std::move(exception));
}

// Returns whether to try again. With RetryOrAbort the failure goes nowhere and the decision is
// left to the caller. With the other actions only the first button has an effect, and the result
// is false either way.
bool Act(const ErrorDialogStage& stage, ErrorDialogAction action, int buttonIndex,
         std::exception_ptr exception) {
    if (action == ErrorDialogAction::RetryOrAbort) return buttonIndex == 0;
    if (buttonIndex != 0) return false;
    if (action == ErrorDialogAction::GoToStore) Application::OpenUrl(ConstWebUrl::STORE_URL());
    ReturnToTitle(stage, std::move(exception));
    return false;
}

bool IsGone(const Ptr<DialogBase>& dialog) { return !dialog || dialog->IsOver(); }

}  // namespace

TempInput::TempInput() {
    // An event system that is already there stays in use, and _created remains empty.
    if (EventSystem::Current()) return;
    _created = SceneObject::Create("TempEventSystem");
    _created->AddComponent<EventSystem>();
    _created->AddComponent<PointerInput>();
}

TempInput::~TempInput() { Destroy(_created); }

Task<ErrorDialog::Answer> ErrorDialog::ShowWithAction(ErrorDialogStage stage, ErrorDialogContract contract,
                                                      std::exception_ptr exception) {
    if (!stage.GameUIManager) throw InvalidOperationException("There is no screen yet for an error dialog");
    // Input and pause belong to the coroutine, so they last until the dialog has gone and are also
    // released when something below throws.
    const TempInput input;
    const auto pause =
        stage.GameSceneManager ? stage.GameSceneManager->AutoReleasePauseScene() : AutoReleaseHandle();
    const auto token = stage.CancellationObject->GetCancellationToken();
    // Waits for the capture before the dialog is opened.
    if (stage.LogReporter) co_await stage.LogReporter->WaitForCapture(token);

    // Shared with the callback, so the value still exists if the dialog calls back after this
    // coroutine has ended.
    const auto tapped = std::make_shared<std::optional<int>>();
    const DialogBase::Callback callback = [tapped](DialogBase&, DialogBase::CallbackType type,
                                                   const ui::UIEventParams& params) {
        // Only the first tap counts; a second one while the dialog closes can't change the answer.
        if (type == DialogBase::CallbackType::Action && !*tapped) *tapped = std::any_cast<int>(params.at(0));
    };
    const auto& model = contract.DialogModel;
    const auto dialog =
        contract.IsErrorDialog
            ? stage.GameUIManager->CreateAndOpenErrorDialog(model, callback, ui::CreateDialogFlag::Topmost)
            : stage.GameUIManager->CreateAndOpenDialog(model, callback, ui::CreateDialogFlag::Topmost);
    if (!dialog) throw InvalidOperationException("An error dialog could not be opened: " + model.Message);
    dialog->IsCancelable = false;

    co_await wait::While([=] { return !*tapped && !IsGone(dialog); }, LoopTiming::Update, token);
    Answer answer;
    // Without a tap the last button counts: index 0 with one button, which still returns to the
    // title, and index 1 with two, which means no retry.
    answer.ButtonIndex = tapped->value_or(static_cast<int>(model.ButtonTexts.size()) - 1);
    answer.IsRetry = Act(stage, contract.DialogAction, answer.ButtonIndex, std::move(exception));
    if (!IsGone(dialog)) dialog->Finish();
    // The caller goes on only when the dialog has really closed, not when closing begins.
    co_await wait::While([=] { return !IsGone(dialog); }, LoopTiming::Update, token);
    co_return answer;
}

Task<> ErrorDialog::ShowOrReturnToTitle(ErrorDialogStage stage, CreateContract createContract,
                                        std::exception_ptr exception) {
    std::exception_ptr failure;
    try {
        // The contract is created inside the try, so a failure while composing the texts also
        // leads to the fallback.
        co_await ShowWithAction(stage, createContract(exception), exception);
    } catch (...) {
        failure = std::current_exception();
    }
    // A cancelled wait ends quietly and doesn't send the game to the title.
    if (!failure || IsCancellation(failure)) co_return;
    Log::Warning("An error could not be shown: " + MessageOf(failure));
    ReturnToTitle(stage, std::move(exception));
}

}  // namespace game::app
