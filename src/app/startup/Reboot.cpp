/*
 * Restarts the game inside the running program. Reboot clears the system canvas and, if a restart
 * is possible, starts RebootAsync; that one tears down the old state, resets the singletons bound
 * to the "Reboot" event and loads either the named scene or the one whose index SetRebootScene
 * stored. A failure in the teardown is held back until the scene has loaded, so it is reported
 * without stopping the restart.
 */
#include "app/errors/ApiUserErrorHandler.h"
#include "app/startup/AppInterface.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/ApplicationUtility.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/locale/Locales.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/Time.h"
#include "ui/common/SystemCanvasController.h"

// Back to the first scene without ending the program.
namespace game::app {

void AppInterface::SetRebootScene() { _rebootSceneIndex = EngineScene::Active()->BuildIndex(); }

Task<bool> AppInterface::UnloadRebootScene() {
    for (const auto& scene : EngineScene::All()) {
        // A negative index means that no scene was stored, so nothing is unloaded then.
        if (_rebootSceneIndex < 0 || scene->BuildIndex() != _rebootSceneIndex || !scene->IsLoaded()) continue;
        co_await EngineScene::Unload(_rebootSceneIndex);
        co_return true;
    }
    co_return false;
}

void AppInterface::Reboot(std::string sceneName, std::string nextLocale) {
    CrashReporter::Log("RebootStart");
    RunHook([this] { _systemCanvas->ClearCanvas(); });
    ExceptionHelper::ClearLastException();
    // The canvas and the last exception are cleared even when no restart follows.
    if (_isRebooting || _rebootSceneIndex < 0) return;
    AsyncFlow::Run(RebootAsync(std::move(sceneName), std::move(nextLocale)));
}

Task<> AppInterface::RebootAsync(std::string sceneName, std::string nextLocale) {
    if (_debugLogReporter) co_await _debugLogReporter->WaitForCapture({});
    struct Rebooting {
        bool& isRebooting;
        ~Rebooting() { isRebooting = false; }
    };
    std::exception_ptr failure;
    {
        // The assignment yields the flag itself, so one expression raises it and binds the
        // reference. The destructor lowers it at the end of the block, even when loading the scene
        // throws.
        const Rebooting rebooting{_isRebooting = true};
        failure = co_await wait::Outcome(TearDown(std::move(nextLocale)));
        // TearDown cancelled the global task; it is reset before the next scene loads.
        GlobalTask::ResetTask();
        // Whatever can't end properly must not keep the player from the title.
        RunHook([] { SingletonHelper::CallEvent_DestroyAndReset("Reboot"); });
        if (sceneName.empty()) {
            co_await EngineScene::Load(_rebootSceneIndex);
        } else {
            co_await EngineScene::Load(sceneName);
        }
    }
    if (failure) std::rethrow_exception(failure);
    CrashReporter::Log("RebootEnd");
}

Task<> AppInterface::TearDown(std::string nextLocale) {
    OnPreReboot();
    CreateBlackoutCamera();
    auto failure = co_await wait::Outcome(OnRebootBlackOut(std::move(nextLocale)));
    if (const auto scenes = GameSceneManager::Instance()) {
        const auto unended = co_await wait::Outcome(scenes->DestroyRootScene());
        // A failure to end the scenes takes the place of one from the change of language. The
        // steps below run in either case.
        if (unended) failure = unended;
        scenes->ResetGameSpeed();
    }
    Time::SetScale(1);
    GlobalTask::CancelTask();
    co_await wait::Frames(rebootDelayFrame);
    if (failure) std::rethrow_exception(failure);
}

void AppInterface::OnPreReboot() {
    if (_errorCoordinator) _errorCoordinator->Dispose();
    if (_debugLogReporter) _debugLogReporter->Dispose();
    SetErrorDelegates(false);
}

Task<> AppInterface::OnRebootBlackOut(std::string nextLocale) {
    if (nextLocale.empty()) co_return;
    Locales::Select(nextLocale);
    // TearDown cancels the global task only after this method has ended, so the token is still
    // good here.
    const auto token = GlobalTask::GetCancellationToken();
    co_await Localization::ReinitializeLocalization(token);
    co_await Localization::TryInitializeLocalization(token);
}

}  // namespace game::app
