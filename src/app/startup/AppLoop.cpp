#include "app/startup/AppLoop.h"

#include "app/startup/AppInterface.h"
#include "framework/async/ExceptionHelper.h"
#include "framework/core/JobManager.h"
#include "framework/scenes/GameSceneManager.h"
#include "net/api/NetworkManager.h"

namespace game::app {

void AppLoop::StartLoop(LoopTiming updateTiming, LoopTiming lateUpdateTiming) {
    EndLoop();
    _cancellationTokenSource = CancellationTokenSource();
    Run(&UpdateLoopInternal, updateTiming, _cancellationTokenSource.Token()).Forget();
    Run(&LateUpdateLoopInternal, lateUpdateTiming, _cancellationTokenSource.Token()).Forget();
}

void AppLoop::EndLoop() {
    if (!_cancellationTokenSource) return;
    _cancellationTokenSource.Cancel();
    _cancellationTokenSource = nullptr;
}

void AppLoop::OnDestroyed() {
    Singleton::OnDestroyed();
    EndLoop();
}

// A failure of one frame is reported, and the next frame comes: it may be the one that restarts the game.
Task<> AppLoop::Run(Step step, LoopTiming timing, CancellationToken token) {
    const auto ending = GlobalTask::LinkedToken(token);
    while (true) {
        co_await wait::Yield(timing, ending);
        RunHook(step);
    }
}

void AppLoop::UpdateLoopInternal() {
    if (const auto jobs = JobManager::Instance()) jobs->Update();
    if (const auto scenes = GameSceneManager::Instance()) scenes->UpdateRootScene();
    if (const auto network = net::NetworkManager::Instance()) network->UpdateFrameCounter();
    if (const auto failure = ExceptionHelper::LastException()) {
        ExceptionHelper::ClearLastException();
        if (const auto app = AppInterface::Instance()) app->NotifyException(failure);
    }
}

void AppLoop::LateUpdateLoopInternal() {
    if (const auto scenes = GameSceneManager::Instance()) scenes->LateUpdateRootScene();
}

}  // namespace game::app
